#include "heropanels/ui/growth/CapsuleUpgrade.h"

#include "heroes/RoleDataManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "hub/UIGameManager.h"
#include "items/ItemDataManager.h"

FIELDS(CapsuleUpgrade, BasePanel<CapsuleUpgrade>) {
    FIELD(Cell);
    FIELD(Cells);
    FIELD(NoCapsules);
    FIELD(maxLevel);
    FIELD(Hero);
    FIELD(showLevel);
    FIELD(showExp);
    FIELD(expSlider);
    OPERATION(BtnOfSure);
    OPERATION(BtnOfCancel);
}

void CapsuleUpgrade::_OnEnable() {
    capsuleList = ItemDataManager::Instance()->GetUseUpgradeCapsule();
    useChipValue.assign(capsuleList.size(), 0);
    totalExp = 0;
    isMaxExp = false;
    RefreshCell();
    NoCapsules->SetOn(capsuleList.empty());
    maxLevel->SetOn(hero->Level == hero->MaxLevel());
    Hero->Show(hero);
    PreviewLevel();
}

void CapsuleUpgrade::RefreshCell() {
    for (int i = itemList.Count(); i < capsuleList.Count(); i++) {
        Ref<CapsuleUpgradeItem> cell = Cell->Copy(Cells.Get())->Get<CapsuleUpgradeItem>();
        cell->Owner().SetName("Capsule" + std::to_string(i));
        cell->ChipAddBtn->onClick.Add(this, [this, i] { BtnOfAddChip(i); });
        cell->ChipReduceBtn->onClick.Add(this, [this, i] { BtnOfReduceChip(i); });
        cell->ChipMaxBtn->onClick.Add(this, [this, i] { BtnOfMaxChip(i); });
        cell->ChipMinBtn->onClick.Add(this, [this, i] { BtnOfCancelChip(i); });
        itemList.push_back(cell);
    }
    for (int i = 0; i < itemList.Count(); i++) {
        HeroViews::Show(itemList[i], capsuleList.HasIndex(i));
        if (!capsuleList.HasIndex(i)) continue;
        itemList[i]->Show(*capsuleList[i]);
        ShowChoice(i);
    }
}

void CapsuleUpgrade::ShowChoice(int i, bool asMax) {
    CapsuleUpgradeItem& cell = *itemList[i];
    int chosen = useChipValue[i];
    bool takesMore = !asMax && chosen < capsuleList[i]->Amount;
    cell.ChipCurCount->text = "x" + std::to_string(chosen);
    cell.ChipReduceBtn->interactable = chosen > 0;
    cell.ChipAddBtn->interactable = takesMore;
    HeroViews::Show(cell.ChipMaxBtn, takesMore);
    HeroViews::Show(cell.ChipMinBtn, asMax);
}

int CapsuleUpgrade::GetMaxEXP() const { return RoleDataManager::Instance()->getNeedExp(hero); }

bool CapsuleUpgrade::RefusesMore() const {
    if (isMaxExp) UIGameManager::CreatTips("Maximum experience value has been reached");
    return isMaxExp;
}

void CapsuleUpgrade::BtnOfAddChip(int i) {
    if (!RefusesMore()) Choose(i, useChipValue[i] + 1);
}

void CapsuleUpgrade::BtnOfMaxChip(int i) {
    if (!RefusesMore())
        Choose(i, useChipValue[i] + Divide(GetMaxEXP() - totalExp, capsuleList[i]->Value) + 1, true);
}

void CapsuleUpgrade::Choose(int i, int count, bool asMax) {
    const int totalChipValue = capsuleList[i]->Amount, preChipValue = capsuleList[i]->Value;
    count = std::clamp(count, 0, totalChipValue);
    AddTotalExp((count - useChipValue[i]) * preChipValue);
    useChipValue[i] = count;
    IsMaxRoleExp();
    ShowChoice(i, asMax);
    PreviewLevel();
}

void CapsuleUpgrade::PreviewLevel() {
    Array<int, 2> reached = RoleDataManager::Instance()->PreGetLevel(hero, totalExp);
    int level = reached[0],
        need = level < hero->MaxLevel() ? RoleDataManager::ExpBetween(level, level + 1) : 0;
    showLevel->text = std::to_string(level) + "/" + std::to_string(hero->MaxLevel());
    expSlider->SetValue(HeroViews::Share(reached[1], need));
    showExp->text = HeroViews::PercentText(expSlider->Value());
}

void CapsuleUpgrade::BtnOfSure() {
    if (std::ranges::all_of(useChipValue, [](int chosen) { return chosen == 0; })) {
        UIGameManager::CreatTips("Did not choose any experience capsules!");
        return;
    }
    for (int i = 0; i < capsuleList.Count(); i++)
        if (useChipValue[i] > 0)
            ItemDataManager::Instance()->RemoveFromPackage(capsuleList[i], useChipValue[i]);
    HidePanelSelf();
    RoleDataManager::Instance()->AddExp(hero, totalExp, true);
    RoleDataManager::Instance()->LevelUp(hero, true);
    if (auto panel = HerosPanelManager::Instance()) panel->SetInfoBox();
    UIGameManager::ShowPower(hero);
}
