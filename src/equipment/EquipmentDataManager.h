// The player's equipment, and the pieces that rewards and saves are made of.
#pragma once
#include "equipment/rows/EquipmentData.h"
#include "shell/base/SingleMono.h"

class EquipmentDataManager : public SingleMono<EquipmentDataManager> {
public:
    using Piece = Shared<EquipmentData>;

    List<Piece> EquipmentList;  ///< owned and worn by no hero

    /// The table's row, to be read only, or none.
    Piece getEquipmentData(int id);
    /// A new piece that is in no list yet; a blank one when the table lacks the id. `isCount`: it counts as
    /// obtained.
    Piece CreateEquipment(int id, int level, bool isCount, int quality);
    /// Adds an extra attribute (1..96) to the stat that it raises: `defaultValue`, or when that is -1 `add`
    /// times the table's value. An `add` of -1 takes it off.
    void AddAttribute(const Piece& equ, int attributeID, int add, int defaultValue);

private:
    void OnCreated() override;
};
