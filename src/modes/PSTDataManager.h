// The plasma spark tower: eight towers that are climbed in order, and the team for the next fight in one.
#pragma once
#include "shell/base/KeptMoment.h"
#include "shell/base/SingleMono.h"

struct HeroData;
struct MapData;
struct ZectersData;

/// What is kept of one tower.
struct PSTSaveData {
    List<int> SpecialRoles;  ///< base ids of today's bonus heroes
    bool isOpen = false, isPassed = false;
    int EnterTimes = 0;  ///< wins left today

    static PSTSaveData Parse(std::string_view text);
    std::string ToString() const;
};

struct PSTData : PSTSaveData {
    int AwardGold = 0, AwardHonorCoin = 0;
    int AwardBox = 0;       ///< a gift pack
    Shared<HeroData> Boss;  ///< to be shown only
};

class PSTDataManager : public SingleMono<PSTDataManager> {
public:
    static constexpr int TotalLevels = 8, kFirstStage = 200;
    /// The VIP levels that bring one more entry each.
    static constexpr int kSecondEntryVip = 3, kThirdEntryVip = 6;
    inline static int CurrentTower = 0;  ///< being looked at

    List<PSTData> TowerList;
    Rows<MapData> TowerDataList;
    Rows<HeroData> RoleChosen;       ///< three places; an empty one holds none
    Rows<HeroData> RoleCanBeChosen;  ///< owned heroes that have not won today
    ServerMoment currentDate;
    List<int> usedRoleId;

    /// The daily reset.
    static void ClearData() { Instance()->ResetData(); }
    void ResetData();
    /// Of each tower, at the present VIP level.
    static int EntriesADay();
    /// One more than the number of the highest open tower.
    int GetMaxScene() const;
    /// How many are open, from the first on.
    int GetOpenLevel() const;
    bool hasOpenAllTower() const { return GetOpenLevel() == TotalLevels; }
    /// Today's entries to all open towers.
    int GetUnPassedLevel() const;
    /// The tower to begin with; -1: none.
    int GetMaxCheckpoint() const;
    static bool CanShowRedpoint();
    /// `reset` false writes the records as they were read.
    void SavePSTData(bool reset);

    // ---- The team. `id` is a place in RoleCanBeChosen, `tower` a tower's number.
    void getRoleCanBeUsed();
    /// Points the chosen places at the candidates as they are now.
    void GetChoicedRole();
    void ChooseRole(int id);
    void CancelChooseRole(int id);
    void ClearChoosedList();
    bool isChosenFinish() const { return !RoleChosen.Contains(nullptr); }
    bool isInSpecialList(const Shared<HeroData>& role, int tower) const;
    void SortCurrentList(int tower);
    /// The chosen heroes are used up for today.
    void RemoveChoosedRole();
    /// Gives today's used heroes back.
    void ReSetHero();

    // ---- A win
    /// One for each bonus hero of the team, drawn anew by each call.
    Rows<ZectersData> getDropZecter(int tower);
    void CompleteLevel(int tower);

private:
    void OnCreated() override;
    void GetTowerData();
    PSTData CreatePSTData(int tower) const;
    void CreateSpecialRole();
    void Init();
    void ReadData();
    void ReadOldData();
    void ResetEnterTimes();
    void OnVipUpgrade();
    void BeginDay();

    List<PSTSaveData> TowerSaveList;
    std::map<int, List<int>> SpecialRoleDic;  ///< drawn at each start, used when that finds a new day
};
