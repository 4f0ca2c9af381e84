#pragma once
#include "items/shop/SummonState.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Label;
}
class Cost;
class TutorialSystem;

/// The shop's tab of the summon chests.
class AllChectManager : public Drawn, public SummonState {
public:
    Ref<Label> CallOneText, CallOneText_Super, FreeTime, FreeTime_Super;
    Ref<Object> notFreeTip, notFreeTip_Super, CallOneHintPoint, CallOneHintPoint_Super;
    Ref<Object> notYetFree, notYetFree_Super;    ///< say from when on one is free
    Ref<Label> freeColdDown, freeSuperColdDown;  ///< each in a box of its own
    Ref<Label> remainTimesText;
    Ref<Label> stones, stones_Super;  ///< how many are held
    Ref<Cost> priceOne, priceOne_Super;
    Ref<TutorialSystem> teach;
    Ref<Object> teachButton;
    List<Ref<Object>> callButtons;

    /// `typeId`: a GALAXY_TYPE.
    void BtnOfGalaxyCall(int typeId);
    void BtnOfPreview(int id);
    void BtnOfTeach();
    void Draw() override;
    /// "5h3m", "2d5h3m"
    static std::string ChangeToGeneral(TimeSpan time);

private:
    void OnFrame() override { ShowCountdowns(); }
    void ShowCountdowns();

    bool haveFree = false, haveFree_Super = false;  ///< as last drawn
};
