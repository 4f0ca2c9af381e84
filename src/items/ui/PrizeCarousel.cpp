/*
 * Two rows take turns in view: while one slides in to 0, the other slides out, is filled anew out
 * of sight and is set down on the far side.
 */
#include "items/ui/PrizeCarousel.h"

#include "items/ui/ItemGrid.h"
#include "shell/TimeDataManager.h"

void PrizeCarousel::SetGroup(const List<Ref<ItemGrid>>& group) {
    List<int> pool = showPool;
    for (const Ref<ItemGrid>& cell : group) {
        // Drawn from a copy without putting back, so the pool needs at least as many entries as
        // the group has cells.
        const int index = Random::Range(0, pool.Count());
        ShowPrize(*cell, pool[index]);
        pool.RemoveAt(index);
    }
}

void PrizeCarousel::SwapRows(const Component& panel) {
    const bool first = posIndex % 2 == 1;
    Ref<Object> leaving = first ? cellParent1 : cellParent2;
    const auto way = static_cast<float>(delatX);
    Tween::MoveLocalX(first ? cellParent2 : cellParent1, 0, moveTime);
    Tween::MoveLocalX(leaving, -way, moveTime).OnDone(Weak(&panel, [=, this] {
        SetGroup(first ? group1 : group2);
        leaving->SetLocalPosition({way, leaving->LocalPosition().y, 0});
        posIndex++;
    }));
}

std::string PrizeCarousel::FreeSummonText(bool isFree) {
    if (isFree) return "Free summon";
    const DateTime now = TimeDataManager::NowTime().shown;
    // Counts down to midnight: at 21:30:15 it reads 2: 29: 44.
    return "Next free summon time: " + NumberText(23 - now.Hour()) + ": " + NumberText(59 - now.Minute()) +
           ": " + NumberText(59 - now.Second());
}
