/*
 * Locks the controls while the energy flies, then unlocks them and starts the battle from a
 * delayed call on the panel.
 */
#include "stages/ui/EnergyFlight.h"

#include "engine/core/Ceremony.h"
#include "engine/ui/Controls.h"
#include "shell/UIGameManager.h"
#include "shell/ui/DoSth.h"

void EnergyFlight::Start(Component& panel, Ref<Button> button, Vec3 goal, float seconds, Callback<> begin) {
    Ref<DoSth> flight = UIGameManager::Instance()->MoveEnergy->Get<DoSth>();
    flight->endPos = goal;
    flight->Mlife = seconds;
    Set(*button, true);
    Ceremony::Begin(panel.Owner());
    // The callback keeps this and panel without owning them. Unlocking comes before begin, so that
    // begin finds the button and the mask restored.
    panel.CallLater("enter", seconds, 0, [=, this, &panel] {
        Ceremony::End(panel.Owner());
        Set(*button, false);
        begin();
    });
}

void EnergyFlight::Set(Button& button, bool underWay) {
    underWay_ = underWay;
    button.SetInteractable(!underWay);
    UIGameManager::OpenFinalMask(underWay);
    UIGameManager::Instance()->isCanReturn = !underWay;
    UIGameManager::Instance()->MoveEnergy->SetOn(underWay);
}
