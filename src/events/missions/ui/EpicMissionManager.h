// The list of epic missions beside the one that is looked at.
#pragma once
#include "events/missions/EpicMissions.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}  // namespace engine
class ItemGrid;
class MissionChild;
class PrizeCell;

/// QuorlenMainPanel
class EpicMissionManager : public BasePanel<EpicMissionManager>, public EpicMissions {
public:
    Ref<Object> missionParent;
    Ref<MissionChild>
        missionChild;  ///< the template of an entry; it also has a cell of goods and a tick "Done"
    Ref<Label> missionName, missionInfo, missionProgress;
    Ref<PrizeCell> awardImage;
    Ref<Object> startButton, getAwardButton, completedButton;
    Ref<Object> missionPanel, completePanel;
    List<Ref<ItemGrid>> earned;  ///< on the second: all goods that the missions have paid

    void BtnOfSelectMission(int id);
    void BtnOfBeginMission();
    void BtnOfGetAward();
    /// For developers: one step of the active mission.
    void RandomCompleteMission();
    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override { ShowActive(); }

private:
    void InitMissionSelectPanel();
    void ShowActive();
    void ShowEarned();
    void ShowReward(const GoodsInfo& reward);
    void ToCurrentMission(int index);
    void RefreshSelectPanel(int id);
    void HideSelectMask();
    void RefreshMissionInfo(int id);
    void SetButtonState(int state);
    void JumpToMode(EPIC_MISSION_CONDITION_TYPE mode);
    List<Ref<MissionChild>> missionList;
    Ref<Object> lastSelect;  ///< the marker that is shown
    int chosen_ = 0;         ///< the mission that is looked at
};
