/*
 * Keeps chat lines in memory and sends new ones. World and guild lines pass through Append into
 * capped lists, and guild events are merged into the guild's list as rows of their own. A private
 * line goes through AddChat into the talk with its peer and marks that peer in unsaved_; OnFrame
 * later writes marked talks one by one, while SaveAll writes them in one go. LoadAll reads the
 * files back at the start, and MakeRoomForATalk drops a talk from the map, the folder and unsaved_
 * together.
 */
#include "chat/ChatManager.h"

#include <filesystem>

#include "chat/ChatMsg.h"
#include "chat/FriendInfo.h"
#include "chat/NetworkManager.h"
#include "chat/SocialNet.h"
#include "chat/SocketManager.h"
#include "chat/protocol/Requests.h"
#include "engine/storage/Files.h"

FIELDS(ChatManager, SingleMono<ChatManager>) {}

namespace {

// A stored talk has 7 + 5 * n fields, so one with two lines has 17. MakeChatDataStr and
// ParseChatDataStr both depend on these counts and on the order of the fields.
constexpr int kHeaderFields = 7, kLineFields = 5, kFewestFields = 6;
constexpr const char* kEmoticon = "[表情]";
constexpr double kSavePause = 1;  // real seconds

std::string dirPath() { return Files::DataFolder() + "/chat"; }
std::string FileOf(uint64_t uid) { return dirPath() + "/" + std::to_string(uid); }

// Lines lie oldest first, so the surplus is cut from the front: of 103 lines the first 3 go.
void KeepNewest(List<ChatMsgContent>& lines) {
    if (lines.Count() > ChatManager::kMostLines)
        lines.erase(lines.begin(), lines.end() - ChatManager::kMostLines);
}

/// The separator becomes its wide twin, or a peer could shift and forge the fields after it.
std::string Field(const std::string& text) { return Replace(text, "|", "｜"); }

/// Appends what both lists keep of a line.
ChatMsgData& Append(Rows<ChatMsgData>& list, int most, const ChatMsg& cm) {
    // The front row leaves before the new one is added, so a list at its limit of 100 stays at
    // 100.
    if (list.Count() >= most) list.RemoveAt(0);
    list.push_back(MakeShared<ChatMsgData>());
    ChatMsgData& line = *list.back();
    line.type = cm.type;
    line.otherId = cm.srcUserId;
    line.name = cm.srcName;
    line.icon = cm.srcIcon;
    line.level = cm.srcLevel;
    line.vip = cm.vip;
    line.allyName = cm.allyName;
    line.allyLevel = cm.allyLevel;
    line.msgs.push_back({cm.srcUserId, ChatManager::CHAT_TYPE_NORMAL, cm.msg, "", 0});
    return line;
}

}  // namespace

// ---- The world and the guild

void ChatManager::Announce(bool cacheMsg) {
    GetWorldMsgCall(cacheMsg);
    GetWorldMsgEvent();
}

void ChatManager::AddWorldChat(Shared<ChatMsg> cm, bool local, bool cacheMsg) {
    if (!local) return;
    // The profile fields are filled in before Announce, so listeners find the row complete.
    ChatMsgData& line = Append(WorldMsgDatas, MAX_WORLD_CHAT_COUNT, *cm);
    line.face = cm->srcFace;
    line.birthday = cm->birthday;
    line.charmValue = cm->charmValue;
    line.constellation = cm->constellation;
    line.signature = cm->signature;
    line.city = cm->city;
    Announce(cacheMsg);
}

void ChatManager::AddFamilyChat(Shared<ChatMsg> cm, bool local, bool cacheMsg) {
    Append(FamilyMsgDatas, MAX_FAMILY_CHAT_COUNT, *cm).date = cm->date;
    if (!local) return;
    MergeEvents();
    Announce(cacheMsg);
}

void ChatManager::MergeEvents() {
    for (const EventInfo& event : eventInfoList) AddEventInfo(event);
    // The sort is stable, so rows with equal dates keep the order in which they were added.
    std::stable_sort(FamilyMsgDatas.begin(), FamilyMsgDatas.end(),
                     [](auto& a, auto& b) { return a->date < b->date; });
}

void ChatManager::RestartFamilyChat() {
    // The ids must go along with the rows: MergeEvents skips an event whose id is still known, and
    // the emptied list would stay without it.
    EventMsgs.clear();
    FamilyMsgDatas.clear();
    MergeEvents();
}

void ChatManager::AddEventInfo(const EventInfo& msg) {
    // emplace fails for a known id, which lets MergeEvents walk the whole fetched list each time
    // without doubling rows. An id stays known even after its row has been pushed out of the full
    // list.
    if (!EventMsgs.emplace(msg.id, msg).second) return;
    auto line = MakeShared<ChatMsg>();
    line->type = ChatMsgData::kEvent;
    line->msg = msg.realmsg;
    line->date = msg.time;
    // With `local` false the row is only appended; true would sort and announce again for each
    // event of a merge.
    AddFamilyChat(line, false, false);
}

void ChatManager::AddEventInfo() {
    const std::string message = "6-Mira-Dawn";
    AddEventInfo({6, "sample", message, EventInfo::Parse(message), "2024/05/06 07:08:09"});
}

// ---- Private talks

int ChatManager::UnReadNum() const {
    int sum = 0;
    for (auto& [peer, talk] : ChatMsgDatas) sum += talk->unreadNum;
    return sum;
}

void ChatManager::AddChat(Shared<ChatMsg> chat) {
    const uint64_t player = SocialNet::UserID();
    const bool own = chat->srcUserId == player;
    // A frame names no receiver: what arrives in one is for the player.
    if (!own && chat->dstUserId != player && chat->dstUserId != 0) return;
    // A talk is filed under the other side: the receiver of the player's own line, the sender of
    // one that arrives.
    const uint64_t peer = own ? chat->dstUserId : chat->srcUserId;
    Shared<ChatMsgData> talk = GetMsgData(peer);
    if (!talk)
        talk =
            CreateChatMsgData(peer, chat->srcName, chat->srcIcon, chat->srcLevel, chat->srcFace, chat->vip);
    talk->face = chat->srcFace;
    talk->vip = chat->vip;

    // A line with the marker is stored as the marker, "#" and the icon, and the rest of its text
    // is dropped: icon "e5" gives "[表情]#e5". Without an icon the text stays as it is.
    const bool emoticon = chat->msg.find(kEmoticon) != std::string::npos && !chat->srcIcon.empty();
    talk->msgs.push_back({chat->srcUserId, chat->type == 1 ? CHAT_TYPE_RED_PACKET : CHAT_TYPE_NORMAL,
                          emoticon ? kEmoticon + ("#" + chat->srcIcon) : chat->msg, "", 0});
    KeepNewest(talk->msgs);
    if (!own) talk->unreadNum++;
    talk->changedAt = Time::LocalDate();
    // A set holds the peers, so several lines within one pause cost a single write of that talk.
    unsaved_.insert(peer);
    talk->AddMsgCall(*talk);
}

void ChatManager::MakeRoomForATalk() {
    // Pairs compare by their first part, and false sorts before true: an unanswered talk from
    // today ranks below an answered one from last year. Only the lines still kept count as
    // answers.
    auto rank = [player = SocialNet::UserID()](auto& entry) {
        const ChatMsgData& talk = *entry.second;
        const bool isAnswered =
            std::ranges::any_of(talk.msgs, [&](auto& line) { return line.srcUserId == player; });
        return std::pair(isAnswered, talk.changedAt);
    };
    // Stops at 99 talks, which leaves a place for the one the caller is about to add.
    while (static_cast<int>(ChatMsgDatas.size()) >= kMostTalks) {
        const auto least = std::ranges::min_element(ChatMsgDatas, {}, rank);
        // Left on disk, the talk would come back with the next LoadAll.
        Files::Delete(FileOf(least->first));
        unsaved_.erase(least->first);
        ChatMsgDatas.erase(least);
    }
}

void ChatManager::OnFrame() {
    if (unsaved_.empty() || Time::RealNow() - savedAt_ < kSavePause) return;
    savedAt_ = Time::RealNow();
    SaveOne();
}

void ChatManager::SaveOne() {
    // Needs a non-empty set, which both callers check. The peer is unmarked before the write, so
    // SaveAll's loop comes to an end.
    if (Shared<ChatMsgData> talk = GetMsgData(unsaved_.extract(unsaved_.begin()).value())) SaveChat(*talk);
}

void ChatManager::SaveAll() {
    while (!unsaved_.empty()) SaveOne();
}

Shared<ChatMsgData> ChatManager::GetMsgData(uint64_t uid) const {
    const auto found = ChatMsgDatas.find(uid);
    return found == ChatMsgDatas.end() ? nullptr : found->second;
}

Shared<ChatMsgData> ChatManager::CreateChatMsgData(uint64_t uid, const std::string& name,
                                                   const std::string& icon, int level, int face, int vip) {
    auto talk = MakeShared<ChatMsgData>();
    talk->otherId = uid;
    talk->name = name;
    talk->icon = icon;
    talk->level = level;
    talk->face = face;
    talk->vip = vip;
    talk->changedAt = Time::LocalDate();
    // Replacing a talk needs no room. For a new one, room is made before it enters the map, so it
    // can't be the one dropped.
    if (!ChatMsgDatas.contains(uid)) MakeRoomForATalk();
    return ChatMsgDatas[uid] = talk;
}

Shared<ChatMsgData> ChatManager::CreateChatMsgData(const FriendInfo& fi) {
    Shared<ChatMsgData> talk = CreateChatMsgData(fi.Uid(), fi.name, "iconName", fi.level, fi.face, fi.vip);
    SaveChat(*talk);
    return talk;
}

void ChatManager::SaveChat(const ChatMsgData& cmd) {
    Files::MakeFolder(dirPath());
    Files::Write(FileOf(cmd.otherId), MakeChatDataStr(cmd));
}

std::string ChatManager::MakeChatDataStr(const ChatMsgData& cmd) {
    using std::to_string;
    List<std::string> fields{to_string(cmd.otherId), Field(cmd.name),          Field(cmd.icon),
                             to_string(cmd.level),   to_string(cmd.unreadNum), to_string(cmd.face),
                             to_string(cmd.vip)};
    for (const ChatMsgContent& line : cmd.msgs)
        fields.insert(fields.end(), {to_string(line.srcUserId), to_string(line.type), Field(line.time),
                                     Field(line.content), to_string(line.redPacketOpen)});
    // SPLIT_CH is a single char with no terminator after it, so the length 1 has to be given.
    return Join(fields, {&SPLIT_CH, 1});
}

Shared<ChatMsgData> ChatManager::ParseChatDataStr(const std::string& text) {
    const List<std::string> f = Split(text, SPLIT_CH);
    auto talk = MakeShared<ChatMsgData>();
    if (f.Count() < kHeaderFields || !ParseUInt64(f[0], talk->otherId) || !ParseInt(f[3], talk->level) ||
        !ParseInt(f[4], talk->unreadNum) || !ParseInt(f[5], talk->face) || !ParseInt(f[6], talk->vip))
        return nullptr;
    talk->name = f[1];
    talk->icon = f[2];
    // Only whole groups of five are read: with 19 fields, lines start at 7 and 12, and the last
    // two fields are ignored.
    for (int at = kHeaderFields; at + kLineFields <= f.Count(); at += kLineFields) {
        // The file has the time before the content, but ChatMsgContent takes the content first,
        // hence f[at + 3] ahead of f[at + 2].
        ChatMsgContent line{0, 0, f[at + 3], f[at + 2], 0};
        if (ParseUInt64(f[at], line.srcUserId) && ParseInt(f[at + 1], line.type) &&
            ParseInt(f[at + 4], line.redPacketOpen))
            talk->msgs.push_back(std::move(line));
    }
    KeepNewest(talk->msgs);
    return talk;
}

bool ChatManager::IsValid(const std::string& fullPath) { return Files::Size(fullPath) > 0; }

Shared<ChatMsgData> ChatManager::LoadFromFile(uint64_t uid) {
    std::string text;
    if (!IsValid(FileOf(uid)) || !Files::Read(FileOf(uid), text)) return nullptr;
    // Separators plus one make the number of fields. A file deleted here also yields no talk
    // below, since parsing needs seven.
    if (std::count(text.begin(), text.end(), SPLIT_CH) + 1 < kFewestFields) Files::Delete(FileOf(uid));
    return ParseChatDataStr(text);
}

void ChatManager::LoadAll() {
    std::vector<std::string> names = Files::List(dirPath());
    // Oldest file first, so that the numbering below follows the order of the last writes. A file
    // whose time can't be read sorts to the front.
    std::ranges::stable_sort(names, {}, [](auto& name) {
        std::error_code isGone;
        return std::filesystem::last_write_time(dirPath() + "/" + name, isGone);
    });
    DateTime longAgo;
    for (const std::string& name : names) {
        uint64_t uid = 0;
        Shared<ChatMsgData> talk = LoadFromFile(ParseUInt64(name, uid) ? uid : 0);
        if (!talk || ChatMsgDatas.contains(talk->otherId)) continue;
        talk->ZeroUnReadNum();
        // Loaded talks get 1, 2, 3 and so on as their ticks, which keeps their order among
        // themselves and ranks them as older than a talk changed in this session.
        talk->changedAt = DateTime(++longAgo.ticks);
        MakeRoomForATalk();
        ChatMsgDatas.emplace(talk->otherId, talk);
    }
}

// ---- Sending

void ChatManager::SetGroupId(std::string id) {
    groupId = std::move(id);
    // Listeners hear only of a group that is set; clearing the id is silent.
    if (!groupId.empty()) GetGroupIdCall();
}

void ChatManager::SendPrivateChat(Shared<ChatMsg> cm) {
    SocketManager::Instance->TrySend(Weak(this, [this, cm](const std::string& failure) {
        if (!failure.empty()) return;
        KXGame::ChatRequest request;
        request.uid = cm->dstUserId;
        request.cid = cm->cid;
        request.eid = cm->eid;
        request.content = cm;
        request.Send(NetworkManager::Connector);
        // The player's own line enters the talk here, once the request has been handed over.
        // SendWorld adds no such row.
        AddChat(cm);
    }));
}

void ChatManager::SendWorld(Shared<ChatMsg> cm) {
    SocketManager::Instance->TrySend(Weak(this, [this, cm](const std::string& failure) {
        if (!failure.empty()) return;
        KXGame::ChatBroardcastRequest request;
        request.groupId = groupId;
        request.content = cm;
        request.Send(NetworkManager::Connector);
    }));
}
