/*
 * Lets the screens paint into a painter that draws nothing and mixes what it is handed into a
 * Fingerprint. Each value is mixed into the number left by those before it, so the order of the
 * calls counts as well as their content.
 */
#include "engine/render/Fingerprint.h"

#include "engine/render/SceneRenderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Screens.h"

namespace engine {
namespace {

/// Paints nothing and notes everything.
class NotingPainter : public Painter {
public:
    explicit NotingPainter(Fingerprint& print) : print_(print) {}

    void SetPlace(const Mat4& toPixels) override { print_.Add(toPixels); }
    void SetFade(float alpha) override { print_.Add(alpha); }
    void PushClip(Rect box) override { print_.Add(box); }
    // A fixed value marks where a clip ends, so the same pieces inside and outside of it give
    // different numbers.
    void PopClip() override { print_.Add(0); }
    void Quad(const Corner (&corners)[4], const TexturePtr& texture, const std::string& effect) override {
        print_.Add(corners, texture ? texture->id : 0, effect.size());
    }
    void Glyphs(const TextLayout& layout, Vec2 upperLeft, Color tint, const Label* source) override {
        print_.Add(upperLeft, tint);
        if (source)
            print_.Add(source->outline, source->shadow, source->outlineOffset, source->shadowOffset,
                       source->gradient.value_or(Label::Gradient{}), source->effect.size());
        // The three flags share one number without overlapping: bold and struck together give 5.
        for (const TextLayout::Glyph& g : layout.glyphs)
            print_.Add(g.box, g.color, g.picture.get(), g.shape, g.bold + 2 * g.italic + 4 * g.struck);
    }
    void Models(const std::vector<Renderer*>& models, const Mat4& toPixels, Rect clip, float fade) override {
        print_.Add(clip, fade);
        // Models don't come as quads; SceneRenderer adds what they would show to the same number.
        SceneRenderer::AddOnScreen(print_, models, toPixels);
    }

private:
    Fingerprint& print_;
};

}  // namespace

void AddScreens(Fingerprint& print) {
    NotingPainter painter(print);
    PaintScreens(painter);
}

}  // namespace engine
