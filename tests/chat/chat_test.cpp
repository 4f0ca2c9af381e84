// The chat, from the hub over real sockets to the stand-in and back.
#include "chat/ChatManager.h"
#include "chat/FriendInfo.h"
#include "chat/SocialNet.h"
#include "chat/SocketManager.h"
#include "chat/socket/NetSocket.h"
#include "chat/ui/ChatElement.h"
#include "chat/ui/ChatInfoWindow.h"
#include "chat/ui/MDezadUzov.h"
#include "chat/ui/NewChatDialog.h"
#include "chat/ui/WChatPanel.h"
#include "devtools/ToolsPanel.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "items/ItemsManager.h"
#include "local/LocalChatServer.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/UnionTest.h"
#include "union/ui/UnionPanelManager.h"

using WCP::ChatElement;
using WCP::ChatType;

namespace {

// Begins in the hub with the made-up players silenced, so that the line counts in a test come from
// what the test itself says.
class Chat : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
        Server().habits.chatters = false;
    }
    static LocalChatServer& Server() { return *LocalChatServer::Instance(); }
    static WCP::WChatPanel& Window() { return *WCP::WChatPanel::Instance(); }
    static ChatManager& Store() { return *ChatManager::Instance(); }
    // The long wait lets the connection come up over its socket, so a test can talk as soon as
    // this returns.
    void Open() {
        UIManagerBase::Instances->OpenPanel(PanelName::Chat_Window, true, true);
        Wait(4.5f);
    }
    void Say(const std::string& text) {
        Window().InputBox->SetText(text);
        Press("Chat_Window/Send");
        Wait(0.3f);
    }
    // Counts from the newest line: with five lines, Cell(2) is row 5 - 1 - 2 = 2. The list must
    // hold more than fromEnd lines.
    static Ref<ChatElement> Cell(int fromEnd = 0) {
        Ref<RecyclingList> list = Window().Owner().GetBelow<RecyclingList>();
        return list->CellOf(list->Count() - 1 - fromEnd)->Get<ChatElement>();
    }
    // The guild has to be known in three places under the same id, 7: to the chat server, in the
    // platform's reply and in the player's own save. If they differ, the client and the server
    // disagree about the room.
    void JoinGuild() {
        LocalChatServer::guildOfPlayer = [] { return 7; };
        local->React("queryUserAllianceId", {.text = R"({"status":1,"data":{"id":7}})"});
        MyGuild::Set(7);
        MyGuild::SetName("Dawn");
    }
};

TEST_F(Chat, ALineComesBackAlsoAfterADroppedConnection) {
    Server().habits.chatters = true;
    PlayerDataManager::Instance()->setCurrentMaxLevel(28, TOLLGATE_MODE::Normal);
    Press("MainPanel/Chat");
    Wait(1.5f);
    ASSERT_TRUE(SocketManager::Instance->EnterChatServer);
    EXPECT_EQ(Store().WorldMsgDatas.Count(), 3) << "the made-up players are talking";
    Server().habits.chatters = false;

    Window().InputBox->SetText("Hello, you idiot ");
    Press("Chat_Window/Emoticons");
    Window().InoutEmoji("cool");
    Shot("chat-emoticons");
    Say(Window().InputBox->Text());
    // The five letters of the masked word become five stars, and the picture follows as a tag
    // after the space that was typed.
    EXPECT_EQ(Cell()->content, "Hello, you ***** <t=1,cool>");
    EXPECT_EQ(Cell()->text->Pictures().Count(), 1);
    EXPECT_TRUE(Cell()->name[1]->IsOn());
    EXPECT_EQ(Window().Cdshow->Text(), "(3 )");
    Shot("chat");
    // The countdown still shows 3, so this line is refused. After the wait an empty line is sent,
    // which must add nothing: three made-up lines and one of the player's make 4.
    Say("too soon");
    EXPECT_EQ(Toast(), "You input too often, please take a break!");
    Wait(3);
    Say("");
    EXPECT_EQ(Store().WorldMsgDatas.Count(), 4);

    // Shortly after the drop the tip is up and the box is locked. Three seconds later the client
    // must have connected again without a press.
    Server().DropAll();
    Wait(0.2f);
    EXPECT_TRUE(Window().tips->IsOn());
    EXPECT_FALSE(Window().InputBox->interactable);
    Wait(3);
    EXPECT_FALSE(Window().tips->IsOn());
    Say("back again");
    EXPECT_EQ(Cell()->content, "back again");

    // There are five lines now, so Cell(2) is row 2, the same entry as WorldMsgDatas[2], the last
    // of the made-up players.
    Cell(2)->ShowInfo();
    Wait(1);
    const std::string speaker = Store().WorldMsgDatas[2]->name;
    EXPECT_NE(ChatInfoWindow::Instance()->nickname->Text().find(speaker), std::string::npos);
    Press("ChatInfo_Window/Like");
    Wait(1);
    EXPECT_EQ(ChatInfoWindow::Instance()->likeNum->Text(), "1");
    Shot("chat-profile");
    Press("ChatInfo_Window/Close");

    Press("Chat_Window/Close");
    Wait(0.5f);
    EXPECT_FALSE(SocketManager::IsOnline());
    Open();
    Say("a second visit");
    // Three made-up lines, two from the first visit and this one: closing the window ends the
    // connection but keeps the lines.
    EXPECT_EQ(Store().WorldMsgDatas.Count(), 6);
    EXPECT_EQ(Wrong(), "");
}

// Logins is read after Open, so the login of the window itself is already in it, and the one more
// that is expected is the new connection after the unreadable length.
TEST_F(Chat, AStreamThatIsOutOfStepBeginsAnew) {
    Open();
    const int logins = Server().Logins();
    Server().SendRaw(std::string(4, '\0'));  // no frame has that length
    Wait(4);
    EXPECT_EQ(Server().Logins(), logins + 1);
    Say("Heard");
    EXPECT_EQ(Cell()->content, "Heard");
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Chat, TheGuildsLinesAreKeptAndSortedWithItsEvents) {
    Open();
    Press("Chat_Window/Guild");
    EXPECT_EQ(Toast(), "Please join the guild");
    EXPECT_EQ(Window().chatType, ChatType::World);

    JoinGuild();
    // The junk must be in place before the guild page is opened with a guild. It is then moved
    // aside under the ending .damaged instead of being lost or stopping the chat.
    const std::string kept = data + "/phone/guild-chat-7";
    Files::Write(kept, "damaged");
    // The later event stands first here, so the order checked below can only come from sorting:
    // time 0 at the top, the typed line in the middle, 9999 at the bottom.
    Store().eventInfoList = {{1, "late", "", EventInfo::Parse("5-Mira-Gold packet"), "9999"},
                             {1, "early", "", "", "0"}};
    Press("Chat_Window/Guild");
    Say("for the guild");
    Press("Chat_Window/System");
    EXPECT_TRUE(Window().noLines->IsOn());
    // The system page takes no lines. The refused text stays in the box, so the player needn't
    // type it again.
    Say("to nobody");
    EXPECT_EQ(Toast(), "Choose World or Guild to talk.");
    EXPECT_EQ(Window().InputBox->Text(), "to nobody");
    Press("Chat_Window/Guild");
    Wait(3);
    ASSERT_EQ(Store().FamilyMsgDatas.Count(), 3);
    EXPECT_EQ(Cell(2)->content, "Welcome to guid!");
    EXPECT_EQ(Cell(1)->content, "for the guild");
    EXPECT_EQ(Cell(0)->content, "感谢Mira发出的Gold packet，老板大气！");
    EXPECT_TRUE(Store().WorldMsgDatas.empty());
    Shot("chat-guild");
    std::string text;
    EXPECT_TRUE(Files::Read(kept + ".damaged", text) && text == "damaged");
}

TEST_F(Chat, HornsAreBoughtAndHeard) {
    // 150 diamonds pay for one horn but not for two, so the second purchase ends in the notice
    // that there aren't enough, and the count stays at 1.
    ItemsManager::SetItems(AllItems::Diamond, 150);
    Open();
    Press("Chat_Window/Horn");
    Press("Chat_Window/BuyHorn");
    Window().labaInput->SetText("Hear me");
    Wait(0.3f);
    Shot("chat-horn");
    Press("Chat_Window/BuyHorn");
    EXPECT_EQ(Toast(), "钻石不够");
    EXPECT_EQ(Preferences::GetInt("WorldMsgCount"), 1);
    Press("Chat_Window/SendHorn");
    Wait(0.3f);
    EXPECT_EQ(Cell()->content, "Hear me");
    EXPECT_FALSE(Window().labaUI->IsOn());
}

TEST_F(Chat, EnterSendsAndEscapeClosesOneBoxAtATime) {
    auto key = [&](const char* name) {
        ScreenDriver::PressKey(name);
        Wait(0.4f);
    };
    Open();
    Window().InputBox->SetText("by key");
    key("Return");
    ASSERT_EQ(Store().WorldMsgDatas.Count(), 1);
    Press("Chat_Window/Horn");
    Wait(0.3f);
    key("Escape");
    EXPECT_TRUE(Window().IsOn() && !Window().labaUI->IsOn());
    // The first Escape closed just the horn box. This one closes the window and must leave the
    // chat server as well.
    key("Escape");
    EXPECT_FALSE(Window().IsOn() || SocketManager::Instance->EnterChatServer);
}

// The scene changes twice between the two lines, so the first can only be there if the store
// outlives the hub.
TEST_F(Chat, GoesOnAfterABattle) {
    Open();
    Say("before");
    Press("Chat_Window/Close");
    Wait(0.5f);
    ToBattle();
    UIGameManager::Instance()->ExitLevel(false, {}, PanelName::Null);
    AwaitScene();
    Open();
    Say("after");
    EXPECT_EQ(Cell(1)->content + " " + Cell()->content, "before after");
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Chat, WhatOthersWriteIsNoMarkup) {
    Open();
    ChatMsg line;
    line.srcUserId = 5;
    line.srcName = "<size=500>" + std::string(5000, 'n');
    line.srcIcon = "../../etc/passwd";
    line.allyLevel = 255;
    line.msg = std::string(60000, 'W');
    for (int i = 0; i < 3; i++) Server().SayToWorld(line);
    // Size tags, blank lines, several picture tags and a last byte that isn't valid UTF-8 share
    // one line. One picture may come of it, and the cell must keep its height of 92, while the
    // 60000 letters of the line before stay below 300.
    line.msg = "<size=500>big</size>\n\n\n<sprite=gold>[gem][nope]<t=1,../x>\xff";
    Server().SayToWorld(line);
    Wait(6);
    EXPECT_EQ(Cell()->text->Pictures().Count(), 1);
    EXPECT_EQ(Cell()->Owner().GetBox()->Size().y, 92);
    EXPECT_LT(Cell(1)->Owner().GetBox()->Size().y, 300);
    EXPECT_EQ(Cell(1)->backGround->Owner().GetBox()->Size().x, 760);
    Shot("chat-hostile");

    line.srcName = "Mira";
    // Together with the four lines above, 124 have been said. The oldest go, so 100 are left and
    // 119 is the last. Fewer than 16 cells show them, since the list uses its cells again for
    // other rows.
    for (int i = 0; i < 120; i++) {
        line.msg = NumberText(i);
        Server().SayToWorld(line);
    }
    Wait(4);
    EXPECT_EQ(Store().WorldMsgDatas.Count(), 100);
    EXPECT_EQ(Cell()->content, "119");
    EXPECT_LT(Window().Owner().GetAllBelow<ChatElement>(true).Count(), 16);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Chat, APrivateLineIsAnsweredAndKept) {
    auto line = MakeShared<ChatMsg>();
    line->srcUserId = SocialNet::UserID();
    line->dstUserId = 42;
    line->msg = "a|b";
    Store().SendPrivateChat(line);
    Wait(1.5f);
    ASSERT_TRUE(Store().GetMsgData(42));
    EXPECT_EQ(Store().UnReadNum(), 1);

    // Emptying the memory first proves that LoadAll brings the talk back from storage. The bar in
    // the text returns as its full-width form, and loaded lines don't count as unread.
    Store().ChatMsgDatas.clear();
    Store().LoadAll();
    ASSERT_EQ(Store().GetMsgData(42)->msgs.Count(), 2);
    EXPECT_EQ(Store().GetMsgData(42)->msgs[0].content, "a｜b");
    EXPECT_EQ(Store().GetMsgData(42)->msgs[1].srcUserId, 42u);
    EXPECT_EQ(Store().UnReadNum(), 0);
}

TEST_F(Chat, PrivateTalksHaveAnEnd) {
    auto say = [&](uint64_t from, uint64_t to, const std::string& text) {
        auto line = MakeShared<ChatMsg>();
        line->srcUserId = from;
        line->dstUserId = to;
        line->msg = text;
        Store().AddChat(line);
    };
    const uint64_t friendId = 42, own = SocialNet::UserID();
    // 151 lines go into one talk, more than it keeps or just as many, so the cap is reached and
    // the newest must be at the back.
    say(own, friendId, "first");
    for (int i = 0; i < 150; i++) say(friendId, own, NumberText(i));
    ASSERT_EQ(Store().GetMsgData(friendId)->msgs.Count(), ChatManager::kMostLines);
    EXPECT_EQ(Store().GetMsgData(friendId)->msgs.back().content, "149");

    say(own, friendId, "an answer");
    // The later date makes the talk with the friend older than those of the 300 strangers.
    // Dropping by age alone would take it first, but an answer from the player protects it.
    Date(2031, 1, 1);
    for (uint64_t stranger = 1000; stranger < 1300; stranger++) say(stranger, own, "buy");
    EXPECT_EQ(static_cast<int>(Store().ChatMsgDatas.size()), ChatManager::kMostTalks);
    EXPECT_TRUE(Store().GetMsgData(friendId)) << "the oldest, but the player answered";
    EXPECT_TRUE(Store().GetMsgData(1299));

    const std::string folder = data + "/chat";
    Wait(3.5f);
    EXPECT_LE(Files::List(folder).size(), 5u) << "one a second";
    // A pause can be the last moment to write, so it saves at once whatever the slow rhythm has
    // left over. The 50 strangers that follow push out older talks, whose files must go too, or
    // the folder would outgrow the cap.
    World::ReportPause(true);
    EXPECT_EQ(static_cast<int>(Files::List(folder).size()), ChatManager::kMostTalks);
    for (uint64_t stranger = 2000; stranger < 2050; stranger++) say(stranger, own, "buy");
    World::ReportPause(true);
    EXPECT_EQ(static_cast<int>(Files::List(folder).size()), ChatManager::kMostTalks);
}

TEST_F(Chat, ABroadcastConnectsByItselfAndIsFiledNowhere) {
    List<std::string> echoes;
    // The hook passes the frame on unchanged and just notes the broadcasts.
    LocalChatServer::meddle = [&](LocalChatServer::Said what, const std::string& frame) {
        if (what == LocalChatServer::Said::Broadcast) echoes.push_back(frame);
        return frame;
    };
    Store().SetGroupId("everybody");
    auto line = MakeShared<ChatMsg>();
    line->msg = "To arms";
    // What is sent without a network is dropped and not kept for later: no echo may come even
    // after the network is back. The second try connects with no chat window open.
    Device::SetNetwork(false);
    Store().SendWorld(line);
    Device::SetNetwork(true);
    Wait(1.5f);
    EXPECT_TRUE(echoes.empty());

    Store().SendWorld(line);
    Wait(1.5f);
    // The hook is static and holds a reference to a local list, so it must be cleared before this
    // test ends.
    LocalChatServer::meddle = nullptr;
    ASSERT_EQ(echoes.Count(), 1);
    EXPECT_NE(echoes[0].find("To arms"), std::string::npos);
    EXPECT_TRUE(Store().WorldMsgDatas.empty() && Store().ChatMsgDatas.empty());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Chat, TheDialogAndTheBarReachTheirRooms) {
    auto useTool = [&](auto operation) {
        operation(*Object::Make("Tools")->Add<ToolsPanel>());
        Wait(0.5f);
    };
    Open();
    JoinGuild();
    useTool([](ToolsPanel& tools) { tools.OpenPreview("Preview_NewChatDialog"); });
    NewChatDialog::instance->input->SetText("text|form");
    Press("Preview_NewChatDialog/Send");
    // Waiting out the pause between two lines makes sure that the next press isn't refused because
    // of this one.
    Wait(NewChatDialog::TALK_CD_TIME + 0.1f);
    EXPECT_EQ(Store().FamilyMsgDatas.Count(), 0) << "the world's page sends nothing";
    Press("Preview_NewChatDialog/Guild");
    Wait(0.5f);
    // Two presses in a row must give one line, not two.
    for (int i = 0; i < 2; i++) Press("Preview_NewChatDialog/Send");
    Wait(0.5f);
    ASSERT_EQ(Store().FamilyMsgDatas.Count(), 1);
    EXPECT_EQ(Store().FamilyMsgDatas[0]->msgs[0].content, "text｜form");
    Shot("chat-dialog");
    Press("ClosePreview");

    useTool([](ToolsPanel& tools) { tools.OpenMessageBar(); });
    Ref<WorldMsgUI> bar = World::FindFirst<WorldMsgUI>();
    bar->msgInput->SetText("To all");
    for (const char* control : {"isHorn", "World", "Send"})
        Press("Preview_WorldMsgUI/" + std::string(control));
    Wait(0.5f);
    EXPECT_EQ(bar->HornText->Text(), "To all");
    Shot("chat-bar");
    Press("Preview_WorldMsgUI/Leave");
    EXPECT_EQ(WorldMsgUI::chatRoomType, WorldMsgUI::kNoRoom);
}

TEST_F(Chat, AFriendsProfileFillsWhatTheServerLeavesOut) {
    FriendInfo known;
    // The id comes as text and the level as a number, and both must load. The missing name becomes
    // the text null, and the empty birthday becomes 1900-1-1.
    known.Load(KXUtil::Dictionary{{"id", "42"}, {"level", 7}, {"birthday", ""}});
    EXPECT_EQ(known.Uid(), 42u);
    EXPECT_EQ(known.name + " " + known.birthday, "null 1900-1-1");
    EXPECT_LT(known.CompareTo(FriendInfo::GetNPCInfo()), 0);
    known.Load(KXUtil::Dictionary{});
    EXPECT_EQ(known.Uid(), 0u) << "its id is -1";
}

// Giving up straight after the start must report the failure by the time Disconnect returns, as
// nothing here waits, and the second Disconnect must add no further report.
TEST_F(Chat, AConnectThatIsGivenUpIsReportedOnce) {
    Shared<KXNet::NetSocket> socket = KXNet::NetSocket::ForAddress(Server().Address());
    List<std::string> reports;
    socket->ConnectAsync([&](const std::string& why) { reports.push_back(why); });
    socket->Disconnect();
    socket->Disconnect();
    EXPECT_EQ(reports, List<std::string>{"[NetSocket InternalAsyncDone] connection is probably closed"});
}

using GuildChat = UnionTest;

TEST_F(GuildChat, OpensFromTheHallAndAMemberSpeaks) {
    Join(kOpenGuild);
    UnionPanelManager::Instance()->BtnOfChat();
    Wait(1.5f);
    Press("Chat_Window/Guild");
    Wait(1);
    const Rows<ChatMsgData>& lines = ChatManager::Instance()->FamilyMsgDatas;
    // The player's own lines have otherId 0, so any other value means that a member has spoken.
    EXPECT_TRUE(std::any_of(lines.begin(), lines.end(), [](auto& line) { return line->otherId != 0; }));
    Shot("chat-hall");
    Press("Chat_Window/Close");
    Wait(1);
    Shot("chat-hall-left");
    EXPECT_EQ(Wrong(), "");
}

TEST_F(GuildChat, IsClosedToWhoeverHasLeft) {
    Join(kOpenGuild);
    Tap({"UnionPanel/Chat"});
    Wait(3.1f);
    Press("Chat_Window/Guild");
    Wait(0.5f);
    Press("Chat_Window/Close");
    Wait(1);
    Tap({"UnionPanel/Members", "Leave", "confirm"});
    Arrive();
    // Closes the notices that lie over the hub after leaving. The limit of five keeps the test
    // from hanging on one that won't close.
    for (int notices = 0; notices < 5 && UIManagerBase::Instances->PanelOpen(PanelName::Null); notices++)
        Escape();
    Press("MainPanel/Chat");
    Wait(3.1f);
    Press("Chat_Window/Guild");
    Wait(0.3f);
    EXPECT_EQ(Toast(), "Please join the guild");
    EXPECT_EQ(WCP::WChatPanel::Instance()->chatType, ChatType::World);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(GuildChat, TellsWhoeverIsSentOutMeanwhile) {
    Join(kOpenGuild);
    UnionPanelManager::Instance()->BtnOfChat();
    Wait(3.1f);
    Press("Chat_Window/Guild");
    // Takes the player out of the guild behind the window's back. The page still shows the guild,
    // so the next line has to notice it, be refused and switch to the world.
    UnionManager::ExitUnionInfo(kOpenGuild, UnionHall::MyUid(), {});
    Wait(1);
    WCP::WChatPanel::Instance()->InputBox->SetText("Anybody here?");
    Press("Chat_Window/Send");
    Wait(0.3f);
    EXPECT_EQ(Toast(), "Please join the guild");
    EXPECT_EQ(WCP::WChatPanel::Instance()->chatType, ChatType::World);
}

}  // namespace
