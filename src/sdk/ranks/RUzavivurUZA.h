// The one guild service.
#pragma once
#include "sdk/ranks/LAllianceInf.h"

class RUzavivurUZA {
public:
    static LAllianceInf& Instance();
};
