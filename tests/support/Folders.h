// Where tests and benchmarks find their files. Their programs lie in build/PRESET/tests or
// build/PRESET/bench.
#pragma once
#include <unistd.h>

#include <string>

inline std::string BuildFolder() {
    char path[4096];
    ssize_t length = readlink("/proc/self/exe", path, sizeof path);
    std::string folder(path, length > 0 ? static_cast<size_t>(length) : 0);
    for (int level = 0; level < 2; level++) folder.erase(folder.rfind('/'));
    return folder;
}

inline std::string ContentFolder() {
    std::string folder = BuildFolder();
    for (int level = 0; level < 2; level++) folder.erase(folder.rfind('/'));
    return folder + "/content";
}
