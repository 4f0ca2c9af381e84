// Saving a hero while a battle runs.
#include <chrono>

#include "bench/Compare.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "save/SaveDatas.h"

namespace {

constexpr double kFrame = 1.0 / 60;

/// A hero that wears all it can, in a roster of its own with its saves in a folder of theirs.
std::shared_ptr<HeroData> Hero() {
    Preferences::Open(Files::DataFolder() + "/saves.xml");
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    World::Frames(1);
    auto hero = roster->FindRoleInRolelist(5006);
    hero->isOwn = true;
    hero->currentPower = 1000;
    hero->Cards = {5, CardDataManager::Instance()->CreateCard(3001, 6, false)};
    for (int part = 0; part < 4; part++) {
        auto& equ = hero->Equipments[static_cast<size_t>(part)];
        equ = EquipmentDataManager::Instance()->CreateEquipment(6001 + part * 17, 30, false, 1);
        equ->changeAttributeID = {1, 2, 3, 4, 5, 6};
    }
    for (auto& rune : hero->Rune) rune = RuneDataManager::Instance()->CreateRune(1004, 9);
    hero->Zecter = ZecterDataManager::Instance()->CreateZecterSpecified(6501, 5, false);
    for (auto& skill : hero->OwnSkills)
        if (!skill) skill = hero->OwnSkills[0];
    return hero;
}

/// The median of a thousand saves, each with a change, while the file is being written behind them.
Compare saveRole("saving a hero during a battle", "a frame", AtMost(1.0 / 300), [] {
    auto hero = Hero();
    auto save = SaveDatas::Instance();
    std::vector<double> times(1000);
    for (size_t i = 0; i < times.size(); i++) {
        hero->RoleExp++;
        auto start = std::chrono::steady_clock::now();
        save->SaveRole(hero, true, true);
        times[i] = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        if (i % 20 == 0) Preferences::FlushSoon();
    }
    World::Clear();
    std::sort(times.begin(), times.end());
    return times[times.size() / 2] / kFrame;
});

}  // namespace
