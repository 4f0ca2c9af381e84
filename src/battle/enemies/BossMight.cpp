#include "battle/enemies/BossMight.h"

#include "battle/actors/Battle.h"
#include "battle/enemies/Enemy.h"
#include "battle/skills/buffs/Buff.h"

FIELDS(BossMight) {
    FIELD(buff);
    FIELD(specialBossBuff);
}

static bool WantsLongFights() {
    return !Battle::Level().IsPvp() && !Battle::Is(LevelType::LimitTime) && !Battle::Is(LevelType::Guide) &&
           !Battle::Is(LevelType::TestMod);
}

// In every frame, because a revival and a change of model end all buffs. As a passive one, it outlasts a
// dispel.
void BossMight::OnFrame() {
    if (!boss_) boss_ = Owner().GetAbove<Enemy>();
    if (!boss_ || boss_->isDead || boss_->roleInfo->isClone || !WantsLongFights()) return;
    const int id = Battle::Level().isSpeciaBoss ? specialBossBuff : buff;
    if (!boss_->IsHaveBuff(id))
        boss_->addBuffToList(MakeShared<Buff>(id, 0.0f, 0.0f, true, 100), false, true, true);
}
