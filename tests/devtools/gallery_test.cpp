// The gallery as a developer uses it: every control by finger, then the arena.
#include "devtools/Gallery.h"
#include "devtools/Arena.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Walker.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenDriver.h"
#include "support/GameTest.h"

TEST_F(GameTest, ControlsOfTheGalleryAnswer) {
    Ref<Object> panel = Show("Gallery");
    ASSERT_TRUE(panel) << Errors();
    Ref<Gallery> gallery = panel->Get<Gallery>();
    // The order of the cases matters: the music switch is pressed twice, and the expected False
    // and then True hold only if it starts switched on.
    const struct {
        const char* press;
        const char* said;
    } cases[] = {{"Danger", "Danger"}, {"Music 音乐", "False"}, {"Music 音乐", "True"}, {"Rank", "Rank"}};
    for (auto& c : cases) {
        Press(c.press);
        EXPECT_EQ(gallery->Said->Text(), c.said) << c.press;
    }
    EXPECT_EQ(ScreenDriver::Type("Your name 你的名字", "Ada"), "");
    EXPECT_EQ(gallery->Said->Text(), "Ada");

    Press("Lists 列表");
    // Pages are counted from 0. The first one must go off as the third comes on, so that two pages
    // never lie over each other here.
    EXPECT_FALSE(gallery->Pages[0]->IsOn());
    EXPECT_TRUE(gallery->Pages[2]->IsOn());

    gallery->OpenWindow(true);
    Wait(0.5f);
    EXPECT_NE(ScreenDriver::Press("Items 物品"), "");  // lies under the window's mask
    Press("Cancel");
    EXPECT_FALSE(gallery->Window->IsOn());
    EXPECT_EQ(Errors(), "");
}

TEST_F(GameTest, TheArenaLives) {
    World::LoadSceneNow("Arena");
    ASSERT_EQ(Errors(), "");
    Ref<Object> rock = World::FindObject("Rock"), crate = World::FindObject("Crate");
    Ref<Animator> lid = crate->GetBelow<Animator>();
    std::map<std::string, std::set<std::string>> states;
    std::map<std::string, Vec3> first, furthest;
    bool opened = false;
    // Samples 1200 frames. For each walker, by its object's name, it gathers the states seen, the
    // first place and the place furthest from that.
    for (int i = 0; i < 60 * 20; i++) {
        Frames();
        for (auto& walker : World::FindAll<Walker>()) {
            Object& o = walker->Owner();
            states[o.Name()].insert(o.GetBelow<Animator>()->State());
            if (!first.count(o.Name())) first[o.Name()] = o.Position();
            // The map makes a default Vec3 on first use, which is no place the walker has been.
            // The i == 0 case puts the real position there; otherwise, with the origin as default,
            // a walker starting 5 units from it would seem to have gone 5 units without a step.
            if (Distance(o.Position(), first[o.Name()]) > Distance(furthest[o.Name()], first[o.Name()]) ||
                i == 0)
                furthest[o.Name()] = o.Position();
            EXPECT_GT(Distance(o.Position(), rock->Position()), 1) << o.Name() << " walks through the rock";
        }
        // Once true it stays true, so the lid may leave this state again before the loop ends.
        opened = opened || lid->State() == "Dead";
    }
    EXPECT_TRUE(opened);
    EXPECT_EQ(states.size(), 4u);
    for (auto& [name, seen] : states) {
        EXPECT_GE(seen.size(), 3u) << name;
        // Measures the furthest place and not the last, so a walker that has come back to its
        // start still passes.
        EXPECT_GT(Distance(furthest[name], first[name]), 2) << name;
    }
    EXPECT_EQ(Errors(), "");
}
