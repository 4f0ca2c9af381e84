// Base of every panel:  class ReNameWindow : public BasePanel<ReNameWindow>
#pragma once
#include "shell/ui/PanelBase.h"

template <class T>
class BasePanel : public PanelBase {
public:
    using Unlisted = BasePanel;
    using ListOf = PanelBase;

    inline static Ref<T> Self;
    /// The live panel of the class; none while it was never made, or was destroyed and is not shown.
    static Ref<T> Instance() {
        if (!Self) Self = World::FindFirst<T>();
        return Self;
    }

protected:
    void SetSelf() override { Self = World::FindFirst<T>(); }
    void ClearSelf() override {
        if (Self == static_cast<T*>(this)) Self = nullptr;
    }
};
