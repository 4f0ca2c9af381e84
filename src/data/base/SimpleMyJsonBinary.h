// JSON trees as few bytes. Texts of two or more characters stand once in a dictionary in front of the tree,
// or in a public one that writer and reader share by agreement. Damaged bytes throw JsonError.
#pragma once
#include <unordered_map>

#include "data/base/SimpleMyJson.h"

namespace KXOrvelPlugin {

class SimpleMyJsonBinary {
public:
    using Node = SimpleMyJson::Node;

    /// Texts by index.
    class StrDict {
    public:
        StrDict() = default;
        explicit StrDict(const std::vector<std::string>& texts) {
            for (const std::string& text : texts) Add(text);
        }
        /// The index that it gets.
        int Add(const std::string& text);
        /// The first equal text's index, -1 when there is none.
        int Find(const std::string& text) const;
        const std::vector<std::string>& Texts() const { return texts_; }

    private:
        std::vector<std::string> texts_;
        std::unordered_map<std::string, int> places_;
    };

    /// Appends to `stream`. The flags add new keys or texts to the public dictionary, which must then be
    /// there.
    static void Write(std::string& stream, const Node& node, StrDict* pubdict = nullptr,
                      bool riseDictByKey = false, bool riseDictByString = false);
    /// Takes the bytes that it reads off the front of `stream`.
    static Node Read(std::string_view& stream, const StrDict* pubdict = nullptr);

    static void WriteStrDict(std::string& stream, const StrDict& dict);
    static StrDict ReadStrDict(std::string_view& stream);
    static void PackJson(std::string& stream, const Node& node, StrDict* pubdict, StrDict& localdict,
                         bool riseDictByKey, bool riseDictByString);
    static Node UnPackJson(std::string_view& stream, const StrDict* pubdict, const StrDict& localdict);
    /// Whole numbers up to 983039 in one to three bytes.
    static void WriteUIntSingle(std::string& stream, size_t number);
    static size_t ReadIntSingle(std::string_view& stream);
};

}  // namespace KXOrvelPlugin
