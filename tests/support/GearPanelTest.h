// A player in the hub whose bags of gear a test fills.
#pragma once
#include "engine/ui/Controls.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "save/PlayerDataManager.h"
#include "support/HeroPanelTest.h"

// Adds the four gear stores to a player in the hub. The accessors fetch the store on each call and
// keep no reference, so they still work after ReloadStores has removed the old ones. The Give
// helpers put new items into the bags through the stores' own methods.
class GearPanelTest : public HeroPanelTest {
protected:
    void SetUp() override {
        HeroPanelTest::SetUp();
        // Set after the base SetUp, which brings the game to the hub with its player.
        PlayerDataManager::Instance()->Player.Level = 30;
    }

    static Ref<EquipmentDataManager> Pieces() { return EquipmentDataManager::Instance(); }
    static Ref<ZecterDataManager> Zecters() { return ZecterDataManager::Instance(); }
    static Ref<RuneDataManager> Runes() { return RuneDataManager::Instance(); }
    static Ref<PowerGemDataManager> Gems() { return PowerGemDataManager::Instance(); }

    static void GivePieces(int id, int count = 1, int level = 1) {
        while (count-- > 0) Pieces()->AddToPackage(Pieces()->CreateEquipment(id, level, false, 0), true);
    }
    static void GiveZecters(int quality, int count = 1) {
        // The loop has already lowered count here: three Zecters get the ids 6503, 6502 and 6501.
        // The ids stay within 6501 to 6509 and repeat after nine.
        while (count-- > 0)
            Zecters()->Add(Zecters()->CreateZecterSpecified(6501 + count % 9, quality, false), true);
    }
    static void GiveRunes(int id, int count = 1) {
        while (count-- > 0) Runes()->AddToPackage(Runes()->CreateRune(id, 1));
    }
    static void GiveGems(int id, int count = 1) {
        while (count-- > 0) Gems()->AddPowerGemToPackage(Gems()->CreateNewPowerGem(id));
    }

    static bool Seen(const std::string& path) {
        Ref<Object> object = ScreenDriver::Find(path);
        return object && object->IsOn();
    }
    /// The stores read their bags anew from what is saved.
    void ReloadStores() {
        Pieces()->Remove();
        // The qualified name calls the Remove of Component, whatever the store itself declares
        // under that name.
        Zecters()->Component::Remove();
        Runes()->Remove();
        Gems()->Remove();
        Frames(2);
    }
    /// Like ExpectKept, for stats that were summed step by step: those differ in their last digits.
    void ExpectStatsKept() {
        FightAttribute before = Stats();
        // Holding the old role keeps its address taken, so the later comparison proves that a new
        // object was made.
        Role old = Hero();
        SaveDataManager::gameArchiveDic.clear();
        MPlayerPrefs::ResetData();
        Roster()->Remove();
        Roster();
        ReloadStores();
        ASSERT_NE(Hero(), old);
        for (auto stat : FightAttribute::kAll) EXPECT_NEAR(Stats().*stat, before.*stat, 0.01f);
    }
};
