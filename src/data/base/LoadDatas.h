// Reads the table assets that come with the game. Each call reads, deciphers and parses anew; DataManager
// keeps the tables. Errors reach the caller as std::runtime_error with table, row and column.
#pragma once
#include "data/base/IntList.h"
#include "shell/base/SingleMono.h"

namespace pugi {
class xml_document;

}  // namespace pugi

class LoadDatas : public SingleMono<LoadDatas> {
public:
    template <class T>
    using Dic = Dictionary<int, Shared<T>>;
    using Document = std::shared_ptr<pugi::xml_document>;

    /// `xmlName` "Hero" or "ConfigData/Hero", `tag` that of the rows. Rows in the order of the table.
    template <class T>
    static Rows<T> LoadData(const std::string& xmlName, const std::string& tag) {
        Rows<T> rows;
        ReadRows(*ReadData(xmlName), xmlName, tag, Type::Of<T>(), false,
                 [&](int) -> void* { return rows.emplace_back(MakeShared<T>()).get(); });
        return rows;
    }
    /// By the first field when it is an id column, otherwise by the row's number from 1. The last row with a
    /// key wins.
    template <class T>
    static Dic<T> LoadDataToDic(const std::string& xmlName, const std::string& tag) {
        Dic<T> rows;
        ReadRows(*ReadData(xmlName), xmlName, tag, Type::Of<T>(), true,
                 [&](int key) -> void* { return (rows[key] = MakeShared<T>()).get(); });
        return rows;
    }
    /// From one column to another.
    static Dictionary<int, int> LoadSingleData(const std::string& xml, const std::string& tag,
                                               const std::string& str1, const std::string& str2);

    static Document ReadData(const std::string& xmlName);
    /// The deciphered text itself.
    static std::string ReadBinData(const std::string& xmlName);

    /// Appends the table's records to `data` once the asset is there, without holding up the frame.
    template <class T>
    static void YieldLoadData(const std::string& xmlName, const std::string& tag, Shared<Rows<T>> data) {
        YieldReadData(xmlName, [=](const Document& document) {
            ReadRows(*document, xmlName, tag, Type::Of<T>(), false,
                     [&](int) -> void* { return data->emplace_back(MakeShared<T>()).get(); });
        });
    }

    static List<int> StringToArray(std::string_view str);
    static List<float> StringToFloatArray(std::string_view str);
    /// Leaves out pieces that are no numbers.
    static IntList StringToList(std::string_view str);

private:
    using Make = std::function<void*(int key)>;
    static void ReadRows(const pugi::xml_document& document, const std::string& table, const std::string& tag,
                         const Type& type, bool keyed, const Make& make);
    static void YieldReadData(const std::string& xmlName, Callback<const Document&> read);
    Routine YieldDownloader(std::string table, Callback<const Document&> read);
};
