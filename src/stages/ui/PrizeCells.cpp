/*
 * Finds, fills and labels the cells that show rewards on the stage panels. Of and Below gather the
 * handles of a cell from scene objects, the Show functions fill them, and OnHold with ShowHint can
 * put a text above a cell while it is pressed. AfterSpinner stands apart: it holds back a callback
 * until the hub's spinner has turned.
 */
#include "stages/ui/PrizeCells.h"

#include "engine/core/Ceremony.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"
#include "shell/ui/DoSth.h"

namespace PrizeCells {

static constexpr float kHintRise = 34;     ///< from the cell's upper edge to the hint's middle
static constexpr float kHalfScreen = 630;  ///< a hint keeps within this of the middle

void Show(const PrizeUI& cell, SpritePtr icon, int count) {
    cell.PrizeGo->SetOn(true);
    cell.PrizeIcom->Owner().SetOn(true);
    cell.PrizeIcom->SetSprite(std::move(icon));
    cell.PrizeCount->Owner().SetOn(true);
    cell.PrizeCount->SetText(std::to_string(count));
}

void Show(const PrizeUI& cell, int itemId, int count) {
    Show(cell, UIGameManager::GetSprite(itemId, false), count);
    ShowRarity(cell, itemId);
}

void ShowRarity(const PrizeUI& cell, int itemId) {
    // The frame's image sits on the cell object itself; the GoodsInfo is made just to ask for it.
    cell.PrizeGo->Get<Image>()->SetSprite(ItemGrid::FrameOf(GoodsInfo(itemId, 1, 1)));
}

PrizeUI Of(Ref<Object> cell) {
    return {cell, cell->Find("PriceIcon")->Get<Image>(), cell->Find("PriceCount")->Get<Label>()};
}

List<PrizeUI> Below(const Object& parent, int count) {
    List<PrizeUI> cells(static_cast<size_t>(count));
    for (int i = 0; i < count; i++) cells[i] = Of(parent.Child(i));
    return cells;
}

void OnHold(const PrizeUI& cell, Callback<> down, Callback<> up) {
    Ref<EventTrigger> trigger = cell.PrizeGo->GetOrAdd<EventTrigger>();
    trigger->hint = true;
    trigger->onPress.Add([down](const Touch&) { down(); });
    trigger->onRelease.Add([up](const Touch&) { up(); });
}

void ShowHint(Ref<Object> hint, Ref<Object> cell, const std::string& text) {
    hint->SetOn(!text.empty());
    hint->Child(0)->Get<Label>()->SetText(text);
    Rect box = cell->GetBox()->LocalRect();
    // Placed in world space first, since hint and cell may have different parents, then clamped in
    // the hint's own space.
    hint->SetPosition(cell->WorldPoint({box.x + box.w / 2, box.Top() + kHintRise, 0}));
    Vec3 place = hint->LocalPosition();
    // Half the hint's width is taken off: one 260 wide may have its middle between -500 and 500.
    float most = kHalfScreen - hint->GetBox()->Size().x / 2;
    hint->SetLocalPosition({std::clamp(place.x, -most, most), place.y, place.z});
}

void AfterSpinner(Callback<> done) {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    hub->isCanReturn = false;
    Ceremony::Begin(*hub->SweepLoad);
    hub->SweepLoad->GetBelow<DoSth>(true)->RotateCompleteFuntion.Add([hub, done] {
        Ceremony::End(*hub->SweepLoad);
        // The back key is freed before `done`, so whatever that opens can be left at once.
        hub->isCanReturn = true;
        done();
    });
    // Switched on last, with the callback already in place, so that the end of the turn is not
    // missed.
    hub->SweepLoad->SetOn(true);
}

}  // namespace PrizeCells
