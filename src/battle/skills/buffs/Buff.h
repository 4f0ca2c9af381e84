#pragma once
#include <string>

#include "battle/skills/buffs/BuffStatus.h"

struct BuffData;
struct Skill;

/// The positions in a buff's Influence list.
enum class BuffInfluenceName {
    attackAdd,
    hurtRate,
    mdefAdd,
    defAdd,
    cooldown,
    hitAdd,
    dodgeAdd,
    critRate,
    perHurt,
    perResumeHp,
    IgnoreDefense,
    ResumeAdd,
    SuckBlood,
    AntiPd,
    AntiMd,
    AntiCri,
    HitRate,
    AntiIgoD,
    AntiCriD,
    Dodgeup,
    Critup
};

/// A timed or permanent change of one actor, made from a row of the buff table. Its life:
///
/// 1. RoleBase::addBuffToList takes it into the actor's list, or lets one of the same id grow or last longer.
/// 2. With its first tick it takes effect: it changes numbers, and its status stuns, freezes or frightens.
/// 3. Once a second it heals or hurts.
/// 4. When its time is up or somebody removes it, it takes back exactly what it gave.
class Buff {
public:
    Buff() = default;
    /// `time` in seconds; `dm` is what the damage over time is a percentage of; `strength` is 100 for a plain
    /// buff. An id without a row is logged and gives a buff with BuffID 0, which no actor accepts.
    Buff(int buffid, float time, float dm, bool isnodead, int strength);
    /// Timed, at full strength.
    static Shared<Buff> Plain(int buffid, float time, float dm);
    /// The first of up to `most` stacks; add it with `replace`.
    static Shared<Buff> Stacking(int buffid, float time, float dm, int most);

    /// One frame. False once it has ended.
    bool BuffTick(RoleBase& role);
    /// Takes back what it gave and ends its pictures. A second call does nothing.
    void BuffRemove(RoleBase& role);
    /// Gives it anew: full time, and `percent` as its strength.
    void BuffReplace(int percent, RoleBase& role);
    /// Takes over the other's remaining time.
    void BuffRest(const Buff& other) { templift = other.templift; }
    /// Puts it into the HUD's row of buffs.
    void showBuffIcon() const;

    // ---- from the table
    int BuffID = 0;
    int status = 0;         ///< a BuffStatus
    int effectiveTime = 0;  ///< the row's Type; 3 is never ticked
    bool isBad = false;
    int IsSuperpose = 0;  ///< not 0: several of one id may live side by side
    float cd = 0;         ///< seconds before the id may be given again
    std::string buffIcon;
    int BuffPoint = 0;
    std::string BuffEffectName;
    float triggerRate = 0;
    float AttackNum = 0;
    float hurtRate = 0;  ///< percent of the holder's attack; for RandomBoost the range of the boost
    float reduceRate = 0, speedAdd = 0, hitRadio = 0, missRadio = 0, critRate = 0, consumeHpRate = 0;
    float perHurt = 0, perResumeHp = 0;  ///< percent, each second
    float immuneRound = 0;
    int Cooldown = 0;  ///< percent points
    int invalidphysics = 0, invalidmagic = 0;
    float SuckBlood = 0, mdefAdd = 0, defAdd = 0, IgnoreDefense = 0, AtkNum = 0;
    float AntiPd = 0, AntiMd = 0, AntiCri = 0, HitRate = 0, AntiIgoD = 0, AntiCriD = 0, Dodgeup = 0,
          Critup = 0;
    int DebuffAdd = 0;
    int TimeInf = 0;  ///< 1: it grows to full strength over MaxTime seconds
    int MaxTime = 0;
    std::string Influence;
    List<int> influens;  ///< per BuffInfluenceName: 1 or more when that value follows `percentage`

    // ---- from its giver
    float life = 0;  ///< seconds
    float damage = 0;
    bool nodead = false;  ///< permanent
    bool isPassive = false;
    int percentage = 100;
    bool isAdd = false;  ///< a second gift adds a stack
    int curAddcount = 0, maxAddcount = 0;

    // ---- while it lives
    bool iseffectived = false;
    bool isremove = false;  ///< it has ended
    float attackAdd = 0;    ///< worked out when it takes effect
    float templift = 0;     ///< seconds left
    float timeReduce = 0;   ///< seconds until full strength
    float tick = -1;        ///< seconds until the next heal or damage
    bool isShowonhead = false;
    Ref<Object> buffObj;  ///< the icon over the head
    Ref<Object> InstatiateEffect;

private:
    void TakeRow(const BuffData& row);
    void TakeEffect(RoleBase& role);
    void StepSecond(RoleBase& role);
    /// Takes back what it has given and gives it anew with another strength.
    void Restrengthen(RoleBase& role, int percent);
    /// What always counts in full. `sign`: 1 gives it, -1 takes it back.
    void ChangeFixedStats(RoleBase& role, int sign) const;
    /// What follows the buff's strength.
    void ChangeScaledStats(RoleBase& role, int sign);
    float Scaled(float value, BuffInfluenceName position) const;

    // ---- ui/BuffLooks.cpp
    /// Into the HUD's row, over the holder's head and onto its body.
    void Show(RoleBase& role);
    void FollowHolder(RoleBase& role);
    void Hide();
    void LeaveHud(RoleBase& role) const;
    float ShownValue() const;
    int ShownCount() const;

    List<Shared<Skill>> hastened_;  ///< the skills whose cool-down it has shortened; slots change meanwhile
};
