// Stands in for the maker's chat server: a real TCP server on this machine's loopback, polled once a frame.
// Like the real one it has two ports, of which the first only redirects to the second.
#pragma once
#include "chat/ChatMsg.h"
#include "engine/net/Socket.h"
#include "shell/base/SingleMono.h"

class LocalChatServer : public SingleMono<LocalChatServer> {
public:
    /// "host:port" of the first port. The system chooses it, so that two games don't meet.
    std::string Address() const { return std::string(kHost) + ":" + NumberText(gate_.Port()); }

    /// The player's guild, by its id; 0: none. The guild service's stand-in knows it.
    inline static std::function<int()> guildOfPlayer;
    /// The made-up players' line of that number, as a reply of the profile service's stand-in.
    inline static std::function<std::string(int number, bool inGuild)> chatter;
    /// A line of somebody else. Those in the chat get it at once, others when they come.
    void SayToWorld(const ChatMsg& line);
    void SayToGuild(int guild, const ChatMsg& line);

    // ---- for tests
    struct Habits {
        bool redirects = true, letsIn = true, answersBeats = true, chatters = true;
        int moduleId = 0x3100;
    } habits;
    enum class Said {
        Redirect,
        Login,
        Module,
        Entered,
        WorldLine,
        GuildLines,
        GuildLine,
        Beat,
        Exit,
        Whisper,
        Broadcast
    };
    /// Gets every frame on its way out, and gives the bytes that go in its place.
    inline static std::function<std::string(Said, const std::string& frame)> meddle;
    /// Bytes as they are, to everybody who is logged in.
    void SendRaw(std::string_view bytes);
    void DropAll() { clients_.clear(); }
    int Logins() const { return logins_; }

private:
    struct Client {
        Socket socket;
        std::string received;
        bool atGate = false, loggedIn = false, inWorld = false;
        int guild = 0;  ///< whose chat it has opened
    };
    static constexpr const char* kHost = "127.0.0.1";

    void OnCreated() override;
    void OnFrame() override;
    void ServeAll();
    void Accept();
    void Send(Client& client, Said what, const std::string& frame);
    void Write(Client& client, std::string_view bytes);
    /// False when what it sent makes no sense.
    bool Serve(Client& client);
    void Answer(Client& client, KXNet::DataStream& request);
    void AnswerLogic(Client& client, KXNet::DataStream& request);
    void SendNewWorldLines(Client& client);
    /// While the player is in the chat, somebody speaks now and then.
    void Chatter();
    void LetSomebodySpeak(int guild);
    List<ChatMsg>& GuildLines(int guild);

    Listener gate_, hall_;
    List<std::unique_ptr<Client>> clients_;
    std::deque<ChatMsg> unheard_;  ///< world lines that this run's player has not had
    bool mustServe_ = false;       ///< also when nothing new has come
    int logins_ = 0;
    int spoken_ = 0;     ///< lines of made-up players
    float silence_ = 0;  ///< seconds until the next one
    int greetedGuild_ = 0;
    std::map<int, List<ChatMsg>> guildLines_;  ///< of the guilds whose book was read
};
