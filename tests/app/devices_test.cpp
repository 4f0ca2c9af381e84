// What the README says of each device, from SDL's events on.
#include "app/Devices.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "battle/stage/ui/JoyStick.h"
#include "devtools/AutoPlayer.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/Touches.h"
#include "heroes/rows/HeroData.h"
#include "heropanels/ui/TeamGuide.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/DialogueSystem.h"
#include "save/PlayerDataManager.h"
#include "sdk/ui/CheckChannel.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/BattleTest.h"

using namespace devices;

namespace {

using P = PanelName;
/// Holds something down, or lets it go.
using Grip = std::function<void(bool held)>;

// How far the thumb is dragged for a push of length 1: {-1, 0} ends 70 pixels left of the stick's
// middle.
constexpr float kStickPixels = 70;

// The frames after the release let the game see it before the next press. The default 0.1 seconds
// come to three frames of 1/30.
void Tap(const Grip& grip, float seconds = kTap) {
    grip(true);
    Play(seconds);
    grip(false);
    Play(kTap);
}

// The control must exist at the moment of the call, since the result of Find is used without a
// check.
Vec2 PlaceOf(const std::string& control) { return ScreenPointOf(*ScreenDriver::Find(control)); }

// Plays the real game through a virtual gamepad, SDL key events and two fingers. The helpers turn
// a control of any device into a Grip, so that one script, ExpectToWork, can try the same battle
// with each of them. The left finger is for the stick, the right one for buttons.
class Devices : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        Events::Open();
        pad.emplace();
    }
    void TearDown() override {
        EXPECT_EQ(Wrong(), "");
        // The gamepad goes before its SDL subsystem is shut down, because its destructor still
        // calls SDL's joystick functions.
        pad.reset();
        BattleTest::TearDown();
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    }

    static Grip Key(SDL_Keycode key) {
        return [key](bool held) { HoldKey(key, held); };
    }
    Grip Button(SDL_GameControllerButton button) {
        // The grip looks at pad when it is used, so it works with a gamepad plugged in after it
        // was made. It must not be used while pad is empty.
        return [this, button](bool held) { pad->Hold(button, held); };
    }
    Grip Trigger() {
        return [this](bool held) { pad->HoldTrigger(held); };
    }
    Grip Stick(Vec2 way) {
        // Letting go is a push of zero, which centres the stick.
        return [this, way](bool held) { pad->Push(held ? way : Vec2{}); };
    }
    Grip FingerOn(const std::string& control) {
        // The place is looked up at each press, so a grip can be made before its panel exists; the
        // bindings are in fact built before the arena is entered. Letting go needs no place, so
        // the control may have vanished by then.
        return [this, control](bool held) { held ? right.Touch(PlaceOf(control)) : right.Lift(); };
    }
    Grip Thumb(Vec2 way) {
        return [this, way](bool held) { Steer(held ? way : Vec2{}); };
    }
    void Steer(Vec2 way) {
        // A zero push lifts the thumb, and so does a stick that can't be seen, for instance once
        // the battle is over.
        if (way == Vec2{} || !AutoPlayer::Sees("FightPanel/BtnJoystick")) return left.Lift();
        const Vec2 middle = PlaceOf("FightPanel/BtnJoystick");
        // A new touch has to land on the stick itself before it is dragged. A thumb that is
        // already down just moves on, so the direction changes without a release.
        if (!left.IsDown()) left.Touch(middle);
        left.Touch(middle + way * kStickPixels);
    }

    void MoveHandTo(Vec2 goal) {
        constexpr int kMostFrames = 100;
        constexpr float kNear = 20;  // pixels
        // Stops within 20 pixels of the goal or after 100 frames, a little over three seconds. It
        // doesn't report a miss; the caller's next expectation has to show it.
        for (int frame = 0; frame < kMostFrames && Length(goal - Input::Pointer()) > kNear; frame++) {
            // A push of length 1 whatever the distance. The loop's condition keeps the length
            // above 20, so this never divides by zero.
            pad->Push((goal - Input::Pointer()) / Length(goal - Input::Pointer()));
            Play(kFrame);
        }
        // Without this the stick would stay pushed after the hand has arrived.
        pad->Push({});
    }

    // In most lists the grips are alternatives for one action and are tried in turn. In skills and
    // heroes the position is the slot, so their order matters.
    struct Bindings {
        List<Grip> left, right, up, down, attack, skills, heroes, autoBattle, pause;
        Grip resume;
    };
    void ExpectToWork(const Bindings& bindings);
    void ExpectToMove(const List<Grip>& grips, Vec3 way);

    /// Repeats `act` until `done`, for at most that many seconds.
    static testing::AssertionResult Until(const std::function<bool()>& done, const std::function<void()>& act,
                                          float seconds) {
        // The limit is in real time, not in played seconds. Frames are played between the attempts
        // even while the game loads, when act is held back; otherwise the loading could not go on.
        for (double end = Time::RealNow() + seconds; !done(); Play(kTap)) {
            if (Time::RealNow() > end) return testing::AssertionFailure() << AutoPlayer::Whereabouts();
            if (!AutoPlayer::IsLoading()) act();
        }
        return testing::AssertionSuccess();
    }
    // The panel alone is not enough: during a dialogue or under a pop-up the controls of the fight
    // are not what a player would use.
    bool Fights() const {
        return IsShown(P::FightPanel) && !DialogueSystem::isPlayingDialogue &&
               UIManagerBase::Instances->JudgeHavePopUpWindow().empty();
    }

    static Ref<FightingPanelManager> Hud() { return FightingPanelManager::Instance(); }
    static Vec3 Place() { return Hero()->Owner().Position(); }

    std::optional<Gamepad> pad;
    Finger left, right;

private:
    void ExpectToStrike(const Bindings& bindings);
};

// ---- Each binding

void Devices::ExpectToMove(const List<Grip>& grips, Vec3 way) {
    for (const Grip& grip : grips) {
        const Vec3 start = Place();
        Tap(grip, 0.5f);
        // The dot product measures just the part of the way that goes in the wanted direction: for
        // {-1, 0, 0}, a move from x = 3 to x = -4 gives 7 and passes. Drifting sideways doesn't
        // count.
        EXPECT_GT(Dot(Place() - start, way), 5) << "towards " << way.x << " " << way.z;
        // Tap has played a few frames since the release, so a hero who still runs here has missed
        // it.
        EXPECT_EQ(Hero()->stateType, PlayerStateType::Idle);
    }
}

void Devices::ExpectToStrike(const Bindings& bindings) {
    Level()->EnemyAct = false;
    for (const Grip& grip : bindings.attack) {
        // The hero stays at one enemy by itself; it takes a press, or a button that is held, to go on.
        for (float ahead : {10.0f, -20.0f}) Spawn(10, Place() + Vec3{0, 0, ahead});
        Play(3);
        // Both must still be there after the wait, or the zero below would prove nothing about the
        // press.
        EXPECT_EQ(Level()->LevelEnemys.Count(), 2);
        Tap(grip, 6);
        EXPECT_EQ(Level()->LevelEnemys.Count(), 0);
        Tap(bindings.left[0]);
    }
    Ref<Enemy> foe = Spawn(10, Place() + Vec3{0, 0, 8}, 60);
    // Enough health to outlast the skills, so that each of them still finds an enemy.
    foe->roleInfo->CurHp = foe->roleInfo->HP = 1e7f;
    Play(3);
    for (int slot = 0; slot < bindings.skills.Count(); slot++) {
        // The mask has to be off first; only then does its being on afterwards show that this
        // press started the skill. The long wait at the end lets one skill finish before the next
        // is tried.
        EXPECT_FALSE(Hud()->SkillInfo[slot].CDMask->IsOn()) << "skill " << slot;
        Tap(bindings.skills[slot]);
        Play(1);
        EXPECT_TRUE(Hud()->SkillInfo[slot].CDMask->IsOn()) << "skill " << slot;
        Play(6);
    }
}

// The common script: walk, strike, change heroes, pause and resume, and switch the automatic mode.
// The parts share one arena and run in this order, so a part that leaves something on disturbs
// those after it.
void Devices::ExpectToWork(const Bindings& bindings) {
    EnterEmptyArena({5001, 5004, 5005}, 60, 6);
    Play(1);
    ExpectToMove(bindings.left, {-1, 0, 0});
    ExpectToMove(bindings.right, {1, 0, 0});
    ExpectToMove(bindings.up, {0, 0, 1});
    ExpectToMove(bindings.down, {0, 0, -1});
    ExpectToStrike(bindings);

    // Slot 0 comes last, when hero 2 is in play, so its press has to change something to pass.
    for (int slot : {1, 2, 0}) {
        for (auto& hero : PlayerManager::Instance->roleList)
            hero->roleInfo->haveSummon = true;  // or they step in
        Play(16);
        Tap(bindings.heroes[slot]);
        EXPECT_EQ(PlayerManager::RoleID, slot);
    }
    Play(2);
    for (const Grip& grip : bindings.pause) {
        Tap(grip);
        Play(1);
        EXPECT_TRUE(IsShown(P::Setting_Window));
        // A grip in pause may be a key that also closes the window, so going on is left to resume,
        // and the state is checked as well as the window.
        Tap(bindings.resume);
        Play(1);
        EXPECT_FALSE(IsShown(P::Setting_Window));
        EXPECT_EQ(State(), GameState::GameRun);
    }
    // One control does both: the first press turns the automatic mode on, the second turns it off
    // again.
    for (bool automatic : {true, false}) {
        Tap(bindings.autoBattle[0]);
        EXPECT_EQ(PlayerManager::isAutomod, automatic);
        Play(1);
    }
}

// Two keys are given for most actions, and both are tried. Return is used here only with the
// settings window open.
TEST_F(Devices, TheKeysWorkABattle) {
    ExpectToWork({.left = {Key(SDLK_a), Key(SDLK_LEFT)},
                  .right = {Key(SDLK_d), Key(SDLK_RIGHT)},
                  .up = {Key(SDLK_w), Key(SDLK_UP)},
                  .down = {Key(SDLK_s), Key(SDLK_DOWN)},
                  .attack = {Key(SDLK_j), Key(SDLK_SPACE)},
                  .skills = {Key(SDLK_k), Key(SDLK_l), Key(SDLK_u), Key(SDLK_i), Key(SDLK_o)},
                  .heroes = {Key(SDLK_1), Key(SDLK_2), Key(SDLK_3)},
                  .autoBattle = {Key(SDLK_t)},
                  .pause = {Key(SDLK_p), Key(SDLK_ESCAPE)},
                  .resume = Key(SDLK_RETURN)});
}

// A strikes during the battle and goes on from the settings window, so the same button is tested
// in both meanings.
TEST_F(Devices, AGamepadWorksABattle) {
    ExpectToWork({.left = {Stick({-1, 0})},
                  .right = {Stick({1, 0})},
                  .up = {Stick({0, 1})},
                  .down = {Stick({0, -1})},
                  .attack = {Button(SDL_CONTROLLER_BUTTON_A)},
                  .skills = {Button(SDL_CONTROLLER_BUTTON_X), Button(SDL_CONTROLLER_BUTTON_Y),
                             Button(SDL_CONTROLLER_BUTTON_LEFTSHOULDER),
                             Button(SDL_CONTROLLER_BUTTON_RIGHTSHOULDER), Trigger()},
                  .heroes = {Button(SDL_CONTROLLER_BUTTON_DPAD_LEFT), Button(SDL_CONTROLLER_BUTTON_DPAD_UP),
                             Button(SDL_CONTROLLER_BUTTON_DPAD_RIGHT)},
                  .autoBattle = {Button(SDL_CONTROLLER_BUTTON_BACK)},
                  .pause = {Button(SDL_CONTROLLER_BUTTON_B), Button(SDL_CONTROLLER_BUTTON_START)},
                  .resume = Button(SDL_CONTROLLER_BUTTON_A)});
    // After a battle with the gamepad the labels must name its controls, not the keys.
    EXPECT_EQ(TextAt("AttackKey") + " " + TextAt("PauseKey") + " " + TextAt("StickKey"), "A Start Stick");
    Shot("hud-gamepad");
}

TEST_F(Devices, TheTipNamesWhatThePlayerHolds) {
    EnterEmptyArena();
    Hud()->TipsBox->Parent()->SetOn(true);
    // Uses the device first and reads the tip afterwards, as the text follows the device used
    // last. The start of the text is enough, so the rest may change freely.
    auto reads = [this](const Grip& grip, std::string_view start) {
        Tap(grip);
        return TextAt("FightPanel/TipsBox").starts_with(start);
    };
    const Grip key = Key(SDLK_a), button = Button(SDL_CONTROLLER_BUTTON_A);
    EXPECT_TRUE(reads(key, "Drag the stick, or press W A S D"));
    EXPECT_TRUE(reads(button, "Push the left stick"));
    // From here on clicks make the hero walk. The gamepad's tip must stay the same, while the one
    // for keys and mouse changes.
    Hud()->BtnOfChangeControl(true);
    EXPECT_TRUE(reads(button, "Push the left stick")) << "also when clicks walk";
    EXPECT_TRUE(reads(key, "Click the golden marker, or hold W A S D"));
}

TEST_F(Devices, KeysAndAGamepadMoveAHeroWhoFollowsClicks) {
    EnterEmptyArena();
    Play(1);
    // Turns on walking by clicks before the moves, so the test shows that this mode doesn't shut
    // out the keys or the stick.
    Hud()->BtnOfChangeControl(true);
    ExpectToMove({Key(SDLK_a), Stick({-1, 0})}, {-1, 0, 0});
    ExpectToMove({Key(SDLK_d), Stick({1, 0})}, {1, 0, 0});
}

TEST_F(Devices, AMouseMeansClicksUntilThePlayerChoosesTheStick) {
    EnterEmptyArena();
    EXPECT_FALSE(PlayerManager::isClickMove);
    // The mouse appears in the middle of a battle, so the mode has to change without a new arena
    // being entered.
    Input::SetMouse(true);
    Play(kTap);
    EXPECT_TRUE(PlayerManager::isClickMove) << "also when it is first moved in a battle";
    EnterEmptyArena();
    EXPECT_TRUE(PlayerManager::isClickMove);
    // The player's own choice must outlast the next entry, although the mouse is still there and
    // would by itself mean clicks.
    Hud()->BtnOfChangeControl(false);
    EnterEmptyArena();
    EXPECT_FALSE(PlayerManager::isClickMove);
    // The setting belongs to Input and not to this fixture, so it is put back for the tests that
    // follow.
    Input::SetMouse(false);
}

TEST_F(Devices, FingersWorkABattle) {
    List<Grip> skills, heroes;
    // The names run from Skill0 to Skill4 and from Hero0 to Hero2, in the order of the slots that
    // ExpectToWork checks.
    for (int slot = 0; slot < 5; slot++) skills.push_back(FingerOn("FightPanel/Skill" + NumberText(slot)));
    for (int slot = 0; slot < 3; slot++) heroes.push_back(FingerOn("FightPanel/Hero" + NumberText(slot)));
    ExpectToWork({.left = {Thumb({-1, 0})},
                  .right = {Thumb({1, 0})},
                  .up = {Thumb({0, 1})},
                  .down = {Thumb({0, -1})},
                  .attack = {FingerOn("FightPanel/AttackButton")},
                  .skills = skills,
                  .heroes = heroes,
                  .autoBattle = {FingerOn("FightPanel/BtnAutoFight")},
                  .pause = {FingerOn("FightPanel/BtnSetting")},
                  .resume = FingerOn("Continue")});
}

// ---- What only these devices do

TEST_F(Devices, OneThumbStaysWhileTheOtherComesAndGoes) {
    EnterEmptyArena();
    const Grip attack = FingerOn("FightPanel/AttackButton");
    Ref<Object> button = ScreenDriver::Find("FightPanel/AttackButton");
    attack(true);
    Steer({-1, 0});
    Play(0.3f);
    EXPECT_TRUE(IsHeld(*button));
    // The right finger lifts, comes back and lifts again while the left one keeps steering. Each
    // time the button must follow the right finger, and the stick must stay pushed almost fully to
    // the left.
    for (bool held : {false, true, false}) {
        attack(held);
        Play(0.3f);
        EXPECT_EQ(IsHeld(*button), held);
        EXPECT_LT(JoyStick::Instance()->TouchedAxis().x, -0.9f);
    }
    // The same the other way round: now the thumb leaves, and the button must stay held.
    attack(true);
    Steer({});
    Play(0.3f);
    EXPECT_TRUE(IsHeld(*button));
    EXPECT_FALSE(JoyStick::Instance()->isTouched);
}

TEST_F(Devices, TouchesBetweenTwoFramesAreEachSeenWhereTheyWereMade) {
    EnterEmptyArena();
    Steer({1, 0});
    // No frame is played between these touches, so they wait in the queue together and are taken
    // in one go. The switch is pressed and released within that one frame.
    for (bool held : {true, false}) FingerOn("FightPanel/BtnAutoFight")(held);
    // A further touch elsewhere, still before any frame. If the game looked just at the last
    // position, the press on the switch would be placed in the middle of the screen and the
    // automatic mode would stay off.
    right.Touch(Device::ScreenSize() / 2);
    Play(0.5f);
    EXPECT_TRUE(PlayerManager::isAutomod);
}

TEST_F(Devices, AGamepadThatIsPulledOutHoldsNothingAndANewOneIsTaken) {
    EnterEmptyArena();
    // A tilt of a tenth on both axes, as from a stick that no longer centres, must not make the
    // hero walk.
    pad->Push({0.1f, -0.1f});
    Play(0.5f);
    EXPECT_EQ(Hero()->stateType, PlayerStateType::Idle) << "a worn stick";
    pad->Push({-1, 0});
    Play(0.3f);
    EXPECT_EQ(Hero()->stateType, PlayerStateType::Run);
    // Pulled out with the stick still pushed: the destructor doesn't centre it, so no release is
    // reported and the game itself has to drop the push.
    pad.reset();
    Play(0.3f);
    EXPECT_EQ(Hero()->stateType, PlayerStateType::Idle);
    pad.emplace();
    Play(0.3f);
    // The new gamepad must steer as the old one did, without entering the arena again.
    ExpectToMove({Stick({1, 0})}, {1, 0, 0});
}

TEST_F(Devices, AGamepadReachesTheButtonsAndBuildingsOfTheTown) {
    ToHub();
    PlayerDataManager::Instance()->Player.Scene = 20;
    Play(2);
    Tap(Button(SDL_CONTROLLER_BUTTON_DPAD_LEFT));
    // Stops the test here when nothing has the focus, as the next lines use it without a check.
    ASSERT_TRUE(KeyFocus());
    EXPECT_EQ(KeyFocus()->Name(), "Adventure");
    // Walks left until the focus is on the bag, in at most ten steps, so that a changed layout
    // ends in a failed expectation and not in an endless loop.
    for (int step = 0; step < 10 && KeyFocus()->Name() != "Bag"; step++)
        Tap(Button(SDL_CONTROLLER_BUTTON_DPAD_LEFT));
    Tap(Button(SDL_CONTROLLER_BUTTON_A));
    Play(1);
    EXPECT_TRUE(IsShown(P::BackpackPanel));
    Tap(Button(SDL_CONTROLLER_BUTTON_B));
    Play(2);
    ASSERT_TRUE(IsShown(P::MainPanel));
    while (AutoPlayer::ClearTheWay()) Play(1);

    for (auto& tip : World::FindAll<NameTip>())
        if (Object& plot = tip->Owner(); ScreenDriver::PathOf(plot).ends_with("/Tower/Plot")) {
            // The building has no button on the screen, so the middle of its collider is turned
            // into screen coordinates and the hand is sent there. X then acts on what lies under
            // the hand.
            const Vec3 seen = Camera::Main()->WorldToScreen(plot.WorldPoint(plot.Get<Collider>()->center));
            MoveHandTo({seen.x, seen.y});
        }
    Tap(Button(SDL_CONTROLLER_BUTTON_X));
    Play(2);
    EXPECT_TRUE(IsShown(P::WPlasmaTowerPanel));
}

// ---- A new player

TEST_F(Devices, TwoThumbsWinTheFirstBattle) {
    ToTitle();
    // Each second blow is the plain attack, with the two skills in between: turns 0 to 4 give
    // Skill4, the attack, Skill0, the attack and Skill4 again.
    static constexpr Array kBlows{"Skill4", "AttackButton", "Skill0", "AttackButton"};
    int turn = 0;
    auto act = [&] {
        if (!Fights()) {
            Steer({});
            // Outside a fight one control is tapped per call, the first of these that is there and
            // switched on. The thumb is lifted beforehand, so that no push is carried into a
            // dialogue or the next screen.
            for (const char* control : {"BtnStartGame", "Skip", "NextLine"})
                if (Ref<Object> found = ScreenDriver::Find(control); found && found->IsOn())
                    return Tap(FingerOn(control));
            return;
        }
        const AutoPlayer::Move move = AutoPlayer::NextMove();
        Steer(move.push);
        if (move.strikes) Tap(FingerOn(std::string("FightPanel/") + kBlows[turn++ % kBlows.Count()]));
    };
    EXPECT_TRUE(Until([&] { return IsShown(P::SelectDefaultRole); }, act, 300));
}

/// With nothing but A, B, the skills, and X with the stick to drag a hero.
TEST_F(Devices, AGamepadWinsTheFirstChapter) {
    ToTitle();
    // On these panels A leads further. A panel that isn't listed counts as a detour and is left
    // with B.
    static const List<P> kOnTheRoad{
        P::Cover,     P::FightPanel,    P::SelectDefaultRole, P::HerosJourneyPanel,  P::GetHero,
        P::MainPanel, P::TollgatePanel, P::WSweepPanel,       P::MonthCardDemoPanel, P::SuccessPanel};
    const Grip confirm = Button(SDL_CONTROLLER_BUTTON_A), hold = Button(SDL_CONTROLLER_BUTTON_X);
    const List<Grip> blows{Trigger(), confirm, hold, confirm};
    int turn = 0;
    // X is held for half a second before the hand moves, so that the hero is picked up first. The
    // hand then goes to the place the guide points at with EndPos, and letting go of X drops the
    // hero there.
    auto dragHero = [&](const TeamGuide& guide) {
        hold(true);
        Play(0.5f);
        MoveHandTo(PlaceOf("TeamPanel/BtnModelSelect" + NumberText(guide.EndPos)));
        hold(false);
        Play(1);
    };
    auto act = [&] {
        // Outside a fight an empty move is used, so the next line centres the stick and nothing is
        // struck.
        const AutoPlayer::Move move = Fights() ? AutoPlayer::NextMove() : AutoPlayer::Move{};
        pad->Push(move.push);
        if (move.strikes) Tap(blows[turn++ % blows.Count()]);
        // Asked again, because the tap above has played frames in which the fight may have ended
        // or a dialogue begun.
        if (Fights()) return;
        Play(1);
        if (Ref<TeamGuide> guide = World::FindFirst<TeamGuide>(); guide && guide->IsOn())
            return dragHero(*guide);
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        // Aside means off the road: an unlisted panel, an open question or a pop-up.
        const bool aside = !kOnTheRoad.Contains(panels->GetCurrentOpenPanel()) || !Question().empty() ||
                           !panels->JudgeHavePopUpWindow().empty();
        // While a tutorial or a dialogue leads the player, A is pressed even on a detour, since
        // the detour is then part of the way.
        const bool led = TutorialStepAnaly::TutorialPlaying || DialogueSystem::isPlayingDialogue;
        if (IsShown(P::SelectDefaultRole))  // a choice for good has to be gone to
            for (auto way : {SDL_CONTROLLER_BUTTON_DPAD_DOWN, SDL_CONTROLLER_BUTTON_DPAD_RIGHT})
                Tap(Button(way));
        if (IsShown(P::HerosJourneyPanel) && !aside)  // so is this one, with the hand
            MoveHandTo(PlaceOf("HerosJourneyPanel/BtnChoose"));
        Tap(aside && !led ? Button(SDL_CONTROLLER_BUTTON_B) : confirm);
    };
    // The chapter is won once Scene has passed 9. The limit is half an hour of real time.
    EXPECT_TRUE(Until([] { return PlayerDataManager::Instance()->Player.Scene > 9; }, act, 1800));
    // A null would be an empty place in the team, so this shows that the drags really put heroes
    // in.
    EXPECT_FALSE(UIGameManager::Instance()->ToPlayRole.Contains(nullptr)) << "two heroes were dragged in";
}

}  // namespace
