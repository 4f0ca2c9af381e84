// An empty arena with one hero, and enemies that stand still and outlast everything.
#pragma once
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/ResourcePool.h"
#include "support/BattleTest.h"

class SkillTest : public BattleTest {
protected:
    static constexpr float kDamage = 1000, kEndless = 1e7f;

    /// The hero has all five skills, which deal kDamage a hit, and looks along z from `home`. From here on
    /// every draw is the highest: nobody dodges, no hit is critical.
    void Begin(const List<int>& heroes) {
        EnterEmptyArena(heroes, 1, 6);
        Frames(2);
        home = Level()->SceneCenter->Position();
        Hero()->Owner().SetPosition(home);
        Hero()->Owner().SetRotation({});
        Harden(*Hero());
        Random::SetSource(std::make_shared<HighestDraws>());
        ClearLog();
    }

    /// At a place seen from `home`; a hero's id makes a boss.
    Ref<Enemy> Dummy(float x, float z, int id = 1) {
        Ref<Enemy> enemy = Spawn(id, home + Vec3{x, 0, z}, 1, id > 5000 ? 6 : 1);
        Frames(2);
        EXPECT_TRUE(PlayUntil([&] { return enemy->state != EnemyStateType::Show; }, 5));
        enemy->SetFsmPause();
        enemy->SetWalking(false);
        enemy->PhysicsMov = false;
        enemy->roleInfo->neverHurt = true;
        enemy->Owner().SetPosition(home + Vec3{x, 0, z});
        Harden(*enemy);
        Frames(2);
        return enemy;
    }

    /// Presses a skill's button and waits for the cast to begin.
    void Cast(int slot) {
        Hero()->roleInfo->skills[slot]->curCDtime = -1;
        Hero()->SetSkill(slot, true);
        ASSERT_TRUE(PlayUntil([] { return Hero()->stateType == PlayerStateType::Skill; }, 3));
    }
    /// Until the cast is over; then the hero rests, so that no normal attack follows.
    void FinishCast() {
        ASSERT_TRUE(PlayUntil([] { return Hero()->stateType != PlayerStateType::Skill; }, 6));
        Hero()->StopNavigation();
        Hero()->SetFsmPause();
    }

    /// How many hits of kDamage it has taken.
    static float Hits(const Ref<RoleBase>& role) {
        constexpr float kLeftByLeastDefence = 0.9f;
        return std::round((kEndless - role->roleInfo->CurHp) / (kDamage * kLeftByLeastDefence) * 4) / 4;
    }

    /// An object below the hero, by the beginning of its name.
    static Ref<Object> Part(const std::string& stem) {
        for (int i = 0; i < Hero()->Owner().ChildCount(); i++)
            if (Hero()->Owner().Child(i)->Name().starts_with(stem)) return Hero()->Owner().Child(i);
        return {};
    }

    Vec3 home;

private:
    struct HighestDraws : RandomSource {
        int64_t Whole(int64_t, int64_t high) override { return high; }
        float Unit() override { return 0.5f; }
    };

    static void Harden(RoleBase& role) {
        RoleInfo& info = *role.roleInfo;
        role.BuffClear();
        role.PassiveSkills.clear();
        info.HP = info.CurHp = kEndless;
        info.invalidPhysics = info.invalidMagic = 0;
        info.attckNum = kDamage;
        for (const Shared<Skill>& skill : info.skills) {
            skill->damage = kDamage;
            skill->HurtRate = 100;
            skill->condition = {};
            skill->buffProperties = {};
        }
    }
};
