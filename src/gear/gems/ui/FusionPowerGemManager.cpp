#include "gear/gems/ui/FusionPowerGemManager.h"

#include "gear/gems/PowerGemDataManager.h"
#include "gear/gems/ui/_PowerGemInfo.h"
#include "items/ItemsManager.h"
#include "items/ui/CellGrid.h"
#include "items/ui/Cost.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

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

static Ref<PowerGemDataManager> Store() { return PowerGemDataManager::Instance(); }
static int PriceOf(const Gem& gem) { return GemFusion::getFusionPrice(gem->Level, gem->Rarity); }

void FusionPowerGemManager::_Awake() {
    powergemInfoList->pressed = [this](int i) { OnClickPowerGemInfo(i); };
    powergemInfoList->fill = [this](Ref<Object> cell, int i) { SetPowerGemCellInfo(cell, i); };
}

void FusionPowerGemManager::SetPowerGemCellInfo(Ref<Object> cell, int i) {
    Gem gem = SortSkinPowerGemList.HasIndex(i) ? SortSkinPowerGemList[i] : nullptr;
    Ref<_PowerGemInfo> view = cell->Get<_PowerGemInfo>();
    view->Show(gem);
    if (gem) view->ShowTickBox(FusionPowerGemDic.Contains(gem));
}

void FusionPowerGemManager::OnClose() {
    HidePanelSelf();
    ShowPanel(PanelName::StrengthenSkinPanel_Window);
}

void FusionPowerGemManager::OnClickAttributeDropItem(int i) {
    AttributeType = static_cast<PowerGemAttributeType>(i);
    UpdateSortPowerGemList();
}

void FusionPowerGemManager::OnClickLevelRarityDropItem(int i) {
    RightSortIndex = i;
    UpdateSortPowerGemList();
}

void FusionPowerGemManager::UpdateSortPowerGemList() {
    SortSkinPowerGemList =
        Store()->JointsortPowerGemList(Store()->SkinPowerGemList, AttributeType, RightSortIndex);
    DropGemsThatLeft();
    powergemInfoList->ShowFromTop(SortSkinPowerGemList.Count());
    UpdateSlotInfos();
}

/// Since it was chosen a gem may have been fitted or sold.
void FusionPowerGemManager::DropGemsThatLeft() {
    for (Gem& gem : FusionPowerGemDic)
        if (!Store()->SkinPowerGemList.Contains(gem)) gem = nullptr;
}

void FusionPowerGemManager::UpdateSlotInfos() {
    for (int slot = 0; slot < stones.Count(); slot++) {
        const Gem& gem = FusionPowerGemDic[slot];
        stones[slot].self->SetOn(static_cast<bool>(gem));
        if (gem) stones[slot].icon->sprite = _PowerGemInfo::IconOf(gem);
    }
    UpdatePowerCellUI();
    UpdateFusionPrice();
}

void FusionPowerGemManager::UpdatePowerCellUI() { powergemInfoList->Refresh(); }

void FusionPowerGemManager::UpdateFusionPrice() {
    priceTxt->Show(AllItems::Gold, FusionPowerGemDic.Contains(nullptr) ? 0 : PriceOf(FusionPowerGemDic[0]));
}

void FusionPowerGemManager::OnClickPowerGemInfo(int i) {
    Gem gem = SortSkinPowerGemList[i];
    powergemInfo->SetText(_PowerGemInfo::Title(gem));
    powAttribute->SetText(_PowerGemInfo::AttributeText(gem));
    if (int slot = FusionPowerGemDic.IndexOf(gem); slot >= 0) return OnClickSlot(slot);
    if (int slot = getEmptyPosForFunsionDic(); slot >= 0) FusionPowerGemDic[slot] = gem;
    UpdateSlotInfos();
}

void FusionPowerGemManager::OnClickSlot(int i) {
    FusionPowerGemDic[i] = nullptr;
    UpdateSlotInfos();
}

void FusionPowerGemManager::OnClickOneKeySelected() {
    FusionPowerGemDic = GemFusion::GetTheSameLevelAndRarityList(SortSkinPowerGemList);
    if (FusionPowerGemDic.empty())
        UIGameManager::CreatTips("No three energy gemstones satisfying the same quality of the same level!");
    FusionPowerGemDic.resize(GemFusion::kGems);
    UpdateSlotInfos();
}

bool FusionPowerGemManager::CheckSlots() const {
    auto differ = [&](int SkinPowerGemData::*field) {
        return std::ranges::any_of(FusionPowerGemDic, [&](const Gem& gem) {
            return (*gem).*field != (*FusionPowerGemDic[0]).*field;
        });
    };
    if (FusionPowerGemDic.Contains(nullptr))
        UIGameManager::CreatTips("Insufficient synthetic materials! Please continue to choose");
    else if (differ(&SkinPowerGemData::Level))
        UIGameManager::CreatTips("Can only synthesize the same level of crystal, please re-select");
    else if (differ(&SkinPowerGemData::Rarity))
        UIGameManager::CreatTips("Can only synthesize the same quality crystal, please re-select");
    else
        return true;
    return false;
}

void FusionPowerGemManager::OnClickFusionNewPowerGem() {
    DropGemsThatLeft();
    UpdateSlotInfos();
    if (CheckSlots()) FusionPowerGem();
}

void FusionPowerGemManager::FusionPowerGem() {
    // Drawn first: a kind that the table can't fuse costs nothing.
    Gem fused = GemFusion::DrawFusedGem(FusionPowerGemDic[0]);
    if (!fused) return MDebug::LogError("there is no fusion for the gem", FusionPowerGemDic[0]->ID);
    if (!ItemsManager::UseItem(AllItems::Gold, PriceOf(FusionPowerGemDic[0]))) return;
    GemFusion::Exchange(FusionPowerGemDic, fused);
    UpdateSortPowerGemList();
    GetPowerGemRewardManager::Skindata = fused;
    ShowPanel(PanelName::GetPowerGemReward_Window);
}

void GetPowerGemRewardManager::_OnEnable() {
    constexpr float kSecondsShown = 3;
    DelayAction(kSecondsShown, [this] { Close(); });
    if (!Skindata) return;
    icon->sprite = _PowerGemInfo::IconOf(Skindata);
    powergemInfoTxt->SetText(_PowerGemInfo::Title(Skindata));
    AttributeTxt->SetText(_PowerGemInfo::AttributeText(Skindata));
}
