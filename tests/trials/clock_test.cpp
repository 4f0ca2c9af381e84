// A wrong clock takes nothing and gives nothing. One player lives as time goes, others through the same days
// but for a night of wrong dates. On each visit everything is opened, and what it gives is taken: in the end
// it must have brought the same. Who owns what money buys would notice a loss, who owns none of it a gift,
// and a third kind buys it on a wrong date. VISITS='Mail|Packs' takes single ones.
#include <regex>

#include "data/base/JsonValue.h"
#include "engine/storage/Files.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenDriver.h"
#include "hometown/HometownDataManager.h"
#include "items/DailyBox.h"
#include "items/Deals.h"
#include "items/GiftDataManager.h"
#include "items/ItemsManager.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/WorldBoss.h"
#include "net/UnionManager.h"
#include "pvp/PVPDataManager.h"
#include "recharge/Memberships.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/Offers.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDatas.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Settings.h"
#include "skins/shop/SkinCard.h"
#include "stages/ui/WSweepManager.h"
#include "trials/Held.h"
#include "trials/Holdings.h"
#include "trials/TrialRun.h"

namespace {

// ---- What would take a player too long, or a walk through a scene

Counts spent;  ///< by name: the day's attempts, the hometown's energy

void SpendAttempts() {
    spent["duels"] += PVPDataManager::ReadChallengeNum();
    PVPDataManager::SaveChallengeNum(0);
    spent["attempts at Sabreth"] += WSweepManager::remainNum;
    WSweepManager::remainNum = 0;
    spent["stories"] += CapsuleStories::remainNum;
    CapsuleStories::remainNum = 0;
    spent["chase orders"] += ChaseOrders::GetTodayRemainCount();
    ChaseOrders::SetTodayRemainCount(0);
    WorldBoss::ReadData();
    spent["attempts at the world boss"] += std::exchange(WorldBoss::remainNum, 0);
    WorldBoss::SaveData();
    TrialAttempts::ReadData();
    for (int& left : TrialAttempts::remainNums) spent["form trials"] += std::exchange(left, 0);
    TrialAttempts::SaveData();
}

void EnterTheHometown() { HometownDataManager::Instance(); }
void TendTheHometown() {
    constexpr int kBox = 1;
    Ref<HometownDataManager> home = HometownDataManager::Instance();
    home->HaveAdvanceTaskWithReturn(HomeBuildingType::Tower);
    const int energy = home->TotalFuel();
    home->CollectFuel();
    // Each second of the visit makes a little.
    spent["tens of energy"] += RoundToInt(static_cast<float>(home->TotalFuel() - energy) / 10);
    home->ClearCCReward();
    if (home->GetBuildSFReward()->isFull) home->ClearSFReward();
    home->BuyFurnaceJob();
    if (home->GetBuildRCRewards()[kBox - 1]->itemId[0] != 0) home->ClearRCReward(kBox);
    home->StartRC(kBox);
}

// ---- A visit

/// Beyond the visits: pages further inside, and what the clock or a service brings.
const List<Flow> kMore{
    {"Store", {"open SixtyYuanGift_Window", "SixtyYuanGift_Window/Buy", "wait 1"}},  // counts the play money
    {"Mail", {"ConsumeAndSetting/mail", "wait 1"}},
    {"Skin card", {"MainPanel/Skins", "wait 1", "SkinShopPanel/TabCard", "wait 1"}},
    {"Packs", {"open BackpackPanel", "?BackpackPanel/Packs", "?BackpackPanel/ManagerButton", "wait 1"}},
    {"Membership", {"open MembersGift_Window"}},
    {"Legend membership", {"open IOSLegendMemberGift_Window"}},
    {"Guild tasks", {"?MainPanel/Guild", "wait 1", "?UnionPanel/Tasks"}},
    {"Red packets", {"?MainPanel/Guild", "wait 1", "?UnionPanel/Packets"}},
    {"Hometown's work", {EnterTheHometown, "wait 2", TendTheHometown}},
    {"Attempts", {SpendAttempts}}};

/// Whatever is called so gives something.
const std::regex kGifts(
    "(Get|Claim|ClaimAll|getAward.*|getButton|freeButton|[rR]eciv[a-z]*(Btn)?|Draw|CallOne|BtnWorship)");
/// The windows that it may open, and what is pressed there.
const List<std::pair<std::string, std::string>> kAnswers{{"GetHeroFragment_Window", "BtnSure"},
                                                         {"MakeSureGetFragment_Window", "BtnSure"},
                                                         {"SkinShopMonthCardSelect_Window", "Sure"},
                                                         {"PopLayer", "Sure"},
                                                         {"ReceiveReward_Window", "Close"}};

class WrongClock : public TrialRun {
protected:
    void Take(const std::string& gift) {
        Play({"?" + gift, "wait 1"});
        for (auto& [window, answer] : kAnswers)
            if (const Ref<Object> shown = ScreenDriver::Find(window); shown && shown->IsOn())
                Play({"?" + window + "/" + answer, "wait 1"});
    }

    void TakeAll(std::set<std::string>& taken) {
        while (const Ref<Object> gift = NextGift(taken)) {
            const std::string path = ScreenDriver::PathOf(*gift);
            taken.insert(path);
            Take(path);  // others may be shown now
        }
    }
    static Ref<Object> NextGift(const std::set<std::string>& taken) {
        for (const Ref<Object>& top : World::TopObjects())
            for (const Ref<Control>& control : top->GetAllBelow<Control>()) {
                Object& object = control->Owner();
                if (std::regex_match(object.Name(), kGifts) &&
                    !taken.contains(ScreenDriver::PathOf(object)) && ScreenDriver::WhyNot(object).empty())
                    return &object;
            }
        return {};
    }

    /// Only the first summon of a day is free, and the daily box is the only pack.
    static void PutAwayPacksAndTickets() {
        GiftDataManager::Instance()->GiftList.clear();
        SaveDatas::Instance()->SaveGiftList();
        for (AllItems ticket : {AllItems::LightStone, AllItems::SourceStone})
            ItemsManager::AddItems(ticket, -ItemsManager::GetItems(ticket));
    }

    /// Every `every`th thing that money buys and time runs for.
    static void Buy(int every) {
        const List<Deal> all{Offers::DailyBox(),           Memberships::kMember.Offer(), SkinCard::Offer(),
                             Memberships::kLegend.Offer(), Offers::MonthCard(0),         Offers::MonthCard(1),
                             Offers::DailyPack(0),         Offers::DailyPack(3)};
        for (int i = 0; i < all.Count(); i += every) Deals::Deliver(all[i]);
        HometownDataManager::Instance()->Owner().DestroyNow();
        MPlayerPrefs::DeleteKey("homeLastBox");  // this hometown begins now
        HometownDataManager::SaveGame(
            HomeSaveData{.hasData = true, .totalFuel = 5000, .buildLevel = {7, 5, 5, 3, 3, 1}}.ToString());
        const Shared<BuildLevel> next = HometownDataManager::GetBuildingLevel(1, 8);
        for (int i = 0; i < next->ItemId.Count(); i++)
            UIGameManager::AddAllData(next->ItemId[i], next->ItemNum[i], OUTPUTTYPE::NotSent, 1, false);
        EXPECT_TRUE(
            HometownDataManager::Instance()->AddAdvanceTask(HomeBuildingType::Tower, HomeTaskType::Upgrade));
        UnionManager::ApplyJoinUnion(1, 100, [](auto&) {});
    }

    /// For how many days what was bought still runs, by the visit that takes its rewards.
    static Counts DaysLeft(const std::regex& visits) {
        SkinCard::ClearData();
        DailyBox box;
        box.GetQuorlenRemainTimes();
        const auto days = [](double seconds) {
            return std::max<int64_t>(0, static_cast<int64_t>(std::ceil(seconds / (24 * 3600))));
        };
        Counts all{{"GiftCenter_Window", days(MonthCardSystem::CalculateCardReminingTime(0))},
                   {"Skin card", days((SkinCard::End() - ServerClock::Now()).TotalSeconds())},
                   {"Packs", box.QuorlenRemainTimes}};
        std::erase_if(all, [&](auto& entry) { return !std::regex_match(entry.first, visits); });
        return all;
    }

    /// Whose fragments come is chosen anew each time.
    static Counts Owned() {
        Counts all = Holdings();
        for (int item = ItemRange::Fragments.first; item <= ItemRange::Fragments.last; item++)
            if (auto entry = all.extract(ItemKey(item))) all["fragments"] += entry.mapped();
        all.insert(spent.begin(), spent.end());
        return all;
    }
};

/// Writes down what the player held when it began, and what each panel brought.
TEST_F(WrongClock, DISABLED_OneVisit) {
    DateTime now;
    ASSERT_TRUE(ParseDateTime(PartText("DATE"), now));
    Time::SetDate(now);
    TimeDataManager::ServerTime = now;
    Settings::Set("phone.playMoney", "5");
    afterFrame = [] { Random::Seed(1); };  // each visit draws the same
    World::LoadSceneNow("First");
    ASSERT_EQ(Play(kToTitle), "");
    ASSERT_EQ(Play(kToTown), "");
    if (PartNumber("SETTLES")) PutAwayPacksAndTickets();
    if (const int every = PartNumber("BUYS")) Buy(every);
    EXPECT_EQ(Play({"wait 1", "home"}), "");

    std::string held;
    for (auto& [name, value] : Held(true)) held += name + "\t" + value + "\n";
    Files::Write(data + "/held.txt", held);
    Counts came;
    const std::regex wanted(PartText("VISITS"));
    Files::Write(data + "/days.txt", ToLine(DaysLeft(wanted)));
    List<Flow> visits = Visits();
    visits.insert(visits.end(), kMore.begin(), kMore.end());
    for (const Flow& visit : visits) {
        if (!std::regex_match(visit.name, wanted)) continue;
        const Counts before = Owned();
        std::set<std::string> taken;
        for (const Step& step : visit.steps) {
            EXPECT_EQ(Play({step}), "") << visit.name;
            TakeAll(taken);
        }
        ASSERT_EQ(Play({"home"}), "") << visit.name;
        for (auto& [name, count] : Change(before, Owned())) came[visit.name + ": " + name] = count;
    }
    Files::Write(data + "/came.txt", ToLine(came));
    EXPECT_EQ(Failures(), "");
    World::ReportQuit();
}

// ---- The lives

const DateTime kFirstStart(2025, 5, 5, 12), kFirstNight(2025, 5, 6, 2), kFirstNoon(2025, 5, 6, 12);

struct Life {
    std::string name;
    DateTime start = kFirstStart;       ///< the first date that the clock shows
    List<DateTime> night{kFirstNight};  ///< what it shows on the visits of the first night
    int daysMore = 0;                   ///< the wrong dates, each of which brings what a day brings
    Counts came = {}, most = {};        ///< in all; on one visit
    State held = {};                    ///< at the last one,
    Counts daysLeft = {};               ///< and of what runs for days
    double cents = 0;                   ///< of play money
};

const Life kAsTimeGoes{"as time goes"},
    kAYearAhead{"a year ahead", kFirstStart, {DateTime(2026, 5, 6, 1), kFirstNight}, 1},
    kAYearBehind{"a year behind", kFirstStart, {DateTime(2024, 5, 6, 1), kFirstNight}, 1},
    kFlatBattery{"a flat battery", kFirstStart, {DateTime(1970, 1, 1, 1), kFirstNight}, 1},
    kOneAfterAnother{
        "one wrong date after another",
        kFirstStart,
        {DateTime(2025, 4, 3, 1), DateTime(2026, 5, 6, 1), DateTime(2025, 6, 19, 1), kFirstNight},
        3},
    kSixHoursBack{
        "six hours back over midnight", kFirstStart, {kFirstNight, kFirstNight.AddSeconds(-6 * 3600)}},
    kFirstIn1970{"a first start in 1970", DateTime(1970, 1, 1, 12), {kFirstNight}, 1},
    kFirstAYearAhead{"a first start a year ahead", DateTime(2026, 5, 5, 12), {kFirstNight}, 1};

/// What a kind of player buys of the things that money buys.
struct Purchases {
    int every = 0;         ///< the first one, and each that comes so many later; 0: none
    bool atNight = false;  ///< on the night's first date, else on the evening before
};

class Lives : public WrongClock {
protected:
    /// Up to the end of the first night.
    void Begin(const List<Life>& all, Purchases purchases, const std::string& visits = ".*") {
        lives_ = all, visits_ = visits;
        const auto twin = [this](const Life& life) {
            return std::ranges::find(lives_, life.start, &Life::start);
        };
        const auto unlessTwin = [&](const Life& life, DateTime date) {
            return &*twin(life) == &life ? date : DateTime();
        };
        Play("TrialRun.DISABLED_MakesAPlayer", [&](auto& life) { return unlessTwin(life, life.start); });
        if (std::ranges::count(lives_, kFirstStart, &Life::start) < lives_.Count()) {
            Visit([](auto& life) { return life.start == kFirstStart ? DateTime() : life.start; },
                  {{"SETTLES", 1}});
            Visit([&](auto& life) { return unlessTwin(life, kFirstStart.AddSeconds(3600)); },
                  {{"SETTLES", 1}});
            // Nobody can tell how long ago an odd date was.
            for (Life& life : lives_)
                std::erase_if(life.came, [](auto& came) { return came.first.starts_with("Hometown"); });
        }
        Visit([&](auto& life) { return unlessTwin(life, kFirstStart.AddSeconds(6 * 3600)); },
              {{"SETTLES", 1}, {"BUYS", purchases.atNight ? 0 : purchases.every}});
        for (Life& life : lives_)
            if (const Life& other = *twin(life); &other != &life) {
                CopyPlayer(Folder(other), Folder(life));
                life.came = other.came, life.most = other.most, life.cents = other.cents;
            }
        const auto isOver = [](int i) { return [i](auto& life) { return !life.night.HasIndex(i); }; };
        for (int i = 0; !std::ranges::all_of(lives_, isOver(i)); i++)
            Visit([i](auto& life) { return life.night.HasIndex(i) ? life.night[i] : DateTime(); },
                  {{"BUYS", purchases.atNight && i == 0 ? purchases.every : 0}});
    }
    /// A visit at noon of each of these days.
    void Pass(std::initializer_list<int> days) {
        daysMissed_ = *(days.end() - 1) + 1 - static_cast<int>(days.size());
        for (int day : days) Visit([day](auto&) { return kFirstNoon.AddDays(day); });
    }
    /// The first life is the sound one.
    void Compare() {
        for (const Life& life : lives_) {
            const std::string differences = Differences(lives_[0], life);
            EXPECT_TRUE(differences.empty()) << life.name << ":\n" << differences;
        }
    }
    /// With a day more, a gift of these days has come already.
    void LookAhead(std::initializer_list<int> days) {
        const Life now = lives_[0];
        for (int day : days)
            Visit([&](auto& life) { return life.name == now.name ? kFirstNoon.AddDays(day) : DateTime(); });
        const Counts most = std::exchange(lives_[0], now).most;
        lives_[0].most = most;
    }

private:
    void Visit(const std::function<DateTime(const Life&)>& date, const std::vector<Variable>& more = {}) {
        Play("WrongClock.DISABLED_OneVisit", date, more);
        for (Life& life : lives_)
            if (date(life) != DateTime()) Note(life);
    }

    /// In all lives that have a date for it, side by side.
    void Play(const std::string& part, const std::function<DateTime(const Life&)>& date,
              const std::vector<Variable>& more = {}) {
        std::vector<Variable> variables{{"PLAYED", 0}, {"SETTLES", 0}, {"BUYS", 0}, {"VISITS", visits_}};
        variables.insert(variables.end(), more.begin(), more.end());
        std::map<std::string, std::unique_ptr<Process>> playing;
        for (const Life& life : lives_) {
            if (date(life) == DateTime()) continue;
            variables.emplace_back("DATE", DateTimeText(date(life)));
            playing[life.name].reset(new Process(StartPart(part, Folder(life), variables)));
        }
        for (auto& [life, process] : playing)
            if (process->Wait() != 0) throw std::runtime_error(part + ", " + life + "\n" + process->Out());
    }

    void Note(Life& life) {
        const std::string folder = Folder(life);
        std::string text;
        Files::Read(folder + "/came.txt", text);
        Counts came = FromLine(text);
        Files::Read(folder + "/phone/state.json", text);
        const double cents = JsonValue::Parse(text)["purse"]["cents"].Float();
        came["play money, in cents"] = static_cast<int64_t>(cents - std::exchange(life.cents, cents));
        for (auto& [name, count] : came) {
            life.came[name] += count;
            life.most[name] = std::max(life.most[name], std::abs(count));
        }
        Files::Read(folder + "/days.txt", text);
        life.daysLeft = FromLine(text);
        Files::Read(folder + "/held.txt", text);
        life.held.clear();
        for (const std::string& line : Split(text, '\n'))
            if (const size_t tab = line.find('\t'); tab != line.npos)
                life.held[line.substr(0, tab)] = line.substr(tab + 1);
    }

    /// One a line: what came, and what was bought, without the mistake and with it.
    std::string Differences(Life sound, Life life) const {
        static const std::regex bought("pack.*|building .*|player (VIP|paid)");
        std::ostringstream lines;
        Counts all = life.came;
        all.insert(sound.came.begin(), sound.came.end());
        for (auto& [name, ignored] : all) {
            const int64_t without = std::abs(sound.came[name]), with = std::abs(life.came[name]),
                          more = life.daysMore * sound.most[name];
            if (with < without || with > without + more)
                lines << name << ": " << sound.came[name] << " -> " << life.came[name] << "\n";
        }
        State held = life.held;
        held.insert(sound.held.begin(), sound.held.end());
        for (auto& [name, ignored] : held) {
            if (std::regex_match(name, bought) && sound.held[name] != life.held[name])
                lines << name << ": " << sound.held[name] << " -> " << life.held[name] << "\n";
        }
        // A wrong date may have taken its day's reward. After it the days on which nobody comes take none.
        for (auto& [name, days] : life.daysLeft)
            if (const int64_t right = sound.daysLeft[name];
                days < right - life.daysMore || days > right + (life.daysMore ? daysMissed_ : 0))
                lines << name << ": " << right << " days left -> " << days << "\n";
        return lines.str();
    }

    std::string Folder(const Life& life) const { return data + "/" + life.name; }

    List<Life> lives_;
    std::string visits_;
    int daysMissed_ = 0;
};

TEST_F(Lives, OneVisitOnAWrongDateTakesAndGivesNothing) {
    Begin({kAsTimeGoes, kAYearAhead, kSixHoursBack}, {.every = 2},
          "GiftCenter_Window|RotaryLottery_Window|BackpackPanel|Packs|SkinShopPanel|Skin card|Membership|"
          "Legend membership|Attempts");
    Pass({0});
    Compare();
}

struct LongLives : Lives, testing::WithParamInterface<Purchases> {};

TEST_P(LongLives, ANightOfWrongDatesTakesAndGivesNothing) {
    const char* wanted = std::getenv("VISITS");
    Begin({kAsTimeGoes, kAYearAhead, kAYearBehind, kFlatBattery, kOneAfterAnother, kSixHoursBack,
           kFirstIn1970, kFirstAYearAhead},
          GetParam(), wanted ? wanted : ".*");
    Pass({0, 1, 2, 4, 7, 10, 13});
    LookAhead({14, 15});
    Compare();
}
INSTANTIATE_TEST_SUITE_P(, LongLives, testing::Values(Purchases{}, Purchases{1}, Purchases{1, true}),
                         [](auto& purchases) {
                             return purchases.param.atNight ? "BuysAtNight"
                                    : purchases.param.every ? "OwnsAll"
                                                            : "OwnsNothing";
                         });

}  // namespace
