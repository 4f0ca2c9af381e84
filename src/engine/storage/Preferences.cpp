#include "engine/storage/Preferences.h"

#include <zlib.h>

#include <charconv>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <pugixml.hpp>
#include <thread>

#include "engine/core/Digits.h"
#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

using Entry = std::variant<std::string, int, float>;
using Entries = std::map<std::string, Entry, std::less<>>;

// ---- the document ---------------------------------------------------------------------------------

constexpr const char* kKinds[] = {"text", "int", "float"};  // in the order of Entry

/// Whether an XML reader gives the text back as it is. All else is written as pairs of hexadecimal digits.
bool IsPlain(std::string_view text) {
    for (size_t i = 0; i < text.size();) {
        size_t start = i;
        uint32_t c = NextCodePoint(text, i);
        if ((c < 0x20 && c != '\n' && c != '\t') || c == 0x7f || c == 0xfffe || c == 0xffff) return false;
        if (c == 0xfffd && text.substr(start, i - start) != "\xef\xbf\xbd") return false;  // no UTF-8
    }
    return true;
}

bool FromHex(std::string_view hex, std::string& bytes) {
    bytes.clear();
    for (size_t i = 0; i + 1 < hex.size(); i += 2) {
        uint32_t byte = 0;
        if (!ParseHex(hex.substr(i, 2), byte)) return false;
        bytes += static_cast<char>(byte);
    }
    return hex.size() % 2 == 0;
}

void Escape(std::string_view text, std::string& to) {
    for (char c : text) {
        if (c == '&')
            to += "&amp;";
        else if (c == '<')
            to += "&lt;";
        else if (c == '>')
            to += "&gt;";
        else if (c == '"')
            to += "&quot;";
        else if (c == '\n')
            to += "&#10;";  // an attribute would give a blank back
        else if (c == '\t')
            to += "&#9;";
        else
            to += c;
    }
}

/// A line with the sum of what follows it, which tells a changed digit from a sound one. A file without it is
/// taken as it is.
constexpr std::string_view kSumLine = "<!-- Delete this line when editing by hand. Sum: ";
std::string SumLineOf(std::string_view document) {
    return std::string(kSumLine) +
           std::to_string(crc32_z(0, reinterpret_cast<const Bytef*>(document.data()), document.size())) +
           " -->\n";
}
bool FitsItsSum(std::string_view bytes) {
    const size_t line = bytes.find(kSumLine);
    if (line == bytes.npos) return true;
    const size_t body = bytes.find('\n', line) + 1;
    return bytes.substr(line).starts_with(SumLineOf(bytes.substr(body)));
}

std::string ToDocument(const Entries& entries) {
    std::string out = "<preferences>\n";
    for (auto& [key, entry] : entries) {
        const char* kind = kKinds[entry.index()];
        bool plain = IsPlain(key);
        out += std::string("<") + kind + (plain ? " name=\"" : " hexname=\"");
        Escape(plain ? key : ToHex(key), out);
        out += "\"";
        if (auto text = std::get_if<std::string>(&entry)) {
            plain = IsPlain(*text);
            out += plain ? ">" : " hex=\"true\">";
            Escape(plain ? *text : ToHex(*text), out);
        } else if (auto number = std::get_if<int>(&entry)) {
            out += ">" + std::to_string(*number);
        } else {
            char text[32];
            auto end = std::to_chars(text, text + sizeof text, std::get<float>(entry)).ptr;
            out += ">" + std::string(text, end);
        }
        out += std::string("</") + kind + ">\n";
    }
    out += "</preferences>\n";
    return "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n" + SumLineOf(out) + out;
}

/// False when it is broken. An entry of an unknown kind is passed over.
bool ReadEntry(const pugi::xml_node& node, Entries& entries) {
    std::string kind = node.name(), key = node.attribute("name").value(), text = node.child_value();
    if (auto hex = node.attribute("hexname"); hex && !FromHex(hex.value(), key)) return false;
    auto number = [&](auto value) {
        if (!ParseDigits(text, value)) return false;
        entries[key] = value;
        return true;
    };
    if (kind == kKinds[1]) return number(0);
    if (kind == kKinds[2]) return number(0.f);
    if (kind != kKinds[0]) return true;
    if (node.attribute("hex").as_bool() && !FromHex(node.child_value(), text)) return false;
    entries[key] = std::move(text);
    return true;
}

/// Why the bytes are no sound preferences; "" when they are. A broken entry keeps no other from being read.
std::string FromDocument(const std::string& bytes, Entries& entries) {
    pugi::xml_document document;
    auto result = document.load_buffer(bytes.data(), bytes.size(),
                                       pugi::parse_minimal | pugi::parse_escapes | pugi::parse_ws_pcdata);
    if (!result) return std::string(result.description()) + " at byte " + std::to_string(result.offset);
    auto root = document.document_element();
    if (std::string_view(root.name()) != "preferences") return "it holds no preferences";
    std::string wrong = FitsItsSum(bytes) ? "" : "it does not fit its sum";
    for (auto node : root.children())
        if (node.type() == pugi::node_element && !ReadEntry(node, entries))
            wrong = std::string("a broken entry ") + node.attribute("name").value();
    return wrong;
}

// ---- the store ------------------------------------------------------------------------------------

std::string CopyOf(const std::string& file) { return file + ".copy"; }

/// The player's thread changes `entries` and notes what changed. A thread of its own keeps a second set of
/// the entries, takes the changes over and writes them, so that handing them on costs no more than they are.
struct Store {
    std::mutex mutex;
    std::condition_variable changed;
    std::string file;
    Entries entries;
    using Changes = std::map<std::string, std::optional<Entry>>;  ///< none: taken away
    Changes changes;                                              ///< since the last write was asked for
    Changes handedOn;  ///< what the next write takes; later changes, perhaps half done, are no part of it
    uint64_t wanted = 0, tried = 0;  ///< numbers of the last write asked for and the last one done
    bool written = true;             ///< the last one went well
    bool frozen = false, quit = false;
    std::thread writer;

    ~Store() { Stop(); }

    void Stop() {
        {
            std::lock_guard lock(mutex);
            quit = true;
        }
        changed.notify_all();
        if (writer.joinable()) writer.join();
        quit = false;
    }

    void Set(const std::string& key, Entry value) {
        std::lock_guard lock(mutex);
        auto [it, isNew] = entries.try_emplace(key);
        if (!isNew && it->second == value) return;
        changes[key] = value;
        it->second = std::move(value);
    }

    /// Asks for a write of all that has changed up to here; its number.
    uint64_t Ask() {
        if (handedOn.empty()) handedOn.swap(changes);
        for (auto& [key, value] : changes) handedOn[key] = std::move(value);
        changes.clear();
        return ++wanted;
    }

    void Write(Entries saved) {
        std::unique_lock lock(mutex);
        bool complete = true;  // whether the file holds what `saved` does
        for (;;) {
            changed.wait(lock, [&] { return quit || tried != wanted; });
            if (tried == wanted) return;
            uint64_t number = wanted;
            auto news = std::exchange(handedOn, {});
            if (frozen) {
                tried = number;
                changed.notify_all();
                continue;
            }
            lock.unlock();
            for (auto& [key, value] : news) {
                if (value)
                    saved[key] = std::move(*value);
                else
                    saved.erase(key);
            }
            if (!news.empty() || !complete || !Files::Exists(file)) {
                std::string document = ToDocument(saved);
                complete = Files::Write(file, document);
                if (complete) Files::Write(CopyOf(file), document);
            }
            lock.lock();
            written = complete;
            tried = number;
            changed.notify_all();
        }
    }

    template <class T>
    T Get(const std::string& key, T otherwise) {
        std::lock_guard lock(mutex);
        auto it = entries.find(key);
        if (it == entries.end()) return otherwise;
        auto value = std::get_if<T>(&it->second);
        return value ? *value : T();
    }
};

Store& TheStore() {
    static Store store;
    return store;
}

/// Takes the file, else its copy, else their sound entries. What can't be read is kept for whoever wants to
/// look into it.
Entries Load(const std::string& file) {
    Entries entries;
    std::string bytes;
    auto read = [&](const std::string& path) -> std::string {
        entries.clear();
        if (!Files::Exists(path)) return "is missing";
        std::string why = Files::Read(path, bytes) ? FromDocument(bytes, entries) : "it can't be read";
        if (why.empty()) return why;
        Files::Move(path, path + ".damaged");
        return "is damaged (" + why + ") and is kept as " + path + ".damaged";
    };
    if (!Files::Exists(file) && !Files::Exists(CopyOf(file))) return {};  // a new player
    const std::string wrong = read(file);
    if (wrong.empty()) return entries;
    Entries readable = entries;
    if (!read(CopyOf(file)).empty()) {
        Log::Error(file + " " + wrong + "; there is no good copy");
        if (readable.empty()) readable = entries;
        if (!readable.empty()) Files::Write(file, ToDocument(readable));
        return readable;
    }
    Log::Error(file + " " + wrong + "; its last good copy is used");
    Files::Write(file, bytes);
    return entries;
}

bool flushAfterFrame = false;

/// Between frames no change is half done.
void WriteWhatIsDue() {
    using Clock = std::chrono::steady_clock;
    constexpr auto kPause = std::chrono::milliseconds(500),
                   kPauseAfterFailure = std::chrono::milliseconds(10000);
    static Clock::time_point last;
    if (std::exchange(flushAfterFrame, false)) {
        Preferences::Flush();
    } else if (auto now = Clock::now();
               now - last >= (Preferences::HasFailed() ? kPauseAfterFailure : kPause)) {
        last = now;
        Preferences::FlushSoon();
    }
}

[[maybe_unused]] const bool hooked = [] {
    World::OnPhase(World::Phase::End, 100, WriteWhatIsDue);
    World::OnPhase(World::Phase::Paused, 100, [] { Preferences::Flush(); });
    World::OnPhase(World::Phase::Quit, 100, [] { Preferences::Flush(); });
    return true;
}();

}  // namespace

void Preferences::Open(const std::string& file) {
    Store& s = TheStore();
    s.Stop();
    s.file = file;
    s.entries = Load(file);
    s.changes.clear();
    s.handedOn.clear();
    s.wanted = s.tried = 0;
    s.written = true;
    s.frozen = false;
    s.writer = std::thread([&s, saved = s.entries]() mutable { s.Write(std::move(saved)); });
}

const std::string& Preferences::File() { return TheStore().file; }

bool Preferences::Has(const std::string& key) {
    Store& s = TheStore();
    std::lock_guard lock(s.mutex);
    return s.entries.count(key) != 0;
}
std::string Preferences::GetText(const std::string& key, const std::string& otherwise) {
    return TheStore().Get<std::string>(key, otherwise);
}
int Preferences::GetInt(const std::string& key, int otherwise) { return TheStore().Get<int>(key, otherwise); }
float Preferences::GetFloat(const std::string& key, float otherwise) {
    return TheStore().Get<float>(key, otherwise);
}
void Preferences::SetText(const std::string& key, const std::string& value) { TheStore().Set(key, value); }
void Preferences::SetInt(const std::string& key, int value) { TheStore().Set(key, value); }
void Preferences::SetFloat(const std::string& key, float value) { TheStore().Set(key, value); }

void Preferences::Delete(const std::string& key) {
    Store& s = TheStore();
    std::lock_guard lock(s.mutex);
    if (s.entries.erase(key)) s.changes[key] = std::nullopt;
}

void Preferences::DeleteAll() {
    Store& s = TheStore();
    std::lock_guard lock(s.mutex);
    for (auto& [key, value] : s.entries) s.changes[key] = std::nullopt;
    s.entries.clear();
}

bool Preferences::Flush() {
    Store& s = TheStore();
    std::unique_lock lock(s.mutex);
    if (!s.writer.joinable() || s.frozen) return false;
    uint64_t number = s.Ask();
    s.changed.notify_all();
    s.changed.wait(lock, [&] { return s.tried >= number; });
    return s.written;
}

void Preferences::FlushSoon() {
    Store& s = TheStore();
    {
        std::lock_guard lock(s.mutex);
        if (!s.writer.joinable() || s.frozen || (s.changes.empty() && s.written)) return;
        s.Ask();
    }
    s.changed.notify_all();
}

void Preferences::FlushAfterFrame() { flushAfterFrame = true; }

bool Preferences::HasFailed() {
    Store& s = TheStore();
    std::lock_guard lock(s.mutex);
    return !s.written;
}

void Preferences::Freeze() {
    Store& s = TheStore();
    std::unique_lock lock(s.mutex);
    s.frozen = true;
    s.changed.wait(lock, [&] { return !s.writer.joinable() || s.tried == s.wanted; });
}

bool Preferences::IsFrozen() {
    Store& s = TheStore();
    std::lock_guard lock(s.mutex);
    return s.frozen;
}

}  // namespace engine
