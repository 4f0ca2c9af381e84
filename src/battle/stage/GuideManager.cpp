/*
 * Runs the tutorial as a state machine over guideType. Walk leads the hero to a point, ReachPoint
 * begins the lesson there, Wait holds a pause, and Fight points at an enemy until the current area
 * no longer runs. curGuidept counts the points reached, and so picks both the next point and the
 * lesson. The lessons also steer the battle from outside, through the shared gamestate and the
 * isCreat flag of the level's current area.
 */
#include "battle/stage/GuideManager.h"

#include "battle/Hud.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/LevelManger.h"
#include "engine/core/Ceremony.h"
#include "shell/GameManager.h"

ENUM(GuideType, JoystickMove, Attack, Skill0, Skill4, Pause);

FIELDS(GuideManager, Component) {
    FIELD(guideType);
    FIELD(guidePoints);
}

namespace {

/// The lessons, by the number of points that the hero has reached.
enum Lesson { kPraise = 1, kAttack = 2, kFirstSkill = 3, kBoss = 4 };
constexpr float kPointRadius = 9;
constexpr float kReadingSeconds = 3, kGlance = 0.6f;
constexpr int kMostInTutorial = 10;

/// Its enemies appear, and wait for the hero's first blow. He moves and strikes meanwhile, so the time goes
/// on.
void ReleaseArea() {
    Ref<AreaManager> area = LevelManger::Instance->curArea;
    // In a Guide level LevelManger::NextArea makes an area current without starting it, so the
    // lesson has to switch it on.
    area->isCreat = true;
    area->maxEnemyCount = kMostInTutorial;
    GameManager::Instance->gamestate = GameState::Pause;
}

void PointArrow(Ref<Object> goal) {
    Ref<Player> hero = PlayerManager::curPlayer;
    if (!hero->showDir) return;
    hero->showDir->SetOn(true);
    hero->showDir->SetPosition(hero->Owner().Position());
    // Without a goal the arrow stays visible at the hero and keeps its last direction.
    if (goal) hero->showDir->LookAt(goal->Position());
}

void CloseFirstTip() {
    Hud().OpenEffect(false, BattleHud::kJoystickHighlight);
    Hud().OpenTips(false);
}

}  // namespace

void GuideManager::OnFirstFrame() { Instance = this; }

void GuideManager::startGuide() {
    // Set once and for all: from here on OnFrame no longer waits for the state Show.
    init = true;
    MDebug::Log("ss");
    ShowCurrentPoint();
    GameManager::Instance->gamestate = GameState::GameRun;
    Hud().ShowAttackButton(false);
    Hud().CtrlOpenJoystick(true);
}

void GuideManager::OnFrame() {
    if (!PlayerManager::curPlayer) return;
    // The hero sets the state Show in its own first frame, which comes after it was made.
    if (!init && GameManager::Instance->gamestate != GameState::Show) return;
    if (!init) startGuide();
    // While a scene is loading the lesson stands still; its timer doesn't run either.
    if (GameManager::Instance->gamestate == GameState::Loading) return;
    if (guideType == GuideType::JoystickMove)
        Walk();
    else if (guideType == GuideType::Pause)
        Wait();
    else
        Fight();
}

void GuideManager::ShowCurrentPoint() {
    // Past the last point there is nothing to show, and Walk returns early by the same test.
    if (guidePoints.HasIndex(curGuidept)) guidePoints[curGuidept]->SetOn(true);
}

void GuideManager::Walk() {
    if (!guidePoints.HasIndex(curGuidept)) return;
    Ref<Player> hero = PlayerManager::curPlayer;
    // A click moves whoever clicks the speech away, too: that one reads on until he has arrived.
    if (curGuidept == 0 && hero->stateType != PlayerStateType::Show &&
        hero->stateType != PlayerStateType::Idle && !PlayerManager::isClickMove)
        CloseFirstTip();
    Ref<Object> point = guidePoints[curGuidept];
    PointArrow(point);
    bool arrived = Distance(point->Position(), hero->Owner().Position()) < kPointRadius;
    // Being near isn't enough: while an enemy is still listed the point stays, and the next lesson
    // can't begin in the middle of a fight.
    if (arrived && LevelManger::Instance->LevelEnemys.empty()) ReachPoint();
}

void GuideManager::ReachPoint() {
    // The old index hides the point, and the switch below sees the raised count: reaching
    // guidePoints[0] makes curGuidept 1, which is kPraise.
    guidePoints[curGuidept++]->SetOn(false);
    CloseFirstTip();
    // The hero is put into idle, so he doesn't walk on while the speech is shown.
    PlayerManager::curPlayer->Enter<PlayerIdle>();
    switch (curGuidept) {
        case kPraise:
            Hud().OpenDialogue(true);
            guideType = GuideType::Pause;
            GameManager::Instance->gamestate = GameState::Pause;
            // Only this lesson sets the timer; Wait counts it down before it lets the hero walk
            // on.
            t = kReadingSeconds;
            break;
        case kAttack:
            Hud().OpenDialogue(true);
            ReleaseArea();
            Hud().ShowAttackButton(true);
            // The timer ran out during the praise, so Wait turns this into the Attack lesson in
            // the next frame without another delay.
            guideType = GuideType::Pause;
            break;
        case kFirstSkill:
            Hud().CtrlSkillUI(1);
            // This lesson skips Wait: Fight takes over in the next frame, with the attack button
            // hidden so that the skill is what is left to press.
            guideType = GuideType::Skill0;
            Hud().ShowAttackButton(false);
            ReleaseArea();
            Hud().OpenEffect(true, BattleHud::kSkill1Highlight);
            Hud().OpenDialogue(true);
            break;
        case kBoss:
            guideType = GuideType::Skill4;
            Hud().ReleaseStick();
            ReleaseArea();
            break;
    }
}

void GuideManager::Wait() {
    if (t > 0) {
        // A press ends the reading, but not one of those that led the hero here.
        const bool wasNew = t > kReadingSeconds - kGlance;
        // With 3 seconds and a glance of 0.6 the border is 2.4. Only the frame that crosses it,
        // say from 2.41 to 2.39, begins the ceremony, so it begins once for each pause.
        t -= Time::Delta();
        if (wasNew && t <= kReadingSeconds - kGlance) Ceremony::Begin(Owner(), Ceremony::LetsPressesPass);
        return;
    }
    switch (curGuidept) {
        case kPraise:
            // Closes the ceremony that began during the countdown, before the hero gets control
            // back.
            Ceremony::End(Owner());
            Hud().OpenDialogue(false);
            guideType = GuideType::JoystickMove;
            GameManager::Instance->gamestate = GameState::GameRun;
            ShowCurrentPoint();
            break;
        case kAttack:
            // The gamestate stays at Pause here, as ReleaseArea set it; the enemies hold still
            // until the first blow.
            guideType = GuideType::Attack;
            Hud().OpenEffect(true, BattleHud::kAttackHighlight);
            break;
        case kFirstSkill:
            guideType = GuideType::Skill0;
            break;
        case kBoss:
            guideType = GuideType::Skill4;
            break;
    }
}

void GuideManager::Fight() {
    Ref<LevelManger> level = LevelManger::Instance;
    // When an area is spent, NextArea makes the following one current but leaves it off, which
    // shows here as the end of the lesson. Skill4 is left out, so the boss lesson doesn't go back
    // to walking.
    if (guideType != GuideType::Skill4 && !level->curArea->isCreat) {
        // After the first skill the area that is now current starts at once, while the hero is
        // sent to the next point. Walk then holds him there until its enemies are gone.
        if (guideType == GuideType::Skill0) level->curArea->isCreat = true;
        guideType = GuideType::JoystickMove;
        ShowCurrentPoint();
    }
    Ref<RoleBase> target = PlayerManager::curPlayer->Target;
    // Without a target of his own the hero is pointed to the first listed enemy.
    if (!target && !level->LevelEnemys.empty()) target = level->LevelEnemys[0];
    PointArrow(target ? &target->Owner() : nullptr);
}
