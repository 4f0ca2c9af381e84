// Fits power gems into a skin's six slots, takes them out again, and sells loose ones.
#pragma once
#include "gear/gems/PowerGemAttributeType.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}
class CellGrid;
class SaleButton;
class _PowerGemInfo;
struct SkinPowerGemData;

/// One slot; the part `gem-slot` carries it.
class StrengtStone : public Component {
public:
    Ref<Object> lockImg, addImg, HightLight;
    Ref<Label> lockInfo;
    Ref<Image> stone;
};

class StrengthenSkinManager : public BasePanel<StrengthenSkinManager> {
public:
    using Gem = Shared<SkinPowerGemData>;
    inline static int CurrentSkinID = 0;

    List<Ref<StrengtStone>> slot;
    Ref<Image> skinIcon;
    Ref<Label> AttackTxt, LifeTxt, DodgeTxt, PhysicalDefenseTxt, EnergyDefenseTxt, CrticalTxt, CritDamageTxt;
    Ref<CellGrid> ParentNode;
    Ref<Label> powergemInfo, powAttribute;  ///< of the chosen gem
    Ref<Object> NormalBtn, SellBtn;         ///< the buttons of the two modes
    Ref<SaleButton> ConfirmSale;

    void OnClickSlot(int i);
    void OnClickAttributeDropItem(int i);
    void OnClickLevelRarityDropItem(int i);
    void OnClickEquipPowerGem();
    void OnClickUnloadPowerGem();
    void OnClickReallySellPowerGem();
    void OnClickConfirmSellPowerGems();
    void OnClickCancelSellPowerGems();
    void OnClickFusionPowerGem();
    void OnClose();

    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override;

private:
    void DrawSlots();
    void ShowTotalAttribute();
    void FillCell(_PowerGemInfo& cell, const Gem& gem) const;
    void OnClickPowerGemInfo(const Gem& gem);
    /// Whether the chosen slot would take it.
    bool FitsSlot(const Gem& gem) const;

    int LastSkinID = 0, CurrentSelectedSlotIndex = 0;
    PowerGemAttributeType AttributeType = PowerGemAttributeType::All;
    int RightSortIndex = 0;
    Gem CurrentSelectedSkinPowerGem;
    bool isReallySell = false;
    List<Gem> InSalePowerGemsList;
};
