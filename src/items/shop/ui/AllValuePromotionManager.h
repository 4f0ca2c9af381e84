#pragma once
#include "items/shop/GiftBoxSales.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Label;
}
class ItemGrid;

/// The cell of one value box.
class _ItemAllValue : public Component {
public:
    Ref<Object> self;
    Ref<Label> title, describ, price;
    List<Ref<ItemGrid>> goods;
    int Index = 0;
};

/// The shop's tab of the value boxes.
class AllValuePromotionManager : public Drawn, public GiftBoxSales {
public:
    List<Ref<_ItemAllValue>> itemUI;
    Ref<Object> soldOutNote;

    void Draw() override;
    void BtnOfBuyGift(int i);
    List<Ref<_ItemAllValue>> OrderItemUI() const;
    Ref<_ItemAllValue> FinditemWithID(int id) const;
};
