// The title screen's cloud archive and its redeem codes.
#include "chat/MailSystem.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "events/VipTowerSys.h"
#include "events/missions/ui/EpicMissionManager.h"
#include "gear/cards/CardDataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "items/EnumOfItems.h"
#include "items/GoodsInfo.h"
#include "net/replies/Reply.h"
#include "net/ui/GameArchiveManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"
#include "shell/ui/TipsWindow.h"
#include "title/ui/CoverManager.h"

// Keys in the saved preferences. With a changed key, existing saves would count as not yet asked
// or not yet rewarded.
static const char* const SAVE_YET_CHECK_ARCHIVE = "3fa2ds1f2";
static const char* const ISFIRSTCOMING = "isvipfirstcomein";

// ---- The cloud archive

void CoverManager::BtnOfOpenArchivePanel() { ShowPanel(PanelName::GameArchive_Window, true); }

void CoverManager::DelayCheckArchive() {
    bool open = LBaseData::GetServerParamI("openArchive", 0) == 1;
    gameArchiveButton->SetOn(open);
    // A closed service returns before the mark is set, so the save is still asked for once the
    // service opens.
    if (!open || MPlayerPrefs::HasKey(SAVE_YET_CHECK_ARCHIVE)) return;
    // The reply may come when the title screen is gone; the reference then tests false and the
    // reply is dropped.
    Ref<CoverManager> self = this;
    LTolvane::Instance()->getArchiveStatus(0, [self](const std::string& reply) {
        if (self) self->getArchiveCallBack(reply);
    });
    // The mark is set when the request goes out, not when its answer comes, so an empty reply
    // isn't followed by another request.
    MPlayerPrefs::SetString(SAVE_YET_CHECK_ARCHIVE, "yet", true);
}

/// The reply holds the key to the account's archive, so only its outline is logged.
static void LogReply(const JsonValue& json, const std::string& reply) {
    MDebug::LogError("archive status " + json["status"].Text() + ", " + std::to_string(reply.size()) +
                     " characters");
}

void CoverManager::getArchiveCallBack(const std::string& reply) {
    // An empty reply counts as no archive. Otherwise only the status "1" leads to the question.
    if (reply.empty()) return;
    const JsonValue json = JsonValue::Parse(reply);
    LogReply(json, reply);
    if (json["status"].Text() == "1") DelayAction(0.5f, [this] { OpenGameArchive(); });
}

void CoverManager::OpenGameArchive() {
    // The button that restores opens the archive window only if the title is still there. The new
    // game button has an empty action, so the present save goes on.
    Ref<CoverManager> self = this;
    TipsWindow::Instance()->CreatPopWindow(
        "Discover Cloud Archives\n We have found an archive that is already associated with your account. Do "
        "you want to "
        "continue the game with your existing archive or start a new game?",
        "恢复存档", "新游戏",
        [self] {
            GameArchiveManager::OnShow(true);
            if (self) self->ShowPanel(PanelName::GameArchive_Window, true);
        },
        {});
}

void CoverManager::CheckArchiveUseByOther() {
    if (VipTowerSys::VipLevel() == 0) return;
    Ref<CoverManager> self = this;
    // Sends 2 where DelayCheckArchive sends 0, and the answer goes to CAYBOCallback, which may
    // wipe this device's progress. Players at VIP level 0 aren't checked.
    LTolvane::Instance()->getArchiveStatus(2, [self](const std::string& reply) {
        if (self) self->CAYBOCallback(reply);
    });
}

// Wipes the local progress once for each code. A code that stands in BeUsedCode.txt has been acted
// on, so the same reply after the restart is ignored; without the list each check could wipe the
// new progress again.
void CoverManager::CAYBOCallback(const std::string& reply) {
    if (reply.empty()) return;
    const JsonValue json = JsonValue::Parse(reply);
    LogReply(json, reply);
    if (json["status"].Text() != "1" || !json["data"].IsObject()) return;
    std::string code = json["data"]["code"].Text();
    std::string archive = LTolvane::Instance()->getGameArchivePath();
    // The folder is all that stands before the last slash: "/a/b/save" gives "/a/b" and
    // "/a/b/BeUsedCode.txt".
    std::string folder = archive.substr(0, archive.rfind('/')), file = folder + "/BeUsedCode.txt", text;
    Files::MakeFolder(folder);
    Files::Read(file, text);
    List<std::string> used;
    // Line breaks separate codes as well as commas, so a file with one code on each line is read
    // like the comma list that is written below.
    for (auto& line : Split(text, '\n'))
        for (auto& piece : Split(line, ',')) used.push_back(piece);
    // Splitting an empty text may give one blank entry, which would be written back as a leading
    // comma.
    if (text.empty()) used.clear();
    if (std::find(used.begin(), used.end(), code) != used.end()) return;
    // The code is written first, and nothing after the wipe: models in memory would write their old state
    // back.
    used.push_back(code);
    Files::Write(file, Join(used, ","));
    Preferences::DeleteAll();
    Preferences::Flush();
    Preferences::Freeze();
    MDebug::LogError("清除本机存档!");
    // Passed for both buttons: the models in memory still hold the wiped progress, so the player
    // isn't offered to play on.
    auto restart = [] { LTolvane::Instance()->RestartGame(); };
    TipsWindow::Instance()->CreatPopWindow(
        "Your archive has been downloaded on a new phone and the native archive will be cleared! Click the "
        "confirmation or "
        "cancel button to restart the game!",
        restart, restart, true);
}

// ---- Redeem codes

void CoverManager::ShowCDKeyWindow(bool Open) { CDKeyWindow->SetOn(Open); }

// Compares whole entries of a comma-separated setting: in "12, 34" the value "34" is found and "3"
// isn't. Empty entries don't match an empty id.
static bool IsListed(const char* setting, const std::string& value) {
    for (auto& entry : Split(Settings::Text(setting), ','))
        if (!entry.empty() && Trim(entry) == value) return true;
    return false;
}

void CoverManager::GetCDKey() {
    // One code at a time. The flag goes up before a code is handled and comes down in
    // AnalysisCDKey, or below after a developer command.
    if (isSendCDKeyData_) return;
    CDkey_ = inputCDKey->Text();
    Ref<LTolvane> sdk = LTolvane::Instance();
    if (!sdk) return AnalysisCDKey(false, "");
    isSendCDKeyData_ = true;
    std::string prefix = Settings::Text("developerPrefix");
    // The prefix alone isn't enough: the channel or the account has to be listed too, or the code
    // goes to the service like any other. An empty prefix turns the commands off, since any text
    // starts with an empty one.
    if (!prefix.empty() && CDkey_.starts_with(prefix) &&
        (IsListed("developerChannels", sdk->getChannelID()) || IsListed("developerUsers", sdk->UID()))) {
        MDebug::Log(CDkey_);
        // An exception in a command ends in Guard, so the flag still comes down and another code
        // can be entered.
        Guard("developer command", [&] { UsePrivateCDKey(); });
        isSendCDKeyData_ = false;
        return;
    }
    MDebug::Log(CDkey_);
    Ref<CoverManager> self = this;
    sdk->GetCDKeyData(CDkey_, [self](bool ok, const std::string& reply) {
        if (self) self->AnalysisCDKey(ok, reply);
    });
}

/// What one reward of a reply is called: "kind_id_count".
static std::string AnalysisString(const std::string& entry, bool& giftBox) {
    auto parts = Split(entry, '_');
    int kind, id, count;
    // "1_30_500" gives kind 1, id 30 and count 500, and so the text for 500 experience. Further
    // parts are ignored; too few parts or a part that is no number throws, which AnalysisCDKey
    // turns into a failed reply.
    if (parts.size() < 3 || !ParseInt(parts[0], kind) || !ParseInt(parts[1], id) ||
        !ParseInt(parts[2], count))
        throw std::runtime_error("no reward: " + entry);
    // Or-ed in, so that one gift box among several rewards keeps the flag set.
    giftBox |= id >= 7001 && id <= 7009;
    // Kind 3 is the unlock whatever its id, so this test comes before the others.
    if (id == 99999 || id == 100021 || kind == 3) return "解锁全部关卡 ";
    // The level is the distance from 90020: 90025 reads as VIP 5, and the range covers levels 1 to
    // 12.
    if (id >= 90021 && id <= 90032) return "强制VIP " + std::to_string(id - 90020);
    if (id == 30) return "增加玩家经验" + std::to_string(count);
    if (id == 100012) return "删除本地邮件";
    if (id == 100025) return "删除卡牌";
    return EnumOfItems::GetItemsType(id, ItemType::Name) + "*" + std::to_string(count) + "个 ";
}

// Builds the text that tells what a reply gave; the goods themselves aren't added here.
void CoverManager::AnalysisCDKey(bool ok, const std::string& reply) {
    // Comes first, so that each way out below leaves the window ready for another code.
    isSendCDKeyData_ = false;
    MDebug::Log(ok, reply);
    std::string tip;
    bool giftBox = false;
    // One unreadable entry throws out of the loop and makes `well` false, so the text built up to
    // then isn't shown.
    bool well = ok && Guard("redeem reply", [&] {
                    for (const JsonValue& entry : strict::Items(JsonValue::Parse(reply), "data")) {
                        MDebug::Log(entry.Text());
                        tip += AnalysisString(entry.Text(), giftBox);
                    }
                });
    if (!well) return TipsWindow::Instance()->CreatTips("The redemption code has expired!");
    if (giftBox) tip += "\n商城礼包物品自动发放";
    TipsWindow::Instance()->CreatTips(tip);
    // Reached only after a good reply; after a failure the window stays open for another try.
    CDKeyWindow->SetOn(false);
}

void CoverManager::UsePrivateCDKey() {
    std::string command = Replace(CDkey_, Settings::Text("developerPrefix"), "");
    Ref<PlayerDataManager> players = PlayerDataManager::Instance();
    Ref<UIGameManager> hub = UIGameManager::Instance();
    auto tip = [](const std::string& text) { TipsWindow::Instance()->CreatTips(text); };
    // Built anew for each command, so the entries can capture the locals by reference: the chosen
    // one runs before this method returns.
    const std::map<std::string, Callback<>> words = {
        {"解锁",
         [&] {
             // The first call uses the default mode; the second raises the other mode to the same
             // level.
             players->setCurrentMaxLevel(players->Player.MaxScene);
             players->setCurrentMaxLevel(players->Player.MaxScene, TOLLGATE_MODE::精英);
         }},
        {"锁定", [&] { players->setCurrentMaxLevel(1); }},
        {"无引导", [&] { TutorialStepAnaly::noTutorial = true; }},
        {"加经验", [&] { hub->SetPlayData(100000, true); }},
        {"删邮件", [&] { MailSystem::DelteAllMail(); }},
        {"开限制",
         [&] {
             hub->isLowDevice = true;
             tip("Open limit");
         }},
        {"关限制",
         [&] {
             hub->isLowDevice = false;
             tip("Off limit");
         }},
        {"测试",
         [&] {
             UIGameManager::AllowTestButton = true;
             tip("Test");
         }},
        {"删卡牌",
         [&] {
             CardDataManager::Instance()->DeleteAllCard();
             tip("Delete card");
         }},
        {"开启十",
         [&] {
             EpicMissionManager::AutoCompleteMission(0);
             tip("Open the top ten");
         }},
        {"开启二十",
         [&] {
             EpicMissionManager::AutoCompleteMission(1);
             tip("Open the first twenty");
         }},
        {"开启三十", [&] {
             EpicMissionManager::AutoCompleteMission(2);
             tip("Open the first thirty");
         }}};
    // Whole words go first, then the "VIP" and time prefixes, and last a pair of numbers. A
    // command that fits none of them does nothing.
    if (auto word = words.find(command); word != words.end()) return word->second();
    if (command.starts_with("VIP")) {
        int level;
        // "VIP7" forces level 7; a tail that is no number is dropped without a message.
        if (ParseInt(Replace(command, "VIP", ""), level)) VipTowerSys::ForceVipLevel(level);
        return;
    }
    if (command.starts_with("时间")) {
        DateTime time;
        // Unreadable text leaves the clock alone. The message below reads the time back from
        // TimeDataManager instead of repeating the input.
        if (!ParseDateTime(Replace(command, "时间", ""), time)) return;
        TimeDataManager::SetNowTime(time);
        return tip("Modified time to" + DateText(TimeDataManager::NowTime().shown));
    }
    auto parts = Split(command, '_');
    int id, count;
    // "500_3" adds 3 of id 500. The size is tested first, so that both parts exist when they are
    // parsed.
    if (parts.size() == 2 && ParseInt(parts[0], id) && ParseInt(parts[1], count))
        hub->AddAllData(id, count, OUTPUTTYPE::兑换码, 1, true);
}

// ---- First entry in the VIP build

void CoverManager::ShowVIPRewards() {
    DelayAction(2, [this] { VIPVersionRewards(); });
}

void CoverManager::VIPVersionRewards() {
    if (MPlayerPrefs::HasKey(ISFIRSTCOMING)) return;
    for (GoodsInfo goods : {GoodsInfo(AllItems::FiveStarDirectRise, 1, 1),
                            GoodsInfo(AllItems::Diamond, 500, 1), GoodsInfo(AllItems::Plasma, 1000, 1)}) {
        // The window is filled from the same entries that are added to the player's goods, so the
        // two agree.
        goodsInfos_.push_back(goods);
        UIGameManager::Instance()->AddAllData(goods.Id(), goods.Num, OUTPUTTYPE::不发送, 1, true);
    }
    UIGameManager::Instance()->SetGetWindowUI(goodsInfos_);
    // Set once the goods are added; the test at the top then ends later calls for this save.
    MPlayerPrefs::SetInt(ISFIRSTCOMING, 1);
}
