// An arena without drawing on one core, against real time at 60 frames a second.
#include <ctime>

#include "bench/Compare.h"
#include "engine/anim/Animator.h"
#include "engine/content/Assets.h"
#include "engine/core/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "support/Folders.h"

using namespace engine;

namespace {

// The solid is built switched off and goes on only once its place, layer and collider size are
// set, so it never takes part with half its values.
Ref<Object> MakeSolid(Vec3 at, Vec3 size, int layer) {
    auto o = Object::MakeOff("solid");
    o->SetPosition(at);
    o->SetLayer(layer);
    o->Add<Collider>()->size = size;
    o->SetOn(true);
    return o;
}

// Trigger entries of all actors together. TimesRealTime sets it to zero before the timed frames
// and wants more than 100 after them.
int hits = 0;

/// Heroes are steered in circles and pushed about; enemies walk after the nearest hero. All are kept apart.
class Actor : public Component {
public:
    // Plain pointers to the living actors: OnCreated adds each and OnDestroyed takes it out, so
    // the loops in OnFrame meet no destroyed one.
    static std::vector<Actor*> all;
    bool hero = false;
    Ref<Mover> mover;
    Ref<Walker> walker;
    Ref<Animator> animator;
    float heading = 0;

private:
    void OnCreated() override {
        mover = Owner().Get<Mover>();
        walker = Owner().Get<Walker>();
        animator = Owner().GetBelow<Animator>();
        all.push_back(this);
    }
    void OnDestroyed() override { std::erase(all, this); }
    void OnTriggerEnter(Collider&) override { hits++; }
    void OnFrame() override {
        // Read before the actor moves; the search for a hero and the pushing below both work with
        // this place from the start of the frame.
        Vec3 at = Owner().Position();
        if (hero) {
            heading += Time::Delta() * 20;
            Quat turn = Quat::AxisAngle({0, 1, 0}, heading);
            Owner().SetRotation(turn);
            // The step forward grows with the frame's time, but the 0.1 downwards is per frame: at
            // 60 frames a second it comes to 6 units a second.
            mover->Move(turn * Vec3{0, 0, 10 * Time::Delta()} + Vec3{0, -0.1f, 0});
            if (animator->State() != "Run") animator->Play("Run");
        } else {
            // An enemy needs at least one hero in `all`, since `nearest` is used below without a
            // check.
            Actor* nearest = nullptr;
            float best = 1e9f;
            for (Actor* a : all)
                if (float d = Distance(a->Owner().Position(), at); a->hero && d < best) best = d, nearest = a;
            // Within 4 units the enemy stops walking and attacks; farther off it walks, with a
            // destination renewed every frame because heroes keep moving.
            bool strikes = best < 4;
            walker->SetEnabled(!strikes);
            if (!strikes) walker->SetDestination(nearest->Owner().Position());
            const char* wanted = strikes ? "Attack0" : "Walk";
            if (animator->State() != wanted) animator->Play(wanted);
        }
        // Height is left out, so the push is level. With radius 1 on both sides it starts below a
        // distance of 3 and moves the other by 25 / 60, about 0.42, in a frame. The other actor
        // runs the same loop, so a close pair is pushed from both sides.
        for (Actor* a : all) {
            if (a == this) continue;
            Vec3 way = a->Owner().Position() - at;
            way.y = 0;
            if (Length(way) < mover->radius + a->mover->radius + 1)
                a->mover->Move(Normalized(way) * (25 * Time::Delta()));
        }
    }
};
std::vector<Actor*> Actor::all;

void MakeArena(int heroes, int enemies) {
    // A static, so that the content folder is added once however often an arena is made.
    static const bool found = (Assets::AddFolder(ContentFolder()), true);
    (void)found;
    Ref<Object> heroFigure = Assets::Template("HeroFigure"), beast = Assets::Template("BeastFigure");
    MakeSolid({0, -0.5f, 0}, {160, 1, 160}, 12);
    for (float side : {-80.0f, 80.0f}) {
        MakeSolid({side, 5, 0}, {2, 10, 160}, 11);
        MakeSolid({0, 5, side}, {160, 10, 2}, 11);
    }
    // Four rows of four, 36 apart, from -54 to 54. The division is one of whole numbers: i = 6
    // stands at x = 18, z = -18.
    for (int i = 0; i < 16; i++)
        MakeSolid({static_cast<float>(i % 4 * 36 - 54), 2, static_cast<float>(i / 4 * 36 - 54)}, {6, 4, 3},
                  11);
    for (int i = 0; i < heroes + enemies; i++) {
        auto o = Object::MakeOff("actor");
        bool hero = i < heroes;
        // Six to a row, 20 apart. The heroes come first, at x = -50, -30 and -10; the last of 33,
        // i = 32, stands at x = -10, z = 64.
        o->SetPosition({static_cast<float>(i % 6 * 20 - 50), 0.08f, static_cast<float>(i / 6 * 20 - 36)});
        o->SetLayer(hero ? 10 : 9);
        // Every enemy with an odd number gets the hero's figure, the others the beast's, so both
        // kinds are animated.
        auto figure = (hero || i % 2 ? heroFigure : beast)->Copy(o.Get());
        figure->SetLocalScale({2.5f, 2.5f, 2.5f});
        figure->SetOn(true);
        auto mover = o->Add<Mover>();
        mover->radius = 1;
        mover->height = 4;
        if (!hero) o->Add<Walker>()->speed = 12;
        // Comes after the figure, Mover and Walker, which OnCreated looks up and keeps. Heroes
        // have no Walker, and only the enemies' branch of OnFrame uses it.
        o->Add<Actor>()->hero = hero;
        if (hero) {  // a blade that sees whom it touches
            auto blade = Object::Make("blade", o.Get());
            blade->SetLocalPosition({0, 1, 2});
            auto c = blade->Add<Collider>();
            c->size = {2, 2, 3};
            c->isTrigger = true;
        }
        o->SetOn(true);
    }
}

/// Seconds that are played in a second of one core's work.
double TimesRealTime() {
    MakeArena(3, 30);
    // These frames are not timed, so the cost of the start stays out of the result.
    World::Frames(120);
    const Actor& last = *Actor::all.back();
    float travelled = 0;
    hits = 0;
    constexpr int frames = 12000;
    // This clock counts processor time of the program, not time on the wall. 12,000 frames are 200
    // seconds of play, so the limit of 100 allows 2 seconds of work.
    std::clock_t begin = std::clock();
    for (int i = 0; i < frames; i++) {
        Vec3 at = last.Owner().Position();
        World::Frame(1.0f / 60);
        travelled += Distance(last.Owner().Position(), at);
    }
    double seconds = static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC;
    // Proves that something happened: blades touched, the last enemy walked and its animation ran.
    // It must be worked out before World::Clear, as `last` refers to an actor of that world. A
    // dead arena would be quick, so it yields 0, which misses the limit.
    bool lively = hits > 100 && travelled > 100 && last.animator->NormalizedTime() > 0;
    World::Clear();
    return lively ? frames / 60.0 / seconds : 0;
}

const Compare arena("an arena with 3 heroes and 30 enemies, no drawing", "real time at 60 frames a second",
                    AtLeast(100), TimesRealTime);

}  // namespace
