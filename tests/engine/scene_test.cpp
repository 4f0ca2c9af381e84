// What the scene's visible things keep and do without a display.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/anim/Skirt.h"
#include "engine/anim/Sway.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderers.h"
#include "engine/render/SceneRenderer.h"

using namespace engine;

namespace {

// The limit holds for each axis on its own, not for the distance between the points. A miss is
// reported here and the test goes on.
void ExpectNear(Vec3 a, Vec3 b, float off = 0.001f) {
    EXPECT_NEAR(a.x, b.x, off);
    EXPECT_NEAR(a.y, b.y, off);
    EXPECT_NEAR(a.z, b.z, off);
}

// Puts the camera on an object of its own. Angles left out stand for no rotation, so such a camera
// looks along +z.
Ref<Camera> CameraAt(Vec3 place, Vec3 angles = {}) {
    Ref<Object> o = Object::Make("Camera");
    o->SetPosition(place);
    o->SetLocalAngles(angles);
    return o->Add<Camera>();
}

class Scene : public testing::Test {
    // Objects would outlive the test that made them, and MainCameraAndOrder starts by expecting a
    // world without a camera.
    void TearDown() override { World::Clear(); }
};

}  // namespace

TEST_F(Scene, CameraProjectsBothWays) {
    // Without a display the screen is 1280 x 720.
    Ref<Camera> camera = CameraAt({0, 2, -10});
    // The middle of 1280 x 720 is (640, 360), and z is the way in front of the camera: from -10 to
    // 0 is 10.
    ExpectNear(camera->WorldToScreen({0, 2, 0}), {640, 360, 10});
    // 60 degrees high: at distance 10 the upper edge is 10 * tan(30) above the middle.
    ExpectNear(camera->WorldToScreen({0, 2 + 5.7735027f, 0}), {640, 720, 10}, 0.01f);
    EXPECT_GT(camera->WorldToScreen({1, 2, 0}).x, 640);
    // A point behind the camera still gets a result; its negative z is what tells it apart.
    EXPECT_LT(camera->WorldToScreen({0, 2, -20}).z, 0);

    Ref<Camera> flat = CameraAt({3, -2, 5}, {0, 0, 20});
    flat->orthographic = true;
    Ref<Camera> part = CameraAt({1, 4, -3}, {35, 200, 10});
    part->viewport = {0.25f, 0.5f, 0.5f, 0.25f};
    part->Owner().SetLocalScale({3, 1, 2});  // a camera's scale changes nothing
    // The round trip runs through a plain perspective camera, a rolled orthographic one and one
    // that is turned and draws into part of the screen.
    for (Camera* c : {camera.Get(), flat.Get(), part.Get()}) {
        for (Vec3 p : {Vec3{100, 200, 3}, Vec3{640, 360, 40}, Vec3{1279, 5, 0.5f}}) {
            const Vec3 world = c->ScreenToWorld(p);
            // Going back to the screen has to give the pixel and the depth it began with. The wide
            // limit allows for float error in pixel-sized numbers.
            ExpectNear(c->WorldToScreen(world), p, 0.05f);
            Vec3 origin, way;
            c->ScreenRay({p.x, p.y}, origin, way);
            // The cross product is zero just when the point lies on the line of the ray, so ray
            // and ScreenToWorld have to agree about the pixel. Which way along the line the ray
            // points isn't tested by it.
            EXPECT_NEAR(Length(Cross(way, world - origin)), 0, 0.01f);
            // The matrices that draw agree with the arithmetic.
            const Vec4 clip = c->Projection() * (c->View() * Vec4{world.x, world.y, world.z, 1});
            // After the division by w, clip space runs from -1 to 1 and the viewport from 0 to 1,
            // hence half plus a half: the middle, 0, becomes 0.5.
            const Vec3 viewport = c->WorldToViewport(world);
            EXPECT_NEAR(clip.x / clip.w * 0.5f + 0.5f, viewport.x, 0.001f);
            EXPECT_NEAR(clip.y / clip.w * 0.5f + 0.5f, viewport.y, 0.001f);
        }
    }
}

TEST_F(Scene, MainCameraAndOrder) {
    EXPECT_FALSE(Camera::Main());
    Ref<Camera> first = CameraAt({}), second = CameraAt({});
    first->order = 5;
    // None is marked as main, and a higher order doesn't keep a camera from being chosen.
    EXPECT_EQ(Camera::Main(), first);
    // Sorted by rising order, not by age: the default order of the second comes before 5.
    EXPECT_EQ(SceneRenderer::Cameras(), (std::vector<Camera*>{second.Get(), first.Get()}));
    second->isMain = true;
    EXPECT_EQ(Camera::Main(), second);
    // The second is still marked as main, but a camera that is switched off doesn't count.
    second->SetEnabled(false);
    EXPECT_EQ(Camera::Main(), first);
    // The camera goes with its object at once. The second is still off, so none is left.
    first->Owner().DestroyNow();
    EXPECT_FALSE(Camera::Main());
}

TEST_F(Scene, HiddenRenderersAreInNoList) {
    // Counted from here on, so that the numbers below don't depend on an empty world.
    const int before = SceneRenderer::RendererCount();
    std::vector<Ref<Object>> all;
    for (int i = 0; i < 5; i++) {
        all.push_back(Object::Make("Shape"));
        all.back()->Add<MeshRenderer>();
    }
    // Three ways out of the list: the object is off, the object is destroyed, the component is
    // off. Of five, two remain.
    all[1]->SetOn(false);
    all[4]->DestroyNow();
    all[0]->Get<MeshRenderer>()->SetEnabled(false);
    EXPECT_EQ(SceneRenderer::RendererCount(), before + 2);
    // The two that were merely off come back, the destroyed one doesn't: 2 + 2 = 4.
    all[1]->SetOn(true);
    all[0]->Get<MeshRenderer>()->SetEnabled(true);
    EXPECT_EQ(SceneRenderer::RendererCount(), before + 4);
}

TEST_F(Scene, MaterialsAreSharedUntilOwned) {
    MaterialPtr red = Material::Find("#ff0000");
    ASSERT_TRUE(red);
    // The same text gives the same material and no second one with equal values, so a change to it
    // would show on all who use it.
    EXPECT_EQ(Material::Find("#ff0000"), red);
    EXPECT_EQ(red->color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(Material::Find("glass #00ff0080")->shader, "glass");
    EXPECT_FALSE(Material::Find("no such thing"));

    Ref<MeshRenderer> a = Object::Make("A")->Add<MeshRenderer>(), b = Object::Make("B")->Add<MeshRenderer>();
    a->sharedMaterial = b->sharedMaterial = red;
    // The first call makes a copy for this renderer. Changing its alpha must leave `red`, which b
    // still shows, at 1.
    MaterialPtr own = a->OwnMaterial();
    own->color.a = 0.5f;
    EXPECT_EQ(b->ShownMaterial()->color.a, 1);
    EXPECT_EQ(a->ShownMaterial(), own);

    // A flash and back: the own copy keeps its identity, the flash material stays untouched.
    MaterialPtr flash = Material::Find("unlit #ffffff");
    a->SetMaterial(flash);
    // The flash came from Find and is shared, so asking for an own material has to give a copy and
    // not the flash itself.
    EXPECT_NE(a->OwnMaterial(), flash);
    a->SetMaterial(own);
    // a owns this one already; a further copy would cut off whoever still holds `own`.
    EXPECT_EQ(a->OwnMaterial(), own);
    // Who owns a material counts, not who shows it: b shows a's own copy and still has to get
    // another. The comma makes sure that SetMaterial runs first.
    EXPECT_NE((b->SetMaterial(own), b->OwnMaterial()), own);
    // Null takes the set material away, and the shared one shows again.
    a->SetMaterial(nullptr);
    EXPECT_EQ(a->ShownMaterial(), red);
}

TEST_F(Scene, MaterialsComeFromContentAndTellTheirFaults) {
    // The process number keeps test programs that run at the same time out of each other's folder.
    const std::string folder = testing::TempDir() + "materials" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    std::ofstream(folder + "/materials.xml")
        << "<materials><material name='lake' shader='glass' color='#0000ff80' shine='0.5' depth='2 3'/>"
           "<material name='odd' shader='gloss' color='bluish'/></materials>";
    std::string errors;
    // The listener holds a reference to `errors`, so it has to be taken off before this function
    // ends.
    Log::Listen([&](LogLevel, std::string_view text) { errors += std::string(text) + "\n"; });
    // With the other folders gone, the names below can come from this one alone.
    Assets::ClearFolders();
    Assets::AddFolder(folder);
    MaterialPtr lake = Material::Find("lake");
    ASSERT_TRUE(lake);
    EXPECT_EQ(lake->shader, "glass");
    EXPECT_EQ(lake->shine, 0.5f);
    // An attribute that isn't a field of the material becomes a parameter, and the numbers that "2
    // 3" leaves out are 0.
    EXPECT_EQ(lake->parameters["depth"], (Vec4{2, 3, 0, 0}));
    // Nobody has asked for "odd": its faults are told anyway, with the file, the entry and the
    // attribute, and they don't keep "lake" from loading.
    EXPECT_NE(errors.find("materials.xml: material \"odd\": color=\"bluish\" can't be read"),
              std::string::npos)
        << errors;
    EXPECT_NE(errors.find("no shader is called \"gloss\""), std::string::npos) << errors;
    // A field of a template takes the name.
    MeshRenderer* renderer = Object::Make("Shape")->Add<MeshRenderer>().Get();
    const FieldInfo* field = renderer->GetType().Field("material");
    // Reads text into the field by way of the type's description, as opposed to setting the
    // member. The name "material" leads to `sharedMaterial`.
    ASSERT_TRUE(field && field->kind->read(field->In(renderer), "lake"));
    EXPECT_EQ(renderer->sharedMaterial, lake);
    Log::Listen(nullptr);
    std::filesystem::remove_all(folder);
}

TEST_F(Scene, RenderersAreCopiedWithTheirFields) {
    // Made switched off, so the fields can be filled in before anything starts to run.
    Ref<Object> source = Object::MakeOff("Source");
    Ref<MeshRenderer> mesh = source->Add<MeshRenderer>();
    mesh->shape = "capsule 3";
    mesh->sharedMaterial = Material::Find("#102030");
    Ref<ParticleSystem> particles = source->Add<ParticleSystem>();
    particles->rate = 77;
    particles->form = ParticleForm::Spark;
    particles->sortingOrder = 150;
    source->Add<LineRenderer>()->points = {{1, 2, 3}, {4, 5, 6}};
    Ref<Object> copy = source->Copy();
    EXPECT_EQ(copy->Get<MeshRenderer>()->shape, "capsule 3");
    // Compares pointers: the copy shares the material and doesn't get one of its own.
    EXPECT_EQ(copy->Get<MeshRenderer>()->sharedMaterial, mesh->sharedMaterial);
    EXPECT_EQ(copy->Get<ParticleSystem>()->rate, 77);
    EXPECT_EQ(copy->Get<ParticleSystem>()->form, ParticleForm::Spark);
    EXPECT_EQ(copy->Get<ParticleSystem>()->sortingOrder, 150);
    EXPECT_EQ(copy->Get<LineRenderer>()->points.size(), 2u);
}

TEST_F(Scene, ParticlesRunInGameTime) {
    Ref<Object> o = Object::MakeOff("Effect");
    Ref<ParticleSystem> p = o->Add<ParticleSystem>();
    p->rate = 20;
    p->burst = 5;
    p->lifetime = 1;
    // Without variation each particle lives exactly one second, which makes the counts below
    // predictable.
    p->variation = 0;
    p->most = 18;
    o->SetOn(true);
    // The burst comes with switching on, before a frame has passed.
    EXPECT_EQ(p->Alive(), 5);
    // Half a second at 20 a second adds 10 to the burst of 5. One more or less is left to
    // rounding.
    World::Frames(30, 1.0f / 60);
    EXPECT_NEAR(p->Alive(), 15, 1);
    // After 50 frames, 0.83 seconds, 5 + 16 would be alive, as none is a second old yet. The limit
    // of 18 cuts that off.
    World::Frames(20, 1.0f / 60);
    EXPECT_EQ(p->Alive(), 18);  // no more than `most`

    // Game time stands still as long as `still` is held. Two seconds of frames then age nobody,
    // though a lifetime is only one.
    Time::Hold still = Time::Stop();
    World::Frames(120, 1.0f / 60);
    EXPECT_EQ(p->Alive(), 18);
    // This brings the effect to 1.43 seconds: the burst and about 8 more die, some 12 can be born,
    // which leaves about 17.
    p->Advance(0.6f);  // what real time adds by hand
    EXPECT_LT(p->Alive(), 18);
    still = nullptr;

    // Stop ends the births, not the living: they have to go by age, and 70 frames are 1.17
    // seconds, longer than a lifetime.
    p->Stop();
    World::Frames(70, 1.0f / 60);
    EXPECT_EQ(p->Alive(), 0);
    // A pooled effect starts anew.
    o->SetOn(false);
    // Switching on undoes the Stop and fires the burst again, with nothing left over from before.
    o->SetOn(true);
    EXPECT_EQ(p->Alive(), 5);
}

TEST_F(Scene, ParticlesEndOrRepeatAfterTheirRun) {
    for (bool loop : {false, true}) {
        Ref<Object> o = Object::MakeOff("Effect");
        Ref<ParticleSystem> p = o->Add<ParticleSystem>();
        p->rate = 0;
        p->burst = 3;
        p->duration = 0.5f;
        p->loop = loop;
        // Longer than the whole test, so that none dies and the count is the sum of the bursts.
        p->lifetime = 10;
        p->variation = 0;
        o->SetOn(true);
        // 1.1 seconds hold bursts at 0, 0.5 and 1: 3 x 3 = 9 with the loop, 3 without. The
        // eleventh frame keeps rounding in the sum of tenths from deciding about the last burst.
        World::Frames(11, 0.1f);
        EXPECT_EQ(p->Alive(), loop ? 9 : 3);
        // Without the loop it no longer plays, although its 3 particles are still alive.
        EXPECT_EQ(p->IsPlaying(), loop);
    }
}

TEST_F(Scene, ParticlesLeaveTheGamesDrawsAlone) {
    auto draws = std::make_shared<ScriptedRandom>(std::initializer_list<double>{0.5});
    Random::SetSource(draws);
    Ref<ParticleSystem> p = Object::Make("Effect")->Add<ParticleSystem>();
    World::Frames(60);
    // Without this, an effect that never made a particle would pass the check below.
    EXPECT_GT(p->Alive(), 0);
    // If particles drew from the game's source, an effect on screen would change what the game
    // rolls next.
    EXPECT_EQ(draws->Used(), 0u);
    // The source is global: later tests would go on drawing from the script.
    Random::SetSource(nullptr);
}

TEST_F(Scene, TrailsFollowAndFade) {
    Ref<Object> o = Object::Make("Blade");
    Ref<TrailRenderer> trail = o->Add<TrailRenderer>();
    trail->seconds = 0.5f;
    for (int i = 0; i < 60; i++) {
        o->SetPosition({static_cast<float>(i) * 0.1f, 0, 0});
        World::Frame(0.05f);
    }
    // A point lasts half a second and a frame 0.05, so about 10 of the 60 places are still there.
    EXPECT_NEAR(trail->PointCount(), 10, 1);
    // 12 frames are 0.6 seconds, longer than any point lasts.
    World::Frames(12, 0.05f);  // it stands still: the tail catches up
    EXPECT_LE(trail->PointCount(), 1);
    // Gives the trail fresh points, so that hiding has something to clear.
    o->SetPosition({20, 0, 0});
    World::Frames(2, 0.05f);
    o->SetOn(false);
    o->SetOn(true);
    EXPECT_EQ(trail->PointCount(), 0);  // no ribbon from where it was hidden
}

TEST_F(Scene, ShapesAreClosedAndFaceOutwards) {
    for (const char* name : {"cube",
                             "roundbox",
                             "sphere",
                             "hemisphere",
                             "cylinder",
                             "tube",
                             "cone",
                             "taper 0.4",
                             "capsule",
                             "capsule 4",
                             "torus",
                             "wedge",
                             "pyramid",
                             "gem",
                             "rock",
                             "blade",
                             "crescent",
                             "star 6",
                             "lathe 0 -.5 .5 0 .2 .4 0 .5",
                             "prism 0 0 .5 0 .5 .5 .25 .1 0 .5"}) {
        const auto mesh = Mesh::Find(name);
        ASSERT_TRUE(mesh) << name;
        // Each level of detail has to hold on its own, not just the finest.
        for (const Mesh::Level& level : mesh->levels) {
            // Triangles seen from outside add up to a volume, and the areas of a closed shape cancel out.
            double volume = 0;
            Vec3 areas;
            for (size_t i = 0; i < level.triangles.size(); i += 3) {
                const Mesh::Vertex &a = level.vertices[level.triangles[i]],
                                   &b = level.vertices[level.triangles[i + 1]],
                                   &c = level.vertices[level.triangles[i + 2]];
                // With the edges in this order the product points out of the shape, and its length
                // is twice the triangle's area.
                const Vec3 out = Cross(c.place - a.place, b.place - a.place);
                // Shading normals have to lie on the same side as the face. Zero is allowed, as a
                // triangle without area gives it.
                EXPECT_GE(Dot(out, a.normal + b.normal + c.normal), 0) << name;
                areas += out;
                // The signed volume of the tetrahedron from the origin to this triangle. In a
                // closed shape the parts outside cancel out, wherever the origin lies.
                volume += static_cast<double>(Dot(a.place, out)) / 6;
            }
            // A shape turned inside out would give a negative sum, a flat one zero.
            EXPECT_GT(volume, 0.005) << name;
            EXPECT_LT(Length(areas), 0.001f) << name;
        }
        const bool tall = std::string(name).starts_with("capsule");
        // Shapes fit into a box reaching 0.5 from the middle, with a little room for rounding. A
        // capsule may be taller: the 4 makes it reach up to 2.
        EXPECT_LE(mesh->high.x, 0.501f) << name;
        EXPECT_LE(mesh->high.y, tall ? 2.001f : 0.501f) << name;
    }
    EXPECT_FALSE(Mesh::Find("cubee"));
    // Three numbers are neither whole pairs nor enough corners for an outline.
    EXPECT_FALSE(Mesh::Find("prism 0 0 1"));
}

TEST_F(Scene, MergedMeshesKeepPlaceAndNormals) {
    const auto merged = Mesh::Merge(
        "two", {{Mesh::Find("cube"), Mat4::Place({10, 0, 0}, {}, {2, 4, 1})},
                {Mesh::Find("sphere"), Mat4::Place({-1, 0, 0}, Quat::Euler({0, 90, 0}), {1, 1, 1})}});
    // Merging lines the vertices up one after the other; none are joined or dropped.
    EXPECT_EQ(merged->levels[0].vertices.size(), Mesh::Find("cube")->levels[0].vertices.size() +
                                                     Mesh::Find("sphere")->levels[0].vertices.size());
    // The cube's half sides of 0.5 become 1, 2 and 0.5, which around x = 10 gives 11, 2 and 0.5.
    // On the low side the sphere reaches -1 - 0.5 = -1.5.
    ExpectNear(merged->high, {11, 2, 0.5f});
    ExpectNear(merged->low, {-1.5f, -2, -0.5f}, 0.01f);
    // The cube is stretched unevenly, which would leave normals too long or too short unless they
    // are brought back to length 1.
    for (const Mesh::Vertex& v : merged->levels[0].vertices) EXPECT_NEAR(Length(v.normal), 1, 0.001f);
}

TEST_F(Scene, NoKneePokesThroughALongDress) {
    Ref<Object> hips = Object::Make("Hips"), thigh = Object::Make("Thigh", hips.Get()),
                knee = Object::Make("Knee", thigh.Get()), dress = Object::MakeOff("Dress", hips.Get());
    knee->SetLocalPosition({0, -0.32f, 0});
    dress->SetLocalPosition({0, 0.04f, 0});
    // The dress is still off, so the Skirt knows its knees before its first frame.
    dress->Add<Skirt>()->knees = {knee};
    dress->SetOn(true);
    World::Frames(1);
    EXPECT_EQ(dress->LocalScale(), (Vec3{1, 1, 1})) << "upright it is as it was made";
    // Lifts the thigh until the knee is about 0.32 * sin(84) = 0.318 in front of the hips. The
    // knee turns back by as much, so the shin hangs straight down as when sitting.
    thigh->SetLocalAngles({-84, 0, 0});
    knee->SetLocalAngles({84, 0, 0});
    World::Frames(1);
    // This spot of the dress would be at 0.25, behind the knee, if nothing had moved it.
    const float knees = knee->Position().z, front = dress->WorldPoint({0, -0.1f, 0.25f}).z;
    EXPECT_GT(knees, 0.3f);
    EXPECT_GT(front, knees) << "it lies over the knee";
    EXPECT_LT(dress->LocalScale().y, 0.9f) << "and doesn't reach into the ground";
    World::Clear();
}

TEST_F(Scene, WhatHangsLagsBehindAndComesToRest) {
    Ref<Object> bearer = Object::Make("Bearer"), cape = Object::MakeOff("Cape", bearer.Get());
    cape->SetLocalAngles({10, 0, 0});
    cape->Add<Sway>();
    cape->SetOn(true);
    // Taken with its tilt of 10 degrees: the cape has to come back to this, not to hanging
    // straight down.
    const Quat rest = cape->LocalRotation();
    for (int i = 1; i <= 20; i++) {
        // 0.2 a frame for 20 frames in the direction of +x, so lagging behind shows as a negative
        // x of the cape's lower end.
        bearer->SetPosition({static_cast<float>(i) * 0.2f, 0, 0});
        World::Frame(1.0f / 60);
    }
    EXPECT_LT((cape->LocalRotation() * Vec3{0, -1, 0}).x, -0.2f) << "its end stays behind";
    // The bearer stands still now, and five seconds at 60 frames are given for the swing to die
    // down.
    World::Frames(300);
    EXPECT_LT(Angle(cape->LocalRotation(), rest), 0.5f);
    World::Clear();
}
