/*
 * Lets the player put loose gems into the fusion slots, shows the price and fuses them, then
 * presents the new gem for a few seconds. FusionPowerGemDic holds the chosen gems, with null for
 * an empty slot; choosing or removing one ends in Draw, which renews slots, list and price. The
 * store can change in between, so both Draw and the fusing first drop gems that are gone. The new
 * gem reaches the reward panel through its static Skindata.
 */
#include "gear/gems/ui/FusionPowerGemManager.h"

#include "gear/gems/PowerGemDataManager.h"
#include "gear/gems/ui/_PowerGemInfo.h"
#include "items/ui/CellGrid.h"
#include "items/ui/Cost.h"
#include "shell/UIGameManager.h"

FIELDS(FunsionStone) {
    FIELD(self);
    FIELD(icon);
}
FIELDS(FusionPowerGemManager, BasePanel<FusionPowerGemManager>) {
    FIELD(stones);
    FIELD(powergemInfoList);
    FIELD(priceTxt);
    FIELD(powergemInfo);
    FIELD(powAttribute);
    OPERATION(OnClickAttributeDropItem);
    OPERATION(OnClickLevelRarityDropItem);
    OPERATION(OnClickSlot);
    OPERATION(OnClickOneKeySelected);
    OPERATION(OnClickFusionNewPowerGem);
    OPERATION(OnClose);
}
FIELDS(GetPowerGemRewardManager, BasePanel<GetPowerGemRewardManager>) {
    FIELD(icon);
    FIELD(AttributeTxt);
    FIELD(powergemInfoTxt);
    OPERATION(Close);
}

using Gem = GemFusion::Gem;

static int PriceOf(const Gem& gem) { return GemFusion::getFusionPrice(gem->Level, gem->Rarity); }

void FusionPowerGemManager::_Awake() {
    powergemInfoList->Bind<SkinPowerGemData>(
        [this](Ref<Object> cell, const Gem& gem) {
            cell->Get<_PowerGemInfo>()->Show(gem);
            // Without this test an empty cell would be ticked whenever a slot is empty, since both
            // are null.
            if (gem) cell->Get<_PowerGemInfo>()->ShowTickBox(FusionPowerGemDic.Contains(gem));
        },
        [this](const Gem& gem) { OnClickPowerGemInfo(gem); });
}

void FusionPowerGemManager::_OnEnable() { powergemInfoList->ToTop(); }

void FusionPowerGemManager::OnClose() {
    HidePanelSelf();
    ShowPanel(PanelName::StrengthenSkinPanel_Window);
}

void FusionPowerGemManager::OnClickAttributeDropItem(int i) {
    // The position in the drop-down is the enum's value, so both must keep the same order: 0 is
    // All, 3 is Dodge.
    AttributeType = static_cast<PowerGemAttributeType>(i);
    powergemInfoList->ToTop();
    Draw();
}

void FusionPowerGemManager::OnClickLevelRarityDropItem(int i) {
    RightSortIndex = i;
    powergemInfoList->ToTop();
    Draw();
}

Rows<SkinPowerGemData> FusionPowerGemManager::Listed() const {
    // Sorts a copy; the store keeps its own order.
    return PowerGemDataManager::Instance()->JointsortPowerGemList(
        PowerGemDataManager::Instance()->SkinPowerGemList, AttributeType, RightSortIndex);
}

void FusionPowerGemManager::Draw() {
    DropGemsThatLeft();
    for (int slot = 0; slot < stones.Count(); slot++) {
        const Gem& gem = FusionPowerGemDic[slot];
        stones[slot].self->SetOn(static_cast<bool>(gem));
        if (gem) stones[slot].icon->sprite = _PowerGemInfo::IconOf(gem);
    }
    powergemInfoList->Show(Listed());
    // The price stays 0 until all slots are filled. It then comes from the first gem alone, even
    // if the others differ and Fuse would refuse them.
    priceTxt->Show(AllItems::Gold, FusionPowerGemDic.Contains(nullptr) ? 0 : PriceOf(FusionPowerGemDic[0]));
}

/// Since it was chosen a gem may have been fitted or sold.
void FusionPowerGemManager::DropGemsThatLeft() {
    // An empty slot is not in the store either and simply stays null.
    for (Gem& gem : FusionPowerGemDic)
        if (!PowerGemDataManager::Instance()->SkinPowerGemList.Contains(gem)) gem = nullptr;
}

void FusionPowerGemManager::OnClickPowerGemInfo(const Gem& gem) {
    powergemInfo->SetText(_PowerGemInfo::Title(gem));
    powAttribute->SetText(_PowerGemInfo::AttributeText(gem));
    // A second click on a chosen gem takes it out again. With all slots full, a click on another
    // gem only shows its details.
    if (int slot = FusionPowerGemDic.IndexOf(gem); slot >= 0) return OnClickSlot(slot);
    if (int slot = getEmptyPosForFunsionDic(); slot >= 0) FusionPowerGemDic[slot] = gem;
    Draw();
}

void FusionPowerGemManager::OnClickSlot(int i) {
    FusionPowerGemDic[i] = nullptr;
    Draw();
}

void FusionPowerGemManager::OnClickOneKeySelected() {
    // The gems come in the listed order, so among those of one level and rarity the highest in the
    // chosen attribute are taken first.
    FusionPowerGemDic = GemFusion::GetTheSameLevelAndRarityList(Listed());
    if (FusionPowerGemDic.empty())
        UIGameManager::CreatTips("No three energy gemstones satisfying the same quality of the same level!");
    // Five alike are cut to the first three; an empty result becomes three empty slots, which also
    // clears the earlier choice.
    FusionPowerGemDic.resize(GemFusion::kGems);
    Draw();
}

void FusionPowerGemManager::OnClickFusionNewPowerGem() {
    // Fuse does not look into the store, so a gem that has left it must be out of the slots
    // before.
    DropGemsThatLeft();
    Gem fused = GemFusion::Fuse(FusionPowerGemDic);
    if (!fused) return;
    // Set before the panel is shown, as its _OnEnable reads it. The consumed gems leave the slots
    // at the next Draw, since Exchange has taken them from the store.
    GetPowerGemRewardManager::Skindata = fused;
    ShowPanel(PanelName::GetPowerGemReward_Window);
}

void GetPowerGemRewardManager::_OnEnable() {
    constexpr float kSecondsShown = 3;
    // Started before the test for a gem, so the panel closes by itself even when there is none to
    // show.
    DelayAction(kSecondsShown, [this] { Close(); });
    if (!Skindata) return;
    icon->sprite = _PowerGemInfo::IconOf(Skindata);
    powergemInfoTxt->SetText(_PowerGemInfo::Title(Skindata));
    AttributeTxt->SetText(_PowerGemInfo::AttributeText(Skindata));
}
