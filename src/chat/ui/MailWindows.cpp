/*
 * Shows the mails as a list and one of them as a letter, and hands out what they bring. A row and
 * the letter both claim through Claim, the button for all through DeliverAll, and the goods are
 * granted in the callback given to MailSystem's GetAward. GoodsOf reads a mail's goods for the
 * preview as well as for the grant. Rows are reused: Draw binds them to the current mails and adds
 * what is missing.
 */
#include "chat/ui/MailWindows.h"

#include "chat/HeartBeatManager.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "items/Deals.h"
#include "items/ui/ItemGrid.h"
#include "save/SaveDatas.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"

FIELDS(MailUIInfo) {
    FIELD(redPoint);
    FIELD(giftSign);
    FIELD(letterSign);
    FIELD(mailTitle);
    FIELD(mailDateTime);
    FIELD(getButton);
    FIELD(openDetail);
}
FIELDS(MailDetailWindow) {
    FIELD(mailTitleTxt);
    FIELD(mailContentTxt);
    FIELD(mailDateTimeTxt);
    FIELD(contentView);
    FIELD(mailAward);
    FIELD(getAwardButton);
    FIELD(okButton);
    FIELD(deletedNote);
    OPERATION(BtnOfGetAward);
    OPERATION(BtnOfExit);
}
FIELDS(MailUI_Window, BasePanel<MailUI_Window>) {
    FIELD(mailCellParent);
    FIELD(mailCell);
    FIELD(detailWindow);
    FIELD(noMailTip);
    FIELD(unreadText);
    FIELD(onekeyButton);
    OPERATION(BtnOfOnkeyGet);
    OPERATION(BtnOfClearYetRead);
}

namespace {

constexpr int kLongestTitle = 40, kLongestDate = 24, kLongestContent = 4000;  // what is shown of them
constexpr int kQuality = 1;

// Cut first; a line break then becomes one blank, so the text doesn't grow again.
std::string OneLine(const std::string& text, int most) { return Replace(TextPart(text, 0, most), "\n", " "); }

/// What the mail shows as its reward.
List<GoodsInfo> GoodsOf(const MailInfo& mail) {
    // The two kinds keep item and number in different places: {7, 20, 3} in a reward and {20, 3}
    // in an order both mean 3 of item 20. Other kinds of mail give an empty list.
    List<GoodsInfo> goods;
    if (mail.mailType == MAIL_TYPE::Reward)
        for (const List<int>& entry : MailSystem::AnalyMailValue(mail.mailValue))
            goods.emplace_back(entry[1], entry[2], kQuality);
    if (mail.mailType == MAIL_TYPE::LostOrder)
        for (const List<int>& pair : MailSystem::AnalyStrData(mail.mailValue, false))
            goods.emplace_back(pair[0], pair[1], kQuality);
    return goods;
}

/// Grants it, and tells what has come.
List<GoodsInfo> Receive(const MailInfo& mail) {
    const List<GoodsInfo> goods = GoodsOf(mail);  // first: a delivery changes what an order shows
    if (mail.mailType != MAIL_TYPE::LostOrder) return Deals::Grant(goods, OUTPUTTYPE::Mail);
    // `true` carries the order out, where GoodsOf passes `false` just to read it. The goods of an
    // order must therefore not go through Deals::Grant as well.
    MailSystem::AnalyStrData(mail.mailValue, true);
    return goods;
}

void ShowReward(const List<GoodsInfo>& goods, bool isOrder) {
    // An order without goods to show is named by MailSystem::award, which is read here, after
    // Receive has run.
    if (!goods.empty()) return UIGameManager::SetGetWindowUI(goods);
    UIGameManager::CreatTips(isOrder ? "Get " + UIGameManager::GetItmeName(IdOf(MailSystem::award)) +
                                           "1, the reward has been automatically send!"
                                     : "There are no rewards to receive!");
}

void Deliver(const MailInfo& mail) {
    Preferences::FlushAfterFrame();
    ShowReward(Receive(mail), mail.mailType == MAIL_TYPE::LostOrder);
}

/// Goods of the same kind are shown as one.
void DeliverAll(const Rows<MailInfo>& mails) {
    // Lives until the end of the function, so that one batch spans the grants of all the mails.
    SaveBatch once;
    Preferences::FlushAfterFrame();
    // Summed in 64 bits: two mails with 2,000,000,000 of an item make 4,000,000,000, more than an
    // int holds.
    Dictionary<int, int64_t> totals;
    bool orders = false;
    for (const Shared<MailInfo>& mail : mails) {
        orders |= mail->mailType == MAIL_TYPE::LostOrder;
        // Guarded one by one, so that a mail that fails doesn't keep the following ones from being
        // granted.
        Guard("the reward of a mail", [&] {
            for (const GoodsInfo& good : Receive(*mail)) totals[good.Id()] += good.Num;
        });
    }
    List<GoodsInfo> goods;
    for (auto [item, total] : totals) goods.emplace_back(item, ToInt(static_cast<double>(total)), kQuality);
    ShowReward(goods, orders);
}

/// The reward comes also when the window is gone by the time the server answers.
void Claim(Shared<MailInfo> mail, Callback<> after) {
    if (!mail->CanClaim()) return;
    // Holds the mail itself and no window, so the mail lives until the answer comes. What has to
    // happen in a window belongs in `after`.
    auto deliver = [mail, after] {
        Deliver(*mail);
        after();
    };
    MailSystem::Instance()->GetAward(deliver, mail->mailId);
}

}  // namespace

void MailUIInfo::Show(const Shared<MailInfo>& mail) {
    // The buttons pass on the record stored here, so a row that is reused for another mail needs
    // no new handlers.
    claims->shown = opens->shown = mail;
    redPoint->SetOn(MailSystem::Waits(*mail));
    giftSign->SetOn(mail->CanClaim());
    letterSign->SetOn(!mail->CanClaim());
    mailTitle->SetText(OneLine(mail->mailTitle, kLongestTitle));
    mailDateTime->SetText("Date: " + OneLine(mail->mailDateTime, kLongestDate));
    getButton->Owner().SetOn(mail->CanClaim());
}

// ---- One mail

void MailDetailWindow::OnShow(Shared<MailInfo> mail, Callback<> exit) {
    // Off and on again, so that OnShown runs even when another letter is already open. The mail
    // has to be set in between, since OnShown reads it.
    Owner().SetOn(false);
    mailInfo = std::move(mail);
    onExit = std::move(exit);
    Owner().SetOn(true);
}

void MailDetailWindow::OnShown() {
    // The object can be shown before it was given a mail.
    if (!mailInfo) return;
    RefreshUI();
    contentView->ScrollToTop();
    // Comes last: reading a notice makes it go away, and by now its text is on the screen.
    MailSystem::Instance()->ReadMail(mailInfo->mailId);
}

void MailDetailWindow::RefreshUI() {
    mailTitleTxt->SetText(OneLine(mailInfo->mailTitle, kLongestTitle));
    mailContentTxt->SetText(TextPart(mailInfo->mailContent, 0, kLongestContent));
    mailDateTimeTxt->SetText(OneLine(mailInfo->mailDateTime, kLongestDate));
    // A mail with nothing left to claim gets an empty list, which hides all the cells below.
    const List<GoodsInfo> goods = mailInfo->CanClaim() ? GoodsOf(*mailInfo) : List<GoodsInfo>();
    // The layout's cells limit the preview: with 5 cells and 7 goods the first 5 are seen, while a
    // claim still grants all 7.
    for (int i = 0; i < mailAward.Count(); i++) {
        Object& awardObj = mailAward[i]->Owner();
        awardObj.SetOn(goods.HasIndex(i));
        if (goods.HasIndex(i)) mailAward[i]->Show(goods[i]);
    }
    getAwardButton->SetOn(mailInfo->CanClaim());
    okButton->SetOn(!mailInfo->CanClaim());
    deletedNote->SetOn(mailInfo->mailType == MAIL_TYPE::Notice);
}

void MailDetailWindow::BtnOfGetAward() {
    Claim(mailInfo, Weak(this, [this, claimed = mailInfo] {
              // The player may have opened another letter before the server answered; that one
              // stays open.
              if (mailInfo == claimed) BtnOfExit();
          }));
}

void MailDetailWindow::BtnOfExit() {
    Owner().SetOn(false);
    onExit();
}

// ---- The list

void MailUI_Window::AskService() {
    if (Ref<LTolvane> sdk = LTolvane::Instance()) sdk->checkHeart(&HeartBeatManager::OnCheckHeartCallBack);
}

void MailUI_Window::_OnEnable() {
    Owner().Find("Frame/Body")->BringOnTop();  // a letter's shade covers the title and the close button too
    detailWindow->Owner().SetOn(false);
}

void MailUI_Window::_OnDisable() { detailWindow->Owner().SetOn(false); }

void MailUI_Window::Draw() {
    mailList = MailSystem::GetMailList();
    mailNum_NotRead = MailSystem::GetNotReadMailNum();
    // Rows are added but not removed here. With 8 rows and 5 mails, rows 5 to 7 are switched off
    // below and wait for later mails.
    while (uiInfoList.Count() < mailList.Count())
        SetUIInfoList(mailCell->Copy(mailCellParent.Get())->Get<MailUIInfo>());
    for (int i = 0; i < uiInfoList.Count(); i++) {
        uiInfoList[i]->Owner().SetOn(mailList.HasIndex(i));
        if (mailList.HasIndex(i)) uiInfoList[i]->Show(mailList[i]);
    }
    noMailTip->SetOn(mailList.empty());
    unreadText->SetText(mailNum_NotRead > 0 ? NumberText(mailNum_NotRead) + " unread" : "");
    onekeyButton->SetInteractable(!mailList.empty());
}

void MailUI_Window::SetUIInfoList(Ref<MailUIInfo> cell) {
    cell->Owner().SetName("Cell" + NumberText(uiInfoList.Count()));
    cell->opens = CellRecord::Add(&cell->openDetail->Owner(), [this](CellRecord::Record mail) {
        // The cast holds because Show stores nothing but a MailInfo in these records.
        BtnOfOpenDetail(std::static_pointer_cast<MailInfo>(mail));
    });
    cell->claims = CellRecord::Add(&cell->getButton->Owner(), [this](CellRecord::Record mail) {
        BtnOfGetAward(std::static_pointer_cast<MailInfo>(mail));
    });
    uiInfoList.push_back(cell);
}

void MailUI_Window::CheckCellNum() {
    // Goes by the list of the last Draw and from the back, so the remaining rows keep their
    // places.
    for (; uiInfoList.Count() > mailList.Count(); uiInfoList.pop_back())
        uiInfoList.back()->Owner().DestroyNow();
}

void MailUI_Window::BtnOfGetAward(const Shared<MailInfo>& mail) { Claim(mail, {}); }

void MailUI_Window::BtnOfOnkeyGet() {
    Rows<MailInfo> mails = MailSystem::GetMailList();
    // Works on a copy of the list, which the callback then keeps until the answer.
    const auto refused =
        std::erase_if(mails, [](auto& mail) { return mail->isAward || !MailSystem::CanBeGranted(*mail); });
    // Three mails that are all refused bring the tip; a list that was empty from the start brings
    // nothing.
    if (refused > 0 && mails.empty()) UIGameManager::CreatTips("There are no rewards to receive!");
    if (mails.empty()) return;
    MailSystem::Instance()->GetAward([mails] { DeliverAll(mails); }, std::nullopt);
}

void MailUI_Window::BtnOfClearYetRead() {
    // A read mail whose reward can still be claimed stays.
    for (const Shared<MailInfo>& mail : MailSystem::GetMailList())
        if (mail->isRead && !mail->isAward && !mail->CanClaim()) {
            // Taken from the local list at once, without waiting for the server; the request has
            // an empty callback.
            MailSystem::localMailList.Remove(mail->mailId);
            MailSystem::Instance()->DeletMail({}, mail->mailId);
        }
}
