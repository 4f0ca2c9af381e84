// The trials of the form fusion: the choice of a level, and the team for it.
#pragma once
#include "modes/FormTrials.h"
#include "modes/ui/ModeViews.h"

using ZirelItemsUIInfo = HeroPick;

/// One level; the part `trial-level` carries it.
class ZiRelLevelInfo : public Component {
public:
    Ref<Image> level, bg;  ///< the badge and the picture
    Ref<Object> lockImage, smallBoxLine, bigBoxLine;
    Ref<Label> remainNum;
};

/// ZiRelLevelSelect
class ZiRelLevelSelectManager : public BasePanel<ZiRelLevelSelectManager>, public TrialAttempts {
public:
    List<Ref<ZiRelLevelInfo>> levelInfo;
    SpritePtr lightSprite, drakSprite;  ///< the badge of the chosen level, and of the others
    List<SpritePtr> onOpenSprite;
    Ref<Object> challengeButton;
    Vec3 challengeButtonPos;  ///< from the chosen level's badge

    /// The chosen level opens its entry.
    void BtnOfSelect(int id);
    void BtnOfChallenge() { BtnOfSelect(selectId); }
    /// For developers.
    void BtnOfReduceReaminNum();
    void Draw() override;

private:
    int openNum = 0;
};

class ZiRelEnterLevelPanel : public BasePanel<ZiRelEnterLevelPanel>, public TrialHeroes {
public:
    static constexpr int kEnergy = 20;

    Ref<Object> heroCell, heroParent;  ///< the cells' template and their grid
    Ref<Object> NoHeroMask;
    List<Ref<ZirelItemsUIInfo>> beSeletUIInfo;
    Ref<DropRow> dropItems;
    Ref<Label> levelName, remainNum, dengliziOututNumTxt;
    Ref<Object> BtnFight;

    void ButtonListenner(int id) { SelectHero(id); }
    void SelectHero(int pos);
    void EmptySlot(int slot);
    void BtnOfFight();
    void Draw() override;

private:
    void _OnEnable() override;
    void SetDropItems(const MapData& mapData);
    void SetRemainNum();
    void SetHerosShow();
    void UpdateHighLightImg();
    void UpdateBeSelectUIInfo();

    Rows<HeroData> roleList, beselectRoleList;
    List<Ref<ZirelItemsUIInfo>> herosUIInfo;
};
