// A pop-up's place in the drawing order, handed on to the parts of it that have an order of their own.
#pragma once
#include "shell/base/Prelude.h"

/// On parts of a panel: how far above the panel they are drawn.
class ResetPanelChilrenLayer : public Component {
public:
    int ThisLayer = 0;

private:
    void OnShown() override;
};
/// The same inside a panel that another panel hosts.
class ResetPanelChilrenLayerForSpeacial : public ResetPanelChilrenLayer {};

class ResetPanelLayer : public Component {
public:
    int Layer = 0;
    List<Ref<ResetPanelChilrenLayer>> children;
    /// Now when the panel is shown; else it waits for its showing.
    void SetLayer();
    void UpdateLayer();

protected:
    /// Each kind collects only parts of its own kind.
    virtual bool Collects(const ResetPanelChilrenLayer& part) const;

private:
    void OnCreated() override;
    void OnShown() override { UpdateLayer(); }
};
/// For panels hosted in a centre window: its layer is the host's plus 1.
class ResetPanelLayerForSpeacial : public ResetPanelLayer {
protected:
    bool Collects(const ResetPanelChilrenLayer& part) const override;
};
