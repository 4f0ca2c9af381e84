/*
 * Writes gold, diamonds and energy into the top bar and opens what lies behind its buttons. Draw
 * rewrites all amounts and the mail point, while OnFrame refreshes just the energy and its
 * countdown. The buy buttons split on BuyingIsFree: either the amount is given at once or a way to
 * buy opens. For energy, a restorer from ItemDataManager is offered before the shop.
 */
#include "hub/ui/ConsumeAndSettingManager.h"

#include "engine/ui/Label.h"
#include "hub/Mailbox.h"
#include "items/Deals.h"
#include "items/EnergysManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/TopUp.h"
#include "items/shop/ShopTab.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(ConsumeAndSettingManager, Component) {
    FIELD(DiamondsText);
    FIELD(CoinsText);
    FIELD(EnergysText);
    FIELD(CountDown);
    FIELD(MailRedPoint);
    OPERATION(BtnOfBuyDiamonds);
    OPERATION(BtnOfBuyCoins);
    OPERATION(BtnOfBuyEnergy);
    OPERATION(BtnOfOpenMail);
    OPERATION(BtnOfOpenSetting);
    OPERATION(BtnOfReturn);
    OPERATION(testAdd);
    OPERATION(testUse);
}

static constexpr int kDiamondsWrittenOut = 1'000'000, kTenThousand = 10'000;
static constexpr int kFramesPerCountDown = 10;
static constexpr int kFreeDiamonds = 5000, kFreeGold = 1'000'000, kFreeEnergy = 10;
static constexpr int kEnergyRestorers = 1;

static int Count(Items item) { return ItemsManager::Instances()->GetItems(item); }
// Needs both: real buying switched off and the test buttons allowed.
static bool BuyingIsFree() { return !UIGameManager::Instance()->OpenBuy && UIGameManager::AllowTestButton; }

void ConsumeAndSettingManager::OnFrame() {
    // Every tenth frame is enough for a countdown in seconds and spares rebuilding the texts in
    // between.
    if (Time::Frame() % kFramesPerCountDown == 0) UpdateEnergy();
}

// ---- Amounts

void ConsumeAndSettingManager::Draw() {
    CoinsText->SetText(NumberText(Count(Items::Gold)));
    int count = Count(Items::Diamond);
    // 999999 is written out, while 1234567 becomes 123 with the suffix; the division drops the
    // rest.
    DiamondsText->SetText(count < kDiamondsWrittenOut ? NumberText(count)
                                                      : NumberText(count / kTenThousand) + "Ten thousand");
    UpdateEnergy();
    MailRedPoint->SetOn(DoMailsWait());
}

void ConsumeAndSettingManager::UpdateEnergy() {
    EnergysText->SetText(NumberText(Count(Items::Energy)) + "/" +
                         NumberText(EnergysManager::Instance()->MaxEnergys));
    UpdateCountDown();
}

void ConsumeAndSettingManager::UpdateCountDown() {
    Ref<EnergysManager> energy = EnergysManager::Instance();
    // Without the server's time or at full energy there is nothing to count, and the label is
    // hidden.
    bool counts = TimeDataManager::isServerTime && Count(Items::Energy) < energy->MaxEnergys;
    CountDown->Owner().SetOn(counts);
    // The hours are cut off with their colon, so "00:04:59" shows as "04:59".
    if (counts)
        CountDown->SetText(TimeDataManager::CountDown(ToInt(energy->ShowTime)).substr(std::strlen("hh:")));
}

// ---- Buttons

static void BuyCurrency(Items currency, int freeAmount) {
    if (BuyingIsFree()) return Deals::GiveForTest({{static_cast<int>(currency), freeAmount, 1}});
    MDebug::Log("打开购买界面");
    // The cast holds only while Items and AllItems give a currency the same number.
    OpenTopUp(static_cast<AllItems>(currency));
}

void ConsumeAndSettingManager::BtnOfBuyDiamonds() {
    MDebug::Log("BuyDiamonds");
    BuyCurrency(Items::Diamond, kFreeDiamonds);
}

void ConsumeAndSettingManager::BtnOfBuyCoins() {
    MDebug::Log("BuyCoins");
    BuyCurrency(Items::Gold, kFreeGold);
}

void ConsumeAndSettingManager::BtnOfBuyEnergy() {
    MDebug::Log("BuyEnergy");
    if (BuyingIsFree()) return testAdd(kFreeEnergy);
    auto restorers = ItemDataManager::Instance()->ScreenItemList(kEnergyRestorers);
    if (!restorers.empty()) {
        MDebug::Log("有体力恢复剂");
        // Set before the window opens, so that the choice is in place by then; the first restorer
        // in the list is taken.
        UseEnergyPowerManager::EnergyPowerData = restorers.front();
        Open(PanelName::UseEnergyPower_Window);
        return;
    }
    MDebug::Log("没有体力恢复剂,购买体力");
    OpenShop(ShopTab::LimitedTab);
}

void ConsumeAndSettingManager::BtnOfOpenMail() { Open(PanelName::MailShow_Window); }

void ConsumeAndSettingManager::BtnOfOpenSetting() { Open(PanelName::Setting_Window); }
void ConsumeAndSettingManager::BtnOfReturn() { UIManagerBase::Instances->MyReturn(); }

// The switch is checked here as well, because this is also registered as an operation and can be
// reached without BuyingIsFree.
void ConsumeAndSettingManager::testAdd(int num) {
    if (UIGameManager::AllowTestButton) EnergysManager::Instance()->AddEnergys(num, -1);
}

void ConsumeAndSettingManager::testUse(int num) {
    if (UIGameManager::AllowTestButton) EnergysManager::Instance()->UseEnergys(num, {}, {}, true);
}
