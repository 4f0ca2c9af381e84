#include "hub/ui/town/StageLock.h"

#include "engine/ui/Image.h"
#include "save/PlayerDataManager.h"

FIELDS(StageLock, Drawn) {
    FIELD(after);
    FIELD(Face);
    FIELD(Lock);
}

void StageLock::Draw() {
    const bool closed = PlayerDataManager::Instance()->Player.Scene <= after;
    Lock->SetOn(closed);
    Face->effect = closed ? "grey" : "";
}
