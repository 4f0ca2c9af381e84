// Skill objects and the battle camera, with the heroes who have them.
#include "battle/enemies/states/EnemyStates.h"
#include "battle/skills/DamageNum.h"
#include "battle/skills/SkillTest.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/skills/objects/BodyClone.h"
#include "battle/skills/objects/KrellaxRushSkill.h"
#include "battle/skills/objects/SmallSkills.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderers.h"
#include "engine/ui/Label.h"

class SkillObjects : public SkillTest {
protected:
    // The first mesh renderer stands for the whole figure. front() needs at least one, so this
    // suits only heroes whose model has a MeshRenderer below its animator.
    static bool FigureIsSeen() {
        return Hero()->animator->Owner().GetAllBelow<MeshRenderer>(true).front()->IsOn();
    }
    // The wall is made switched off, so that its layer, place and size are all set before it takes
    // part in the scene. It is 1 thick and centred on z: Wall(14) has its near face at 13.5.
    void Wall(float z) {
        Ref<Object> wall = Object::MakeOff("Wall");
        wall->SetLayer(BattleLayer::Obstacles);
        wall->SetPosition(home + Vec3{0, 0, z});
        wall->Add<Collider>()->size = {30, 20, 1};
        wall->SetOn(true);
    }
};

TEST_F(SkillObjects, AFlurryHitsEveryoneOnceBeforeAnyoneTwice) {
    Begin({5001});
    const List<Ref<Enemy>> near = {Dummy(0, 8), Dummy(9, 5), Dummy(-9, 5)};
    const Ref<Enemy> far = Dummy(0, -30);
    Cast(3);
    // Stops at the first moment when both neighbours have been hit. If the sum is still 2 there,
    // neither was struck twice while the other waited for its first blow.
    ASSERT_TRUE(PlayUntil([&] { return Hits(near[1]) > 0 && Hits(near[2]) > 0; }, 1));
    EXPECT_EQ(Hits(near[1]) + Hits(near[2]), 2);
    FinishCast();
    // Six moments; with these draws each that takes a fresh victim adds a hit on the hero's own target.
    EXPECT_EQ(Hits(near[0]) + Hits(near[1]) + Hits(near[2]), 12);
    EXPECT_EQ(Hits(far), 0);
}

TEST_F(SkillObjects, ARushCirclesItsTargetAndGivesControlBack) {
    Begin({5019});
    const Ref<Enemy> target = Dummy(0, 10);
    // The second round takes the pause away altogether. The rush must give the same path and the
    // same four hits without it.
    for (float pause : {0.1f, 0.0f}) {
        Part("Rush")->Get<KrellaxRushSkill>()->waittime = pause;
        Hero()->Owner().SetPosition(home);
        Hero()->SetFsmAct();
        Hero()->Enter<PlayerIdle>();
        // Hits are counted from lost health, so filling it up starts the count again. Without this
        // the second round would see 8 hits instead of 4.
        target->roleInfo->CurHp = kEndless;
        Cast(3);
        ASSERT_TRUE(PlayUntil([] { return Hero()->stateType != PlayerStateType::Skill; }, 4)) << pause;
        EXPECT_TRUE(Hero()->isFsmAct);
        EXPECT_EQ(Hits(target), 4);
        // The target stands at 10 and the circle has a radius of 7. Half a turn from the near
        // side, at 3, ends on the far side, at 10 + 7 = 17.
        EXPECT_LT(Distance(Hero()->Position(), home + Vec3{0, 0, 17}), 1)
            << "half a circle on, 7 from the centre";
        // Layer and camera are borrowed for the rush. Both have to be back by the time the hero
        // leaves the Skill state.
        EXPECT_EQ(Hero()->Owner().Layer(), BattleLayer::Heroes);
        EXPECT_TRUE(CameraManager::getInstance()->useLookat);
    }
}

TEST_F(SkillObjects, ARushStopsShortOfAWall) {
    Begin({5019});
    Dummy(0, 10);
    Wall(14);
    Cast(3);
    float furthest = 0;
    ASSERT_TRUE(PlayUntil(
        [&] {
            // The condition doubles as a probe: it notes the furthest point before it looks at the
            // state, so the last position of the rush counts too.
            furthest = std::max(furthest, Hero()->Position().z - home.z);
            return Hero()->stateType != PlayerStateType::Skill;
        },
        4));
    // Beyond 10 the hero has passed the target, so the rush did begin its circle. Below 13.5 it
    // has stayed on the near side of the wall, where a free rush would go on to 17.
    EXPECT_GT(furthest, 10);
    EXPECT_LT(furthest, 13.5f);
}

TEST_F(SkillObjects, ARushCutShortLeavesTheHeroFree) {
    Begin({5019});
    Dummy(0, 10);
    Cast(3);
    // The rush has taken over the camera once useLookat is off, which makes this the sign that it
    // is really under way. Three more frames bring the hero into the middle of it.
    ASSERT_TRUE(PlayUntil([] { return !CameraManager::getInstance()->useLookat; }, 1));
    Frames(3);
    Part("Rush")->SetOn(false);
    const Vec3 place = Hero()->Position();
    // No frame passes between the switch-off and this check. The control and the camera must
    // therefore be given back by the switch-off itself, not by a later update.
    EXPECT_TRUE(Hero()->isFsmAct && CameraManager::getInstance()->Lookat);
    Wait(0.3f);
    EXPECT_EQ(Hero()->stateType, PlayerStateType::Idle);
    // A rush that went on moving the hero after its object is off would carry him further than
    // this.
    EXPECT_LT(Distance(Hero()->Position(), place), 3);
}

TEST_F(SkillObjects, BlinksLandBehindTheTargetUnlessAWallIsThere) {
    Begin({5019});
    Dummy(0, 8);
    const struct {
        int slot;
        bool wall;
        // The target stands at 8, so slot 1 lands 6 behind it and slot 2 lands 8 behind it. With a
        // wall at 11 in between, both leave the hero where he was, at 0. The walls are not removed
        // again, so the cases without one have to come first.
        float z;
    } cases[] = {{1, false, 14}, {2, false, 16}, {1, true, 0}, {2, true, 0}};
    for (auto& c : cases) {
        if (c.wall) Wall(11);
        Hero()->Owner().SetPosition(home);
        Hero()->SetFsmAct();
        Hero()->Enter<PlayerIdle>();
        Frames(2);
        Cast(c.slot);
        // The figure is hidden while the hero blinks. The place is read at that moment, before the
        // rest of the skill can move him.
        ASSERT_TRUE(PlayUntil([] { return !FigureIsSeen(); }, 1));
        EXPECT_NEAR(Hero()->Position().z - home.z, c.z, 0.5f) << c.slot;
        FinishCast();
        EXPECT_TRUE(FigureIsSeen());
        Wait(0.5f);
    }
}

TEST_F(SkillObjects, AChargePassesThroughOthersOnlyWhileItLasts) {
    Begin({5001});
    const Ref<Enemy> target = Dummy(0, 12);
    Cast(2);
    // Long enough for the first launch to be in progress, and too short for the charge to be over.
    // Only in between does the hero have the layer that lets him through others.
    Wait(0.35f);
    EXPECT_EQ(Hero()->Owner().Layer(), BattleLayer::Passing);
    EXPECT_GT(Hero()->Position().x, home.x + 3) << "the first launch goes ahead and to the right";
    FinishCast();
    EXPECT_EQ(Hero()->Owner().Layer(), BattleLayer::Heroes);
    // Together with the layer, this shows that nothing of the charge outlives the cast.
    EXPECT_FALSE(Hero()->closeForce);
    EXPECT_EQ(Hits(target), 3);
}

TEST_F(SkillObjects, ARingOfClonesHoldsTheClipAndCanBeCutShort) {
    Begin({5001});
    const Ref<Enemy> boss = Dummy(0, 8, 5040);
    const Ref<Object> body = boss->animator->Owner().Find("Size");
    // The ring is still switched off here, so it has to be looked for among inactive objects as
    // well.
    const Ref<DrvkCloneCreat> ring = boss->Owner().GetBelow<DrvkCloneCreat>(true);
    // The cut comes in the first round, so the complete second round also shows that the boss can
    // use the ring again afterwards.
    for (bool cutShort : {true, false}) {
        boss->CurSkill = 2;
        boss->Target = Hero();
        boss->SetFsmAct();
        boss->Enter<EnemySkill>();
        ASSERT_TRUE(PlayUntil([&] { return ring->IsOn(); }, 1));
        Wait(0.55f);
        EXPECT_FALSE(body->IsOn());
        // A speed of 0 holds the boss's clip while the clones act for him. Whatever ends the ring
        // has to let the clip run again, or the boss would never leave the Skill state below.
        EXPECT_EQ(boss->CurrentSkill().SkillSpeed, 0);
        ASSERT_EQ(ring->cloners.size(), 4u);
        // Clones 0 and 2 face each other across the boss. Offsets of r and -r cancel out, which
        // leaves twice the centre whatever the radius and the turn of the ring are.
        EXPECT_LT(Distance(ring->cloners[0]->Position() + ring->cloners[2]->Position(), boss->Position() * 2),
                  0.1f);
        if (cutShort) ring->Owner().SetOn(false);
        ASSERT_TRUE(PlayUntil([&] { return boss->state != EnemyStateType::Skill; }, 2));
        EXPECT_TRUE(body->IsOn());
    }
    EXPECT_GT(Hits(Hero()), 0);
}

TEST_F(SkillObjects, SentriesShootAtTheLastEnemyInReachAndAreReplacedByTheNextCast) {
    Begin({5005});
    // Both are about 20 away from the hero, the first at 19.7. The one that was made later is the
    // one to be shot at.
    const Ref<Enemy> first = Dummy(-18, 8), last = Dummy(0, 20);
    for (int cast = 0; cast < 2; cast++) {
        Hero()->SetFsmAct();
        Hero()->Enter<PlayerIdle>();
        Cast(3);
        FinishCast();
        Wait(1.5f);
        // Two after the first cast and still two after the second: the new pair takes the place of
        // the old one. Otherwise there would be four.
        EXPECT_EQ(World::FindAll<BodyClone>().size(), 2u);
    }
    EXPECT_GT(Hits(last), 0);
    EXPECT_EQ(Hits(first), 0);
}

TEST_F(SkillObjects, ABarrageHitsItsLaneAgainAndAgain) {
    Begin({5005});
    const Ref<Enemy> near = Dummy(0, 10), far = Dummy(0, 26), aside = Dummy(14, 14);
    Cast(2);
    FinishCast();
    // The number of hits may vary by one, but the enemy at 26 must get exactly as many as the one
    // at 10, since the barrage goes through the whole lane.
    EXPECT_NEAR(Hits(near), 7, 1);
    EXPECT_EQ(Hits(far), Hits(near));
    EXPECT_EQ(Hits(aside), 0);
}

TEST_F(SkillObjects, ASlowFieldLetsGoOfWhoeverLeavesOrOutlastsIt) {
    Begin({5002});
    const Ref<Enemy> enemy = Dummy(0, 6);
    // The field is spawned directly and belongs to nobody, so it slows the hero and the enemy
    // alike.
    const Ref<Object> field = ResourcePool::Instance()->Spawn("Field_storm", home, {});
    Frames(5);
    EXPECT_EQ(enemy->Pace(), 0.5f);
    EXPECT_EQ(Hero()->Pace(), 0.5f);
    enemy->Owner().SetPosition(home + Vec3{0, 0, 20});
    Frames(5);
    EXPECT_EQ(enemy->Pace(), 1);
    // The hero is still inside when the field ends. His pace is checked without a frame in
    // between, so the switch-off has to release him itself.
    field->SetOn(false);
    EXPECT_EQ(Hero()->Pace(), 1);
    EXPECT_FALSE(Hero()->slowEffect->IsOn());
}

TEST_F(SkillObjects, AVortexLetsGoOfItsVictimsWheneverItEnds) {
    Begin({5046});
    const Ref<Enemy> enemy = Dummy(0, 8);
    Cast(3);
    // The effect may not exist before the vortex first takes hold, hence the null check before
    // IsOn.
    ASSERT_TRUE(PlayUntil([&] { return enemy->absorbEffect && enemy->absorbEffect->IsOn(); }, 1));
    // With the battle paused and no frame run before the checks, the victims can be freed only by
    // the switch-off of the vortex.
    GameManager::Instance->gamestate = GameState::Pause;
    Part("Maelstrom")->SetOn(false);
    EXPECT_FALSE(enemy->absorbEffect->IsOn());
    EXPECT_EQ(enemy->curForceZ, 0);
}

TEST_F(SkillObjects, AWinInTheMiddleOfARiftShowsItsResult) {
    Begin({5019});
    Dummy(0, 8);
    Cast(2);
    // The rift holds the hero's clip at speed 0. Winning at this very moment checks that the held
    // clip doesn't keep the result panel away.
    ASSERT_TRUE(PlayUntil([] { return Hero()->animator->Speed() == 0; }, 2));
    Level()->GameWin();
    EXPECT_TRUE(PlayUntil([&] { return IsShown(PanelName::SuccessPanel); }, 20));
}

TEST_F(SkillObjects, ATransformationLastsAsLongAsItsSkillSays) {
    Begin({5001});
    Cast(4);
    ASSERT_TRUE(PlayUntil([] { return Hero()->stateType == PlayerStateType::Idle; }, 2));
    // The two waits bracket the end of the transformation: it still holds 8.5 seconds after the
    // hero is back in Idle, and is over by 10.
    Wait(8.5f);
    EXPECT_TRUE(Hero()->roleInfo->isTrans);
    Wait(1.5f);
    EXPECT_FALSE(Hero()->roleInfo->isTrans);
}

TEST_F(SkillObjects, APounceEndsWhenNobodyIsLeftToJumpAt) {
    Begin({5023});
    const Ref<Enemy> enemy = Dummy(0, 18);
    Cast(2);
    // The only enemy goes after the cast has begun, so the pounce has started with a target and
    // must notice that none is left.
    enemy->Owner().SetOn(false);
    Wait(0.3f);
    EXPECT_EQ(Hero()->stateType, PlayerStateType::Idle);
    EXPECT_FALSE(Part("Pounce")->IsOn());
}

TEST_F(SkillObjects, AnImpactFindsItsMoverLateAndTurnsBeforeAWall) {
    Begin({5001});
    const Ref<Enemy> enemy = Dummy(0, 10);
    enemy->Target = Hero();
    enemy->Owner().SetRotation({});
    Wall(20);
    GameManager::Instance->gamestate = GameState::Show;
    Object::Make("Impact", &enemy->Owner())->Add<ImpactSkill>()->speed = 10;
    // This one has no parent and so no mover to find. It must go on without one and report no
    // error, which Wrong() checks at the end.
    Object::Make("Loose")->Add<ImpactSkill>()->speed = 10;
    Frames(6);
    // After 6 frames the enemy still faces the wall. After 21 it has turned round, though it began
    // with its face towards it.
    EXPECT_GT(enemy->Forward().z, 0.9f);
    Frames(15);
    EXPECT_LT(enemy->Forward().z, -0.9f);
    EXPECT_EQ(Wrong(), "");
}

using BattleCamera = SkillTest;

TEST_F(BattleCamera, FollowsTheHeroAndLooksWhereItRuns) {
    Begin({5001});
    const Ref<CameraManager> rig = CameraManager::getInstance();
    Object& lens = rig->MainCamera->Owner();
    Wait(1.5f);
    EXPECT_LT(Distance(lens.Position(), Hero()->Position() + rig->CenterPoint->LocalPosition()), 0.5f)
        << "the entrance has left no trace";
    Input::SetKey("A", true);
    // Long enough for the lens to go more than half of the way to LeftPoint while the key is held.
    Wait(1.4f);
    EXPECT_LT(lens.LocalPosition().x, rig->LeftPoint->LocalPosition().x / 2);
    EXPECT_LT(Distance(rig->Owner().Position(), Hero()->Position()), 5);

    // A shake as short as this is over at once and leaves the lens in charge of Lookat. One of 0.2
    // seconds takes Lookat away and has to return it when it ends.
    rig->Shark(0.0005f, {1, 0, 0}, 5, false);
    EXPECT_TRUE(rig->Lookat);
    rig->Shark(0.2f, {1, 0, 0}, 5, false);
    EXPECT_FALSE(rig->Lookat);
    Wait(0.3f);
    EXPECT_TRUE(rig->Lookat);
}

TEST_F(BattleCamera, LooksUpForABossWhoKeepsHisDistance) {
    constexpr float kBarsEnd = 0.13f;  // of two bosses, as a part of the screen
    Begin({5001});
    const Ref<Camera> camera = CameraManager::getInstance()->MainCamera;
    const float rest = camera->Owner().LocalRotation().Angles().x;
    const Ref<Enemy> boss = Dummy(0, 25, 5013);
    Wait(2);
    // Screen heights count from the bottom, so 1 minus the share is the distance from the top. The
    // boss's head has to appear below the health bars.
    EXPECT_GT(1 - camera->WorldToScreen(boss->head->Position()).y / Device::ScreenSize().y, kBarsEnd);
    // A smaller angle about x means looking further up.
    EXPECT_LT(camera->Owner().LocalRotation().Angles().x, rest - 1);
    const auto heroFromBottom = [&] {
        return camera->WorldToScreen(Hero()->Position()).y / Device::ScreenSize().y;
    };
    boss->Owner().SetPosition(home + Vec3{0, 0, 50});
    Wait(2);
    CameraManager::getInstance()->ViewChange(25, 0.4f);  // as when he strikes down the last hero
    // The view is sampled every 0.1 seconds, because the hero could slip out at the bottom during
    // the change and be back by its end.
    for (int i = 0; i < 15; i++) {
        Wait(0.1f);
        EXPECT_GT(heroFromBottom(), 0.15f);
    }
    CameraManager::getInstance()->ViewRest();
    boss->Owner().SetPosition(home + Vec3{0, 0, 6});
    Wait(2);
    EXPECT_NEAR(camera->Owner().LocalRotation().Angles().x, rest, 0.1f);
}

TEST_F(BattleCamera, AFinisherLeavesNoEffectBehindWhetherItEndsOrIsCutShort) {
    Begin({5003});
    Dummy(0, 8);
    const Ref<Camera> camera = CameraManager::getInstance()->MainCamera;
    const float view = camera->fieldOfView;
    for (bool cutShort : {true, false}) {
        Hero()->SetFsmAct();
        Hero()->Enter<PlayerIdle>();
        Cast(4);
        // Slowed time marks the part of the finisher in which the camera is changed. Hurting the
        // hero there cuts it off with every change still in force.
        ASSERT_TRUE(PlayUntil([] { return Time::Scale() < 1; }, 1));
        EXPECT_EQ(camera->clear, ClearKind::Color);
        EXPECT_LT(camera->fieldOfView, view);
        if (cutShort) Hero()->Enter<PlayerHurt>();
        FinishCast();
        Wait(0.5f);
        EXPECT_EQ(Time::Scale(), 1);
        // All bits set means that the camera draws every layer again.
        EXPECT_EQ(camera->layers, ~0);
        EXPECT_EQ(camera->fieldOfView, view);
    }
}

TEST_F(BattleCamera, EqualHitsOfOneMomentAreOneNumber) {
    Begin({5001});
    Wait(1);
    const Ref<Enemy> enemy = Dummy(0, 8);
    const auto shown = [] {
        // A multiset, because two separate numbers may show the same text, as the last check
        // expects.
        std::multiset<std::string> numbers;
        for (const Ref<DamageNum>& number : World::FindAll<DamageNum>())
            if (number->NumText) numbers.insert(number->NumText->Text());
        return numbers;
    };
    // Hits and criticals add up apart, and only with equal amounts. Three hits of 40 make 120. The
    // criticals are 40, 41 and 41: the first stays alone and the other two make 82.
    for (int hit = 0; hit < 3; hit++) {
        enemy->showDamageNum(40, NumberKind::Hit);
        enemy->showDamageNum(hit ? 41 : 40, NumberKind::Critical);
        Wait(0.05f);
    }
    EXPECT_EQ(shown(), (std::multiset<std::string>{"120", "40", "82"}));
    Wait(0.15f);
    // The pause was too long for this hit to join the 120, so it gets a number of its own. With
    // the critical from before, two numbers now read 40.
    enemy->showDamageNum(40, NumberKind::Hit);
    EXPECT_EQ(shown().count("40"), 2u);
}

TEST_F(BattleCamera, ANumberFollowsItsHeadOnlyWhileTheBattleRuns) {
    Begin({5001});
    Wait(1);
    const Ref<Enemy> enemy = Dummy(0, 8);
    enemy->showDamageNum(42, NumberKind::Hit);
    const Ref<DamageNum> number = World::FindFirst<DamageNum>();
    Frames();
    const float x = number->Owner().Position().x;
    GameManager::Instance->gamestate = GameState::Pause;
    // Moving the enemy during the pause separates the two cases: the number must stay exactly
    // where it is now, and catch up once the battle runs.
    enemy->Owner().SetPosition(home + Vec3{10, 0, 8});
    Frames(2);
    EXPECT_EQ(number->Owner().Position().x, x);
    GameManager::Instance->gamestate = GameState::GameRun;
    Frames(2);
    EXPECT_GT(number->Owner().Position().x, x + 100);
    Wait(1);
    EXPECT_FALSE(number->Owner().IsOn());
}
