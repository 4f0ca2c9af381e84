// Mistakes of game code, and hooks that meddle with what is just being switched or destroyed.
#include "engine/content/Assets.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Focus.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/ScreenFaults.h"
#include "engine/ui_screen.h"
#include "support/GameTest.h"

// Lends each hook to a function that a test sets from outside, so the test can act in the middle
// of a switch, a frame or a destruction.
class Meddler : public Component {
public:
    std::function<void()> created, shown, first, frame, late, hidden, destroyed;
    int value = 7;
    // Reads value through this after the wait. If the routine went on after its component was
    // gone, it would touch a dead object, so it has to end with it.
    Routine Later(int* out) {
        co_await Seconds(0.1f);
        *out = value;
    }

private:
    void OnCreated() override {
        if (created) created();
    }
    void OnShown() override {
        if (shown) shown();
    }
    void OnFirstFrame() override {
        if (first) first();
    }
    void OnFrame() override {
        if (frame) frame();
    }
    void OnLateFrame() override {
        if (late) late();
    }
    void OnHidden() override {
        if (hidden) hidden();
    }
    void OnDestroyed() override {
        if (destroyed) destroyed();
    }
};
FIELDS(Meddler, Component) {}

// Runs the call as the frame hook of a new object. That object stays in the world, so the hook can
// run again in later frames until the world is cleared.
static void InAHook(std::function<void()> call) {
    Object::Make("o")->Add<Meddler>()->frame = call;
    World::Frame(0.02f);
}

TEST(Mistakes, EndTheirCallOnly) {
    static int zero = 0;
    const std::function<int()> mistakes[] = {
        [] { return Ref<Meddler>()->value; },
        [] { return ToInt(Shared<Vec2>()->x); },
        [] { return List<int>{1, 2}[2 + zero]; },
        [] { return List<int>{1, 2}[zero - 1]; },
        [] { return List<int>().back(); },
        [] { return Array<int, 2>{1, 2}[2 + zero]; },
        [] { return Divide(100, zero); },
        [] { return Remainder(100, zero); },
        [] { return ToInt(Object::Make("x")->GetBox()->Size().x); },
    };
    int before = Log::Failures();
    for (auto& mistake : mistakes) {
        bool wentOn = false;
        // The assignment is reached only if the mistake returns. Then the added 1 makes even a
        // result of 0 count as true; a call that was cut short leaves wentOn false.
        InAHook([&] { wentOn = mistake() + 1; });
        EXPECT_FALSE(wentOn);
        EXPECT_EQ(Log::Failures(), ++before);
        // The hook refers to wentOn, which ends with this round, so its object must be gone before
        // the next frame runs.
        World::Clear();
    }
    // The true quotient, 2147483648, is one more than an int32 can hold; the result stays at the
    // lowest number instead of trapping.
    EXPECT_EQ(Divide(INT32_MIN, zero - 1), INT32_MIN);
    // Rounded towards zero: -3.5 becomes -3, which leaves a remainder of -7 - 2 * -3 = -1.
    EXPECT_EQ(Divide(-7, 2), -3);
    EXPECT_EQ(Remainder(-7, 2), -1);
}

TEST(Callbacks, MayReplaceThemselvesAndOutliveTheirObject) {
    std::string heard;
    Callback<> callback;
    callback();
    // The lambda clears the callback that holds it and then still reads its captured text. That
    // works only if the running function is kept alive until it returns.
    callback = [&, text = std::string(40, 'x')] {
        callback = nullptr;
        heard = text;
    };
    callback();
    EXPECT_EQ(heard.size(), 40u);

    Ref<Object> object = Object::Make("o");
    int sum = 0;
    Callback<int> weak = Weak(object.Get(), [&](int n) { sum += n; });
    weak(1);
    object->DestroyNow();
    weak(10);
    EXPECT_EQ(sum, 1);
}

TEST(Meddling, ARoutineOnAnotherHostEndsWithItsOwnObject) {
    auto host = Object::Make("host")->Add<Meddler>(), panel = Object::Make("panel")->Add<Meddler>();
    int out = 0;
    // The host runs the routine, but its body belongs to panel. Destroying panel before the 0.1
    // seconds are over must end it, or out would become 7.
    RoutineHandle routine = host->StartRoutine(panel->Later(&out));
    panel->Owner().DestroyNow();
    World::Frames(20);
    EXPECT_EQ(out, 0);
    EXPECT_FALSE(IsRunning(routine));
}

TEST(Meddling, RemovingInsideRemoveEndsOnce) {
    auto p = Object::Make("o")->Add<Meddler>();
    int ends = 0;
    // Remove leads to this hook, which calls Remove again on the same component. The inner call
    // must not bring about a second end.
    p->hidden = [p] { p->Remove(); };
    p->destroyed = [&] { ends++; };
    p->Remove();
    World::Frame(0.02f);
    EXPECT_EQ(ends, 1);
}

TEST(Meddling, ADyingObjectCantGoBackToItsPool) {
    auto pool = Object::Make("pool"), bullet = Object::Make("bullet");
    bullet->Add<Collider>();
    bullet->Add<Meddler>()->hidden = [=] { bullet->SetParent(pool.Get()); };
    bullet->DestroyNow();
    World::Frames(5, 0.02f);
    EXPECT_EQ(pool->ChildCount(), 0);
}

TEST(Meddling, WhatAFrameHookSpawnsStartsWithItsFirstFrame) {
    std::string story;
    bool made = false;
    InAHook([&] {
        if (std::exchange(made, true)) return;
        auto p = Object::Make("bullet")->Add<Meddler>();
        p->first = [&] { story += "first "; };
        p->frame = [&] { story += "frame "; };
        p->late = [&] { story += "late "; };
    });
    World::Frame(0.02f);
    // Two frames have run, but each word stands there once: the bullet took no part in the frame
    // that made it, and first comes before frame and late.
    EXPECT_EQ(story, "first frame late ");
}

TEST(Meddling, RemovingWhenCreatedSkipsNobody) {
    auto o = Object::MakeOff("o");
    auto a = o->Add<Meddler>(), b = o->Add<Meddler>();
    // created runs within SetOn, while the components are being gone through. If a leaves them
    // there, b must still get its turn.
    a->created = [a] { a->Remove(); };
    o->SetOn(true);
    EXPECT_TRUE(b->IsOn());
}

TEST(Meddling, ADyingChildCantGoBackToItsPool) {
    auto pool = Object::Make("pool"), enemy = Object::Make("enemy"),
         effect = Object::Make("effect", enemy.Get());
    int frames = 0;
    auto p = effect->Add<Meddler>();
    // The effect dies as a child of the enemy, not by a call of its own, and asks for a new parent
    // in its last hook.
    p->destroyed = [=] { effect->SetParent(pool.Get()); };
    p->frame = [&] { frames++; };
    enemy->DestroyNow();
    World::Frames(5, 0.02f);
    EXPECT_EQ(frames, 0);
    EXPECT_EQ(pool->ChildCount(), 0);
}

TEST(Meddling, AChildMayDestroyItsParent) {
    auto parent = Object::Make("p"), child = Object::Make("c", parent.Get());
    int count = 0;
    child->Add<Meddler>()->destroyed = [&] {
        count++;
        // The end of the parent would destroy the child again while it is still ending; a count of
        // 1 shows that this second round is cut.
        if (parent) parent->DestroyNow();
    };
    child->DestroyNow();
    EXPECT_EQ(count, 1);
}

TEST(Meddling, DeadListenersGo) {
    Event<> daily;
    for (int i = 0; i < 2000; i++) {
        auto o = Object::Make("panel");
        daily.Add(o.Get(), [] {});
        o->DestroyNow();
        // Each round leaves one listener whose owner is dead. If calling the event didn't drop
        // them, 2000 would pile up.
        daily();
    }
    EXPECT_LE(daily.Count(), 1);
}

// Listed with FIELDS below, unlike UnlistedSlot, which has the same content. That difference
// decides whether a copy can follow the reference inside.
struct IconSlot {
    Ref<Object> icon;
};
struct UnlistedSlot {
    Ref<Object> icon;
};
class IconHolder : public Component {
public:
    Dictionary<int, Ref<Object>> byId;
    Shared<IconSlot> slot;
    List<Ref<Object>> stars;
    List<IconSlot> slots;
    List<UnlistedSlot> unlisted;
};
FIELDS(IconSlot) { FIELD_OPTIONAL(icon); }
FIELDS(IconHolder, Component) {
    FIELD(byId);
    FIELD(slot);
    FIELD_OPTIONAL(stars);
    FIELD(slots);
    FIELD(unlisted);
}

struct Pitfalls : GameTest {
    void Put(const std::string& name, const std::string& text) {
        Files::MakeFolder(data + "/c/parts");
        Files::MakeFolder(data + "/c/panels");
        Files::Write(data + "/c/" + name, text);
    }
};

TEST_F(Pitfalls, ACopyIsDeepOrAnError) {
    auto o = Object::MakeOff("o"), child = Object::Make("c", o.Get());
    auto h = o->Add<IconHolder>();
    h->byId[1] = child;
    h->slot = MakeShared<IconSlot>(IconSlot{child});
    auto copy = o->Copy();
    // If the copy's references still named the original's child, a change made through the copy
    // would reach the wrong object.
    EXPECT_TRUE(copy->Get<IconHolder>()->byId[1] == copy->Child(0));
    EXPECT_TRUE(copy->Get<IconHolder>()->slot->icon == copy->Child(0));
    EXPECT_EQ(Errors(), "");
    // With this list empty the first copy met no element without a field list. One entry is enough
    // for the error.
    h->unlisted.push_back({child});
    o->Copy();
    EXPECT_EQ(Errors(), "UnlistedSlot can't be copied: it has no field list");
}

TEST_F(Pitfalls, AUseReplacesAPartsLists) {
    Put("parts/x.xml",
        R"(<parts><part name="myrow"><object><IconHolder stars="A"><slots icon="A"/></IconHolder><object name="A"/><children/></object></part></parts>)");
    Put("panels/X.xml",
        R"(<panel name="X"><myrow><IconHolder stars="B, C, D"><slots/><slots icon="C"/></IconHolder><object name="B"/><object name="C"/><object name="D"/></myrow></panel>)");
    Assets::AddFolder(data + "/c");
    // The use names B, C and D as stars and gives two slots, the first without an icon. Its lists
    // take the place of the part's: nothing is appended, and the blank slot doesn't inherit A.
    auto holder = Show("X")->GetBelow<IconHolder>();
    EXPECT_EQ(holder->stars[0]->Name(), "B");
    EXPECT_FALSE(holder->slots[0].icon);
    EXPECT_EQ(holder->slots[1].icon->Name(), "C");
}

TEST_F(Pitfalls, TwoPartsOfOneNameAreAnError) {
    Put("parts/x.xml", R"(<parts><part name="label"><object/></part></parts>)");
    Put("panels/X.xml", R"(<panel name="X"/>)");
    Assets::AddFolder(data + "/c");
    Show("X");
    // The folder brings only one part of this name, so it clashes with a label that was there
    // before.
    EXPECT_TRUE(Logged("there is a part <label> already")) << Errors();
}

TEST_F(Pitfalls, APanelChoosesItsTabWhenShown) {
    Put("panels/X.xml",
        R"(<panel name="X"><Meddler/><tabs><tab name="A" chosen="true"/><tab name="B"/></tabs></panel>)");
    Assets::AddFolder(data + "/c");
    auto o = Assets::Template("X")->Copy();
    auto a = o->Find("tabs/A")->Get<Toggle>(), b = o->Find("tabs/B")->Get<Toggle>();
    // The panel's text chooses A, and this hook chooses B while the panel is being shown. The hook
    // has to win, and A has to go off.
    o->Get<Meddler>()->shown = [=] { b->SetOn(true); };
    o->SetOn(true);
    Frames(2);
    EXPECT_TRUE(b->isOn);
    EXPECT_FALSE(a->isOn);
}

TEST_F(Pitfalls, APictureFindsItsOwnFaults) {
    Put("panels/X.xml", R"(<panel name="X">
        <label name="Fits" text="Short"/><label name="Long" text="Far too many words for this" size="90 30"/>
        <object name="Inside"><Button/></object><object name="Outside" at="620 0"><Button/></object>
        <object name="Plate" at="900 0" tag="roams"><Button/></object></panel>)");
    Assets::AddFolder(data + "/c");
    Show("X");
    Assets::GetSprite("no-such-picture");
    auto faults = FindScreenFaults();
    // Plate lies further out than Outside but isn't in the list, because of its tag roams. The
    // size is asserted first, as the lines below index the list.
    ASSERT_EQ(faults.size(), 3u) << Join(faults, "\n");
    EXPECT_TRUE(faults[0].starts_with("AloneScreen/X/Long: "));
    EXPECT_EQ(faults[1], "AloneScreen/X/Outside leaves the screen");
    EXPECT_EQ(faults[2], "there is no picture \"no-such-picture\"");
}

TEST_F(Pitfalls, ALostSaveIsTakenFromItsCopyAndWhatCantBeReadIsKept) {
    const std::string file = data + "/preferences.xml";
    Preferences::SetInt("gold", 5);
    Preferences::Flush();
    // A blank text deletes the file; the others are a well-formed file of another kind and one
    // that breaks off. The deletion comes first, as a .damaged file from another round could still
    // lie there and spoil its comparison. Each round must also leave the copy whole for the next.
    for (const char* instead : {"", "<html><body/></html>", "<prefer"}) {
        *instead ? Files::Write(file, instead) : Files::Delete(file);
        ClearLog();
        Preferences::Open(file);
        EXPECT_EQ(Preferences::GetInt("gold"), 5) << instead;
        EXPECT_EQ(errors.size(), 1u) << Errors();
        std::string kept;
        Files::Read(file + ".damaged", kept);
        EXPECT_EQ(kept, instead);
    }
}

TEST_F(Pitfalls, UnusedPicturesAreUnloaded) {
    TexturePtr held = Assets::GetTexture("LoadingBG0");
    // Nothing here keeps this texture, while held keeps the other one; a weak pointer tells
    // whether it is gone without holding it.
    std::weak_ptr<const Texture> dropped = Assets::GetTexture("LoadingBG1");
    Assets::UnloadUnused();
    EXPECT_TRUE(dropped.expired());
    EXPECT_EQ(Assets::GetTexture("LoadingBG0"), held);
}

/// Its head can be read: what is wrong is found out only when it is drawn.
TEST_F(Pitfalls, APictureThatBreaksOffIsDrawnAsNone) {
    Picture whole{64, 64, std::vector<uint8_t>(64 * 64 * 4)};
    // Varied bytes pack badly and keep the file long, so half of it ends within the pixels and not
    // in the head.
    for (size_t i = 0; i < whole.pixels.size(); i++) whole.pixels[i] = static_cast<uint8_t>(i * i / 7);
    const std::string file = data + "/c/pictures/Broken.png";
    Files::MakeFolder(data + "/c/pictures");
    ASSERT_TRUE(WritePicture(file, whole));
    std::string bytes;
    Files::Read(file, bytes);
    Files::Write(file, bytes.substr(0, bytes.size() / 2));
    Assets::AddFolder(data + "/c");
    ClearLog();
    const SpritePtr sprite = Assets::GetSprite("Broken");
    ASSERT_TRUE(sprite);
    for (int frame = 0; frame < 3; frame++) EXPECT_TRUE(sprite->texture->Pixels().Empty());
    EXPECT_EQ(errors.size(), 2u) << "told once, with its file: " << Errors();
}

TEST(Placement, BelowAFlattenedParentStaysANumber) {
    auto button = Object::Make("button"), child = Object::Make("child", button.Get());
    button->SetLocalScale({2, 2, 0});
    child->SetPosition({4, 6, 0});
    // Undoing the parent's scale gives 4 / 2 = 2 and 6 / 2 = 3, but 0 / 0 for z, which would be no
    // number; it has to come out as 0.
    EXPECT_EQ(child->LocalPosition(), (Vec3{2, 3, 0}));
}

TEST_F(ScreenTest, AListGrowsFromItsLastCell) {
    auto view = Put("view", {}, {200, 500}), content = Put("content", {}, {200, 0}, view),
         cell = Put("cell", {}, {200, 50});
    auto scroll = view->Add<ScrollView>();
    scroll->content = content;
    auto list = content->Add<RecyclingList>();
    list->view = scroll;
    list->cell = cell;
    // Binding the last of two cells raises the count to 8 while the list is still busy with them.
    // The check of Count keeps this from happening twice.
    list->bind = [=](Object&, int i) {
        if (i == 1 && list->Count() == 2) list->SetCount(8);
    };
    list->SetCount(2);
    World::Frames(3);
    EXPECT_NEAR(list->CellOf(6)->LocalPosition().y - list->CellOf(7)->LocalPosition().y, 50, 0.01f);
}

TEST(Meddling, AWalkerGoesBackAfterAKnockBack) {
    auto o = Object::Make("enemy");
    auto w = o->Add<Walker>();
    w->SetDestination({3, 0, 0});
    World::Frames(120);
    // Moves it away from the place it had reached. The destination set below is the old one, and
    // it must not be taken for done.
    o->SetPosition({-3, 0, 0});
    for (int i = 0; i < 300; i++) {
        w->SetDestination({3, 0, 0});
        World::Frames(1);
    }
    EXPECT_NEAR(o->Position().x, 3, 0.1f);
}

TEST_F(ScreenTest, TheTapThatStartsThePhysicsIsOneClick) {
    auto b = PutButton("b");
    b->onClick.Add([] { Object::Make("model")->Add<Collider>(); });
    World::Frames(2);
    Input::SetPointer(0, {640, 360}, true);
    Input::SetPointer(0, {640, 360}, false);
    World::Frames(2);
    EXPECT_EQ(Heard(), Names{"b"});
}

TEST_F(ScreenTest, OneEnterPressesAControlThatIsMarkedTwice) {
    auto yes = PutButton("yes");
    yes->Owner().Add<MainAction>();
    yes->Owner().Add<MainAction>();
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"yes"});
}

TEST_F(ScreenTest, EnterPressesTheMainActionAndEscapeTheCancellingOne) {
    auto yes = PutButton("yes", {200, 0}), no = PutButton("no", {-200, 0});
    yes->Owner().Add<MainAction>();
    no->Owner().Add<CancelAction>();
    bool gameSawEscape = false;
    Object::Make("game")->Add<Meddler>()->frame = [&] { gameSawEscape |= Input::KeyPressed("Escape"); };
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    ScreenDriver::PressKey("Escape");
    EXPECT_EQ(Heard(), (Names{"yes", "no"}));
    // The cancelling button has taken the key, so the game must not see it. Once that button is
    // off, the same key gets through.
    EXPECT_FALSE(gameSawEscape);
    no->Owner().SetOn(false);
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(gameSawEscape);

    // It comes at the end of a show: Escape leads there, and not out of what lies below.
    gameSawEscape = false;
    Ceremony::Begin(*no->Owner().Parent());
    World::Frames(30);
    const float before = Time::Now();
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(gameSawEscape);
    EXPECT_GT(Time::Now() - before, 1) << "time runs ahead to the end";
    no->Owner().SetOn(true);
    Ceremony::End(*no->Owner().Parent());
    for (bool counts : {false, true}) {
        // The first press follows right after the show and is swallowed; the second comes 30
        // frames later and clicks.
        ScreenDriver::PressKey("Escape");
        EXPECT_EQ(Heard().size(), counts ? 1u : 0u) << "a second press was meant for the show, too";
        World::Frames(30);
    }
}

TEST_F(ScreenTest, AKeyThatNothingOnTheScreenTakesIsLeftToTheGame) {
    int seen = 0;
    Object::Make("game")->Add<Meddler>()->frame = [&] { seen += Input::AnyPressed(); };
    // The sum counts frames, so 5 means that each key was seen in one frame, neither lost nor
    // repeated.
    for (const char* key : {"Left", "Space", "Return", "Escape", "J"}) ScreenDriver::PressKey(key);
    EXPECT_EQ(seen, 5);
}
