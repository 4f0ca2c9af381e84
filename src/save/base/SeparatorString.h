#pragma once

/// The characters that hold the records of heroes and inventories together. Other players' games read them
/// too.
struct SeparatorString {
    static constexpr char roleSaveData[] = {';', ',',
                                            ':'};       ///< ends a section of a hero, joins the items in it
    static constexpr char goodSaveData[] = {':', '='};  ///< ends an item's numbers, joins its attributes
    static constexpr char otherSaveData[] = {'?'};      ///< joins the items of an inventory
};
