/*
 * Decides whether a typed code is a developer command and carries it out on the running game.
 * IsOne tests the prefix and then the channel and account lists; Run strips the prefix and tries a
 * fixed word, a VIP level, a time and a pair of goods id and count, in that order. Run doesn't
 * repeat the tests of IsOne, so a caller has to ask IsOne first.
 */
#include "title/DeveloperCommands.h"

#include "chat/MailSystem.h"
#include "events/missions/EpicMissions.h"
#include "gear/cards/CardDataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "items/VipTowerSys.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/base/Settings.h"

namespace {

// Reads the setting as a comma-separated list and compares whole entries, without the spaces
// around them. Empty entries are passed over, so an unset list doesn't match an empty id.
bool IsListed(const char* setting, const std::string& value) {
    for (auto& entry : Split(Settings::Text(setting), ','))
        if (!entry.empty() && Trim(entry) == value) return true;
    return false;
}

void UnlockStages() {
    Ref<PlayerDataManager> players = PlayerDataManager::Instance();
    // The first call uses the default mode; Elite keeps its own highest level and needs the
    // second.
    players->setCurrentMaxLevel(players->Player.MaxScene);
    players->setCurrentMaxLevel(players->Player.MaxScene, TOLLGATE_MODE::Elite);
}

void LimitEffects(bool on) {
    UIGameManager::Instance()->isLowDevice = on;
    Tell(on ? "Open limit" : "Off limit");
}

void CompleteMissions(int upTo, const char* told) {
    EpicMissions::AutoCompleteMission(upTo);
    Tell(told);
}

const std::map<std::string, Callback<>>& Words() {
    // Built at the first call and kept for the whole run, so the entries capture nothing and fetch
    // their managers when they are run.
    static const std::map<std::string, Callback<>> words{
        {"解锁", UnlockStages},
        {"锁定", [] { PlayerDataManager::Instance()->setCurrentMaxLevel(1); }},
        {"无引导", [] { TutorialStepAnaly::noTutorial = true; }},
        {"加经验", [] { UIGameManager::SetPlayData(100000, true); }},
        {"删邮件", [] { MailSystem::DelteAllMail(); }},
        {"开限制", [] { LimitEffects(true); }},
        {"关限制", [] { LimitEffects(false); }},
        {"测试",
         [] {
             UIGameManager::AllowTestButton = true;
             Tell("Test");
         }},
        {"删卡牌",
         [] {
             CardDataManager::Instance()->DeleteAllCard();
             Tell("Delete card");
         }},
        {"开启十", [] { CompleteMissions(0, "Open the top ten"); }},
        {"开启二十", [] { CompleteMissions(1, "Open the first twenty"); }},
        {"开启三十", [] { CompleteMissions(2, "Open the first thirty"); }}};
    return words;
}

void SetTime(const std::string& text) {
    DateTime time;
    // Unreadable text leaves the clock as it is, and no message appears.
    if (!ParseDateTime(text, time)) return;
    TimeDataManager::SetNowTime(time);
    Tell("Modified time to" + DateText(TimeDataManager::NowTime().shown));
}

}  // namespace

bool DeveloperCommands::IsOne(const std::string& code) {
    const std::string prefix = Settings::Text("developerPrefix");
    Ref<LTolvane> sdk = LTolvane::Instance();
    // An empty prefix turns the commands off; without that test each code would count as prefixed,
    // since any text starts with an empty one.
    return !prefix.empty() && code.starts_with(prefix) && sdk &&
           (IsListed("developerChannels", sdk->getChannelID()) || IsListed("developerUsers", sdk->UID()));
}

void DeveloperCommands::Run(const std::string& code) {
    const std::string command = Replace(code, Settings::Text("developerPrefix"), "");
    if (auto word = Words().find(command); word != Words().end()) return word->second();
    if (command.starts_with("VIP")) {
        // "VIP5" forces level 5. A tail that is no number ends here too and isn't tried as goods.
        if (int level; ParseInt(Replace(command, "VIP", ""), level)) VipTowerSys::ForceVipLevel(level);
        return;
    }
    if (command.starts_with("时间")) return SetTime(Replace(command, "时间", ""));
    const List<std::string> parts = Split(command, '_');
    int id, count;
    // "500_3" means 3 of id 500. The count of parts is tested first, so that both exist when they
    // are parsed.
    if (parts.Count() == 2 && ParseInt(parts[0], id) && ParseInt(parts[1], count))
        UIGameManager::AddAllData(id, count, OUTPUTTYPE::RedeemCode, 1, true);
}
