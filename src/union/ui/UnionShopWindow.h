// UnionShop_Window: the goods of the day, the guild's gift and its buyers.
#pragma once
#include "union/UnionShopStock.h"
#include "union/ui/UnionViews.h"

class ItemGrid;
struct UnionInof;
struct UnionShopItem;

// Widgets live here, while the goods, the gift and the discount come from UnionShopStock.
class UnionShopWindow : public BasePanel<UnionShopWindow, UnionWindow>, public UnionShopStock {
public:
    Ref<Object> ShopItem, ParnetNode, rankItem, rankParent;
    // The place is the page: 0 for the gift, 1 for the buyers. ChangeToggle ignores further ones.
    List<Ref<Toggle>> toggles;
    SpritePtr normalSP, pressSP, diamond, gold;
    Ref<Object> DiscountGift, ContributionRank, purchaseGo, sellOutGo;
    Ref<Label> DiscountTreasureTxt, giftLimit, cutDownTime;
    List<Ref<ItemGrid>> giftGoods;

    void ChangeToggle(int a);
    // Static, so a row's handler needs nothing but its copy of the good.
    static void BtnOfClickBuyGod(const GroupShop& good);
    void BtnOfPurchaseGift();
    void BtnOfTips() { UnionViews::ShowHelp(UnionViews::Help::Shop); }
    void AskService() override;
    void Draw() override;

private:
    void _Awake() override;
    void _OnEnable() override;
    void OnFrame() override;
    void ShowPersonalShopUI();
    /// A row for each good of the day.
    List<UnionShopItem> CreateShopCell();
    void SetGoodData(const UnionShopItem& cell, int index);
    void ShowGiftLimitNum();
    // Calls `show` on this window with the guild of a successful reply, and not at all otherwise.
    void AskGuild(void (UnionShopWindow::*show)(const UnionInof&));
    void ShowUnionInfo(const UnionInof& guild);
    void ShowBuyers(const UnionInof& guild);
};
