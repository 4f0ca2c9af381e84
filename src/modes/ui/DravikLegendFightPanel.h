// The five stories of the capsule heroes: the choice of one, and the panel before its fight.
#pragma once
#include "modes/CapsuleLine.h"
#include "modes/ui/ModeViews.h"

class DravikLegendFightPanel : public BasePanel<DravikLegendFightPanel>, public CapsuleStories {
public:
    // By story.
    List<Ref<Label>> title, describ;
    List<Ref<Image>> showImage;
    Ref<Label> remainNumText;
    List<Ref<Label>> levelText;

    void BtnOfSelectLevel(int index);
    void Draw() override;

private:
    void _Awake() override;
};

/// A member of the team; it is hidden without one.
class DravikReadyRoleUI : public Component {
public:
    Ref<Image> icon, race;
    Ref<Label> level;
    Ref<Object> starParent;

    void Show(const Shared<HeroData>& hero);
};

class DravikReadyFightPanel : public BasePanel<DravikReadyFightPanel>, public CapsuleBox {
public:
    inline static SpritePtr rimage;  ///< the story's picture
    inline static int mapId = CapsuleStories::kFirstStage, index = 0;
    static void OnShow(SpritePtr _rimage, int _mapId, int _index);

    Ref<Object> missionInfo, completeAward;  ///< the two pages
    List<Ref<Object>> tabMarks;
    Ref<Label> missionName, missionDescrib, remainNumText, awardTip;
    Ref<Image> missionShow, firstIcon;
    Ref<DropRow> awardIcon;
    List<Ref<DravikReadyRoleUI>> fightRole;
    List<std::string> modelName;  ///< by story
    Ref<Object> modelParent, awardButton, awardDot;

    void BtnOfSwapBox(int i) { SwapBox(i); }
    void BtnOfFight();
    void BtnOfSelectHero() { ShowPanel(PanelName::TeamPanel); }
    void BtnOfGetFirstAward();
    void Draw() override;

private:
    void _OnEnable() override { BtnOfSwapBox(0); }
    void SwapBox(int i);
};
