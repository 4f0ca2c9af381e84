/*
 * Reads the player's saved data at the start, resets it on request and uploads a copy of it as one
 * JSON document. Load carries old data over once, guarded by a key in the preferences, and then
 * does the regular reads. From then on OnFrame runs a clock, tempTime, and when it is full and
 * SendDataCache holds something, the profile, both teams and the preference blocks are added to
 * that cache and sent. An accepted reply sets isSend, which stops further uploads, and empties the
 * cache; a refused one leaves both alone, so the same cache is tried again after the next pause.
 */
#include "net/ServerSaveManager.h"

#include "engine/platform/AppFocus.h"
#include "engine/storage/Preferences.h"
#include "events/festival/FestivalRecord.h"
#include "events/missions/EpicMissions.h"
#include "events/welfare/WelfareRecord.h"
#include "gear/cards/CardDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/SkillData.h"
#include "hub/ui/OpenNFuntionManager.h"
#include "items/DailyBox.h"
#include "items/ItemsManager.h"
#include "items/shop/GiftBoxSales.h"
#include "items/shop/LimitedGoods.h"
#include "items/shop/SummonState.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/WorldBoss.h"
#include "net/replies/PvpData.h"
#include "pvp/MultiPVPManager.h"
#include "pvp/PVPDataManager.h"
#include "pvp/ui/MultiPvpPanel.h"
#include "recharge/CoinExchange.h"
#include "recharge/GiftCenterRecord.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/VipClaims.h"
#include "recharge/ui/MembersGift.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "save/TutorialRecord.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "skins/shop/ui/SkinShopMonthCard.h"
#include "skins/ui/TestSkinEndManager.h"
#include "stages/MapDataManager.h"
#include "title/ui/CoverManager.h"

FIELDS(ServerSaveManager, Component) {}

constexpr float kPause = 4, kAfterFocus = 1.5f;  // seconds
constexpr int kFirstUploadedStage = 9;
constexpr const char *kProfile = "1", *kStoryTeam = "2", *kTeamOf3v3 = "3";

// ---- The start

void ServerSaveManager::OnCreated() {
    // Gaining and losing the focus both set the clock to 1.5, so an upload is then about 2.5
    // seconds of frames away, even if the clock had already been full.
    AppFocus::changed.Add(this, [this](bool) { tempTime = kAfterFocus; });
    Load();
}

void ServerSaveManager::Load() {
    // Just the presence of the key matters, not its value. It is written after the old readers
    // have run, so a start that breaks off among them repeats them next time.
    if (!MPlayerPrefs::HasKey("readold")) {
        MDebug::Log("no readold");
        OnOldUserLoad();
        MPlayerPrefs::SetInt("readold", 1);
    }
    InitUserData();
}

void ServerSaveManager::OnOldUserLoad() {
    MembersGift::ReadOldData();
    TestSkinEndManager::ReadOldData();
    UIGameManager::ReadOldData();
    CoverManager::ReadOldData();
    CoinExchange::ReadOldData();
    VipClaims::ReadOldData();
    WorldBoss::ReadOldData();
    WorldBossTeam::ReadOldData();
    DailyBox::ReadOldData();
    TutorialRecord::ReadTeachOldData();
    OpenNFuntionManager::ReadOldData();
    SkinShopMonthCard::ReadOldData();
    MultiPvpPanel::ReadOldData();
}

void ServerSaveManager::InitUserData() {
    VideoPlayManager::ReadData();
    ItemsManager::ReadData();
    ItemsManager::ResetData();
    EpicMissions::ReadData();
    MapDataManager::ResetData();
}

void ServerSaveManager::ResetData() {
    LimitedGoods::ClearData();
    GiftBoxSales::ResetData();
    SummonState::ResetData();
    TrialHeroes::ResetData();
    TrialAttempts::ResetData();
    GiftCenterRecord::ResetData();
    FestivalRecord::ResetData();
    WelfareRecord::ResetData();
    TutorialRecord::ResetData();
    ChaseOrders::ResetData();
    // The preferences are reset last, after the records above have reset themselves.
    MPlayerPrefs::ResetData();
}

// ---- The document

/// Where the player has no hero, rivals meet a plain one of `standInLevel`.
static PvpData Snapshot(const Rows<HeroData>& heroes, int standInLevel) {
    constexpr int kFirstStandIn = 5012, kStandInStars = 3;
    PvpData team;
    for (int slot = 0; slot < heroes.Count(); slot++) {
        // A slot counts as empty both when it is null and when its hero has RoleID 0.
        if (heroes[slot] && heroes[slot]->RoleID != 0) {
            team.Add(*heroes[slot]);
            continue;
        }
        team.baseIds.push_back(kFirstStandIn + 2 * slot);
        team.roleIds.push_back(team.baseIds.back());
        team.roleLvs.push_back(standInLevel);
        team.roleStars.push_back(kStandInStars);
    }
    team.power = PVPDataManager::GetTotalPower(UIGameManager::Instance()->ToPlayRole);
    for (auto& skill : CardDataManager::Instance()->GetCardSkill())
        if (skill) team.skillId.push_back(skill->ID);
    return team;
}

static PvpData SnapshotOf3v3() {
    constexpr int kStandInLevel = 40;
    const List<int> ids = MultiPVPManager::GetPlayRoleList();
    MDebug::Log(ids.Count());
    // Without a chosen 3v3 team the story team is sent in its place, its gaps filled at level 40
    // rather than the 20 of the story's own snapshot.
    if (ids.empty()) return Snapshot(UIGameManager::Instance()->ToPlayRole, kStandInLevel);
    Rows<HeroData> heroes(UIGameManager::kTeamSize);
    for (int slot = 0; slot < std::min(ids.Count(), heroes.Count()); slot++)
        if (ids[slot] > 0) heroes[slot] = RoleDataManager::Instance()->FindRoleInRolelist(ids[slot]);
    PvpData team = Snapshot(heroes, kStandInLevel);
    // Found heroes get back the id they were chosen by. A slot is non-null only if the loop above
    // filled it, so ids[slot] exists here even when the list of ids is shorter than the team.
    for (int slot = 0; slot < heroes.Count(); slot++)
        if (heroes[slot]) team.roleIds[slot] = ids[slot];
    return team;
}

static void AddSnapshots(ServerSaveManager::Archive& archive, const PvpData& story, const PvpData& of3v3) {
    archive[kProfile] = PlayerDataManager::Instance()->Player.ToString();
    for (auto [key, team] : {std::pair(kStoryTeam, &story), std::pair(kTeamOf3v3, &of3v3)}) {
        // The block is stored as text, and each id it lists is also the name of a preference,
        // whose text goes in under that same id. A hero in both teams just has the same entry
        // written twice.
        const JsonValue block = team->ToJson();
        archive[key] = block.ToString();
        for (const JsonValue& id : block["ids"].Items()) archive[id.Text()] = Preferences::GetText(id.Text());
    }
    archive["30"] = MPlayerPrefs::get30String();
    archive["31"] = MPlayerPrefs::get31String();
    archive["32"] = MPlayerPrefs::get32String();
}

static std::string Document(const ServerSaveManager::Archive& archive) {
    JsonValue document = JsonValue::Object(archive);
    // The archive holds plain text, so a team would end up as a quoted string inside the document.
    // Parsing it back makes it a nested object; text that is no object stays a string.
    for (const char* key : {kStoryTeam, kTeamOf3v3})
        if (JsonValue team = JsonValue::Parse(document[key].Text()); team.IsObject()) document.Set(key, team);
    return document.ToString();
}

void ServerSaveManager::LogData() {
    constexpr int kStandInLevel = 30;
    // The story team serves for both teams here, and the archive is a local one, so logging leaves
    // SendDataCache untouched.
    const PvpData team = Snapshot(UIGameManager::Instance()->ToPlayRole, kStandInLevel);
    Archive archive;
    AddSnapshots(archive, team, team);
    MDebug::Log(Document(archive));
}

// ---- The upload

void ServerSaveManager::OnFrame() {
    if (isSend || isBlack || !LTolvane::IsOnline()) return;
    // The clock counts only while the player is online and nothing has been sent yet. If it is
    // full but the cache is empty, no branch resets it, so data that arrives later goes out in the
    // next frame.
    if (tempTime < kPause) {
        tempTime += Time::Delta();
    } else if (PlayerDataManager::Instance()->Player.Scene < kFirstUploadedStage) {
        // Too early in the story, at Scene 8 for example, the clock starts over and the stage is
        // looked at again after another pause.
        tempTime = 0;
    } else if (!SendDataCache.empty()) {
        tempTime = 0;  // also after an error, which would else come with every frame
        SendCache();
    }
}

void ServerSaveManager::SendCache() {
    constexpr int kStandInLevel = 20;
    AddSnapshots(SendDataCache, Snapshot(UIGameManager::Instance()->ToPlayRole, kStandInLevel),
                 SnapshotOf3v3());
    RecordSeverData(SendDataCache);
}

void ServerSaveManager::RecordSeverData(const Archive& temp) {
    const std::string json = Document(temp);
    MDebug::LogError("发送服务器数据缓存data:" + json);
    LTolvane::Instance()->GameArchive(json, [](bool ok, const std::string& reply) {
        MDebug::LogError(std::string(ok ? "True" : "False") + "/" + reply);
        // The reply's text decides, not the ok flag, which is only logged.
        if (!ReplyIsOk(reply)) return;
        isSend = true;
        SendDataCache.clear();
    });
}
