/*
 * Decides whether a purchase or a sale goes ahead at once or asks the player first. The action
 * comes in as a callback, which runs directly or is handed to the question's button.
 */
#include "items/Consent.h"

#include "items/Counts.h"
#include "items/ItemsManager.h"
#include "shell/base/Say.h"

static constexpr int kManyDiamonds = 500;  ///< what the cheapest skin costs
static constexpr int kRare = 4;            ///< the quality from which on a thing is missed

void Sale::Add(const std::string& name, int ofQuality, int price) {
    gold = CappedSum(gold, price);
    count++;
    // Of equally rare things the first one added keeps its name in the question.
    if (ofQuality <= quality) return;
    quality = ofQuality;
    rarest = name;
}

bool Consent::IsMuch(const List<GoodsInfo>& price) {
    return std::ranges::any_of(price, [](const GoodsInfo& part) {
        // 499 diamonds are never asked about. A price above what the player holds isn't either:
        // ToPay then calls `pay` without a question.
        return part.Type == AllItems::Diamond && part.Num >= kManyDiamonds &&
               part.Num <= ItemsManager::GetItems(AllItems::Diamond);
    });
}

void Consent::ToPay(const List<GoodsInfo>& price, const std::string& what, Callback<> pay) {
    if (!IsMuch(price)) return pay();
    const auto diamonds = std::ranges::find(price, AllItems::Diamond, &GoodsInfo::Type);
    Ask("Spend " + NumberText(diamonds->Num) + " diamonds" + (what.empty() ? "" : " on " + what) + "?",
        {"purchase", std::move(pay)});
}

void Consent::ToSell(const Sale& sale, Callback<> sell) {
    if (sale.quality < kRare) return sell();
    // `count` includes the rarest, which is named already: three things give "and 2 more".
    const std::string others = sale.count > 2    ? " and " + NumberText(sale.count - 1) + " more"
                               : sale.count == 2 ? " and one more"
                                                 : "";
    Ask("Sell " + sale.rarest + others + " for " + NumberText(sale.gold) + " gold?",
        {"Sell", std::move(sell)});
}
