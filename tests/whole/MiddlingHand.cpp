/*
 * Plays one frame of battle as a player of moderate skill would. Each call of Play first checks
 * the ground marks around the hero, and what LookAtMarks finds takes precedence: a way out steers
 * the stick at once, and a mark close by holds the hero still. Only when neither applies does
 * AutoPlayer choose the move and the strike, at intervals of kReaction. The marks met so far are
 * kept between calls, so Play has to run on every frame for the delays to hold.
 */
#include "whole/MiddlingHand.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "battle/skills/traps/Traps.h"
#include "battle/stage/LevelManger.h"
#include "devtools/AutoPlayer.h"
#include "engine/platform/Input.h"

namespace {

constexpr double kReaction = 0.4;  // seconds
constexpr float kBesideMark = 4;

/// All who may mark the ground: enemies and traps.
List<Ref<Object>> Foes() {
    List<Ref<Object>> foes;
    auto add = [&]<class Kind> {
        for (auto& foe : World::FindAll<Kind>()) foes.push_back(&foe->Owner());
    };
    add.operator()<Enemy>();
    add.operator()<Dianci>();
    add.operator()<Gun>();
    return foes;
}

/// How far what the foe has drawn around itself reaches: a blow to come, or its last one.
float ZoneOf(const Object& foe) {
    // A dead foe counts only if it will still explode; its blast radius then stands in for any
    // drawn zone.
    if (const Ref<Enemy> enemy = foe.Get<Enemy>(); enemy && enemy->isDead)
        return enemy->roleInfo->willDeadBoom ? enemy->roleInfo->boomRadius : 0;
    for (int i = 0; i < foe.ChildCount(); i++)
        if (const Ref<Object> zone = foe.Child(i); zone->IsOn() && zone->Name().starts_with("Danger"))
            return zone->Child(0)->Scale().x;
    return 0;
}

bool Charges(const Object& foe) {
    const Ref<Object> lane = foe.Find("Lane");
    return lane && (lane->IsOn() || foe.Find("Figure/Charge")->IsOn());
}

/// The way out of the foe's red mark; none where the hero is more than `margin` away from it.
Vec3 WayOut(const Object& foe, Vec3 hero, float margin) {
    // The margin widens the lane on both sides: with 4 it reaches 9 from the middle line, with 1
    // only 6. A hero 7 aside is thus near the mark but not in it.
    constexpr float kHalfLane = 5, kLaneLength = 32;
    const Vec3 off = hero - foe.Position();
    // Almost at the centre there is no usable direction to normalise, so a fixed one is taken.
    if (const float zone = ZoneOf(foe); zone > 0 && Length(off) < zone + margin)
        return Length(off) < 0.5f ? Vec3{1, 0, 0} : Normalized(off);
    const float ahead = Dot(off, foe.Forward()), aside = Dot(off, foe.Right());
    if (Charges(foe) && std::abs(aside) < kHalfLane + margin && ahead > 0 && ahead < kLaneLength)
        return foe.Right() * (aside < 0 ? -1 : 1);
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
    // Checked on every frame, not only at each look, because the age of a mark decides when it is
    // acted on.
    const Vec3 wayOut = LookAtMarks(at);
    if (wayOut != Vec3{}) {
        Input::SetKey("J", false);
        AutoPlayer::Steer(AutoPlayer::PushTowards(at, at + wayOut));
    } else if (waits_) {
        AutoPlayer::LetGoOfTheStick();
    } else if (now >= nextLook_) {
        nextLook_ = now + kReaction;
        const AutoPlayer::Move move = AutoPlayer::NextMove();
        AutoPlayer::Steer(move.push);
        Input::SetKey("J", move.strikes);
        HoldSkills(move.strikes);
    }
}

Vec3 MiddlingHand::LookAtMarks(Vec3 at) {
    const double now = Time::RealNow();
    Vec3 way;
    List<Mark> seen;
    waits_ = false;
    for (const Ref<Object>& foe : Foes()) {
        const Vec3 out = WayOut(*foe, at, kBesideMark);
        if (out == Vec3{}) continue;
        const auto known = std::ranges::find(marks_, foe, &Mark::by);
        const bool isNew = known == marks_.end();
        // The coin is tossed once, when the foe's mark is first met, and the answer is kept while
        // the hero stays near it. Tossing on each frame would soon make every mark heeded.
        seen.push_back(isNew ? Mark{foe, now, stepsAside_ && chance_() % 2 == 0} : *known);
        if (!seen.back().heeded || now < seen.back().since + kReaction) continue;
        // Found with the wide margin but not with the narrow one, the hero is just outside: he
        // waits there instead of walking back in.
        if (WayOut(*foe, at, 1) != Vec3{})
            way = way + out;
        else
            waits_ = true;
    }
    // Marks not met in this frame are dropped, so a later one by the same foe gets a new toss and
    // a new delay.
    marks_ = seen;
    return way;
}
