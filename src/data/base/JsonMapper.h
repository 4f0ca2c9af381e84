// JSON to values and back, by the names in their field lists. Members that JSON lacks keep what they are;
// unknown ones are passed over.
#pragma once
#include <string>
#include <string_view>

#include "shell/base/Prelude.h"

class JsonMapper {
public:
    /// Throws std::runtime_error when the text is no JSON or does not fit the value.
    static void DeserializeJson(std::string_view json, const Kind& kind, void* to);
    template <class T>
    static T DeserializeJson(std::string_view json) {
        T value{};
        DeserializeJson(json, KindOf<T>(), &value);
        return value;
    }
    static std::string SerializeJson(const Kind& kind, const void* from);
    template <class T>
    static std::string SerializeJson(const T& value) {
        return SerializeJson(KindOf<T>(), &value);
    }
};
