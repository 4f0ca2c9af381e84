#include "whole/MiddlingHand.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/LevelManger.h"
#include "devtools/AutoPlayer.h"
#include "engine/platform/Input.h"

namespace {

constexpr double kReaction = 0.4, kFlight = 0.7;  // seconds

/// What an enemy has drawn on the ground near the hero.
Ref<Object> MarkNear(Vec3 hero) {
    constexpr float kWidth = 12;
    for (auto& enemy : LevelManger::Instance->LevelEnemys) {
        if (!enemy) continue;
        for (const char* name : {"Danger", "Lane"}) {
            Ref<Object> mark = enemy->Owner().Find(name);
            if (mark && mark->IsOn() && Distance(mark->Position(), hero) < kWidth) return mark;
        }
    }
    return {};
}

/// A skill that is not ready does not answer.
void HoldSkills(bool held) {
    for (const char* key : {"K", "L", "U", "I", "O"}) Input::SetKey(key, held);
}

}  // namespace

void MiddlingHand::Play() {
    Ref<Player> hero = PlayerManager::curPlayer;
    if (!hero || !LevelManger::Instance) return;
    if (PlayerManager::isAutomod) PlayerManager::Instance->ChangeAutoMod(false);
    HoldSkills(false);

    const double now = Time::RealNow();
    const Vec3 at = hero->Owner().Position();
    Ref<Object> mark = MarkNear(at);
    if (mark && !stoodInMark_ && chance_() % 2 == 0) {
        fleesFrom_ = now + kReaction;
        fleesUntil_ = fleesFrom_ + kFlight;
        away_ = at - mark->Position();
        if (Distance(away_, {}) < 0.5f) away_ = {1, 0, 0};
    }
    stoodInMark_ = !!mark;

    if (now >= fleesFrom_ && now < fleesUntil_) {
        Input::SetKey("J", false);
        AutoPlayer::Steer(AutoPlayer::PushTowards(at, at + away_));
    } else if (now >= nextLook_) {
        nextLook_ = now + kReaction;
        const AutoPlayer::Move move = AutoPlayer::NextMove();
        AutoPlayer::Steer(move.push);
        Input::SetKey("J", move.strikes);
        HoldSkills(move.strikes);
    }
}
