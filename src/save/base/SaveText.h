// Helpers for the save texts.
#pragma once
#include "shell/base/MyExtendScript.h"
#include "shell/base/Prelude.h"

namespace SaveText {

/// The texts of all records, with `separator` between two of them.
template <class List>
std::string Joined(const List& records, char separator) {
    std::string text;
    for (auto& record : records) {
        if (&record != &*records.begin()) text += separator;
        text += record.ToString();
    }
    return text;
}

/// The reading side of Joined; an empty text has no records.
template <class T>
void ReadAll(std::string_view text, char separator, List<T>& to) {
    if (text.empty()) return;
    for (auto& piece : Split(text, separator)) to.push_back(T::Parse(piece));
}

/// "1", "0" or a truth word in any case; all else throws FormatError.
bool Flag(std::string_view text);

/// Runs `read`. When that fails, the record is logged with its text and left out: false.
template <class F>
bool Read(std::string_view what, std::string_view text, F&& read) {
    try {
        read();
        return true;
    } catch (const std::exception& e) {
        Log::Error("a damaged record of \"" + std::string(what) + "\" is left out (" + e.what() +
                   "): " + std::string(text));
        return false;
    }
}

}  // namespace SaveText
