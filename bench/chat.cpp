// Opening a full chat history.
#include "bench/Played.h"
#include "chat/ChatManager.h"
#include "chat/SocketManager.h"
#include "chat/ui/WChatPanel.h"
#include "shell/ui/UIManagerBase.h"

namespace {

struct FullHistory : Played<GameRun> {
    double Measure() {
        ToHub();
        auto line = MakeShared<ChatMsg>();
        line->srcName = "Mira";
        // Fills the world chat up to its own maximum, with a number in each text so that no two
        // lines are the same.
        for (int i = 0; i < ChatManager::MAX_WORLD_CHAT_COUNT; i++) {
            line->msg =
                "Line " + NumberText(i) + " of a long evening, on which everybody has much to say [bqjx]";
            ChatManager::Instance()->AddWorldChat(line, true, false);
        }
        SocketManager::Instance->SocketCollect();
        // Lets a second of the game pass before the clock starts, so that work left by the filling
        // is not charged to the opening.
        Wait(1);
        const double seconds = ProcessorSeconds([&] {
            UIManagerBase::Instances->OpenPanel(PanelName::Chat_Window, true, true);
            Frames();
        });
        // Only the world chat was filled; with another tab in front the number would mean nothing,
        // and the failure makes Play return none.
        EXPECT_EQ(WCP::WChatPanel::Instance()->chatType, WCP::ChatType::World);
        return 60 * seconds;
    }
};
const Compare history("opening the chat with a full history", "one frame at 60 a second", AtMost(2),
                      Play<FullHistory>);

}  // namespace
