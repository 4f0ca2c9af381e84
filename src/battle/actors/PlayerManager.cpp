/*
 * Makes the team's heroes, decides which one the player controls and swaps them during the battle.
 * RoleID and curPlayer change together, and roleList keeps the order of the HUD slots.
 * OnFirstFrame() collects names and ids, OnFrame() creates the heroes once loading is over and
 * then carries out a change that had to wait in askedFor_. A change goes through choseRole(),
 * which either hands control between two fighters on the field or replaces the current hero with
 * one from the reserve. Defeat, revival, assistants and a guest hero are handled here too.
 */
#include "battle/actors/PlayerManager.h"

#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/HeroSkill.h"
#include "battle/actors/Timeline.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/skills/buffs/BuffStatus.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/ResourcePool.h"
#include "engine/physics/Walker.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"

FIELDS(PlayerManager) {
    FIELD(playerBitthPoint);
    FIELD(IsTest);
    FIELD(roleName);
}

namespace {

constexpr float kAssistantMaskSeconds = 5;

// Accepts an empty entry, so it can search roleList directly.
bool Lives(const Ref<Player>& hero) { return hero && !hero->isDead; }

/// A hero of that template, on; none when the template is missing or is no actor.
Ref<Player> MakeHero(const std::string& model, int id, Vec3 place, Quat rotation) {
    Ref<Object> source = ResourcePool::Instance()->RoleTemplate(model);
    if (!source) return nullptr;
    if (!source->Get<RoleInfo>()) {
        Log::Error("The template " + model + " has no RoleInfo");
        return nullptr;
    }
    Ref<Object> object = source->Copy();
    object->SetPosition(place);
    object->SetRotation(rotation);
    // Type and id are written before Init(), and the object is switched on last, when its info is
    // filled in.
    RoleInfo& info = *object->Get<RoleInfo>();
    info.roleType = EnumRoleType::Player;
    info.RoleID = id;
    info.Init();
    object->SetOn(true);
    return object->Get<Player>();
}

void ShowArrival(Player& hero) {
    Object& object = hero.Owner();
    Ref<Object> source = ResourcePool::LoadEffect("BianShen");
    if (Ref<Object> effect =
            source ? ResourcePool::Instance()->Spawn(source, object.Position(), object.Rotation()) : nullptr)
        effect->SetParent(&object);
}

// Needs the hero still to be the one shown on the HUD, since it empties the skill glow and the
// buff row there. Cool-downs are left alone, so ShowOnHud() can later show what remains of them.
void SendOffField(Player& hero) {
    hero.HideShownEffects();
    hero.RemovePassiveIcons();
    for (const Shared<Skill>& skill : hero.roleInfo->skills) {
        skill->curIndexTime = 0;
        skill->curSeverlID = 0;
    }
    Hud().CloseAllBlue();
    Hud().ClearBuff();
    hero.roleInfo->isTrans = false;
    hero.showDir->SetOn(false);
    hero.BuffClear();
    hero.Owner().SetOn(false);
    hero.Restmaterial();
}

void BringOnField(Player& hero) {
    constexpr float kShakeSeconds = 0.25f, kInvincibleSeconds = 1;
    constexpr Vec3 kShake{5, 0, 0};
    constexpr int kShakes = 20;
    // An assistant is on the field already, and so far without its start buffs and icons.
    if (hero.IsActive()) hero.PassiveInit();
    hero.Owner().SetOn(true);
    hero.showDir->SetOn(true);
    ShowArrival(hero);
    if (Ref<CameraManager> camera = CameraManager::getInstance())
        camera->Shark(kShakeSeconds, kShake, kShakes, false);
    hero.automatic = PlayerManager::isAutomod;
    hero.effectClear();
    hero.Enter<PlayerIdle>();
    // One second without harm, as he appears at the spot where the last hero stood.
    hero.invincible = kInvincibleSeconds;
    // The stick was released while another hero had it.
    hero.isAssistant = hero.willmove = hero.isRun = false;
}

// Clears room around the newcomer: enemies closer than 20 units are thrown back from his position.
void PushEnemiesFrom(const Player& hero) {
    constexpr float kReach = 20, kSeconds = 0.15f, kForce = 25;
    for (const Ref<Enemy>& enemy : Battle::Level().LevelEnemys)
        if (enemy && hero.DistanceTo(*enemy) < kReach) enemy->explodeForce(hero.Position(), kSeconds, kForce);
}

/// `whole`: the masks run for a whole cool-down, not for what is left of it.
void ShowOnHud(const Player& hero, int slot, bool whole) {
    Hud().RefreshRoleInfo(slot);
    if (hero.roleInfo->haveSerialModel) Hud().changeModel();
    for (const Shared<Skill>& skill : hero.roleInfo->skills)
        if (skill->curCDtime > 0)
            Hud().OpenCDMask(HudId(*skill), whole ? HeroCooldown(*skill) : skill->curCDtime);
}

// Acts only on Pause or Show, so a battle that has meanwhile been lost stays lost. While the boss
// camera is on, the state is left as it is.
void ResumeAfterGuest() {
    Ref<Object> bossCamera = Battle::Level().bossCamera;
    const GameState state = Battle::State();
    if ((state == GameState::Pause || state == GameState::Show) && !(bossCamera && bossCamera->IsOn()))
        Battle::SetState(GameState::GameRun);
}

/// The camera glides to the guest and back.
void IntroduceGuest(const Player& guest) {
    constexpr float kGlideSeconds = 0.5f;
    Ref<CameraManager> camera = CameraManager::getInstance();
    // Without a camera there is no glide whose end would resume the battle, so it resumes at once.
    if (!camera) return ResumeAfterGuest();
    Tween::Move(&camera->Owner(), guest.Position(), kGlideSeconds).OnDone([camera] {
        // The target is read when the first glide ends, so the camera returns to whoever is
        // controlled by then.
        Tween::Move(&camera->Owner(), PlayerManager::curPlayer->Position(), kGlideSeconds)
            .OnDone(ResumeAfterGuest);
    });
}

}  // namespace

void PlayerManager::ClearData() {
    willShow = true;
    noPassID.clear();
    curModel = -1;
    isTry = false;
}

void PlayerManager::OnCreated() { Instance = this; }

void PlayerManager::OnFirstFrame() {
    Instance = this;
    RandomPt = Owner().Find("PlayerBirth (3)");
    getRoles();
    WalkMap::Build();  // while the loading screen is still there
}

void PlayerManager::OnFrame() {
    // Retries a change that was put off by a skill or a death. It needs a current hero whose first
    // frame has run.
    if (isInit && Battle::IsRunning() && curPlayer && curPlayer->IsSetUp()) ChangeAsAskedFor();
    // Creates the team once: isInit blocks a second pass, and the state must be Loading with the
    // loading itself finished.
    if (isInit || Battle::State() != GameState::Loading || GameManager::Instance->isLoading) return;
    isInit = true;
    // What has changed since: the battle does not stall at its first step.
    WalkMap::Build();
    InstatiateRole(roles);
}

void PlayerManager::OnHidden() { std::ranges::fill(roleList, nullptr); }

float PlayerManager::GroundHeight() const { return playerBitthPoint[0]->Position().y; }

// Fills roles and roleId in step, because InstatiateRole() reads both with the same index. Empty
// team entries are skipped, so the heroes after them move up a slot.
void PlayerManager::getRoles() {
    roles.clear();
    roleId.clear();
    if (IsTest) {
        MDebug::Log(roleName);
        roles.push_back(roleName);
        roleId.push_back(HeroIds::kZirel);
        return;
    }
    for (const Shared<HeroData>& hero : RoleDataManager::Instance()->FightRoleList) {
        if (!hero) continue;
        roles.push_back(hero->RoleModel);
        roleId.push_back(hero->RoleID);
    }
}

// Appends to roleList, so the list must be empty beforehand for index, slot and MutilPVPid to
// agree. It also needs a birth point for each model.
void PlayerManager::InstatiateRole(const List<std::string>& models) {
    for (int k = 0; k < models.Count(); k++) {
        const Object& birth = *playerBitthPoint[k];
        Ref<Player> hero =
            models[k].empty() ? nullptr : MakeHero(models[k], roleId[k], birth.Position(), birth.Rotation());
        // A hero that can't be made keeps its place, which is its place on the HUD too; it withdraws on its
        // first frame.
        if (!hero) hero = Object::Make(models[k])->Add<Player>();
        hero->MutilPVPid = k;
        roleList.push_back(hero);
    }
    if (roleList.empty()) return Log::Error("The fight team is empty");
    // RoleID may come from an earlier team and point past the end of this one.
    if (!roleList.HasIndex(RoleID)) RoleID = 0;
    curPlayer = roleList[RoleID];
    curPlayer->automatic = isAutomod;
    // The controlled hero starts at the first birth point and changes places with hero 0. With
    // RoleID 2, hero 2 stands at point 0 and hero 0 at point 2.
    if (RoleID != 0) {
        curPlayer->Owner().SetPosition(playerBitthPoint[0]->Position());
        roleList[0]->Owner().SetPosition(playerBitthPoint[RoleID]->Position());
    }
    LevelManger& level = Battle::Level();
    if (!level.IsPvp() && level.levelType != LevelType::Guide && level.curArea) level.curArea->isCreat = true;
}

// Hands control to the first living hero in slot order, or ends the battle when there is none.
void PlayerManager::ReplaceWithdrawn() {
    auto next = std::ranges::find_if(roleList, Lives);
    if (next == roleList.end()) return Lose();
    RoleID = static_cast<int>(next - roleList.begin());
    curPlayer = *next;
    curPlayer->automatic = isAutomod;
    curPlayer->Owner().SetOn(true);
    // A hero whose first frame is still to come has no state yet, so he is left to that frame.
    if (curPlayer->IsSetUp()) curPlayer->stateMachineInit();
}

void PlayerManager::Lose() {
    // The second call finds the state Fail and returns, so the panel opens once.
    if (Battle::State() == GameState::Fail) return;
    const LevelManger& level = Battle::Level();
    // Walks over a copy, so that a state change which alters LevelEnemys can't upset the loop.
    for (const Ref<Enemy>& enemy : List<Ref<Enemy>>(level.LevelEnemys))
        if (enemy) enemy->SetState(EnemyIdleState::Instance());
    Battle::SetState(GameState::Fail);
    // PvP is asked first and so wins over LimitTime.
    UIGameManager::OpenFailPanel(level.IsPvp()                             ? GameType::PVP
                                 : level.levelType == LevelType::LimitTime ? GameType::Guard
                                                                           : GameType::Normal);
}

void PlayerManager::NewCreatFightRole() {
    isTry = true;
    // A waiting request is an index into the old team and would mean another hero in the new one.
    askedFor_ = -1;
    // Before the first creation it is enough to read the names again; OnFrame() makes the heroes
    // from them.
    if (!isInit) return getRoles();
    if (curPlayer) curPlayer->RemovePassiveIcons();
    // The exchange empties roleList before the loop, so the new team begins at index 0 again.
    for (const Ref<Player>& hero : std::exchange(roleList, {})) {
        if (hero->showDir) hero->showDir->SetOn(false);
        hero->Owner().SetOn(false);
    }
    getRoles();
    for (const std::string& name : roles) MDebug::Log(name);
    InstatiateRole(roles);
}

// `isdead` lets the change through although the current hero is dead. A running skill blocks it in
// either case. In MultiPvP these tests are skipped, as both heroes stay on the field.
void PlayerManager::choseRole(int i, bool isdead) {
    if (!Battle::IsRunning() || !roleList.HasIndex(i) || !roleList[i]->IsSetUp()) return;
    if (Battle::Is(LevelType::MultiPvP)) return SwitchAmongFighters(i);
    const PlayerStateType state = curPlayer->stateType;
    if ((state == PlayerStateType::Dead && !isdead) || roleList[i]->isDead || state == PlayerStateType::Skill)
        return;
    SwitchWithReserve(i);
}

void PlayerManager::AskFor(int i) {
    if (!Battle::IsRunning()) return;
    // A request for the current hero, a dead one or an index out of range becomes -1, which also
    // cancels an earlier request.
    askedFor_ = i != RoleID && roleList.HasIndex(i) && Lives(roleList[i]) ? i : -1;
    ChangeAsAskedFor();
}

// During a skill or a death the request is kept and OnFrame() tries again; in MultiPvP it does not
// wait.
void PlayerManager::ChangeAsAskedFor() {
    if (!IsChangeAskedFor()) return;
    const PlayerStateType state = curPlayer->stateType;
    const bool waits = state == PlayerStateType::Skill || state == PlayerStateType::Dead;
    if (waits && !Battle::Is(LevelType::MultiPvP)) return;
    // The request is cleared before the attempt, so one that choseRole() refuses is dropped and
    // not repeated every frame.
    choseRole(std::exchange(askedFor_, -1), false);
}

// The hero the player asked for comes first if he lives, otherwise the first living one; -1 means
// that nobody is left. With slots 1 and 2 alive and 2 asked for, the answer is 2.
int PlayerManager::Successor() const {
    if (roleList.HasIndex(askedFor_) && Lives(roleList[askedFor_])) return askedFor_;
    const auto first = std::ranges::find_if(roleList, Lives);
    return first == roleList.end() ? -1 : static_cast<int>(first - roleList.begin());
}

void PlayerManager::SwitchAmongFighters(int i) {
    Player& leaving = *curPlayer;
    Player& hero = *roleList[i];
    // The hero left behind goes on fighting by himself, unless he is dead.
    if (!leaving.isDead) leaving.automatic = true;
    // The tags follow the control: after the swap each is moved to its new wearer, which may have
    // none.
    std::swap(leaving.MultiPvpTag, hero.MultiPvpTag);
    for (Player* wearer : {&leaving, &hero})
        if (wearer->MultiPvpTag) wearer->MultiPvpTag->SetPosition(wearer->Position());
    Hud().ClearBuff();
    Hud().CloseAllBlue();
    RoleID = i;
    curPlayer = &hero;
    hero.automatic = isAutomod;
    // Otherwise the hero would keep running on stick input that now belongs to another.
    leaving.willmove = leaving.isRun = false;
    ShowOnHud(hero, i, true);
    hero.RestBuffIcon();
    BuffStatus::ShowSilence(hero, hero.silenttime);
}

// The order matters: position and SendOffField() still need curPlayer to be the old hero, and
// BringOnField() needs it to be the new one.
void PlayerManager::SwitchWithReserve(int i) {
    Player& hero = *roleList[i];
    askedFor_ = -1;
    RoleID = i;
    hero.Owner().SetPosition(curPlayer->Position());
    SendOffField(*curPlayer);
    // Before it is shown: only the hero in control gets its start buffs then.
    curPlayer = &hero;
    // Has to come before BringOnField(), which clears isAssistant. When the summoned hero takes
    // over, haveSummon is reset for the whole team.
    if (hero.isAssistant)
        for (const Ref<Player>& mate : roleList) mate->roleInfo->haveSummon = false;
    BringOnField(hero);
    ShowOnHud(hero, i, false);
    PushEnemiesFrom(hero);
}

// Puts the hero beside the current one without changing RoleID or curPlayer. If he is chosen
// later, BringOnField() finds him active and gives him his start buffs then.
void PlayerManager::summonAssistant(int i) {
    Player& hero = *roleList[i];
    hero.Owner().SetOn(true);
    hero.SetAssistant();
    hero.Owner().SetPosition(curPlayer->Position());
    Hud().OpenHeroCDMask(i, kAssistantMaskSeconds);
}

void PlayerManager::RandomRoleEnter(bool showUI) {
    if (!BattleOrder::Top.guest) return;
    if (showUI)
        Hud().OpenDisorderlyShow();
    else
        CreatRandomRole();
}

// Reads the guest without a test, so BattleOrder must hold one, as RandomRoleEnter() checks. The
// guest stays out of roleList and is therefore no candidate for a change or for Successor().
void PlayerManager::CreatRandomRole() {
    const HeroData& record = *BattleOrder::Top.guest;
    const Object& birth = *playerBitthPoint[0];
    curRadomRole = MakeHero(record.RoleModel, record.RoleID,
                            RandomPt ? RandomPt->Position() : birth.Position(), birth.Rotation());
    // When the guest can't be made, a battle paused for his entrance still has to go on.
    if (!curRadomRole) return ResumeAfterGuest();
    curRadomRole->isRandomRole = true;
    ShowArrival(*curRadomRole);
    IntroduceGuest(*curRadomRole);
}

void PlayerManager::Relive() {
    askedFor_ = -1;
    Timeline::ResetCamera();  // it came closer as the last hero fell
    for (int i = 0; i < roleList.Count(); i++) {
        Player& hero = *roleList[i];
        // A hero whose first frame has not run has no state to leave, and is passed over.
        if (!hero.IsSetUp()) continue;
        RoleInfo& info = *hero.roleInfo;
        // Dead flags go before the idle state is entered, so that he enters it alive.
        hero.isDead = hero.relived = false;
        info.curDamageSum = info.preDamageSum = 0;
        hero.buffRecords.clear();
        info.CurHp = info.HP;
        hero.Enter<PlayerIdle>();
        Hud().UpdateRolesBlood(i, info.CurHp, info.HP);
    }
    Player& hero = *roleList[RoleID];
    // An active hero won't be shown anew, so his start buffs and icons are set up by hand; a
    // hidden one is switched on instead.
    if (hero.IsActive())
        hero.PassiveInit();
    else
        hero.Owner().SetOn(true);
    MDebug::Log(RoleID);
    Hud().closeMask();
    Battle::SetState(GameState::GameRun);
}

// The setting is remembered in isAutomod, from which heroes that take control later get their own
// `automatic`.
void PlayerManager::ChangeAutoMod(bool automatic) {
    isAutomod = automatic;
    if (curPlayer) curPlayer->automatic = automatic;
}
