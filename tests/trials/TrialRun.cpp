/*
 * Starts parts of the test program as processes of their own on a player's folder, and plays the
 * game by steps inside such a part. A trial makes one player, copies the folder with its cloud for
 * a case and calls Attempt, which returns text only if the process failed. Inside a part, SetUp
 * listens to the log before the game is set up, Play and Idle advance the world frame by frame,
 * and Failures hands out the lines gathered. The part at the end of the file plays the wanted
 * player into being and then quits.
 */
#include "trials/TrialRun.h"

#include <filesystem>

#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/Players.h"

namespace fs = std::filesystem;

// Shared by the whole process, as the log's listener fills it and Failures reads it. Being a set,
// it keeps a repeated line once.
static std::set<std::string> failures;

void TrialRun::SetUp() {
    Log::Listen([seen = Log::Failures()](LogLevel, std::string_view line) mutable {
        // A line is kept only if the log's count of failures has risen since the listener's last
        // call. The exchange moves `seen` on at every line, so an old failure is not counted again
        // for a harmless line.
        if (std::exchange(seen, Log::Failures()) < Log::Failures()) failures.emplace(line);
    });
    GameRun::SetUp();
    local->decide = nullptr;  // the hand answers the phone's questions
    Log::Print(LogLevel::Error);
}

std::string TrialRun::MakePlayer(bool played) {
    const std::string folder = data + "/player";
    fs::create_directories(folder);
    const std::string trouble = Attempt("TrialRun.DISABLED_MakesAPlayer", folder, {{"PLAYED", played}});
    EXPECT_TRUE(trouble.empty()) << trouble;
    return folder;
}

void TrialRun::CopyPlayer(const std::string& from, const std::string& to) {
    for (const char* ending : {"", "-cloud"}) {
        // The target goes even if the source has no such folder. Otherwise the cloud of an earlier
        // case would survive beside a player who has none.
        fs::remove_all(to + ending);
        if (fs::exists(from + ending)) fs::copy(from + ending, to + ending, fs::copy_options::recursive);
    }
}

std::string TrialRun::Attempt(const std::string& part, const std::string& folder,
                              std::vector<Variable> variables) {
    Process process = StartPart(part, folder, std::move(variables));
    const int code = process.Wait();
    if (code == 0) return "";
    constexpr size_t kLastWords = 3000;
    // The error stream is added only for a killed process or one that wrote nothing else, and only
    // its first 3000 characters.
    const std::string errors = code == Process::kKilled || process.Out().empty() ? process.Errors() : "";
    return "code " + NumberText(code) + "\n" + process.Out() + errors.substr(0, kLastWords);
}

std::string TrialRun::Play(const Steps& steps) {
    Hand hand;
    hand.Begin(steps);
    while (!World::QuitAsked() && hand.Move()) Idle(kFrame);
    return hand.Trouble();
}

void TrialRun::Idle(float seconds) {
    // Whole frames only: 1 s makes 20 frames of 0.05 s, while 0.02 s rounds to none.
    for (int frame = RoundToInt(seconds / kFrame); frame > 0; frame--) {
        World::Frame(kFrame);
        afterFrame();
    }
}

std::string TrialRun::Failures() const {
    return Join(List<std::string>(failures.begin(), failures.end()), "\n");
}

TEST_F(TrialRun, DISABLED_MakesAPlayer) {
    if (std::getenv("DATE")) {
        DateTime now;
        ASSERT_TRUE(ParseDateTime(PartText("DATE"), now));
        Time::SetDate(now);
        TimeDataManager::ServerTime = now;
    }
    ToHub();
    constexpr int kStage = 31, kVip = 3;  // a guild, auto battle and uploads are open
    Players::ComeHalfWay();
    PlayerDataManager::Instance()->setCurrentMaxLevel(kStage);
    VipTowerSys::ForceVipLevel(kVip);
    ItemsManager::AddItems(AllItems::Diamond, 20000);
    // Stages 1 to 30 get their three stars; stage 31, the highest one reached, gets none here.
    for (int stage = 1; stage < kStage; stage++)
        PlayerDataManager::Instance()->setLevelStar(NumberText(stage), 3, TOLLGATE_MODE::Normal);
    for (auto& hero : UIGameManager::Instance()->ToPlayRole) {
        hero->Quality = HeroData::kTopQuality;
        RoleDataManager::Instance()->LevelUpTo(hero, hero->MaxLevel());
    }
    for (const char* taught : {"firsearchUnion", "firstenterunion"}) MPlayerPrefs::SetInt(taught, 1);
    UIManagerBase::Instances->HidePanel(PanelName::MainPanel);
    UIManagerBase::Instances->OpenPanel(PanelName::MainPanel, true, true);
    ASSERT_EQ(Play({"home"}), "");
    List<Flow> flows = DailyFlows();
    for (const char* name : {"Upload", "Rename", "Video", "Ranks", "Duel", "TeamFight", "Chat", "GuildGifts"})
        flows.push_back(OnlineFlow(name));
    flows.insert(flows.end(), Visits().begin(), Visits().end());
    if (!PartNumber("PLAYED")) flows.clear();
    for (const Flow& flow : flows) {
        EXPECT_EQ(Play(flow.steps), "") << flow.name;
        // A flow that fails is noted and the next one is still tried. Without the way home the
        // part stops, since each flow starts from there.
        ASSERT_EQ(Play({"home"}), "") << flow.name;
    }
    EXPECT_EQ(Failures(), "");
    MPlayerPrefs::DeleteKey("ServerId");  // the next start asks for it
    World::ReportQuit();
}
