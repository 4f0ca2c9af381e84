/*
 * Leads the player into a chase order: an invitation, a panel of level posters, and a panel where
 * a lent hero is chosen and sent to fight. The choice of level travels in the static fields of
 * ChaseOrders: the poster's button calls SelectLevel, and the hero panel then reads the level,
 * currency and price from there. Levels count from 0 and index the posters and the level tables
 * alike. Hero cards keep the order of the battleHeroInfo rows, so a card's place is also its row.
 */
#include "modes/ui/UniverseChaseOrdersManager.h"

#include "data/DataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/ItemsManager.h"
#include "items/Shortage.h"
#include "items/TopUp.h"
#include "items/ui/Cost.h"
#include "items/ui/Widgets.h"
#include "modes/rows/BattleHero.h"
#include "modes/rows/BattleTown.h"
#include "modes/rows/BattleTownConfig.h"
#include "modes/rows/GiftBattle.h"
#include "shell/BattleOrder.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

FIELDS(InfinityChallengeWindow, BasePanel<InfinityChallengeWindow>) {
    OPERATION(ButtonOfJoin);
    OPERATION(ButtonOfExit);
}
FIELDS(UniverseChaseOrdersManager, BasePanel<UniverseChaseOrdersManager>) {
    FIELD(orders);
    FIELD(remainTimesText);
    FIELD(countdownText);
    FIELD(countdown);
    FIELD(firstWinNote);
    OPERATION(ButtonOfStartChallenge);
}
FIELDS(HeroCardItemManager, Component) {
    FIELD(icon);
    FIELD(level);
    FIELD(stars);
    FIELD(mask);
    FIELD(highLight);
}
FIELDS(UniverseChaseOrdersHeroManager, BasePanel<UniverseChaseOrdersHeroManager>) {
    FIELD(CardParent);
    FIELD(JCard);
    FIELD(roleSelect);
    FIELD(heroName);
    FIELD(TodayRemainTimesTxt);
    FIELD(LevelCostText);
    FIELD(firstNum);
    FIELD(costTypes);
    FIELD(RewardsShow);
    FIELD(firstGift);
    FIELD(firstGiftIcon);
    OPERATION(BattleButton);
}

using namespace ModeViews;

namespace {
constexpr const char* kNoFightsLeft = "今日挑战次数已用完!";

Rows<BattleHero>& bhList() { return DataManager::Instance()->battleHeroInfo(); }

// Keeps the order of the rows, because BattleButton uses a card's place as an index into bhList.
List<JHeroCard> JHeros() {
    List<JHeroCard> heroes;
    for (const auto& row : bhList()) heroes.push_back({row->RoleID, row->Level, row->Quality});
    return heroes;
}

/// The currency, the fragments, and the goods of the best gift.
List<int> PossibleRewards(int level) {
    List<int> ids{ChaseOrders::btList()[level]->Type, IdOf(AllItems::KestorSkinFragment)};
    // Gift holds row numbers that count from 1, with 0 for no gift, hence gift - 1 below. The last
    // entry is taken as the best, so the list may not be empty.
    if (int gift = ChaseOrders::btcList()[level]->Gift.back()) {
        const GiftBattle& row = *ChaseOrders::gbList()[gift - 1];
        // An id that occurs in several groups may be added twice; ShowKinds drops the repeats.
        for (const List<int>& group : {row.Goods1, row.Goods3, row.Goods2})
            ids.insert(ids.end(), group.begin(), group.end());
    }
    return ids;
}
}  // namespace

void InfinityChallengeWindow::ButtonOfJoin() {
    LeaveWindowFor(*this, PanelName::UniverseChaseOrdersPanel);
    MDebug::Log("参加活动");
}

// ---- The levels

void UniverseChaseOrdersManager::_Awake() {
    // The loop reads btcList and btList, so the data is read first.
    ReadData();
    for (int level = 0; level < orders.Count(); level++) {
        // Stages of the chase orders follow one another, so level 2 is stage kFirstStage + 2.
        const MapData& stage = *MapDataManager::getMapData(kFirstStage + level);
        Ref<Object> poster = orders[level];
        poster->Find("Boss")->Get<Image>()->SetSprite(Portrait(*BossOf(stage)));
        Widgets::SetText(poster, "Name", BossOf(stage)->RoleName);
        Widgets::SetText(poster, "Level", "Level:" + stage.MapLevel);
        // Rates of 2, 5 and 3 would read "Pays x2 to x5". The list must have an entry, since
        // minmax has no answer for an empty one.
        auto [least, most] = std::ranges::minmax(btcList()[level]->Rate);
        Widgets::SetText(poster, "Most", "Pays x" + NumberText(least) + " to x" + NumberText(most));
        poster->Find("Stake/Cost")->Get<Cost>()->Show(btList()[level]->Type, btList()[level]->Price);
    }
}

// Sets isFirstWin anew from the day's wins; OnFrame relies on it to know whether the countdown is
// in view.
void UniverseChaseOrdersManager::Draw() {
    isFirstWin = GetTodayWin() == 0;
    remainTimesText->SetText(NumberText(GetTodayRemainCount()));
    firstWinNote->SetOn(isFirstWin);
    countdown->SetOn(!isFirstWin);
}

// The countdown runs to midnight and matters once today's first win is gone; until then its label
// is hidden and left alone.
void UniverseChaseOrdersManager::OnFrame() {
    if (!isFirstWin)
        countdownText->SetText(ChangeToGeneral(TimeDataManager::NextMidnight() - TimeDataManager::NowTime()));
}

// From a day upwards the seconds are dropped: 26 hours and 5 minutes give "1日2时5分", while 3 hours,
// 5 minutes and 9 seconds give "3时5分9秒".
std::string UniverseChaseOrdersManager::ChangeToGeneral(TimeSpan value) {
    std::string time = NumberText(value.Hours()) + "时" + NumberText(value.Minutes()) + "分";
    return value.Days() >= 1 ? NumberText(value.Days()) + "日" + time
                             : time + NumberText(value.Seconds()) + "秒";
}

// The level is selected before the hero panel opens, because that panel takes its level and price
// from the selection. With no fights left the selection stays but the panel does not open.
void UniverseChaseOrdersManager::ButtonOfStartChallenge(int level) {
    SelectLevel(level);
    if (GetTodayRemainCount() <= 0) return Toast(kNoFightsLeft);
    ShowPanel(PanelName::UniverseChaseOrdersHeroPanel);
}

// ---- The hero

void HeroCardItemManager::Show(const JHeroCard& hero, bool used) {
    // Kept for Select, which looks up the hero by it.
    roleID = hero.icon;
    isUsed = used;
    icon->SetSprite(UIGameManager::GetSprite(hero.icon, false));
    level->SetText("等级: " + NumberText(hero.level));
    SetQuality(hero.stars);
    mask->SetOn(used);
}

// The cards are filled first, as the search needs their current isUsed. The first hero who has not
// fought today is chosen; when all have, -1 leaves no choice and BattleButton asks for one.
void UniverseChaseOrdersHeroManager::_OnEnable() {
    ShowCards();
    auto free = std::ranges::find_if(gos, [](const auto& card) { return !card->isUsed; });
    Select(free == gos.end() ? -1 : (*free)->currentCardId);
}

void UniverseChaseOrdersHeroManager::Draw() {
    // A win leads back here, not to the levels.
    ChaseOrders::isFirstWin = ChaseOrders::GetTodayWin() == 0;
    // Comes after isFirstWin is brought up to date and before ShowLevel, which reads both the flag
    // and the selected level.
    ChaseOrders::SelectLevel(ChaseOrders::currentSelectLevel);
    ShowCards();
    ShowLevel();
}

// Takes away the model that Select put there; there is none if no hero was chosen.
void UniverseChaseOrdersHeroManager::_OnDisable() {
    if (Ref<Object> model = roleSelect->Child(0)) model->DestroyNow();
}

// A press reports the cell's place, and currentCardId stores the same number. Whether a hero has
// fought is looked up by role id, not by place.
void UniverseChaseOrdersHeroManager::ShowCards() {
    const List<JHeroCard> heroes = JHeros();
    HeroViews::ShowCells(gos, heroes.Count(), JCard, CardParent, "Cell",
                         Weak(this, [this](int id) { ButtonOfCard(id); }));
    for (int id = 0; id < heroes.Count(); id++) {
        gos[id]->currentCardId = id;
        gos[id]->Show(heroes[id], ChaseOrders::GetUsedRoleId().Contains(heroes[id].icon));
    }
}

void UniverseChaseOrdersHeroManager::ShowLevel() {
    const BattleTown& level = *ChaseOrders::btList()[ChaseOrders::currentSelectLevel];
    RewardsShow->ShowKinds(PossibleRewards(ChaseOrders::currentSelectLevel));
    // Place 0 is for diamonds; any other currency shows place 1.
    ShowOnly(costTypes, level.Type == IdOf(AllItems::Diamond) ? 0 : 1);
    LevelCostText->SetText(NumberText(level.Price));
    Cost::Tint(LevelCostText, ItemsManager::GetItems(level.Type) >= level.Price, {1, 1, 1, 1});
    TodayRemainTimesTxt->SetText("今日剩余次数:" + NumberText(ChaseOrders::GetTodayRemainCount()));
    firstGift->SetOn(ChaseOrders::isFirstWin);
    // FirstGift is a pair: the item's id, then its count.
    firstGiftIcon->SetSprite(UIGameManager::GetSprite(level.FirstGift[0], false));
    firstNum->SetText(NumberText(level.FirstGift[1]));
}

// Clears the light and the name before the test, so that -1 leaves no card lit. The cards must
// have been shown already, since the hero is found through the card's roleID.
void UniverseChaseOrdersHeroManager::Select(int id) {
    currentSelected = id;
    for (const auto& card : gos) card->UnSetSelected();
    heroName->SetText("");
    if (id < 0) return;
    gos[id]->SetSelected();
    Shared<HeroData> hero = RoleDataManager::Instance()->FindRoleNotClone(gos[id]->roleID);
    heroName->SetText(hero->RoleName);
    HeroViews::ShowModel(roleSelect, *hero);
}

// A refused press keeps the earlier choice.
void UniverseChaseOrdersHeroManager::ButtonOfCard(int id) {
    if (gos[id]->isUsed) return Toast("该英雄今日已出战，请选择其他英雄！");
    Select(id);
}

// The first failing check alone speaks: money, then a hero, then the fights left. A player short
// of money sees the offer even when no hero is chosen.
void UniverseChaseOrdersHeroManager::BattleButton() {
    if (ItemsManager::GetItems(ChaseOrders::currentCostType) < ChaseOrders::currentLevelCost)
        return OfferMore(ChaseOrders::currentCostType, ChaseOrders::currentLevelCost);
    if (currentSelected < 0) return Toast("请选择出站英雄！");
    if (ChaseOrders::GetTodayRemainCount() <= 0) return Toast(kNoFightsLeft);

    const BattleHero& row = *bhList()[currentSelected];
    MDebug::Log("当前出站英雄编号" + NumberText(row.RoleID));
    UIGameManager::Instance()->Enter(ChaseOrders::Order(row));
}
