/*
 * Checks that goods taken from a player stay gone in a newly started game. The test fills eight
 * kinds of goods, takes some of each away through that kind's own manager, and writes the
 * remaining counts into one text. A second process then loads the same data and compares its own
 * counts with that text.
 */
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "items/ItemsRun.h"
#include "shell/UIGameManager.h"
#include "support/Processes.h"

namespace {

class Bags : public ItemsRun {
protected:
    static constexpr int kFragment = 2004, kChip = 19;

    /// What each bag holds.
    static std::string Contents() {
        // The counts are joined into one string because they have to travel to another process as
        // a single named value.
        std::string text;
        auto add = [&](const char* bag, int count) {
            text += std::string(bag) + " " + NumberText(count) + "; ";
        };
        add("gold", Held(AllItems::Gold));
        add("chips", Held(kChip));
        add("fragments", Held(kFragment));
        add("equipment", EquipmentDataManager::Instance()->EquipmentList.Count());
        add("zecters", ZecterDataManager::Instance()->ZecterList.Count());
        add("cards", CardDataManager::Instance()->CardList.Count());
        add("runes", RuneDataManager::Instance()->RuneList.Count());
        add("gems", PowerGemDataManager::Instance()->SkinPowerGemList.Count());
        return text;
    }
};

}  // namespace

TEST_F(Bags, WhatIsGoneStaysGoneAfterARestart) {
    Hold(AllItems::Gold, 100);
    Hold(kChip, 100);
    Hold(kFragment, 100);
    // Two of each are added and one is removed later, so a bag that failed to load can't pass for
    // one that was rightly emptied.
    for (int piece = 0; piece < 2; piece++) {
        for (int id : {6001, 6501, 3001, 1001})
            UIGameManager::AddAllData(id, 1, OUTPUTTYPE::NotSent, 1, true);
        auto gems = PowerGemDataManager::Instance();
        gems->AddPowerGemToPackage(gems->CreateNewPowerGem(gems->GetSameLevelID(1).front()));
    }
    const std::string full = Contents();

    for (AnyItem item : {AnyItem(AllItems::Gold), AnyItem(kChip), AnyItem(kFragment)})
        EXPECT_TRUE(ItemsManager::UseItem(item, 60));
    auto equipment = EquipmentDataManager::Instance();
    equipment->RemoveFromPackage(equipment->EquipmentList.front());
    auto zecters = ZecterDataManager::Instance();
    zecters->Remove(zecters->ZecterList.front());
    auto cards = CardDataManager::Instance();
    cards->RemoveFromPackage(cards->CardList.front(), true);
    auto runes = RuneDataManager::Instance();
    // RefreshSellList picks the rune and SellRune then sells what is picked, so the order matters.
    runes->RefreshSellList(runes->RuneList.front());
    runes->SellRune();
    auto gems = PowerGemDataManager::Instance();
    gems->Sell({gems->SkinPowerGemList.front()});

    const std::string left = Contents();
    // Without this, removals that did nothing would leave both texts equal and the restart would
    // prove nothing.
    EXPECT_NE(left, full);
    // The DISABLED_ prefix keeps googletest from running the second half by itself, where there
    // would be no LEFT to compare with.
    EXPECT_TRUE(RunPart("Bags.DISABLED_Later", data, {{"LEFT", left}}));
}
TEST_F(Bags, DISABLED_Later) { EXPECT_EQ(Contents(), PartText("LEFT")); }
