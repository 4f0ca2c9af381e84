// Summoning, and the backpack and shop of a player who has all heroes and a full backpack.
#include "bench/Played.h"
#include "data/DataManager.h"
#include "equipment/EquipmentDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heropanels/ui/backpack/BackpackManager.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/shop/SummonState.h"
#include "shell/ui/UIManagerBase.h"

namespace {

// Measures, in frames of a sixtieth of a second, what a ten-summon and the openings of backpack,
// shop and recharge cost a player with full stocks. Rich holds the shared setup: Begin comes first
// in each Measure, since it enters the hub and fills the stores that the timed steps work on. Cost
// and Opening then time a step together with the frame after it.
struct Rich : Played<GameRun> {
    void Begin() {
        ToHub();
        for (auto hero : Rows<HeroData>(RoleDataManager::Instance()->RoleList))
            RoleDataManager::Instance()->RoleActivation(hero->BaseID(), 30, 3);
        for (auto& [id, item] : DataManager::Instance()->Items) ItemsManager::AddItems(id, 1000);
        Ref<EquipmentDataManager> store = EquipmentDataManager::Instance();
        // The ids run through 6001 to 6026 again and again; 500 is 19 rounds and six more, so the
        // first six come 20 times and the others 19.
        for (int i = 0; i < 500; i++)
            store->EquipmentList.push_back(store->CreateEquipment(6001 + i % 26, 1, false, 1));
        Frames(2);
    }
    /// In frames at 60 a second, with the frame that follows.
    double Cost(const std::function<void()>& step) {
        return 60 * ProcessorSeconds([&] {
                   step();
                   Frames();
               });
    }
    double Opening(PanelName panel) {
        return Cost([&] { UIManagerBase::Instances->OpenPanel(panel, true, true); });
    }
};

struct TenSummons : Rich {
    double Measure() {
        Begin();
        SummonState::ReadData();
        constexpr int kTimes = 20;
        Deal ten = SummonState::Summon(GALAXY_TYPE::Ten);
        ten.limit.left = {};  // more than a day allows
        ten.show = {};
        // The mean of one purchase: 0.1 seconds for all 20 are 6 frames, or 0.3 each.
        return 60 * ProcessorSeconds([&] {
                   for (int i = 0; i < kTimes; i++) EXPECT_TRUE(Deals::Buy(ten));
               }) /
               kTimes;
    }
};
const Compare ten("a ten-summon, granted and saved", "one frame at 60 a second", AtMost(0.5),
                  Play<TenSummons>);

struct FirstOpening : Rich {
    double Measure() {
        Begin();
        // The list is evaluated from left to right with no panel hidden between, so the shop opens
        // after the backpack.
        return std::max({Opening(PanelName::BackpackPanel), Opening(PanelName::WShopPanel),
                         Opening(PanelName::ChargePanel_Window)});
    }
};
const Compare first("backpack, shop or recharge, the slowest first opening", "one frame at 60 a second",
                    AtMost(3), Play<FirstOpening>);

struct SecondOpening : Rich {
    double Measure() {
        Begin();
        // Not counted, so that first-time work is out of the way of the opening measured below.
        Opening(PanelName::BackpackPanel);
        UIManagerBase::Instances->HidePanel(PanelName::BackpackPanel);
        double slowest = Opening(PanelName::BackpackPanel);
        for (BackpackTab tab : {BackpackTab::Props, BackpackTab::Equipment})
            slowest = std::max(slowest, Cost([&] {
                                   BackpackManager::Instance()->refreshButtons(true, static_cast<int>(tab));
                               }));
        return slowest;
    }
};
const Compare again("the full backpack again, or another tab of it", "one frame at 60 a second", AtMost(1),
                    Play<SecondOpening>);

}  // namespace
