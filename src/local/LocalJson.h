// The JSON that the desks keep, change in place and answer with. It reads like the library's own, which only
// LocalJson.cpp includes: it takes seconds to compile. For texts that are only read there is JsonValue.
#pragma once
#include "shell/base/Prelude.h"

namespace local {

/// A value of another kind than asked for, or a member that isn't there.
struct JsonError : std::runtime_error {
    using runtime_error::runtime_error;
};

class Json {
public:
    using Items = std::vector<Json>;

    Json(std::nullptr_t = nullptr) {}
    Json(bool value) : kind_(Kind::Truth), whole_(value) {}
    Json(std::integral auto value) : kind_(Kind::Whole), whole_(static_cast<int64_t>(value)) {}
    Json(std::floating_point auto value) : kind_(Kind::Real), real_(value) {}
    Json(std::string value) : kind_(Kind::Text), text_(std::move(value)) {}
    Json(const char* value) : Json(std::string(value)) {}
    /// {{"name", 1}, {"other", 2}} is an object, anything else a list.
    Json(std::initializer_list<Json> parts);
    static Json array(std::initializer_list<Json> items = {});
    static Json object();
    /// Discarded when the text is no JSON, or nested so deeply that whoever works with it runs out of stack.
    static Json parse(const std::string& text);
    std::string dump() const;

    bool is_discarded() const { return kind_ == Kind::Discarded; }
    bool is_null() const { return kind_ == Kind::Null; }
    bool is_boolean() const { return kind_ == Kind::Truth; }
    bool is_number_integer() const { return kind_ == Kind::Whole; }
    bool is_number() const { return kind_ == Kind::Whole || kind_ == Kind::Real; }
    bool is_string() const { return kind_ == Kind::Text; }
    bool is_array() const { return kind_ == Kind::List; }
    bool is_object() const { return kind_ == Kind::Object; }

    template <class T>
    T get() const {
        if constexpr (std::is_same_v<T, std::string>)
            return Text();
        else if constexpr (std::is_floating_point_v<T>)
            return static_cast<T>(Real());
        else
            return static_cast<T>(Whole());
    }
    template <class T>
        requires(std::is_same_v<T, std::string> || std::is_arithmetic_v<T>)
    operator T() const {
        return get<T>();
    }

    // ---- Lists, and the values of objects
    size_t size() const { return items_.size(); }
    bool empty() const { return items_.empty(); }
    Items::iterator begin() { return items_.begin(); }
    Items::iterator end() { return items_.end(); }
    Items::const_iterator begin() const { return items_.begin(); }
    Items::const_iterator end() const { return items_.end(); }
    Json& back() { return items_.back(); }
    const Json& back() const { return items_.back(); }
    const Json& at(size_t index) const;
    Json& operator[](size_t index) { return const_cast<Json&>(std::as_const(*this).at(index)); }
    Json& operator[](int index) { return (*this)[static_cast<size_t>(index)]; }
    void push_back(Json item);
    void push_front(Json item);
    void erase(size_t index);

    // ---- Objects, in the order in which members came
    const std::vector<std::string>& keys() const { return keys_; }
    bool contains(std::string_view key) const { return Find(key) < keys_.size(); }
    const Json& at(std::string_view key) const;
    /// Makes the member, and an object of null.
    Json& operator[](std::string_view key);
    Json& operator[](const char* key) { return (*this)[std::string_view(key)]; }
    template <class T>
    T value(std::string_view key, const T& otherwise) const {
        if (!is_object()) Fail("an object");
        if (!contains(key)) return otherwise;
        if constexpr (std::is_same_v<T, Json>)
            return at(key);
        else
            return at(key).template get<T>();
    }
    std::string value(std::string_view key, const char* otherwise) const {
        return value(key, std::string(otherwise));
    }
    void erase(std::string_view key);
    void update(const Json& members);

    bool operator==(const Json& other) const { return (*this <=> other) == 0; }
    std::partial_ordering operator<=>(const Json& other) const;
    template <class T>
    bool operator==(const T& other) const {
        return *this == Json(other);
    }
    template <class T>
    std::partial_ordering operator<=>(const T& other) const {
        return *this <=> Json(other);
    }

private:
    enum class Kind { Null, Truth, Whole, Real, Object, List, Text, Discarded };

    [[noreturn]] void Fail(const std::string& wanted) const;
    const std::string& Text() const;
    int64_t Whole() const;
    double Real() const;
    size_t Find(std::string_view key) const;
    void Become(Kind kind);

    Kind kind_ = Kind::Null;
    int64_t whole_ = 0;
    double real_ = 0;
    std::string text_;
    Items items_;
    std::vector<std::string> keys_;  ///< of an object, one for each item
};

}  // namespace local
