// Heroes against the world boss.
#pragma once
#include "shell/base/Prelude.h"

struct SkillData;

class WorldSelectHeroPanel {
public:
    /// Daily reset: heroes used today.
    static void ClearData();
    static List<Shared<SkillData>> GetHelpSkillData();
    /// The heroes that fought are used up for today.
    static void OnSuccess();
};
