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

/// Shows the red twin of a price's picture, "NAME-short", while the diamonds don't reach.
class PricePictureMark : public Component {
public:
    void Set(int diamonds) {
        diamonds_ = diamonds;
        Draw();
    }

private:
    void OnShown() override {
        ItemsManager::onAddItems.Add(this, &PricePictureMark::Draw);
        Draw();
    }
    void OnHidden() override { ItemsManager::onAddItems.Remove(this, &PricePictureMark::Draw); }
    void Draw() {
        Ref<Image> image = Owner().Get<Image>();
        const bool isShort = ItemsManager::GetItems(AllItems::Diamond) < diamonds_;
        image->overrideSprite = isShort ? Assets::GetSprite(image->sprite->name + "-short") : nullptr;
    }

    int diamonds_ = 0;
};
FIELDS(PricePictureMark, Component) {}

void TestSkinEndManager::OnShow(Shared<HeroData> _showHero, Callback<> _onClose) {
    if (_showHero) showHero = std::move(_showHero);
    if (_onClose) onClose = std::move(_onClose);
}

bool TestSkinEndManager::FristDiscount() { return MPlayerPrefs::HasKey(SAVE_FRIST_DISCOUNT); }
void TestSkinEndManager::SaveFristDiscount() { MPlayerPrefs::SetString(SAVE_FRIST_DISCOUNT, "b"); }
void TestSkinEndManager::ReadOldData() { MPlayerPrefs::GetString(SAVE_FRIST_DISCOUNT); }

void TestSkinEndManager::_OnEnable() {
    static constexpr Array kPrices{500, 750, 1000};
    yetBuy = FristDiscount();
    discountTip->SetOn(!yetBuy);
    needDiamond = showHero ? UIGameManager::GetSkinMoney(showHero) : 0;
    const int picture = kPrices.IndexOf(needDiamond);
    HeroViews::Show(price, picture >= 0);
    if (picture >= 0) {
        price->sprite = (yetBuy ? priceSprite : discountPriceSprite)[picture];
        price->Owner().GetOrAdd<PricePictureMark>()->Set(yetBuy ? needDiamond : needDiamond / 2);
        price->SetNativeSize();
    }
    if (!showHero) return;
    skinName->text = showHero->BackIcon;
    roleName->text = showHero->RoleName;
    HeroViews::ShowModel(modelParent, *showHero);
}

void TestSkinEndManager::BtnOfBuy() {
    if (needDiamond < 1) return UIGameManager::CreatTips("This skin is not for sale.");
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    const int id = showHero->RoleID, charge = yetBuy ? needDiamond : needDiamond / 2;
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
