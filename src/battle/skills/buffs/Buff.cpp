/*
 * Runs one buff on its holder: the constructor copies the table row, the first BuffTick gives the
 * changes, later ticks heal or hurt about once a second, and BuffRemove takes the changes back.
 * Giving and taking back share the same functions and differ only in a sign, so the amounts and
 * `percentage` must not change in between. A new strength therefore goes through Restrengthen,
 * which takes back at the old one first. The flags iseffectived and isremove record whether
 * anything is out on the actor at present.
 */
#include "battle/skills/buffs/Buff.h"

#include "battle/actors/RoleBase.h"
#include "battle/skills/rows/BuffData.h"
#include "data/DataManager.h"
#include "shell/base/MDebug.h"

namespace {

using Position = BuffInfluenceName;

// Multiplied into each amount, so one function serves both directions and the two cannot drift
// apart.
constexpr int kGive = 1, kTakeBack = -1;

/// A number of the actor, and the buff's own that is added to it.
struct Change {
    float RoleInfo::* stat;
    float Buff::* amount;
    Position position;
};
// An entry here is enough to have a number both given and taken back; its position says which
// Influence entry lets it follow the strength.
constexpr Change kChanges[] = {{&RoleInfo::HitRatio, &Buff::hitRadio, Position::hitAdd},
                               {&RoleInfo::attckNum, &Buff::attackAdd, Position::attackAdd},
                               {&RoleInfo::MissRadio, &Buff::missRadio, Position::dodgeAdd},
                               {&RoleInfo::CritRate, &Buff::critRate, Position::critRate},
                               {&RoleInfo::Puncture, &Buff::IgnoreDefense, Position::IgnoreDefense}};
/// Ratings change by whole numbers.
constexpr Change kRatingChanges[] = {{&RoleInfo::AntiPd, &Buff::AntiPd, Position::AntiPd},
                                     {&RoleInfo::AntiMd, &Buff::AntiMd, Position::AntiMd},
                                     {&RoleInfo::AntiCri, &Buff::AntiCri, Position::AntiCri},
                                     {&RoleInfo::HitRate, &Buff::HitRate, Position::HitRate},
                                     {&RoleInfo::AntiIgoD, &Buff::AntiIgoD, Position::AntiIgoD},
                                     {&RoleInfo::AntiCriDmg, &Buff::AntiCriD, Position::AntiCriD},
                                     {&RoleInfo::Miss, &Buff::Dodgeup, Position::Dodgeup},
                                     {&RoleInfo::CritChance, &Buff::Critup, Position::Critup}};

template <class T>
float Real(T value) {
    return static_cast<float>(value);
}

// Gives one value for each BuffInfluenceName, 21 in all, whatever the text holds: missing or
// unreadable entries are 0 and surplus ones are ignored. "1,x,1" becomes 1, 0, 1 and then zeros.
List<int> ReadInfluence(const std::string& text) {
    List<int> values(static_cast<int>(Position::Critup) + 1);
    const List<std::string> entries = Split(text, ',');
    for (int i = 0; i < std::min(values.Count(), entries.Count()); i++)
        if (!ParseInt(Trim(entries[i]), values[i])) values[i] = 0;
    return values;
}

}  // namespace

// ---- its making

Buff::Buff(int buffid, float time, float dm, bool isnodead, int strength)
    : life(time), damage(dm), nodead(isnodead), percentage(strength), templift(time) {
    // An id below 1 also leaves BuffID at 0, but without a log entry.
    if (const Shared<BuffData> row = DataManager::Instance()->Buffs.Get(buffid))
        TakeRow(*row);
    else if (buffid >= 1)
        Log::Error("There is no buff " + std::to_string(buffid) + ".");
}

void Buff::TakeRow(const BuffData& row) {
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

// ---- its life

bool Buff::BuffTick(RoleBase& role) {
    if (isremove) return false;
    // Comes before the check of the time left, so a buff of 0 seconds still takes effect once and
    // is taken back within the same call.
    if (!iseffectived) TakeEffect(role);
    // Repeated in every tick, so harmful buffs that arrive while this one lasts are ended as well.
    if (status == BuffStatus::Cleanse) BuffStatus::EndHarmful(role);
    if (templift <= 0 && !nodead) BuffRemove(role);
    if (isremove) return false;

    FollowHolder(role);
    // `tick` starts at -1, so the first heal or damage comes with the first tick and not a second
    // later.
    if (tick < 0)
        StepSecond(role);
    else
        tick -= Time::Delta();
    if (isremove) return false;  // its damage has killed its holder

    if (!nodead) templift -= Time::Delta();
    timeReduce -= Time::Delta();
    // Of several buffs the last in the list decides.
    role.roleInfo->isInvalidphysics = invalidphysics > 0;
    role.roleInfo->isInvalidmagic = invalidmagic >= 1;
    return true;
}

void Buff::TakeEffect(RoleBase& role) {
    /// These make all skills but the last ready again.
    constexpr Array kCooldownClearers{114, 125, 142, 161};
    RoleInfo& info = *role.roleInfo;
    // Set before anything is given, because BuffRemove takes nothing back without it.
    iseffectived = true;
    // Worked out once, before the bonus is added to attckNum, so that it doesn't build on itself.
    // With attack 200, AttackNum 10 and hurtRate 20 it is 10 + 40 = 50, and it stays 50 if the
    // attack changes later. RandomBoost keeps the attackAdd it came with.
    if (status != BuffStatus::RandomBoost) attackAdd = AttackNum + info.attckNum * hurtRate / 100;
    if (kCooldownClearers.Contains(BuffID))
        for (int slot = 0; slot < info.skills.Count() - 1; slot++) info.skills[slot]->curCDtime = 0;
    Show(role);
    ChangeFixedStats(role, kGive);
    ChangeScaledStats(role, kGive);
    BuffStatus::Begin(status, role, BuffID);
}

void Buff::StepSecond(RoleBase& role) {
    constexpr float kMostResistance = 0.89f, kHalfResistanceAt = 300, kLeastChange = 0.1f;
    const RoleInfo& info = *role.roleInfo;
    tick = 1;
    // At least 1, so that a negative defence can't bring the divisor below to zero.
    const float defence = Real(std::max(1, info.invalidMagic));
    // A defence of 300 gives 300 / 600 = 0.5. The cap of 0.89, with the 0.1 added below, leaves at
    // least a hundredth of the damage.
    const float resistance = Clamp(defence / (defence + kHalfResistanceAt), 0, kMostResistance);
    const float heal = info.attckNum * perResumeHp / 100;
    // Two percentages are multiplied in, so a second division by 100 follows in `change`. With
    // damage 1000, perHurt 20, resistance 0.5 and DebuffAdd 100, hurt is 8000 and the holder loses
    // 80.
    const float hurt = damage * perHurt * (1 - (resistance + 0.1f)) * Real(info.DebuffAdd) / 100;
    const float change = heal - hurt / 100;
    if (std::abs(change) > kLeastChange) role.addHp(change * Real(percentage) / 100);
    if (TimeInf != 1) return;
    // With MaxTime 10 and 4 seconds left in timeReduce, 6 have passed and the strength becomes 60.
    // Without a MaxTime it is 100 at once.
    const float full = Real(MaxTime), since = full - std::max(0.0f, timeReduce);
    Restrengthen(role, full > 0 ? ToInt(std::min(100.0f, since * 100 / full)) : 100);
}

void Buff::BuffRemove(RoleBase& role) {
    Hide();
    // Marked as ended before the rest runs, so a call that comes back here meanwhile takes nothing
    // back twice.
    if (std::exchange(isremove, true)) return;
    LeaveHud(role);
    // A buff removed before its first tick has given nothing.
    if (!iseffectived) return;
    ChangeFixedStats(role, kTakeBack);
    ChangeScaledStats(role, kTakeBack);
    BuffStatus::End(status, role);
    // Clears both flags whoever set them; a buff that remains writes its own values again in its
    // next tick.
    role.roleInfo->isInvalidphysics = role.roleInfo->isInvalidmagic = false;
}

// ---- its strength

void Buff::BuffReplace(int percent, RoleBase& role) {
    MDebug::Log("取代", attackAdd);
    templift = life;
    Restrengthen(role, percent);
}

void Buff::Restrengthen(RoleBase& role, int percent) {
    // Before its first tick and after its end it has nothing out that could be taken back.
    const bool inForce = iseffectived && !isremove;
    // Must use the old percentage. A value of 50 given at 100 is taken back as 50 and given anew
    // at 60 as 30; setting the percentage first would leave 20 behind.
    if (inForce) ChangeScaledStats(role, kTakeBack);
    percentage = percent;
    if (inForce) ChangeScaledStats(role, kGive);
}

// Ignores `percentage`, which is why Restrengthen leaves these alone. A speedAdd of 20 moves
// slowRate by 0.2.
void Buff::ChangeFixedStats(RoleBase& role, int sign) const {
    role.slowRate += Real(sign) * speedAdd * 0.01f;
    role.roleInfo->DebuffAdd += sign * DebuffAdd;
    role.roleInfo->BloodSuck += Real(sign) * SuckBlood;
}

void Buff::ChangeScaledStats(RoleBase& role, int sign) {
    RoleInfo& info = *role.roleInfo;
    // The sign is applied after the conversion to a whole number, so the same number goes in and
    // comes out again.
    const auto whole = [&](float value, Position position) { return sign * ToInt(Scaled(value, position)); };
    for (const Change& change : kChanges)
        info.*change.stat += Real(sign) * Scaled(this->*change.amount, change.position);
    for (const Change& change : kRatingChanges)
        info.*change.stat += Real(whole(this->*change.amount, change.position));
    info.invalidPhysics += whole(defAdd, Position::defAdd);
    info.invalidMagic += whole(mdefAdd, Position::mdefAdd);
    // Follows the strength in any case, without asking the Influence list.
    info.ReduceDmage += Real(sign) * reduceRate * Real(percentage) / 100;

    // Remembered when given, so that taking back reaches these same skills even if the slots hold
    // others by then. A Cooldown of 20 at full strength adds 0.2 to reduceCD, at half strength
    // 0.1.
    if (sign == kGive && Cooldown != 0) hastened_ = info.SkillsAndSteps();
    for (const Shared<Skill>& skill : hastened_)
        skill->reduceCD += Real(sign) * Real(Cooldown) * Real(percentage) / 10000;

    // Has to follow the change of attckNum and come before the loop, which reads own.damage when
    // taking back.
    info.RefreshDamage();
    for (int i = 0; i < std::min(info.skills.Count(), info.transSkills.Count()); i++) {
        const Skill& own = *info.skills[i];
        Skill& transformed = *info.transSkills[i];
        transformed.damage =
            sign == kGive ? own.HurtRateAdd + info.attckNum * transformed.HurtRate / 100 : own.damage;
    }
}

// A position without an entry, or with one below 1, counts in full. At 60 percent a value of 50
// gives 30 if its entry is 1, and 50 if it is 0.
float Buff::Scaled(float value, BuffInfluenceName position) const {
    const int index = static_cast<int>(position);
    return value * Real(influens.HasIndex(index) && influens[index] >= 1 ? percentage : 100) / 100;
}
