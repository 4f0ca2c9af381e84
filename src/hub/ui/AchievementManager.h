// The achievement panel: today's goals and three tabs of lasting ones. It also announces what was reached.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
class Slider;
}  // namespace engine
struct Achievement;
class ClosedPlace;

/// A row, found by the names of its children.
struct AchievementUI {
    Ref<Object> row;
    Ref<Label> AchievementName, AchievementDec;
    Ref<Label> AcievementNormalAwardName, AcievementPlayerAwardName;
    Ref<Image> AcievementNormalAwardIcon, AcievementPlayerAwardIcon;
    Ref<Image> Asked, AskedSign;  ///< what it takes: a frame in the asked quality, and a picture
    Ref<Object> BtnStart, BtnComplete, AchievementMask;
    Ref<ClosedPlace> Locked;
    Ref<Label> Conduct, AchievementSpeedNum;
    Ref<Slider> AchievementSpeed;
};

/// AchievementPanel
class AchievementManager : public BasePanel<AchievementManager> {
public:
    inline static bool IsFromAchievent = false;  ///< the next showing keeps ButtonID
    inline static int ButtonID = 0;              ///< the tab that it opens on

    Ref<Object> ButtonLabel;       ///< its children are the tabs
    Ref<Object> AchievementLabel;  ///< scrolls its child "AchLabels"
    Ref<Object> AchievementItem;   ///< the template of a row
    Ref<Object> PopLayer;
    Ref<Label> ShowNormalAwardName, ShowPlayerAwardName;
    Ref<Image> ShowNormalAwardIcon, ShowPlayerAwardIcon;
    List<Ref<Object>> AllHint;

    /// One is reached and not claimed: of the tag, or with `IsAll` of any but the journey's.
    static bool CheckAch(bool IsAll, int MissionTag);
    /// Announces the first of those that were reached since the last time.
    static void CheckAchievement();

    void ChangedAchevement(bool isOn, int achType);
    void UpdateAchieveList(int missionTag);
    void BtnSatrtAch(int achIndex);
    void BtnComplete(int achIndex);
    void SureToGetAward();
    void ShowHintPoint();
    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override;

private:
    static Rows<Achievement> ScreenAchieveList(int missionTag);
    void MakeRows(int count);
    void SetData(Ref<Object> trans);
    void JumpFromHub(PanelName target);

    Ref<Object> achLayerParent;
    List<AchievementUI> AchUIList;
    Rows<Achievement> AchDataList;
    int CurrAchIndex = 0;  ///< the tag that is shown
};
