// The ways to the panels of other players, and of offers.
#include "chat/NewChatManager.h"
#include "chat/ui/ChatElement.h"
#include "chat/ui/WChatPanel.h"
#include "engine/ui/Controls.h"
#include "heroes/RoleDataManager.h"
#include "hub/UIGameManager.h"
#include "looks/PanelLooks.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsEgySupManager.h"
#include "recharge/ui/AdsSkinManager.h"
#include "recharge/ui/AdsUseChipManager.h"
#include "save/MPlayerPrefs.h"
#include "shell/GameManager.h"
#include "union/UnionHall.h"
#include "union/UnionManager.h"

void PanelLooks::PvpWays() {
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
    Way("PVPEndPanel", [=, this] {
        from(P::PVPMainPanel, {"PVPMainPanel/BtnReady", "BtnFight"})();
        ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
        GameManager::Instance->gamestate = IsRich() ? GameState::Win : GameState::Fail;
        IsRich() ? UIGameManager::OpenSuccessPanel() : UIGameManager::OpenFailPanel();
    });
}

void PanelLooks::UnionWays() {
    constexpr int kGuildWithoutPresident = 2;
    // The player joins a guild, and then leaves it to found one.
    enum class Post { Nobody, Member, President };
    const auto post = std::make_shared<Post>(Post::Nobody);
    const auto inHall = [=, this](Post wanted, List<std::string> controls) {
        return [=, this] {
            Reach(28);
            for (const char* seen : {"firsearchUnion", "firstenterunion"}) MPlayerPrefs::SetInt(seen, 1);
            if (*post != wanted && *post != Post::Nobody)
                UnionManager::ExitUnionInfo(UnionHall::MyUnionID, UnionHall::MyUid(), [](auto&) {});
            Frames(3);
            if (*post != wanted && wanted == Post::Member)
                UnionManager::ApplyJoinUnion(kGuildWithoutPresident, 100, [](auto&) {});
            if (*post != wanted && wanted == Post::President)
                UnionManager::CreatUnion("Owls", "hz_06", [](auto&) {});
            *post = wanted;
            Frames(3);
            Open(P::MainPanel);
            ClosePopUps();
            Tap({"MainPanel/Guild"});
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
        UnionManager::UpdateUnionData(UnionHall::MyUnionID, UnionAssetType::contribution, 500, [](auto&) {});
        Tap({"UnionPanel/Tasks", "UnionDailyTaskManager_Window/Close", "applyChairmanGo"});
    });
    Way("UnionChatPanel", inHall(Member, {"Territory"}));
    Way("UnionManager_Window", inHall(President, {"unionManagerGo"}));
    Way("UpgradeUnion_Window", inHall(President, {"upgradeUnionLevelGo"}));
    Way("ModifyUnionNotice_Window", inHall(President, {"unionManagerGo", "UnionManager_Window/Notice"}));
    Way("UnionLevelManager_Window", inHall(President, {"unionManagerGo", "Titles"}));
    Way("ModifyUnionLevel_Window", inHall(President, {"unionManagerGo", "Titles", "Rank0/Rename"}));
    Way("UnionApplySetting_Window", inHall(President, {"unionManagerGo", "Joining"}));
    Way("ModifyUnionFightLimit_Window",
        inHall(President, {"unionManagerGo", "Joining", "UnionApplySetting_Window/Change"}));
}

void PanelLooks::ChatWays() {
    const auto chat = [this] {
        Reach(28);
        Open(P::Chat_Window);
        Wait(20);  // others talk
    };
    Way("Chat_Window", chat);
    for (const std::string page : {"Guild", "System", "Emoticons", "Horn"})
        Way("Chat_Window-" + page, [=, this] {
            chat();
            Tap({"Chat_Window/" + page});
        });
    Way("ChatInfo_Window", [=] {
        chat();
        Ref<RecyclingList> lines = WCP::WChatPanel::Instance()->Owner().GetBelow<RecyclingList>();
        lines->CellOf(lines->Count() - 1)->Get<WCP::ChatElement>()->ShowInfo();
    });
    Way("MailShow_Window-letter", [&] {
        Open(P::MailShow_Window);
        Tap({"MailShow_Window/Cell0"});
    });
}

void PanelLooks::RechargeWays() {
    Way("AdsUseChip_Window", [] { AdsUseChipManager::levelRole = Leader(); });
    Way("AdsEgySup_Window", [] {
        VideoPlayManager::ClearData();
        AdsEgySupManager::OfferFor(AllItems::Gold)();
    });
    Way("AdsSkin_Window", [&] {
        Battle(2);
        AdsSkinManager::DemoRole = Leader();
        RoleDataManager::Instance()->FindSkin(Leader()->skins[1])->isOwn = false;  // else there is no offer
    });
    Way("AdsRelive_Window", [&] { Battle(2); });
}
