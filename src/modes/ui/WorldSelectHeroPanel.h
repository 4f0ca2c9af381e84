// Before the world boss: three fighters, who stand in the hub's hall, and up to five helpers who lend a
// skill.
#pragma once
#include "modes/WorldBoss.h"
#include "modes/ui/ModeViews.h"

/// A hero who may fight.
class FighterCell : public Component {
public:
    Ref<Image> headImage;
    Ref<Label> level;
    Ref<Object> starsParent, selectBox, cannotUseMask;

    void Show(const Shared<HeroData>& hero) { HeroFace{headImage, {}, {}, level, starsParent}.Show(hero); }
};

/// A hero who may help.
class HelperCell : public Component {
public:
    Ref<Image> headImage;
    Ref<Label> name, effect;  ///< of the skill that it lends
    Ref<Object> selectBox, mask;
};

class WorldSelectHeroPanel : public BasePanel<WorldSelectHeroPanel>, public WorldBossTeam {
public:
    inline static int difficultValue = 0, mapId = WorldBoss::kMondayStage;
    static void OnShow(int _difficultValue, int _mapId);

    Ref<Object> fighterParent, worldBossHeroCell, nobody;
    Ref<Object> helpBlock, helpParent, notSelectHeroCell;
    List<Ref<Image>> beSelectIcon;  ///< the helpers
    Ref<Label> levelTip;
    Ref<Object> BtnFight, chooseTip;

    void BtnOfSelectHero(int i);
    void BtnOfSelectHelpHero(int i);
    void BtnOfCancelHelpHero(int pos);
    void BtnOfOpenHelpBlock();
    void BtnOfToFight();
    void Draw() override;

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void ShowCells();
    void ShowModels();
    bool IsHelpBlockOut() const;

    Rows<HeroData> canUseHeroList, beSelectHero;
    List<Ref<FighterCell>> fighters_;
    List<Ref<HelperCell>> helpers_;
    float cameraView = 0;  ///< the field of view to give back
};
