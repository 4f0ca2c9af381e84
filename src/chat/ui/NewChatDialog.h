// Two further ways into the chat, for layouts that want less than the chat window: a dialog with pages, and a
// bar.
#pragma once
#include "chat/ChatMsgData.h"
#include "chat/NewChatManager.h"

namespace engine {
class Image;
class InputField;
class Label;
class Toggle;
}  // namespace engine
namespace WCP {
class WChatPanel;
}

/// Sends to the guild, in the text form. It shows no lines.
class NewChatDialog : public Component {
public:
    static constexpr float TALK_CD_TIME = 1;  ///< seconds
    inline static Ref<NewChatDialog> instance;
    inline static bool openRedPack = false;
    Ref<Object> WorldChatPage, FamilyChatPage, SystemInfoPage, MessageEditor;
    Ref<InputField> input;
    Rows<ChatMsgData> worldMsgDatas, familyMsgDatas;
    bool chatCD = false, useDisallow = true;

    /// 0 world, 1 guild, 2 system.
    void ShowPage(int page);
    void OnFamilyChatClicked();
    void OnWorldChatClicked() { MessageEditor->SetOn(true); }
    void OnSystemInfoClicked() { MessageEditor->SetOn(false); }
    void OnSend();
    void OnRedPacket() { openRedPack = true; }
    void setTempWithoutDisallow() { useDisallow = false; }
    void ChatCDCall() { chatCD = false; }
    void ClearAllFamilyMessage();
    /// Keeps `worldMsgDatas` the same as the store's list.
    void AftGetWorldMsg(bool cacheMessage);

private:
    void OnFirstFrame() override;
};

class NewChatDiaog_WorldChatHandler : public Component {
public:
    Ref<NewChatDialog> dialog;

private:
    void OnFirstFrame() override;
    void OnDestroyed() override;
    Ref<class ChatManager> store_;
};

class NewChatDiaog_FamilyChatHandler : public Component {
public:
    Ref<NewChatDialog> dialog;

private:
    void OnShown() override { NewChatManager::EnterFamilyChat(); }
    void OnHidden() override;
};

/// Sends lines and horns without a pause, and lets a chat window show them.
class WorldMsgUI : public Component {
public:
    static constexpr int kNoRoom = 0, kWorldRoom = 1, kGuildRoom = 2;
    inline static int chatRoomType = kNoRoom;
    WCP::ChatType chatType = WCP::ChatType::Nono;
    Ref<InputField> msgInput;
    Ref<WCP::WChatPanel> chatPanel;  ///< set by whoever opens the bar, when its layout has none
    Ref<Toggle> isHorn;
    Ref<Image> Hornhead;
    Ref<Label> HornText;

    void SendMsg();
    void EnterServer();
    void EnterFamily();
    void ExitServer();
    void ShowWorldMsg();
    void ShowBighornMsg(const ChatMsgData& msg);

private:
    void OnFirstFrame() override;
};
