/*
 * Sets up a battle in an arena without waves and lets the test place heroes and enemies in it.
 * Begin enters the arena and notes `origin`, from which ChangeTeam, Foe and Dummy measure their
 * places, so it has to be called first.
 */
#include "support/Sparring.h"

#include "battle/actors/Battle.h"
#include "battle/actors/PlayerManager.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "heroes/RoleDataManager.h"

// The team always has all its slots: those beyond `forms` stay null, and `forms` must not be
// longer than the team.
static List<Shared<HeroData>> MakeTeam(const List<int>& forms, int level) {
    List<Shared<HeroData>> team(RoleDataManager::kTeamSize);
    for (int i = 0; i < forms.Count(); i++)
        team[i] = RoleDataManager::Instance()->CreateRole(forms[i], HeroData::kTopQuality, level);
    // The hero that keeps its forms apart has the skills of its form's record.
    for (const Shared<HeroData>& form : RoleDataManager::Instance()->SkinInfoLsit)
        form->Quality = HeroData::kTopQuality;
    return team;
}

void Sparring::Begin(const List<int>& forms, int level) {
    ASSERT_NO_FATAL_FAILURE(EnterEmptyArena(forms, level, HeroData::kTopQuality));
    Level()->EnemyAct = false;
    origin = Level()->SceneCenter->Position();
    Hero().Owner().SetPosition(origin);
    Hero().FaceAlong({0, 0, 1});
    Frames(2);
}

void Sparring::ChangeTeam(const List<int>& forms, int level) {
    PlayerManager& team = *PlayerManager::Instance;
    // Goes through a copy of the list, so that switching an enemy off may change the level's own
    // list.
    for (const Ref<Enemy>& enemy : List<Ref<Enemy>>(Battle::Level().LevelEnemys)) enemy->Owner().SetOn(false);
    // The old heroes and clones are noted before the new ones are made, and destroyed only
    // afterwards, so the new team is never among them.
    List<Ref<::Player>> old = team.roleList;
    old.insert(old.end(), team.clones.begin(), team.clones.end());
    RoleDataManager::Instance()->FightRoleList = MakeTeam(forms, level);
    List<Shared<HeroData>>& shown = FightingPanelManager::Instance()->FightRole;
    shown = RoleDataManager::Instance()->FightRoleList;
    // The panel's list has no gaps, while FightRoleList keeps its empty slots.
    std::erase(shown, nullptr);
    PlayerManager::RoleID = 0;
    team.NewCreatFightRole();
    PlayerManager::isTry = false;
    for (const Ref<::Player>& hero : old)
        if (hero) hero->Owner().Destroy();
    Frames(2);
    ASSERT_TRUE(PlayUntil(Battle::IsRunning)) << Errors();
    FightingPanelManager::Instance()->RefreshRoleInfo(PlayerManager::RoleID);
    Hero().Owner().SetPosition(origin);
    Hero().FaceAlong({0, 0, 1});
}

Player& Sparring::Hero() const { return *PlayerManager::curPlayer; }

Player& Sparring::Hero(int slot) const { return *PlayerManager::Instance->roleList[slot]; }

Ref<Enemy> Sparring::Foe(int id, int level, Vec3 offset) { return Spawn(id, origin + offset, level); }

Ref<Enemy> Sparring::Dummy(Vec3 offset) {
    Ref<Enemy> enemy = Foe(kGnasher, 1, offset);
    Frames(2);
    // Waits for the end of the entrance, so that the values and the place set below are not set
    // while it still plays.
    EXPECT_TRUE(PlayUntil([&] { return enemy->state != EnemyStateType::Show; }));
    RoleInfo& info = *enemy->roleInfo;
    info.CurHp = info.HP = 1e6f;
    info.MissRadio = -100;
    // Puts it back at the wanted spot, in case it moved during its entrance.
    enemy->Owner().SetPosition(origin + offset);
    Frames();
    return enemy;
}

bool Sparring::AwaitState(PlayerStateType state, float seconds) {
    return PlayUntil([&] { return Hero().stateType == state; }, seconds);
}
