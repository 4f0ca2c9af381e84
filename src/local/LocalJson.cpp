/*
 * Holds JSON as a tree of values, each with a kind and the storage for it. Text comes in through
 * parse(), where Taken() copies the library's tree into this one, and goes out through dump(),
 * which leaves only texts and fractions to the library. An object's keys_ and items_ run side by
 * side, index by index, so whatever adds or removes a member must change both. Reading the wrong
 * kind throws JsonError, whereas writing into null turns it into a list or an object.
 */
#include "local/LocalJson.h"

#include <nlohmann/json.hpp>

#include "data/base/JsonValue.h"

namespace local {

namespace {

using Library = nlohmann::ordered_json;

// Calls itself for each level of nesting. The ordered variant of the library is used so that
// members arrive in the order of the text.
Json Taken(const Library& from) {
    switch (from.type()) {
        case Library::value_t::boolean:
            return from.get<bool>();
        case Library::value_t::number_integer:
        case Library::value_t::number_unsigned:
            return from.get<int64_t>();
        case Library::value_t::number_float:
            return from.get<double>();
        case Library::value_t::string:
            return from.get<std::string>();
        case Library::value_t::array: {
            Json list = Json::array();
            for (const Library& item : from) list.push_back(Taken(item));
            return list;
        }
        case Library::value_t::object: {
            Json object = Json::object();
            for (auto& [key, value] : from.items()) object[key] = Taken(value);
            return object;
        }
        default:
            return nullptr;
    }
}

// Compact, with characters beyond ASCII left as they are. Bytes that aren't valid UTF-8 are
// replaced; by default the library would throw.
std::string Written(const Library& scalar) {
    return scalar.dump(-1, ' ', false, Library::error_handler_t::replace);
}

}  // namespace

Json::Json(std::initializer_list<Json> parts) {
    // {{"a", 1}, {"b", 2}} becomes an object, {"a", 1} a list of two. A list that consists of such
    // pairs has to be made with array(), which doesn't look at its items.
    const bool named = std::ranges::all_of(parts, [](const Json& part) {
        return part.is_array() && part.size() == 2 && part.items_[0].is_string();
    });
    Become(named ? Kind::Object : Kind::List);
    if (named)
        for (const Json& part : parts) (*this)[part.items_[0].text_] = part.items_[1];
    else
        items_ = parts;
}

Json Json::array(std::initializer_list<Json> items) {
    Json list;
    list.Become(Kind::List);
    list.items_ = items;
    return list;
}

Json Json::object() {
    Json object;
    object.Become(Kind::Object);
    return object;
}

Json Json::parse(const std::string& text) {
    // JsonValue decides whether the text is accepted. The library's own parse throws on bad text,
    // so it runs only afterwards.
    if (JsonValue::Parse(text)) return Taken(Library::parse(text));
    Json discarded;
    discarded.kind_ = Kind::Discarded;
    return discarded;
}

std::string Json::dump() const {
    switch (kind_) {
        case Kind::Truth:
            return whole_ ? "true" : "false";
        case Kind::Whole:
            return std::to_string(whole_);
        case Kind::Real:
            return Written(real_);
        case Kind::Text:
            return Written(text_);
        case Kind::List:
        case Kind::Object: {
            std::string text(1, is_object() ? '{' : '[');
            for (size_t i = 0; i < items_.size(); i++) {
                if (i > 0) text += ',';
                if (is_object()) text += Written(keys_[i]) + ':';
                text += items_[i].dump();
            }
            return text + (is_object() ? '}' : ']');
        }
        // A discarded value is written as null too.
        default:
            return "null";
    }
}

void Json::Fail(const std::string& wanted) const {
    throw JsonError("no " + wanted + " in " + dump().substr(0, 100));
}

const std::string& Json::Text() const {
    if (!is_string()) Fail("text");
    return text_;
}
int64_t Json::Whole() const {
    // Cuts off the fraction: 2.9 gives 2 and -2.9 gives -2. Truth values count as 1 and 0.
    if (kind_ == Kind::Real) return static_cast<int64_t>(real_);
    if (!is_number() && !is_boolean()) Fail("number");
    return whole_;
}
double Json::Real() const { return kind_ == Kind::Real ? real_ : static_cast<double>(Whole()); }

size_t Json::Find(std::string_view key) const {
    // A missing key gives the number of keys, one past the last index, which the callers test for.
    return static_cast<size_t>(std::ranges::find(keys_, key) - keys_.begin());
}

/// Null becomes what is put into it.
void Json::Become(Kind kind) {
    if (is_null()) kind_ = kind;
    // Other kinds are refused, so a number or text is never silently replaced by a container.
    if (kind_ != kind) Fail(kind == Kind::List ? "list" : "object");
}

const Json& Json::at(size_t index) const {
    if (index >= items_.size()) Fail("item " + std::to_string(index));
    return items_[index];
}
const Json& Json::at(std::string_view key) const {
    // Reading through at() adds nothing, unlike [].
    if (!contains(key)) Fail("member \"" + std::string(key) + '"');
    return items_[Find(key)];
}

Json& Json::operator[](std::string_view key) {
    Become(Kind::Object);
    const size_t place = Find(key);
    if (place == keys_.size()) {
        // The new member starts as null. Adding one can move the others, so references to them
        // don't outlast it.
        keys_.emplace_back(key);
        items_.emplace_back();
    }
    return items_[place];
}

// Taken by value, so that an item of this same list can be added while the storage grows.
void Json::push_back(Json item) {
    Become(Kind::List);
    items_.push_back(std::move(item));
}
void Json::push_front(Json item) {
    Become(Kind::List);
    items_.insert(items_.begin(), std::move(item));
}

void Json::erase(size_t index) {
    // Makes erasing a key that an object doesn't have do nothing, as Find() then gives the size.
    if (index >= items_.size()) return;
    items_.erase(items_.begin() + static_cast<ptrdiff_t>(index));
    if (is_object()) keys_.erase(keys_.begin() + static_cast<ptrdiff_t>(index));
}
void Json::erase(std::string_view key) { erase(Find(key)); }

void Json::update(const Json& members) {
    // Members already there keep their place and get the new value whole, without merging nested
    // objects; new ones go to the end.
    for (size_t i = 0; i < members.keys_.size(); i++) (*this)[members.keys_[i]] = members.items_[i];
}

std::partial_ordering Json::operator<=>(const Json& other) const {
    if (is_number() && other.is_number()) {
        // Compared as whole numbers, since large ones lose digits as doubles. With a fraction on
        // either side both are doubles, so 1 equals 1.0.
        if (kind_ == Kind::Whole && other.kind_ == Kind::Whole) return whole_ <=> other.whole_;
        return Real() <=> other.Real();
    }
    // Different kinds follow the order of the enum, so null comes before any number and doesn't
    // equal 0.
    if (kind_ != other.kind_) return kind_ <=> other.kind_;
    if (is_string()) return text_ <=> other.text_;
    if (is_boolean()) return whole_ <=> other.whole_;
    // Keys are compared in their order, so two objects with the same members in a different order
    // aren't equal.
    if (auto order = keys_ <=> other.keys_; order != 0) return order;
    return std::lexicographical_compare_three_way(items_.begin(), items_.end(), other.items_.begin(),
                                                  other.items_.end());
}

}  // namespace local
