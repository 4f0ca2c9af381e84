// Zirel's forms and their fusion. His quality counts the forms that he has; fusion i makes form i + 1.
#pragma once
#include "modes/ui/ModeViews.h"

namespace engine {
class Animator;
}
class TutorialSystem;

/// ZiRelMainPanel
class ZiRelMainPanelManager : public BasePanel<ZiRelMainPanelManager> {
public:
    static constexpr Array zirelDescrib{"Origin",   "Astremorn", "Cindrake",
                                        "Galewisp", "Voltrane",  "Brontavel"};
    static constexpr const char* SAVE_TEACH = "df54a531fds4f5112sd5sa456";

    List<Ref<Object>> compoundButtonMask;  ///< by fusion
    List<Ref<Object>> ownedMarks;          ///< by form
    Ref<Object> challengeMask, redPoint, BG;
    Ref<TutorialSystem> teachZirel;

    void BtnOfZirelOrigin();
    void BtnOfDrakBlade();
    void BtnOfChallenge(bool canChallenge);
    void BtnOfToZiRelCompound(int id);
    void BtnOfZiRelCompoundTips(int id);
    void BtnOfTeach();
    void Draw() override;

private:
    void _Awake() override;
    void _OnEnable() override { BtnOfTeach(); }
};

/// ZiRelCompoundPanel. Nothing is paid or gained before the animation has ended.
class ZiRelCompoundManager : public BasePanel<ZiRelCompoundManager> {
public:
    inline static int zirelCompoundId = -1;  ///< the fusion that is shown
    static void OnShow(int id) { zirelCompoundId = id; }

    // By fusion.
    List<int> needDebrisNumL, needDebrisNumR;
    List<SpritePtr> cardSpriteL, cardSpriteR;

    Ref<Object> modelLParent, modelRParent, formParent;
    Ref<Image> cardL, cardR, debrisImageL, debrisImageR;
    Ref<Label> formName, numL, numR, consumeMaterialTxt;
    Ref<Object> animatorPanelParent, compoundMask, notGetParent, gotParent;
    List<Ref<Image>> skillIcons;
    Ref<Object> SkillDecGo;
    Ref<Label> SkillDec;

    void BtnOfCompound();
    void CloseAnim();
    void PointDownShowSkillInfo(int n);
    void PointUpClosekillInfo() { SkillDecGo->SetOn(false); }
    bool IsMaterialEnough() const;
    static bool IsHaveCurrSkin();
    /// For developers: what the fusion takes.
    void BtnOfAddDebris();
    void Draw() override;

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void ShowOwned();
    /// The left donor's fragments, the right one's, plasma.
    List<GoodsInfo> Price() const;
    void SetFusing(bool fusing);
    const SkillData& SkillAt(int n) const;

    Rows<SkillData> skill;
    bool fusing_ = false;
};

/// On the fusion's animation, whose events call it.
class ZiRelCompoundAnimManager : public Component {
public:
    Ref<Animator> ringAnima;

    void OpenRingAnima();
    void OnAnimaEnd();
};
