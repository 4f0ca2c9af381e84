/*
 * Holds JSON as an nlohmann tree behind a shared pointer to void, which Access casts back. Looking
 * up a member or an item copies nothing: the part points into the tree and shares its ownership.
 * Changing goes through Access::Own, which first copies a tree that others hold, so parts handed
 * out earlier stay as they were. Int, Float and ReplyIsOk read through Text, so a number and a
 * text with the same digits count alike.
 */
#include "data/base/JsonValue.h"

#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

struct JsonValue::Access {
    static const Json* Node(const JsonValue& v) { return static_cast<const Json*>(v.node_.get()); }
    static JsonValue Make(Json json) {
        JsonValue v;
        v.node_ = std::make_shared<Json>(std::move(json));
        return v;
    }
    /// A part of `v` that keeps the whole alive.
    static JsonValue Part(const JsonValue& v, const Json& part) {
        JsonValue made;
        // The aliasing constructor shares the count of the whole but points at the part. Since
        // parts count as holders, Own notices them and copies before a change.
        made.node_ = std::shared_ptr<void>(v.node_, const_cast<Json*>(&part));
        return made;
    }
    /// The value for changing it: a copy of its own when others hold it too.
    static Json& Own(JsonValue& v) {
        if (!v.node_)
            v.node_ = std::make_shared<Json>();
        else if (v.node_.use_count() > 1)
            v.node_ = std::make_shared<Json>(*Node(v));
        return *static_cast<Json*>(v.node_.get());
    }
};

namespace {

// HideSecrets and nlohmann's dump call themselves once per level, so depth costs stack. The 201st
// open bracket is one too many.
constexpr int kDeepest = 200;

bool TooDeep(std::string_view text) {
    int depth = 0;
    bool quoted = false;
    for (size_t i = 0; i < text.size(); i++) {
        char c = text[i];
        if (quoted) {
            // The character after a backslash is skipped, so an escaped quote does not end the
            // text and the brackets in it stay uncounted.
            if (c == '\\')
                i++;
            else if (c == '"')
                quoted = false;
        } else if (c == '"') {
            quoted = true;
        } else if (c == '{' || c == '[') {
            if (++depth > kDeepest) return true;
        } else if (c == '}' || c == ']') {
            depth--;
        }
    }
    return false;
}

// Compact, with non-ASCII characters as they are. With `replace`, bytes that are no UTF-8 become
// U+FFFD; the default handler would throw.
std::string Dump(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }

constexpr std::string_view kSecretNames[] = {"token", "token_code", "secret_key", "password",
                                             "pwd",   "key",        "singing",    "sign"};

bool IsSecretName(std::string_view name) {
    return std::find(std::begin(kSecretNames), std::end(kSecretNames), name) != std::end(kSecretNames);
}

// A secret member loses its whole value, even a container; other values are searched further down.
// it.key() throws on arrays, so is_object has to be asked first.
void HideSecrets(Json& json) {
    if (!json.is_structured()) return;
    for (auto it = json.begin(); it != json.end(); ++it) {
        if (json.is_object() && IsSecretName(it.key()))
            *it = "***";
        else
            HideSecrets(*it);
    }
}

}  // namespace

JsonValue::JsonValue(const char* text) : node_(std::make_shared<Json>(text)) {}
JsonValue::JsonValue(const std::string& text) : node_(std::make_shared<Json>(text)) {}
JsonValue::JsonValue(bool value) : node_(std::make_shared<Json>(value)) {}
JsonValue::JsonValue(int value) : node_(std::make_shared<Json>(value)) {}
JsonValue::JsonValue(int64_t value) : node_(std::make_shared<Json>(value)) {}
JsonValue::JsonValue(double value) : node_(std::make_shared<Json>(value)) {}
// Widening 0.1f as it is gives 0.10000000149011612. Going through its decimal text gives the
// double nearest to 0.1.
JsonValue::JsonValue(float value) {
    double shortest = value;  // 0.1f is written 0.1
    ParseDouble(NumberText(value), shortest);
    node_ = std::make_shared<Json>(shortest);
}
JsonValue JsonValue::Object() { return Access::Make(Json::object()); }
JsonValue JsonValue::Object(const std::map<std::string, std::string>& members) {
    JsonValue object = Object();
    for (auto& [key, value] : members) object.Set(key, value);
    return object;
}
JsonValue JsonValue::List() { return Access::Make(Json::array()); }

JsonValue JsonValue::Parse(std::string_view text) {
    if (text.empty() || TooDeep(text)) return {};
    // With exceptions turned off, a faulty text comes back as a discarded value, which then
    // becomes none.
    Json json = Json::parse(text, nullptr, false);
    return json.is_discarded() ? JsonValue() : Access::Make(std::move(json));
}

bool JsonValue::IsObject() const { return node_ && Access::Node(*this)->is_object(); }
bool JsonValue::IsList() const { return node_ && Access::Node(*this)->is_array(); }
bool JsonValue::IsNull() const { return node_ && Access::Node(*this)->is_null(); }

JsonValue JsonValue::operator[](std::string_view key) const {
    if (!IsObject()) return {};
    const Json& json = *Access::Node(*this);
    auto found = json.find(std::string(key));
    return found == json.end() ? JsonValue() : Access::Part(*this, *found);
}

std::vector<JsonValue> JsonValue::Items() const {
    std::vector<JsonValue> items;
    if (IsList())
        for (const Json& item : *Access::Node(*this)) items.push_back(Access::Part(*this, item));
    return items;
}

std::vector<std::pair<std::string, JsonValue>> JsonValue::Members() const {
    std::vector<std::pair<std::string, JsonValue>> members;
    if (IsObject())
        for (auto& [key, value] : Access::Node(*this)->items())
            members.emplace_back(key, Access::Part(*this, value));
    return members;
}

std::string JsonValue::Text() const {
    if (!node_) return "";
    const Json& json = *Access::Node(*this);
    switch (json.type()) {
        case Json::value_t::null:
            return "";
        case Json::value_t::string:
            return json.get<std::string>();
        case Json::value_t::boolean:
            return json.get<bool>() ? "True" : "False";
        case Json::value_t::number_float:
            return NumberText(json.get<double>());
        default:
            return Dump(json);
    }
}

int JsonValue::Int(int otherwise) const {
    int value;
    return ParseInt(Text(), value) ? value : otherwise;
}

float JsonValue::Float(float otherwise) const {
    float value;
    return ParseFloat(Text(), value) ? value : otherwise;
}

JsonValue& JsonValue::Set(std::string_view key, const JsonValue& value) {
    // Copied before Own touches anything, since `value` can be this very object: v.Set("a", v)
    // puts the former v inside. A none is stored as null.
    Json copy = value.node_ ? *Access::Node(value) : Json();
    Json& own = Access::Own(*this);
    if (!own.is_object()) own = Json::object();
    own[std::string(key)] = std::move(copy);
    return *this;
}

JsonValue& JsonValue::Add(const JsonValue& value) {
    Json copy = value.node_ ? *Access::Node(value) : Json();
    Json& own = Access::Own(*this);
    if (!own.is_array()) own = Json::array();
    own.push_back(std::move(copy));
    return *this;
}

void JsonValue::Remove(std::string_view key) {
    // Asking first spares a shared tree the copy, and erase by key would throw on a value that is
    // no object.
    if (Has(key)) Access::Own(*this).erase(std::string(key));
}

std::string JsonValue::ToString() const { return node_ ? Dump(*Access::Node(*this)) : ""; }

bool ReplyIsOk(std::string_view reply) { return JsonValue::Parse(reply)["status"].Text() == "1"; }

std::string WithoutSecrets(const std::string& reply) {
    auto holds = [&](std::string_view name) {
        return reply.find('"' + std::string(name) + '"') != std::string::npos;
    };
    // Looking for the quoted names first spares replies without them the parsing and returns their
    // text unchanged.
    if (std::none_of(std::begin(kSecretNames), std::end(kSecretNames), holds)) return reply;
    Json json = TooDeep(reply) ? Json(Json::value_t::discarded) : Json::parse(reply, nullptr, false);
    // When the members cannot be told apart, nothing of the text is passed on but its length.
    if (json.is_discarded()) return "(unreadable, " + std::to_string(reply.size()) + " bytes)";
    HideSecrets(json);
    return Dump(json);
}
