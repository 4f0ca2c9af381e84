#include "gear/runes/ui/RuneUpgradeWindow.h"

#include "equipment/ui/GearViews.h"
#include "gear/runes/RuneDataManager.h"
#include "items/ui/CellGrid.h"
#include "shell/UIGameManager.h"

FIELDS(RuneUpgradeWindow, BasePanel<RuneUpgradeWindow>) {
    FIELD(upgradeRuneUI);
    FIELD(consumeRuneArrayUI);
    FIELD(runeListUI);
    FIELD(udescrib);
    FIELD(uattribute);
    FIELD(describ);
    FIELD(attribute);
    FIELD(expBar);
    FIELD(expText);
    FIELD(oneKeySelectButton);
    FIELD(cancelButton);
    OPERATION(BtnOfShowDescrib);
    OPERATION(BtnOfOnkeySelect);
    OPERATION(BtnOfSureUpgrade);
    OPERATION(BtnOfCancelUpgrade);
}

using Rune = RuneDataManager::Rune;

static constexpr const char* kGrown = "Crystal reaches the highest level!";

static Ref<RuneDataManager> Store() { return RuneDataManager::Instance(); }
static bool HasMaterial() { return !UIGameManager::IsListEmpty(Store()->consumeRuneArray); }

static void Describe(const Rune& rune, Ref<Label> description, Ref<Label> attribute) {
    KeyValue stat = rune ? Store()->getRuneAttribute(rune) : KeyValue();
    description->SetText(rune ? rune->Describe : "");
    attribute->SetText(rune ? rune->Name + "\n" + stat.Key + ":" + NumberText(ToInt(stat.Value)) : "");
}

void RuneUpgradeWindow::SetRuneListUI(Ref<Object> cell, int i) {
    const List<Rune>& runeList = Store()->cloneRuneList;
    Rune rune = runeList.HasIndex(i) ? runeList[i] : nullptr;
    cell->Get<RuneUI>()->Show(rune);
    cell->Get<RuneUI>()->Mark(rune && Store()->HaveRuneInConsumeArray(rune));
}

void RuneUpgradeWindow::SetRuneBackPack() {
    runeListUI->pressed = [this](int i) { BtnOfClickBackpack(i); };
    runeListUI->fill = SetRuneListUI;
}

void RuneUpgradeWindow::_OnEnable() {
    FillUpgradeRune();
    FillBackpack();
    RefreshConsumeRuneUI();
    RefreshUpgradeRuneDescrib();
    RefreshDescrib(nullptr);
}

void RuneUpgradeWindow::FillUpgradeRune() { upgradeRuneUI->Show(Store()->upgradeRune); }
void RuneUpgradeWindow::FillBackpack() { runeListUI->ShowFromTop(Store()->cloneRuneList.Count()); }
void RuneUpgradeWindow::RefreshUpgradeRuneDescrib() { Describe(Store()->upgradeRune, udescrib, uattribute); }

void RuneUpgradeWindow::RefreshConsumeRuneUI() {
    for (int slot = 0; slot < consumeRuneArrayUI.Count(); slot++)
        consumeRuneArrayUI[slot]->Show(Store()->consumeRuneArray[slot]);
    oneKeySelectButton->SetOn(!HasMaterial());
    cancelButton->SetOn(HasMaterial());
    RefreshSelectBackpack();
    if (Store()->upgradeRune) RefreshExp();
}

void RuneUpgradeWindow::RefreshSelectBackpack() { runeListUI->Refresh(); }

void RuneUpgradeWindow::RefreshExp() {
    const Rune& rune = Store()->upgradeRune;
    int exp = rune->TotalExp, step = rune->Level * RuneDataManager::kExpPerLevel;
    for (const Rune& material : Store()->consumeRuneArray)
        if (material) exp += material->Exp;
    bool grown = rune->Level >= rune->MaxLevel;
    expBar->SetValue(grown || exp >= step ? 1 : static_cast<float>(exp) / static_cast<float>(step));
    expText->SetText(grown ? "Highest level" : NumberText(exp) + "/" + NumberText(step));
}

void RuneUpgradeWindow::RefreshDescrib(const Rune& rune) { Describe(rune, describ, attribute); }

void RuneUpgradeWindow::BtnOfShowDescrib(int pos) {
    RefreshDescrib(pos < 0 ? Store()->upgradeRune : Store()->consumeRuneArray[pos]);
}

void RuneUpgradeWindow::BtnOfClickBackpack(int i) {
    if (!Store()->cloneRuneList.HasIndex(i)) return;
    RefreshDescrib(Store()->cloneRuneList[i]);
    Store()->SelectConsumeRune(Store()->cloneRuneList[i]);
    RefreshConsumeRuneUI();
}

void RuneUpgradeWindow::BtnOfOnkeySelect() {
    if (!Store()->OnKeySelectRune()) return UIGameManager::CreatTips(kGrown);
    RefreshConsumeRuneUI();
}

void RuneUpgradeWindow::BtnOfSureUpgrade() {
    if (!HasMaterial())
        return UIGameManager::CreatTips("There is no choice of crystals that can be consumed!");
    if (!Store()->SureUpgrade(role)) UIGameManager::CreatTips(kGrown);
    Store()->SelectUpgradeRune();
    _OnEnable();
}

void RuneUpgradeWindow::BtnOfCancelUpgrade() {
    Store()->ClearConsumeArray();
    RefreshConsumeRuneUI();
    RefreshDescrib(nullptr);
}
