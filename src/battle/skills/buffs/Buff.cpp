#include "battle/skills/buffs/Buff.h"

#include "battle/actors/OverHead.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/enemies/states/EnemyStates.h"
#include "battle/skills/buffs/ui/BuffIconInit.h"
#include "battle/skills/rows/BuffData.h"
#include "battle/stage/ResourcePool.h"
#include "data/DataManager.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "stages/ui/FightingPanelManager.h"

namespace {

using Position = BuffInfluenceName;

constexpr int kInfluences = static_cast<int>(Position::Critup) + 1;
/// These make all skills but the last ready again.
constexpr Array kCooldownClearers{114, 125, 142, 161};
constexpr int kGive = 1, kTakeBack = -1;
constexpr float kIconSpacing = 30;

template <class T>
float Real(T value) {
    return static_cast<float>(value);
}

List<int> ReadInfluence(const std::string& text) {
    List<int> values(kInfluences);
    const List<std::string> entries = Split(text, ',');
    for (int i = 0; i < std::min(kInfluences, entries.Count()); i++)
        if (!ParseInt(Trim(entries[i]), values[i])) values[i] = 0;
    return values;
}

Player* AsHero(RoleBase& role) { return role.roleInfo->IsHero() ? dynamic_cast<Player*>(&role) : nullptr; }

/// The HUD, when it shows this actor's buffs.
Ref<FightingPanelManager> HudOf(RoleBase& role) {
    const Player* hero = AsHero(role);
    return hero && hero->FeedsHud() ? FightingPanelManager::Instance() : nullptr;
}

Ref<Object> Anchor(const RoleBase& role, int point) {
    const List<Ref<Object>>& points = role.roleInfo->buffPoints;
    return points.HasIndex(point) ? points[point] : nullptr;
}

/// What is off has gone back to the pool, and may soon be somebody else's.
bool StillOurs(Ref<Object>& object) {
    if (object && !object->IsOnSelf()) object = nullptr;
    return static_cast<bool>(object);
}

void GiveBack(Ref<Object>& object) {
    if (object) object->SetOn(false);
    object = nullptr;
}

void RefreshDamage(RoleInfo& info, bool afterGiving) {
    for (const auto* combo : {&info.attacks, &info.transAttacks})
        for (const Shared<Attack>& attack : *combo) attack->damage = info.attckNum;
    for (const Shared<Skill>& skill : info.skills) skill->damage = skill->DamageAt(info.attckNum);
    for (int i = 0; i < std::min(info.skills.Count(), info.transSkills.Count()); i++) {
        const Skill& own = *info.skills[i];
        Skill& transformed = *info.transSkills[i];
        transformed.damage =
            afterGiving ? own.HurtRateAdd + info.attckNum * transformed.HurtRate / 100 : own.damage;
    }
}

/// Ends those of the actor's buffs that `chosen` answers true for.
template <class Test>
void EndBuffs(RoleBase& role, Test chosen) {
    if (std::ranges::none_of(role.buffLists, [&](const Shared<Buff>& buff) { return chosen(*buff); })) return;
    const List<Shared<Buff>> buffs = role.buffLists;
    for (const Shared<Buff>& buff : buffs)
        if (chosen(*buff)) role.EndBuff(buff);
}

void Dispel(RoleBase& role, int ownId) {
    const auto goes = [ownId](const Buff& buff) { return !buff.isPassive && buff.BuffID != ownId; };
    for (const Shared<Buff>& buff : role.buffLists)
        if (goes(*buff)) role.AddtoBuffRecord(buff->BuffID, 0);
    EndBuffs(role, goes);
}

/// The actor's flag that a status holds up; none for those without one.
bool* FlagOf(RoleBase& role, int status) {
    switch (status) {
        case BuffStatus::Dizzy:
            return &role.dizzytime;
        case BuffStatus::Paralysis:
            return &role.paralysistime;
        case BuffStatus::Silence:
            return &role.silenttime;
        case BuffStatus::Freeze:
            return &role.freezetime;
        case BuffStatus::Fear:
            return &role.fearstime;
        case BuffStatus::TimeStop:
            return &role.timeStop;
        default:
            return nullptr;
    }
}

bool Stuns(int status) { return status == BuffStatus::Dizzy || status == BuffStatus::Paralysis; }
bool Freezes(int status) { return status == BuffStatus::Freeze || status == BuffStatus::TimeStop; }

void Afflict(Player& hero, int status) {
    const bool gives = !hero.isDead && !hero.NoBuffState && (Freezes(status) || !hero.IsFrozen());
    if (status != BuffStatus::Fear || gives) *FlagOf(hero, status) = true;
    if (!gives) return;
    if (Stuns(status))
        hero.Enter<PlayerDizzy>();
    else if (Freezes(status))
        hero.Enter<PlayerFrozen>();
    else
        hero.Enter<PlayerRun>();
}

void Afflict(Enemy& enemy, int status) {
    bool& flag = *FlagOf(enemy, status);
    // A special boss is not put off its script.
    const bool scripted = enemy.state == EnemyStateType::StandSkill || enemy.ai->isChangeModel;
    if (Freezes(status)) {
        flag = !scripted;
        if (flag) enemy.Enter<EnemyFrozen>();
    } else if (Stuns(status)) {
        flag = enemy.IsFrozen() || !(scripted || enemy.isDead || enemy.NoBuffState);
        if (flag && !enemy.IsFrozen()) enemy.Enter<EnemyDizzy>();
    } else if (!enemy.IsFrozen()) {
        flag = !(scripted || enemy.isDead || enemy.NoBuffState || enemy.ai->isReturnCenter);
        if (flag) enemy.Enter<EnemyRunState>();
    }
}

void EndFear(RoleBase& role) {
    if (role.isDead || role.IsFrozen()) return;
    if (Player* hero = AsHero(role)) return hero->Enter<PlayerIdle>();
    auto* enemy = dynamic_cast<Enemy*>(&role);
    // One that has just come out of the pool is making its entrance.
    if (enemy && enemy->state != EnemyStateType::StandSkill && enemy->state != EnemyStateType::Show)
        enemy->Enter<EnemyIdleState>();
}

}  // namespace

Buff::Buff(int buffid, float time, float dm, bool isnodead, int strength)
    : life(time), damage(dm), nodead(isnodead), percentage(strength), templift(time) {
    const Shared<BuffData> found = DataManager::Instance()->Buffs.Get(buffid);
    if (!found) {
        if (buffid >= 1) Log::Error("There is no buff " + std::to_string(buffid) + ".");
        return;
    }
    const BuffData& row = *found;
    BuffID = row.ID;
    status = row.Status;
    effectiveTime = row.Type;
    isBad = row.isBad > 0;
    IsSuperpose = row.IsSuperpose;
    cd = row.CD;
    buffIcon = row.Icon;
    BuffPoint = row.BuffPoint;
    BuffEffectName = row.BuffEffectName;
    triggerRate = Real(row.TriggerRate);
    AttackNum = Real(row.AttackAdd);
    hurtRate = Real(row.HurtRate);
    reduceRate = Real(row.ReduceHurtRate);
    speedAdd = Real(row.SpeedAdd);
    hitRadio = Real(row.HitAdd);
    missRadio = Real(row.DodgeAdd);
    critRate = Real(row.CritRate);
    consumeHpRate = Real(row.ConsumeHpRate);
    perHurt = Real(row.PerHurt);
    perResumeHp = Real(row.PerResumeHp);
    immuneRound = Real(row.ImmuneRound);
    Cooldown = row.Cooldown;
    invalidphysics = row.Invalidphysics;
    invalidmagic = row.Invalidmagic;
    SuckBlood = row.SuckBlood;
    mdefAdd = Real(row.MagicDefenseAdd);
    defAdd = Real(row.PhysicsDefenseAdd);
    IgnoreDefense = row.IgnoreDefense;
    AtkNum = row.AtkNum;
    AntiPd = row.AntiPd;
    AntiMd = row.AntiMd;
    AntiCri = row.AntiCri;
    HitRate = row.HitRate;
    AntiIgoD = row.AntiIgoD;
    AntiCriD = row.AntiCriD;
    Dodgeup = row.Dodgeup;
    Critup = row.Critup;
    DebuffAdd = row.DebuffAdd;
    TimeInf = row.TimeInf;
    MaxTime = row.MaxTime;
    timeReduce = Real(MaxTime);
    Influence = row.Influence;
    influens = ReadInfluence(Influence);
}

Shared<Buff> Buff::Plain(int buffid, float time, float dm) {
    return MakeShared<Buff>(buffid, time, dm, false, 100);
}

Shared<Buff> Buff::Stacking(int buffid, float time, float dm, int most) {
    const Shared<Buff> buff = Plain(buffid, time, dm);
    buff->isAdd = true;
    buff->curAddcount = 1;
    buff->maxAddcount = most;
    return buff;
}

bool Buff::BuffTick(RoleBase& role) {
    if (isremove) return false;
    if (!iseffectived) TakeEffect(role);
    if (status == BuffStatus::Cleanse) EndBuffs(role, [](const Buff& other) { return other.isBad; });
    if (templift <= 0 && !nodead) BuffRemove(role);
    if (isremove) return false;

    if (const auto hud = HudOf(role)) hud->UpdateBuffCD(BuffID, life, templift, ShownCount());
    FollowHolder(role);
    if (tick < 0)
        StepSecond(role);
    else
        tick -= Time::Delta();
    if (isremove) return false;  // its damage has killed its holder

    if (!nodead) templift -= Time::Delta();
    timeReduce -= Time::Delta();
    role.roleInfo->isInvalidphysics = invalidphysics > 0;
    role.roleInfo->isInvalidmagic = invalidmagic >= 1;
    return true;
}

void Buff::TakeEffect(RoleBase& role) {
    RoleInfo& info = *role.roleInfo;
    iseffectived = true;
    if (status != BuffStatus::RandomBoost) attackAdd = AttackNum + info.attckNum * hurtRate / 100;
    if (kCooldownClearers.Contains(BuffID))
        for (int slot = 0; slot < info.skills.Count() - 1; slot++) info.skills[slot]->curCDtime = 0;
    ShowOn(role);
    ChangeFixedStats(role, kGive);
    ChangeScaledStats(role, kGive);
    StartStatus(role);
}

void Buff::BuffRemove(RoleBase& role) {
    GiveBack(InstatiateEffect);
    GiveBack(buffObj);
    if (std::exchange(isremove, true)) return;
    if (const auto hud = HudOf(role)) hud->RemoveBuffShow(BuffID);
    if (!iseffectived) return;
    ChangeFixedStats(role, kTakeBack);
    ChangeScaledStats(role, kTakeBack);
    EndStatus(role);
    role.roleInfo->isInvalidphysics = role.roleInfo->isInvalidmagic = false;
}

void Buff::BuffReplace(int percent, RoleBase& role) {
    MDebug::Log("取代", attackAdd);
    templift = life;
    Restrengthen(role, percent);
}

// ---- numbers

void Buff::StepSecond(RoleBase& role) {
    constexpr float kMostResistance = 0.89f, kHalfResistanceAt = 300;
    const RoleInfo& info = *role.roleInfo;
    tick = 1;
    const float defence = Real(std::max(1, info.invalidMagic));
    const float resistance = Clamp(defence / (defence + kHalfResistanceAt), 0, kMostResistance);
    const float heal = info.attckNum * perResumeHp / 100;
    const float hurt = damage * perHurt * (1 - (resistance + 0.1f)) * Real(info.DebuffAdd) / 100;
    const float change = heal - hurt / 100;
    if (std::abs(change) > 0.1f) role.addHp(change * Real(percentage) / 100);
    if (TimeInf != 1) return;
    const float full = Real(MaxTime);
    Restrengthen(role,
                 full > 0 ? ToInt(std::min(100.0f, (full - std::max(0.0f, timeReduce)) * 100 / full)) : 100);
}

void Buff::Restrengthen(RoleBase& role, int percent) {
    // Before its first tick and after its end it has nothing out that could be taken back.
    const bool inForce = iseffectived && !isremove;
    if (inForce) ChangeScaledStats(role, kTakeBack);
    percentage = percent;
    if (inForce) ChangeScaledStats(role, kGive);
}

float Buff::Scaled(float value, BuffInfluenceName position) const {
    const int index = static_cast<int>(position);
    return value * Real(influens.HasIndex(index) && influens[index] >= 1 ? percentage : 100) / 100;
}

void Buff::ChangeFixedStats(RoleBase& role, int sign) const {
    role.slowRate += Real(sign) * speedAdd * 0.01f;
    role.roleInfo->DebuffAdd += sign * DebuffAdd;
    role.roleInfo->BloodSuck += Real(sign) * SuckBlood;
}

void Buff::ChangeScaledStats(RoleBase& role, int sign) {
    RoleInfo& info = *role.roleInfo;
    const auto exact = [&](float value, Position position) { return Real(sign) * Scaled(value, position); };
    const auto whole = [&](float value, Position position) { return sign * ToInt(Scaled(value, position)); };
    info.HitRatio += exact(hitRadio, Position::hitAdd);
    info.ReduceDmage += Real(sign) * reduceRate * Real(percentage) / 100;
    info.attckNum += exact(attackAdd, Position::attackAdd);
    info.MissRadio += exact(missRadio, Position::dodgeAdd);
    info.CritRate += exact(critRate, Position::critRate);
    info.Puncture += exact(IgnoreDefense, Position::IgnoreDefense);
    info.invalidPhysics += whole(defAdd, Position::defAdd);
    info.invalidMagic += whole(mdefAdd, Position::mdefAdd);
    info.AntiPd += Real(whole(AntiPd, Position::AntiPd));
    info.AntiMd += Real(whole(AntiMd, Position::AntiMd));
    info.AntiCri += Real(whole(AntiCri, Position::AntiCri));
    info.HitRate += Real(whole(HitRate, Position::HitRate));
    info.AntiIgoD += Real(whole(AntiIgoD, Position::AntiIgoD));
    info.AntiCriDmg += Real(whole(AntiCriD, Position::AntiCriD));
    info.Miss += Real(whole(Dodgeup, Position::Dodgeup));
    info.CritChance += Real(whole(Critup, Position::Critup));
    if (sign == kGive && Cooldown != 0) hastened_ = info.skills;
    for (const Shared<Skill>& skill : hastened_)
        skill->reduceCD += Real(sign) * Real(Cooldown) * Real(percentage) / 10000;
    RefreshDamage(info, sign == kGive);
}

// ---- status

void Buff::StartStatus(RoleBase& role) {
    if (status == BuffStatus::Dispel) return Dispel(role, BuffID);
    if (status == BuffStatus::Silence) {
        role.silenttime = true;
        if (const auto hud = HudOf(role)) hud->OpenSilenceMask(true);
    } else if (FlagOf(role, status)) {
        if (Player* hero = AsHero(role))
            Afflict(*hero, status);
        else if (auto* enemy = dynamic_cast<Enemy*>(&role))
            Afflict(*enemy, status);
    }
}

void Buff::EndStatus(RoleBase& role) const {
    if (bool* flag = FlagOf(role, status)) *flag = false;
    if (status == BuffStatus::Fear) EndFear(role);
    if (const auto hud = status == BuffStatus::Silence ? HudOf(role) : nullptr) hud->OpenSilenceMask(false);
}

// ---- pictures

float Buff::ShownValue() const {
    if (percentage < 100) return Real(percentage / 10);
    if (nodead) return maxAddcount >= 1 ? Real(curAddcount) : FightingPanelManager::kPermanent;
    return curAddcount >= 1 ? Real(curAddcount) : life;
}

int Buff::ShownCount() const {
    if (percentage < 100 || TimeInf == 1) return percentage / 10;
    return curAddcount >= 1 && maxAddcount >= 1 ? curAddcount : 1;
}

void Buff::showBuffIcon() const {
    if (const auto hud = FightingPanelManager::Instance())
        hud->AddBuffShow(BuffID, nodead ? FightingPanelManager::kPermanent : life, 1);
}

void Buff::ShowOn(RoleBase& role) {
    if (const auto hud = HudOf(role)) hud->AddBuffShow(BuffID, ShownValue(), 1);
    isShowonhead = true;
    if (GameManager::Instance->Quilty == GameQuilty::Low) return;
    const auto pool = ResourcePool::Instance();
    // All icons are copies of one template, so they share one set of the pool.
    if (!nodead && role.head && !buffIcon.empty())
        buffObj = pool->Spawn("bufficon", {}, {}, PoolType::BuffIcon);
    if (buffObj) {
        buffObj->Get<BuffIconInit>()->InitIcon(UIGameManager::GetSprite(Replace(buffIcon, "buff", "")));
        OverHead::Attach(*buffObj, role.head->Position());
        buffObj->SendBehind();  // the numbers are read over it
    }
    const Ref<Object> anchor = Anchor(role, BuffPoint);
    if (anchor && !BuffEffectName.empty())
        InstatiateEffect = pool->Spawn(BuffEffectName, anchor->Position(), {}, PoolType::Buff);
}

void Buff::FollowHolder(RoleBase& role) {
    if (StillOurs(buffObj)) {
        // Several icons stand side by side, centred over the head.
        int before = 0, count = 0;
        for (const Shared<Buff>& buff : role.buffLists) {
            if (buff.get() == this) before = count;
            if (buff->buffObj) count++;
        }
        const float aside = (Real(before) - Real(std::max(0, count - 1)) / 2) * kIconSpacing;
        buffObj->SetPosition(OverHead::ScreenPlace(role.head->Position()) + Vec3{aside, 0, 0});
    }
    const Ref<Object> anchor = StillOurs(InstatiateEffect) ? Anchor(role, BuffPoint) : nullptr;
    if (!anchor) return;
    if (InstatiateEffect->Parent() != anchor) InstatiateEffect->SetParent(anchor.Get());
    InstatiateEffect->SetLocalPosition({});
    InstatiateEffect->SetLocalRotation({});
}
