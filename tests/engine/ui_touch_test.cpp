/*
 * Plays touches, mouse, keys and pad against a simulated screen and checks who gets them, in which
 * order, and when a press is refused. Input is set first and takes effect when World::Frame or
 * World::Frames runs; listeners note what reached them, and Heard() returns and empties those
 * notes. ScreenDriver acts like a player who looks first and gives a reason when something can't
 * be pressed, while Finger touches a bare point. The later tests are about time: how long a page
 * must have stood before a tap or a key counts on it, and when a choice for good may be taken.
 */
#include "ui_screen.h"

// Adds a recorder for single touches and a finger that moves frame by frame to the plain screen.
struct TouchTest : ScreenTest {
    /// Notes every touch that the object gets.
    Ref<EventTrigger> Listen(const Ref<Object>& o, bool drags = false) {
        Ref<EventTrigger> trigger = o->GetOrAdd<EventTrigger>();
        std::string name = o->Name();
        // Makes one listener per kind of touch. The name is copied, since the listener lives on
        // after Listen has returned.
        auto note = [this, name](const char* what) {
            return [this, name, what](const Touch&) { heard.push_back(name + " " + what); };
        };
        trigger->onPress.Add(note("press"));
        trigger->onRelease.Add(note("release"));
        trigger->onClick.Add(note("click"));
        trigger->onDrop.Add(note("drop"));
        if (drags) {
            trigger->onDragStart.Add(note("start"));
            trigger->onDragEnd.Add(note("end"));
        }
        return trigger;
    }
    void Finger(int finger, Vec2 at, bool held) {
        // One call is one step of a touch: the new state, then a frame that acts on it. Pressing
        // and letting go thus takes two calls and 0.04 seconds.
        Input::SetPointer(finger, at, held);
        World::Frame(0.02f);
    }
};

TEST_F(TouchTest, TheTopmostThingTakesTheTouchCoversIncluded) {
    PutButton("Start");
    EXPECT_EQ(ScreenDriver::Press("Start"), "");
    // Put later than the button, so it lies above it and covers the whole screen.
    Ref<Object> mask = Put("Mask", {}, {1280, 720});
    EXPECT_EQ(ScreenDriver::Press("Start"), "Start is covered by Mask");
    mask->Get<Image>()->SetAlpha(0);
    EXPECT_EQ(ScreenDriver::Press("Start"), "Start is covered by Mask") << "a clear cover is a cover";

    // Each entry takes the cover away when called with true and puts it back with false. The loop
    // checks both directions, so no entry can influence the next. GetOrAdd is used because the
    // second call meets the component that the first has added.
    struct {
        const char* why;
        std::function<void(bool)> let;
    } ways[] = {
        {"decoration", [&](bool on) { mask->Get<Image>()->takesTouch = !on; }},
        {"hidden", [&](bool on) { mask->SetOn(!on); }},
        {"switched off", [&](bool on) { mask->Get<Image>()->SetEnabled(!on); }},
        {"below", [&](bool on) { on ? mask->SendBehind() : mask->BringOnTop(); }},
        {"faded group", [&](bool on) { mask->GetOrAdd<FadeGroup>()->takesTouch = !on; }},
        {"canvas", [&](bool on) { mask->GetOrAdd<Canvas>()->takesTouch = !on; }},
        {"order", [&](bool on) { mask->GetOrAdd<Canvas>()->order = on ? -1 : 0; }},
        {"moved away", [&](bool on) { mask->SetLocalPosition({on ? 1000.f : 0.f, 0, 0}); }},
    };
    for (auto& way : ways) {
        way.let(true);
        EXPECT_EQ(ScreenDriver::WhyNot(*root->Find("Start")), "") << way.why;
        way.let(false);
        EXPECT_EQ(ScreenDriver::WhyNot(*root->Find("Start")), "Start is covered by Mask") << way.why;
    }
    // One press for the one that was allowed. The refused ones and the WhyNot questions have
    // pressed nothing.
    EXPECT_EQ(Heard(), Names{"Start"});
}

TEST_F(TouchTest, WhatCantBePressedSaysWhy) {
    Ref<Button> button = PutButton("Buy");
    Ref<FadeGroup> group = root->Add<FadeGroup>();
    button->interactable = false;
    EXPECT_EQ(ScreenDriver::Press("Buy"), "Buy can't be pressed now");
    // Click() from code obeys the same rules as a finger: it does nothing while the button is
    // blocked, nor further down while it is hidden.
    button->Click();
    button->interactable = true;
    // The button itself is free again; being blocked comes from a group above it.
    group->interactable = false;
    EXPECT_EQ(ScreenDriver::Press("Buy"), "Buy can't be pressed now");
    group->interactable = true;
    button->Owner().SetOn(false);
    EXPECT_EQ(ScreenDriver::Press("Buy"), "Buy is hidden");
    button->Click();
    button->Owner().SetOn(true);
    button->Owner().SetLocalPosition({2000, 0, 0});
    EXPECT_EQ(ScreenDriver::Press("Buy"), "Buy is outside of the screen");
    EXPECT_EQ(ScreenDriver::Press("Sell"), "there is no Sell");
    EXPECT_EQ(Heard(), Names{});
}

TEST_F(TouchTest, TheDriverFindsByNamePathAndText) {
    Ref<Object> shop = Put("Shop", {-300, 0}, {300, 300}), bag = Put("Bag", {300, 0}, {300, 300});
    PutButton("Close", {}, {100, 50}, shop);
    Ref<Button> close = PutButton("Close", {}, {100, 50}, bag);
    // The tags split the word, but the driver searches for the text as it is seen, so "Fortgehen"
    // finds the button below the label.
    Text("Label", "<color=red>Fort</color>gehen", &close->Owner());
    EXPECT_EQ(ScreenDriver::Find("Close"), &close->Owner()) << "the last one lies on top";
    EXPECT_EQ(ScreenDriver::Find("Shop/Close"), shop->Find("Close"));
    bag->SetOn(false);
    EXPECT_EQ(ScreenDriver::Find("Close"), shop->Find("Close")) << "the other one is hidden";
    bag->SetOn(true);
    EXPECT_EQ(ScreenDriver::Press("Fortgehen"), "");
    EXPECT_EQ(Heard(), Names{"Close"});
    // Listed from the top down, with the path from the root and the visible text where there is
    // one.
    EXPECT_EQ(ScreenDriver::Pressable(), (Names{"Screen/Bag/Close \"Fortgehen\"", "Screen/Shop/Close"}));
}

TEST_F(TouchTest, AClickNeedsPressAndReleaseOnTheSameThing) {
    Ref<Object> a = Put("A", {-200, 0}), b = Put("B", {200, 0});
    Listen(a), Listen(b);
    Vec2 onA = ScreenPointOf(*a), onB = ScreenPointOf(*b);
    Finger(0, onA, true);
    // The release goes to A, where the touch began, not to B, where it ended. As the two differ,
    // neither gets a click.
    Finger(0, onB, false);
    EXPECT_EQ(Heard(), (Names{"A press", "A release"}));
    Finger(0, onA, true);
    // A reaches 50 pixels to either side, so 30 is still on it.
    Finger(0, onA + Vec2{30, 0}, false);
    EXPECT_EQ(Heard(), (Names{"A press", "A release", "A click"}))
        << "nobody takes the drag, so it stays a click";
    // Two fingers, each its own touch.
    Finger(0, onA, true);
    Finger(1, onB, true);
    Finger(0, onA, false);
    Finger(1, onB, false);
    EXPECT_EQ(Heard(), (Names{"A press", "B press", "A release", "A click", "B release", "B click"}));
    // A cover that appears meanwhile takes the release.
    Finger(0, onA, true);
    // At the release the topmost thing is no longer A, so A hears the release but no click.
    Put("Cover", {}, {1280, 720});
    Finger(0, onA, false);
    EXPECT_EQ(Heard(), (Names{"A press", "A release"}));
}

TEST_F(TouchTest, ATapWithinOneFrameCounts) {
    PutButton("Quick");
    // Both changes come before a single frame. If just the latest state counted, the finger would
    // be up and the tap lost.
    Input::SetPointer(0, {640, 360}, true);
    Input::SetPointer(0, {640, 360}, false);
    World::Frame(0.02f);
    EXPECT_EQ(Heard(), Names{"Quick"});
}

TEST_F(TouchTest, DragAndDrop) {
    Ref<Object> card = Put("Card", {-300, 0}), slot = Put("Slot", {300, 0});
    Ref<EventTrigger> trigger = Listen(card, true);
    Vec2 moved;
    // The steps must add up to the full way, from -300 to 300, however many frames the drag takes.
    trigger->onDrag.Add([&](const Touch& t) { moved += t.delta; });
    Ref<Object> dropped;
    Listen(slot)->onDrop.Add([&](const Touch& t) { dropped = t.pressed; });
    EXPECT_EQ(ScreenDriver::Drag("Card", "Slot"), "");
    // The slot hears the drop before the card hears the end of its drag, so a handler of the end
    // can already rely on what the drop has done.
    EXPECT_EQ(Heard(), (Names{"Card press", "Card start", "Card release", "Slot drop", "Card end"}));
    EXPECT_EQ(dropped, card);
    EXPECT_NEAR(moved.x, 600, 0.01f);
}

TEST_F(TouchTest, HandlersMayHideAndDestroyWhatIsTouched) {
    Ref<Object> a = Put("A");
    // Hidden by its own press handler, A gets neither release nor click.
    Listen(a)->onPress.Add([&](const Touch&) { a->SetOn(false); });
    Finger(0, {640, 360}, true);
    Finger(0, {640, 360}, false);
    EXPECT_EQ(Heard(), Names{"A press"});
    a->SetOn(true);
    // Also removes the listener that notes presses, which is why just the release is heard below.
    a->Get<EventTrigger>()->onPress.RemoveAll();
    // A is destroyed in the middle of its own event. The noting listener was added earlier and has
    // run by then; no click follows, and the Ref turns empty.
    a->Get<EventTrigger>()->onRelease.Add([&](const Touch&) { a->DestroyNow(); });
    Finger(0, {640, 360}, true);
    Finger(0, {640, 360}, false);
    EXPECT_EQ(Heard(), Names{"A release"});
    EXPECT_FALSE(a);
}

TEST_F(TouchTest, ARestingMouseShowsAHintUntilItLeavesOrTheThingGoes) {
    Ref<Object> a = Put("A");
    Listen(a)->hint = true;
    const auto mouse = [](Vec2 at, bool held = false) {
        // The last argument marks the pointer as a mouse, which can point at something without
        // holding it.
        Input::SetPointer(0, at, held, true);
        World::Frame(0.02f);
    };
    const Vec2 on{640, 360}, off{100, 100};
    mouse(on);
    mouse(off);
    World::Frames(30);
    EXPECT_EQ(Heard(), Names{}) << "it only passed by";
    mouse(on);
    World::Frames(30);
    EXPECT_EQ(Heard(), Names{"A press"});
    mouse(off);
    EXPECT_EQ(Heard(), Names{"A release"});

    // Stops the game's time while the hint is waited for, so the wait has to run on another clock.
    // Setting the hold to nullptr lets time go on.
    Time::Hold still = Time::Stop();
    mouse(on);
    World::Frames(30);
    still = nullptr;
    EXPECT_EQ(Heard(), Names{"A press"}) << "a paused game is read, too";
    a->SetOn(false);
    World::Frames(2);
    EXPECT_EQ(Heard(), Names{"A release"}) << "no hint stays of what is gone";
    a->SetOn(true);
    mouse(off);

    mouse(on);
    // The click comes before the mouse has rested long enough for a hint. Resting on afterwards
    // must not bring one either, or a second "A press" would stand in the list.
    mouse(on, true);
    mouse(on);
    World::Frames(30);
    mouse(off);
    EXPECT_EQ(Heard(), (Names{"A press", "A release", "A click"})) << "a click is heard once";
    Finger(0, on, false);
    World::Frames(30);
    EXPECT_EQ(Heard(), Names{}) << "a finger has to hold";
}

TEST_F(TouchTest, TheFocusExplainsWhatAMouseWouldPointAt) {
    Ref<Object> a = Put("A", {-200, 0}), b = Put("B", {200, 0});
    Listen(a)->hint = Listen(b)->hint = true;
    const auto key = [](const char* name) {
        // Held and then let go for 30 frames each, long enough for a hint to appear.
        Input::SetKey(name, true);
        World::Frames(30);
        Input::SetKey(name, false);
        World::Frames(30);
    };
    Input::SetPointer(0, {440, 360}, false, true);
    World::Frames(30);
    EXPECT_EQ(Heard(), Names{"A press"});
    // The first arrow places the focus on A, where the mouse already is. The mouse's hint ends and
    // the focus brings its own, so A hears both; the next arrow moves the hint to B.
    key("Right");
    EXPECT_EQ(Heard(), (Names{"A release", "A press"})) << "the focus, in place of the mouse";
    key("Right");
    EXPECT_EQ(Heard(), (Names{"A release", "B press"}));
    key("Return");
    EXPECT_EQ(Heard(), (Names{"B press", "B click"})) << "it stays in sight";
    // 840 is B's middle, 640 + 200. The first "B release" ends the hint of the focus, then the tap
    // follows with press, release and click. No hint returns afterwards.
    Finger(0, {840, 360}, true);
    Finger(0, {840, 360}, false);
    EXPECT_EQ(Heard(), (Names{"B release", "B press", "B release", "B click"}));
    World::Frames(30);
    EXPECT_EQ(Heard(), Names{});
}

TEST_F(TouchTest, ArrowKeysMoveAFocusAndEnterPresses) {
    PutButton("Left", {-200, 100});
    PutButton("Right", {200, 100});
    Ref<Button> off = PutButton("Off", {0, 0});
    off->interactable = false;
    PutButton("Below", {-200, -100});
    PutButton("Under", {200, -100});
    Put("Cover", {200, -100}, {150, 150});
    std::string path;
    // The first arrow just places the focus, on Left. From Right, Down passes over Under, which is
    // covered, and takes Below. Left finds nothing further to the left and stays.
    for (const char* key : {"Down", "Right", "Down", "Left", "Up"}) {
        ScreenDriver::PressKey(key);
        path += KeyFocus() ? KeyFocus()->Name() + " " : "none ";
    }
    EXPECT_EQ(path, "Left Right Below Below Left ");
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"Left"});
    ScreenDriver::Press("Right");
    EXPECT_FALSE(KeyFocus()) << "a finger needs no focus";
    SetKeyFocusOn(false);
    ScreenDriver::PressKey("Down");
    EXPECT_FALSE(KeyFocus());
    // The switch belongs to the engine and not to this fixture, so it is put back.
    SetKeyFocusOn(true);
}

TEST_F(TouchTest, ArrowsStayInARowThoughSomethingBelowIsNearer) {
    PutButton("Less", {-140, 40}, {50, 50});
    PutButton("More", {140, 40}, {50, 50});
    PutButton("Cancel", {-120, -46}, {190, 50});
    PutButton("OK", {120, -46}, {190, 50});
    std::string path;
    // From Less, Cancel is the nearer one: 20 to the right and 86 down, against 280 to More. Right
    // must still go to More, since it stands in the same row. Down then reaches OK, and Left its
    // neighbour Cancel.
    for (const char* key : {"Down", "Right", "Down", "Left", "Up"}) {
        ScreenDriver::PressKey(key);
        path += KeyFocus() ? KeyFocus()->Name() + " " : "none ";
    }
    EXPECT_EQ(path, "Less More OK Cancel Less ");
}

TEST_F(TouchTest, WhatStandsAboveAWideButtonIsNotBesideIt) {
    PutButton("Wide", {200, -200}, {240, 80});
    PutButton("Team", {20, -200}, {60, 60});
    PutButton("Corner", {280, 100}, {60, 60});
    std::string path;
    // Corner's middle is 80 pixels right of Wide's, but Wide reaches to 320 and Corner ends at
    // 310. It therefore counts as above and not beside: the second Right stays on Wide, and Up
    // goes to Corner.
    for (const char* key : {"Down", "Right", "Right", "Left", "Right", "Up"}) {
        ScreenDriver::PressKey(key);
        path += KeyFocus() ? KeyFocus()->Name() + " " : "none ";
    }
    EXPECT_EQ(path, "Team Wide Wide Team Wide Corner ");
}

TEST_F(TouchTest, KeysCarryAThingToTheNextControlAndTapWhereTheHandIs) {
    Ref<EventTrigger> card = Put("Card", {0, -200})->Add<EventTrigger>(),
                      place = Put("Place", {0, 200})->Add<EventTrigger>();
    card->Owner().Add<MainAction>();
    PutButton("Between", {0, 0});
    int drags = 0, drops = 0, taps = 0;
    card->onDragStart.Add([&](auto&) { drags++; });
    place->onDrop.Add([&](auto&) { drops++; });
    // Holding Space takes up the card, an arrow carries it, and letting go drops it. Between is
    // nearer than Place, yet a single Up brings the card to Place, which takes drops.
    Input::SetKey("Space", true);
    World::Frames(3);
    ScreenDriver::PressKey("Up");
    EXPECT_EQ(drops, 0);
    Input::SetKey("Space", false);
    World::Frames(2);
    EXPECT_EQ(drags, 1);
    EXPECT_EQ(drops, 1);

    place->onClick.Add([&](auto&) { taps++; });
    Input::SetKey("W", true);
    // W moves the hand upwards. Place is 50 high with its middle 200 above the screen's, so these
    // frames must bring the hand between 175 and 225 pixels up. Return then taps where the hand
    // is.
    World::Frames(24);  // from the middle of the screen
    Input::SetKey("W", false);
    ScreenDriver::PressKey("Return");
    World::Frames(2);
    EXPECT_EQ(taps, 1);
}

TEST_F(TouchTest, EnterAnswersWhatWaitsForATapAnywhereButArrowsPassItBy) {
    PutButton("Talk", {})->Owner().GetBox()->SetSize({1280, 720});
    PutButton("Skip", {500, -300});
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"Talk"});
    // Talk fills the screen and has just answered Enter, but the arrows skip it and choose the
    // small button.
    ScreenDriver::PressKey("Down");
    EXPECT_EQ(KeyFocus()->Name(), "Skip");

    HideFocus();
    PutButton("Go", {0, -300})->Owner().Add<MainAction>();
    World::Frames(30);
    // D moves the hand a little, so Space taps where it now stands, which is Talk. Enter goes to
    // the main action instead.
    Input::SetKey("D", true);
    World::Frames(2);
    Input::SetKey("D", false);
    ScreenDriver::PressKey("Space");
    World::Frames(2);
    EXPECT_EQ(Heard(), Names{"Talk"});
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"Go"}) << "no ring is seen round what fills the screen, so Enter isn't its";
}

TEST_F(TouchTest, AKeyBelongsToWhatWasOnTheScreenWhenItWentDown) {
    PutButton("Old")->Owner().Add<MainAction>();
    World::Frames(30);
    Input::SetKey("Return", true);
    World::Frames(1);
    EXPECT_EQ(Heard(), Names{"Old"});

    Ref<Object> offer = Put("Offer", {}, {1280, 720});
    PutButton("Buy", {}, {100, 50}, offer)->Owner().Add<MainAction>();
    // Return has been down since before the offer came. While it rests there, neither Space nor
    // the pad button may press Buy, however long the offer has been in sight.
    Input::SetKey("Space", true);  // while the first key still rests on it
    World::Frames(60);
    Input::SetKey("Space", false);
    Input::SetKey("PadA", true);
    World::Frames(1);
    EXPECT_EQ(Heard(), Names{}) << "a key from before is still down";
    // With both old keys up the block ends. Space goes down and stays down, and still Buy is heard
    // exactly once.
    Input::SetKey("PadA", false);
    Input::SetKey("Return", false);
    World::Frames(1);
    Input::SetKey("Space", true);  // ends a name that is typed
    World::Frames(1);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"Buy"}) << "no key from before is down";
    Input::SetKey("Space", false);

    // Hiding and showing makes the offer count as new again.
    offer->SetOn(false);
    offer->SetOn(true);
    // Real time passes without a frame, and then both key changes fall into one. The second that
    // went by must not count as time in which the offer was seen.
    World::PassRealTime(1);  // a slow frame: the key went down and up while it came
    for (bool held : {true, false}) Input::SetKey("Return", held);
    World::Frames(1);
    EXPECT_EQ(Heard(), Names{});

    offer->SetOn(false);
    offer->SetOn(true);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{}) << "a moment after it came";
    EXPECT_EQ(ScreenDriver::Press("Buy"), "");
    EXPECT_EQ(Heard(), Names{"Buy"}) << "a finger sees where it presses";
}

TEST_F(TouchTest, TheLastBlowsOfAFightPressNothingOnThePageThatCoversIt) {
    // What a player in the heat of a fight may do at once: a tap on the middle and the keys that
    // stand for the main and the cancel action.
    const auto strike = [&] {
        Finger(0, {640, 360}, true);
        Finger(0, {640, 360}, false);
        for (const char* key : {"Return", "Space", "PadA", "Escape"}) ScreenDriver::PressKey(key);
    };
    Ref<Button> again = PutButton("Again");
    again->Owner().Add<MainAction>();
    PutButton("Leave", {0, -200})->Owner().Add<CancelAction>();
    World::Frames(60);
    // Marks the page as just arrived; from here on presses are held back. The two seconds after it
    // pass without a frame and so don't shorten the wait.
    NoteArrival(*root);
    World::PassRealTime(2);  // the page took long to build
    strike();
    EXPECT_EQ(Heard(), Names{});
    EXPECT_EQ(ScreenDriver::WhyNot(again->Owner()), "Again has only just come up");
    // Pressed while the page is new and released 60 frames later, when it no longer is. The start
    // of the touch decides, so nothing is pressed.
    Finger(0, {640, 360}, true);
    World::Frames(60);
    Finger(0, {640, 360}, false);
    EXPECT_EQ(Heard(), Names{}) << "a blow that is held until then";
    World::Frames(30);
    Finger(0, {640, 360}, true);
    Finger(0, {640, 360}, false);
    EXPECT_EQ(Heard(), Names{"Again"});

    NoteArrival(*root);
    const auto tapEvery = [&](float seconds, int times) {
        for (int tap = 0; tap < times; tap++) {
            // A pause followed by a tap of two frames. At 0.35 a round takes about 0.4 seconds, so
            // five taps end at about two seconds after the arrival and the sixth comes later.
            World::Frames(ToInt(seconds / 0.02f), 0.02f);
            Finger(0, {640, 360}, true);
            Finger(0, {640, 360}, false);
        }
    };
    tapEvery(0.35f, 5);
    EXPECT_EQ(Heard(), Names{}) << "a thumb that goes on tapping hasn't let go";
    tapEvery(0.35f, 1);
    EXPECT_EQ(Heard(), Names{"Again"}) << "who still taps after two seconds means the page";
    again->Owner().Get<MainAction>()->forGood = true;
    NoteArrival(*root);
    // For a choice for good, tapping on doesn't help: nine rounds of about 0.44 seconds make
    // nearly four seconds without a press. A longer pause of 0.55 is what counts as having let go.
    tapEvery(0.4f, 9);
    EXPECT_EQ(Heard(), Names{}) << "but for what can't be undone";
    tapEvery(0.55f, 1);
    EXPECT_EQ(Heard(), Names{"Again"});
    World::Frames(60);
    ScreenDriver::PressKey("J");
    NoteArrival(*root);
    for (const char* key :
         {"Left", "Space", "Up", "Space", "Right", "Space", "Down", "Space", "Left", "Space"}) {
        World::Frames(15, 0.02f);
        ScreenDriver::PressKey(key);
    }
    EXPECT_EQ(Heard(), Names{}) << "nor for the keys that steer a hero and strike";
    World::Frames(60);
    const auto strikeAt = [&](std::initializer_list<float> places) {
        for (float x : places) {
            Finger(0, {x, 360}, true);
            Finger(0, {x, 360}, false);
            // Each list starts with 200, so the page arrives right after the first strike, in the
            // middle of the fight.
            if (x == 200) NoteArrival(*root);
            World::Frames(15, 0.02f);
        }
    };
    // Again covers 590 to 690, so 640 hits it and the other places miss. Strikes that keep
    // wandering off don't press it, although several land on it; in the next list four in a row
    // stay there, and one counts.
    strikeAt({200, 640, 900, 640, 1100, 300, 640, 640});
    EXPECT_EQ(Heard(), Names{}) << "nor for a mouse that strikes here and there";
    World::Frames(60);
    strikeAt({200, 640, 640, 640, 640});
    EXPECT_EQ(Heard(), Names{"Again"}) << "but for one that stays on it";
    World::Frames(60);
    again->Owner().Get<MainAction>()->forGood = false;

    Ref<Object> question = Put("Question");
    NoteArrival(*question);
    // The question lies over Again and swallows the first tap as new. Once it is hidden the second
    // tap counts at once, since the page below wasn't the one that arrived.
    tapEvery(0.1f, 1);
    question->SetOn(false);
    tapEvery(0.1f, 1);
    EXPECT_EQ(Heard(), Names{"Again"}) << "the fight goes on";

    Ref<Object> box = Put("Box", {500, 300});
    NoteArrival(*box);
    tapEvery(0.1f, 1);
    EXPECT_EQ(Heard(), Names{"Again"}) << "a box at the edge leaves it free";
    // Lies over Again but isn't part of the box. As the arrival is noted after it was put there,
    // it counts as new along with the box.
    Ref<Object> cover = &PutButton("Cover")->Owner();
    NoteArrival(*box);
    tapEvery(0.1f, 1);
    EXPECT_EQ(Heard(), Names{}) << "what has come with the box is new, too";
    cover->SetOn(false);
    World::Frames(60);
    // This tap is the one "Again" in the list. The four after the page's arrival are all held
    // back: the later arrival of the small box must not replace the page's and set it free.
    tapEvery(0.1f, 1);
    NoteArrival(*root);
    tapEvery(0.4f, 2);
    NoteArrival(*box);
    tapEvery(0.4f, 2);
    EXPECT_EQ(Heard(), Names{"Again"}) << "a box beside a page that has just come gives it no press";
    World::Frames(60);

    NoteArrival(*root);
    // The driver gets through right after an arrival, unlike the bare finger taps above.
    EXPECT_EQ(ScreenDriver::Press("Again"), "");
    EXPECT_EQ(Heard(), Names{"Again"}) << "who looks first presses it";

    // Here the arrival is noted from within a press. The player has asked for that page, so it
    // isn't held back.
    again->onClick.Add([&] { NoteArrival(*root); });
    Finger(0, {640, 360}, true);
    Finger(0, {640, 360}, false);
    EXPECT_FALSE(IsPageNew()) << "a page that a press has opened takes the next one";
}

TEST_F(TouchTest, ADoubleClickPressesNothingThatItsFirstClickHasBroughtToLight) {
    const Vec2 middle{640, 360};
    // Two clicks, the first in the middle and the second where the test wants it, with a pause
    // after each.
    const auto clicks = [&](Vec2 second, float apart) {
        for (Vec2 at : {middle, second}) {
            Finger(0, at, true);
            Finger(0, at, false);
            World::Frames(ToInt(apart / 0.02f), 0.02f);
        }
        return Heard();
    };
    // Below, Create and Yes lie on top of one another in the middle, so what a click there hits
    // depends on which of them are shown.
    PutButton("Below");
    Ref<Button> create = PutButton("Create");
    PutButton("Elsewhere", {300, 0});
    Ref<Object> question = &PutButton("Yes")->Owner();
    question->SetOn(false);
    World::Frames(60);
    EXPECT_EQ(clicks(middle, 0.3f), (Names{"Create", "Create"})) << "what stays there takes both";

    create->onClick.Add([&] { question->SetOn(true); });
    // The first click shows Yes exactly where the second one lands. That one is swallowed 0.3
    // seconds later; after 0.6 it would count, as the check further down shows.
    EXPECT_EQ(clicks(middle, 0.3f), Names{"Create"});
    EXPECT_EQ(clicks(middle, 0.3f), (Names{"Yes", "Yes"}));
    question->SetOn(false);
    World::Frames(60);
    EXPECT_EQ(clicks(middle, 0.6f), (Names{"Create", "Yes"})) << "who has seen it answers it";
    question->SetOn(false);
    World::Frames(60);
    // Elsewhere was in sight all along, so a quick second click on it counts even after 0.2
    // seconds.
    EXPECT_EQ(clicks({940, 360}, 0.2f), (Names{"Create", "Elsewhere"}));

    // Closing and opening again within the press makes it a new question, although it is the same
    // object in the same place. The second click must not answer it.
    question->Get<Button>()->onClick.Add([&] {
        question->SetOn(false);
        question->SetOn(true);
    });
    World::Frames(60);
    EXPECT_EQ(clicks(middle, 0.3f), Names{"Yes"}) << "a second question with the same answer";

    question->SetOn(false);
    // Create now hides itself. The listener from before still shows the question first, and the
    // one added next hides it again, so after the click Below lies bare.
    create->onClick.Add([&] { create->Owner().SetOn(false); });
    create->onClick.Add([&] { question->SetOn(false); });
    World::Frames(60);
    EXPECT_EQ(clicks(middle, 0.3f), Names{"Create"}) << "what it has closed lay over the other";
    EXPECT_EQ(clicks(middle, 0.3f), (Names{"Below", "Below"}));

    Ref<Button> home = PutButton("Home"), back = PutButton("Back");
    // leadsBack lifts the rule: Back uncovers Home, and the quick second click counts there.
    home->leadsBack = back->leadsBack = true;
    back->onClick.Add([&] { back->Owner().SetOn(false); });
    World::Frames(60);
    EXPECT_EQ(clicks(middle, 0.3f), (Names{"Back", "Home"})) << "who goes back twice quickly";
}

TEST_F(TouchTest, ATalkIsHeardOnceItHasBeenThereForAMoment) {
    Ref<Object> talk = &PutButton("Talk", {}, {1280, 720})->Owner();
    talk->SetOn(false);
    PutButton("Open", {500, -300})->onClick.Add([&] { talk->SetOn(true); });
    // Open was made later and would lie above the talk, which has to cover it once it is shown.
    talk->BringOnTop();
    const auto tap = [&](Vec2 at, int times) {
        for (int i = 0; i < times; i++) {
            Finger(0, at, true);
            Finger(0, at, false);
            World::Frames(10, 0.02f);
        }
        return Heard();
    };
    const Vec2 open{1140, 60}, elsewhere{200, 500};
    // A round takes 0.24 seconds. The second tap is still part of the double click that opened the
    // talk; the third, a round later, already counts, though the player hasn't paused.
    EXPECT_EQ(tap(open, 2), Names{"Open"}) << "a double click has opened it, and no more";
    EXPECT_EQ(tap(open, 3), (Names{"Talk", "Talk", "Talk"})) << "who taps through it without a rest is heard";
    EXPECT_EQ(tap(elsewhere, 1), Names{"Talk"});
}

TEST_F(TouchTest, AKeyThatSteeredAHeroMovesNoHandUntilItIsLetGo) {
    // Tells whether the keys move the hand, by comparing the pointer before and after 60 frames.
    const auto isMoved = [] {
        const Vec2 before = Input::Pointer();
        World::Frames(60);
        return !(Input::Pointer() == before);
    };
    SetKeyFocusOn(false);
    // The key goes down while the keys steer something else. When they are given back to the
    // screen it is still held, and must do nothing until it has been let go.
    Input::SetKey("D", true);
    World::Frames(2);
    SetKeyFocusOn(true);
    EXPECT_FALSE(isMoved());
    Input::SetKey("D", false);
    // A frame with the key up is needed, or the screen wouldn't see that it was released.
    World::Frames(1);
    Input::SetKey("D", true);
    EXPECT_TRUE(isMoved());
    Input::SetKey("D", false);
}

TEST_F(TouchTest, KeysBeginWithWhatTheMainActionLacks) {
    Ref<MainAction> feed = PutButton("Feed", {0, -300})->Owner().Add<MainAction>();
    // Marked as lacking something. As long as there is nothing to choose, Enter presses it all the
    // same.
    feed->idle = true;
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"Feed"}) << "without anything to choose it says itself what is missing";
    HideFocus();
    // With a choice on the page the first Enter moves the focus there and presses nothing; the
    // second presses it. When feed is no longer idle, Enter goes straight to it again.
    PutButton("More", {0, 100})->Owner().Add<MainAction>()->kind = "choice";
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{});
    EXPECT_EQ(KeyFocus()->Name(), "More");
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"More"});
    HideFocus();
    feed->idle = false;
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"Feed"});
}

TEST_F(TouchTest, AChoiceForGoodHasNoKeyUntilThePlayerHasChosen) {
    Ref<Object> panel = Put("Panel", {}, {1280, 720});
    PutButton("Hero", {0, 100}, {100, 50}, panel);
    // Can't be undone, so Enter doesn't press it before the player has chosen something on the
    // page, and the first arrow goes to Hero instead.
    PutButton("Choose", {0, -100}, {100, 50}, panel)->Owner().Add<MainAction>()->forGood = true;
    PutButton("Offer", {200, -100}, {100, 50}, panel)->Owner().Add<MainAction>()->kind = "good";
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{});
    ScreenDriver::PressKey("Down");
    EXPECT_EQ(KeyFocus()->Name(), "Hero") << "the focus doesn't start there";
    ScreenDriver::Press("Hero");
    // After the choice two Enters in a row still press nothing, so that a hasty double press can't
    // decide. The one that comes 30 frames later does.
    ScreenDriver::PressKey("Return");
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"Hero"}) << "Enter goes there first, however often it is pressed at once";
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"Choose"});
    panel->SetOn(false);
    // The frame in between lets the page be seen as gone, which makes it forget the choice.
    World::Frames(1);
    panel->SetOn(true);
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{}) << "each showing asks anew";

    PutButton("Next", {200, 100}, {100, 50}, panel);
    ScreenDriver::PressKey("Down");
    // Space presses Hero, and that is a choice again. Enter nevertheless repeats Hero instead of
    // going over to Choose, because the focus rests there.
    ScreenDriver::PressKey("Space");
    World::Frames(2);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), (Names{"Hero", "Hero"})) << "Enter stays on what Space has pressed";
    ScreenDriver::PressKey("Right");
    EXPECT_EQ(KeyFocus()->Name(), "Next")
        << "arrows go on from what was tapped, not from the choice for good";
}

TEST_F(TouchTest, WhatIsChosenAsThePageOpensNeedsOnlyASecondEnter) {
    Ref<MainAction> explore = PutButton("Explore")->Owner().Add<MainAction>();
    // The choice is already made when the page opens, so the first Enter just goes to the button
    // and a later one presses it.
    explore->forGood = explore->chosen = true;
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{}) << "the first one shows where it goes";
    World::Frames(30);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), Names{"Explore"});
}

TEST_F(TouchTest, ATabIsNoChoiceForWhatItBringsToLight) {
    // The button for good appears through this press. Since it was hidden at that moment, the
    // press can't have been a choice for it, and two unhurried Enters leave it alone.
    PutButton("Tab")->onClick.Add([this] { root->Find("Replace all")->SetOn(true); });
    Ref<Button> replace = PutButton("Replace all", {0, -100});
    replace->Owner().Add<MainAction>()->forGood = true;
    replace->Owner().SetOn(false);
    ScreenDriver::Press("Tab");
    for (int enter = 0; enter < 2; enter++) {
        World::Frames(30);
        ScreenDriver::PressKey("Return");
    }
    EXPECT_EQ(Heard(), Names{"Tab"});
}

/// Three parts of 2, 3 and 4 seconds.
struct Stars : Component {
    List<std::string> seen;
    void OnFirstFrame() override { StartRoutine(Play()); }
    // Notes a word when a part is over, so the length of seen tells how far the ceremony has come.
    // End closes what Begin has opened.
    Routine Play() {
        Ceremony::Begin(Owner());
        co_await Seconds(2);
        seen.push_back("stars");
        Ceremony::NextPart(Owner());
        co_await Seconds(3);
        seen.push_back("chest");
        Ceremony::NextPart(Owner());
        co_await Seconds(4);
        seen.push_back("goods");
        Ceremony::End(Owner());
    }
};
FIELDS(Stars, Component) {}

TEST_F(TouchTest, APressLeadsToTheEndOfACeremonysPartAndTheNextToItsEnd) {
    const auto tap = [&] {
        // Hits the bare panel at the lower left, far from Leave, which stands at 1140, 660.
        Finger(0, {100, 100}, true);
        Finger(0, {100, 100}, false);
    };
    Ref<Object> panel = Put("Win", {}, {1280, 720});
    PutButton("Leave", {500, 300}, {100, 50}, panel);
    Ref<Stars> stars = panel->Add<Stars>();
    World::Frames(30);
    EXPECT_EQ(ScreenDriver::Press("Leave"), "");
    EXPECT_EQ(Heard(), Names{"Leave"}) << "a button's press is the button's";
    EXPECT_EQ(stars->seen, List<std::string>{});

    const double before = Time::RealNow();
    Time::Hold still = Time::Stop();
    // While time stands still the tap has no visible effect. It isn't lost, though: two frames
    // after the hold is gone the first part has ended, long before its 2 seconds are up.
    tap();
    EXPECT_EQ(stars->seen, List<std::string>{}) << "a talk holds the time";
    still = nullptr;
    World::Frame(0.02f);
    World::Frame(0.02f);
    EXPECT_EQ(stars->seen, List<std::string>{"stars"});
    World::Frames(30);
    EXPECT_EQ(stars->seen, List<std::string>{"stars"}) << "the next part has its time";
    // A second press runs through to the end. Parts of 3 and 4 seconds are over within 8 frames,
    // while less than one real second has passed since before the first tap.
    ScreenDriver::PressKey("Return");
    World::Frames(8);
    EXPECT_EQ(stars->seen, (List<std::string>{"stars", "chest", "goods"}));
    EXPECT_LT(Time::RealNow() - before, 1) << "only the game's time runs ahead";
    EXPECT_FALSE(Ceremony::IsRunning());
}

TEST_F(TouchTest, ACeremonyThatLetsPressesPassEndsAndCostsNoPress) {
    Ref<Object> note = Object::Make("Note", root.Get());
    Ref<Stars> stars = note->Add<Stars>();
    PutButton("Fight");
    // Stars begins its ceremony in its first frame. These frames let that happen first, so that
    // the Begin below, with the flag, is the later one.
    World::Frames(2);
    Ceremony::Begin(*note, Ceremony::LetsPressesPass);
    ScreenDriver::Press("Fight");
    EXPECT_EQ(Heard(), Names{"Fight"});
    ScreenDriver::Press("Fight");
    World::Frames(10);
    // The parts would take 2 + 3 + 4 seconds. They are over after two presses and a few frames,
    // and the first press still reached its button.
    EXPECT_EQ(stars->seen.Count(), 3);
}

// Counts how often it becomes the selected control and for how many frames it stays so.
struct Selectable : Button {
    int selected = 0, frames = 0;
    void OnSelect(const Touch&) override { selected++; }
    void OnSelectedFrame(const Touch&) override { frames++; }
};
FIELDS(Selectable, Button) {}

TEST_F(TouchTest, TheControlPressedLastIsTheSelectedOne) {
    Ref<Selectable> a = Put("A")->Add<Selectable>();
    PutButton("B", {0, 100});
    ScreenDriver::Press("A");
    ScreenDriver::Press("A");
    // Pressing what is already selected doesn't select it anew, but its frames go on counting
    // until B is pressed.
    EXPECT_EQ(a->selected, 1);
    EXPECT_GT(a->frames, 3);
    ScreenDriver::Press("B");
    int frames = a->frames;
    World::Frames(3);
    EXPECT_EQ(a->frames, frames);
}

TEST_F(TouchTest, TurnedAndScaledThingsAreHitWhereTheyAreSeen) {
    Ref<Object> bar = Put("Bar", {}, {400, 20});
    // Scaled to 200 and turned upright, the bar covers 630 to 650 across and 260 to 460 up. So 450
    // hits it, while 470 is above it and 660 beside it.
    bar->SetLocalAngles({0, 0, 90});
    bar->SetLocalScale({0.5f, 1, 1});
    EXPECT_EQ(ScreenObjectAt({640, 450}), bar);
    EXPECT_FALSE(ScreenObjectAt({640, 470}));
    EXPECT_FALSE(ScreenObjectAt({660, 360}));
    // Turned about the upright axis it shows its back and lies flat again, from 540 to 740.
    bar->SetLocalAngles({0, 180, 0});
    EXPECT_EQ(ScreenObjectAt({730, 360}), bar) << "seen from behind";
}
