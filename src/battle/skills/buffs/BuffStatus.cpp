/*
 * Turns a buff's status into flags and states of its holder. Begin raises the flag and, where the
 * actor can be put off what they do, enters the matching state; End lowers the flag and leads them
 * out of fear or ice. Heroes and enemies have separate rules for who resists. Dispel and Cleanse
 * have no flag and work on the holder's list of buffs instead, ending others through the actor.
 */
#include "battle/skills/buffs/BuffStatus.h"

#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/skills/buffs/Buff.h"

namespace {

using namespace BuffStatus;

bool Stuns(int status) { return status == Dizzy || status == Paralysis; }
bool Freezes(int status) { return status == Freeze || status == TimeStop; }

/// The actor's flag that a status holds up; none for those without one.
bool* FlagOf(RoleBase& role, int status) {
    // Begin also uses this to decide what goes to Afflict. A status added here without a branch
    // there would count as fear and make the actor run.
    switch (status) {
        case Dizzy:
            return &role.dizzytime;
        case Paralysis:
            return &role.paralysistime;
        case Silence:
            return &role.silenttime;
        case Freeze:
            return &role.freezetime;
        case Fear:
            return &role.fearstime;
        case TimeStop:
            return &role.timeStop;
        default:
            return nullptr;
    }
}

void Afflict(Player& hero, int status) {
    // Ice outranks the rest: a frozen hero can be frozen again but is neither stunned nor
    // frightened into another state.
    const bool gives = !hero.isDead && !hero.NoBuffState && (Freezes(status) || !hero.IsFrozen());
    // Stuns and ice raise their flag even on a hero who keeps their state; fear does so only if
    // they really start to run.
    if (status != Fear || gives) *FlagOf(hero, status) = true;
    if (!gives) return;
    if (Stuns(status))
        hero.Enter<PlayerDizzy>();
    else if (Freezes(status))
        hero.Enter<PlayerFrozen>();
    else
        hero.Enter<PlayerRun>();
}

void Afflict(Enemy& enemy, int status) {
    bool& flag = *FlagOf(enemy, status);
    // A special boss is not put off its script.
    const bool scripted = enemy.state == EnemyStateType::StandSkill || enemy.ai->isChangeModel;
    if (Freezes(status)) {
        // Neither death nor NoBuffState is asked about here, unlike in the other two branches.
        flag = !scripted;
        if (flag) enemy.Enter<EnemyFrozen>();
    } else if (Stuns(status)) {
        // An enemy in ice takes the flag of a stun but stays in its frozen state.
        flag = enemy.IsFrozen() || !(scripted || enemy.isDead || enemy.NoBuffState);
        if (flag && !enemy.IsFrozen()) enemy.Enter<EnemyDizzy>();
    } else if (!enemy.IsFrozen()) {
        // Fear leaves the flag of a frozen enemy as it was, and a boss on its way back to the
        // centre does not run.
        flag = !(scripted || enemy.isDead || enemy.NoBuffState || enemy.ai->isReturnCenter);
        if (flag) enemy.Enter<EnemyRunState>();
    }
}

void EndFear(RoleBase& role) {
    // A frozen actor stays in the ice; standing them by would break it early.
    if (role.isDead || role.IsFrozen()) return;
    if (auto* hero = dynamic_cast<Player*>(&role)) return hero->StandBy();
    auto* enemy = dynamic_cast<Enemy*>(&role);
    // One that has just come out of the pool is making its entrance.
    if (enemy && enemy->state != EnemyStateType::StandSkill && enemy->state != EnemyStateType::Show)
        enemy->Enter<EnemyIdleState>();
}

/// Its state takes the ice off when it ends. One that flinches meanwhile is in another state.
bool IsInIce(const RoleBase& role) {
    if (auto* hero = dynamic_cast<const Player*>(&role)) return hero->stateType == PlayerStateType::Frozen;
    auto* enemy = dynamic_cast<const Enemy*>(&role);
    return enemy && enemy->state == EnemyStateType::Frozen;
}

/// Ends those of the actor's buffs that `chosen` answers true for.
template <class Test>
void EndBuffs(RoleBase& role, Test chosen) {
    // Spares the copy when nothing matches, which is common for a Cleanse that asks in every tick.
    if (std::ranges::none_of(role.buffLists, [&](const Shared<Buff>& buff) { return chosen(*buff); })) return;
    // Walks over a copy, since ending a buff may change the actor's list; the shared pointers also
    // keep the buffs alive meanwhile.
    const List<Shared<Buff>> buffs = role.buffLists;
    for (const Shared<Buff>& buff : buffs)
        if (chosen(*buff)) role.EndBuff(buff);
}

void DispelOthers(RoleBase& role, int ownId) {
    // Passive buffs stay, and so does anything with the dispelling buff's own id, which keeps it
    // from ending itself.
    const auto goes = [ownId](const Buff& buff) { return !buff.isPassive && buff.BuffID != ownId; };
    for (const Shared<Buff>& buff : role.buffLists)
        if (goes(*buff)) role.AddtoBuffRecord(buff->BuffID, 0);
    EndBuffs(role, goes);
}

}  // namespace

void BuffStatus::Begin(int status, RoleBase& role, int ownId) {
    if (status == Dispel) return DispelOthers(role, ownId);
    // Silence enters no state, so it needs no look at the kind of actor or at what they resist.
    if (status == Silence) {
        role.silenttime = true;
        ShowSilence(role, true);
    } else if (FlagOf(role, status)) {
        if (auto* hero = dynamic_cast<Player*>(&role))
            Afflict(*hero, status);
        else if (auto* enemy = dynamic_cast<Enemy*>(&role))
            Afflict(*enemy, status);
    }
}

void BuffStatus::End(int status, RoleBase& role) {
    if (bool* flag = FlagOf(role, status)) *flag = false;
    if (status == Silence) ShowSilence(role, false);
    if (status == Fear) EndFear(role);
    if (Freezes(status) && !IsInIce(role)) role.WearStatus();
}

void BuffStatus::EndHarmful(RoleBase& role) {
    // Unlike Dispel it spares no passive buff and writes no record.
    EndBuffs(role, [](const Buff& buff) { return buff.isBad; });
}
