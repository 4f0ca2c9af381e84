// A hero's rune holes beside the bag of runes, and the blessing that draws new ones.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine
class CellGrid;
class Cost;
class GearWearer;
class RuneInfo;
struct HeroData;
struct RunesData;

class BlessPanelManager : public BasePanel<BlessPanelManager> {
public:
    using Rune = Shared<RunesData>;
    inline static Shared<HeroData> role;  ///< none: the team's first hero

    Ref<Object> ShowImage;  ///< a child for each step of the ladder
    Ref<Cost> goldPrice, diamondPrice;
    Ref<Label> buttonName;
    Ref<Toggle> checkAuto;
    Ref<GearWearer> Wearer;
    List<Ref<RuneInfo>> equipPart;
    Ref<CellGrid> runeParent;
    Ref<Label> Capacity;
    Ref<Object> Info;  ///< of the selected rune
    Ref<RuneInfo> InfoCell;
    Ref<Label> RuneName, Describe, Attribute;
    Ref<Object> equipButton;  ///< holds the next four
    Ref<Object> Equip, Cancel, Lock, Unlock;
    Ref<Object> takeOffButton, ComPoundSure;

    /// With the auto toggle on it starts a chain of blessings, or stops it.
    void BtnOfBless();
    void BlessByDiamond();
    void OnToggleValueChange(bool value);

    void Draw() override;
    void chooseRune(const Rune& rune);
    /// Selects a hole; in equip mode the waiting rune goes into it.
    void ChooseEquipRune(int i);
    void EquipButton();
    void CancelButton();
    void TakeOffButton();
    void LockButton();
    void BtnOfUpgrade();

    void SellOneKey();
    void ComPoundOneKey();
    void IsToComPound(bool yes);

    /// In developer mode only.
    void BtnTestAddRune();

private:
    void _Awake() override { InitGrid(); }
    void _OnEnable() override;
    void _OnDisable() override;
    void InitGrid();
    /// A chain that `goesOn` ends with the gold; whoever can't pay the first one is shown the ways to more.
    void Bless(bool goesOn);
    bool CheckRoom() const;
    void StopAuto();
    void refreshBlessPart();
    void refreshEquipPart();
    void refreshPackage();
    void ShowInfo(const Rune& rune);
    Rune RuneChoosen() const;

    Rune selectInPackage;    ///< of the bag; none while a hole is selected
    int selectInEquip = -1;  ///< the hole
    bool equipKey = false;   ///< the selected rune waits for a hole
    bool isAuto = false;
    bool beginAuto = false;  ///< the chain runs
    int pressedPrice_ = 0;   ///< what the last exploration cost that the player pressed for
    double pressedAt_ = -1;
};
