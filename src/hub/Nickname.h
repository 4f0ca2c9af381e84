// The player's name: what it may hold, what a new one costs, and that the server has no other than the game.
#pragma once
#include "items/Deal.h"

class Nickname {
public:
    inline static const char* SAVE_CHANGE_NAME = "changNameNum";  ///< 0: the free change is left
    static constexpr int kPrice = 200;                            ///< diamonds, for all later ones

    static bool IsFree();
    /// The first run of characters that a name may not have; allowed are Chinese characters, letters, digits
    /// and ",".
    static std::string FirstIllegal(const std::string& name);
    /// What speaks against a new name; "" for a good one.
    static std::string ProblemOf(const std::string& name);
    /// Takes what is not allowed out of the stored name.
    static void CheckName();

protected:
    /// A new name comes in three steps: the server takes it, the player pays, and one that was taken but not
    /// paid for is taken back.
    static void AskServer(const std::string& name, Callback<bool, const std::string&> answer);
    static Deal Change(const std::string& name);
    static void GiveOldNameBack();
    /// The server has refused the new name, so it has the old one.
    static void Refused();
    inline static bool givingBack = false;  ///< a new name would hear this one's answer
};
