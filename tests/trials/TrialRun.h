// The fixture of the trials that start the game again and again from copies of one player's folder.
#pragma once
#include "support/GameRun.h"
#include "support/Processes.h"
#include "trials/Flows.h"

class TrialRun : public GameRun {
protected:
    /// Frames as long as the program's own loop makes them at most.
    static constexpr float kFrame = 0.05f;
    void SetUp() override;

    /// The folder of a player who is far enough for everything. `played`: has done it all once, too.
    std::string MakePlayer(bool played);
    /// In place of what lies at `to`, with the cloud beside it.
    static void CopyPlayer(const std::string& from, const std::string& to);
    /// Runs a part; "" when it passed, else all that it wrote.
    static std::string Attempt(const std::string& part, const std::string& folder,
                               std::vector<Variable> variables);

    // ---- inside a part
    /// "" when all steps were done, or when the game ends itself on the way.
    std::string Play(const Steps& steps);
    void Idle(float seconds);
    /// The errors that ended a call.
    std::string Failures() const;

    Callback<> afterFrame;
};

/// Names a parameterised test after its share of the work.
inline std::string ShareName(const testing::TestParamInfo<int>& share) {
    return std::to_string(share.param + 1);
}
