/*
 * Prints a table of the damage that moves do, to be read and not asserted. It goes through the
 * heroes and their five slots, and passes over a move if its noun has already been printed. Each
 * row has four columns: an enemy 6 away, one 30 away, the same one free to act, and an enemy with
 * the hero's own id who casts the move at the hero. Before each cast the hero, his health and the
 * enemies are set up afresh, so the columns don't depend on each other.
 */
#include "battle/enemies/states/EnemyStates.h"
#include "battle/skills/SkillTest.h"
#include "data/DataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/SkillData.h"
TEST_F(SkillTest, DISABLED_Report) {
    std::set<std::string> seen;
    for (int id = 5001; id <= 5160; id++) {
        if (id > 5060 && id < 5101) continue;
        bool in = false;
        if (id == 5001) Begin({id}), in = true;
        for (int slot = 0; slot < 5; slot++) {
            auto row = DataManager::Instance()->Skills.Get(DataManager::Roles.Get(id)->SkillBox[slot]);
            // Keeps what follows the first space. In a name without one, find gives npos, and npos
            // + 1 wraps round to 0, so the whole name is kept.
            std::string noun = row->Name.substr(row->Name.find(' ') + 1);
            if (!seen.insert(noun).second) continue;
            if (!in) Begin({id}), in = true;
            Random::SetSource(nullptr);
            printf("%d %d %-12s cd %2d:", id, slot, noun.c_str(), row->CD);
            for (int mode = 0; mode < 4; mode++) {
                ResourcePool::Instance()->HideAll();
                // Goes through a copy, because switching an enemy off may change LevelEnemys
                // during the loop.
                for (auto e : List<Ref<Enemy>>(Level()->LevelEnemys)) e->Owner().SetOn(false);
                Hero()->Owner().SetPosition(home + Vec3{0, 0, -12});
                Hero()->roleInfo->CurHp = kEndless;
                Hero()->SetFsmAct();
                Hero()->Enter<PlayerIdle>();
                auto e = Dummy(0, mode == 0 ? -6 : mode == 3 ? 6 : 18, mode == 3 ? id : 1);
                if (mode == 2) {
                    e->SetFsmAct();
                    e->roleInfo->neverHurt = false;
                    e->PhysicsMov = true;
                }
                auto& who = mode == 3 ? *e->roleInfo : *Hero()->roleInfo;
                for (auto& s : who.skills) s->damage = 10.f * row->HurtRate;
                for (auto& s : who.SeveralSkill) s->damage = 10.f * s->HurtRate;
                if (mode == 3) {
                    // One less than the radius puts the hero just within reach, and never more
                    // than 20 away: a radius of 8 gives 7, one of 30 gives 20.
                    e->Owner().SetPosition(Hero()->Position() +
                                           Vec3{0, 0, std::min(20.f, who.skills[slot]->skillRadius - 1.f)});
                    Frames(2);
                    e->Target = Hero();
                    e->CurSkill = slot;
                    e->SetFsmAct();
                    e->Enter<EnemySkill>();
                    if (!PlayUntil([&] { return e->state != EnemyStateType::Skill; }, 6)) printf("STUCK");
                    e->SetFsmPause();
                } else {
                    Cast(slot);
                    FinishCast();
                }
                Wait(7);
                printf(" %6.0f", (kEndless - (mode == 3 ? Hero()->roleInfo : e->roleInfo)->CurHp) / 9);
            }
            puts("");
        }
    }
    puts(Wrong().c_str());
}
