/*
 * Runs a state machine whose shared states write a mark into the actor's trace on each call, so
 * the order of a whole run can be compared as one string. The '.' comes from EndMove, which falls
 * between leaving one state and entering the next.
 */
#include <gtest/gtest.h>

#include "battle/actors/RoleStateMachine.h"
#include "support/GameTest.h"

namespace {

struct Actor : Component {
    std::string trace;
    RoleStateMachine<Actor> machine{*this};
    void EndMove() { trace += '.'; }
};

template <char Name>
struct Traced : SharedState<Traced<Name>, Actor> {
    void Enter(Actor& actor) override { actor.trace += std::string("+") + Name; }
    void Execute(Actor& actor) override { actor.trace += Name; }
    void Exit(Actor& actor) override { actor.trace += std::string("!") + Name; }
    void StateExitSth(Actor& actor) override { actor.trace += std::string("-") + Name; }
};
using A = Traced<'a'>;
using B = Traced<'b'>;

struct PassesOn : SharedState<PassesOn, Actor> {
    void Enter(Actor& actor) override { actor.machine.SetCurrentState(B::Instance()); }
};

using StateMachine = GameTest;

TEST_F(StateMachine, ATransitionRunsNoExitAndEntersAlsoTheSameState) {
    Actor& actor = *Object::Make("actor")->Add<Actor>();
    actor.machine.SMUpdate();
    actor.machine.SetCurrentState(A::Instance());
    actor.machine.SMUpdate();
    actor.machine.SetCurrentState(A::Instance());
    actor.machine.SetCurrentState(PassesOn::Instance());
    actor.machine.SMUpdate();
    // PassesOn writes nothing itself but asks for B inside its own Enter, hence the two dots in a
    // row before "+b". The '-' marks come from StateExitSth; a '!' would mean that Exit had run.
    EXPECT_EQ(actor.trace, ".+aa-a.+a-a..+bb");
    EXPECT_EQ(actor.machine.PreviousState(), nullptr);
    EXPECT_EQ(B::Instance().Target, &actor);
}

TEST_F(StateMachine, ChangeStateRemembersAndSurvivesNone) {
    Actor& actor = *Object::Make("actor")->Add<Actor>();
    // There is no previous state yet, so this leaves no mark in the trace.
    actor.machine.RevertToPreviousState();
    actor.machine.ChangeState(&A::Instance());
    actor.machine.ChangeState(&B::Instance());
    actor.machine.RevertToPreviousState();
    EXPECT_EQ(actor.trace, ".+a!a.+b!b.+a");
}

}  // namespace
