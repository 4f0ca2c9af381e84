/*
 * Turns a label red while the player holds less than the price, and gives it back its own colour
 * afterwards.
 */
#include "items/ui/PriceMark.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/EnumOfItems.h"
#include "items/ItemsManager.h"
#include "items/ui/Cost.h"

FIELDS(PriceMark, Drawn) {
    FIELD(item);
    FIELD(price);
    FIELD_OPTIONAL(icon);
}

void PriceMark::Set(Ref<Label> label, AnyItem item, int price) {
    Ref<PriceMark> mark = label->Owner().GetOrAdd<PriceMark>();
    mark->item = item.id;
    mark->price = price;
    mark->Draw();
}

void PriceMark::Draw() {
    Ref<Label> label = Owner().Get<Label>();
    if (icon) icon->sprite = Assets::GetSprite(EnumOfItems::GetItemsType(item, ItemType::Icon));
    if (item != 0 && ItemsManager::GetItems(item) < price) {
        // Saved at the first red drawing alone. A second one would find the label red already and
        // keep that as its own colour.
        if (!ownColor_) ownColor_ = label->color;
        label->SetColor(Cost::kShort);
    } else if (ownColor_) {
        label->SetColor(*ownColor_);
        ownColor_.reset();
    }
}
