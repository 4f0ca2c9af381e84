// A hero's four slots beside the spare pieces of one body part: wearing, taking off and selling. The box that
// raises the current piece and the compound tab are classes of their own.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}
class _Equipment;
class CellGrid;
class EquipmentCompoundBox;
class EquipmentLevelBox;
class GearCompare;
class GearWearer;
class SaleButton;
struct EquipmentData;
struct HeroData;

class EquipmentPanelManager : public BasePanel<EquipmentPanelManager> {
public:
    using Piece = Shared<EquipmentData>;
    enum Tab { LevelUpTab, CompoundTab };

    inline static Shared<HeroData> role;       ///< whose gear is shown; none: the team's first hero
    inline static int SelectedInEquipBox = 0;  ///< slot, from 0
    inline static Piece firstChoice;           ///< a spare piece on which the next opening begins

    Ref<GearWearer> Wearer;
    List<Ref<_Equipment>> Equipments;
    List<Ref<Image>> Sockets;                                      ///< behind the slots
    List<std::shared_ptr<const engine::Sprite>> SpriteOfEquipBox;  ///< of a socket: normal, selected
    Ref<Object> LevelUpBox;
    Ref<EquipmentLevelBox> LevelBox;
    Ref<EquipmentCompoundBox> CompoundBox;
    Ref<CellGrid> EquipBackpack;
    Ref<Label> EquipmentsInfo;
    Ref<GearCompare> Compare;
    Ref<Object> BtnEquiped, BtnTakeOff, BtnSelectToSell, SellButtons;
    Ref<Object> NoPiece;  ///< in their place, while the slot is empty and nothing is there to fill it
    Ref<SaleButton> BtnSell;

    List<Piece> EquipInBackpack;  ///< what the grid lists
    Piece beUpgreadeEquip;        ///< the current piece: one of the list, or what is worn in the slot

    void Draw() override;
    void BtnOfSelectPanel(int i);
    void BtnOfSelectEquipment(int ID);
    /// Makes a spare piece the current one. In a sale it is also ticked, or loses its tick.
    void BtnOfSelectInBackpack(const Piece& piece);
    void BtnOfEquipEquipment();
    void BtnOfTakeOff();
    void BtnOfSelectToSell();
    void BtnOfSell();
    void BtnOfCancelSell();

    // In developer mode only.
    void CreatE();
    void CreatMaterial();
    void BtnOfTestMaxLevel();

private:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;
    void SetData(Ref<Object> cell, const Piece& piece);
    void UpdateEquipBox();
    void UpdateButtonShow();
    bool IsSpare() const { return EquipInBackpack.Contains(beUpgreadeEquip); }

    Ref<Image> CurrentEquipmentImage;  ///< the socket that is lit
    bool isSelling = false;
};
