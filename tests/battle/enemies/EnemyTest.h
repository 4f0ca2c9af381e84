// An empty arena with a hero who stands still until told otherwise.
#pragma once
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/skills/buffs/Buff.h"
#include "support/BattleTest.h"

class EnemyTest : public BattleTest {
protected:
    static constexpr int kGnasher = 1, kMite = 6, kTurtle = 10, kBoss = 5012;

    /// A place `distance` from the hero, towards the arena's centre.
    static Vec3 Ahead(float distance) { return Hero()->Position() + Hero()->Forward() * distance; }
    /// Past its entrance, and held back so that it does nothing by itself.
    Ref<Enemy> Dummy(int id = kGnasher, float distance = 15) {
        if (!Hero()) EnterEmptyArena();
        Level()->EnemyAct = false;
        const Ref<Enemy> enemy = Spawn(id, Ahead(distance));
        EXPECT_TRUE(PlayUntil([&] { return enemy->IsSetUp() && enemy->state == EnemyStateType::Idle; }, 5));
        return enemy;
    }
    static void Hit(Ref<Enemy> enemy, float damage, Ref<RoleBase> attacker = nullptr,
                    HurtType hurt = HurtType::None) {
        enemy->ReceiveAttack({{}, hurt, damage, AttackType::Phys, false}, attacker, {}, {}, nullptr);
    }
    static void Kill(Ref<Enemy> enemy) { Hit(enemy, enemy->roleInfo->HP * 2); }
    static void MakeHeroTough() { Hero()->roleInfo->CurHp = Hero()->roleInfo->HP = 2e7f; }
    static float HeroLoss() { return Hero()->roleInfo->HP - Hero()->roleInfo->CurHp; }
    static Shared<SkillData> Passive(int condition, int buff = 0, int target = BuffReceiver::Self) {
        const auto passive = MakeShared<SkillData>();
        passive->ConditionID = condition;
        passive->BuffID = buff;
        passive->BuffTarget = target;
        passive->BuffRatio = 100;
        passive->BuffRound = 5;
        passive->noTrg = true;
        return passive;
    }
};
