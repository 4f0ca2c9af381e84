/*
 * Brings the enemies of a battle area onto the field, wave by wave. A hero who walks into the
 * trigger sets the level's current area going; from then on each frame may bring in the entry that
 * is due. Entries of a wave follow one another by their delays, but the next wave waits until
 * `LevelEnemys` is empty. After the last wave the area stops itself and asks the level for the
 * next one. The counters for wave, entry and copies of the entry keep the place between frames.
 */
#include "battle/stage/AreaManager.h"

#include "battle/Hud.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/ConfigData.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ResourcePool.h"
#include "engine/physics/Collider.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"

FIELDS(AreaManager, Component) {
    FIELD_OPTIONAL(trgBox);
    FIELD(groundPoint);
    FIELD_OPTIONAL(AreaDoor);
    FIELD_OPTIONAL(TransDoor);
}

FIELDS(AreaTrg, Component) { FIELD(area); }

namespace {

constexpr int kMostEnemiesOnHigh = 10, kMostEnemies = 6;
constexpr int kLastEliteTwin = 99;  ///< stages up to this one have waves of their own on elite
constexpr float kBreath = 0.7f;     ///< seconds between the end of a troop and the entrance of its boss

int StageOfWaves() {
    int stage = UIGameManager::CurrentLevel;
    // Stage 99 on elite reads the waves of 99 plus the offset; stage 100 reads its own in both
    // modes.
    bool elite = UIGameManager::tollgateMode == TOLLGATE_MODE::Elite && stage >= 1 && stage <= kLastEliteTwin;
    return elite ? stage + MapDataManager::kEliteOffset : stage;
}

/// Such a boss has a camera and a banner of his own.
bool HasEntrance(LevelType type) {
    return type == LevelType::KillBoss || type == LevelType::Guide || type == LevelType::LimitTime;
}

bool IsAnybodyFalling() {
    return std::ranges::any_of(World::FindAll<Enemy>(),
                               [](auto& enemy) { return enemy->state == EnemyStateType::Dead; });
}

/// None, with a log line, for an object that is no actor; it leaves the field.
Ref<RoleInfo> Describe(Ref<Object> actor, const EnemyWave& entry, EnumRoleType type) {
    Ref<RoleInfo> info = actor->Get<RoleInfo>();
    if (!info) {
        Log::Error("the template \"" + entry.enemy + "\" has no RoleInfo");
        actor->SetOn(false);
        return {};
    }
    info->roleType = type;
    info->RoleID = entry.ID;
    info->level = entry.level;
    info->Slv = entry.Slv;
    return info;
}

}  // namespace

void AreaManager::OnCreated() {
    getBirthPoint();
    // Areas count from 1 in the keys of the wave table, so the level's list must already hold this
    // one.
    area = LevelManger::Instance->areas.IndexOf(this) + 1;
    maxEnemyCount = GameManager::Instance->HightQulity ? kMostEnemiesOnHigh : kMostEnemies;
    // The third area of stage 5 has the key "5:", the scene's name and ":3".
    std::string key = NumberText(StageOfWaves()) + ":" + World::SceneName() + ":" + NumberText(area);
    EnemyWaves = ConfigData::Instance()->SceneInfoData.Get(key);

    Ref<ResourcePool> pool = ResourcePool::Instance();
    for (auto& wave : EnemyWaves)
        for (auto& entry : wave.waves)
            if (entry.isBoss) pool->Roles[entry.enemy] = pool->RoleTemplate(entry.enemy);
}

void AreaManager::getBirthPoint() {
    // Without a "bossPoint" the list stays empty, and bosses appear at the area itself.
    bossPoint = Owner().Find("bossPoint");
    for (int i = 0; bossPoint && i < bossPoint->ChildCount(); i++)
        bossPointList.push_back(bossPoint->Child(i));
}

void AreaManager::OnFrame() {
    if (!isCreat) return;
    Ref<LevelManger> level = LevelManger::Instance;
    GameState state = GameManager::Instance->gamestate;
    // A guide level goes on spawning in every state but loading; other levels spawn only while the
    // game runs.
    bool guided = level->levelType == LevelType::Guide && state != GameState::Loading;
    if (state != GameState::GameRun && !guided) return;
    // Whoever has fallen has left that list, and is still seen to fall.
    const bool isClear = level->LevelEnemys.empty();
    // Counts the time since the field was empty and the last fallen enemy had gone; anyone alive
    // or falling sets it back to 0.
    breath = isClear && !IsAnybodyFalling() ? breath + Time::Delta() : 0;
    // Stays set once the field has been clear, so that the later entries of a wave can come while
    // its first enemies still fight. Only the end of the wave takes it back.
    if (isClear) cancreat = true;
    if (cancreat) create();
}

void AreaManager::create() {
    if (curwave >= EnemyWaves.Count()) {
        isCreat = false;
        return LevelManger::Instance->NextArea();
    }
    const auto& entries = EnemyWaves[curwave].waves;
    // Past its last entry the wave is over. Taking `cancreat` back holds the next wave until the
    // field is clear.
    if (!entries.HasIndex(curwaveindex)) {
        curwaveindex = 0;
        curwave++;
        cancreat = false;
        return;
    }
    const bool enters = entries[curwaveindex].isBoss && HasEntrance(LevelManger::Instance->levelType);
    // Only an empty field makes the boss wait for the breath; if he comes in the middle of a
    // fight, his delay alone decides.
    if (enters && LevelManger::Instance->LevelEnemys.empty() && breath < kBreath) return;
    float delay = entries[curwaveindex].deley;
    if (temptime >= delay) return SpawEnemy();
    // An empty field cuts the delay short: with a delay of 5, if the last enemy falls after 2
    // seconds, the entry comes in the next frame. A boss with an entrance still takes his breath
    // first.
    temptime = LevelManger::Instance->LevelEnemys.empty() ? delay : temptime + Time::Delta();
}

void AreaManager::SpawEnemy() {
    const EnemyWave& entry = EnemyWaves[curwave].waves[curwaveindex];
    while (curCount < entry.count) {
        const int curEnemyNum = LevelManger::Instance->LevelEnemys.Count();
        // At the cap it leaves with `curCount` kept and `temptime` still at or past the delay, so
        // the same entry goes on as soon as there is room. The waiting time and the count are
        // cleared only when the entry is complete.
        if (curEnemyNum >= maxEnemyCount) return;
        // Counted first: one that fails is not tried again in every frame.
        curCount++;
        entry.isBoss ? SpawnBoss(entry) : SpawnOrdinary(entry);
    }
    temptime = 0;
    curCount = 0;
    curwaveindex++;
}

void AreaManager::SpawnBoss(const EnemyWave& entry) {
    // Bosses take the points in turn: with two points the third boss stands at the first again.
    Ref<Object> point = bossPointList.empty() ? &Owner() : bossPointList[bpindex % bossPointList.Count()];
    bpindex++;
    Ref<Object> source = ResourcePool::Instance()->RoleTemplate(entry.enemy);
    if (!source) return;
    // A boss is a copy of his template and doesn't go through the pool's Spawn, as ordinary
    // enemies do.
    Ref<Object> boss = source->Copy();
    boss->SetPosition(point->Position());
    boss->SetRotation(point->Rotation());
    boss->SetOn(true);
    Ref<RoleInfo> info = Describe(boss, entry, EnumRoleType::Boss);
    if (!info) return;
    // Only bosses are given the entry's money.
    info->money = entry.money;

    Ref<LevelManger> level = LevelManger::Instance;
    if (HasEntrance(level->levelType)) {
        // The camera takes over the place and rotation of the boss's point before it is switched
        // on.
        level->bossCamera->SetPosition(point->Position());
        level->bossCamera->SetRotation(point->Rotation());
        level->bossCamera->SetOn(true);
        Shared<HeroData> row = RoleDataManager::Instance()->FindRoleNotClone(entry.ID);
        // A boss without a row gets a banner with no name.
        Hud().OpenBossShow(row ? row->RoleName : "");
        // The fighters stand, and the time goes on: the entrance moves in it.
        GameManager::Instance->gamestate = GameState::Pause;
    }
    // Comes last, once the role type, ID, level and money are filled in.
    info->Init();
}

void AreaManager::SpawnOrdinary(const EnemyWave& entry) {
    // `PointName` is an index into `groundPoint`. One outside the list, or a group without
    // children, leaves the area itself as the point.
    Ref<Object> group = groundPoint.HasIndex(entry.PointName) ? groundPoint[entry.PointName] : nullptr;
    Ref<Object> point =
        group && group->ChildCount() > 0 ? group->Child(gpindex % group->ChildCount()) : &Owner();
    gpindex++;
    // Enemies face the heroes' first birth point, not where a hero stands now. The height is
    // dropped to keep them upright: a difference of {3, 2, 4} gives the direction {3, 0, 4}.
    Vec3 toHeroes = PlayerManager::Instance->playerBitthPoint[0]->Position() - point->Position();
    Ref<Object> enemy =
        ResourcePool::Instance()->Spawn(ResourcePool::LoadEnemy(entry.enemy), point->Position(),
                                        Quat::Look({toHeroes.x, 0, toHeroes.z}), PoolType::Enemy);
    // If the pool gives nothing, the enemy is left out; SpawEnemy has counted it already, so the
    // wave still comes to its end.
    if (Ref<RoleInfo> info = enemy ? Describe(enemy, entry, EnumRoleType::Enemy) : nullptr) info->Init();
}

void AreaTrg::OnTriggerEnter(Collider& other) {
    if (other.Owner().Tag() != "Player") return;
    Ref<LevelManger> level = LevelManger::Instance;
    if (level->curArea && !level->CtEnd) level->curArea->isCreat = true;
    // The trigger works once: it goes off with the first hero, even if there was no current area
    // to start or `CtEnd` was set.
    Owner().SetOn(false);
}
