/*
 * Shows a guild shop with two pages, one for goods and a gift and one that ranks the gift's
 * buyers. Draw brings the inherited stock up to date and then fills the goods and the gift from
 * it. AskService asks for the guild separately; the reply sets the discount factor or fills the
 * ranking, and a failed reply leaves both as they were. A press on a good or on the gift checks
 * the purchase limit first and then goes through a confirmation, so no handler here takes money
 * itself.
 */
#include "union/ui/UnionShopWindow.h"

#include "items/ItemCaption.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/PurchaseConfirmManager.h"
#include "items/ui/Cost.h"
#include "items/ui/ItemGrid.h"
#include "net/UnionManager.h"
#include "save/MyGuild.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "union/UnionHall.h"

using namespace UnionViews;

FIELDS(UnionShopWindow, UnionWindow) {
    FIELD(ShopItem);
    FIELD(ParnetNode);
    FIELD(rankItem);
    FIELD(rankParent);
    FIELD(toggles);
    FIELD(normalSP);
    FIELD(pressSP);
    FIELD(diamond);
    FIELD(gold);
    FIELD(DiscountGift);
    FIELD(ContributionRank);
    FIELD(purchaseGo);
    FIELD(sellOutGo);
    FIELD(DiscountTreasureTxt);
    FIELD(giftLimit);
    FIELD(cutDownTime);
    FIELD(giftGoods);
    OPERATION(BtnOfPurchaseGift);
    OPERATION(BtnOfTips);
}

namespace {
constexpr int kGiftPage = 0, kBuyersPage = 1, kBuyersShown = 10;
constexpr const char* kSoldOut = "Exceeded purchase limit";
}  // namespace

// The widgets of a good, and of a buyer of the gift.
struct UnionShopItem {
    // Must stay the first member: the initializers below look their widgets up through it, and
    // members are initialized in the order of declaration.
    Object& row;
    Ref<Label> name = LabelAt(row, "name"), litmit = LabelAt(row, "limit"),
               Num = LabelAt(row, "Treasure/Num");
    Ref<Image> frame = ImageAt(row, "Treasure"), icon = ImageAt(row, "Treasure/icon");
    Ref<Object> purchase = row.Find("Purchase");
    Ref<Image> usedItemimg = ImageAt(row, "Purchase/Image"), discountImg = ImageAt(row, "Purchase/discount");
    Ref<Label> price = LabelAt(row, "Purchase/Text");
    Ref<Label> discountPrice = LabelAt(row, "Purchase/discount/discountTxt");
};
struct UnionShopDiscountItem {
    Object& row;
    Ref<Label> id = LabelAt(row, "id"), name = LabelAt(row, "name"), times = LabelAt(row, "times");
};

// WireTabs adds handlers and removes none, so a second call would run ChangeToggle twice for one
// switch.
void UnionShopWindow::_Awake() {
    WireTabs(toggles, this, [this](int tab) { ChangeToggle(tab); });
}

void UnionShopWindow::_OnEnable() { toggles[kGiftPage]->SetOn(true); }

// The ranking is asked for again only while its page is on; otherwise ChangeToggle asks when the
// page is opened.
void UnionShopWindow::AskService() {
    AskGuild(&UnionShopWindow::ShowUnionInfo);
    if (ContributionRank->IsOn()) AskGuild(&UnionShopWindow::ShowBuyers);
}

void UnionShopWindow::OnFrame() { cutDownTime->SetText(TimeUntil(TimeDataManager::TodayEndTime())); }

// The order matters: the last two calls read LimitedGroupShopDataList and giftShop, which the
// stock's own two calls must have dealt with before.
void UnionShopWindow::Draw() {
    ClearGiftDataOnMonday();
    GetDailyGoodsData();
    ShowPersonalShopUI();
    ShowGiftLimitNum();
}

// `show` picks what is done with the guild, so two uses send two requests. The reply's info is
// touched only once its status is 1.
void UnionShopWindow::AskGuild(void (UnionShopWindow::*show)(const UnionInof&)) {
    UnionManager::GetUnionInfo(UnionManager::GET_UNION_ID, NumberText(MyGuild::MyUnionID()),
                               Weak(this, [this, show](const std::string& txt) {
                                   const UnionJsonSingle reply = UnionJsonSingle::Parse(txt);
                                   if (reply.status == 1) (this->*show)(*reply.info);
                               }));
}

// With a = 1 the second toggle gets pressSP, the first normalSP, and the buyers' page replaces the
// gift's. Other places are refused before a sprite changes.
void UnionShopWindow::ChangeToggle(int a) {
    if (a != kGiftPage && a != kBuyersPage) return;
    for (int i = 0; i < toggles.Count(); i++)
        toggles[i]->Owner().Get<Image>()->sprite = i == a ? pressSP : normalSP;
    DiscountGift->SetOn(a == kGiftPage);
    ContributionRank->SetOn(a == kBuyersPage);
    if (a == kBuyersPage) AskGuild(&UnionShopWindow::ShowBuyers);
}

// ---- Goods

void UnionShopWindow::ShowUnionInfo(const UnionInof& guild) {
    // The guild's discount is the percentage taken off: 15 gives (100 - 15) / 100 = 0.85. The
    // clamp keeps the factor within 0 and 1, and the cast comes before the division, which would
    // otherwise drop the fraction.
    GoodDiscount = static_cast<float>(100 - std::clamp(guild.discount, 0, 100)) / 100;
}

List<UnionShopItem> UnionShopWindow::CreateShopCell() {
    return BindRows<UnionShopItem>(*ParnetNode, *ShopItem, LimitedGroupShopDataList.Count());
}

void UnionShopWindow::ShowPersonalShopUI() {
    const List<UnionShopItem> cells = CreateShopCell();
    for (int i = 0; i < cells.Count(); i++) SetGoodData(cells[i], i);
}

// `index` is the place in LimitedGroupShopDataList and of the row alike, so the list must not
// change between CreateShopCell and this call.
void UnionShopWindow::SetGoodData(const UnionShopItem& cell, int index) {
    const GroupShop& good = LimitedGroupShopDataList[index];
    const GoodsInfo item(good.itemid, good.number, 1);
    const int price = Price(good);
    cell.name->SetText(ItemCaption(good.itemid));
    cell.frame->sprite = ItemGrid::FrameOf(item);
    cell.icon->sprite = UIGameManager::GetSprite(good.itemid, false);
    cell.Num->SetText("X" + NumberText(good.number));
    // What is left stands over the full limit of the table's row, for instance 2/5. The id must be
    // known there, as the found row is read at once.
    cell.litmit->SetText(NumberText(good.limit) + "/" + NumberText(FindShopItemByID(good.id)->limit));
    Cost::Tint(cell.litmit, good.limit > 0);

    // Grey is a matter of looks: the button stays wired and BtnOfClickBuyGod turns the press down.
    cell.purchase->Get<Image>()->effect = good.limit > 0 ? "" : "grey";
    cell.usedItemimg->sprite = good.CostsDiamonds() ? diamond : gold;
    cell.price->SetText(NumberText(price));
    Cost::Tint(cell.price,
               ItemsManager::GetItems(good.CostsDiamonds() ? AllItems::Diamond : AllItems::Gold) >= price,
               Color());
    // A factor of 1 means no discount and hides the badge. At 0.85 it reads 85%, the share still
    // to pay.
    cell.discountImg->Owner().SetOn(GoodDiscount < 1);
    cell.discountPrice->SetText(FixedText(GoodDiscount * 100, 0) + "%");
    // The good is captured by value, as the list it comes from may be refilled before the press.
    OnPress(cell.purchase, this, [good] { BtnOfClickBuyGod(good); });
}

void UnionShopWindow::BtnOfClickBuyGod(const GroupShop& good) {
    if (MaxBuyNum(good)) return UIGameManager::CreatTips(kSoldOut);
    PurchaseConfirmManager::OnShow(Offer(good));
}

// ---- The gift

void UnionShopWindow::ShowGiftLimitNum() {
    const List<GoodsInfo> goods = GiftContents();
    // The shorter list sets the end. With three goods and four slots the fourth slot keeps what it
    // showed.
    for (int i = 0; i < std::min(goods.Count(), giftGoods.Count()); i++) giftGoods[i]->Show(goods[i]);
    DiscountTreasureTxt->SetText(NumberText(giftShop.cost));
    Cost::Tint(DiscountTreasureTxt, ItemsManager::GetItems(AllItems::Diamond) >= giftShop.cost, Color());
    giftLimit->SetText(NumberText(giftShop.limit));
    purchaseGo->SetOn(!MaxBuyNum(giftShop));
    sellOutGo->SetOn(MaxBuyNum(giftShop));
}

void UnionShopWindow::BtnOfPurchaseGift() {
    if (MaxBuyNum(giftShop)) return UIGameManager::CreatTips(kSoldOut);
    Confirm("Purchase?" + NumberText(giftShop.cost) + "钻石购买礼包？", BuyGift);
}

void UnionShopWindow::ShowBuyers(const UnionInof& guild) {
    List<DiscountInfo> buyers = guild.Discountinfo;
    // Stable, so buyers with equal times keep the reply's order: times 3, 5, 3 become 5, first 3,
    // second 3. The sort works on a copy because the reply is const.
    std::stable_sort(buyers.begin(), buyers.end(), [](auto& a, auto& b) { return a.times > b.times; });
    const auto rows =
        BindRows<UnionShopDiscountItem>(*rankParent, *rankItem, std::min(buyers.Count(), kBuyersShown));
    for (int i = 0; i < rows.Count(); i++) {
        const UnionShopDiscountItem& cell = rows[i];
        // The rank is the place in the sorted list, so equal times still get different numbers.
        cell.id->SetText(NumberText(i + 1));
        cell.name->SetText(buyers[i].name);
        cell.times->SetText(NumberText(buyers[i].times));
    }
}
