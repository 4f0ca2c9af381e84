#pragma once
#include "shell/ui/BasePanel.h"

class TollgatePanelManager : public BasePanel<TollgatePanelManager> {
public:
    inline static int CurrentGateID = -1;
    inline static bool needPlayBack = false;
    static void ClearData();
    void OpenYorrenGift();
};
