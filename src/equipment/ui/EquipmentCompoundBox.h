// The equipment panel's second tab: five spare pieces of one quality make one of the next. What lies in the
// five slots is the store's EquipmentCompoundList.
#pragma once
#include "shell/ui/Drawn.h"

namespace engine {
class Label;
}
class _Equipment;
class CellGrid;
struct EquipmentData;

class EquipmentCompoundBox : public Drawn {
public:
    using Piece = Shared<EquipmentData>;

    Ref<CellGrid> EquipBackpackOfCom;
    Ref<Label> EquipmentsInfoOfCom;
    List<Ref<_Equipment>> Compound;
    Ref<Object> BtnCompound;
    Ref<_Equipment> NewEquipment;
    Ref<Object> Success;  ///< plays when it is shown

    void Draw() override;
    /// Puts the piece into a slot, or takes it back.
    void BtnOfPutIn(const Piece& piece);
    /// Empties a slot.
    void BtnOfTakeOff(int Pos);
    void BtnOfOneKeyPutIn();
    void BtnOfCompound();

private:
    void OnCreated() override;
    void _OnEnable() override { Clear(); }
    void SetDataOfCom(Ref<Object> cell, const Piece& piece);
    void Clear();

    Piece told_;  ///< about which the text tells
    Piece made_;
};
