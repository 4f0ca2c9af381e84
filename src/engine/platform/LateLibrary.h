// A shared library that is loaded with the first call into it. curl brings dozens of others with it, which
// would make up a tenth of the program's start.
//
//     static constinit LateLibrary curl("libcurl.so.4");
//     #define curl_easy_init LATE(curl, curl_easy_init)
#pragma once
#include <dlfcn.h>

#include <atomic>
#include <stdexcept>
#include <string>

namespace engine {

class LateLibrary {
public:
    constexpr explicit LateLibrary(const char* file) : file_(file) {}
    /// It can be loaded, or is already. If not, `dlerror` says why.
    bool IsThere() const { return Handle() != nullptr; }
    void* Find(const char* name) const {
        void* found = IsThere() ? dlsym(Handle(), name) : nullptr;
        if (!found) throw std::runtime_error(std::string(file_) + " has no " + name);
        return found;
    }

private:
    /// Once loaded it stays.
    void* Handle() const {
        if (!handle_) handle_ = dlopen(file_, RTLD_NOW);
        return handle_;
    }
    const char* file_;
    mutable std::atomic<void*> handle_ = nullptr;
};

}  // namespace engine

/// A function of such a library, with the type that its header gives it.
#define LATE(library, name) (reinterpret_cast<decltype(&::name)>(library.Find(#name)))
