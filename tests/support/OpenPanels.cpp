#include "support/OpenPanels.h"

#include <regex>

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

namespace {

/// As a mail hands it out.
void Arrives(std::initializer_list<int> items, int count, int quality = 1) {
    for (int item : items) UIGameManager::AddAllData(item, count, OUTPUTTYPE::Mail, quality, true);
}

/// The real clock goes on, and the game with it.
void PassHours(double hours) {
    World::PassRealTime(hours * 3600);
    World::Frames(330);  // a new day is noticed every five seconds
}

bool IsBelow(const Object& object, const Object& top) {
    const Object* at = &object;
    while (at && at != &top) at = at->Parent().Get();
    return at;
}

std::string LookOf(const Graphic& graphic) {
    std::string look;
    static const std::regex seconds(
        ":[0-9]{2}$|[0-9]+s$|[0-9]+hour[0-9]+min$");  // a copy may be a frame ahead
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

}  // namespace

namespace OpenPanels {

const std::vector<Happening> kHappenings{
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

std::map<std::string, std::string> Stale(PanelName panel, const std::function<void()>& openAnew) {
    constexpr int kUntilStill = 180;  // frames
    std::map<std::string, std::string> seen[2];
    for (bool anew : {false, true}) {
        const std::string look = InACopy([&] {
            Random::Seed(7);
            World::Frames(1);
            if (anew) openAnew();
            World::Frames(kUntilStill);
            const Ref<Object> object = UIManagerBase::Instances->Find(panel);
            return object && object->IsOn() ? Look(*object) : "";
        });
        if (look.starts_with("died")) return {{anew ? "opened anew" : "open", look}};
        seen[anew] = Table(look);
    }
    auto& [open, anew] = seen;
    for (auto& [path, what] : anew) open.try_emplace(path, "nothing");
    std::map<std::string, std::string> stale;
    for (auto& [path, what] : open)
        if (const std::string now = anew.contains(path) ? anew[path] : "nothing"; now != what)
            stale[path] = "shows " + what + ", opened anew " + now;
    return stale;
}

}  // namespace OpenPanels
