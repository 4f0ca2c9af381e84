// Words that players may not use.
#pragma once
#include "shell/base/Prelude.h"

class FilterSensitiveWords {
public:
    static bool isSensitiveWords(const std::string& text);
};
