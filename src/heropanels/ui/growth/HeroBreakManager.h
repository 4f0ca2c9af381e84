// Lifts a hero from level 60 to 80. Each paid attempt brings a drawn amount of breakthrough experience.
#pragma once
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

class HeroBreakManager : public BasePanel<HeroBreakManager> {
public:
    inline static Shared<HeroData> role;
    static void OnShow(Shared<HeroData> _role) { role = _role; }

    Ref<Object> modelParent;
    Ref<_RolesModelInfo> Hero;
    Ref<Label> level, expNumber;
    List<Ref<Label>> needItem;  ///< gold, plasma, fragments
    Ref<ProgressBar> expValue;
    Ref<Image> debrisImg, breakImage;
    List<SpritePtr> breakSprite;  ///< by outcome
    List<Ref<Object>> effect_onGoodsDisappear, effect_onUpgrade;

    void BtnOfBreak();
    // These act in developer mode only.
    void BtnOfAddTest();
    void BtnTestBreak();
    void Draw() override;

private:
    void _OnEnable() override;
    void InitEffect();

    bool isCanClick = true;
};
