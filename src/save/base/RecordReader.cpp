/*
 * Turns fields of a split text into numbers, putting the caller's default in place of each one
 * that does not parse.
 */
#include "save/base/RecordReader.h"

#include <cmath>

int RecordReader::Int(int field, int otherwise) const {
    int value = 0;
    return ParseInt(Text(field), value) ? value : otherwise;
}

float RecordReader::Float(int field, float otherwise) const {
    float value = 0;
    return ParseFloat(Text(field), value) && std::isfinite(value) ? value : otherwise;
}

List<int> RecordReader::Ints(int field, char separator, List<int> otherwise) const {
    return IntsOf(Text(field), separator, std::move(otherwise));
}

List<int> RecordReader::IntsOf(std::string_view text, char separator, List<int> otherwise) {
    RecordReader list(text, separator);
    // The defaults set the length: with {1, 2, 3} and the text "7,x" the result is {7, 2, 3}, and
    // a fourth piece would be ignored.
    for (int i = 0; i < otherwise.Count(); i++) otherwise[i] = list.Int(i, otherwise[i]);
    return otherwise;
}
