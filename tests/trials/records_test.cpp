// Each saved record of a well-played player in turn is damaged, and the game is played on what is left. Then
// every other record must read as it does after the same play without damage. RECORD, a regular expression,
// takes single ones.
#include <regex>
#include <span>

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "events/welfare/WelfareRecord.h"
#include "gear/cards/CardDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/EquipmentData.h"
#include "hometown/HometownDataManager.h"
#include "items/shop/GiftBoxSales.h"
#include "items/shop/LimitedGoods.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDatas.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "skins/shop/FragmentOffers.h"
#include "trials/Consequences.h"
#include "trials/Garble.h"
#include "trials/SavedRecords.h"
#include "trials/TrialRun.h"

namespace {

const List<std::pair<const char*, SavedRecords::Damage>> kDamages{
    {"emptied", [](const std::string&) { return std::string(); }},
    {"cut short", Garble::CutShort},
    {"noisy", Garble::WithNoise},
    {"wild", Garble::OtherShapes}};

/// With what is left of these a battle is fought, too.
const std::regex kOfTheTeam("500[123]|2[01]|37|30/playList|30/gems.*");

/// What has gone from a model would go from its record with the next change.
void SaveAllModels() {
    Ref<SaveDatas> save = SaveDatas::Instance();
    for (auto& hero : RoleDataManager::Instance()->RoleList)
        if (hero->isOwn) save->SaveRole(hero, false, false);
    save->SaveSkinList(), save->SaveSkinLeveList(), save->SaveSkinInfo(), save->SaveSkinPowerGemList();
    save->SaveEquipCardList(), save->SaveCardList(), save->SaveEquipmentList(), save->SaveRuneList();
    save->SaveZecterList(), save->SavePropList(), save->SaveDebrisList(), save->SaveGiftList();
    save->SaveAchievementList(false);
    HometownDataManager::Instance()->SaveGame();
    Ref<PlayerDataManager> profile = PlayerDataManager::Instance();
    profile->SavePlayerData();
    for (TOLLGATE_MODE mode : {TOLLGATE_MODE::Normal, TOLLGATE_MODE::Elite}) profile->SaveLevelStars(mode);
}

/// An empty record can't be damaged, and the flows leave these so.
void FillTheOtherRecords() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    Shared<HeroData> leader = UIGameManager::Instance()->ToPlayRole[0];
    for (int id : {leader->skins[1], leader->Equipments[0]->ID, leader->Equipments[1]->ID})
        UIGameManager::AddAllData(id, 1, OUTPUTTYPE::NotSent, 1, false);
    roster->UpgradeSkin(leader->skins[1], 2);
    leader->SkinEquipmentDic[1][0] = PowerGemDataManager::Instance()->SkinPowerGemList[0];
    Ref<CardDataManager> cards = CardDataManager::Instance();
    cards->InlayCard(cards->CardList[0], 0);
    WelfareRecord::SetSevenDayData(1, ServerMoment::Now());
    LimitedGoods::ReadData(), LimitedGoods::SaveData();
    GiftBoxSales::ReadData(), GiftBoxSales::SaveData();
    ChaseOrders::ReadData(), ChaseOrders::SaveData();
    TrialHeroes::ReadData(), TrialHeroes::SaveData();
    FragmentOffers offers;
    offers.GetDailyGoodsData();
    offers.DrawLegend();
    SaveAllModels();
}

class Records : public TrialRun {
protected:
    void Prepare() {
        player_ = MakePlayer(true);
        ASSERT_EQ(Attempt("Records.DISABLED_FillsTheRest", player_, {}), "");
        controls_.before = SavedRecords::In(player_);
        controls_.sound = AfterAVisit([](const std::string& today) { return today; });
    }

    /// `last` gives the day on which the player was there before.
    Texts AfterAVisit(SavedRecords::Damage last) {
        CopyPlayer(player_, Folder());
        SavedRecords::Spoil(Folder(), "30/TodayDate", last);
        EXPECT_EQ(Attempt("Records.DISABLED_OneVisit", Folder(), {}), "");
        return SavedRecords::In(Folder());
    }

    /// The number of cases: a damage that changes nothing, or gives what another gave, is none.
    int Try(const std::string& target, int damages = kDamages.Count()) {
        CopyPlayer(player_, Folder());
        std::set<std::string> tried{
            SavedRecords::Spoil(Folder(), target, [](const std::string& text) { return text; })};
        for (auto& [name, damage] : std::span(kDamages).first(damages)) {
            CopyPlayer(player_, Folder());
            if (!tried.insert(SavedRecords::Spoil(Folder(), target, damage)).second) continue;
            std::string wrong = Attempt("Records.DISABLED_OneVisit", Folder(), {});
            if (wrong.empty()) wrong = Unexplained(target, controls_, SavedRecords::In(Folder()));
            if (wrong.empty() && std::regex_match(target, kOfTheTeam))
                wrong = Attempt("Records.DISABLED_OneBattle", Folder(), {});
            EXPECT_TRUE(wrong.empty()) << target << " " << name << ":\n" << wrong;
        }
        return static_cast<int>(tried.size()) - 1;
    }

    void Start(int hour) {
        Date(2024, 5, 6, hour);
        TimeDataManager::ServerTime = Time::LocalDate();  // it was taken before the test had set the clock
        afterFrame = [] { Random::Seed(1); };  // one draw more or less changes none in a later frame
        World::LoadSceneNow("First");
        ASSERT_EQ(Play(kToTitle), "");
        ASSERT_EQ(Play(kToTown), "");
    }

    /// However long the visit took, the hometown has then made the same, and its clock ticks in the same
    /// step.
    void EndAtAFixedTime() {
        constexpr double kEnd = 600.5;  // seconds
        HometownDataManager::Instance()->SaveGame();
        HometownDataManager::Instance()->Owner().DestroyNow();
        World::PassRealTime(kEnd - Time::RealNow());
        HometownDataManager::Instance();
        Idle(2);
    }

    std::string Folder() const { return data + "/case"; }
    std::string player_;
    Controls controls_;
};

TEST_F(Records, DISABLED_FillsTheRest) {
    ASSERT_NO_FATAL_FAILURE(Start(13));
    FillTheOtherRecords();
    EXPECT_EQ(Failures(), "");
    World::ReportQuit();
}

TEST_F(Records, DISABLED_OneVisit) {
    ASSERT_NO_FATAL_FAILURE(Start(14));
    for (const Flow& visit : Visits()) {
        EXPECT_EQ(Play(visit.steps), "") << visit.name;
        ASSERT_EQ(Play({"home"}), "") << visit.name;
    }
    EndAtAFixedTime();
    SaveAllModels();
    EXPECT_EQ(Failures(), "");
    World::ReportQuit();
}

TEST_F(Records, DISABLED_OneBattle) {
    ASSERT_NO_FATAL_FAILURE(Start(15));
    MPlayerPrefs::DeleteKey("isAutomatic");  // the flow switches it on
    const Flow& battle = *std::ranges::find(DailyFlows(), "Battle", &Flow::name);
    EXPECT_EQ(Play(battle.steps), "");
    EXPECT_EQ(Play({"home"}), "");
    EXPECT_EQ(Failures(), "");
}

TEST_F(Records, TheHeroesOutliveTheirList) {
    ASSERT_NO_FATAL_FAILURE(Prepare());
    EXPECT_EQ(Try("30/own", 1), 1);
}

TEST_F(Records, ThePlayerIsToldOfASaveWithoutAGoodCopy) {
    const std::string file = Preferences::File();
    Files::Write(file, "<preferences>\n<int name=\"FirstCG\">2</int>\n<text na");
    Preferences::Open(file);
    World::LoadSceneNow("First");
    ASSERT_EQ(Play({"wait 4", "until GameWindow/Right"}), "");
    EXPECT_TRUE(Question().starts_with("Your saved game was damaged."));
    Shot("damaged-save");
}

constexpr int kShares = 8;
struct LongRecords : Records, testing::WithParamInterface<int> {};

TEST_P(LongRecords, TheGameStartsAndTheOthersAreWhole) {
    ASSERT_NO_FATAL_FAILURE(Prepare());
    controls_.newDay = AfterAVisit([](const std::string&) { return std::string("2024/05/05"); });
    const std::regex wanted(std::getenv("RECORD") ? std::getenv("RECORD") : ".*");
    const List<std::string> all = SavedRecords::Targets(player_);
    int cases = 0;
    for (int at = GetParam(); at < all.Count(); at += kShares)
        if (std::regex_match(all[at], wanted)) cases += Try(all[at]);
    std::printf("%d cases, of %d records and files\n", cases, all.Count());
}
INSTANTIATE_TEST_SUITE_P(, LongRecords, testing::Range(0, kShares), ShareName);

}  // namespace
