#include "engine/platform/Device.h"

#include <malloc.h>
#include <sys/mman.h>
#include <sys/random.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/core/Log.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

DeviceKind kind = DeviceKind::Phone;
int memory = 0;
bool network = false;  // until those who serve the game say so
std::string uniqueId, uniqueIdFile;
Vec3 acceleration{0, -1, 0};
bool openAddresses = false;
std::function<void(bool)> screenKeeper;

/// By the two letters that a locale starts with.
std::string LanguageOfSystem() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && *value) {
            if (std::strncmp(value, "en", 2) == 0) return "English";
            break;
        }
    return "Chinese";
}

std::string MakeId() {
    unsigned char bytes[16] = {};
    if (::getrandom(bytes, sizeof bytes, 0) != static_cast<ssize_t>(sizeof bytes))
        throw std::runtime_error("no random bytes");
    return ToHex({reinterpret_cast<const char*>(bytes), sizeof bytes});
}

}  // namespace

DeviceKind Device::Kind() { return kind; }
void Device::SetKind(DeviceKind k) { kind = k; }

int Device::MemoryMegabytes() {
    if (memory == 0) {
        auto pages = ::sysconf(_SC_PHYS_PAGES), size = ::sysconf(_SC_PAGESIZE);
        memory =
            pages > 0 && size > 0 ? static_cast<int>(static_cast<int64_t>(pages) * size / (1 << 20)) : 4096;
    }
    return memory;
}
void Device::SetMemoryMegabytes(int mb) { memory = mb; }

Vec2 Device::ScreenSize() {
    return {static_cast<float>(Graphics::Width()), static_cast<float>(Graphics::Height())};
}

std::string Device::Language() {
    static const std::string language = LanguageOfSystem();
    return language;
}

bool Device::HasNetwork() { return network; }
void Device::SetNetwork(bool on) { network = on; }

std::string Device::UniqueId() {
    std::string file = Files::DataFolder() + "/device.txt";
    if (uniqueIdFile != file) {
        std::string stored;
        if (!Files::Read(file, stored) || stored.size() != 32) {
            stored = MakeId();
            Files::Write(file, stored);
        }
        uniqueId = stored;
        uniqueIdFile = file;
    }
    return uniqueId;
}

std::string Device::Name() {
    char name[256] = {};
    return ::gethostname(name, sizeof name - 1) == 0 && name[0] ? name : "Linux";
}

std::string Device::AppVersion() { return "1.0.0"; }

Vec3 Device::Acceleration() { return acceleration; }
void Device::SetAcceleration(Vec3 g) { acceleration = g; }

void Device::KeepScreenOn(bool on) {
    if (screenKeeper) screenKeeper(on);
}
void Device::SetScreenKeeper(std::function<void(bool)> keeper) { screenKeeper = std::move(keeper); }

void Device::OpenAddress(const std::string& url) {
    if (!openAddresses) return;
    if (!url.starts_with("http://") && !url.starts_with("https://")) {
        Log::Warning("Not a web address: " + url);
        return;
    }
    // Forked twice, so that the browser is nobody's child here and needs no waiting for.
    pid_t child = ::fork();
    if (child == 0) {
        if (::fork() == 0) ::execlp("xdg-open", "xdg-open", url.c_str(), nullptr);
        ::_exit(0);
    }
    if (child > 0) ::waitpid(child, nullptr, 0);
}

/// What comes and goes with each frame is smaller. A picture, a sheet to draw on or a list of corners would
/// leave holes in the heap, which in an hour of play grow to a quarter of it, so each gets a block of its
/// own.
static constexpr int kOwnBlock = 256 << 10;

/// The start fills this much of the heap in any case, and page by page that is a fifth of its time. Where the
/// system has no large pages, or another allocator serves, nothing changes.
static void BeginHeapWithLargePages() {
    constexpr int kFirstBytes = 32 << 20, kUsualStep = 128 << 10;
    char* const begin = static_cast<char*>(sbrk(0));
    mallopt(M_TOP_PAD, kFirstBytes);
    void* volatile growsTheHeap = std::malloc(kOwnBlock - 1024);
    std::free(growsTheHeap);
    mallopt(M_TOP_PAD, kUsualStep);
    madvise(begin, static_cast<size_t>(static_cast<char*>(sbrk(0)) - begin), MADV_HUGEPAGE);
}

void Device::KeepFreedMemory() {
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
    mallopt(M_MMAP_THRESHOLD, kOwnBlock);
    [[maybe_unused]] static const bool begun = (BeginHeapWithLargePages(), true);
}
void Device::AllowBrowser(bool allow) { openAddresses = allow; }

}  // namespace engine
