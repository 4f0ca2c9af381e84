// The equipment panel's box for its current piece: its stats, the price of its next level, and the ways to
// the break-through and the remould.
#pragma once
#include "engine/ui/Controls.h"
#include "shell/base/Prelude.h"

class _Equipment;
class Cost;
class EquipmentAttributeItem;
class EquipmentPanelManager;
struct EquipmentData;

/// One line of a price; the part `gear-material` carries it.
class _Material : public Component {
public:
    Ref<Image> MaterialImage;
    Ref<Label> NeedNum;

    void Show(int item, std::string amount, bool enough);
};

class EquipmentLevelBox : public Component {
public:
    using Piece = Shared<EquipmentData>;
    static constexpr int kBreakLevel = 30;
    static constexpr int kRemouldLevel = 5;

    Ref<EquipmentPanelManager> panel;
    Ref<_Equipment> CurrentEquip;
    Ref<Label> CurrentEquipName;
    Ref<Object> NoEquip, CanAddLevel, MaxLevelPanel;  ///< one of the three is shown
    Ref<Object> attributeNormal, attributeBreak;      ///< below the top quality, and at it
    Ref<Label> Name_0, Attribute1_0, Attribute2_0;    ///< now
    Ref<Label> Name_1, Attribute1_1, Attribute2_1;    ///< at the next level
    Ref<Label> MaxName, MaxAttribute1, MaxAttribute2, MaxTip, MaxNote;
    List<Ref<EquipmentAttributeItem>> attributeRows;
    Ref<Label> successRate;
    Ref<Object> materialParent;
    List<Ref<_Material>> Material;
    Ref<Object> BtnCoinLvUp, BtnDiamondLvUp, BtnResetAttribute, BtnResetAttributeMask, BtnBreak;
    Ref<Cost> OneKeyDiamond;
    Ref<Object> Grown;  ///< the small show of a step that could not fail

    /// None: the slot is empty.
    void Show(Piece current);
    void BtnOfCoinLevelUp();
    void BtnOfDiamondLevelUp();
    void BtnOfBreak();
    void BtnOfRemould();
    /// What follows an attempt at the next level.
    void ShowOutcome(bool isSuccess);

    /// "ATK:14" for the stat `pos` of the body part `ID`, counted from 0.
    static std::string GetAttributeString(const Piece& equip, int ID, int pos, int addLevel);

private:
    void UpdateLevelBox();
    void ShowLevel(Ref<Label> name, Ref<Label> first, Ref<Label> second, int addLevel);
    void UpdateMaterialBox();
    void UpdateBreakButton() { BtnBreak->SetOn(breakEquipment() != nullptr); }
    bool CanGrow() const;
    /// The piece, if it is ready for the break-through.
    Piece breakEquipment() const;

    Piece piece;
};
