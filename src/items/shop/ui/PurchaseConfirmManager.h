// The three windows that confirm a purchase with game currency.
#pragma once
#include "items/Deal.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}

struct Purchase {
    Deal deal;
};

/// What the three have in common: the part `confirm-purchase`, and the purchase that they ask for.
class ConfirmWindow : public About<Purchase> {
public:
    Ref<Label> godName, goodNum, describe;
    Ref<Object> godQuality;  ///< the frame; its first child is the icon

    void ClickBtnSure();
    void ClickBtnCancel();
    void Draw() final;

protected:
    /// The price and the count.
    virtual void ShowTerms() = 0;
    /// What is bought when the player agrees.
    virtual Deal Chosen() const { return deal; }
};

/// MackSureBuyGod_Window: one of the limited goods.
class MackSureBuyGodManager : public BasePanel<MackSureBuyGodManager, ConfirmWindow> {
public:
    Ref<Label> godPrice, makeSureBuy;
    static void OnShow(Deal deal);

private:
    void ShowTerms() override;
    /// Nothing when it has no price.
    Deal Chosen() const override;
};

/// MakeSureBuyHorner_Window: a good of the honour mall, up to 50 times.
class MakeSureBuyHorner : public BasePanel<MakeSureBuyHorner, ConfirmWindow> {
public:
    static constexpr int MAX_BUY_NUM = 50;
    Ref<Label> allPrice, showBuyNum;

    static void OnShow(Deal deal);
    void BtnOfAddBuy(int add);

private:
    void _OnEnable() override;
    void ShowTerms() override;
    Deal Chosen() const override;
    int buyTimes = 1;
};

/// PurchaseConfirm_Window: a good of the guild shop, or skin fragments.
class PurchaseConfirmManager : public BasePanel<PurchaseConfirmManager, ConfirmWindow> {
public:
    Ref<Label> godPrice, makeSureBuy;
    static void OnShow(Deal deal);

private:
    void ShowTerms() override;
};
