// Founding a guild: its name, and the price that is due as soon as the service has agreed.
#pragma once
#include "net/replies/UnionReplies.h"

class Founding {
public:
    static constexpr int BuildUnionPrice = 2000;  ///< diamonds

    /// The first run of characters that a name may not hold; "" for a good name.
    static std::string JudgeName(const std::string& name);
    /// Why no guild of this name can be founded at present; "" when it can.
    static std::string ProblemOf(const std::string& name);
    /// Asks the service, and tells the player what it says. `then` hears whether there is a guild now.
    static void Found(const std::string& name, const std::string& emblem, Callback<bool> then);
    /// For the guild that the player is in: its founding may have had no answer that could be read.
    static void PayIfOwed(const UnionInof& guild);
};
