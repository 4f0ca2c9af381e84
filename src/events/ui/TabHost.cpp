/*
 * Switches the pages of a window with tabs. ShowTab marks the button, hides all containers and
 * shows the chosen one, whose page is copied from its template the first time and found as the
 * container's child later. The open page is kept one layer above the window, which is checked
 * again in each late frame.
 */
#include "events/ui/TabHost.h"

#include "engine/content/Assets.h"
#include "shell/ui/ResetPanelLayer.h"

FIELDS(GiftButtonObject, Component) {
    FIELD(self);
    FIELD(noSelect);
    FIELD(select);
    FIELD(redDot);
}

FIELDS(TabHost, PanelBase) {
    FIELD(giftButton);
    FIELD(giftPanelParent);
    FIELD(giftPanelName);
}

void GiftButtonObject::ShowChosen(bool chosen) {
    noSelect->SetOn(!chosen);
    select->SetOn(chosen);
}

void TabHost::Draw() {
    for (int i = 0; i < giftButton.Count(); i++) {
        // The open tab keeps its button even when it is no longer offered.
        giftButton[i]->self->SetOn(i == open_ || IsOffered(i));
        giftButton[i]->ShowChosen(i == open_);
    }
}

void TabHost::HidePages() {
    for (auto& container : giftPanelParent) container->SetOn(false);
}

void TabHost::ShowTab(int index) {
    open_ = index;
    // The qualified call updates just the tabs and does not run a derived centre's own Draw.
    TabHost::Draw();
    HidePages();
    Ref<Object> container = giftPanelParent[index];
    page_ = container->Child(0);
    if (!page_) {
        Ref<Object> source = giftPanelName[index].empty() ? nullptr : Assets::Template(giftPanelName[index]);
        // Without a template the container stays hidden, and LiftPage has no page to lift.
        if (!source) return;
        page_ = source->Copy(container.Get());
        page_->SetName(source->Name());
    }
    LiftPage();
    page_->SetOn(true);
    container->SetOn(true);
}

/// A window that is opened while it is shown gets a new layer, and no hook tells of that.
void TabHost::LiftPage() {
    if (!page_) return;
    int above = Owner().GetOrAdd<ResetPanelLayer>()->Layer + 1;
    Ref<ResetPanelLayerForSpeacial> layer = page_->GetOrAdd<ResetPanelLayerForSpeacial>();
    // The layer is applied only when it differs: a window moved from 5 to 9 takes its page from 6
    // to 10 once, and later frames do nothing.
    if (std::exchange(layer->Layer, above) != above) layer->SetLayer();
}
