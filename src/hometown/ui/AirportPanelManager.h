// Sends heroes on the day's dispatch missions.
#pragma once
#include "hometown/AirportMissions.h"
#include "hometown/ui/HomeSelected_Window.h"

class AirportMissionItem : public Component {
public:
    Ref<Object> selectBox;
    Ref<Label> levelText, nameText, statusText;
};
using AirportHeroItem = RoleUnit;

// Works on the mission list it inherits: HasMission and Mission both look up beselectMissionID
// there, so the choice is a position in that list and may mean another mission once the list
// changes.
class AirportPanelManager : public BasePanel<AirportPanelManager>, public AirportMissions {
public:
    Ref<AirportMissionItem> missionItem;
    Ref<AirportHeroItem> heroItem;
    Ref<Object> missionParent, heroParent;
    Ref<Object> detail, noMissions, heroGroup, passedGroup, buttonMask;
    List<SpritePtr> missionSprites;
    Ref<Image> missionImage;
    List<Ref<Image>> heroIcons;
    Ref<Label> describeText, probText, totalTimeText, expText, statusText, remainTimeText, todayRemainText;

    void BtnOfSelectMission(int missionID);
    /// `heroPos` is a place among the heroes who are at home.
    void BtnOfSelectHero(int heroPos);
    /// Starts the mission, or claims it.
    void BtnOfStartMission();
    void Draw() override;
    /// Percent.
    int CalculateProb(const List<int>& heroPos, int missionPos) const;
    static std::string GetStatusString(MISSION_STATE_ENUM state);
    static std::string GetButtonString(MISSION_STATE_ENUM state);

private:
    static constexpr int kEmpty = -1;
    void _OnEnable() override;
    void OnFrame() override;
    // True only while the chosen place exists in the list; with an empty list even the starting
    // value 0 gives false.
    bool HasMission() const { return airportMissionDataList.HasIndex(beselectMissionID); }
    // Makes no range check of its own, so ask HasMission first. The reference is writable although
    // the method is const, so a caller can change the listed record through it.
    AirportMissionData& Mission() const { return airportMissionDataList[beselectMissionID]; }
    void ClearChoice();
    List<int> currentSelectHeroIDList() const;
    void DealHeroDataList();
    void SortUnUseHeroList();
    void SetMissionBaseUI();
    void RefreshMissionUI();
    void SetRemainTime(int seconds);
    void UpdateRemainTime();
    void UpdateTodayRemainTime();
    void OnCountDownOver();

    // An index, not a record's id: with three missions, 0 to 2 are valid and 3 makes HasMission
    // false.
    int beselectMissionID = 0;
    List<int> currentSelectHeroPosList;  ///< three slots
    Rows<HeroData> unUseHeroDataList;
    List<Ref<AirportMissionItem>> missionItems;
    List<Ref<AirportHeroItem>> heroItems;
};
