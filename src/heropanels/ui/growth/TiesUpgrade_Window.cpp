/*
 * Shows one tie of a hero at its present and next level, beside the partner who lends the stats,
 * and buys the next level. OnShow stores the hero and the part in statics, so it must run before
 * the window draws. The part then selects the partner, the two stat names, the level and the cost.
 */
#include "heropanels/ui/growth/TiesUpgrade_Window.h"

#include "heroes/TiesDataManager.h"
#include "heroes/rows/TiesCondition.h"
#include "heroes/rows/TiesInfo.h"
#include "heroes/rows/TiesPlues.h"
#include "heropanels/HeroGrowth.h"
#include "items/ItemsManager.h"
#include "items/ui/Cost.h"
#include "shell/UIGameManager.h"
#include "shell/ui/IdleLook.h"

FIELDS(TiesUpgrade_Window, BasePanel<TiesUpgrade_Window>) {
    FIELD(iconFrom);
    FIELD(iconTo);
    FIELD(lender);
    FIELD(currLevel);
    FIELD(nextLevel);
    FIELD(attributeName);
    FIELD(currBonus);
    FIELD(nextBonus);
    FIELD(matrial1Num);
    FIELD(matrial2Num);
    OPERATION(BtnOfUpgrade);
}

void TiesUpgrade_Window::OnShow(Shared<HeroData> _role, int _part) {
    role = _role;
    part = _part;
}

void TiesUpgrade_Window::Draw() {
    static const List<std::string> attributeNames{"生命继承", "闪避继承",   "能防继承",
                                                  "物防继承", "暴击率继承", "攻击力继承"};
    auto info = TiesDataManager::Instance()->GetTiesInfo(role->BaseID());
    // A hero without tie info gets no partner icon and an empty lender line; the rest is still
    // drawn.
    HeroViews::Show(iconFrom, info != nullptr);
    if (info) iconFrom->sprite = UIGameManager::GetSprite(info->TiesID[part], true);
    lender->text = info ? UIGameManager::GetItmeName(info->TiesID[part]) + "’s own:" : "";
    iconTo->sprite = UIGameManager::GetSprite(role->RoleID, true);
    // Each part owns two neighbouring names: part 1 takes entries 2 and 3. The six names therefore
    // serve parts 0 to 2 with two rows each.
    for (int row = 0; row < attributeName.Count(); row++)
        attributeName[row]->text = attributeNames[2 * part + row];

    Ref<TiesDataManager> ties = TiesDataManager::Instance();
    // Fills one side of the comparison. A level without a record keeps its title but gets empty
    // bonuses.
    auto column = [&](int level, Ref<Label> title, const List<Ref<Label>>& bonus) {
        auto shares = ties->GetTiesPluesByLevel(part, level);
        title->text = "level." + std::to_string(level);
        bonus[0]->text = shares ? std::to_string(shares->Plues1) + "%" : "";
        bonus[1]->text = shares ? std::to_string(shares->Plues2) + "%" : "";
    };
    int level = role->tiesLevel[part];
    column(level, currLevel, currBonus);
    // At the top level the next level is held at the top, so both columns show the same.
    column(std::min(TiesDataManager::kTopLevel, level + 1), nextLevel, nextBonus);
    // The cost is looked up by the level now held, not by the one to be reached. Without a record
    // both needs are shown as 0.
    auto cond = ties->GetTiesConditionByLevel(part, level);
    Cost::HaveNeed(matrial1Num, ItemsManager::GetItems(AllItems::Plasma), cond ? cond->Price : 0,
                   Cost::Order::NeedFirst);
    Cost::HaveNeed(matrial2Num, ItemsManager::GetItems(AllItems::TieCore), cond ? cond->TiesStone : 0,
                   Cost::Order::NeedFirst);
    IdleLook::Set(Owner().Find("Frame/Body/BtnSure"), level >= TiesDataManager::kTopLevel);
}

void TiesUpgrade_Window::BtnOfUpgrade() {
    if (HeroGrowth::BuyTie(role, part)) UIGameManager::ShowPower(role);
}
