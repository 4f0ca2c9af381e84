// The list of mails, and the view of one of them.
#pragma once
#include "chat/MailSystem.h"
#include "shell/ui/BasePanel.h"
#include "shell/ui/CellRecord.h"

namespace engine {
class Button;
class Label;
class ScrollView;
}  // namespace engine
class ItemGrid;

using MailAward = ItemGrid;

/// One row of the list.
class MailUIInfo : public Component {
public:
    Ref<Object> redPoint;
    Ref<Object> giftSign, letterSign;  ///< whether there is something to claim
    Ref<Label> mailTitle, mailDateTime;
    Ref<Button> getButton, openDetail;
    Ref<CellRecord> claims, opens;  ///< on these two

    void Show(const Shared<MailInfo>& mail);
};

/// Lies over the list; it is no panel of its own.
class MailDetailWindow : public Component {
public:
    Shared<MailInfo> mailInfo;
    Callback<> onExit;
    Ref<Label> mailTitleTxt, mailContentTxt, mailDateTimeTxt;
    Ref<ScrollView> contentView;
    List<Ref<MailAward>> mailAward;
    Ref<Object> getAwardButton, okButton;
    Ref<Object> deletedNote;  ///< on a notice, which is gone once it was read

    void OnShow(Shared<MailInfo> mail, Callback<> exit = {});
    void RefreshUI();
    void BtnOfGetAward();
    void BtnOfExit();

private:
    void OnShown() override;
};

class MailUI_Window : public BasePanel<MailUI_Window> {
public:
    Ref<Object> mailCellParent, mailCell;
    Ref<MailDetailWindow> detailWindow;
    Ref<Object> noMailTip;
    Ref<Label> unreadText;
    Ref<Button> onekeyButton;
    Rows<MailInfo> mailList;
    int mailNum_NotRead = 0;
    List<Ref<MailUIInfo>> uiInfoList;  ///< never fewer than mails; the others are hidden

    void Draw() override;
    void BtnOfOpenDetail(const Shared<MailInfo>& mail) { detailWindow->OnShow(mail); }
    void BtnOfGetAward(const Shared<MailInfo>& mail);
    /// Claims all mails in one deletion.
    void BtnOfOnkeyGet();
    /// Deletes the mails that were read and bring nothing.
    void BtnOfClearYetRead();
    /// Destroys the rows that have no mail.
    void CheckCellNum();
    /// Makes the row the list's next one.
    void SetUIInfoList(Ref<MailUIInfo> cell);

protected:
    void _OnEnable() override;
    void _OnDisable() override;
    /// Letters come with the heartbeat, and the first may be a minute away.
    void AskService() override;
};
