/*
 * Binds the fields of the shop's two kinds of cell, and copies a cell template into a list.
 */
#include "skins/shop/ui/SkinItem.h"

#include "engine/ui/Controls.h"

FIELDS(SkinItem, Component) {
    FIELD(HeadImage);
    FIELD(Background);
    FIELD(Tag);
    FIELD(SelectBox);
    FIELD(SkinName);
    FIELD(BackIconName);
    FIELD(SkinPrice);
    FIELD(Daimond);
    FIELD(AllPurchased);
}

FIELDS(SkinDebrisItem, Component) {
    FIELD(HeadImage);
    FIELD(Background);
    FIELD(SkinDebrisName);
    FIELD(BackIconName);
    FIELD(SkinPrice);
    FIELD(Num);
    FIELD(Diamond);
    FIELD(AlreadyPurchase);
}

Ref<Object> AddShopCell(const Object& cell, Ref<Object> parent, int index, Callback<> press) {
    Ref<Object> made = cell.Copy(parent.Get());
    // The index keeps the copies' names apart: a template named Cell gives Cell0, Cell1 and so on.
    made->SetName(cell.Name() + NumberText(index));
    made->Get<Button>()->onClick.Add([press] { press(); });
    made->SetOn(true);
    return made;
}
