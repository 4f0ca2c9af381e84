/*
 * Packs small pictures into the layers of one array texture. Add lets Find reserve a rectangle on
 * a shelf, a strip of a layer that fills from left to right, then uploads the picture with a
 * border of one pixel and reports its place in 0..1. Room is not given back piece by piece: Clear
 * empties all layers at once, and the spots handed out before are then void.
 */
#include "engine/render/Atlas.h"

#include <epoxy/gl.h>

#include "engine/render/Gl.h"

namespace engine {

Atlas::Atlas() { Clear(true); }

Atlas::~Atlas() { gl::DeleteTexture(texture_); }

void Atlas::MakeRoom(int layers) {
    gl::DeleteTexture(texture_);
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
    glTexImage3D(GL_TEXTURE_2D_ARRAY, 0, GL_RGBA8, side, side, layers, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    room_ = layers;
}

void Atlas::Clear(bool grow) {
    constexpr int kMostLayers = 16;
    // MakeRoom throws the old texture away with its content, so growing fits here, where the
    // layers are emptied anyway.
    if (grow && room_ < kMostLayers) MakeRoom(room_ + 1);
    layers_.assign(1, {});
    const std::vector<uint8_t> white(8 * 8 * 4, 255);
    Add(8, 8, white.data(), true, white_);
    // A part without size in the middle of the white square: all corners of a quad read the same
    // point, far from the edge where filtering would mix in something else.
    white_.part = {white_.part.x + white_.part.w / 2, white_.part.y + white_.part.h / 2, 0, 0};
}

bool Atlas::Find(int width, int height, int& layer, int& x, int& y) {
    for (layer = 0;; ++layer) {
        if (layer == static_cast<int>(layers_.size())) {
            if (layer == room_) return false;
            layers_.emplace_back();
        }
        Layer& l = layers_[layer];
        for (Shelf& shelf : l.shelves) {
            // A shelf much higher than the picture would waste its room.
            if (shelf.height < height || shelf.height > height + height / 4 + 4 || side - shelf.used < width)
                continue;
            x = shelf.used;
            y = shelf.y;
            shelf.used += width;
            return true;
        }
        // Rounded up to a multiple of 4, so that 21 makes a shelf of 24, which also takes pictures
        // a little higher. At the end of a layer the shelf gets what is left.
        const int room = std::min((height + 3) & ~3, side - l.top);
        if (room < height) continue;
        l.shelves.push_back({l.top, room, width});
        x = 0;
        y = l.top;
        l.top += room;
        return true;
    }
}

bool Atlas::Add(int width, int height, const uint8_t* pixels, bool bleed, Spot& to) {
    if (width <= 0 || height <= 0 || width > largest || height > largest) return false;
    const int w = width + 2, h = height + 2;
    int x = 0, y = 0;
    if (!Find(w, h, to.layer, x, y)) return false;

    copy_.assign(static_cast<size_t>(w) * h * 4, 0);
    for (int row = bleed ? -1 : 0; row < height + (bleed ? 1 : 0); ++row) {
        const uint8_t* from = pixels + static_cast<size_t>(std::clamp(row, 0, height - 1)) * width * 4;
        uint8_t* line = &copy_[static_cast<size_t>(height - row) * w * 4];  // turned upside down
        std::memcpy(line + 4, from, static_cast<size_t>(width) * 4);
        if (!bleed) continue;
        std::memcpy(line, from, 4);
        std::memcpy(line + (width + 1) * 4, from + (width - 1) * 4, 4);
    }
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, x, y, to.layer, w, h, 1, GL_RGBA, GL_UNSIGNED_BYTE, copy_.data());
    const float unit = 1.0f / side;
    to.part = {static_cast<float>(x + 1) * unit, static_cast<float>(y + 1) * unit,
               static_cast<float>(width) * unit, static_cast<float>(height) * unit};
    return true;
}

}  // namespace engine
