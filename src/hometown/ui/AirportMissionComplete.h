// Settles a dispatch mission: its showing rolls the outcome and grants fragments and experience.
#pragma once
#include "engine/ui/Controls.h"
#include "hometown/AirportMissions.h"
#include "shell/ui/BasePanel.h"

struct HeroData;
struct ItemData;

/// Also the number of fragments that it brings.
enum class COMPLETE_STATE_ENUM {
    失败,
    普通通关,
    优秀通关,
    完美通关,
    Failed = 失败,
    Plain = 普通通关,
    Good = 优秀通关,
    Perfect = 完美通关
};

class AirportComleteHeroItem : public Component {
public:
    Ref<Image> heroIcon;
    Ref<Label> levelText, expText;
    Ref<ProgressBar> expBar;
};

class AirportMissionComplete : public BasePanel<AirportMissionComplete> {
public:
    List<SpritePtr> resultSprites;  ///< by grade
    Ref<Image> resultImage;
    List<Ref<Image>> debrisIcons;
    List<Ref<Object>> debrisEffects;
    List<Ref<AirportComleteHeroItem>> heroItems;

    /// Before it is opened.
    static void OnShow(Shared<AirportData> _airportData, const AirportMissionData& _missionData);

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void InitData();
    void CalculateStateAndDebris(int luckyNum, int successNum);
    void AddDebris();
    void SetBaseUI();
    void AddHeroExp();
    void SetDebrisShow();

    inline static Shared<AirportData> airportData;
    inline static AirportMissionData missionData;
    Rows<HeroData> heroDataList;
    COMPLETE_STATE_ENUM completeState = COMPLETE_STATE_ENUM::Failed;
    Rows<ItemData> debrisData;
};
