// The parts of the skin shop's cells.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

/// A skin on sale.
class SkinItem : public Component {
public:
    Ref<Image> HeadImage, Background;
    Ref<Image> Tag;  ///< its rarity
    Ref<Object> SelectBox;
    Ref<Label> SkinName, BackIconName, SkinPrice;
    Ref<Object> Daimond;  ///< the price's icon
    Ref<Object> AllPurchased;
};

/// A skin's fragments on sale.
class SkinDebrisItem : public Component {
public:
    Ref<Image> HeadImage, Background;
    Ref<Label> SkinDebrisName, BackIconName, SkinPrice, Num;
    Ref<Object> Diamond;  ///< the price's icon
    Ref<Object> AlreadyPurchase;
};

/// A copy of the button `cell` under `parent`, shown, and called like it with the index behind.
Ref<Object> AddShopCell(const Object& cell, Ref<Object> parent, int index, Callback<> press);
