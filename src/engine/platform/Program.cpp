/*
 * Tells whether the program's file was replaced while it runs, by comparing the device and inode
 * of its path at the start with those found now.
 */
#include "engine/platform/Program.h"

#include <sys/stat.h>

#include <utility>

namespace engine {

static std::string runs;
static std::pair<dev_t, ino_t> started;

static std::pair<dev_t, ino_t> WhatLiesThere() {
    // Stays zero if nothing lies there, which differs from the pair noted for a file that was
    // found.
    struct stat found{};
    ::stat(runs.c_str(), &found);
    return {found.st_dev, found.st_ino};
}

void Program::RunsFrom(const std::string& file) {
    runs = file;
    started = WhatLiesThere();
}
const std::string& Program::File() { return runs; }
bool Program::IsUpdated() { return !runs.empty() && WhatLiesThere() != started; }

}  // namespace engine
