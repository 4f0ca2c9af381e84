#pragma once
#include <string>
#include <string_view>

/// An attribute's or a skill's id and value, as saves keep them.
struct AttributeSaveData {
    int ID = -1;  ///< -1: none
    float Value = 0;

    std::string ToString() const;
    void AddTo(std::string& text) const;  ///< the same, at the end of a text
    /// An empty text gives none, a damaged one throws FormatError.
    static AttributeSaveData Parse(std::string_view saveDataString);
};
