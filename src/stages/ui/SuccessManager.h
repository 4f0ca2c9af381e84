#pragma once
#include "shell/ui/BasePanel.h"
#include "stages/FROMTYPE.h"

class SuccessManager : public BasePanel<SuccessManager> {
public:
    inline static FROMTYPE levelType = FROMTYPE::普通副本;
    void BtnExit();
};
