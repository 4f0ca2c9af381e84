// The skin panels of a player who has all heroes and 500 gems.
#include "bench/Played.h"
#include "gear/gems/PowerGemDataManager.h"
#include "heroes/RoleDataManager.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/shop/ui/SkinShopManager.h"
#include "skins/ui/StrengthenSkinManager.h"
#include "skins/ui/UpgradeSkinPanelManager.h"

namespace {

// Opens four skin panels for a player with heroes and 500 gems, and returns the slowest step in
// frames of a sixtieth of a second. Dressed prepares the player in Begin, which has to run first,
// and times the openings. One comparison takes the first round; the other throws that round away
// and measures the second, then the tabs of the shop.
struct Dressed : Played<GameRun> {
    void Begin() {
        ToHub();
        for (auto hero : Rows<HeroData>(RoleDataManager::Instance()->RoleList))
            RoleDataManager::Instance()->RoleActivation(hero->BaseID(), 30, 3);
        Ref<PowerGemDataManager> store = PowerGemDataManager::Instance();
        // The ids run from 15001 to 15108; 500 is four rounds and 68 more, so the first 68 come
        // five times and the others four.
        for (int i = 0; i < 500; i++)
            store->SkinPowerGemList.push_back(store->CreateNewPowerGem(15001 + i % 108));
        StrengthenSkinManager::CurrentSkinID = UpgradeSkinPanelManager::CurrentSkinID = 5101;
        Frames(2);
    }
    /// In frames at 60 a second, with the frame that follows.
    double Cost(const std::function<void()>& step) {
        return 60 * ProcessorSeconds([&] {
                   step();
                   Frames();
               });
    }
    double SlowestOpening() {
        double slowest = 0;
        for (PanelName panel : {PanelName::SkinMallPanel, PanelName::UpgradeSkinPanel_Window,
                                PanelName::StrengthenSkinPanel_Window, PanelName::SkinShopPanel}) {
            slowest =
                std::max(slowest, Cost([&] { UIManagerBase::Instances->OpenPanel(panel, true, true); }));
            // Hidden outside the timed part, so that the next round has to open it again.
            UIManagerBase::Instances->HidePanel(panel);
        }
        return slowest;
    }
};

struct FirstSkinOpening : Dressed {
    double Measure() {
        Begin();
        return SlowestOpening();
    }
};
const Compare first("the slowest first opening of a skin panel", "one frame at 60 a second", AtMost(3),
                    Play<FirstSkinOpening>);

struct SecondSkinOpening : Dressed {
    double Measure() {
        Begin();
        SlowestOpening();
        double slowest = SlowestOpening();
        // SlowestOpening has hidden the shop, and its tabs are to be timed while it is open.
        UIManagerBase::Instances->OpenPanel(PanelName::SkinShopPanel, true, true);
        for (int tab : {1, 2, 3, 0})
            slowest = std::max(slowest, Cost([&] { SkinShopManager::Instance()->SelectGift(tab); }));
        return slowest;
    }
};
const Compare again("a skin panel again, or another tab of the skin shop", "one frame at 60 a second",
                    AtMost(1), Play<SecondSkinOpening>);

}  // namespace
