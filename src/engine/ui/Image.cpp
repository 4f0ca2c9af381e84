/*
 * Pictures draw themselves into their box's local rectangle in their tinted colour, and nothing is
 * drawn once its alpha is zero or less. A sprite image settles which sprite it shows, then lets
 * its kind choose the painter call. A raw image sends one textured quad instead.
 */
#include "engine/ui/Image.h"

#include "engine/core/Object.h"
#include "engine/render/Texture.h"
#include "engine/ui/Painter.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

ENUM(ImageKind, Simple, Sliced, Tiled, Filled);
ENUM(FillWay, Horizontal, Vertical, Radial360, Radial180, Radial90);

void Image::SetNativeSize() {
    SpritePtr shown = Shown();
    if (ScreenBox* box = Owner().GetBox(); box && shown) box->SetSize(shown->size);
}

void Image::Paint(Painter& painter) {
    SpritePtr shown = Shown();
    Rect box = Owner().GetBox()->LocalRect();
    Color c = Tinted();
    if (c.a <= 0) return;
    // Without a sprite each kind ends here, with amount 1 unless it is Filled, so the calls below
    // can dereference the sprite.
    if (kind == ImageKind::Filled || !shown) {
        float amount = kind == ImageKind::Filled ? fillAmount : 1;
        return painter.DrawFilled(shown.get(), box, c, fillWay, fillFromEnd, amount, effect);
    }
    if (kind == ImageKind::Sliced) return painter.DrawSliced(*shown, box, c, effect);
    if (kind == ImageKind::Tiled) return painter.DrawTiled(*shown, box, c, effect);
    // The sprite is fitted and centred: 100 by 50 in a box of 200 by 200 gets scale 2, so it is
    // 200 by 100 with 50 left above and below. A sprite without width or height would divide by
    // zero, so it skips this.
    if (keepAspect && shown->size.x > 0 && shown->size.y > 0) {
        float scale = std::min(box.w / shown->size.x, box.h / shown->size.y);
        Vec2 size = shown->size * scale;
        box = {box.x + (box.w - size.x) / 2, box.y + (box.h - size.y) / 2, size.x, size.y};
    }
    painter.DrawSprite(*shown, box, c, effect);
}

void RawImage::Paint(Painter& painter) {
    Rect box = Owner().GetBox()->LocalRect();
    Color c = Tinted();
    if (c.a <= 0) return;
    painter.Quad({{{box.x, box.y}, {part.x, part.y}, c},
                  {{box.x, box.Top()}, {part.x, part.Top()}, c},
                  {{box.Right(), box.Top()}, {part.Right(), part.Top()}, c},
                  {{box.Right(), box.y}, {part.Right(), part.y}, c}},
                 texture, effect);
}

}  // namespace engine

using namespace engine;
FIELDS(Graphic) {
    FIELD(color);
    FIELD(takesTouch);
    FIELD(effect);
    OPERATION(SetAlpha);
}
FIELDS(Image, Graphic) {
    FIELD(sprite);
    FIELD(overrideSprite);
    FIELD(kind);
    FIELD(fillWay);
    FIELD(fillFromEnd);
    FIELD(fillAmount);
    FIELD(keepAspect);
    OPERATION(SetNativeSize);
}
FIELDS(RawImage, Graphic) {
    FIELD(texture);
    FIELD(part);
}
