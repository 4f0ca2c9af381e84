/*
 * Plays the game in a loop of looking and acting. PlayUntil tests the caller's condition, lets Act
 * make one move and then runs frames, since game time passes here through PlayOn. Act takes a new
 * screen in first, then clears what lies in the way, and then lets GoOnFrom choose by the open
 * panel, which in a battle leads to Fight. The stick's finger stays down from one call to the
 * next, so whoever leaves the battle has to let go of it.
 */
#include "devtools/AutoPlayer.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/GuideManager.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ui/JoyStick.h"
#include "engine/physics/Walker.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "heroes/RoleDataManager.h"
#include "heropanels/ui/TeamGuide.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/DialogueSystem.h"
#include "hub/ui/MainPanelManager.h"
#include "save/PlayerDataManager.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"

namespace {

constexpr float kFrame = 1.0f / 30;
constexpr float kGlance = 0.2f;       ///< seconds between two looks at the screen
constexpr float kReadingTime = 1.2f;  ///< before anything is pressed on a new panel
constexpr int kStickFinger = 1;
constexpr float kStickPixels = 70, kReach = 9;
constexpr int kStagesPerChapter = 9;

// Runs whole frames of a fixed length: a glance of 0.2 s is 6 frames, the reading time of 1.2 s is
// 36.
void PlayOn(float seconds) { World::Frames(RoundToInt(seconds / kFrame), kFrame); }

/// The first of them that a finger can press now.
bool PressAny(std::initializer_list<std::string> paths) {
    // The order is the order of preference, because the first press that succeeds ends the search.
    // Press answers with an empty text when it worked.
    for (auto& path : paths)
        if (AutoPlayer::Sees(path) && ScreenDriver::Press(*TutorialStepAnaly::FindByPath(path)).empty())
            return true;
    return false;
}

// ---- In a battle

Ref<Object> NearestEnemy(Vec3 from) {
    Ref<Object> nearest;
    // Empty entries in the list are passed over, and of two enemies equally far away the earlier
    // one stays. The result is null when no enemy is left.
    for (auto& enemy : LevelManger::Instance->LevelEnemys)
        if (enemy &&
            (!nearest || Distance(from, enemy->Owner().Position()) < Distance(from, nearest->Position())))
            nearest = &enemy->Owner();
    return nearest;
}

Ref<Object> WayOn() {
    // Where there is a GuideManager it decides alone: once curGuidept is past the last point the
    // answer is null, and the area is not asked.
    if (Ref<GuideManager> guide = GuideManager::Instance)
        return guide->guidePoints.HasIndex(guide->curGuidept) ? guide->guidePoints[guide->curGuidept]
                                                              : nullptr;
    Ref<AreaManager> area = LevelManger::Instance->curArea;
    if (!area) return {};
    // The door counts only once it is switched on; until then the way leads to the area's trgBox.
    return area->TransDoor && area->TransDoor->IsOn() ? area->TransDoor : area->trgBox;
}

// ---- In the panels

void DragHeroIntoTeam(const TeamGuide& guide) {
    Vec2 card = ScreenPointOf(*guide.FingerPressAnim);
    Vec2 slot =
        ScreenPointOf(*TutorialStepAnaly::FindByPath("TeamPanel/BtnModelSelect" + NumberText(guide.EndPos)));
    // Finger 0 stays down on the card for 12 frames before Drag starts from the same point.
    Input::SetPointer(0, card, true);
    PlayOn(0.4f);  // a card is picked up by holding it
    ScreenDriver::Drag(card, slot);
}

/// What the hint at better gear led to, and what else fits that hero.
void WearNewGear() {
    static constexpr Array kSlots{"Weapon", "Armour", "Charm", "Cape"};
    Ref<EquipmentDataManager> store = EquipmentDataManager::Instance();
    // The slots are tried in the order of kSlots, and the search ends at the first one for which
    // the store has a spare. With no spare at all, best stays empty and the panel is closed.
    int slot = 0;
    Shared<EquipmentData> best;
    while (slot < kSlots.Count() && !(best = store->BestSpare(EquipmentPanelManager::role, slot))) slot++;
    if (!best) return ScreenDriver::PressKey("Escape");
    // The cell is the place in the list of that one part, so the slot has to be pressed before the
    // cell. With slot 1 and the spare at index 3, the presses go to Armour/Slot, Grid/Cell3 and
    // BtnEquiped, with a glance after each.
    const int cell = store->ScreenEquipments(AttributeEnum::EquipmentPart, slot + 1).IndexOf(best);
    for (const std::string& control :
         {kSlots[slot] + std::string("/Slot"), "Grid/Cell" + NumberText(cell), std::string("BtnEquiped")}) {
        PressAny({"EquipmentPanel/" + control});
        PlayOn(kGlance);
    }
}

void GoOnFrom(PanelName panel) {
    // Turns the running scene number into a stage from 1 to 9 within its chapter: scene 9 gives 9,
    // scene 10 gives 1 again.
    int stage = (PlayerDataManager::Instance()->Player.Scene - 1) % kStagesPerChapter + 1;
    bool journeyWaits = !AutoPlayer::skipsTutorials && MainPanelManager::GetTutorial("teach22") == 1 &&
                        MainPanelManager::GetTutorial("Teach11") == 2;
    if (journeyWaits && (panel == PanelName::TollgatePanel || panel == PanelName::WSweepPanel))
        return ScreenDriver::PressKey("Escape");  // back to town
    switch (panel) {
        case PanelName::FightPanel:
            return AutoPlayer::Fight();
        case PanelName::Cover:
            PressAny({"Cover/BtnStartGame"});
            return;
        case PanelName::SelectDefaultRole:
            PressAny({"SelectDefaultRole/BtnSure"});
            return;
        case PanelName::HerosJourneyPanel:
            PressAny({"HerosJourneyPanel/BtnChoose"});
            return;
        case PanelName::GetHero:
            PressAny({"GetHero/BtnExit"});
            return;
        case PanelName::MainPanel:
            PressAny({"MainPanel/Adventure"});
            return;
        case PanelName::TollgatePanel:
            PressAny({"TollgatePanel/Gate_" + NumberText(stage)});
            return;
        case PanelName::WSweepPanel:
            PressAny({"WSweepPanel/BtnFight"});
            return;
        case PanelName::MonthCardDemoPanel:
            PressAny({"MonthCardDemoPanel/BtnTry"});
            return;
        case PanelName::SuccessPanel:
            // After a chapter the way leads to town, not over the gear back to the map.
            if (stage > 1 && PressAny({"EquWindow/ToGear"})) return;
            // The second button is tried only when the first cannot be pressed.
            PressAny({"SuccessPanel/BtnContinue_UI", "SuccessPanel/BtnExit_UI"});
            return;
        case PanelName::EquipmentPanel:
            return WearNewGear();
        default:
            ScreenDriver::PressKey("Escape");
    }
}

void Act() {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    std::string popUp = panels->JudgeHavePopUpWindow();
    PanelName panel = panels->GetCurrentOpenPanel();
    bool talks = DialogueSystem::isPlayingDialogue;
    // A finger left on the stick would go on pushing under a talk, a pop-up or another panel.
    if (panel != PanelName::FightPanel || talks || !popUp.empty()) AutoPlayer::LetGoOfTheStick();

    static std::string seen;
    // The first look at a new pair of panel and pop-up only logs it and lets the reading time
    // pass; the press comes with a later look. The exchange stores the new text and hands back the
    // old one in one step. As seen is static, it also outlives a single PlayUntil.
    if (std::string now = EnumText(panel) + " " + popUp; now != std::exchange(seen, now)) {
        Log::Info("playing: " + now + " at " + FixedText(Time::RealNow(), 0) + " s, stage " +
                  NumberText(UIGameManager::CurrentLevel));
        return PlayOn(kReadingTime);
    }
    if (World::SceneName() == "CGtest_G") return void(ScreenDriver::Press("Skip"));
    if (AutoPlayer::ClearTheWay()) return;
    // Without a TeamGuide in the scene this falls through to GoOnFrom, whose default presses
    // Escape.
    if (panel == PanelName::TeamPanel)
        if (auto guide = World::FindFirst<TeamGuide>()) return DragHeroIntoTeam(*guide);
    GoOnFrom(panel);
}

}  // namespace

bool AutoPlayer::IsLoading() {
    Ref<UIGameManager> hub = World::FindFirst<UIGameManager>();
    // A missing UIGameManager counts as loading too, so Sees stays false and PlayUntil merely lets
    // time pass until there is one.
    return !hub || hub->LoadingPanel->IsOn() || hub->SceneLoadingPanel->IsOn();
}

// Released where the finger already is, so that letting go does not move it as well.
void AutoPlayer::LetGoOfTheStick() { Input::SetPointer(kStickFinger, Input::Pointer(kStickFinger), false); }

Vec2 AutoPlayer::PushTowards(Vec3 from, Vec3 to) {
    // The cross product with the upward axis gives a level direction even when the camera looks
    // down. With right at (1, 0, 0), ahead is (0, 0, 1), and a goal straight along z gives the
    // push {0, 1}. Height is left out of the way for the same reason.
    Vec3 right = Camera::Main()->Owner().Right(), ahead = Cross(right, {0, 1, 0}),
         way = Normalized({to.x - from.x, 0, to.z - from.z});
    return {Dot(way, right), Dot(way, ahead)};
}

void AutoPlayer::Steer(Vec2 push) {
    Ref<Object> stick = TutorialStepAnaly::FindByPath("FightPanel/BtnJoystick");
    if (push == Vec2{} || !stick->IsOn()) return LetGoOfTheStick();
    Vec2 middle = ScreenPointOf(*stick);
    // It takes two calls to get going: the first puts the finger down on the middle, and a later
    // one, finding it held, moves it up to 70 pixels out along the push.
    bool held = Input::PointerHeld(kStickFinger);
    // It came down on a curtain, or the stick of the place before this one: only a new press moves the hero.
    if (held && !stick->GetBelow<JoyStick>()->isTouched) return LetGoOfTheStick();
    Input::SetPointer(kStickFinger, held ? middle + push * kStickPixels : middle, true);
}

AutoPlayer::Move AutoPlayer::NextMove() {
    Move move;
    Ref<Player> hero = PlayerManager::curPlayer;
    if (!hero || !LevelManger::Instance) return move;
    Vec3 at = hero->Owner().Position();
    // An enemy goes before the way on. The hero stops 9 units from an enemy, but walks to within 1
    // of a door or guide point.
    Ref<Object> enemy = NearestEnemy(at), goal = enemy ? enemy : WayOn();
    if (goal && Distance(at, goal->Position()) > (enemy ? kReach : 1)) {
        List<Vec3> corners = hero->Owner().Get<Walker>()->FindPath(goal->Position()).points;
        // Heads for the first corner more than 3 units away, since the direction to a corner
        // almost underfoot says little about the way. When none is that far, the goal itself is
        // used.
        auto next =
            std::ranges::find_if(corners, [&](Vec3 corner) { return Distance(at, corner) > kReach / 3; });
        move.push = PushTowards(at, next == corners.end() ? goal->Position() : *next);
    }
    // The battle stands still for a first blow in the tutorial, and for any key at a boss's entrance.
    bool waitsForKey = GameManager::Instance->gamestate != GameState::GameRun;
    // Blows start at 18 units, twice the distance at which the hero stops, so between 18 and 9 he
    // walks and strikes together. While the state is not GameRun, a key is pressed even with no
    // enemy about.
    move.strikes = waitsForKey || (enemy && Distance(at, enemy->Position()) <= 2 * kReach);
    return move;
}

void AutoPlayer::Fight() {
    const Move move = NextMove();
    Steer(move.push);
    if (!move.strikes) return;
    // J stands in every second place, so the other five keys come round once in ten calls. The
    // static turn carries on from one battle to the next.
    static constexpr Array kKeys{"O", "J", "K", "J", "L", "J", "U", "J", "I", "J"};
    static int turn = 0;
    ScreenDriver::PressKey(kKeys[turn++ % kKeys.Count()]);
}

// True means that this turn is used up, even if nothing could be pressed: during a talk the caller
// has to wait and not press something on the panel behind it. The order matters, as the
// achievement's offer goes before a talk, a talk before a tutorial's step, and that before a
// pop-up.
bool AutoPlayer::ClearTheWay() {
    if (PressAny({"AchievementWindow/Later"})) return true;
    if (DialogueSystem::isPlayingDialogue) {
        PressAny({"NextLine"});
        return true;
    }
    if (TutorialStepAnaly::TutorialPlaying &&
        (skipsTutorials ? PressAny({"SkipStep"}) : PressAny({"GreenBox", "DialogueBox"})))
        return true;
    std::string popUp = UIManagerBase::Instances->JudgeHavePopUpWindow();
    // A tutorial whose step could not be pressed still holds the caller back here.
    if (popUp.empty()) return TutorialStepAnaly::TutorialPlaying;
    if (PressAny({popUp + "/BtnOk", popUp + "/btnExit", popUp + "/Close", popUp + "/Exit"})) return true;
    // A pop-up with none of these buttons is pressed itself, and Escape is the last resort.
    if (!ScreenDriver::Press(popUp).empty()) ScreenDriver::PressKey("Escape");
    return true;
}

std::string AutoPlayer::Whereabouts() {
    std::string text = "stuck in " + World::SceneName() + ", state " +
                       EnumText<GameState>(GameManager::Instance->gamestate) + ", time scale " +
                       NumberText(Time::Scale());
    // Lists the hero, the nearest enemy and the way on with x and z, leaving out those that are
    // null.
    if (Ref<Player> hero = PlayerManager::curPlayer)
        for (Ref<Object> who : {Ref(&hero->Owner()), NearestEnemy(hero->Owner().Position()), WayOn()})
            if (who)
                text += ", " + who->Name() + " at " + NumberText(who->Position().x) + " " +
                        NumberText(who->Position().z);
    if (TutorialStepAnaly::TutorialPlaying)
        text += ", tutorial at " + TutorialStepAnaly::Instance()->GetCurrentTutorial().ButtonPath;
    return text + "; a finger could press\n  " + Join(ScreenDriver::Pressable(), "\n  ");
}

bool AutoPlayer::Sees(std::string_view path) {
    if (IsLoading()) return false;
    Ref<Object> found = TutorialStepAnaly::FindByPath(path);
    return found && found->IsOn();
}

// The condition is tested before the first move, so one that already holds costs no press, and
// again after Act, so no frames are run past the moment it is met. The time limit is looked at
// between moves, which lets one long move run over it. The stick is let go on both ways out.
std::string AutoPlayer::PlayUntil(const std::function<bool()>& done, float seconds) {
    const double end = Time::RealNow() + seconds;
    std::string trouble;
    while (!done()) {
        if (Time::RealNow() > end) {
            trouble = Whereabouts();
            break;
        }
        if (!IsLoading()) Act();
        if (!done()) PlayOn(kGlance);
    }
    LetGoOfTheStick();
    return trouble;
}
