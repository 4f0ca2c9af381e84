/*
 * Takes a reward cell's icon and count from the first two children of an object; a missing child
 * leaves its handle unchanged.
 */
#include "stages/PrizeUI.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

FIELDS(PrizeUI) {
    FIELD(PrizeGo);
    FIELD(PrizeIcom);
    FIELD(PrizeCount);
}

void PrizeUI::SetData(Ref<Object> cell) {
    if (!cell) return;
    PrizeGo = cell;
    if (Ref<Object> first = cell->Child(0)) PrizeIcom = first->Get<Image>();
    if (Ref<Object> second = cell->Child(1)) PrizeCount = second->Get<Label>();
}
