#include "skins/shop/ui/SkinShopManager.h"

#include "engine/content/Assets.h"
#include "hub/ui/MainPanelManager.h"
#include "recharge/ui/AdsEgySupManager.h"

FIELDS(SkinShopManager, BasePanel<SkinShopManager>) {
    FIELD(selectBox);
    FIELD(panelParent);
    FIELD(panelName);
    OPERATION(BtnOfSelectGift);
}

void SkinShopManager::_Awake() {
    for (const Ref<GiftButtonObject>& button : selectBox) button->ShowChosen(false);
    HideTabs();
    MainPanelManager::SaveNewSkinTip();
}

void SkinShopManager::_OnDisable() { AdsEgySupManager::ClearOffers(); }

void SkinShopManager::HideTabs() {
    for (const Ref<Object>& holder : panelParent) holder->SetOn(false);
}

void SkinShopManager::SelectGift(int buttonId) {
    selectBox[lastId]->ShowChosen(false);
    selectBox[buttonId]->ShowChosen(true);
    HideTabs();
    Ref<Object> holder = panelParent[buttonId];
    if (holder->ChildCount() == 0) Assets::Template(panelName[buttonId])->Copy(holder.Get())->SetOn(true);
    holder->SetOn(true);
    lastId = buttonId;
}
