// The one guild service.
#pragma once
#include "sdk/LAllianceInf.h"

class RUzavivurUZA {
public:
    static LAllianceInf& Instance();
};
