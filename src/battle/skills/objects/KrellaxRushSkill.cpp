/*
 * Rushes a caster back and forth through the spot where its target stood at the start. BeginDashAt
 * sets a wait, OnFrame starts the move when that is over, and the end of the tween calls the next
 * step: EndDash swings round and calls BeginDashAt again, until GoToLastBlow brings on the end
 * clip, whose time then drives effects, blow and Finish. A set role marks a running rush; Finish
 * and OnHidden clear it, and the tween's callback checks it.
 */
#include "battle/skills/objects/KrellaxRushSkill.h"

#include "battle/actors/Timeline.h"
#include "battle/actors/objects/PlayerSkillTrgDamage.h"
#include "battle/skills/camera/CameraManager.h"
#include "shell/GameManager.h"
#include "shell/base/MDebug.h"

using namespace Casters;

namespace {

constexpr const char* kDashClip = "Skill3_1";
constexpr const char* kEndClip = "Skill3end";
constexpr int kMoves = 4;  // the dashes and the way to the last blow
constexpr float kUsualDump = 0.1f, kDumpAfterRush = 0.5f;

}  // namespace

void KrellaxRushSkill::OnShown() {
    if (!BattleRuns()) return;
    const Ref<RoleBase> caster = Owner().GetAbove<RoleBase>();
    const Ref<RoleBase> target = TargetOf(*caster);
    if (!target) return Owner().SetOn(false);
    role = caster;
    tempend = endEffect;
    // EndDash takes one off each time: 4, 3 and 2 start a dash, 1 starts the way to the last blow.
    count = kMoves;
    isattack = false;
    trg = Owner().Get<PlayerSkillTrgDamage>();
    trg->SetEnabled(true);
    if (IsHero(*role)) role->SetFsmPause();
    centerPoint = target->Position();
    BeginDashAt(role->Position());
    // Has to follow BeginDashAt, which sets the wait: the first dash starts without one.
    temptime = -1;
}

void KrellaxRushSkill::BeginDashAt(Vec3 point) {
    orPoint = point;
    role->PlayAnimation(kDashClip);
    temprush = rushEffect;
    // From 4 away with a Length of 10, this lies 6 beyond the centre.
    targetPoint = orPoint + Normalized(centerPoint - orPoint) * Length;
    temptime = waittime;
    ismove = false;
}

void KrellaxRushSkill::OnFrame() {
    constexpr float kLastBlowAt = 0.6f;
    if (!role) return;
    if (StateIs(GameState::Win)) {
        // Must be stopped here: Finish clears role, and OnHidden then returns before its own Kill.
        move_.Kill(true);
        return Finish(kUsualDump, false);
    }
    if (!RunsOrLeaves(*this)) return;
    if (!ismove && temptime <= 0) {
        ismove = true;
        count > 1 ? Dash() : GoToLastBlow();
    } else if (temptime > 0) {
        temptime -= Time::Delta();
    }
    const AnimaInfo& clip = role->animaInfo;
    if (clip.IsName(kDashClip)) PlayEffects(temprush);
    if (!clip.IsName(kEndClip)) return;
    PlayEffects(tempend);
    if (!isattack && clip.normalizedTime > kLastBlowAt) DealLastBlow();
    // Asks for role once more, because the blow may have ended the rush and cleared it.
    if (role && clip.normalizedTime > 1) Finish(kDumpAfterRush, true);
}

void KrellaxRushSkill::MoveThen(Vec3 to, float seconds, Callback<> done) {
    move_ = Tween::Move(&role->Owner(), ShortOfWall(*role, centerPoint, to), seconds)
                .OnDone(Weak(this, [this, done] {
                    if (role) done();
                }));
}

void KrellaxRushSkill::Dash() {
    LetCameraFollow(false);
    for (const Ref<Object>& point : trailPoint) {
        if (Ref<Object> trail = trailPrefab.Make(point->Position(), point->Rotation())) {
            trail->SetParent(point.Get());
            trail->DestroyAfter(destroyTrailTime);
        }
    }
    MoveThen(targetPoint, speed, [this] { EndDash(); });
}

void KrellaxRushSkill::EndDash() {
    constexpr float kTurn = -60, kSeconds = 0.1f;
    count--;
    // Same distance, 60 degrees further round: a start at 4 from the centre leads to another at 4.
    // The caster is first set down at stopTostartLength on that line and then slides outwards.
    const Vec3 outwards = Quat::AxisAngle({0, 1, 0}, kTurn) * (orPoint - centerPoint);
    role->Owner().SetPosition(
        ShortOfWall(*role, centerPoint, centerPoint + Normalized(outwards) * stopTostartLength));
    role->Face(centerPoint);
    LetCameraFollow(true);
    // stopPoint is a copy, as outwards is gone when the tween ends. The next dash counts from it
    // even where a wall stops the caster short, which keeps the ring's radius.
    MoveThen(centerPoint + outwards, kSeconds, [this, stopPoint = centerPoint + outwards] {
        LetCameraFollow(true, kUsualDump);
        BeginDashAt(stopPoint);
    });
}

void KrellaxRushSkill::GoToLastBlow() {
    constexpr float kSeconds = 0.15f;
    MDebug::Log("sd1");
    LetCameraFollow(true);
    trg->SetEnabled(false);
    const Vec3 outwards = Normalized(orPoint - centerPoint) * endDistance;
    targetPoint = HitsWall(centerPoint, outwards, endDistance) ? centerPoint : centerPoint + outwards;
    MoveThen(targetPoint, kSeconds, [this] {
        role->PlayAnimation(kEndClip);
        tempend = endEffect;
    });
}

void KrellaxRushSkill::PlayEffects(List<EffectPoint>& queue) {
    const std::optional<EffectPoint> point = Timeline::TakeDue(queue, role->animaInfo.normalizedTime);
    if (!point) return;
    SetAllOn(point->effectShow, true);
    for (const Effect& effect : point->effectIns) Spawn(effect.effect, effect.pos->Position());
}

void KrellaxRushSkill::DealLastBlow() {
    isattack = true;
    const Ref<RoleBase> caster = role;  // a blow that is thrown back may end the rush
    // A foe strikes its one target without a test of range; a hero strikes everyone within damageR
    // and in the arc before him.
    if (!IsHero(*caster)) {
        if (Ref<RoleBase> target = TargetOf(*caster)) Strike(*target, SkillHit(*caster), caster);
        return;
    }
    for (const Ref<RoleBase>& enemy : FoesOf(true)) {
        if (GroundDistance(*caster, *enemy) >= damageR || !caster->IsInArc(enemy->Position(), 90)) continue;
        Vec3 away = enemy->Position() - caster->Position();
        away.y = 0;
        Strike(*enemy, SkillHit(*caster, Normalized(away) * lastAttackForce), caster);
    }
    ShakeFor(caster);
}

void KrellaxRushSkill::Finish(float cameraDump, bool unlessWon) {
    // The order matters: the camera call reads role, and role must be cleared before SetOn so that
    // OnHidden takes the rush as ended.
    LetCameraFollow(true, cameraDump);
    const Ref<RoleBase> caster = std::exchange(role, nullptr);
    MakeIdle(*caster, unlessWon);
    caster->SetFsmAct();
    Owner().SetOn(false);
}

void KrellaxRushSkill::OnHidden() {
    if (!role) return;
    move_.Kill();
    LetCameraFollow(true);
    const Ref<RoleBase> caster = std::exchange(role, nullptr);
    caster->SetFsmAct();
    // Whoever cuts a rush short usually gives the caster a new state. If not, the skill would wait for its
    // clip for ever.
    CallLater("LeaveClip", 0.1f, 0, [this, caster] {
        const bool inRushClip =
            caster && (caster->animaInfo.IsName(kDashClip) || caster->animaInfo.IsName(kEndClip));
        // A new cast within the 0.1 seconds has set role again and is left alone.
        if (!role && inRushClip && caster->IsActive() && !caster->IsFrozen()) MakeIdle(*caster, true);
    });
}

void KrellaxRushSkill::LetCameraFollow(bool follows, float dump) const {
    const Ref<CameraManager> camera = CameraManager::getInstance();
    if (!camera || !IsHero(*role)) return;
    camera->Lookat = camera->useLookat = follows;
    // Zero or less keeps the camera's present dump.
    if (dump > 0) camera->dump = dump;
}

FIELDS(KrellaxRushSkill, ShakingSkill) {
    FIELD(endDistance);
    FIELD(destroyTrailTime);
    FIELD_OPTIONAL(trailPoint);
    FIELD(trailPrefab);
    FIELD(rushEffect);
    FIELD(endEffect);
    FIELD(Length);
    FIELD(stopTostartLength);
    FIELD(speed);
    FIELD(damageR);
    FIELD(lastAttackForce);
    FIELD(waittime);
}
