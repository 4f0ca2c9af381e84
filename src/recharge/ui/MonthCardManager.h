/*
 * Declares the tab that shows two month cards, each either for sale or running with a countdown
 * and a claim button. Draw takes the remaining seconds from the card system, and OnFrame counts
 * them down between draws.
 */
#pragma once
#include "recharge/ui/GiftCenterWindow.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

/// The gift centre's tab of the month cards.
class MonthCardManager : public Drawn {
public:
    Ref<Object> DiamondBuyButton, DebrisBuyButton;
    Ref<Button> DiamondGetButton, DebrisGetButton;
    Ref<Label> DiamondGetText, DebrisGetText, DiamondTime, DebrisTime;
    Ref<Object> diamondRedDot, debrisRedDot;

    static bool CanShowRedpoint();

    void BtnBuyCard(int ID);
    void BtnGetCard(int ID);
    void Draw() override;

private:
    struct Card;
    Card CardOf(int ID);
    void _OnEnable() override;
    void OnFrame() override;
    double diamondRT = 0, debrisRT = 0;  ///< seconds left
};
