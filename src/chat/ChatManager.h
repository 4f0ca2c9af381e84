// Keeps the lines of the world, of the guild and of private talks. Only private talks are written to files.
#pragma once
#include "chat/ChatMsgData.h"
#include "chat/EventInfo.h"
#include "shell/base/SingleMono.h"

struct ChatMsg;
struct FriendInfo;

class ChatManager : public SingleMono<ChatManager> {
public:
    static constexpr int MAX_WORLD_CHAT_COUNT = 100, MAX_FAMILY_CHAT_COUNT = 100;
    static constexpr char SPLIT_CH = '|';
    static constexpr int CHAT_TYPE_NORMAL = 0, CHAT_TYPE_RED_PACKET = 1;

    // ---- The world and the guild
    Rows<ChatMsgData> WorldMsgDatas, FamilyMsgDatas;  ///< oldest first
    Event<bool> GetWorldMsgCall;                      ///< either list has new lines; true: from a cache
    Event<> GetWorldMsgEvent;                         ///< right after it
    List<EventInfo> eventInfoList;                    ///< the guild's events as last fetched
    std::map<std::string, EventInfo> EventMsgs;       ///< those that stand in the guild's list, by id

    /// Only with `local`.
    void AddWorldChat(Shared<ChatMsg> cm, bool local, bool cacheMsg);
    /// `local` marks the last line of a batch: only then the list is sorted and announced.
    void AddFamilyChat(Shared<ChatMsg> cm, bool local, bool cacheMsg);
    /// Once for each id.
    void AddEventInfo(const EventInfo& msg);
    /// For developers: a sample event.
    void AddEventInfo();
    /// Leaves only the events in the guild's list.
    void RestartFamilyChat();
    void ClearChatData() { WorldMsgDatas.clear(); }

    // ---- Private talks. Anybody can write to the player, so there is an end to what is kept.
    static constexpr int kMostTalks = 100, kMostLines = 100;  ///< kMostLines: of one talk, the newest
    std::map<uint64_t, Shared<ChatMsgData>> ChatMsgDatas;     ///< by peer

    int UnReadNum() const;
    /// Its talk is written to its file soon: one talk a second, and all when the game pauses or ends.
    void AddChat(Shared<ChatMsg> chat);
    /// None when there is no talk with that peer.
    Shared<ChatMsgData> GetMsgData(uint64_t uid) const;
    Shared<ChatMsgData> CreateChatMsgData(uint64_t uid, const std::string& name, const std::string& icon,
                                          int level, int face, int vip);
    Shared<ChatMsgData> CreateChatMsgData(const FriendInfo& fi);
    static void SaveChat(const ChatMsgData& cmd);
    /// Seven fields, then five for each line.
    static std::string MakeChatDataStr(const ChatMsgData& cmd);
    /// None when the first seven fields are damaged; damaged lines are left out.
    static Shared<ChatMsgData> ParseChatDataStr(const std::string& text);
    /// A talk that is in memory already stays.
    void LoadAll();
    static Shared<ChatMsgData> LoadFromFile(uint64_t uid);
    static bool IsValid(const std::string& fullPath);

    // ---- Sending. Without a connection nothing is sent and nothing is kept.
    Callback<> GetGroupIdCall;
    const std::string& GroupId() const { return groupId; }
    void SetGroupId(std::string id);
    void SendPrivate(bool /*online*/, Shared<ChatMsg> cm) { SendPrivateChat(std::move(cm)); }
    void SendPrivateChat(Shared<ChatMsg> cm);
    void SendWorld(Shared<ChatMsg> cm);

private:
    void OnCreated() override { LoadAll(); }
    void OnFrame() override;
    void OnAppPaused(bool) override { SaveAll(); }
    void OnAppQuit() override { SaveAll(); }
    void SaveOne();
    void SaveAll();
    /// Of a full list the talk goes that is oldest, first of all among those that the player never answered.
    void MakeRoomForATalk();
    void MergeEvents();
    void Announce(bool cacheMsg);

    std::string groupId;
    std::set<uint64_t> unsaved_;  ///< peers
    double savedAt_ = 0;          ///< real time
};
