#pragma once
#include "engine/content/Assets.h"
#include "items/GoodsInfo.h"
#include "shell/base/Prelude.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

/// One cell of goods; the part `goods-cell` carries it. A panel fills its fields, or lets it show a good.
class ItemGrid : public Component {
public:
    Ref<Object> self;
    Ref<Image> itemIcon;
    Ref<Label> itemNum;
    Ref<Image> background;  ///< the quality frame
    Ref<Object> selectBox;
    Ref<Label> levelTxt;
    Ref<Object> starManager;

    /// Any id: its icon, the frame of its quality, its count above 1, and stars for heroes, zecters and
    /// cards.
    void Show(const GoodsInfo& goods);
    /// The frame that Show gives a good.
    static SpritePtr FrameOf(const GoodsInfo& goods);
    /// A hero, or what has one of the two best frames.
    static bool IsRare(const GoodsInfo& goods);
    /// Outside of cells: the good's icon, and its frame on the icon's parent (the part `framed`).
    static void ShowFramed(Ref<Image> icon, AnyItem item);
    /// An empty slot.
    void Clear();
    void ShowStars(int count);
    /// 0 hides it.
    void ShowLevel(int level);
    /// "have/need" in the count's place, red while too few are held.
    void ShowNeed(AnyItem item, int need);
};
