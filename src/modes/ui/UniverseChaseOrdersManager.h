// The panels of the chase orders: the invitation, the five levels, the choice of a lent hero.
#pragma once
#include "modes/ChaseOrders.h"
#include "modes/ui/ModeViews.h"

/// InfinityChallenge_Window
class InfinityChallengeWindow : public BasePanel<InfinityChallengeWindow> {
public:
    inline static bool showChargeWindow = false;
    static void OnShow(bool _showChargeWindow) { showChargeWindow = _showChargeWindow; }

    void ButtonOfJoin();
    void ButtonOfExit() { HidePanelSelf(); }
};

/// UniverseChaseOrdersPanel
class UniverseChaseOrdersManager : public BasePanel<UniverseChaseOrdersManager>, public ChaseOrders {
public:
    List<Ref<Object>> orders;  ///< a poster for each level
    Ref<Label> remainTimesText, countdownText;
    Ref<Object> countdown, firstWinNote;

    void ButtonOfStartChallenge(int level);
    static std::string ChangeToGeneral(TimeSpan value);
    void Draw() override;

private:
    void _Awake() override;
    void OnFrame() override;
};

/// What a lent hero's card shows.
struct JHeroCard {
    int icon;  ///< the hero's id
    int level, stars;
};

/// A lent hero's card.
class HeroCardItemManager : public Component {
public:
    Ref<Image> icon;
    Ref<Label> level;
    List<Ref<Object>> stars;
    Ref<Object> mask, highLight;
    int roleID = 0;
    int currentCardId = 0;  ///< its place among the cards
    bool isUsed = false;    ///< has fought today

    void Show(const JHeroCard& hero, bool used);
    void SetQuality(int q) { PanelBase::SetShowStar(stars, q); }
    void SetSelected() { highLight->SetOn(true); }
    void UnSetSelected() { highLight->SetOn(false); }
};

/// UniverseChaseOrdersHeroPanel
class UniverseChaseOrdersHeroManager : public BasePanel<UniverseChaseOrdersHeroManager> {
public:
    Ref<Object> CardParent, JCard;
    Ref<Object> roleSelect;  ///< takes the model
    Ref<Label> heroName, TodayRemainTimesTxt, LevelCostText, firstNum;
    List<Ref<Object>> costTypes;  ///< diamonds, gold
    Ref<DropRow> RewardsShow;
    Ref<Object> firstGift;
    Ref<Image> firstGiftIcon;

    static bool CanShowRedpoint() { return ChaseOrders::CanShowRedpoint(); }
    void ButtonOfCard(int id);
    void BattleButton();
    void Draw() override;

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void ShowCards();
    void ShowLevel();
    void Select(int id);

    List<Ref<HeroCardItemManager>> gos;
    int currentSelected = -1;
};
