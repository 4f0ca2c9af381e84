/*
 * Drives toggles, sliders, progress bars, text fields, dropdowns and scrolling lists from code, by
 * a simulated finger and by keys, then compares what they tell and show. Listeners write into the
 * fixture's heard list, and Heard() hands it over and empties it, so a comparison covers what came
 * since the one before. The fixtures build on one another: ScrollTest puts ten rows into a view,
 * and ListTest removes them so that a RecyclingList can fill the same content. Input that is set
 * by hand takes effect in the next World::Frame, whereas calls on a control act at once.
 */
#include "ui_screen.h"

using ControlsTest = ScreenTest;

TEST_F(ControlsTest, ToggleTellsEachChangeAtOnceAlsoHiddenAndNested) {
    Ref<Toggle> toggle = PutToggle("Sound");
    toggle->SetOn(true);
    // Setting the state it already has tells nothing, so the list below holds a single "Sound on".
    toggle->SetOn(true);
    root->SetOn(false);
    // The toggle is hidden through its parent here. The event still comes now, and showing the
    // parent again adds no second one.
    toggle->SetOn(false);
    root->SetOn(true);
    EXPECT_EQ(Heard(), (Names{"Sound on", "Sound off"}));
    // A handler that refuses: the switch back is told inside the first event.
    toggle->onChange.Add([&](bool on) {
        // PutToggle's listener was added first and so hears first. SetOn(true) notes "Sound on",
        // then this handler calls SetOn(false), which notes "Sound off" and the inner "done"
        // before the outer call reaches its own "done".
        if (on) toggle->SetOn(false);
        heard.push_back("done");
    });
    toggle->SetOn(true);
    EXPECT_EQ(Heard(), (Names{"Sound on", "Sound off", "done", "done"}));
    EXPECT_FALSE(toggle->isOn);
}

TEST_F(ControlsTest, GroupSwitchesTheOldOneOffFirst) {
    Ref<ToggleGroup> group = root->Add<ToggleGroup>();
    // The toggles are 100 wide and stand 200 apart, so none covers another and the driver can
    // press each of them.
    Ref<Toggle> a = PutToggle("A", {-200, 0}, group), b = PutToggle("B", {0, 0}, group),
                c = PutToggle("C", {200, 0}, group);
    EXPECT_EQ(ScreenDriver::Press("A"), "");
    EXPECT_EQ(ScreenDriver::Press("B"), "");
    EXPECT_EQ(Heard(), (Names{"A on", "A off", "B on"}));
    EXPECT_EQ(group->Current(), b);

    // B is already on, so this press would switch it off. Without allowNone the group refuses that
    // from a finger, and no event is told; SetOn(false) from code gets through.
    ScreenDriver::Press("B");
    EXPECT_EQ(Heard(), Names{}) << "a finger can't leave the group without any";
    b->SetOn(false);
    EXPECT_EQ(Heard(), Names{"B off"}) << "code can";
    group->allowNone = true;
    b->SetOn(true);
    ScreenDriver::Press("B");
    EXPECT_EQ(Heard(), (Names{"B on", "B off"}));

    // The old one's event clears everything; the new one's own event still comes last.
    a->SetOn(true);
    // Added after A was switched on, so it first runs when C pushes A out. By then C counts as on:
    // AllOff tells the first "C off", and C's own event, which comes last, reports the state C has
    // by that time, which is off again.
    a->onChange.Add([&](bool on) {
        if (!on) group->AllOff();
    });
    // Drops the "A on" from above, so that the next comparison starts with what C causes.
    Heard();
    c->SetOn(true);
    EXPECT_EQ(Heard(), (Names{"A off", "C off", "C off"}));
}

TEST_F(ControlsTest, ToggleShowsItsMark) {
    Ref<Toggle> toggle = PutToggle("Tick");
    // The owner is off while the mark is assigned, so the toggle has to bring the mark into line
    // with its state when it is shown. Put leaves the mark switched on, hence a mark that is off
    // afterwards was hidden by the toggle.
    toggle->Owner().SetOn(false);
    Ref<Object> mark = Put("Mark", {}, {10, 10}, &toggle->Owner());
    toggle->mark = mark->Get<Image>();
    toggle->Owner().SetOn(true);
    EXPECT_FALSE(mark->IsOn());
    toggle->SetOn(true);
    EXPECT_TRUE(mark->IsOn());
}

TEST_F(ControlsTest, SliderKeepsToItsRangeAndFollowsTheFinger) {
    Ref<Object> o = Put("Volume", {}, {200, 20});
    Ref<Slider> slider = o->Add<Slider>();
    // The size of 1 x 1 doesn't matter, as the slider stretches the fill itself: further down it
    // is 100 x 20.
    slider->fill = Put("Fill", {}, {1, 1}, o)->Get<Image>();
    slider->handle = Put("Handle", {}, {20, 20}, o);
    slider->onChange.Add([&](float v) { heard.push_back(NumberText(v)); });
    slider->SetRange(0, 10);
    // 99 is cut to 10 and told; 10 is then no change and stays silent; -1 is cut to 0 and told.
    // That makes two events for three calls.
    slider->SetValue(99);
    slider->SetValue(10);
    slider->SetValue(-1);
    EXPECT_EQ(Heard(), (Names{"10", "0"}));

    slider->whole = true;
    // The slider is 200 wide, so its left end lies 100 pixels left of its middle. A press 62
    // pixels further in means 62 / 200 * 10 = 3.1, which whole rounds to 3; the drag then runs far
    // past the right end and stops at 10.
    Vec2 left = ScreenPointOf(*o) - Vec2{100, 0};
    ScreenDriver::Drag(left + Vec2{62, 0}, left + Vec2{500, 0});
    EXPECT_EQ(slider->value, 10);
    EXPECT_EQ(Heard().front(), "3") << "the press alone sets it";
    slider->SetValue(5);
    // 5 of 0 to 10 is half: the fill takes 100 of the 200 pixels at full height, and the handle
    // stands in the middle, at x = 0.
    EXPECT_EQ(slider->fill->Owner().GetBox()->Size(), (Vec2{100, 20}));
    EXPECT_EQ(slider->handle->LocalPosition().x, 0);
    // Narrowing the range pulls the value along, from 5 to the new maximum of 4.
    slider->SetRange(0, 4);
    EXPECT_EQ(slider->value, 4);
}

TEST_F(ControlsTest, ProgressBarBelowZeroIsEmpty) {
    Ref<Object> o = Put("Bar", {}, {200, 20});
    Ref<ProgressBar> bar = o->Add<ProgressBar>();
    bar->fill = Put("Fill", {}, {1, 1}, o)->Get<Image>();
    bar->fill->kind = ImageKind::Filled;
    // The first pair fixes the type for the braced ones after it. What is shown is held between 0
    // and 1, while Value() gives back the number as it was set, so -1 shows 0 and 3 shows 1
    // without either being lost.
    for (auto [value, shown] : {std::pair{-1.f, 0.f}, {0.25f, 0.25f}, {3.f, 1.f}}) {
        bar->SetValue(value);
        EXPECT_EQ(bar->fill->fillAmount, shown);
        EXPECT_EQ(bar->Value(), value);
    }
}

// A field of 200 x 40 in the middle of the screen, empty, with a label and a hint. Changes are
// noted as the bare text and the end of typing as "end " plus the text, so one list shows the
// order of both.
struct InputTest : ScreenTest {
    Ref<InputField> field;
    InputTest() {
        Ref<Object> o = Put("Name", {}, {200, 40});
        field = o->Add<InputField>();
        field->label = Text("Text", "", o)->Get<Label>();
        field->hint = "your name";
        field->onChange.Add([&](std::string t) { heard.push_back(t); });
        field->onEnd.Add([&](std::string t) { heard.push_back("end " + t); });
    }
};

TEST_F(InputTest, TakesWhatAFingerAndAKeyboardDo) {
    // The whole text arrives as one change. Left then puts the caret between "i" and the last
    // character, so Backspace takes the "i", and "u" lands in its place. The line break typed with
    // it is dropped: the text stays one line and typing goes on until Return.
    EXPECT_EQ(ScreenDriver::Type("Name", "Li龙"), "");
    EXPECT_EQ(field->Text(), "Li龙");
    ScreenDriver::PressKey("Left");
    ScreenDriver::PressKey("Backspace");
    Input::Type("u\n");
    World::Frame(0.01f);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), (Names{"Li龙", "L龙", "Lu龙", "end Lu龙"}));
    // This letter comes while nobody is typing. It has to be thrown away in that frame, or it
    // would turn up once the field is pressed again.
    Input::Type("x");
    World::Frame(0.01f);
    EXPECT_EQ(field->Text(), "Lu龙") << "typing has ended";
    ScreenDriver::Press("Name");
    World::Frame(0.01f);
    EXPECT_EQ(field->Text(), "Lu龙") << "what was typed before doesn't appear later";
}

TEST_F(InputTest, OneSlowFrameMayBringATextAndItsEnter) {
    field->Focus();
    Input::Type("Ada");
    // Text and Return reach the field in the same frame. The text must be taken first; the other
    // way round typing would end with "Ada" lost.
    Input::SetKey("Return", true);
    World::Frame(0.1f);
    Input::SetKey("Return", false);
    EXPECT_EQ(Heard(), (Names{"Ada", "end Ada"}));
    field->Focus();
    // One press would take a single letter. Three are gone after 30 frames because a held key
    // repeats, starting from the caret at the end of the text.
    Input::SetKey("Backspace", true);
    World::Frames(30);
    Input::SetKey("Backspace", false);
    EXPECT_EQ(field->Text(), "") << "held, it goes on";
}

// Down gives the field the key focus and Return starts typing; that same Return must not end it
// again. While typing, Left moves the caret instead of the focus, so Delete removes the "b". After
// the closing Return the arrows steer the focus again, and Down reaches Next.
TEST_F(InputTest, WorksByKeyboardAlone) {
    PutButton("Next", {0, -200});
    ScreenDriver::PressKey("Down");
    ScreenDriver::PressKey("Return");
    EXPECT_TRUE(field->HasFocus());
    Input::Type("ab");
    ScreenDriver::PressKey("Left");
    ScreenDriver::PressKey("Delete");
    ScreenDriver::PressKey("Return");
    ScreenDriver::PressKey("Down");
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Heard(), (Names{"ab", "a", "end a", "Next"}));
}

TEST_F(InputTest, LimitCountsUtf16UnitsAndCutsNoCharacter) {
    // The emoji takes two UTF-16 units, so "ab" and the emoji make exactly 4 and "cd" is dropped.
    // "abc" and the emoji would make 5; cutting at 4 would split the pair, so the emoji goes as a
    // whole and "abc" remains.
    field->limit = 4;
    field->Focus();
    field->Type("ab😀cd");
    EXPECT_EQ(field->Text(), "ab😀");
    field->Type("e");
    EXPECT_EQ(Heard(), Names{"ab😀"}) << "nothing fits, nothing changes";
    field->SetText("abc😀");
    EXPECT_EQ(field->Text(), "abc");
    field->SetText("abc");
    EXPECT_EQ(Heard(), Names{"abc"});
    // A listener may cut the text again, inside its own event.
    field->onChange.Add([&](std::string t) {
        // Ends by itself: "wxyz" is cut to "wx", whose own event finds two bytes and does nothing.
        // The outer SetText must not write its longer text back afterwards.
        if (t.size() > 2) field->SetText(t.substr(0, 2));
    });
    field->SetText("wxyz");
    EXPECT_EQ(field->Text(), "wx");
}

TEST_F(InputTest, ShowsHintSecretAndMarkupAsTheyAre) {
    Label& label = *field->label;
    World::Frame(0.01f);
    // An empty field shows its hint once typing has ended, not its empty text.
    field->SetText("");
    field->Focus();
    field->Leave();
    EXPECT_EQ(label.text, "your name");
    // What a player types must appear letter for letter, so the label has markup switched off and
    // shows the tag instead of obeying it.
    field->SetText("<color=red>");
    EXPECT_EQ(label.text, "<color=red>");
    EXPECT_FALSE(label.markup);
    field->secret = true;
    // One star stands for one character, not for one byte: the first character takes three bytes
    // in UTF-8, yet three characters give three stars.
    field->SetText("龙ab");
    EXPECT_EQ(label.text, "***");
    field->secret = false;
    field->digitsOnly = true;
    field->SetText("");
    // digitsOnly drops the letter and the minus sign alike and keeps the rest of the same input,
    // so "a1-2" becomes "12".
    field->Type("a1-2");
    EXPECT_EQ(field->Text(), "12");
}

TEST_F(InputTest, ALongLineIsShownFromWhereTheCaretIsInSight) {
    field->Focus();
    // 63 characters don't fit into 200 pixels. With the caret at the end the label gets the tail
    // alone, so its text is shorter than the field's.
    field->Type(std::string(60, 'w') + "end");
    EXPECT_LT(field->label->text.size(), 30u);
    EXPECT_TRUE(field->label->text.ends_with("end"));
    // 63 steps bring the caret to the very start. The label then holds the full text again: it is
    // shortened at the front, not at the back.
    for (int i = 0; i < 63; i++) ScreenDriver::PressKey("Left");
    EXPECT_EQ(field->label->text.size(), 63u);
}

TEST_F(InputTest, TypingEndsWhenSomethingElseIsTouchedOrCoversItOrItHides) {
    Put("Else", {0, 200});
    field->Focus();
    // The driver refuses to press a picture that takes no presses, so typing goes on here. The
    // drag from a point to itself does touch the screen there, and that ends it.
    EXPECT_NE(ScreenDriver::Press("Else"), "") << "a plain picture takes no press";
    Vec2 there = ScreenPointOf(*root->Find("Else"));
    ScreenDriver::Drag(there, there);
    EXPECT_FALSE(field->HasFocus());
    field->Focus();
    ScreenDriver::PressKey("PadA");
    EXPECT_FALSE(field->HasFocus());
    field->Focus();
    // The new picture lies over the middle of the field. Being covered ends typing in the next
    // frame, without any touch or key.
    Ref<Object> question = Put("Question");
    World::Frame(0.01f);
    EXPECT_FALSE(field->HasFocus()) << "keys are the question's";
    question->SetOn(false);
    field->Focus();
    field->Owner().SetOn(false);
    // One end for each of the four ways: a touch elsewhere, a pad button, a cover and hiding. The
    // text was empty throughout, so nothing follows "end ".
    EXPECT_EQ(Heard(), (Names{"end ", "end ", "end ", "end "}));
}

TEST_F(ControlsTest, DropdownOpensItsListAndTakesTheChoice) {
    Ref<Object> o = Put("Server", {0, -200}, {200, 40});
    Ref<Dropdown> dropdown = o->Add<Dropdown>();
    dropdown->caption = Text("Caption", "", o)->Get<Label>();
    dropdown->onChange.Add([&](int v) { heard.push_back("chose " + std::to_string(v)); });
    PutButton("Below", {0, -240}, {200, 40});
    Names names;
    for (int i = 0; i < 20; i++) names.push_back("Server " + std::to_string(i));
    dropdown->SetOptions(names);
    EXPECT_EQ(dropdown->caption->text, "Server 0");

    EXPECT_EQ(ScreenDriver::Press("Server"), "");
    EXPECT_TRUE(dropdown->IsOpen());
    // Twenty entries don't fit at once, so the driver has to scroll the open list before it can
    // press this one.
    EXPECT_EQ(ScreenDriver::Press("Server 17"), "") << "it lies further down the list";
    EXPECT_FALSE(dropdown->IsOpen());
    EXPECT_EQ(dropdown->caption->text, "Server 17");
    // The choice made by finger is already 17, so this tells nothing; 3 does.
    dropdown->SetValue(17);
    dropdown->SetValue(3);
    EXPECT_EQ(Heard(), (Names{"chose 17", "chose 3"}));

    ScreenDriver::Press("Server");
    EXPECT_NE(ScreenDriver::WhyNot(*root->Find("Below")), "") << "the open list covers everything";
    // A touch outside the list closes it, and the button that it covered can be pressed again.
    Vec2 corner{5, 5};
    ScreenDriver::Drag(corner, corner);
    EXPECT_FALSE(dropdown->IsOpen());
    EXPECT_EQ(ScreenDriver::Press("Below"), "");
    // The value was 3, which a list of one entry no longer has, so it falls back to 0.
    dropdown->SetOptions({"only"});
    EXPECT_EQ(dropdown->Value(), 0);
}

// A view 200 high on content 1000 high, so 800 pixels are out of sight. The content hangs from its
// top edge: its y is 100 at the top of the list and 100 + 800 = 900 at the end. Place().y runs the
// other way, from 1 at the top to 0 at the end.
struct ScrollTest : ScreenTest {
    Ref<ScrollView> view;
    Ref<Object> content;
    ScrollTest() {
        Ref<Object> o = Put("List", {}, {300, 200});
        o->Add<Clip>();
        view = o->Add<ScrollView>();
        content = Object::Make("Content", o.Get());
        content->Add<ScreenBox>()->SetPivot({0.5f, 1});
        content->GetBox()->SetSize({300, 1000});
        view->content = content;
        view->ScrollToTop();
        for (int i = 0; i < 10; i++)
            PutButton("Row" + std::to_string(i), {0, -50.f - 100.f * static_cast<float>(i)}, {300, 90},
                      content);
        World::Frame(0.01f);
    }
};

TEST_F(ScrollTest, ArrowsGoThroughAListBeforeTheyLeaveIt) {
    PutButton("Below", {0, -320});
    for (int row = 0; row < 10; row++) {
        // The view shows about two rows, so the focus has to scroll the next one in. A focus that
        // looked just at what is visible would leave for Below after a few steps.
        ScreenDriver::PressKey("Down");
        ASSERT_EQ(KeyFocus()->Name(), "Row" + std::to_string(row));
    }
    // Row9 ends 5 pixels above the content's lower edge, and 5 / 800 is about 0.006. The tolerance
    // of 0.01 lets the list stop at the row's edge.
    EXPECT_NEAR(view->Place().y, 0, 0.01f) << "all of the last row is seen";
    ScreenDriver::PressKey("Down");
    EXPECT_EQ(KeyFocus()->Name(), "Below");
}

TEST_F(ScrollTest, DragsTakeTheListAndPressNothing) {
    EXPECT_EQ(view->Place(), (Vec2{0, 1}));
    view->onScroll.Add([&](Vec2 place) {
        if (place.y < 0.9f) heard.push_back("scrolled");
    });
    // Row1 is a button that notes its name when pressed. Just "scrolled" is heard, so the list
    // took the touch away from it. The set folds the many scroll events into one.
    ScreenDriver::Drag("Row1", Vec2{0, 150});
    EXPECT_GT(content->LocalPosition().y, 200);
    Names told = Heard();
    EXPECT_EQ(std::set(told.begin(), told.end()), std::set<std::string>{"scrolled"});
    float thrown = content->LocalPosition().y;
    World::Frames(10);
    // The finger is up, so this movement comes from the throw. It has to die down at the end of
    // the list, where y is 900.
    EXPECT_GT(content->LocalPosition().y, thrown + 5) << "it goes on by itself";
    World::Frames(300);
    EXPECT_LE(content->LocalPosition().y, 900.01f);
}

TEST_F(ScrollTest, ComesBackFromBeyondItsEnds) {
    ScreenDriver::Drag("Row0", Vec2{0, -150});
    World::Frames(200);
    EXPECT_NEAR(view->Place().y, 1, 0.001f);
    view->elastic = false;
    Vec2 at = ScreenPointOf(*root->Find("List"));
    // Set by hand and not through Drag, because the place must be read while the finger is still
    // down. Without elastic the list doesn't follow past its end even then.
    Input::SetPointer(0, at, true);
    World::Frame(0.02f);
    Input::SetPointer(0, at - Vec2{0, 80}, true);
    World::Frame(0.02f);
    EXPECT_NEAR(view->Place().y, 1, 0.001f);
    Input::SetPointer(0, at, false);
    view->SetPlace({0, 0});
    EXPECT_NEAR(content->LocalPosition().y, 900, 0.01f);
}

TEST_F(ScrollTest, TheDriverScrollsToWhatItPresses) {
    // Row7 lies 750 pixels below the content's top and is cut off at first. After the driver has
    // scrolled there, Row0 is outside the view, and the Clip keeps touches from it as well as
    // hiding it.
    EXPECT_EQ(ScreenDriver::Press("Row7"), "");
    EXPECT_EQ(Heard(), Names{"Row7"});
    EXPECT_FALSE(ScreenObjectAt(ScreenPointOf(*content->Find("Row0"))))
        << "it is cut off, so it can't be touched";
}

TEST_F(ScrollTest, AListLeavesDragsThatItCantFollowToWhatIsAroundIt) {
    Ref<Object> strip = Put("Strip", {0, -50}, {300, 90}, content);
    Ref<ScrollView> across = strip->Add<ScrollView>();
    across->horizontal = true;
    across->vertical = false;
    // Wide is 600 across in a strip of 300, so 300 are out of sight. With its middle at 150 its
    // left edge meets the strip's, which is place 0.
    across->content = Put("Wide", {150, 0}, {600, 90}, strip);
    PutButton("Picture", {-250, 0}, {90, 90}, across->content);
    // The drag goes mostly upwards. The strip can't follow that and leaves it to the list around
    // it, whose content rises from 100. The next drag goes sideways and belongs to the strip:
    // about 60 of 300 hidden pixels, or 0.2.
    ScreenDriver::Drag("Picture", Vec2{10, 60});
    EXPECT_GT(content->LocalPosition().y, 130);
    EXPECT_EQ(across->Place().x, 0);
    ScreenDriver::Drag("Picture", Vec2{-60, 5});
    EXPECT_GT(across->Place().x, 0.1f);
    // A little aside in a list that only goes up and down stays a click.
    ScreenDriver::Drag("Row2", Vec2{25, 0});
    EXPECT_EQ(Heard(), Names{"Row2"});
}

// Replaces the ten rows by a RecyclingList in the same content. Even entries are 50 high and odd
// ones 90, with 10 between them, so a pair takes 160 pixels and places can't be had by multiplying
// one height.
struct ListTest : ScrollTest {
    Ref<RecyclingList> list;
    int binds = 0;
    ListTest() {
        // Backwards, because destroying a child moves the later ones up.
        for (int i = content->ChildCount(); i-- > 0;) content->Child(i)->DestroyNow();
        Ref<Object> cell = Object::MakeOff("Cell");
        // A pattern that stays off itself; bind then gives each cell its name and height.
        cell->Add<ScreenBox>()->SetPivot({0.5f, 1});
        cell->GetBox()->SetSize({300, 50});
        cell->Add<Image>();
        list = content->Add<RecyclingList>();
        list->view = view;
        list->cell = cell;
        list->spacing = 10;
        list->bind = [&](Object& o, int index) {
            binds++;
            o.SetName("Entry" + std::to_string(index));
            o.GetBox()->SetSize({300, index % 2 ? 90.f : 50.f});
        };
    }
    // Names of the cells that are switched on. Cells are reused, so their order as children says
    // nothing about their entries; sorting makes the result comparable.
    Names Seen() {
        Names names;
        for (int i = 0; i < content->ChildCount(); i++)
            if (content->Child(i)->IsOn()) names.push_back(content->Child(i)->Name());
        std::sort(names.begin(), names.end());
        return names;
    }
};

TEST_F(ListTest, KeepsOnlyTheCellsInSight) {
    list->SetCount(1000);
    World::Frame(0.01f);
    // Entry0 covers 0 to 50, Entry1 60 to 150 and Entry2 160 to 210. The view ends at 200, so
    // Entry2 is the last one in sight, and its top lies at -160.
    EXPECT_EQ(Seen(), (Names{"Entry0", "Entry1", "Entry2"}));
    EXPECT_EQ(list->CellOf(2)->LocalPosition().y, -160);
    // 200 steps of 60 pass 12000 pixels, about 150 entries. That few children exist afterwards
    // shows that cells are taken up again and not made anew.
    for (int i = 0; i < 200; i++) {
        view->Move({0, 60});
        World::Frame(0.01f);
    }
    EXPECT_LE(content->ChildCount(), 8);
    EXPECT_FALSE(list->CellOf(0));
    list->Clear();
    EXPECT_EQ(Seen(), Names{});
}

TEST_F(ListTest, RefillFromTheEndShowsTheLastEntries) {
    list->SetCount(101);
    list->RefillFromEnd();
    World::Frame(0.01f);
    Ref<Object> last = list->CellOf(100);
    ASSERT_TRUE(last);
    // The cell's lower edge is taken through world space into the view's own coordinates. The view
    // is 200 high around its middle, so its lower edge is at -100.
    Vec3 bottom = view->Owner().LocalPoint(last->WorldPoint({0, last->GetBox()->LocalRect().y, 0}));
    EXPECT_NEAR(bottom.y, -100, 0.1f) << "its lower edge stands on the view's";
    // Further entries don't move what is being read.
    float before = last->Position().y;
    list->SetCount(105);
    World::Frame(0.01f);
    EXPECT_NEAR(last->Position().y, before, 0.1f);
    // Refresh binds again what is in sight, although neither the count nor the place has changed.
    int bound = binds;
    list->Refresh();
    EXPECT_GE(binds, bound + 2);
    list->RefillFromStart();
    EXPECT_TRUE(list->CellOf(0));
}
