/*
 * Keeps the mailbox in step with the server. A heartbeat's payload goes through GetSeverMailList
 * and AnalySeverMail into localMailList; reading a notice or claiming a reward goes through
 * DeletMail into a queue of deletions. SendNextDeletion sends one, EndDeletion judges the answer,
 * Settle runs the callback, and PauseAndGoOn starts the next. The set leaving_ keeps mails under
 * deletion from being added again.
 */
#include "chat/MailSystem.h"

#include "hub/Mailbox.h"
#include "net/replies/Reply.h"
#include "save/SaveDataManager.h"
#include "sdk/LTolvane.h"
#include "sdk/ZRVSDK.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

FIELDS(MailSystem, SingleMono<MailSystem>) {}

namespace {

constexpr int kMostMails = 300;         // the rest comes with later heartbeats, once there is room
constexpr float kDeletionPause = 0.1f;  // seconds in which a doubled answer finds nobody waiting
constexpr const char *SAVE_MAIL_LIST = "s3ah4g2j123f", *SAVE_GOT_MAIL_ID = "48fs2d4f1sa321fsafd";

Shared<MailInfo> ReadMailInfo(const JsonValue& element) {
    auto mail = MakeShared<MailInfo>();
    mail->mailId = strict::Text(element, "id");
    // Ids go to the server with "|" between them: such an id would delete other mails.
    if (mail->mailId.find('|') != std::string::npos) throw strict::BadReply("a mail's id is no id");
    // Title and date share one text: Gift_noon gives the title Gift and the date noon. A BadReply
    // costs only this one mail, as AnalySeverMail wraps each in strict::Try.
    const List<std::string> title = Split(strict::Text(element, "title"), '_');
    if (title.Count() < 2) throw strict::BadReply("a mail has no date");
    mail->mailTitle = title[0];
    mail->mailDateTime = title[1];
    mail->mailContent = strict::Text(element, "content");
    mail->mailType = static_cast<MAIL_TYPE>(strict::Int(element, "type"));
    mail->mailValue = strict::Text(element, "value");
    mail->mailIcon = strict::Text(element, "icon");
    return mail;
}

/// By the server's list of mails; false when that can't be read.
bool AreGone(const List<std::string>& ids, const std::string& reply) {
    const JsonValue json = JsonValue::Parse(reply), mails = json["data"];
    if (json["status"].Text() != "1" || !mails.IsList()) return false;
    // An empty list means that all are gone. A listed mail without an id gives false, because it
    // might be one of those asked about.
    return std::ranges::all_of(mails.Items(), [&](const JsonValue& mail) {
        return mail.Has("id") && !ids.Contains(mail["id"].Text());
    });
}

}  // namespace

void MailSystem::GetSeverMailList(const std::string& mailStr, Callback<std::string> onGetSeverOver) {
    if (!AnalySeverMail(mailStr)) return;
    onGetSeverOver(mailStr);
    UpdateMailList();
}

bool MailSystem::AnalySeverMail(const std::string& mailData) {
    if (mailData.empty()) return false;
    const JsonValue json = JsonValue::Parse(mailData);
    if (!json) MDebug::LogError("邮件数据异常" + WithoutSecrets(mailData));
    if (!json["mail"].IsList()) return false;
    for (const JsonValue& element : json["mail"].Items()) {
        if (localMailList.Count() >= kMostMails) break;
        const std::string id = element["id"].Text();
        // A known mail is not read again, which keeps its isRead and isAward marks.
        if (localMailList.ContainsKey(id) || leaving_.contains(id)) continue;
        if (auto mail = strict::Try([&] { return ReadMailInfo(element); })) localMailList.Add(id, *mail);
    }
    return true;
}

Rows<MailInfo> MailSystem::GetMailList() {
    Rows<MailInfo> mails;
    for (auto& [id, mail] : localMailList)
        if (!mail->isDelet) mails.push_back(mail);
    // Dates are compared as text, so the order is by time only while the server writes them in a
    // form that sorts that way. Equal dates keep the order of localMailList.
    std::stable_sort(mails.begin(), mails.end(),
                     [](auto& a, auto& b) { return a->mailDateTime > b->mailDateTime; });
    return mails;
}

int MailSystem::GetNotReadMailNum() {
    return static_cast<int>(std::count_if(localMailList.begin(), localMailList.end(),
                                          [](auto& entry) { return !entry.second->isRead; }));
}

bool DoMailsWait() {
    return std::ranges::any_of(MailSystem::Instance()->GetMailList(),
                               [](auto& mail) { return MailSystem::Waits(*mail); });
}

void MailSystem::ReadMail(const std::string& mailId) {
    const Shared<MailInfo> mail = localMailList.Get(mailId);
    if (!mail) return;
    mail->isRead = true;
    if (mail->mailType != MAIL_TYPE::Notice) return UpdateMailList();
    // The notice leaves the list before the server answers. If the deletion fails, Settle frees
    // its id and a later heartbeat can bring it back.
    localMailList.Remove(mail->mailId);
    DeletMail({}, mail->mailId);
}

void MailSystem::GetAward(Callback<> onDelteSucc, const MailId& mailId) {
    if (mailId) {
        const Shared<MailInfo> mail = localMailList.Get(*mailId);
        if (!mail || mail->isAward) return;
        if (!CanBeGranted(*mail))
            return Tell(
                "This mail's reward can't be read. The mail is kept; please ask the customer service.");
        // Set before the request goes out, so that a second call for this mail stops at the test
        // above.
        mail->isAward = mail->isRead = true;
    }
    DeletMail(std::move(onDelteSucc), mailId);
}

void MailSystem::DeletMail(Callback<> onDeletSuccess, const MailId& mailId) {
    List<std::string> ids;
    if (mailId) {
        ids.push_back(*mailId);
    } else {
        // Ids are collected first, because removing inside the loop could break it. These mails
        // vanish from the list at once, whereas a single claimed mail stays until its deletion has
        // succeeded.
        for (auto& [id, mail] : localMailList)
            if (!mail->isAward && CanBeGranted(*mail)) ids.push_back(id);
        for (const std::string& id : ids) localMailList.Remove(id);
    }
    auto deleted = [ids, onDeletSuccess] {
        for (const std::string& id : ids) localMailList.Remove(id);
        onDeletSuccess();
    };
    SendToServer(ids, deleted, [] { Tell("Mail collection failed, please try again later!"); });
    UpdateMailList();
}

void MailSystem::SendToServer(List<std::string> mailIds, Callback<> onSuccess, Callback<> onFail) {
    // Without ids neither callback runs.
    if (mailIds.empty()) return;
    leaving_.insert(mailIds.begin(), mailIds.end());
    waiting_.push_back({std::move(mailIds), std::move(onSuccess), std::move(onFail)});
    // deleting_ stays set from the sending to the end of the pause, so a deletion that comes
    // meanwhile, even from a callback, only joins the queue.
    if (!deleting_) SendNextDeletion();
}

void MailSystem::SendNextDeletion() {
    deleting_ = !waiting_.empty();
    if (!deleting_) return;
    const Deletion next = waiting_.front();
    waiting_.pop_front();
    LTolvane::Instance()->delMail(
        next.ids, Weak(this, [this, next](const std::string& answer) { EndDeletion(next, answer); }));
}

void MailSystem::EndDeletion(const Deletion& deletion, const std::string& answer) {
    const JsonValue status = JsonValue::Parse(answer)["status"];
    // Code 1 is success and any other number a failure; only a status that is no number leads on
    // to the mailbox.
    if (int code = 0; ParseInt(status.Text(), code)) return Settle(deletion, code == 1);
    // It may have been done all the same, and the reward would be lost: the mailbox tells.
    LTolvane::Instance()->getMailList(Weak(
        this, [this, deletion](const std::string& list) { Settle(deletion, AreGone(deletion.ids, list)); }));
}

void MailSystem::Settle(const Deletion& deletion, bool done) {
    // Started before the callbacks, so the queue goes on even when one of them throws. The pause
    // still lets the callback run before the next deletion is sent.
    StartRoutine(PauseAndGoOn());
    if (done) return deletion.onSuccess();
    // Only a failure frees the ids; after a success they stay in leaving_ for the rest of the run.
    for (const std::string& id : deletion.ids) leaving_.erase(id);
    deletion.onFail();
}

Routine MailSystem::PauseAndGoOn() {
    co_await RealSeconds(kDeletionPause);  // the reward's window stops the game's time
    SendNextDeletion();
}

void MailSystem::DelteAllMail() {
    for (const char* key : {SAVE_MAIL_LIST, "saveMailList", SAVE_GOT_MAIL_ID})
        SaveDataManager::DeleteKey(key);
    // Either answer ends this run, and with it the mails held in memory.
    Ask("Mailbox repair is enabled, please restart the game immediately",
        {"confirm", [] { LTolvane::Instance()->RestartGame(); }},
        {"cancel", [] { ZRVSDK::user.exitGame(); }});
}
