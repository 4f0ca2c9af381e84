// Figures that play named states.
#include <gtest/gtest.h>

#include "engine/anim/Animator.h"
#include "engine/core/Engine.h"

using namespace engine;

// Lies outside the component because the list is still read after a figure has been destroyed; the
// fixture empties it before each test.
static std::vector<std::string> calls;

class ClipListener : public Component {
public:
    void Strike(int n) { calls.push_back("strike" + std::to_string(n)); }
    void Ended() {
        // Noted before the hook runs, as the hook may destroy the figure that this component
        // belongs to.
        calls.push_back("ended");
        if (also) also();
    }
    std::function<void()> also;
};
// Makes the two methods known under the names that the events in kStates give as their call.
FIELDS(ClipListener, Component) {
    OPERATION(Strike);
    OPERATION(Ended);
}

static std::shared_ptr<const StateSet> Read(const char* xml) {
    // The second argument finds the set that a "like" names. It looks among the assets, so a set
    // has to be added there before another can build on it.
    return ReadStateSet(xml, [](const std::string& name) { return AssetKind<StateSet>::Load(name); });
}

// Times are in seconds: the last pose and event of Attack lie at 0.5, exactly its end. Walk and
// Attack have a blend of 0, so their poses can be checked without a fade from the state before.
// Chosen takes its clip by the number in Index, counted from 0: Skill, then Long.
static const char* kStates = R"(<states name="test">
  <state name="Idle" length="2" loop="true"/>
  <state name="Walk" length="1" loop="true" blend="0">
    <pose at="0" Arm="0 0 0" Arm.move="0 0 0" Arm.size="1 1 1"/>
    <pose at="0.5" Arm="90 0 0" Arm.move="0 1 0" Arm.size="1 2 1"/>
    <event at="0.25" call="Strike" argument="1"/>
    <event at="1" call="Strike" argument="2"/>
  </state>
  <state name="Attack" length="0.5" blend="0">
    <pose at="0" Arm="0 0 0"/>
    <pose at="0.5" Arm="0 80 0"/>
    <event at="0" call="Strike" argument="0"/>
    <event at="0.5" call="Ended"/>
  </state>
  <state name="Skill" length="1"/>
  <state name="Pre" length="0.2" next="Skill"/>
  <state name="Long" length="4"/>
  <state name="Chosen" like="Skill" pick="Index" clips="Skill Long"/>
</states>)";

// Builds the figure while it is off and shows it only when its states and listener are in place.
// The arm rests at 1 2 3, away from zero, so that a pose that overwrote the rest instead of adding
// to it would be noticed.
struct Animation : testing::Test {
    Ref<Object> figure, arm;
    Ref<Animator> a;
    Animation() {
        calls.clear();
        figure = Object::MakeOff("figure");
        arm = Object::Make("Arm", Object::Make("Body", figure.Get()).Get());
        arm->SetLocalPosition({1, 2, 3});
        a = figure->Add<Animator>();
        a->states = Read(kStates);
        figure->Add<ClipListener>();
        figure->SetOn(true);
    }
    ~Animation() override { World::Clear(); }
};

TEST_F(Animation, TheReportFollowsInTheNextFrame) {
    World::Frame(0.1f);
    EXPECT_EQ(a->State(), "Idle");
    // Idle is 2 seconds long, so 0.1 seconds are 0.05 of it.
    EXPECT_NEAR(a->NormalizedTime(), 0.05f, 1e-5f);
    a->Play("Attack", 0.5f);
    EXPECT_EQ(a->State(), "Idle");
    World::Frame(0.1f);
    EXPECT_EQ(a->State(), "Attack");
    // Started at 0.5 of the state, plus 0.1 of its 0.5 seconds: 0.5 + 0.2 = 0.7.
    EXPECT_NEAR(a->NormalizedTime(), 0.7f, 1e-5f);
    a->Play("Attack");  // from its start again
    World::Frame(0.1f);
    EXPECT_NEAR(a->NormalizedTime(), 0.2f, 1e-5f);
    World::Frame(0.9f);
    EXPECT_EQ(a->State(), "Attack");
    // Attack has neither a loop nor a follow-up state, so its time isn't held at 1: 0.2 + 0.9 /
    // 0.5 = 2.
    EXPECT_NEAR(a->NormalizedTime(), 2, 1e-5f);  // runs on past the end
    // An unknown name must leave the running state in place.
    a->Play("Unheard of");
    World::Frame(0.1f);
    EXPECT_EQ(a->State(), "Attack");
}

/// An actor on an object made before its animator must see the new state in its very next frame hook as well.
class AnimatorWatcher : public Component {
public:
    Ref<Animator> animator;
    std::vector<std::string> seen;

private:
    void OnFrame() override {
        // The state is noted before Play is called, so the first entry is still Idle and the
        // second shows whether one frame was enough.
        seen.push_back(animator->State());
        if (seen.size() == 1) animator->Play("Attack");
    }
};
TEST_F(Animation, AnActorSeesItsPlayInItsNextFrame) {
    auto early = Object::Make("early");
    auto w = early->Add<AnimatorWatcher>();
    w->animator = a;
    auto late = Object::Make("late")->Add<AnimatorWatcher>();
    late->animator = a;
    World::Frames(2);
    EXPECT_EQ(w->seen, (std::vector<std::string>{"Idle", "Attack"}));
    EXPECT_EQ(late->seen, (std::vector<std::string>{"Idle", "Attack"}));
}

TEST_F(Animation, SpeedTimeScaleAndRealTime) {
    a->Play("Skill");
    a->SetSpeed(2);
    World::Frame(0.25f);
    // 0.25 seconds at double speed are half of the one second that Skill lasts.
    EXPECT_NEAR(a->NormalizedTime(), 0.5f, 1e-5f);
    a->SetSpeed(0);
    World::Frame(0.25f);
    EXPECT_NEAR(a->NormalizedTime(), 0.5f, 1e-5f);
    // Speed 0 stops the time within a state but not the change to another one, which then stands
    // at its start.
    a->Play("Attack");
    World::Frame(0.25f);
    EXPECT_EQ(a->State(), "Attack");
    EXPECT_EQ(a->NormalizedTime(), 0);
    a->SetSpeed(1);
    const Time::Hold still = Time::Stop();
    World::Frame(0.25f);
    EXPECT_EQ(a->NormalizedTime(), 0);
    // With realTime the animator moves on although the game's time stands still: 0.25 of 0.5
    // seconds is one half.
    a->realTime = true;
    World::Frame(0.25f);
    EXPECT_NEAR(a->NormalizedTime(), 0.5f, 1e-5f);
}

TEST_F(Animation, FollowUpStatesAndChosenClips) {
    a->Play("Pre");
    World::Frame(0.15f);
    EXPECT_EQ(a->State(), "Pre");
    World::Frame(0.15f);
    EXPECT_EQ(a->State(), "Skill");
    // The two frames make 0.3 seconds, 0.1 more than Pre lasts. That rest is carried into Skill
    // and not lost.
    EXPECT_NEAR(a->NormalizedTime(), 0.1f, 1e-5f);
    // Index 1 picks Long, where one second is a quarter of 4. Index 7 lies beyond the two clips
    // and must give the time of a one-second clip, as 0 does. The reported name stays Chosen
    // throughout.
    for (int i : {0, 1, 7}) {
        a->SetFloat("Index", static_cast<float>(i));
        a->Play("Chosen");
        World::Frame(1);
        EXPECT_EQ(a->State(), "Chosen");
        EXPECT_NEAR(a->NormalizedTime(), i == 1 ? 0.25f : 1, 1e-5f);
    }
}

TEST_F(Animation, ClipEventsComeExactlyOnce) {
    using Calls = std::vector<std::string>;
    a->Play("Attack");
    // One second in all, twice the length of Attack, so an event that came again after the end
    // would show.
    for (int i = 0; i < 100; i++) World::Frame(0.01f);
    EXPECT_EQ(calls, (Calls{"strike0", "ended"}));
    calls.clear();
    a->Play("Walk");
    World::Frame(0.25f);
    EXPECT_EQ(calls, (Calls{"strike1"}));
    // With the 0.25 seconds before, Walk has run for 2.75. The event at 0.25 falls due at 0.25,
    // 1.25 and 2.25, and the one at the very end of the loop at 1 and 2.
    for (int i = 0; i < 250; i++) World::Frame(0.01f);
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "strike1"), 3);
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "strike2"), 2);
    calls.clear();
    a->Play("Attack", 0.5f);  // what lies before is passed over
    World::Frame(5);          // one long frame
    EXPECT_EQ(calls, (Calls{"ended"}));
    calls.clear();
    // The operation ends the figure.
    figure->Get<ClipListener>()->also = [&] { figure->DestroyNow(); };
    a->Play("Attack");
    // Both events fall into this one frame, and the second destroys the figure while its animator
    // is still at work. The frame after it must cope with the figure being gone.
    World::Frame(1);
    EXPECT_EQ(calls, (Calls{"strike0", "ended"}));
    World::Frame(1);
}

TEST_F(Animation, WorksWhileHiddenAndStartsOverWhenShown) {
    World::Frame(0.1f);
    figure->SetOn(false);
    a->Play("Walk");
    World::Frame(0.5f);
    // While the figure is hidden, neither the state nor the time moves. The Play is kept and
    // counts from the moment the figure is shown, hence 0.5 below and not 1.
    EXPECT_EQ(a->State(), "Idle");
    figure->SetOn(true);
    World::Frame(0.5f);
    EXPECT_EQ(a->State(), "Walk");
    EXPECT_NEAR(a->NormalizedTime(), 0.5f, 1e-5f);
    a->SetEnabled(false);  // the component alone: stands still, then goes on
    World::Frame(0.5f);
    a->SetEnabled(true);
    World::Frame(0.25f);
    EXPECT_EQ(a->State(), "Walk");
    // The half second spent disabled isn't counted: 0.5 + 0.25 = 0.75. Switching the whole object
    // off and on, as below, starts over with Idle instead.
    EXPECT_NEAR(a->NormalizedTime(), 0.75f, 1e-5f);
    figure->SetOn(false);
    figure->SetOn(true);
    World::Frame(0.1f);
    EXPECT_EQ(a->State(), "Idle");
    EXPECT_NEAR(a->NormalizedTime(), 0.05f, 1e-5f);
}

TEST_F(Animation, JointsMoveFromTheirRest) {
    a->Play("Walk");
    World::Frame(0.5f);
    // The move is added to the rest: 1 2 3 and 0 1 0 give 1 3 3. Likewise 90 degrees about x turn
    // the forward axis straight down.
    EXPECT_LT(Distance(arm->LocalPosition(), {1, 3, 3}), 1e-3f);
    EXPECT_LT(Distance(arm->LocalRotation() * Vec3{0, 0, 1}, {0, -1, 0}), 1e-3f);
    EXPECT_LT(Distance(arm->LocalScale(), {1, 2, 1}), 1e-3f);
    // A copy of the moving figure stands at the same rest.
    auto copy = figure->Copy();
    auto copied = copy->Find("Body/Arm");
    World::Frame(0.5f);
    // Had the copy taken the pose of that moment for its rest, it would stand at 1 3 3. The arm of
    // the first figure is back at its rest because Walk has come round to its start.
    EXPECT_LT(Distance(copied->LocalPosition(), {1, 2, 3}), 1e-3f);
    EXPECT_LT(Distance(arm->LocalPosition(), {1, 2, 3}), 1e-3f);
    a->Play("Idle");
    World::Frame(0.5f);
    EXPECT_LT(Distance(arm->LocalScale(), {1, 1, 1}), 1e-3f);
}

TEST(StateSets, InheritStretchAndReportMistakes) {
    // Must be added first, since the sets below look for "test" by its name.
    AssetKind<StateSet>::Add(Read(kStates));
    auto set = Read(R"(<states name="quick" like="test">
        <state name="Attack" like="Attack" length="0.25"/>
        <state name="Idle" length="1"/>
    </states>)");
    EXPECT_EQ(set->states.size(), 7u);
    // Halving the length from 0.5 to 0.25 moves the inherited poses and events along with it.
    EXPECT_FLOAT_EQ(set->Find("Attack")->joints->at("Arm")[1].at, 0.25f);
    EXPECT_FLOAT_EQ(set->Find("Attack")->events[1].at, 0.25f);
    // This Idle has no "like", so it replaces the inherited state entirely and loses its loop.
    EXPECT_FALSE(set->Find("Idle")->loop);
    EXPECT_TRUE(set->Find("Walk")->loop);
    // A joint that follows another one does so in the sets that take this one over, too.
    AssetKind<StateSet>::Add(
        Read("<states name='paired' like='test'><joint name='Arm2' like='Arm'/></states>"));
    set = Read(R"(<states like="paired">
        <state name="Wave"><pose at="0" Arm="5 0 0"/></state>
        <state name="Fold"><pose at="0" Arm="5 0 0" Arm2="9 0 0"/></state>
    </states>)");
    EXPECT_FLOAT_EQ(set->Find("Walk")->joints->at("Arm2")[1].angles.x, 90);
    EXPECT_FLOAT_EQ(set->Find("Wave")->joints->at("Arm2")[0].angles.x, 5);
    // A joint's own angles win over those of the joint it follows: 9 here, where Wave, which names
    // only Arm, gives Arm2 its 5.
    EXPECT_FLOAT_EQ(set->Find("Fold")->joints->at("Arm2")[0].angles.x, 9);
    // Each text comes with a piece that the error message must contain, either the line of the
    // mistake or the name that wasn't found.
    const char* broken[][2] = {
        {"<states>\n<state name='A'>\n<pose at='0' Arm='1 2'/></state></states>", "line 3"},
        {"<states>\n<state name='A' next='B'/></states>", "\"B\""},
        {"<states>\n<state name='A' length='x'/></states>", "line 2"},
        {"<states>\n<state></states>", "line 2"},
        {"<states like='nothing'/>", "nothing"},
    };
    for (auto& [xml, part] : broken) {
        try {
            Read(xml);
            // Reached only if Read accepted the broken text.
            ADD_FAILURE() << xml;
        } catch (const std::exception& e) {
            EXPECT_NE(std::string(e.what()).find(part), std::string::npos) << e.what();
        }
    }
}
