/*
 * Prepares the player's outgoing chat line in one shared record, sends the requests that open the
 * family and world rooms, and finds the face that a text's code stands for.
 */
#include "chat/NewChatManager.h"

#include "chat/SocialNet.h"
#include "chat/protocol/Requests.h"
#include "engine/storage/Preferences.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "shell/TimeDataManager.h"

using KXGame::GvRequest;
using KXGame::LogicValue;
using KXGame::NetProtocols;

constexpr int kDefaultFace = 14;

Shared<ChatMsg> NewChatManager::playerChatMsg() {
    if (!_chatMsg) {
        _chatMsg = MakeShared<ChatMsg>();
        ChatMsg& line = *_chatMsg;
        line.srcUserId = SocialNet::UserID();
        line.srcName = "玩家名字";
        line.srcFace = kDefaultFace;
        line.birthday = line.city = line.constellation = line.signature = "..";
        line.charmValue = line.familyRedpackId = 1;
    }
    _chatMsg->srcLevel = 1;
    return _chatMsg;
}

// Returns the shared record itself, so the next call overwrites a line that a caller still holds.
Shared<ChatMsg> NewChatManager::Compose(const std::string& text, int vip) {
    Shared<ChatMsg> line = playerChatMsg();
    line->msg = text;
    line->srcIcon.clear();
    line->vip = Preferences::GetInt("KxVip", vip);
    line->date = DateTimeText(TimeDataManager::NowTime().shown);
    return line;
}

void NewChatManager::EnterFamilyChat() {
    if (MyGuild::MyUnionID() == 0) return;
    GvRequest::Send(NetProtocols::C_UI_ALLY_CHAT_OPEN, "ii",
                    {MPlayerPrefs::GetInt("ServerId"), MyGuild::MyUnionID()});
}

void NewChatManager::TryEnterWorldChatRoom(bool) {
    GvRequest::Send(NetProtocols::C_UI_CHAT_GROUP_ENTER, "i", {LogicValue(1)});
}

// The number is the text between the first and the second "#". "#3" gives index 2; a text without
// "#", one that is no number, "#0" and "#9" all give 0, so the result always fits the eight names.
int NewChatManager::ParseFaceIndex(const std::string& str) {
    const List<std::string> parts = Split(str, '#');
    int number = 0;
    if (parts.Count() < 2 || !ParseInt(parts[1], number)) return 0;
    return number >= 1 && number <= faceNames.Count() ? number - 1 : 0;
}
