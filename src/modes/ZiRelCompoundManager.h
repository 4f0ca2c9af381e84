// The fusion of Zirel's forms.
#pragma once
#include "shell/base/Prelude.h"

class ZiRelCompoundManager {
public:
    static void OnShow(int form);
};
