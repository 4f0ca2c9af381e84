/*
 * Finds and masks listed words in a text. Initialize sorts the words into buckets by their first
 * UTF-16 unit; WordLength tests one position of a text against one bucket, and the two checks walk
 * a text with it. They must pass it at least one unit, since it looks at the first.
 */
#include "chat/FilterSensitiveWords.h"

#include "engine/content/Assets.h"

FIELDS(FilterSensitiveWords) {}

void FilterSensitiveWords::Initialize() {
    if (auto list = Assets::GetText("texts/disallow.txt", true)) Initialize(*list);
}

void FilterSensitiveWords::Initialize(const std::string& list) {
    if (list.empty()) return;
    keyDict.clear();
    const auto sensitiveWordsArray = Split(list, '\n');
    for (const std::string& line : sensitiveWordsArray) {
        // Strips the carriage returns of Windows line ends. Lines with nothing else are skipped,
        // so word[0] exists below.
        const size_t first = line.find_first_not_of('\r');
        if (first == std::string::npos) continue;
        const std::u16string word = ToUtf16(line.substr(first, line.find_last_not_of('\r') + 1 - first));
        keyDict[word[0]].push_back(word);
    }
}

size_t FilterSensitiveWords::WordLength(std::u16string_view text) {
    const auto words = keyDict.find(text[0]);
    if (words == keyDict.end()) return 0;
    for (const std::u16string& word : words->second)
        if (text.starts_with(word)) return word.size();
    return 0;
}

bool FilterSensitiveWords::isSensitiveWords(const std::string& text) {
    const std::u16string units = ToUtf16(text);
    for (std::u16string_view rest = units; !rest.empty(); rest.remove_prefix(1))
        if (WordLength(rest) > 0) return true;
    return false;
}

std::string FilterSensitiveWords::CheckSensitiveWords(const std::string& text) {
    std::u16string units = ToUtf16(text);
    bool masked = false;
    for (size_t at = 0; at < units.size();) {
        const size_t length = WordLength(std::u16string_view(units).substr(at));
        // A length of 0 replaces nothing. With ab listed, xabc becomes x**c: one step over x, then
        // two over the stars.
        units.replace(at, length, length, ReplaceValue);
        masked |= length > 0;
        at += std::max<size_t>(length, 1);
    }
    return masked ? ToUtf8(units) : text;
}
