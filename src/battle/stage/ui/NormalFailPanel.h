// The defeat panel: what the stage would have given, a revive for a short while, another try, ways to grow
// stronger.
#pragma once
#include "shell/ui/BasePanel.h"
#include "stages/PrizeUI.h"
#include "stages/rows/MapDropThings.h"

struct MapData;

class NormalFailPanel : public BasePanel<NormalFailPanel> {
public:
    Ref<Object> CountDownTime;  ///< shown while a revive is offered
    Ref<Object> Failed;         ///< shown afterwards
    Ref<Label> CountDown;
    Ref<Object> PlotPrice, PrisonPrize, TowerPrize,
        ziRelPriceParent;  ///< the lost rewards, by the kind of stage
    List<PrizeUI> PrizeUIList, PrisonPriceUIList, TowerSpecialPriceUIList, TowerCompletePriceUIList,
        ziRelPriceUIList;
    Ref<Object> ContinueBtn, ReturnBtn, TryAgainBtn, BtnPlay, BtnTechBureau;
    Ref<Object> Fallen;  ///< the hero who fell last kneels here
    Ref<Label> Missing;  ///< tells how near it was
    Ref<Label> Struck;   ///< and whether stepping aside would have done

    float CountDownValue = 0;  ///< seconds left of the offer
    bool NeedCountDown = false;

    /// Revives the team for diamonds.
    void BtnContinue();
    void BtnPlayVideoRelive();
    /// Revives the team, whatever has paid for it.
    void Relive();
    void BtnAgain();
    void BtnExit();
    /// 1 and 2 lead to the first hero, 3 to the tech bureau, 4 to the shop.
    void PromoteFightPower(int WhichWay);
    void Draw() override;

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void OnFrame() override;
    void ShowFallen();
    void ShowWhatWasMissing();
    void ShowWhatStruck();
    void SetGoods();
    void ShowPlotPrice();
    void ShowPrisonPrice();
    void ShowTowerPrice();
    void ShowZirelLevelDrop();
    void ShowOffer(bool offered);
    void UpdateCountDown();
    void EndOffer();
    void AskForVideo();
    void AskForDiamonds();
    void BuyDiamonds();
    void EnterAgain();
    static bool IsBureauLocked();

    Shared<MapData> FightMapData;
    List<MapDropThings> NewDropList;
    bool hasVideo_ = false;
};
