#include "trials/Consequences.h"

#include <regex>

namespace {

const std::string kNone = "(none)";

/// One record's texts.
struct Case {
    std::string before, sound, newDay, after;
};

struct Rule {
    List<std::string> causes;  ///< when one of these is damaged, or any record,
    std::string records;       ///< those that match this may differ,
    bool (*holds)(const Case&);
};

List<std::string> FieldsOf(std::string text) {
    std::ranges::replace_if(text, [](char c) { return std::strchr(",;?:|", c); }, '_');
    return Split(text, '_');
}

bool SameBut(int field, List<std::string> one, List<std::string> other) {
    if (!one.HasIndex(field) || !other.HasIndex(field)) return false;
    one[field] = other[field];
    return one == other;
}

bool IsAtLeast(const std::string& number, const std::string& least) {
    int value = 0, limit = 0;
    return number == least || (ParseInt(number, value) && ParseInt(least, limit) && value >= limit);
}

bool IsANumber(const Case& c) { return IsAtLeast(c.after, "0"); }
bool IsCleared(const Case& c) { return c.after.empty() || c.after == "0" || c.after == kNone; }
bool IsAsOnANewDay(const Case& c) { return c.after == c.newDay; }
bool OnlyGained(const Case& c) { return std::ranges::equal(FieldsOf(c.after), FieldsOf(c.sound), IsAtLeast); }

bool OnlyEnergyDiffers(const Case& c) {
    constexpr int kEnergy = 2;
    return SameBut(kEnergy, FieldsOf(c.after), FieldsOf(c.sound)) &&
           IsAtLeast(FieldsOf(c.after)[kEnergy], FieldsOf(c.before)[kEnergy]);
}
bool OnlyTheNewMarkDiffers(const Case& c) {
    constexpr int kIsNew = 6;
    return SameBut(kIsNew, FieldsOf(c.after), FieldsOf(c.sound));
}
bool OnlyTheCardsDiffer(const Case& c) {
    constexpr int kCards = 6;
    return SameBut(kCards, Split(c.after, ';'), Split(c.sound, ';'));
}

bool OnlyTheLastDigitDiffers(const Case& c) {
    constexpr float kLastDigit = 0.001f;
    return std::ranges::equal(FieldsOf(c.after), FieldsOf(c.sound), [](auto& one, auto& other) {
        float value = 0, same = 0;
        return one == other || (one.find('.') != std::string::npos && ParseFloat(one, value) &&
                                ParseFloat(other, same) && std::abs(value - same) < kLastDigit);
    });
}

bool IsWithin(const std::string& part, const std::string& whole) {
    const List<std::string> entries = Split(whole, ';');
    return std::ranges::all_of(Split(part, ';'),
                               [&](auto& one) { return one.empty() || entries.Contains(one); });
}
/// None of the deeds that the player had is gone. The visit announces them: the mark before their counts.
bool NoneIsGone(const Case& c) {
    static const std::regex announced("_(True|False)_0_0");
    return IsWithin(std::regex_replace(c.before, announced, ""), std::regex_replace(c.after, announced, ""));
}
bool OnlyNewEntriesLack(const Case& c) { return IsWithin(c.after, c.sound) && NoneIsGone(c); }
bool OnlyReachedOnesCame(const Case& c) {
    static const std::regex reached("(^|;)\\d+_True_False_False_True_0_0");
    return IsWithin(std::regex_replace(c.after, reached, ""), c.sound) && NoneIsGone(c);
}

bool OnlyThePowerDiffers(const Case& c) {
    static const std::regex ofTeamAndHero(R"("5":[^,]*,"6":\{[^}]*\})");
    return std::regex_replace(c.after, ofTeamAndHero, "") == std::regex_replace(c.sound, ofTeamAndHero, "");
}

List<std::string> HeroesAnd(List<std::string> others) {
    for (int hero = 5001; hero <= 5008; hero++) others.push_back(NumberText(hero));
    return others;
}

// clang-format off
const List<Rule> kRules{
    // With another date than today's a new day begins: it is counted, its counts are reset and its offers drawn.
    {{"30/TodayDate"}, "16|33|34|36|40|30/video|31/(Open_Debris_Start_Time|adsp|exchange|funiontasks0|gau|getcon|"
                       "getureward0|pvpcn|refrgift|skinad|tcd|yorren|TotalGameDay)|TodayTotalGameTime", IsAsOnANewDay},
    // The team fights have a date of their own, for the wounds of the day.
    {{"30/mpday"}, "30/mrct|30/mrhp|31/mprl", IsCleared},
    // Energy comes back by the clock, up to a limit that the profile's VIP level raises.
    {{"1", "30/EnergysTime", "31/enRT"}, "30/curr", OnlyEnergyDiffers},
    {{"1", "30/EnergysTime", "30/curr"}, "31/enRT", IsANumber},
    // Each hero's record repeats the cards of the shared slots.
    {{"21"}, "50\\d\\d", OnlyTheCardsDiffer},
    // The visit looks at the team's leader, who is then no longer new.
    {{"30/playList"}, "50\\d\\d", OnlyTheNewMarkDiffers},
    // The power that was last shown, and that of the ranks, is reckoned from the team.
    {HeroesAnd({"21", "30/playList"}), "lastP", IsANumber},
    {HeroesAnd({"21", "30/playList"}), "file phone/ranks.json", OnlyThePowerDiffers},
    // Achievements that the visit would have found reached are not.
    {HeroesAnd({"1", "16"}), "28", OnlyNewEntriesLack},
    // Wild counts are enough for more of them.
    {{"16"}, "28", OnlyReachedOnesCame},
    // The lessons for a first visit to Dravik and to the hometown come again, and what they give.
    {{"31/pjt", "39"}, "26", OnlyGained},
    {{"39"}, "30/curr", OnlyGained},
    // A hometown without its times may find the supply boxes full, and notes when the last one was.
    {{"39"}, "30/homeLastBox", IsANumber},
    // The clock fills the pool of fuel step by step, and a notice that has to be closed moves the steps.
    {{}, "39", OnlyTheLastDigitDiffers},
    // A wild end of a month card that was never bought has its days counted.
    {{"5"}, "31/mcb[01]", IsANumber},
    // It is the service that knows who is in which guild.
    {{"service/guilds"}, "unionID|unionname", IsCleared},
};
// clang-format on

/// A notice that has to be closed makes all that follows a second later.
std::string TextOf(const Texts& texts, const std::string& record) {
    static const std::regex duringTheVisit("2024/05/06 14:\\d\\d:\\d\\d");
    const auto found = texts.find(record);
    return found == texts.end() ? kNone
                                : std::regex_replace(found->second, duringTheVisit, "(during the visit)");
}

bool IsExplained(const std::string& target, const std::string& record, const Case& texts) {
    return std::ranges::any_of(kRules, [&](const Rule& rule) {
        const auto isHit = [&](auto& cause) { return SavedRecords::Covers(target, cause); };
        return (rule.causes.empty() || std::ranges::any_of(rule.causes, isHit)) &&
               std::regex_match(record, std::regex(rule.records)) && rule.holds(texts);
    });
}

/// From shortly before the place where they part.
std::string Difference(const std::string& one, const std::string& other) {
    constexpr size_t kBefore = 20, kShown = 100;
    const size_t same = std::ranges::mismatch(one, other).in1 - one.begin(),
                 from = same - std::min(same, kBefore);
    return one.substr(from, kShown) + " -> " + other.substr(from, kShown);
}

}  // namespace

std::string Unexplained(const std::string& target, const Controls& controls, const Texts& after) {
    Texts all = after;
    all.insert(controls.sound.begin(), controls.sound.end());
    std::string lines;
    for (auto& [record, text] : all) {
        if (SavedRecords::Covers(target, record)) continue;
        const Case texts{TextOf(controls.before, record), TextOf(controls.sound, record),
                         TextOf(controls.newDay, record), TextOf(after, record)};
        if (texts.after != texts.sound && texts.after != texts.before && !IsExplained(target, record, texts))
            lines += record + ": " + Difference(texts.sound, texts.after) + "\n";
    }
    return lines;
}
