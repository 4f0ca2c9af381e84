// A player who owns every hero, each in full gear.
#include "bench/Played.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/TiesDataManager.h"
#include "support/HeroPanelTest.h"

namespace {

constexpr double kFrame = 1.0 / 60;

// Fills the roster once for each measurement; since each has its own process, none sees panels
// that another has opened.
struct Collector : Played<HeroPanelTest> {
    static void OwnEverything() {
        for (const Role& hero : Rows<HeroData>(Roster()->RoleList)) {
            // The hero must be owned before the gear goes on. The loops below take the slots by
            // reference, so what they create lands in the hero itself and every slot is filled,
            // however many there are.
            Own(hero->RoleID, HeroData::kBreakLevel, HeroData::kTopQuality);
            for (auto& piece : hero->Equipments)
                piece = EquipmentDataManager::Instance()->CreateEquipment(6001, 30, false, 1);
            for (auto& rune : hero->Rune) rune = RuneDataManager::Instance()->CreateRune(1001, 10);
            hero->Zecter = ZecterDataManager::Instance()->CreateZecterSpecified(6501, 5, false);
            for (auto& card : hero->Cards) card = CardDataManager::Instance()->CreateCard(3001, 5, false);
            for (int& level : hero->tiesLevel) level = TiesDataManager::kTopLevel;
        }
    }
    /// In frames, with the frame that follows.
    double Opening(PanelName name) {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        // Whatever is open is hidden before the clock starts, so each number holds one panel and
        // not the closing of the last.
        panels->HidePanel(panels->GetCurrentOpenPanel());
        return ProcessorSeconds([&] {
                   panels->OpenPanel(name, true, true);
                   Frames();
               }) /
               kFrame;
    }
    double SlowestOpening() {
        // A braced list is worked out from left to right, so the panels open in this order, and
        // each call hides the panel of the one before.
        return std::max({Opening(PanelName::TeamPanel), Opening(PanelName::HerosPanel),
                         Opening(PanelName::HerosMapPanel)});
    }
};

struct Power : Collector {
    double Measure() {
        constexpr int kRounds = 50;
        OwnEverything();
        // Fifty rounds make the time long enough to measure, and the division gives one round over
        // all heroes in frames. The limit of 0.1 is about 1.7 milliseconds, or some 28
        // microseconds for each of 60 heroes.
        return ProcessorSeconds([] {
                   for (int round = 0; round < kRounds; round++)
                       for (const Role& hero : Roster()->RoleList) hero->CurrentPower();
               }) /
               kRounds / kFrame;
    }
};
const Compare power("the power of all 60 heroes in full gear", "one frame at 60 a second", AtMost(0.1),
                    Play<Power>);

// No panel has been opened in this process yet, so building them is part of the number.
struct FirstOpening : Collector {
    double Measure() {
        OwnEverything();
        return SlowestOpening();
    }
};
const Compare first("opening the slowest hero panel for the first time", "one frame at 60 a second",
                    AtMost(3), Play<FirstOpening>);

struct Reopening : Collector {
    double Measure() {
        OwnEverything();
        // Not measured: it gets the first openings out of the way, so that the next call shows
        // what a player pays from then on.
        SlowestOpening();
        return SlowestOpening();
    }
};
const Compare again("opening the slowest hero panel again", "one frame at 60 a second", AtMost(1),
                    Play<Reopening>);

}  // namespace
