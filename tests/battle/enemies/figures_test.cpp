// The monsters' templates by themselves, without a battle.
#include "battle/actors/RoleInfo.h"
#include "engine/anim/Animator.h"
#include "engine/anim/Spline.h"
#include "engine/content/Assets.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderers.h"
#include "support/GameTest.h"

namespace {

const List<std::string> kMonsters{"gnasher", "stinger", "crawler", "imp",     "drone",       "mite",   "eel",
                                  "runner",  "blob",    "turtle",  "bat",     "brute",       "golem",  "wisp",
                                  "hound",   "lurker",  "harpy",   "acolyte", "siegebeetle", "sapling"};

// Sets up camera, sun, air and ground for a picture. Shadows and fog are set to 150, well past the
// farthest figure, which is about 100 from the camera.
void LightStudio(Vec3 eyeAt) {
    const auto eye = Object::Make("Camera");
    eye->SetPosition(eyeAt);
    eye->LookAt({0, 1, 0});
    eye->Add<Camera>()->fieldOfView = 30;
    const auto sun = Object::Make("Sun");
    sun->SetLocalAngles({50, 35, 0});
    sun->Add<Light>()->shadowReach = 150;
    Object::Make("Air")->Add<Surroundings>()->fogStart = 150;
    // The ground is made switched off and comes on once its shape and material are set.
    const auto ground = Object::MakeOff("Ground");
    ground->SetLocalScale({300, 1, 300});
    const auto plane = ground->Add<MeshRenderer>();
    plane->shape = "plane";
    plane->sharedMaterial = Material::Find("#5C6660");
    ground->SetOn(true);
}

}  // namespace

TEST_F(GameTest, EveryMonsterHasTheStatesThatItsMovesPlay) {
    LightStudio({0, 52, -66});
    for (int i = 0; i < kMonsters.Count(); i++) {
        // Seven stand in a row, 9.5 apart, and the rows are 16 apart. The first is at x -28.5 and
        // z 15, the last at x 19 and z -17.
        const auto monster =
            TemplateRef("Enemy/Enemy_" + kMonsters[i])
                .Make({static_cast<float>(i % 7 - 3) * 9.5f, 0, static_cast<float>(1 - i / 7) * 16 - 1},
                      Quat::Euler({0, 150, 0}));
        const RoleInfo& info = *monster->Get<RoleInfo>();
        // A monster with two attacks and one skill needs Attack0, Attack1 and Skill0 on top of
        // these seven.
        List<std::string> states{"Show", "Idle", "Walk", "Run", "NormalHurt", "Dizzy", "Dead"};
        for (int step = 0; step < info.attacks.Count(); step++)
            states.push_back("Attack" + std::to_string(step));
        for (int slot = 0; slot < info.skills.Count(); slot++)
            states.push_back("Skill" + std::to_string(slot));
        if (info.ispatrol) states.push_back("UnderGroundRun");
        for (const std::string& state : states)
            EXPECT_TRUE(monster->GetBelow<Animator>()->HasState(state)) << kMonsters[i] << " " << state;
    }
    Frames(10);
    Shot("monsters");
    EXPECT_EQ(Errors(), "");
}

TEST_F(GameTest, ARoadLeadsThroughItsNodes) {
    const auto road = Object::Make("Road")->Add<Spline>();
    road->Owner().SetPosition({100, 0, 0});
    road->nodes = {{0, 0, 0}, {0, 0, 10}, {10, 0, 10}, {10, 0, 0}};
    // Nodes are relative to the road, which lies at x 100, so the expected place is shifted by as
    // much.
    const auto near = [&](float at, Vec3 place) {
        return Distance(road->PositionAt(at), place + Vec3{100, 0, 0}) < 0.01f;
    };
    for (SplineMode mode : {SplineMode::Hermite, SplineMode::Linear, SplineMode::Bezier}) {
        road->mode = mode;
        EXPECT_TRUE(near(0, {0, 0, 0}) && near(1, {10, 0, 0}));
        EXPECT_LT(Angle(road->RotationAt(0.5f) * Vec3{0, 0, 1}, {1, 0, 0}), 1);
    }
    // The loop ends in Bezier mode. There the two inner nodes only pull: z is 10 * (3/8 + 3/8),
    // which is 7.5.
    EXPECT_TRUE(near(0.5f, {5, 0, 7.5f}));
    road->mode = SplineMode::Hermite;
    road->closed = true;
    // Closing the road adds a fourth stretch, so a quarter of the way is the second node and the
    // end is the first again.
    EXPECT_TRUE(near(0.25f, {0, 0, 10}) && near(1, {0, 0, 0}));
    road->mode = SplineMode::BSpline;
    // This curve passes beside its nodes. It starts at a sixth of the last node, four sixths of
    // the first and a sixth of the second.
    EXPECT_TRUE(near(0, {10.0f / 6, 0, 10.0f / 6}));
}
