/*
 * Prices a fusion and turns three gems into a new one. Fuse keeps a fixed order: check the slots,
 * draw the result, take the gold, swap the gems in PowerGemDataManager's store. A failure in the
 * check or the draw therefore costs neither gems nor gold. The first gem's table row gives the
 * weights, the targets and the value ranges; the drawn target's row gives the new gem's kind and
 * main attribute.
 */
#include "gear/gems/GemFusion.h"

#include <cmath>

#include "equipment/GearRules.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/rows/PowerGemData.h"
#include "items/ItemsManager.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Say.h"
#include "shell/base/Weights.h"

using GemFusion::Gem;

namespace {

constexpr int kTopLevel = 9, kTopRarity = 4;

/// 0 when the weights and the targets don't fit together.
int getNewCreatedPowerGemID(const PowerGemData& kind) {
    // A column with "0." in it is drawn in tenths, so that a weight such as 0.5 can be hit;
    // otherwise the draw is a whole number from 0 to 99.
    bool inTenths = kind.ComposeProb.find("0.") != std::string::npos;
    float draw =
        inTenths ? PowerGemDataManager::Roll(0, 99.9f) : static_cast<float>(Random::RangeInclusive(0, 99));
    MDebug::Log(draw, kind.ComposeProb);
    List<int> targets = MyExtendScript::ToIntArray(kind.ComposeTarget, ',');
    // With weights "70,30" and a draw of 85 the running sums are 70 and 100, so the place is 1 and
    // the second target is taken. A place of -1, or one past the targets, gives 0.
    int place = GemFusion::getComposProbIndex(MyExtendScript::ToFloatArray(kind.ComposeProb, ','), draw);
    return targets.HasIndex(place) ? targets[place] : 0;
}

/// One entry of a list column, at random.
int ReadPowerGemXMLStringValue(const std::string& column) {
    List<int> entries = MyExtendScript::ToIntArray(column, ',');
    if (!entries.empty()) return entries[Random::Range(0, entries.Count())];
    MDebug::Log("读取xml失败");
    return 0;
}

}  // namespace

int GemFusion::getFusionPrice(int Level, int Rarity) {
    // Level 3, rarity 2: 3 to the power 1.018 is about 3.06 and becomes 3, so the price is 3000 +
    // 50 * 3 * 2 * 3 = 3900. At rarity 1 the power is 1 and the first term 0, which leaves 50 *
    // Level.
    int steepness = ToInt(std::pow(static_cast<float>(Level), static_cast<float>(Rarity - 1) * 1.018f));
    return 3000 * (Rarity - 1) * (Rarity - 1) + 50 * Level * Rarity * steepness;
}

List<Gem> GemFusion::GetTheSameLevelAndRarityList(const List<Gem>& list) {
    // Level counts before rarity: three gems of level 1, rarity 4 are found before three of level
    // 2, rarity 1. The list must hold no null.
    for (int level = 1; level <= kTopLevel; level++)
        for (int rarity = 1; rarity <= kTopRarity; rarity++) {
            List<Gem> alike =
                Where(list, [&](const Gem& gem) { return gem->Level == level && gem->Rarity == rarity; });
            if (alike.Count() >= kGems) return alike;
        }
    MDebug::Log("没有找到合适的");
    return {};
}

int GemFusion::getComposProbIndex(const List<float>& weights, float randomNum) {
    const int place = Weights::IndexAt(weights, randomNum);
    if (place == Weights::kNone) MDebug::Log("未找到");
    return place;
}

Gem GemFusion::DrawFusedGem(const Gem& first) {
    Shared<PowerGemData> source = PowerGemDataManager::Instance()->FindPowerGem(first->ID);
    Shared<PowerGemData> target =
        source ? PowerGemDataManager::Instance()->FindPowerGem(getNewCreatedPowerGemID(*source)) : nullptr;
    if (!target) return nullptr;
    Gem gem = PowerGemDataManager::Instance()->CreatePowerGem(target->ID);
    // The range is that of the consumed kind.
    gem->Attribute.push_back(
        {target->Attribute, PowerGemDataManager::Instance()->getRandomMainAttribute(source->AttributeProb)});
    // Rarity 3 gets two further attributes, in passes 2 and 3. Each id is drawn anew from the same
    // column, so one can come twice; an id without a row discards the whole gem.
    for (int rarity = 2; rarity <= gem->Rarity; rarity++)
        if (!PowerGemDataManager::Instance()->AddExtraAttribute(gem,
                                                                ReadPowerGemXMLStringValue(source->AddId)))
            return nullptr;
    return gem;
}

void GemFusion::Exchange(const List<Gem>& consumed, const Gem& fused) {
    for (const Gem& gem : consumed) PowerGemDataManager::Instance()->RemovePowerGems(gem);
    PowerGemDataManager::Instance()->AddPowerGemToPackage(fused);
}

static bool CheckSlots(const List<Gem>& slots) {
    auto differ = [&](int SkinPowerGemData::* field) {
        return std::ranges::any_of(slots,
                                   [&](const Gem& gem) { return (*gem).*field != (*slots[0]).*field; });
    };
    // Has to be the first test, since `differ` reads through the slots.
    if (slots.Contains(nullptr))
        Tell("Insufficient synthetic materials! Please continue to choose");
    else if (differ(&SkinPowerGemData::Level))
        Tell("Can only synthesize the same level of crystal, please re-select");
    else if (differ(&SkinPowerGemData::Rarity))
        Tell("Can only synthesize the same quality crystal, please re-select");
    else
        return true;
    return false;
}

Gem GemFusion::Fuse(const List<Gem>& slots) {
    if (!CheckSlots(slots)) return nullptr;
    // Drawn first: a kind that the table can't fuse costs nothing.
    Gem fused = DrawFusedGem(slots[0]);
    if (!fused) {
        MDebug::LogError("there is no fusion for the gem", slots[0]->ID);
        return nullptr;
    }
    // When the gold is short this returns before Exchange: the drawn gem is dropped and the three
    // stay in the store.
    if (!ItemsManager::UseItem(AllItems::Gold, getFusionPrice(slots[0]->Level, slots[0]->Rarity)))
        return nullptr;
    Exchange(slots, fused);
    return fused;
}
