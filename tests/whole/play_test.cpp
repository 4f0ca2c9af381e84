// The whole game, played from an empty data folder to its last stage: docs/playthrough.md.
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "devtools/AutoPlayer.h"
#include "engine/storage/Files.h"
#include "heroes/rows/HeroData.h"
#include "items/ItemsManager.h"
#include "save/PlayerDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Settings.h"
#include "support/DrawnTexts.h"
#include "support/GameRun.h"
#include "support/Processes.h"
#include "whole/Diary.h"
#include "whole/Errand.h"
#include "whole/FirstTries.h"
#include "whole/Growth.h"
#include "whole/Hands.h"
#include "whole/Story.h"

namespace {

// Plays the game day by day, with a new program for each day. LongPlay prepares a player's folder
// with a Diary in it, starts Play's OneDay on that folder through RunPart, and reads the diary
// again afterwards. Play raises the day, goes through errands, growth and story in a fixed order,
// checks the result and writes the diary back. The folder is what one day hands to the next, so a
// day counts only once its diary is written. PLAY_ variables in the environment resume, shorten or
// narrow a run.
constexpr int kFirstDayToWin = 7, kLastDay = 30;
constexpr float kSecondsForChapterOne = 3600;

// A variable that is not set reads as empty, and the callers take empty as "not asked for". A
// std::string must not be built from the null that getenv gives then.
std::string Option(const char* name) { return std::getenv(name) ? std::getenv(name) : ""; }

/// With the cloud's folder, which lies beside it.
void CopyPlayer(const std::string& from, const std::string& to) {
    namespace fs = std::filesystem;
    for (std::string suffix : {"", "-cloud"}) {
        // The target is emptied first, so nothing of an older copy mixes with the new one. Where
        // the source has no cloud folder, the target gets an empty one.
        fs::remove_all(to + suffix);
        fs::create_directories(to + suffix);
        if (fs::exists(from + suffix)) fs::copy(from + suffix, to + suffix, fs::copy_options::recursive);
    }
}

List<std::string> GoalsLeft(const Diary& diary) {
    // These goals come from growth and story and not from the errands' own lists, which are added
    // below. One count in the whole run is enough to strike a goal off.
    List<std::string> left{"summons",      "heroes called",  "stars",           "chip meals",
                           "skill levels", "strengthenings", "zecter meals",    "crystal meals",
                           "card stars",   "honour goods",   "elite stages won"};
    if (diary.pays) left.push_back("breakthroughs");  // the others end the story before a hero has level 60
    std::erase_if(left, [&](auto& goal) { return diary.Count(goal) > 0; });
    for (const Errand* errand : Errand::All())
        for (auto& goals : {errand->goals, diary.pays ? errand->paidGoals : List<std::string>{}})
            for (auto& goal : goals)
                if (diary.Count(goal) == 0) left.push_back(goal);
    return left;
}

// ---- One day, in a program of its own

class Play : public GameRun {
protected:
    void PlayDay() {
        // A reference to the shared diary, so what the steps count through Diary::Today() is in
        // the one written at the end.
        Diary& diary = Diary::Today() = Diary::Read(data);
        // Raised before StartGame, which makes the random seed from it.
        diary.day++;
        StartGame(diary);
        if (diary.day == 1) Do("chapter 1", PlayChapterOne);
        // The power was noted at the end of the day before. Without one there is nothing to
        // compare.
        if (diary.power > 0) Do("restart", ExpectTheTeamAsItWas);
        DoErrands(Errand::Morning);
        Do("growth", growth::GrowTeam);
        Do("story", story::PushOn);
        DoErrands(Errand::Outing);
        Do("replays", story::Replay);
        DoErrands(Errand::Evening);
        // A second round, since replays and errands have come after the first, and before the last
        // try at the story.
        Do("growth", growth::GrowTeam);
        Do("a last try", story::TryAgain);

        // Progress is one more than the last stage won, so it passes kStages only when the final
        // one is won. The first such day is kept.
        if (!diary.storyWonOn && hands::Progress() > story::kStages) diary.storyWonOn = diary.day;
        if (!diary.pays) {
            EXPECT_EQ(PlayerDataManager::Instance()->Player.totalPay, 0);
            EXPECT_EQ(Join(asked, ", "), "") << "neither a purchase nor a video";
            for (const Errand* errand : Errand::All())
                for (auto& goal : errand->paidGoals)
                    EXPECT_EQ(diary.Count(goal), 0) << goal << " is not free";
        }
        // Taken after the last step, as the next day's restart check compares with it.
        diary.power = growth::TeamPower();
        PrintDay(diary);
        EXPECT_TRUE(TimeDataManager::IsSameDay(ServerMoment(diary.Evening())))
            << "the day's play has run past midnight";
        // Comes before the last look at Wrong(), so that trouble in closing is caught too.
        World::ReportQuit();
        EXPECT_EQ(Wrong(), "") << "day " << diary.day << ", closing the game";
        for (auto& blemish : DrawnTexts::Blemishes()) ADD_FAILURE() << "day " << diary.day << ": " << blemish;
        // Written last: if the program dies earlier, the diary on disk still shows the old day,
        // and PlayToTheEnd stops there.
        diary.Write(data);
    }

private:
    void StartGame(const Diary& diary) {
        offers = true;
        Settings::Set("signInPopUp", "1");
        Settings::Set("phone.calendar", "1");
        // Each day gets its own repeatable seed: player 2 on day 5 has 2005.
        Random::Seed(1000 * diary.seed + diary.day);
        if (diary.pays) local->decide = nullptr;  // the store asks on the screen
        Time::SetDate(diary.Evening());
        // Watching starts before the title, so the first screens are covered when PlayDay asks for
        // blemishes.
        DrawnTexts::Watch();
        ToTitle();
    }

    /// Which of the three first heroes is chosen: the seeds take turns.
    static int Leader() {
        constexpr int kChoices = 3;
        const std::string wanted = Option("PLAY_HERO");
        // Seeds 1, 2 and 3 give heroes 0, 1 and 2, and seed 4 begins again at 0. PLAY_HERO counts
        // from 1, so "2" means hero 1.
        return wanted.empty() ? (Diary::Today().seed - 1) % kChoices : std::stoi(wanted) - 1;
    }

    static void PlayChapterOne() {
        const std::string leader = "SelectDefaultRole/Hero" + NumberText(Leader());
        bool lost = false;
        // Besides telling when to stop, this does work on each call: it keeps first tries, picks
        // the leader when asked, and remembers a defeat whose panel will be gone by the end.
        auto won = [&] {
            first_tries::Keep();
            if (hands::Shown(PanelName::SelectDefaultRole)) hands::Tap(leader);
            lost = lost || hands::Shown(PanelName::NormalFailPanel);
            return hands::Progress() > story::kStagesPerChapter && AutoPlayer::Sees("MainPanel");
        };
        std::string trouble = AutoPlayer::PlayUntil(won, kSecondsForChapterOne);
        if (!trouble.empty()) throw hands::Stuck(trouble);
        EXPECT_FALSE(lost) << "no stage of the first chapter is too hard";
    }

    static void ExpectTheTeamAsItWas() {
        // A team noted at 12000 may come back as anything from 11997 to 12003.
        constexpr int kRounding = 3;  // stats that were summed step by step differ in their last digits
        EXPECT_NEAR(growth::TeamPower(), Diary::Today().power, kRounding) << "day " << hands::Day();
    }

    void DoErrands(Errand::Time time) {
        for (const Errand* errand : Errand::All())
            if (errand->time == time) Do(errand->name, errand->play);
    }

    // Runs one step between two visits to the town. An exception becomes a failure with a picture,
    // and the day goes on with the next step.
    void Do(const std::string& name, void (*play)()) {
        std::string only = Option("PLAY_ONLY");
        // PLAY_ONLY is a list such as "story,growth". Whole names are compared, and a name used
        // twice in the day runs both times.
        if (!only.empty() && !List<std::string>(Split(only, ',')).Contains(name)) return;
        std::string when = "day " + NumberText(hands::Day()) + ", " + name;
        // std::clock counts the processor's time, so time spent merely waiting hardly shows.
        std::clock_t began = std::clock();
        try {
            // Chapter 1 begins at the title, before there is a town to go to.
            if (play != PlayChapterOne) hands::ToTown();
            play();
            hands::ToTown();
        } catch (const std::exception& trouble) {
            ADD_FAILURE() << when << ": " << trouble.what() << "\n" << Shot("stuck-" + name);
        }
        EXPECT_EQ(Wrong(), "") << when;
        // Cleared so that the next step is not blamed for this one's log.
        ClearLog();
        hands::Tell(name + " took " +
                    FixedText(static_cast<double>(std::clock() - began) / CLOCKS_PER_SEC, 1) + " s");
    }

    static void PrintDay(const Diary& diary) {
        const PlayerData& player = PlayerDataManager::Instance()->Player;
        std::string team;
        // A hero of level 24 with 3 stars reads "24/3*". Empty places are left out.
        for (auto& hero : UIGameManager::Instance()->ToPlayRole)
            if (hero) team += " " + NumberText(hero->Level) + "/" + NumberText(hero->Quality) + "*";
        std::printf(
            "day %2d  stage %2d  elite %2d  level %2d  power %6d  heroes%s  gold %d  diamonds %d  won %d  "
            "lost %d\n",
            diary.day, hands::Progress() - 1, hands::Progress(true) - 1, player.Level, growth::TeamPower(),
            team.c_str(), ItemsManager::GetItems(AllItems::Gold), ItemsManager::GetItems(AllItems::Diamond),
            diary.Count("battles won"), diary.Count("battles lost"));
        // Output to a pipe or file is buffered, and the line would otherwise appear late.
        std::fflush(stdout);
    }
};

TEST_F(Play, TheFirstDayWinsTheFirstChapterAndNotTheWholeStory) {
    PlayDay();
    EXPECT_GT(hands::Progress(), story::kStagesPerChapter);
    EXPECT_LT(hands::Progress(), story::kStages / 2);
}

/// The festival's gifts, on days 1 to 14 of a month, are worth a star or two.
TEST_F(Play, TheFirstDayAfterTheFestivalWinsMostOfTheSecondChapter) {
    Diary diary;
    diary.seed = 8;
    // The date follows from the diary, so this guards the choice of seed 8. The diary must be
    // written before PlayDay, which reads it from the folder.
    ASSERT_GT(diary.Evening().Day(), 14);
    diary.Write(data);
    PlayDay();
    // At least six stages of the second chapter are won, as progress is one ahead of the last win.
    EXPECT_GT(hands::Progress(), story::kStagesPerChapter + 6);
}

TEST_F(Play, DISABLED_OneDay) {
    ASSERT_TRUE(IsPart()) << "it is a part of LongPlay";
    PlayDay();
}

// ---- The run

class LongPlay : public GameTest {
protected:
    /// Day after day until the story is won and every errand has reached its goals.
    Diary PlayToTheEnd(int seed, bool pays) {
        std::string folder = data + "/player", from = Option("PLAY_FROM"), keep = Option("PLAY_KEEP");
        Files::MakeFolder(folder);
        if (!from.empty()) CopyPlayer(from, folder);
        Diary diary = Diary::Read(folder);
        // Seed and paying are set anew even for a player copied from PLAY_FROM, who keeps the day
        // and tally.
        diary.seed = seed;
        diary.pays = pays;
        diary.Write(folder);

        std::string days = Option("PLAY_DAYS");
        // PLAY_DAYS counts from the day reached: a diary at day 6 with "4" ends at day 10. Such a
        // run does not stop early when all is won.
        int lastDay = days.empty() ? kLastDay : diary.day + std::stoi(days);
        while (diary.day < lastDay && (!days.empty() || !diary.storyWonOn || !GoalsLeft(diary).empty())) {
            int day = diary.day + 1;
            EXPECT_TRUE(RunPart("Play.DISABLED_OneDay", folder)) << "day " << day;
            diary = Diary::Read(folder);
            // The day was not finished, and trying again would only repeat it.
            if (diary.day != day) break;
            if (!keep.empty()) CopyPlayer(folder, keep + "/day" + NumberText(day));
        }
        for (auto& [what, times] : diary.tally) std::printf("%s: %d; ", what.c_str(), times);
        std::printf("\n");
        // A run cut short by PLAY_DAYS is not judged by the story or the goals.
        if (!days.empty()) return diary;
        EXPECT_NE(diary.storyWonOn, 0) << "the story is not won";
        std::printf("the story was won on day %d\n", diary.storyWonOn);
        EXPECT_EQ(Join(GoalsLeft(diary), ", "), "") << "were never played";
        if (!pays) {
            EXPECT_GE(diary.storyWonOn, kFirstDayToWin);
        }
        return diary;
    }
};

TEST_F(LongPlay, Seed1) { PlayToTheEnd(1, false); }
TEST_F(LongPlay, Seed2) { PlayToTheEnd(2, false); }
TEST_F(LongPlay, Seed3) { PlayToTheEnd(3, false); }
TEST_F(LongPlay, Paying) { PlayToTheEnd(4, true); }

/// The trial Closed (docs/trials.md): at every change a restart must find what was held.
TEST_F(LongPlay, ClosedAtEveryChange) {
    // Set before the run, which reads PLAY_DAYS at its start.
    for (auto [name, value] : {std::pair{"WATCHED", "1"}, {"PLAY_DAYS", "4"}}) setenv(name, value, true);
    PlayToTheEnd(4, true);
}

}  // namespace
