/*
 * Runs the chat window: its tabs, the list of lines, the input box and the horn. ChooseTab sets
 * `chatType` and empties the list; the Enter methods call it and then, for world and guild, ask
 * the server and show the stored lines. OnFrame counts the pause between lines and watches the
 * connection, entering the world's chat anew after a break. New lines arrive through ChatManager's
 * event, which rebuilds the list from its store. Sending builds a message in LineOf and doesn't
 * touch the list.
 */
#include "chat/ui/WChatPanel.h"

#include "chat/ChatManager.h"
#include "chat/ChatOffers.h"
#include "chat/FilterSensitiveWords.h"
#include "chat/SocketManager.h"
#include "chat/protocol/Requests.h"
#include "chat/ui/ChatElement.h"
#include "engine/platform/Device.h"
#include "engine/ui/Controls.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "net/UnionManager.h"
#include "net/replies/UnionReplies.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

using KXGame::GvChatRequest;
using KXGame::GvRequest;
using KXGame::NetProtocols;
using WCP::ChatType;
using WCP::WChatPanel;

FIELDS(WChatPanel, BasePanel<WChatPanel>) {
    FIELD(choseImage);
    FIELD(choseText);
    FIELD(chatElementName);
    FIELD(labaUI);
    FIELD(labaInput);
    FIELD(InputBox);
    FIELD_OPTIONAL(emojiTx);
    FIELD(tips);
    FIELD(worldmsgcountTex);
    FIELD(Cdshow);
    FIELD(emojiPicker);
    FIELD(noLines);
    FIELD(standInNote);
    FIELD(isHorn);
    OPERATION(EnterServer);
    OPERATION(EnterFamily);
    OPERATION(EnterSystem);
    OPERATION(SendMsg);
    OPERATION(ExitChat);
    OPERATION(ShowLaba);
    OPERATION(CloseLaba);
    OPERATION(LabaSendMsg);
    OPERATION(BuyWdmsg);
    OPERATION(ShowEmoji);
    OPERATION(HideEmoji);
    OPERATION(InoutEmoji);
    OPERATION(Test);
    OPERATION(Addmsg);
    OPERATION(SendInput);
    OPERATION(LogMsg);
    OPERATION(Clear);
}

namespace {

constexpr int kHornMessage = 1001;
constexpr float kEnterPause = 0.1f, kLongAgo = 10;  // seconds
// A name's place is the number of its ChatType, which ChooseTab compares with the index.
constexpr Array kTabNames{"World", "Guild", "系统"};

bool IsConnected() { return SocketManager::Instance->ConnectResult() == SocketManager::CON_SUCCESS_LOGIN; }
const PlayerData& Profile() { return PlayerDataManager::Instance()->Player; }

}  // namespace

// ---- Life

void WChatPanel::_Awake() {
    Owner().Find("Frame/Body")->BringOnTop();  // the horn's shade covers the title and the close button too
    m_scrollRect = Owner().GetBelow<RecyclingList>(true);
    m_scrollRect->cell = m_scrollRect->Owner().Find(chatElementName);
    // Reads `lines_` by the list's index, so the two must change together: Rebuild sets the lines
    // before the count, and ClearCells empties the list before the lines.
    m_scrollRect->bind = [this](Object& cell, int index) {
        cell.Get<ChatElement>()->ScrollCellContent(*lines_[index]);
    };
    // Registered once for the object's life, so events also come while the window is closed;
    // ShowWorldMsg checks for that.
    ChatManager::Instance()->GetWorldMsgEvent.Add(this, &WChatPanel::ShowWorldMsg);
    standInNote->SetOn(SocketManager::HasStandIn());
    PlayerDataManager::Instance()->SavePlayerData();  // others get the player's profile from it
}

void WChatPanel::_OnEnable() {
    AskForGuild();
    UnionManager::GetSystemInfo(MyGuild::MyUnionID(),
                                [guild = MyGuild::MyUnionID()](const std::string& text) {
                                    // Keeps the guild it asked for instead of the window. The
                                    // answer is still stored after closing, but dropped if the
                                    // player's guild has changed meanwhile.
                                    const EventInfoJson reply = EventInfoJson::Parse(text);
                                    if (reply.status == 1 && guild == MyGuild::MyUnionID())
                                        ChatManager::Instance()->eventInfoList = reply.SysInfos;
                                    MDebug::Log(text);
                                });
    HideEmoji();
    CloseLaba();
    // EnterServer returns when the world's tab is already chosen. Without this reset, a reopened
    // window might not enter again.
    ChooseTab(ChatType::Nono);
    SocketManager::Instance->isChatOpen = true;
    SocketManager::Instance->SocketCollect();
    EnterServer();
    // Counts ten seconds as already passed, so that a shorter pause doesn't hold up the first
    // line.
    tempcd = kLongAgo;
}

void WChatPanel::Draw() {
    WorldMsgSendCount = ChatOffers::Horns();
    worldmsgcountTex->SetText(NumberText(WorldMsgSendCount));
}

/// The player may have been sent out of the guild, whose chat then swallows each line.
void WChatPanel::AskForGuild() {
    UnionManager::GetUnionID(Weak(this, [this](const std::string& text) {
        const UnionIDinfo reply = UnionIDinfo::Parse(text);
        // A failed answer keeps the guild known so far.
        if (reply.status != 1) return;
        MyGuild::Set(reply.id);
        // Only a player who is looking at the guild's tab has to be moved to the world's.
        if (MyGuild::MyUnionID() != 0 || chatType != ChatType::Family) return;
        UIGameManager::CreatTips("Please join the guild");
        EnterServer();
    }));
}

void WChatPanel::OnFrame() {
    // The added 1 keeps the number from reaching 0 before the pause is over: with `cd` 3 and
    // `tempcd` 2 it shows 2.
    Cdshow->SetText(tempcd < cd ? "(" + NumberText(ToInt(cd - tempcd + 1)) + " )" : "");
    if (tempcd < cd) tempcd += Time::Delta();
    WatchConnection();
}

void WChatPanel::WatchConnection() {
    // Three states are told apart: not logged in, logged in but not yet in the chat, and entered.
    // The tip goes away, and the input opens, in the last one alone.
    if (!IsConnected()) {
        // The next connection has to enter anew, also when the world's tab is the chosen one.
        if (chatType != ChatType::Nono) ChooseTab(ChatType::Nono);
        return ShowTip(true);
    }
    if (SocketManager::Instance->EnterChatServer) {
        // The wish for the guild's tab is used up at the first entry, even if the player has no
        // guild, so later reconnections stay with the world.
        if (std::exchange(startsWithGuild_, false) && MyGuild::MyUnionID() != 0) EnterFamily();
        return ShowTip(false);
    }
    // The short wait applies while the tip is hidden; once it is on, each frame tries. That sends
    // no flood of requests, since EnterServer returns when the world's tab is chosen.
    if (tips->IsOn() || (tempTpserver += Time::Delta()) >= kEnterPause) {
        tempTpserver = 0;
        EnterServer();
    }
    ShowTip(true);
}

void WChatPanel::ShowTip(bool on) {
    // Called every frame, so it leaves when tip and input already agree with `on`. Otherwise the
    // focus would be set again and again.
    if (on == tips->IsOn() && on != InputBox->interactable) return;
    tips->SetText("Connecting to server.......");
    tips->Owner().Parent()->SetOn(on);
    InputBox->SetInteractable(!on);
    // The input box takes the focus back only if the horn's own input is closed.
    if (on)
        InputBox->Leave();
    else if (!labaUI->IsOn())
        InputBox->Focus();
}

void WChatPanel::_OnDisable() {
    ClearCells();
    startsWithGuild_ = false;
    // Raised before the check below, so that listeners hear of the closing even when the socket
    // manager is already gone.
    Closed.Raise();
    Ref<SocketManager> line = SocketManager::Instance;
    if (!line) return;
    // With EnterChatServer cleared, the next opening waits for a new entry before it lets the
    // player type.
    line->isChatOpen = line->EnterChatServer = false;
    GvRequest::Send(NetProtocols::C_EXIT_SERVER);
}

// ---- Tabs

void WChatPanel::ChooseTab(ChatType tab) {
    // Set first, because ClearCells reads it at the end to decide about `noLines`.
    chatType = tab;
    for (int i = 0; i < kTabNames.Count(); i++) {
        const bool chosen = i == static_cast<int>(tab);
        choseImage[i]->SetOn(chosen);
        choseText[i]->SetText(std::string(chosen ? "<color=#C7FB96FF>" : "<color=#64C9CCFF>") + kTabNames[i] +
                              "</color>");
    }
    // The button is found from the label inside it, so moving Cdshow in the layout changes which
    // button looks idle.
    IdleLook::Set(&Cdshow->Owner().GetAbove<Button>()->Owner(), tab == ChatType::System);
    ClearCells();
}

void WChatPanel::EnterServer() {
    if (!IsConnected() || chatType == ChatType::World) return;
    ChooseTab(ChatType::World);
    // Has a value even if the channel's id is no number, as the result of ParseInt isn't checked.
    int channel = 0;
    ParseInt(LTolvane::Instance()->getChannelID(), channel);
    // The format has one letter for each value, so both must be changed together.
    GvRequest::Send(NetProtocols::C_UI_ENTER_SERVER, "wii",
                    {Device::Language(), MPlayerPrefs::GetInt("ServerId"), channel});
    // Shows the lines already stored, without waiting for a new one.
    ShowWorldMsg();
}

void WChatPanel::EnterFamily() {
    if (!IsConnected()) return;
    if (MyGuild::MyUnionID() == 0) return UIGameManager::CreatTips("Please join the guild");
    if (chatType == ChatType::Family) return;
    ChooseTab(ChatType::Family);
    // Restarted before the request goes out, so that the answer meets the new state.
    ChatManager::Instance()->RestartFamilyChat();
    NewChatManager::EnterFamilyChat();
    ShowWorldMsg();
}

void WChatPanel::EnterSystem() {
    // Asks the server for nothing; the tab starts with an empty list and `noLines` shown.
    if (IsConnected() && chatType != ChatType::System) ChooseTab(ChatType::System);
}

// ---- The list

void WChatPanel::ShowWorldMsg() {
    if (IsOn()) Rebuild(static_cast<int>(chatType == ChatType::World ? ChatType::World : ChatType::Family));
}

void WChatPanel::Rebuild(int type) {
    // 0 is the world's list, any other number the guild's.
    lines_ = type == 0 ? ChatManager::Instance()->WorldMsgDatas : ChatManager::Instance()->FamilyMsgDatas;
    m_scrollRect->SetCount(lines_.Count());
    // Starts at the end, where the newest lines are.
    m_scrollRect->RefillFromEnd();
    noLines->SetOn(lines_.empty());
}

void WChatPanel::ClearCells() {
    m_scrollRect->Clear();
    lines_.clear();
    // On until Rebuild finds lines, but off without a tab, when the connection's tip is shown
    // instead.
    noLines->SetOn(chatType != ChatType::Nono);
}

// ---- Sending

Shared<ChatMsg> WChatPanel::LineOf(const std::string& text) const {
    Shared<ChatMsg> line = NewChatManager::Instance()->playerChatMsg();
    // 0 stands for a player without an id.
    line->srcUserId = SocketManager::UserId().value_or(0);
    line->msg = text;
    line->srcIcon = Profile().icon;
    line->srcName = Profile().PlayerName;
    line->type = isHorn;
    // The field named allyLevel carries the VIP level.
    line->allyLevel = VipTowerSys::VipLevel();
    line->allyName = MyGuild::Name();
    line->date = DateTimeText(TimeDataManager::NowTime().shown);
    return line;
}

void WChatPanel::SendMsg() {
    if (!IsConnected()) return;
    InputBox->Focus();
    if (chatType == ChatType::System) return UIGameManager::CreatTips("Choose World or Guild to talk.");
    // A refused line leaves the text in the box and doesn't restart the pause, since `tempcd` is
    // set to 0 only after sending.
    if (cd > tempcd) return UIGameManager::CreatTips("You input too often, please take a break!");
    // Filtered before the test for empty, so a text of which the filter leaves nothing is refused
    // too.
    const std::string text = FilterSensitiveWords::CheckSensitiveWords(InputBox->Text());
    if (text.empty()) return UIGameManager::CreatTips("The content sent is empty");
    if (chatType == ChatType::World) GvChatRequest(LineOf(text), NetProtocols::C_UI_CHAT).Send();
    if (chatType == ChatType::Family) {
        GvChatRequest(LineOf(text), NetProtocols::C_UI_ALLY_CHAT).Send();
        AskForGuild();
    }
    InputBox->SetText("");
    HideEmoji();
    tempcd = 0;
}

void WChatPanel::InoutEmoji(std::string id) {
    // "cool" adds the ten characters of "<t=1,cool>". With a limit of 50 and 42 already written
    // that makes 52, so nothing is added. A limit of 0 means none.
    const std::string longer = InputBox->Text() + "<t=1," + id + ">";
    // Half a tag would be sent as text.
    if (InputBox->limit == 0 || TextLength(longer) <= InputBox->limit) InputBox->SetText(longer);
}

void WChatPanel::LabaSendMsg() {
    const std::string text = FilterSensitiveWords::CheckSensitiveWords(labaInput->Text());
    if (!text.empty()) {
        Shared<ChatMsg> line = LineOf(text);
        MDebug::Log(line->ToString());
        GvChatRequest(line, NetProtocols::C_UI_CHAT).Send();
    }
    // The horn's input closes also when there was no text to send.
    CloseLaba();
    UnionManager::AddWorldMsg("0", kHornMessage, Profile().PlayerName, text, {});
}

void WChatPanel::BuyWdmsg() { Deals::Buy(ChatOffers::Horn()); }

// ---- For developers

void WChatPanel::Test() {
    // The layout may lack this label. The text tries both spellings of a code.
    if (emojiTx) emojiTx->SetText("[bqjx] <t=1,cool>");
}

void WChatPanel::AddLocalLine(const std::string& text) {
    // A bare message instead of LineOf's, so the sender's fields keep their defaults. It goes
    // straight into ChatManager's world list and is not sent by this method.
    auto line = MakeShared<ChatMsg>();
    line->msg = text;
    ChatManager::Instance()->AddWorldChat(line, true, false);
}

void WChatPanel::Addmsg() { AddLocalLine("A line for testing [bqjx]"); }

void WChatPanel::SendInput() {
    // Despite its name this adds the input to the local list, and the box keeps its text.
    if (IsConnected()) AddLocalLine(FilterSensitiveWords::CheckSensitiveWords(InputBox->Text()));
}

void WChatPanel::LogMsg() { MDebug::Log("Input"); }
