// Reads the replies of the maker's web services, which may hold anything.
#pragma once
#include "data/base/JsonValue.h"

/// What nearly every reply is: {"status", "msg", "data"}. Status 0 when the text is no such thing.
struct Reply {
    int status = 0;  ///< 1: success
    std::string msg;
    JsonValue data;
    JsonValue whole;
    static Reply Parse(const std::string& text);
    /// Whoever waits for the outcome still hears of a reply that was lost or can't be read.
    static constexpr const char* kNone = "The guild doesn't answer. Please try again later!";
    /// A record with this status, which `fill` completes from the whole reply. An empty one with `kNone` for
    /// a message when it can't.
    template <class Record, class F>
    Record Read(F fill) const;
};

/// Members that have to be there. What is missing, or of another kind, throws BadReply.
namespace strict {

struct BadReply : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// It may be null.
JsonValue Nullable(const JsonValue& object, std::string_view key);
JsonValue Required(const JsonValue& object, std::string_view key);
std::string Text(const JsonValue& object, std::string_view key);
/// A number, or a text that is one.
int Int(const JsonValue& value);
int Int(const JsonValue& object, std::string_view key);
/// `otherwise` when it is missing.
int OptionalInt(const JsonValue& object, std::string_view key, int otherwise = 0);
JsonValue Object(const JsonValue& object, std::string_view key);
List<JsonValue> Items(const JsonValue& object, std::string_view key);
List<int> Ints(const JsonValue& object, std::string_view key);

/// What `read` makes, or none when it meets a bad reply.
template <class F>
auto Try(F read) -> std::optional<decltype(read())> {
    try {
        return read();
    } catch (const BadReply& error) {
        Log::Warning(std::string("a reply can't be read: ") + error.what());
        return {};
    }
}

}  // namespace strict

template <class Record, class F>
Record Reply::Read(F fill) const {
    Record unread;
    unread.msg = kNone;
    if (!whole) return unread;
    auto read = [&] {
        Record record;
        record.status = status;
        fill(record, whole);
        return record;
    };
    return strict::Try(read).value_or(unread);
}
