// A number that stands for all that a frame would draw. While it stays the same, nothing needs drawing.
#pragma once
#include <cstdint>
#include <cstring>
#include <type_traits>

namespace engine {

class Fingerprint {
public:
    /// Values without gaps between their members only: what is in the gaps is left to chance.
    template <class... T>
    void Add(const T&... values) {
        static_assert((std::is_trivially_copyable_v<T> && ...));
        (AddBytes(&values, sizeof values), ...);
    }
    void AddBytes(const void* bytes, size_t count) {
        for (auto* at = static_cast<const char*>(bytes); count > 0;) {
            const size_t taken = count < 8 ? count : 8;
            uint64_t word = 0;
            std::memcpy(&word, at, taken);
            number_ = (number_ ^ word) * 0x9E3779B97F4A7C15;
            number_ ^= number_ >> 32;
            at += taken;
            count -= taken;
        }
    }
    uint64_t Number() const { return number_; }

private:
    uint64_t number_ = 1;
};

/// Adds what the screens would paint.
void AddScreens(Fingerprint& print);

}  // namespace engine
