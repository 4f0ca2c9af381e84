/*
 * Offers a skin for diamonds, at half price until the first purchase here has been recorded.
 * OnShow remembers the skin and opens the window, Charge sets the amount for both the picture and
 * the deal, and BtnOfBuy buys. If the diamonds fall short, the deal's unpaid step proposes a
 * diamond pack instead.
 */
#include "skins/ui/TestSkinEndManager.h"

#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "recharge/Offers.h"
#include "save/MPlayerPrefs.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "skins/SkinOffers.h"

FIELDS(TestSkinEndManager, PanelBase) {
    FIELD(discountTip);
    FIELD(modelParent);
    FIELD(skinName);
    FIELD(roleName);
    FIELD(price);
    FIELD(priceSprite);
    FIELD(discountPriceSprite);
    OPERATION(BtnOfBuy);
}

// Either argument may be empty: a hero alone is remembered for later, a callback alone opens the
// window for the hero remembered before.
void TestSkinEndManager::OnShow(Shared<HeroData> _showHero, Callback<> _onClose) {
    if (_showHero) {
        showHero = std::move(_showHero);
        isOffered_ = false;
    }
    if (_onClose) OpenAbout(PanelName::TestSkinEnd_Window, {std::move(_onClose)});
}

bool TestSkinEndManager::IsDue() {
    return !isOffered_ && !RoleDataManager::Instance()->FindSkin(showHero->RoleID)->isOwn;
}

// True once the discount is used up, not while it is open. The presence of the key decides,
// whatever its value.
bool TestSkinEndManager::FristDiscount() { return MPlayerPrefs::HasKey(SAVE_FRIST_DISCOUNT); }
void TestSkinEndManager::SaveFristDiscount() { MPlayerPrefs::SetString(SAVE_FRIST_DISCOUNT, "b"); }
void TestSkinEndManager::ReadOldData() { MPlayerPrefs::GetString(SAVE_FRIST_DISCOUNT); }

int TestSkinEndManager::Charge() {
    // A price of -1 becomes 0, as does a missing hero. A whole price of 750 is charged as 375
    // while the discount lasts.
    const int whole = showHero ? std::max(UIGameManager::GetSkinMoney(showHero), 0) : 0;
    return FristDiscount() ? whole : whole / 2;
}

void TestSkinEndManager::Draw() {
    static constexpr Array kPrices{500, 750, 1000};
    const bool yetBuy = FristDiscount();
    discountTip->SetOn(!yetBuy);
    // Pictures are ordered by whole price, so a discounted 250 is doubled to 500 and finds picture
    // 0. Any other price hides the picture.
    const int charge = Charge(), picture = kPrices.IndexOf(yetBuy ? charge : charge * 2);
    HeroViews::Show(price, picture >= 0);
    if (picture >= 0) {
        price->sprite = (yetBuy ? priceSprite : discountPriceSprite)[picture];
        const bool isShort = ItemsManager::GetItems(AllItems::Diamond) < charge;
        // Null takes away an earlier override once there are enough diamonds.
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
    // Also catches a missing hero, whose charge is 0, before showHero is read below.
    if (charge < 1) return UIGameManager::CreatTips("This skin is not for sale.");
    Deal skin = SkinOffers::Skin(showHero->RoleID, charge);
    skin.unpaid = [charge] { ProposePack(charge); };
    // Recorded as part of the deal and not in the callback below, which belongs to the window.
    skin.effect = SaveFristDiscount;
    Deals::Buy(skin, Weak(this, [this] {
                   UIGameManager::CreatTips("Buy skin success!");
                   HidePanelSelf();
               }));
}

void TestSkinEndManager::ProposePack(int charge) {
    const int shortfall = charge - ItemsManager::GetItems(AllItems::Diamond);
    // Finds the smallest pack that covers the shortfall, which needs diamondNum in ascending
    // order: of 100, 300 and 500, a shortfall of 250 gives 300. If none is large enough, pack 0 is
    // proposed.
    const int* enough = std::ranges::lower_bound(diamondNum, shortfall);
    const int pack = enough == diamondNum.end() ? 0 : diamondNum.IndexOf(*enough), count = diamondNum[pack];
    // Holds count by value, since the answer may come after this function has returned.
    auto buy = [count] {
        Deal diamonds = Offers::Heap(AllItems::Diamond, count);
        diamonds.unpaid = [] { UIGameManager::CreatTips("Purchase cancel!"); };
        Deals::Buy(diamonds, [] { UIGameManager::CreatTips("Purchase success!"); });
    };
    OfferWay("Is the diamond insufficient? Cost " + NumberText(diamondPrice[pack]) + " to buy " +
                 NumberText(count) + " diamonds?",
             "pack", buy);
}
