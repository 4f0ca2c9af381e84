#include "shell/ui/TipsWindow.h"

#include "engine/storage/Preferences.h"
#include "engine/storage/PreferencesFile.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/ui/IdleLook.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(TipsWindow, SingleMono<TipsWindow>) {
    FIELD(gameTips);
    FIELD(GameWindow);
    FIELD(rightButton);
    FIELD(leftButton);
    FIELD(AchievementWindow);
    OPERATION(BtnSure);
    OPERATION(BtnASure);
}
FIELDS(OwnHeadline, Component) {}
FIELDS(HideAfter, Component) {
    FIELD(seconds);
    FIELD(rise);
}

void Tell(const std::string& text) { TipsWindow::Instance()->CreatTips(text); }
void Ask(const std::string& question, Answer yes, Answer no) {
    TipsWindow::Instance()->CreatPopWindow(question, yes.text, no.text, std::move(yes.then),
                                           std::move(no.then));
}
void OfferWay(const std::string& shortage, const std::string& more, Callback<> go, Callback<> stay) {
    TipsWindow::Instance()->CreatOffer(shortage, more, std::move(go), std::move(stay));
}
void Inform(const std::string& text, Callback<> read) {
    TipsWindow::Instance()->CreatNotice(text, std::move(read));
}

// ---- Toasts

Ref<Object> TipsWindow::JudgeActive() const {
    for (auto& toast : tipsList)
        if (toast && !toast->IsOn()) return toast;
    return {};
}

/// Beside a screen's title. A battle has its bars and the stage's name up there, the town its offers.
static Vec2 FreePlace() {
    if (UIGameManager::isInGame()) return {280, -56};
    const Ref<UIManagerBase> panels = UIManagerBase::Instances;
    const Ref<Object> town = panels ? panels->Find(PanelName::MainPanel) : Ref<Object>();
    return town && town->IsOn() ? Vec2{384, -168} : Vec2{280, 4};
}

static Ref<ScreenBox> FaceOf(const Ref<Object>& toast) {
    return toast->GetBelow<Label>(true)->Owner().Parent()->Get<ScreenBox>();
}

/// Below the last one that is still up.
static Vec2 PlaceBelow(const List<Ref<Object>>& toasts) {
    constexpr float kApart = 86;  // a toast sinks a little while it is read
    constexpr int kMostAtOnce = 3;
    Vec2 place = FreePlace();
    int up = 0;
    for (auto& toast : toasts)
        if (toast && toast->IsOn() && up++ < kMostAtOnce)
            place.y = std::min(place.y, FaceOf(toast)->AnchoredPosition().y - kApart);
    return up < kMostAtOnce ? place : FreePlace();
}

void TipsWindow::CreatTips(const std::string& s) {
    for (auto& same : tipsList)  // said again, it only stays longer
        if (same && same->IsOn() && same->GetBelow<Label>(true)->Text() == s) same->SetOn(false);
    Ref<Object> toast = JudgeActive();
    if (!toast) {
        toast = gameTips->Copy(&Owner());
        toast->SetLocalPosition({0, 0, 0});
        toast->SetLocalScale({1, 1, 1});
        tipsList.push_back(toast);
    }
    Ref<Label> tip = toast->GetBelow<Label>(true);
    tip->SetText(s);
    if (Ref<ScreenBox> box = FaceOf(toast)) {
        // Beside the title there is room for two lines; only a long text reaches over what the player owns.
        constexpr float kMargins = 56, kBesideTitle = 296, kWidest = 760, kHalf = 0.56f;
        const float line = tip->PreferredSize().x;
        box->SetSize({std::min(line + kMargins, std::clamp(line * kHalf + kMargins, kBesideTitle, kWidest)),
                      box->Size().y});
        box->SetAnchoredPosition(PlaceBelow(tipsList));
    }
    toast->BringOnTop();
    toast->SetOn(true);
}

static bool IsWindowUp() {
    return TipsWindow::Instance()->GameWindow->IsOn() || UIManagerBase::Instances->TopPopUp(false);
}

static bool IsFought() {
    const GameState state = GameManager::Instance ? GameManager::Instance->gamestate : GameState::Logic;
    return UIGameManager::isInGame() && (state == GameState::GameRun || state == GameState::Pause);
}

void TipsWindow::OnFrame() {
    // A fight waits for a player who reads, whichever window it is and however it closes.
    fightWaits_ = IsFought() && IsWindowUp() ? Time::Stop() : nullptr;
    if (hasNews_) RunNews();
    static bool toldOfDamage = false;
    if (PreferencesFile::WasSalvaged() && !std::exchange(toldOfDamage, true))
        CreatNotice("Your saved game was damaged. All that could still be read has been kept.");
    if (!Preferences::HasFailed() || std::exchange(toldOfDisk_, true)) return;
    CreatNotice("Your progress can’t be saved: the disk is full or takes no writes.");
}

void HideAfter::OnShown() {
    age_ = 0;
    OnFrame();
}
void HideAfter::OnFrame() {
    age_ += Time::RealDelta();
    Owner().SetLocalPosition({0, rise * Eased(Ease::OutCubic, Clamp01(age_ / seconds)), 0});
    if (age_ >= seconds) Owner().SetOn(false);
}

// ---- The question

void TipsWindow::CreatPopWindow(const std::string& content, Action sure, Action cancel, bool) {
    CreatPopWindow(content, "confirm", "cancel", std::move(sure), std::move(cancel));
}
void TipsWindow::CreatPopWindow(const std::string& content, Action sure, Action cancel, bool, bool) {
    CreatPopWindow(content, "purchase", "cancel", std::move(sure), std::move(cancel));
}
/// A notice has one button, in the middle, and Escape presses it.
void TipsWindow::PlaceAnswers(bool two) {
    Ref<Button> yes = rightButton->Owner().GetAbove<Button>(), no = leftButton->Owner().GetAbove<Button>();
    if (!yes || !no) return;
    no->Owner().SetOn(two);
    GameWindow->Find("Asker/Mark")->SetOn(two);
    Ref<CancelAction> closes = yes->Owner().Get<CancelAction>();
    if (two && closes) closes->Remove();
    if (!two && !closes) yes->Owner().Add<CancelAction>();
    const Vec3 left = no->Owner().LocalPosition();
    yes->Owner().SetLocalPosition({two ? -left.x : 0, left.y, 0});
}

void TipsWindow::CreatPopWindow(const std::string& content, const std::string& rightName,
                                const std::string& leftName, Action sure, Action cancel) {
    PlaceAnswers(sure || cancel);
    ShowWay("");
    GameWindow->Find("Content")->Get<Label>()->SetText(content);
    rightButton->SetText(rightName);
    leftButton->SetText(leftName);
    // An answer with a name of its own is a choice for good: a purchase, another saved game.
    if (Ref<MainAction> yes = rightButton->Owner().GetAbove<MainAction>())
        yes->forGood = rightName != "confirm";
    Sure = std::move(sure);
    Cancel = std::move(cancel);
    GameWindow->SetOn(false);  // one that is still up is another question: it comes anew
    GameWindow->SetOn(true);
    NoteArrival(*GameWindow);
    isHaveWindow = true;
}

/// Without `more` the answer on the right leads, as in any question.
void TipsWindow::ShowWay(const std::string& more) {
    rightButton->topic = more;
    if (Ref<MainAction> yes = rightButton->Owner().GetAbove<MainAction>())
        IdleLook::Lead(&yes->Owner(), more.empty());
}

void TipsWindow::CreatOffer(const std::string& content, const std::string& more, Action go, Action stay) {
    CreatPopWindow(content, "confirm", "cancel", std::move(go), std::move(stay));
    ShowWay(more);
}

void TipsWindow::CreatNotice(const std::string& content, Action read) {
    CreatPopWindow(content, {}, {}, false);
    Sure = std::move(read);
}

void TipsWindow::BtnSure(bool isSure) {
    GameWindow->SetOn(false);
    Action chosen = isSure ? Sure : Cancel;  // the call may ask the next question
    if (chosen) Guard("pop-up callback", chosen);
    isHaveWindow = false;
}

// ---- Achievement reached: a notice at the edge, over which the game goes on

void TipsWindow::CreatAchievementWindow(const std::string& content, Callback<bool> answer) {
    deedSeen_ = std::move(answer);
    AchievementWindow->Find("Parent/Title")->Get<Label>()->SetText(content);
    AchievementWindow->Find("Parent")->SetOn(true);
    hasNews_ = true;
    newsSeen_ = 0;
    AchievementWindow->SetOn(!OwnHeadline::IsShown());
}

/// It goes as "Later". What a window covers comes back for the rest of its time, if that is more than a
/// glance.
void TipsWindow::RunNews() {
    constexpr float kSeconds = 8, kGlance = 3;
    const bool covered = OwnHeadline::IsShown();
    if (AchievementWindow->IsOn()) newsSeen_ += Time::Delta();
    if (newsSeen_ >= (covered ? kSeconds - kGlance : kSeconds)) return BtnASure(false);
    AchievementWindow->SetOn(!covered);
}

void TipsWindow::BtnASure(bool isOpenAchieve) {
    hasNews_ = false;
    AchievementWindow->SetOn(false);
    if (auto seen = std::exchange(deedSeen_, {})) seen(isOpenAchieve);
}
