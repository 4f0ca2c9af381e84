// Makes a capsule hero from two kinds of capsules, and raises its quality with more of them.
#pragma once
#include "modes/ui/ModeViews.h"

namespace engine {
class Animator;
}
class TutorialSystem;

class DravikFusePanel : public BasePanel<DravikFusePanel> {
public:
    inline static int heroId = 0;  ///< the hero or form that was shown last
    /// The entry that was chosen stays so: the id only tells that there is one.
    static void OnShow(int _heroId);

    List<int> heroIdArray;  ///< heroes, and forms of Dravik
    List<Ref<Image>> selectImages;
    List<Ref<Object>> starParent;
    List<Ref<Image>> materialIcon;
    List<Ref<Label>> materialText, nameText, lackText;
    Ref<Object> fuseButton, upgradeButton, maxLevelTip, forTeachGet;
    Ref<Object> modelParent;
    Ref<Label> heroName;
    Ref<Animator> fuseAnima;  ///< its state "fuse" ends in OnAnimaOver
    Ref<Object> fuseEffect, fuseTrans;
    Ref<TutorialSystem> FuseTeach;
    bool isTest = false;  ///< each step takes one capsule of each kind

    /// -1: a hero that is not released yet.
    void BtnOfSelectHero(int index);
    void BtnOfFuse();
    void BtnOfUpgrade();
    void OnAnimaOver();
    void BtnOfGet();
    void BtnOfContinueTeach() { forTeachGet->SetOn(false); }
    /// For developers.
    void BtnOfTestAddMaterial();
    void Draw() override;

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void ShowPortraits();
    void SetStars();
    /// Takes the next step, if it can be paid.
    bool Pay();
    void PlayAnimation(bool forFusion);
    void SetPlaying(bool playing);
    void ShowNewHero(Shared<HeroData> hero);
    int FormPlace() const { return heroData->skins.IndexOf(heroId); }

    int selectedIndex = 0;
    Shared<HeroData> heroData;  ///< of the roster
    bool fuse = true;           ///< the animation is that of a fusion, not of an upgrade
    bool playing_ = false;
};
