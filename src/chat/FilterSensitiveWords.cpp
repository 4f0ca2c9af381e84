#include "chat/FilterSensitiveWords.h"

bool FilterSensitiveWords::isSensitiveWords(const std::string&) {
    UNBUILT("FilterSensitiveWords.isSensitiveWords");
    return false;
}
