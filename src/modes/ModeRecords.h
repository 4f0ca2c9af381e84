// What the records of all modes are read with. The readers throw FormatError for a damaged text.
#pragma once
#include "shell/base/KeptMoment.h"

namespace ModeRecords {

/// Exactly `count` fields.
List<std::string> Fields(std::string_view text, char separator, int count);
int Number(std::string_view text);
/// Numbers joined by '_'; with `count`, exactly so many.
List<int> Numbers(std::string_view text, std::optional<int> count = {});
ServerMoment Date(std::string_view text);
std::string Text(const List<int>& numbers);

/// Runs `read` on a text that is not empty. False when there is none, or it is damaged; that is logged.
bool Read(std::string_view what, const std::string& text, const Callback<>& read);

}  // namespace ModeRecords
