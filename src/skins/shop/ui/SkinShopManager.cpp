/*
 * Shows one tab at a time. A tab's number indexes selectBox, panelParent and panelName alike, so
 * the three lists must keep the order of Tab.
 */
#include "skins/shop/ui/SkinShopManager.h"

#include "engine/content/Assets.h"
#include "save/MPlayerPrefs.h"

FIELDS(SkinShopManager, BasePanel<SkinShopManager>) {
    FIELD(selectBox);
    FIELD(panelParent);
    FIELD(panelName);
    OPERATION(BtnOfSelectGift);
}

static constexpr const char* kSkinTipSeen = "snst";

bool SkinShopManager::IsNew() { return MPlayerPrefs::GetInt(kSkinTipSeen) == 0; }
void SkinShopManager::SaveNewSkinTip() { MPlayerPrefs::SetInt(kSkinTipSeen, 1); }

void SkinShopManager::_Awake() {
    for (const Ref<GiftButtonObject>& button : selectBox) button->ShowChosen(false);
    HideTabs();
    SaveNewSkinTip();
}

void SkinShopManager::HideTabs() {
    for (const Ref<Object>& holder : panelParent) holder->SetOn(false);
}

void SkinShopManager::SelectGift(int buttonId) {
    // The old mark goes off before the new one comes on, so choosing the same tab again leaves it
    // marked.
    selectBox[lastId]->ShowChosen(false);
    selectBox[buttonId]->ShowChosen(true);
    HideTabs();
    Ref<Object> holder = panelParent[buttonId];
    // An empty holder means the tab was never opened; later visits show the same copy again.
    if (holder->ChildCount() == 0) Assets::Template(panelName[buttonId])->Copy(holder.Get())->SetOn(true);
    holder->SetOn(true);
    lastId = buttonId;
}
