/*
 * Builds small scenes by hand, runs the scene tools on them and checks what is left: merged
 * meshes, restored lightmap indices, and objects moved by device tilt or by time. Where a
 * component acts on being switched on, the test finishes its set-up first and then calls SetOn.
 */
#include "battle/skills/scenetools/SceneTools.h"
#include "battle/skills/scenetools/TiltMovers.h"
#include "engine/content/Assets.h"
#include "engine/platform/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderers.h"
#include "support/GameTest.h"

namespace {

using SceneTools = GameTest;

Ref<MeshRenderer> AddCube(Ref<Object> parent, Vec3 at, const char* material) {
    Ref<Object> object = Object::Make("cube", parent.Get());
    object->SetLocalPosition(at);
    Ref<MeshRenderer> shape = object->Add<MeshRenderer>();
    shape->sharedMaterial = Material::Find(material);
    return shape;
}

TEST_F(SceneTools, SceneCombineLeavesOneShapeForEachMaterialEachTime) {
    Ref<Object> top = Object::MakeOff("top");
    // The parent stands at x = 100, yet the bounds below are expected around 0, so the merged mesh
    // must be in the parent's own space: wood cubes at -3 and 3, one unit wide, reach from -3.5 to
    // 3.5.
    top->SetPosition({100, 0, 0});
    AddCube(top, {-3, 0, 0}, "wood");
    AddCube(top, {3, 0, 0}, "wood");
    AddCube(top, {0, 0, 0}, "rock");
    top->Add<SceneCombine>();
    // The second round shows that switching off and on again neither merges the result once more
    // nor brings the source cubes back.
    for (int time = 0; time < 2; time++) {
        top->SetOn(true);
        auto shapes = top->GetAllBelow<MeshRenderer>();
        ASSERT_EQ(shapes.size(), 2u);
        EXPECT_EQ(shapes[0]->sharedMaterial, Material::Find("wood"));
        EXPECT_NEAR(shapes[0]->mesh->low.x, -3.5f, 1e-3f);
        EXPECT_NEAR(shapes[0]->mesh->high.x, 3.5f, 1e-3f);
        top->SetOn(false);
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(SceneTools, CombineMeshKeepsTheJointsOfAFigure) {
    Ref<Object> figure = Assets::Template("HeroFigure")->Copy();
    const size_t before = figure->GetAllBelow<MeshRenderer>(true).size();
    figure->Add<CombineMesh>()->isSame = true;
    figure->SetOn(true);
    Frames(2);
    auto shapes = figure->GetAllBelow<MeshRenderer>();
    EXPECT_LE(shapes.size(), before / 2);
    for (auto& shape : shapes) EXPECT_EQ(shape->sharedMaterial, shapes[0]->sharedMaterial);
    EXPECT_TRUE(std::ranges::any_of(shapes, [](auto& shape) { return shape->Owner().Name() == "Head"; }));
    EXPECT_EQ(Errors(), "");
}

TEST_F(SceneTools, RecordedLightComesBackAsFarAsItWasRecorded) {
    Ref<Object> top = Object::MakeOff("top");
    Ref<MeshRenderer> first = AddCube(top, {}, "wood");
    first->lightmapIndex = 4;
    // The record is taken while only the first cube exists. Switching on puts its 4 back over the
    // 9, but the later cube has no record and keeps its 9.
    top->Add<RecordSceneInfo>()->RecordInfo();
    Ref<MeshRenderer> later = AddCube(top, {}, "wood");
    first->lightmapIndex = later->lightmapIndex = 9;
    top->SetOn(true);
    EXPECT_EQ(first->lightmapIndex, 4);
    EXPECT_EQ(later->lightmapIndex, 9);
}

TEST_F(SceneTools, TiltMovesUpToTheLimitAndBack) {
    Ref<Object> object = Object::Make("object");
    Ref<GravityControll> mover = object->Add<GravityControll>();
    mover->maxX = 2;
    mover->SpeedMax = 6;
    for (float tilt : {0.5f, -0.5f}) {
        Device::SetAcceleration({tilt, -1, 0});
        Wait(2);
        // A tilt of 0.5 ends at z = 2, which is maxX, and -0.5 ends at -2. The limit named for x
        // applies to z.
        EXPECT_NEAR(object->Position().z, 4 * tilt, 0.11f);
        EXPECT_EQ(object->Position().y, 0);
    }
}

TEST_F(SceneTools, TheTiltFollowerMovesOnlyWhenSetTo) {
    Ref<test> follower = Object::Make("follower")->Add<test>();
    follower->tager = Object::Make("target");
    Device::SetAcceleration({0.2f, -0.4f, 0});
    Wait(1);
    EXPECT_EQ(follower->tager->Position(), Vec3{});
    follower->motionAxial1 = follower->motionAxial2 = test::MotionAxial::All;
    follower->motionMode = test::MotionMode::Postion;
    Wait(2);
    // Tilt along x drives z and tilt along y drives y, both by the factor 52.5: 0.2 gives 10.5 and
    // -0.4 gives -21.
    EXPECT_LT(Distance(follower->tager->Position(), {0, -21, 10.5f}), 0.01f);
}

TEST_F(SceneTools, AutoMoRisesOrStaysWithTheCamera) {
    Ref<Object> eye = Object::Make("eye"), rising = Object::Make("rising"), riding = Object::Make("riding");
    eye->Add<Camera>();
    rising->Add<AutoMo>()->Speed = 3;
    riding->Add<AutoMo>()->isRigidbody = true;
    eye->SetPosition({5, 6, 7});
    Wait(1);
    EXPECT_NEAR(rising->Position().y, 3, 0.06f);
    EXPECT_EQ(riding->Position(), (Vec3{5, 6, 0}));
}

}  // namespace
