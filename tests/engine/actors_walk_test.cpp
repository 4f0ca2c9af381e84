// Finding the way over a scene's ground.
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"

using namespace engine;

// Gives back the object, not its collider, because a test may want to switch the whole box off, as
// with the door below.
static Ref<Object> MakeBox(Vec3 at, Vec3 size, int layer) {
    auto o = Object::MakeOff("box");
    o->SetPosition(at);
    o->SetLayer(layer);
    o->Add<Collider>()->size = size;
    o->SetOn(true);
    return o;
}
static Ref<Walker> MakeWalker(Vec3 at) {
    auto o = Object::Make("walker");
    o->SetPosition(at);
    auto w = o->Add<Walker>();
    w->speed = 10;
    return w;
}

struct Walking : testing::Test {
    ~Walking() override { World::Clear(); }
    /// A field of 60 x 60 with a wall across it that is open at x = 25.
    void MakeField() {
        // The ground's top is at y = 0, and it spans -30 to 30 on x and z.
        MakeBox({0, -0.5f, 0}, {60, 1, 60}, 12);
        // The wall covers x from -30 to 20 and z from -0.5 to 0.5, so the way through is the gap
        // from x = 20 to the field's edge at 30.
        MakeBox({-5, 2, 0}, {50, 4, 1}, 11);
    }
};

TEST_F(Walking, GoesAroundWallsAndArrives) {
    MakeField();
    auto w = MakeWalker({0, 0, -10});
    w->SetDestination({0, 0, 10});
    EXPECT_EQ(w->Result(), PathResult::Full);
    // Two straight legs by way of the wall's end at (20, 0) would be 2 * 22.4 = 44.7. The walker
    // has to keep clear of that end, so its way is a little longer. Both values are there before a
    // frame has run.
    EXPECT_GT(w->RemainingDistance(), 45);
    float farthest = 0;
    // At speed 10 the way takes about five seconds. The limit of 600 frames is ten seconds and
    // only keeps a walker that is stuck from looping without end.
    for (int i = 0; i < 600 && w->HasPath(); i++) {
        World::Frame(1.0f / 60);
        Vec3 at = w->Owner().Position();
        farthest = std::max(farthest, at.x);
        if (std::fabs(at.z) < 0.5f) {
            // While level with the wall it must be in the gap, and some way off the wall's end at
            // 20, as it has a width.
            ASSERT_GT(at.x, 20.3f) << "went through the wall";
        }
        ASSERT_NEAR(at.y, 0, 0.01f);
        ASSERT_LE(Length(w->Velocity()), 10.01f);
    }
    EXPECT_FALSE(w->HasPath());
    // It cuts close around the corner and does not head for the middle of the gap at x = 25.
    EXPECT_LT(farthest, 23);
    EXPECT_LT(Distance(w->Owner().Position(), {0, 0, 10}), 0.05f);
    Vec3 ahead = w->Owner().Forward();
    // The last leg runs from about (20, 0) to (0, 10), that is 20 back in x for 10 forward in z.
    EXPECT_LT(Angle(ahead, {-1, 0, 0.5f}), 25);  // looks where it went
    World::Frame(0.1f);
    EXPECT_EQ(w->Velocity(), Vec3());
}

TEST_F(Walking, FullPartialAndNoPath) {
    MakeField();
    MakeBox({100, -0.5f, 0}, {20, 1, 20}, 12);  // an island
    auto w = MakeWalker({0, 0, -10});
    struct {
        Vec3 to;
        PathResult result;
    } cases[] = {
        {{5, 0, -20}, PathResult::Full},    {{0, 0, 10}, PathResult::Full},
        {{0, 1, 10}, PathResult::Full},  // callers know the ground's height only about
        {{100, 0, 0}, PathResult::Partial}, {{33, 0, -10}, PathResult::Partial},
        {{300, 0, 0}, PathResult::None},
    };
    // Full means that the path ends at the very place asked for. Places off the field's edge or on
    // the island can't be walked to, and the path leads as near as possible. For (300, 0) there is
    // no ground near, so there is no path at all.
    for (auto& c : cases) {
        Path path = w->FindPath(c.to);
        EXPECT_EQ(path.result, c.result) << c.to.x << " " << c.to.z;
        if (path.result == PathResult::Full) {
            EXPECT_LT(Distance(path.points.back(), c.to), 0.01f);
        }
        if (path.result == PathResult::Partial) {
            // Both partial targets lie beyond the field's edge at x = 30, and the path ends just
            // before it.
            EXPECT_NEAR(path.points.back().x, 29.3f, 0.7f);
        }
    }
    // Close to the wall is fine, in it is not.
    EXPECT_FLOAT_EQ(w->FindPath({0, 0, -0.7f}).points.back().z, -0.7f);
    // The wall's face is at z = -0.5. A target at -0.7 is taken as it is, but one at -0.3 is
    // inside, so the path ends outside, clear of the wall on the walker's side.
    EXPECT_LT(w->FindPath({0, 0, -0.3f}).points.back().z, -0.9f);
    EXPECT_FALSE(w->HasPath());  // asking is not going
    World::Frames(10);
    EXPECT_EQ(w->Owner().Position(), Vec3(0, 0, -10));
}

TEST_F(Walking, ThickWallsAreNotHollow) {
    MakeBox({0, -0.5f, 0}, {60, 1, 60}, 12);
    MakeBox({0, 28, 0}, {60, 60, 8}, 11);
    Vec3 near;
    // The wall reaches from z = -4 to 4, so from its middle no ground is within 3.5. Finding a
    // point would mean that the map has ground inside the wall.
    EXPECT_FALSE(WalkMap::NearestPoint({0, 0, 0}, 3.5f, near));
    for (float side : {-1.0f, 1.0f}) {
        const Path path = MakeWalker({0, 0, 4.2f * side})->FindPath({9, 0, 0});  // from close to the wall
        EXPECT_EQ(path.result, PathResult::Partial);
        // The target lies in the middle of the wall, 0.2 and more behind its face. The path must
        // end on the side where the walker started, for either side.
        EXPECT_GT(path.points.back().z * side, 4);
    }
}

TEST_F(Walking, SwitchedOffItStopsAtOnce) {
    auto w = MakeWalker({0, 0, 0});  // no ground known: straight
    w->SetDestination({50, 0, 0});
    World::Frames(30);
    Vec3 at = w->Owner().Position();
    EXPECT_GT(at.x, 3);
    w->SetEnabled(false);
    EXPECT_EQ(w->Velocity(), Vec3());
    World::Frames(10);
    EXPECT_EQ(w->Owner().Position(), at);
    w->SetEnabled(true);
    World::Frames(10);
    // Switching off drops the destination, so switching on again leaves the walker where it is.
    EXPECT_EQ(w->Owner().Position(), at) << "goes on without a new destination";
    w->SetEnabled(false);
    // A destination given while it is off is kept, however, and followed once it is on.
    w->SetDestination({0, 0, 0});
    w->SetEnabled(true);
    World::Frames(120);
    EXPECT_LT(Length(w->Owner().Position()), 0.05f);
    // While this handle is held time stands still: ten frames pass and the walker doesn't move.
    // Setting the handle to null lets time go on.
    Time::Hold still = Time::Stop();
    w->SetDestination({50, 0, 0});
    World::Frames(10);
    still = nullptr;
    EXPECT_LT(Length(w->Owner().Position()), 0.05f);
}

TEST_F(Walking, ShovedBackBeforeACornerItGoesAroundItAgain) {
    MakeField();
    auto w = MakeWalker({0, 0, -10});
    w->SetDestination({0, 0, 10});
    // Runs until it is past the wall, when the corner lies behind it on its path.
    for (int i = 0; i < 600 && w->Owner().Position().z < 1; i++) World::Frame(1.0f / 60);
    // Back on the near side, the straight line to the destination now crosses the wall. No new
    // destination is given, so the walker has to find the way around by itself.
    w->Owner().SetPosition({10, 0, -4});
    for (int i = 0; i < 600 && w->HasPath(); i++) {
        World::Frame(1.0f / 60);
        if (Vec3 at = w->Owner().Position(); std::fabs(at.z) < 0.5f) {
            ASSERT_GT(at.x, 20.3f) << "went through the wall";
        }
    }
    EXPECT_LT(Distance(w->Owner().Position(), {0, 0, 10}), 0.05f);
}

TEST_F(Walking, FollowsAMovingTarget) {
    MakeField();
    auto w = MakeWalker({0, 0, -25});
    w->stopDistance = 2;
    Vec3 target{-20, 0, -20};
    for (int i = 0; i < 400; i++) {
        if (target.x < 15) target.x += 0.1f;
        // The destination is renewed before each frame, and the walker must still make headway.
        // The target moves 6 a second against its 10 and stands still after 350 of the 400 frames,
        // which leaves time to close up.
        w->SetDestination(target);
        World::Frame(1.0f / 60);
    }
    EXPECT_NEAR(Distance(w->Owner().Position(), target), 2, 0.2f);
}

TEST_F(Walking, AvoidsObstaclesThatAreOn) {
    MakeField();
    auto stone = Object::Make("stone");
    stone->SetPosition({0, 0, -15});
    auto obstacle = stone->Add<Obstacle>();
    obstacle->radius = 2;
    for (bool on : {true, false}) {
        obstacle->SetEnabled(on);
        // The straight line passes 0.1 beside the stone's centre. With the obstacle on, the walker
        // must keep its radius of 2 and some width of its own away; with it off, it goes straight
        // through.
        auto w = MakeWalker({-10, 0, -15.1f});
        w->SetDestination({10, 0, -15.1f});
        float nearest = 100;
        for (int i = 0; i < 300; i++) {
            World::Frame(1.0f / 60);
            nearest = std::min(nearest, Distance(w->Owner().Position(), {0, 0, -15}));
        }
        EXPECT_LT(Distance(w->Owner().Position(), {10, 0, -15.1f}), 0.1f);
        if (on)
            EXPECT_GT(nearest, 2.4f);
        else
            EXPECT_LT(nearest, 0.5f);
    }
    // One that stands on an obstacle's place, as a chaser's target does, can be reached.
    obstacle->SetEnabled(true);
    auto w = MakeWalker({-10, 0, -15});
    // The destination is the obstacle's very centre, and the walker must get there although it
    // would otherwise go around.
    w->SetDestination({0, 0, -15});
    World::Frames(300);
    EXPECT_LT(Distance(w->Owner().Position(), {0, 0, -15}), 0.1f);
}

TEST_F(Walking, TheGroundFollowsTheScene) {
    MakeField();
    // Spans x from 20 to 30 and so closes the gap exactly.
    auto door = MakeBox({25, 2, 0}, {10, 4, 1}, 11);
    auto w = MakeWalker({0, 0, -10});
    EXPECT_EQ(w->FindPath({0, 0, 10}).result, PathResult::Partial);
    door->SetOn(false);
    // The map takes up the change in the scene with a frame, not at the moment of the switch.
    World::Frame(1);
    EXPECT_EQ(w->FindPath({0, 0, 10}).result, PathResult::Full);
    Vec3 near;
    ASSERT_TRUE(WalkMap::NearestPoint({10, 0, 0.2f}, 3, near));
    // The point lies in the wall, and ground on either side will do, hence the absolute value.
    EXPECT_NEAR(std::fabs(near.z), 1.1f, 0.4f);
    EXPECT_FALSE(WalkMap::NearestPoint({50, 0, 0}, 3, near));
}
