/*
 * Turns a type's mangled name into readable text, keeping the mangled name when that fails.
 */
#include "shell/base/SingleMono.h"

#include <cxxabi.h>

#include <cstdlib>

std::string TypeText(const std::type_info& type) {
    int status = 0;
    // The demangler allocates with malloc, hence free.
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                std::free);
    return status == 0 && text ? text.get() : type.name();
}
