// The mailbox. Mail comes with the web heartbeat and is kept for this run only; a reward is granted once the
// server has deleted its mail.
#pragma once
#include <set>

#include "engine/storage/Preferences.h"
#include "items/AllItems.h"
#include "shell/base/SingleMono.h"

enum class MAIL_TYPE {
    无回调 = 1,
    奖励 = 2,
    落单补单 = 12,

    Notice = 无回调,
    Reward = 奖励,
    LostOrder = 落单补单,
};  ///< notice, goods, orders that were paid and lost

struct MailInfo {
    std::string mailId;
    MAIL_TYPE mailType = MAIL_TYPE::Notice;  ///< any other number is a plain mail that stays when it is read
    std::string mailTitle, mailContent;
    std::string mailValue;  ///< JSON, by the type
    std::string mailIcon, mailDateTime;
    bool isRead = false;
    bool isAward = false;  ///< its claim has begun
    bool isDelet = false;

    bool CanClaim() const {
        return !isAward && (mailType == MAIL_TYPE::Reward || mailType == MAIL_TYPE::LostOrder);
    }
};

class MailSystem : public SingleMono<MailSystem> {
public:
    using MailId = std::optional<std::string>;  ///< none: every mail whose claim has not begun, and can be

    inline static Dictionary<std::string, Shared<MailInfo>> localMailList;

    /// Takes the mail out of a heartbeat's payload. Without a list of mails in it nobody is told.
    void GetSeverMailList(const std::string& mailStr, Callback<std::string> onGetSeverOver);
    /// Adds the mails that are new; false when the text holds no list of mails.
    bool AnalySeverMail(const std::string& mailData);
    /// After each change of the list, which is nowhere saved.
    static void UpdateMailList() { Preferences::CountChange(); }
    /// Newest first.
    static Rows<MailInfo> GetMailList();
    static int GetNotReadMailNum();
    static int GetTotalMailNum() { return localMailList.Count(); }

    /// A notice is deleted by reading it.
    void ReadMail(const std::string& mailId);
    /// `onDelteSucc` is to grant the reward. A mail is claimed only once, and stays when its reward can't be
    /// granted as it is written.
    void GetAward(Callback<> onDelteSucc, const MailId& mailId);
    void DeletMail(Callback<> onDeletSuccess, const MailId& mailId);
    /// The SDK has one callback for all deletions, so each waits for the answer to the one before. After an
    /// answer that can't be read, or none, the server's mailbox decides.
    void SendToServer(List<std::string> mailIds, Callback<> onSuccess, Callback<> onFail);
    /// Repairs the mailbox.
    static void DelteAllMail();

    // ---- Rewards (MailRewards.cpp). Entries that make no sense are left out.
    /// All of the reward makes sense, and is no more than a mail can bring. Notices have none.
    static bool CanBeGranted(const MailInfo& mail);
    /// It was not opened yet, or holds goods that can be claimed.
    static bool Waits(const MailInfo& mail) {
        return !mail.isRead || (mail.CanClaim() && CanBeGranted(mail));
    }
    inline static AllItems award{};  ///< the last charge point's reward that has no goods to show
    /// {kind, item, count} for each good of a mail with goods.
    static List<List<int>> AnalyMailValue(const std::string& value);
    /// {item, count} for each good that the orders of a mail bring; with `addAward` it delivers them instead.
    static List<List<int>> AnalyStrData(const std::string& str, bool addAward);
    static void ShowGoodsByChargeID(int chargeId);

private:
    struct Deletion {
        List<std::string> ids;
        Callback<> onSuccess, onFail;
    };
    void SendNextDeletion();
    Routine PauseAndGoOn();
    void EndDeletion(const Deletion& deletion, const std::string& answer);
    void Settle(const Deletion& deletion, bool done);

    inline static List<int> goodsId, goodsNum;
    std::deque<Deletion> waiting_;
    bool deleting_ = false;
    std::set<std::string> leaving_;  ///< being deleted, or deleted: a late heartbeat must not bring them back
};
