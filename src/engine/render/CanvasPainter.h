// The painter that draws on the card. Quads are gathered in the order they come. Letters, icons and small
// sprites lie in one texture, the atlas; a draw call ends only where a second large picture comes.
#pragma once
#include <unordered_map>
#include <unordered_set>

#include "engine/render/Atlas.h"
#include "engine/render/Fonts.h"
#include "engine/ui/Painter.h"

namespace engine {

class CanvasPainter : public Painter {
public:
    CanvasPainter();
    ~CanvasPainter() override;
    /// Starts a frame of this size in pixels.
    void Begin(int width, int height);
    void End();

    void SetPlace(const Mat4& toPixels) override;
    void SetFade(float alpha) override { fade_ = alpha; }
    void PushClip(Rect box) override;
    void PopClip() override;
    void Quad(const Corner (&corners)[4], const TexturePtr& texture, const std::string& effect) override;
    void Glyphs(const TextLayout& layout, Vec2 upperLeft, Color tint, const Label* source) override;
    void Models(const std::vector<Renderer*>& models, const Mat4& toPixels, Rect clip, float fade) override;

private:
    struct Vertex {
        float x, y, u, v;
        uint8_t color[4];
        uint8_t effect;
        uint8_t layer;
        uint8_t large;  ///< 1: from the large picture instead of the atlas
        uint8_t unused;
    };
    /// a * x + b * y >= c holds for what is kept.
    struct Edge {
        float a, b, c;
    };
    struct Shape {
        Atlas::Spot spot;
        int width = 0, height = 0, left = 0, top = 0;
    };

    void Add(const Vertex (&corners)[4]);
    void Flush();
    Vec2 ToScreen(Vec2 local) const;
    bool Steady() const;  ///< things are not being scaled at the moment
    /// Where a texture lies in the atlas at a size in pixels; none when it is too large for it.
    const Atlas::Spot* Find(const Texture& texture, Vec2 pixels);
    const Shape& Find(GlyphId glyph, const GlyphForm& form);
    Vec2 InkOf(const TextLayout::Glyph& glyph);  ///< its lowest and highest place in its layout
    bool Store(int width, int height, const uint8_t* pixels, bool bleed, Atlas::Spot& to);

    Atlas atlas_;
    int freshUntil_ = -1;  ///< the last frame in which the atlas counts as just emptied
    std::unordered_map<uint64_t, Atlas::Spot> pictures_;
    struct Drawn {
        Atlas::Spot spot;
        int width = 0, height = 0;
    };
    std::unordered_map<uint32_t, Drawn> lastDrawn_;  ///< of pictures that are drawn anew for each size
    std::unordered_map<uint64_t, Shape> shapes_;

    int width_ = 0, height_ = 0;
    Mat4 place_;
    float scale_ = 1;                             ///< pixels per local unit
    bool upright_ = true;                         ///< neither turned nor mirrored
    bool known_ = true;                           ///< the frame before had this scale too
    std::unordered_set<int> scales_, oldScales_;  ///< seen in this frame and the one before
    float fade_ = 1;
    std::vector<Edge> edges_;    ///< of all clips together
    std::vector<size_t> clips_;  ///< how many edges there were before each clip
    std::vector<Vertex> vertices_, clipped_, other_;
    std::vector<uint32_t> indices_;
    uint32_t large_ = 0;  ///< the large picture of the quads gathered now
    bool usesAtlas_ = false;
    struct Shader {
        uint32_t program = 0;
        int scale = -1;
    };
    const Shader& ShaderOf(int kind);
    Shader shaders_[3];  ///< for the atlas, a large picture, both
    uint32_t buffer_ = 0, indexBuffer_ = 0, array_ = 0;
};

}  // namespace engine
