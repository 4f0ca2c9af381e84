/*
 * Holds the table of troubles that a trial can bring upon an actor: buffs by their number, blows,
 * a slowing field, a pause and touches of the screen. The begin function of an entry sets it off,
 * and entries that last until they are undone carry an end function too. Pause and Resume share a
 * flag, so that Resume lifts only a pause that was made here.
 */
#include "trials/Troubles.h"

#include "battle/actors/Battle.h"
#include "battle/actors/PlayerManager.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/objects/SmallSkills.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "battle/stage/ui/MyJoystickManager.h"
#include "shell/ui/UIManagerBase.h"

namespace {

template <int Id>
void Give(RoleBase& victim) {
    constexpr float kSeconds = 1;
    // Nobody casts this buff, so the victim's own attack is passed along.
    victim.addBuffToList(Buff::Plain(Id, kSeconds, victim.roleInfo->attckNum));
}
template <int Id>
void Stack(RoleBase& victim) {
    constexpr int kMost = 5;
    for (int i = 0; i < 3; i++)
        victim.addBuffToList(Buff::Stacking(Id, 1, victim.roleInfo->attckNum, kMost), true);
}
void Strike(RoleBase& victim, Vec3 force) {
    victim.ReceiveAttack({force, HurtType::AllHurt, 1, AttackType::Phys, false}, nullptr, {}, {}, nullptr);
}

void LaySlowField(RoleBase& victim) {
    constexpr float kSeconds = 1;
    const Ref<Object> field = Object::MakeOff("Slow field");
    const Ref<SlowArea> area = field->Add<SlowArea>();
    area->SlowRadius = 40;
    area->SlowSpeed = 0.5f;
    field->SetPosition(victim.Position());
    // The field is switched on last, when its radius, pace and place are set.
    field->SetOn(true);
    field->DestroyAfter(kSeconds);
}

bool pauses = false;  ///< and not the battle itself
void Pause(RoleBase&) {
    // A battle that is paused already or over keeps its state, and the flag stays as it was.
    if (!Battle::IsRunning()) return;
    pauses = true;
    Battle::SetState(GameState::Pause);
}
void Resume() {
    // The flag is cleared in any case, but the battle runs on only if it is still paused. One that
    // has ended meanwhile must not be started again.
    if (std::exchange(pauses, false) && Battle::IsPaused()) Battle::SetState(GameState::GameRun);
}

void Push(RoleBase&) {
    const Ref<MyJoystickManager> stick = MyJoystickManager::Instance;
    stick->joystick->isTouched = true;
    // The stick stays at {1, 0} over the coming frames until LetGo is called.
    stick->OnJoyStickMove({1, 0});
}
void LetGo() {
    const Ref<MyJoystickManager> stick = MyJoystickManager::Instance;
    stick->joystick->isTouched = false;
    stick->OnJoyStickEnd();
}

}  // namespace

const List<Trouble>& Troubles() {
    // Built at the first call and kept. Entries without a third value have a null `end`, which a
    // caller must test before calling it.
    static const List<Trouble> all{
        {"Stun", Give<1>},
        {"Paralysis", Give<2>},
        {"Silence", Give<3>},
        {"Freeze", Give<6>},
        {"Fear", Give<7>},
        {"Cleanse", Give<13>},
        {"Dispel", Give<15>},
        {"Time Stop", Give<16>},
        {"Slow", Give<21>},
        {"Swift", Give<26>},
        {"Weakness", Give<28>},
        {"Rage", Give<30>},
        {"Fury, three times", Stack<34>},
        {"Fresh Start", Give<114>},
        {"a flinch", [](RoleBase& victim) { Strike(victim, victim.Forward() * -40); }},
        {"a throw", [](RoleBase& victim) { Strike(victim, Vec3{0, 60, 0} - victim.Forward() * 30); }},
        {"a blast",
         [](RoleBase& victim) { victim.explodeForce(victim.Position() + Vec3{3, 0, 3}, 0.15f, 25); }},
        {"a slow field", LaySlowField},
        {"a cut-in", Pause, Resume},
        {"the settings", [](RoleBase&) { FightingPanelManager::Instance()->ShowPause(); },
         [] { UIManagerBase::Instances->HidePanel(PanelName::Setting_Window); }},
        {"the stick", Push, LetGo},
    };
    return all;
}
