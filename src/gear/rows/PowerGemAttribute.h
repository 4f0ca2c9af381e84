#pragma once
#include <string>
#include <string_view>

/// An attribute of a gem as a plain pair.
struct PowerGemAttribute {
    int id = 0;
    float value = 0;

    /// "id,value"
    std::string ToString() const;
    /// Throws FormatError.
    static PowerGemAttribute Parse(std::string_view str);
};
