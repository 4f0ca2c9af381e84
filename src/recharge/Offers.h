// What the offers have in common: how their goods arrive.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/OUTPUTTYPE.h"
#include "shell/base/PanelName.h"
#include "shell/base/Prelude.h"

namespace Offers {

using Goods = List<GoodsInfo>;

/// Anything but heroes.
void Grant(const Goods& goods, OUTPUTTYPE source = OUTPUTTYPE::充值);
/// The same with the window of received goods.
void GrantAndShow(const Goods& goods, OUTPUTTYPE source = OUTPUTTYPE::充值, Callback<> onClose = {});
/// The hero, or its fragments for a player who owns it.
GoodsInfo HeroOrFragments(AnyItem hero, int quality);
/// Grants that, and tells which it was.
GoodsInfo GrantHero(AnyItem hero, int level, int quality);
/// From a pop-up to a full panel, which takes the place of the one below.
void LeaveFor(PanelName panel);
/// Opens the panel that presents a new hero.
void PresentHero(AnyItem hero);

struct HeroPack {
    AllItems offer;
    List<AllItems> Roles;  ///< they come at level 1
    int quality;
    Offers::Goods Goods = {};
};
/// What came of it.
Goods GrantPack(const HeroPack& pack);

// Packs that are sold in a window and can also arrive as a late order.
const Goods& GrowthPack();
HeroPack MonsterPack();
HeroPack BrothersPack();
inline const Goods kLuckPack{{AllItems::LuckPoints, 15, 1}};
/// Before ten levels are paid for: a late order has to know whose they are.
void OrderTenLevels(int heroId);
int HeroOfTenLevels();
void GrantTenLevels(int heroId);
/// Its days begin today.
void GrantDailyBox();
/// Stage 0 or 1.
const Goods& AdvancePack(int stage);
inline constexpr Array kGuardTeam{AllItems::R恩柏琳, AllItems::R唐柯洛, AllItems::R菲特隆};
constexpr int kGuardTeamQuality = 4;
constexpr AllItems kYorren = AllItems::R约仁卢玛隆, kIsembar = AllItems::R伊森巴卢玛隆;
/// Of the heroes that are sold alone.
constexpr int kSingleHeroLevel = 15, kSingleHeroQuality = 2;

}  // namespace Offers
