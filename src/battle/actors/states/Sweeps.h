#pragma once
#include "battle/actors/Timeline.h"

/// Hits the boxes or non-living targets in the reach and the arc of a hero's move.
template <class Thing>
void SweepThings(const RoleBase& hero, const List<Ref<Thing>>& things, const MoveTimeline& move) {
    Timeline::Sweep(things, [&](Thing& thing) {
        if (hero.DistanceTo(thing) < move.damageR && hero.IsInArc(thing.Position(), move.damageAngle))
            thing.ReceiveAttack(move.damage);
    });
}
