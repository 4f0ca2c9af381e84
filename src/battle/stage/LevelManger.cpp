/*
 * Takes a battle scene from its first area to a win or a loss. Areas advance through NextArea
 * until CtEnd is set, enemies enter and leave LevelEnemys, and OnFrame reads both to decide
 * whether the field is cleared. The shared gamestate orders it all: time and clearing count only
 * in GameRun, while the empty field and the boss intro are watched in other states too. GameWin
 * and LoseByTime change that state, which ends the checks.
 */
#include "battle/stage/LevelManger.h"

#include "battle/Hud.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/Timeline.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/BossAI.h"
#include "battle/enemies/Enemy.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/GuideManager.h"
#include "battle/stage/Item.h"
#include "engine/anim/Animator.h"
#include "engine/core/Ceremony.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Input.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Weights.h"
#include "stages/MapDataManager.h"

ENUM(LevelType, KillAllEnemy, KillBoss, JumpToScene, TestMod, PVP, Guide, LimitTime, MultiPvP);

FIELDS(BossDrop) {
    FIELD(id);
    FIELD(weight);
}

FIELDS(LevelManger, Component) {
    FIELD(levelType);
    FIELD(limitTime);
    FIELD(areas);
    FIELD(bossDrops);
    FIELD(bossCamera);
    FIELD(winCamera);
    FIELD(SceneCenter);
    FIELD(RoleFront);
    FIELD(RoleLeft);
    FIELD(RoleRight);
    FIELD(isSpeciaBoss);
}

namespace {

constexpr const char* kChangeOfForm = "BOSS change";
constexpr const char* kEndOfChain = "0";
constexpr float kEmptyFieldSeconds = 10;  ///< after which a boss level is won without its boss
constexpr float kSlowMotion = 0.1f, kSlowMotionSeconds = 0.2f;

BattleState& State() { return GameManager::Instance->gamestate; }

/// Nobody can be hit during a pause: what touches somebody then hits when it is over.
[[maybe_unused]] const bool hooked =
    (World::OnPhase(World::Phase::BeforeFixed, 0,
                    [] { HoldTriggers(GameManager::Instance && State() == GameState::Pause); }),
     true);

void StopHero() {
    if (Ref<Player> hero = PlayerManager::curPlayer) hero->Enter<PlayerIdle>();
    Timeline::RestTime();
}

}  // namespace

void LevelManger::OnCreated() {
    if (isSpeciaBoss) LoadBossAI();
    templimit = limitTime;
    Instance = this;
    // May turn levelType into JumpToScene, so the types with rules of their own are kept out.
    if (levelType != LevelType::TestMod && levelType != LevelType::Guide && !IsPvp()) FindNextScene();
    if (!areas.empty()) curArea = areas[0];
}

void LevelManger::LoadBossAI() {
    Ref<Object> asset = Assets::Template("BossSetting/AI/" + NumberText(UIGameManager::CurrentLevel) + "_ai");
    if (!asset) return;
    // The battle changes the steps: they come from a copy.
    Ref<Object> copy = asset->Copy();
    // BossAI is a shared pointer, so the steps outlive the copy destroyed in the next line.
    BossAI = copy->Get<BossAISeriable>()->bossAI;
    copy->DestroyNow();
}

void LevelManger::FindNextScene() {
    Shared<MapData> map = MapDataManager::getMapData(UIGameManager::CurrentLevel);
    if (!map) return;
    List<std::string> scenes = map->Scenes();
    int index = scenes.IndexOf(World::SceneName());
    // A scene that isn't in the stage's list, or is its last entry, has no successor and keeps its
    // levelType.
    if (index < 0 || !scenes.HasIndex(index + 1)) return;
    jumpScene = scenes[index + 1];
    // With the scenes "a", "b", "0", scene "a" becomes a JumpToScene level. Scene "b" keeps its
    // type, although jumpScene then holds "0".
    if (jumpScene != kEndOfChain && !jumpScene.empty()) levelType = LevelType::JumpToScene;
}

void LevelManger::AddEnemyInList(Ref<Enemy> enemy) {
    if (!LevelEnemys.Contains(enemy)) LevelEnemys.push_back(enemy);
}

void LevelManger::RemoveEnemy(Ref<Enemy> enemy) {
    // Also sweeps out references that have become empty, so the list can reach empty() and the
    // level can be won.
    std::erase_if(LevelEnemys, [&](const Ref<Enemy>& listed) { return !listed || listed == enemy; });
}

void LevelManger::OnFrame() {
    // Both watchers come before the GameRun test, because a boss intro has to be closed while the
    // battle itself isn't running.
    if (CtEnd) WatchEndOfAreas();
    WatchBossIntro();
    if (State() != GameState::GameRun) return;
    if (levelType == LevelType::LimitTime) {
        // The loss comes a frame after the time is spent. With 0.01 left and a frame of 0.02 the
        // rest becomes -0.01, and clearing the field in that same frame still wins.
        if (templimit <= 0) return LoseByTime();
        templimit -= Time::Delta();
        Hud().UpdateGuardTimeCD(templimit);
    }
    // A KillBoss level is won by clearing only from the second boss on; with fewer, this check
    // doesn't end it.
    bool wonByClearing = levelType == LevelType::KillAllEnemy || levelType == LevelType::LimitTime ||
                         levelType == LevelType::Guide || (levelType == LevelType::KillBoss && bossCout >= 2);
    if (wonByClearing && IsCleared()) GameWin();
}

/// The field is empty before and between waves too; that wins nothing.
bool LevelManger::IsCleared() const {
    // A level without areas has no last wave to wait for, so an empty list is enough there.
    if (!LevelEnemys.empty() || !(CtEnd || areas.empty())) return false;
    // The last boss of a timed level pays once it has fallen, and its chest has to reach the hero.
    auto isChest = [](const Ref<Item>& item) { return item->type == DropItemType::Box; };
    return levelType != LevelType::LimitTime ||
           (!World::FindFirst<Enemy>() && std::ranges::none_of(World::FindAll<Item>(), isChest));
}

void LevelManger::WatchEndOfAreas() {
    bool anyActive =
        std::ranges::any_of(LevelEnemys, [](auto& enemy) { return enemy && enemy->Owner().IsOn(); });
    // One active enemy sets the count back to 0, so the seconds must pass without a break. Listed
    // enemies that are switched off don't count.
    endtime = anyActive ? 0 : endtime + Time::Delta();
    bool over = State() == GameState::Fail || State() == GameState::Loading;
    if (endtime > kEmptyFieldSeconds && levelType == LevelType::KillBoss && !isOpen && !over)
        UIGameManager::OpenSuccessPanel(GameType::Normal);
}

void LevelManger::WatchBossIntro() {
    if (!bossCamera || !bossCamera->IsOn() || State() == GameState::Loading) return;
    Ref<Animator> flight = bossCamera->GetBelow<Animator>();
    // The intro can be closed only when the camera flight has played through and the boss has left
    // his Show state.
    if (curboss && flight->NormalizedTime() >= 1 && curboss->state != EnemyStateType::Show) {
        if (flight->Owner().Name() == kChangeOfForm)
            MDebug::Log("boss run");
        else if (PlayerManager::isAutomod || Input::AnyPressed())
            CloseBossIntro();
    } else if (isSpeciaBoss && flight->State() == kChangeOfForm && flight->NormalizedTime() > 1) {
        // This ending needs no press and no auto mode: the battle goes on as soon as the flight is
        // over.
        State() = GameState::GameRun;
        bossCamera->SetOn(false);
        Hud().ShowControls(true);
    }
}

void LevelManger::CloseBossIntro() {
    // Without curboss, WatchBossIntro can't close the same intro a second time.
    curboss = nullptr;
    bossCamera->SetOn(false);
    State() = GameState::GameRun;
    Hud().CloseBossShow();
    // What follows is the boss lesson of the tutorial and needs a GuideManager; a team in auto
    // battle skips it.
    if (levelType != LevelType::Guide || PlayerManager::isAutomod) return;
    Hud().CtrlSkillUI(0);
    Hud().CtrlSkillUI(5);
    GuideManager::Instance->guideType = GuideType::Skill4;
    Hud().OpenEffect(true, BattleHud::kSkill5Highlight);
    Hud().OpenDialogue(true);
}

void LevelManger::LoseByTime() {
    // Walks a copy, as a change of state may make an enemy leave LevelEnemys during the loop.
    for (Ref<Enemy> enemy : List<Ref<Enemy>>(LevelEnemys))
        if (enemy) enemy->SetState(EnemyIdleState::Instance());
    StopHero();
    State() = GameState::Fail;
    UIGameManager::OpenFailPanel(GameType::Guard);
}

void LevelManger::NextArea() {
    // After the last area curArea stays as it is. CtEnd lets IsCleared succeed and starts the
    // count of the empty field; the way to the next scene opens only in a JumpToScene level.
    if (!areas.HasIndex(curAreaIndex + 1)) {
        if (levelType == LevelType::JumpToScene && curArea->TransDoor) curArea->TransDoor->SetOn(true);
        CtEnd = true;
        return;
    }
    if (curArea->AreaDoor) curArea->AreaDoor->SetOn(false);
    curArea = areas[++curAreaIndex];
    // In a Guide level the new area stays off until GuideManager starts it with a lesson.
    if (levelType != LevelType::Guide) curArea->isCreat = true;
}

void LevelManger::GameWin() {
    // OnFrame and other callers may report the win more than once; only the first call gets
    // through, so nothing is booked twice.
    if (State() == GameState::Win || State() == GameState::Fail || State() == GameState::Loading) return;
    StartRoutine(winTimeScle());
    State() = GameState::Win;
    // Has to come before the booking, so that coins and dropitems already include what was still
    // flying to the hero.
    Item::CreditInReach();
    UIGameManager::BookResult(true);  // the game may be closed during the pose
}

Routine LevelManger::winTimeScle() {
    // The hold lasts as long as this variable, thus until the routine ends. PvP gets the factor 1,
    // which is normal speed.
    const Time::Hold slow = Time::Slow(IsPvp() ? 1 : kSlowMotion);
    // Keeps the win pose back until the slow motion is over and the hero stands idle.
    showCamera = false;
    Ceremony::Begin(Owner());
    co_await Seconds(kSlowMotionSeconds);
    Ceremony::End(Owner());
    StopHero();
    showCamera = true;
}

int LevelManger::getLevelDrop() const {
    auto weightOf = [](const auto& drop) { return drop.weight; };
    const int sum = Weights::Sum(bossDrops, weightOf);
    // Weights of 1 and 3 make a sum of 4, for shares of one and three quarters. An empty list, or
    // one with only zero weights, sums to 0 and returns -1 before anything is drawn or indexed.
    return sum > 0 ? bossDrops[Weights::IndexAt(bossDrops, Random::Range(0, sum), weightOf)].id : -1;
}
