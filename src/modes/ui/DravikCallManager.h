// The summon of capsules, and the collection of all that were ever held.
#pragma once
#include "items/ui/PrizeCarousel.h"
#include "modes/CapsuleLine.h"
#include "modes/ui/ModeViews.h"

class Cost;

/// DravikCallPanel
class DravikCallManager : public BasePanel<DravikCallManager>, public CapsuleSummons, public PrizeCarousel {
public:
    Ref<Label> remainNumText, nextFreeText, gemsText;
    List<Ref<Object>> callButtons;
    Ref<Cost> onePrice;
    Ref<Object> freeMark;

    void Draw() override;
    void BtnOfCallOne();
    void BtnOfCallTen();
    void BtnOfMap();
    void BtnOfFuse() { ShowPanel(PanelName::DravikFusePanel); }
    void SwapIcon() { SwapRows(*this); }
    /// For developers: a ten-summon for nothing.
    void TestAdd();

private:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override { CancelCall("SwapIcon"); }
    void OnFrame() override;
    void ShowPrize(ItemGrid& cell, int item) override;
};

class CapsuleItem : public Component {
public:
    Ref<Image> bgImage, icon, bgLine;
    Ref<Object> starParent, dontHave;
    Ref<Label> name, num;
};

class DravikCapsuleMapPanel : public BasePanel<DravikCapsuleMapPanel> {
public:
    Ref<Object> capsuleItem, capsuleParent;
    // By tier; 0 is a capsule that was never held.
    List<SpritePtr> bgImage, bgLine;
    List<std::string> fontColor;

    void Draw() override;

private:
    void _Awake() override;

    Rows<ItemData> capsuleData;
    List<Ref<CapsuleItem>> capsuleList;
};
