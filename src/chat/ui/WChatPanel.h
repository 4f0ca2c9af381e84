// The chat window: the world's and the guild's lines, the input with its emoticons, and the horn. While it is
// shown the connection is kept up. A line that is sent is shown only when the server sends it back.
#pragma once
#include "chat/ChatMsgData.h"
#include "chat/NewChatManager.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class InputField;
class Label;
class RecyclingList;
}  // namespace engine

namespace WCP {

class WChatPanel : public BasePanel<WChatPanel> {
public:
    float cd = 3, tempcd = 0;      ///< seconds: between two lines, and since the last one
    List<Ref<Object>> choseImage;  ///< by ChatType
    List<Ref<Label>> choseText;
    int WorldMsgSendCount = 0;    ///< horns bought
    std::string chatElementName;  ///< the child that the list copies for its cells
    Ref<Object> labaUI;           ///< the horn's box
    Ref<InputField> labaInput, InputBox;
    Ref<Label> emojiTx;
    Ref<Label> tips;  ///< its parent covers the list while there is no connection
    Ref<Label> worldmsgcountTex, Cdshow;
    Ref<Object> emojiPicker, noLines;
    Ref<Object> standInNote;  ///< shown while no real server is set
    ChatType chatType = ChatType::Nono;
    /// The guild's hall then shows its side bar again.
    inline static Event<> Closed;
    /// For who opens the window next: as soon as it is connected it shows the guild's lines.
    static void StartWithGuild() { startsWithGuild_ = true; }
    int isHorn = 0;  ///< the `type` of every line that is sent

    void EnterServer();
    void EnterFamily();
    void EnterSystem();
    void SendMsg();
    void ExitChat() { HidePanelSelf(); }

    void ShowLaba() { labaUI->SetOn(true); }
    void CloseLaba() { labaUI->SetOn(false); }
    /// Held back neither by the connection, nor by the pause between lines, nor by the horns bought.
    void LabaSendMsg();
    void BuyWdmsg();

    void ShowEmoji() { emojiPicker->SetOn(!emojiPicker->IsOnSelf()); }
    void HideEmoji() { emojiPicker->SetOn(false); }
    void InoutEmoji(std::string id);

    /// Shows the world's lines (0) or the guild's, with the newest in view.
    void Rebuild(int type);
    void AddChatAndUpdate(bool /*isLeft*/, const std::string& /*info*/, int type) { Rebuild(type); }
    void ShowWorldMsg();
    void ClearCells();
    void Draw() override;

    // ---- For developers
    void Test();
    void Addmsg();
    /// Puts the input into the world's list without sending it.
    void SendInput();
    void LogMsg();
    void Clear() { Rebuild(0); }

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void OnFrame() override;
    void AskForGuild();
    void WatchConnection();
    void ShowTip(bool on);
    void ChooseTab(ChatType tab);
    Shared<ChatMsg> LineOf(const std::string& text) const;
    void AddLocalLine(const std::string& text);

    inline static bool startsWithGuild_ = false;
    Ref<RecyclingList> m_scrollRect;
    Rows<ChatMsgData> lines_;  ///< those in the list
    float tempTpserver = 0;    ///< seconds since the last try to enter
};

}  // namespace WCP
