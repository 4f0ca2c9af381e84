/*
 * Writes a panel's place in the drawing order to its own canvas and to the marked parts below it.
 * Parts are gathered once, at creation, so one added later gets no order from here. Each showing,
 * or SetLayer on a shown panel, then hands out Layer plus the part's ThisLayer.
 */
#include "shell/ui/ResetPanelLayer.h"

#include "engine/render/Renderers.h"
#include "engine/ui/Canvas.h"

FIELDS(ResetPanelChilrenLayer, Component) { FIELD(ThisLayer); }
FIELDS(ResetPanelChilrenLayerForSpeacial, ResetPanelChilrenLayer) {}
FIELDS(ResetPanelLayer, Component) { FIELD(Layer); }
FIELDS(ResetPanelLayerForSpeacial, ResetPanelLayer) {}

void ResetPanelChilrenLayer::OnShown() {
    if (Ref<Canvas> canvas = Owner().Get<Canvas>()) canvas->overrideOrder = true;
}

static bool IsHosted(const ResetPanelChilrenLayer& part) {
    return dynamic_cast<const ResetPanelChilrenLayerForSpeacial*>(&part);
}
bool ResetPanelLayer::Collects(const ResetPanelChilrenLayer& part) const { return !IsHosted(part); }
bool ResetPanelLayerForSpeacial::Collects(const ResetPanelChilrenLayer& part) const { return IsHosted(part); }

void ResetPanelLayer::OnCreated() {
    Owner().GetOrAdd<Canvas>()->overrideOrder = true;
    for (auto& part : Owner().GetAllBelow<ResetPanelChilrenLayer>(true))
        if (Collects(*part)) children.push_back(part);
}

void ResetPanelLayer::SetLayer() {
    if (IsOn()) UpdateLayer();
}

void ResetPanelLayer::UpdateLayer() {
    Owner().GetOrAdd<Canvas>()->order = Layer;
    for (auto& part : children) {
        if (!part) continue;
        int order = Layer + part->ThisLayer;
        Ref<Canvas> canvas = part->Owner().Get<Canvas>();
        // A renderer without a canvas takes the order itself; a part with neither gets a canvas.
        // With Layer 101 and ThisLayer 2 the order is 103 in each case.
        if (!canvas)
            if (Ref<Renderer> renderer = part->Owner().Get<Renderer>()) {
                renderer->sortingOrder = order;
                continue;
            }
        if (!canvas) canvas = part->Owner().Add<Canvas>();
        canvas->overrideOrder = true;
        canvas->order = order;
    }
}
