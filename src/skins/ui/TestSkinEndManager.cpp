#include "skins/ui/TestSkinEndManager.h"

#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/ItemsManager.h"
#include "recharge/PayManager.h"
#include "save/MPlayerPrefs.h"
#include "shell/UIGameManager.h"
#include "shell/ui/TipsWindow.h"

FIELDS(TestSkinEndManager, BasePanel<TestSkinEndManager>) {
    FIELD(discountTip);
    FIELD(modelParent);
    FIELD(skinName);
    FIELD(roleName);
    FIELD(price);
    FIELD(priceSprite);
    FIELD(discountPriceSprite);
    OPERATION(BtnOfBuy);
}

void TestSkinEndManager::OnShow(Shared<HeroData> _showHero, Callback<> _onClose) {
    if (_showHero) {
        showHero = std::move(_showHero);
        isOffered_ = false;
    }
    if (_onClose) onClose = std::move(_onClose);
}

bool TestSkinEndManager::IsDue() {
    return !isOffered_ && !RoleDataManager::Instance()->FindSkin(showHero->RoleID)->isOwn;
}

bool TestSkinEndManager::FristDiscount() { return MPlayerPrefs::HasKey(SAVE_FRIST_DISCOUNT); }
void TestSkinEndManager::SaveFristDiscount() { MPlayerPrefs::SetString(SAVE_FRIST_DISCOUNT, "b"); }
void TestSkinEndManager::ReadOldData() { MPlayerPrefs::GetString(SAVE_FRIST_DISCOUNT); }

int TestSkinEndManager::Charge() {
    const int whole = showHero ? std::max(UIGameManager::GetSkinMoney(showHero), 0) : 0;
    return FristDiscount() ? whole : whole / 2;
}

void TestSkinEndManager::Draw() {
    static constexpr Array kPrices{500, 750, 1000};
    const bool yetBuy = FristDiscount();
    discountTip->SetOn(!yetBuy);
    const int charge = Charge(), picture = kPrices.IndexOf(yetBuy ? charge : charge * 2);
    HeroViews::Show(price, picture >= 0);
    if (picture >= 0) {
        price->sprite = (yetBuy ? priceSprite : discountPriceSprite)[picture];
        const bool isShort = ItemsManager::GetItems(AllItems::Diamond) < charge;
        price->overrideSprite = isShort ? Assets::GetSprite(price->sprite->name + "-short") : nullptr;
        price->SetNativeSize();
    }
    if (!showHero) return;
    skinName->text = showHero->BackIcon;
    roleName->text = showHero->RoleName;
    HeroViews::ShowModel(modelParent, *showHero);
}

void TestSkinEndManager::BtnOfBuy() {
    const int charge = Charge();
    if (charge < 1) return UIGameManager::CreatTips("This skin is not for sale.");
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    const int id = showHero->RoleID;
    if (roster->FindSkin(id)->isOwn) return UIGameManager::CreatTips("You own this skin already.");
    if (!ItemsManager::UseItem(
            AllItems::Diamond, charge, {}, [charge] { ProposePack(charge); }, LPayReason::购买物品, id, 1,
            true))
        return;
    roster->BuySkin(id);
    UIGameManager::CreatTips("Buy skin success!");
    SaveFristDiscount();
    HidePanelSelf();
}

void TestSkinEndManager::ProposePack(int charge) {
    const int shortfall = charge - ItemsManager::GetItems(AllItems::Diamond);
    const int* enough = std::ranges::lower_bound(diamondNum, shortfall);
    const int pack = enough == diamondNum.end() ? 0 : diamondNum.IndexOf(*enough), count = diamondNum[pack];
    auto paid = [count] {
        ItemsManager::AddItems(AllItems::Diamond, count, OUTPUTTYPE::充值, false);
        UIGameManager::CreatTips("Purchase success!");
    };
    auto buy = [count, paid] {
        PayManager::GPDealBuy(AllItems::Diamond, count, paid,
                              [] { UIGameManager::CreatTips("Purchase cancel!"); });
    };
    TipsWindow::Instance()->CreatPopWindow("Is the diamond insufficient? Cost " +
                                               NumberText(diamondPrice[pack]) + " to buy " +
                                               NumberText(count) + " diamonds?",
                                           buy, {}, false);
}
