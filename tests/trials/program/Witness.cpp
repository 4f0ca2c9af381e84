// Linked into the real program for the trial of kills. After each frame a hand makes its move, and standard
// output is told what the player owns. Loop, clock, saving and the phone's stand-in are the program's own.
//
//     start SECONDS HOLDINGS     on the title screen, with late orders delivered; and what Books has
//     owns SECONDS HOLDINGS      after each change; "paid" counts the purchases that this run has heard of
//     risk SECONDS               a purchase or a claim of mail begins with the next frame
//     plays SECONDS FLOW
//     trouble SECONDS TEXT
#include <SDL.h>
#include <unistd.h>

#include <chrono>
#include <random>

#include "data/base/JsonValue.h"
#include "engine/platform/Device.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"
#include "shell/base/Settings.h"
#include "trials/Flows.h"
#include "trials/Holdings.h"

namespace {

void Tell(const std::string& word, const std::string& text = "") {
    const std::chrono::duration<double> now = std::chrono::steady_clock::now().time_since_epoch();
    const std::string line = word + " " + std::to_string(now.count()) + " " + text + "\n";
    if (write(STDOUT_FILENO, line.data(), line.size()) < 0) _exit(1);
}

/// What the stand-in's services know.
Counts Books() {
    std::string text;
    Files::Read(Files::DataFolder() + "/phone/state.json", text);
    const JsonValue books = JsonValue::Parse(text);
    Counts counts{{"payments", 0}, {"last cents", 0}, {"mails claimed", 0}};
    for (const JsonValue& payment : books["payments"].Items()) {
        counts["payments"]++;
        counts["last cents"] = RoundToInt(100 * payment["price"].Float());
    }
    for (const JsonValue& id : books["deletedMail"].Items())
        counts["mails claimed"] += id.Text().starts_with("trial");
    return counts;
}

class Witness {
public:
    Witness() {
        SDL_EventState(SDL_WINDOWEVENT, SDL_IGNORE);  // a window that goes would pause the game
        Graphics::Open(Display::None, Graphics::Width(), Graphics::Height(), "");
        Settings::Set("phone.playMoney", "-1");
        Log::Listen([this](LogLevel, std::string_view line) { paid_ += line == "Pay OnSuccess"; });
        hand_.Begin(kToTitle);
    }

    void AfterFrame() {
        if (started_) TellChanges();
        if (Log::Failures() > std::exchange(failures_, Log::Failures()))
            Tell("trouble", "an error ended a call");
        if (hand_.IsLettingGoOf("Question/Yes") || hand_.IsLettingGoOf("MailShow_Window/Cell0/Claim"))
            Tell("risk");
        if (!hand_.Move()) BeginNext();
    }

private:
    void TellChanges() {
        Counts now = Holdings();
        now["paid"] = paid_;
        if (now != told_) Tell("owns", ToLine(told_ = now));
    }

    void BeginNext() {
        const bool wasHome = std::exchange(goingHome_, !goingHome_);
        if (wasHome && !hand_.Trouble().empty()) Tell("trouble", hand_.Trouble());
        if (!std::exchange(started_, true)) {
            Tell("start", ToLine(Holdings()) + ToLine(Books()));
            goingHome_ = true;
            return hand_.Begin({"home", "Cover/BtnStartGame", "wait 1", "home"});
        }
        if (!wasHome) return hand_.Begin({"home"});
        const Flow& flow = DailyFlows()[chance_() % DailyFlows().size()];
        Tell("plays", flow.name);
        hand_.Begin(flow.steps);
    }

    Hand hand_;
    std::random_device chance_;
    Counts told_;
    bool started_ = false, goingHome_ = true;
    int paid_ = 0, failures_ = 0;
};

[[maybe_unused]] const bool hooked = [] {
    Device::SetNetwork(true);
    World::OnPhase(World::Phase::End, 98, [] {  // before anything of this frame is written
        static Witness& witness = *new Witness;
        witness.AfterFrame();
    });
    return true;
}();

}  // namespace
