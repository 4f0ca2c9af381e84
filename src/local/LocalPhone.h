// Stands in for the phone, so that the game is whole without one: every class and operation that the game
// calls is there and answers as the phone would, a frame later, by calling back the object that it was told.
// The web services behind it are LocalService's. Purchases, adverts and the way out ask the player on the
// screen first.
#pragma once
#include <optional>

#include "engine/platform/Bridge.h"
#include "shell/base/Prelude.h"

class LocalService;

class LocalPhone : public Phone {
public:
    /// Makes one and puts it behind the bridge.
    static std::shared_ptr<LocalPhone> Install();
    LocalPhone();
    ~LocalPhone() override;
    std::shared_ptr<PhoneClass> Open(const std::string& className) override;

    /// The player asked for a restart: whoever runs the program starts it anew after its end.
    inline static bool restartAsked = false;

    // ---- for tests and tours

    /// What becomes of an operation's answers.
    struct Reaction {
        std::optional<std::string> text;                             ///< instead of the own answer
        double delay = 0;                                            ///< seconds
        int copies = 1;                                              ///< 0: never answers
        bool refuse = false;                                         ///< the call itself fails
        std::function<std::string(const std::string&)> change = {};  ///< made to the answer on its way
        bool ignored = false;  ///< the service does nothing; a purchase or a video fails
    };
    /// Holds until it is set again; an empty one is the normal behaviour.
    void React(const std::string& operation, Reaction reaction) {
        reactions_[operation] = std::move(reaction);
    }
    /// Answers questions in the player's place.
    std::function<bool(const std::string& question)> decide;
    /// Calls made so far, the oldest of many forgotten.
    const std::deque<ScriptedPhone::Call>& Calls() const { return calls_; }
    /// How often each operation was called, and how often it was answered by a call back.
    const std::map<std::string, int>& Called() const { return called_; }
    const std::map<std::string, int>& Answered() const { return answered_; }

private:
    struct Class;
    PhoneValue Call(const std::string& className, const std::string& operation,
                    const PhoneArguments& arguments);
    void Answer(const std::string& operation, const std::string& object, const std::string& method,
                std::string text);
    using Heard = std::function<void(bool)>;
    /// For a page that may outlive this phone.
    Callback<bool> WhileAlive(Heard answer) const;
    void Ask(const std::string& question, const std::string& no, const std::string& yes, Heard answer);
    /// `price` is in dollars.
    void Charge(const std::string& name, float price, Heard answer);
    void PlayVideo(Heard watched);

    std::weak_ptr<Phone> self_;
    std::unique_ptr<LocalService> service_;
    std::map<std::string, Reaction> reactions_;
    std::map<std::string, int> called_, answered_;
    std::deque<ScriptedPhone::Call> calls_;
};
