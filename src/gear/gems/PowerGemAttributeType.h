#pragma once

/// The kinds by which gems can be ordered. The table of gem attributes holds these very names.
enum class PowerGemAttributeType {
    全部 = 0,
    攻击力,
    生命值,
    闪避,
    魔法防御,
    物理防御,
    暴击率,
    暴击伤害,
    All = 全部,
    Dodge = 闪避
};
