// Each answer of the phone, the web services and the chat server in turn goes wrong while a flow asks for it.
#include "local/LocalChatServer.h"
#include "local/LocalService.h"
#include "trials/BadAnswers.h"
#include "trials/TrialRun.h"

namespace {

using Names = std::set<std::string>;

/// What the services can answer, but no screen of the game asks for.
const Names kNobodyAsks{// between the stand-in's own desks
                        "listArenaMail", "listEverybody", "makeChatLine",
                        // operations of the maker's kit that have no caller
                        "commonMethodT", "getAddRankT", "getClipboardStr", "getTotelPriceT",
                        "resetgameArchiveT", "chat.Whisper", "chat.Broadcast",
                        // after an account's login, which the title screen does not offer
                        "getgameArchiveT",
                        // only after a deletion of mail has gone wrong: tests/chat/mail_test.cpp
                        "getAllMailListT"};

struct Case {
    const Flow& flow;
    const Outcome& sound;  ///< of the same flow when nothing goes wrong
    const std::string& answer;
    const Fault& fault;
};

/// Many flows ask for these on the side. They go wrong in the flows that depend on them.
const std::map<std::string, Names> kTriedOnlyIn{{"gameArchiveT", {"Start", "Duel", "TeamFight"}},
                                                {"isVideoReadyT", {"Start", "Video"}},
                                                {"setAllRanksT", {"Code"}},
                                                {"checkHeartT", {"Mail", "OneMail"}},
                                                {"uploadExitGameStaus", {"GuildChat"}},
                                                {"chat.Redirect", {"Chat"}},
                                                {"chat.Login", {"Chat"}},
                                                {"chat.Module", {"Chat"}},
                                                {"chat.WorldLine", {"Chat"}},
                                                {"chat.Exit", {"Chat"}}};

bool IsTriedIn(const Flow& flow, const std::string& answer) {
    return !kTriedOnlyIn.contains(answer) || kTriedOnlyIn.at(answer).contains(flow.name);
}

/// Requests that add something up at the service: the game must not repeat one by itself.
const Names kBookings{"addPvpScoreT",
                      "save3V3ScoreT",
                      "updateAllianceInfo",
                      "modifyAllianceInfo",
                      "uploadLikeSomeoneEvent",
                      "upgradeAlliance",
                      "addAllianceSystemMessage",
                      "notifyGameArchiveFileT",
                      "Buy"};

/// Garbled such that more than the reader of JSON gets to see it.
bool GetsDeep(const std::string& answer, const Fault& fault) {
    return answer.starts_with(kChat) ? fault.Garbles() : fault.lies;
}

// ---- Where a flow does not make up for a fault when it is played again. docs/trials.md says why.

/// The next start of the game does.
bool WaitsForARestart(const Case& c) {
    return c.flow.name == "Start" || (c.answer == "Buy" && c.fault.reaction.copies == 0) ||
           (c.flow.name == "OneMail" && c.answer == "delMailT" && !c.fault.IsCarriedOut()) ||
           (c.answer == "checkHeartT" && c.fault.lies);
}
/// Reports that are sent once, whatever becomes of them.
const Names kNeverRepeated{"setAllRanksT", "notifyGameArchiveFileT", "addAllianceSystemMessage",
                           "updateAllianceInfo"};
/// Only the answer knew the goods.
bool GoodsAreSpent(const Case& c) {
    return (c.answer == "getCDKeyT" && c.fault.GoesUnheard()) || (c.answer == "checkHeartT" && c.fault.lies);
}
/// A duel without a report of success is sent again, as a loss.
bool IsSentAgain(const Case& c) {
    return c.answer == "addPvpScoreT" && !c.fault.lies && (c.fault.Garbles() || !c.fault.IsCarriedOut());
}

// ---- What must hold

/// By how much `counts` are above `most`.
std::string Beyond(const Counts& most, const Counts& counts) {
    Counts over = Change(most, counts);
    std::erase_if(over, [](auto& entry) { return entry.second < 0; });
    return ToLine(over);
}

Counts operator+(Counts sum, const Counts& more) {
    for (auto& [name, count] : more) sum[name] += count;
    return sum;
}

void ExpectNothingTwice(const Case& c, const Outcome& outcome) {
    // A server that names other goods is believed, once.
    Counts most = c.sound.given, mostInAll = c.sound.allGiven;
    KeepLargest(most, outcome.named);
    KeepLargest(mostInAll, outcome.named);
    EXPECT_EQ(Beyond(most, outcome.given), "") << "too much is given";
    EXPECT_EQ(Beyond(mostInAll, outcome.allGiven), "") << "too much is given in both goes";
    EXPECT_EQ(Beyond(c.sound.taken, outcome.taken), "") << "too much is taken";
    EXPECT_EQ(Beyond(c.sound.allTaken, outcome.allTaken), "") << "too much is taken in both goes";
    for (const std::string& request : kBookings) {
        const int again = request == c.answer && IsSentAgain(c);
        EXPECT_LE(CountOf(outcome.firstGo, request), CountOf(c.sound.firstGo, request) + again)
            << request << " is sent twice";
    }
}

/// What the sound first go gives, or all that both give to a player who has paid for both.
Counts GoodsDue(const Case& c, const Outcome& outcome) {
    if (GoodsAreSpent(c)) return {};
    const bool paidInMoney = c.answer == "Buy" && c.fault.IsCarriedOut();
    const bool paidInGoods = !c.sound.allTaken.empty() && outcome.allTaken == c.sound.allTaken;
    return paidInMoney || paidInGoods ? c.sound.allGiven : c.sound.given;
}

/// Goods that are due, and requests of the sound flow that the game has never got through.
std::string Missing(const Case& c, const Outcome& outcome) {
    std::string missing = Beyond(outcome.allGiven, GoodsDue(c, outcome));
    for (auto& [name, count] : c.sound.answered) {
        const bool spoiled = name == c.answer;
        if (outcome.secondGo.contains(name) || (!spoiled && kTriedOnlyIn.contains(name))) continue;
        if (name == "chat.Module" && c.fault.Garbles()) continue;  // who was sent to another one asks no more
        const bool sound = CountOf(outcome.firstGo, name) > (spoiled ? CountOf(outcome.answered, name) : 0);
        const bool done = spoiled && (c.fault.IsCarriedOut() || kNeverRepeated.contains(name));
        if (c.sound.secondGo.contains(name) || !(sound || done)) missing += name + ",";
    }
    return missing;
}

class Answers : public TrialRun {
protected:
    Outcome Sound(const Flow& flow) { return Try(flow, "", "").value(); }

    void Judge(const Case& c) {
        SCOPED_TRACE(c.flow.name + ", " + c.answer + " " + c.fault.name);
        std::optional<Outcome> outcome = Try(c.flow, c.answer, c.fault.name);
        if (!outcome) return;
        const Counts& met = c.fault.reaction.refuse ? outcome->called : outcome->answered;
        EXPECT_TRUE(met.contains(c.answer)) << "the fault never came";
        ExpectNothingTwice(c, *outcome);
        if (WaitsForARestart(c) && !Missing(c, *outcome).empty()) Restart(c, *outcome);
        EXPECT_EQ(Missing(c, *outcome), "");
    }
    void Judge(const std::string& flow, const std::string& answer, const std::string& fault) {
        Judge({OnlineFlow(flow), Sound(OnlineFlow(flow)), answer, FaultNamed(fault)});
    }

    /// How many cases that were.
    int TryAll(const Flow& flow, bool deepOnly) {
        const Outcome sound = Sound(flow);
        int cases = 0;
        for (auto& [answer, count] : sound.answered)
            for (const Fault& fault : Faults())
                if ((!deepOnly || GetsDeep(answer, fault)) && IsTriedIn(flow, answer))
                    Judge({flow, sound, answer, fault}), cases++;
        return cases;
    }

private:
    std::string Folder() const { return data + "/case"; }
    std::optional<Outcome> Try(const Flow& flow, const std::string& answer, const std::string& fault) {
        if (player_.empty()) player_ = MakePlayer(false);
        CopyPlayer(player_, Folder());
        return Run(flow, answer, fault);
    }
    /// Adds what the next run brings. A purchase is not made once more: the start alone has to deliver it.
    void Restart(const Case& c, Outcome& outcome) {
        const Outcome next = Run(c.answer == "Buy" ? OnlineFlow("Start") : c.flow, "", "").value();
        outcome.secondGo = outcome.secondGo + next.answered;
        outcome.allGiven = outcome.allGiven + next.allGiven;
        ExpectNothingTwice(c, outcome);
    }
    std::optional<Outcome> Run(const Flow& flow, const std::string& answer, const std::string& fault) {
        const std::string trouble =
            Attempt("BadAnswers.DISABLED_OneCase", Folder(),
                    {{"FLOW", flow.name}, {"ANSWER", "=" + answer}, {"FAULT", "=" + fault}});
        EXPECT_TRUE(trouble.empty()) << flow.name << ": " << trouble;
        return trouble.empty() ? Outcome::Read(Folder()) : std::nullopt;
    }

    std::string player_;
};

TEST_F(Answers, AStoreThatKeepsSilentHoldsNothingUp) { Judge("Purchase", "Buy", "lost"); }
TEST_F(Answers, NorDoesAVideoOfWhichNobodyHears) { Judge("Video", "isVideoReadyT", "lost"); }

using LongAnswersKnown = Answers;
TEST_F(LongAnswersKnown, SomeFlowAsksForEach) {
    List<std::string> all = LocalService().Requests();
    std::erase_if(all, [](auto& name) { return name.starts_with("RankAPI."); });  // a kit without a caller
    for (auto& [name, value] : EnumNames::Of(typeid(LocalChatServer::Said)).List())
        all.push_back(kChat + name);
    Counts asked;
    for (const Flow& flow : OnlineFlows()) {
        const Outcome sound = Sound(flow);
        for (auto& [answer, count] : sound.answered)
            if (IsTriedIn(flow, answer)) asked[answer]++;
    }
    for (const std::string& name : all)
        EXPECT_NE(asked.contains(name), kNobodyAsks.contains(name))
            << name << ": see Flows.cpp and kNobodyAsks";
    std::printf("The flows ask for %zu kinds of answers\n", asked.size());
}

/// Calls that no call back follows. Those that fetch a value are refused in each flow, the others in one.
using LongCalls = Answers;
TEST_F(LongCalls, EachIsRefusedInTurn) {
    Names tried;
    int cases = 0;
    for (const Flow& flow : OnlineFlows()) {
        const Outcome sound = Sound(flow);
        for (auto& [call, count] : sound.called)
            if (!sound.answered.contains(call) && (tried.insert(call).second || call.starts_with("get")))
                Judge({flow, sound, call, Faults().front()}), cases++;
    }
    std::printf("%zu kinds of calls, refused in %d cases\n", tried.size(), cases);
}

struct LongAnswers : Answers, testing::WithParamInterface<int> {};

TEST_P(LongAnswers, NothingFreezesAndNothingComesTwice) {
    const Flow& flow = OnlineFlows()[GetParam()];
    std::printf("%s: %d bad answers\n", flow.name.c_str(), TryAll(flow, false));
}

/// What reads garbled bytes, once more under the sanitizers.
using LongCheckedAnswers = LongAnswers;
TEST_P(LongCheckedAnswers, GarbledOnesHarmNoMemory) { TryAll(OnlineFlows()[GetParam()], true); }

std::string FlowName(const testing::TestParamInfo<int>& flow) { return OnlineFlows()[flow.param].name; }
INSTANTIATE_TEST_SUITE_P(, LongAnswers, testing::Range(0, OnlineFlows().Count()), FlowName);
INSTANTIATE_TEST_SUITE_P(, LongCheckedAnswers, testing::Range(0, OnlineFlows().Count()), FlowName);

}  // namespace
