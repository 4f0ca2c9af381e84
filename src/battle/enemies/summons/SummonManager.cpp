/*
 * Runs a special boss's summons from the level's template to their way along the roads. Falling
 * health unlocks groups in getArgIndex, and the boss's arrival at the centre releases the current
 * one. OnFrame then steps each running entry through its delays and waves, and a wave spawns at
 * points drawn from AllPoints, after a warning if the entry has one. Each summon gets its numbers
 * through SummonBase::Init, and on a road RoadFollower carries it until its life is used up. Time
 * stands still for all of this while the battle doesn't run, except for a warning's wait.
 */
#include "battle/enemies/summons/SummonManager.h"

#include "battle/actors/Nonliving.h"
#include "battle/enemies/summons/RoadFollower.h"
#include "battle/enemies/summons/SummonBase.h"
#include "battle/skills/Casters.h"
#include "battle/stage/ResourcePool.h"
#include "engine/anim/Spline.h"
#include "engine/content/Assets.h"
#include "shell/UIGameManager.h"

ENUM(PointType, Road, Point);
ENUM(RoadWrap, Once, Loop, PingPong);

FIELDS(SummonWave) {
    FIELD(count);
    FIELD(ptType);
    FIELD(Point);
    FIELD(Speed);
    FIELD(Life);
}
FIELDS(SummonTs) {
    FIELD(prefab);
    FIELD(isHaveWarning);
    FIELD(WnPrefab);
    FIELD(warinlife);
    FIELD(IsFreedom);
    FIELD(damage);
    FIELD(RoteSpeed);
    FIELD(NonlivingHp);
    FIELD(AddBuff);
    FIELD(BuffLife);
    FIELD(BuffTarget);
    FIELD(isIncenter);
    FIELD(waves);
    FIELD(delay);
    FIELD(firstdel);
    FIELD(isendless);
    FIELD(curIndex);
    FIELD(curdely);
}
FIELDS(SummonT) {
    FIELD(num);
    FIELD(smTs);
}
FIELDS(Summon) {
    FIELD(num);
    FIELD(type);
}
FIELDS(LevelSummon) {
    FIELD(MapID);
    FIELD(summon);
}
FIELDS(LevelSeriable) { FIELD(leveldata); }
FIELDS(SummonSeriable) { FIELD(levelSummons); }
FIELDS(SumPoint) { FIELD(points); }
FIELDS(SummonManager) { FIELD(AllPoints); }
FIELDS(SummonBase) { FIELD(isNonliving); }
// Only these two are listed; the road, speed and life come from Follow at each release.
FIELDS(RoadFollower) {
    FIELD(wrapMode);
    FIELD(offSet);
}

namespace {

using Casters::BattleRuns;

List<Ref<Object>> ChildrenOf(const Object& parent) {
    List<Ref<Object>> children;
    for (int i = 0; i < parent.ChildCount(); i++) children.push_back(parent.Child(i));
    return children;
}

void SpawnSummon(const SummonTs& entry, const SummonWave& wave, Ref<Object> point) {
    const Ref<Object> made =
        ResourcePool::Instance()->Spawn(entry.prefab, point->Position(), point->Rotation());
    if (!made) return;
    made->Get<SummonBase>()->Init(entry.damage, entry.RoteSpeed, entry.AddBuff, entry.BuffLife,
                                  static_cast<float>(entry.BuffTarget), entry.NonlivingHp);
    if (wave.ptType == PointType::Road) made->Get<RoadFollower>()->Follow(point, wave.Speed, wave.Life);
}

// Turns a way of any length into a place from 0 to 1. At 1.25, Loop gives 0.25, PingPong gives
// 0.75 on the way back, and Once stays at 1.
float Wrapped(float way, RoadWrap wrap) {
    if (wrap == RoadWrap::Loop) return way - std::floor(way);
    if (wrap == RoadWrap::PingPong) return 1 - std::abs(way - 2 * std::floor(way / 2) - 1);
    return Clamp01(way);
}

}  // namespace

void SummonManager::OnCreated() {
    Instance = this;
    const Ref<Object> asset =
        Assets::Template("BossSetting/Level/" + std::to_string(UIGameManager::CurrentLevel) + "_levels");
    // A copy, because the battle changes the entries' counters and flags. Without a template the
    // default type unlocks nothing.
    if (asset) levelsm = CloneRecord(asset->Get<LevelSeriable>()->leveldata);
}

// Moves argIndex forward only, so healing locks nothing again. With groups at 80, 50 and 20 and
// health at 45, it goes from -1 to 1; the group passed over still runs its IsFreedom entries.
void SummonManager::getArgIndex(int percent) {
    if (levelsm.summon.type != Summon::kByHealth) return;
    const List<SummonT>& groups = levelsm.summon.num;
    for (int i = argIndex + 1; i < groups.Count(); i++)
        if (groups[i].num >= percent) argIndex = i;
}

void SummonManager::ReleaseCurrentGroup() {
    if (argIndex < 0) return;
    for (const Shared<SummonTs>& entry : levelsm.summon.num[argIndex].smTs) entry->isIncenter = true;
}

void SummonManager::OnFrame() {
    if (!isStart || !BattleRuns()) return;
    for (int group = 0; group <= argIndex; group++)
        for (const Shared<SummonTs>& entry : levelsm.summon.num[group].smTs)
            if (entry->IsFreedom || (group == argIndex && entry->isIncenter)) Step(entry);
}

// Counts down firstdel, then curdely, and releases one wave when both are used up. With a firstdel
// of 2 and a delay of 5, waves come after about 2, 7 and 12 seconds. The index test ends a list
// that isn't endless and keeps the modulo from an empty one.
void SummonManager::Step(const Shared<SummonTs>& entry) {
    if (!entry->waves.HasIndex(entry->curIndex)) return;
    if (entry->firstdel > 0) {
        entry->firstdel -= Time::Delta();
    } else if (entry->curdely > 0) {
        entry->curdely -= Time::Delta();
    } else {
        const int wave = entry->curIndex++;
        if (entry->isendless) entry->curIndex %= entry->waves.Count();
        entry->curdely = entry->delay;
        ReleaseWave(entry, wave);
    }
}

void SummonManager::ReleaseWave(const Shared<SummonTs>& entry, int index) {
    const SummonWave& wave = entry->waves[index];
    for (const Ref<Object>& point : getPoints(wave.Point, wave.count, wave.ptType == PointType::Road)) {
        if (!entry->isHaveWarning) {
            SpawnSummon(*entry, wave, point);
            continue;
        }
        // The warning shows at the point's first child if there is one; the summon itself still
        // appears at the point.
        const Ref<Object> mark = point->ChildCount() > 0 ? point->Child(0) : point;
        ResourcePool::Instance()->Spawn(entry->WnPrefab, mark->Position(), mark->Rotation());
        CreatSummons(entry->warinlife, entry, index, point);
    }
}

void SummonManager::CreatSummons(float delay, Shared<SummonTs> st, int curindex, Ref<Object> pt) {
    StartRoutine(WaitWarning(delay, st, curindex, pt));
}

// Takes its arguments by value, since the routine outlives the call that started it. If the battle
// isn't running when the wait ends, the summon is dropped, not put off.
Routine SummonManager::WaitWarning(float delay, Shared<SummonTs> st, int curindex, Ref<Object> pt) {
    co_await Seconds(delay);
    if (BattleRuns()) SpawnSummon(*st, st->waves[curindex], pt);
}

// The index must be valid for AllPoints. A single point can stand for its children: with 5
// children and a count of 3, all 5 are returned, since takesAll was settled before they were
// unfolded. With a count of 1 a road stays whole, while for PointType::Point one child is drawn.
List<Ref<Object>> SummonManager::getPoints(int index, int count, bool isRoad) const {
    List<Ref<Object>> candidates = AllPoints[index].points;
    const bool takesAll = candidates.Count() < count;
    if (candidates.Count() == 1 && candidates[0]->ChildCount() > 0 && (takesAll || !isRoad))
        candidates = ChildrenOf(*candidates[0]);
    if (takesAll) return candidates;

    List<Ref<Object>> drawn;
    while (drawn.Count() < count && !candidates.empty()) {
        const int pick = Random::Range(0, candidates.Count());
        drawn.push_back(candidates[pick]);
        // Removed once drawn, so no point is used twice in a wave.
        candidates.RemoveAt(pick);
    }
    return drawn;
}

void SummonBase::Init(float _damage, float rt, int _BuffID, float _bufflife, float target, float hp) {
    damage = _damage;
    RoteSpeed = rt;
    BuffID = _BuffID;
    Bufflife = _bufflife;
    BuffTarget = target;
    NonlivingHp = hp;
    // Only a summon that heroes can destroy needs a Nonliving and a RoleInfo on its object; it
    // starts with full health.
    if (!isNonliving) return;
    nonliving = Owner().Get<Nonliving>();
    RoleInfo& body = *(nonliving->roleInfo = Owner().Get<RoleInfo>());
    body.CurHp = body.HP = NonlivingHp;
    body.DamageNum = "whiteHitNum";
}

void RoadFollower::Follow(Ref<Object> point, float roadsPerSecond, float length) {
    pt = point;
    spline = point->Get<Spline>();
    speed = roadsPerSecond;
    life = length;
    const bool isRing = spline && spline->closed && spline->mode != SplineMode::Bezier;
    // Starts from the object's own wrap mode, as an earlier ring may have left Loop here.
    wrapMode = isRing ? RoadWrap::Loop : ownWrap_;
    // Placed at once, so it doesn't wait at the spawn point for the next frame.
    if (spline) Place();
}

void RoadFollower::Place() {
    const float at = Wrapped(passedTime + offSet, wrapMode);
    Owner().SetPosition(spline->PositionAt(at));
    Owner().SetRotation(spline->RotationAt(at));
}

void RoadFollower::OnFrame() {
    if (!spline || !BattleRuns()) return;
    passedTime += Time::Delta() * speed;
    Place();
    // Life is measured in roads, not seconds, and without offSet: at a speed of 0.5 a life of 2
    // ends after 4 seconds.
    if (life > 0 && passedTime > life) Owner().SetOn(false);
}

// Lets the object start its next road from the beginning, and keeps it still until Follow gives it
// one.
void RoadFollower::OnHidden() {
    spline = nullptr;
    passedTime = 0;
}
