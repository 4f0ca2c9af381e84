// A picture made twice as wide and high by the processor.
#pragma once
#include <cstdint>
#include <vector>

namespace engine {

/// Pixels of four bytes each, row after row. A few more may follow.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint32_t> all;
};

/// Smooth, as a texture's own filter does it. `width` and `height` may be one more than twice the picture's.
void MakeDouble(const Pixels& from, int width, int height, Pixels& to);

}  // namespace engine
