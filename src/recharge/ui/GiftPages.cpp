/*
 * Runs the pages that sell packs or reward payments. Each page draws itself from saved state, and
 * a purchase goes to PayManager with a callback that hands out the goods and, where the offer is
 * limited, records the sale. The callbacks capture ids and goods by value and use static
 * functions, so they don't depend on the page still being there. Daily packs, payment rewards, the
 * rebate tab and the advance packs keep their state in GiftCenterRecord; the rebate pop-up and
 * Quorlen's box use keys of their own in MPlayerPrefs.
 */
#include "recharge/ui/GiftPages.h"

#include "data/DataManager.h"
#include "engine/ui/Label.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "items/GiftDataManager.h"
#include "items/VipTowerSys.h"
#include "recharge/GiftCenterRecord.h"
#include "recharge/PayManager.h"
#include "recharge/rows/GiftVIPInfo.h"
#include "recharge/ui/ChargeRebate.h"
#include "save/MPlayerPrefs.h"
#include "save/base/RecordReader.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"
#include "shell/ui/RateShowWindow.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(SmallChargingManager, Component) {
    FIELD(buyButtonMask);
    FIELD(vipLocks);
    FIELD(goods);
    OPERATION(BtnBuy);
}
FIELDS(DayChargingManager, Component) {
    FIELD(getAwardButton);
    FIELD(yetGet);
    FIELD(redDot);
    FIELD(goods);
    FIELD(todayPayTxt);
    FIELD(remainDay);
    OPERATION(BtnOfGetAward);
}
FIELDS(ChargeRebate, Component) {
    FIELD(yetBuyDiamondMask);
    FIELD(remainDay);
    OPERATION(BtnOfBuyDiamond);
}
FIELDS(ChargeRebateWindow, BasePanel<ChargeRebateWindow>) {
    FIELD(yetBuyDiamondMask);
    OPERATION(BtnOfBuyDiamond);
    OPERATION(BtnOfNextPage);
}
FIELDS(SixtyYuanGift, Component) {
    FIELD(goods);
    OPERATION(BtnOfBuy);
}
FIELDS(SixtyYuanGiftManager, BasePanel<SixtyYuanGiftManager>) {
    FIELD(goods);
    OPERATION(BtnOfBuy);
}
FIELDS(AdvanceGift, Component) {
    FIELD(imageContent);
    FIELD(goods);
    FIELD(price);
    OPERATION(BtnBuy);
}
FIELDS(QuorlenBox, Component) {
    FIELD(buyButton);
    FIELD(goods);
    OPERATION(BtnOfBuyBox);
    OPERATION(BtnOfShowProbability);
}

namespace {

using enum AllItems;
using Record = GiftCenterRecord;

void LogPage(const std::string& page) { SendPageJumpManager::Instance()->SendPageJump(page); }

/// "70hour5" and the unit of the minutes.
std::string HoursText(int minutes, const char* unit) {
    // 245 minutes gives "4hour5" and then the unit. Minutes get no leading zero. Callers clamp to
    // 0 first, as a negative count would put a minus sign in the text.
    return NumberText(minutes / 60) + "hour" + NumberText(minutes % 60) + unit;
}

}  // namespace

// ---- Daily packs

static constexpr Array itemIds{一元礼包, 三元礼包, 六元礼包, 十二元礼包};
// The VIP level each pack asks for, in the order of itemIds. Both arrays are read with id - 1, so
// they must stay aligned.
static constexpr Array kPackVip{0, 1, 3, 3};

bool SmallChargingManager::CheckVIP(int id) { return VipTowerSys::VipLevel() >= kPackVip[id - 1]; }
// Takes an index from 0, unlike CheckVIP and BtnBuy, which take an id from 1. It marks the pack as
// bought without granting anything.
void SmallChargingManager::RecordPayOnPayFailed(int index) { Record::SetPayState(index); }

Offers::Goods SmallChargingManager::SetAward(int index) {
    const GiftVIPInfo& row = *DataManager::Instance()->giftVIPInfo()[index];
    Offers::Goods award;
    // Goods1 and Goods1num are parallel columns: entry i of one is the amount for entry i of the
    // other.
    for (int i = 0; i < row.Goods1.Count(); i++) award.emplace_back(row.Goods1[i], row.Goods1num[i], 1);
    return award;
}

void SmallChargingManager::_OnEnable() {
    for (int i = 0; i < goods.Count(); i++) goods[i]->Show(SetAward(i));
    LogPage("天天礼包");
}

void SmallChargingManager::Draw() {
    const List<int> payStateList = Record::GetPayState();
    for (int i = 0; i < payStateList.Count(); i++) {
        // Any state but 0 covers the buy button. The lock is worked out separately, so a pack can
        // show both.
        buyButtonMask[i]->SetOn(payStateList[i] != 0);
        vipLocks[i]->SetOn(!CheckVIP(i + 1));
    }
}

void SmallChargingManager::BtnBuy(int id) {
    // Checked before the order is placed, because the callback doesn't look at the VIP level
    // again.
    if (!CheckVIP(id))
        return UIGameManager::CreatTips("Your VIP level is not enough to enjoy the discount purchase");
    // With id 3 this orders itemIds[2], grants the goods of row 2 and marks state 2. The award is
    // built now and travels with the order, so the player gets what was on the table at the press.
    PayManager::GPDealBuy(itemIds[id - 1], 1, [id, award = SetAward(id - 1)] {
        Offers::GrantAndShow(award);
        Record::SetPayState(id - 1);
    });
}

// ---- Rewards for today's payments

static const Offers::Goods awardArray{
    {TopChip, 100, 1},      {装备礼包3, 1, 1},         {四星进阶卷, 1, 1},    {UniversalFragment, 50, 1},
    {UltimateChip, 100, 1}, {SixStarDirectRise, 1, 1}, {HeroSelector, 100, 1}};

// Tiers are cumulative: a payment of 45 reaches 10, 20 and 40, which are tiers 0 to 2, but not 60.
static bool IsTierReached(int tier) { return Record::GetTodayPay() >= DayChargingManager::needPay[tier]; }
// Due means reached and not yet claimed. The dot, the button and the claim itself share this test,
// so they can't disagree.
static bool IsTierDue(int tier) {
    const List<int> getList = Record::GetGetList();  // 1: claimed today
    return IsTierReached(tier) && getList[tier] == 0;
}

int DayChargingManager::GetRemainMinutes() { return Record::MinutesUntil(Record::GetEndTime()); }
DateTime DayChargingManager::GetEndDateTime() { return Record::FirstEnd("dfh534h54fd5"); }

bool DayChargingManager::CanShowRedpoint() {
    // Without server time there is no dot, whatever has been paid. The time left is tested next,
    // so a reward still unclaimed at the end stops calling for attention.
    if (!TimeDataManager::isServerTime || isActivityEnd() <= 0) return false;
    for (int tier = 0; tier < Record::kTiers; tier++)
        if (IsTierDue(tier)) return true;
    return false;
}

void DayChargingManager::_OnEnable() {
    for (int tier = 0; tier < Record::kTiers; tier++) goods[tier]->Show({awardArray[tier]});
    LogPage("充值好礼");
}

void DayChargingManager::Draw() {
    remainDay->SetText(HoursText(std::max(0, GetRemainMinutes()), "分"));
    todayPayTxt->SetText(NumberText(Record::GetTodayPay()));
    for (int tier = 0; tier < Record::kTiers; tier++) {
        getAwardButton[tier]->SetOn(IsTierDue(tier));
        redDot[tier]->SetOn(IsTierDue(tier));
        // Reached but no longer due can only mean claimed, so this mark and the claim button are
        // never on together.
        yetGet[tier]->SetOn(IsTierReached(tier) && !IsTierDue(tier));
    }
}

void DayChargingManager::BtnOfGetAward(int id) {
    // Tested again at the press, since the button may have been drawn before the state changed.
    // The claim is recorded before the goods go out, so another press ends here.
    if (!IsTierDue(id)) return;
    Record::SetGetList(id);
    Offers::GrantAndShow({awardArray[id]}, OUTPUTTYPE::游戏内活动);
}

// ---- Buy one, get one

static constexpr const char* kWindowFlagsKey = "saveBD";

// Shared by the tab and the pop-up, which differ only in where they note the purchase. The
// callback grants as many diamonds as the order names and then runs `mark`; neither happens at the
// press itself.
static void BuyDoubled(int buyId, Callback<> mark) {
    const int count = ChargeRebate::diamondCount[buyId];
    PayManager::GPDealBuy(Diamond, count, [=] {
        Offers::Grant({{Diamond, count, 1}});
        mark();
    });
}

// The pop-up's own flags, one number per pack joined by '_'. They are apart from the tab's record,
// so buying in one place does not set the mask in the other.
static List<int> yetBuyDiamond() {
    return RecordReader::IntsOf(MPlayerPrefs::GetString(kWindowFlagsKey), '_',
                                List<int>(Record::kRebatePacks));
}

int ChargeRebate::GetRemainMinutes() { return Record::MinutesUntil(Record::GetRebateEndTime()); }
DateTime ChargeRebate::GetEndDateTime() { return Record::FirstEnd("4kjhjsyf53d4f13dad1fdf"); }

void ChargeRebate::_OnEnable() { LogPage("买一送一"); }

void ChargeRebate::Draw() {
    remainDay->SetText(HoursText(std::max(0, GetRemainMinutes()), "min"));
    for (int i = 0; i < Record::kRebatePacks; i++)
        yetBuyDiamondMask[i]->SetOn(Record::GetRebateBuyState()[i]);
}

void ChargeRebate::BtnOfBuyDiamond(int buyId) {
    // The end is tested when the order is placed. A payment that is confirmed after it still gets
    // its diamonds.
    if (isActivityEnd() <= 0) return UIGameManager::CreatTips("Activity Ends");
    BuyDoubled(buyId, [buyId] { Record::SetRebateBuyState(buyId); });
}

void ChargeRebateWindow::Draw() {
    const List<int> bought = yetBuyDiamond();
    for (int i = 0; i < bought.Count(); i++) yetBuyDiamondMask[i]->SetOn(bought[i] == 1);
}

void ChargeRebateWindow::BtnOfBuyDiamond(int buyId) {
    BuyDoubled(buyId, [buyId] {
        // Read afresh inside the callback, so a flag saved while this payment was under way is not
        // overwritten.
        List<int> bought = yetBuyDiamond();
        bought[buyId] = 1;
        MPlayerPrefs::SetString(kWindowFlagsKey, MyExtendScript::ListToString(bought, "_"));
    });
}

void ChargeRebateWindow::BtnOfNextPage() {
    HidePanelSelf();
    // The page is chosen before the panel is shown, so that it is already set when the welfare
    // centre opens.
    WelfareCenterWindow::OnShow(WELFARE_ENUM::每月签到);
    ShowPanel(PanelName::WelfareCenter_Window);
}

// ---- Growth pack

static void GrantGrowthPack() { Offers::GrantAndShow(Offers::GrowthPack()); }

void SixtyYuanGift::OnShown() {
    goods->Show(Offers::GrowthPack());
    LogPage("成长礼包");
}

void SixtyYuanGift::BtnOfBuy() { PayManager::GPDealBuy(六十元礼包, 1, GrantGrowthPack); }
void SixtyYuanGiftManager::BtnOfBuy() { PayManager::GPDealBuy(六十元礼包, 1, GrantGrowthPack); }

void SixtyYuanGift::BtnOfBuy11() {
    if (UIGameManager::AllowTestButton) GrantGrowthPack();
}

// ---- Advance packs

static constexpr int kAdvanceStages = 2;
static AllItems AdvanceOffer(int stage) { return stage == 0 ? 进阶礼包5星 : 进阶礼包6星; }

// With two stages, counts 0 and 1 still have a pack and 2 has none. CheckButtonActive uses this to
// take the tab away.
bool AdvanceGift::HaveGift() { return Record::GetAdvanceBuyNum() < kAdvanceStages; }

void AdvanceGift::Draw() {
    // Stops before stage 2 is looked up. The view and buyCount then keep their last values.
    if (!HaveGift()) return;
    // Kept in the field so that BtnBuy orders the stage on screen.
    buyCount = Record::GetAdvanceBuyNum();
    for (int i = 0; i < imageContent.Count(); i++) imageContent[i]->SetOn(i == buyCount);
    goods->Show(Offers::AdvancePack(buyCount));
    price->Show(AdvanceOffer(buyCount));
}

void AdvanceGift::BtnBuy() {
    // The stage is captured because the counter moves on first: for stage 0 it goes from 0 to 1,
    // and AdvancePack(0) is still what is granted. Using the new count there would hand out the
    // next pack.
    PayManager::GPDealBuy(AdvanceOffer(buyCount), 1, [stage = buyCount] {
        Record::SetAdvanceBuyNum(Record::GetAdvanceBuyNum() + 1);
        UIManagerBase::Instances->HidePanel(PanelName::GiftCenter_Window);
        Offers::GrantAndShow(Offers::AdvancePack(stage));
    });
}

// ---- Quorlen's box

static constexpr const char* SAVE_BUY_BOX = "bu7dkfjskfkl";
static constexpr int kBoxChancesPage = 6;

void QuorlenBox::ReadOldData() { MPlayerPrefs::GetInt(SAVE_BUY_BOX); }

void QuorlenBox::Draw() {
    goods->Show({{柯伦箱子, 1, 0}});
    // A missing key reads as 0, so a player who never bought the box sees the button.
    buyButton->SetOn(MPlayerPrefs::GetInt(SAVE_BUY_BOX, 0) == 0);
}

void QuorlenBox::BtnOfBuyBox() {
    MDebug::Log("购买宝箱");
    PayManager::GPDealBuy(柯伦箱子, 1, [] {
        // Set once and not cleared here, which is what makes this a single sale. Drawing the page
        // again then hides the button.
        MPlayerPrefs::SetInt(SAVE_BUY_BOX, 1);
        Offers::GrantDailyBox();
    });
}

void QuorlenBox::BtnOfShowProbability() {
    MDebug::Log("显示概率");
    RateShowWindow::OnShow(kBoxChancesPage);
    UIManagerBase::Instances->OpenPanel(PanelName::RateShow_Window, true, true);
}

void QuorlenBox::TestRepeatBuy() {
    if (!UIGameManager::AllowTestButton) return;
    // The old box goes first, so the new grant does not meet one that is still running. The saved
    // purchase flag is left alone.
    GiftDataManager::Instance()->RemoveQuorlenBox();
    Offers::GrantDailyBox();
}
