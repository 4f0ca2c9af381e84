// The ways to the panels of the daily challenges, the heroes' own lines and the events.
#include "battle/actors/PlayerManager.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "engine/ui/ScreenDriver.h"
#include "events/festival/ui/FestivalActivity_CenterManager.h"
#include "events/missions/EpicMissions.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "heroes/rows/HeroIds.h"
#include "looks/PanelLooks.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/WorldBoss.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"

// Sets up the game for pictures of panels that need more than being opened: a mode's second panel,
// a won state, a held hint or a claimed reward. Each way pairs a picture's name, which is the
// panel's name with an optional hyphen and state, with the steps that lead there. Small makers
// such as from, festival, welfare and claimed return those steps as lambdas, so that longer ways
// can run them and then add a touch, a win or goods. What a panel reads when it opens is put in
// place before the opening. The event pages of the two heroes come last, because they move the
// clock.
void PanelLooks::ModeWays() {
    constexpr int kGuardStage = 400;
    // Calling from takes no step yet. It returns a lambda, which is why ways that add something of
    // their own write from(...)() with a second pair of brackets. Panel and controls are copied
    // into it, as the parameters don't outlive the call.
    const auto from = [this](P panel, List<std::string> controls) {
        return [=, this] {
            Reach(30, 15);
            OwnATeam(45, 4);
            Open(panel);
            for (auto& control : controls) Tap({control});
        };
    };
    for (auto [line, hero] : {std::pair{"Line0", "Zirel"}, {"Line1", "Quorlen"}})
        Way(std::string("QuorlenMissionSelect-") + hero, [=, this] {
            Open(P::QuorlenMissionSelect);
            Tap({line});
        });

    Way("WChangePanel", from(P::WPlasmaTowerPanel, {"BtnEnter"}));
    Way("WChangePanel-team", from(P::WPlasmaTowerPanel, {"Tower_0", "Cell0", "Cell1"}));
    Way("WPolicePanel-hint", [=] {
        from(P::WPolicePanel, {})();
        // The touch is not let go, so the hint is still up for the picture. It follows the steps
        // because Reward_3 belongs to the panel that they open.
        KeepTouching("Reward_3");
    });
    Way("WSetTeamPanel", from(P::WPolicePanel, {"BtnStart"}));
    Way("WSetTeamPanel-team", [=] {
        from(P::WPolicePanel, {"BtnStart", "PoliceHero_0", "PoliceHero_1", "PoliceHero_2"})();
        KeepTouching("LeaderSkill");
    });
    Way("WPrisonReadyPanel", from(P::WPrisonPanel, {"Wanted2"}));
    Way("WPrisonReadyPanel-tip", [=] {
        from(P::WPrisonPanel, {"Wanted2"})();
        KeepTouching("LeaderSkill");
    });

    Way("UniverseChaseOrdersHeroPanel", from(P::UniverseChaseOrdersPanel, {"Order0"}));
    Way("UniverseChaseOrdersPanel-won", [] {
        // The data is read before the win is entered, so that a later reading doesn't replace the
        // mark made here.
        ChaseOrders::ReadData();
        ChaseOrders::SetUsedId(5006);
        ChaseOrders::OnSuccess();
    });
    // Enters no win of its own. The state in its name has to come from the way above, so keep the
    // two in this order.
    Way("UniverseChaseOrdersHeroPanel-won", from(P::UniverseChaseOrdersPanel, {"Order4"}));

    Way("WorldBossReadyPanel-boss", from(P::WorldBossReadyPanel, {"BtnReady"}));
    Way("WorldBossReadyPanel-won", [=, this] {
        from(P::WorldBossReadyPanel, {"BtnReady", "rightArrow"})();
        WorldBoss::SaveFirstPass();
        // Steps one boss on and back again, so that the panel draws the boss anew with its first
        // pass saved. Counted from 0, the arrows lead to 1 before the save, then to 2, then to 1
        // again.
        Tap({"rightArrow", "leftArrow"});
    });
    Way("WorldBossReadyPanel-hint", [=] {
        from(P::WorldBossReadyPanel, {"BtnReady"})();
        KeepTouching("secondDrops/Drop0");
    });
    Way("WorldSelectHeroPanel", from(P::WorldBossReadyPanel, {"BtnReady", "BtnFight"}));
    Way("WorldSelectHeroPanel-helpers",
        from(P::WorldBossReadyPanel, {"BtnReady", "BtnFight", "Cell0", "Cell1", "BtnHelpers", "Helper2"}));

    Way("ZiRelCompoundPanel", [=] {
        // The hero is given before the steps run, since they open the panel that shows the hero's
        // forms.
        Own(HeroIds::kZirel);
        from(P::ZiRelMainPanel, {"Form1"})();
    });
    Way("ZiRelCompoundPanel-skill", [=] {
        Own(HeroIds::kZirel);
        from(P::ZiRelMainPanel, {IsRich() ? "Form4" : "Form1"})();
        KeepTouching("Skill5");
    });
    Way("ZiRelCompoundPanel-fusing", [=, this] {
        from(P::ZiRelMainPanel, {IsRich() ? "Form4" : "Form1"})();
        // IdOf turns the named item into its number, because all entries of a braced list in a for
        // loop must have one type.
        for (int item : {2004, 2009, 2010, IdOf(AllItems::UniversalFragment)}) Hold(item, 60);
        Hold(AllItems::Plasma, 60'000);
        Tap({"BtnFuse"});
        Wait(0.2f);
        // Stops time 0.2 seconds after the press, so that the picture catches the fusing under
        // way. The result is kept in a member, as a local would be gone when the lambda ends.
        still_ = Time::Stop();
    });
    Way("ZiRelEnterLevelPanel", [=] {
        Own(HeroIds::kZirel);
        from(P::ZiRelLevelSelect, {"Level0", "Cell0"})();
    });

    Way("DravikFusePanel-stars", [=] {
        Own(HeroIds::kDravik);
        from(P::DravikFusePanel, {IsRich() ? "Hero5" : "Hero0"})();  // one with all six, or with one
    });
    Way("DravikReadyFightPanel", from(P::DravikLegendFightPanel, {"Story0"}));
    Way("DravikReadyFightPanel-won", [=] {
        CapsuleBox::OnSuccess();
        from(P::DravikLegendFightPanel, {"Story3", "TabBox"})();
    });

    Way("PoliceSuccessPanel-at-once", [&] {
        Battle(kGuardStage, GameType::Guard);
        // A guard battle is closed through OpenFailPanel as well, although the panel pictured is
        // PoliceSuccessPanel. Nothing has been earned here, unlike in the next way.
        UIGameManager::OpenFailPanel();
    });
    Way("PoliceSuccessPanel", [&] {
        Battle(kGuardStage, GameType::Guard);
        // The earnings have to be entered between the two calls: the player's manager belongs to
        // the battle, and the panel shows what is there when it opens. The loop adds four packs,
        // 4001 to 4004.
        PlayerManager::Instance->bossmoney = 5400;
        for (int pack = 4001; pack <= 4004; pack++)
            FightingPanelManager::GetItemInGame.emplace_back(pack, 1, 1);
        UIGameManager::OpenFailPanel();
    });
}

void PanelLooks::EventWays() {
    // The last page of each centre has no name.
    constexpr auto kRefund = static_cast<FESTIVAL_ENUM>(12);
    constexpr auto kChristmas = static_cast<WELFARE_ENUM>(6);
    const auto festival = [](FESTIVAL_ENUM page) {
        return [=] { FestivalActivity_CenterManager::OnShow(page); };
    };
    const auto welfare = [](WELFARE_ENUM page) { return [=] { WelfareCenterWindow::OnShow(page); }; };
    // Unlike from in ModeWays, this sets neither progress nor a team. The Escape at the end closes
    // what the claim has brought up, so that the picture shows the panel after the claim.
    const auto claimed = [this](P panel, List<std::string> controls) {
        return [=, this] {
            Open(panel);
            for (auto& control : controls) Tap({control});
            ScreenDriver::PressKey("Escape");  // the goods
        };
    };

    Way("FestivalCenter_Window-wheel", festival(FESTIVAL_ENUM::DiamondWheel));
    Way("FestivalCenter_Window-days", festival(FESTIVAL_ENUM::ChargeStreak));
    Way("FestivalCenter_Window-packets", festival(FESTIVAL_ENUM::RedPackets));
    Way("FestivalCenter_Window-refund", festival(kRefund));
    Way("FestivalCenter_Window-wished", claimed(P::FestivalCenter_Window, {"Tab9", "Wish"}));
    Way("FestivalCenter_Window-paid", [=] {
        // The payment is set before the steps run, so that the first tier can be claimed when Get
        // is tapped.
        FestivalRecord::SetTotalPay(300);
        claimed(P::FestivalCenter_Window, {"Tab1", "Tier0/Get"})();
    });
    Way("FuDaiPreview_Window", [&] {
        Open(P::FestivalCenter_Window);
        Tap({"FestivalCenter_Window/Tab11", "FuPackageActivity/Preview"});
    });
    Way("WelfareCenter_Window-first-week", welfare(WELFARE_ENUM::SevenDays));
    Way("WelfareCenter_Window-signed", claimed(P::WelfareCenter_Window, {"Tab0", "SignInSevenDay/Get"}));
    Way("WelfareCenter_Window-played", [] {
        // Ten minutes, 600 seconds, are added to what has been played already, before the page is
        // shown.
        TimeDataManager::Instance()->TodayTotalGameTime += 10 * 60;
        WelfareCenterWindow::OnShow(WELFARE_ENUM::OnlineGift);
    });
    Way("WelfareCenter_Window-Christmas", welfare(kChristmas));
    Way("Sign4399_Window-next", [&] {
        Open(P::Sign4399_Window);
        Tap({"Sign4399_Window/Next"});
    });
    Way("RotaryLottery_Window-drawn", [&] {
        Hold(AllItems::Diamond, 50);
        Open(P::RotaryLottery_Window);
        Tap({"Draw"});
        // The drawing takes its time, so the reward window is awaited rather than expected after a
        // fixed wait. If it doesn't come, the way fails here instead of giving a picture of an
        // undrawn wheel.
        ASSERT_TRUE(PlayUntil([&] { return IsShown(P::ReceiveReward_Window); }));
        Wait(1);
        ScreenDriver::PressKey("Escape");
    });
    Way("AchievementPanel-reward", [&] {
        Reach(1, 10);
        Open(P::AchievementPanel);
        Tap({"AchievementPanel/Tab1", "Achievement_0/getAward"});
    });
    Way("AchievementPanel-two-rewards", [&] {
        Own(HeroIds::kFirstHero, 10, 2);
        Open(P::AchievementPanel);
        Tap({"AchievementPanel/Tab2", "Achievement_0/getAward"});
    });

    Way("QuorlenMainPanel", [] { Own(HeroIds::kQuorlen); });
    Way("QuorlenMainPanel-claim", [] {
        EpicMissionSaveData done = EpicMissionSaveData::Starting(5);
        // A count equal to its total goes together with the state kDone. The change goes through
        // the save, and ReadData has to follow, because EpicMissions would otherwise go on with
        // what it read before.
        done.missonCount = done.totalCount;
        done.state = EpicMissionSaveData::kDone;
        done.Save();
        EpicMissions::ReadData();
    });
    Way("QuorlenMainPanel-complete", [] {
        // Missions are counted from 0, so the last of ten would be 9. Claiming that one leaves
        // none to follow.
        EpicMissionSaveData last = EpicMissionSaveData::Starting(EpicMissions::eMInfoList().Count() - 1);
        last.state = EpicMissionSaveData::kClaimed;
        last.Save();
        EpicMissions::ReadData();
    });
    Way("MonthCardDemoPanel", [&] { Battle(6); });

    // Last: the heroes' tests begin when the festival is over.
    for (auto [hero, page] : {std::pair<std::string, WELFARE_ENUM>{"Halvero", WELFARE_ENUM::Halvero},
                              {"Quenmar", WELFARE_ENUM::Quenmar}}) {
        const auto toPage = [=, this] {
            const DateTime day(2025, 3, 20, 12);
            Date(day.Year(), day.Month(), day.Day(), day.Hour());
            // Moves the server's time by what NowTime still lacks, rather than setting it, so that
            // an offset between the two clocks doesn't matter. If NowTime reads 09:00 and noon is
            // wanted, ServerTime goes forward by three hours.
            TimeDataManager::ServerTime = TimeDataManager::ServerTime + (day - TimeDataManager::NowTime());
            WelfareCenterWindow::OnShow(page);
            Open(P::WelfareCenter_Window);
        };
        Way("WelfareCenter_Window-" + hero, toPage);
        Way(hero + "LevelChoosePanel", [=, this] {
            toPage();
            Tap({hero + "Activity/Go"});
        });
        Way(hero + "LevelChoosePanel-shop", [=, this] {
            toPage();
            // The names of the controls are built from the hero's: for Halvero, HalveroActivity/Go
            // and then HalveroLevelChoosePanel/Shop. A new hero in the list above needs controls
            // named in the same manner.
            Tap({hero + "Activity/Go", hero + "LevelChoosePanel/Shop"});
        });
    }
}
