// The components of effect templates that need no battle.
#include "battle/actors/PlayerManager.h"
#include "battle/skills/camera/CameraEffects.h"
#include "battle/skills/effects/EffectHelpers.h"
#include "battle/skills/effects/Painters.h"
#include "engine/anim/Animator.h"
#include "engine/content/Assets.h"
#include "engine/render/Camera.h"
#include "support/Sparring.h"

// Puts effect components on objects built by hand and checks what they do to transforms, materials
// and children once time has run. Many objects are made off, filled in and then switched on, so
// that a component starts with its fields set. The helper registers the template "Decal", which
// painters look up by name, so it must run before anything is painted. One test runs on Sparring
// instead, because it needs a current hero.
class Effects : public GameTest {
protected:
    Ref<DecalPainter> Painter() {
        Ref<Object> decal = Object::MakeOff("Decal");
        decal->Add<MeshRenderer>()->sharedMaterial = Material::Find("#FFFFFF");
        Assets::AddTemplate("Decal", decal);
        Ref<Object> object = Object::MakeOff("Painter");
        Ref<DecalPainter> painter = object->Add<DecalPainter>();
        painter->PaintDecalPrefabs = {"Decal"};
        painter->PoolSize = 3;
        object->SetOn(true);
        return painter;
    }
};

TEST_F(Effects, ASplashSticksToWhatIsInReachAndFades) {
    // Called only for the template "Decal" that it registers.
    Painter();
    Ref<Object> wall = Object::MakeOff("Wall");
    wall->SetPosition({0, 0, 1});
    // Centred at z = 1 and 1 thick, the wall has its near face at 0.5, where the decals are
    // expected.
    wall->Add<Collider>()->size = {20, 20, 1};
    wall->SetOn(true);
    Ref<PainterScript> painter = Object::Make("Splashes")->Add<PainterScript>();
    painter->PaintPrefab = {"Decal"};
    painter->MinSplashs = painter->MaxSplashs = 40;
    // From z = -5 the face is 5.5 away, out of reach. The template has a MeshRenderer too, but it
    // is off and must not be found.
    painter->Paint({0, 0, -5});
    EXPECT_FALSE(World::FindFirst<MeshRenderer>());
    painter->Paint({});
    Ref<MeshRenderer> decal = World::FindFirst<MeshRenderer>();
    ASSERT_TRUE(decal);
    EXPECT_NEAR(decal->Owner().Position().z, 0.5f, 0.1f);
    Wait(25.1f);
    EXPECT_FALSE(World::FindFirst<MeshRenderer>());
}

TEST_F(Effects, AFigureStartsLateAndLoopsOnlyWhenAsked) {
    for (bool loops : {false, true}) {
        Ref<Object> figure = Assets::Template("HeroFigure")->Copy();
        Ref<SpineAnimationControll> control = figure->Add<SpineAnimationControll>();
        Ref<Animator> animator = control->animaion = figure->GetBelow<Animator>(true);
        control->isLoop = loops;
        control->delayTime = 0.5f;
        control->speed = 4;
        figure->SetOn(true);
        Wait(0.4f);
        EXPECT_EQ(animator->Speed(), 1);
        // Now 3.4 seconds in, 2.9 of them after the delay. At speed 4 that is 11.6 seconds of
        // animation, so a loop has to wind its time back to stay below 1.2.
        Wait(3);
        EXPECT_EQ(animator->Speed(), loops ? 4 : 0);
        EXPECT_LT(animator->NormalizedTime(), 1.2f);
    }
}

TEST_F(Effects, ACamerasClipSwitchesObjectsByName) {
    Ref<Object> flash = Object::MakeOff("Flash"), rig = Object::MakeOff("Rig");
    Ref<CameraAnimationCtrl> control = rig->Add<CameraAnimationCtrl>();
    // The wanted object is second, so taking the first one would fail.
    control->gameObj = {Object::MakeOff("Other"), flash};
    rig->SetOn(true);
    control->Run("ShowObject", std::string("Flash"));
    EXPECT_TRUE(flash->IsOn());
    control->Run("HideObject", std::string("Flash"));
    EXPECT_FALSE(flash->IsOn());
}

using EffectsInBattle = Sparring;

TEST_F(EffectsInBattle, FollowTheHerosFacingAndDarkenTheScene) {
    Begin({5001});
    Ref<Object> effect = Object::MakeOff("Effect");
    Ref<ParticleMirror> mirror = effect->Add<ParticleMirror>();
    mirror->origanlPt = {1, 0, 0};
    mirror->leftPt = {-1, 0, 0};
    effect->Add<ParticleScaling>();
    // Both headings have the same x, 0.5, but z of 0.87 and -0.87, so the z of the hero's facing
    // picks the side. The turn comes before SetOn because the side is chosen when the effect
    // starts.
    for (auto [turn, side] : {std::pair{30.0f, 1.0f}, {150.0f, -1.0f}}) {
        PlayerManager::curPlayer->Owner().SetLocalAngles({0, turn, 0});
        effect->SetOn(true);
        EXPECT_EQ(effect->LocalPosition().x, side);
        EXPECT_EQ(effect->LocalScale().x, side);
        effect->SetOn(false);
    }

    Ref<CameraShark> shark = effect->Add<CameraShark>();
    for (auto [type, clear] :
         {std::pair{SharkType::NormalShark, ClearKind::Sky}, {SharkType::BlackSceen, ClearKind::Color}}) {
        shark->sharkType = type;
        effect->SetOn(true);
        // The component switches its own object off during SetOn, which also lets the next round
        // switch it on again.
        EXPECT_FALSE(effect->IsOn());
        EXPECT_EQ(Camera::Main()->clear, clear);
    }
}

TEST_F(Effects, APainterKeepsItsLastDecalsAndSharesTheirMaterials) {
    const Ref<DecalPainter> painter = Painter();
    painter->Paint({}, Color::Red, 5, 1);
    EXPECT_TRUE(painter->materials.empty()) << "with no surface in reach it gives up";

    Ref<Object> wall = Object::MakeOff("Wall");
    wall->SetPosition({0, 0, 1});
    wall->Add<Collider>()->size = {20, 20, 1};
    wall->SetOn(true);
    painter->Paint({}, Color::Red, 3, 1);
    const List<Ref<Object>> red = painter->paintDecals;
    EXPECT_EQ(red[1]->Get<Renderer>()->ShownMaterial(), red[2]->Get<Renderer>()->ShownMaterial());
    EXPECT_NEAR(red[1]->Forward().z, 1, 0.01f);
    // The fourth decal goes round to slot 0 of 3 and pushes out the oldest, which leaves the index
    // at 1. Each colour has one material, hence two.
    painter->Paint({}, Color::Blue, 1, 1);
    Frames();
    EXPECT_FALSE(red[0]);
    EXPECT_EQ(painter->materials.size(), 2u);
    EXPECT_EQ(painter->currentPoolIndex, 1);

    Painter();
    EXPECT_TRUE(Logged("More than one Painter"));
}

TEST_F(Effects, ParticlesScaleFromTheirFirstValuesAndCanIgnoreAPause) {
    Ref<Object> object = Object::Make("Sparks");
    const Ref<ParticleSystem> system = object->Add<ParticleSystem>();
    object->Add<ParticleSize>();
    object->Add<ParticleIgnoreTimeScale>();
    // Time stands still while this is held, so particles appear only if the component ignores the
    // pause.
    const Time::Hold still = Time::Stop();
    Wait(0.5f);
    EXPECT_GT(system->Alive(), 0);
    const float size = system->size;
    ParticleSize::ScaleParticleSystem(2);
    // Each factor applies to the size at the start: 2 and then 3 give 3 times, not 6.
    ParticleSize::ScaleParticleSystem(3);
    EXPECT_EQ(system->size, size * 3);
}

TEST_F(Effects, ASheetPlaysFromItsUpperRowAndADelayHidesOnlyOnce) {
    Ref<Object> object = Object::MakeOff("Sheet");
    const Ref<MeshRenderer> shape = object->Add<MeshRenderer>();
    const Ref<weaponanima> sheet = object->Add<weaponanima>();
    sheet->x = sheet->y = 2;
    sheet->t = 0.2f;
    object->SetOn(true);
    // Half a cell's time, so that each look falls inside a cell: at 0.1, 0.31, 0.52 and 0.73
    // seconds, with changes at 0.2, 0.4 and 0.6.
    Wait(0.1f);
    for (Vec2 offset : {Vec2{0, 0.5f}, {0.5f, 0.5f}, {0, 0}, {0.5f, 0}}) {
        EXPECT_EQ(shape->OwnMaterial()->textureOffset, offset);
        Wait(0.21f);
    }
    EXPECT_EQ(shape->OwnMaterial()->textureScale, Vec2());

    object->Add<Delay>();
    Wait(0.5f);
    EXPECT_FALSE(object->IsOn());
    Wait(0.6f);
    // Switching it on again would hide it a second time if the component did not remember the
    // first.
    object->SetOn(false);
    object->SetOn(true);
    Frames(2);
    EXPECT_TRUE(object->IsOn());
}

TEST_F(Effects, ATextureScrollsAHeightIsKeptAndCopiesComeOneAFrame) {
    Assets::AddTemplate("Flag", Object::MakeOff("Flag"));
    const Ref<Object> root = Object::Make("Root"), object = Object::MakeOff("Effect");
    const Ref<MeshRenderer> shape = object->Add<MeshRenderer>();
    object->Add<ChangeMaterialOffest>()->x = 2;
    const Ref<CorrectPos> height = object->Add<CorrectPos>();
    height->root = root;
    height->rootY = 1;
    height->myY = 0.5f;
    const Ref<SpineCreat> creator = object->Add<SpineCreat>();
    creator->prefabs = {"Flag", "Flag", "Flag"};
    creator->points = {root, root, root};
    object->SetOn(true);
    Frames();
    EXPECT_LT(root->ChildCount(), 3);
    Wait(0.25f);
    EXPECT_EQ(root->ChildCount(), 3);
    // An offset of 2 a second over about 0.25 seconds gives 0.5.
    EXPECT_NEAR(shape->OwnMaterial()->textureOffset.x, 0.5f, 0.1f);
    EXPECT_EQ(object->LocalPosition().y, 0.5f);
    // With the root at 0 the effect kept myY; now it has to take the root's own height, 4.
    root->SetLocalPosition({0, 4, 0});
    Frames();
    EXPECT_EQ(object->LocalPosition().y, 4);
}

TEST_F(Effects, ATriggerMarksWhatIsInsideIt) {
    const Ref<Object> zone = Object::Make("Zone"), walker = Object::Make("Walker"),
                      mark = Object::MakeOff("Mark");
    zone->Add<Collider>()->isTrigger = true;
    zone->Add<CheckCollider>()->Tag = "Player";
    walker->SetTag("Player");
    walker->Add<Mover>();
    // The mark hangs on the walker, so the zone has to find it through whoever entered.
    mark->SetParent(walker.Get());
    Wait(0.1f);
    EXPECT_TRUE(mark->IsOn());
    walker->SetPosition({50, 0, 0});
    Wait(0.1f);
    EXPECT_FALSE(mark->IsOn());
}

TEST_F(Effects, ASoftPictureClearsAndThenCostsNothing) {
    const Ref<Object> lens = Object::Make("Lens");
    const Ref<GaosiCamera> soft = lens->Add<GaosiCamera>();
    soft->StartRoutine(soft->RoutineAnimSetBlurSize(1, 0, 1));
    // Halfway from 1 to 0 in one second. At 1.1 seconds the Blur itself must be off, not just at
    // strength 0.
    Wait(0.5f);
    EXPECT_NEAR(lens->Get<Blur>()->strength, 0.5f, 0.05f);
    Wait(0.6f);
    EXPECT_FALSE(lens->Get<Blur>()->IsEnabled());
}
