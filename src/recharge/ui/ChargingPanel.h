#pragma once
#include "recharge/CoinExchange.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Button;
class Label;
class ProgressBar;
class ScrollView;
class Toggle;
}  // namespace engine

struct TopUpVisit {
    Callback<> onShowAction;  ///< runs once, when the panel closes
};

/// ChargePanel_Window: diamonds and gold for money, gold for diamonds, and the way to the next VIP level.
class ChargingPanel : public BasePanel<ChargingPanel, About<TopUpVisit>>, public CoinExchange {
public:
    static constexpr Array<int, 6> diamondCount{13440, 6232, 3682, 1200, 416, 96};
    static constexpr Array<int, 5> coinCount{1382400, 727600, 318000, 189000, 124800};

    Ref<Label> currLevelTxt, upgradeTipTxt, remainTimesOnMain, remainTimesTxt;
    Ref<ProgressBar> vipExpSlider;
    Ref<Object> diamondContent,
        coinContent;             ///< their children "Pack0", ... have the texts "Count" and "Buy/Text"
    Ref<Toggle> Diamonds, Gold;  ///< the tabs
    Ref<Object> exchangeCoinWindow, openExchange, exchangeButton;
    List<Ref<Object>> forLIANTONG;  ///< shown on two carriers' channels only

    static void OnShow(Callback<> onShow) { OpenAbout(PanelName::ChargePanel_Window, {std::move(onShow)}); }
    void BtnBuyDiamond(int buyNum);
    void BtnBuyCoin(int buyNum);
    void BtnOpenDiamondContent();
    void BtnOpenCoinContent();
    /// For the tab of the diamonds.
    void ShowDiamonds(bool on) { on ? BtnOpenDiamondContent() : BtnOpenCoinContent(); }
    void BtnOpenExchangeCoin(bool open);
    void BtnExchangeCoin();
    void BtnToVipPanel();
    /// The way back: out of the exchange first.
    void Back();
    void Draw() override;

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void Buy(int item, int count);
};

/// WChargingPanel: an older recharge screen, which sells nothing.
class WChargingPanelManager : public BasePanel<WChargingPanelManager> {
public:
    List<Ref<Button>> AllBuyBtn;
    Ref<Object> BtnLeft, BtnRight, GoodsParent;
    Ref<ScrollView> scrollView;

    void BtnOfRight(bool isRight);
    void BuyGoods(int) {}

protected:
    void _Awake() override;
    void _OnEnable() override;
};
