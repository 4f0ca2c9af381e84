// The player's outgoing chat line, and the ways into the chat's rooms.
#pragma once
#include "chat/ChatMsg.h"
#include "shell/base/SingleMono.h"

namespace WCP {
enum class ChatType { World, Family, System, Nono };
}

class NewChatManager : public KXComm::OrvelSingleton<NewChatManager> {
public:
    /// One record for all senders: what one of them doesn't fill stays as the one before left it.
    Shared<ChatMsg> playerChatMsg();
    /// The same with this text, no icon and the present time; `vip` stands in while no "KxVip" is stored.
    Shared<ChatMsg> Compose(const std::string& text, int vip);

    /// The server answers with the guild's last lines.
    static void EnterFamilyChat();
    static void TryEnterWorldChatRoom(bool force);
    static std::string getBaseFaceName(const std::string& msg) { return faceNames[ParseFaceIndex(msg)]; }
    /// From 0, of the number after the first "#", which counts from 1.
    static int ParseFaceIndex(const std::string& str);

private:
    static constexpr Array<const char*, 8> faceNames{"bqjx", "bqsx", "bqjy", "bqsb",
                                                     "bqbq", "bqfh", "bqgl", "bqsmm"};
    Shared<ChatMsg> _chatMsg;
};
