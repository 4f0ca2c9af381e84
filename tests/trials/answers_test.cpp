// Each answer of the phone, the web services and the chat server in turn goes wrong while a flow asks for it.
#include "engine/storage/Files.h"
#include "sdk/Patience.h"
#include "sdk/local/LocalChatServer.h"
#include "sdk/local/LocalService.h"
#include "trials/Garble.h"
#include "trials/Holdings.h"
#include "trials/TrialRun.h"

namespace {

using Said = LocalChatServer::Said;
using Reaction = LocalPhone::Reaction;

const std::string kChat = "chat.";  ///< in front of the chat server's answers

struct Fault {
    const char* name;
    Reaction reaction;
    bool garbles = false;
};
const List<Fault> kFaults{{"refused", {.refuse = true}},
                          {"denied", {.text = R"({"status":0,"msg":"no"})"}},
                          {"slow", {.delay = 3}},
                          {"late", {.delay = 40}},
                          {"lost", {.copies = 0}},
                          {"doubled", {.copies = 2}},
                          {"cut", {.change = Garble::CutShort}, true},
                          {"noisy", {.change = Garble::WithNoise}, true},
                          {"misshapen", {.change = Garble::OtherShapes}, true}};

/// What the services can answer, but no screen of the game asks for.
const std::set<std::string> kNobodyAsks{
    // between the stand-in's own desks
    "listArenaMail", "listEverybody", "makeChatLine",
    // operations of the maker's kit that have no caller
    "commonMethodT", "getAddRankT", "getClipboardStr", "getTotelPriceT", "resetgameArchiveT", "chat.Whisper",
    "chat.Broadcast",
    // after an account's login, which the title screen does not offer
    "getgameArchiveT",
    // only after a deletion of mail has gone wrong: tests/chat/mail_test.cpp
    "getAllMailListT"};

/// Flows that share a way with this one: its answers are tried there.
List<std::string> BasesOf(const Flow& flow) {
    if (flow.name == "Start") return {};
    if (flow.name == "GuildChat") return {"Member", "Chat"};
    const bool inGuild = flow.name == "GuildGifts" || flow.name == "Takeover" || flow.name == "President";
    return {inGuild ? "Member" : flow.name == "Download" ? "Upload" : "Start"};
}

struct Outcome {
    Counts asked, askedAgain;  ///< in the first and in the second go
    Counts gained;             ///< in the first
    std::string otherCalls;    ///< "a|b": operations that answer at once, or have no answer
};

class Answers : public TrialRun {
protected:
    /// `answer` "": nothing goes wrong.
    Outcome Try(const Flow& flow, const std::string& answer = "", const std::string& fault = "") {
        if (player_.empty()) player_ = MakePlayer(false);
        const std::string folder = data + "/case";
        CopyPlayer(player_, folder);
        const std::string trouble =
            Attempt("Answers.DISABLED_OneFlow", folder,
                    {{"FLOW", flow.name}, {"ANSWER", "=" + answer}, {"FAULT", "=" + fault}});
        EXPECT_TRUE(trouble.empty()) << flow.name << ", " << answer << " " << fault << ": " << trouble;
        std::string text;
        Files::Read(folder + "/outcome", text);
        List<std::string> lines = Split(text, '\n');
        lines.resize(4);
        return {FromLine(lines[0]), FromLine(lines[1]), FromLine(lines[2]), lines[3]};
    }

    void Judge(const Flow& flow, const Outcome& sound, const std::string& answer, const Fault& fault) {
        SCOPED_TRACE(flow.name + ", " + answer + " " + fault.name);
        const Outcome outcome = Try(flow, answer, fault.name);
        if (outcome.asked.empty()) return;
        // A chat whose frames are out of step is given up only after several silent beats, which takes
        // minutes.
        const bool outOfStep = fault.garbles && answer.starts_with(kChat);
        const bool joinedAnyway = answer == "intentJoinAlliance" && !fault.reaction.refuse;
        if (!outOfStep && !joinedAnyway) {
            EXPECT_GE(outcome.askedAgain.count(answer), sound.askedAgain.count(answer))
                << "it is never asked for again";
        }
        if (fault.reaction.copies == 2) {
            EXPECT_EQ(ToLine(Change(sound.gained, outcome.gained)), "");
        }
        if (fault.garbles) return;  // a server that names other goods is believed
        for (auto& [what, count] : outcome.gained) {
            const int64_t most = sound.gained.contains(what) ? sound.gained.at(what) : 0;
            EXPECT_LT(std::abs(count), 2 * std::max<int64_t>(std::abs(most), 1)) << what << " twice";
        }
    }

    /// Every answer that this flow adds to those of the flows that it builds on; how many cases that were.
    int TryAll(const Flow& flow, bool garbledOnly) {
        const Outcome sound = Try(flow);
        Counts own = sound.asked;
        for (const std::string& base : BasesOf(flow))
            for (auto& [answer, count] : Try(OnlineFlow(base)).asked) own.erase(answer);
        int cases = 0;
        for (auto& [answer, count] : own)
            for (const Fault& fault : kFaults)
                if (fault.garbles || !garbledOnly) Judge(flow, sound, answer, fault), cases++;
        if (!garbledOnly) Judge(flow, sound, sound.otherCalls, kFaults[0]), cases++;
        return cases;
    }

    static const Fault& FaultNamed(const std::string& name) {
        return *std::ranges::find_if(kFaults, [&](auto& fault) { return fault.name == name; });
    }

    // ---- inside the part

    void Spoil(const std::string& answer, const Reaction& reaction) {
        if (answer.starts_with(kChat))
            chatFaults_[answer] = reaction;
        else
            for (const std::string& operation : Split(answer, '|')) local->React(operation, reaction);
    }

    void ListenToTheChat() {
        LocalChatServer::meddle = [this](Said said, const std::string& frame) {
            const std::string name = kChat + EnumText(said);
            chatAnswers_[name]++;
            return Spoiled(frame, chatFaults_[name]);
        };
        afterFrame = [this] {
            if (std::exchange(hangsUp_, false)) LocalChatServer::Instance()->DropAll();
            for (; !held_.empty() && held_.front().first <= Time::RealNow(); held_.pop_front())
                LocalChatServer::Instance()->SendRaw(held_.front().second);
        };
    }

    std::string OtherCalls() const {
        std::set<std::string> all;
        for (auto& call : local->Calls())
            if (!local->Answered().contains(call.operation)) all.insert(call.operation);
        return Join(List<std::string>(all.begin(), all.end()), "|");
    }

    Counts TakeAsked() {
        Counts all = chatAnswers_;
        for (auto& [operation, count] : local->Answered()) all[operation] = count;
        return Change(std::exchange(askedSoFar_, all), all);
    }

private:
    /// A frame is four bytes of length and a message.
    std::string Spoiled(std::string frame, const Reaction& reaction) {
        hangsUp_ |= reaction.refuse;
        if (reaction.delay > 0) held_.emplace_back(Time::RealNow() + reaction.delay, frame);
        if (reaction.refuse || reaction.delay > 0 || reaction.copies == 0) return "";
        if (reaction.text) frame = frame.substr(0, 4) + std::string(frame.size() - 4, '\xff');
        if (reaction.change) frame = reaction.change(frame);
        return reaction.copies == 2 ? frame + frame : frame;
    }

    std::string player_;
    std::map<std::string, Reaction> chatFaults_;
    Counts chatAnswers_, askedSoFar_;
    std::deque<std::pair<double, std::string>> held_;
    bool hangsUp_ = false;
};

TEST_F(Answers, DISABLED_OneFlow) {
    const Flow& flow = OnlineFlow(PartText("FLOW"));
    const std::string answer = PartText("ANSWER").substr(1);
    ListenToTheChat();
    if (!answer.empty()) Spoil(answer, FaultNamed(PartText("FAULT").substr(1)).reaction);
    auto mend = [&] { Spoil(answer, {}); };

    World::LoadSceneNow("First");
    ASSERT_EQ(Play(kToTitle), "");
    const Counts before = Holdings();
    if (!flow.onTitle && answer == "getPacksListT") {  // without the server's time the title lets nobody in
        Idle(10);
        mend();
        Idle(Patience::kForARequest);
    }
    ASSERT_EQ(Play(flow.onTitle ? Steps() : kToTown), "");
    Random::Seed(1);
    const std::string stopped = Play(flow.steps);
    ASSERT_TRUE(!answer.empty() || stopped.empty()) << stopped;
    mend();
    ASSERT_EQ(Play({"home"}), "");
    if (!World::QuitAsked()) Idle(Patience::kForARequest + 2);
    ASSERT_EQ(Play({"home"}), "") << "after the last answer";
    const Counts asked = TakeAsked(), gained = Change(before, Holdings());

    Play(flow.steps);
    ASSERT_EQ(Play({"home"}), "") << "after the second go";
    EXPECT_EQ(Failures(), "");
    Files::Write(data + "/outcome",
                 ToLine(asked) + "\n" + ToLine(TakeAsked()) + "\n" + ToLine(gained) + "\n" + OtherCalls());
}

TEST_F(Answers, AStoreThatKeepsSilentHoldsNothingUp) { Try(OnlineFlow("Purchase"), "Buy", "lost"); }

using LongAnswersKnown = Answers;
TEST_F(LongAnswersKnown, SomeFlowAsksForEach) {
    List<std::string> all = LocalService().Requests();
    std::erase_if(all, [](auto& name) { return name.starts_with("RankAPI."); });  // a kit without a caller
    for (auto& [name, value] : EnumNames::Of(typeid(Said)).List()) all.push_back(kChat + name);
    Counts asked;
    for (const Flow& flow : OnlineFlows()) {
        const Outcome sound = Try(flow);
        asked.insert(sound.asked.begin(), sound.asked.end());
    }
    for (const std::string& name : all)
        EXPECT_NE(asked.contains(name), kNobodyAsks.contains(name))
            << name << ": see Flows.cpp and kNobodyAsks";
    std::printf("The flows ask for %zu kinds of answers\n", asked.size());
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
