#include "support/Sparring.h"

#include "battle/actors/Battle.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/rows/EnemyData.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/ResourcePool.h"
#include "heroes/RoleDataManager.h"
#include "hub/UIGameManager.h"
#include "stages/ui/FightingPanelManager.h"

static List<Shared<HeroData>> MakeTeam(const List<int>& forms, int level) {
    List<Shared<HeroData>> team(RoleDataManager::kTeamSize);
    for (int i = 0; i < forms.Count(); i++)
        if (forms[i] > 0) team[i] = RoleDataManager::Instance()->CreateRole(forms[i], HeroData::kTopQuality, level);
    return team;
}

void Sparring::Begin(const List<int>& forms, int level) {
    constexpr int kStage = 2;
    ASSERT_NO_FATAL_FAILURE(ToHub());
    UIGameManager::Instance()->EnterChallengeTowerLevel(kStage, MakeTeam(forms, level), GameType::Normal);
    ASSERT_TRUE(Await([] { return PlayerManager::Instance && PlayerManager::Instance->isInit; }, 30)) << Errors();
    LevelManger& arena = Battle::Level();
    arena.curArea->isCreat = false;
    arena.levelType = LevelType::KillBoss;
    arena.EnemyAct = false;
    for (const Ref<AreaTrg>& trigger : World::FindAll<AreaTrg>()) trigger->Owner().SetOn(false);
    // The middle of the first area, which has room on all sides.
    origin = arena.curArea->Owner().Position();
    ASSERT_TRUE(Await(Battle::IsRunning)) << Errors();
    Hero().Owner().SetPosition(origin);
    Hero().FaceAlong({0, 0, 1});
    Frames(2);
}

void Sparring::ChangeTeam(const List<int>& forms, int level) {
    PlayerManager& team = *PlayerManager::Instance;
    for (const Ref<Enemy>& enemy : List<Ref<Enemy>>(Battle::Level().LevelEnemys)) enemy->Owner().SetOn(false);
    List<Ref<::Player>> old = team.roleList;
    old.insert(old.end(), team.clones.begin(), team.clones.end());
    RoleDataManager::Instance()->FightRoleList = FightingPanelManager::Instance()->FightRole = MakeTeam(forms, level);
    PlayerManager::RoleID = 0;
    team.NewCreatFightRole();
    PlayerManager::isTry = false;
    for (const Ref<::Player>& hero : old)
        if (hero) hero->Owner().Destroy();
    Frames(2);
    ASSERT_TRUE(Await(Battle::IsRunning)) << Errors();
    FightingPanelManager::Instance()->RefreshRoleInfo(PlayerManager::RoleID);
    Hero().Owner().SetPosition(origin);
    Hero().FaceAlong({0, 0, 1});
}

Player& Sparring::Hero() const { return *PlayerManager::curPlayer; }

Player& Sparring::Hero(int slot) const { return *PlayerManager::Instance->roleList[slot]; }

Ref<Enemy> Sparring::Spawn(int id, int level, Vec3 offset) {
    Ref<Object> source = ResourcePool::LoadEnemy(RoleDataManager::Instance()->getEnemyData(id)->RoleModel);
    Ref<Object> object = ResourcePool::Instance()->Spawn(source, origin + offset, Quat::Look(-offset), PoolType::Enemy);
    RoleInfo& info = *object->Get<RoleInfo>();
    info.roleType = EnumRoleType::Enemy;
    info.RoleID = id;
    info.level = level;
    info.Init();
    return object->Get<Enemy>();
}

Ref<Enemy> Sparring::Dummy(Vec3 offset) {
    Ref<Enemy> enemy = Spawn(kGnasher, 1, offset);
    Frames(2);
    EXPECT_TRUE(Await([&] { return enemy->state != EnemyStateType::Show; }));
    RoleInfo& info = *enemy->roleInfo;
    info.CurHp = info.HP = 1e6f;
    info.MissRadio = -100;
    enemy->Owner().SetPosition(origin + offset);
    Frames();
    return enemy;
}

bool Sparring::Await(const std::function<bool()>& done, float seconds) {
    for (int frame = 0; frame < ToInt(seconds * 60) && !done(); frame++) Frames();
    return done();
}

bool Sparring::AwaitState(PlayerStateType state, float seconds) {
    return Await([&] { return Hero().stateType == state; }, seconds);
}
