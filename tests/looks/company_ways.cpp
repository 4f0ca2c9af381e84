// The ways to the panels of other players, and of offers.
#include "chat/HeartBeatManager.h"
#include "chat/NewChatManager.h"
#include "chat/ui/ChatElement.h"
#include "chat/ui/WChatPanel.h"
#include "engine/platform/Device.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "looks/PanelLooks.h"
#include "net/UnionManager.h"
#include "pvp/MultiPVPManager.h"
#include "pvp/PVPDataManager.h"
#include "recharge/GiftCenterRecord.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsEgySupManager.h"
#include "recharge/ui/AdsSkinManager.h"
#include "recharge/ui/AdsUseChipManager.h"
#include "recharge/ui/GiftCenterWindow.h"
#include "recharge/ui/MembersGift.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "shell/GameManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "union/UnionHall.h"

// Guild ids for ApplyJoinUnion: ChatWays applies to the first, UnionWays to the second, where the
// ApplyChairman_Window ways then ask for the post.
constexpr int kOpenGuild = 1, kGuildWithoutPresident = 2;

// Moves the device's date first and then sets the game's time from it, so that the two agree. The
// wait has to stay longer than the five seconds between two checks, or the new day might go
// unnoticed; ClosePopUps then clears what the day has brought up.
void PanelLooks::PassADay() {
    Time::SetDate(Time::LocalDate().AddDays(1));
    TimeDataManager::SetNowTime(Time::LocalDate());
    Wait(6);  // a new day is noticed every five seconds
    ClosePopUps();
}

void PanelLooks::PvpWays() {
    // Makes the steps of a way: the story is brought to stage 20 and a team is owned, the panel is
    // opened and freed of pop-ups, and the controls are tapped one after another. Panel and
    // controls are captured by value because the returned function runs after this call has ended.
    const auto from = [this](P panel, List<std::string> controls) {
        return [=, this] {
            Reach(20);
            OwnATeam(45, 4);
            Open(panel);
            ClosePopUps();
            for (auto& control : controls) Tap({control});
        };
    };
    Way("PvpSelectPanel", from(P::PvpSelectPanel, {}));
    Way("PVPPlayerInfo_Window", from(P::PVPMainPanel, {"PVPMainPanel/Cell1"}));
    Way("PVPReward_Window", from(P::PVPMainPanel, {"BtnDetails"}));
    Way("PVPRankTips_Window", from(P::PVPMainPanel, {"BtnStepWiseInfo"}));
    Way("PVPFamous_Window", from(P::PVPMainPanel, {"BtnFamous"}));
    Way("PVPReadyFightPanel", from(P::PVPMainPanel, {"PVPMainPanel/BtnReady"}));
    Way("MultiPVPPlayerInfo_Window", from(P::MultiPvp, {"MultiPvp/Cell0"}));
    Way("MultiPvpHeroPanel", from(P::MultiPvp, {"MultiPvp/BtnReady", "Scole/Hero0"}));
    Way("RankPlayerInfo_Window", [&] {
        Open(P::RankManagerPanel_Window);
        Tap({"RankManagerPanel_Window/Cell2"});
    });
    // The finger stays down, so that the tip is still there when the picture is taken.
    Way("ActivityHonourBattle_Window-tip", [&] {
        Open(P::ActivityHonourBattle_Window);
        KeepTouching("Prize3");
    });
    Way("PVPReward_Window-silver", from(P::PVPMainPanel, {"BtnDetails", "Grade1/Button"}));
    Way("MultiPvp-rules", from(P::MultiPvp, {"BtnRules"}));
    Way("MultiPvp-weekend-award", from(P::MultiPvp, {"BtnAward"}));
    if (IsRich())  // only a VIP may buy
        Way("PVPMainPanel-buying", [=] {
            // With no challenge left, the ready button leads to buying instead of a fight. The
            // full number is put back afterwards, since PVPEndPanel below taps the same button and
            // needs the fight.
            PVPDataManager::SaveChallengeNum(0);
            from(P::PVPMainPanel, {"PVPMainPanel/BtnReady"})();
            PVPDataManager::SaveChallengeNum(PVPDataManager::kChallengesADay);
        });
    // Ends a fight without playing it out: once the battle runs, the state is set by hand and the
    // matching panel is opened, a win for the rich player and a defeat for the other. A failed
    // ASSERT_TRUE leaves only this lambda; the way that called it goes on.
    const auto endFight = [this] {
        ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
        GameManager::Instance->gamestate = IsRich() ? GameState::Win : GameState::Fail;
        IsRich() ? UIGameManager::OpenSuccessPanel() : UIGameManager::OpenFailPanel();
    };
    Way("PVPEndPanel", [=] {
        from(P::PVPMainPanel, {"PVPMainPanel/BtnReady", "BtnFight"})();
        endFight();
    });
    Way("PVPEndPanel-glory", [=, this] {
        // The three places of the team are reset to -1, so that the taps on Hero0 to Hero2 choose
        // the team afresh, whatever an earlier way has left there.
        MultiPVPManager::SavePlayRoleList({-1, -1, -1});
        from(P::MultiPvp, {"MultiPvp/BtnReady"})();
        Tap({"Scole/Hero0", "Scole/Hero1", "Scole/Hero2", "Startbutton"});
        endFight();
    });

    // The player's own power is on its boards since that 1v1.
    const auto board = [this](List<std::string> tabs) {
        return [=, this] {
            Open(P::RankManagerPanel_Window);
            for (auto& tab : tabs) Tap({"RankManagerPanel_Window/" + tab});
        };
    };
    Way("RankManagerPanel_Window-glory", board({"ArenaLists/Second"}));
    Way("RankManagerPanel_Window-power", board({"Power/Button"}));
    Way("RankManagerPanel_Window-hero", board({"Power/Button", "PowerLists/Second"}));
    Way("RankManagerPanel_Window-spent", board({"Diamonds/Button", "DiamondLists/Second"}));

    // On a weekend a day is passed and six results are recorded, five won and one lost, with a few
    // frames after each for its answer. On a weekday that block is skipped, so the ways that
    // follow don't add the scores again. These ways stand last here because the changed date
    // stays.
    const auto onMonday = [=, this](P panel, List<std::string> controls) {
        return [=, this] {
            if (PVPDataManager::IsWeekend()) {
                PassADay();
                for (bool won : {true, false, true, true, true, true}) {
                    PVPDataManager::AddMultiPvpScore(won, [](auto&) {});
                    Frames(3);
                }
            }
            from(panel, controls)();
        };
    };
    Way("PVPMainPanel-last-week", onMonday(P::PVPMainPanel, {}));
    Way("MultiPvp-weekday", [=, this] {
        onMonday(P::MultiPvp, {"MultiPvp/Box0"})();
        ClosePopUps();
    });
    Way("MultiPvp-boxes", onMonday(P::MultiPvp, {"BtnAward"}));
}

void PanelLooks::UnionWays() {
    // The player joins a guild, and then leaves it to found one.
    enum class Post { Nobody, Member, President };
    // What the player is in a guild, as the ways have left it. Each way holds its own copy of
    // inHall, so the value must be shared: a plain local would be copied into each of them, and
    // none would see what another has changed.
    const auto post = std::make_shared<Post>(Post::Nobody);
    // Brings the player to the wanted post, enters the guild through the town and taps the
    // controls. Nothing is sent while the post is already right. From Member to President, for
    // example, the player leaves the guild, waits three frames, founds "Owls", and the new post is
    // noted for the ways after it.
    const auto inHall = [=, this](Post wanted, List<std::string> controls) {
        return [=, this] {
            Reach(28);
            // Marked as seen beforehand, so that the guild opens as it does on a later visit.
            for (const char* seen : {"firsearchUnion", "firstenterunion"}) MPlayerPrefs::SetInt(seen, 1);
            if (*post != wanted && *post != Post::Nobody)
                UnionManager::ExitUnionInfo(MyGuild::MyUnionID(), UnionHall::MyUid(), [](auto&) {});
            // Gives the leaving time to be answered before the player joins or founds another
            // guild.
            Frames(3);
            if (*post != wanted && wanted == Post::Member)
                UnionManager::ApplyJoinUnion(kGuildWithoutPresident,
                                             UIGameManager::Instance()->GetMaxTotalPower(), [](auto&) {});
            if (*post != wanted && wanted == Post::President)
                UnionManager::CreatUnion("Owls", "hz_06", [](auto&) {});
            *post = wanted;
            Frames(3);
            Open(P::MainPanel);
            ClosePopUps();
            Tap({"MainPanel/Guild"});
            // Lets the change of scene begin before AwaitScene waits for it to be over.
            Wait(0.7f);
            AwaitScene();
            for (auto& control : controls) Tap({control});
        };
    };
    using enum Post;
    Way("SearchGameUnionPanel", inHall(Nobody, {}));
    Way("CreateUnion_Window", inHall(Nobody, {"Found"}));
    Way("ModifyUnionIcon_Window", inHall(Nobody, {"Found", "ChangeIcon"}));
    Way("UnionPanel", inHall(Member, {}));
    Way("GameUnionInfo_Window", inHall(Member, {"DescriptGo/Guild"}));
    Way("UnionPersonalInfo_Window", inHall(Member, {"DescriptGo/Me"}));
    Way("UnionMembersManager_Window", inHall(Member, {"UnionPanel/Members"}));
    Way("UnionIntroduction_Window", inHall(Member, {"UnionPanel/Members", "Help"}));
    Way("UnionDailyTaskManager_Window", inHall(Member, {"UnionPanel/Tasks"}));
    Way("UnionShop_Window", inHall(Member, {"UnionPanel/Shop"}));
    Way("UnionRedPacket_Window", inHall(Member, {"Packets"}));
    Way("GrabRedEnvelopes_Window", inHall(Member, {"Packets", "Row0/reciveBtn"}));
    Way("ApplyChairman_Window", [=, this] {
        inHall(Member, {})();
        // Sent only after inHall, because MyUnionID needs a guild that the player has joined.
        UnionManager::UpdateUnionData(MyGuild::MyUnionID(), UnionAssetType::contribution, 500, [](auto&) {});
        Tap({"UnionPanel/Tasks", "UnionDailyTaskManager_Window/Close", "applyChairmanGo"});
    });
    // The gold pays for the donation. Each claim is followed by Escape, which closes what the
    // claim brings up, so that the next control can be reached and the picture shows the task list
    // itself.
    Way("UnionDailyTaskManager_Window-claimed", [=, this] {
        Hold(AllItems::Gold, 100'000);
        inHall(Member, {"UnionPanel/Tasks", "Task4/DonateBtn", "Task4/ReciveBtn"})();
        ScreenDriver::PressKey("Escape");
        Tap({"Task0/ReciveBtn"});
        ScreenDriver::PressKey("Escape");
    });
    Way("UnionDailyTaskManager_Window-tip", [=] {
        inHall(Member, {"UnionPanel/Tasks"})();
        KeepTouching("Reward4/Normal");
    });
    Way("UnionRedPacket_Window-grabbed", [=, this] {
        inHall(Member, {"Packets", "Row0/reciveBtn"})();
        ScreenDriver::PressKey("Escape");
    });
    Way("UnionPanel-folded", inHall(Member, {"Fold"}));
    // The application made here stays, so this has to come after the plain ApplyChairman_Window
    // way.
    Way("ApplyChairman_Window-applied",
        [=, this] { inHall(Member, {"applyChairmanGo", "Apply", "confirm"})(); });
    // Buys twice, with diamonds held for it beforehand, and dismisses the result each time before
    // the next purchase or the picture.
    Way("UnionShop_Window-discount", [=, this] {
        Hold(AllItems::Diamond, 400);
        inHall(Member, {"UnionPanel/Shop"})();
        for (int gift = 0; gift < 2; gift++) {
            Tap({"purchaseGo", "confirm"});
            ScreenDriver::PressKey("Escape");
        }
    });
    Way("UnionChatPanel", inHall(Member, {"Territory"}));
    // From here on the player is president of a guild of their own. A Member way put among these
    // would make inHall leave that guild, and the next President way would found another one.
    Way("UnionPanel-president", inHall(President, {}));
    Way("UnionManager_Window", inHall(President, {"unionManagerGo"}));
    Way("UpgradeUnion_Window", inHall(President, {"upgradeUnionLevelGo"}));
    Way("ModifyUnionNotice_Window", inHall(President, {"unionManagerGo", "UnionManager_Window/Notice"}));
    Way("UnionLevelManager_Window", inHall(President, {"unionManagerGo", "Titles"}));
    Way("ModifyUnionLevel_Window", inHall(President, {"unionManagerGo", "Titles", "Rank0/Rename"}));
    Way("UnionApplySetting_Window", inHall(President, {"unionManagerGo", "Joining"}));
    Way("ModifyUnionFightLimit_Window",
        inHall(President, {"unionManagerGo", "Joining", "UnionApplySetting_Window/Change"}));
    Way("UnionMembersManager_Window-applicants",
        inHall(President, {"UnionPanel/Members", "ApplicationsTab"}));
    // Row0 is approved twice because the next applicant moves up once the first is taken in. The
    // window is then closed and opened again before a member's button is tapped. It comes after
    // the picture of the applicants, as it uses two of them up.
    Way("UnionMembersManager_Window-president",
        inHall(President, {"UnionPanel/Members", "ApplicationsTab", "RequestList/Row0/Approve",
                           "RequestList/Row0/Approve", "UnionMembersManager_Window/Close",
                           "UnionPanel/Members", "MemberList/Row1/Button1", "confirm"}));
}

void PanelLooks::ChatWays() {
    const auto chat = [this] {
        Reach(28);
        Open(P::Chat_Window);
        Wait(20);  // others talk
    };
    Way("Chat_Window", chat);
    // The page is the name of the picture's state as well as that of the tab: "Horn" gives
    // Chat_Window-Horn and a tap on Chat_Window/Horn. It is captured by value, since the loop
    // variable is gone when the way runs.
    for (const std::string page : {"System", "Emoticons", "Horn"})
        Way("Chat_Window-" + page, [=, this] {
            chat();
            Tap({"Chat_Window/" + page});
        });
    Way("ChatInfo_Window", [=] {
        chat();
        Ref<RecyclingList> lines = WCP::WChatPanel::Instance()->Owner().GetBelow<RecyclingList>();
        // Takes the last line, so at least one must have come: with none the index would be -1.
        // The long wait in chat is there for that.
        lines->CellOf(lines->Count() - 1)->Get<WCP::ChatElement>()->ShowInfo();
    });
    // The guild page needs a guild, so the player joins one first and comes to the chat from the
    // guild's hall. The own message is sent after the wait, below what the others have said by
    // then.
    Way("Chat_Window-Guild", [=, this] {
        UnionManager::ApplyJoinUnion(kOpenGuild, UIGameManager::Instance()->GetMaxTotalPower(), [](auto&) {});
        for (const char* seen : {"firsearchUnion", "firstenterunion"}) MPlayerPrefs::SetInt(seen, 1);
        Reach(28);
        Open(P::MainPanel);
        Tap({"MainPanel/Guild"});
        Wait(0.7f);
        AwaitScene();
        Tap({"UnionPanel/Chat"});
        Wait(2);
        Tap({"Chat_Window/Guild"});
        Wait(20);
        EXPECT_EQ(ScreenDriver::Type("Chat_Window/Input", "Hello, everybody! [cup]"), "");
        Tap({"Chat_Window/Send"});
    });

    // Passes the days one by one, each as a full PassADay, and then calls CheckHeart directly, so
    // that new mail is asked for now and not at the next regular beat. With 0 days only the check
    // is made.
    const auto mailAfter = [this](int days, List<std::string> controls) {
        return [=, this] {
            for (int day = 0; day < days; day++) PassADay();
            World::FindFirst<HeartBeatManager>()->CheckHeart();
            Wait(1);
            Open(P::MailShow_Window);
            for (auto& control : controls) Tap({control});
        };
    };
    Way("MailShow_Window-letter", mailAfter(0, {"MailShow_Window/Cell0"}));
    Way("MailShow_Window-notice", mailAfter(0, {"MailShow_Window/Cell1"}));
    // The eight days stay passed for every later way, so this one is last.
    Way("MailShow_Window-full", mailAfter(8, {}));
}

void PanelLooks::RechargeWays() {
    Way("ChargePanel_Window-exchange", [&] {
        Open(P::ChargePanel_Window);
        Tap({"ChargePanel_Window/Gold", "OpenExchange"});
    });
    Way("VipPrivilegeShow_Window-next", [&] {
        Open(P::VipPrivilegeShow_Window);
        Tap({"nextButton", "nextButton"});
    });
    Way("VipPrivilegeShow_Window-tip", [&] {
        Open(P::VipPrivilegeShow_Window);
        KeepTouching("Gift/Slots/Slot0");
    });
    // No tab leads to this page.
    Way("GiftCenter_Window-top-up", [&] {
        // Gives the page two faces: the rich player has paid 60 today, the other nothing. The list
        // of what was fetched is reset for both.
        GiftCenterRecord::SetTodayPay(IsRich() ? 60 : 0);
        GiftCenterRecord::SetGetList(0);
        Open(P::GiftCenter_Window);
        GiftCenterWindow::Instance()->SelectGift(GIFT_ENUM::ChargeGift);
    });
    // Both cards are saved as bought but only the fragment card as fetched, so one picture shows a
    // card of either state.
    Way("GiftCenter_Window-cards-bought", [&] {
        for (int card : {MonthCardSystem::kDiamondCard, MonthCardSystem::kFragmentCard})
            MonthCardSystem::SaveBuyMonthCard(card);
        MonthCardSystem::SaveGetMonthCard(MonthCardSystem::kFragmentCard);
        GiftCenterWindow::OnShow(GIFT_ENUM::MonthCard);
    });
    Way("GiftCenter_Window-pack-bought", [] {
        GiftCenterRecord::SetPayState(0);
        GiftCenterWindow::OnShow(GIFT_ENUM::SmallPacks);
    });
    Way("MembersGift_Window-bought", [] { MembersGift::SaveBuy(); });
    Way("AdsUseChip_Window", [] {
        // It is offered only for a hero who can still grow.
        AdsUseChipManager::levelRole = Leader();
        // Never raises the level, only caps it: with a highest level of 60, a hero at 60 drops to
        // 57, and one at 20 stays there. The leader keeps the lower level in the ways that follow.
        Leader()->Level = std::min(Leader()->Level, Leader()->MaxLevel() - 3);
    });
    Way("AdsEgySup_Window", [] {
        VideoPlayManager::ClearData();
        // OfferFor returns the function that makes the offer, and the second pair of brackets
        // calls it.
        AdsEgySupManager::OfferFor(AllItems::Gold)();
    });
    Way("AdsSkin_Window", [&] {
        Battle(2);
        AdsSkinManager::DemoRole = Leader();
        // The leader needs a second skin in the list for this. The flag is changed on the roster's
        // own skin, so it stays unowned afterwards.
        RoleDataManager::Instance()->FindSkin(Leader()->skins[1])->isOwn = false;  // else there is no offer
    });
    // These two are offered on no Android phone.
    Way("AdsEnergy_Window", [] {
        // AdsRelive_Window below doesn't set the kind of device itself and relies on this, so the
        // order of the two matters.
        Device::SetKind(DeviceKind::IPhone);
        VideoPlayManager::ClearData();
    });
    Way("AdsRelive_Window", [&] { Battle(2); });
}
