// The figures that content describes: whole, moving, and each state to be told from the others.
#include <gtest/gtest.h>
#include <unistd.h>

#include "data/base/JsonMapper.h"
#include "engine/anim/Animator.h"
#include "engine/content/Assets.h"
#include "engine/content/Loader.h"
#include "engine/core/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderers.h"
#include "engine/storage/Files.h"
#include "support/Folders.h"

using namespace engine;

// Every test here shares this fixture, which gathers the text of each Error log entry in errors
// and makes the content folder known to Assets. The listener holds a pointer to the fixture, so
// the destructor has to take it off; a later log line would otherwise write into a vector that is
// gone. World::Clear comes first, so errors logged while the objects go are still heard.
struct Figures : testing::Test {
    std::vector<std::string> errors;
    Figures() {
        Log::Listen([this](LogLevel level, std::string_view text) {
            if (level == LogLevel::Error) errors.emplace_back(text);
        });
        Assets::AddFolder(ContentFolder());
    }
    ~Figures() override {
        World::Clear();
        Log::Listen(nullptr);
    }
    /// A template file with one element in it.
    Ref<Object> Make(const std::string& element) {
        std::string name = "figure-" + std::to_string(::getpid());  // tests run side by side
        std::string file = testing::TempDir() + name + ".xml";
        // The template bears the same name as its file, and the process id in it keeps two test
        // processes from writing over each other's file.
        Files::Write(file, "<template name=\"" + name + "\">" + element + "</template>");
        Assets::HasTemplate("");  // reads the parts
        std::vector<ContentError> wrong;
        // The loaded template hangs under an object that is off, and it is needed only until the
        // copy has been taken.
        auto store = Object::MakeOff("store");
        auto made = Loader::Load(file, *store, wrong);
        Files::Delete(file);
        // ADD_FAILURE marks the test as failed without leaving Make, so all mistakes of the file
        // are listed, each with its line.
        for (auto& e : wrong) ADD_FAILURE() << e.Line();
        // Child(0) is the element passed in; the template around it is left behind and goes with
        // the store.
        auto copy = made->Child(0)->Copy();
        store->DestroyNow();
        return copy;
    }
};

static const char* kKinds[] = {"hero", "heavy", "beast", "flyer", "box", "turret"};

TEST_F(Figures, EachPlaysEveryStateOfTheGame) {
    // The 14 names here and the six kinds with the numbers 0 to 5 below, from Attack0 to
    // TransSkillPre5, make 50 states for each figure.
    std::vector<std::string> wanted = {
        "Idle", "Walk", "Run",   "Rush",      "NormalHurt", "Dizzy",           "Dead",
        "Win",  "Show", "Stand", "TransIdle", "TransRun",   "TransNormalHurt", "UnderGroundRun"};
    for (int i = 0; i < 6; i++)
        for (const char* kind : {"Attack", "Skill", "SkillPre", "TransAttack", "TransSkill", "TransSkillPre"})
            wanted.push_back(kind + std::to_string(i));
    // The copy into a std::string is what lets the markup be joined with + below; two plain
    // character pointers can't be added.
    for (std::string kind : kKinds) {
        auto figure = Make("<" + kind + "-figure/>");
        auto a = figure->Get<Animator>();
        ASSERT_TRUE(a->states) << kind;
        // Every joint that a pose names is in the figure.
        World::Frame(0.01f);
        for (auto& rest : a->rests) EXPECT_TRUE(rest.joint) << kind;
        for (auto& state : wanted) {
            // Play shows in State only after a frame, so each state gets one short frame before it
            // is compared.
            a->Play(state);
            World::Frame(0.01f);
            EXPECT_EQ(a->State(), state) << kind;
        }
        // The Pre states must lead into their skill without a second Play. The 120 frames have to
        // outlast the Pre state, and the skill must still be the reported state at their end.
        a->Play("SkillPre2");
        World::Frames(120);
        EXPECT_EQ(a->State(), "Skill2") << kind;
        a->Play("TransSkillPre2");
        World::Frames(120);
        EXPECT_EQ(a->State(), "TransSkill2") << kind;
        EXPECT_TRUE(figure->Find("Points/head"));
    }
    // Compared as whole vectors, so a failure prints the logged texts and not just their number.
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Figures, AFallenHeroLiesOnTheGround) {
    auto figure = Make("<hero-figure><sword/></hero-figure>");
    auto a = figure->Get<Animator>();
    auto head = figure->Find("Hips/Body/Head");
    World::Frames(30);
    EXPECT_GT(head->Position().y, 1.4f);
    a->Play("Dead");
    // Stepped frame by frame, because a head that dips below the ground halfway and comes up again
    // would go unnoticed in a check at the end. ASSERT stops at the first such frame.
    for (int i = 0; i < 90; i++) {
        World::Frame(1.0f / 60);
        ASSERT_GT(head->Position().y, 0);
    }
    EXPECT_LT(head->Position().y, 0.4f);
    // Nobody plays Idle here: Down has to run out and lead back to it, with the head at standing
    // height again.
    a->Play("Down");
    World::Frames(180);
    EXPECT_EQ(a->State(), "Idle");
    EXPECT_GT(head->Position().y, 1.4f);
}

/// All that its components hold, but for what they point at.
static std::string AllOf(const Object& object) {
    // Writes one line for the object, with " off" if its own switch is off, then one for each
    // component with its field values, then the children in order. Depth isn't written, so a child
    // that became its parent's next sibling could give the same text.
    std::string all = object.Name() + (object.IsOnSelf() ? "" : " off") + "\n";
    for (const Component* component : object.Components()) {
        all += component->GetType().Name();
        for (auto& field : component->GetType().Fields())
            if (field.kind->shape != Shape::Ref)
                all += std::string(" ") + field.name + "=" +
                       JsonMapper::SerializeJson(*field.kind, field.In(component));
        all += "\n";
    }
    for (int i = 0; i < object.ChildCount(); i++) all += AllOf(*object.Child(i));
    return all;
}

TEST_F(Figures, AFigureOutlivesItsTemplateAndIsMadeAnewAsItWas) {
    const std::string name = "Dzirel1";  // one of several names of his figure
    const Ref<Object> source = Assets::Template(name);
    ASSERT_TRUE(source);
    const std::string before = AllOf(*source);
    // Guards the comparison at the end: two nearly empty texts would be equal without proving
    // anything.
    ASSERT_GT(before.size(), 1000u);
    const Ref<Object> figure = source->Copy();
    figure->SetOn(true);
    World::Frames(10);
    // The template must outlast two sweeps and be gone after the third. The Ref doesn't keep it
    // alive; it merely turns false once the object is gone.
    for (const bool stays : {true, true, false}) {
        Assets::UnloadUnused();
        EXPECT_EQ(static_cast<bool>(source), stays) << "one comes back to the place before";
    }
    World::Frames(30);
    EXPECT_TRUE(figure->IsOn());
    // By now the template is gone, so this copy has to be made from the running figure alone.
    figure->Copy()->SetOn(true);
    World::Frames(30);
    // Asking by name builds the template again, and its text must equal the one taken before any
    // copy had run.
    EXPECT_EQ(AllOf(*Assets::Template(name)), before);
    EXPECT_TRUE(errors.empty()) << Join(errors, "\n");
}

/// Draws the states of each figure, to be looked at: run it with --gtest_also_run_disabled_tests.
TEST_F(Figures, DISABLED_Picture) {
    ASSERT_TRUE(Graphics::Open(Display::Offscreen, 1600, 900, "figures"));
    auto eye = Object::Make("Camera");
    eye->SetPosition({0, 8, -15.5f});
    eye->LookAt({0, 0.8f, 0.6f});
    eye->Add<Camera>()->fieldOfView = 31;
    auto sun = Object::Make("Sun");
    sun->SetLocalAngles({50, 35, 0});
    sun->Add<Light>();
    Object::Make("Air")->Add<Surroundings>();
    // The returned Ref is dropped; the plane stays in the world until it is cleared.
    Make("<shape of=\"plane\" color=\"#8fae78\" scale=\"200 1 200\"/>");
    struct {
        const char* kind;
        std::vector<const char*> states;
        const char* inside;
    } rows[] = {
        {"hero",
         {"Idle", "Walk", "Run", "Rush", "Attack0", "Attack1", "Attack2", "Attack3", "Skill0", "Skill1",
          "Skill2", "Skill3", "SkillPre0", "NormalHurt", "Dizzy", "Dead", "Win", "Show", "Down"},
         "<sword/>"},
        {"heavy",
         {"Idle", "Walk", "Attack0", "Attack2", "Skill1", "NormalHurt", "Dizzy", "Dead", "Show"},
         "<hammer/>"},
        {"beast",
         {"Idle", "Walk", "Run", "Attack0", "Attack1", "Skill0", "NormalHurt", "Dizzy", "Dead", "Show"},
         ""},
        {"flyer",
         {"Idle", "Walk", "Attack0", "Attack1", "Skill0", "NormalHurt", "Dizzy", "Dead", "Show"},
         ""},
        {"box", {"Idle", "NormalHurt", "Boom"}, ""},
        {"turret", {"Idle", "Up", "Shoot", "Dead"}, ""}};
    for (auto& row : rows) {
        std::vector<Ref<Object>> all;
        std::string kind = row.kind;
        int columns = 10;
        for (size_t i = 0; i < row.states.size(); i++) {
            auto f = Make("<" + kind + "-figure>" + row.inside + "</" + kind + "-figure>");
            // Ten figures to a row, and whole-number division picks the row. For i = 13 that is
            // column 3 of row 1: x = 3 * 2.1 - 9.4 = -3.1 and z = 3.5 - 4.5 = -1.
            f->SetPosition({static_cast<float>(static_cast<int>(i) % columns) * 2.1f - 9.4f, 0,
                            3.5f - static_cast<float>(static_cast<int>(i) / columns) * 4.5f});
            f->SetLocalAngles({0, 140, 0});
            all.push_back(f);
        }
        for (float part : {0.3f, 0.5f, 0.8f}) {
            // Played while hidden, a figure takes its pose without a blend.
            for (size_t i = 0; i < all.size(); i++) {
                all[i]->SetOn(false);
                // Speed 0 holds the pose at the asked part of the state, so the frame drawn below
                // doesn't move it on.
                all[i]->Get<Animator>()->SetSpeed(0);
                all[i]->Get<Animator>()->Play(row.states[i], part);
                all[i]->SetOn(true);
            }
            World::Frame(1.0f / 60);
            Graphics::DrawFrame();
            // The part times ten ends the file name: hero3.png, hero5.png and hero8.png.
            WritePicture(BuildFolder() + "/" + kind + std::to_string(static_cast<int>(part * 10)) + ".png",
                         Graphics::TakePicture());
        }
        // The next kind stands on the same places, so these figures have to go before it is made.
        for (auto& f : all) f->DestroyNow();
    }
    EXPECT_EQ(errors, std::vector<std::string>());
    Graphics::Close();
}
