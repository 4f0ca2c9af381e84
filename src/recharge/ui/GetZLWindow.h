// The offers of the hero Zirel, who is the free award of VIP 1.
#pragma once
#include "shell/ui/BasePanel.h"

/// ActivityZirel_Window
class GetZLWindow : public BasePanel<GetZLWindow> {
public:
    Ref<Object> BuyZiRelButton, GetZiRelButton;

    /// `next`: the welfare centre may follow when it closes.
    static void OnShow(bool next) { toNext = next; }
    /// Always the smallest pack.
    void BtnOfBuyDiamondForVIP(int buyNum);
    void BtnOfJoinActivity();
    void BtnOfToVipPrivilege();
    void BtnOfNextPage();
    void Draw() override;

private:
    inline static bool toNext = false;
};

/// NoZirel_Window
class NoZLWindow : public BasePanel<NoZLWindow> {
public:
    /// 0: the smallest pack.
    void BtnOfBuyDiamondForVIP(int buyNum);
    void BtnOfToVipPrivilege();
};
