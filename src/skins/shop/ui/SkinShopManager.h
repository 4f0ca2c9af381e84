// The skin shop. It only switches between its tabs, and makes each when it is first chosen.
#pragma once
#include "events/ui/TabHost.h"
#include "shell/ui/BasePanel.h"

class SkinShopManager : public BasePanel<SkinShopManager> {
public:
    enum Tab { kSkins, kSummons, kFragments, kCard };
    List<Ref<GiftButtonObject>> selectBox;
    List<Ref<Object>> panelParent;
    List<std::string> panelName;  ///< the tabs' templates

    /// The player has not been here yet.
    static bool IsNew();
    static void SaveNewSkinTip();

    void BtnOfSelectGift(int giftId) { SelectGift(giftId); }
    void SelectGift(int buttonId);

protected:
    void _Awake() override;
    void _OnEnable() override { SelectGift(kSkins); }

private:
    void HideTabs();
    int lastId = 0;
};
