/*
 * Sets two stats and the hero's power for a worn piece beside those for a chosen one. NumbersWith
 * yields three numbers per piece, and Show prints the chosen ones with their difference from the
 * worn.
 */
#include "equipment/ui/GearCompare.h"

#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/GearViews.h"
#include "heroes/rows/HeroData.h"

FIELDS(GearCompare, Component) {
    FIELD(Captions);
    FIELD(Worn);
    FIELD(Chosen);
    FIELD(ChosenRow);
}

using Numbers = Array<int, 3>;

static Numbers NumbersWith(const Shared<HeroData>& hero, const GearCompare::Piece& piece) {
    // An empty slot adds no stats, so power is the hero's as he stands.
    if (!piece) return {{0, 0, hero->CalculatePower()}};
    const auto stats = EquipmentDataManager::Instance()->getAttrbuteOfPart(piece, piece->Level, 0);
    return {{RoundToInt(stats[0]), RoundToInt(stats[1]), EquipmentDataManager::PowerWith(hero, piece)}};
}

static std::string WithChange(int number, int change) {
    if (change == 0) return NumberText(number);
    // 120 against 100 reads 120 and a green +20; 80 reads 80 and a red −20.
    return NumberText(number) + (change > 0 ? "  <color=#73FF73>+" : "  <color=#FF7A7A>−") +
           NumberText(std::abs(change)) + "</color>";
}

void GearCompare::Show(const Shared<HeroData>& hero, int slot, const Piece& worn, const Piece& chosen) {
    const Numbers now = NumbersWith(hero, worn);
    // The zeros are never seen, as ChosenRow is hidden below.
    const Numbers then = chosen ? NumbersWith(hero, chosen) : Numbers{};
    for (int i = 0; i < Captions.Count(); i++) {
        Captions[i]->SetText(i < 2 ? GearViews::StatLabel(slot, i) + "↑" : "Power");
        Worn[i]->SetText(NumberText(now[i]));
        Chosen[i]->SetText(WithChange(then[i], then[i] - now[i]));
    }
    ChosenRow->SetOn(chosen != nullptr);
}
