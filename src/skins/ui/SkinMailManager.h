// The skin mall: the forms of every hero, to look at, try, buy and wear.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Button;
class Label;
}  // namespace engine
class _Skill;
struct HeroData;

/// The form on show.
struct ShowSkinUI {
    Ref<Object> RoleStars, RoleModel;
    Ref<Image> AttackTypeIcon;  ///< the form's portrait
    Ref<Label> SkinName, RoleName, RoleLevel, RoleHp, PhyAttack, PhyDes, EnergyDes, Dodge, Crit;
    Ref<Label> SkinEffect;  ///< its parent holds the changed skills
};

/// One hero of the strip.
class SkinRoleUI : public Component {
public:
    Ref<Image> SkinRoleIcon;
    Ref<Object> SkinRoleMask, SkinRoleHighLight;
};

class SkinMailManager : public BasePanel<SkinMailManager> {
public:
    // Set by whoever opens the mall.
    inline static Shared<HeroData> ShowSkinRole;
    inline static int CurSkin = -1;  ///< its place in the hero's skins
    /// With either, the mall starts on ShowSkinRole and not on the form that its hero wears.
    inline static bool IsFromHeroPanel = false, IsFromHeroShowPanel = false;
    inline static bool IsFromOtnerPanel = false;  ///< nothing reads it

    ShowSkinUI showSkinUI;
    List<Ref<Button>> ChangeBtn;    ///< to the next form ("Right"), to the one before
    List<Ref<Object>> SkinQyality;  ///< by rarity, from 1
    Ref<Object> BtnBuySkin;         ///< its second child holds the price
    Ref<Object> BtnEqumentSkin, HaveEqupmentSkin, HaveNotSkin, btnBuySkinForKestor, tipForNyrzel;
    List<Ref<_Skill>> SkinSkillUIList;
    Ref<Object> SkillDes;

    Ref<Object> SkinRoleParent, SkinRoleItem;
    Ref<Object> RoleShow;  ///< the strip, which slides between two heights
    float MoveStartValue = 0, MoveEndValue = 0, Duration = 0;

    void ChangeShowRoleSkin(Ref<Object> arrow);
    void ClickBuySkin();
    void ClickBuySkinForKestor();
    void ClickEqupmentSkin();
    void ShowSkinSkill();
    void OnPointDowm(int skillIndex);
    void OnPonitUp() { SkillDes->SetOn(false); }
    void ClickHideRoleList(Ref<Object> arrow);

    void Draw() override;

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void ScrollTo(int position);
    /// The form at that place of the hero's skins becomes the one on show.
    static void ChooseForm(Shared<HeroData> hero, int place);
    void DrawStrip();
    void DrawForm(const Shared<HeroData>& form);
    void ShowChangedSkills(const HeroData& form);
    void SetBtnActive(const Shared<HeroData>& form);

    List<Ref<SkinRoleUI>> SkinRoleUIList;
    List<int> SkinSkillList;
    bool IsDown = true;
};
