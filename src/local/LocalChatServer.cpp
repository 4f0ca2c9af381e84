/*
 * Plays the game's chat server inside the game's own process, over real sockets that are polled
 * once a frame. A client may first meet the gate, which can point it to the hall; only hall
 * connections get answers. Received bytes gather per client until Serve can cut whole frames from
 * them, and Answer and AnswerLogic then act on each request. A client must log in before anything
 * else is answered, and its `inWorld` and `guild` decide which lines it gets. World lines wait in
 * memory until somebody can hear them, while guild lines are also kept on disk.
 */
#include "local/LocalChatServer.h"

#include "chat/protocol/NetProtocols.h"
#include "chat/socket/Message.h"
#include "data/base/JsonValue.h"
#include "engine/platform/Device.h"
#include "engine/storage/Companion.h"
#include "engine/storage/Files.h"
#include "local/LocalCloud.h"

using KXNet::DataStream;
using P = KXGame::NetProtocols;

ENUM(LocalChatServer::Said, Redirect, Login, Module, Entered, WorldLine, GuildLines, GuildLine, Beat, Exit,
     Whisper, Broadcast);

namespace {

constexpr size_t kLengthBytes = 4, kLongestFrame = 1 << 18, kMostClients = 16, kKeptLines = 100;
constexpr int kMostRequestsAFrame = 16;  // of one client

std::string Framed(const DataStream& payload) {
    DataStream frame(true);
    // The length counts the payload alone, without its own 4 bytes; Serve reads requests by the
    // same rule.
    frame.WriteUInt32(static_cast<uint32_t>(payload.Length()));
    frame.WriteRaw(payload.ToByteArray());
    return frame.ToByteArray();
}

/// The 42 bytes that a reply starts with.
DataStream ReplyHeader(uint32_t messageId, uint8_t result = 0) {
    DataStream reply(true);
    reply.WriteByte(P::MESSAGE_PROTOCOL);
    reply.WriteRaw(std::string(20, '\0'));
    reply.WriteUInt32(messageId);
    reply.WriteRaw(std::string(16, '\0'));
    reply.WriteByte(result);
    return reply;
}

/// The answer to a game-logic request. With a `uiCode`, that module's body is to follow.
DataStream LogicReply(uint32_t code, uint16_t uiCode = 0) {
    DataStream reply = ReplyHeader(P::GAME_NETLOGIC_RESP);
    reply.WriteUInt32(code);
    reply.WriteByte(uiCode ? 1 : 0);
    if (uiCode) {
        reply.WriteInt16(P::DMC_UI);
        reply.WriteUInt16(uiCode);
    }
    return reply;
}

std::string GuildFrame(uint32_t code, const List<ChatMsg>& lines) {
    DataStream reply = LogicReply(code, P::UI_TYPE_VIEW_ALLY_CHAT);
    // The count has to fit one byte, which holds because a guild keeps at most kKeptLines, 100.
    reply.WriteByte(static_cast<uint8_t>(lines.size()));
    reply.WriteString16(lines.empty() ? "" : lines.back().allyName);
    for (const ChatMsg& line : lines) line.WorldSerialize(reply);
    return Framed(reply);
}

ChatMsg ReadLine(DataStream& request) {
    ChatMsg line;
    line.Deserialize(request);
    return line;
}

/// A guild line comes as a record, which starts with two bytes of 0, or as its text form with a count in
/// front.
ChatMsg ReadGuildLine(DataStream& request) {
    const bool isRecord = request.ReadUInt16() == 0;
    // The two bytes belong to the record or are the text's count, so both readers need them back.
    request.Seek(-2, KXNet::SeekOrigin::Current);
    if (isRecord) return ReadLine(request);
    ChatMsg line = *ChatMsg::Parse(request.ReadString16());
    line.date = DateTimeText(Time::LocalDate());
    return line;
}

/// False when something follows the last one that can be read.
bool ReadLines(std::string text, List<ChatMsg>& lines) {
    DataStream file(text, true);
    // Reading ends at 100 lines even if the file holds more, and that still counts as success;
    // only a line cut short gives false.
    try {
        while (file.Position() < file.Length() && lines.size() < kKeptLines) lines.push_back(ReadLine(file));
        return true;
    } catch (const KXNet::EndOfStream&) {
        return false;
    }
}

int GuildOfPlayer() { return LocalChatServer::guildOfPlayer ? LocalChatServer::guildOfPlayer() : 0; }
std::string GuildFile(int guild) { return Files::DataFolder() + "/phone/guild-chat-" + NumberText(guild); }
std::string GuildSeal(int guild) { return "phone.guild-chat-" + NumberText(guild); }

}  // namespace

void LocalChatServer::OnCreated() {
    if (!gate_.Open() || !hall_.Open()) Log::Error("the chat server's stand-in finds no port");
}

void LocalChatServer::OnFrame() {
    // Quiet sockets alone don't mean that nothing is left to do: mustServe_ stands for requests
    // still in a buffer or a closed client still in the list.
    if (mustServe_ || !Socket::AllQuiet()) ServeAll();
    if (!Device::HasNetwork()) return DropAll();
    if (habits.chatters) Chatter();
}

// Speaks only while some client is in the world, and takes the first such client's guild. A guild
// other than the last greeted one gets a line at once, outside the normal silences.
void LocalChatServer::Chatter() {
    constexpr int kOpeningLines = 3, kGuildsTurn = 3;
    constexpr Array<float, 5> kSilences{11, 19, 8, 26, 14};
    const auto listener = std::find_if(clients_.begin(), clients_.end(), [](auto& c) { return c->inWorld; });
    if (listener == clients_.end()) return;
    const int guild = (*listener)->guild;
    if (guild && std::exchange(greetedGuild_, guild) != guild) LetSomebodySpeak(guild);
    if ((silence_ -= Time::RealDelta()) > 0) return;
    // LetSomebodySpeak raises spoken_, so the turn is judged before the call and the silence after
    // it. With no greeting, calls 0 and 1 leave a silence of 0, and call 2 leaves spoken_ at 3, so
    // 26 seconds follow. Calls 0, 3 and 6 go to the guild, or to the world if there is none.
    LetSomebodySpeak(spoken_ % kGuildsTurn == 0 ? guild : 0);
    silence_ = spoken_ < kOpeningLines ? 0 : kSilences[spoken_ % kSilences.Count()];
}

void LocalChatServer::LetSomebodySpeak(int guild) {
    // The number is used up even if no line comes of it, so that the next turn asks for another
    // one.
    const int number = spoken_++;
    const JsonValue said = JsonValue::Parse(chatter ? chatter(number, guild != 0) : "")["data"];
    ChatMsg line;
    if (!ParseUInt64(said["uid"].Text(), line.srcUserId)) return;
    line.srcLevel = 1;
    line.srcName = said["name"].Text();
    line.srcIcon = said["icon"].Text();
    line.allyName = said["allianceName"].Text();
    line.allyLevel = said["vipLevel"].Int();
    line.msg = said["text"].Text();
    line.date = DateTimeText(Time::LocalDate());
    guild ? SayToGuild(guild, line) : SayToWorld(line);
}

void LocalChatServer::Accept() {
    for (Listener* listener : {&gate_, &hall_}) {
        if (!listener->IsAsked()) continue;
        auto client = std::make_unique<Client>();
        // The connection is taken from the listener before the limits are checked; a refused one
        // then never enters clients_.
        if (!listener->Accept(client->socket) || clients_.size() >= kMostClients || !Device::HasNetwork())
            continue;
        client->atGate = listener == &gate_;
        // The redirect is the gate's only message. Serve throws away whatever a gate client sends.
        if (client->atGate && habits.redirects) {
            DataStream redirect(true);
            redirect.WriteByte(KXNet::kRedirectProtocol);
            redirect.WriteInt32(hall_.Port());
            redirect.WriteString8(kHost);
            Send(*client, Said::Redirect, Framed(redirect));
        }
        clients_.push_back(std::move(client));
    }
}

void LocalChatServer::Send(Client& client, Said what, const std::string& frame) {
    Write(client, meddle ? meddle(what, frame) : frame);
}

/// A client that doesn't read loses its connection: the game must not wait for it.
void LocalChatServer::Write(Client& client, std::string_view bytes) {
    if (client.socket.Write(bytes, 0)) return;
    // Only closed here, not erased, because callers such as SayToGuild are still walking clients_.
    // ServeAll erases it on its next run.
    client.socket.Close();
    mustServe_ = true;  // so that it goes from the list
}

void LocalChatServer::ServeAll() {
    // Cleared first, since Accept and Serve may set it again for the next frame.
    mustServe_ = false;
    std::erase_if(clients_, [](auto& client) { return !client->socket.IsConnected(); });
    Accept();
    if (!Device::HasNetwork()) return;
    for (auto& client : clients_)
        if (!Serve(*client)) client->socket.Close();
}

bool LocalChatServer::Serve(Client& client) {
    // An empty buffer leaves room for one longest frame, 262148 bytes with its length. The room
    // never falls below 4, so the read size stays positive.
    const int room =
        static_cast<int>(kLengthBytes + kLongestFrame - std::min(client.received.size(), kLongestFrame));
    if (const int waiting = client.socket.Waiting())
        client.received += client.socket.Read(std::min(waiting, room));
    for (int served = 0; client.received.size() >= kLengthBytes; served++) {
        // The rest stays in `received` until the next frame. The flag is needed because the socket
        // itself may have nothing new by then.
        if (served == kMostRequestsAFrame) return mustServe_ = true;
        const size_t length = DataStream(client.received, true).ReadUInt32();
        // After a bad length the start of the next frame can't be found, so the connection is
        // given up. A frame that is merely incomplete waits for more bytes.
        if (length < 1 || length > kLongestFrame) return false;
        if (client.received.size() < kLengthBytes + length) break;
        try {
            DataStream request(client.received, kLengthBytes, length, true);
            if (!client.atGate) Answer(client, request);
        } catch (const std::exception&) {
            return false;
        }
        client.received.erase(0, kLengthBytes + length);
    }
    return true;
}

void LocalChatServer::Answer(Client& client, DataStream& request) {
    const bool stateless = request.ReadByte() == P::STATELESS_MESSAGE_PROTOCOL;
    // The id follows 1 + 4 bytes in a stateless request and 1 + 20 in the other kind. After its 4
    // bytes, 16 more are skipped: 5 + 4 + 16 = 25 and 21 + 4 + 16 = 41.
    request.SetPosition(stateless ? 5 : 21);
    const uint32_t id = request.ReadUInt32();
    request.SetPosition(stateless ? 25 : 41);

    if (id == P::LOGIN_GAME_REQ) {
        logins_++;
        client.loggedIn = habits.letsIn;
        // The result byte is 0 for a login let in and 1 for one refused. A refused client stays
        // connected and may try again.
        Send(client, Said::Login, Framed(ReplyHeader(P::LOGIN_GAME_RESP, !habits.letsIn)));
    }
    if (!client.loggedIn) return;
    if (id == P::GAME_NETLOGIC_REQ) AnswerLogic(client, request);
    if (id == P::CHAT_REQUEST) {
        ChatMsg answer;
        // The first id in the request becomes the sender of the answer, so the reply seems to come
        // from the one spoken to. Of the player's own line only the date is used.
        answer.srcUserId = request.ReadUInt64();
        request.Seek(8, KXNet::SeekOrigin::Current);
        answer.date = ReadLine(request).date;
        answer.srcName = std::to_string(answer.srcUserId);
        answer.msg = "I am in the middle of a fight. Talk to you later!";
        DataStream reply = ReplyHeader(P::CHAT_RESPONSE);
        answer.Serialize(reply);
        Send(client, Said::Whisper, Framed(reply));
    }
    if (id == P::CHAT_BROARDCAST_REQUEST) {
        // Read only to move past it to the line, which goes back to the same client.
        request.ReadString16();
        DataStream reply = ReplyHeader(P::CHAT_BROARDCAST_RESPONSE);
        ReadLine(request).Serialize(reply);
        Send(client, Said::Broadcast, Framed(reply));
    }
}

void LocalChatServer::AnswerLogic(Client& client, DataStream& request) {
    const uint32_t code = request.ReadUInt32();
    switch (code) {
        case P::C_CONNECT_SERVER: {
            DataStream reply = LogicReply(code, P::UI_TYPE_CONNECT_SERVER);
            reply.WriteInt32(habits.moduleId);
            reply.WriteInt32(1);
            Send(client, Said::Module, Framed(reply));
            return;
        }
        case P::C_UI_ENTER_SERVER:
            client.inWorld = true;
            // The reply must go out before the waiting lines, so that the client first learns it
            // has entered.
            Send(client, Said::Entered, Framed(LogicReply(code)));
            return SendNewWorldLines(client);
        case P::C_UI_CHAT:
            client.inWorld = true;
            return SayToWorld(ReadLine(request));
        case P::C_UI_ALLY_CHAT_OPEN:
            request.ReadInt32();
            // Any guild but the player's own sets 0, which also ends the delivery of guild lines
            // to this client.
            client.guild = request.ReadInt32() == GuildOfPlayer() ? GuildOfPlayer() : 0;
            if (client.guild) Send(client, Said::GuildLines, GuildFrame(code, GuildLines(client.guild)));
            return;
        case P::C_UI_ALLY_CHAT:
            // Set here too, so that a client which never opened the guild chat still gets its own
            // line back from SayToGuild.
            client.guild = GuildOfPlayer();
            if (client.guild) SayToGuild(client.guild, ReadGuildLine(request));
            return;
        case P::C_HEART_BEAT:
        case P::C_EXIT_SERVER:
            if (habits.answersBeats || code == P::C_EXIT_SERVER)
                Send(client, code == P::C_HEART_BEAT ? Said::Beat : Said::Exit, Framed(LogicReply(code)));
            return;
        default:
            return;
    }
}

void LocalChatServer::SayToWorld(const ChatMsg& line) {
    // A line said while nobody is in the world waits here for C_UI_ENTER_SERVER. Beyond 100, the
    // oldest is lost.
    unheard_.push_back(line);
    if (unheard_.size() > kKeptLines) unheard_.pop_front();
    for (auto& client : clients_)
        if (client->inWorld) SendNewWorldLines(*client);
}

void LocalChatServer::SendNewWorldLines(Client& client) {
    // The queue is emptied before the first send, so no line goes out twice.
    for (const ChatMsg& line : std::exchange(unheard_, {})) {
        DataStream reply = LogicReply(P::C_UI_CHAT, P::UI_TYPE_CHAT);
        line.Serialize(reply);
        Send(client, Said::WorldLine, Framed(reply));
    }
}

List<ChatMsg>& LocalChatServer::GuildLines(int guild) {
    // The place is made even if nothing can be read, so each guild's file is read only once.
    const auto [place, isNew] = guildLines_.try_emplace(guild);
    List<ChatMsg>& lines = place->second;
    if (isNew)
        LocalCloud::Read(GuildSeal(guild), GuildFile(guild),
                         [&](auto& text) { return ReadLines(text, lines); });
    return lines;
}

void LocalChatServer::SayToGuild(int guild, const ChatMsg& line) {
    // Fetching the list first loads the saved history; otherwise the write below would replace it
    // with the new line alone.
    List<ChatMsg>& lines = GuildLines(guild);
    lines.push_back(line);
    if (lines.size() > kKeptLines) lines.RemoveAt(0);
    DataStream file(true);
    // The file is rewritten whole, as bare records one after another, which is the form ReadLines
    // expects.
    for (const ChatMsg& kept : lines) kept.Serialize(file);
    Companion::Write(GuildSeal(guild), GuildFile(guild), file.ToByteArray());
    for (auto& client : clients_)
        if (client->guild == guild) Send(*client, Said::GuildLine, GuildFrame(P::C_UI_ALLY_CHAT, {line}));
}

// The bytes go out as given, without a length in front and without passing through `meddle`.
void LocalChatServer::SendRaw(std::string_view bytes) {
    for (auto& client : clients_)
        if (client->loggedIn) Write(*client, bytes);
}
