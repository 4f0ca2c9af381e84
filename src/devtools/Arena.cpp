/*
 * Plays out a small scene in coroutines. Throw sends a copy of Ball through the air to Crate,
 * ArenaWalker wanders and strikes in an endless loop, and ArenaCrate waits for a collider tagged
 * Ball. A hit destroys the flying copy, so Ball itself stays for the next throw, and broken_ makes
 * the crate ignore further hits until Break has run to its end.
 */
#include "devtools/Arena.h"

#include "devtools/Gallery.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "engine/ui/Label.h"

FIELDS(Arena) {
    FIELD(Said);
    FIELD(Hand);
    FIELD(Thrower);
    FIELD(Ball);
    FIELD(Crate);
    OPERATION(Throw);
    OPERATION(Back);
}
FIELDS(ArenaWalker) {
    FIELD(Figure);
    FIELD(Strike);
    FIELD(Range);
}
FIELDS(ArenaCrate) {
    FIELD(Figure);
    FIELD(Sparks);
}

void Arena::Open() { World::LoadScene("Arena"); }

void Arena::Back() { World::LoadSceneNow("Gallery"); }

void Arena::OnFirstFrame() { CallLater("Throw", 2, 6); }

void Arena::Throw() { StartRoutine(ThrowNow()); }

Routine Arena::ThrowNow() {
    Thrower->Play("Attack0");
    co_await Seconds(0.25f);
    Ref<Object> ball = Ball->Copy();
    Vec3 from = Hand->Position(), to = Crate->Position() + Vec3{0, 0.5f, 0};
    ball->SetPosition(from);
    ball->SetOn(true);
    Said->SetText("The ball flies");
    // The added height 6t(1 - t) is 0 at both ends and 1.5 halfway, which bends the straight line
    // into an arc.
    Tween::Run(ball.Get(), 0.7f, [=](float t) {
        ball->SetPosition(Lerp(from, to, t) + Vec3{0, 6 * t * (1 - t), 0});
    }).SetEase(Ease::Linear);
    // Longer than the flight of 0.7 s, so that a ball that meets no trigger goes away too.
    ball->DestroyAfter(1.2f);
}

void ArenaWalker::OnShown() { StartRoutine(Live()); }

Routine ArenaWalker::Live() {
    Ref<Walker> walker = Owner().Get<Walker>();
    while (true) {
        Vec3 to{Random::Range(-Range, Range), 0, Random::Range(-Range, Range)};
        walker->SetDestination(to);
        Figure->Play(walker->speed > 3 ? "Run" : "Walk");
        // HasPath is first asked a frame after the destination is set; a path that is not there
        // yet would end the wait at once.
        co_await NextFrame();
        co_await Until([&] { return !walker || !walker->HasPath(); });
        Figure->Play(Strike);
        co_await Seconds(0.6f);
        Figure->Play("Idle");
        co_await Seconds(Random::Range(0.5f, 1.5f));
    }
}

void ArenaCrate::OnTriggerEnter(Collider& other) {
    if (broken_ || other.Owner().Tag() != "Ball") return;
    other.Owner().Destroy();
    StartRoutine(Break());
}

Routine ArenaCrate::Break() {
    broken_ = true;
    Figure->Play("Dead");
    Sparks->SetOn(true);
    if (Ref<Arena> arena = World::FindFirst<Arena>())
        arena->Said->SetText("Hit: the trigger opened the crate");
    co_await Seconds(3);
    Sparks->SetOn(false);
    Figure->Play("Idle");
    Tween::Shake(&Owner(), 0.3f, {0.1f, 0, 0.1f}, 4);
    broken_ = false;
}
