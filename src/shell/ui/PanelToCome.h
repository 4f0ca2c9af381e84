// A panel whose turn to be built has not come: a bare window with its name and the way back.
#pragma once
#include "shell/ui/PanelBase.h"

class PanelToCome : public PanelBase {
public:
    /// The way back of those that stand in a scene of their own.
    void BackToHub();

protected:
    void SetSelf() override {}
    void ClearSelf() override {}
    void _OnEnable() override;
};
