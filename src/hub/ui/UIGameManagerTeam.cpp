// The team of three that goes into battles, stored as "5016_5004_-1".
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/ui/ImprovePowerManager.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "sdk/SendRankInfo.h"
#include "shell/BattleOrder.h"
#include "shell/TeamPower.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/MyExtendScript.h"
#include "shell/ui/UIManagerBase.h"

static constexpr const char* kPlayList = "playList";
static constexpr const char* kOldPlayList = "TeamPanelToPlayList";
static constexpr int kEmptySlot = -1;

// "5016_x_5004" gives 5016, -1, 5004: a part that isn't a number becomes an empty slot, so the
// heroes after it keep their places.
static List<int> ParseIds(const std::string& text) {
    List<int> ids;
    for (auto& part : Split(text, '_')) {
        int id = kEmptySlot;
        ids.push_back(ParseInt(part, id) ? id : kEmptySlot);
    }
    return ids;
}

List<Shared<HeroData>> UIGameManager::ReadToPlayList() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    bool stored = MPlayerPrefs::HasKey(kPlayList);
    if (stored)
        ToPlayRoleID = ParseIds(MPlayerPrefs::GetString(kPlayList));
    else
        ToPlayRoleID = SaveDataManager::ReadData<std::vector<int>>(kOldPlayList, DemoRoleID);
    // A short list is filled up with empty slots and a long one is cut, so the loop below gives
    // exactly kTeamSize places.
    ToPlayRoleID.resize(kTeamSize, kEmptySlot);

    List<Shared<HeroData>> team;
    // id is a reference: a hero that the roster doesn't have is struck from ToPlayRoleID too.
    for (int& id : ToPlayRoleID) {
        team.push_back(id < 0 ? nullptr : roster->FindRoleInRolelist(id));
        if (!team.back()) id = kEmptySlot;
    }
    // Without the new key the ids came from the old one, or from DemoRoleID. Saving them here,
    // after the check against the roster, makes the next read take the new key.
    if (!stored)
        SaveToPlayList(ToPlayRoleID);
    else if (!team[0] && !roster->RoleList.empty())
        team[0] = roster->RoleList[0];
    return team;
}

void UIGameManager::SaveToPlayList(const List<int>& playList) {
    MPlayerPrefs::SetString(kPlayList, MyExtendScript::ListToString(playList, "_"));
}

// A null role empties the slot. The hero, its id, the story's fighters and the save are changed
// together so that they name the same team.
void UIGameManager::ChangeToPlayList(int pos, Shared<HeroData> role, bool showPower) {
    if (!ToPlayRole.HasIndex(pos)) return MDebug::LogError("参数错误");
    ToPlayRole[pos] = role;
    ToPlayRoleID[pos] = role ? role->RoleID : kEmptySlot;
    BattleOrder::Story().fighters = ToPlayRole;
    SaveToPlayList(ToPlayRoleID);
    MDebug::Log(MyExtendScript::ListToString(ToPlayRoleID, ","));
    if (showPower) ShowPower(nullptr);
}

void TeamPower::Note() {
    if (UIGameManager::Instance()) ImprovePowerManager::CalculateTotalPower();
}

void TeamPower::Send() {
    Shared<HeroData> strongest;
    // On a tie the earlier slot wins, as only a higher power replaces it: 900, 1200, 1200 gives
    // the second. A team without heroes sends neither rank.
    for (auto& hero : UIGameManager::Instance()->ToPlayRole)
        if (hero && (!strongest || hero->CurrentPower() > strongest->CurrentPower())) strongest = hero;
    if (!strongest) return;
    SendRankInfo::SendRankData(RANK_TYPE::fighting_power, UIGameManager::Instance()->GetTotalPower());
    SendRankInfo::SendRankData(RANK_TYPE::role_highest_fighting_power, strongest->CurrentPower(), strongest);
}

void UIGameManager::ShowPower(Shared<HeroData> role) {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    if (ImprovePowerManager::OnShow(role)) {
        // A window that is already open is hidden first, so that it comes up anew.
        panels->HidePanel(PanelName::ImprovePower_Window);
        panels->OpenPanel(PanelName::ImprovePower_Window, true, false);
    }
}

int UIGameManager::GetTotalPower() const {
    int sum = 0;
    for (auto& hero : ToPlayRole)
        if (hero && hero->RoleID > 0) sum += hero->CurrentPower();
    return sum;
}
