// What the main panel costs.
#include "bench/Played.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/TownOffers.h"
#include "items/AllItems.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"

namespace {

// Fills a player's account with heroes, their forms and ranges of items, then shows the main panel
// in turns and holds the quickest showing against a sixtieth of a second. The goods are granted
// once, before the turns.
void OwnEverything() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    for (auto& hero : Rows<HeroData>(roster->RoleList))
        for (int form : List<int>(hero->skins))
            UIGameManager::AddAllData(form, HeroData::kBreakLevel, OUTPUTTYPE::NotSent, HeroData::kTopQuality,
                                      false);
    // Slot 0 gets the first hero of the roster, slot 1 the second, so the roster needs at least
    // kTeamSize heroes.
    for (int slot = 0; slot < UIGameManager::kTeamSize; slot++)
        UIGameManager::Instance()->ChangeToPlayList(slot, roster->RoleList[slot], false);
    // Both ends count: {4, 61} grants 58 ids and {6501, 6509} grants nine.
    for (IdRange ids :
         {IdRange{4, 61}, {1001, 1035}, {2001, 2046}, {3001, 3020}, {4001, 4010}, {6001, 6068}, {6501, 6509}})
        for (int id = ids.first; id <= ids.last; id++)
            UIGameManager::AddAllData(id, 3, OUTPUTTYPE::NotSent, 3, false);
    PlayerDataManager::Instance()->Player.Scene = PlayerDataManager::Instance()->Player.MaxScene;
}

struct MainPanel : Played<GameRun> {
    double Measure() {
        ToHub();
        OwnEverything();
        MPlayerPrefs::SetInt(TownOffers::Five_Star_Str, 1);
        auto show = [&] {
            UIManagerBase::Instances->HidePanel(PanelName::MainPanel);
            Wait(2);
            return ProcessorSeconds([&] {
                UIManagerBase::Instances->OpenPanel(PanelName::MainPanel, true, true);
                // The frame after the opening is timed too, so work that the panel leaves for it
                // counts.
                Frames();
            });
        };
        return RatioByTurns(show, [] { return 1.0 / 60; });
    }
};
const Compare mainPanel("showing the main panel for a player who owns everything", "one frame at 60 a second",
                        AtMost(1), Play<MainPanel>);

}  // namespace
