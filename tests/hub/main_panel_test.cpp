// The main panel with its town, the resource bar and the notices.
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/Screens.h"
#include "engine/ui/Touches.h"
#include "hub/TownOffers.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/ConsumeAndSettingManager.h"
#include "hub/ui/town/SummonStage.h"
#include "hub/ui/town/TownCamera.h"
#include "items/GiftDataManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "recharge/ui/AdsMainManager.h"
#include "recharge/ui/ChargingPanel.h"
#include "recharge/ui/FreeVideos.h"
#include "save/MPlayerPrefs.h"
#include "save/NewInTown.h"
#include "save/PlayerDataManager.h"
#include "sdk/ui/CheckChannel.h"
#include "shell/Scene3DManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/ui/CueNotOFuntionManager.h"
#include "shell/ui/Picker.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

namespace {

using P = PanelName;

// Plays the main panel and the 3D town behind it with touches, keys, screen sizes and clock moves,
// and reads back which panels, marks and texts are on. Much of what it checks is decided when the
// panel opens, so ComeBack sets the player's stage and then opens it anew. Buildings are touched
// at pixels projected through the town camera, so a point holds only while the camera stays where
// it was. Saved marks such as "fivestar" and "YetShow" and the static offer flags influence which
// popups come, so tests set them before ComeBack.
class Town : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
    }
    /// Shows the main panel anew, for a player who has come that far.
    void ComeBack(int progress) {
        // The stage is set before anything opens, so the panel and its popups find the new value.
        PlayerDataManager::Instance()->Player.Scene = progress;
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        while (panels->GetPopOpenPanel() != P::Null) panels->HidePanel(panels->GetPopOpenPanel());
        // The current page is hidden even if it is the main panel itself; that way a second
        // ComeBack with the same stage is a real new opening, which the tests for notices shown
        // once depend on.
        panels->HidePanel(panels->GetCurrentOpenPanel());
        panels->OpenPanel(P::MainPanel, true, true);
        Frames(2);
    }
    static Vec2 PointOn(const std::string& building) {
        Ref<Scene3DManager> scene = Scene3DManager::Instance();
        // Aims 5 units above the middle of the plot, at the building rather than the ground it
        // stands on.
        Vec3 middle = scene->Main3D->Find("Ground/" + building + "/Plot")->Position() + Vec3{0, 5, 0};
        Vec3 pixel = scene->CameraBig->WorldToScreen(middle);
        return {pixel.x, pixel.y};
    }
    void Touch(Vec2 down, Vec2 up) {
        Input::SetPointer(0, down, true);
        // Press and release each get frames of their own, so the town sees a finger go down and
        // later come up, not both at once.
        Frames(2);
        Input::SetPointer(0, up, false);
        Frames(2);
    }
    void Tap(const std::string& building) { Touch(PointOn(building), PointOn(building)); }
    void PanToTheRightEnd() {
        // Each drag pulls the view 900 pixels to the left. The camera stops at the edge, so three
        // drags end in the same place wherever they began, and the wait lets it come to rest.
        for (int i = 0; i < 3; i++) ScreenDriver::Drag(Vec2{1100, 300}, Vec2{200, 300});
        Wait(1);
    }
    static Vec3 CameraPlace() { return Scene3DManager::Instance()->Camera3D->LocalPosition(); }
    static bool Seen(const std::string& mark) { return ScreenDriver::Find("MainPanel/" + mark)->IsOn(); }
};

TEST_F(Town, ADotIsSomethingToDoAndARibbonSomethingNew) {
    EXPECT_FALSE(Seen("Gifts/Dot")) << "all there is for sale";
    EXPECT_TRUE(Seen("Skins/New"));
    EXPECT_FALSE(Seen("Guild/New")) << "nobody may enter yet";
    ComeBack(30);
    EXPECT_TRUE(Seen("Guild/New"));
    EXPECT_FALSE(Seen("Bag/Dot"));
    GiftDataManager::Instance()->AddToPackage(GiftDataManager::Instance()->getGiftData(4001));
    // The panel isn't opened again here: the dot has to appear on the one already shown.
    Frames(3);
    EXPECT_TRUE(Seen("Bag/Dot"));
}

TEST_F(Town, ItFitsEveryScreen) {
    Wait(1);
    Shot("town-new");
    // Marks the FiveStar_Window as done with; otherwise it would open from stage 9 on and lie over
    // the town.
    MPlayerPrefs::SetInt("fivestar", 1);
    ComeBack(24);
    Wait(0.6f);
    Shot("town-notice");
    // Closing the notice sends the camera to the building it announced, so the next picture shows
    // the right side of the town.
    Press("BtnOk");
    Wait(1.7f);
    Shot("town-right");
    for (auto [width, height] : {std::pair{1024, 768}, {1680, 720}}) {
        Graphics::Resize(width, height);
        // The panel is destroyed and not just hidden, so that it is built again for the new size.
        UIManagerBase::Instances->DestroyPanel(P::MainPanel);
        Frames();
        ComeBack(24);
        Wait(1);
        Shot("town-" + NumberText(width));
    }
    EXPECT_EQ(Wrong(), "");
}

/// What is written or can be pressed there, as one box of pixels; none for what isn't seen.
std::optional<Rect> SeenBox(const Object& sign) {
    // Starts as an inverted box, so the first item sets all four edges, and a sign without a
    // visible item is still inverted at the end.
    Vec2 low{1e6f, 1e6f}, high{-1e6f, -1e6f};
    const ScreenList& list = ScreenList::Gather();
    for (const ScreenList::Item* item : list.items) {
        // The clip is applied sideways only; the heights of an item are taken as they are.
        const Rect room = list.ClipPixels(item->clip);
        // What has faded to less than half counts as not seen.
        if (!item->object->IsBelow(&sign) || item->fade < 0.5f) continue;
        Rect box = item->pixels;
        if (auto label = dynamic_cast<const Label*>(item->graphic)) {
            // A label's box is usually wider than its text, so the spare width is cut equally from
            // both sides. A box at 100 that is 200 wide, with a text of 60 units at 2 pixels each,
            // has 80 to spare and becomes 140 to 260. A text wider than its box leaves the box
            // unchanged.
            const float spare = std::max(0.0f, box.w - label->PreferredSize().x * item->pixelsPerUnit);
            box = {box.x + spare / 2, box.y, box.w - spare, box.h};
        }
        low = {std::min(low.x, std::max(box.x, room.x)), std::min(low.y, box.y)};
        high = {std::max(high.x, std::min(box.x + box.w, room.x + room.w)), std::max(high.y, box.Top())};
    }
    // Also covers a single item beyond the edge: one that begins at 1500 in a room that ends at
    // 1280 gets low 1500 and high 1280, and so no box.
    if (low.x > high.x) return {};
    return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

TEST_F(Town, NoTwoSignsMeet) {
    MPlayerPrefs::SetInt("fivestar", 1);
    for (auto [width, height] : {std::pair{1280, 720}, {1024, 768}, {1680, 720}}) {
        Graphics::Resize(width, height);
        UIManagerBase::Instances->DestroyPanel(P::MainPanel);
        for (int progress : {3, 54}) {
            ComeBack(progress);
            // Popups that come with the opening are closed first, as they would lie over the signs
            // to be measured.
            while (UIManagerBase::Instances->GetPopOpenPanel() != P::Null)
                UIManagerBase::Instances->HidePanel(UIManagerBase::Instances->GetPopOpenPanel());
            List<Ref<Object>> signs;
            for (auto& sign : World::FindAll<TownSign>()) signs.push_back(&sign->Owner());
            for (const char* alone : {"Profile", "Banners", "More", "Back"})
                signs.push_back(ScreenDriver::Find(std::string("MainPanel/") + alone));
            for (const char* side : {"Offers", "Goals", "androidOnly2"}) {
                const Ref<Object> group = ScreenDriver::Find(std::string("MainPanel/") + side);
                // The groups and nearly all their entries are switched on whatever the stage says,
                // so the fullest possible columns are measured. The two names excepted below stay
                // off.
                group->SetOn(true);
                for (int i = 0; i < group->ChildCount(); i++) {
                    const std::string name = group->Child(i)->Name();
                    group->Child(i)->SetOn(name != "iosOnly" && name != "signOppoButton");
                    signs.push_back(group->Child(i));
                }
            }
            // Sets, because the same pair may meet at many camera places and should be reported
            // once.
            std::set<std::string> seen, wrong;
            const Ref<TownCamera> camera = ScreenDriver::Find("MainPanel")->Get<TownCamera>();
            // Walks the camera from one end of its path to the other in steps of one unit, since
            // town signs shift against the fixed ones as it moves. The angle follows the place: x
            // = -13 gives 180 + 20.8 = 200.8, the same value the test of the camera's edge
            // expects.
            for (float x = camera->POS_X; x >= -camera->POS_X; x -= 1) {
                camera->Place({x, 6, 40}, {9, 180 - 1.6f * x, 0});
                Wait(0.25f);
                std::vector<std::pair<std::string, Rect>> boxes;
                for (auto& sign : signs)
                    if (auto box = SeenBox(*sign)) boxes.emplace_back(sign->Name(), *box);
                for (size_t a = 0; a < boxes.size(); a++) {
                    seen.insert(boxes[a].first);
                    // Starting after a compares each pair once and no sign with itself.
                    for (size_t b = a + 1; b < boxes.size(); b++) {
                        const Rect &one = boxes[a].second, &other = boxes[b].second;
                        constexpr float kTouch = 1;  // neighbours in a row
                        // Two boxes meet only if they overlap by more than kTouch in both
                        // directions. If one ends at 100, a neighbour that begins at 99.5 passes,
                        // as 100.5 isn't below 100, while one that begins at 98 is reported.
                        if (one.x + kTouch < other.x + other.w && other.x + kTouch < one.x + one.w &&
                            one.y + kTouch < other.Top() && other.y + kTouch < one.Top())
                            wrong.insert(boxes[a].first + " meets " + boxes[b].first);
                    }
                }
            }
            EXPECT_EQ(Join({wrong.begin(), wrong.end()}, "\n"), "") << width << " wide, stage " << progress;
            // A sign that is on but had no box at any camera place would have passed unmeasured,
            // so each has to be seen at least once on the way.
            for (auto& sign : signs)
                EXPECT_TRUE(!sign->IsOn() || seen.contains(sign->Name())) << sign->Name();
        }
    }
}

TEST_F(Town, ArrowsLeadThroughItAndBack) {
    Wait(1);
    // The camera starts at one end, and the other end is its mirror image: from 13 the arrows lead
    // to 0 and -13, and back the same way.
    const float end = CameraPlace().x;
    const auto go = [&](const std::string& arrow) {
        // Press must succeed before the ride is measured; the second of waiting lets the camera
        // arrive.
        EXPECT_EQ(ScreenDriver::Press("MainPanel/" + arrow + "/Go"), "");
        Wait(1);
        return CameraPlace().x;
    };
    EXPECT_FALSE(Seen("Back"));
    EXPECT_NEAR(go("More"), 0, 0.1f) << "the middle isn't passed by";
    EXPECT_TRUE(Seen("Back"));
    EXPECT_NEAR(go("More"), -end, 0.1f);
    EXPECT_FALSE(Seen("More"));
    EXPECT_NEAR(go("Back"), 0, 0.1f);
    EXPECT_NEAR(go("Back"), end, 0.1f);
}

TEST_F(Town, AToastCoversNoButton) {
    // These two offers are switched on by hand, so that they are among the buttons checked
    // whatever the stage.
    for (const char* offer : {"FestivalButton", "activityIcon"})
        ScreenDriver::Find(std::string("MainPanel/") + offer)->SetOn(true);
    Tell("Win stage 3-9 to open the chat.");
    Wait(0.5f);
    Shot("town-toast");
    const Ref<Object> toast = ScreenDriver::Find("Toast(Clone)/Face");
    // The toast is dereferenced below, so the test can't go on without it.
    ASSERT_TRUE(toast);
    const Rect room = toast->GetBox()->LocalRect();
    // The corners are turned into pixels, because the touch points of the buttons are pixels too
    // and the toast may have a scale of its own.
    const Vec3 low = ToPixels(*toast).Point({room.x, room.y, 0}),
               high = ToPixels(*toast).Point({room.x + room.w, room.Top(), 0});
    for (const Ref<Button>& button : ScreenDriver::Find("MainPanel")->GetAllBelow<Button>()) {
        const Vec2 at = ScreenPointOf(button->Owner());
        // Only a button that really receives a touch at its middle counts.
        if (TouchedFrom(ScreenObjectAt(at).Get()) != &button->Owner()) continue;  // a banner that waits
        EXPECT_FALSE(at.x > low.x && at.x < high.x && at.y > low.y && at.y < high.y)
            << button->Owner().Name();
    }
}

TEST_F(Town, ABuildingOpensWithItsStage) {
    MPlayerPrefs::SetInt("fivestar", 1);
    // The stage from which the building opens, the ShowID its notice has before that, the panel it
    // leads to, and whether the camera has to be moved first.
    struct Case {
        const char* building;
        int progress, notice;
        P panel;
        bool farRight;
    };
    for (Case c : {Case{"Prison", 6, 3, P::WPrisonPanel, false},
                   {"Tech", 8, 4, P::ScienceTechnologyPanel, false},
                   {"Tower", 15, 0, P::WPlasmaTowerPanel, false},
                   {"Guard", 19, 2, P::BossSelectPanel, true},
                   {"Airport", 24, 1, P::HomeDisplayPanel, true}}) {
        SCOPED_TRACE(c.building);
        // YetShow is kept one behind the player's stage in both halves. For the prison that is 4
        // at stage 5, where it is still closed, and then 5 at stage 6, where it opens.
        MPlayerPrefs::SetInt("YetShow", c.progress - 2);
        ComeBack(c.progress - 1);
        if (c.farRight) PanToTheRightEnd();
        // Worked out after the pan, since it depends on the camera. The same pixel is touched
        // again after the second ComeBack, so reopening the panel mustn't move the camera.
        Vec2 point = PointOn(c.building) +
                     Vec2{0, c.notice == 0 || c.notice == 4 ? 50.f : 0.f};  // over what stands in front
        Touch(point, point);
        EXPECT_TRUE(IsShown(P::CueNotOpen_Window));
        EXPECT_EQ(CueNotOFuntionManager::ShowID, c.notice);
        MPlayerPrefs::SetInt("YetShow", c.progress - 1);
        ComeBack(c.progress);
        Touch(point, point);
        Wait(1);
        EXPECT_TRUE(IsShown(c.panel));
    }
    // The airport has to be the last case: it leaves the town for another scene, and a case after
    // it would find no town to touch.
    EXPECT_EQ(World::SceneName(), "jiayuan");
    // The hometown begins its own guide on a first visit, so it is ended before Escape is to lead
    // back.
    TutorialStepAnaly::Instance()->EndTutorial();
    ScreenDriver::PressKey("Escape");
    AwaitScene();
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Town, TheWayToTheHometownLeadsThereFromAnotherPageToo) {
    ComeBack(30);
    Open(P::WShopPanel);
    // Makes sure the way starts from a page other than the town, or the test would show nothing.
    ASSERT_FALSE(IsShown(P::MainPanel));
    OpenFromTown(P::HomeDisplayPanel);
    AwaitScene();
    EXPECT_TRUE(IsShown(P::HomeDisplayPanel));
    EXPECT_FALSE(IsShown(P::WShopPanel));
}

TEST_F(Town, OnlyAPlainTapEntersABuilding) {
    // Down on one building and up on another enters neither.
    Touch(PointOn("Prison"), PointOn("Story"));
    // Starts on a building but moves 30 pixels, so it is a pan and not a tap.
    ScreenDriver::Drag(PointOn("Story"), PointOn("Story") + Vec2{-30, 0});
    EXPECT_TRUE(IsShown(P::MainPanel));
    EXPECT_FALSE(IsShown(P::CueNotOpen_Window));
    // The drag may have moved the camera; after the wait the pixel for the tap is worked out from
    // where it has come to rest.
    Wait(1);
    Tap("Story");
    EXPECT_TRUE(IsShown(P::TollgatePanel));
}

TEST_F(Town, AGuideLetsNobodyIntoAnotherBuilding) {
    constexpr int kToTheSummonStage = 5;
    MPlayerPrefs::SetInt("YetShow", 5);
    ComeBack(6);
    UIGameManager::ToPlayTutorial(kToTheSummonStage);
    TutorialStepAnaly::Instance()->PlayTutorial(1);
    Wait(1);
    ASSERT_TRUE(TutorialStepAnaly::TutorialPlaying);
    // The prison is open from stage 6, so only the guide can be what keeps the player out.
    Tap("Prison");
    Wait(0.5f);
    EXPECT_FALSE(IsShown(P::WPrisonPanel));
    // The place the guide points to does take the tap, and that ends the guide.
    Tap("Summon");
    Wait(0.5f);
    EXPECT_TRUE(IsShown(P::WShopPanel));
    EXPECT_FALSE(TutorialStepAnaly::TutorialPlaying);
}

/// Plates and buildings stand in the town, where the shade over the screen doesn't reach.
TEST_F(Town, WhileAGuidePointsNothingElseTakesAPress) {
    MPlayerPrefs::SetInt("fivestar", 1);
    ComeBack(40);
    Ref<TutorialStepAnaly> guide = TutorialStepAnaly::Instance();
    List<Tutorial> steps;
    // Gathers the steps from the tutorials in the scene itself, those of switched-off objects too,
    // so a step added there later is checked without a change here.
    for (auto& top : World::TopObjects())
        for (auto& tutorial : top->GetAllBelow<TutorialSystem>(true))
            for (auto& step : tutorial->TutorialStep)
                if (step.isClick && step.ButtonPath.starts_with("MainPanel/")) steps.push_back(step);
    // Guards against a filter that finds next to nothing and lets the loop below pass unrun.
    EXPECT_GT(steps.Count(), 10);
    // A tutorial of the test's own, which holds one step at a time, so each can be begun without
    // the steps before it.
    Ref<TutorialSystem> tutorial = Object::Make("Tutorial")->Add<TutorialSystem>();
    const auto begin = [&](const Tutorial& step) {
        tutorial->TutorialStep = {step};
        TutorialStepAnaly::BeginTutorial(tutorial);
        Wait(0.3f);
        return guide->GreenBox->IsOn();
    };
    const Ref<Camera> camera = Scene3DManager::Instance()->CameraBig;
    int tapped = 0, entered = 0;
    for (auto& step : steps) {
        SCOPED_TRACE(step.ButtonPath);
        // The button may be hidden at this stage, and the guide needs something to frame.
        ScreenDriver::Find(step.ButtonPath)->SetOn(true);
        ASSERT_TRUE(begin(step));
        EXPECT_EQ(ScreenDriver::Pressable().size(), 2u) << Join(ScreenDriver::Pressable(), "\n");
        List<Vec2> points;
        for (auto& sign : World::FindAll<TownSign>()) {
            // Each sign gives two points: its plate, and the middle of the body of the building it
            // belongs to.
            const Ref<Collider> body = sign->place->GetAbove<Collider>();
            const Vec3 pixel = camera->WorldToScreen(body->Owner().WorldPoint(body->center));
            points.insert(points.end(), {ScreenPointOf(sign->Owner()), {pixel.x, pixel.y}});
        }
        // Adds four points 8 pixels outside the edges of the frame. With its middle at 640, 360
        // and a reach of 50 by 30 they lie at x 582 and 698 and at y 322 and 398.
        const Vec2 frame = ScreenPointOf(*guide->GreenBox), reach = guide->GreenBox->GetBox()->Size() / 2;
        for (Vec2 way : {Vec2{-1, 0}, {1, 0}, {0, -1}, {0, 1}})
            points.push_back(frame + Vec2{way.x * (reach.x + 8), way.y * (reach.y + 8)});
        for (Vec2 point : points) {
            // Points where something other than the shade is on top, such as the framed button,
            // aren't part of this check.
            if (ScreenObjectAt(point) != guide->Mask) continue;
            // The pointer is moved there unpressed, to ask what lies under it. That has to come
            // before the touch, which may open another panel.
            Input::SetPointer(0, point, false);
            const Ref<Object> under = ObjectUnderPointer(*camera);
            const Ref<NameTip> building = under ? under->Get<NameTip>() : nullptr;
            const bool pointedAt = building && building->ThisName == step.NameIn3D;
            Touch(point, point);
            // Escape belongs to the trial: like the touch, it must neither leave the town nor end
            // the guide.
            ScreenDriver::PressKey("Escape");
            tapped++;
            if (!pointedAt) {
                ASSERT_TRUE(IsShown(P::MainPanel) && guide->GreenBox->IsOn())
                    << (building ? building->ThisName : "the ground") << " takes a press";
                continue;
            }
            // The building the step points to may be entered through the shade. That uses the step
            // up, so the panel is opened anew and the step begun again for the remaining points.
            entered++;
            EXPECT_FALSE(TutorialStepAnaly::TutorialPlaying) << "the shade would stay";
            guide->EndTutorial();
            ComeBack(40);
            ASSERT_TRUE(begin(step));
        }
        guide->EndTutorial();
    }
    // Both counters show that the loop really touched the shade and really entered a building;
    // without them, skipped points would pass unnoticed.
    EXPECT_GT(tapped, 50);
    EXPECT_GT(entered, 0) << "the summon circle is wider than the frame";

    // The finger goes down before the guide begins and comes up while it is shown; that release
    // must not enter the prison.
    Input::SetPointer(0, PointOn("Prison"), true);
    Frames(2);
    ASSERT_TRUE(begin(steps[0]));
    Input::SetPointer(0, PointOn("Prison"), false);
    Frames(2);
    EXPECT_TRUE(IsShown(P::MainPanel)) << "a finger that was down before the guide came";
}

TEST_F(Town, TheCameraStopsAtTheEdgeAndTheHeroFollowsTheStage) {
    Ref<Camera> small = Scene3DManager::Instance()->CameraSmall;
    EXPECT_EQ(CameraPlace(), (Vec3{13, 6, 40}));
    // The viewport is in fractions of the screen, so its middle times the width of 1280 gives
    // pixels: x 0.4 and w 0.2 would be 640. The hero's small picture has to stand over the summon
    // stage.
    EXPECT_NEAR((small->viewport.x + small->viewport.w / 2) * 1280, PointOn("Summon").x, 3);
    PanToTheRightEnd();
    EXPECT_NEAR(CameraPlace().x, -13, 0.01);
    EXPECT_NEAR(Scene3DManager::Instance()->Camera3D->LocalAngles().y, 200.8, 0.1);
    // With the stage out of sight the second camera is switched off, or the hero would hang over
    // another part of the town.
    EXPECT_FALSE(small->IsOn());
}

TEST_F(Town, AChestTakesTheHerosPlaceUnderThePillarOfLight) {
    Ref<Object> stand = Scene3DManager::Instance()->ModelParent;
    // The event is called directly instead of waiting for its hour. The chest comes only after the
    // light has played, hence the long wait.
    World::FindFirst<SummonStage>()->OnLightVariationAppear();
    Wait(21);
    EXPECT_EQ(stand->Child(0)->Name(), "Mbaoxiang_UI");
    Shot("town-pillar");
    // The same tap has two meanings: with the chest on the stand it opens the window of the light,
    // and with the hero back it opens the shop.
    Tap("Summon");
    EXPECT_TRUE(IsShown(P::LightVariation_Window));
    UIManagerBase::Instances->HidePanel(P::LightVariation_Window);
    World::FindFirst<SummonStage>()->OnLightVariationDisappera();
    Wait(0.6f);
    EXPECT_NE(stand->Child(0)->Name(), "Mbaoxiang_UI");
    Tap("Summon");
    EXPECT_TRUE(IsShown(P::WShopPanel));
}

TEST_F(Town, AFeatureIsAnnouncedOnce) {
    MPlayerPrefs::SetInt("fivestar", 1);
    ComeBack(7);
    EXPECT_FALSE(IsShown(P::OpenNewFunctions_Window));
    // The stage jumps from 7 to 10 and only the arena is announced. Features passed on the way are
    // made up for when their stages were noted, as the next test shows.
    ComeBack(10);
    ASSERT_TRUE(IsShown(P::OpenNewFunctions_Window));
    EXPECT_EQ(TextAt("OpenNewFunctions_Window/Heading"), "Arena");
    Press("BtnOk");
    Wait(1.6f);
    EXPECT_TRUE(Scene3DManager::Instance()->EffectClick[4]->IsOn());
    // Closing the notice moves the camera until the arena stands in the middle, at 640 of 1280
    // pixels.
    EXPECT_NEAR(PointOn("Arena").x, 640, 20);
    // The effect on the building is brief: on at 1.6 seconds after the press, off half a second
    // later.
    Wait(0.5f);
    EXPECT_FALSE(Scene3DManager::Instance()->EffectClick[4]->IsOn());
    ComeBack(10);
    EXPECT_FALSE(IsShown(P::OpenNewFunctions_Window));
}

TEST_F(Town, AFeatureIsAnnouncedSomeWinsLater) {
    MPlayerPrefs::SetInt("fivestar", 1);
    // Notes four wins in a row without a visit to the town between them.
    for (int stage : {7, 8, 9, 10}) NewInTown::Note(stage);
    for (const char* heading : {"Tech Bureau", "Arena"}) {
        // One notice for each opening, the earlier feature first, and none once the noted stages
        // are used up.
        ComeBack(11);
        ASSERT_TRUE(IsShown(P::OpenNewFunctions_Window)) << heading;
        EXPECT_EQ(TextAt("OpenNewFunctions_Window/Heading"), heading);
    }
    ComeBack(11);
    EXPECT_FALSE(IsShown(P::OpenNewFunctions_Window));
}

TEST_F(Town, OffersWaitForTheNoticeOfAFeature) {
    // Lets the offers come again, so that at stage 8 both an offer and the notice of a feature are
    // due. The notice wins the first opening, and the offer gets the next.
    TownOffers::yetOpenActivity = false;
    AdsMainManager::SaveData(0);
    ComeBack(8);
    EXPECT_EQ(UIManagerBase::Instances->JudgeHavePopUpWindow(), "OpenNewFunctions_Window");
    ComeBack(8);
    EXPECT_EQ(UIManagerBase::Instances->JudgeHavePopUpWindow(), "AdsMain_Window");
}

TEST_F(Town, PopUpsComeOnceAndFromTheirStage) {
    TownOffers::yetOpenActivity = false;
    // Counted before the windows open and compared at the end: a window that leaves its handler on
    // this shared event would make the number grow with each visit.
    int listeners = VipTowerSys::OnVipUpgradeEvent.Count();
    // Each stage that brings a popup is visited twice, and the second visit has to stay empty.
    for (auto [progress, popUp] : {std::pair{3, P::Null},
                                   {4, P::ActivityDravik_Window},
                                   {4, P::Null},
                                   {9, P::FiveStar_Window},
                                   {9, P::Null}}) {
        ComeBack(progress);
        EXPECT_EQ(UIManagerBase::Instances->GetPopOpenPanel(), popUp) << progress;
    }
    EXPECT_EQ(VipTowerSys::OnVipUpgradeEvent.Count(), listeners);
}

TEST_F(Town, AnOfferTakesNoPressThatWasMeantForTheTown) {
    PlayerDataManager::Instance()->Player.Scene = 9;
    UIManagerBase::Instances->OpenPanel(P::WShopPanel, true, true);
    Wait(1);
    ScreenDriver::PressKey("Escape");
    ASSERT_TRUE(IsShown(P::MainPanel) && IsShown(P::FiveStar_Window)) << "that press asked for the town";
    // Pressed without a wait, right after the offer appeared. The offer ignores it and closes only
    // for a press that comes a second later.
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(P::FiveStar_Window));
    Wait(1);
    ScreenDriver::PressKey("Escape");
    EXPECT_FALSE(IsShown(P::FiveStar_Window));
}

TEST_F(Town, ClosedButtonsSayWhatOpensThem) {
    MPlayerPrefs::SetInt("fivestar", 1);
    ComeBack(17);
    // At stage 17 the first three still show a lock, while the tournament has none and refuses for
    // another reason further down.
    for (const char* button : {"rankPanelButton", "Chat", "Guild", "tournament"})
        EXPECT_EQ(ScreenDriver::Find(button + std::string("/Lock"))->IsOn(),
                  button != std::string("tournament"));
    Press("rankPanelButton");
    EXPECT_EQ(Toast(), "Pass 2-8 to open the leaderboard!");
    Wait(3);
    // Far enough for the leaderboard, but still short of the stage that opens the chat and the
    // guild.
    ComeBack(27);
    Press("Chat");
    EXPECT_EQ(Toast(), "Can be opened after pass 3-9");
    Press("tournament");
    EXPECT_EQ(Question(), "Less than three characters can't enter the battle");
    Press("confirm");
    Press("Guild");
    EXPECT_EQ(TextAt("CueNotOpen_Window/Heading"), "Guild: win stage 3-9");
    Shot("town-closed");
    Press("BtnOk");
    Press("rankPanelButton");
    EXPECT_TRUE(IsShown(P::RankManagerPanel_Window));
}

TEST_F(Town, AVideoPaysOnceInItsWait) {
    int gold = ItemsManager::GetItems(AllItems::Gold);
    // The second round presses the same button during the wait. There is no video to watch then,
    // and since gold is compared with the amount at the start, a second payment would show as
    // 20000.
    for (int press = 0; press < 2; press++) {
        Press("FreeGold");
        if (press == 0) Press("Watch");
        Wait(10);
        EXPECT_EQ(IsShown(P::ReceiveReward_Window), press == 0);
        EXPECT_EQ(ItemsManager::GetItems(AllItems::Gold), gold + 10000);
        // Closes the reward window, so that the next round starts from a plain main panel.
        ComeBack(1);
    }
}

TEST_F(Town, TheWaitForAVideoGoesOnWhileThePanelIsHidden) {
    FreeVideos::SetCd(1, 300);
    Frames();
    EXPECT_EQ(TextAt("cdText1"), "4:59");
    UIManagerBase::Instances->HidePanel(P::MainPanel);
    // Time passes with nothing on screen to count it down, so on the return it must be worked out
    // from the clock: 300 - 100 leaves 200.
    World::PassRealTime(100);
    Frames();
    ComeBack(1);
    EXPECT_NEAR(FreeVideos::videoCD1, 200, 1);
    // -1 stands for no wait at all; the second video was never watched.
    EXPECT_EQ(FreeVideos::videoCD2, -1);

    // A start that lies a year ahead can't be true, so the wait is dropped instead of lasting
    // until then.
    FreeVideos::videoDTime1 = TimeDataManager::NowTime().shown.AddDays(365);
    ComeBack(1);
    EXPECT_EQ(FreeVideos::videoCD1, -1) << "the clock was wrong then";
}

TEST_F(Town, NobodyDrawsAnewWhileNothingHappens) {
    // Gives the opening time to settle, so that only the idle minute afterwards is counted.
    Wait(10);
    const int before = Preferences::Changes();
    Wait(60);
    EXPECT_LT(Preferences::Changes() - before, 5);
}

TEST_F(Town, TheResourceBar) {
    // Checks the edge of the short form: 999,998 + 1 is still written in full, and one more makes
    // 1,000,000, which is 100 times ten thousand.
    ItemsManager::SetItems(AllItems::Diamond, 999'998);
    ItemsManager::AddItems(AllItems::Diamond, 1);
    Frames();
    EXPECT_EQ(TextAt("Diamonds/Text"), "999999");
    ItemsManager::AddItems(AllItems::Diamond, 1);
    Frames();
    EXPECT_EQ(TextAt("Diamonds/Text"), "100Ten thousand");

    // Goods for nothing need both switches.
    UIGameManager::Instance()->OpenBuy = false;
    // OpenBuy alone is switched here, so the press leads to the charge panel and the amount stays
    // as it was.
    Press("ConsumeAndSetting/Diamonds");
    EXPECT_TRUE(IsShown(P::ChargePanel_Window));
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), 1'000'000);
    ComeBack(1);
    Press("ConsumeAndSetting/Coins");
    // The same panel opens on the page of whichever resource was pressed.
    EXPECT_TRUE(ChargingPanel::Instance()->coinContent->IsOn());
    ComeBack(1);
    ::Open(P::ChargePanel_Window);
    EXPECT_TRUE(ChargingPanel::Instance()->diamondContent->IsOn()) << "the last visit was for gold";
    ComeBack(1);
    UIGameManager::AllowTestButton = true;
    // With both switches set the press adds 5,000 at once: 1,000,000 becomes 1,005,000.
    Press("ConsumeAndSetting/Diamonds");
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), 1'005'000);

    UIGameManager::Instance()->OpenBuy = true;
    Press("ConsumeAndSetting/Energy");
    EXPECT_TRUE(IsShown(P::WShopPanel));
    // With no restorer the energy button led to the shop; a single one in the bag makes it offer
    // to use that instead.
    ItemsManager::AddItems(AllItems::SmallRestorer, 1);
    Press("ConsumeAndSetting/Energy");
    EXPECT_TRUE(IsShown(P::UseEnergyPower_Window));
}

}  // namespace
