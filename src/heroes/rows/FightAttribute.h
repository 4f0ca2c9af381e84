#pragma once

/// The stats of a hero, or what one source (equipment, runes, ties) adds to them.
struct FightAttribute {
    float HP = 0;
    float Attack = 0;
    float PhysicsDefense = 0;
    float MagicDefense = 0;
    float Speed = 0;
    float Dodge = 0;          ///< a rating, against the attacker's HitRate
    float IgnoreDefense = 0;  ///< a rating, against the defender's AntiIgoD
    float CritChance = 0;     ///< a rating, against the defender's AntiCri
    float CritDamage = 0;     ///< against the defender's AntiCriDmg
    float AbnormalCondition = 0;
    float ColdDown = 0;  ///< points in a source; 30 points are 1 in a hero's fight attributes
    float AntiMd = 0;    ///< lowers the target's MagicDefense
    float AntiCri = 0;
    float AntiIgoD = 0;
    float AntiCriDmg = 0;
    float HitRate = 0;
    float AntiPd = 0;  ///< lowers the target's PhysicsDefense

    using Stat = float FightAttribute::*;
    static constexpr Stat kAll[] = {&FightAttribute::HP,
                                    &FightAttribute::Attack,
                                    &FightAttribute::PhysicsDefense,
                                    &FightAttribute::MagicDefense,
                                    &FightAttribute::Speed,
                                    &FightAttribute::Dodge,
                                    &FightAttribute::IgnoreDefense,
                                    &FightAttribute::CritChance,
                                    &FightAttribute::CritDamage,
                                    &FightAttribute::AbnormalCondition,
                                    &FightAttribute::ColdDown,
                                    &FightAttribute::AntiMd,
                                    &FightAttribute::AntiCri,
                                    &FightAttribute::AntiIgoD,
                                    &FightAttribute::AntiCriDmg,
                                    &FightAttribute::HitRate,
                                    &FightAttribute::AntiPd};
    /// The four that grow with level and quality, and that a skin raises.
    static constexpr Stat kGrown[] = {&FightAttribute::HP, &FightAttribute::Attack,
                                      &FightAttribute::PhysicsDefense, &FightAttribute::MagicDefense};

    bool operator==(const FightAttribute&) const = default;
};

/// The weighted sum that players see as a hero's power.
int CombatPower(const FightAttribute& stats);
