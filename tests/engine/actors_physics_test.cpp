// Solids, triggers, rays and movers as battles use them.
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/physics/Collider.h"

using namespace engine;

using Story = std::vector<std::string>;
// The hooks below append here, and Told empties it, so a test sees what happened since it last
// asked.
static Story story;
// Hands over the notes and leaves the list empty in one go. Calling it without using the result
// simply discards what has been noted so far.
static Story Told() { return std::exchange(story, {}); }

/// Notes who touches its object.
class TriggerToucher : public Component {
public:
    // Runs after the entry has been noted, so a hook that switches off or destroys its own object
    // still leaves its line in the story. Leaving does not call it.
    std::function<void()> also;

private:
    // The own name stands before the sign and the other's after it. When both objects carry this
    // component, one meeting therefore gives two lines, such as "area+hero" and "hero+area".
    void OnTriggerEnter(Collider& other) override {
        story.push_back(Owner().Name() + "+" + other.Owner().Name());
        if (also) also();
    }
    void OnTriggerLeave(Collider& other) override {
        story.push_back(Owner().Name() + "-" + other.Owner().Name());
    }
};

// The object is made off and goes on only as the last step, so layer, size and trigger flag are in
// place before it takes part in anything. The collider is returned; its object is reached through
// Owner().
static Ref<Collider> MakeBox(const char* name, Vec3 at, Vec3 size, int layer = 12, bool trigger = false) {
    auto o = Object::MakeOff(name);
    o->SetPosition(at);
    o->SetLayer(layer);
    auto c = o->Add<Collider>();
    c->size = size;
    c->isTrigger = trigger;
    o->Add<TriggerToucher>();
    o->SetOn(true);
    return c;
}
static Ref<Mover> MakeMover(const char* name, Vec3 at, int layer = 10) {
    auto o = Object::MakeOff(name);
    o->SetPosition(at);
    o->SetLayer(layer);
    auto m = o->Add<Mover>();
    m->radius = 0.5f;
    m->height = 2;
    m->skin = 0.05f;
    o->Add<TriggerToucher>();
    o->SetOn(true);
    return m;
}
// The frame is exactly one fixed step long, so the tests can count on one round of trigger reports
// for each call.
static void Step() { World::Frame(Time::kFixedStep); }
static void ExpectNear(Vec3 a, Vec3 b, float by = 0.01f) {
    EXPECT_LT(Distance(a, b), by) << a.x << " " << a.y << " " << a.z << " is not " << b.x << " " << b.y << " "
                                  << b.z;
}

struct Physics : testing::Test {
    // The story is emptied after the world, so notes that hooks may make while their objects go
    // don't reach the next test.
    ~Physics() override {
        World::Clear();
        story.clear();
    }
};

TEST_F(Physics, TriggersReportOnceAndAgainAfterLeaving) {
    MakeBox("area", {0, 1, 0}, {4, 4, 4}, 0, true);
    auto hero = MakeMover("hero", {0, 0, 0});
    Step();  // made overlapping
    EXPECT_EQ(Told(), (Story{"area+hero", "hero+area"}));
    // The two still overlap, so five more steps must add nothing: meetings are reported when they
    // begin, not while they last.
    for (int i = 0; i < 5; i++) Step();
    EXPECT_EQ(Told(), Story());
    hero->Owner().SetPosition({10, 0, 0});
    Step();
    EXPECT_EQ(Told(), (Story{"area-hero", "hero-area"}));
    hero->Owner().SetPosition({1, 0, 0});
    Step();
    EXPECT_EQ(Told(), (Story{"area+hero", "hero+area"}));
    // Near the volume's box, but outside of it: a capsule has no corners.
    hero->Owner().SetPosition({2.4f, 0, 2.4f});
    // The volume's corner is at (2, 2), so the capsule's axis is 0.4 away on both x and z, which
    // is 0.57 in a straight line and more than the radius of 0.5. A test by bounding boxes would
    // still see a meeting, as 2.4 - 0.5 = 1.9.
    Step();
    EXPECT_EQ(Told(), (Story{"area-hero", "hero-area"}));
}

TEST_F(Physics, TriggersAreSilentWhileOff) {
    auto volume = MakeBox("area", {0, 1, 0}, {4, 4, 4}, 0, true);
    auto hero = MakeMover("hero", {0, 0, 0}, 8);  // one that passes through actors is still seen
    auto inside = hero->Owner().Get<TriggerToucher>();
    // Only the hero's toucher is off, not its mover, so the volume still notices it and just the
    // line from the hero's side is absent.
    inside->SetEnabled(false);
    Step();
    EXPECT_EQ(Told(), (Story{"area+hero"}));
    // The hero goes away while the volume is off. Neither that nor the switching off itself counts
    // as leaving, so nothing is noted.
    volume->Owner().SetOn(false);
    hero->Owner().SetPosition({10, 0, 0});
    Step();
    EXPECT_EQ(Told(), Story());
    hero->Owner().SetPosition({0, 0, 0});
    Step();
    EXPECT_EQ(Told(), Story());
    volume->Owner().SetOn(true);  // a new showing knows nobody yet
    Step();
    EXPECT_EQ(Told(), (Story{"area+hero"}));
    // This time only the collider is switched off, for one step. It forgets whom it held, so the
    // hero is reported as entering again, with no "area-hero" in between.
    volume->SetEnabled(false);
    Step();
    volume->SetEnabled(true);
    Step();
    EXPECT_EQ(Told(), (Story{"area+hero"}));
    hero->Owner().SetOn(false);  // leaves, too
    Step();
    EXPECT_EQ(Told(), (Story{"area-hero"}));
}

TEST_F(Physics, AHookThatEndsTheVolumeStopsItsFurtherReports) {
    auto bullet = MakeBox("bullet", {0, 1, 0}, {4, 1, 4}, 0, true);
    // Switching the volume off within its first report must spare b and the crate, which also lie
    // in it. The second half of that first meeting, "a+bullet", is still told.
    bullet->Owner().Get<TriggerToucher>()->also = [&] { bullet->Owner().SetOn(false); };
    MakeMover("a", {-1, 0, 0}, 9);
    MakeMover("b", {1, 0, 0}, 9);
    MakeBox("crate", {0, 1, 1}, {1, 1, 1}, 0);
    Step();
    EXPECT_EQ(Told(), (Story{"bullet+a", "a+bullet"}));
    // Destroying goes further than switching off: there is no bullet left to name to a, so even
    // "a+bullet" is left out.
    bullet->Owner().Get<TriggerToucher>()->also = [&] { bullet->Owner().DestroyNow(); };
    bullet->Owner().SetOn(true);
    Step();
    EXPECT_EQ(Told(), (Story{"bullet+a"}));
}

TEST_F(Physics, TriggersSeeSolidsButNeitherVolumesNorTheirOwnObject) {
    auto volume = MakeBox("area", {0, 0, 0}, {2, 2, 2}, 0, true);
    MakeBox("crate", {0.5f, 0, 0}, {1, 1, 1}, 0);
    // The mover overlaps the volume on the same object, and the story must not contain
    // "area+area".
    volume->Owner().Add<Mover>();
    Step();
    // The crate is a plain collider without a mover, and it is reported like one.
    EXPECT_EQ(Told(), (Story{"area+crate", "crate+area"}));
    MakeBox("other area", {0, 1.5f, 0}, {1, 0.5f, 1}, 0, true);  // meets the area's mover, not the area
    Step();
    EXPECT_EQ(Told(), (Story{"other area+area", "area+other area"}));
    // Fields set after the component was added count from the next step on.
    auto late = Object::Make("late");
    late->SetPosition({50, 0, 0});
    late->Add<TriggerToucher>();
    auto c = late->Add<Collider>();
    Step();
    c->shape = ColliderShape::Sphere;
    // For a sphere size.x is the radius, not the width: from x = 50 it reaches to x = -10 and so
    // takes in the crate near the origin. Half of it, 30, would end at x = 20.
    c->size.x = 60;
    c->isTrigger = true;
    Told();
    Step();
    Story told = Told();
    // So large a sphere may meet other objects too, so only the crate's line is counted, and it
    // must come once.
    EXPECT_EQ(std::count(told.begin(), told.end(), "late+crate"), 1);
}

TEST_F(Physics, Rays) {
    // Ten minus half the width of 2 puts the near face at x = 9, the distance that the rays along
    // x are checked against.
    MakeBox("wall", {10, 0, 0}, {2, 4, 4}, 11);
    // As a sphere it uses size.x alone, as its radius, so its near side is at 20 - 1.5 = 18.5.
    auto ball = MakeBox("ball", {20, 0, 0}, {1.5f, 0, 0}, 0);
    ball->shape = ColliderShape::Sphere;
    // The feet are at y = -1, so a ray at y = 0 meets the middle of the capsule, at 5 - 0.5 = 4.5.
    MakeMover("hero", {-5, -1, 0});
    MakeBox("area", {0, 0, 5}, {1, 1, 1}, 0, true);
    auto ground = MakeBox("ground", {0, -10.5f, 0}, {400, 1, 400}, 12);
    RayHit hit;
    ASSERT_TRUE(
        CastRay({0, 0, 0}, {3, 0, 0}, 100, kAllLayers, &hit));  // the direction's own length says nothing
    EXPECT_EQ(hit.object->Name(), "wall");
    EXPECT_FLOAT_EQ(hit.distance, 9);
    ExpectNear(hit.point, {9, 0, 0});
    ExpectNear(hit.normal, {-1, 0, 0});
    // The wall is 9 away: a reach of 8.9 falls short and 9.1 is enough, however short the
    // direction is.
    EXPECT_FALSE(CastRay({0, 0, 0}, {0.1f, 0, 0}, 8.9f));
    EXPECT_TRUE(CastRay({0, 0, 0}, {0.1f, 0, 0}, 9.1f, LayerBit(11)));
    EXPECT_FALSE(CastRay({0, 0, 0}, {1, 0, 0}, 15, LayerBit(12)));
    // With only layer 0 in the mask the wall on layer 11 is passed over, and the ball behind it is
    // the first hit.
    ASSERT_TRUE(CastRay({0, 0, 0}, {1, 0, 0}, INFINITY, LayerBit(0), &hit));
    EXPECT_EQ(hit.object->Name(), "ball");
    EXPECT_NEAR(hit.distance, 18.5f, 0.01f);
    ASSERT_TRUE(CastRay({0, 0, 0}, {-1, 0, 0}, 100, kAllLayers, &hit));
    EXPECT_EQ(hit.object->Name(), "hero");
    EXPECT_NEAR(hit.distance, 4.5f, 0.01f);
    ASSERT_TRUE(CastRay({0, 0, 0}, {0, 0, 1}, 100, kAllLayers, &hit));
    // The area is a trigger, and rays hit it like a solid.
    EXPECT_EQ(hit.object->Name(), "area");
    // From far away, at a slant, without end.
    ASSERT_TRUE(CastRay({0, 90, 100}, {0, -1, -1}, INFINITY, LayerBit(12), &hit));
    // The ray falls as fast as it goes forward: after 100 on both axes it is at y = -10, the
    // ground's top, and at z = 0.
    ExpectNear(hit.point, {0, -10, 0});
    EXPECT_FALSE(CastRay({10, 0, 0}, {1, 0, 0}, 5));  // starts in the wall
    // A direction without length points nowhere and must give a plain miss.
    EXPECT_FALSE(CastRay({0, 0, 0}, {0, 0, 0}, 5));
    // No step runs before the next ray, so a ray has to use the place where the object is now. The
    // top is then at -30.5 + 0.5 = -30.
    ground->Owner().SetPosition({0, -30.5f, 0});
    ASSERT_TRUE(CastRay({0, 0, 0}, {0, -1, 0}, 100, LayerBit(12), &hit));
    EXPECT_FLOAT_EQ(hit.distance, 30);
    // A turned and scaled box.
    auto turned = MakeBox("turned", {0, 0, -20}, {1, 1, 1}, 13);
    turned->Owner().SetLocalScale({4, 4, 4});
    turned->Owner().SetLocalAngles({0, 45, 0});
    ASSERT_TRUE(CastRay({0, 0, 0}, {0, 0, -1}, 100, LayerBit(13), &hit));
    // Scaled to 4 and turned by 45 degrees, the box shows the ray an edge. That edge is half the
    // diagonal, 2 * sqrt(2) = 2.83, from the centre, so the hit is at about 17.17.
    EXPECT_NEAR(hit.distance, 20 - 2 * std::sqrt(2.0f), 0.01f);
}

TEST_F(Physics, MoversSlideStepAndStand) {
    MakeBox("ground", {0, -0.5f, 0}, {100, 1, 100});
    MakeBox("wall", {5, 2, 0}, {1, 4, 40}, 11);
    MakeBox("kerb", {0, 0.1f, 5}, {4, 0.25f, 2}, 11);  // top at 0.225
    auto hero = MakeMover("hero", {0, 3, 0});
    auto where = [&] { return hero->Owner().Position(); };
    hero->Move({0, -1, 0});
    ExpectNear(where(), {0, 2, 0});
    EXPECT_FALSE(hero->IsGrounded());
    hero->Move({0, -5, 0});  // falls onto the ground and keeps the skin
    ExpectNear(where(), {0, 0.05f, 0});
    EXPECT_TRUE(hero->IsGrounded());
    hero->Move({8, 0, 3});  // slides along the wall; a long move does not jump through it
    // The wall's face is at x = 4.5, less radius 0.5 and skin 0.05 gives 3.95. The part of the
    // move along z is kept whole.
    ExpectNear(where(), {3.95f, 0.05f, 3}, 0.02f);
    EXPECT_TRUE(hero->IsGrounded());
    // Two before the kerb's centre line at z = 5 would be on it, so the hero starts at z = 2,
    // clear of the kerb that spans z = 4 to 6.
    hero->Owner().SetPosition({0, 0.05f, 2});
    hero->Move({0, 0, 3});
    ExpectNear(where(), {0, 0.275f, 5});  // up the kerb
    // Walks off the kerb's far edge at z = 6. Move adds no fall of its own, so the hero hangs in
    // the air until the caller moves it down.
    hero->Move({0, 0, 3});
    EXPECT_FALSE(hero->IsGrounded());
    hero->Move({0, -1, 0});
    ExpectNear(where(), {0, 0.05f, 8});
    hero->Move({0, 1, 0});
    ExpectNear(where(), {0, 1.05f, 8});
    EXPECT_FALSE(hero->IsGrounded());
    hero->SetEnabled(false);
    hero->Move({1, 0, 0});
    ExpectNear(where(), {0, 1.05f, 8});
}

TEST_F(Physics, MoversWalkSlopesUpToTheirLimit) {
    for (float angle : {30.0f, 60.0f}) {
        auto ramp = MakeBox("ramp", {0, 0, 0}, {10, 1, 20}, 12);
        ramp->Owner().SetLocalAngles({-angle, 0, 0});  // rises along z
        auto hero = MakeMover("hero", {0, 0, 0});
        // Straight above the origin the tilted top lies higher than half the ramp's thickness: 0.5
        // / cos(30°) = 0.577, and 1 for 60 degrees. The divisor turns degrees into radians.
        float top = 0.5f / std::cos(angle / 57.29578f);
        hero->Owner().SetPosition({0, top + 0.05f, 0});
        // The moves are level and come to 3 along z, so the climb has to come from Move itself. On
        // 30 degrees that is 3 * tan(30°) = 1.73 upwards; on 60 the hero must stay near its start.
        for (int i = 0; i < 20; i++) hero->Move({0, 0, 0.15f});
        Vec3 at = hero->Owner().Position();
        if (angle < 45)
            ExpectNear(at, {0, top + 0.05f + 3 * std::tan(angle / 57.29578f), 3}, 0.1f);
        else
            EXPECT_LT(at.z, 0.2f);
        // Without this the first ramp would still stand there in the second round.
        World::Clear();
    }
}

TEST_F(Physics, MoversStopEachOtherByLayer) {
    auto hero = MakeMover("hero", {0, 0, 0}, 10), enemy = MakeMover("enemy", {3, 0, 0.1f}, 9);
    hero->Move({2.5f, 0, 0});
    // Two radii of 0.5 and the skin make 1.05, and 1.04 leaves room for rounding. The distance is
    // checked, not x, because the enemy stands 0.1 aside and the hero may slide around it.
    EXPECT_GE(Distance(hero->Owner().Position(), enemy->Owner().Position()), 1.04f);
    hero->Owner().SetPosition({0, 0, 0});
    hero->Owner().SetLayer(8);
    hero->Move({2.5f, 0, 0});
    ExpectNear(hero->Owner().Position(), {2.5f, 0, 0});
    // Back on its layer it stands inside the other: it may leave, not go deeper.
    hero->Owner().SetLayer(10);
    hero->Move({0.3f, 0, 0});
    EXPECT_LT(hero->Owner().Position().x, 2.6f);
    hero->Move({-1, 0, 0});
    EXPECT_LT(hero->Owner().Position().x, 1.6f);
    // Layer 8 is stopped by walls all the same.
    MakeBox("wall", {-4, 1, 0}, {1, 4, 40}, 11);
    hero->Owner().SetLayer(8);
    hero->Move({-20, 0, 0});
    // The wall's face is at -3.5, and radius and skin add 0.55.
    EXPECT_NEAR(hero->Owner().Position().x, -2.95f, 0.02f);
    // The rule for the pair is set back at the end, so that the tests after this one find it as
    // before.
    SetLayersCollide(10, 9, false);
    hero->Owner().SetLayer(10);
    hero->Owner().SetPosition({0, 0, 0});
    hero->Move({3, 0, 0});
    EXPECT_FLOAT_EQ(hero->Owner().Position().x, 3);
    SetLayersCollide(10, 9, true);
}

TEST_F(Physics, VelocityIsOfTheLastMoveAndEndsAfterAFrameWithout) {
    auto hero = MakeMover("hero", {0, 0, 0});
    World::Frame(0.1f);
    hero->Move({1, 0, 0});
    // A move of 1 in a frame of 0.1 seconds is a speed of 10. The frame before the move sets that
    // length.
    ExpectNear(hero->Velocity(), {10, 0, 0});
    World::Frame(0.1f);
    ExpectNear(hero->Velocity(), {10, 0, 0});
    World::Frame(0.1f);
    EXPECT_EQ(hero->Velocity(), Vec3());
    hero->Owner().SetPosition({5, 0, 0});  // a plain change of place is no move
    EXPECT_EQ(hero->Velocity(), Vec3());
    // The face is at 5.55, just where radius and skin end for a hero at x = 5. The move gets
    // nowhere, so the speed must come from the way really made, not from the one asked for.
    MakeBox("wall", {6.05f, 1, 0}, {1, 4, 40}, 11);
    hero->Move({1, 0, 0});
    EXPECT_LT(Length(hero->Velocity()), 0.1f);
}
