// The golden pop-up that counts up a rise and closes by itself: of combat power, or of what a skill does.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shell/ui/BasePanel.h"

struct HeroData;

class ImprovePowerManager : public BasePanel<ImprovePowerManager> {
public:
    static constexpr const char* SAVE_LAST_TOTAL_POWER = "lastP";
    inline static Shared<HeroData> role;
    inline static bool intoBattle = false;  ///< the team's total is shown, not one hero's power
    inline static int lastTotalPower = 0, lastPower = 0;

    /// Whether there is a rise to show: of the team when the hero is in it or is none, else of the hero.
    static bool OnShow(Shared<HeroData> _role);
    /// Also remembers the total for the next comparison.
    static int CalculateTotalPower();
    /// The same for anything else that has grown.
    static void ShowRise(std::string name, int before, int now);

    Ref<Image> title;
    Ref<Label> riseName;          ///< in place of the title
    List<SpritePtr> titleSprite;  ///< team, hero
    Ref<Label> TotalPower, addPower;
    Ref<Object> effect_Open, effect_Close, mainInfo;

    void OvrrideReturn();

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void OnFrame() override;
    void ShowPower();
    void AddPowerTxtAnima();

    struct Rise {
        std::string name;
        int before = 0, now = 0;
    };
    inline static std::optional<Rise> rise_;  ///< for the next opening

    bool canShowPower = false;
    int beginPower = 0, endPower = 0, deltaPower = 0;
};
