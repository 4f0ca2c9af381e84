// Small records around the battle actors.
#pragma once
#include "engine/content/TemplateRef.h"
#include "shell/base/Prelude.h"

enum class EnumRoleType { Enemy = 0, Player = 1, Boss = 2, Box = 3, TreeMonster = 4, Nonliving = 5 };

/// One step of a boss's script.
struct AiData {
    int argNum = 0;  ///< health in percent at which the step begins
    List<int> skills;
    List<int> skillcd;
    bool isReturnCenter = false;
    bool isChangeModel = false;
    float SlientTime = 0;
    int BuffID = 0;
    int BuffTarget = 0;
    int BuffLife = 0;
    bool isEnd = true;
};

/// At this normalised time of a move the actor turns to its target.
struct RotationPoint {
    float animaPoint = 0;
};

struct Dead {
    TemplateRef deadEffect;
};

struct Hurt {};

/// A marker without behaviour.
class HideBodySki : public Component {};

struct BuffCdRecord {
    int buffID = 0;
    float curBuffCD = 0;  ///< seconds until the id may be put on again
};

/// What an animator played when its actor's frame began.
struct AnimaInfo {
    std::string name;
    float normalizedTime = 0;  ///< 1 after one play, and on from there

    bool IsName(std::string_view state) const { return name == state; }
    /// "Attack", 2 asks for "Attack2".
    bool IsName(std::string_view stem, int index) const {
        return name.starts_with(stem) && std::string_view(name).substr(stem.size()) == std::to_string(index);
    }
    /// The state has played to its end.
    bool HasPlayed(std::string_view state) const { return IsName(state) && normalizedTime > 1; }
};
