/*
 * Builds deals that sell a skin once, for diamonds or fragments. Once sets the price, limit and
 * purpose they share. Skin then lists the skin as goods, while the two form deals unlock it
 * through BuySkin as their effect.
 */
#include "skins/SkinOffers.h"

#include "heroes/RoleDataManager.h"
#include "shell/UIGameManager.h"

static Deal Once(int skinId, GoodsInfo price) {
    Deal deal;
    deal.price = {price};
    // Looks up isOwn whenever it is called, so the offer closes once the skin is owned; a price of
    // 0 closes it too.
    deal.limit.left = [=] {
        return price.Num > 0 && !RoleDataManager::Instance()->FindSkin(skinId)->isOwn ? 1 : 0;
    };
    deal.soldOut = "You own this skin already.";
    deal.purpose = skinId;
    deal.show = {};
    return deal;
}

static void Own(const Shared<HeroData>& form) {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    roster->BuySkin(roster->FindRoleInRolelist(form->BaseID()), form->skins.IndexOf(form->RoleID));
}

Deal SkinOffers::Skin(int skinId, int price) {
    Deal deal = Once(skinId, {AllItems::Diamond, price, 0});
    deal.goods = {{skinId, 1, 1}};
    return deal;
}

Deal SkinOffers::Form(const Shared<HeroData>& form) {
    Deal deal = Once(form->RoleID, {AllItems::Diamond, UIGameManager::GetSkinMoney(form), 0});
    deal.effect = [form] { Own(form); };
    return deal;
}

Deal SkinOffers::KestorForm(const Shared<HeroData>& form) {
    Deal deal = Once(form->RoleID, {AllItems::KestorSkinFragment, kKestorFragments, 0});
    deal.effect = [form] { Own(form); };
    return deal;
}
