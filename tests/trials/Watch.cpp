// Any part that is given the variable WATCHED plays under this watch: whenever what the game holds of the
// player has changed, the player's folder is copied as a closing game would leave it, and a new process reads
// it. Both must hold the same. No progress may fall, and nothing may be paid for that comes later by itself:
// a game that is closed in between would keep the price.
#include <deque>
#include <filesystem>
#include <regex>

#include "engine/platform/Input.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "items/AllItems.h"
#include "local/LocalBooks.h"
#include "shell/GameManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"
#include "support/Processes.h"
#include "trials/Held.h"

namespace fs = std::filesystem;

namespace {

constexpr double kSecondsBetweenLooks = 0.25;
constexpr size_t kReaders = 2;  ///< at once

// A missing key reads as "nothing", so that a value which appears or vanishes counts as a change
// like any other.
std::string At(const State& state, const std::string& key) {
    const auto found = state.find(key);
    return found == state.end() ? "nothing" : found->second;
}
bool Matches(const std::string& key, const std::regex& kind) { return std::regex_match(key, kind); }

// NotePress runs before a frame and Look at its end. When the held state has changed, Look weighs
// it against the last one and starts a reader on a copy of the folder. Readers work beside the
// game, and Compare takes in the oldest one when there are too many or when Finish empties the
// queue. So a finding can be reported long after the moment it belongs to.
class Watch {
public:
    explicit Watch(std::string folder) : folder_(std::move(folder)) {}

    void NotePress() {
        if (!Input::PointerPressed(0)) return;
        const Ref<Object> there = ScreenObjectAt(Input::Pointer(0));
        press_ = there ? ScreenDriver::PathOf(*there) : "the scene";
        // A price is matched only with goods that follow without another press. After a new press,
        // goods may come from what the player does now.
        debt_.clear();
    }

    void Look() {
        // States are taken only when server time is known, at most four times a second, and
        // neither around midnight nor at the title.
        if (!TimeDataManager::isServerTime || Time::RealNow() < looked_ + kSecondsBetweenLooks ||
            NearMidnight() || IsAtTheTitle())
            return;
        looked_ = Time::RealNow();
        State held = Held(false);
        if (held == last_) return;
        // The first state has nothing to be weighed against, yet it gets a reader as well.
        if (!last_.empty()) Weigh(last_, held);
        last_ = held;
        StartReader(std::move(held));
    }

    void Finish() {
        while (!readings_.empty()) Compare();
        std::printf("%d restarts\n", restarts_);
        EXPECT_EQ(restarts_ > 0, !last_.empty()) << "only a game that ends at the title is never looked at";
    }

private:
    struct Reading {
        std::unique_ptr<Process> process;
        std::string folder, where;
        State held;
    };

    /// There tests hand out what their player owns, behind the back of models that have read already.
    static bool IsAtTheTitle() {
        const Ref<UIManagerBase> panels = UIManagerBase::Instances;
        return !panels || panels->GetCurrentOpenPanel() == PanelName::Cover;
    }
    /// A start begins the new day at once, a running game in its next frame.
    static bool NearMidnight() {
        constexpr double kSecondsOfAStart = 30;
        const DateTime now = TimeDataManager::NowTime().shown;
        // Skips looks while the game's own date lags behind the clock, and in the last 30 seconds
        // of a day. At 23:59:40 only 20 seconds are left, so a reader might come up on the next
        // day.
        return !TimeDataManager::todayDate.starts_with(DateText(now)) ||
               (TimeDataManager::NextMidnight() - now).TotalSeconds() < kSecondsOfAStart;
    }

    std::string Where() const {
        const Ref<UIManagerBase> panels = UIManagerBase::Instances;
        return "after " + press_ + ", in " + (UIGameManager::isInGame() ? "battle, " : "") +
               (panels ? EnumText(panels->GetCurrentOpenPanel()) + "/" + panels->JudgeHavePopUpWindow()
                       : "no panel");
    }

    /// Each kind is told once.
    void Found(const std::string& what, const std::string& key, const std::string& more) {
        // Numbers become "#" before the key is remembered: "hero 3 level" and "hero 12 level" are
        // both "hero # level", and only the first is told.
        if (told_.insert(what + std::regex_replace(key, std::regex("\\d+"), "#")).second)
            ADD_FAILURE() << what << ": " << key << " " << more;
    }

    // Sorts every change between two looks into paid and given. Progress that falls is reported at
    // once, while a price without goods is carried on in `debt_` to the next looks.
    void Weigh(const State& before, const State& after) {
        static const std::regex lasting(
            "hero \\d+ (level|stars)|form \\d+( level)?|player (level|stage|elite stage|VIP|paid)|stars of "
            ".*|building \\d+");
        static const std::regex goods("(item|pack|equipment|zecter|rune|card|gem|fuel)\\b.*");
        static const std::regex growth("hero .*|form .*|building.*|player .*|deed.*|chase.*|summons");
        const std::string energy = "item " + NumberText(IdOf(AllItems::Energy));
        std::string paid, given;
        auto weigh = [&](const std::string& key) {
            const std::string was = At(before, key), is = At(after, key);
            if (was == is) return;
            // Text that doesn't begin with a number counts as 0, so "nothing" -> "5" is a gain of
            // 5 and "5" -> "nothing" a loss of 5.
            const int64_t by = std::atoll(is.c_str()) - std::atoll(was.c_str());
            const std::string change = key + ": " + was + " -> " + is + "; ";
            if (Matches(key, lasting) && by < 0) Found("progress falls", key, change + Where());
            // Energy counts neither as a price nor as goods.
            if (Matches(key, goods) && key != energy)
                (by < 0 ? paid : given) += change;
            else if (Matches(key, growth))
                given += change;
        };
        // Keys of the earlier state come first, then only those that are new, so that no change is
        // counted twice.
        for (auto& [key, value] : before) weigh(key);
        for (auto& [key, value] : after)
            if (!before.contains(key)) weigh(key);
        // Say an item falls from 5 to 3 in one look and a hero's level rises in the next, with no
        // press and no other payment: the earlier debt is reported. Had both come in one look,
        // `paid` would not be empty and all would be well.
        if (!given.empty() && paid.empty() && !debt_.empty())
            Found("a price stands without its goods", press_,
                  "paid " + debt_ + " later came " + given + Where());
        // Anything given settles the debt; otherwise the payments add up.
        debt_ = given.empty() ? debt_ + paid : "";
    }

    void StartReader(State held) {
        // Both must come before the copy, so that what is still waiting to be written lies in the
        // folder when it is copied.
        LocalBooks::Settle();
        Preferences::Flush();
        // The running number gives each reader a folder of its own, such as "-read0" and "-read1",
        // since two may be at work at once.
        const std::string folder = folder_ + "-read" + NumberText(restarts_++);
        for (const char* ending : {"", "-cloud"})
            if (fs::exists(folder_ + ending))
                fs::copy(folder_ + ending, folder + ending, fs::copy_options::recursive);
        while (readings_.size() >= kReaders) Compare();
        // The place is written down now, because the press and the panel will be others by the
        // time the reader is compared. The reader is given the game's date, so that it starts on
        // the same day.
        readings_.push_back({std::unique_ptr<Process>(new Process(
                                 StartPart("ClosedGame.DISABLED_Reads", folder,
                                           {{"WATCHED", ""}, {"DATE", DateTimeText(Time::LocalDate())}}))),
                             folder, Where(), std::move(held)});
    }

    void Compare() {
        const Reading reading = std::move(readings_.front());
        readings_.pop_front();
        const int code = reading.process->Wait();
        std::string text;
        Files::Read(reading.folder + "/held.txt", text);
        State read;
        // Each line is a key, a tab and a value. Only the first tab divides, and lines without one
        // are passed over.
        for (const std::string& line : Split(text, '\n'))
            if (const size_t tab = line.find('\t'); tab != line.npos)
                read[line.substr(0, tab)] = line.substr(tab + 1);
        // Removed before the result is judged, so that the copies don't pile up when a reader
        // fails.
        for (const char* ending : {"", "-cloud"}) fs::remove_all(reading.folder + ending);
        if (code != 0 || read.empty())
            return Found("the game doesn't start", "", reading.process->Out().substr(0, 3000));
        auto compare = [&](const std::string& key) {
            if (const std::string held = At(reading.held, key), now = At(read, key);
                held != now && !ByTheClock(key))
                Found("a restart changes", key, "from " + held + " to " + now + ", " + reading.where);
        };
        // A key that the reader lacks shows up as "nothing". A key that only the reader has counts
        // if the game held others of its kind.
        for (auto& [key, value] : reading.held) compare(key);
        for (auto& [key, value] : read)
            if (!reading.held.contains(key) && HasKindOf(key, reading.held)) compare(key);
    }

    /// What a start itself goes on with.
    static bool ByTheClock(const std::string& key) {
        static const std::regex clock("item 3|value (EnergysTime|enRT|curr|nameAsked)");
        return Matches(key, clock);
    }
    /// Else the game had not needed that model yet. Named values are also written by a start itself.
    static bool HasKindOf(const std::string& key, const State& held) {
        const std::string kind = key.substr(0, key.find(' '));
        if (kind == "value") return false;
        // The map is sorted, so the first key not below the kind tells whether there is one: for
        // "hero 3 level" the search for "hero" may end at "hero 1 level".
        const auto first = held.lower_bound(kind);
        return first != held.end() && first->first.starts_with(kind);
    }

    std::string folder_, press_ = "the start", debt_;
    // One interval back, so that the first look is not put off.
    double looked_ = -kSecondsBetweenLooks;
    int restarts_ = 0;
    State last_;
    std::deque<Reading> readings_;
    std::set<std::string> told_;
};

class Watchman : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        if (!IsPart() || !std::getenv("WATCHED")) return;
        watch_.emplace(PartText(kPartFolder));
        // The callbacks hold `this`, so the listener must live as long as the world calls them.
        World::OnPhase(World::Phase::BeforeFrame, -200, [this] { watch_->NotePress(); });
        World::OnPhase(World::Phase::End, 101, [this] { watch_->Look(); });
    }
    void OnTestEnd(const testing::TestInfo&) override {
        if (watch_) watch_->Finish();
    }
    std::optional<Watch> watch_;
};
// Runs before main, so the listener is in place when the first test starts. The test framework
// takes ownership of it.
const bool stationed = (testing::UnitTest::GetInstance()->listeners().Append(new Watchman), true);

}  // namespace
