// A panel that is open while something happens must show the same as one that is opened afterwards.
//
// Each panel is opened in a copy of the process, and each happening takes place in a further one. Then one
// copy looks at the open panel, and another one closes and opens it before it looks, at the same moment. OPEN
// names a panel, to try that one alone.
#include <regex>

#include "engine/content/Assets.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/Screens.h"
#include "events/welfare/WelfareRecord.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/WorldBoss.h"
#include "pvp/PVPDataManager.h"
#include "recharge/MonthCardSystem.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/ui/WSweepManager.h"
#include "support/Copies.h"
#include "support/GameRun.h"
#include "support/Players.h"
#include "trials/TrialRun.h"

namespace {

/// As a mail hands it out.
void Arrives(std::initializer_list<int> items, int count, int quality = 1) {
    for (int item : items) UIGameManager::AddAllData(item, count, OUTPUTTYPE::邮件, quality, true);
}

/// The real clock goes on, and the game with it.
void PassHours(double hours) {
    World::PassRealTime(hours * 3600);
    World::Frames(330);  // a new day is noticed every five seconds
}

struct Happening {
    const char* name;
    void (*happen)();
};
const Happening kHappenings[]{
    {"midnight",
     [] { PassHours((TimeDataManager::NextMidnight() - TimeDataManager::NowTime()).TotalHours()); }},
    {"two hours aside",
     [] {
         World::ReportPause(true);
         World::PassRealTime(2 * 3600);
         World::ReportPause(false);
     }},
    {"a parcel",
     [] {
         Arrives({6001, 6017, 6501, 6505, 3001, 3009, 1004, 1007, 4001, 4010}, 1, 3);
         Arrives({1, 2, 4, 8, 11, 16, 18, 19, 20, 24, 28, 31, 60, 200, 2001, 2004, 2032}, 5000);
     }},
    {"an empty purse",
     [] {
         for (AllItems money : {AllItems::Gold, AllItems::Diamond, AllItems::Plasma, AllItems::HonorCurrency})
             ItemsManager::AddItems(money, -ItemsManager::GetItems(money));
     }},
    {"a higher VIP level", [] {
         const int next = std::min(VipTowerSys::VipLevel() + 3, VipTowerSys::MAX_VIP_LEVEL);
         VipTowerSys::OnPaySuccess(VipTowerSys::GetVipInfo(next).totalMoney - VipTowerSys::TotalPay());
     }}};

/// Only then does a new day change anything.
void SpendHalfTheDay() {
    const DateTime now = TimeDataManager::DateToKeep();
    for (int i = 0; i < 2; i++) WSweepManager::ReduceRemainNum();
    PVPDataManager::SaveChallengeNum(3);
    WorldBoss::ReadData();
    WorldBoss::remainNum = 2;
    WorldBoss::SaveData();
    ChaseOrders::ReadData();
    ChaseOrders::SetTodayRemainCount(1);
    ChaseOrders::SetUsedId(5001);
    CapsuleStories::remainNum = 2;
    for (int card : {MonthCardSystem::kDiamondCard, MonthCardSystem::kFragmentCard}) {
        MonthCardSystem::SaveBuyMonthCard(card);
        MonthCardSystem::SaveGetMonthCard(card);
    }
    WelfareRecord::SetSevenDayData(1, now);
    WelfareRecord::SetMonthSignData(1, now, now.Month());
}

/// These may differ: what the expression finds in the panel's name and the path.
struct Exception {
    const char *where, *why;
};
const Exception kExceptions[]{
    {"/Caret#", "it blinks"},
    {"^VipPrivilegeShow_Window", "it stays at the level that was turned to"},
    {"^(PVPFamous_Window|SearchGameUnionPanel|PVPMainPanel .*/Top10/|PVPReadyFight)",
     "the service is asked at each showing"},
    {"^Chat_Window", "people talk on"},
    {"^(MainPanel .*/Banners/|DravikCallPanel .*/cellParent)", "they turn"},
    {"^BlessPanel .*/(Package/.*/Cell|surface/Info/)", "the crystal that was picked stays picked"},
    {"^(SuccessPanel|NormalFailPanel)", "a show is running"},
    {"^FightPanel .*/SwapTip", "it goes after a while"},
    {"^RotaryLottery_Window", "its prizes are dealt at each showing"},
    {"^LightVariation_Window", "its prizes are drawn at each showing"},
    {"^CreateAnUnion_Window", "it proposes another emblem at each showing"}};

bool MayDiffer(const std::string& where) {
    return std::ranges::any_of(kExceptions, [&](const Exception& exception) {
        return std::regex_search(where, std::regex(exception.where));
    });
}

bool IsBelow(const Object& object, const Object& top) {
    const Object* at = &object;
    while (at && at != &top) at = at->Parent().Get();
    return at;
}

std::string LookOf(const Graphic& graphic) {
    std::string look;
    static const std::regex seconds(":[0-9]{2}$|[0-9]+s$");  // a copy may be a frame ahead
    if (auto* label = dynamic_cast<const Label*>(&graphic))
        look = '"' + std::regex_replace(Replace(label->text, "\n", " "), seconds, "...") + '"';
    if (auto* image = dynamic_cast<const Image*>(&graphic)) {
        if (SpritePtr sprite = image->Shown()) look = sprite->name;
        if (image->kind == ImageKind::Filled) look += " " + NumberText(ToInt(image->fillAmount * 50)) + "/50";
    }
    return look + (graphic.effect.empty() ? "" : " " + graphic.effect);
}

/// A line for each text and picture that is seen in the panel.
std::string Look(const Object& panel) {
    std::map<std::string, int> alike;
    std::string lines;
    for (ScreenList::Item* item : ScreenList::Gather().items) {
        const Graphic& graphic = *item->graphic;
        if (item->fade < 0.05f || graphic.color.a < 0.05f || !IsBelow(*item->object, panel)) continue;
        const std::string path = ScreenDriver::PathOf(*item->object);
        if (auto* label = dynamic_cast<const Label*>(&graphic); label && label->text.empty()) continue;
        lines += path + "#" + NumberText(alike[path]++) + "\t" + LookOf(graphic) + "\n";
    }
    return lines;
}

std::map<std::string, std::string> Table(const std::string& lines) {
    std::map<std::string, std::string> table;
    for (const std::string& line : Split(lines, '\n'))
        if (size_t tab = line.find('\t'); tab != line.npos) table[line.substr(0, tab)] = line.substr(tab + 1);
    return table;
}

class Open : public GameRun, public testing::WithParamInterface<int> {
protected:
    static constexpr int kShares = 4;

    /// Every `every`th pair of a panel and a happening.
    void Try(int every) {
        ToHub();
        Players::ComeHalfWay();
        SpendHalfTheDay();
        Wait(2);
        ClearLog();
        int pair = 0, tried = 0;
        for (auto& [name, value] : EnumNames::Of(typeid(PanelName)).List()) {
            const char* wanted = std::getenv("OPEN");
            if (!Assets::HasTemplate(name) || value % kShares != GetParam() || (wanted && wanted != name))
                continue;
            List<const Happening*> happenings;
            for (const Happening& happening : kHappenings)
                if (wanted || pair++ % every == 0) happenings.push_back(&happening);
            if (happenings.empty()) continue;
            const std::string findings =
                InACopy([&] { return TryPanel(static_cast<PanelName>(value), happenings); }, 600);
            tried += happenings.Count();
            if (!findings.empty()) ADD_FAILURE() << name << "\n" << findings;
        }
        EXPECT_GT(tried, 0);
    }

private:
    std::string TryPanel(PanelName name, const List<const Happening*>& happenings) {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        panels->OpenPanel(name, true, true);
        Wait(2);
        if (!IsShown(name) || !Errors().empty()) return "";  // it wants a choice that was made before
        std::string findings;
        for (const Happening* happening : happenings)
            findings += InACopy([&] { return TryHappening(name, *happening); }, 300);
        return findings;
    }

    std::string TryHappening(PanelName name, const Happening& happening) {
        happening.happen();
        Frames(3);
        if (!IsShown(name)) return "";
        auto look = [&](bool anew) {
            return InACopy([&] {
                Ref<UIManagerBase> panels = UIManagerBase::Instances;
                Random::Seed(7);
                if (anew) panels->HidePanel(name);
                Frames();
                if (anew) panels->OpenPanel(name, true, true);
                Wait(3);
                return IsShown(name) ? Look(*panels->Find(name)) : "";
            });
        };
        const std::string looks[]{look(false), look(true)};
        for (const std::string& answer : looks)
            if (answer.starts_with("died"))
                return std::string("after ") + happening.name + ": " + answer + "\n";
        auto open = Table(looks[0]), anew = Table(looks[1]);
        for (auto& [path, seen] : anew) open.try_emplace(path, "nothing");
        std::string findings;
        for (auto& [path, seen] : open)
            if (const std::string now = anew.contains(path) ? anew[path] : "nothing";
                now != seen && !MayDiffer(EnumText(name) + " " + path))
                findings += std::string("after ") + happening.name + ": " + path + " shows " + seen +
                            ", opened anew " + now + "\n";
        return findings;
    }
};
class LongOpen : public Open {};

TEST_P(Open, PanelsFollowWhatHappens) { Try(12); }
TEST_P(LongOpen, PanelsFollowWhatHappens) { Try(1); }

INSTANTIATE_TEST_SUITE_P(, Open, testing::Values(0), ShareName);
INSTANTIATE_TEST_SUITE_P(, LongOpen, testing::Range(0, 4), ShareName);

}  // namespace
