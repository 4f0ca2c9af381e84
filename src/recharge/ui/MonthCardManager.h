#pragma once
#include "recharge/ui/GiftCenterWindow.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

/// The gift centre's tab of the month cards.
class MonthCardManager : public Component, public GiftPageDots<MonthCardManager> {
public:
    inline static Ref<MonthCardManager> Instance;

    Ref<Object> DiamondBuyButton, DebrisBuyButton;
    Ref<Button> DiamondGetButton, DebrisGetButton;
    Ref<Label> DiamondGetText, DebrisGetText, DiamondTime, DebrisTime;
    Ref<Object> diamondRedDot, debrisRedDot;

    static bool CanShowRedpoint();
    static void RefreshIfShown();

    void BtnBuyCard(int ID);
    void BtnGetCard(int ID);

private:
    struct Card;
    Card CardOf(int ID);
    void OnCreated() override { Instance = this; }
    void OnShown() override;
    void OnHidden() override { onChange.Remove(this, &MonthCardManager::SetRedpoint); }
    void OnFrame() override;
    void Refresh();
    void SetRedpoint();
    double diamondRT = 0, debrisRT = 0;  ///< seconds left
};
