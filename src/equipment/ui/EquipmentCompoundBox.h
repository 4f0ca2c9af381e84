// The equipment panel's second tab: five spare pieces of one quality make one of the next. What lies in the
// five slots is the store's EquipmentCompoundList.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}
class _Equipment;
class CellGrid;
struct EquipmentData;

class EquipmentCompoundBox : public Component {
public:
    using Piece = Shared<EquipmentData>;

    Ref<CellGrid> EquipBackpackOfCom;
    Ref<Label> EquipmentsInfoOfCom;
    List<Ref<_Equipment>> Compound;
    Ref<Object> BtnCompound;
    Ref<_Equipment> NewEquipment;
    Ref<Object> Success;  ///< plays when it is shown

    /// Puts the piece at this place of the grid into a slot, or takes it back.
    void BtnOfPutIn(int Pos);
    /// Empties a slot.
    void BtnOfTakeOff(int Pos);
    void BtnOfOneKeyPutIn();
    void BtnOfCompound();

private:
    static constexpr int kEveryQuality = -1;

    void OnCreated() override;
    void OnShown() override;
    void SetDataOfCom(Ref<Object> cell, int pos);
    void ResetCompoundData();
    void UpdateCompoundBackpack(int showQuality);
    void UpdateCompoundBox();
    void ShowInfo(const Piece& piece);

    List<Piece> listed;
};
