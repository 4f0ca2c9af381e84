/*
 * Makes a caster vanish and come back at set times of its clip. OnShown looks up caster and target
 * and resets the count of changes. The frames ask KeepsTarget first, since JumpTo reads the
 * target, and then Flicker, whose result together with isShow tells whether the figure has just
 * gone or just returned; the jump falls in the first case.
 */
#include "battle/skills/objects/BlinkSkills.h"

#include "engine/anim/Animator.h"
#include "engine/render/Renderers.h"

using namespace Casters;

namespace {

void Enable(const List<Ref<Renderer>>& renderers, bool on) {
    for (const Ref<Renderer>& renderer : renderers)
        if (renderer) renderer->SetEnabled(on);
}

}  // namespace

void BlinkSkill::OnShown() {
    if (!BattleRuns()) return;
    showCout = 0;
    isShow = false;
    role = Owner().GetAbove<RoleBase>();
    target = TargetOf(*role);
    if (ski.empty())
        for (const Ref<Renderer>& renderer : role->animator->Owner().GetAllBelow<Renderer>())
            ski.push_back(renderer);
}

void BlinkSkill::ShowFigure(bool shown) { Enable(ski, shown); }

bool BlinkSkill::KeepsTarget(bool idleUnlessWon) {
    if (target) return true;
    if (role) MakeIdle(*role, idleUnlessWon);
    Owner().SetOn(false);
    return false;
}

bool BlinkSkill::Flicker() {
    // Once the list is used up, nothing more changes. With times 0.2 and 0.5 the figure goes in
    // the first frame past 0.2 and returns in the first past 0.5.
    if (!meshChange.HasIndex(showCout) || role->animaInfo.normalizedTime <= meshChange[showCout])
        return false;
    ShowFigure(isShow);
    isShow = !isShow;
    showCout++;
    return true;
}

void BlinkSkill::JumpTo(Vec3 point) {
    role->Owner().SetPosition(point);
    role->Face(target->Position());
}

void KrellaxRushAtkSkill::OnFrame() {
    if (!BattleRuns() || !KeepsTarget(true)) return;
    if (Flicker() && isShow) JumpTo(PointBehind(*role, target->Position(), length));
}

// The base's OnHidden comes through here too, so a skill cut short also brings the rigid parts
// back.
void KrellaxRushAtkSkill::ShowFigure(bool shown) {
    BlinkSkill::ShowFigure(shown);
    Enable(mesh, shown);
}

void KrellaxTeleportSkill::OnShown() {
    BlinkSkill::OnShown();
    tick = 0;
}

void KrellaxTeleportSkill::OnFrame() {
    constexpr Vec3 kRayLift{0, 0.5f, 0};
    if (!RunsOrLeaves(*this) || !KeepsTarget(false)) return;
    if (tick > 0)
        tick -= Time::Delta();
    else if (!role->IsFrozen())
        role->animator->SetSpeed(1);
    if (!Flicker()) return;
    if (!isShow) {
        // showCout already counts this change: with two rests, change 2 takes index 1, and so does
        // change 4.
        if (IsHero(*role) && !animationStop.empty())
            tick = animationStop[std::min(showCout, animationStop.Count()) - 1];
        return;
    }
    tick = 0;
    // From 1 with the target at 4, this gives 4 * 2 - 1 = 7; a wall on the way leaves the caster
    // where it is.
    const Vec3 own = role->Position(), mirrored = target->Position() * 2 - own;
    JumpTo(HitsWall(own + kRayLift, mirrored - own, Distance(own, mirrored)) ? own : mirrored);
}

// Late, because the skill's state sets the clip's speed in every frame.
void KrellaxTeleportSkill::OnLateFrame() {
    if (tick > 0 && role) role->animator->SetSpeed(0);
}

FIELDS(BlinkSkill) {
    FIELD(meshChange);
    FIELD_OPTIONAL(ski);
}
FIELDS(KrellaxRushAtkSkill, BlinkSkill) {
    FIELD_OPTIONAL(mesh);
    FIELD(length);
}
FIELDS(KrellaxTeleportSkill, BlinkSkill) { FIELD(animationStop); }
FIELDS(AnyDirMove) {
    FIELD_OPTIONAL(role);
    FIELD_OPTIONAL(target);
    FIELD(length);
}
