// A panel whose turn to be built has not come: a bare window with its name and the way back.
#pragma once
#include "shell/PanelBase.h"

class PanelToCome : public PanelBase {
protected:
    void SetSelf() override {}
    void ClearSelf() override {}
    void _OnEnable() override;
};
