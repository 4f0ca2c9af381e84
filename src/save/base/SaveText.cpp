/*
 * Lowers the word before ReadBool sees it, so "True" and "true" read alike.
 */
#include "save/base/SaveText.h"

bool SaveText::Flag(std::string_view text) {
    std::string word = Lower(std::string(text));
    bool value;
    if (!ReadBool(word, value)) throw FormatError("neither true nor false: \"" + word + "\"");
    return value;
}
