// The real program is killed while it is played, again and again on one data folder. See program/Witness.cpp.
#include <chrono>
#include <csignal>
#include <filesystem>
#include <future>
#include <random>
#include <thread>

#include "data/base/JsonValue.h"
#include "engine/storage/Files.h"
#include "items/AllItems.h"
#include "recharge/Offers.h"
#include "trials/Holdings.h"
#include "trials/TrialRun.h"

namespace {

// Compared in Try with Figures::oldestLoss: the newest state that a restart brings back may have
// been out of date for so long at the kill, no longer.
constexpr double kMayBeLost = 2;  ///< seconds
/// Each mail of the trial holds so many of one item that nothing else can pass for it.
constexpr int kMails = 40, kMailItem = IdOf(AllItems::TieCore), kMailCount = 100000;

// A steady clock, as setting the date must not move it. Check subtracts the seconds that the
// program writes in its lines from this time, so both must count from the same clock.
double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
void Sleep(double seconds) { std::this_thread::sleep_for(std::chrono::duration<double>(seconds)); }

/// By the price of what the daily flows buy.
Counts GoodsFor(int cents) {
    // A price of 99 stands for 96 diamonds, one of 100 or more for the growth pack. Check expects
    // exactly these goods when an order is delivered after a restart.
    if (cents < 100) return {{ItemKey(IdOf(AllItems::Diamond)), 96}};
    Counts goods;
    for (const GoodsInfo& good : Offers::GrowthPack().goods) goods[ItemKey(good.Id())] = good.Num;
    return goods;
}

// The tally of one series. Purchases and mails are the totals that the latest start reported, not
// sums over its lives. Any text in wrong ends the series early.
struct Figures {
    int kills = 0, checked = 0, purchases = 0, lateOrders = 0, mails = 0;
    double oldestLoss = 0;  ///< seconds
    std::string wrong;
};

/// One player's lives.
class Series {
public:
    Series(std::string folder, unsigned seed) : folder_(std::move(folder)), chance_(seed) {}

    // The mail must lie in the books before the first life reads them. A kill is judged only by
    // the start that follows it, so one more life comes after the last kill, just to be compared.
    Figures Run(int kills) {
        PostMail();
        for (; figures_.kills < kills && figures_.wrong.empty(); figures_.kills++) Live(false);
        Live(true);
        for (const std::string& folder : {folder_, folder_ + "/phone"})
            for (const std::string& file : Files::List(folder, "*.damaged"))
                figures_.wrong += "a kill has left a broken file: " + file + "\n";
        return figures_;
    }

private:
    // What the player owned from one moment until the since of the next state.
    struct State {
        double since;
        Counts owns;
        int paid;  ///< purchases of all lives
    };

    std::string BooksFile() const { return folder_ + "/phone/state.json"; }
    JsonValue Books() const {
        std::string text;
        Files::Read(BooksFile(), text);
        return JsonValue::Parse(text);
    }

    void PostMail() {
        // What the store's books already hold is kept, and only the mailbox is replaced. Without
        // readable books it begins with an empty object.
        JsonValue mailbox = JsonValue::Object(), books = Books();
        const std::string goods =
            R"({"data":["1_)" + NumberText(kMailItem) + "_" + NumberText(kMailCount) + "\"]}";
        for (int i = 0; i < kMails; i++) {
            const std::string id = "trial" + NumberText(i);
            mailbox.Set(id, JsonValue::Object({{"id", id},
                                               {"title", "Trial_9999"},
                                               {"content", ""},
                                               {"icon", ""},
                                               {"type", "2"},
                                               {"value", goods}}));
        }
        Files::MakeFolder(folder_ + "/phone");
        Files::Write(BooksFile(),
                     (books.IsObject() ? books : JsonValue::Object()).Set("mailbox", mailbox).ToString());
    }

    double Between(double least, double most) { return std::uniform_real_distribution(least, most)(chance_); }

    static bool Await(Process& game, const char* word, double seconds) {
        // All that was said so far is searched, so a word that came before the call counts at
        // once. A game that has ended ends the wait too.
        for (const double end = Now() + seconds; Now() < end && game.IsRunning(); Sleep(0.004))
            if (game.Out().find(word) != std::string::npos) return true;
        return false;
    }

    /// One life in ten ends while it starts, four right at a purchase or a claim, the others at any moment.
    void Live(bool last) {
        constexpr double kStartSeconds = 120;
        Process game({BuildFolder() + "/lumaron_played", "--data", folder_, "--speed", "10"},
                     {{"SDL_VIDEODRIVER", "offscreen"}, {"SDL_AUDIODRIVER", "dummy"}});
        const unsigned lot = chance_() % 10;
        // A death during the start needs an earlier life to compare with, so the first life always
        // waits for its start line, and so does the last.
        if (lot == 0 && !last && !states_.empty()) {
            Sleep(Between(0, 1));
        } else if (!Await(game, "start ", kStartSeconds)) {
            figures_.wrong += "it does not start again\n" + game.Errors();
        } else if (!last) {
            // Lots 5 to 9 die at any moment within six seconds. The lower ones wait for a risk
            // line and die within 0.06 seconds of it, or at once if none comes in six seconds.
            Sleep(lot > 4 ? Between(0, 6) : Await(game, "risk ", 6) ? Between(0, 0.06) : 0);
        }
        if (!game.IsRunning()) figures_.wrong += "it ended by itself\n" + game.Errors();
        // Asked before the kill, since afterwards nobody could tell a crash from it.
        const double killed = Now();
        // SIGKILL cannot be caught, so the game has no chance to save anything on its way out.
        game.Stop(SIGKILL);
        Read(game.Out(), game.Errors(), killed);
    }

    void Read(const std::string& told, const std::string& errors, double killed) {
        bool started = false;
        // The kill may cut the last line short, so whatever follows the last line break is
        // dropped.
        for (const std::string& line : Split(told.substr(0, told.rfind('\n') + 1), '\n')) {
            const List<std::string> words = Split(line, ' ');
            if (words.Count() < 3) continue;
            Counts owns = FromLine(line.substr(words[0].size() + words[1].size() + 2));
            const int heard = static_cast<int>(owns["paid"]);
            owns.erase("paid");
            if (words[0] == "trouble") figures_.wrong += line + "\n" + errors;
            if (words[0] == "plays") lastFlow_ = words[2];
            if (words[0] == "start") {
                // Check needs the states of the life before, so it comes before they are replaced.
                // It also takes the store's own numbers out of owns and sets the purchases that
                // the new state is stored with.
                Check(owns);
                states_ = {{std::stod(words[1]), owns, figures_.purchases}};
                started = true;
            }
            if (words[0] == "owns")
                states_.push_back({std::stod(words[1]), owns, figures_.purchases + heard});
        }
        // A life that died before its start line leaves the states and the time of the kill as
        // they were, and the next start is still measured against the last life that had one.
        if (started) killed_ = killed;
    }

    /// What a life starts with must be what the one before had in its last seconds, and what was paid for
    /// since.
    void Check(Counts& owns) {
        // A start line must name all three. They are taken out so that only goods are left to
        // compare.
        const auto take = [&](const char* name) { return static_cast<int>(owns.extract(name).mapped()); };
        const int payments = take("payments"), cents = take("last cents"), mails = take("mails claimed");
        figures_.purchases = payments;
        figures_.mails = mails;
        const int64_t mailGoods = owns.contains(ItemKey(kMailItem)) ? owns.at(ItemKey(kMailItem)) : 0;
        // The division forgives a few of the item from elsewhere: 300020 of them still mean three
        // mails. With two claimed, that would be one too many.
        if (mailGoods / kMailCount != mails)
            figures_.wrong +=
                NumberText(mails) + " mails are gone, and " + NumberText(mailGoods) + " goods came\n";
        if (states_.empty()) return;
        figures_.checked++;
        if (payments < states_.back().paid) figures_.wrong += "the store has forgotten a payment\n";
        double lostSince = killed_;
        // From the newest state back to the first that fits. Its loss counts from when the next
        // state replaced it: with states at 10, 14 and 15 and a kill at 16, finding that of 10
        // gives 16 - 14 = 2 seconds. If the newest fits, nothing was lost.
        for (auto state = states_.rbegin(); state != states_.rend(); lostSince = state++->since) {
            const int late = payments - state->paid;
            // At most one order may have been open. With 3 paid then and 4 now, the difference
            // must be just the goods of the last price; with none open, there must be no
            // difference.
            if (late > 1 || Change(state->owns, owns) != (late ? GoodsFor(cents) : Counts())) continue;
            figures_.lateOrders += late;
            figures_.oldestLoss = std::max(figures_.oldestLoss, killed_ - lostSince);
            return;
        }
        figures_.wrong += "it starts with what it never had: " + ToLine(Change(states_.back().owns, owns)) +
                          " after " + NumberText(payments - states_.back().paid) + " open orders, in " +
                          lastFlow_ + "\n";
    }

    std::string folder_, lastFlow_;
    std::mt19937 chance_;
    List<State> states_;  ///< of the last life that got to the title screen
    double killed_ = 0;
    Figures figures_;
};

class Kills : public TrialRun {
protected:
    /// The series run side by side: most of a life is waiting. Gives the sum of their counts.
    Figures Try(int series, int kills) {
        const std::string player = MakePlayer(false);
        std::vector<std::future<Figures>> running;
        for (int i = 0; i < series; i++) {
            const std::string folder = data + "/series" + NumberText(i);
            // Each game writes to its folder, so series that run at once need one each.
            CopyPlayer(player, folder);
            running.push_back(std::async(std::launch::async,
                                         [=] { return Series(folder, std::random_device()()).Run(kills); }));
        }
        Figures all;
        for (auto& one : running) {
            const Figures figures = one.get();
            EXPECT_TRUE(figures.wrong.empty()) << figures.wrong;
            EXPECT_LE(figures.oldestLoss, kMayBeLost);
            // Losses and errors are judged for each series above, so only these counts are summed.
            all.checked += figures.checked, all.purchases += figures.purchases, all.mails += figures.mails;
            std::printf(
                "%d kills, %d saves compared; %d purchases, %d of them delivered late; %d mails; lost at "
                "most %.2f s\n",
                figures.kills, figures.checked, figures.purchases, figures.lateOrders, figures.mails,
                figures.oldestLoss);
        }
        return all;
    }
};

// The first life has nothing to be compared with, the second is compared with it: one check.
TEST_F(Kills, TheProgramStartsAgainWithWhatItHad) { EXPECT_EQ(Try(1, 1).checked, 1); }

struct LongKills : Kills, testing::WithParamInterface<int> {};
TEST_P(LongKills, NothingOldOrPaidForIsLost) {
    // A flow that finds its way barred is only given up: without these, all could hold for want of play.
    const Figures all = Try(4, 25);
    // Four series of 25 kills give 100 checks at most. About one life in ten dies while starting
    // and gives none, so some 90 are likely, and 70 leaves room for chance.
    EXPECT_GT(all.checked, 70);
    EXPECT_GT(all.purchases, 5);
    EXPECT_GT(all.mails, 2);
}
// The five shares play the same trial; only chance sets them apart.
INSTANTIATE_TEST_SUITE_P(, LongKills, testing::Range(0, 5), ShareName);

}  // namespace
