/*
 * Sends a random sample of reports on the player's holdings and team. SendDatas draws the chance,
 * and GetJsonString builds one JSON text from two parts: the totals of currencies and fragments,
 * and one attribute record for each team place. Places without a hero are reported too, so the
 * list has a fixed length.
 */
#include "sdk/SendData.h"

#include <random>

#include "data/DataManager.h"
#include "data/base/JsonValue.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/FightAttribute.h"
#include "heroes/rows/HeroData.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"

constexpr int kRareHeroes[] = {5018, 5014, 5006, 5026}, kZirel = 5025;

void SendData::SendDatas(int prob) {
    // Chance of its own: whether a report is sent must not shift the draws of the game.
    static std::minstd_rand chance(static_cast<uint32_t>(Time::UtcDate().ticks));
    // The draw has 101 outcomes, 0 to 100. A prob of 0 never sends, 30 sends in 30 of 101 cases,
    // and 100 still skips the draw of 100.
    if (std::uniform_int_distribution(0, 100)(chance) >= prob || !LTolvane::Instance()) return;
    // Building the report reads many managers. A standard exception from any of them ends as a log
    // line and does not reach the caller.
    try {
        LTolvane::Instance()->GetGameParam(GetJsonString());
    } catch (const std::exception& error) {
        Log::Info(std::string("no report was sent: ") + error.what());
    }
}

static JsonValue AttributesOf(const Shared<HeroData>& hero) {
    using A = FightAttribute;
    // Pairs each name in the report with the member it is read from. The loop below writes exactly
    // these, so a further stat needs just a new pair.
    static constexpr std::pair<const char*, A::Stat> kReported[] = {{"HP", &A::HP},
                                                                    {"Attack", &A::Attack},
                                                                    {"PhysicsDefense", &A::PhysicsDefense},
                                                                    {"MagicDefense", &A::MagicDefense},
                                                                    {"Dodge", &A::Dodge},
                                                                    {"IgnoreDefense", &A::IgnoreDefense},
                                                                    {"CritChance", &A::CritChance},
                                                                    {"CritDamage", &A::CritDamage},
                                                                    {"ColdDown", &A::ColdDown},
                                                                    {"AntiPd", &A::AntiPd},
                                                                    {"AntiMd", &A::AntiMd},
                                                                    {"AntiIgoD", &A::AntiIgoD},
                                                                    {"AntiCriDmg", &A::AntiCriDmg},
                                                                    {"AntiCri", &A::AntiCri},
                                                                    {"HitRate", &A::HitRate}};
    // Attributes are computed for a real hero only; an empty place keeps a default record that is
    // not read.
    const A stats = hero ? DataManager::Instance()->getFightAttribute(hero, false, true) : A{};
    // A hero's figures are sent as text and those of an empty place as the number 0: level 35
    // gives "35", no hero gives 0.
    JsonValue json = JsonValue::Object().Set("Level", hero ? JsonValue(NumberText(hero->Level)) : 0);
    for (auto [name, stat] : kReported) json.Set(name, hero ? JsonValue(NumberText(stats.*stat)) : 0);
    return json;
}

std::string SendData::GetJsonString() {
    using I = ItemsManager;
    Shared<HeroData> zirel = RoleDataManager::Instance()->FindRoleInRolelist(kZirel);
    JsonValue dataDic = JsonValue::Object();
    dataDic.Set("uid", LTolvane::Instance()->UID());
    // The amount counted as spent is added to the amount held, so spending does not lower the
    // figure: 300 spent and 200 held give 500.
    dataDic.Set("coin", I::consumeCoin + I::GetItems(AllItems::Gold));
    dataDic.Set("diamond", I::consumeDia + I::GetItems(AllItems::Diamond));
    dataDic.Set("debris", GetTotalDebris());
    dataDic.Set("plasma", I::consumePlasma + ItemDataManager::Instance()->getItemAmount(AllItems::Plasma));
    dataDic.Set("ziRelQuality", NumberText(zirel ? zirel->Quality : 0));
    dataDic.Set("honorCurrency", I::consumeHonorCurrency + I::GetItems(AllItems::HonorCurrency));

    auto team = UIGameManager::Instance()->ToPlayRole;
    // This resizes a copy, so the real team keeps its length. Missing places become null and are
    // reported as zeros.
    team.resize(UIGameManager::kTeamSize);
    JsonValue attributeDic = JsonValue::List();
    // A hero object with a RoleID of 0 or less counts as an empty place.
    for (auto& hero : team) attributeDic.Add(AttributesOf(hero && hero->RoleID > 0 ? hero : nullptr));
    return JsonValue::Object().Set("data", dataDic).Set("attribute", attributeDic).ToString();
}

int SendData::GetTotalDebris() {
    int sum = 0;
    for (int id : kRareHeroes) sum += GetDebris(id);
    return sum;
}

int SendData::GetDebris(int roleId) {
    Shared<HeroData> hero = RoleDataManager::Instance()->FindRoleInRolelist(roleId);
    if (!hero) return 0;
    // Fragments put into an owned hero, where each quality step costs twice the one before.
    // Quality 3 gives 80 - 10 = 70, that is 10 + 20 + 40, and quality 0 gives 0. The clamp keeps
    // the shift from being negative or overflowing an int. For a hero not owned, just the
    // fragments in stock count.
    const int spent = hero->isOwn ? (10 << std::clamp(hero->Quality, 0, 16)) - 10 : 0;
    return spent + ItemDataManager::Instance()->getItemAmount(hero->DebrisID);
}
