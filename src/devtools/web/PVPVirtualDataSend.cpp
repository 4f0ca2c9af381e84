/*
 * Uploads invented player archives and leaderboard entries to the PVP service. For archives, a
 * table row is turned into JSON, posted through PCTester::Post under a made-up account number, and
 * waited for before the next row starts. Leaderboard entries take another path: random heroes are
 * created for the configured test accounts and handed to SendRankInfo. VritualRankInfo offers the
 * upload and a leaderboard query as operations.
 */
#include "devtools/web/PVPVirtualDataSend.h"

#include "data/DataManager.h"
#include "devtools/sheets/Sheets.h"
#include "devtools/web/PCTester.h"
#include "heroes/RoleDataManager.h"
#include "pvp/PVPDataManager.h"
#include "pvp/rows/PlayerDataXml.h"
#include "save/base/RoleSaveData.h"
#include "save/base/SaveKey.h"
#include "sdk/SendRankInfo.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Settings.h"

FIELDS(VritualRankInfo, Component) {
    FIELD(sendData);
    FIELD(getData);
    OPERATION(SendVritualData);
    OPERATION(GetVritualData);
}

// Both ends are included, which makes 50 rows. The table needs an entry for each of these indexes.
static constexpr int kFirstRow = 10, kLastRow = 59;
// Used for the hero entries only; the snapshot takes its levels and stars from the table row.
static constexpr int kHeroLevel = 50, kHeroQuality = 5;

static JsonValue ListOf(const List<int>& numbers) {
    JsonValue list = JsonValue::List();
    for (int number : numbers) list.Add(number);
    return list;
}

// Blanks around an entry are cut and empty entries skipped, so "7, 8,,9" gives 7, 8 and 9. A blank
// setting gives an empty list, and SendHightRoleNPC then sends nothing.
List<std::string> PVPVirtualDataSend::testuids() {
    List<std::string> uids;
    for (auto& uid : Split(Settings::Text("sdk.testUsers"), ','))
        if (!Trim(uid).empty()) uids.emplace_back(Trim(uid));
    return uids;
}

// The row lists form ids, and each is looked up to get the base id of its hero. heroes and forms
// therefore run in parallel, which the loop at the end relies on. The index is not checked here,
// and each form id has to be known to RoleDataManager.
JsonValue PVPVirtualDataSend::SetPlayerData(int index, const std::string& type) {
    using MyExtendScript::ToIntArray;
    const PlayerDataXml& row = *DataManager::playerDataXml()[index];
    const List<int> forms = ToIntArray(row.roleId, ',');
    List<int> heroes;
    for (int form : forms) heroes.push_back(RoleDataManager::Instance()->FindRoleNotClone(form)->BaseID());

    JsonValue snapshot = JsonValue::Object();
    // "ids" holds the base ids and "tids" the forms, in the same order; levels and stars follow in
    // the row's own order.
    snapshot.Set("ids", ListOf(heroes)).Set("tids", ListOf(forms));
    snapshot.Set("lvs", ListOf(ToIntArray(row.roleLv, ',')))
        .Set("sts", ListOf(ToIntArray(row.roleStar, ',')));
    snapshot.Set("p", row.power).Set("gV", 1).Set("skl", "");

    // The snapshot goes under `type`, and next to it each hero gets an entry under its base id,
    // with the form as its skin. Two forms of one hero would therefore share a key.
    JsonValue archive = JsonValue::Object().Set(type, snapshot);
    for (int i = 0; i < heroes.Count(); i++) {
        RoleSaveData hero;
        hero.ID = heroes[i];
        hero.useSkinId = forms[i];
        hero.Level = kHeroLevel;
        hero.Quality = kHeroQuality;
        archive.Set(NumberText(hero.ID), hero.ToString());
    }
    return archive;
}

// The account is "100" followed by the row number, so the rows go to 10010 up to 10059. Running it
// again addresses the same accounts. The snapshot's key is the number of pvp1 written as text.
void PVPVirtualDataSend::SendPlayerData() {
    AnalyTXT::txtToList("PlayerName");
    Log::WriteQuietly(LogLevel::Error, "开始");
    const std::string type = NumberText(static_cast<int>(SAVE_KEY_ENUM::pvp1));
    for (int row = kFirstRow; row <= kLastRow; row++)
        getFromServer("qlmandroid/setArchive", "100" + NumberText(row),
                      {{"data", SetPlayerData(row, type).ToString()}, {"archive_type", "1"}});
    Log::WriteQuietly(LogLevel::Error, "结束");
}

// Without an address it returns at once and logs nothing. Otherwise the reply is logged as it
// came, at error level, and is not examined.
void PVPVirtualDataSend::getFromServer(const std::string& url, const std::string& uid,
                                       const WebRequest::Form& datas) {
    auto request =
        PCTester::Post(url, Settings::Text("sdk.testChannel"), Settings::Text("sdk.testApp"), uid, datas);
    if (!request) return;
    request->WaitHere();
    Log::WriteQuietly(LogLevel::Error, request->Bytes());
}

// The score is drawn on its own and is not worked out from the hero sent with it. Range leaves out
// its upper end, which makes it fit for an index into the list, while RangeInclusive can yield
// both ends: quality 2 to 5, level 30 to 59. RoleList must not be empty.
void PVPVirtualDataSend::SendHightRoleNPC() {
    const auto& heroes = RoleDataManager::Instance()->RoleList;
    for (auto& uid : testuids()) {
        const int value = Random::Range(10000, 800000), id = heroes[Random::Range(0, heroes.Count())]->RoleID;
        const int quality = Random::RangeInclusive(2, 5), level = Random::RangeInclusive(30, 59);
        SendRankInfo::SendRankData(RANK_TYPE::role_highest_fighting_power, value,
                                   RoleDataManager::Instance()->CreateRole(id, quality, level), uid, true);
    }
}

void PVPVirtualDataSend::SendPlayerDataBack(bool, const std::string& str) {
    Log::Info("上传玩家列数据:" + str);
}

// The pvp3 data goes first, through PVPDataManager; the table rows that follow are filed under
// pvp1.
void VritualRankInfo::SendVritualData() {
    PVPDataManager::SendVirtulPlayerData(SAVE_KEY_ENUM::pvp3);
    PVPVirtualDataSend::SendPlayerData();
}

void VritualRankInfo::GetVritualData() { SendRankInfo::GetRankData(RANK_TYPE::pvp_1v1, DebugString); }
