// The offers that stand between a won stage and its win panel.
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/AllValuePromotionManager.h"
#include "modes/ui/ZIrelGiftManager.h"
#include "recharge/ui/MorgrathGift_Window.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

namespace {

using P = PanelName;

class WinOffers : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
    }
    void Open(P offer) {
        UIManagerBase::Instances->OpenPanel(offer, true, false);
        Frames();
        EXPECT_EQ(ScreenDriver::Press(EnumText(offer) + "/btnBuy"), "btnBuy is hidden");
        Wait(1);
    }
    int closed = 0;
};

TEST_F(WinOffers, ZirelsOfferLeadsOnOnceHoweverItEnds) {
    ZIrelGiftManager::OnShow([&] { closed++; });
    Open(P::ZirelGift_Window);
    Shot("offer-zirel");
    local->decide = [](const std::string&) { return false; };
    Press("btnBuy");
    Wait(2);
    EXPECT_TRUE(IsShown(P::ZirelGift_Window));
    int diamonds = ItemsManager::GetItems(AllItems::Diamond);
    local->decide = [](const std::string&) { return true; };
    Press("btnBuy");
    Wait(2);
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), diamonds + 96);
    EXPECT_EQ(closed, 1);
    Open(P::ZirelGift_Window);
    Press("Not now");
    EXPECT_EQ(closed, 1);
}

TEST_F(WinOffers, MorgrathsPackMakesUpForASkinThatIsOwned) {
    for (int diamonds : {0, 1000}) {
        int before = ItemsManager::GetItems(AllItems::Diamond);
        MorgrathGift_Window::OnShow([&] { closed++; });
        Open(P::MorgrathGift_Window);
        if (diamonds == 0) Shot("offer-morgrath");
        Press("btnBuy");
        Wait(2);
        EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), before + diamonds);
        EXPECT_TRUE(RoleDataManager::Instance()->FindSkin(5120)->isOwn);
        EXPECT_TRUE(IsShown(P::ReceiveReward_Window));
        UIManagerBase::Instances->HidePanel(P::ReceiveReward_Window);
    }
    EXPECT_EQ(ItemsManager::GetItems(2018), 600);
    EXPECT_TRUE(AllValuePromotionManager::isBuyMgtGift());
    EXPECT_EQ(closed, 2);
}

}  // namespace
