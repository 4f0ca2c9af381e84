// One case of the trial of answers: a flow is played while one answer goes wrong, and again when it is sound.
#pragma once
#include "local/LocalPhone.h"
#include "trials/Holdings.h"

inline const std::string kChat = "chat.";  ///< in front of the names of the chat server's answers

struct Fault {
    std::string name;
    LocalPhone::Reaction reaction;
    bool lies = false;  ///< garbled, but such that it can be read

    bool Garbles() const { return reaction.change != nullptr; }
    /// Whether the service does what it was asked for.
    bool IsCarriedOut() const { return !reaction.refuse && !reaction.ignored; }
    /// Whether the service has done it, and the game never gets the true answer.
    bool GoesUnheard() const { return Garbles() || reaction.copies == 0; }
};
/// The first is the refusal of the call itself.
const List<Fault>& Faults();
const Fault& FaultNamed(const std::string& name);

/// What `BadAnswers.DISABLED_OneCase` leaves in its folder.
struct Outcome {
    Counts called, answered;  ///< while the fault lasted; `called` has calls that nothing answers, too
    Counts firstGo;           ///< all answers from the start of the fault until it has died away
    Counts secondGo;
    Counts given, taken;        ///< goods, in the first go
    Counts allGiven, allTaken;  ///< in both
    Counts named;               ///< goods that the spoiled answers speak of
    Counts holdings;            ///< at the end

    void Write(const std::string& folder) const;
    /// None when the case did not come to its end.
    static std::optional<Outcome> Read(const std::string& folder);
};

int64_t CountOf(const Counts& counts, const std::string& name);
void KeepLargest(Counts& counts, const Counts& others);
