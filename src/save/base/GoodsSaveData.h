#pragma once
#include "save/base/AttributeSaveData.h"
#include "shell/base/Prelude.h"

/// One owned item, or one slot for it, as saves keep it. What a kind of item has no use for stays at its
/// default.
struct GoodsSaveData {
    int ID = -1;  ///< -1: an empty slot
    int Num = 0, Level = 0, Quality = 0, exp = 0;
    bool BoolValue = false;  ///< a rune's lock
    List<AttributeSaveData> Attribute;

    std::string ToString() const;
    void AddTo(std::string& text) const;  ///< the same, at the end of a text
    /// Throws FormatError.
    static GoodsSaveData Parse(std::string_view saveDataString);
};
