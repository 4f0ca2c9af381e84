/*
 * Plays the game as a person would, by finding controls, tapping them and watching the screen.
 * Press repeats Tap until it lands and puts away what lies over the control, while the waits let
 * the game run on by way of Rest. What doesn't happen in time is thrown as Stuck with the present
 * whereabouts, so callers seldom need to check. Fight carries a battle from loading to its end,
 * and Played and Gained enter results in the diary and in the tally of this run.
 */
#include "whole/Hands.h"
#include "items/GearHint.h"

#include "battle/actors/PlayerManager.h"
#include "devtools/AutoPlayer.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/DialogueSystem.h"
#include "items/VipTowerSys.h"
#include "items/ui/CellGrid.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/ui/CheckChannel.h"
#include "shell/GameManager.h"
#include "shell/Scene3DManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/MapDataManager.h"
#include "stages/Settlement.h"
#include "whole/Diary.h"
#include "whole/FirstTries.h"

namespace hands {

namespace {

using P = PanelName;

constexpr float kFrame = 1.0f / 30;
constexpr float kGlance = 0.2f;  ///< seconds between two looks at the screen
constexpr float kPatience = 3;   ///< seconds until what covers a control is put away
constexpr float kLongestWay = 90, kLongestBattle = 900;
constexpr int kAutoFightProgress = 10;

std::map<std::string, int> today;  ///< the tally since the game was started

/// Repeats `step`, a glance apart, until it answers true.
void Repeat(const std::string& what, float seconds, const std::function<bool()>& step) {
    // The step is tried before the clock is read, so one that is true at once costs no frame, and
    // one that comes true at the last look still counts.
    for (double end = Time::RealNow() + seconds; !step(); Rest(kGlance))
        if (Time::RealNow() > end) throw Stuck("waiting for " + what + ": " + AutoPlayer::Whereabouts());
}

void PutNewsAway() {
    Ref<Object> news = TipsWindow::Instance()->AchievementWindow;
    if (news->IsOn()) Tap(*news->Find("Parent/Later"));
}

/// False when nothing is in the way.
bool ClearTheWay() {
    // Loading counts as something in the way, so Dismiss waits it out.
    if (AutoPlayer::IsLoading()) return true;
    if (Ref<Object> hint = GearHint::Instance()->EquWindow; hint->IsOn() && Tap("EquWindow/BtnLater"))
        return true;
    if (!Asked()) return AutoPlayer::ClearTheWay();
    PutNewsAway();
    // Questions get the left answer. Whoever wants the right one has to press it before this is
    // called, as SpendDiamonds does.
    Tap("GameWindow/Left");
    return true;
}

void PressWhenFree(const std::string& what, const std::function<bool()>& tap) {
    double patientUntil = Time::RealNow() + kPatience;
    Repeat("a press on " + what, 30, [&] {
        PutNewsAway();
        if (tap()) return true;
        // Not at once: the control may belong to the very window that would be cleared away.
        if (Time::RealNow() > patientUntil) ClearTheWay();
        return false;
    });
}

/// One press that leads out of the panel that is shown.
void Leave() {
    P panel = UIManagerBase::Instances->GetCurrentOpenPanel();
    std::string name = EnumText(panel);
    // Tried in this order; the first that can be seen and takes the tap is the one press.
    for (const char* exit : {"/BtnExit_UI", "/BtnExit", "/ReturnBtn", "/BtnStartGame", "/BtnTry"})
        if (AutoPlayer::Sees(name + exit) && Tap(*TutorialStepAnaly::FindByPath(name + exit))) return;
    // Back is not pressed in a fight, on the success panel or in the town.
    if (panel != P::FightPanel && panel != P::SuccessPanel && panel != P::MainPanel) Back();
}

void Strike() {
    bool open = Progress() >= kAutoFightProgress || VipTowerSys::GetVipBouns().autoFight;
    // The game fights by itself now, and a held stick would be in its way.
    if (PlayerManager::isAutomod) return AutoPlayer::LetGoOfTheStick();
    // Each test falls through to fighting by hand, so a missing button or a missed tap doesn't
    // leave the hero idle.
    if (!open || !AutoPlayer::Sees("FightPanel/BtnAutoFight") || !Tap("FightPanel/BtnAutoFight"))
        AutoPlayer::Fight();
}

}  // namespace

bool Sees(const std::string& control) {
    Ref<Object> found = ScreenDriver::Find(control);
    return found && found->IsOn() && !AutoPlayer::IsLoading();
}

// Stricter than Sees: the driver must have no reason against a press.
bool CanPress(const std::string& control) {
    Ref<Object> found = ScreenDriver::Find(control);
    return found && ScreenDriver::WhyNot(*found).empty();
}

bool Shown(PanelName panel) {
    Ref<Object> object = UIManagerBase::Instances->Find(panel);
    return object && object->IsOn();
}

std::string PopUp() { return UIManagerBase::Instances->JudgeHavePopUpWindow(); }
bool Asked() { return TipsWindow::Instance()->GameWindow->IsOn(); }

int Progress(bool elite) {
    Ref<PlayerDataManager> profile = PlayerDataManager::Instance();
    int stage = elite ? profile->Player.EliteScene : profile->Player.Scene;
    if (stage < profile->Player.MaxScene) return stage;
    // No further stage opens after the last. Its stars don't tell: a hero that falls with the last foe wins
    // without one.
    const int map = stage + MapDataManager::kEliteOffset * elite;
    // Adds one once the last stage has been won. With 50 as the last, the progress is 50 before
    // that victory and 51 after it.
    return stage + MPlayerPrefs::HasKey(Settlement::FristSuccess + NumberText(map));
}

// At least one frame, so that a loop of rests makes progress. A glance of 0.2 seconds is 6 frames.
void Rest(float seconds) { World::Frames(std::max(1, RoundToInt(seconds / kFrame)), kFrame); }

// Answers false when time is up, where Await throws. Only news is put away meanwhile; other
// windows stay for the caller.
bool WaitFor(const std::function<bool()>& done, float seconds) {
    for (double end = Time::RealNow() + seconds; !done(); Rest(kGlance)) {
        if (Time::RealNow() > end) return false;
        PutNewsAway();
    }
    return true;
}

void Await(const std::string& what, const std::function<bool()>& done, float seconds) {
    if (!WaitFor(done, seconds)) throw Stuck("waiting for " + what + ": " + AutoPlayer::Whereabouts());
}

void Await(PanelName panel) {
    Await(EnumText(panel), [&] { return Shown(panel) && !AutoPlayer::IsLoading(); });
}

bool Tap(const std::string& control) {
    Ref<Object> found = ScreenDriver::Find(control);
    return found && Tap(*found);
}

bool Tap(Object& control) {
    // A finger misses what slides in; what never stands still is pressed all the same.
    constexpr int kLongestSlide = 30;  // frames
    constexpr float kStill = 0.5f;     // pixels a frame
    // The control may be gone after any frame, so it is held by a Ref and tested again after each
    // rest.
    Ref<Object> object = &control;
    for (int frame = 0; frame < kLongestSlide && object && ScreenDriver::WhyNot(*object).empty(); frame++) {
        Vec2 before = ScreenPointOf(*object);
        Rest(kFrame);
        Vec2 moved = object ? ScreenPointOf(*object) - before : Vec2{};
        if (std::abs(moved.x) + std::abs(moved.y) < kStill) break;
    }
    return object && ScreenDriver::Press(*object).empty();
}

void Press(const std::string& control) {
    PressWhenFree(control, [&] { return Tap(control); });
}

void Press(Object& control) {
    // The lambda holds a Ref, not the bare reference: if the control goes, the presses fail until
    // Stuck is thrown.
    PressWhenFree(ScreenDriver::PathOf(control), [object = Ref(&control)] { return object && Tap(*object); });
}

void PressCell(CellGrid& grid, int place) {
    // The cell is pressed by its path, so it has to be brought into view and given a frame first.
    grid.Reveal(place);
    Rest(kFrame);
    Press(ScreenDriver::PathOf(grid.Owner()) + "/Cell" + NumberText(place));
}

void TapAt(Vec2 pixel) {
    for (bool held : {true, false}) {
        Input::SetPointer(0, pixel, held);
        Rest(0.1f);
    }
}

void Back() { ScreenDriver::PressKey("Escape"); }

void Dismiss() {
    int quiet = 0;
    // Three free looks in a row are asked for, because one window often follows another.
    Repeat("a free screen", kLongestWay, [&] { return (quiet = ClearTheWay() ? 0 : quiet + 1) > 2; });
}

bool Claim(const std::string& control) {
    // The pop-up that holds the control is remembered, so that it isn't taken for something that
    // covers the screen.
    const std::string home = PopUp();
    if (!Tap(control)) return false;
    bool goods = false;
    int quiet = 0;
    Repeat("the end of " + control, kLongestWay, [&] {
        // Kept once seen, since the window is gone again by the end. The answer tells whether
        // goods were shown, not whether the tap landed.
        goods = goods || Shown(P::ReceiveReward_Window) || Shown(P::HomeReward_Window);
        PutNewsAway();
        bool covered = Asked() || (PopUp() != home && !PopUp().empty());
        if (covered) ClearTheWay();
        return (quiet = covered ? 0 : quiet + 1) > 3;
    });
    return goods;
}

void TakeGoods() {
    auto shown = [] { return Shown(P::ReceiveReward_Window); };
    // The window may take a moment to appear. If it doesn't, the loop below ends at its first
    // look.
    WaitFor(shown, 1);
    Repeat("the goods", kLongestWay, [&] { return !shown() || !ClearTheWay(); });
}

void Buy(const std::string& control) {
    const int paid = VipTowerSys::TotalPay();
    Press(control);
    Await("the store's question", [] { return CanPress("Phone/Question/Yes"); });
    Press("Phone/Question/Yes");
    // The answer is not needed: if nothing was paid, Gained throws.
    WaitFor([&] { return VipTowerSys::TotalPay() > paid; });
    Gained("purchases", VipTowerSys::TotalPay() - paid);
}

void ToTown() {
    Repeat("the town", kLongestWay, [] {
        // Windows go first, then one exit is pressed for each look, until the town is shown
        // outside a battle.
        Dismiss();
        if (Shown(P::MainPanel) && !UIGameManager::isInGame()) return true;
        Leave();
        return false;
    });
}

void Open(const std::string& button, PanelName panel) {
    ToTown();
    Press("MainPanel/" + button);
    Await(panel);
}

void EnterBuilding(const std::string& building) {
    ToTown();
    Ref<Object> plot;
    for (auto& tip : World::FindAll<NameTip>())
        if (ScreenDriver::PathOf(tip->Owner()).ends_with("/" + building + "/Plot")) plot = &tip->Owner();
    if (!plot) throw Stuck("the town has no building " + building);
    Ref<Camera> camera = Scene3DManager::Instance()->CameraBig;
    Vec2 middle = Device::ScreenSize() * 0.5f;
    Repeat("the way into " + building, kLongestWay, [&] {
        Vec3 seen = camera->WorldToScreen(plot->WorldPoint(plot->Get<Collider>()->center));
        Vec2 at{seen.x, seen.y};
        // Anything but the touch area at this point means that the building is covered or out of
        // view. The view is then dragged sideways: with the middle at 960 and the plot at 1500, by
        // -300, the limit, and the rest on the next look.
        if (ScreenObjectAt(at) != ScreenDriver::Find("MainPanel/TouchArea")) {
            Dismiss();
            ScreenDriver::Drag(middle, middle + Vec2{Clamp(middle.x - at.x, -300.f, 300.f), 0});
            Rest(1);
            return false;
        }
        TapAt(at);
        return WaitFor([] { return !Shown(P::MainPanel) || !PopUp().empty(); }, kPatience);
    });
}

bool Fight() {
    Repeat("the battle", kLongestWay, [] {
        if (UIGameManager::isInGame()) return true;
        if (!ClearTheWay() && Shown(P::MonthCardDemoPanel)) Leave();
        return false;
    });
    bool won = false, automatic = false;
    Repeat("the battle's end", kLongestBattle, [&] {
        if (AutoPlayer::IsLoading()) return false;
        if (!UIGameManager::isInGame()) return true;
        first_tries::Keep();
        // Remembered, because the state may have changed by the time the battle is left.
        won = won || GameManager::Instance->gamestate == GameState::Win;
        automatic = automatic || PlayerManager::isAutomod;
        bool fights = Shown(P::FightPanel) && !DialogueSystem::isPlayingDialogue && PopUp().empty();
        // A stick still held from the last look would keep the hero walking through a dialogue or
        // a pause.
        if (!fights) AutoPlayer::LetGoOfTheStick();
        if (ClearTheWay()) return false;
        if (fights)
            Strike();
        else
            Leave();
        return false;
    });
    Played(won ? "battles won" : "battles lost");
    if (!automatic) Played("battles by hand");
    return won;
}

bool FightFor(const std::string& what, const std::string& button) {
    Press(button);
    // Neither loading nor a battle within three seconds means that the game turned the attempt
    // down. This is tallied, not thrown.
    if (!WaitFor([] { return AutoPlayer::IsLoading() || UIGameManager::isInGame(); }, kPatience)) {
        Played(what + " refused");
        return false;
    }
    bool won = Fight();
    Played(what + (won ? " won" : " lost"));
    Tell(what + (won ? " won" : " LOST"));
    return won;
}

void Played(const std::string& what, int times) {
    Diary::Today().tally[what] += times;
    today[what] += times;
}
// Counts one success however much was gained; the amount only shows that the presses worked.
void Gained(const std::string& what, int64_t by) {
    if (by <= 0) throw Stuck("nothing came of the presses for " + what + ": " + AutoPlayer::Whereabouts());
    Played(what);
}
int TimesToday(const std::string& what) { return today[what]; }
int TimesPlayed(const std::string& what) { return Diary::Today().Count(what); }
int Day() { return Diary::Today().day; }
bool Pays() { return Diary::Today().pays; }

void Tell(const std::string& line) {
    if (std::getenv("PLAY_TELL")) std::printf("    %s\n", line.c_str());
}

}  // namespace hands
