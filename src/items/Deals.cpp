/*
 * Turns a Deal into a payment and its goods. Buy checks the limit, asks for consent where the
 * price is high, and then takes one of two ways: a deal with an offer goes to Charge and is
 * delivered in its callback, while one priced in goods pays and delivers before Buy returns. Both
 * ways pass through Deliver, which counts the purchase, hands the goods to Grant and runs the
 * effect last. Grant exchanges owned heroes and skins by way of ForPlayer, so its result, and not
 * deal.goods, is what has to be shown.
 */
#include "items/Deals.h"

#include "heroes/RoleDataManager.h"
#include "items/Consent.h"
#include "items/Counts.h"
#include "items/ItemsManager.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"

void ShowReceived(const List<GoodsInfo>& goods) {
    if (!goods.empty()) UIGameManager::SetGetWindowUI(goods);
}

// A deal without a limit function counts as INT_MAX, so the check in Buy lets it pass.
int Deals::Left(const Deal& deal) { return deal.limit.left ? deal.limit.left() : INT_MAX; }

/// What the hero panels ask for it. One that they don't sell counts as much as the dearest.
static int WorthOfSkin(const Shared<HeroData>& skin) {
    constexpr int kDearest = 1000;  // diamonds
    const int price = UIGameManager::GetSkinMoney(skin);
    return price > 0 && skin->RoleID != IdOf(AllItems::MorgrathSkin) ? price : kDearest;
}

// Works on its own copy and grants nothing, so it also serves for a preview. The check sees only
// what is owned now: of two equal new heroes in one list, neither becomes fragments here.
List<GoodsInfo> Deals::ForPlayer(List<GoodsInfo> goods) {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    for (GoodsInfo& good : goods) {
        if (ItemRange::Heroes.Has(good.Type)) {
            const Shared<HeroData> hero = roster->FindRoleInRolelist(good.Id());
            if (hero && hero->isOwn)
                good = {hero->DebrisID, UIGameManager::RoleDebrisOfQuality[std::max(1, good.Quality)], 1};
        } else if (ItemRange::Skins.Has(good.Type)) {
            const Shared<HeroData> skin = roster->FindSkin(good.Id());
            if (skin->isOwn) good = {AllItems::Diamond, WorthOfSkin(skin), 1};
        }
    }
    return goods;
}

// Price and goods grow alike, each product capped: 50 diamonds for 2 scrolls, ten times, is 500
// for 20. The limit and the effect stay as they are and so run once.
Deal Deals::Times(Deal deal, int times) {
    for (List<GoodsInfo>* side : {&deal.price, &deal.goods})
        for (GoodsInfo& good : *side) good.Num = CappedProduct(good.Num, times);
    return deal;
}

// The counts need at least as many entries as the ids; each good gets quality 1.
List<GoodsInfo> Deals::GoodsOf(const List<int>& ids, const List<int>& counts) {
    List<GoodsInfo> goods;
    for (int i = 0; i < ids.Count(); i++) goods.emplace_back(ids[i], counts[i], 1);
    return goods;
}

List<GoodsInfo> Deals::Grant(const List<GoodsInfo>& goods, OUTPUTTYPE source) {
    SaveBatch once;
    List<GoodsInfo> got;
    for (const GoodsInfo& wanted : goods) {  // one by one: a hero may come twice
        // Asked anew for each good, after the one before was added: the second of two equal heroes
        // finds the first one owned and turns into fragments.
        const GoodsInfo good = got.emplace_back(ForPlayer({wanted}).front());
        // A good with a count of zero or less is not added, yet it stays in the returned list.
        if (good.Num > 0)
            UIGameManager::AddAllData(good.Id(), good.Num, source, std::max(1, good.Quality), true);
        // A difference from what was wanted means that ForPlayer has put diamonds in its place.
        if (ItemRange::Skins.Has(wanted.Type) && good != wanted)
            Tell(wanted.TypeName() + " skin has been owned and converted to " + NumberText(good.Num) +
                 " diamonds!");
    }
    return got;
}

void Deals::Give(const List<GoodsInfo>& goods, OUTPUTTYPE source, Callback<> onClose) {
    UIGameManager::SetGetWindowUI(Grant(goods, source), std::move(onClose));
}

void Deals::GiveForTest(const List<GoodsInfo>& goods) {
    if (UIGameManager::AllowTestButton) Grant(goods, OUTPUTTYPE::NotSent);
}

List<GoodsInfo> Deals::Deliver(const Deal& deal) {
    SaveBatch once;
    // It is paid: an error in a record must not keep the goods from the player.
    Guard("counting a purchase", deal.limit.count);
    // A draw is made here, after payment, and replaces the fixed goods.
    List<GoodsInfo> goods = Grant(deal.draw ? deal.draw() : deal.goods, deal.source);
    Guard("what a purchase brings besides its goods", deal.effect);
    return goods;
}

/// What a question calls it; none for what is no good, like another draw.
static std::string NameOf(const Deal& deal) {
    constexpr IdRange kGoods{1, 90000};
    List<GoodsInfo> goods = deal.goods;
    // Without fixed goods the question names the purpose. An id outside the range below adds no
    // name.
    if (goods.empty()) goods.emplace_back(deal.purpose, 1, 1);
    List<std::string> names;
    for (const GoodsInfo& bought : goods) {
        if (ItemRange::Skins.Has(bought.Type))
            names.push_back(RoleDataManager::Instance()->FindRoleNotClone(bought.Id())->BackIcon);
        else if (kGoods.Has(bought.Type))
            names.push_back(bought.TypeName() + (bought.Num > 1 ? " x" + NumberText(bought.Num) : ""));
    }
    return Join(names, " and ");
}

bool Deals::Buy(const Deal& deal, Callback<> then) {
    if (Left(deal) < 1) {
        Tell(deal.soldOut);
        return false;
    }
    if (!deal.agreed && Consent::IsMuch(deal.price)) {
        // Buy starts again with the marked copy once the player agrees, so the limit is checked a
        // second time, at the moment of the answer.
        Deal agreed = deal;
        agreed.agreed = true;
        Consent::ToPay(deal.price, NameOf(deal), [agreed, then] { Buy(agreed, then); });
        return false;
    }
    // Holds copies, because with money it runs long after Buy has returned. `then` comes first, so
    // that the old window closes before the goods appear.
    auto finish = [deal, then](const List<GoodsInfo>& goods) {
        then();
        deal.show(goods);
    };
    if (deal.offer != AllItems::Other) {
        Deal order = deal;
        const int today = ServerClock::Day();
        if (deal.limit.isDaily) order.about = today;  // the answer may come on another day
        order.limit = deal.limit.OfOrder(today);
        // Here false means only that the answer is still open; `then` and the window follow from
        // the callback.
        Charge(order, [order, finish] { finish(Deliver(order)); });
        return false;
    }

    List<GoodsInfo> goods;
    // Captures local variables by reference, so it may run only while Buy does. It must not be
    // kept for later.
    auto deliver = [&] { goods = Deliver(deal); };
    bool paid;
    {
        // The inner block ends the batch before finish is called, so the window comes after
        // saving.
        SaveBatch once;
        if (deal.price.size() == 1) {
            const GoodsInfo& price = deal.price[0];
            paid = ItemsManager::UseItem(price.Type, price.Num, deliver, deal.unpaid, deal.reason,
                                         deal.purpose, deal.level, true);
        } else {
            // An empty price comes this way too, with two empty lists.
            List<int> items, counts;
            for (const GoodsInfo& part : deal.price) {
                items.push_back(part.Id());
                counts.push_back(part.Num);
            }
            paid = ItemsManager::UseItems(items, counts, deliver, deal.unpaid, deal.reason, deal.purpose,
                                          deal.level, true);
        }
    }
    if (paid) finish(goods);
    return paid;
}
