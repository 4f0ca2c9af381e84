#include "hub/TutorialStepAnaly.h"

#include "engine/anim/Animator.h"
#include "engine/core/Ceremony.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"
#include "hub/ui/MainPanelManager.h"
#include "hub/ui/town/TownCamera.h"
#include "items/Deals.h"
#include "items/GearHint.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/DoSth.h"
#include "shell/ui/TipsWindow.h"

FIELDS(TutorialStepAnaly, SingleMono<TutorialStepAnaly>) {
    FIELD(TipsBox);
    FIELD(DialogueBox);
    FIELD(Finger);
    FIELD(GreenBox);
    FIELD(Mask);
    FIELD(WorldLight);
    FIELD(TipsText);
    FIELD(DialogueText);
    FIELD(DialogueAnim);
    FIELD(FingerAnim);
    FIELD(RowWord);
    OPERATION(BtnClick);
    OPERATION(BtnOnPointerDown);
    OPERATION(BtnOfCtrlSpeak);
    OPERATION(BtnOfSkipThisStep);
}

namespace {

// Below the pop-ups, one that comes up unasked can be closed before the tutorial goes on.
constexpr int kOrderBelowWindows = 90, kOrderAboveWindows = 19000;
constexpr float kDimmed = 0.5f;
constexpr float kClipSeconds = 5, kClipSecondsWithoutFinger = 11, kShowOnlySeconds = 6;
constexpr double kSecondsForTarget = 3;  // panels build and slide in their controls
// Nobody sits before a shade that says nothing: a control that never comes, or is gone, ends the tutorial.
constexpr float kSecondsToCome = 6, kSecondsToComeBack = 1.5f;
constexpr Vec2 kFrameBeyondTarget{5, 10};
constexpr float kScreenMargin = 12;
constexpr float kNarrowScreen = 1.5f;

/// Depth first; `shownOnly` leaves hidden branches out.
Ref<Object> FindBelow(Ref<Object> root, std::string_view path, bool shownOnly) {
    size_t slash = path.find('/');
    for (int i = 0; i < root->ChildCount(); i++) {
        Ref<Object> child = root->Child(i);
        if (shownOnly && !child->IsOn()) continue;
        bool named = child->Name() == path.substr(0, slash);
        if (named && slash == std::string_view::npos) return child;
        if (Ref<Object> found = FindBelow(child, named ? path.substr(slash + 1) : path, shownOnly))
            return found;
    }
    return {};
}

template <class T>
bool RemoveFrom(Ref<Object> object) {
    Ref<T> component = object->Get<T>();
    if (!component) return false;
    component->Remove();
    return true;
}

void PlaceLocal(Ref<Object> object, Vec2 at) { object->SetLocalPosition({at.x, at.y, 0}); }

/// Moves a box back onto its parent's rectangle where it sticks out.
void KeepInsideParent(Ref<Object> object) {
    Rect room = object->Parent()->Get<ScreenBox>()->LocalRect(), own = object->Get<ScreenBox>()->LocalRect();
    Vec3 at = object->LocalPosition();
    PlaceLocal(object,
               {Clamp(at.x, room.x - own.x + kScreenMargin, room.Right() - own.Right() - kScreenMargin),
                Clamp(at.y, room.y - own.y + kScreenMargin, room.Top() - own.Top() - kScreenMargin)});
}

/// Whether the control that a step points at is shown, and the panel of what it switches on.
bool HasItsPlace(const Tutorial& step) {
    const auto isShown = [](std::string_view path) {
        return path.empty() || FindBelow(UIGameManager::Instance()->UIScene, path, true);
    };
    return isShown(step.ButtonPath) && std::ranges::all_of(step.OpenGameObject, [&](std::string_view path) {
               return isShown(path.substr(0, path.find('/')));
           });
}

/// Something else has the screen, and the control may come after it.
bool IsHeldUp() {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    return Ceremony::IsRunning() || hub->LoadingPanel->IsOn() || hub->SceneLoadingPanel->IsOn() ||
           MainPanelManager::HasPopUp() || TipsWindow::isHaveWindow;
}

}  // namespace

Ref<Object> TutorialStepAnaly::FindByPath(std::string_view path) {
    Ref<Object> root = UIGameManager::Instance()->UIScene;
    Ref<Object> shown = FindBelow(root, path, true);
    return shown ? shown : FindBelow(root, path, false);
}

Vec2 TutorialStepAnaly::TransPostion(Ref<Object> trans) {
    Vec2 pixel = ScreenPointOf(*trans), screen = Device::ScreenSize();
    return {pixel.x / screen.x, pixel.y / screen.y};
}

// ---- Beginning and end

void TutorialState::BeginTutorial(Ref<TutorialSystem> TS) {
    MDebug::Log("教程名:" + TS->Owner().Name());
    if (noTutorial || TutorialPlaying || UIGameManager::Instance()->SkipTorialStep) return;
    Ref<TutorialStepAnaly> player = TutorialStepAnaly::Instance();
    player->InitTutorial();
    TutorialPlaying = true;
    player->CurrentTutorial = TS->TutorialStep;
    player->Materials = TS->TutorialMaterial;
    player->AddTutorialMaterial();
    MDebug::Log("教程开始");
    GearHint::Instance()->OpenEquWindow(false, nullptr);  // it lies over the mask and leads off the way
    UIGameManager::Instance()->TutorialParent->SetOn(true);
    NoteArrival(*UIGameManager::Instance()->TutorialParent);
    player->PlayTutorial(0);
    if (auto main = MainPanelManager::Instance()) main->OpenAllTrigger(TutorialPlaying);
}

void TutorialStepAnaly::InitTutorial() {
    CurrentStepID = 0;
    HideParts();
    Mask->SetOn(false);
    UIGameManager::Instance()->TutorialParent->SetOn(false);
    TutorialPlaying = false;
}

void TutorialStepAnaly::AddTutorialMaterial() {
    List<GoodsInfo> gifts;
    for (auto& gift : Materials) gifts.emplace_back(gift.ItemID, gift.ItemNum, 1);
    Deals::Grant(gifts, OUTPUTTYPE::NotSent);
}

void TutorialStepAnaly::EndTutorial() {
    InitTutorial();
    if (auto main = MainPanelManager::Instance()) main->OpenAllTrigger(false);
    MDebug::Log("教程结束");
}

/// Also ends the step's timer, so that it can't move a later step on.
void TutorialStepAnaly::HideParts() {
    StopAllRoutines();
    seeking_ = false;
    for (auto& part : {TipsBox, DialogueBox, Finger, GreenBox}) part->SetOn(false);
    for (auto& copy : {TargetClone, FingerClone})
        if (copy) copy->DestroyNow();
    Target = nullptr;
    ButtonOrTrriger = TargetKind::None;
}

// ---- A step

void TutorialStepAnaly::PlayTutorial(int ID) {
    if (ID >= CurrentTutorial.Count()) return EndTutorial();
    CurrentStepID = ID;
    Tutorial step = GetCurrentTutorial();
    HideParts();
    Mask->SetOn(true);
    Mask->Get<Image>()->SetAlpha(step.inLight ? 0 : kDimmed);
    Mask->Get<Image>()->takesTouch = !step.inLight;
    bool waitsForPlayer = step.HaveDialogue || step.isClick || step.isPointerDown || step.isPointerUp;
    Mask->Get<Button>()->SetEnabled(!waitsForPlayer && step.Clip.empty());
    Mask->Get<Collider>()->SetEnabled(step.needBoxCollider);
    ToggleObjects(step.OpenGameObject);

    SetAboveWindows(step.HaveDialogue && step.isDialogueShowInWindow);
    if (step.HaveDialogue) {
        MDebug::Log("有对话");
        DialogueBox->SetOn(true);
        DialogueID = 0;
        Speak();
    } else if (!step.ButtonPath.empty()) {
        Seek(kSecondsToCome);
        AimCamera(step);
    }
}

void TutorialStepAnaly::SetAboveWindows(bool above) {
    UIGameManager::Instance()->TutorialParent->Get<Canvas>()->order =
        above ? kOrderAboveWindows : kOrderBelowWindows;
}

void TutorialStepAnaly::ToggleObjects(const List<std::string>& paths) {
    List<Ref<Object>> objects;
    for (auto& path : paths) {
        Ref<Object> found = FindByPath(path);
        if (!found) {
            MDebug::LogError("未知bug");
            break;
        }
        objects.push_back(found);
    }
    for (auto& object : objects) object->SetOn(!object->IsOnSelf());
}

void TutorialStepAnaly::Speak() {
    const Dialogue& line = GetCurrentTutorial().Dialogue[DialogueID];
    DialogueText->SetText(line.Context);
    DialogueAnim->realTime = true;
    if (!line.DialogueAnim.empty()) DialogueAnim->Play(line.DialogueAnim);
}

void TutorialStepAnaly::AimCamera(const Tutorial& step) {
    Ref<TownCamera> town = World::FindFirst<TownCamera>();
    if (step.CameraRot == Vec3{} || !town) return;
    Vec3 angles = step.CameraRot;
    Vec2 screen = Device::ScreenSize();
    if (screen.x / screen.y < kNarrowScreen) {
        if (step.NameIn3D == "火花塔") angles = {0, 151, 0};
        if (step.NameIn3D == "ChuKou_1") angles = {0, 209, 0};
    }
    town->Place(step.CameraPos, angles);
}

/// At the frame's end the panel that the step before has opened is there, with its controls filled in.
void TutorialStepAnaly::OnLateFrame() {
    if (seeking_) LookForTarget();
    if (TargetClone) FollowTarget();
}

/// What is still sliding in isn't pointed at: the tip would jump after it.
bool TutorialStepAnaly::StandsOnScreen(const Object& target) {
    constexpr float kStill = 1;
    const Vec2 place = ScreenPointOf(target), way = place - std::exchange(seenAt_, place);
    const Vec2 screen = Device::ScreenSize();
    return std::hypot(way.x, way.y) < kStill && place.x >= 0 && place.x < screen.x && place.y >= 0 &&
           place.y < screen.y;
}

void TutorialStepAnaly::Seek(float seconds) {
    seeking_ = true;
    missingAt_ = Time::RealNow() + kSecondsForTarget;
    patience_ = seconds;
}

void TutorialStepAnaly::MissTarget() {
    patience_ -= Time::RealDelta();
    if (IsHeldUp()) patience_ = std::max(patience_, kSecondsToComeBack);
    if (patience_ <= 0) return EndTutorial();
    if (Time::RealNow() < missingAt_) return;
    missingAt_ = std::numeric_limits<double>::max();
    MDebug::LogError("路径错误", CurrentStepID);
}

void TutorialStepAnaly::LookForTarget() {
    Tutorial step = GetCurrentTutorial();
    Ref<Object> found = FindBelow(UIGameManager::Instance()->UIScene, step.ButtonPath, true);
    if (!found) return MissTarget();
    missingAt_ = std::min(missingAt_, Time::RealNow() + kSecondsForTarget);  // it may come late
    const bool stands = StandsOnScreen(*found);
    if (!stands && Time::RealNow() < missingAt_) return;
    if (!step.OnlyWith.empty()) {
        if (IsHeldUp()) return;
        if (!FindBelow(UIGameManager::Instance()->UIScene, step.OnlyWith, true)) return NextStep();
    }
    seeking_ = false;
    Target = found;
    MDebug::Log(Target);
    SetAboveWindows(Target->IsBelow(UIGameManager::Instance()->Canvas1.Get()));
    PlaceLocal(Finger, LocalPointOf(*Finger->Parent(), ScreenPointOf(*Target)));
    if (!step.Tips.empty()) {
        TipsText->SetText(step.Tips);
        CalculateTextSize(TipsBox);
        CalculateVector3(step.Dire);
        TipsBox->SetOn(true);
    }
    if (step.Clip.empty())
        Highlight(step);
    else
        PlayClip(step);
}

void TutorialStepAnaly::PlayClip(const Tutorial& step) {
    Mask->Get<Image>()->SetAlpha(0);
    Finger->SetOn(!step.notShowFinger);
    MDebug::Log("播放手指动画");
    FingerAnim->Play(step.Clip);
    StartRoutine(DelayTime(step.notShowFinger ? kClipSecondsWithoutFinger : kClipSeconds));
}

void TutorialStepAnaly::Highlight(const Tutorial& step) {
    CopyTarget();
    bool press = step.isPointerDown && !step.isClick, showOnly = !step.isClick && !press;
    GreenBox->Get<Button>()->SetEnabled(step.isClick);
    GreenBox->Get<EventTrigger>()->SetEnabled(press);
    GreenBox->Get<FadeGroup>()->takesTouch = !showOnly;
    WorldLight->SetOn(!step.NameIn3D.empty());
    if (!step.NameIn3D.empty()) Mask->Get<Image>()->SetAlpha(0);
    GreenBox->SetOn(true);
    if (showOnly) {
        StartRoutine(DelayTime(kShowOnlySeconds));
        return;
    }
    FingerClone = Finger->Copy(GreenBox.Get());
    PlaceLocal(FingerClone, {});
    FingerClone->SetOn(true);
}

/// A picture of the control that stands over the mask and does nothing.
void TutorialStepAnaly::CopyTarget() {
    TargetClone = Target->Copy(GreenBox.Get());  // the frame is hidden, so no hook of the copy has run
    TargetClone->SetName(Target->Name());
    for (auto& canvas : TargetClone->GetAllBelow<Canvas>(true)) canvas->SetEnabled(false);
    if (RemoveFrom<Button>(TargetClone)) ButtonOrTrriger = TargetKind::Button;
    if (RemoveFrom<EventTrigger>(TargetClone)) ButtonOrTrriger = TargetKind::Trigger;
    if (RemoveFrom<Toggle>(TargetClone)) ButtonOrTrriger = TargetKind::Toggle;
    RemoveFrom<DoSth>(TargetClone);
    TargetClone->GetOrAdd<FadeGroup>()->takesTouch = false;
    Ref<ScreenBox> box = TargetClone->Get<ScreenBox>();
    box->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    box->SetPivot({0.5f, 0.5f});
    box->SetSize(Target->Get<ScreenBox>()->Size());
    PlaceLocal(TargetClone, {});
}

/// From the control's middle: where the hand hides neither the price of a wide button nor the name at the
/// foot of a small one.
Vec2 TutorialStepAnaly::TipOfFinger(Vec2 control) const {
    constexpr float kName = 38, kEdge = 6;
    const Vec2 hand = Finger->Get<ScreenBox>()->Size();
    if (control.x > 2 * control.y && control.x > 2 * hand.x) return {control.x * 0.3f, 0};
    const float top = control.y / 2 - kEdge;
    return {control.x * 0.2f, std::clamp(hand.y + kName - control.y / 2, 0.0f, std::max(0.0f, top))};
}

/// The frame stays in the overlay and follows its control, which may move, hide or be destroyed with its
/// panel.
void TutorialStepAnaly::FollowTarget() {
    if (!Target || !Target->IsOn()) {
        HideParts();
        Seek(kSecondsToComeBack);
        return SetAboveWindows(false);
    }
    Vec2 middle = LocalPointOf(*GreenBox->Parent(), ScreenPointOf(*Target));
    float scale = Target->Scale().x / GreenBox->Parent()->Scale().x;
    Vec2 size = Target->Get<ScreenBox>()->Size() * scale;
    PlaceLocal(GreenBox, middle);
    GreenBox->Get<ScreenBox>()->SetSize(size + kFrameBeyondTarget);
    TargetClone->SetLocalScale({scale, scale, scale});
    if (FingerClone) PlaceLocal(FingerClone, TipOfFinger(size));

    // The tip is placed from the finger; from the control's edge it covers nothing of it.
    TextDirection side = GetCurrentTutorial().Dire;
    if (side == TextDirection::Up) middle.y += size.y / 2;
    if (side == TextDirection::Left) middle.x -= size.x / 2;
    if (side == TextDirection::Down)
        middle.y -= std::max(0.f, size.y / 2 - Finger->Get<ScreenBox>()->Size().y);
    PlaceLocal(Finger, middle);
    CalculateVector3(side);
}

void TutorialStepAnaly::CalculateTextSize(Ref<Object> box) {
    constexpr float kCharacterWidth = 15, kRowHeight = 30;
    int characters = TextLength(TipsText->Text()) + 2;
    int rows = Divide(characters + RowWord - 1, RowWord);
    box->Get<ScreenBox>()->SetSize({kCharacterWidth * static_cast<float>(rows < 2 ? characters : RowWord),
                                    kRowHeight * static_cast<float>(rows + 1)});
}

void TutorialStepAnaly::CalculateVector3(TextDirection dir) {
    Vec3 finger = Finger->LocalPosition();
    Vec2 size = Finger->Get<ScreenBox>()->Size();
    auto place = [&](Vec2 at, Vec2 pivot) {
        TipsBox->Get<ScreenBox>()->SetPivot(pivot);
        PlaceLocal(TipsBox, at);
        KeepInsideParent(TipsBox);
    };
    switch (dir) {
        case TextDirection::Up:
            return place({finger.x - size.x / 2, finger.y + 20}, {0, 0});
        case TextDirection::Down:
            return place({finger.x - size.x / 2, finger.y - (size.y + 20)}, {0, 1});
        case TextDirection::Left:
            return place({finger.x - 30, finger.y}, {1, 0});
        case TextDirection::Right:
            return place({finger.x + size.x + 30, finger.y}, {0, 0});
    }
}

// ---- Moving on

void TutorialStepAnaly::BtnClick() {
    if (!TutorialPlaying || !Target) return;
    Ref<Object> target = Target;
    const bool clickType = GetCurrentTutorial().isClick;
    TargetKind kind = clickType ? ButtonOrTrriger : TargetKind::None;
    bool isEnd = CurrentStepID == CurrentTutorial.Count() - 1;
    if (isEnd) EndTutorial();
    if (kind == TargetKind::Toggle) target->Get<Toggle>()->SetOn(!target->Get<Toggle>()->IsChecked());
    if (kind == TargetKind::Trigger)
        target->Get<EventTrigger>()->onClick(Touch{.pressed = target, .over = target});
    if (kind == TargetKind::Button) target->Get<Button>()->onClick();
    if (!isEnd) NextStep();
}

bool TutorialStepAnaly::TakesTapOn(const std::string& building, Vec2 pixel) const {
    return PointsAt(building) && Target && ScreenObjectAt(pixel) == Mask;
}

bool TutorialStepAnaly::PointsAt(const std::string& building) const {
    return TutorialPlaying && !building.empty() && building == GetCurrentTutorial().NameIn3D;
}

void TutorialStepAnaly::BtnOnPointerDown() { NextStep(); }

void TutorialStepAnaly::BtnOfCtrlSpeak() {
    if (++DialogueID < GetCurrentTutorial().Dialogue.Count())
        Speak();
    else
        NextStep();
}

/// What the tap would have opened stays closed, so the steps that belong there go too.
void TutorialStepAnaly::BtnOfSkipThisStep() {
    if (!TutorialPlaying) return;
    int next = CurrentStepID + 1;
    if (GetCurrentTutorial().isClick)
        while (next < CurrentTutorial.Count() && !HasItsPlace(CurrentTutorial[next])) next++;
    PlayTutorial(next);
}

Routine TutorialStepAnaly::DelayTime(float seconds) {
    co_await RealSeconds(seconds);
    NextStep();
}
