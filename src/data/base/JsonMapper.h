// JSON to values and back, by the names in their field lists. Members that JSON lacks keep what they are;
// unknown ones are passed over.
#pragma once
#include <string>
#include <string_view>

#include "shell/base/Prelude.h"

class JsonMapper {
public:
    /// Throws std::runtime_error when the text is no JSON or does not fit the value.
    static void Read(std::string_view json, const Kind& kind, void* to);
    template <class T>
    static T Read(std::string_view json) {
        T value{};
        Read(json, KindOf<T>(), &value);
        return value;
    }
    static std::string Write(const Kind& kind, const void* from);
    template <class T>
    static std::string Write(const T& value) {
        return Write(KindOf<T>(), &value);
    }
};
