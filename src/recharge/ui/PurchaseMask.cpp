/*
 * Shows or hides the SweepLoad object as a mask and switches its StopsTime along with it; the
 * components are set before it turns on and after it turns off.
 */
#include "recharge/PurchaseMask.h"

#include "engine/core/StopsTime.h"
#include "shell/UIGameManager.h"
#include "shell/ui/DoSth.h"

/// It shows at once, without its opening animation.
void ShowPurchaseMask(bool show) {
    Ref<Object> mask = UIGameManager::Instance()->SweepLoad;
    if (!mask) return;
    if (!show) mask->SetOn(false);
    if (auto opening = mask->Get<DoSth>()) opening->SetEnabled(!show);
    mask->GetOrAdd<StopsTime>()->SetEnabled(show);
    if (show) mask->SetOn(true);
}
