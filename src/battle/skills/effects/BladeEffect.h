#pragma once
#include "engine/render/Renderers.h"
#include "shell/base/Prelude.h"

/// Leaves afterimages of all shapes below it while the battle runs.
class BladeEffect : public Component {
public:
    List<MaterialPtr> textures;
    int Frame = 30;                  ///< frames from one set of afterimages to the next
    Ref<MeshRenderer> meshRenderer;  ///< of the last one

    /// Shows each of `textures` on the last afterimage in turn.
    Routine show();

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void LeaveImageOf(const MeshRenderer& source);
    List<Ref<MeshRenderer>> shapes_;
};

/// The afterimages come while this is shown.
class BladeControll : public Component {
public:
    Ref<BladeEffect> blade;

private:
    void OnShown() override { blade->SetEnabled(true); }
    void OnHidden() override;
};
