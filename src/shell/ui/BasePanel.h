// Base of every panel:  class ReNameWindow : public BasePanel<ReNameWindow>
#pragma once
#include "shell/ui/PanelBase.h"

/// `Base`: what several panels share, itself a PanelBase.
template <class T, class Base = PanelBase>
class BasePanel : public Base {
public:
    using Unlisted = BasePanel;
    using ListOf = Base;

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
