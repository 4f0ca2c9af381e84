// What the chat server says. Chat lines and game-logic replies act while they are read.
#pragma once
#include "chat/socket/Message.h"

namespace KXGame {

using KXNet::DataStream;
using KXNet::Response;

struct ServerRedirResponse : Response {
    std::string mRedirHost;
    int mRedirPort = 0;
    const std::string& GetRedirHost() const { return mRedirHost; }
    int GetRedirPort() const { return mRedirPort; }
    void Deserialize(DataStream& reader) override;
};

/// The header's result is all that it says.
struct LoginResponse : Response {};

struct ServerInfoResponse : Response {
    int mModId = 0, mInstanceId = 0;
    int GetModId() const { return mModId; }
    int GetInstanceId() const { return mInstanceId; }
    void Deserialize(DataStream& reader) override;
};

struct ServerTimeResponse : Response {
    void Deserialize(DataStream& reader) override { mProtocol = reader.ReadByte(); }
};

/// A private line.
struct ChatResponse : Response {
    void Deserialize(DataStream& reader) override;
};

struct ChatBroardcastResponse : Response {
    void Deserialize(DataStream& reader) override;
};

/// The guild's last lines.
struct WorldChatCacheMessageResponse : Response {
    void Deserialize(DataStream& reader) override;
    static void ReadLines(DataStream& reader);
};

/// The answer to a game-logic request: the request's code, and modules.
struct LiteResponse : Response {
    void Deserialize(DataStream& reader) override;
    static uint32_t ConvertMsgCode(uint32_t msgCode) { return msgCode & 0xF0FFFFFF; }

private:
    void ReadUiModule(DataStream& reader);
    void ReadModuleId(DataStream& reader);
    void React(uint32_t code);
};

}  // namespace KXGame
