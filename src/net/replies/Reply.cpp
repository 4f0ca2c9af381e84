/*
 * Splits a reply's text into status, message and data, and supplies the readers that callers use
 * to pick the rest apart. Reply::Parse tolerates gaps and leaves `whole` empty when the text holds
 * no JSON object with members, which makes Reply::Read skip its fill. The strict readers throw
 * BadReply instead, and strict::Try turns that into an empty result.
 */
#include "net/replies/Reply.h"

#include "shell/base/MDebug.h"

Reply Reply::Parse(const std::string& text) {
    Reply reply;
    if (text.empty()) return reply;
    const JsonValue json = JsonValue::Parse(text);
    if (!json.IsObject() || json.Members().empty()) {
        MDebug::LogError("可能不是json或者没有内容，解析不成功");
        return reply;
    }
    if (!ParseInt(json["status"].Text(), reply.status)) MDebug::Log("没有status参数");
    reply.msg = json["msg"].Text();
    reply.data = json["data"];
    reply.whole = json;
    return reply;
}

namespace strict {

[[noreturn]] static void Refuse(std::string_view key, const char* why) {
    throw BadReply("\"" + std::string(key) + "\" " + why);
}

// Tells missing from null: {"a":null} passes here for "a" and is refused only by Required.
JsonValue Nullable(const JsonValue& object, std::string_view key) {
    if (!object.Has(key)) Refuse(key, "is missing");
    return object[key];
}

JsonValue Required(const JsonValue& object, std::string_view key) {
    JsonValue value = Nullable(object, key);
    if (value.IsNull()) Refuse(key, "is null");
    return value;
}

std::string Text(const JsonValue& object, std::string_view key) { return Required(object, key).Text(); }

int Int(const JsonValue& value) {
    int number = 0;
    if (!ParseInt(value.Text(), number)) throw BadReply("a value is no whole number");
    return number;
}

int Int(const JsonValue& object, std::string_view key) { return Int(Required(object, key)); }

// Only an absent key gives `otherwise`; a null or a text such as "abc" still throws.
int OptionalInt(const JsonValue& object, std::string_view key, int otherwise) {
    return object.Has(key) ? Int(object, key) : otherwise;
}

JsonValue Object(const JsonValue& object, std::string_view key) {
    if (!object[key].IsObject()) Refuse(key, "is no object");
    return object[key];
}

List<JsonValue> Items(const JsonValue& object, std::string_view key) {
    if (!object[key].IsList()) Refuse(key, "is no list");
    return object[key].Items();
}

// One bad item throws away the whole list.
List<int> Ints(const JsonValue& object, std::string_view key) {
    List<int> numbers;
    for (const JsonValue& item : Items(object, key)) numbers.push_back(Int(item));
    return numbers;
}

}  // namespace strict
