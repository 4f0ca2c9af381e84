#pragma once
#include "shell/base/Prelude.h"

class RoleBase;

/// What a buff does besides changing numbers (the table's Status). Others than these do nothing more.
namespace BuffStatus {
enum : int {
    Dizzy = 1,
    Paralysis = 2,
    Silence = 3,
    Freeze = 6,
    Fear = 7,
    Reflect = 8,       ///< HitRules.h throws hits back
    Cleanse = 13,      ///< ends all harmful buffs, as long as it lives
    RandomBoost = 14,  ///< HitRules.h strengthens hits
    Dispel = 15,       ///< ends all others once
    TimeStop = 16,
};

/// `ownId`: of the buff that brings it.
void Begin(int status, RoleBase& role, int ownId);
void End(int status, RoleBase& role);
void EndHarmful(RoleBase& role);
/// Whether skills can be used, as the HUD shows it. ui/BuffLooks.cpp
void ShowSilence(RoleBase& role, bool silent);
}  // namespace BuffStatus
