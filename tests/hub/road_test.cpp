// A new player's road, from the first picture to the win of stage 9, with nothing but fingers and keys.

#include "devtools/AutoPlayer.h"
#include "engine/core/Ceremony.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "equipment/EquipmentDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/DialogueSystem.h"
#include "hub/ui/MainPanelManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Settings.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"
#include "support/Processes.h"

namespace {

using P = PanelName;

constexpr int kHesker = 5002;
constexpr float kSecondsForAStretch = 600;
// An index into kStops: stops 0 to 11 are played on the first day, and from 12, Hesker's second
// star, on the next.
constexpr int kFirstStopOfNextDay = 12;
// The limit for all waits of the whole road together, not for a single one.
constexpr double kMostSecondsOfWaiting = 16;

/// What the player opens, or the guide; and the hero that some stages lend.
const std::set<std::string> kOnTheWay{"Cover",
                                      "FightPanel",
                                      "SelectDefaultRole",
                                      "GetHero",
                                      "MainPanel",
                                      "TeamPanel",
                                      "HerosJourneyPanel",
                                      "HerosJourney_Window",
                                      "TollgatePanel",
                                      "WSweepPanel",
                                      "SuccessPanel",
                                      "SummonShow_Window",
                                      "ReceiveReward_Window",
                                      "HerosPanel",
                                      "HerosAdvance_Window",
                                      "CompleteAdvance",
                                      "EquipmentPanel",
                                      "ImprovePower_Window",
                                      "OpenNewFunctions_Window",
                                      "WShopPanel",
                                      "MonthCardDemoPanel"};

// The stage that comes next: it reads 6 once stage 5 is won, and 10 once stage 9 is.
int Progress() { return PlayerDataManager::Instance()->Player.Scene; }
bool Sees(const char* path) { return AutoPlayer::Sees(path); }
// Asks for the exact value, not for at least that much. Teach12 is 2 at the stop "a team of two"
// but 3 at the end of the road, so a stop has to be noticed while its value stands.
bool Taught(const char* key, int value) { return MainPanelManager::GetTutorial(key) == value; }
// The main panel alone is not enough: a running lesson or a pop-up window over it still holds the
// player.
bool FreeInTown() {
    return Sees("MainPanel") && !TutorialStepAnaly::TutorialPlaying &&
           UIManagerBase::Instances->JudgeHavePopUpWindow().empty();
}

/// Places on the road, in its order. At each of them a player may close the game.
struct Stop {
    const char* name;
    // A plain function pointer, so the conditions capture nothing and read the state of the game
    // anew at each call.
    bool (*reached)();
};
// The order carries meaning. "GetHero" and "SuccessPanel" serve more than one stop, and only the
// stops in between tell them apart. A stop added or removed before Hesker's star also shifts
// kFirstStopOfNextDay, and the last entry is the one before which two of the tests put on gear.
const Stop kStops[] = {
    {"the guided battle", [] { return Sees("FightPanel/AttackButton"); }},
    {"the first hero", [] { return Sees("GetHero"); }},
    {"the choice of a companion", [] { return Sees("HerosJourneyPanel"); }},
    {"the companion", [] { return Sees("GetHero"); }},
    {"the first drag", [] { return Sees("TeamPanel/SecondHeroGuide"); }},
    {"a team of two", [] { return Taught("Teach12", 2); }},
    {"inside stage 1", [] { return Sees("FightPanel"); }},
    {"stage 1 won", [] { return Sees("SuccessPanel"); }},
    {"the second drag", [] { return Sees("TeamPanel/ThirdHeroGuide"); }},
    {"a team of three", [] { return Taught("Teach11", 2); }},
    {"the journey's first mission", [] { return Taught("teach22", 2); }},
    {"Zirel's offer", [] { return Sees("ZirelGift_Window"); }},
    {"Hesker's second star",
     [] { return RoleDataManager::Instance()->FindRoleInRolelist(kHesker)->Quality == 2; }},
    {"stage 5 won", [] { return Progress() == 6 && Sees("SuccessPanel"); }},
    {"the first summon", [] { return Sees("WShopPanel"); }},
    {"stage 8 won", [] { return Progress() == 9 && Sees("SuccessPanel/BtnExit_UI"); }},
    {"stage 9 won", [] { return Progress() == 10 && FreeInTown(); }},
};

/// Looks at the road ten times a second, for moments in which nothing on the screen takes a press that leads
/// on.
class Onlooker {
public:
    static void Watch() {
        // The static makes the registration happen once in a program, however often Watch is
        // called; a second one would have Look run twice a frame. Later calls only clear the sums.
        static const bool watching = (World::OnPhase(World::Phase::End, 1, Look), true);
        static_cast<void>(watching);
        waits = {};
        // Starts the clock here, so that the time before the call is not charged to the first
        // place seen.
        last_ = Time::RealNow();
    }
    static double Seconds() {
        double sum = 0;
        for (auto& [place, seconds] : waits) sum += seconds;
        return sum;
    }
    static std::string Told() {
        std::string text;
        for (auto& [place, seconds] : waits) text += place + ": " + FixedText(seconds, 1) + " s\n";
        return text;
    }

private:
    // Charges the time since the last look to the place found now. Frames that come too early
    // leave last_ alone, so their time adds up: with frames of 0.04 s the third one counts 0.12 s.
    static void Look() {
        constexpr double kBetween = 0.1;
        const double now = Time::RealNow(), passed = now - last_;
        if (passed < kBetween || !UIManagerBase::Instances) return;
        // Moved on even when nobody waits, or else the time spent playing would be added to the
        // next wait.
        last_ = now;
        if (const std::string place = PlaceOfWaiting(); !place.empty()) waits[place] += passed;
    }
    // Names the place where the player is held up; an empty text means no wait. The order matters:
    // loading counts before all else, a running ceremony is excused, and a battle is judged by its
    // state and not by its buttons.
    static std::string PlaceOfWaiting() {
        if (AutoPlayer::IsLoading()) return "loading";
        if (Ceremony::IsRunning()) return "";
        const PanelName panel = UIManagerBase::Instances->GetCurrentOpenPanel();
        const GameState state = GameManager::Instance->gamestate;
        const bool fights = panel == P::FightPanel && !DialogueSystem::isPlayingDialogue &&
                            UIManagerBase::Instances->JudgeHavePopUpWindow().empty();
        // In a pause the guide waits for the blow that it has asked for.
        if (fights)
            return state == GameState::GameRun || state == GameState::Pause ? ""
                                                                            : "battle, " + EnumText(state);
        // Outside a battle, one thing that can be pressed is enough to say that the player is not
        // kept waiting.
        if (!ScreenDriver::Pressable().empty()) return "";
        return EnumText(panel) + " " + UIManagerBase::Instances->JudgeHavePopUpWindow();
    }

    inline static std::map<std::string, double> waits;
    inline static double last_ = 0;
};

class Road : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        Settings::Set("signInPopUp", "1");
        Settings::Set("phone.calendar", "1");
    }
    // Has the automatic player go on until the stop is reached or the time runs out. A failed
    // ASSERT only returns from this method, so callers wrap it in ASSERT_NO_FATAL_FAILURE to end
    // the test as well.
    void PlayTo(const Stop& stop) {
        // The condition does a second job: each time it is asked, it notes the panels that are on.
        // That is how the set of shown panels fills up.
        auto reached = [&] {
            Note();
            return stop.reached();
        };
        // An empty text means that the stop was reached. The picture is taken before the
        // assertion, which leaves the method.
        std::string trouble = AutoPlayer::PlayUntil(reached, kSecondsForAStretch);
        if (!trouble.empty()) Shot("road-stuck");
        ASSERT_TRUE(trouble.empty()) << "on the way to " << stop.name << ": " << trouble << "\n"
                                     << Wrong() << Way();
    }

    /// The panels that the player went through.
    std::string Way() const {
        std::string way;
        for (auto& line : log)
            if (line.starts_with("playing: ")) way += line + "\n";
        return way;
    }

    void ExpectTheEndOfTheRoad() {
        for (auto [key, done] : {std::pair{"FirstCG", 2},
                                 {"teach22", 2},
                                 {"Teach12", 3},
                                 {"Teach11", 2},
                                 {"Teach18", 2},
                                 {"Teach20", 2}})
            EXPECT_EQ(MainPanelManager::GetTutorial(key), done) << key;
        EXPECT_EQ(UIGameManager::Instance()->ToPlayRoleID, (List<int>{5016, 5004, kHesker}));
        EXPECT_EQ(MPlayerPrefs::GetInt("YetShow"), 9);
        // No slowed or halted time may be left over from the lessons and battles.
        EXPECT_EQ(Time::Scale(), 1);
    }

    /// What the first stages have brought: the last one asks for it.
    static void WearGear() {
        // Fills empty slots only, with the first piece of the fitting part and without comparing
        // strength. Slots count from 0 and parts from 1, so slot 0 takes part 1. Each hero is used
        // without a check for null, so the team has to be full, as it is before the last stop.
        const Ref<EquipmentDataManager> gear = EquipmentDataManager::Instance();
        for (const Shared<HeroData>& hero : UIGameManager::Instance()->ToPlayRole)
            for (int slot = 0; slot < hero->Equipments.Count(); slot++) {
                const auto piece = std::ranges::find(gear->EquipmentList, slot + 1, &EquipmentData::Part);
                if (piece != gear->EquipmentList.end() && !hero->Equipments[slot])
                    gear->PutOnEquipment(hero, *piece, slot);
            }
    }

    std::set<std::string> shown;  ///< every panel that came up

private:
    void Note() {
        // Entries of the map may be null, so the pointer is tested first. The set keeps each name
        // once and does not tell the order in which panels came.
        for (auto& [name, panel] : UIManagerBase::Instances->Panel)
            if (panel && panel->IsOn()) shown.insert(EnumText(name));
    }
};

TEST_F(Road, InOneGo) {
    offers = true;
    Date(2024, 5, 6, 23, 55);  // midnight comes on the way
    ToTitle();
    for (auto& stop : kStops) {
        // Done before the last stretch, since stage 9 is the one that needs the gear.
        if (&stop == &kStops[std::ssize(kStops) - 1]) WearGear();
        ASSERT_NO_FATAL_FAILURE(PlayTo(stop));
    }
    ExpectTheEndOfTheRoad();
    EXPECT_TRUE(MPlayerPrefs::GetString("TodayDate").starts_with("2024/05/07 00:00:00"));
    for (P panel :
         {P::SelectDefaultRole, P::MonthCardDemoPanel, P::HerosAdvance_Window, P::MorgrathGift_Window,
          P::OpenNewFunctions_Window, P::AdsMain_Window, P::ReceiveReward_Window})
        EXPECT_TRUE(shown.contains(EnumText(panel))) << EnumText(panel);
    EXPECT_FALSE(shown.contains("NormalFailPanel")) << "no stage of the first chapter is too hard";
    EXPECT_EQ(Wrong(), "");
}

/// The game as it is delivered: nothing is sold unasked, and nothing makes one wait.
TEST_F(Road, OnACarriersChannelNothingOpensUnaskedOrMakesOneWait) {
    Settings::Set("phone.channel", "1000000");
    // Replaces the "1" that SetUp has stored.
    Settings::Set("signInPopUp", "0");
    offers = true;
    ToTitle();
    // Called after the title is reached, so the start of the program does not count as waiting.
    Onlooker::Watch();
    for (auto& stop : kStops) {
        if (&stop == &kStops[std::ssize(kStops) - 1]) WearGear();
        // The offer does not come up here, and playing towards it would only use up the 600
        // seconds. The std::string makes this a comparison of text; two char pointers would
        // compare addresses.
        if (stop.name == std::string("Zirel's offer")) continue;
        ASSERT_NO_FATAL_FAILURE(PlayTo(stop));
    }
    ExpectTheEndOfTheRoad();
    // The offers of Zirel and Morgrath and AdsMain_Window are not in the list, so the test fails
    // if one of them opens.
    for (const std::string& panel : shown)
        EXPECT_TRUE(kOnTheWay.contains(panel))
            << panel << " opened, and neither the player nor the guide asked";
    EXPECT_LT(Onlooker::Seconds(), kMostSecondsOfWaiting) << Onlooker::Told();
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Road, WhoSkipsEveryStepCanTakeTheLessonsUpLater) {
    offers = true;
    AutoPlayer::skipsTutorials = true;
    ToTitle();
    ASSERT_NO_FATAL_FAILURE(PlayTo({"stage 1 won alone", [] { return Progress() >= 2 && FreeInTown(); }}));
    AutoPlayer::skipsTutorials = false;
    // The lessons that were skipped have to reach the same values as on the guided road, and the
    // player has to be free again afterwards.
    auto taught = [] { return Taught("teach22", 2) && Taught("Teach11", 2) && FreeInTown(); };
    ASSERT_NO_FATAL_FAILURE(PlayTo({"the end of the lessons", taught}));
    // The first stage was won alone; taking up the lessons must still bring a full team.
    EXPECT_TRUE(UIGameManager::IsListFull(UIGameManager::Instance()->ToPlayRole));
    AutoPlayer::skipsTutorials = true;
    ASSERT_NO_FATAL_FAILURE(PlayTo({"stage 5 won", [] { return Progress() == 6 && FreeInTown(); }}));
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Wrong(), "");
}

/// Each stretch runs in a program of its own, so that nothing but the data folder is carried over.
TEST_F(Road, WithARestartAtEveryStop) {
    // The stretches have to run one after another, each going on from the data that the one before
    // has left. The first failure ends the loop, because later stops could not be reached from
    // there.
    for (int stop = 0; stop < std::ssize(kStops); stop++)
        ASSERT_TRUE(RunPart("Road.DISABLED_OneStretch", data, {{"STOP", stop}})) << kStops[stop].name;
}

// The prefix DISABLED_ keeps this out of an ordinary run. The test above starts it by name and
// hands over the number of the stop.
TEST_F(Road, DISABLED_OneStretch) {
    const int stop = PartNumber("STOP");
    offers = true;
    // The clock moves on by three minutes a stop: stop 11 starts on the 6th at 12:33, stop 12 on
    // the 7th at 12:36. The minutes stay below 60 up to stop 19.
    Date(2024, 5, stop < kFirstStopOfNextDay ? 6 : 7, 12, stop * 3);
    ToTitle();
    ASSERT_NO_FATAL_FAILURE(PlayTo(kStops[stop]));
    if (stop + 1 == std::ssize(kStops)) {
        ExpectTheEndOfTheRoad();
        EXPECT_TRUE(Sees("MainPanel/dailyTaskButton")) << "it comes with the second day";
    }
    EXPECT_EQ(Wrong(), "");
    World::ReportQuit();
}

}  // namespace
