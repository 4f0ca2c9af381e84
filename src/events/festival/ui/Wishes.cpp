/*
 * Runs the two wish pages, where wishing earns socks and socks pay for goods. The base class does
 * the drawing, the waiting and the buttons, while each subclass says where the moment of the last
 * wish is stored and what else happens after a wish or an exchange. The waiting is worked out from
 * that stored moment, which decides about the mask, the countdown and whether a press counts. The
 * Christmas page adds an end time, after which it hides the wish button and shows until when socks
 * can be redeemed.
 */
#include "events/festival/ui/Wishes.h"

#include "engine/storage/Preferences.h"
#include "engine/ui/Label.h"
#include "events/ui/PrizeCell.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/Trade.h"
#include "items/ui/Cost.h"
#include "items/ui/ItemGrid.h"
#include "save/MPlayerPrefs.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"

FIELDS(WishPage, Component) {
    FIELD(totalCoins);
    FIELD(remainTtimeText);
    FIELD(wishButton);
    FIELD(wishButtonMask);
    FIELD(awardId);
    FIELD(awardNum);
    FIELD(consumeNum);
    FIELD(getAwardIcon);
    FIELD(consumeCoins);
    OPERATION(BtnOfWish);
    OPERATION(BtnOfExchange);
    OPERATION(BtnOfAddSock);
}
FIELDS(NewYearWishManager, WishPage) {}
FIELDS(ChristmasActivity, WishPage) { FIELD(exchangeTip); }

static constexpr AllItems kSock = AllItems::ChristmasSock;
static constexpr int kWaitHours = 5;
static constexpr const char* kWishPage = "节日许愿";

static int ReadTotalCoins() { return ItemsManager::GetItems(kSock); }

bool WishPage::HasWaited(ServerMoment lastWishDateTime) {
    // A gap of exactly five hours is enough. The button, the mask that Draw sets and the red
    // points of both pages share this test.
    return lastWishDateTime.Ago().TotalHours() >= kWaitHours;
}

void WishPage::OnCreated() {
    // The lists run in parallel: entry i of each belongs to exchange i, so the others need at
    // least as many entries as getAwardIcon.
    for (int i = 0; i < getAwardIcon.Count(); i++) {
        getAwardIcon[i]->Show(awardId[i], awardNum[i]);
        consumeCoins[i]->SetText("x" + NumberText(consumeNum[i]));
    }
}

void WishPage::Draw() {
    const int christmasCoins = ReadTotalCoins();
    totalCoins->SetText("x" + NumberText(christmasCoins));
    for (int i = 0; i < consumeCoins.Count(); i++)
        Cost::Tint(consumeCoins[i], christmasCoins >= consumeNum[i], Color::White);
    wishButtonMask->SetOn(!canWish());
}

void WishPage::ShowCountdown() {
    // The mask doubles as the state of the countdown: once it is off, this does nothing until Draw
    // puts it on again.
    if (!wishButtonMask->IsOnSelf()) return;
    const TimeSpan since = LastWish().Ago();
    // Each part is taken from its highest value, so nothing has to be borrowed: 1 h 20 min 15 s
    // after a wish the text reads 3: 39: 44.
    remainTtimeText->SetText("Next wish countdown " + NumberText(kWaitHours - 1 - since.Hours()) + ": " +
                             NumberText(59 - since.Minutes()) + ": " + NumberText(59 - since.Seconds()));
    wishButtonMask->SetOn(since.TotalHours() < kWaitHours);
}

void WishPage::BtnOfWish() {
    if (!canWish()) return;
    // The moment is saved before the sock is given, so the new wait has begun and a second press
    // stops at canWish.
    SaveLastDateTime(ServerMoment::Now());
    Deals::Give({{kSock, 1, 1}}, OUTPUTTYPE::GameEvent);
}

void WishPage::BtnOfExchange(int i) {
    // Exchanged runs only when the purchase went through, so a refused exchange leaves no log
    // entry.
    if (Deals::Buy(Trade({kSock, consumeNum[i], 0}, {awardId[i], awardNum[i], 1},
                         "The number of Christmas socks is not enough. Go ahead and make a wish!",
                         OUTPUTTYPE::GameEvent)))
        Exchanged(i);
}

void WishPage::BtnOfAddSock() {
    Deals::GiveForTest({{kSock, 10, 1}});
    Log::Info("成功！");
}

// ---- At the festival

ServerMoment NewYearWishManager::ReadLastDateTime() {
    auto last = ServerMoment::Of(MPlayerPrefs::GetString(SAVE_LAST_WISH_TIME));
    // Reading can also write: when Settle returns true, the moment is stored again, so the next
    // read starts from the settled one.
    if (last.Settle()) MPlayerPrefs::SetString(SAVE_LAST_WISH_TIME, DateTimeText(last));
    return last;
}

void NewYearWishManager::_OnEnable() { SendPageJumpManager::Instance()->SendPageJump(kWishPage); }

void NewYearWishManager::SaveLastDateTime(ServerMoment now) {
    MPlayerPrefs::SetString(SAVE_LAST_WISH_TIME, DateTimeText(now));
    SendPageJumpManager::Instance()->SendButtonLog(kWishPage, "许愿按钮");
}

void NewYearWishManager::Exchanged(int i) {
    // The log counts exchanges from 1, so index 0 is written as 1.
    SendPageJumpManager::Instance()->SendButtonLog(kWishPage, "领取许愿奖励按钮" + NumberText(i + 1));
}

// ---- At Christmas

ServerMoment ChristmasActivity::ReadLastDateTime() {
    auto last = ServerMoment::Of(Preferences::GetText(SAVE_LAST_WISH_TIME));
    if (last.Settle()) Preferences::SetText(SAVE_LAST_WISH_TIME, DateTimeText(last));
    return last;
}

void ChristmasActivity::Draw() {
    // The base goes first because it may switch the mask on; after the end the lines below have to
    // switch it off again.
    WishPage::Draw();
    const bool over = TimeDataManager::NowTime() >= endTime;
    exchangeTip->Owner().SetOn(over);
    if (!over) return;
    wishButton->SetOn(false);
    wishButtonMask->SetOn(false);
    exchangeTip->SetText("The redemption date is until " + NumberText(closeTime.Month()) + " month" +
                         NumberText(closeTime.Day()) + ", please redeem the reward in time");
}

void ChristmasActivity::OnFirstFrame() {
    for (int i = 0; i < getAwardIcon.Count(); i++) {
        Label& awardNumShow = *getAwardIcon[i]->grid->itemNum;
        awardNumShow.SetText("x" + NumberText(awardNum[i]));
    }
}

void ChristmasActivity::OnFrame() {
    // From endTime on no next wish is announced, even if the mask is still on because Draw has not
    // run since.
    if (TimeDataManager::NowTime() < endTime) ShowCountdown();
}

void ChristmasActivity::SaveLastDateTime(ServerMoment now) {
    Preferences::SetText(SAVE_LAST_WISH_TIME, DateTimeText(now));
}
