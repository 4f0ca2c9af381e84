// One texture of several layers that holds everything small that screens show: letters, icons, sprites. Thus
// it can all be drawn in one call. Colours in it are multiplied by their alpha.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Atlas {
public:
    static constexpr int side = 1024;    ///< pixels of a layer
    static constexpr int largest = 512;  ///< of a picture's width or height
    struct Spot {
        int layer = 0;
        Rect part;  ///< 0..1, y up
    };

    Atlas();
    ~Atlas();
    /// `pixels` 4 bytes each, rows from the top. `bleed`: the border is repeated outside, so that a stretched
    /// picture keeps its full colour up to the edge; otherwise the picture stands in clear space. False when
    /// all layers are full.
    bool Add(int width, int height, const uint8_t* pixels, bool bleed, Spot& to);
    /// `grow`: it gets one more layer. Only an empty atlas grows, so that there are never two textures.
    void Clear(bool grow);
    uint32_t Handle() const { return texture_; }
    /// A spot that is white all over.
    const Spot& White() const { return white_; }
    int Layers() const { return room_; }

private:
    struct Shelf {
        int y, height, used;
    };
    struct Layer {
        std::vector<Shelf> shelves;
        int top = 0;
    };
    bool Find(int width, int height, int& layer, int& x, int& y);
    void MakeRoom(int layers);

    uint32_t texture_ = 0;
    int room_ = 0;  ///< layers that the texture has
    std::vector<Layer> layers_;
    Spot white_;
    std::vector<uint8_t> copy_;
};

}  // namespace engine
