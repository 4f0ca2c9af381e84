// What the chat connection costs while nobody talks.
#include "bench/Played.h"
#include "chat/SocketManager.h"

namespace {

// Compares the processor time of frames with the chat connected and without it. Each turn switches
// the connection, lets some time pass and checks the state, then takes the quickest of 30 runs of
// 20 frames.
struct IdleConnection : Played<GameRun> {
    double Measure() {
        ToHub();
        auto frames = [&](bool connected) {
            connected ? SocketManager::Instance->TrySend({}) : SocketManager::Instance->Disconnect();
            Wait(1);
            EXPECT_EQ(SocketManager::IsOnline(), connected);
            return Quickest(30, [&] { Frames(20); });
        };
        return RatioByTurns([&] { return frames(true); }, [&] { return frames(false); });
    }
};
const Compare idle("a frame with an idle connection", "one without", AtMost(1.05), Play<IdleConnection>);

}  // namespace
