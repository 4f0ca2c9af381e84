// Content files: what they make, and what they say when they are wrong.
#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/content/Loader.h"
#include "engine/storage/Files.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "support/GameTest.h"

using namespace engine;

// A plain struct and no component. In a layout it is written as an element with the name of the
// list that holds it, and its members are attributes.
struct Prize {
    std::string name;
    int count = 0;
    std::vector<float> chances;
};
FIELDS(Prize) {
    FIELD(name);
    FIELD(count);
    FIELD(chances);
}

// Stands for the base class that game panels share. It is a template, so its fields can't be
// listed by the same one-line head as NamePanel's and it has a ListFields of its own.
template <class T>
class PanelBase : public Component {
public:
    bool lasting = false;
    int returns = 0;
    void Return() { returns++; }
    // Self tells the macros whose members are meant. A class that names this one as its base in
    // FIELDS gets these entries in addition to its own.
    static void ListFields(FieldList& list) {
        using Self = PanelBase;
        FIELD(lasting);
        OPERATION(Return);
    }
};

// Has one member for each kind that a layout can fill: references to components and objects, a
// list of references, an array of fixed length and a list of structs. The operations write down
// how they were called, so the tests can compare order and arguments.
class NamePanel : public PanelBase<NamePanel> {
public:
    Ref<InputField> NameInput;
    Ref<Label> Title;
    Ref<Object> Extra;
    std::vector<Ref<Toggle>> Tabs;
    // Takes at most three values; a fourth is reported as a mistake.
    std::array<int, 3> prices{};
    std::vector<Prize> prizes;
    std::vector<std::string> heard;
    void Sure() { heard.push_back("sure"); }
    void Open(bool yes) { heard.push_back(yes ? "open" : "close"); }
    // The number comes from the layout, where "Choose({n})" is filled in for each repeated tab.
    void Choose(int number) { heard.push_back("choose " + std::to_string(number)); }
    // The layout names this one without brackets, and the text then comes from the input field
    // that calls it.
    void Typed(std::string text) { heard.push_back("typed " + text); }
    void Hide(Ref<Object> object) { object->SetOn(false); }
};
// The second name is the base, through which "lasting" and "Return" can be used in the layout as
// if they were this class's own.
FIELDS(NamePanel, PanelBase<NamePanel>) {
    FIELD(NameInput);
    FIELD(Title);
    // May be left out without a mistake and is then null. The other single references have to be
    // found, or be given as empty on purpose.
    FIELD_OPTIONAL(Extra);
    FIELD(Tabs);
    FIELD(prices);
    FIELD(prizes);
    OPERATION(Sure);
    OPERATION(Open);
    OPERATION(Choose);
    OPERATION(Typed);
    OPERATION(Hide);
}

class ContentTest : public GameTest {
protected:
    std::string folder;
    // Takes the game's folders away and writes a small set of parts instead. The folder is not
    // added here, because a test first writes its own files into it.
    void SetUp() override {
        GameTest::SetUp();
        folder = data + "/content";
        Assets::ClearFolders();
        // An attribute of a part is a place with a default, used as {text} within it. "gold" is a
        // value that every file in the folder can use. <children/> marks where objects written
        // inside a use of the part go; a part without it, such as "text", can't hold any.
        Write("parts/parts.xml", R"xml(<parts>
  <values gold="#FFD35C"/>
  <part name="text" text="" color="{gold}"><object size="200 30"><Label text="{text}" color="{color}"/></object></part>
  <part name="button" text="" press="">
    <object size="100 40">
      <Image/>
      <Button onClick="{press}"/>
      <text name="Title" text="{text}" anchor="stretch"/>
    </object>
  </part>
  <part name="frame" title=""><object anchor="stretch"><text name="Title" text="{title}"/><object name="Body" anchor="stretch"><children/></object></object></part>
</parts>)xml");
    }
    void TearDown() override {
        Assets::ClearFolders();
        GameTest::TearDown();
    }
    // Makes the folders on the way to the file, so a test can name "panels/Test.xml" without
    // further steps.
    void Write(const std::string& file, const std::string& text) {
        Files::MakeFolder(std::filesystem::path(folder + "/" + file).parent_path().string());
        ASSERT_TRUE(Files::Write(folder + "/" + file, text));
    }
    /// The mistakes of a panel called "Test" that holds `body`, without their file's folder.
    std::vector<std::string> Mistakes(const std::string& body) {
        // Each call writes over the same file and reads the folder afresh, so mistakes of an
        // earlier body don't linger. The parts from SetUp are checked along with it and have to be
        // free of mistakes themselves.
        Write("panels/Test.xml", body);
        Assets::ClearFolders();
        Assets::AddFolder(folder);
        std::vector<std::string> lines;
        for (auto& e : Assets::Check()) lines.push_back(e.Line());
        return lines;
    }
};

TEST_F(ContentTest, PanelIsBoundToItsClassAndCopiesStandAlone) {
    // Title names "Head" because the frame brings a "Title" of its own. Tabs is not written at
    // all: the object of that name is found, and the toggles below it fill the list. "label" with
    // a dot means the label on the same object, @Head passes an object to an operation, and {{0}
    // is a plain {0} in the text.
    Write("panels/Name_Window.xml", R"xml(<panel name="Name_Window" use="frame" title="Rename">
  <NamePanel lasting="true" NameInput="Name" Title="Head" prices="10, 20, 30">
    <prizes name="gem" count="2" chances="0.5, 0.25"/>
    <prizes name="gold" count="500"/>
  </NamePanel>
  <text name="Head" text="{{0} heroes" at="5 -7"/>
  <object name="Name" size="200 50"><Image/><InputField label="." onChange="Typed"/><Label/></object>
  <button name="OK" text="OK" press="Sure; Open(false); Return; Hide(@Head)"/>
  <object name="Tabs"><object repeat="2" name="Tab{n}"><Image/><Toggle onChange="Choose({n})"/></object></object>
</panel>)xml");
    Assets::AddFolder(folder);
    Ref<Object> source = Assets::Template("Name_Window");
    ASSERT_TRUE(source) << Errors();
    EXPECT_EQ(Errors(), "");
    // The template is kept switched off; only the copy that is shown goes on.
    EXPECT_FALSE(source->IsOnSelf());

    Ref<Object> panel = Show("Name_Window");
    // One is the copy on the screen, the other the template that it came from. The checks below
    // compare the two to show that nothing leaks from one to the other.
    Ref<NamePanel> mine = panel->Get<NamePanel>(), stored = source->Get<NamePanel>();
    EXPECT_EQ(mine->Title->Text(), "{0} heroes");
    // References have to be turned to the copy's own objects. If they still pointed into the
    // template, typing here would change each later copy.
    EXPECT_TRUE(mine->NameInput->Owner().IsBelow(panel.Get()));
    EXPECT_FALSE(stored->NameInput == mine->NameInput);
    ASSERT_EQ(mine->Tabs.size(), 2u);
    // Nothing in the layout is called Extra, and as an optional field it stays null without an
    // error.
    EXPECT_FALSE(mine->Extra);
    EXPECT_EQ(mine->prices[2], 30);
    ASSERT_EQ(mine->prizes.size(), 2u);
    EXPECT_EQ(mine->prizes[1].count, 500);
    EXPECT_EQ(mine->prizes[0].chances, (std::vector<float>{0.5f, 0.25f}));

    // The button is below Body because the frame puts its children there. One click runs the four
    // operations in the order in which they are written.
    panel->Find("Body/OK")->Get<Button>()->Click();
    // Repeated objects are numbered from 1, so the tab at index 1 reports "choose 2".
    mine->Tabs[1]->SetOn(true);
    mine->NameInput->SetText("Ada");
    EXPECT_EQ(mine->heard, (std::vector<std::string>{"sure", "close", "choose 2", "typed Ada"}));
    EXPECT_TRUE(stored->heard.empty());
    EXPECT_FALSE(mine->Title->Owner().IsOnSelf());
    // Hide has switched off the copy's label only.
    EXPECT_TRUE(stored->Title->Owner().IsOnSelf());
    EXPECT_TRUE(mine->lasting);
    EXPECT_EQ(mine->returns, 1);
    // The part's own text is reached by its path, and shows what the use gave it.
    EXPECT_EQ(panel->Find("Title")->Get<Label>()->Text(), "Rename");
}

TEST_F(ContentTest, PlacesFollowAnchorsAndTheParentsSize) {
    // The margin runs left, bottom, right, top: 10 + 30 is taken off the width and 20 + 40 off the
    // height. The centre moves by (10 - 30) / 2 = -10 across and (20 - 40) / 2 = -10 upwards.
    Write("panels/Places.xml", R"xml(<panel name="Places">
  <object name="Corner" anchor="top-right" at="-10 -20" size="100 50"/>
  <object name="Inside" anchor="stretch" margin="10 20 30 40"/>
  <object name="Band" anchor="top-stretch" size="0 80"/>
</panel>)xml");
    Assets::AddFolder(folder);
    Ref<Object> panel = Show("Places");
    ASSERT_TRUE(panel);
    EXPECT_EQ(Errors(), "");
    // The same panel is measured at two sizes, so places worked out once and not renewed would
    // fail in the second round.
    for (Vec2 size : {Vec2{1280, 720}, Vec2{1000, 500}}) {
        Ref<ScreenBox> box = panel->Get<ScreenBox>();
        // With both anchors on one point the size doesn't depend on the parent, so the panel has
        // just the size that is set next.
        box->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        box->SetSize(size);
        float w = size.x / 2, h = size.y / 2;
        // Counted from the panel's centre with y upwards: at 1280 x 720 the corner is (640, 360),
        // and "-10 -20" leads to (630, 340).
        EXPECT_EQ(panel->Find("Corner")->LocalPosition(), (Vec3{w - 10, h - 20, 0}));
        EXPECT_EQ(panel->Find("Inside")->GetBox()->Size(), (Vec2{size.x - 40, size.y - 60}));
        EXPECT_EQ(panel->Find("Inside")->LocalPosition(), (Vec3{-10, -10, 0}));
        // On the stretched axis the size is added to the parent's, so a width of 0 means as wide
        // as the panel.
        EXPECT_EQ(panel->Find("Band")->GetBox()->Size(), (Vec2{size.x, 80}));
        EXPECT_EQ(panel->Find("Band")->LocalPosition(), (Vec3{0, h, 0}));
    }
}

TEST_F(ContentTest, EachMistakeNamesItsLineAndWhatIsWrong) {
    // A small first letter names a part and a capital one a component, so "buton" and "Buton" give
    // different messages. A reference given as '' is left empty on purpose, which keeps the cases
    // about classes down to the one mistake that they are about. Where the expected text stops
    // early, as after "no valid XML: ", the rest is the parser's own wording.
    const struct {
        const char* body;
        const char* mistake;
    } cases[] = {
        {"<panel name='Test'>\n  <buton/>\n</panel>",
         ":2: there is no part <buton> (did you mean \"button\"?)"},
        {"<panel name='Test'>\n\n  <button txt='A'/></panel>",
         ":3: <button> has no \"txt\" (did you mean \"text\"?)"},
        {"<panel name='Test'><Buton/></panel>", ":1: there is no component Buton (did you mean \"Button\"?)"},
        {"<panel name='Test'>\n<object><Label txt='A'/></object></panel>",
         ":2: Label has no field \"txt\" (did you mean \"text\"?)"},
        {"<panel name='Test'><object><Label size='big'/></object></panel>", ":1: size=\"big\" is no number"},
        {"<panel name='Test'><object><Label align='Centre'/></object></panel>",
         ":1: align=\"Centre\" is none of its words"},
        {"<panel name='Test'><object><Image sprite='nix'/></object></panel>",
         ":1: sprite=\"nix\" is the name of nothing that exists"},
        {"<panel name='Test'><object size='10'/></panel>",
         ":1: size=\"10\" should be two numbers: width height"},
        {"<panel name='Test'><button press='Sure'/></panel>",
         "onClick: no component here or above has the operation \"Sure\""},
        {"<panel name='Test'><text text='{golden}'/></panel>",
         "nothing is called {golden} here (did you mean \"gold\"?)"},
        {"<panel name='Test'><text><button/></text></panel>", ":1: <text> has no place for objects in it"},
        {"<panel name='Other'/>", "its name is \"Other\", its file's name \"Test\""},
        {"<panel name='Test'>\n<object></panel>", ":2: no valid XML: "},
        // a class and its layout
        {"<panel name='Test'><NamePanel Title='T' Tabs=''/><text name='T'/></panel>",
         ":1: NamePanel needs \"NameInput\": give an object that name, or write NameInput=\"...\""},
        {"<panel name='Test'><NamePanel NameInput='T' Title='T' Tabs=''/>\n<text name='T'/></panel>",
         ":1: NameInput: the object \"T\" has no component that fits (it has ScreenBox, Label)"},
        {"<panel name='Test'><NamePanel NameInput='' Title='Hed' Tabs=''/><text name='Head'/></panel>",
         ":1: Title: there is no object \"Hed\" (did you mean \"Head\"?)"},
        {"<panel name='Test'><NamePanel NameInput='' Title='A' Tabs=''/><text name='A'/><text "
         "name='A'/></panel>",
         ":1: Title: 2 objects are called \"A\"; name one by its path"},
        {"<panel name='Test'><NamePanel NameInput='' Title='' Tabs='' prices='1,2,3,4'/></panel>",
         ":1: prices takes 3 values, not 4"},
    };
    for (auto& c : cases) {
        auto mistakes = Mistakes(c.body);
        // Exactly one: a mistake must not draw further ones after it.
        ASSERT_EQ(mistakes.size(), 1u) << c.body << "\n" << Join(mistakes, "\n");
        EXPECT_NE(mistakes[0].find(c.mistake), std::string::npos) << c.body << "\n" << mistakes[0];
        // The line begins with the file's path without the temporary folder before it, and the
        // line number follows.
        EXPECT_EQ(mistakes[0].find("content/panels/Test.xml:"), 0u) << mistakes[0];
    }
    // The counterpart: a button without "press" is complete, so an empty operation is no mistake.
    // It also shows that the parts alone report nothing.
    EXPECT_EQ(Mistakes("<panel name='Test'><button text='A'/></panel>"), std::vector<std::string>());
}

TEST_F(ContentTest, AForgottenReferenceIsAMistakeOffTheScreenToo) {
    // Title and Tabs are empty on purpose, and only NameInput is not mentioned. Templates that are
    // no panels have to be held to the same rule.
    Write("templates/Thing.xml", "<template name='Thing'><NamePanel Title='' Tabs=''/></template>");
    Assets::AddFolder(folder);
    const auto mistakes = Assets::Check();
    ASSERT_EQ(mistakes.size(), 1u);
    EXPECT_NE(mistakes[0].Line().find("NamePanel needs \"NameInput\""), std::string::npos);
}

TEST_F(ContentTest, WhatAPartGivesItsUserNeedNotRepeat) {
    // The part has already answered for the three references. Its user adds prices to the same
    // component and must not be asked for them again, and neither must the bare <namer/>.
    Write("parts/namer.xml",
          "<parts><part name='namer'><object><NamePanel NameInput='' Title='' "
          "Tabs=''/></object></part></parts>");
    EXPECT_EQ(
        Join(Mistakes("<panel name='Test'><namer/><namer><NamePanel prices='1, 2, 3'/></namer></panel>"),
             "\n"),
        "");
}

TEST_F(ContentTest, ABrokenPanelStillShowsTheRest) {
    // Holds two mistakes, an unknown part and a misspelt attribute. The first costs only that
    // element and the second only that attribute, so "Here" is still made.
    Write("panels/Test.xml", "<panel name='Test'><nothing/><text name='Here' text='A' siez='3'/></panel>");
    Assets::AddFolder(folder);
    Ref<Object> panel = Assets::Template("Test");
    ASSERT_TRUE(panel);
    EXPECT_TRUE(panel->Find("Here"));
    // Both are logged when the template is made, without a call to Check.
    EXPECT_EQ(errors.size(), 2u) << Errors();
}

TEST_F(ContentTest, ScenesLoadInPiecesAndKeepTheOldOneWhenTheyFail) {
    // The scene uses a template from a file that is written after it. The order doesn't matter, as
    // the folder is added once both are there.
    Write("scenes/First.xml",
          "<scene><object name='A'/><object name='B' on='false'/><copy of='Tree' name='T' at='1 2 "
          "3'/></scene>");
    Write("scenes/Bad.xml", "<scene><object></scene>");
    Write("sets/nature.xml",
          "<templates><template name='Tree'><object name='Leaf'/></template><template "
          "name='Bush'/></templates>");
    Assets::AddFolder(folder);
    // Gives back a handle at once while the scene is built over the following frames. Whoever
    // waits for it has to look at both done and failed.
    auto load = World::LoadScene("First");
    Frames();
    EXPECT_FALSE(load->done);
    // Nothing of the new scene can be found before the load is done.
    EXPECT_FALSE(World::FindObject("A"));
    Frames(5);
    ASSERT_TRUE(load->done && !load->failed) << Errors();
    // A, B and T: an object that is off still counts here, while FindObject passes over it, as the
    // next check shows.
    EXPECT_EQ(World::TopObjects().size(), 3u);
    EXPECT_FALSE(World::FindObject("B"));
    EXPECT_EQ(World::FindObject("T")->LocalPosition(), (Vec3{1, 2, 3}));
    EXPECT_TRUE(World::FindObject("T/Leaf"));

    EXPECT_EQ(Errors(), "");
    // A scene without a file fails within the call. One with a broken file is only found out when
    // it is read, so the next one needs some frames.
    EXPECT_TRUE(World::LoadScene("None")->failed);
    auto bad = World::LoadScene("Bad");
    Frames(3);
    EXPECT_TRUE(bad->failed);
    EXPECT_TRUE(Logged("content/scenes/Bad.xml:1: no valid XML"));
    // The old scene is given up only for a new one that could be read, so its objects and its name
    // are both still there.
    EXPECT_TRUE(World::FindObject("A"));
    EXPECT_EQ(World::SceneName(), "First");
}

TEST_F(ContentTest, NamedThingsAreSharedAndMissingOnesLoggedOnce) {
    Write("sprites/shapes.xml",
          "<sprites><sprite name='dot' size='8 6' border='2'><circle fill='{gold}'/></sprite>"
          "<icon name='Items/1001' of='mdi-home' color='{gold}'/></sprites>");
    Write("texts/hello.txt", "你好");
    Assets::AddFolder(folder);
    SpritePtr dot = Assets::GetSprite("dot");
    ASSERT_TRUE(dot);
    // The second request gives the same sprite, not an equal one, so users share a single copy.
    EXPECT_EQ(dot, Assets::GetSprite("dot"));
    EXPECT_EQ(dot->size, (Vec2{8, 6}));
    ASSERT_TRUE(Assets::GetSprite("Items/1001"));
    // A name may contain a slash and is kept whole, as it is the key by which the icon was found.
    EXPECT_EQ(Assets::GetSprite("Items/1001")->name, "Items/1001");
    EXPECT_EQ(*Assets::GetText("hello"), "你好");
    for (int i = 0; i < 3; i++) {
        EXPECT_FALSE(Assets::GetSprite("none"));
        EXPECT_FALSE(Assets::Template("none"));
        // The second argument asks for silence about a missing sprite, for callers to whom that is
        // no mistake.
        EXPECT_FALSE(Assets::GetSprite("quiet", true));
    }
    // Nine requests leave two lines: one for the sprite "none" and one for the template "none".
    // The same name counts separately for each kind, and repeats are not logged again.
    EXPECT_EQ(log.size(), 2u) << Join(log, "\n");
}
