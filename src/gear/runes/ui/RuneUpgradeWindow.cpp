/*
 * Lets the player pick runes to be consumed and turns them into experience for another one. The
 * picks live in RuneDataManager, which the window shares with other code; the window adds the rune
 * picked last, told_. A button changes that set or told_ and then calls Draw, which repaints every
 * part from them.
 */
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

static bool HasMaterial() {
    return !UIGameManager::IsListEmpty(RuneDataManager::Instance()->consumeRuneArray);
}

static void Describe(const Rune& rune, Ref<Label> description, Ref<Label> attribute) {
    KeyValue stat = rune ? RuneDataManager::Instance()->getRuneAttribute(rune) : KeyValue();
    description->SetText(rune ? rune->Describe : "");
    attribute->SetText(rune ? rune->Name + "\n" + stat.Key + ":" + NumberText(ToInt(stat.Value)) : "");
}

void RuneUpgradeWindow::SetRuneBackPack() {
    runeListUI->Bind<RunesData>(
        [](Ref<Object> cell, const Rune& rune) {
            cell->Get<RuneUI>()->Show(rune);
            // The mark is worked out from the store while the cell is filled, so a pick needs no
            // more than a Draw to show up here. The test for null comes first because an empty
            // cell has no rune to look for.
            cell->Get<RuneUI>()->Mark(rune && RuneDataManager::Instance()->HaveRuneInConsumeArray(rune));
        },
        [this](const Rune& rune) { BtnOfClickBackpack(rune); });
}

void RuneUpgradeWindow::_OnEnable() {
    // Drops the pick of an earlier opening, whose rune may have been consumed since.
    told_ = nullptr;
    runeListUI->ToTop();
}

void RuneUpgradeWindow::Draw() {
    RuneDataManager::Instance()->FollowBag();
    upgradeRuneUI->Show(RuneDataManager::Instance()->upgradeRune);
    runeListUI->Show(RuneDataManager::Instance()->cloneRuneList);
    // The cells set the bound, so the store's array must have at least as many slots as the window
    // has cells.
    for (int slot = 0; slot < consumeRuneArrayUI.Count(); slot++)
        consumeRuneArrayUI[slot]->Show(RuneDataManager::Instance()->consumeRuneArray[slot]);
    oneKeySelectButton->SetOn(!HasMaterial());
    cancelButton->SetOn(HasMaterial());
    // RefreshExp reads the growing rune without a test, so it must not run when there is none.
    // Describe takes null and blanks its labels.
    if (RuneDataManager::Instance()->upgradeRune) RefreshExp();
    Describe(RuneDataManager::Instance()->upgradeRune, udescrib, uattribute);
    Describe(told_, describ, attribute);
}

// Adds the Exp of the picked runes to TotalExp for a preview and changes no rune. If kExpPerLevel
// were 100, a rune of level 3 would need 300: with a total of 250 and one material worth 100 the
// bar is full and the text reads "350/300".
void RuneUpgradeWindow::RefreshExp() {
    const Rune& rune = RuneDataManager::Instance()->upgradeRune;
    int exp = rune->TotalExp, step = rune->Level * RuneDataManager::kExpPerLevel;
    for (const Rune& material : RuneDataManager::Instance()->consumeRuneArray)
        if (material) exp += material->Exp;
    bool grown = rune->Level >= rune->MaxLevel;
    // A step of 0 never reaches the division, since any exp from 0 up already counts as full.
    expBar->SetValue(grown || exp >= step ? 1 : static_cast<float>(exp) / static_cast<float>(step));
    expText->SetText(grown ? "Highest level" : NumberText(exp) + "/" + NumberText(step));
}

void RuneUpgradeWindow::BtnOfShowDescrib(int pos) {
    told_ = pos < 0 ? RuneDataManager::Instance()->upgradeRune
                    : RuneDataManager::Instance()->consumeRuneArray[pos];
    Draw();
}

void RuneUpgradeWindow::BtnOfClickBackpack(const Rune& rune) {
    told_ = rune;
    RuneDataManager::Instance()->SelectConsumeRune(rune);
    Draw();
}

void RuneUpgradeWindow::BtnOfOnkeySelect() {
    if (!RuneDataManager::Instance()->OnKeySelectRune()) return UIGameManager::CreatTips(kGrown);
    Draw();
}

void RuneUpgradeWindow::BtnOfSureUpgrade() {
    if (!HasMaterial())
        return UIGameManager::CreatTips("There is no choice of crystals that can be consumed!");
    // Asked before the attempt, so that the message after a failure goes by the state in which the
    // attempt was made.
    const bool owned = RuneDataManager::Instance()->OwnsRune(RuneDataManager::Instance()->upgradeRune);
    if (!RuneDataManager::Instance()->SureUpgrade(role))
        UIGameManager::CreatTips(owned ? kGrown : "This crystal has left you!");
    // Success and failure both pass here. The rune in told_ may just have been consumed, and the
    // working set is made anew before Draw reads it.
    told_ = nullptr;
    RuneDataManager::Instance()->SelectUpgradeRune();
    Draw();
}

void RuneUpgradeWindow::BtnOfCancelUpgrade() {
    RuneDataManager::Instance()->ClearConsumeArray();
    told_ = nullptr;
    Draw();
}
