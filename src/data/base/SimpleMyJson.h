// The game's JSON documents: trees of numbers, texts, arrays and objects. The reader is lenient; what it
// can't make sense of it skips, and it throws JsonError only for the few things that it can't skip.
#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace KXOrvelPlugin {

struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class SimpleMyJson {
public:
    enum class jsontype { Value_Number = 0, Value_String = 1, Array = 2, Object = 3 };

    class IJsonNode;
    class JsonNodeValueNumber;
    class JsonNodeValueString;
    class JsonNodeArray;
    class JsonNodeObject;

    /// Holds a node: Node(new JsonNodeArray). The same one may stand in several containers; it goes with its
    /// last holder. Counts without locks: a tree belongs to one thread at a time.
    class Node {
    public:
        Node(std::nullptr_t = nullptr) {}
        explicit Node(IJsonNode* node);
        Node(const Node& other) : Node(other.node_) {}
        Node(Node&& other) noexcept : node_(std::exchange(other.node_, nullptr)) {}
        Node& operator=(Node other) noexcept {
            std::swap(node_, other.node_);
            return *this;
        }
        ~Node();
        IJsonNode* operator->() const { return &**this; }
        IJsonNode& operator*() const;
        explicit operator bool() const { return node_ != nullptr; }
        bool operator==(const Node&) const = default;

    private:
        IJsonNode* node_ = nullptr;
    };

    /// Where a scanner reads.
    struct ScanObj {
        std::string_view json;
        size_t seed = 0;  ///< in bytes
        int depth = 0;    ///< of containers; more than 500 are an error
        // What open containers have so far.
        std::vector<Node> items;
        std::vector<std::pair<std::string, Node>> members;
    };

    /// None for blank text. An error says "parse err:" and the text; what was wrong is nested in it.
    static Node Parse(const std::string& json);
    static Node Scan(ScanObj& scan);
    /// An empty node of the kind that starts with `c`, none for white space.
    static Node ScanFirst(char c);
};

/// Operations that a kind of node doesn't have throw JsonError.
class SimpleMyJson::IJsonNode {
public:
    IJsonNode() = default;
    IJsonNode(const IJsonNode&) = delete;
    IJsonNode& operator=(const IJsonNode&) = delete;
    virtual jsontype type() const = 0;
    virtual void ConvertToString(std::string& sb) const = 0;
    virtual void ConvertToStringPhp(std::string& sb) const = 0;
    /// `spacesub` blanks stand before each member.
    virtual void ConvertToStringWithFormat(std::string& sb, int spacesub) const = 0;
    virtual void ConvertToStringPhpWithFormat(std::string& sb, int spacesub) const = 0;
    /// From the node's first character to the one behind it.
    virtual void Scan(ScanObj& scan) = 0;

    /// By a path such as a.b, a["b"] or list[2].name. None when there is no such node.
    virtual Node Get(std::string_view path);
    virtual Node GetArrayItem(int index) const;
    virtual Node GetDictItem(const std::string& key) const;
    virtual void AddArrayValue(Node node);
    void AddArrayValue(double value);
    void AddArrayValue(bool value);
    void AddArrayValue(const std::string& value);
    void AddArrayValue(const char* value) { AddArrayValue(std::string(value)); }
    void AddArrayValue(int value) { AddArrayValue(static_cast<double>(value)); }
    virtual void SetArrayValue(int index, Node node);
    void SetArrayValue(int index, double value);
    void SetArrayValue(int index, bool value);
    void SetArrayValue(int index, const std::string& value);
    void SetArrayValue(int index, const char* value) { SetArrayValue(index, std::string(value)); }
    void SetArrayValue(int index, int value) { SetArrayValue(index, static_cast<double>(value)); }
    virtual void SetDictValue(const std::string& key, Node node);
    void SetDictValue(const std::string& key, double value);
    void SetDictValue(const std::string& key, bool value);
    void SetDictValue(const std::string& key, const std::string& value);
    void SetDictValue(const std::string& key, const char* value) { SetDictValue(key, std::string(value)); }
    void SetDictValue(const std::string& key, int value) { SetDictValue(key, static_cast<double>(value)); }
    virtual void SetValue(double value);
    virtual void SetValue(const std::string& value);
    virtual void SetValue(bool value);
    void SetValue(const char* value) { SetValue(std::string(value)); }
    void SetValue(int value) { SetValue(static_cast<double>(value)); }
    virtual double AsDouble() const;
    virtual int AsInt() const;
    virtual bool AsBool() const;
    virtual bool IsNull() const { return false; }
    virtual std::string AsString() const;
    virtual JsonNodeArray& AsList();
    virtual JsonNodeObject& asDict();
    virtual bool HaveDictItem(const std::string& key) const;
    virtual int GetListCount() const;
    virtual std::string ToString() const;

protected:
    virtual ~IJsonNode() = default;  // nodes live on the heap only

private:
    friend class Node;
    int holders_ = 0;
};

inline SimpleMyJson::Node::Node(IJsonNode* node) : node_(node) {
    if (node_) node_->holders_++;
}
inline SimpleMyJson::Node::~Node() {
    if (node_ && --node_->holders_ == 0) delete node_;
}
inline SimpleMyJson::IJsonNode& SimpleMyJson::Node::operator*() const {
    if (!node_) throw JsonError("there is no such JSON value");
    return *node_;
}

/// A number, a flag or null.
class SimpleMyJson::JsonNodeValueNumber final : public IJsonNode {
public:
    double value = 0;  ///< 1 or 0 for a flag
    bool isBool = false, isNull = false;

    JsonNodeValueNumber() = default;
    explicit JsonNodeValueNumber(double v) : value(v) {}
    explicit JsonNodeValueNumber(bool v) : value(v), isBool(true) {}
    void SetNull() { isBool = false, isNull = true; }
    void SetBool(bool v) { value = v, isBool = true; }
    explicit operator double() const { return value; }
    explicit operator float() const { return static_cast<float>(value); }
    explicit operator int() const;
    explicit operator unsigned() const;
    explicit operator bool() const { return static_cast<unsigned>(*this) != 0; }

    jsontype type() const override { return jsontype::Value_Number; }
    void ConvertToString(std::string& sb) const override;
    void ConvertToStringPhp(std::string& sb) const override { ConvertToString(sb); }
    void ConvertToStringWithFormat(std::string& sb, int) const override { ConvertToString(sb); }
    void ConvertToStringPhpWithFormat(std::string& sb, int) const override { ConvertToString(sb); }
    void Scan(ScanObj& scan) override;
    using IJsonNode::SetValue;
    void SetValue(double v) override { value = v, isBool = isNull = false; }
    void SetValue(bool v) override { value = v, isBool = true, isNull = false; }
    double AsDouble() const override;
    int AsInt() const override;
    bool AsBool() const override;
    bool IsNull() const override { return isNull; }
    std::string AsString() const override { return ToString(); }

private:
    ~JsonNodeValueNumber() override = default;
};

class SimpleMyJson::JsonNodeValueString final : public IJsonNode {
public:
    std::optional<std::string> value;

    JsonNodeValueString() = default;
    explicit JsonNodeValueString(std::string v) : value(std::move(v)) {}

    jsontype type() const override { return jsontype::Value_String; }
    void ConvertToString(std::string& sb) const override;
    void ConvertToStringPhp(std::string& sb) const override { ConvertToString(sb); }
    void ConvertToStringWithFormat(std::string& sb, int) const override { ConvertToString(sb); }
    void ConvertToStringPhpWithFormat(std::string& sb, int) const override { ConvertToString(sb); }
    void Scan(ScanObj& scan) override;
    using IJsonNode::SetValue;
    void SetValue(const std::string& v) override { value = v; }
    int AsInt() const override;
    std::string AsString() const override { return value.value_or(""); }
    std::string ToString() const override { return value.value_or(""); }

private:
    ~JsonNodeValueString() override = default;
};

class SimpleMyJson::JsonNodeArray final : public IJsonNode, public std::vector<Node> {
public:
    jsontype type() const override { return jsontype::Array; }
    void ConvertToString(std::string& sb) const override;
    void ConvertToStringPhp(std::string& sb) const override;
    void ConvertToStringWithFormat(std::string& sb, int spacesub) const override;
    void ConvertToStringPhpWithFormat(std::string& sb, int spacesub) const override;
    void Scan(ScanObj& scan) override;
    Node Get(std::string_view path) override;
    Node GetArrayItem(int index) const override { return at(static_cast<size_t>(index)); }
    using IJsonNode::AddArrayValue;
    void AddArrayValue(Node node) override { push_back(std::move(node)); }
    using IJsonNode::SetArrayValue;
    void SetArrayValue(int index, Node node) override { at(static_cast<size_t>(index)) = std::move(node); }
    JsonNodeArray& AsList() override { return *this; }
    int GetListCount() const override { return static_cast<int>(size()); }

private:
    ~JsonNodeArray() override = default;
};

/// Members in the order in which they came.
class SimpleMyJson::JsonNodeObject final : public IJsonNode, public Dictionary<std::string, Node> {
public:
    jsontype type() const override { return jsontype::Object; }
    void ConvertToString(std::string& sb) const override;
    void ConvertToStringPhp(std::string& sb) const override;
    void ConvertToStringWithFormat(std::string& sb, int spacesub) const override;
    void ConvertToStringPhpWithFormat(std::string& sb, int spacesub) const override;
    void Scan(ScanObj& scan) override;
    Node Get(std::string_view path) override;
    /// The default when there is no such node; T is bool, int, double or std::string. A node of another kind
    /// throws.
    template <class T>
    T Get(std::string_view path, const T& defaultV) {
        Node node = Get(path);
        if (!node) return defaultV;
        if constexpr (std::is_same_v<T, bool>)
            return node->AsBool();
        else if constexpr (std::is_same_v<T, int>)
            return node->AsInt();
        else if constexpr (std::is_same_v<T, double>)
            return node->AsDouble();
        else
            return node->AsString();
    }
    std::string Get(std::string_view path, const char* defaultV) {
        if (!defaultV) throw JsonError("Default Value must not be null");
        return Get<std::string>(path, defaultV);
    }
    Node GetDictItem(const std::string& key) const override { return At(key); }
    using IJsonNode::SetDictValue;
    void SetDictValue(const std::string& key, Node node) override { (*this)[key] = std::move(node); }
    JsonNodeObject& asDict() override { return *this; }
    bool HaveDictItem(const std::string& key) const override { return ContainsKey(key); }

private:
    ~JsonNodeObject() override = default;
};

}  // namespace KXOrvelPlugin
