/*
 * Lets the player choose experience capsules for a hero, previews the level they would give, and
 * feeds them. One index ties a record in capsuleList to its cell in itemList and to the callbacks
 * of that cell. Choices go through Choose, which limits the count in the cell and then computes
 * the preview anew from the sum over the cells. Nothing is handed to HeroWays::Feed before
 * BtnOfSure. OnShow must supply the hero before the window is enabled.
 */
#include "heropanels/ui/growth/CapsuleUpgrade.h"

#include "heroes/RoleDataManager.h"
#include "heropanels/ui/HeroWays.h"
#include "items/ItemDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/IdleLook.h"

FIELDS(CapsuleUpgradeItem, Component) {
    FIELD(useChipVlaueText);
    FIELD(addChip);
    FIELD(reduceChip);
    FIELD(maxChip);
    FIELD(cancelChip);
    OPERATION(BtnOfAddChip);
    OPERATION(BtnOfReduceChip);
    OPERATION(BtnOfMaxChip);
    OPERATION(BtnOfCancelChip);
}
FIELDS(CapsuleUpgrade, BasePanel<CapsuleUpgrade>) {
    FIELD(Cell);
    FIELD(Cells);
    FIELD(NoCapsules);
    FIELD(maxLevel);
    FIELD(sureButton);
    FIELD(Hero);
    FIELD(showLevel);
    FIELD(showExp);
    FIELD(expSlider);
    OPERATION(BtnOfSure);
    OPERATION(BtnOfCancel);
}

void CapsuleUpgradeItem::Show(const ItemData& capsule) {
    Owner().Get<ChipUI>()->Show(capsule);
    preChipValue = capsule.Value;
    // An unchanged amount leaves the buttons alone, so a redraw does not undo the state after a
    // press of maximum.
    if (totalChipValue == capsule.Amount) return;
    totalChipValue = capsule.Amount;
    Choose(useChipValue, false);
}

void CapsuleUpgradeItem::Choose(int count, bool asMax) {
    useChipValue = std::clamp(count, 0, totalChipValue);
    // After a press of maximum, adding is off even if some are left: with 10 held and 4 enough,
    // the cell offers only to reduce or to clear.
    const bool takesMore = !asMax && useChipValue < totalChipValue;
    useChipVlaueText->text = "x" + std::to_string(useChipValue);
    reduceChip->interactable = useChipValue > 0;
    addChip->interactable = takesMore;
    HeroViews::Show(maxChip, takesMore);
    HeroViews::Show(cancelChip, asMax);
}

void CapsuleUpgrade::_OnEnable() {
    capsuleList.clear();
    for (const auto& cell : itemList) {
        // The held count is zeroed as well, so that the next Show does not return early on an
        // equal amount and leave the add button off.
        cell->totalChipValue = 0;
        cell->Choose(0, false);
    }
    Draw();  // for the list
    // One capsule is chosen in advance, but only if the hero can still rise.
    if (!capsuleList.empty() && hero->Level < hero->MaxLevel()) BtnOfAddChip(0);
}

void CapsuleUpgrade::Draw() {
    for (const auto& capsule : ItemDataManager::Instance()->GetUseUpgradeCapsule())
        if (!capsuleList.Contains(capsule)) capsuleList.push_back(capsule);
    RefreshCell();
    NoCapsules->SetOn(capsuleList.empty());
    Hero->Show(hero);
    PreviewLevel();
}

void CapsuleUpgrade::RefreshCell() {
    // Cells are kept between openings and only missing ones are copied. The callbacks hold the
    // index for good, so a cell must not change its place in itemList.
    for (int i = itemList.Count(); i < capsuleList.Count(); i++) {
        Ref<CapsuleUpgradeItem> cell = Cell->Copy(Cells.Get())->Get<CapsuleUpgradeItem>();
        cell->Owner().SetName("Capsule" + std::to_string(i));
        cell->addChipAction = Weak(this, [this, i] { BtnOfAddChip(i); });
        cell->reduceChipAction = Weak(this, [this, i] { BtnOfReduceChip(i); });
        cell->maxChipAction = Weak(this, [this, i] { BtnOfMaxChip(i); });
        cell->cancelChipAction = Weak(this, [this, i] { BtnOfCancelChip(i); });
        itemList.push_back(cell);
    }
    for (int i = 0; i < itemList.Count(); i++) {
        HeroViews::Show(itemList[i], capsuleList.HasIndex(i));
        if (capsuleList.HasIndex(i)) itemList[i]->Show(*capsuleList[i]);
    }
}

int CapsuleUpgrade::GetMaxEXP() const { return RoleDataManager::Instance()->getNeedExp(hero); }

int CapsuleUpgrade::TotalExp() const {
    int sum = 0;
    // Hidden cells count too. They add nothing because _OnEnable has set their choice to 0.
    for (const auto& cell : itemList) sum += cell->useChipValue * cell->preChipValue;
    return sum;
}

bool CapsuleUpgrade::RefusesMore() const {
    // With nothing chosen it does not refuse, even if no experience is missing. A refusal also
    // shows the tip, so this is not a silent query.
    const bool isMaxExp = TotalExp() > 0 && TotalExp() >= GetMaxEXP();
    if (isMaxExp) UIGameManager::CreatTips("Maximum experience value has been reached");
    return isMaxExp;
}

void CapsuleUpgrade::BtnOfAddChip(int i) {
    if (!RefusesMore()) Choose(i, itemList[i]->useChipValue + 1);
}

void CapsuleUpgrade::BtnOfMaxChip(int i) {
    // The total already includes this cell, so the quotient counts further capsules. The extra one
    // covers a remainder: 600 missing at 200 each asks for 4 more, and the cell cuts that to what
    // is held.
    if (!RefusesMore())
        Choose(i, itemList[i]->useChipValue + Divide(GetMaxEXP() - TotalExp(), itemList[i]->preChipValue) + 1,
               true);
}

void CapsuleUpgrade::Choose(int i, int count, bool asMax) {
    itemList[i]->Choose(count, asMax);
    PreviewLevel();
}

void CapsuleUpgrade::PreviewLevel() {
    IdleLook::Set(sureButton, TotalExp() == 0);
    // Holds the level reached and the experience left over within it. At the highest level there
    // is no next one to measure, so need is 0.
    Array<int, 2> reached = RoleDataManager::Instance()->PreGetLevel(hero, TotalExp());
    int level = reached[0],
        need = level < hero->MaxLevel() ? RoleDataManager::ExpBetween(level, level + 1) : 0;
    maxLevel->SetOn(level == hero->MaxLevel());
    showLevel->text = std::to_string(level) + "/" + std::to_string(hero->MaxLevel());
    expSlider->SetValue(HeroViews::Share(reached[1], need));
    showExp->text = HeroViews::PercentText(expSlider->Value());
}

void CapsuleUpgrade::BtnOfSure() {
    if (TotalExp() == 0) {
        UIGameManager::CreatTips("Did not choose any experience capsules!");
        return;
    }
    List<GoodsInfo> capsules;
    // Runs over the records, as there may be more cells than capsules.
    for (int i = 0; i < capsuleList.Count(); i++)
        if (int chosen = itemList[i]->useChipValue; chosen > 0)
            capsules.emplace_back(capsuleList[i]->ItemID, chosen, 1);
    HidePanelSelf();
    HeroWays::Feed(hero, capsules);
}
