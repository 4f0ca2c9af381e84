#include "items/ui/PriceMark.h"

#include "engine/ui/Label.h"
#include "items/ItemsManager.h"
#include "items/ui/Cost.h"

FIELDS(PriceMark, Drawn) {
    FIELD(item);
    FIELD(price);
}

void PriceMark::Set(Ref<Label> label, AnyItem item, int price) {
    Ref<PriceMark> mark = label->Owner().GetOrAdd<PriceMark>();
    mark->item = item.id;
    mark->price = price;
    mark->Draw();
}

void PriceMark::Draw() {
    Ref<Label> label = Owner().Get<Label>();
    if (item != 0 && ItemsManager::GetItems(item) < price) {
        if (!ownColor_) ownColor_ = label->color;
        label->SetColor(Cost::kShort);
    } else if (ownColor_) {
        label->SetColor(*ownColor_);
        ownColor_.reset();
    }
}
