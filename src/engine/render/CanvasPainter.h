// The painter that draws on the card. Quads are gathered in the order they come; a draw call ends only where the
// texture changes, and nearly everything on screens lies in one texture, the atlas.
#pragma once
#include "engine/ui/Painter.h"

namespace engine {

class CanvasPainter : public Painter {
public:
    CanvasPainter();
    ~CanvasPainter() override;
    /// Starts a frame of this size in pixels.
    void Begin(int width, int height);
    void End();

    void SetPlace(const Mat4& toScreen) override;
    void SetFade(float alpha) override { fade_ = alpha; }
    void PushClip(Rect box) override;
    void PopClip() override;
    void Quad(const Corner (&corners)[4], const TexturePtr& texture, const std::string& effect) override;
    void Glyphs(const TextLayout& layout, Vec2 upperLeft, Color tint, const Label* source) override;

private:
    struct Vertex {
        float x, y, u, v;
        uint8_t color[4];
        uint8_t effect, raw, unused[2];
    };
    /// What lies on the side of (a, b) is kept: a * x + b * y >= c.
    struct Edge { float a, b, c; };

    void Add(const Vertex (&corners)[4]);
    void Flush();
    Vec2 ToScreen(Vec2 local) const;

    int width_ = 0, height_ = 0;
    Mat4 place_;
    float fade_ = 1;
    std::vector<Edge> edges_;      ///< of all clips together
    std::vector<size_t> clips_;    ///< how many edges there were before each clip
    std::vector<Vertex> vertices_, clipped_, other_;
    std::vector<uint32_t> indices_;
    uint32_t texture_ = 0;         ///< of the quads gathered now
    uint32_t program_ = 0, buffer_ = 0, indexBuffer_ = 0, array_ = 0, white_ = 0;
    int scaleUniform_ = -1;
};

}  // namespace engine
