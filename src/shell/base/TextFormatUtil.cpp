/*
 * Builds the display strings for costs, times and shares; whatever is coloured goes through the
 * one tagging method.
 */
#include "shell/base/TextFormatUtil.h"

std::string TextFormatUtil::SetTextWithColor(const std::string& txt, Color c) {
    // Clamped so that a component above 1 still fits two digits: 1.2 gives 306, written as FF.
    auto part = [](float v) { return std::clamp(RoundToInt(v * 255), 0, 255); };
    char hex[8];
    std::snprintf(hex, sizeof hex, "%02X%02X%02X", part(c.r), part(c.g), part(c.b));
    return std::string("<color=#") + hex + ">" + txt + "</color>";
}

std::string TextFormatUtil::SetTextsWithColor(const List<std::string>& txts, Color c, int place) {
    List<std::string> parts = txts;
    // Throws when `place` is outside the list.
    std::string& chosen = parts.at(static_cast<size_t>(place));
    chosen = SetTextWithColor(chosen, c);
    return SetTexts(parts);
}

std::string TextFormatUtil::SetTimeText(int seconds) {
    char text[32];
    std::snprintf(text, sizeof text, "%d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
    return text;
}

std::string TextFormatUtil::SetLikeGoldText(int haveGold, int needGold) {
    std::string have = std::to_string(haveGold);
    if (haveGold < needGold) have = SetTextWithColor(have, Color::Red);
    return have + "/" + std::to_string(needGold);
}

std::string TextFormatUtil::SetPercentText(float num) {
    std::string text = FixedText(num * 100, 0);
    // Works from the right: "1234567" gets commas at 4, then at 1. A minus sign raises the bound,
    // so "-123" doesn't become "-,123".
    for (size_t i = text.size(); i > 3 + (text[0] == '-');) text.insert(i -= 3, ",");
    return text + "%";
}
