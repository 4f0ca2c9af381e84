/*
 * Exercises the rewards for watching videos and the offers that interrupt a fight. A view is
 * counted per place and per day, and is spent only when the video was watched to the end. The
 * phone's replies are scripted through local, while Draws fixes the random choices so that prizes
 * can be named exactly. Places differ between device kinds, so several tests switch the kind and
 * then clear the counts before asking again. The battle tests also check that the fight pauses
 * under an offer and resumes after it.
 */
#include "battle/stage/ui/FightingPanelManager.h"
#include "battle/stage/ui/NormalFailPanel.h"
#include "engine/platform/Device.h"
#include "hub/ui/MainPanelManager.h"
#include "hub/ui/town/SummonStage.h"
#include "items/DailyCount.h"
#include "items/EnergysManager.h"
#include "items/VipTowerSys.h"
#include "items/ui/WaysWindow.h"
#include "recharge/OffersRun.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsEgySupManager.h"
#include "recharge/ui/AdsMainManager.h"
#include "recharge/ui/AdsReliveManager.h"
#include "recharge/ui/AdsSkinManager.h"
#include "recharge/ui/AdsUseChipManager.h"
#include "save/MPlayerPrefs.h"
#include "shell/GameManager.h"
#include "support/BattleTest.h"

namespace {

using P = PanelName;

class Videos : public OffersRun {
    void SetUp() override {
        OffersRun::SetUp();
        Wait(6);  // the first day's reset
        // Clearing comes after the wait, so the day's reset can't arrive in the middle of a test
        // and change counts that were already spent.
        VideoPlayManager::ClearData();
    }
};

int SweepsLeft() {
    // Sweep is named only by its Android place, so the other argument stays None.
    return VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::None, VideoPosEnumAndroid::Sweep);
}

TEST_F(Videos, OnlyAWatchedOneSpendsAViewAndNoneStopsTime) {
    int rewards = 0;
    // Whatever the reply, the game must be running again one second later, so this is checked on
    // every play.
    auto play = [&](LocalPhone::Reaction reaction) {
        local->React("ShowWithCallbackName", reaction);
        VideoPlayManager::PlayVideo(VideoPosEnum::None, [&] { rewards++; }, VideoPosEnumAndroid::Sweep);
        Wait(1);
        EXPECT_FALSE(Frozen());
    };
    // Four ways to go without a reward follow: a reply of "0", a refusal, a video closed early and
    // no network. None of them may use up one of the two views.
    play({.text = "0"});
    play({.refuse = true});
    EXPECT_EQ(Question(), "The current video failed to play, please try again later!");
    local->decide = [](auto&) { return false; };
    play({});
    EXPECT_EQ(Question(), "Watch the video in full to get the diamond!");
    local->decide = [](auto&) { return true; };
    Device::SetNetwork(false);
    play({});
    Device::SetNetwork(true);
    EXPECT_EQ(rewards, 0);
    EXPECT_EQ(SweepsLeft(), 2);

    // Each video reports its end twice, yet may pay only once. Three plays against a limit of two
    // give two rewards, and the third gets the toast.
    for (int i = 0; i < 3; i++) play({.delay = 0.5, .copies = 2});
    EXPECT_EQ(rewards, 2);
    EXPECT_EQ(Toast(), "The number of views has reached the limit today~");
    // The whole saved text is compared, so a change in the number or order of its fields shows up
    // here.
    EXPECT_EQ(MPlayerPrefs::GetString("video"), "0_100_1_100_100_100_100_0_1_100_100");
    PassDays(1);
    EXPECT_EQ(SweepsLeft(), 2);
    // No Android place is given for this one, and the answer is -1 instead of a count.
    EXPECT_EQ(VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::EnergyRefill), -1);
    // This text is too short and has a field that isn't a number. Reading it must still leave the
    // place with its full two views.
    MPlayerPrefs::SetString("video", "0_x_0");
    VideoPlayManager::ReadData();
    EXPECT_EQ(SweepsLeft(), 2);
}

TEST_F(Videos, EachPlaceIsLentSoManyADay) {
    auto left = [] {
        return VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::FreeGold,
                                                          VideoPosEnumAndroid::FreeGold);
    };
    int rewards = 0;
    auto play = [&] {
        VideoPlayManager::PlayVideo(
            VideoPosEnum::FreeGold, [&] { rewards++; }, VideoPosEnumAndroid::FreeGold);
        Wait(0.5f);
    };
    local->decide = [](auto&) { return false; };
    play();
    // The video closed early leaves a question on the screen, which has to go before the next
    // plays.
    ClosePopUps();
    EXPECT_EQ(left(), 3) << "one that was closed early doesn't count";
    local->decide = [](auto&) { return true; };
    // The fourth play is one over the limit of three, so it brings the toast and no reward.
    for (int i = 0; i < 4; i++) play();
    EXPECT_EQ(rewards, 3);
    EXPECT_EQ(left(), 0);
    EXPECT_EQ(Toast(), "The number of views has reached the limit today~");
    EXPECT_EQ(SweepsLeft(), 2) << "another place has its own";
    Wait(0.5f);
    // Integer division drops the started hour: 7300 seconds until midnight would read "2 h".
    const int hours =
        ToInt((TimeDataManager::NextMidnight() - TimeDataManager::NowTime()).TotalSeconds()) / 3600;
    EXPECT_EQ(TextAt("FreeGold/cdText1"), NumberText(hours) + " h") << "then the next one comes";
    // A label that is missing and one that is switched off both pass, since either way no
    // countdown is visible.
    EXPECT_FALSE(ScreenDriver::Find("FreeDiamonds/cdText2") &&
                 ScreenDriver::Find("FreeDiamonds/cdText2")->IsOn());
    Shot("videos-end");
    PassDays(1);
    EXPECT_EQ(left(), 3);
}

TEST_F(Videos, TheHubOffersTheDailyGiftAndThePillarOfLight) {
    DailyKey::BeginDay();
    Draws({0, 0});
    Ref<MainPanelManager> town = MainPanelManager::Instance();
    town->Bring(TownOffers::DailyVideo);
    Wait(0.3f);
    Shot("video-daily");
    Buy("AdsMain_Window/Play");
    TakeGoods();
    EXPECT_EQ(Held(AllItems::UniversalFragment), 2);
    // Even with ShowCount back at 0, the town must not open the window again once the day's gift
    // has been taken.
    town->offers.ShowCount = 0;
    town->Bring(TownOffers::DailyVideo);
    EXPECT_FALSE(IsShown(P::AdsMain_Window));

    Ref<SummonStage> stage = World::FindFirst<SummonStage>();
    stage->OnLightVariationAppear();
    // The draws are set before the window opens so that its prizes are known: two of item 2007 and
    // 5000 gold.
    Draws({5, 0, 1});
    Open(P::LightVariation_Window);
    Shot("video-light");
    Hold(AllItems::Gold, 0);
    Buy("LightVariation_Window/Play");
    EXPECT_EQ(Held(2007), 2);
    EXPECT_EQ(Held(AllItems::Gold), 5000);
    EXPECT_FALSE(stage->apperaLightVariation);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Videos, AShortageIsOfferedSupport) {
    Hold(AllItems::Gold, 0);
    // Using 5 gold while holding none is what brings up the support window.
    ItemsManager::UseItem(AllItems::Gold, 5);
    Wait(0.3f);
    Shot("video-support");
    Buy("AdsEgySup_Window/Play");
    TakeGoods();
    EXPECT_EQ(Held(AllItems::Gold), 10000);
    // OfferFor returns something to call, and it is empty when the item has no offer. On this
    // phone HonorCurrency has none, but after the switch to the iPhone below it does.
    EXPECT_FALSE(AdsEgySupManager::OfferFor(AllItems::HonorCurrency));
    AdsEgySupManager::OfferFor(AllItems::Diamond)();
    // Declining the video leads on to the list of other ways to get the item.
    Tap("AdsEgySup_Window/Exit");
    ASSERT_TRUE(IsShown(Ways_Window));
    EXPECT_EQ(WaysWindow::Instance()->ways.back().place, "The store") << "behind the free ones";

    ClosePopUps();
    Device::SetKind(DeviceKind::IPhone);
    VideoPlayManager::ClearData();
    AdsEgySupManager::OfferFor(AllItems::HonorCurrency)();
    Buy("AdsEgySup_Window/Play");
    TakeGoods();
    EXPECT_EQ(Held(AllItems::HonorCurrency), 100);
    const int energy = EnergysManager::Instance()->GetEnergys();
    Open(P::AdsEnergy_Window);
    Shot("video-energy");
    Buy("AdsEnergy_Window/Play");
    EXPECT_EQ(EnergysManager::Instance()->GetEnergys(), energy + 30);
}

TEST_F(Videos, ExperienceFillsTheBarOnceForEachLevel) {
    RoleDataManager::Instance()->RoleActivation(5001, 18, 1);
    Shared<HeroData> hero = AdsUseChipManager::levelRole =
        RoleDataManager::Instance()->FindRoleInRolelist(5001);
    // The hero stands 1000 short of the next level, so the 5000 from one video has to fill the bar
    // and carry the remainder over.
    hero->RoleExp = RoleDataManager::Instance()->getRoleLevelUpExp(hero) - 1000;
    // The forecast is taken before the video, because watching it changes the hero that the
    // forecast starts from.
    const auto [level, exp] = RoleDataManager::Instance()->PreGetLevel(hero, 5000).entries;
    Open(P::AdsUseChip_Window);
    Tap("AdsUseChip_Window/Play");
    Wait(0.15f);
    // The bar is still filling at this moment, and the button stays locked until it is done.
    EXPECT_FALSE(CanPress("AdsUseChip_Window/Play"));
    Wait(2);
    EXPECT_EQ(std::pair(hero->Level, hero->RoleExp), std::pair(level, exp));
    EXPECT_EQ(TextAt("AdsUseChip_Window/Level"), NumberText(level) + "/20");
    Shot("video-experience");
    // Ten rounds are the limit, so a video that gives nothing fails the check below instead of
    // looping forever.
    for (int i = 0; i < 10 && hero->Level < 20; i++) {
        Buy("AdsUseChip_Window/Play");
        Wait(1);
    }
    EXPECT_EQ(TextAt("AdsUseChip_Window/Level"), "100%");
    EXPECT_EQ(Wrong(), "");
}

using BattleOffers = BattleTest;

TEST_F(BattleOffers, AutoBattleIsBoughtInTheMiddleOfAFight) {
    EnterStage(2, {5001}, 10, 1);
    UIManagerBase::Instances->OpenPanel(P::VipTwo_Window, true, true);
    Wait(0.4f);
    // The open offer pauses the fight, and buying has to both resume it and switch on the
    // privilege at once.
    EXPECT_EQ(GameManager::Instance->gamestate, GameState::Pause);
    Press("VipTwo_Window/Buy");
    Wait(0.3f);
    EXPECT_EQ(Toast(), "Congratulations on getting the VIP 2 privilege!");
    EXPECT_EQ(GameManager::Instance->gamestate, GameState::GameRun);
    EXPECT_TRUE(Time::Scale() == 1 && VipTowerSys::GetVipBouns().autoFight);
}

TEST_F(BattleOffers, AFightWaitsForAHeroOnOfferAndGoesOn) {
    EnterStage(2, {5001}, 10, 1);
    // Each window is paired with the name of its own exit button, as the layouts don't share one.
    for (auto [offer, exit] : {std::pair{P::YorrenGift_Window, "Exit"},
                               {P::IsembarGift_Window, "Exit"},
                               {P::MorgrathGift_Window, "btnExit"},
                               {P::ZirelGift_Window, "btnExit"}}) {
        UIManagerBase::Instances->OpenPanel(offer, true, true);
        Wait(1.5f);
        EXPECT_EQ(State(), GameState::Pause);
        Press(EnumText(offer) + "/" + exit);
        Frames(2);
        EXPECT_EQ(State(), GameState::GameRun) << EnumText(offer);
    }
}

TEST_F(BattleOffers, ASkinIsLentAndARevivalIsOwed) {
    // The offer comes by chance, as a battle begins.
    for (; seed < 30 && !(UIManagerBase::Instances && IsShown(P::AdsSkin_Window)); seed++) {
        BeginStage(2, {5001, 5002}, 10, 1);
        DailyKey::BeginDay();
        FightingPanelManager::IsNormalModel = true;
        AwaitScene();
        // Reaching GameRun means that the fight began without the offer, so the loop moves on to
        // the next seed.
        PlayUntil([&] { return IsShown(P::AdsSkin_Window) || State() == GameState::GameRun; });
    }
    Wait(0.4f);
    ASSERT_TRUE(IsShown(P::AdsSkin_Window));
    EXPECT_EQ(AdsSkinManager::GetReaminNum(), 2);
    Shot("video-skin");
    Press("AdsSkin_Window/Play");
    // The lent skin replaces the first fighter only in the line-up, and the owned hero keeps
    // RoleID 5001, as checked after the battle.
    EXPECT_EQ(RoleDataManager::Instance()->FightRoleList[0]->RoleID, 5101);
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    Wait(2);

    Device::SetKind(DeviceKind::IPhone);
    VideoPlayManager::ClearData();
    // The fail panel is opened directly, so the revival can be tested without losing the fight.
    UIGameManager::OpenFailPanel();
    Wait(1);
    NormalFailPanel::Instance()->BtnPlayVideoRelive();
    Wait(0.4f);
    Shot("video-revive");
    Press("AdsRelive_Window/Play");
    EXPECT_TRUE(AdsReliveManager::IsPlayRelive && IsShown(P::FightPanel));

    Device::SetKind(DeviceKind::Phone);
    ASSERT_TRUE(FightToTheEnd());
    // The end of the loan is announced before the success panel, which appears once that window is
    // closed.
    ASSERT_TRUE(PlayUntil([&] { return IsShown(P::TestSkinEnd_Window); }));
    Wait(1);
    ScreenDriver::PressKey("Escape");
    Wait(0.3f);
    ASSERT_TRUE(IsShown(P::SuccessPanel));
    Device::SetKind(DeviceKind::IPhone);
    VideoPlayManager::ClearData();
    // The press is repeated until it returns an empty text, which means that the button has
    // accepted it.
    ASSERT_TRUE(PlayUntil([&] { return ScreenDriver::Press("BtnExit_UI").empty(); }));
    AwaitScene();
    EXPECT_EQ(RoleDataManager::Instance()->FindRoleInRolelist(5001)->RoleID, 5001)
        << "it has not kept the skin";
    // The revival is settled after the battle has been left and may take some frames, so the count
    // is awaited. The flag must be down by then, or the revival would still be owed.
    EXPECT_TRUE(
        PlayUntil([] { return VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::Revive) == 2; }));
    EXPECT_FALSE(AdsReliveManager::IsPlayRelive);
    EXPECT_EQ(Wrong(), "");
}

}  // namespace
