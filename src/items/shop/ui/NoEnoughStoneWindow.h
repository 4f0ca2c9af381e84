// When a draw lacks its stone or its festival key: a notice, and behind it the ways to more. The last of them
// is a window that sells them for diamonds.
#pragma once
#include "items/AllItems.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

struct MissingStones {
    AllItems stoneId = AllItems::LightStone;
    int needNum = 0;
};
struct MissingKeys {
    int itemId = 0, needNum = 0;
    Callback<> ua;  ///< runs after each attempt to buy
};
struct WantedStones {
    int stoneId = 0, wantBuyNum = 0;
};
struct WantedKeys {
    int itemId = 0, wantBuyNum = 0;
    Callback<> uaction;  ///< runs after each attempt to buy
};

/// NoEnoughStone_Window
class NoEnoughStoneWindow : public BasePanel<NoEnoughStoneWindow, About<MissingStones>> {
public:
    Ref<Image> stoneImage;
    Ref<Label> stoneText;

    static void OnShow(AnyItem _stoneId, int _needNum);
    void BtnOfGoBuyStone();

protected:
    void _OnEnable() override;
};

/// NoEnoughXJD_Window
class NoEnoughXJDWindow : public BasePanel<NoEnoughXJDWindow, About<MissingKeys>> {
public:
    Ref<Image> stoneImage;
    Ref<Label> stoneText;

    static void OnShow(int _itemId, int _needNum, Callback<> _ua);
    void BtnOfGoBuyStone();

protected:
    void _OnEnable() override;
};

/// A count of one item at a fixed price in diamonds.
class BuyCountWindow : public PanelBase {
public:
    static constexpr int MAX_BUY_NUM = 50;
    Ref<Image> stoneImage;
    Ref<Label> stoneNameTxt, showBuyNum, showTotalPrice;

    void BtnOfAddBuy(int add);

protected:
    void Offer(int item, int count, int unitPrice, const char* totalCaption);
    /// False for a count of 0.
    bool TryToBuy();

private:
    int item_ = 0, count_ = 0, price_ = 0;
    std::string itemName, caption_;
};

/// BuyLigthStone_Window
class BuyLightStoneWindow : public BasePanel<BuyLightStoneWindow, About<WantedStones, BuyCountWindow>> {
public:
    static constexpr int PriceOf(AnyItem stone) { return stone == AllItems::ShiningLightStone ? 320 : 160; }

    static void OnShow(int _Id, int _wantBuyNum);
    void BtnOfSureBuy();

protected:
    void _OnEnable() override;
};

/// BuyXiaoJianDao_Window
class BuyXiaoJianDaoWindow : public BasePanel<BuyXiaoJianDaoWindow, About<WantedKeys, BuyCountWindow>> {
public:
    static constexpr int price = 200;

    static void OnShow(int _itemId, int _wantBuyNum, Callback<> _ua);
    void BtnOfSureBuy();

protected:
    void _OnEnable() override;
};
