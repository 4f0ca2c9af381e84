/*
 * Holds one table of what panels wait for and gives new panels their numbers. The older panels are
 * listed in the table itself; NewPanel adds the others while the program starts, deriving each
 * number from the name. PanelNeeds::Of reads the same table.
 */
#include "shell/PanelNeeds.h"

#include <cstdio>
#include <cstdlib>
#include <map>

#include "engine/core/Fields.h"

// The table is built at the first call. NewPanel runs while global variables are being set up, in
// no fixed order between source files, and so still finds it ready.
static std::map<PanelName, PanelNeeds>& AllNeeds() {
    using enum PanelName;
    using enum NewFunction;
    static std::map<PanelName, PanelNeeds> needs = {
        // new panels join them
        {WPrisonPanel, {.from = Prison, .online = true}},
        {ScienceTechnologyPanel, {.from = TechBureau}},
        {WPlasmaTowerPanel, {.from = SparkTower, .online = true}},
        {WPolicePanel, {.from = GuardDuty, .online = true}},
        {BossSelectPanel, {.from = GuardDuty, .online = true}},
        {AirportPanel, {.from = Airport, .online = true}},
        {PvpSelectPanel, {.from = PVP}},
        {PVPMainPanel, {.from = PVP, .online = true}},
        {BackpackPanel, {.online = true}},
        {WShopPanel, {.online = true}},
        {AchievementPanel, {.online = true}},
        {HerosJourney_Window, {.online = true}},
        {NewOnLineAward_Window, {.online = true}},
        {SignInSevenDay_Window, {.online = true}},
        {MailShow_Window, {.online = true}},
        {ZiRelMainPanel, {.online = true}},
        {MultiPvp, {.online = true}},
        {WMonthCard_Window, {.online = true}},
        {SignInAward_Window, {.online = true}},
        {DayCharging_Window, {.online = true}},
        {GiftCenter_Window, {.online = true}},
        {WelfareCenter_Window, {.online = true}},
        {DailyTask_Window, {.online = true}},
        {UniverseChaseOrdersPanel, {.online = true}},
        {HalveroLevelChoosePanel, {.online = true}},
        {WorldBossReadyPanel, {.online = true}},
    };
    return needs;
}

// A panel without an entry gets the defaults: open from the start and usable offline.
PanelNeeds PanelNeeds::Of(PanelName name) {
    const auto found = AllNeeds().find(name);
    return found == AllNeeds().end() ? PanelNeeds() : found->second;
}

PanelName NewPanel(const char* name, PanelNeeds needs) {
    // The numbers run from 1,000,000 to 1,000,999,999, which still fits a signed 32-bit integer.
    constexpr uint32_t kFirst = 1000000, kRange = 1000000000;
    uint32_t hash = 2166136261;  // FNV-1a: the same on every machine
    // Without the cast, a byte above 127 would be negative where char is signed, and the number
    // would differ between machines.
    for (const char* c = name; *c; c++) hash = (hash ^ static_cast<unsigned char>(*c)) * 16777619;
    const int64_t number = kFirst + hash % kRange;
    engine::EnumNames& names = engine::EnumNames::Of(typeid(PanelName));
    // Two names with one number would share their needs and be taken for the same panel, so the
    // program stops here.
    if (names.Has(number) && names.Text(number) != name) {
        std::fprintf(stderr, "the panels %s and %s need other names\n", name, names.Text(number).c_str());
        std::abort();
    }
    const auto panel = static_cast<PanelName>(number);
    // The same name again gets the same panel, and the needs from its first registration stand.
    if (names.Has(number)) return panel;  // each source file that includes the header comes here
    names.Add(name, number);
    AllNeeds()[panel] = needs;
    return panel;
}
