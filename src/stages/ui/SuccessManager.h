// The win panel: it plays the stars, experience, chest and goods of a win that is settled, and grants
// nothing.
#pragma once
#include "shell/ui/BasePanel.h"
#include "stages/FROMTYPE.h"
#include "stages/PrizeUI.h"
#include "stages/rows/MapDropThings.h"

namespace engine {
class ProgressBar;
class Slider;
}  // namespace engine
class Settlement;

/// A hero's row, or the box of the fragments.
class SuccessHeroUI : public Component {
public:
    Ref<Object> successHeroGo;
    Ref<Image> successHeroIcon;
    Ref<ProgressBar> successHeroExpSlider;
    Ref<Label> successHeroLevel, successHeroExpText;
    Ref<Object> HeroLevelUp, DeadMask;
    Ref<Label> MaxLevel;  ///< in the box: the fragment's name
};

class SuccessManager : public BasePanel<SuccessManager> {
public:
    /// Of the topmost BattleOrder.
    static FROMTYPE& levelType;
    /// What the last chase order gave; the first row is its currency.
    inline static List<MapDropThings> ChallengeTowerDropList;

    std::string WinVoice;
    Ref<Object> First, Second, Box;  ///< the sections of stars, experience and chest
    List<Ref<Object>> SuccessStars;
    Ref<Label> MoneyNum, timePrice;
    Ref<Label> playerLevelText;
    Ref<ProgressBar> playerLevelSldier;
    List<Ref<SuccessHeroUI>> successHeroUIList;

    // The places of the goods, one for each kind of stage.
    Ref<Object> PlotPrice, PrisonPrize, TowerPrize, ziRelPriceParent, challengeTowerParent,
        grimvorPriceParent;
    Ref<Object> Summary;            ///< comes with the goods; its first child holds the stars earned
    Ref<Object> FristSuccessPirce;  ///< the cell of the first-clear prize; its parent comes and goes with it
    Ref<SuccessHeroUI> GetFragmetHero;
    Ref<Slider> FragmentCountSlier;
    Ref<Label> FragmentCountText, LeaveFragmentCount;
    Ref<Object> BtnCallHero, BtnContinue_UI, BtnExit_UI, videoButton;
    Ref<Object> ItmeInfoParent;

    /// To the main panel; the back key does the same.
    void BtnExit();
    /// Back to where the stage was entered from.
    void BtnContinue();
    /// Summons the hero of the fragments, or leads to its advance.
    void CallHero();
    /// The goods once more, for a video.
    void BtnOfPlayVideo();
    void OpneBox();
    /// Plays the heroes' rows again.
    void LevelUp() { UpdateResoultHeroUI(); }
    void OnPointDownShowItem(int position);
    void OnPointUpCloseItem() { ItmeInfoParent->SetOn(false); }

    /// What the player holds of the fragments.
    void Draw() override;

protected:
    void _OnEnable() override;
    void _OnDisable() override { ResetUI(); }

private:
    /// A bar's way from one level and share to another.
    struct Growth {
        int level, gained;
        float from, to;
        Ref<Label> text = {};  ///< says the share that is seen
    };
    struct GoodsPlace {
        Ref<Object> parent;
        const char* source;
        void (SuccessManager::*fill)();
    };

    void ShowWin();
    void ResetUI();

    void ShowCheckpointStar(int count);
    void ShowStar(int place);
    void AfterStars();
    void JustShowHero();
    void UpdateResoultHeroUI();
    void ShowPlayerInfo();
    Routine Fill(Ref<ProgressBar> bar, Ref<Label> level, Ref<Object> mark, Growth growth);
    void ShowBox();
    Routine OpenChest(float firstWait);

    /// The goods are there already: the chest opens both by itself and at a tap.
    bool IsDelayTwo() const { return static_cast<bool>(goods_); }
    void ShowPirce();
    void OfferVideo(bool offered);
    GoodsPlace PlaceOfGoods() const;
    void ShowPriceUI();
    void ShowPlotPrice();
    void ShowGear(int position);
    void ShowFragmentsLeft();
    void ShowGetHeroFragemt();
    void PlayStoryTutorials();
    void ShowPrisonPeice();
    void ShowPriceTower();
    void ShowChallengeTower() { ShowRowsFrom(1); }  ///< the first row is the counter's
    /// Each row in the cell of its own place.
    void ShowRows() { ShowRowsFrom(0); }
    void ShowRowsFrom(int first);
    void SetGetPriceEffect(const List<PrizeUI>& cells);
    /// After the goods' own cells comes that of the first-clear prize.
    PrizeUI Cell(int position) const;
    /// Nothing happens beyond the cells.
    void ShowCell(int position, int itemId, int count);

    bool BeginLeaving();
    static bool LeadsToNews();
    void GiftCloseContinue();

    Shared<Settlement> settlement_;
    int stars_ = 0;
    Ref<Object> goods_;          ///< the goods' template, once it is shown
    List<PrizeUI> PrizeUIList;   ///< its cells
    List<std::string> names_;    ///< of what each cell holds; one more for the first-clear prize
    List<RoutineHandle> fills_;  ///< of the heroes' bars
    bool leaving_ = false;
};
