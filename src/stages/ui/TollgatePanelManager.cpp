/*
 * Shows the stages of one chapter at a time as a page that slides in over a 3D island, lets the
 * player change chapter and mode, and opens a chosen stage. One set of cells serves the whole
 * panel: ResetGateInfo hangs it under the shown chapter and fills it anew. OnShow sets stage and
 * mode beforehand; then _OnEnable, ShowMode, SetToCurrentGate and SlideIn follow one another on
 * delays. CurrentGateID and CurrentSelect count from 0, UIGameManager::CurrentLevel from 1.
 * canMove is false until a page has arrived, and isPlaying is true while a choice or a change of
 * mode plays; both hold back input.
 */
#include "stages/ui/TollgatePanelManager.h"

#include "engine/anim/Animator.h"
#include "engine/core/Ceremony.h"
#include "engine/render/Camera.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/RoleDataManager.h"
#include "items/Deals.h"
#include "recharge/VideoPlayManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/ZRVSDK.h"
#include "shell/NewFunction.h"
#include "shell/Scene3DManager.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/Bring.h"
#include "shell/ui/CueNotOFuntionManager.h"
#include "shell/ui/DoSth.h"
#include "shell/ui/TipsWindow.h"
#include "stages/MapDataManager.h"
#include "stages/StageEntry.h"
#include "stages/ui/GateInfo.h"
#include "stages/ui/WSweepManager.h"

FIELDS(GateInfo, Component) {
    FIELD(id);
    FIELD(button);
    FIELD(Number);
    FIELD(StageName);
    FIELD(DropTimes);
    FIELD(Stars);
    FIELD(BossHead);
    FIELD(Lock);
    FIELD(Frame);
    FIELD(Arrow);
    FIELD(NameBackground);
    FIELD(Backgrounds);
}

FIELDS(TollgatePanelManager, BasePanel<TollgatePanelManager>) {
    FIELD(Swipes);
    FIELD(GatePanel);
    FIELD(Gate);
    FIELD(NormalSprites);
    FIELD(EliteSprites);
    FIELD(NormalMask);
    FIELD(EliteMask);
    FIELD(EliteLock);
    FIELD(Previous);
    FIELD(Next);
    FIELD(funtions1);
    FIELD(funtions2);
    FIELD(funtions3);
    FIELD(RedBag);
    OPERATION(BtnOfSelectTollGate);
    OPERATION(BtnOfSelectMode);
    OPERATION(BtnOfRight);
    OPERATION(TouchDown);
    OPERATION(DragButton);
    OPERATION(PlayAnimationBack);
    OPERATION(OnDoOver);
    OPERATION(BtnOfOpenRedBag);
    OPERATION(OnMoveEnd);
    OPERATION(RestartRedbagShake);
    OPERATION(OpenYorrenGift);
    OPERATION(BtnTestOpenGate);
}

namespace {

using Notice = CueNotOFuntionManager::Notice;

constexpr int kPerChapter = 9;
constexpr int kActivityPage = 2;
constexpr float kModeWait = 0.1f, kMove = 0.5f, kShakePause = 2;  ///< seconds
constexpr float kAside = 2000;                                    ///< where a chapter waits, left or right
constexpr float kScroll = 225;        ///< from the middle of a chapter to either end
constexpr int kLastOnTop = 4;         ///< the last cell of a chapter's upper half
constexpr float kSwipe = 100;         ///< pixels
constexpr float kUnitsPerMetre = 10;  ///< of the screen, on the island
constexpr int kOfferChance = 30;      ///< percent

/// The stages that open a feature, in the order of their signs.
const List<std::pair<NewFunction, Notice>> kFeatures{{NewFunction::Prison, Notice::Prison},
                                                     {NewFunction::TechBureau, Notice::TechBureau},
                                                     {NewFunction::PVP, Notice::Pvp},
                                                     {NewFunction::SparkTower, Notice::SparkTower},
                                                     {NewFunction::GuardDuty, Notice::GuardTeam},
                                                     {NewFunction::Airport, Notice::Airport},
                                                     {NewFunction::Guild, Notice::Guild}};

const List<List<GoodsInfo>> kRedBagAwards{{{AllItems::SweepTicket, 5, 1}, {AllItems::Gold, 1000, 1}},
                                          {{AllItems::UniversalFragment, 5, 1}, {AllItems::Diamond, 10, 1}},
                                          {{AllItems::EnergyCore, 5, 1}, {AllItems::Gold, 1000, 1}},
                                          {{AllItems::SeniorChip, 5, 1}, {AllItems::Diamond, 10, 1}}};

int Progress() { return StageEntry::Progress(UIGameManager::tollgateMode); }
// The stage in play as an index from 0, held to the open stages: with Progress() at 10, a
// CurrentLevel of 12 gives 9. Progress() has to be at least 1, or std::clamp gets its bounds the
// wrong way round.
int IndexInPlay() { return std::clamp(UIGameManager::CurrentLevel, 1, Progress()) - 1; }

void Cover(bool on) {
    UIGameManager::Instance()->isCanReturn = !on;
    UIGameManager::OpenFinalMask(on);
}

void SetX(const Ref<Object>& object, float x) {
    Tween::KillAll(object.Get());
    Vec3 place = object->LocalPosition();
    object->SetLocalPosition({x, place.y, place.z});
}

// A feature's value is the number of the stage that opens it, so index 12 is looked up as 13. If a
// feature matches, its own window explains the lock; otherwise a tip names the stage.
void ExplainLock(int stageIndex) {
    for (auto [feature, notice] : kFeatures) {
        if (static_cast<int>(feature) != stageIndex + 1) continue;
        CueNotOFuntionManager::ShowID = notice;
        return TollgatePanelManager::Instance()->ShowPanel(PanelName::CueNotOpen_Window);
    }
    TipsWindow::Instance()->CreatTips("Level" + MapDataManager::getMapData(stageIndex + 1)->MapChapter +
                                      " be locked！");
}

// ---- the backdrop; there is none outside of the hub's scene

Ref<Object> Backdrop() { return Scene3DManager::Instance() ? Scene3DManager::Instance()->Toll3D : nullptr; }

void SetSky(bool elite) {
    if (!Backdrop()) return;
    Backdrop()->Find("Day")->SetOn(!elite);
    Backdrop()->Find("Dusk")->SetOn(elite);
}

/// An island is made when it is first looked at.
void MakeIsland(int chapter) {
    std::string name = "MapIsland" + std::to_string(chapter + 1);
    if (!Backdrop() || Backdrop()->Find(name)) return;
    Ref<Object> island = Assets::Template(name)->Copy(Backdrop().Get());
    island->SetName(name);
    island->SetOn(true);
}

}  // namespace

void GateInfo::UpdateUI(int panelId) {
    // For panelId 1 and id 4 this is 9 + 4 + 1 = 14, shown as 2-5; with Progress() at 14 it is
    // open, at 13 it is locked.
    int number = panelId * kPerChapter + id + 1;
    Shared<MapData> stage = MapDataManager::getMapData(number);
    bool open = number <= Progress();
    Number->SetText(std::to_string(panelId + 1) + "-" + std::to_string(id + 1));
    StageName->SetText(stage->MapName);
    BossHead->SetSprite(UIGameManager::GetSprite(
        Replace(RoleDataManager::Instance()->FindRoleNotClone(stage->BossID[0])->RoleIcon, "_1", "")));
    BossHead->effect = open ? "" : "grey";
    for (const auto& background : Backgrounds) background->effect = BossHead->effect;
    DropTimes->SetText(std::to_string(StageEntry::WinsLeft(stage)) + "/5");
    DropTimes->Owner().Parent()->SetOn(open);
    Lock->SetOn(!open);
    Stars->Parent()->SetOn(open);
    PanelBase::SetShowStar(Stars, StageEntry::Stars(number));
}

// ---- showing ----------------------------------------------------------------------------------

void TollgatePanelManager::_Awake() {
    for (const auto& gate : Gate)
        gate->button->onClick.Add(this, [this, gate] { BtnOfSelectTollGate(gate->id); });
    CurrentSelect = 0;
    Swipes->onDragStart.Add(this, [this](const Touch& touch) {
        // Set before TouchDown, which takes the start of the swipe from pointerX_.
        pointerX_ = touch.start.x;
        TouchDown(true);
    });
    Swipes->onDrag.Add(this, [this](const Touch& touch) {
        pointerX_ = touch.position.x;
        DragButton();
    });
    Swipes->onDragEnd.Add(this, [this](const Touch&) { TouchDown(false); });
}

void TollgatePanelManager::OnFirstFrame() {
    if (!TutorialState::TutorialPlaying) UIGameManager::CheckAchievement();
}

void TollgatePanelManager::OnShow(int stage) {
    UIGameManager::CurrentLevel = stage;
    UIGameManager::tollgateMode = TOLLGATE_MODE::Normal;
    // No stage has the index -1, so the next _OnEnable sees a change and turns to the chapter of
    // this stage.
    lastInPlay_ = -1;
}

// Returning with the same stage in play keeps the chapter the player had browsed to; a changed
// stage moves CurrentGateID to its own. That has to be settled before PlayCamera, which picks
// island and clip by CurrentGateID. The pages stay hidden until ShowMode's delay has put them in
// place.
void TollgatePanelManager::_OnEnable() {
    UIGameManager::IsOpenActivityWindow(kActivityPage);
    // A win may have led into the next chapter.
    if (const int inPlay = IndexInPlay(); std::exchange(lastInPlay_, inPlay) != inPlay)
        CurrentGateID = inPlay / kPerChapter;
    if (Ref<Scene3DManager> scene = Scene3DManager::Instance()) {
        scene->OpenToll3D();
        cameraAnimator_ = scene->tollCameraAnimator;
    }
    PlayCamera(std::exchange(needPlayBack, false) ? BackFromEntry : Entrance);
    for (const auto& chapter : GatePanel) chapter->SetOn(false);
    canMove = false;
    InitRedBag();
    ShowMode(std::nullopt);
}

void TollgatePanelManager::Draw() {
    EliteLock->SetOn(!StageEntry::IsEliteOpen());
    if (filled_ < 0) return;
    for (const auto& gate : Gate) gate->UpdateUI(filled_);
}

// Resets by hand what an animation cut short would have left behind. isPlaying matters most: it
// stays true after a stage is chosen, and would block taps at the next opening if OnDoOver weren't
// called here.
void TollgatePanelManager::_OnDisable() {
    SetSky(false);
    if (Ref<Scene3DManager> scene = Scene3DManager::Instance()) scene->CloseAll();
    for (const auto& chapter : GatePanel) Tween::KillAll(chapter.Get());
    OnDoOver();
    canMove = true;
    Cover(false);
    CancelCall("RestartRedbagShake");
}

// Without a mode the chapter stays as it is. due_ fixes the end of the entrance at 0.1 + 2 * 0.5 =
// 1.1 seconds from now, and later steps share what is left, so a slow frame shortens them instead
// of adding up. In the delayed part SetToCurrentGate goes first, since SetOpenGateInfo reads the
// chapter and stage it sets.
void TollgatePanelManager::ShowMode(std::optional<TOLLGATE_MODE> mode) {
    NormalMask->SetOn(!StageEntry::IsElite());
    EliteMask->SetOn(StageEntry::IsElite());
    SetSky(StageEntry::IsElite());
    due_ = Time::RealNow() + static_cast<double>(kModeWait + 2 * kMove);
    Ceremony::Begin(Owner());
    DelayAction(kModeWait, [this, mode] {
        SetToCurrentGate(mode);
        SetOpenGateInfo(-1);
    });
}

void TollgatePanelManager::SetToCurrentGate(std::optional<TOLLGATE_MODE> mode) {
    // With a mode the newest open stage is taken and its chapter follows: Progress() 20 gives
    // index 19 and chapter 19 / 9 = 2.
    CurrentSelect = mode ? StageEntry::Progress(*mode) - 1 : IndexInPlay();
    if (mode) CurrentGateID = CurrentSelect / kPerChapter;
    canMove = false;
    for (int chapter = 0; chapter < GatePanel.Count(); chapter++) {
        // Earlier chapters wait on the left and later ones on the right, as BtnOfRight leaves them
        // too, so a page comes in from the proper side. The current one starts on the right.
        SetX(GatePanel[chapter], chapter < CurrentGateID ? -kAside : kAside);
        GatePanel[chapter]->SetOn(chapter == CurrentGateID);
    }
    PlayAnimation(Entrance, SecondsLeft() / 2, [this] { SlideIn(); });
}

void TollgatePanelManager::SetOpenGateInfo(int panelId) {
    if (panelId == -1) panelId = CurrentGateID;
    // Runs on through the three lists, so their markers together follow the order of kFeatures and
    // can't outnumber its entries. A marker goes out once Progress() reaches its stage, and is
    // hidden in elite mode.
    int sign = 0;
    for (const auto& signs : {funtions1, funtions2, funtions3})
        for (const auto& marker : signs)
            marker->SetOn(Progress() < static_cast<int>(kFeatures[sign++].first) && !StageEntry::IsElite());
    Previous->SetOn(panelId > 0);
    Next->SetOn(panelId + 1 < GatePanel.Count());
    // A chapter opens on the half that holds the chosen stage, or else on the half that is nearer to it.
    int first = panelId * kPerChapter;
    // In chapter 1, first is 9: stage index 14 gives 5 and so +225, index 10 gives 1 and so -225.
    // An index from a later chapter, say 30, gives 21 and also +225.
    GateParent(panelId)->SetLocalPosition({0, CurrentSelect - first > kLastOnTop ? kScroll : -kScroll, 0});
    ResetGateInfo(panelId);
    ShowFrame(CurrentSelect - first);
}

void TollgatePanelManager::ResetGateInfo(int panelId) {
    filled_ = panelId;
    const List<SpritePtr>& sprites = StageEntry::IsElite() ? EliteSprites : NormalSprites;
    for (const auto& gate : Gate) {
        gate->Owner().SetParent(GateParent(panelId).Get(), false);
        for (int i = 0; i < gate->Backgrounds.Count(); i++) gate->Backgrounds[i]->SetSprite(sprites[i]);
        gate->NameBackground->SetSprite(sprites.back());
        gate->UpdateUI(panelId);
    }
}

void TollgatePanelManager::ShowFrame(int cell) {
    // The newest open stage as a cell of this chapter. With Progress() at 12 it is 11 in chapter
    // 0, beyond the page, so the arrow goes with the frame; it is 2 in chapter 1, and -7 in
    // chapter 2, where no cell gets an arrow.
    const int newest = Progress() - 1 - filled_ * kPerChapter;
    const int next = newest < kPerChapter ? newest : cell;
    for (const auto& gate : Gate) {
        gate->Frame->SetOn(gate->id == cell);
        gate->Arrow->SetOn(gate->id == next);
    }
}

// ---- the camera -------------------------------------------------------------------------------

void TollgatePanelManager::PlayCamera(Shot shot) {
    // A shot to the previous chapter plays while CurrentGateID still names the one being left:
    // from chapter 2 the clip starts with C3, and the island needed is that of chapter 1.
    MakeIsland(shot == ToPrevious ? std::max(CurrentGateID - 1, 0) : CurrentGateID);
    if (cameraAnimator_)
        cameraAnimator_->Play("C" + std::to_string(CurrentGateID + 1) + "-" + std::to_string(shot));
}

float TollgatePanelManager::SecondsLeft() const {
    constexpr float kShortest = 0.2f;
    return Clamp(static_cast<float>(due_ - Time::RealNow()), kShortest, 2 * kMove);
}

// The delay, not the camera's clip, decides when OnComplete runs, so the flow goes on without a
// backdrop too.
void TollgatePanelManager::PlayAnimation(Shot id, float seconds, Callback<> OnComplete) {
    PlayCamera(id);
    Cover(true);
    DelayAction(seconds, [OnComplete] {
        Cover(false);
        OnComplete();
    });
}

void TollgatePanelManager::PlayAnimationBack() { PlayCamera(ToPrevious); }

/// Keeps the island under its cells, whatever the screen's shape and however far the chapter is scrolled.
void TollgatePanelManager::OnLateFrame() {
    if (!cameraAnimator_) return;
    Ref<Camera> camera = cameraAnimator_->Owner().GetBelow<Camera>(true);
    Object& eye = camera->Owner();
    float zoom = eye.Parent()->LocalScale().x;
    // orthographicSize is half the height seen: a box 1280 high at zoom 1 gives 1280 / 2 / 10 =
    // 64.
    camera->orthographicSize = zoom * Owner().GetBox()->Size().y / 2 / kUnitsPerMetre;
    float wanted = -Gate[0]->Owner().Parent()->LocalPosition().y / kUnitsPerMetre;
    // At 60 frames a second, 12 * Delta covers a fifth of the remaining way per frame; the cap at
    // 1 keeps a long frame from overshooting.
    Vec3 place = eye.LocalPosition();
    // While the cells are away it glides.
    place.y += (wanted - place.y) * (canMove ? 1 : std::min(1.0f, 12 * Time::Delta()));
    eye.SetLocalPosition(place);
}

// ---- choosing ---------------------------------------------------------------------------------

void TollgatePanelManager::BtnOfSelectTollGate(int id) {
    int index = CurrentGateID * kPerChapter + id;
    bool open = index < Progress();
    if (!open && StageEntry::IsElite())
        return TipsWindow::Instance()->CreatTips("Please unlock the previous level first!");
    if (isPlaying) return;
    if (!open) return ExplainLock(index);
    // The callback leaves it set and _OnDisable clears it, so a second tap can't choose again
    // while the entry opens.
    isPlaying = true;
    ShowFrame(id);
    Ceremony::Begin(Owner());
    PlayAnimation(Chosen, kMove, [this, index] {
        Ceremony::End(Owner());
        CurrentSelect = index;
        UIGameManager::CurrentLevel = index + 1;
        WSweepManager::OnShow(WSweepManager::kStory);
        ShowPanel(PanelName::WSweepPanel);
    });
}

void TollgatePanelManager::BtnOfSelectMode(int modeId) {
    auto mode = static_cast<TOLLGATE_MODE>(modeId);
    if (mode == TOLLGATE_MODE::Elite && !StageEntry::IsEliteOpen())
        return TipsWindow::Instance()->CreatTips("Pass 4-9 to unlock elite level");
    if (isPlaying || !canMove) return;
    UIGameManager::tollgateMode = mode;
    canMove = false;
    Cover(true);  // until they are filled anew, the cells show the other mode's stages
    // Progress() reads the mode, so this comes after the switch. The effect plays when the new
    // mode's newest stage lies in the chapter already shown; otherwise SetToCurrentGate turns to
    // another one.
    if (CurrentGateID == (Progress() - 1) / kPerChapter) SetModeEffect(true);
    ShowMode(mode);
}

void TollgatePanelManager::SetModeEffect(bool on) {
    isPlaying = on;
    for (const char* part : {"Name", "GateParent"})
        GatePanel[CurrentGateID]->Find(part)->Get<DoSth>()->SetEnabled(on);
}

void TollgatePanelManager::OnDoOver() { SetModeEffect(false); }

// ---- chapters ---------------------------------------------------------------------------------

void TollgatePanelManager::BtnOfRight(int right) {
    bool step = right == 1 || right == -1;
    if (!canMove || isPlaying || (step && !GatePanel.HasIndex(CurrentGateID + right))) return;
    canMove = false;
    if (step) {
        Tween::MoveLocalX(GatePanel[CurrentGateID], right == 1 ? -kAside : kAside, kMove)
            .SetEase(Ease::InQuad);
        // Forward, the number changes at once, because the entrance clip and the island are the
        // new chapter's; backward it changes in the callback, because that clip is named after the
        // chapter being left.
        if (right == 1) CurrentGateID++;
    }
    due_ = Time::RealNow() + static_cast<double>(2 * kMove);
    Ceremony::Begin(Owner());
    PlayAnimation(right == -1 ? ToPrevious : Entrance, kMove, [this, right] {
        if (right == -1) CurrentGateID--;
        for (int chapter = 0; chapter < GatePanel.Count(); chapter++)
            GatePanel[chapter]->SetOn(chapter == CurrentGateID);
        SetOpenGateInfo(-1);
        SlideIn();
    });
}

void TollgatePanelManager::SlideIn() {
    Tween::MoveLocalX(GatePanel[CurrentGateID], 0, std::min(kMove, SecondsLeft())).OnDone(Weak(this, [this] {
        canMove = true;
        Ceremony::End(Owner());
    }));
}

void TollgatePanelManager::TouchDown(bool isDown) {
    canDrag = isDown;
    // Holds where the touch began, not a length; DragButton takes the difference.
    DragDistance = pointerX_;
}

void TollgatePanelManager::DragButton() {
    float leftward = DragDistance - pointerX_;
    if (!canDrag || std::abs(leftward) <= kSwipe) return;
    // One touch turns one page at most: from 500 to 380 is 120 leftward, more than 100, and asks
    // for the next chapter; moving on does nothing until the next touch.
    canDrag = false;
    BtnOfRight(leftward > 0 ? 1 : -1);
}

// ---- offers -----------------------------------------------------------------------------------

void TollgatePanelManager::InitRedBag() {
    bool lucky = Random::Range(0, 100) < kOfferChance;
    ZRVSDK::checkIsVideoReady(Weak(this, [this, lucky](bool ready) {
        if (!ready) return;
        int views = VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::RedPacket,
                                                               VideoPosEnumAndroid::RedPacket);
        RedBag->Owner().SetOn(lucky && views > 0);
        RestartRedbagShake();
    }));
}

void TollgatePanelManager::BtnOfOpenRedBag() {
    // It stays for whoever declines, or closes the video early.
    auto watched = [bag = RedBag] {
        // The callback holds the bag itself, not the panel, and tests it, since it may be gone
        // when the video ends; the award is given either way.
        if (bag) bag->Owner().SetOn(false);
        Deals::Give(kRedBagAwards[Random::Range(0, kRedBagAwards.Count())], OUTPUTTYPE::Video);
    };
    VideoPlayManager::OfferVideo(
        "Watch a short video to open this present? It holds gold or diamonds, and a surprise.",
        VideoPosEnum::RedPacket, watched, VideoPosEnumAndroid::RedPacket);
}

void TollgatePanelManager::OnMoveEnd() {
    RedBag->SetEnabled(false);
    RedBag->Owner().SetLocalAngles({});
    CallLater("RestartRedbagShake", kShakePause);
}

void TollgatePanelManager::RestartRedbagShake() { RedBag->SetEnabled(true); }

int TollgatePanelManager::GetYorrenGiftOpenNum() { return offersToday; }

void TollgatePanelManager::OpenYorrenGift() {
    if (isPlaying) return;  // a stage is chosen: the offer would lie over its entry
    int shown = GetYorrenGiftOpenNum();
    if (RoleDataManager::Instance()->IsOwnRole(AllItems::YorrenHero) || TutorialState::TutorialPlaying ||
        shown >= kOffersADay || Random::Range(0, 100) >= kOfferChance || UIGameManager::IsiOS() ||
        UIGameManager::isSpecialChannel())
        return;
    Bring(PanelName::YorrenGift_Window);
    // Raised after the offer is brought up, so draws that fail don't use up kOffersADay.
    offersToday += 1;
}

void TollgatePanelManager::BtnTestOpenGate() {
    if (!UIGameManager::AllowTestButton) return;
    Ref<PlayerDataManager> player = PlayerDataManager::Instance();
    // Stars are set before the progress is raised: with Progress() at 7, stage 7 gets them and 8
    // opens. The other way round they would go to 8.
    player->setLevelStar(std::to_string(Progress()), StageEntry::kTopStars, UIGameManager::tollgateMode);
    player->setCurrentMaxLevel(Progress() + 1, UIGameManager::tollgateMode);
    SetOpenGateInfo(-1);
}
