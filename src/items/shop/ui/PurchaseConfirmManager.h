// The three windows that confirm a purchase with game currency.
#pragma once
#include "items/GoodsInfo.h"
#include "items/rows/ShopData.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}
struct GroupShop;

/// What the three have in common: the part `confirm-purchase`.
class ConfirmWindow : public PanelBase {
public:
    Ref<Label> godName, goodNum, describe;
    Ref<Object> godQuality;  ///< the frame; its first child is the icon

    void ClickBtnCancel();

protected:
    void ShowGood(int id);
    /// Opens the window of received goods, and hides this one.
    void Finish(int id, int count);
    void _OnDisable() override;
};

/// MackSureBuyGod_Window: one of the limited goods.
class MackSureBuyGodManager : public BasePanel<MackSureBuyGodManager, ConfirmWindow> {
public:
    Ref<Label> godPrice, makeSureBuy;
    inline static Shared<ShopData> CurrentData;

    void ClickBtnSure();

protected:
    void _OnEnable() override;
};

/// MakeSureBuyHorner_Window: a good of the honour mall, up to 50 times.
class MakeSureBuyHorner : public BasePanel<MakeSureBuyHorner, ConfirmWindow> {
public:
    static constexpr int MAX_BUY_NUM = 50;
    Ref<Label> allPrice, showBuyNum;
    inline static Shared<ShopData> CurrentData;

    void BtnOfAddBuy(int add);
    void ClickBtnSure();

protected:
    void _OnEnable() override;

private:
    void ShowCount(const char* beforePrice, const char* afterPrice);
    int buyTimes = 1;
};

/// PurchaseConfirm_Window: a good of the guild shop, or skin fragments.
class PurchaseConfirmManager : public BasePanel<PurchaseConfirmManager, ConfirmWindow> {
public:
    static constexpr const char* FinishUnionTaskNum = "funiontasks";
    Ref<Label> godPrice, makeSureBuy;
    inline static Shared<ShopData> currentData;
    inline static Shared<GroupShop> shopData;
    inline static std::function<bool()> isOffered;
    inline static Callback<> onBought;
    /// A factor for guild goods and the legend fragment. It stays until a caller sets it anew.
    inline static float Discount = 1;

    /// One of the two is given. `offered` is asked before the payment, as midnight may pass over the
    /// question; `bought` counts the purchase.
    static void OnShow(Shared<ShopData> _currentData, Shared<GroupShop> _shopData,
                       std::function<bool()> offered = {}, Callback<> bought = {});
    void ClickBtnSure();

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    static int Price();
    void BuyGuildGood(Shared<GroupShop> row);
    void BuyFragments(Shared<ShopData> row);
};
