/*
 * Swaps an actor to a random hidden form, plays the change animation in it and switches itself
 * off, so that the next showing triggers it again.
 */
#include "battle/actors/objects/ZirelModelSwitch.h"

#include "battle/actors/Battle.h"
#include "battle/actors/RoleBase.h"
#include "engine/anim/Animator.h"

FIELDS(ZirelModelSwitch) {
    FIELD(animator);
    FIELD(animatortime);
    FIELD(changeAnimaName);
}
FIELDS(NormalSwitch, ZirelModelSwitch) {}

void ZirelModelSwitch::OnShown() {
    Zirel = Owner().GetAbove<RoleBase>();
    if (Zirel && Zirel->animator) {
        Zirel->NoBuffState = true;
        const int form = getRandom();
        // A form without an entry plays the change from its start.
        const float time = animatortime.HasIndex(form) ? animatortime[form] : 0;
        Zirel->UseModel(animator[form]);
        animator[form]->Play(changeAnimaName, time);
        Zirel->roleInfo->curModel = form;
        Zirel->ChangeModel(form, time);
    }
    Owner().SetOn(false);
}

int ZirelModelSwitch::getRandom() {
    if (Battle::Is(LevelType::TestMod)) return DrawHidden(animator.Count());
    // The smallest limit wins: 3 stars, 5 models and 4 animators leave forms 0 to 2.
    return DrawHidden(std::min({Zirel->roleInfo->Slv, Zirel->roleInfo->ModelCount, animator.Count()}));
}

int ZirelModelSwitch::DrawHidden(int count) const {
    List<int> hidden;
    // The form on display is switched on and so drops out: of three forms with 1 shown, the draw
    // is between 0 and 2.
    for (int form = 0; form < count; form++)
        if (!animator[form]->Owner().IsOnSelf()) hidden.push_back(form);
    return hidden.empty() ? 0 : hidden[Random::Range(0, hidden.Count())];
}
