// Texts that are digits and nothing else. Strings.h has the readers that allow blanks and a plus sign.
#pragma once
#include <charconv>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

/// False when the text is not one number that fits; `value` is then left alone. `base` is for whole numbers.
template <class T>
bool ParseDigits(std::string_view text, T& value, auto... base) {
    T read{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read, base...);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    value = read;
    return true;
}

inline bool ParseHex(std::string_view text, uint32_t& value) { return ParseDigits(text, value, 16); }

/// What ToHex made. False when it is something else; `bytes` are no use then.
inline bool FromHex(std::string_view hex, std::string& bytes) {
    bytes.clear();
    for (size_t i = 0; i + 1 < hex.size(); i += 2) {
        uint32_t byte = 0;
        if (!ParseHex(hex.substr(i, 2), byte)) return false;
        bytes += static_cast<char>(byte);
    }
    return hex.size() % 2 == 0;
}

/// "#RRGGBB" or "#RRGGBBAA".
inline bool ParseHexColor(std::string_view text, Color& color) {
    uint32_t bits = 0;
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#' || !ParseHex(text.substr(1), bits))
        return false;
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    auto part = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
    color = {part(24), part(16), part(8), part(0)};
    return true;
}

}  // namespace engine
