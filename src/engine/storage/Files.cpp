/*
 * Reads, writes and arranges files through the system's own calls. Write puts the bytes into a
 * locked side file in the target's folder, brings them to the disk and renames it over the target,
 * so that a reader finds the old text or the new one. Copy, Move across file systems and
 * MakeWritableFolder build on it. When root runs the game, what is made in another user's folder
 * is handed to that user through GiveToOwnerOf.
 */
#include "engine/storage/Files.h"

#include <dirent.h>
#include <fcntl.h>
#include <fnmatch.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "engine/core/Log.h"

namespace engine {

namespace {

std::string dataFolder, packageFolder;

/// Closes itself.
struct Descriptor {
    int fd = -1;
    explicit Descriptor(int f) : fd(f) {}
    Descriptor(const Descriptor&) = delete;
    ~Descriptor() {
        if (fd >= 0) ::close(fd);
    }
};

// One call may take just a part: of 10 bytes 6 may go, and the next turn writes the other 4. A
// call that takes nothing counts as a failure, else the loop might not end.
bool WriteAll(int fd, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t n = ::write(fd, bytes.data(), bytes.size());
        if (n < 0 && errno == EINTR) continue;
        if (n <= 0) return false;
        bytes.remove_prefix(static_cast<size_t>(n));
    }
    return true;
}

bool Failed(const char* what, const std::string& path) {
    // Read first, since building the message may change `errno`.
    int error = errno;
    Log::Error(std::string("Can't ") + what + " " + path + ": " + std::strerror(error));
    return false;
}

/// Waits for another writer, here or in another process, so that their bytes don't mix. Whoever may read the
/// file can lock it, too: who waited in vain once doesn't wait again until the lock is free. There are file
/// systems without locks: only one that somebody else holds is a reason to wait.
bool Lock(int fd) {
    constexpr auto kPause = std::chrono::milliseconds(2);
    constexpr int kTries = 1000;
    // One flag for all files and threads. A full wait is about two seconds, 1000 pauses of 2 ms;
    // while the flag is set there is one try.
    static std::atomic<bool> inVain = false;
    for (int i = 0; i < (inVain ? 1 : kTries); i++) {
        if (::flock(fd, LOCK_EX | LOCK_NB) == 0 || (errno != EWOULDBLOCK && errno != EINTR)) {
            inVain = false;
            return true;
        }
        std::this_thread::sleep_for(kPause);
    }
    inVain = true;
    return false;
}

/// True once this process may write to the side file.
bool IsOurs(int fd, const std::string& side, bool& movedAway) {
    struct stat mine{}, there{};
    if (::fstat(fd, &mine) != 0 || !S_ISREG(mine.st_mode) || mine.st_nlink > 1 ||
        mine.st_uid != ::geteuid() || !Lock(fd))
        return false;
    // The writer that held the lock may have renamed the file to its target meanwhile. This
    // descriptor would then be the finished file, and Write would empty it; so the name must still
    // lead to the same file.
    movedAway = ::lstat(side.c_str(), &there) != 0 || mine.st_ino != there.st_ino;
    return !movedAway;
}

/// Opens the side file that will replace `path`. Where something else has its name (another user's file, a
/// link), or somebody keeps it locked, it gets one of its own.
int OpenSideFile(const std::string& path, std::string& side) {
    constexpr int kTries = 1000;
    side = path + ".new";
    bool movedAway = true;  // by the writer that held the lock: there is room for the next one
    for (int i = 0; i < kTries && movedAway; i++) {
        movedAway = false;
        // Not emptied here, because another writer may be at work in it; Write does that once the
        // lock is held. O_NOFOLLOW refuses a link, and O_NONBLOCK keeps a pipe of this name from
        // holding up the call.
        const int fd = ::open(side.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | O_NOFOLLOW | O_NONBLOCK, 0666);
        if (fd < 0) break;
        if (IsOurs(fd, side, movedAway)) return fd;
        ::close(fd);
    }
    side = path + ".XXXXXX";
    return ::mkostemp(side.data(), O_CLOEXEC);
}

// "a/b" gives "a" and "b" gives "."; "/" and "." give themselves, which ends the recursion in
// MakeFolder.
std::string FolderOf(const std::string& path) {
    const std::string folder = std::filesystem::path(path).parent_path().string();
    return folder.empty() ? "." : folder;
}

void SyncFolderOf(const std::string& path) {
    Descriptor d(::open(FolderOf(path).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    // A rename lasts through a power cut only when the folder is on the disk, too.
    if (d.fd >= 0) ::fsync(d.fd);
}

}  // namespace

const std::string& Files::DataFolder() {
    if (dataFolder.empty()) {
        static std::string own = (std::filesystem::temp_directory_path() / "lumaron-XXXXXX").string();
        if (::mkdtemp(own.data())) {
            dataFolder = own;
            // Removes the folder made here, even if SetDataFolder has named another since.
            std::atexit([] {
                std::error_code ignored;
                std::filesystem::remove_all(own, ignored);
            });
        }
    }
    return dataFolder;
}

void Files::SetDataFolder(std::string folder) { dataFolder = std::move(folder); }
const std::string& Files::PackageFolder() { return packageFolder; }
void Files::SetPackageFolder(std::string folder) { packageFolder = std::move(folder); }

bool Files::Read(const std::string& path, std::string& bytes) {
    Descriptor d(::open(path.c_str(), O_RDONLY | O_CLOEXEC));
    struct stat info{};
    if (d.fd < 0 || ::fstat(d.fd, &info) != 0 || S_ISDIR(info.st_mode)) return false;
    std::string all;
    // The size is a hint: some files report 0 and still have text, so the loop reads to the end.
    // `bytes` changes on success only.
    all.reserve(static_cast<size_t>(info.st_size) + 1);
    char block[65536];
    for (;;) {
        ssize_t n = ::read(d.fd, block, sizeof block);
        if (n < 0 && errno == EINTR) continue;
        if (n < 0) return false;
        if (n == 0) break;
        all.append(block, static_cast<size_t>(n));
    }
    bytes = std::move(all);
    return true;
}

bool Files::Write(const std::string& path, std::string_view bytes) {
    // Renaming onto the link itself would replace it with a plain file.
    const std::string target = BehindLinks(path);
    std::string side;
    Descriptor d(OpenSideFile(target, side));
    if (d.fd < 0) return Failed("write", path);
    GiveToOwnerOf(FolderOf(target), side);
    // The order counts. Emptying removes what a broken-off write left, and the bytes are on the
    // disk before the name leads to them. Until the rename the target is untouched. The lock is
    // held until `d` closes at the end.
    if (::ftruncate(d.fd, 0) != 0 || !WriteAll(d.fd, bytes) || ::fsync(d.fd) != 0 ||
        ::rename(side.c_str(), target.c_str()) != 0) {
        Failed("write", path);
        ::unlink(side.c_str());
        return false;
    }
    SyncFolderOf(target);
    return true;
}

// Unlike Write, adds in place without a sync: a failure may leave a part of the bytes in the file.
bool Files::Append(const std::string& path, std::string_view bytes) {
    Descriptor d(::open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0666));
    if (d.fd < 0 || !WriteAll(d.fd, bytes)) return Failed("write", path);
    GiveToOwnerOf(FolderOf(path), path);
    return true;
}

void Files::GiveToOwnerOf(const std::string& folder, const std::string& made) {
    struct stat owner{}, mine{};
    if (::geteuid() != 0 || ::stat(folder.c_str(), &owner) != 0 || owner.st_uid == 0) return;
    // Checks and changes go through one descriptor, so they concern the same file even if the name
    // changes hands. Folders are spared the link count, as their subfolders raise it.
    const Descriptor d(::open(made.c_str(), O_RDONLY | O_CLOEXEC | O_NOFOLLOW | O_NONBLOCK));
    // What has a second name elsewhere may be more than the player's.
    if (d.fd < 0 || ::fstat(d.fd, &mine) != 0 || mine.st_uid != 0 ||
        (!S_ISDIR(mine.st_mode) && mine.st_nlink > 1))
        return;
    std::ignore = ::fchown(d.fd, owner.st_uid, owner.st_gid);  // some file systems know no owners
}

bool Files::Exists(const std::string& path) { return ::access(path.c_str(), F_OK) == 0; }

// Where a folder can't be searched, both this and Exists return false.
bool Files::IsMissing(const std::string& path) {
    struct stat info{};
    return ::stat(path.c_str(), &info) != 0 && (errno == ENOENT || errno == ENOTDIR);
}

int64_t Files::Size(const std::string& path) {
    struct stat info{};
    return ::stat(path.c_str(), &info) == 0 ? static_cast<int64_t>(info.st_size) : -1;
}

bool Files::Delete(const std::string& path) { return ::unlink(path.c_str()) == 0; }

bool Files::Copy(const std::string& from, const std::string& to) {
    std::string bytes;
    return Read(from, bytes) && Write(to, bytes);
}

bool Files::Move(const std::string& from, const std::string& to) {
    if (::rename(from.c_str(), to.c_str()) == 0) return true;
    // Another file system: the source is deleted only after the copy is safe on the disk.
    return errno == EXDEV && Copy(from, to) && Delete(from);
}

std::string Files::KeepAsDamaged(const std::string& path) {
    const std::string target = BehindLinks(path), kept = path + ".damaged";
    std::error_code error;
    // Already kept by an earlier call, with no new file written since.
    if (std::filesystem::equivalent(target, kept, error)) return kept;
    // With "x.damaged" and "x.damaged1" there, the former becomes "x.damaged2". Where there is
    // none, Move fails and nothing changes.
    int number = 1;
    while (Exists(kept + std::to_string(number))) number++;
    Move(kept, kept + std::to_string(number));
    // Both names now lead to one file. Write replaces the first by a rename, so the second keeps
    // the old bytes. Without hard links the file moves away instead.
    std::filesystem::create_hard_link(target, kept, error);
    if (error) Move(target, kept);
    return kept;
}

std::string Files::BehindLinks(const std::string& path) {
    constexpr int kMostLinks = 40;  // as the system follows
    std::filesystem::path target = path;
    // A relative link counts from its own folder: "a/b" to "../c" gives "a/../c"; an absolute one
    // replaces the whole path. A link to nothing gives the missing name, where Write then makes
    // the file.
    std::error_code error;
    for (int i = 0; i < kMostLinks && std::filesystem::is_symlink(target, error); i++)
        target = target.parent_path() / std::filesystem::read_symlink(target, error);
    return target.string();
}

bool Files::MakeFolder(const std::string& path) {
    std::error_code error;
    if (std::filesystem::is_directory(path, error)) return true;
    const std::string above = FolderOf(path);
    if (above == path || !MakeFolder(above)) return false;
    // Another process may have made it first, so the answer comes from looking, not from `mkdir`.
    if (::mkdir(path.c_str(), 0777) == 0) GiveToOwnerOf(above, path);
    return std::filesystem::is_directory(path, error);
}

bool Files::MakeWritableFolder(const std::string& path) {
    const auto takesFiles = [&] { return ::faccessat(AT_FDCWD, path.c_str(), W_OK | X_OK, AT_EACCESS) == 0; };
    if (MakeFolder(path) && takesFiles()) return true;
    struct stat there{};
    if (::lstat(path.c_str(), &there) != 0) return Failed("make", path);

    // Beside the old one, because the exchange works only within one file system.
    std::string made = path + ".XXXXXX";
    if (!::mkdtemp(made.data())) return Failed("write to", path);
    std::string bytes;
    bool complete = true;
    // Unreadable files, subfolders and names with a leading dot aren't copied; they stay in the
    // old folder. A failed Write ends the copying and gives up the exchange.
    for (const std::string& name : List(path))
        if (complete && Read(path + "/" + name, bytes)) complete = Write(made + "/" + name, bytes);
    // In one step: at no moment is there a folder without its files.
    if (!complete || ::renameat2(AT_FDCWD, made.c_str(), AT_FDCWD, path.c_str(), RENAME_EXCHANGE) != 0) {
        Failed("write to", path);
        std::error_code ignored;
        std::filesystem::remove_all(made, ignored);
        return false;
    }
    // After the exchange `made` is the name of the old folder.
    Log::Warning(path + " took no files. A new one has its place; the old one is " + made);
    return true;
}

bool Files::MakePrivateFolder(const std::string& path) {
    return MakeFolder(path) && ::chmod(path.c_str(), 0700) == 0;
}

std::vector<std::string> Files::List(const std::string& folder, std::string_view pattern) {
    std::vector<std::string> names;
    DIR* dir = ::opendir(folder.c_str());
    if (!dir) return names;
    std::string wanted(pattern);
    while (dirent* entry = ::readdir(dir)) {
        // Follows links, so a link to a file is listed and a broken one isn't. With FNM_PERIOD "*"
        // leaves out names that begin with a dot.
        struct stat info{};
        if (::fnmatch(wanted.c_str(), entry->d_name, FNM_PERIOD) == 0 &&
            ::fstatat(::dirfd(dir), entry->d_name, &info, 0) == 0 && S_ISREG(info.st_mode))
            names.emplace_back(entry->d_name);
    }
    ::closedir(dir);
    std::sort(names.begin(), names.end());
    return names;
}

bool Files::IsPlainName(std::string_view name) {
    // The system's calls end a name at a zero byte, so "a\0b" would mean "a".
    return !name.empty() && name != "." && name != ".." && name.find('/') == name.npos &&
           name.find('\0') == name.npos;
}

}  // namespace engine
