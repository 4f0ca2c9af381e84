// What a win gives, and the panel that shows it.
#include "stages/Settlement.h"
#include "StoryTest.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "engine/ui/Label.h"
#include "equipment/ZecterDataManager.h"
#include "events/AchievementDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "hub/ui/DialogueSystem.h"
#include "items/GiftDataManager.h"
#include "modes/PSTDataManager.h"
#include "save/NewInTown.h"
#include "shell/BattleOrder.h"
#include "stages/ui/SuccessGoodsInfo.h"
#include "stages/ui/SuccessManager.h"

using P = PanelName;

// Drives a win in two steps: Settle pays it and opens the panel, and AwaitGoods lets the panel
// play until its goods can be seen. Checks placed between the two prove that the payment doesn't
// wait for the show.
class Win : public StoryTest {
protected:
    void Settle(FROMTYPE kind = FROMTYPE::Story) {
        // The kind must be set before the panel opens, as the payment made at that moment depends
        // on it.
        SuccessManager::levelType = kind;
        GameManager::Instance->gamestate = GameState::Win;
        UIGameManager::OpenSuccessPanel();
    }
    void AwaitGoods() {
        ASSERT_TRUE(PlayUntil([] { return SuccessManager::Instance()->BtnExit_UI->IsOn(); })) << Errors();
        Wait(1.2f);
    }
    static Shared<HeroData> HeroOf(int id) { return RoleDataManager::Instance()->FindRoleInRolelist(id); }
};

TEST_F(Win, ItsTimeStandsWhileAWindowWaits) {
    EnterStage(2, {5001});
    // Time stands for as long as this hold exists, and assigning nullptr lets it go. Of the 90 + 2
    // seconds only the last 2 may count; the limit of 60 leaves room for the start of the battle
    // and still shuts out the 90.
    Time::Hold still = Time::Stop();
    Wait(90);
    still = nullptr;
    Wait(2);
    Settle();
    EXPECT_GE(BattleOrder::Top.won->seconds, 2);
    EXPECT_LT(BattleOrder::Top.won->seconds, 60);
}

TEST_F(Win, AStoryStageIsPaidAtOnceAndOnlyOnce) {
    EnterStage(2, {5001, 5004, 5005});
    Shared<MapData> stage = MapDataManager::getMapData(2);
    // One of the three heroes has fallen, which costs a star: 2 instead of 3. The 33 coins picked
    // up in battle come on top of the stage's money.
    PlayerManager::Instance->roleList[1]->roleInfo->CurHp = 0;
    PlayerManager::coins = 33;
    int gold = Held(AllItems::Gold), prize = Held(stage->Firstdrop);
    Settle();
    // Compares with what was held before the win, so it can be run again later. If leaving or
    // reopening the panel paid a second time, the second run would fail.
    auto expectPaid = [&] {
        EXPECT_EQ(Held(AllItems::Gold) - gold, stage->Money + 33);
        EXPECT_EQ(Held(stage->Firstdrop) - prize, stage->DropNum);
        EXPECT_EQ(PlayerDataManager::Instance()->LevelStars.At("2"), 2);
        EXPECT_EQ(WinsLeft(2), 4);
        EXPECT_EQ(AchievementDataManager::Instance()->FinishStoryModeTimesTotal, 1);
    };
    expectPaid();
    EXPECT_EQ(UIGameManager::CurrentLevel, 3);
    EXPECT_GT(HeroOf(5001)->Level, 1);
    Wait(0.7f);
    Shot("win-stars");
    Wait(1.7f);
    Shot("win-experience");
    Wait(1.3f);
    SuccessManager::Instance()->OpneBox();
    Wait(1.7f);
    Shot("win-chest");
    AwaitGoods();
    Shot("win-goods");
    EXPECT_EQ(SuccessManager::Instance()->PlotPrice->GetAllBelow<SuccessGoodsInfo>(true).size(), 1u);

    // Shows the panel anew and then leaves twice, by the button and by a direct call. None of this
    // may pay again.
    UIManagerBase::Instances->HidePanel(P::SuccessPanel);
    Open(P::SuccessPanel);
    Press("BtnExit_UI");
    SuccessManager::Instance()->BtnContinue();
    AwaitScene();
    EXPECT_TRUE(IsShown(P::MainPanel));
    expectPaid();

    EnterStage(2, {5001});
    Settle();
    // The gold grows with this second win, so just the prize is compared. With no one fallen the
    // stars rise from 2 to 3.
    EXPECT_EQ(Held(stage->Firstdrop) - prize, stage->DropNum) << "the first clear's prize is given once";
    EXPECT_EQ(PlayerDataManager::Instance()->LevelStars.At("2"), 3);
    // A key meant for the fight could hit the panel that has just opened, so it is ignored at
    // first. A second later the same key leaves.
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(P::SuccessPanel)) << "it was to pause the fight";
    Wait(1);
    ScreenDriver::PressKey("Escape");
    AwaitScene();
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Win, TheFragmentsOfAWinSummonTheirHeroForGood) {
    EnterStage(2, {5001});
    Shared<MapData> stage = MapDataManager::getMapData(2);
    int boss = stage->BossID[0];
    // Gives enough fragments for the summoning, so the button must offer it for a boss the player
    // doesn't own.
    ItemsManager::AddItems(stage->DropDebrisID, 150);
    UIGameManager::isTry = true;
    Settle();
    AwaitGoods();
    int held = Held(stage->DropDebrisID);
    EXPECT_EQ(TextAt("BtnCallHero/Text"), "Summon");
    Shot("win-summon");
    Press("BtnCallHero");
    // A second call right after the press must not take another 10 fragments.
    SuccessManager::Instance()->CallHero();
    EXPECT_EQ(held - Held(stage->DropDebrisID), 10);
    EXPECT_TRUE(HeroOf(boss)->isOwn);
    // The id must also be in the saved text, or the hero would be gone after a restart.
    EXPECT_NE(MPlayerPrefs::GetString("own").find(std::to_string(boss)), std::string::npos);
    AwaitScene();
    EXPECT_TRUE(IsShown(P::GetHero));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Win, ThePrisonGivesAndCountsOnlyItsCards) {
    EnterStage(101, {5001});
    Settle(FROMTYPE::Prison);
    int cards = CardDataManager::Instance()->CardList.Count();
    EXPECT_GE(cards, 1);
    EXPECT_EQ(AchievementDataManager::Instance()->CardNumber, cards);
    EXPECT_EQ(AchievementDataManager::Instance()->FinishPrisionTimesToday, 1);
    AwaitGoods();
    Shot("win-prison");
    // The cards were given when the win was settled; showing them must not add more.
    EXPECT_EQ(CardDataManager::Instance()->CardList.Count(), cards);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Win, TheTowerGivesHonourAndItsBox) {
    EnterStage(200, {5001});
    int honour = Held(AllItems::HonorCurrency);
    Ref<PSTDataManager> towers = PSTDataManager::Instance();
    // The same hero is chosen for the tower and named as the day's special one. Both are needed
    // for the bonus, so they are set before the win is settled.
    towers->RoleChosen[0] = HeroOf(5001);
    towers->TowerList[0].SpecialRoles = {5001};
    Settle(FROMTYPE::SparkTower);
    EXPECT_EQ(ZecterDataManager::Instance()->ZecterList.Count(), 1) << "for the day's bonus hero";
    AwaitGoods();
    Shot("win-tower");
    EXPECT_EQ(Held(AllItems::HonorCurrency) - honour, 200);
    EXPECT_EQ(GiftDataManager::Instance()->GiftList.Count(), 1);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Win, FragmentsOfAnOwnHeroLeadToItsAdvanceAndAVeteranShowsItsBreakthrough) {
    EnterStage(2, {5001}, 70, 6);
    Shared<MapData> stage = MapDataManager::getMapData(2);
    // The boss's hero is owned beforehand, so the same button offers its advance instead of a
    // summoning.
    RoleDataManager::Instance()->RoleActivation(stage->BossID[0], 1, 1);
    ItemsManager::AddItems(stage->DropDebrisID, 150);
    Settle();
    AwaitGoods();
    EXPECT_EQ(SuccessManager::Instance()->successHeroUIList[0]->MaxLevel->Text(), "/80");
    EXPECT_EQ(TextAt("BtnCallHero/Text"), "Advance");
    Press("BtnCallHero");
    AwaitScene();
    EXPECT_TRUE(IsShown(P::HerosPanel) && IsShown(P::HerosAdvance_Window));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Win, OfALentHeroNoBarIsShown) {
    EnterStage(2, {5001});
    // The lent hero fights in place of the player's own, so every row of experience stays hidden
    // and 5001 gains none.
    UIGameManager::LendHero(RoleDataManager::Instance()->CreateRole(5010, HeroData::kTopQuality, 40));
    Settle();
    Wait(1.5f);
    ASSERT_TRUE(IsShown(P::SuccessPanel));
    Shot("win-lent");
    for (const Ref<SuccessHeroUI>& row : SuccessManager::Instance()->successHeroUIList)
        EXPECT_FALSE(row->successHeroGo->IsOn());
    EXPECT_EQ(HeroOf(5001)->RoleExp, 0) << "who didn't fight learns nothing";
}

TEST_F(Win, AFusionStageMergesItsFragmentsIntoTheDrops) {
    EnterStage(500, {5001});
    Shared<MapData> stage = MapDataManager::getMapData(500);
    stage->DropThingsID = {18, 2026};
    // That is one copy of 18 and two of 2026. The fragments add one more 2026, which must join the
    // existing entry: the second label reads 3, and no separate entry holds the 1.
    stage->DropThingsProbability = {100, 200};
    stage->DropDebrisID = 2026;
    stage->DropDebrisProbability = 100;
    Settle(FROMTYPE::Zirel);
    AwaitGoods();
    EXPECT_EQ(Held(2026), 3);
    EXPECT_EQ(SuccessManager::Instance()
                  ->ziRelPriceParent->GetBelow<SuccessGoodsInfo>()
                  ->list[1]
                  .PrizeCount->Text(),
              "3");
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Win, AChaseOrderIsPaidForAndItsCounterStopsOnTheAmount) {
    EnterStage(801, {5001});
    BattleOrder::Top.price = {IdOf(AllItems::Gold), 500};
    // With 800 held and a price of 500, 300 must remain before the winnings are added. The
    // winnings come by chance, so they are summed from the list of drops.
    ItemsManager::SetItems(AllItems::Gold, 800);
    Settle(FROMTYPE::ChaseOrder);
    int won = 0;
    for (const MapDropThings& drop : SuccessManager::ChallengeTowerDropList)
        if (drop.ID == IdOf(AllItems::Gold)) won += drop.Num;
    EXPECT_GT(won, 0);
    EXPECT_EQ(Held(AllItems::Gold), 300 + won);
    EXPECT_EQ(HeroOf(5001)->RoleExp, 0);
    // The payment is done, so the list can be replaced by a known amount just for the show.
    SuccessManager::ChallengeTowerDropList = {{IdOf(AllItems::Gold), 2506}};
    AwaitGoods();
    Wait(3);
    Shot("win-chase-order");
    List<float> heights;
    for (auto& reel :
         SuccessManager::Instance()->challengeTowerParent->GetBelow<SuccessGoodsInfo>()->numScrolls)
        heights.push_back(std::round(reel->LocalPosition().y));
    // On six reels 2506 reads 0 0 2 5 0 6. The three zeros stand at the same height of 55, and 2,
    // 5 and 6 at 280, 625 and 730. The heights are rounded because the reels move in fractions.
    EXPECT_EQ(heights, (List<float>{55, 55, 280, 625, 55, 730}));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Win, TheNewestStageLeadsFromTheMapThroughItsTalkToTheNextOne) {
    Begin(18);
    for (int id : {5001, 5004}) RoleDataManager::Instance()->LevelUpTo(HeroOf(id), 20);
    Open(P::TollgatePanel);
    Tap("Gate_9", 1.2f);
    Press("BtnFight");
    auto talkUntil = [&](const std::function<bool()>& done) {
        // Asks for the end first, and otherwise presses on to the next line. The comma drops the
        // result of the press and yields false, so a moment without a line to press does no harm.
        return PlayUntil([&] { return done() || (ScreenDriver::Press("NextLine"), false); }, 60);
    };
    ASSERT_TRUE(talkUntil([] { return State() == GameState::GameRun; }));
    Settle();
    // Stage 18 is 2-9, the last of its chapter, so the progress moves on to 19, which is 3-1.
    EXPECT_EQ(PlayerDataManager::Instance()->Player.Scene, 19);
    const Ref<SuccessManager> panel = SuccessManager::Instance();
    ASSERT_TRUE(PlayUntil([] { return DialogueSystem::isPlayingDialogue; }, 20));
    EXPECT_FALSE(panel->First->IsOn()) << "no empty stars stand behind the talk";
    Shot("win-talk");
    ASSERT_TRUE(talkUntil([&] { return panel->BtnContinue_UI->IsOn(); }));
    EXPECT_EQ(TextAt("BtnContinue_UI"), "See what’s new") << "it leads to the town";
    Shot("win-news");
    // Once the news counts as announced, the same button leads on to the next stage's entry
    // instead of the town.
    NewInTown::Announced(NewFunction::GuardDuty);
    Wait(1);
    Press("BtnContinue_UI");
    AwaitScene();
    Wait(1);
    ASSERT_TRUE(IsShown(P::WSweepPanel));
    EXPECT_EQ(TextAt("WSweepPanel/Top/Title"), "Chapter 3-1");
    Tap("WSweepPanel/Back", 1.3f);
    EXPECT_EQ(TextAt("Gate_1/Number"), "3-1") << "the map follows the win";
    Shot("map-after-battle");
    Tap("TollgatePanel/Back");
    EXPECT_TRUE(IsShown(P::MainPanel));
    // The whole way, with its talks and the next entry opened, cost one battle: 100 - 4.
    EXPECT_EQ(Energy(), 96);
    EXPECT_EQ(Wrong(), "");
}
