/*
 * Reads a saved flag whatever its letter case, throwing FormatError for other words.
 */
#include "save/SaveText.h"

bool SaveText::Flag(std::string_view text) {
    std::string word(text);
    // tolower is undefined for negative values, hence the cast.
    for (char& c : word) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    bool value;
    if (!ReadBool(word, value)) throw FormatError("neither true nor false: \"" + word + "\"");
    return value;
}
