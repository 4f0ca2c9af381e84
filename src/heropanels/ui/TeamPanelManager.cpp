/*
 * Turns presses and drags over a row of hero cards and the stands into changes of the team, which
 * UIGameManager holds in ToPlayRole. A press on a card is watched frame by frame until it counts
 * as a drag, while a drag from a stand enters through BeginDragModel. Both meet in TakeUp, follow
 * the pointer in OnDrag and end in EndDragModel, which finds the place under the pointer, closes
 * the gesture and then lets Drop change the team. OpenBackdrop supplies the models and the camera
 * that drawing and sliding rely on.
 */
#include "heropanels/ui/TeamPanelManager.h"

#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heropanels/ui/GetHeroWindowManager.h"
#include "heropanels/ui/HeroWays.h"
#include "heropanels/ui/HerosMapPanel.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "heropanels/ui/TeamGuide.h"
#include "heropanels/ui/fragments/HerosDebrisPanelManager.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/MainPanelManager.h"
#include "items/Deals.h"
#include "recharge/ui/GetZLWindow.h"
#include "save/TutorialRecord.h"
#include "shell/AudioManager.h"
#include "shell/Scene3DManager.h"
#include "shell/TeamPower.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"

FIELDS(TeamPanelManager, BasePanel<TeamPanelManager>) {
    FIELD(RoleShow);
    FIELD(Triangle);
    FIELD(OffsetOfDown);
    FIELD(NearCameraPos);
    FIELD(FarCameraPos);
    FIELD(AllBtn);
    FIELD(RolesI);
    FIELD(ParentOfRolesI);
    FIELD(ModelRolesInfo);
    FIELD(BtnModelSelect);
    FIELD(ModelInfo);
    FIELD(Arrow);
    FIELD(heroDot);
    FIELD(Delete);
    FIELD(totalPower);
    FIELD(TeamTeach);
    OPERATION(BtnOfSortLable);
    OPERATION(BtnModelEnterHerosPanel);
    OPERATION(BtnOfHerosMap);
    OPERATION(BtnOfHideRolesInfo);
    OPERATION(BeginDragModel);
    OPERATION(OnDrag);
    OPERATION(EndDragModel);
    OPERATION(GetTextHeroList);
}

namespace {

// These share one int with the slots 0, 1 and 2, so the two that aren't slots must stay outside
// that range.
constexpr int kFromCards = -1, kLeader = 0, kOutOfTeam = 100;
constexpr Color OnPressColor{1, 1, 1, 1}, DisPressColor{1, 1, 1, 0};  ///< of a tab's mark
constexpr float kSlideSeconds = 0.6f;
constexpr float kRowEdge = 0.05f;  ///< of the screen's width
// A finger's press on a card becomes a drag when it lasts or goes up or down, unless it has gone sideways, to
// scroll. A mouse scrolls by its wheel, so that it may take up a card at once.
constexpr float kHoldSeconds = 0.2f, kLiftPixels = 15, kScrollPixels = 10, kMousePixels = 5;

Rows<HeroData>& Team() { return UIGameManager::Instance()->ToPlayRole; }
Rows<HeroData>& Roster() { return RoleDataManager::Instance()->RoleList; }

}  // namespace

// ---- showing

void TeamPanelManager::_OnEnable() {
    OpenBackdrop();
    SortId = 0;
    ParentOfRolesI->GetAbove<ScrollView>()->ScrollToTop();
    EndGesture();
}

/// A hero that is being dragged stays under the finger.
void TeamPanelManager::Draw() {
    UpdateModelInfo();
    UpdateRolesInfo();
    UpdateTotalPower();
}

void TeamPanelManager::_OnDisable() {
    if (auto scene = Scene3DManager::Instance()) scene->CloseAll();
    // A drag may be cut short by the closing; without this the scroll view would stay disabled.
    EndGesture();
    AudioManager::Instance()->StopSpeak();
}

void TeamPanelManager::OnFirstFrame() {
    constexpr const char* kTaught = "TeamTeach";
    if (TutorialRecord::IsCompleteTutorial(kTaught)) return;
    TutorialStepAnaly::BeginTutorial(TeamTeach);
    TutorialRecord::SetTutorial(kTaught, 1);
}

void TeamPanelManager::OpenBackdrop() {
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    scene->OpenTeam3D();
    Models = scene->models;
    ThreeDCamera = scene->teamCaream;
    // Down outlives a closing of the panel, so the camera has to start where the row of cards was
    // left.
    ThreeDCamera->SetLocalPosition(Down ? NearCameraPos : FarCameraPos);
}

void TeamPanelManager::OnLateFrame() {
    if (!ThreeDCamera) return;
    for (int slot = 0; slot < BtnModelSelect.Count(); slot++) {
        // Projects the stand onto the screen and from there into the button's parent. Done anew
        // every late frame, so that touches and drops still hit the stand while the camera slides.
        Vec3 feet = ThreeDCamera->Get<Camera>()->WorldToScreen(Models[slot]->Position());
        Vec2 place = LocalPointOf(*BtnModelSelect[slot]->Parent(), {feet.x, feet.y});
        BtnModelSelect[slot]->SetLocalPosition({place.x, place.y, 0});
    }
}

void TeamPanelManager::UpdateModelInfo() {
    for (int slot = 0; slot < ModelInfo.Count(); slot++) {
        auto hero = Team()[slot];
        HeroViews::Show(ModelInfo[slot], hero != nullptr);
        Models[slot]->SetOn(hero != nullptr);
        Scene3DManager::Instance()->plus[slot]->SetOn(!hero);
        // An empty slot ends here, with its plus shown; the calls below need a hero.
        if (!hero) continue;
        ModelInfo[slot]->Show(hero);
        HeroViews::ShowModel(Models[slot], *hero);
    }
}

void TeamPanelManager::UpdateRolesInfo() {
    for (int tab = 0; tab < AllBtn.Count(); tab++)
        AllBtn[tab]->color = tab == SortId ? OnPressColor : DisPressColor;
    HeroViews::ShowRecords(RolesInfo, Roster(), RolesI, ParentOfRolesI, "BtnRoleInfo",
                           Weak(this, [this](const Shared<HeroData>& hero) { BtnOfRolesInfoCard(hero); }));
    // RolesInfo, the children of ParentOfRolesI and the roster are all read by the same index,
    // here and in RevealCard.
    for (int i = 0; i < Roster().Count(); i++) {
        auto hero = Roster()[i];
        RolesInfo[i]->Show(hero);
        RolesInfo[i]->ShowFragments(hero);
        RolesInfo[i]->NewHeroHintImg->SetOn(hero->isOwn && hero->IsNewRole);
        RolesInfo[i]->selectBox->SetOn(Team().Contains(hero));
        // A card that the filter rejects is hidden, not removed, so the indexes still match. Tab 0
        // shows all; tab 2 leaves those whose AttackType is 2.
        HeroViews::Show(RolesInfo[i], SortId == 0 || hero->AttackType == SortId);
    }
}

void TeamPanelManager::BtnOfSortLable(int id) {
    SortId = id;
    UpdateRolesInfo();
    ParentOfRolesI->GetAbove<ScrollView>()->ScrollToTop();
}

Ref<Object> TeamPanelManager::RevealCard(const Shared<HeroData>& hero) {
    const int place = Roster().IndexOf(hero);
    Ref<Object> card = ParentOfRolesI->Child(place);
    // TeamGuideMarks asks for a card on every late frame. That doesn't restart the slide, as Down
    // flips at once and CanClick blocks another until the first has ended.
    if (!Down) BtnOfHideRolesInfo();
    // The filter may have hidden the card; tab 0 brings all of them back.
    if (!card->IsOnSelf()) BtnOfSortLable(0);
    // A card whose point lies in the outer 5% on either side counts as out of sight: 0.03 scrolls,
    // 0.5 doesn't. The scroll goes to the card's share of the row, so index 3 of 13 cards gives 3
    // / 12 = 0.25.
    if (float x = ScreenPointOf(*card).x / Device::ScreenSize().x; x < kRowEdge || x > 1 - kRowEdge)
        ParentOfRolesI->GetAbove<ScrollView>()->SetPlace(
            {static_cast<float>(place) / static_cast<float>(Roster().Count() - 1), 1});
    return card;
}

void TeamPanelManager::UpdateTotalPower() {
    totalPower->text = std::to_string(UIGameManager::Instance()->GetTotalPower());
}

void TeamPanelManager::SetRedPoint() {
    auto dots = CanShowExpDot();
    for (int slot = 0; slot < heroDot.Count(); slot++) heroDot[slot]->SetOn(dots[slot]);
}

// ---- taking a card up

void TeamPanelManager::OnFrame() {
    if (Input::PointerPressed()) WatchPress();
    // A drag from a stand never sets isSelect, so it is left to the operations BeginDragModel,
    // OnDrag and EndDragModel.
    if (!isSelect) return;
    if (!Input::PointerHeld()) {
        // Must come before EndGesture, which clears the hero that is to be dropped. A press that
        // never became a drag needs just the clearing.
        if (isDrag) EndDragModel();
        EndGesture();
    } else if (isDrag) {
        OnDrag();
    } else {
        WatchGesture();
    }
}

/// The covers of the panel's own tutorial let a press through; pop-ups don't.
void TeamPanelManager::WatchPress() {
    auto touched = ScreenObjectsAt(Input::Pointer());
    if (touched.empty() || !touched.front()->IsBelow(&Owner())) return;
    // Searches the whole stack under the pointer, since a card may lie beneath a cover.
    for (const Ref<Object>& object : touched) {
        int card = RolesInfo.IndexOf(object->Get<RoleInfoUI>());
        if (card < 0) continue;
        isSelect = true;
        pressed_ = std::static_pointer_cast<HeroData>(object->Get<CellRecord>()->shown);
        mousePos_X = Input::Pointer().x;
        mousePos_Y = Input::Pointer().y;
        PressTime = MousePosABS = 0;
    }
}

void TeamPanelManager::WatchGesture() {
    Vec2 way = Input::Pointer() - Vec2{mousePos_X, mousePos_Y};
    PressTime += Time::Delta();
    // Keeps the farthest sideways distance, not the present one: a finger that has scrolled and
    // come back can't take up the card in the same press.
    MousePosABS = std::max(MousePosABS, std::abs(way.x));
    if (!pressed_->isOwn || !IsLifted(way)) return;
    isDrag = true;
    // The row must not scroll along with the dragged card. EndGesture enables it again.
    ParentOfRolesI->GetAbove<ScrollView>()->SetEnabled(false);
    TakeUp(pressed_, kFromCards);
}

bool TeamPanelManager::IsLifted(Vec2 way) const {
    if (Input::IsMouse()) return Length(way) > kMousePixels;
    // A finger 4 pixels aside and 16 up lifts the card at once; one that rests does so after 0.2
    // seconds; one that has been 10 pixels aside no longer can.
    return (PressTime > kHoldSeconds || std::abs(way.y) > kLiftPixels) && MousePosABS < kScrollPixels;
}

// Sets everything to the idle state, so it may be called with no gesture going on, as opening and
// closing the panel do.
void TeamPanelManager::EndGesture() {
    isSelect = isDrag = false;
    CurrRoleData = nullptr;
    ParentOfRolesI->GetAbove<ScrollView>()->SetEnabled(true);
    HeroViews::Show(ModelRolesInfo, false);
    Delete->SetOn(false);
    OpenArrow(false);
}

// ---- dragging

void TeamPanelManager::BeginDragModel(int id) {
    const int slot = -id - 1;
    // Nothing is taken up from an empty stand. CurrRoleData then stays null, and the OnDrag and
    // EndDragModel that follow return at once.
    if (Team()[slot]) TakeUp(Team()[slot], slot);
}

void TeamPanelManager::TakeUp(const Shared<HeroData>& hero, int from) {
    // Set before the calls below, as OpenArrow and OnDrag both read it.
    CurrRoleData = hero;
    beginPos = from;
    ModelRolesInfo->Show(hero);
    ModelRolesInfo->ShowFragments(hero);
    // Neither a card (-1) nor the leader (0) can be dropped out of the team, so Delete appears for
    // slots 1 and 2.
    Delete->SetOn(from > kLeader);
    OpenArrow(true);
    OnDrag();
}

void TeamPanelManager::OpenArrow(bool open) {
    // Compares heroes instead of using beginPos: a team member taken up by the card gets no arrow
    // over its own stand either. An empty slot differs from the dragged hero and so gets one.
    for (int slot = 0; slot < Arrow.Count(); slot++) Arrow[slot]->SetOn(open && Team()[slot] != CurrRoleData);
}

void TeamPanelManager::OnDrag() {
    if (!CurrRoleData) return;
    Object& ModelRolesObject = ModelRolesInfo->Owner();
    Vec2 modelWorldPos = LocalPointOf(*ModelRolesObject.Parent(), Input::Pointer());
    ModelRolesObject.SetOn(true);
    ModelRolesObject.SetLocalPosition({modelWorldPos.x, modelWorldPos.y, 0});
}

int TeamPanelManager::PlaceUnderPointer() const {
    for (const Ref<Object>& object : ScreenObjectsAt(Input::Pointer())) {
        if (object == Delete) return kOutOfTeam;
        if (int slot = BtnModelSelect.IndexOf(object); slot >= 0) return slot;
    }
    // A miss counts as the starting place, which EndDragModel takes for no change.
    return beginPos;
}

void TeamPanelManager::EndDragModel() {
    // A copy, because EndGesture clears CurrRoleData before the drop.
    auto hero = CurrRoleData;
    if (!hero) return;
    // Looked up while Delete is still on; EndGesture switches it off.
    int endPos = PlaceUnderPointer();
    EndGesture();
    // Reports slots 1 and 2 to the guide and -1 for the rest: the leader's slot, Delete, or the
    // place it came from. A card dropped on slot 2 gives 2, on slot 0 gives -1.
    TeamGuide::DragFinsh = endPos != beginPos && endPos > kLeader && endPos != kOutOfTeam ? endPos : -1;
    if (endPos != beginPos) Drop(hero, endPos);
}

/// The leader's slot is never left empty.
void TeamPanelManager::Drop(const Shared<HeroData>& hero, int endPos) {
    Ref<UIGameManager> game = UIGameManager::Instance();
    // Asks the team and not beginPos: a card may belong to a hero who is already in it, and is
    // then treated like a drag from that hero's stand.
    int from = Team().IndexOf(hero);
    if (endPos == kOutOfTeam) {
        game->ChangeToPlayList(from, nullptr, false);
        TeamPower::Note();
    } else if (from < 0) {
        // With no leader yet, a newcomer takes slot 0 even when dropped on slot 2. Otherwise the
        // hero who stood at endPos is replaced.
        game->ChangeToPlayList(Team()[kLeader] ? endPos : kLeader, hero, true);
        HeroViews::Speak(*hero);
    } else if (auto other = Team()[endPos]; from != endPos && (other || from != kLeader)) {
        // Two heroes change places, or one moves to an empty slot and leaves null behind. The
        // other hero was read beforehand, as the first call overwrites that slot. The leader can
        // swap but not move to an empty stand.
        game->ChangeToPlayList(endPos, hero, false);
        game->ChangeToPlayList(from, other, false);
    }
}

// ---- taps

void TeamPanelManager::BtnOfRolesInfoCard(const Shared<HeroData>& hero) {
    if (!hero->isOwn) {
        OpenUnowned(hero);
        return;
    }
    // The hero is handed over in a static member, so it must be set before the panel is shown.
    HerosPanelManager::role = hero;
    ShowPanel(PanelName::HerosPanel);
}

void TeamPanelManager::OpenUnowned(const Shared<HeroData>& hero) {
    // Heroes with a way of their own are sorted out first; CanBeCompound is asked about the
    // remaining ones.
    if (HeroIds::IsCapsuleHero(hero->RoleID)) {
        HeroWays::ToCapsuleHero(*this, hero->BaseID());
    } else if (hero->RoleID == HeroIds::kQuorlen) {
        HeroWays::ToQuorlenOffer(*this);
    } else if (hero->RoleID == HeroIds::kZirel) {
        GetZLWindow::OnShow(false);
        ShowPanel(PanelName::ActivityZirel_Window);
    } else if (RoleDataManager::Instance()->CanBeCompound(hero)) {
        CallHeroPanelManager::role = hero;
        ShowPanel(PanelName::CallHero_Window);
    } else {
        HerosDebrisPanelManager::role = hero;
        ShowPanel(PanelName::HerosDebris_Window);
    }
}

void TeamPanelManager::BtnModelEnterHerosPanel(int s) {
    if (!Team()[s]) return;
    HerosPanelManager::role = Team()[s];
    ShowPanel(PanelName::HerosPanel);
}

void TeamPanelManager::BtnOfHerosMap() {
    HerosMapPanel::IsNeedUpdate = true;
    ShowPanel(PanelName::HerosMapPanel);
}

void TeamPanelManager::BtnOfHideRolesInfo() {
    // CanClick serves as a lock for the length of the slide: taken here, given back when the tween
    // is done.
    if (!std::exchange(UIGameManager::CanClick, false)) return;
    // The target is relative to the present height, so a second slide begun halfway would end in
    // the wrong place. With an offset of -300, a row at 0 goes to -300 and later back to 0.
    float to = RoleShow->LocalPosition().y + (Down ? OffsetOfDown : -OffsetOfDown);
    Down = !Down;
    // On in both directions, so that the row is seen moving; when put away, it goes off at the
    // end.
    RoleShow->SetOn(true);
    TransCamera(Down);
    Tween::MoveLocalY(RoleShow, to, kSlideSeconds).OnDone(Weak(this, [this] {
        UIGameManager::CanClick = true;
        RoleShow->SetOn(Down);
        Triangle->SetLocalAngles({0, 0, Down ? 0.0f : 180.0f});
    }));
}

void TeamPanelManager::TransCamera(bool near) {
    // Takes as long as the slide of the row, so both arrive together.
    Tween::MoveLocal(ThreeDCamera, near ? NearCameraPos : FarCameraPos, kSlideSeconds);
}

void TeamPanelManager::GetTextHeroList() {
    List<GoodsInfo> missing;
    for (int id : UIGameManager::Instance()->CanUseHeroList)
        if (!RoleDataManager::Instance()->IsOwnRole(id)) missing.emplace_back(id, 1, 1);
    Deals::GiveForTest(missing);
}
