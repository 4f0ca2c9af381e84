// How counts, costs, times and shares are written for the player.
#pragma once
#include "shell/base/Prelude.h"

class TextFormatUtil {
public:
    std::string preText, endText;
    TextFormatUtil() = default;
    explicit TextFormatUtil(std::string pre, std::string end = "")
        : preText(std::move(pre)), endText(std::move(end)) {}

    std::string TextSalshFormat(const std::string& txt) const { return preText + "/" + txt + endText; }
    std::string TextSalshFormat(int txt) const { return TextSalshFormat(NumberText(txt)); }
    std::string TextSalshFormat(float txt) const { return TextSalshFormat(NumberText(txt)); }
    std::string TextColonFormat(const std::string& txt) const { return preText + ":" + txt + endText; }
    std::string TextColonFormat(int txt) const { return TextColonFormat(NumberText(txt)); }
    std::string TextColonFormat(float txt) const { return TextColonFormat(NumberText(txt)); }

    static std::string SetTextWithColor(const std::string& txt, Color c);
    /// All texts in one, the one at `place` coloured.
    static std::string SetTextsWithColor(const List<std::string>& txts, Color c, int place);
    static std::string SetTexts(const List<std::string>& txts) { return Join(txts, ""); }
    /// "1:02:05"; hours run on past 24.
    static std::string SetTimeText(int seconds);
    /// "5/10", red while there is too little.
    static std::string SetLikeGoldText(int haveGold, int needGold);
    /// 0.125 -> "13%".
    static std::string SetPercentText(float num);
};
