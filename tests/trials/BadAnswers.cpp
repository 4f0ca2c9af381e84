#include "trials/BadAnswers.h"

#include "chat/ChatManager.h"
#include "chat/SocketManager.h"
#include "data/base/JsonValue.h"
#include "devtools/AutoPlayer.h"
#include "engine/storage/Files.h"
#include "local/LocalChatServer.h"
#include "sdk/Patience.h"
#include "trials/Garble.h"
#include "trials/TrialRun.h"

namespace {

using Reaction = LocalPhone::Reaction;

// Fifteen seconds beyond the patience for a request, so the answer comes when the game has already
// given it up.
constexpr double kTooLate = Patience::kForARequest + 15;  // seconds
// Write and Read both go by this order, and the file has no names in it, so a change here makes
// older files mean something else.
constexpr Array kOutcomeLines{&Outcome::called, &Outcome::answered, &Outcome::firstGo,  &Outcome::secondGo,
                              &Outcome::given,  &Outcome::taken,    &Outcome::allGiven, &Outcome::allTaken,
                              &Outcome::named,  &Outcome::holdings};

/// Codes and mails give "kind_item_count", red packets so many diamonds.
Counts GoodsNamedIn(const std::string& answer) {
    Counts named;
    // Without the backslashes, texts inside an escaped text are split off as well. From "1_2_300"
    // the item 2 gets 300, and an item named twice gets the sum.
    const List<std::string> texts = Split(Replace(answer, "\\", ""), '"');
    for (int i = 0; i < texts.Count(); i++) {
        const List<std::string> parts = Split(texts[i], '_');
        int item = 0, count = 0;
        if (parts.Count() >= 3 && ParseInt(parts[1], item) && ParseInt(parts[2], count) && count > 0)
            named[ItemKey(item)] += count;
    }
    // The largest packet counts, not the sum: 5 and 8 diamonds make 8.
    for (const JsonValue& packet : JsonValue::Parse(answer)["data"]["redPacks"].Items())
        KeepLargest(named, {{ItemKey(1), packet["diamond"].Int()}});
    return named;
}

/// Spoils the frames of the chat server. Each is four bytes of length and a message.
class ChatMeddler {
public:
    std::map<std::string, Reaction> faults;
    Counts said;

    ChatMeddler() {
        // The server sends what this returns, and nothing for an empty text. It holds on to this
        // object, so the destructor has to take it away again.
        LocalChatServer::meddle = [this](LocalChatServer::Said what, const std::string& frame) {
            const std::string name = kChat + EnumText(what);
            // Counted before the frame is spoiled, so one that gets lost counts too.
            said[name]++;
            return Spoiled(frame, faults[name]);
        };
    }
    ~ChatMeddler() { LocalChatServer::meddle = nullptr; }

    // Hanging up and late sending wait for the end of the frame, since Spoiled runs while the
    // server is in the middle of sending.
    void AfterFrame() {
        if (std::exchange(hangsUp_, false)) LocalChatServer::Instance()->DropAll();
        // Looking at the front is enough: one fault has one delay, so frames fall due in the order
        // in which they were held back.
        for (; !held_.empty() && held_.front().first <= Time::RealNow(); held_.pop_front())
            LocalChatServer::Instance()->SendRaw(held_.front().second);
    }

private:
    static constexpr size_t kLengthBytes = 4, kResultAt = kLengthBytes + 41;
    static constexpr char kNo = 7;  ///< as a result; a redirect has none, and gets it as its kind

    std::string Spoiled(std::string frame, const Reaction& reaction) {
        // Stays set until AfterFrame, even if a frame that is not refused follows in between.
        hangsUp_ |= reaction.refuse;
        if (reaction.delay > 0) held_.emplace_back(Time::RealNow() + reaction.delay, frame);
        if (reaction.refuse || reaction.delay > 0 || reaction.copies == 0) return "";
        // In a frame of more than 45 bytes, byte 45 is overwritten, in a shorter one byte 4, the
        // first after the length. The size stays the same, so the length remains true.
        if (reaction.ignored) frame[frame.size() > kResultAt ? kResultAt : kLengthBytes] = kNo;
        if (reaction.change) frame = reaction.change(frame);
        return reaction.copies == 2 ? frame + frame : frame;
    }

    std::deque<std::pair<double, std::string>> held_;
    bool hangsUp_ = false;
};

/// The numbers of a frame are no digits. These two leave its length true, and the frames after it in step.
std::string WithNoisyEnd(const std::string& frame) {
    const size_t half = frame.size() / 2;
    return frame.substr(0, half) + Garble::WithNoise(frame.substr(half));
}
std::string WithHugeEnd(const std::string& frame) {
    // Fills up what CutShort takes away: of 101 bytes the first 50 stay, and 51 of the highest
    // value follow.
    return Garble::CutShort(frame) + std::string(frame.size() - frame.size() / 2, '\xff');
}

class BadAnswers : public TrialRun {
protected:
    void SetUp() override {
        TrialRun::SetUp();
        // A line is taken for an error when the count of errors has grown since the line before,
        // whatever its level says. The set keeps a repeated line once.
        Log::Listen([this, seen = Log::Errors()](LogLevel, std::string_view line) mutable {
            if (std::exchange(seen, Log::Errors()) < Log::Errors()) errorLines_.emplace(line);
        });
        afterFrame = [this] {
            chat_.AfterFrame();
            // Between two counts a gain and a loss of the same item cancel out, so they must not
            // lie far apart.
            if (++frames_ % kFramesACount == 0) CountGoods();
        };
    }

    void BeginFault() {
        // Both are noted before the fault is set, so that EndFault reports just what happened
        // under it.
        calledBefore_ = Called();
        answeredBefore_ = Answered();
        if (fault_) React(fault_->reaction);
    }
    void EndFault() {
        // OneCase ends the fault early in some cases and comes by here again later. Only the first
        // call counts, or the second go would be added to the outcome.
        if (std::exchange(faultHasEnded_, true)) return;
        outcome.called = Change(calledBefore_, Called());
        outcome.answered = Change(answeredBefore_, Answered());
        if (fault_) React({});
    }
    /// Those since the fault began, or since this was last asked.
    Counts TakeAnswered() { return Change(std::exchange(answeredBefore_, Answered()), Answered()); }

    /// From now on. After a restart, from what the last run has left.
    void KeepBooks() {
        // Only the holdings are taken over. Goods that were lost or won across the restart thus
        // show up as a change at the next count.
        const std::optional<Outcome> last = Outcome::Read(data);
        outcome.holdings = last ? last->holdings : Holdings();
        keepsBooks_ = true;
    }
    void CountGoods() {
        if (!keepsBooks_) return;
        const Counts before = std::exchange(outcome.holdings, Holdings());
        // Gains and losses are added up apart: 100 won and 40 spent give 100 and 40, not 60.
        for (auto& [what, change] : Change(before, outcome.holdings)) {
            (change > 0 ? outcome.allGiven : outcome.allTaken)[what] += std::abs(change);
            EXPECT_GE(CountOf(outcome.holdings, what), 0) << what;
        }
    }

    /// Without the window being closed. A stream that is out of step is given up at the fourth silent beat.
    bool ChatComesBack() {
        // Five beats, one more than it may take until a broken stream is given up, leave time to
        // connect again.
        const double end = Time::RealNow() + 5 * SocketManager::HEART_BEAT_TIME;
        auto isMine = [](auto& line) { return line->msgs.front().content == "Back"; };
        while (Time::RealNow() < end) {
            // The way into the room is asked for again only by a change of the tab.
            Play({"?Chat_Window/System", "?Chat_Window/World", "wait 3", "type Chat_Window/Input|Back",
                  "Chat_Window/Send", "wait 5"});
            if (std::ranges::any_of(ChatManager::Instance()->WorldMsgDatas, isMine)) return true;
        }
        return false;
    }

    /// All but the game's own report of this very fault.
    std::string UnexpectedErrors() const {
        std::set<std::string> lines = errorLines_;
        // Just these exact lines are forgiven, so any other error under a refusal is still
        // reported.
        if (fault_ && fault_->reaction.refuse && !IsOfChat()) {
            const std::string refusal = answer + " was refused";
            lines.erase(answer + ": " + refusal);
            if (lines.erase(refusal)) lines.erase("CallStaticVoidMethod Error");  // of the guild service
        }
        if (fault_ && fault_->Garbles() && IsOfChat()) lines.erase("a frame from the server: end of stream");
        return Join(List<std::string>(lines.begin(), lines.end()), "\n");
    }

    bool IsOfChat() const { return answer.starts_with(kChat); }
    /// What is due after the last answer, however late.
    void LetItDieAway() {
        // The longest delay is kTooLate, so nothing sent before the fault ended can be due after
        // this.
        if (!World::QuitAsked()) Idle(kTooLate + 2);
    }

    // One character stands before the text and is cut off, so PartText must give at least that.
    // What is empty then means a run without a fault.
    const std::string answer = IsPart() ? PartText("ANSWER").substr(1) : "";
    Outcome outcome;

private:
    static constexpr int kFramesACount = 8;

    void React(Reaction reaction) {
        if (IsOfChat()) {
            // The usual changes are made for JSON, but a chat frame is binary and must keep its
            // length. The faults are told by name, so renaming them in Faults() needs a change
            // here.
            if (reaction.change && fault_->name == "misshapen") reaction.change = WithNoisyEnd;
            if (reaction.change && fault_->name == "wild") reaction.change = WithHugeEnd;
            chat_.faults[answer] = reaction;
            return;
        }
        if (reaction.change)
            reaction.change = [this](const std::string& text) {
                // Goes through fault_, as reaction.change is the very function being replaced.
                // What the spoiled text promises is noted, so that goods given later can be held
                // against it.
                const std::string spoiled = fault_->reaction.change(text);
                KeepLargest(outcome.named, GoodsNamedIn(spoiled));
                return spoiled;
            };
        local->React(answer, reaction);
    }
    Counts WithChat(const std::map<std::string, int>& ofPhone) const {
        Counts all = chat_.said;
        // Chat names begin with kChat, which keeps them apart from the phone's: insert would not
        // replace an entry.
        all.insert(ofPhone.begin(), ofPhone.end());
        return all;
    }
    Counts Called() const { return WithChat(local->Called()); }
    Counts Answered() const { return WithChat(local->Answered()); }

    // Uses answer, which is declared further up and is therefore ready by now.
    const Fault* fault_ = answer.empty() ? nullptr : &FaultNamed(PartText("FAULT").substr(1));
    ChatMeddler chat_;
    Counts calledBefore_, answeredBefore_;
    std::set<std::string> errorLines_;
    bool faultHasEnded_ = false, keepsBooks_ = false;
    int frames_ = 0;
};

// Disabled, since it needs a caller that sets flow, answer and fault. The fault spans the flow's
// own steps and the way home. The second go has to work without it.
TEST_F(BadAnswers, DISABLED_OneCase) {
    const Flow flow = OnlineFlow(PartText("FLOW"));
    const bool fromTheStart = flow.name == "Start";
    // Steps before the marker only prepare and are played with sound answers. Without a marker,
    // all steps are the flow's own.
    auto own = std::ranges::find(flow.steps, kOwnSteps.text, &Step::text);
    if (own == flow.steps.end()) own = flow.steps.begin();

    if (fromTheStart) BeginFault();
    World::LoadSceneNow("First");
    ASSERT_EQ(Play(kToTitle), "");
    KeepBooks();
    if (answer == "getPacksListT" && fromTheStart) {  // without the server's time the title lets nobody in
        // The fault is given ten seconds to show its effect, then the time may arrive and open the
        // way.
        Idle(10);
        EndFault();
        LetItDieAway();
    }
    ASSERT_EQ(Play(flow.onTitle ? Steps() : kToTown), "");
    // From here on chance is the same in each case, however much of it the title has used up.
    Random::Seed(1);
    const std::string noWay = Play(Steps(flow.steps.begin(), own));
    if (!fromTheStart) BeginFault();
    const std::string stopped = noWay + Play(Steps(own, flow.steps.end()));
    // Without a fault, a flow must go through to its end, unless an outcome from before a restart
    // is there. With one, getting stuck is allowed, but the way home is not.
    ASSERT_TRUE(!answer.empty() || stopped.empty() || Outcome::Read(data)) << stopped;
    if (answer == "doRestart") EndFault();  // there is no other way on from a downloaded save
    if (IsOfChat()) {
        EndFault();
        Play({"?ChatInfo_Window/Close"});  // the flow ends there when a garbled sender has no profile
        if (!IsShown(PanelName::Chat_Window)) Play({"open Chat_Window"});
        EXPECT_TRUE(ChatComesBack()) << stopped << "\n" << AutoPlayer::Whereabouts();
    }
    // Must work while the fault still lasts, and again below, since a late answer may open
    // something.
    ASSERT_EQ(Play({"home"}), "");
    EndFault();
    LetItDieAway();
    ASSERT_EQ(Play({"home"}), "") << "after the last answer";
    // Takes in the frames since the last regular count. Otherwise their goods would be missing
    // from given and taken, which are copied here and leave out the second go.
    CountGoods();
    outcome.firstGo = TakeAnswered();
    outcome.given = outcome.allGiven;
    outcome.taken = outcome.allTaken;

    // One step at a time and without a check, so that one which can't be done doesn't stop those
    // after it.
    for (const Step& step : flow.steps) Play({step});  // what was done in the first go is not offered again
    ASSERT_EQ(Play({"home"}), "") << "after the second go";
    CountGoods();
    outcome.secondGo = TakeAnswered();
    EXPECT_EQ(UnexpectedErrors(), "");
    outcome.Write(data);
    World::ReportQuit();
}

}  // namespace

const List<Fault>& Faults() {
    static const List<Fault> faults{{"refused", {.refuse = true}},
                                    {"denied", {.text = R"({"status":0,"msg":"no"})", .ignored = true}},
                                    {"slow", {.delay = 3}},
                                    {"late", {.delay = 40}},
                                    {"overdue", {.delay = kTooLate}},
                                    {"lost", {.copies = 0}},
                                    {"doubled", {.copies = 2}},
                                    {"cut", {.change = Garble::CutShort}},
                                    {"noisy", {.change = Garble::WithNoise}},
                                    {"misshapen", {.change = Garble::OtherShapes}, true},
                                    {"wild", {.change = Garble::WildSuccess}, true}};
    return faults;
}

const Fault& FaultNamed(const std::string& name) {
    // The name has to be one of the list.
    return Faults()[static_cast<int>(std::ranges::find(Faults(), name, &Fault::name) - Faults().begin())];
}

void Outcome::Write(const std::string& folder) const {
    std::string text;
    // Empty counts get a line as well, so each keeps its place.
    for (auto line : kOutcomeLines) text += ToLine(this->*line) + "\n";
    Files::Write(folder + "/outcome", text);
}

std::optional<Outcome> Outcome::Read(const std::string& folder) {
    std::string text;
    // No file means that no run has written an outcome here yet.
    if (!Files::Read(folder + "/outcome", text)) return {};
    const List<std::string> lines = Split(text, '\n');
    Outcome outcome;
    for (int i = 0; i < kOutcomeLines.Count(); i++) outcome.*kOutcomeLines[i] = FromLine(lines[i]);
    return outcome;
}

int64_t CountOf(const Counts& counts, const std::string& name) {
    // Looks without the brackets of a map, which would add the missing name.
    return counts.contains(name) ? counts.at(name) : 0;
}

void KeepLargest(Counts& counts, const Counts& others) {
    // A missing name starts at 0: {a: 3} with {a: 5, b: 2} becomes {a: 5, b: 2}.
    for (auto& [name, count] : others) counts[name] = std::max(counts[name], count);
}
