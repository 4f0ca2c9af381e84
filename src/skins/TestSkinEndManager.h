// Offers a skin that was tried, at a discount.
#pragma once
#include "shell/base/Prelude.h"

struct HeroData;

class TestSkinEndManager {
public:
    static void OnShow(Shared<HeroData> role, Callback<> onClose);
};
