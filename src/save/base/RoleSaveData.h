#pragma once
#include "save/base/GoodsSaveData.h"
#include "shell/base/Prelude.h"

/// A hero as saves keep it, here, in the cloud and in the team snapshots of other players.
struct RoleSaveData {
    int ID = 0;         ///< of the base hero; also the key of the record
    int useSkinId = 0;  ///< the form it wears
    int Level = 0, Quality = 0, Exp = 0, breakExp = 0;
    bool isOwn = false, isNew = false;
    int SkinLevel = 0;  ///< of the worn form
    // Slot by slot. An item or a skill without an id is an empty slot.
    List<GoodsSaveData> Equipments, Runes;
    GoodsSaveData Zecter;
    List<GoodsSaveData> Cards;
    List<AttributeSaveData> Skills;  ///< id and level
    List<int> tiesLevel{0, 0, 0};
    int curSkineleve = 1;  ///< no part of the text

    std::string ToString() const;
    /// Throws FormatError. The cards of a text made by ToString are not read back.
    static RoleSaveData Parse(std::string_view saveDataString);
};
