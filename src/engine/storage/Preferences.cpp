#include "engine/storage/Preferences.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/PreferencesFile.h"

namespace engine {

namespace {

using PreferencesFile::Entries;
using PreferencesFile::Entry;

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
    std::atomic<int> counted = 0;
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
            if (!news.empty() || !complete || !Files::Exists(file))
                complete = PreferencesFile::Write(file, saved);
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

void Preferences::Open(const std::string& file) {
    Store& s = TheStore();
    s.Stop();
    s.file = file;
    s.entries = PreferencesFile::Read(file);
    s.counted++;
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
