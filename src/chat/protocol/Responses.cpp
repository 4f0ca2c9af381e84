/*
 * Reads the server's replies and acts on some of them. Plain replies only fill their fields after
 * the base has read its part. Private and guild lines go straight to ChatManager, while a
 * game-logic reply is read as a list of modules, whose UI ones may deliver lines, a message or the
 * server's module id, and ends with a reaction to its code. That module id settles whether the
 * connection goes online or is closed and opened again under the new id.
 */
#include "chat/protocol/Responses.h"

#include "chat/ChatManager.h"
#include "chat/ChatMsg.h"
#include "chat/SocketManager.h"
#include "chat/protocol/Requests.h"
#include "engine/storage/Preferences.h"
#include "shell/base/MDebug.h"

namespace KXGame {

using P = NetProtocols;

static Shared<ChatMsg> ReadLine(DataStream& reader) {
    auto line = MakeShared<ChatMsg>();
    line->Deserialize(reader);
    return line;
}

void ServerRedirResponse::Deserialize(DataStream& reader) {
    Response::Deserialize(reader);
    mRedirPort = reader.ReadInt32();
    mRedirHost = reader.ReadString8();
}

void ServerInfoResponse::Deserialize(DataStream& reader) {
    Response::Deserialize(reader);
    mModId = reader.ReadInt32();
    mInstanceId = reader.ReadInt32();
}

void ChatResponse::Deserialize(DataStream& reader) {
    Response::Deserialize(reader);
    ChatManager::Instance()->AddChat(ReadLine(reader));
}

void ChatBroardcastResponse::Deserialize(DataStream& reader) {
    Response::Deserialize(reader);
    ReadLine(reader);
}

void WorldChatCacheMessageResponse::Deserialize(DataStream& reader) {
    Response::Deserialize(reader);
    ReadLines(reader);
}

void WorldChatCacheMessageResponse::ReadLines(DataStream& reader) {
    const int count = reader.ReadByte();
    const std::string guild = reader.ReadString16();
    MDebug::Log(count);
    for (int i = 0; i < count; i++) {
        auto line = MakeShared<ChatMsg>();
        // The guild's name comes once, ahead of all lines, so each line is given it here.
        line->allyName = guild;
        line->WorldDeserialize(reader);
        ChatManager::Instance()->AddFamilyChat(line, i == count - 1,
                                               false);  // the views hear of the last one
    }
}

void LiteResponse::Deserialize(DataStream& reader) {
    Response::Deserialize(reader);
    const uint32_t code = reader.ReadUInt32();
    // No length stands between modules, so each begins where the reading of the one before it
    // stopped.
    for (int modules = reader.ReadByte(); modules > 0; modules--)
        if (reader.ReadInt16() == P::DMC_UI) ReadUiModule(reader);
    // Runs after the modules have acted. The mask clears bits 24 to 27, so 0x05000012 is handled
    // as 0x00000012.
    React(ConvertMsgCode(code));
}

void LiteResponse::ReadUiModule(DataStream& reader) {
    const uint16_t code = reader.ReadUInt16();
    MDebug::Log("UI Data Modecode:" + NumberText(int{code}));
    switch (code) {
        case P::UI_TYPE_CHANGESCENE:
            return MDebug::Log(reader.ReadString16());
        case P::UI_TYPE_CHANNELINFO:
            for (int channels = reader.ReadByte(); channels > 0; channels--) {
                // Read in a statement of its own, because C++ doesn't fix which operand of + is
                // evaluated first, and the number comes before the name in the stream.
                const int number = reader.ReadByte();
                MDebug::Log(NumberText(number) + ":" + reader.ReadString16());
            }
            return;
        case P::UI_TYPE_CONNECT_SERVER:
            return mResult == 0 ? ReadModuleId(reader) : MDebug::Log("UI_TYPE_CONNECT_SERVER 0");
        case P::UI_TYPE_CHAT:
            MDebug::Log("AddWorldChat");
            return ChatManager::Instance()->AddWorldChat(ReadLine(reader), true, false);
        case P::UI_TYPE_MESSAGE: {
            // All but the last field are read into locals, as the order in which a call's
            // arguments are evaluated isn't fixed.
            const uint64_t srcId = reader.ReadUInt64(), dstId = reader.ReadUInt64();
            const uint8_t type = reader.ReadByte();
            return SocketManager::Instance->Receive(srcId, dstId, type, reader.ReadString16());
        }
        case P::UI_TYPE_VIEW_ALLY_CHAT:
            MDebug::Log("add famil chat");
            return WorldChatCacheMessageResponse::ReadLines(reader);
        default:
            return;
    }
}

void LiteResponse::ReadModuleId(DataStream& reader) {
    using KXNet::RequestStless;
    const int modId = reader.ReadInt32(), instanceId = reader.ReadInt32();
    MDebug::Log("UI_TYPE_CONNECT_SERVER");
    MDebug::Log("modId: " + NumberText(modId) + "  serverInstanceid:" + NumberText(instanceId));
    // The server confirms the module id that requests already carry, so the connection can stay as
    // it is.
    if (int64_t{modId} == int64_t{RequestStless::sModId}) {
        SocketManager::Instance->GoOnline();
        return MDebug::Log("modId is same");
    }
    MDebug::Log(NumberText(modId) + ":" + NumberText(int64_t{RequestStless::sModId}));
    RequestStless::isChangeId = true;
    // Stored before the reconnect, because stateless requests without a fixed module take their
    // mModId from here. With sModId 5 and a reply of 7, it becomes 7 and the connection is opened
    // anew.
    RequestStless::sModId = static_cast<uint32_t>(modId);
    SocketManager::Instance->Disconnect();
    SocketManager::Instance->FirstReConnect();
}

void LiteResponse::React(uint32_t code) {
    switch (code) {
        case P::C_UI_CHEAT_PLAYER:
            if (mResult != 0) return;
            Preferences::SetInt("Had_Send_Msg_DbEmpty", 1);
            return MDebug::Log("send..");
        case P::C_UI_ALLY_DISSOLVE:
            return GvRequest::Send(P::C_UI_ALLY_INFORMATION_VIEW);
        case P::C_UI_ENTER_SERVER:
            MDebug::Log("C_UI_ENTER_SERVER");
            SocketManager::Instance->EnterChatServer = true;
            return;
        case P::C_HEART_BEAT:
            MDebug::Log("C_HEART_BEAT");
            return SocketManager::HeartBeatResp();
        case P::C_EXIT_SERVER:
            MDebug::Log("C_EXIT_SERVER");
            // This also closes the line after a goodbye sent as a LiteRequest, whose Send, unlike
            // GvRequest's, doesn't disconnect.
            return SocketManager::Instance->Disconnect();
        default:
            return;
    }
}

}  // namespace KXGame
