/*
 * Looks the panel up by name on each call. A missing manager, object or PanelBase each ends in
 * null, which skips the refresh.
 */
#include "events/RedDotChain.h"

#include "shell/ui/PanelBase.h"
#include "shell/ui/UIManagerBase.h"

void RefreshRedDots(PanelName panel) {
    Ref<Object> object = UIManagerBase::Instances ? UIManagerBase::Instances->Find(panel) : nullptr;
    if (Ref<PanelBase> live = object ? object->Get<PanelBase>() : nullptr)
        Guard("red dots", [&] { live->SetRedPoint(); });
}
