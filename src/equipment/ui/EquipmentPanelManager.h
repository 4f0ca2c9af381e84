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
class GearWearer;
struct EquipmentData;
struct HeroData;

class EquipmentPanelManager : public BasePanel<EquipmentPanelManager> {
public:
    using Piece = Shared<EquipmentData>;
    enum Tab { LevelUpTab, CompoundTab };

    inline static Shared<HeroData> role;          ///< whose gear is shown; none: the team's first hero
    inline static int SelectedInEquipBox = 0;     ///< slot, from 0
    inline static int SelectdInBackpackBox = -1;  ///< place in the grid; -1: the slot's piece is current

    Ref<GearWearer> Wearer;
    List<Ref<_Equipment>> Equipments;
    List<Ref<Image>> Sockets;                                      ///< behind the slots
    List<std::shared_ptr<const engine::Sprite>> SpriteOfEquipBox;  ///< of a socket: normal, selected
    Ref<Object> LevelUpBox;
    Ref<EquipmentLevelBox> LevelBox;
    Ref<EquipmentCompoundBox> CompoundBox;
    Ref<CellGrid> EquipBackpack;
    Ref<Label> EquipmentsInfo;
    Ref<Object> BtnEquiped, BtnTakeOff, BtnSelectToSell, SellButtons;

    List<Piece> EquipInBackpack;  ///< what the grid lists
    Piece beUpgreadeEquip;        ///< the current piece; none for an empty slot

    void BtnOfSelectPanel(int i);
    void BtnOfSelectEquipment(int ID);
    /// A place outside of the list selects nothing, which makes the slot's piece current.
    void BtnOfSelectInBackpack(int Pos);
    void BtnOfEquipEquipment();
    void BtnOfTakeOff();
    void BtnOfSelectToSell();
    void BtnOfTick(int pos, bool isAdd);
    void BtnOfSell();
    void BtnOfCancelSell();

    /// Lists the selected part anew, selects `pos` and ends a sale.
    void UpdateBackpacks(int pos);
    void ShowEquipmentInfo(const Piece& equip, bool showYetEquip);

    // In developer mode only.
    void CreatE();
    void CreatMaterial();
    void BtnOfTestMaxLevel();

private:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;
    void SetData(Ref<Object> cell, int pos);
    void UpdateEquipBox();
    void UpdateButtonShow();
    void ShowTakeOffButton(bool isShow);

    Ref<Image> CurrentEquipmentImage;  ///< the socket that is lit
    bool isSelling = false;
};
