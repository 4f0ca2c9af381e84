// JSON texts of the web services and the phone, as plain values. Reading never fails: what is missing, or of
// another kind than asked for, reads as none, "" or the given default.
#pragma once
#include <memory>

#include "shell/base/Prelude.h"

class JsonValue {
public:
    JsonValue() = default;  ///< none
    JsonValue(const char* text);
    JsonValue(const std::string& text);
    JsonValue(bool value);
    JsonValue(int value);
    JsonValue(int64_t value);
    JsonValue(double value);
    JsonValue(float value);
    static JsonValue Object();
    static JsonValue Object(const std::map<std::string, std::string>& members);
    static JsonValue List();
    /// None when the text is no complete JSON document, or is nested absurdly deep.
    static JsonValue Parse(std::string_view text);

    /// There is a value (a null is one).
    explicit operator bool() const { return node_ != nullptr; }
    bool IsObject() const;
    bool IsList() const;
    bool IsNull() const;
    bool Has(std::string_view key) const { return static_cast<bool>((*this)[key]); }
    JsonValue operator[](std::string_view key) const;
    std::vector<JsonValue> Items() const;
    std::vector<std::pair<std::string, JsonValue>> Members() const;  ///< in the text's order

    /// A text as it is, numbers in plain decimal form, "True" and "False", "" for null and none, else JSON.
    std::string Text() const;
    /// The text read as a whole number.
    int Int(int otherwise = 0) const;
    float Float(float otherwise = 0) const;

    // Changes a value of its own; parts that were handed out before keep what they had.
    JsonValue& Set(std::string_view key, const JsonValue& value);
    JsonValue& Add(const JsonValue& value);
    void Remove(std::string_view key);

    /// Compact JSON text; "" for none.
    std::string ToString() const;

private:
    struct Access;
    std::shared_ptr<void> node_;
};

/// Whether a service's reply says that all went well: an object whose "status" is 1.
bool ReplyIsOk(std::string_view reply);
/// A reply fit for the log: values of members that are keys, tokens or passwords are left out.
std::string WithoutSecrets(const std::string& reply);
