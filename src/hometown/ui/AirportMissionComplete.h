// Tells what a dispatch mission has brought.
#pragma once
#include "engine/ui/Controls.h"
#include "hometown/MissionOutcome.h"
#include "shell/ui/BasePanel.h"

class AirportComleteHeroItem : public Component {
public:
    Ref<Image> heroIcon;
    Ref<Label> levelText, expText;
    Ref<ProgressBar> expBar;
};

// Draws from one outcome shared by the whole class. OnShow has to store it before the window is
// enabled, as _OnEnable reads it at once.
class AirportMissionComplete : public BasePanel<AirportMissionComplete> {
public:
    // Index 0 is Failed and 3 is Perfect, so four sprites are needed.
    List<SpritePtr> resultSprites;  ///< by grade
    Ref<Image> resultImage;
    List<Ref<Image>> debrisIcons;
    List<Ref<Object>> debrisEffects;
    List<Ref<AirportComleteHeroItem>> heroItems;

    /// Before it is opened.
    static void OnShow(MissionOutcome _outcome) { outcome = std::move(_outcome); }

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void SetBaseUI();
    void FillBars();
    void SetDebrisShow();

    // Static, so that OnShow can fill it without a panel at hand.
    inline static MissionOutcome outcome;
};
