// Saving a hero while a battle runs.
#include <chrono>

#include "bench/Compare.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/CardDataManager.h"
#include "gear/RuneDataManager.h"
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

/// The mean of a thousand saves, each with a change, while the file is being written behind them.
Compare saveRole("saving a hero during a battle", "a frame", AtMost(1.0 / 300), [] {
    auto hero = Hero();
    auto save = SaveDatas::Instance();
    save->SaveRole(hero, true, true);
    double spent = 0, longest = 0;
    constexpr int kSaves = 1000;
    for (int i = 0; i < kSaves; i++) {
        hero->RoleExp++;
        auto start = std::chrono::steady_clock::now();
        save->SaveRole(hero, true, true);
        double time = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        spent += time;
        longest = std::max(longest, time);
        if (i % 20 == 0) Preferences::FlushSoon();
    }
    std::printf("  longest save: %.3f ms\n", longest * 1000);
    World::Clear();
    return spent / kSaves / kFrame;
});

}  // namespace
