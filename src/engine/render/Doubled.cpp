#include "engine/render/Doubled.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

constexpr int kAtOnce = 4;
using Few = uint32_t __attribute__((vector_size(kAtOnce * 4)));

Few Load(const uint32_t* from) {
    Few few;
    std::memcpy(&few, from, sizeof few);
    return few;
}
void Store(uint32_t* to, Few few) { std::memcpy(to, &few, sizeof few); }

/// A quarter of the way from one to the other, in each byte. One half is rounded up, the other down.
Few Towards(Few from, Few to) {
    const Few half = (from | to) - (((from ^ to) & 0xFEFEFEFE) >> 1);
    return (from & half) + (((from ^ half) & 0xFEFEFEFE) >> 1);
}

}  // namespace

void MakeDouble(const Pixels& from, int width, int height, Pixels& to) {
    const int blocks = (width + 2 * kAtOnce - 1) / (2 * kAtOnce);
    to.width = width;
    to.height = height;
    // What a row's last block has too much, the next row covers.
    to.all.resize(static_cast<size_t>(width) * static_cast<size_t>(height) + 2 * kAtOnce);
    // A row between two of the picture's. Its first and last pixel go on to both sides.
    std::vector<uint32_t> between(static_cast<size_t>(blocks + 2) * kAtOnce);
    uint32_t* const row = between.data() + kAtOnce;
    for (int y = 0; y < height; y++) {
        const int near = std::min(y / 2, from.height - 1),
                  other = std::clamp(near + (y % 2 ? 1 : -1), 0, from.height - 1);
        const uint32_t *a = from.all.data() + static_cast<ptrdiff_t>(near) * from.width,
                       *b = from.all.data() + static_cast<ptrdiff_t>(other) * from.width;
        int x = 0;
        for (; x + kAtOnce <= from.width; x += kAtOnce) Store(row + x, Towards(Load(a + x), Load(b + x)));
        for (; x < from.width; x++) row[x] = Towards(Few{a[x]}, Few{b[x]})[0];
        row[-1] = row[0];
        std::fill(row + from.width, between.data() + between.size(), row[from.width - 1]);
        uint32_t* out = to.all.data() + static_cast<ptrdiff_t>(y) * to.width;
        for (x = 0; x < blocks * kAtOnce; x += kAtOnce, out += 2 * kAtOnce) {
            const Few here = Load(row + x), left = Towards(here, Load(row + x - 1)),
                      right = Towards(here, Load(row + x + 1));
            Store(out, __builtin_shufflevector(left, right, 0, 4, 1, 5));
            Store(out + kAtOnce, __builtin_shufflevector(left, right, 2, 6, 3, 7));
        }
    }
}

}  // namespace engine
