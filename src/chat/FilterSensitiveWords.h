// The words that players may not write. Until the list is loaded every text passes.
#pragma once
#include "shell/base/Prelude.h"

/// Texts are compared by UTF-16 units, exactly.
class FilterSensitiveWords : public Component {
public:
    /// Reads texts/disallow.txt.
    static void Initialize();
    /// One word a line. An empty list leaves the filter as it is.
    static void Initialize(const std::string& list);
    static bool isSensitiveWords(const std::string& text);
    /// With a star for each unit of a listed word. Of two words that begin at one place, the first listed
    /// counts.
    static std::string CheckSensitiveWords(const std::string& text);

private:
    void OnFirstFrame() override { Initialize(); }
    /// Of the word that `text` begins with; 0: none.
    static size_t WordLength(std::u16string_view text);

    static constexpr char16_t ReplaceValue = u'*';
    inline static std::map<char16_t, List<std::u16string>> keyDict;  ///< by a word's first unit
};
