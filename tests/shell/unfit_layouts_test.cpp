// Files of the game that are missing, damaged or another version's: none of them may keep the player.
#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/platform/Program.h"
#include "engine/storage/Files.h"
#include "engine/ui/ScreenDriver.h"
#include "items/AllItems.h"
#include "sdk/Patience.h"
#include "sdk/ZRVSDK.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "support/Folders.h"
#include "support/GameRun.h"

using P = PanelName;

// Each test lays unfit files into the run's own content folder, which is searched ahead of the
// shipped one, then walks the game into the page concerned and checks that it gets out again: with
// a toast, a screen to return to, or a question that leads to a restart.
class UnfitLayouts : public GameRun {
protected:
    static constexpr const char* kMissed = "This page can't be shown: its file is missing or damaged.";

    void SetUp() override {
        GameRun::SetUp();
        // The order counts: a layout laid under data/content has to be found before the shipped
        // one, while whatever no test has laid still comes from ContentFolder().
        Assets::ClearFolders();
        for (const std::string& folder : {data + "/content", ContentFolder()}) Assets::AddFolder(folder);
    }
    void TearDown() override {
        // The path is set through a static call and would outlast this fixture, so that a later
        // test would run from a program that has already been replaced.
        Program::RunsFrom("");
        GameRun::TearDown();
    }
    /// Another version takes the place of the program that runs.
    void Update() const {
        const std::string program = data + "/program";
        Files::Write(program, "old");
        // Called while the old file is in place, so that the rename below is what makes the
        // program on disk differ from the one running. The rename puts another file under the same
        // path instead of rewriting the first one.
        Program::RunsFrom(program);
        Files::Write(program + ".new", "new");
        std::filesystem::rename(program + ".new", program);
    }
    /// In place of the game's own; the first time, before the game begins.
    void Lay(const std::string& panel, const std::string& layout) {
        Files::MakeFolder(data + "/content/panels");
        // A failed ASSERT leaves this helper but not the test that called it; the test goes on
        // with its failure noted.
        ASSERT_TRUE(Files::Write(data + "/content/panels/" + panel + ".xml", layout));
    }
    void Lay(P panel, const std::string& layout) { Lay(EnumText(panel), layout); }
    static bool IsFree(const std::string& control) {
        // A control that isn't found counts as not free, and WhyNot is then never reached; an
        // empty reason means that a press would get through.
        Ref<Object> found = ScreenDriver::Find(control);
        return found && ScreenDriver::WhyNot(*found).empty();
    }

    int followed = 0;  ///< goods that were shown, or passed over
};

TEST_F(UnfitLayouts, APopUpIsPassedOver) {
    std::string whole;
    ASSERT_TRUE(Files::Read(ContentFolder() + "/panels/items/ReceiveReward_Window.xml", whole));
    Lay(P::ReceiveReward_Window, "");
    ToHub();
    auto receive = [&](const std::string& layout) {
        Lay(P::ReceiveReward_Window, layout);
        // The callback is how the game goes on after the goods. If a page that can't be made
        // dropped it, the player would wait for a closing that never comes.
        UIGameManager::SetGetWindowUI(static_cast<int>(AllItems::Gold), 5, 0, [&] { followed++; });
        Frames(2);
    };
    int passedOver = 0;
    // The layouts fail in different ways: an empty file, one cut off in the middle, an unknown
    // component, a handler its class doesn't have, and an object missing under its expected name.
    for (const std::string& layout : {
             std::string(), whole.substr(0, whole.size() / 2),
             Replace(whole, "<GetGoodsWindowManager", "<NewerWindow"),
             Replace(whole, "press=\"BtnOfClosePanel\"", "press=\"Leave\""),
             Replace(whole, "name=\"Plate\"", "name=\"Board\""),  // the class looks for it as it is made
         }) {
        receive(layout);
        // Both numbers run on through the loop, from 1 to 5, so a callback that was lost or called
        // twice for one layout shows at once.
        EXPECT_EQ(followed, ++passedOver);
        EXPECT_FALSE(IsShown(P::ReceiveReward_Window));
        EXPECT_EQ(Toast(), kMissed);
        EXPECT_TRUE(IsFree("MainPanel/Heroes")) << "nothing lies over the town";
    }
    receive(Replace(whole, "sprite=\"rays\"", "sprite=\"none\""));
    EXPECT_TRUE(IsShown(P::ReceiveReward_Window)) << "a picture less does no harm";
    // Still 5: the window is open this time, and its callback has to wait until the player closes
    // it.
    EXPECT_EQ(followed, passedOver);
}

TEST_F(UnfitLayouts, NobodyWaitsForAPageThatCantBeMade) {
    const struct {
        const char *page, *file, *way;  ///< out of it
    } pages[] = {{"Question", "/panels/Question.xml", "BtnOfYes"},
                 {"Video", "/panels/Video.xml", "BtnOfClose"},
                 {"DialogueSystem", "/templates/hub/DialogueSystem.xml", "BtnOfNextDialoge"}};
    for (bool isEmpty : {true, false}) {
        SCOPED_TRACE(isEmpty ? "empty" : "another version's");
        for (const auto& [page, file, way] : pages) {
            std::string layout;
            // For the empty round the || skips the reading, so layout stays empty; in the other
            // round the shipped text is read and the name of its way out is changed.
            ASSERT_TRUE(isEmpty || Files::Read(ContentFolder() + file, layout));
            Lay(page, Replace(layout, way, "ANewerWay"));
        }
        // The hub is entered once, with the empty files already laid. The second round changes the
        // files under the running game.
        if (isEmpty) ToHub();
        local->decide = nullptr;
        std::string heard;
        ZRVSDK::DoCharge(10, true, 5, 1, [&](bool paid) { heard += paid ? "paid " : "refused "; });
        Frames(3);
        EXPECT_EQ(Toast(), kMissed);
        ZRVSDK::ShowAdAndVideo(-1, [&](bool seen, auto...) { heard += seen ? "seen " : "not seen "; });
        Frames(3);
        UIGameManager::PlayDialougue(0, [&] { heard += "said"; }, 1);
        // Whoever asked gets an answer: the charge counts as refused and the video as not seen,
        // while the dialogue simply goes on. No frames pass after PlayDialougue, so its callback
        // has to come within the call.
        EXPECT_EQ(heard, "refused not seen said");
        // A page that failed must not leave itself counted as being in front, nor leave its object
        // in the world.
        EXPECT_EQ(Patience::pagesInFront, 0);
        EXPECT_FALSE(World::FindObject("Phone"));
    }
}

TEST_F(UnfitLayouts, AScreenLeadsBackToTheOneBefore) {
    Lay(P::HerosMapPanel, "");
    ToHub();
    Press("MainPanel/Heroes");
    Frames(2);
    EXPECT_EQ(Toast(), kMissed);
    Wait(0.5f);  // a second click at once would still be meant for what has gone
    // It isn't enough that the main panel is back; its button must take presses again, with
    // nothing left lying over it.
    EXPECT_TRUE(IsShown(P::MainPanel) && IsFree("MainPanel/Heroes"));
}

TEST_F(UnfitLayouts, WhereNoScreenIsLeftTheGameStartsAgain) {
    Lay(P::SuccessPanel, "");
    ToHub();
    ToBattle();
    // In the hub the main panel was there to go back to. After a battle no screen remains behind
    // this page, so the game has to ask for a restart.
    UIGameManager::OpenSuccessPanel();
    Frames(2);
    EXPECT_NE(Question().find("some of its files are missing or damaged"), std::string::npos) << Question();
    Press("confirm");
    Frames(2);
    EXPECT_TRUE(LocalPhone::restartAsked);
}

TEST_F(UnfitLayouts, AnUpdatedGameAsksToBeStartedAgainOnceTheFightsEndIsRead) {
    ToHub();
    ToBattle();
    Update();
    Wait(1);
    EXPECT_EQ(Question(), "");
    // Set by hand, as the battle isn't played to its end here.
    GameManager::Instance->gamestate = GameState::Win;
    UIGameManager::OpenSuccessPanel();
    Wait(12);
    EXPECT_EQ(Question(), "") << "who has won sees what";
    Press("BtnExit_UI");
    Frames(2);
    EXPECT_NE(Question().find("has been updated"), std::string::npos) << Question();
    Press("confirm");
    Frames(2);
    EXPECT_TRUE(LocalPhone::restartAsked);
}

TEST_F(UnfitLayouts, AnUpdatedGameAsksAtOnceWhereThePageAfterAFightCantBeMade) {
    std::string whole;
    ASSERT_TRUE(Files::Read(ContentFolder() + "/panels/stages/NormalFailPanel.xml", whole));
    Lay(P::NormalFailPanel, "");
    ToHub();
    for (const std::string& layout : {
             std::string(),
             Replace(whole, "<lost-prize name=\"Plot{i}\" repeat=\"6\"/>",  // the class fails as it opens
                     "<object name=\"Plot{i}\" repeat=\"6\"><image name=\"Icon\"/><label "
                     "name=\"Num\"/></object>"),
         }) {
        ToBattle();
        Update();
        Lay(P::NormalFailPanel, layout);
        GameManager::Instance->gamestate = GameState::Fail;
        UIGameManager::OpenFailPanel();
        Frames(2);
        EXPECT_NE(Question().find("has been updated"), std::string::npos) << Question();
        EXPECT_FALSE(IsShown(P::NormalFailPanel));
        // Ends the pretended update before the answer, so that the second round enters its battle
        // without one pending.
        Program::RunsFrom("");
        Press("confirm");
    }
}
