// The scripted player's pastimes: the lottery, the festival and the chat.
#include "chat/ChatManager.h"
#include "chat/SocketManager.h"
#include "engine/ui/ScreenDriver.h"
#include "items/ItemsManager.h"
#include "shell/NewFunction.h"
#include "whole/Errand.h"
#include "whole/Hands.h"

using namespace hands;

namespace {

using P = PanelName;

// The draws already made set the next day for one: after two, 2 * 3 = 6 holds the player back
// through day 6, and the third may come on day 7. Diamonds below kDiamondsToSpare stop a draw on
// any day.
void DrawLottery() {
    constexpr int kDiamondsToSpare = 500, kDaysBetween = 3;
    if (ItemsManager::GetItems(AllItems::Diamond) < kDiamondsToSpare ||
        TimesPlayed("lottery draws") * kDaysBetween >= Day())
        return;
    Open("Lottery", P::RotaryLottery_Window);
    Press("RotaryLottery_Window/Draw");
    Await(P::ReceiveReward_Window);
    Played("lottery draws");
}

void VisitFestival() {
    constexpr int kBoxTab = 0, kLuckTab = 8, kWishTab = 9, kScissorsTab = 11;
    if (!Sees("MainPanel/FestivalButton")) return;
    Open("FestivalButton", P::FestivalCenter_Window);
    // Selects the tab anew for each take, even when the one before used it too, and counts the
    // pastime only when Claim succeeds.
    auto take = [](int tab, const std::string& button, const std::string& what) {
        Press("FestivalCenter_Window/Tab" + NumberText(tab));
        if (Claim(button)) Played(what);
    };
    take(kLuckTab, "Normal/Open", "lucky bags");
    take(kWishTab, "NewYearWishManager/Wish", "wishes");
    take(kWishTab, "Exchange0/Get", "stockings traded");
    // Without a key the tab is not even opened; the scissors below follow the same rule.
    if (ItemsManager::GetItems(AllItems::GoldenKey) > 0)
        take(kBoxTab, "FestivalActivity_OpenBox/OpenOne", "festival boxes");
    if (ItemsManager::GetItems(AllItems::Scissors) > 0)
        take(kScissorsTab, "FuPackageActivity/OpenOne", "festival bags");
}

void SayGoodEvening() {
    constexpr float kReading = 5;  // seconds; the window takes no line sooner
    if (!IsOpenAt(NewFunction::Guild, Progress())) return;
    const std::string line = "Good evening from stage " + NumberText(Progress());
    Open("Chat", P::Chat_Window);
    // The rest comes after this wait, so the whole reading time falls after the server has been
    // entered.
    Await("the chat's server", [] { return SocketManager::Instance->EnterChatServer; });
    Rest(kReading);
    if (std::string trouble = ScreenDriver::Type("Chat_Window/Input", line); !trouble.empty())
        throw Stuck(trouble);
    Press("Chat_Window/Send");
    // A press on Send alone does not count: the line must turn up in WorldMsgDatas first. Only the
    // first part of each message is compared, so every entry needs at least one.
    Await("the own line", [&] {
        return std::ranges::any_of(ChatManager::Instance()->WorldMsgDatas,
                                   [&](auto& heard) { return heard->msgs[0].content == line; });
    });
    Played("chat lines");
}

// The names in the inner braces are the very strings given to Played, so a renamed count must be
// changed in both places.
const Errand kErrands[] = {
    {"festival", Errand::Morning, VisitFestival, {"lucky bags", "wishes"}},
    {"lottery", Errand::Evening, DrawLottery, {"lottery draws"}},
    {"chat", Errand::Evening, SayGoodEvening, {"chat lines"}},
};

}  // namespace
