/*
 * Turns the pieces of a saved text into checked values, and numbers back into text. The strict
 * readers throw FormatError at the first mismatch, and Read turns such a failure into false for
 * the caller.
 */
#include "modes/ModeRecords.h"

#include "save/base/SaveText.h"
#include "shell/base/MyExtendScript.h"

namespace ModeRecords {

List<std::string> Fields(std::string_view text, char separator, int count) {
    List<std::string> fields = Split(text, separator);
    if (fields.Count() != count) throw FormatError("not " + NumberText(count) + " fields");
    return fields;
}

int Number(std::string_view text) {
    int number = 0;
    if (!ParseInt(text, number)) throw FormatError("no number");
    return number;
}

List<int> Numbers(std::string_view text, std::optional<int> count) {
    List<int> numbers = MyExtendScript::ToIntArray(text, '_');
    if (count && numbers.Count() != *count) throw FormatError("not " + NumberText(*count) + " numbers");
    return numbers;
}

ServerMoment Date(std::string_view text) {
    DateTime date;
    if (!ParseDateTime(text, date)) throw FormatError("no date");
    return ServerMoment(date);
}

std::string Text(const List<int>& numbers) {
    List<std::string> texts;
    for (int number : numbers) texts.push_back(NumberText(number));
    return Join(texts, "_");
}

// An empty text returns before `read` is called. What `read` has assigned before it throws stays
// assigned, so a record that must be taken whole is parsed into locals first.
bool Read(std::string_view what, const std::string& text, const Callback<>& read) {
    return !text.empty() && SaveText::Read(what, text, read);
}

}  // namespace ModeRecords
