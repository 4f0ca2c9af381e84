#include "engine/storage/Preferences.h"

#include <unistd.h>
#include <zlib.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/core/World.h"
#include "engine/storage/Companion.h"
#include "engine/storage/Files.h"
#include "engine/storage/PreferencesFile.h"

namespace engine {

namespace {

using PreferencesFile::Entries;
using PreferencesFile::Entry;

using Pages = std::map<std::string, std::string>;  ///< texts of companions, by their file

std::string DraftOf(const std::string& file) { return file + ".next"; }
std::string FolderOf(const std::string& file) { return std::filesystem::path(file).parent_path().string(); }

/// The save names the drafts that belong to it, so replacing it is the one step that counts. What fails
/// leaves all as it was, but for drafts, which nobody reads then.
bool WriteInOneStep(const std::string& save, const Entries& entries, Pages& pages) {
    for (auto& [file, text] : pages)
        if (!Files::MakeWritableFolder(FolderOf(file)) || !Files::Write(DraftOf(file), text)) return false;
    if (!PreferencesFile::Write(save, entries)) return false;
    for (auto& [file, text] : pages) Files::Move(DraftOf(file), file);
    pages.clear();
    return true;
}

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
    Pages pages, handedPages;        ///< the same of companions
    uint64_t wanted = 0, tried = 0;  ///< numbers of the last write asked for and the last one done
    bool written = true;             ///< the last one went well
    bool frozen = false, quit = false;
    std::atomic<int> counted = 0;
    std::thread writer;
    pid_t home = 0;  ///< the process in which it runs

    ~Store() { Stop(); }

    /// A copy of the process has none, and must not wait for it.
    bool HasWriter() const { return writer.joinable() && home == ::getpid(); }

    void Stop() {
        {
            std::lock_guard lock(mutex);
            quit = true;
        }
        changed.notify_all();
        if (writer.joinable()) writer.join();
        quit = false;
    }

    void Set(const std::string& key, Entry value, bool isSeen = true) {
        std::lock_guard lock(mutex);
        auto [it, isNew] = entries.try_emplace(key);
        if (!isNew && it->second == value) return;
        counted += isSeen;
        changes[key] = value;
        it->second = std::move(value);
    }

    /// Asks for a write of all that has changed up to here; its number.
    uint64_t Ask() {
        if (handedOn.empty()) handedOn.swap(changes);
        for (auto& [key, value] : changes) handedOn[key] = std::move(value);
        changes.clear();
        for (auto& [page, text] : pages) handedPages[page] = std::move(text);
        pages.clear();
        return ++wanted;
    }

    void Write(Entries saved) {
        std::unique_lock lock(mutex);
        bool complete = true;  // whether the file holds what `saved` does
        Pages open;            // not written yet
        for (;;) {
            changed.wait(lock, [&] { return quit || tried != wanted; });
            if (tried == wanted) return;
            uint64_t number = wanted;
            auto news = std::exchange(handedOn, {});
            for (auto& [page, text] : std::exchange(handedPages, {})) open[page] = std::move(text);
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
            if (const std::string folder = FolderOf(file); !folder.empty() && !Files::Exists(folder))
                Files::MakePrivateFolder(folder);  // somebody has tidied up while the game ran
            if (!news.empty() || !open.empty() || !complete || !Files::Exists(file))
                complete = WriteInOneStep(file, saved, open);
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
        if (it == entries.end() || std::holds_alternative<PreferencesFile::UnknownEntry>(it->second))
            return otherwise;
        auto value = std::get_if<T>(&it->second);
        return value ? *value : T();
    }
};

Store& TheStore() {
    static Store store;
    return store;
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

bool Preferences::Open(const std::string& file) {
    Store& s = TheStore();
    s.Stop();
    s.file = file;
    const std::optional<Entries> stored = PreferencesFile::Read(file);
    s.entries = stored.value_or(Entries{});
    s.counted++;
    s.changes.clear();
    s.handedOn.clear();
    s.pages.clear();
    s.handedPages.clear();
    s.wanted = s.tried = 0;
    s.written = true;
    s.frozen = false;
    s.home = ::getpid();
    if (!stored) return false;
    s.writer = std::thread([&s, saved = s.entries]() mutable { s.Write(std::move(saved)); });
    return true;
}

const std::string& Preferences::File() { return TheStore().file; }

bool Preferences::Has(const std::string& key) {
    Store& s = TheStore();
    std::lock_guard lock(s.mutex);
    auto it = s.entries.find(key);
    return it != s.entries.end() && !std::holds_alternative<PreferencesFile::UnknownEntry>(it->second);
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
    if (!s.entries.erase(key)) return;
    s.changes[key] = std::nullopt;
    s.counted++;
}

void Preferences::DeleteAll() {
    Store& s = TheStore();
    std::lock_guard lock(s.mutex);
    for (auto& [key, value] : s.entries) s.changes[key] = std::nullopt;
    s.entries.clear();
    s.counted++;
}

int Preferences::Changes() { return TheStore().counted; }
void Preferences::CountChange() { TheStore().counted++; }
void Preferences::SetUnseen(const std::string& key, float value) { TheStore().Set(key, value, false); }

bool Preferences::Flush() {
    Store& s = TheStore();
    std::unique_lock lock(s.mutex);
    if (!s.HasWriter() || s.frozen) return false;
    uint64_t number = s.Ask();
    s.changed.notify_all();
    s.changed.wait(lock, [&] { return s.tried >= number; });
    return s.written;
}

void Preferences::FlushSoon() {
    Store& s = TheStore();
    {
        std::lock_guard lock(s.mutex);
        if (!s.HasWriter() || s.frozen || (s.changes.empty() && s.pages.empty() && s.written)) return;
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
    s.changed.wait(lock, [&] { return !s.HasWriter() || s.tried == s.wanted; });
}

std::string Companion::SealOf(std::string_view text) {
    return std::to_string(crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size()));
}

void Companion::Write(const std::string& seal, const std::string& file, std::string text) {
    Store& s = TheStore();
    s.Set(seal, SealOf(text), false);
    std::lock_guard lock(s.mutex);
    s.pages[file] = std::move(text);
}

void Companion::Finish() {
    Store& s = TheStore();
    std::unique_lock lock(s.mutex);
    if (!s.HasWriter() || s.frozen || (s.pages.empty() && s.tried == s.wanted && s.written)) return;
    const uint64_t number = s.Ask();
    s.changed.notify_all();
    s.changed.wait(lock, [&] { return s.tried >= number; });
}

std::string Companion::Read(const std::string& seal, const std::string& file) {
    Finish();
    std::string text;
    if (Files::Read(DraftOf(file), text) && SealOf(text) == Preferences::GetText(seal)) {
        Files::Move(DraftOf(file), file);
        return text;
    }
    Files::Delete(DraftOf(file));
    return Files::Read(file, text) ? text : "";
}

bool Preferences::IsFrozen() {
    Store& s = TheStore();
    std::lock_guard lock(s.mutex);
    return s.frozen;
}

}  // namespace engine
