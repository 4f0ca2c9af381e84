// The panels of equipment, zecters, runes and gems, for a player with 500 of each.
#include "bench/Played.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "equipment/ui/EquipmentWindows.h"
#include "support/GearPanelTest.h"

namespace {

// Both measurements below own the same things and open the same panels; they differ in whether the
// panels were opened before.
struct Hoarder : Played<GearPanelTest> {
    static void OwnEverything() {
        constexpr int kEach = 500, kLegendSword = 6013;
        for (const Role& hero : Rows<HeroData>(Roster()->RoleList)) Own(hero->RoleID, 30, 3);
        // The remainders spread the ids so that the lists are not 500 copies of one thing: 3 kinds
        // of sword, 9 zecters at 5 values, 32 runes and 108 gems. Zecter i = 10, for instance, is
        // 6502 with 1.
        for (int i = 0; i < kEach; i++) {
            Pieces()->EquipmentList.push_back(Pieces()->CreateEquipment(kLegendSword + i % 3, 30, false, 0));
            Zecters()->ZecterList.push_back(Zecters()->CreateZecterSpecified(6501 + i % 9, 1 + i % 5, false));
            Runes()->RuneList.push_back(Runes()->CreateRune(1004 + i % 32, 1));
            Gems()->SkinPowerGemList.push_back(Gems()->CreateNewPowerGem(15001 + i % 108));
        }
        // The rune to upgrade and the piece to break are chosen beforehand, because the panels are
        // later opened by name alone. Both lines need lists that are already filled.
        Runes()->SelectUpgradeRune(Runes()->RuneList[0], true);
        EquipBreakManager::OnShow(Pieces()->EquipmentList[0], {}, nullptr);
    }
    /// In frames at 60 a second, with the frame that follows.
    double Cost(const std::function<void()>& step) {
        return 60 * ProcessorSeconds([&] {
                   step();
                   Frames();
               });
    }
    double SlowestOpening() {
        using enum PanelName;
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        // The main panel is hidden first, so that its share of a frame is not added to that of
        // each gear panel.
        panels->HidePanel(MainPanel);
        double slowest = 0;
        for (PanelName name : {EquipmentPanel, EquipmentBreak_Window, SpecialEquipmentPanel, BlessPanel,
                               BlessUpgradePanel, FusionPowerGemPanel_Window}) {
            slowest = std::max(slowest, Cost([&] { panels->OpenPanel(name, true, true); }));
            // Outside Cost, so hiding is not timed and each panel is measured without the one
            // before.
            panels->HidePanel(name);
        }
        return slowest;
    }
};

struct FirstOpening : Hoarder {
    double Measure() {
        OwnEverything();
        return SlowestOpening();
    }
};
const Compare first("opening the slowest gear panel for the first time", "one frame at 60 a second",
                    AtMost(3), Play<FirstOpening>);

struct Reopening : Hoarder {
    double Measure() {
        OwnEverything();
        // Takes the one-time work of every panel; its result is dropped.
        SlowestOpening();
        double slowest = SlowestOpening();
        // SlowestOpening has left all its panels hidden, so this one is opened again, untimed,
        // before its tabs are switched.
        Open(PanelName::EquipmentPanel);
        // A change of tab is held to the same limit as an opening: the larger number counts.
        for (int tab : {EquipmentPanelManager::CompoundTab, EquipmentPanelManager::LevelUpTab})
            slowest =
                std::max(slowest, Cost([&] { EquipmentPanelManager::Instance()->BtnOfSelectPanel(tab); }));
        return slowest;
    }
};
const Compare again("the slowest gear panel again, or another tab of it", "one frame at 60 a second",
                    AtMost(1), Play<Reopening>);

}  // namespace
