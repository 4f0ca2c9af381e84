// The ways to the world boss, and the panel that shows today's.
#pragma once
#include "modes/WorldBoss.h"
#include "modes/ui/ModeViews.h"

class DoSth;
struct BossInfo;

/// Guard missions or the world boss.
class BossSelectPanel : public BasePanel<BossSelectPanel> {
public:
    void BtnOfSelectBoss(int i);
};

/// An invitation.
class WorldBossChallenge_Window : public BasePanel<WorldBossChallenge_Window> {
public:
    inline static bool showChargeWindow = false;
    static void OnShow(bool _showChargeWindow) { showChargeWindow = _showChargeWindow; }

    void BtnOfViewRole();
    void BtnOfToFight();
    void ButtonOfExit() { HidePanelSelf(); }
};

/// WorldBossReadyPanel: the week on its first page, today's boss on its second.
class WorldBossRedyPanel : public BasePanel<WorldBossRedyPanel>, public WorldBoss {
public:
    Ref<Object> firstPage, secondPage;
    Ref<Object> bossBlock, modelParent;
    Ref<DoSth> bottomBlock;         ///< the week; it slides away when it is switched on
    List<Ref<Object>> selectImage;  ///< marks today; its parent has the image of any other day
    Ref<Image> bossName, bossFirstName, difficultImage;
    List<SpritePtr> bossNameSprite, bossFirstNameSprite, difficultSprite;
    Ref<Label> bossText, difficultName, remainNumText, remainTimeText;
    Ref<Label> levelText;  ///< what the fighters need
    Ref<Object> leftArrow, rightArrow, getFirstAwardButtonMask;
    List<Ref<Object>> skillRows;
    Ref<DropRow> firstAward, secondDrops;

    void BtnOfSelectBoss(int i);
    void BtnOfToReady();
    void BntOfSelectDifficult(int to);
    // While an item is held: its name.
    void BtnOfShowFirstPassAward(int i) { firstAward->OnPointerDown(i); }
    void BtnOfShoeSecondPassAward(int i) { secondDrops->OnPointerDown(i); }
    void BtnOfGetFirstAward();
    void BtnOfToFight();
    void Draw() override;

private:
    void _Awake() override;
    void _OnEnable() override { ShowDay(Weekday()); }
    void OnFrame() override;
    void ShowDay(int weekday);
    void InitData();
    void RefreshFirstUI();
    void RefreshSecondData(int index);
    void RefreshSecondUI();
    void ShowSkills(const HeroData& boss);
    void ShowDrops();
    void RefreshRemainTime();
    List<GoodsInfo> FirstAward() const;

    Shared<BossInfo> bossInfo;
    List<int> currentLevels;  ///< the stages of the three difficulties
    DateTime dateTime;        ///< the midnight that ends the day that is shown
};
