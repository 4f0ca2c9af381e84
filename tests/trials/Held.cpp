/*
 * Walks through the game's models and writes what it finds into one map of texts. Held makes a
 * Reader and passes it through seven functions, one for each area, which share nothing but its
 * state. The Reader decides whether a missing model is made or left out, and turns pieces of gear
 * into words. Put replaces an entry and Add sums into it, so the names must keep the areas apart:
 * "hero ", "item ", "deed " and so on.
 */
#include "trials/Held.h"

#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "events/AchievementDataManager.h"
#include "events/festival/FestivalRecord.h"
#include "events/missions/EpicMissions.h"
#include "events/welfare/WelfareRecord.h"
#include "gear/cards/CardDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/SkillData.h"
#include "hometown/HometownDataManager.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/rows/GiftData.h"
#include "items/shop/SummonState.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/PSTDataManager.h"
#include "recharge/GiftCenterRecord.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"

namespace {

// The Of texts also serve as names in Goods, where two pieces are alike just when their texts are
// equal. A field that Of leaves out is therefore a difference that nobody sees.
class Reader {
public:
    explicit Reader(bool whole) : whole_(whole) {}
    State state;

    template <class T>
    Ref<T> Live() const {
        // Without `whole` this is null for a model that does not exist yet, so the callers test it
        // and leave out its entries.
        return whole_ ? T::Instance() : World::FindFirst<T>();
    }
    void Put(const std::string& name, const std::string& text) { state[name] = text; }
    void Put(const std::string& name, int64_t number) { state[name] = std::to_string(number); }
    void PutAll(const std::string& name, const List<int>& numbers) { state[name] = Text(numbers); }
    /// Things that are alike are counted.
    void Add(const std::string& name, int64_t count = 1) {
        // A first piece gives "1", and another like it makes that "2". Zero adds no entry, so
        // nothing and none look the same. An entry that is there already must be a number, or
        // stoll throws.
        if (count != 0) Put(name, count + (state.contains(name) ? std::stoll(state[name]) : 0));
    }

    static std::string Text(const auto& numbers) {
        std::string text;
        // The cast lets bools and enums through as well as ints. Each number ends with a blank, so
        // {1, 0, 3} gives "1 0 3 " and another list can follow directly.
        for (auto number : numbers) text += NumberText(static_cast<int>(number)) + " ";
        return text;
    }
    static std::string Attributes(const auto& attributes) {
        std::string text;
        // Empty places are skipped without a mark, so the text tells which attributes there are
        // but not in which place. Each begins with a blank, to follow other words: " 3:10 4:5".
        for (auto& one : attributes)
            if (one) text += " " + NumberText(one->ID) + ":" + NumberText(one->Value);
        return text;
    }
    static std::string Of(const EquipmentData& piece) {
        // Piece 12 at level 3 with the attributes 4 and 7 reads "12 level 3 +4 7 ".
        return NumberText(piece.ID) + " level " + NumberText(piece.Level) + " +" +
               Text(piece.changeAttributeID);
    }
    static std::string Of(const RunesData& rune) {
        return NumberText(rune.ID) + " level " + NumberText(rune.Level) + " exp " +
               NumberText(rune.TotalExp) + (rune.isLocked ? " locked" : "");
    }
    static std::string Of(const ZectersData& zecter) {
        return NumberText(zecter.ID) + " stars " + NumberText(zecter.Quality) + " exp " +
               NumberText(zecter.TotalExp) + Attributes(zecter.Attribute);
    }
    static std::string Of(const CardData& card) {
        return NumberText(card.id) + " stars " + NumberText(card.Quality) + Attributes(card.Attribute);
    }
    static std::string All(const auto& slots) {
        std::string text;
        // An empty slot is written as "-", so that the others keep their places: nothing in the
        // first slot and a card in the second give "-; 7 stars 2; ".
        for (auto& one : slots) text += (one ? Of(*one) : "-") + "; ";
        return text;
    }

private:
    bool whole_;
};

void Heroes(Reader& all) {
    const auto roster = all.Live<RoleDataManager>();
    if (!roster) return;
    for (auto& hero : roster->RoleList) {
        // Heroes who are not owned leave no entry at all, so a newly won one shows up as a whole
        // group of new names.
        if (!hero->isOwn) continue;
        const std::string name = "hero " + NumberText(hero->BaseID()) + " ";
        all.Put(name + "level", hero->Level);
        all.Put(name + "stars", hero->Quality);
        all.Put(name + "exp", hero->RoleExp);
        all.Put(name + "break exp", hero->breakExp);
        // The names are built on BaseID, so another RoleID changes this one value and does not
        // look like another hero.
        all.Put(name + "wears form", hero->RoleID);
        all.Put(name + "ties", Reader::Text(hero->tiesLevel));
        std::string skills;
        for (auto& skill : hero->OwnSkills)
            skills += skill ? NumberText(skill->ID) + ":" + NumberText(skill->Level) + " " : "- ";
        // An empty skill place becomes "- ", which keeps the later ones in order.
        all.Put(name + "skills", skills);
        all.Put(name + "equipment", Reader::All(hero->Equipments));
        all.Put(name + "runes", Reader::All(hero->Rune));
        all.Put(name + "zecter", hero->Zecter ? Reader::Of(*hero->Zecter) : "-");
        // Only filled sockets are written, each under its own name, such as "hero 5004 gem 2/1"
        // for skin 2 and slot 1.
        for (auto& [skin, sockets] : hero->SkinEquipmentDic)
            for (auto& [slot, gem] : sockets)
                if (gem) all.Put(name + "gem " + NumberText(skin) + "/" + NumberText(slot), gem->ToString());
    }
    for (auto& form : roster->SkinList)
        if (form->isOwn) all.Put("form " + NumberText(form->RoleID), "owned");
    // This list and the next are written without asking whether the form is owned, so a form can
    // have a level or growth here and no "owned" entry.
    for (auto& form : roster->SkinLevelList)
        all.Put("form " + NumberText(form->RoleID) + " level", form->SkinLevel);
    for (auto& form : roster->SkinInfoLsit)
        all.PutAll("form " + NumberText(form->RoleID) + " growth",
                   {form->Level, form->Quality, form->RoleExp, form->breakExp});
}

void Profile(Reader& all) {
    if (const auto hub = World::FindFirst<UIGameManager>(); hub && all.Live<RoleDataManager>())
        for (int slot = 0; slot < hub->ToPlayRole.Count(); slot++) {
            // Before the first hero is chosen, a start puts up one who is not owned.
            const Shared<HeroData>& hero = hub->ToPlayRole[slot];
            // An empty place and a hero who is not owned both give 0.
            all.Put("team " + NumberText(slot), hero && hero->isOwn ? hero->BaseID() : 0);
        }
    const auto profile = all.Live<PlayerDataManager>();
    if (!profile) return;
    const PlayerData& player = profile->Player;
    all.Put("player name", player.PlayerName);
    all.Put("player icon", player.icon);
    all.Put("player exp", player.Exp);
    all.Put("player level", player.Level);
    all.Put("player stage", player.Scene);
    all.Put("player elite stage", player.EliteScene);
    all.Put("player VIP", player.vipLevel);
    all.Put("player paid", player.totalPay);
    // Add leaves out stages with no stars. The wins left below go through Put instead, so there a
    // 0 is written.
    for (auto& [stage, stars] : profile->LevelStars) all.Add("stars of stage " + stage, stars);
    for (auto& [stage, stars] : profile->EliteLevelStars) all.Add("stars of elite stage " + stage, stars);
    for (auto& [stage, left] : MapDataManager::DropTimesDic) all.Put("wins left of stage " + stage, left);
}

void Goods(Reader& all) {
    // These amounts are put before the bag is added. The other way round, Put would wipe out a sum
    // already made under the same name.
    for (AllItems money : {AllItems::Diamond, AllItems::Gold, AllItems::Energy, AllItems::HonorCurrency})
        all.Put("item " + NumberText(IdOf(money)), ItemsManager::GetItems(money));
    // An item that lies in more than one list gets one entry: 3 in one and 2 in another give "5".
    if (const auto bag = all.Live<ItemDataManager>())
        for (auto* list : {&bag->PropList, &bag->DebrisList, &bag->ItemSellList})
            for (auto& item : *list) all.Add("item " + NumberText(item->ItemID), item->Amount);
    if (const auto packs = all.Live<GiftDataManager>())
        for (auto& pack : packs->GiftList) all.Add("pack " + NumberText(pack->ID));
    // From here on the description is the name and the number of such pieces is the value. Raising
    // the level of one of two equal pieces lowers the old count to "1" and adds a new name.
    if (const auto store = all.Live<EquipmentDataManager>())
        for (auto& piece : store->EquipmentList) all.Add("equipment " + Reader::Of(*piece));
    if (const auto store = all.Live<ZecterDataManager>())
        for (auto& zecter : store->ZecterList) all.Add("zecter " + Reader::Of(*zecter));
    if (const auto store = all.Live<RuneDataManager>())
        for (auto& rune : store->RuneList) all.Add("rune " + Reader::Of(*rune));
    if (const auto store = all.Live<PowerGemDataManager>())
        for (auto& gem : store->SkinPowerGemList) all.Add("gem " + gem->ToString());
    if (const auto store = all.Live<CardDataManager>()) {
        for (auto& card : store->CardList) all.Add("card " + Reader::Of(*card));
        // Worn cards go by slot and not by count, so moving a card to another slot shows as a
        // change.
        all.Put("worn cards", Reader::All(store->CardEquipList));
    }
}

void Deeds(Reader& all) {
    if (EpicMissions::saveData)
        all.PutAll("epic mission", {EpicMissions::saveData->ID, EpicMissions::saveData->state,
                                    EpicMissions::saveData->missonCount});
    const auto deeds = all.Live<AchievementDataManager>();
    if (!deeds) return;
    // Only what differs from an untouched row is written, so a deed without progress has no entry.
    for (auto& row : deeds->getAchievementList()) {
        const std::string name = "deed " + NumberText(row->ID) + " ";
        if (row->isAwardGet) all.Put(name + "claimed", "yes");
        if (row->isTeachFinish) all.Put(name + "taught", "yes");
        if (row->isShow) all.Put(name + "announced", "yes");
        // Both numbers are written as soon as one is not zero, so three passes alone give "3 0 ".
        if (row->passedTimes || row->intensifyTimes)
            all.PutAll(name + "steps", {row->passedTimes, row->intensifyTimes});
    }
    // In these lists a figure is known only by its place, so moving or inserting one changes the
    // whole text even if the game holds the same.
    all.PutAll("deeds today",
               {deeds->CurrentDailyAchievementCount, deeds->FinishStoryModeTimesToday,
                deeds->EnterPVPTimesToday, deeds->WinPVPTimesToday, deeds->FinishPrisionTimesToday,
                deeds->FinishPSTowerTimesToday, deeds->EquipmentLevelUpTimesToday});
    all.PutAll("deeds",
               {deeds->FinishStoryModeTimesTotal, deeds->EnterPVPTimesTotal, deeds->FinishPrisionTimesTotal,
                deeds->FinishPSTowerTimesTotal, deeds->EquipmentNumber, deeds->EquipmentLevelUpTimesTotal,
                deeds->RuneNumber, deeds->CardNumber, deeds->ZecterNumber});
    all.PutAll("journey", {deeds->endJoureny, deeds->selectRoleId});
}

/// Counts and claims of the day, the week and the event.
void Days(Reader& all) {
    // These records are static and do not go through Live, so they are read whether or not `whole`
    // is set. ReadData comes before the fields are taken.
    SummonState::ReadData();
    all.Put("summons", NumberText(SummonState::freeToday) + " " + NumberText(SummonState::normalNum) + " " +
                           SummonState::GetTodayTenCall() + " " +
                           DateText(SummonState::lastSFreeDate.When()));
    ChaseOrders::ReadData();
    all.PutAll("chase orders",
               {ChaseOrders::todayWinNum, ChaseOrders::GetTodayRemainCount(), ChaseOrders::firstTime});
    all.PutAll("chase orders' heroes", ChaseOrders::usedId);
    // The slash marks where the first list ends: {1, 2} and {3} give "1 2 / 3 ", while {1} and {2,
    // 3} give "1 / 2 3 ".
    all.Put("chase orders' pools",
            Reader::Text(ChaseOrders::currentPool) + "/ " + Reader::Text(ChaseOrders::currentRateProgress));
    TrialAttempts::ReadData();
    all.PutAll("form trials", TrialAttempts::remainNums);
    TrialHeroes::ReadData();
    // Each level has its own entry, and one without used heroes has an empty text, not a missing
    // name.
    for (int level = 0; level < TrialHeroes::usedRoleId.Count(); level++)
        all.PutAll("form trial " + NumberText(level) + "'s heroes", TrialHeroes::usedRoleId[level]);
    if (const auto tower = all.Live<PSTDataManager>()) {
        for (int i = 0; i < tower->TowerList.Count(); i++)
            all.Put("tower " + NumberText(i), tower->TowerList[i].ToString());
        all.PutAll("tower's heroes", tower->usedRoleId);
    }
    all.PutAll("sign-ins", {WelfareRecord::GetSevenDayNum(), WelfareRecord::GetMonthGetNum(),
                            WelfareRecord::GetMonthLastMonth(), WelfareRecord::GetOnlineGotId(),
                            WelfareRecord::GetNoonState(), WelfareRecord::GetNightState()});
    all.Put("festival",
            Reader::Text(FestivalRecord::GetIsGotAward()) + Reader::Text(FestivalRecord::GetConChargeGot()) +
                Reader::Text(List<int>{FestivalRecord::GetTotalPay(), FestivalRecord::GetChargeCount(),
                                       FestivalRecord::GetRotaryCount(), FestivalRecord::GetTenTimes()}));
    // Each of the two cards has one text of two dates, first the purchase and then the last
    // collection.
    for (int card : {0, 1})
        all.Put("month card " + NumberText(card), DateText(GiftCenterRecord::GetBuyDate(card)) + " " +
                                                      DateText(GiftCenterRecord::GetGetDate(card).When()));
    all.Put(
        "gift centre",
        Reader::Text(GiftCenterRecord::GetGetList()) + Reader::Text(GiftCenterRecord::GetPayState()) +
            Reader::Text(GiftCenterRecord::GetRebateBuyState()) +
            Reader::Text(List<int>{GiftCenterRecord::GetTodayPay(), GiftCenterRecord::GetAdvanceBuyNum()}));
}

void Home(Reader& all) {
    const auto home = all.Live<HometownDataManager>();
    if (!home) return;
    for (auto& building : home->GetHomeBuildingDatas())
        all.PutAll("building " + NumberText(building->id), {building->level, building->changeLv});
    all.Put("fuel", home->TotalFuel());
    // A start time of zero means that no work is under way, and such tasks are left out. The core
    // boxes below follow the same rule.
    for (auto& task : home->GetAdvanceTasks())
        if (task->startTime) all.Put("building work " + NumberText(task->id), task->ToString());
    all.Put("supplies",
            Reader::Text(home->GetBuildCCReward()->itemId) + Reader::Text(home->GetBuildCCReward()->itemNum));
    all.Put("furnace", home->GetBuildSFReward()->ToString());
    for (auto& box : home->GetBuildRCRewards())
        if (box->startTime) all.Put("core box " + NumberText(box->id), box->ToString());
    // The port is not part of the name built here, so expeditions with equal texts from different
    // ports are counted together.
    for (HomeBuildingType port : kAirports)
        for (auto& task : home->GetAirPortTasks(port))
            if (task->IsGoing()) all.Add("expedition " + task->ToString());
}

void NamedValues(Reader& all) {
    // The name does not tell which of the three tables an entry came from. If a name stands in two
    // of them, the later table's value replaces the earlier one.
    for (auto& table :
         {MPlayerPrefs::get30String(), MPlayerPrefs::get31String(), MPlayerPrefs::get32String()})
        for (const std::string& entry : Split(table, ';'))
            if (!entry.empty())
                all.Put("value " + entry.substr(0, entry.find('=')), entry.substr(entry.find('=') + 1));
}

}  // namespace

State Held(bool whole) {
    Reader all(whole);
    // A new area needs the same signature as the others, since the list is one of plain function
    // pointers.
    for (auto part : {Heroes, Profile, Goods, Deeds, Days, Home, NamedValues}) part(all);
    // A member of a local object is not moved by itself on return, so without std::move the whole
    // map would be copied.
    return std::move(all.state);
}
