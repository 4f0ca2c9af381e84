#pragma once
#include "engine/content/Assets.h"
#include "engine/ui/Graphic.h"

namespace engine {

enum class ImageKind { Simple, Sliced, Tiled, Filled };
enum class FillWay { Horizontal, Vertical, Radial360, Radial180, Radial90 };

/// A sprite on a screen. Without a sprite it is a plain rectangle of its colour.
class Image : public Graphic {
public:
    SpritePtr sprite;
    SpritePtr overrideSprite;  ///< shown instead of `sprite` while set
    ImageKind kind = ImageKind::Simple;
    FillWay fillWay = FillWay::Horizontal;
    bool fillFromEnd = false;  ///< from the right or top, or against the clock
    float fillAmount = 1;      ///< clamped to 0..1 when drawn
    bool keepAspect = false;

    SpritePtr Shown() const { return overrideSprite ? overrideSprite : sprite; }
    void SetSprite(SpritePtr s) { sprite = std::move(s); }
    /// Its box takes the sprite's own size.
    void SetNativeSize();
    void Paint(Painter& painter) override;
};

/// A whole texture on a screen: downloaded pictures, what a camera sees.
class RawImage : public Graphic {
public:
    TexturePtr texture;
    Rect part{0, 0, 1, 1};
    void Paint(Painter& painter) override;
};

}  // namespace engine
