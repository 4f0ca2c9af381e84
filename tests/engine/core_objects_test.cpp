// What objects and components promise to the game.
#include <gtest/gtest.h>

#include "engine/core/Engine.h"

using namespace engine;

// Checks the object lifecycle, the field lists behind copies and text, look-ups, placement and
// scene loading. Components that record their hooks append "name.hook" lines to one shared list,
// and the tests take that list away after a step and compare it with the exact expected order.
// That list outlives a single test, so lines left by setup or cleanup have to be taken before the
// next comparison. The world is global as well: frames are advanced by hand, and hooks run either
// inside the call that changes an object or inside a frame.
static std::vector<std::string> story;
static void Say(const std::string& what) { story.push_back(what); }
// Hands over the lines and leaves an empty list, so a comparison covers just what happened since
// the previous call.
static std::vector<std::string> Told() { return std::exchange(story, {}); }
using Story = std::vector<std::string>;

class Teller : public Component {
public:
    // Optional extra step run from inside the hook, which lets a test change the tree while the
    // engine is still walking it.
    std::function<void(const std::string&)> also;
    void Tell(const char* hook) {
        // The line is recorded before `also` runs, so hooks set off by `also` appear after the
        // hook that caused them.
        Say(Owner().Name() + "." + hook);
        if (also) also(hook);
    }
    void Marked() { Tell("marked"); }

private:
    void OnCreated() override { Tell("created"); }
    void OnShown() override { Tell("shown"); }
    void OnFirstFrame() override { Tell("first"); }
    void OnFrame() override { Tell("frame"); }
    void OnHidden() override { Tell("hidden"); }
    void OnDestroyed() override { Tell("destroyed"); }
    void OnAppQuit() override { Tell("quit"); }
};
// Listing the operation makes it callable by its name, which the event bound to "Marked" in the
// copy test relies on.
FIELDS(Teller, Component) { OPERATION(Marked); }

TEST(Objects, HooksRunInOrderAndOnlyOnEffectiveChange) {
    auto parent = Object::MakeOff("parent");
    // The child's own switch is on, but its parent is off, so it does not count as on yet.
    auto child = Object::Make("child", parent.Get());
    parent->Add<Teller>();
    child->Add<Teller>();
    EXPECT_EQ(Told(), Story());  // created waits for the first showing
    parent->SetOn(true);
    EXPECT_EQ(Told(), (Story{"parent.created", "parent.shown", "child.created", "child.shown"}));
    // Switching on what is already on adds no line; the next story starts directly with the
    // first-frame hooks.
    parent->SetOn(true);
    World::Frame(0.01f);
    EXPECT_EQ(Told(), (Story{"parent.first", "child.first", "parent.frame", "child.frame"}));
    child->SetOn(false);
    EXPECT_EQ(Told(), (Story{"child.hidden"}));
    parent->SetOn(false);
    // The child's own switch changes here, but under an off parent its effective state stays off,
    // so no hook runs.
    child->SetOn(true);
    EXPECT_EQ(Told(), (Story{"parent.hidden"}));
    EXPECT_FALSE(child->IsOn());
    parent->SetOn(true);
    // A frame of zero length still calls the frame hooks, and being shown again repeats neither
    // "created" nor "first".
    World::Frame(0);
    EXPECT_EQ(Told(), (Story{"parent.shown", "child.shown", "parent.frame", "child.frame"}));
    parent->DestroyNow();
    // The whole tree is hidden before anything in it is destroyed, parent before child in both
    // rounds.
    EXPECT_EQ(Told(), (Story{"parent.hidden", "child.hidden", "parent.destroyed", "child.destroyed"}));
    EXPECT_FALSE(child);
}

TEST(Objects, AHookThatSwitchesSomethingOff) {
    auto parent = Object::MakeOff("parent");
    auto child = Object::Make("child", parent.Get());
    child->Add<Teller>();
    parent->Add<Teller>()->also = [&](const std::string& hook) {
        if (hook == "shown") {
            EXPECT_TRUE(child->IsOn());  // the whole tree counts as on before the first hook
            // The child goes off before its own turn, so it gets neither "created" nor "shown",
            // nor a "hidden" for a showing that did not happen.
            child->SetOn(false);
        }
        if (hook == "frame") {
            // The hidden hook runs inside this call, so "parent.hidden" is recorded before "goes
            // on".
            parent->SetOn(false);
            Say("goes on");
        }
    };
    parent->SetOn(true);
    EXPECT_EQ(Told(), (Story{"parent.created", "parent.shown"}));
    World::Frame(0.01f);
    EXPECT_EQ(Told(), (Story{"parent.first", "parent.frame", "parent.hidden", "goes on"}));
}

class Finder : public Component {
public:
    static int made;
    // Returns the existing component or makes one on a new object. It depends on the look-up
    // finding a component whose OnCreated is still running.
    static Finder* Instance() {
        if (auto found = World::FindFirst<Finder>()) return found.Get();
        return Object::Make("finder")->Add<Finder>().Get();
    }

private:
    void OnCreated() override {
        made++;
        // If the component were not findable yet, this call would make another Finder, whose
        // OnCreated would do the same without end.
        EXPECT_EQ(Instance(), this);
    }
};
int Finder::made = 0;
FIELDS(Finder, Component) {}

TEST(Objects, AHookThatSwitchesItsObjectOnAgain) {
    auto parent = Object::MakeOff("parent");
    auto child = Object::Make("child", parent.Get());
    // The captured flag must change between calls, hence `mutable`. It limits the switching on to
    // the first "hidden"; otherwise the later destruction would trigger it too.
    parent->Add<Teller>()->also = [&, again = true](const std::string& hook) mutable {
        if (hook == "hidden" && std::exchange(again, false)) parent->SetOn(true);
    };
    parent->Add<Teller>();
    child->Add<Teller>();
    parent->SetOn(true);
    World::Frame(0.01f);
    Told();
    parent->SetOn(false);
    // The first Teller asks for "on" in the middle of the hiding, yet the second Teller and the
    // child are hidden first. Only then does the showing start, so no component sees "shown"
    // before its "hidden".
    EXPECT_EQ(Told(), (Story{"parent.hidden", "parent.hidden", "child.hidden", "parent.shown", "parent.shown",
                             "child.shown"}));
    World::Frame(0.01f);
    EXPECT_EQ(Told(), (Story{"parent.frame", "parent.frame", "child.frame"}));
    parent->DestroyNow();
    // Takes the lines of the destruction away so that they do not turn up in another test's story.
    Told();
}

TEST(Objects, AComponentIsFoundWhileItIsStillBeingCreated) {
    EXPECT_NE(Finder::Instance(), nullptr);
    EXPECT_EQ(Finder::made, 1);
}

TEST(Objects, FirstFrameHooksOfAllComeBeforeAnyFrameHook) {
    auto a = Object::Make("a");
    a->Add<Teller>()->also = [](const std::string& hook) {
        // Made during the first-frame round, "late" still joins it after "b" and also gets a frame
        // hook in this same frame.
        if (hook == "first") Object::Make("late")->Add<Teller>();
        // Made during the frame round, "later" is created and shown at once but gets no first or
        // frame hook in this frame.
        if (hook == "frame") Object::Make("later")->Add<Teller>();
    };
    Object::Make("b")->Add<Teller>();
    Told();
    World::Frame(0.01f);
    EXPECT_EQ(Told(), (Story{"a.first", "late.created", "late.shown", "b.first", "late.first", "a.frame",
                             "later.created", "later.shown", "b.frame", "late.frame"}));
}

TEST(Objects, TwoWaysToDestroy) {
    auto parent = Object::Make("parent");
    auto child = Object::Make("child", parent.Get());
    auto teller = child->Add<Teller>();
    teller->also = [&](const std::string& hook) {
        if (hook == "frame") {
            // Destroy waits: inside the hook the child is still attached and its reference still
            // valid. Both are gone once the frame has ended.
            child->Destroy();
            EXPECT_EQ(parent->ChildCount(), 1);
            EXPECT_TRUE(child);
        }
    };
    World::Frame(0.01f);
    EXPECT_EQ(parent->ChildCount(), 0);
    EXPECT_FALSE(teller);
    // Using a reference to something destroyed throws instead of touching freed memory.
    EXPECT_THROW(teller->Tell("x"), NoneError);

    auto other = Object::Make("other", parent.Get());
    other->Add<Teller>()->also = [&, o = other](const std::string& hook) {
        if (hook != "frame") return;
        // DestroyNow takes effect within the call: the child count drops and the hidden and
        // destroyed hooks run before the next line. The function that is running belongs to the
        // destroyed component.
        o->DestroyNow();
        EXPECT_EQ(parent->ChildCount(), 0);
        Say("still runs");  // the memory stays until the frame is over
    };
    Told();
    World::Frame(0.01f);
    EXPECT_EQ(Told(), (Story{"other.first", "other.frame", "other.hidden", "other.destroyed", "still runs"}));
}

TEST(Objects, AnErrorEndsOnlyItsOwnCall) {
    std::vector<std::string> lines;
    Log::Listen([&](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) lines.emplace_back(text);
    });
    Object::Make("bad")->Add<Teller>()->also = [](const std::string& hook) {
        if (hook == "frame") throw std::runtime_error("no luck");
    };
    Object::Make("good")->Add<Teller>();
    World::Frame(0.01f);
    // Drops the lines of the first frame; the error it logged stays in `lines`.
    Told();
    World::Frame(0.01f);
    // "bad" threw in the frame before and is still called again, and its error does not keep
    // "good" from its turn.
    EXPECT_EQ(Told(), (Story{"bad.frame", "good.frame"}));
    // One error for each of the two frames. The check must stop the test on failure, because the
    // next line indexes the list.
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0], "Teller.OnFrame on \"bad\": no luck");
}

// ---- Fields and copies

enum class Mood { Calm, Angry = 5 };
ENUM(Mood, Calm, Angry);
// A plain struct, not a component. Its own field list lets a copy reach the object reference
// inside it.
struct Plan {
    std::string name;
    int steps = 0;
    Ref<Object> goal;
};
FIELDS(Plan) {
    FIELD(name);
    FIELD(steps);
    FIELD(goal);
}

// Has one field for each kind of value that copying and text conversion must handle, including two
// pointers that may share one Plan.
class Holder : public Component {
public:
    int number = 1;
    Mood mood = Mood::Calm;
    Vec3 place;
    Color color;
    Ref<Object> inside, outside;
    Ref<Teller> teller;
    std::shared_ptr<Plan> plan, same;
    std::vector<Plan> plans;
    std::map<std::string, int> counts;
    Event<> event;
    // Left out of the field list below on purpose, so that a look-up by this name finds nothing.
    int unlisted = 7;
};
FIELDS(Holder, Component) {
    FIELD(number);
    FIELD(mood);
    FIELD(place);
    FIELD(color);
    FIELD(inside);
    FIELD(outside);
    FIELD(teller);
    FIELD(plan);
    FIELD(same);
    FIELD(plans);
    FIELD(counts);
    FIELD(event);
}

TEST(Objects, ACopyIsDeepAndPointsIntoItself) {
    auto outside = Object::Make("outside");
    // Source and copy stay off, so setting them up and copying them runs no hooks.
    auto source = Object::MakeOff("source");
    auto child = Object::Make("child", source.Get());
    auto holder = source->Add<Holder>();
    holder->number = 42;
    holder->inside = child;
    holder->outside = outside;
    holder->teller = child->Add<Teller>();
    // Both pointers share one Plan, and the copy must keep that sharing with a single new Plan.
    holder->plan = holder->same = std::make_shared<Plan>(Plan{"win", 3, child});
    holder->plans = {{"a", 1, child}, {"b", 2, outside}};
    holder->counts["x"] = 4;
    holder->event.Bind({holder->teller, "Marked", {}});
    holder->event.Add([] { Say("code"); });
    Told();

    auto copy = source->Copy();
    EXPECT_EQ(copy->Name(), "source(Clone)");
    EXPECT_EQ(Told(), Story());
    copy->SetName("renamed");
    copy->SetOn(true);
    EXPECT_EQ(Told(), (Story{"child.created", "child.shown"}));
    auto fresh = copy->Get<Holder>();
    EXPECT_EQ(fresh->number, 42);
    // References into the copied tree are redirected to the matching object or component in the
    // copy, while those pointing outside keep their target.
    EXPECT_EQ(fresh->inside, copy->Child(0));
    EXPECT_EQ(fresh->outside, outside);
    EXPECT_EQ(fresh->teller, copy->Child(0)->Get<Teller>());
    EXPECT_NE(fresh->plan, holder->plan);
    EXPECT_EQ(fresh->plan, fresh->same);
    EXPECT_EQ(fresh->plan->goal, copy->Child(0));
    EXPECT_EQ(fresh->plans[1].name, "b");
    EXPECT_EQ(fresh->plans[0].goal, copy->Child(0));
    EXPECT_EQ(fresh->counts["x"], 4);
    EXPECT_EQ(fresh->event.Count(), 1);  // the layout's call comes along, code's does not
    fresh->event();
    EXPECT_EQ(Told(), (Story{"child.marked"}));
}

TEST(Objects, FieldsReadAndWriteTheirTexts) {
    Holder holder;
    const Type& type = Type::Of<Holder>();
    // `text` is what is read and `back` what is written afterwards. Reading is more lenient: an
    // enum may come as a number, commas and spaces both separate, and the alpha byte 80 is 128/255
    // = 0.5019608.
    struct {
        const char *field, *text, *back;
    } cases[] = {{"number", "-12", "-12"},
                 {"mood", "Angry", "Angry"},
                 {"mood", "0", "Calm"},
                 {"place", "1 2.5, -3", "1 2.5 -3"},
                 {"color", "#FF000080", "1 0 0 0.5019608"},
                 {"color", "yellow", "1 0.92 0.016 1"}};
    for (auto& c : cases) {
        const FieldInfo* f = type.Field(c.field);
        ASSERT_TRUE(f->kind->read(f->In(&holder), c.text)) << c.text;
        std::string back;
        f->kind->write(f->In(&holder), back);
        EXPECT_EQ(back, c.back);
    }
    const FieldInfo* number = type.Field("number");
    for (const char* bad : {"", "x", "1.5", "99999999999"})
        EXPECT_FALSE(number->kind->read(number->In(&holder), bad));
    // Still the value from the first case: the four rejected texts, the last too large for an int,
    // left the field untouched.
    EXPECT_EQ(holder.number, -12);
    EXPECT_EQ(type.Field("unlisted"), nullptr);
}

// ---- Look-ups and placement

class Beast : public Component {};
class Wolf : public Beast {};
// Names no base class, yet the look-ups by Beast below still find a Wolf.
FIELDS(Wolf) {}

TEST(Objects, LookUps) {
    auto a = Object::Make("a");
    auto b = Object::Make("b", a.Get());
    auto c = Object::Make("c", b.Get());
    auto wolf = c->Add<Wolf>();
    EXPECT_EQ(a->Find("b/c"), c);
    EXPECT_EQ(a->GetBelow<Beast>(), wolf);
    c->SetOn(false);
    EXPECT_FALSE(a->GetBelow<Beast>());
    EXPECT_EQ(a->GetBelow<Beast>(true), wolf);
    EXPECT_FALSE(World::FindFirst<Beast>());
    // A path finds objects that are off, unlike the look-ups by component, which skip them unless
    // told otherwise.
    EXPECT_EQ(a->Find("b/c"), c);
    auto d = Object::Make("d", c.Get());
    // Searching upwards finds the wolf although its object is off.
    EXPECT_EQ(d->GetAbove<Beast>(), wolf);
    c->SetOn(true);
    EXPECT_EQ(World::FindFirst<Beast>(), wolf);
    EXPECT_FALSE(a->Find("x"));
}

static void Near(Vec3 a, Vec3 b) { EXPECT_LT(Distance(a, b), 1e-4f) << a.x << " " << a.y << " " << a.z; }

TEST(Objects, Placement) {
    auto parent = Object::Make("parent");
    parent->SetLocalPosition({10, 0, 0});
    parent->SetLocalAngles({0, 90, 0});
    parent->SetLocalScale({2, 2, 2});
    auto child = Object::Make("child", parent.Get());
    child->SetLocalPosition({0, 0, 1});
    // The local (0, 0, 1) is doubled by the parent's scale, turned by 90 degrees onto the x axis
    // and moved by 10, which gives 12.
    Near(child->Position(), {12, 0, 0});
    Near(child->Forward(), {1, 0, 0});
    // With `true` the place in the world is kept, so the parent's scale of 2 moves into the
    // child's own. With `false`, below, the local numbers are kept instead.
    child->SetParent(nullptr, true);
    Near(child->Position(), {12, 0, 0});
    Near(child->LocalScale(), {2, 2, 2});
    child->SetParent(parent.Get(), false);
    Near(child->LocalPosition(), {12, 0, 0});
    child->SetPosition({10, 1, 0});
    // One unit above the parent in the world is half a unit locally, because the parent's scale is
    // 2.
    Near(child->LocalPosition(), {0, 0.5f, 0});
    child->SetLocalAngles({0, -450, 0});
    // Angles are returned as they were set, not wrapped into one turn.
    EXPECT_EQ(child->LocalAngles().y, -450);
    for (Vec3 angles : {Vec3{10, 20, 30}, Vec3{350, 200, 90}, Vec3{80, 0, 270}})
        Near(Quat::Euler(angles).Angles(), angles);
    Near(Quat::Look({0, 0, 5}) * Vec3{0, 0, 1}, {0, 0, 1});
    Near(Quat::Look({1, 1, 0}) * Vec3{0, 0, 1}, Normalized({1, 1, 0}));
    // Straight down is parallel to the y axis, where a cross product with "up" vanishes, so this
    // direction needs its own check.
    Near(Quat::Look({0, -1, 0}) * Vec3{0, 0, 1}, {0, -1, 0});
}

// ---- Scenes

struct TestScene : SceneSource {
    std::string name;
    int steps = 0;
    // Makes one object per call and returns the progress: 1/3, 2/3, then 1, which ends the
    // loading. "broken" throws on its second call, after one object already exists.
    float Step(Object& root) override {
        if (name == "broken" && steps == 1) throw std::runtime_error("torn");
        Object::Make(name + std::to_string(steps), &root)->Add<Teller>();
        return static_cast<float>(++steps) / 3;
    }
};

TEST(Scenes, LastingObjectsStay) {
    World::SetSceneFinder([](const std::string& name) -> std::unique_ptr<SceneSource> {
        if (name == "none") return nullptr;
        auto scene = std::make_unique<TestScene>();
        scene->name = name;
        return scene;
    });
    auto keep = Object::Make("keep");
    auto below = Object::Make("below", keep.Get());
    auto old = Object::Make("old");
    keep->SetLasting();
    auto load = World::LoadScene("one");
    // Two of the three steps are done: the old scene is still there, and the new objects have not
    // run a hook.
    World::Frames(2);
    EXPECT_FALSE(load->done);
    EXPECT_TRUE(old);
    EXPECT_EQ(Told(), Story());
    World::Frame(0);  // loading goes on at time scale 0
    EXPECT_TRUE(load->done);
    EXPECT_EQ(World::SceneName(), "one");
    EXPECT_FALSE(old);
    // Survives through its lasting parent, without being marked itself.
    EXPECT_TRUE(below);
    EXPECT_TRUE(World::FindObject("one2"));

    for (const char* bad : {"none", "broken"}) {
        auto failed = World::LoadScene(bad);
        World::Frames(5);
        // A load that fails also counts as done, and the current scene stays, whether the scene
        // was unknown or broke halfway.
        EXPECT_TRUE(failed->done && failed->failed);
        EXPECT_TRUE(World::FindObject("one0"));
    }
    World::LoadSceneNow("two");
    EXPECT_FALSE(World::FindObject("one0"));
    EXPECT_TRUE(keep);
}
