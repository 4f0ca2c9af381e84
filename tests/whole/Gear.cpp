// The scripted player's care of equipment, zecters, crystals and cards.
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "equipment/ui/SpecialEquipPanelManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/cards/ui/CardListPanel.h"
#include "gear/runes/RuneDataManager.h"
#include "gear/runes/ui/BlessPanelManager.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "shell/NewFunction.h"
#include "whole/Growth.h"
#include "whole/Hands.h"

using namespace hands;

namespace growth {

namespace {

using P = PanelName;
using Piece = Shared<EquipmentData>;
using Card = Shared<CardData>;

/// Each step may take this part of the gold at most, so that nothing gets all of it.
constexpr int kShareOfGold = 8;

// With 800 gold to spare, a step may cost 100. CanSpare first sets aside the gold for a star that
// is ready, so the eighth is taken from what is left.
bool IsCheap(int gold) { return CanSpare(kShareOfGold * gold); }

// ---- Equipment

Ref<EquipmentDataManager> Pieces() { return EquipmentDataManager::Instance(); }

// The panel stays open from slot to slot of one hero, so the way over the hero's own panel is
// walked only for another hero or from elsewhere. The last press is needed either way, since
// another slot may be chosen.
void OpenSlot(const Hero& hero, int slot) {
    // In the order of hero->Equipments, because the slot is the index into both.
    static constexpr Array kSlots{"Weapon", "Armour", "Charm", "Cape"};
    if (!Shown(P::EquipmentPanel) || EquipmentPanelManager::role != hero) {
        OpenHero(hero);
        Use({"HerosPanel/Gear" + NumberText(slot)});
    }
    Press(std::string("EquipmentPanel/") + kSlots[slot] + "/Slot");
}

/// Quality goes before today's stats: this player makes it stronger at once.
void WearBest(const Hero& hero, int slot) {
    // Parts count from 1 and slots from 0. The first piece of the list is taken for the best, so
    // this leans on the order that the manager gives.
    const List<Piece> spare = Pieces()->ScreenEquipments(AttributeEnum::EquipmentPart, slot + 1);
    // Level decides only between equal qualities: (4, 1) beats (3, 20).
    const auto rank = [](const Piece& piece) { return std::pair(piece->Quality, piece->Level); };
    // A tie keeps the worn piece, which spares the swapping of equals. An empty slot takes
    // whatever there is.
    if (spare.empty() || (hero->Equipments[slot] && rank(hero->Equipments[slot]) >= rank(spare[0]))) return;
    OpenSlot(hero, slot);
    // Cell 0 stands for spare[0], so the slot has to be chosen before this press.
    PressCell(*EquipmentPanelManager::Instance()->EquipBackpack, 0);
    const Piece worn = hero->Equipments[slot];
    Use({"EquipmentPanel/BtnEquiped"});
    Gained("pieces put on", hero->Equipments[slot] != worn);
}

// The null test comes first because the others read the piece. The materials go by place: the i-th
// amount belongs to the i-th id.
bool CanStrengthen(const Piece& piece) {
    if (!piece || piece->Level >= piece->MaxLevel() || !IsCheap(Pieces()->getLevelUpGold(piece)))
        return false;
    List<int> materials = Pieces()->getLevelUpMaterial(piece);
    for (int i = 0; i < materials.Count(); i++)
        if (ItemsManager::GetItems(EquipmentDataManager::materialIDArray[i]) < materials[i]) return false;
    return true;
}

void Strengthen(const Hero& hero, int slot) {
    constexpr int kTriesAtOnce = 4;
    // Failed tries count too, so bad luck can't hold the player here. The check is made anew each
    // time, as a try changes what is left to pay with.
    for (int tries = 0; tries < kTriesAtOnce && CanStrengthen(hero->Equipments[slot]); tries++) {
        if (tries == 0) OpenSlot(hero, slot);
        const int level = hero->Equipments[slot]->Level;
        // Read before the press, for the chance belongs to the level that is tried. Only an unsure
        // try brings a result to confirm; waiting for that window after a sure one would end in
        // Stuck.
        const bool isSure = Pieces()->getLevelUpChance(hero->Equipments[slot]) >= 100;
        isSure ? Use({"EquipmentPanel/BtnCoinLvUp"})
               : Use({"EquipmentPanel/BtnCoinLvUp", "EquipUpgradeResult_Window/OK"});
        // A failure is an ordinary outcome here, so this is tallied with Played; Gained would
        // throw.
        Played(hero->Equipments[slot]->Level > level ? "strengthenings" : "strengthenings failed");
    }
}

// Spare pieces of equal quality are turned into others, round by round, while one quality below
// kBreakQuality fills the slots and the price is cheap.
void CompoundSpares() {
    auto hasFive = [] {
        for (int quality = 1; quality < EquipmentDataManager::kBreakQuality; quality++)
            if (Pieces()->ScreenEquipments(AttributeEnum::EquipmentQuality, quality).Count() >=
                EquipmentDataManager::kCompoundSlots)
                return true;
        return false;
    };
    auto worthIt = [&] { return hasFive() && IsCheap(EquipmentDataManager::kCompoundGold); };
    if (!worthIt()) return;
    // Any hero and slot would do: this is just the way to the panel that has the compound tab.
    OpenSlot(Team()[0], 0);
    Press("EquipmentPanel/TabCompound");
    while (worthIt()) {
        int before = Pieces()->EquipmentList.Count();
        Use({"EquipmentPanel/BtnOneKey", "EquipmentPanel/BtnCompound"});
        // Without this the loop would go on for good, since pieces that are not taken keep hasFive
        // true.
        if (Pieces()->EquipmentList.Count() == before) break;  // the best qualities are not compounded
        Played("compounds");
    }
    ToTown();
}

// ---- Zecters

Ref<ZecterDataManager> Zecters() { return ZecterDataManager::Instance(); }

void OpenZecter(const Hero& hero) {
    OpenHero(hero);
    Use({"HerosPanel/Zecter"});
}

void WearZecter(const Hero& hero) {
    const auto& spare = Zecters()->ZecterList;
    // Only quality counts, and an equal one is not worth a change.
    if (spare.empty() || (hero->Zecter && hero->Zecter->Quality >= spare[0]->Quality)) return;
    OpenZecter(hero);
    const auto worn = hero->Zecter;
    Use({"SpecialEquipmentPanel/Backpack/Cell0", "SpecialEquipmentPanel/BtnWear"});
    Gained("zecters put on", hero->Zecter != worn);
}

// Does nothing until there are enough spare zecters to fill the material slots.
void FeedZecter(const Hero& hero) {
    if (!hero->Zecter || hero->Zecter->Quality >= ZecterDataManager::kTopQuality ||
        Zecters()->ZecterList.Count() < ZecterDataManager::kMaterialSlots)
        return;
    OpenZecter(hero);
    // Compared as a pair, quality first, so a meal that lifts the quality counts even if the
    // experience starts again: (3, 0) is more than (2, 900).
    const std::pair before{hero->Zecter->Quality, hero->Zecter->TotalExp};
    Use({"BtnImproveWorn", "BtnAutoSelect", "BtnSureImprove"});
    Gained("zecter meals", std::pair{hero->Zecter->Quality, hero->Zecter->TotalExp} > before);
}

// ---- Crystals

Ref<RuneDataManager> Runes() { return RuneDataManager::Instance(); }

void OpenRunes(const Hero& hero) {
    if (Shown(P::BlessPanel) && BlessPanelManager::role == hero) return;
    OpenHero(hero);
    Use({"HerosPanel/TabRunes", "HerosPanel/BtnRunes"});
}

void Bless() {
    constexpr int kBlessingsAtOnce = 6;
    // IsCheap multiplies by eight and this doubles it, so a blessing of 100 gold needs 1600 to
    // spare. Place in the bag is asked before each one.
    for (int i = 0;
         i < kBlessingsAtOnce && Runes()->HasPlaceOrNot() && IsCheap(2 * Runes()->getBlessPrice("Gold"));
         i++) {
        OpenRunes(Team()[0]);
        const int crystals = Runes()->RuneList.Count();
        Use({"BlessPanel/BlessButton"});
        Gained("blessings", Runes()->RuneList.Count() - crystals);
    }
}

void SetRunes(const Hero& hero) {
    for (int hole = 0; hole < RoleDataManager::Instance()->getOpenRuneHole(hero); hole++) {
        const auto& spare = Runes()->RuneList;
        // An empty hole counts as fodder, so a crystal of fodder quality is not set even there.
        int worn = hero->Rune[hole] ? hero->Rune[hole]->Quality : RuneDataManager::kFodder;
        if (spare.empty() || spare[0]->Quality <= worn) continue;
        OpenRunes(hero);
        PressCell(*BlessPanelManager::Instance()->runeParent, 0);
        Use({"BlessPanel/Equip", "BlessPanel/Hole" + NumberText(hole)});
        // A hole that is still empty gives 0, which makes Gained throw.
        Gained("crystals set", hero->Rune[hole] ? hero->Rune[hole]->Quality - worn : 0);
    }
}

void FeedRune(const Hero& hero) {
    // Fodder doesn't count towards a meal; enough better crystals must be there. Only the crystal
    // in the first hole is fed.
    auto feeds = [](auto& rune) { return rune->Quality > RuneDataManager::kFodder; };
    auto first = hero->Rune[0];
    if (std::ranges::count_if(Runes()->RuneList, feeds) < RuneDataManager::kConsumeSlots || !first ||
        first->Level >= first->MaxLevel)
        return;
    OpenRunes(hero);
    const std::pair before{first->Level, first->TotalExp};
    Use({"BlessPanel/Hole0", "BlessPanel/BtnUpgrade", "oneKeySelectButton", "BlessUpgradePanel/BtnSure"});
    Use({"BlessUpgradePanel/Back"});
    // Pressed only while spare crystals remain. TendGear has let the whole team choose from them
    // before.
    if (!Runes()->RuneList.empty()) Use({"BlessPanel/BtnSellAll"});
    Gained("crystal meals", std::pair{hero->Rune[0]->Level, hero->Rune[0]->TotalExp} > before);
}

// ---- Cards

Ref<CardDataManager> Cards() { return CardDataManager::Instance(); }

void OpenCards() {
    if (!Shown(P::ScienceTechnologyPanel)) EnterBuilding("Tech");
    // EnterBuilding is also content with a pop-up over the town, so the panel itself is awaited
    // here.
    Await(P::ScienceTechnologyPanel);
    Dismiss();
}

void ChooseSpareCard(const Card& card) {
    Use({"ScienceTechnologyPanel/BtnList"});
    // The card's place in CardList is taken as its cell, so the card must be a spare one.
    PressCell(*CardListPanel::Instance()->cardObjectList, Cards()->CardList.IndexOf(card));
}

/// The spare card of most stars that may go into this slot.
Card BestCardFor(int slot) {
    const List<Card>& worn = Cards()->CardEquipList;
    Card best = worn[slot];
    for (const Card& card : Cards()->CardList) {
        // The slot's own card is left out of the test: with id 7 in slot 1, a better id 7 may
        // replace it there, but may not go into slot 0.
        bool twin = std::ranges::any_of(
            worn, [&](auto& other) { return other && other != worn[slot] && other->id == card->id; });
        if (!twin && (!best || card->Quality > best->Quality)) best = card;
    }
    return best;
}

void WearCard(int slot) {
    Card best = BestCardFor(slot), worn = Cards()->CardEquipList[slot];
    // Also true when the slot is empty and no spare card fits.
    if (best == worn) return;
    OpenCards();
    ChooseSpareCard(best);
    Press("CardListPanel/Equip");
    Press("ScienceTechnologyPanel/Slot" + NumberText(slot));
    if (worn) Press("ReplaceCard_Window/Sure");
    // Presses nothing, but waits out the show of the result and clears the screen.
    Use({});
    Gained("cards put in", Cards()->CardEquipList[slot] != worn);
}

/// One star for the best card that has five of its stars to consume: a worn one, or else a spare one.
void RaiseCard() {
    List<Card> cards = Cards()->CardEquipList;
    // The worn cards stand first, then the spare ones from the last to the first, and find_if
    // takes the first that fits. Worn slots may be empty, hence the null test below.
    cards.insert(cards.end(), Cards()->CardList.rbegin(), Cards()->CardList.rend());
    auto card = std::ranges::find_if(cards, [](const Card& one) {
        return one && one->Quality < CardDataManager::kTopStars &&
               CanSpare(2 * Cards()->getQualityUpPrice(one)) &&
               Cards()->ScreenCardList(one).Count() >= CardDataManager::kMaterialSlots;
    });
    if (card == cards.end()) return;
    OpenCards();
    // `card` points into the local copy, so it stays good while the presses change the manager's
    // lists.
    if (int slot = Cards()->CardEquipList.IndexOf(*card); slot >= 0) {
        Press("ScienceTechnologyPanel/Slot" + NumberText(slot));
        Press("CardInfoPanel_Window/Grow");
    } else {
        ChooseSpareCard(*card);
        Press("CardListPanel/Grow");
    }
    const int stars = (*card)->Quality;
    Use({"CardLevelUpPanel/Auto", "CardLevelUpPanel/LevelUp", "LevelUpResult_Window/Sure"});
    Gained("card stars", (*card)->Quality - stars);
    ToTown();
}

}  // namespace

void TakeEquipmentOff(const Hero& hero) {
    for (int slot = 0; slot < HeroData::kEquipmentSlots; slot++) {
        if (!hero->Equipments[slot]) continue;
        OpenSlot(hero, slot);
        Use({"EquipmentPanel/BtnTakeOff"});
    }
}

// Blessings come first, so that new crystals can be set at once. Feeding and compounding use up
// spares, so they wait until each hero of the team has chosen.
void TendGear() {
    Bless();
    for (auto& hero : Team()) {
        SetRunes(hero);
        for (int slot = 0; slot < HeroData::kEquipmentSlots; slot++) {
            // Worn first, so that the gold goes into the piece that stays.
            WearBest(hero, slot);
            Strengthen(hero, slot);
        }
        WearZecter(hero);
    }
    for (auto& hero : Team()) {
        FeedRune(hero);
        FeedZecter(hero);
    }
    CompoundSpares();
    if (!IsOpenAt(NewFunction::TechBureau, Progress())) return;
    // Before the slots are filled, so that a spare card with its new star can be chosen.
    RaiseCard();
    for (int slot = 0; slot < CardDataManager::kSlots; slot++) WearCard(slot);
}

}  // namespace growth
