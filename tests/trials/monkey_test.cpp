// Random play on new, middling and rich players. Nothing may crash or log an error, no count may fall below
// 0, and the main screen must stay within reach.
//
// A walk is played in sittings, each a process that starts from what the last one saved; in the walk through
// the corners, each has a new player and one of the Entrances. The same test always
// plays the same game; MONKEY_SEED and MONKEY_ACTIONS play another one, MONKEY_KEEP names a folder to play
// in, where actions.txt then holds every action, and MONKEY_PANELS prints the panels that were not reached.
#include <regex>

#include "battle/actors/PlayerManager.h"
#include "data/DataManager.h"
#include "devtools/AutoPlayer.h"
#include "devtools/RandomHand.h"
#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/Screens.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/EquipmentLevelBox.h"
#include "gear/cards/CardDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heropanels/ui/TeamGuide.h"
#include "hub/ui/DialogueSystem.h"
#include "items/EnergysManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/GuardDuty.h"
#include "modes/WorldBoss.h"
#include "modes/ui/WPlasmaTowerManager.h"
#include "net/UnionManager.h"
#include "save/PlayerDataManager.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Settings.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/shop/SkinSummons.h"
#include "stages/MapDataManager.h"
#include "support/GameRun.h"
#include "support/Players.h"
#include "support/Processes.h"
#include "trials/Entrances.h"
#include "trials/Flows.h"

namespace {

// The values go to the sitting's process as numbers, Walks takes the first three by i % 3, and
// NameOf uses them as indices. So the order matters, and Corners has to stay last.
enum class Start { New, Middling, Rich, Corners };

// For Corners `actions` doesn't count: such a walk is as long as the list of Entrances.
struct Walk {
    Start start;
    int seed, actions;
};

constexpr float kFrame = 0.05f;  // the longest that the program plays
// At 300 actions between the ways home, a full sitting goes home about eight times.
constexpr int kActionsInASitting = 2500, kActionsBetweenWaysHome = 300, kActionsInABattle = 30;
// Together 240 turns of the random hand in each corner, besides those it takes on the way home.
constexpr int kVisitsOfACorner = 12, kActionsInACorner = 20;

/// What a walk keeps beside the player's data.
struct Notes {
    // Both the walk and its sittings, which are processes of their own, read and write here; these
    // files are how they tell each other of the hand, the clock and the panels.
    std::string folder;

    std::string Read(const std::string& name) const {
        std::string text;
        Files::Read(folder + "/" + name + ".txt", text);
        return text;
    }
    void Write(const std::string& name, const std::string& text) const {
        Files::Write(folder + "/" + name + ".txt", text);
    }
    // Each line is written at once, so the last actions can still be read after the process has
    // crashed.
    void Add(const std::string& name, const std::string& line) const {
        Files::Append(folder + "/" + name + ".txt", line + "\n");
    }
    List<std::string> Lines(const std::string& name) const { return Split(Read(name), '\n'); }
    std::string LastActions() const {
        constexpr int kLines = 25;
        List<std::string> lines = Lines("actions");
        // The smaller number keeps a short list whole: of 60 lines the first 35 go, of 10 none.
        lines.erase(lines.begin(), lines.end() - std::min(kLines, lines.Count()));
        return "  " + Join(lines, "\n  ");
    }
};

// Text that is no number counts as 0, as `atoi` has it.
int Asked(const char* variable, int otherwise) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : otherwise;
}

// What Check holds against 0 after each action. The fixed counts are always in the map; items in
// the bags and wins of stages are added only when they are below 0 already, which keeps it small.
std::map<std::string, int> Counts() {
    std::map<std::string, int> counts{{"energy", EnergysManager::Instance()->Energys},
                                      {"experience", PlayerDataManager::Instance()->Player.Exp},
                                      {"guard duties", GuardDuty::remainTimes},
                                      {"world boss fights", WorldBoss::remainNum},
                                      {"tower challenges", WChangeManger::remainChallengeTimes},
                                      {"chase orders", ChaseOrders::todayRemainCount},
                                      {"capsule summons", CapsuleSummons::remainNum},
                                      {"capsule stories", CapsuleStories::remainNum},
                                      {"skin summons", SkinSummons::remainNum}};
    for (AllItems money : {AllItems::Diamond, AllItems::Gold, AllItems::Plasma, AllItems::HonorCurrency})
        counts["item " + NumberText(IdOf(money))] = ItemsManager::GetItems(money);
    for (auto* bag : {&ItemDataManager::Instance()->PropList, &ItemDataManager::Instance()->DebrisList})
        for (auto& item : *bag)
            if (item->Amount < 0) counts["item " + NumberText(item->ItemID)] = item->Amount;
    for (auto& [stage, wins] : MapDataManager::DropTimesDic)
        if (wins < 0) counts["wins of stage " + stage] = wins;
    return counts;
}

/// "-3", "Left: -1/5" and "x-2", but not "2-3" or "-20%".
bool HasNegativeCount(const std::string& text) {
    // The minus must stand at the start or after one of the listed signs, which rules out "2-3".
    // The look ahead also skips digits and points before the percent sign; otherwise "-20%" would
    // pass as "-2" followed by "0%".
    static const std::regex negative(R"((^|[ :/(>x])-\d+(?![\d.]*%))");
    // Few labels have a minus, so the cheap search spares most of them the regex.
    return text.find('-') != text.npos && std::regex_search(text, negative);
}

/// What is broken through and remoulded is far beyond a random hand's patience.
void GiveGrownGear() {
    constexpr int kCard = IdOf(AllItems::ZoukinCard), kCards = 6;
    Ref<EquipmentDataManager> gear = EquipmentDataManager::Instance();
    // Gear of just kBreakQuality comes at kBreakLevel, what is above it at kRemouldLevel; lower
    // qualities are left out.
    for (auto& row : DataManager::Instance()->Equipments)
        if (row->Quality >= EquipmentDataManager::kBreakQuality)
            gear->AddToPackage(gear->CreateEquipment(row->ID,
                                                     row->Quality == EquipmentDataManager::kBreakQuality
                                                         ? EquipmentLevelBox::kBreakLevel
                                                         : EquipmentLevelBox::kRemouldLevel,
                                                     false, 0),
                               true);
    UIGameManager::AddAllData(kCard, kCards, OUTPUTTYPE::NotSent, CardDataManager::kTopStars, false);
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    // The last digit of the id spreads the skins over 1 to 10: an id ending in 0 gets 1, one
    // ending in 9 gets 10.
    for (auto& skin : RoleDataManager::Roles(roster->SkinList))
        if (skin->RoleID >= HeroIds::kFirstSkin && UIGameManager::IsHaveSkinBouns(skin->RoleID))
            roster->UpgradeSkin(skin->RoleID, 1 + skin->RoleID % 10);
}

/// A loss of points and a button that counts down have a minus by right.
bool MayShowAMinus(const std::string& path) {
    // The search isn't anchored, so a path needs only to contain one of these.
    static const std::regex paths("PVPReadyFightPanel/Body/Loss|PVPEndPanel|Less/Text");
    return std::regex_search(path, paths);
}

// One sitting, played in a process that Monkey::Play starts. Begin takes up the hand, the clock
// and the player where the last sitting left them, PlayOn or PlayInACorner plays, and Play writes
// hand and clock down for the next.
class MonkeySitting : public GameRun {
protected:
    void Play() {
        Begin();
        if (GivenStart() == Start::Corners)
            PlayInACorner();
        else
            PlayOn();
        notes_.Add("actions", "the game is quit");
        // Written only when the play has come to its end. After a crash the old memory stays, and
        // Monkey::Play knows the crash by the number of actions that hasn't grown.
        notes_.Write("hand", hand_->Memory());
        notes_.Write("clock", DateTimeText(Time::LocalDate()));
        World::ReportQuit();
        World::Clear();
        // Looks at the log once more, because quitting and clearing the world may log errors too.
        CheckLog();
    }

private:
    static Start GivenStart() { return static_cast<Start>(PartNumber("START")); }
    // Only in a walk through the corners is the number of the sitting an index of Entrances().
    static const Entrance& GivenEntrance() { return Entrances()[PartNumber("SITTING")]; }

    void PlayOn() {
        // The hand recalls the actions of earlier sittings, so the end is counted from there and
        // not from 0.
        const int last = hand_->Actions() + Asked("MONKEY_SITTING", kActionsInASitting);
        for (int inBattle = 0; !IsOver(last);) {
            Act();
            // Only actions in which the battle asks for a finger are counted. A pop-up or a
            // dialogue leaves the count as it is, and leaving the battle sets it to 0.
            inBattle = UIGameManager::isInGame() ? inBattle + Fights() : 0;
            // Random touches seldom win, so the scripted player takes over at the 31st such
            // action.
            if (inBattle > kActionsInABattle) FightOn(), inBattle = 0;
            if (hand_->Actions() < nextWayHome_) continue;
            // GoHome has reported the failure already. The sitting ends here, but in the usual
            // way, with its notes written.
            if (!GoHome()) break;
            if (Random::Range(0, 2) == 0) SetOutForTheNextStage();
        }
    }

    /// A pop-up is soon closed, so the hand is led in again and again. What it has done may bar the way then.
    void PlayInACorner() {
        const Entrance& entrance = GivenEntrance();
        ASSERT_EQ(Lead(kToTown), "");
        for (int visit = 0; visit < kVisitsOfACorner && !LocalPhone::restartAsked; visit++) {
            notes_.Add("actions", "the way to " + entrance.panel + " is shown");
            const std::string trouble = Lead(entrance.steps);
            PanelName panel;
            // Only the first visit has to arrive. A panel name that can't be parsed counts as a
            // failure as well.
            if (visit == 0 && !(ParseEnum(entrance.panel, panel) && IsShown(panel)))
                Found("the way to " + entrance.panel + " fails", trouble + AutoPlayer::Whereabouts());
            for (int action = 0; action < kActionsInACorner; action++) Act();
            // The steps of the entrance start from the main screen, so without a way home no
            // further visit makes sense.
            if (!GoHome()) return;
        }
    }

    /// "" when all steps were done.
    std::string Lead(const Steps& steps) {
        Hand guide;
        // The panels are looked at after every frame, so those that are open only in passing are
        // noted too.
        for (guide.Begin(steps); guide.Move(); CheckPanels()) World::Frame(kFrame);
        // The guide has changed the screen without the random hand.
        hand_->LoseTrack();
        return guide.Trouble();
    }

    void Begin() {
        // The data of a sitting lie in a folder of their own inside that of the walk; the notes
        // are one level up, where all sittings share them.
        notes_.folder = data + "/..";
        // Gives each sitting its own sequence: seed 10 and sitting 3 make 10003. Recall comes
        // after this, as it fills the hand just made.
        hand_.emplace(PartNumber("SEED") * 1000 + PartNumber("SITTING"));
        hand_->Recall(notes_.Read("hand"));
        nextWayHome_ = hand_->Actions() + kActionsBetweenWaysHome;
        // The game's own chance is seeded apart from the hand's, and as the actions grow, each
        // sitting of a walk draws anew.
        Random::Seed(PartNumber("SEED") + hand_->Actions());
        DateTime clock;
        ASSERT_TRUE(ParseDateTime(notes_.Read("clock"), clock));
        // The player is away for 1, 10, 100, 1000, 10'000 or 100'000 seconds, by the number of the
        // sitting, and then from 1 again. The longest is more than a day, so daily counts have to
        // start afresh.
        Time::SetDate(clock.AddSeconds(std::pow(10, PartNumber("SITTING") % 6)));
        notes_.Add("actions", "the game starts at " + DateTimeText(Time::LocalDate()));

        Settings::Set("signInPopUp", "1");
        Settings::Set("phone.calendar", "1");
        offers = true;
        local->decide = nullptr;
        const Start start = GivenStart();
        // This is asked before the actions, since every corner has a new player even when the hand
        // has played before.
        if (start == Start::Corners) return BeginBeforeACorner();
        // A new player begins with the game's first scene, and so does a later sitting, whose
        // player is already saved. Only the first sitting of the others goes on to make one below.
        if (start == Start::New || hand_->Actions() > 0) return World::LoadSceneNow("First"), AwaitGame();
        Player(2);
        ToTitle();
        // Before the first offers, with all just open, and with a team that is too weak.
        static constexpr Array kStagesWon{3, 24, 40, 28};
        // Walks gives every third seed to the same kind of player, so dividing by 3 numbers the
        // walks of a kind. The middling seeds 11, 14, 17 and 20 give the turns 3 to 6, hence 28,
        // 3, 24 and 40 stages won.
        const int turn = PartNumber("SEED") / 3;
        if (start == Start::Middling) return Players::ComeHalfWay(kStagesWon[turn % kStagesWon.Count()]);
        Players::OwnEverything();
        GiveGrownGear();
        // Every other rich player has a union: of the seeds 12, 15, 18 and 21 these are 12 and 18,
        // with the turns 4 and 6.
        if (turn % 2 == 0) UnionManager::CreatUnion("Owls", "hz_06", [](const std::string&) {});
    }

    void BeginBeforeACorner() {
        constexpr int kDayOfTheHeroEvent = 18;
        Date(2025, 3, kDayOfTheHeroEvent, 9);
        Player(2);
        ToTitle();
        // Either a number of stages or the mark kOwnsEverything, which must be told apart before
        // it is used as a number.
        const int stages = GivenEntrance().stagesWon;
        stages == Entrance::kOwnsEverything ? Players::OwnEverything() : Players::ComeHalfWay(stages);
    }

    /// It plays a little longer in order to quit with a panel on top that it has not quit with before.
    bool IsOver(int lastAction) {
        constexpr int kOvertime = 100;
        // The hard end, whatever is on top. A sitting that starts at 2500 of 15'000 aims for 5000
        // and may go on to 5100; where the walk itself has only 5000 actions, it stops there.
        if (LocalPhone::restartAsked ||
            hand_->Actions() >= std::min(PartNumber("ACTIONS"), lastAction + kOvertime))
            return true;
        if (hand_->Actions() < lastAction) return false;
        // A pop-up counts together with the panel below it, so the same panel with another pop-up
        // is a new way to quit.
        const std::string top = PopUp() + EnumText(UIManagerBase::Instances->GetCurrentOpenPanel());
        if (notes_.Lines("quits").Contains(top)) return false;
        // Noted for all later sittings of the walk, which then look for another one.
        notes_.Add("quits", top);
        return true;
    }

    void AwaitGame() {
        // At most 600 frames of 0.05 s, half a minute of the game's time.
        for (int frame = 0; frame < 600 && !UIManagerBase::Instances; frame++) World::Frame(kFrame);
        World::Frames(2, kFrame);
    }

    void Act() {
        hand_->Move();
        // Noted before the next frame is played, so that an action that crashes the game is the
        // last in the list.
        notes_.Add("actions", NumberText(hand_->Actions()) + ": " + hand_->LastAction());
        // An action may take several frames; the hand moves on until it rests, and only then is
        // the state checked.
        for (World::Frame(kFrame); !hand_->Rests(); World::Frame(kFrame)) hand_->Move();
        // A loading screen gets some actions, but not many.
        if (hand_->Actions() % 2 == 0)
            for (int frame = 0; frame < 20 && AutoPlayer::IsLoading(); frame++) World::Frame(kFrame);
        Check();
    }

    // True while the battle itself waits for a finger: nothing loads, pops up or talks over it.
    bool Fights() const {
        return IsShown(PanelName::FightPanel) && !AutoPlayer::IsLoading() && PopUp().empty() &&
               !DialogueSystem::isPlayingDialogue;
    }
    static std::string PopUp() { return UIManagerBase::Instances->JudgeHavePopUpWindow(); }

    /// Until something else than the battle asks for a finger, or for a minute.
    void FightOn() {
        if (UIGameManager::gameType == GameType::SkillShow && ScreenDriver::Press("Leave").empty())
            return;  // a show of skills has no end
        notes_.Add("actions", "the battle is fought on");
        // The scripted player needs the stick.
        if (Tap("FightPanel/BtnToJoystickON"))
            World::Frames(10, kFrame), ScreenDriver::Press("SelectModel_Window/Joystick");
        // Becomes true once the battle is seen with its time running, even if only for one look.
        bool ran = false;
        // The minute is taken from RealNow, because in a paused battle the scaled time may stand
        // still and the loop still has to end. Each look is 4 frames, or 0.2 s, after the last.
        for (double end = Time::RealNow() + 60; Fights() && Time::RealNow() < end; World::Frames(4, kFrame)) {
            AutoPlayer::Fight();
            ran |= GameManager::Instance->gamestate != GameState::Pause && Time::Scale() > 0;
        }
        // Otherwise the stick would stay pushed when the random hand takes over.
        AutoPlayer::LetGoOfTheStick();
        // A battle that has ended or is covered by something else isn't stuck, so it is asked
        // again whether it still waits.
        if (!ran && Fights()) Found("a battle stays paused", AutoPlayer::Whereabouts());
    }

    /// By chance alone the story would hardly go on, nor would its tutorials and offers come.
    void SetOutForTheNextStage() {
        if (LocalPhone::restartAsked) return;
        notes_.Add("actions", "the way to the next stage is shown");
        // Ends as soon as a loading screen comes; from there the random hand plays on.
        AutoPlayer::PlayUntil([] { return AutoPlayer::IsLoading(); }, 15);
    }

    // ---- the way home

    static bool Tap(const std::string& control) {
        // True only when the control was seen and pressed. Press answers "" for success and else
        // the reason, so StepHome can try one control after another.
        return AutoPlayer::Sees(control) && ScreenDriver::Press(control).empty();
    }

    // It isn't enough that the main screen is shown: time must run at its usual pace and the
    // Adventure button must be ready to be pressed. The button is looked up only after the panel
    // is known to be shown.
    bool IsHome() const {
        return IsShown(PanelName::MainPanel) && !UIGameManager::isInGame() && !AutoPlayer::IsLoading() &&
               Time::Scale() == 1 && ScreenDriver::WhyNot(*ScreenDriver::Find("MainPanel/Adventure")).empty();
    }

    /// What a player who wants to get out would try: no, close, back.
    void StepHome() {
        // At most one way is tried in each call, and GoHome calls again some frames later. What
        // lies on top is asked first, since it would keep the panel below from being touched.
        if (AutoPlayer::IsLoading()) return;
        if (World::FindObject("Phone") && ScreenDriver::Press("Question/No").empty()) return;
        if (Tap("GameWindow/Left") || Tap("GameWindow/Right") || AutoPlayer::ClearTheWay()) return;
        // A battle is fought to its end rather than left.
        if (Fights()) return FightOn();
        if (World::FindFirst<TeamGuide>())
            return void(AutoPlayer::PlayUntil([] { return !World::FindFirst<TeamGuide>(); }, 3));
        const std::string panel = EnumText(UIManagerBase::Instances->GetCurrentOpenPanel());
        if (Tap("SelectDefaultRole/BtnSure")) return;
        // The name of the open panel serves as the first part of the path, and the first of these
        // buttons that can be pressed is taken.
        for (const char* way : {"/BtnStartGame", "/BtnChoose", "/BtnExit_UI", "/BtnExit"})
            if (Tap(panel + way)) return;
        // On the main screen Escape is pressed only while the PackTray is seen.
        if (!IsShown(PanelName::MainPanel) || AutoPlayer::Sees("PackTray")) ScreenDriver::PressKey("Escape");
    }

    /// Where the plain way fails, as in a tutorial, the random hand has its turns too.
    bool GoHome() {
        constexpr int kRounds = 40, kPlainSteps = 25, kRandomSteps = 15;
        // Kept from before the way home, as its own random steps would push these lines out of the
        // last 25.
        const std::string before = notes_.LastActions();
        notes_.Add("actions", "the way home begins");
        for (int round = 0; round < kRounds; round++) {
            for (int step = 0; step < kPlainSteps; step++) {
                Check();
                // A restart that the game has asked for counts as success: those who call GoHome
                // look at `restartAsked` themselves and stop.
                if (IsHome() || LocalPhone::restartAsked) {
                    // The next way home is counted from the arrival, so the turns taken on the way
                    // don't shorten the free play.
                    nextWayHome_ = hand_->Actions() + kActionsBetweenWaysHome;
                    hand_->LoseTrack();
                    return true;
                }
                StepHome();
                World::Frames(6, kFrame);
            }
            // Told just once, when the plain steps have failed in two rounds, with random steps
            // between them.
            if (round == 1) notes_.Add("actions", "the plain way fails: " + AutoPlayer::Whereabouts());
            // Stops as soon as the main screen is reached, lest another random action lead away
            // from it.
            for (int step = 0; step < kRandomSteps && !IsHome(); step++) Act();
        }
        Found("the main screen is out of reach",
              AutoPlayer::Whereabouts() + "\nThe way began after\n" + before);
        return false;
    }

    // ---- what must hold

    void Check() {
        CheckLog();
        // The number goes into the details, not the title: a count that falls from -1 to -2 is one
        // finding.
        for (auto& [name, count] : Counts())
            if (count < 0) Found(name + " is below 0", NumberText(count));
        CheckPanels();
        if (UIGameManager::isInGame()) return;  // damage is shown with a minus
        // Looks at what is drawn, so a wrong sum that only a label makes is found too. The path is
        // worked out only for labels with a negative count.
        for (ScreenList::Item* item : ScreenList::Gather().items)
            if (auto* label = dynamic_cast<Label*>(item->graphic); label && HasNegativeCount(label->text))
                if (std::string path = ScreenDriver::PathOf(*item->object); !MayShowAMinus(path))
                    Found("a count below 0 is shown at " + path, label->text);
    }

    void CheckLog() {
        // Each logged line is a finding of its own, so the same error is told once however often
        // it comes.
        for (auto& line : Split(Wrong(), '\n'))
            if (!line.empty()) Found("an error was logged: " + line);
        // Without this the next check would read the same lines again.
        ClearLog();
    }

    void CheckPanels() {
        // Looks and not seconds: Lead looks once a frame, while the random hand looks once an
        // action.
        constexpr int kLongestEmptiness = 40;  // looks
        List<std::string> full;
        for (auto& [name, panel] : UIManagerBase::Instances->Panel) {
            if (!panel || !panel->IsOn()) continue;
            // Noted once in a sitting. Another sitting may note the same panel again, which does
            // no harm, as PanelsReached only asks whether a name is there.
            if (reached_.insert(name).second) notes_.Add("panels", EnumText(name));
            // Windows may lie over a panel; of the others only one may be open at a time.
            if (!UIManagerBase::JudgeWindow(name)) full.push_back(EnumText(name));
        }
        // While something loads, pops up or talks, or while the game is paused, a battle may be
        // without its hero.
        const bool runs = Fights() && GameManager::Instance->gamestate == GameState::GameRun;
        if (runs && !PlayerManager::curPlayer) Found("a battle runs without a hero");
        if (full.Count() > 1) Found("full panels lie over each other: " + Join(full, ", "));
        // Any look with a full panel, a battle or a loading screen starts the count again, so
        // short gaps between two panels go by.
        emptyLooks_ =
            full.empty() && !UIGameManager::isInGame() && !AutoPlayer::IsLoading() ? emptyLooks_ + 1 : 0;
        if (emptyLooks_ == kLongestEmptiness) Found("the screen stays empty in " + World::SceneName());
    }

    /// The play goes on, and each finding is told once.
    void Found(const std::string& what, const std::string& more = "") {
        // The title alone decides whether a finding is new, so whatever varies belongs in `more`.
        if (!found_.insert(what).second) return;
        ADD_FAILURE() << what << "\n"
                      << more << "\nSeed " << PartNumber("SEED") << ", after\n"
                      << notes_.LastActions();
    }

    Notes notes_;
    // Optional because its seed is known only in Begin, which must run before anything else uses
    // it.
    std::optional<RandomHand> hand_;
    int nextWayHome_ = 0, emptyLooks_ = 0;
    std::set<PanelName> reached_;
    std::set<std::string> found_;
};

// Disabled, so a usual run passes it by; Monkey::Play starts it under just this name, with the
// numbers it needs.
TEST_F(MonkeySitting, DISABLED_Plays) { Play(); }

// Plays nothing itself. It starts one sitting after another, each in its own process, so that a
// crash ends only the sitting and can still be reported with the last actions.
class Monkey : public GameTest, public testing::WithParamInterface<Walk> {
protected:
    void Play() {
        const int seed = Asked("MONKEY_SEED", GetParam().seed),
                  actions = Asked("MONKEY_ACTIONS", GetParam().actions);
        const Notes notes{std::getenv("MONKEY_KEEP") ? std::getenv("MONKEY_KEEP") : data};
        Files::MakeFolder(notes.folder);
        // The seed also decides the first day: guard duty goes by the week, events by the month.
        notes.Write("clock", DateTimeText(DateTime(2025, 3, 1 + seed * 11 % 28, 9)));
        // This hand never moves: it only recalls what the sittings have written, to count their
        // actions and controls.
        RandomHand hand(0);
        const bool corners = GetParam().start == Start::Corners;
        // The corners have one sitting for each entrance; the other walks go on until the actions
        // are done, however many sittings that takes.
        for (int sitting = 0; corners ? sitting < Entrances().Count() : hand.Actions() < actions; sitting++) {
            const int before = hand.Actions();
            // A corner has a folder of its own and so a new player. The other sittings share one,
            // where each finds what the last has saved.
            const std::string player = notes.folder + "/player" + (corners ? NumberText(sitting) : "");
            // A sitting with findings fails the test but doesn't end the walk.
            EXPECT_TRUE(RunPart("MonkeySitting.DISABLED_Plays", player,
                                {{"START", static_cast<int>(GetParam().start)},
                                 {"SEED", seed},
                                 {"SITTING", sitting},
                                 {"ACTIONS", actions}}));
            hand.Recall(notes.Read("hand"));
            // A sitting that wrote no new memory has crashed. Stopping here also keeps the loop
            // from going on forever, as its count would no longer grow.
            ASSERT_GT(hand.Actions(), before) << "it crashed with seed " << seed << " after\n"
                                              << notes.LastActions();
        }
        constexpr int kActionsForANewControl = 50;
        // A walk of 400 actions must have pressed more than 8 different controls; otherwise it was
        // stuck somewhere and its silence proves little.
        EXPECT_GT(hand.ControlsPressed(), hand.Actions() / kActionsForANewControl) << "the hand got nowhere";
        std::printf("seed %d: %d actions, %d different controls, %s\n", seed, hand.Actions(),
                    hand.ControlsPressed(), PanelsReached(notes.Lines("panels")).c_str());
    }

    static std::string PanelsReached(const List<std::string>& reached) {
        List<std::string> missed;
        int all = 0;
        for (auto& [name, value] : EnumNames::Of(typeid(PanelName)).List()) {
            // Names without a template can't be opened, so they don't count among the panels to
            // reach.
            if (!Assets::HasTemplate(name)) continue;
            all++;
            if (!reached.Contains(name)) missed.push_back(name);
        }
        return NumberText(all - missed.Count()) + " of " + NumberText(all) + " panels" +
               (std::getenv("MONKEY_PANELS") ? "\nnot reached: " + Join(missed, " ") : "");
    }
};

// Nothing is added to Monkey; the names of their own let each of these suites be picked and given
// other walks.
class LongMonkey : public Monkey {};
class LongCornerMonkey : public Monkey {};
class LongCheckedMonkey : public Monkey {};

TEST_P(Monkey, BreaksNothing) { Play(); }
TEST_P(LongMonkey, BreaksNothing) { Play(); }
TEST_P(LongCornerMonkey, BreaksNothing) { Play(); }
TEST_P(LongCheckedMonkey, BreaksNothing) { Play(); }

/// Each kind of player in turn.
auto Walks(int firstSeed, int count, int actions) {
    std::vector<Walk> walks;
    // The remainder gives New, Middling and Rich by turns and never Corners, which has a walk of
    // its own.
    for (int i = 0; i < count; i++) walks.push_back({static_cast<Start>(i % 3), firstSeed + i, actions});
    return testing::ValuesIn(walks);
}

std::string NameOf(const testing::TestParamInfo<Walk>& walk) {
    // In the order of Start, whose value is the index. The seed makes the names unique, as in
    // "Middling11".
    static constexpr Array kNames{"New", "Middling", "Rich", "Corners"};
    return kNames[static_cast<int>(walk.param.start)] + NumberText(walk.param.seed);
}

INSTANTIATE_TEST_SUITE_P(, Monkey, Walks(1, 3, 400), NameOf);
// With 2500 actions and some overtime in a sitting, such a walk takes about six, enough for each
// of the six spans between two sittings.
INSTANTIATE_TEST_SUITE_P(, LongMonkey, Walks(10, 12, 15'000), NameOf);
// The 0 is never reached as a limit, since PlayInACorner doesn't ask for it.
INSTANTIATE_TEST_SUITE_P(, LongCornerMonkey, testing::Values(Walk{Start::Corners, 50, 0}), NameOf);
INSTANTIATE_TEST_SUITE_P(, LongCheckedMonkey, Walks(31, 9, 5'000), NameOf);

}  // namespace
