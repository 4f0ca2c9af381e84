/*
 * Fills cells of goods, the shared name box and the claim rows for payments. A row shows its
 * awards and its progress separately, and hands touches on to the callbacks that its page has set.
 */
#include "events/ui/PrizeCell.h"

#include "engine/ui/Controls.h"
#include "items/ItemCaption.h"
#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"

FIELDS(PrizeCell, Component) {
    FIELD(grid);
    FIELD_OPTIONAL(caption);
    FIELD(item);
    FIELD(count);
}

// Goods fixed in the layout show without a call from code; item 0 means that none are fixed.
void PrizeCell::OnCreated() {
    if (item != 0) Show(item, count);
}

void PrizeCell::Show(AnyItem what, int howMany) {
    item = what.id;
    count = howMany;
    grid->Show({item, count, 1});
    if (caption) caption->SetText(ItemCaption(item));
}

void ShowNameTip(Ref<Label> text, Ref<Object> cell, int item) {
    constexpr float kAbove = 74;
    text->SetText(ItemCaption(item));
    // It stays the page's child, so that no list clips it.
    Ref<Object> box = text->Owner().Parent();
    box->SetPosition(cell->WorldPoint({0, kAbove, 0}));
    box->SetOn(true);
}

void HideNameTip(Ref<Label> text) { text->Owner().Parent()->SetOn(false); }

FIELDS(ChargeRewardItem, Component) {
    FIELD(title);
    FIELD(chagreNum);
    FIELD(award);
    FIELD(getButton);
    FIELD(lackMoney);
    FIELD(yetGet);
    FIELD(slider);
    OPERATION(OnButtonDown);
    OPERATION(OnButtonUp);
}

void ChargeRewardItem::ShowAwards(const List<int>& ids, const List<int>& counts) {
    // The loop runs over the cells, so ids beyond the last cell are not shown. Each id that gets a
    // cell needs a count at the same index.
    for (int i = 0; i < award.Count(); i++) {
        award[i]->self->SetOn(ids.HasIndex(i));
        if (ids.HasIndex(i)) award[i]->Show({ids[i], counts[i], 1});
    }
}

void ChargeRewardItem::ShowProgress(int paid, int target, bool claimed) {
    chagreNum->SetText(NumberText(paid) + " / " + NumberText(target));
    // Just one of the three states shows: claimed, ready to claim, or too little paid.
    getButton->Owner().SetOn(!claimed && paid >= target);
    lackMoney->SetOn(!claimed && paid < target);
    yetGet->SetOn(claimed);
    // 30 paid of 120 fills a quarter. The bar stops at full, and a target of 0 counts as reached
    // before it could be divided by.
    slider->fillAmount = paid >= target ? 1 : static_cast<float>(paid) / static_cast<float>(target);
}

void ChargeRewardItem::OnButtonDown(int id2) { pressed(id1, id2, award[id2]->self); }
