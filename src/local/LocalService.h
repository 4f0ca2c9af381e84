// The maker's web services as the stand-in phone reaches them: server parameters, archives, PVP records,
// ranks, guilds, mail and redeem codes. What they know at first, and the plain replies, are in
// phone/service.json; what the player changes is kept in the data folder.
#pragma once
#include <memory>
#include <optional>

#include "engine/platform/Bridge.h"
#include "sdk/PhonePages.h"
#include "shell/base/Prelude.h"

class LocalService {
public:
    LocalService();
    ~LocalService();

    /// Whether the operation is a request to a web service: its last argument names who gets the reply.
    bool Knows(const std::string& className, const std::string& operation) const;
    std::string Reply(const std::string& className, const std::string& operation,
                      const PhoneArguments& arguments);
    /// All that it answers. Those of the rank service start with "RankAPI.".
    List<std::string> Requests() const;
    /// Answers given at once. None for operations that only take something.
    PhoneValue Value(const std::string& operation, const PhoneArguments& arguments);
    /// What the phone says on the screen.
    std::string Text(const std::string& name) const;
    int GuildOfPlayer() const;  ///< its id; 0: none

    /// The player's play money, in dollars; none: without end.
    std::optional<double> MoneyLeft();
    bool CanPay(float price);
    /// False, and nothing is paid, when the price is more than there is.
    bool Pay(float price);

    /// For a video; another one each time.
    PhonePages::View NextView();
    /// Each place, a negative position, has so many videos a day: "videosAPlace" of service.json.
    int VideosLeft(int position);
    void CountVideo(int position);

private:
    struct State;
    std::unique_ptr<State> state_;
};
