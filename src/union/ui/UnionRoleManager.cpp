/*
 * Fills the yard with hero models, one steered by the pointer and the others sent to random
 * points. CreatUnionMembers clears the yard, places the player's avatar at once and asks the
 * service for the members, whom a routine then adds one entry per frame. The lists unioners and
 * showTx and the children of nameLayer match index for index, and the name plates are placed by
 * that index. Both kinds of avatar share the running and standing of UnionAvatar and differ in
 * where their destination comes from.
 */
#include "union/ui/UnionRoleManager.h"

#include "engine/anim/Animator.h"
#include "engine/physics/Walker.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"
#include "heroes/RoleDataManager.h"
#include "net/UnionManager.h"
#include "save/MyGuild.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "union/ui/UnionInfoWindows.h"
#include "union/ui/UnionPanelManager.h"

FIELDS(UnionRoleManager, Component) {
    FIELD(UionCamera);
    FIELD(startPoints);
    FIELD(Points);
    FIELD(nameLayer);
    FIELD(signs);
    FIELD(RandomTarget);
    FIELD(figureScale);
}
FIELDS(Unioner, Component) {}
FIELDS(UnionPlayerController, Component) {}

namespace {

constexpr int kPlayerLayer = 9, kGroundLayer = 11;
constexpr float kCameraEase = 0.02f;  ///< share of the way, each frame
constexpr float kNameHeight = 10, kAtPoint = 1, kAtBuilding = 8;

Ref<Object> ModelOf(const Shared<HeroData>& hero) {
    return hero ? UIGameManager::GetRoleModel(hero->RoleModel) : Ref<Object>();
}

/// The team's second hero, or else its first.
Shared<HeroData> PlayersHero() {
    const auto& team = RoleDataManager::Instance()->FightRoleList;
    // The third slot is the last resort. Empty slots are passed over; with no hero at all the null
    // result becomes an empty model, and CreatUnionMembers makes no avatar.
    for (int slot : {1, 0, 2})
        if (team.HasIndex(slot) && team[slot]) return team[slot];
    return nullptr;
}

}  // namespace

// ---- The yard

Ref<Object> UnionRoleManager::MakeAvatar(Ref<Object> model, Vec3 place) {
    // The outer object is the one that moves; the model's copy hangs below it and alone carries
    // the scale. A model of scale 2 stands at 6.8 with the default figureScale of 3.4.
    Ref<Object> avatar = Object::Make(model->Name());
    avatar->SetPosition(place);
    Ref<Object> figure = model->Copy(avatar.Get());
    figure->SetLocalScale(model->LocalScale() * figureScale);
    figure->SetOn(true);
    // Has to be there before the caller adds Unioner or UnionPlayerController, whose OnCreated
    // looks for it.
    avatar->Add<Walker>();
    return avatar;
}

// The routine is stopped first, or it would go on adding avatars to the emptied lists. The plates
// must vanish at once, since the loop takes child 0 until none is left.
void UnionRoleManager::RemoveMembers() {
    StopRoutine(creating_);
    for (auto& avatar : std::exchange(unioners, {})) avatar->DestroyNow();
    showTx.clear();
    while (nameLayer->ChildCount() > 0) nameLayer->Child(0)->DestroyNow();
}

void UnionRoleManager::CreatUnionMembers() {
    RemoveMembers();
    if (Role) Role->DestroyNow();
    if (Ref<Object> model = ModelOf(PlayersHero())) {
        Role = MakeAvatar(model, startPoints->Position());
        Role->Add<UnionPlayerController>();
    }
    UnionManager::GetModelInfo(MyGuild::MyUnionID(),
                               Weak(this, [this](const std::string& json) { GetModel(json); }));
}

void UnionRoleManager::GetModel(const std::string& json) {
    const UnionModelJson reply = UnionModelJson::Parse(json);
    if (reply.status != 1) return;
    // Cleared again because two requests may be open together, and the first answer has then
    // filled the yard already. It also stops the routine that is still reading unionRoles, before
    // that list is replaced.
    RemoveMembers();
    unionRoles = reply.infos;
    MDebug::Log(unionRoles.size());
    creating_ = StartRoutine(CreatModel());
}

Routine UnionRoleManager::CreatModel() {
    for (int i = 0; i < unionRoles.Count(); i++) {
        MDebug::Log(i);
        const int hero = unionRoles[i].role_id;
        // An entry without a usable hero gets neither plate nor avatar, which keeps those lists in
        // step. If entry 1 of three is skipped, entry 2 becomes unioner 1, so an index into
        // unionRoles is no index into unioners.
        if (Ref<Object> model =
                hero > 0 ? ModelOf(RoleDataManager::Instance()->FindRole(hero)) : Ref<Object>()) {
            Ref<Object> plate = Assets::Template("UnionName")->Copy(nameLayer.Get());
            plate->SetOn(true);
            showTx.push_back(plate->GetBelow<Label>(true));
            showTx.back()->SetText(unionRoles[i].role_name);
            unioners.push_back(MakeAvatar(model, AnyPoint()));
            unioners.back()->Add<Unioner>();
        }
        // Spreads the copying over many frames. Plate and avatar are made without a pause between
        // them, so no frame sees one without the other.
        co_await NextFrame();
    }
}

Vec3 UnionRoleManager::AnyPoint() const { return Points[Random::Range(0, Points.Count())]->Position(); }

void UnionRoleManager::OnFrame() {
    if (Role) {
        Vec3 eye = UionCamera->Position();
        // Only x is taken over; the y and z of the blended vector are dropped, so the camera
        // slides sideways at a fixed height and depth.
        eye.x = Slerp(eye, {Role->Position().x, eye.y, eye.z}, kCameraEase).x;
        UionCamera->SetPosition(eye);
    }
    if (tempT < RandomTarget) {
        tempT += Time::Delta();
        return;
    }
    tempT = 0;
    if (unioners.empty()) return;
    // The choice doesn't ask whether the member is still walking; if so, it simply turns to the
    // new point.
    Ref<Object> member = unioners[Random::Range(0, unioners.Count())];
    member->Get<Unioner>()->SetMove(AnyPoint());
}

void UnionRoleManager::OnLateFrame() {
    signs->SetOn(UnionChatPanel::Self && UnionChatPanel::Self->IsOn());
    for (int i = 0; i < unioners.Count(); i++) {
        // From a point above the avatar's origin to a screen pixel, then to the layer's own
        // coordinates, with depth set flat to 0.
        const Vec3 pixel = Camera::Main()->WorldToScreen(unioners[i]->Position() + Vec3{0, kNameHeight, 0});
        const Vec2 place = LocalPointOf(*nameLayer, {pixel.x, pixel.y});
        nameLayer->Child(i)->SetLocalPosition({place.x, place.y, 0});
    }
}

// ---- Avatars

void UnionAvatar::OnCreated() {
    anima = Owner().GetBelow<Animator>();
    anima->Owner().SetLocalAngles({});
    agent = Owner().GetBelow<Walker>();
    agent->speed = 40;
    // So high that the full speed of 40 is reached in 0.0004 seconds: avatars start and turn
    // practically at once.
    agent->acceleration = 100'000;
    agent->turnSpeed = 500'000;
}

void UnionAvatar::RunTo(Vec3 destination) {
    agent->SetDestination(destination);
    // The animation starts only when the avatar was standing, so new destinations on every frame
    // of a held pointer don't restart it.
    if (!std::exchange(isRun, true)) anima->Play("Run");
}

void UnionAvatar::Stand() {
    isRun = false;
    anima->Play("Idle");
}

bool UnionAvatar::IsWithin(float distance, Vec3 point) const {
    return Distance(Owner().Position(), point) < distance;
}
bool UnionAvatar::HasReached(Vec3 point) const { return IsWithin(kAtPoint, point) || !agent->HasPath(); }

void Unioner::SetMove(Vec3 pt) { RunTo(targetPt = pt); }

void Unioner::OnFrame() {
    if (!isRun || !HasReached(targetPt)) return;
    agent->Stop();
    Stand();
}

void UnionPlayerController::OnCreated() {
    // The base comes first: it finds the animator and walker that running needs.
    UnionAvatar::OnCreated();
    Owner().SetLayer(kPlayerLayer);
    Owner().Add<Collider>()->isTrigger = true;
}

void UnionPlayerController::OnFrame() {
    if (Input::PointerHeld()) {
        // Ends the whole frame, so arrival isn't checked either while the pointer is held there.
        if (IsPointerOverScreen()) return;
        FollowPointer();
    }
    if (!isRun) return;
    if (TutorialState::TutorialPlaying) chooseUnionUI = false;  // it has come while the player was on the way
    // The distance includes height, as targetPoint keeps the building's own: 6 up and 5 aside give
    // about 7.8, which is near enough. If the walker gives up farther away, the avatar just stands
    // and no window opens.
    if (chooseUnionUI && IsWithin(kAtBuilding, targetPoint))
        EnterBuilding();
    else if (HasReached(targetPoint))
        Stand();
}

void UnionPlayerController::FollowPointer() {
    Vec3 origin, direction;
    Camera::Main()->ScreenRay(Input::Pointer(), origin, direction);
    // A ray that meets no ground changes nothing, and a walk under way goes on. The player's own
    // layer isn't in the mask, so the avatar can't block the ray.
    if (!CastRay(origin, direction, INFINITY, LayerBit(kGroundLayer), &hit)) return;
    const std::string& name = hit.object->Name();
    chooseUnionUI = name == "Kejita" || name == "shangcheng";
    if (!chooseUnionUI) return RunTo(targetPoint = hit.point);
    choseType = name == "Kejita" ? UIChooseType::Kejita : UIChooseType::Shangcheng;
    targetPoint = hit.object->Position();
    // The walk stays at the avatar's height, since the building's origin may lie above or below
    // it.
    RunTo({targetPoint.x, Owner().Position().y, targetPoint.z});
}

void UnionPlayerController::EnterBuilding() {
    Stand();
    chooseUnionUI = false;
    if (choseType == UIChooseType::Kejita)
        UnionPanelManager::Instance()->BtnOfDailyTask();
    else
        UnionPanelManager::Instance()->BtnOfShopPurchase();
}
