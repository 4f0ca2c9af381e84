// An arena without drawing on one core, against real time at 60 frames a second.
#include <benchmark/benchmark.h>

#include "engine/anim/Animator.h"
#include "engine/core/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"

using namespace engine;

namespace {

Ref<Object> MakeSolid(Vec3 at, Vec3 size, int layer) {
    auto o = Object::MakeOff("solid");
    o->SetPosition(at);
    o->SetLayer(layer);
    o->Add<Collider>()->size = size;
    o->SetOn(true);
    return o;
}

/// A humanoid's joints, each with a shape of its own.
void MakeBody(Object& actor) {
    auto hips = Object::Make("Hips", &actor);
    hips->SetLocalPosition({0, 1, 0});
    auto body = Object::Make("Body", hips.Get());
    for (auto [name, x, y] : {std::tuple{"Head", 0.0f, 0.8f}, {"ArmL", -0.4f, 0.6f}, {"ArmR", 0.4f, 0.6f}}) {
        auto joint = Object::Make(name, body.Get());
        joint->SetLocalPosition({x, y, 0});
        Object::Make("shape", joint.Get());
    }
    Object::Make("Weapon", body->Find("ArmR").Get());
    for (auto [name, x] : {std::pair{"LegL", -0.2f}, {"LegR", 0.2f}}) {
        auto joint = Object::Make(name, hips.Get());
        joint->SetLocalPosition({x, 0, 0});
        Object::Make("shape", joint.Get());
    }
}

int hits = 0;

/// Heroes are steered in circles and pushed about; enemies walk after the nearest hero. All are kept apart.
class Actor : public Component {
public:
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
        animator = Owner().Get<Animator>();
        all.push_back(this);
    }
    void OnDestroyed() override { std::erase(all, this); }
    void OnTriggerEnter(Collider&) override { hits++; }
    void OnFrame() override {
        Vec3 at = Owner().Position();
        if (hero) {
            heading += Time::Delta() * 40;
            Quat turn = Quat::AxisAngle({0, 1, 0}, heading);
            Owner().SetRotation(turn);
            mover->Move(turn * Vec3{0, 0, 20 * Time::Delta()} + Vec3{0, -0.1f, 0});
            if (animator->State() != "Run") animator->Play("Run");
        } else {
            Actor* nearest = nullptr;
            float best = 1e9f;
            for (Actor* a : all)
                if (float d = Distance(a->Owner().Position(), at); a->hero && d < best) best = d, nearest = a;
            bool strikes = best < 4;
            walker->SetEnabled(!strikes);
            if (!strikes) walker->SetDestination(nearest->Owner().Position());
            const char* wanted = strikes ? "Attack0" : "Walk";
            if (animator->State() != wanted) animator->Play(wanted);
        }
        for (Actor* a : all) {
            if (a == this) continue;
            Vec3 way = a->Owner().Position() - at;
            way.y = 0;
            if (Length(way) < mover->radius + a->mover->radius + 1) a->mover->Move(Normalized(way) * (10 * Time::Delta()));
        }
    }
};
std::vector<Actor*> Actor::all;

void MakeArena(int heroes, int enemies) {
    auto states = AssetKind<StateSet>::Load("hero");
    MakeSolid({0, -0.5f, 0}, {160, 1, 160}, 12);
    for (float side : {-80.0f, 80.0f}) {
        MakeSolid({side, 5, 0}, {2, 10, 160}, 11);
        MakeSolid({0, 5, side}, {160, 10, 2}, 11);
    }
    for (int i = 0; i < 16; i++)
        MakeSolid({static_cast<float>(i % 4 * 36 - 54), 2, static_cast<float>(i / 4 * 36 - 54)}, {6, 4, 3}, 11);
    for (int i = 0; i < heroes + enemies; i++) {
        auto o = Object::MakeOff("actor");
        bool hero = i < heroes;
        o->SetPosition({static_cast<float>(i % 6 * 20 - 50), 0.08f, static_cast<float>(i / 6 * 20 - 36)});
        o->SetLayer(hero ? 10 : 9);
        MakeBody(*o);
        auto mover = o->Add<Mover>();
        mover->radius = 1;
        mover->height = 4;
        if (!hero) o->Add<Walker>()->speed = 12;
        auto animator = o->Add<Animator>();
        animator->states = states;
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

void Arena(benchmark::State& state) {
    World::Clear();
    MakeArena(3, 30);
    World::Frames(120);
    float travelled = 0;
    Vec3 last = Actor::all.back()->Owner().Position();
    int64_t frames = 0;
    auto begin = std::chrono::steady_clock::now();
    for (auto _ : state) {
        World::Frame(1.0f / 60);
        frames++;
        Vec3 at = Actor::all.back()->Owner().Position();
        travelled += Distance(at, last);
        last = at;
    }
    double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    if (hits == 0 || travelled <= 0) state.SkipWithError("nothing moved in the arena");
    state.counters["times_real_time"] = static_cast<double>(frames) / 60 / seconds;
    World::Clear();
}
BENCHMARK(Arena)->Unit(benchmark::kMicrosecond)->MinTime(2);

}  // namespace
