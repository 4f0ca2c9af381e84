// The show after a hero has gained a star: its model, the stars flying in, then its stats before and after.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
struct HeroData;

class CompleteAdvanceManager : public BasePanel<CompleteAdvanceManager> {
public:
    inline static Shared<HeroData> CompleteAdvanceRole;
    inline static int skinId =
        0;  ///< for the hero that keeps its forms apart: the place in `skins` of the form to show
    inline static PanelName backPanel = PanelName::HerosPanel;
    /// Set: several stars came at once, and the stats before are those of UnComleteAdvanceRoleQuality.
    inline static bool IsUseAdvanced = false;
    inline static int UnComleteAdvanceRoleQuality = 1;

    static void OnShow(Shared<HeroData> _CompleteAdvanceRole, PanelName _backPanel);

    Ref<Image> Tag;
    Ref<Label> Level, Name;
    Ref<Object> Star, ModelParentNode, HeroNatureParent, EffectCamera;
    Ref<Label> HP0, Attack0, PhysicalDefense0, MagicDefense0, HP1, Attack1, PhysicalDefense1, MagicDefense1;
    List<Ref<Object>> CallEffect;
    List<Ref<Object>> EffectStarParent;  ///< each flies in by its DoSth and has the glow "XingXing"

    void BtnExit() { ShowPanel(backPanel); }

private:
    void _OnEnable() override { StartRoutine(Reveal()); }
    void _OnDisable() override;
    Routine Reveal();
    void SetDefaultInfo();
    void SetAttribute();
    void ShowEffectStar();
    void Pan(float degrees, float starsX);
    static int ShownForm();
    static Shared<HeroData> ShownRecord();
};
