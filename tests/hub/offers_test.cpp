// The offers that stand between a won stage and its win panel.
#include "battle/stage/ui/FightingPanelManager.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/AllValuePromotionManager.h"
#include "modes/ui/ZIrelGiftManager.h"
#include "recharge/ui/MorgrathGift_Window.h"
#include "sdk/LTolvane.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/BattleTest.h"

namespace {

using P = PanelName;

class WinOffers : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
    }
    void Open(P offer) {
        UIManagerBase::Instances->OpenPanel(offer, true, false);
        Frames();
        // This press is meant to fail: the buy button is still hidden right after the panel opens,
        // and the second waited below gives it time to come.
        EXPECT_EQ(ScreenDriver::Press(EnumText(offer) + "/btnBuy"), "btnBuy is hidden");
        Wait(1);
    }
    // Counts how often the callbacks given to OnShow have run, which tells a test that play went
    // on after the offer.
    int closed = 0;
};

TEST_F(WinOffers, ZirelsOfferLeadsOnOnceHoweverItEnds) {
    ZIrelGiftManager::OnShow([&] { closed++; });
    Open(P::ZirelGift_Window);
    Shot("offer-zirel");
    // A refused purchase must leave the offer open, so that the same button can be pressed again.
    local->decide = [](const std::string&) { return false; };
    Press("btnBuy");
    Wait(2);
    EXPECT_TRUE(IsShown(P::ZirelGift_Window));
    int diamonds = ItemsManager::GetItems(AllItems::Diamond);
    local->decide = [](const std::string&) { return true; };
    Press("btnBuy");
    Wait(2);
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), diamonds + 96);
    EXPECT_EQ(closed, 1);
    // This opening registers no new callback, so the count stays at 1 only if the first one is not
    // run a second time.
    Open(P::ZirelGift_Window);
    Press("Not now");
    EXPECT_EQ(closed, 1);
}

TEST_F(WinOffers, MorgrathsPackMakesUpForASkinThatIsOwned) {
    // Each value is the expected gain in diamonds. The first purchase brings the skin and no
    // diamonds; the second finds it owned and brings 1000 instead.
    for (int diamonds : {0, 1000}) {
        int before = ItemsManager::GetItems(AllItems::Diamond);
        MorgrathGift_Window::OnShow([&] { closed++; });
        Open(P::MorgrathGift_Window);
        if (diamonds == 0) Shot("offer-morgrath");
        Press("btnBuy");
        Wait(2);
        EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), before + diamonds);
        EXPECT_TRUE(RoleDataManager::Instance()->FindSkin(5120)->isOwn);
        EXPECT_TRUE(IsShown(P::ReceiveReward_Window));
        // Without this the next round could pass its check on the reward window left over from
        // this one.
        UIManagerBase::Instances->HidePanel(P::ReceiveReward_Window);
    }
    EXPECT_EQ(ItemsManager::GetItems(2018), 600);
    EXPECT_TRUE(AllValuePromotionManager::isBuyMgtGift());
    EXPECT_EQ(closed, 2);
}

class Results : public BattleTest {};

TEST_F(Results, EachKindOfBattleHasItsPanel) {
    EnterEmptyArena();
    GameManager::Instance->gamestate = GameState::Win;  // nothing is fought any more: windows stop no time
    struct Case {
        GameType type;
        int stage;
        bool won;
        P panel;
    };
    // The offer's row has to stay last, because the checks after the loop go on from it. Stages 8
    // and 6 are both won in a normal battle, but 8 leads straight to the win panel and 6 to the
    // offer first.
    for (Case c : {Case{GameType::Tutorial, 300, true, P::FightPanel},
                   {GameType::SkillShow, 0, false, P::FightPanel},
                   {GameType::Guard, 400, false, P::PoliceSuccessPanel},
                   {GameType::MultiPvp, 0, true, P::PVPEndPanel},
                   {GameType::Normal, 2, false, P::NormalFailPanel},
                   {GameType::Normal, 8, true, P::SuccessPanel},
                   {GameType::Normal, 6, true, P::MorgrathGift_Window}}) {
        UIManagerBase::Instances->OpenPanel(P::FightPanel, true, true);
        BattleOrder::Lay({.stage = c.stage, .type = c.type});
        c.won ? UIGameManager::OpenSuccessPanel() : UIGameManager::OpenFailPanel();
        EXPECT_TRUE(IsShown(c.panel)) << EnumText(c.panel);
    }
    // The row for stage 8 did show this panel, so the check also proves that it is gone by the
    // time the offer stands there.
    EXPECT_FALSE(IsShown(P::SuccessPanel));
    Wait(1);  // "Not now" comes a moment after the offer
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(P::SuccessPanel)) << "the back key closes the offer";
    ScreenDriver::PressKey("Escape");
    AwaitScene();
    EXPECT_TRUE(IsShown(P::MainPanel));
}

TEST_F(Results, ThePlayLogTellsHowLongTheBattleTook) {
    EnterEmptyArena();
    World::PassRealTime(1000);
    Frames();
    // Sets the start of the battle 83.7 seconds back. The log holds whole seconds and drops the
    // rest, so 83 is expected and not 84.
    FightingPanelManager::GameTime = static_cast<float>(Time::RealNow()) - 83.7f;
    UIGameManager::SendDeathLog(false, 4321);
    auto& sent = LTolvane::Instance()->logSender.logData;
    // Copied into a map to look fields up by name; a missing one makes at() throw, which fails the
    // test.
    std::map<std::string, LLogRecord::Field> fields(sent.begin(), sent.end());
    EXPECT_EQ(std::get<int>(fields.at("setDeathGameTime")), 83);
    EXPECT_EQ(std::get<int>(fields.at("setDeathCoinCollection")), 4321);
}

}  // namespace
