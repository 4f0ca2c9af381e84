/*
 * Checks that a panel left open while something happens shows the same as one opened anew. For
 * each happening, Try opens the panel in a copy of the process, lets the happening take place and
 * calls Stale, which starts two more copies from that state: one leaves the panel open, the other
 * goes through the callback made by WayBackTo. Both write down their visible texts and pictures as
 * lines, and paths whose lines differ become findings unless MayDiffer excuses them. The callback
 * must be made before the happening, because it is then that the player's choice in the panel is
 * noted.
 */
#include "support/OpenPanels.h"

#include <regex>

#include "battle/stage/ui/NormalFailPanel.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/Screens.h"
#include "events/welfare/WelfareRecord.h"
#include "gear/runes/RuneDataManager.h"
#include "gear/runes/ui/BlessPanelManager.h"
#include "heropanels/ui/backpack/BackpackManager.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "local/LocalChatServer.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/WorldBoss.h"
#include "pvp/PVPDataManager.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/Offers.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/About.h"
#include "skins/ui/SkinMailManager.h"
#include "stages/ui/WSweepManager.h"
#include "support/Copies.h"

namespace {

/// What comes and goes with time, and is always the same: what the expression finds in the panel's name and
/// path.
struct Exception {
    // `where` is searched in the text that Try puts together: the panel's name, one space, then
    // the object's path with its number, as in "FightPanel .../SwapTip#0".
    const char *where, *why;
};
const Exception kExceptions[]{
    {"^MainPanel .*/Banners/(image/point|object/ActivityScroll/)", "two fixed banners turn"},
    {"^(DravikCallPanel|SkinShopPanel) .*/cellParent", "the prizes of a fixed list turn"},
    {"^FightPanel .*/(Swap|Auto)Tip", "it goes after a while"}};

// The search accepts a match at any place in the text, so an entry is bound to one panel only by
// its leading ^.
bool MayDiffer(const std::string& where) {
    return std::ranges::any_of(kExceptions, [&](const Exception& exception) {
        return std::regex_search(where, std::regex(exception.where));
    });
}

// The first image below the cell whose sprite name starts with "head_" stands for the hero; an
// empty text means that the cell has none.
std::string FaceIn(const Object& cell) {
    for (const Ref<Image>& image : cell.GetAllBelow<Image>())
        if (image->sprite && image->sprite->name.starts_with("head_")) return image->sprite->name;
    return "";
}

/// Chooses the hero who is the first of a list now, wherever he stands then. The cells are numbered from 0.
Callback<> FirstHero(const std::string& cells) {
    // The face is read now and kept by value, because the cell itself is gone once the panel has
    // been closed.
    const Ref<Object> first = ScreenDriver::Find(cells + "0");
    return [cells, face = first ? FaceIn(*first) : ""] {
        Ref<Object> cell;
        // Cells are tried from 0 upwards until a number is not found, so a gap in the numbering
        // ends the search. If no cell has the face, nothing is pressed.
        for (int i = 0; (cell = ScreenDriver::Find(cells + NumberText(i))); i++)
            if (FaceIn(*cell) == face) return void(ScreenDriver::Press(*cell));
    };
}

/// What an open panel keeps: it is noted before anything happens, and handed over or chosen again when the
/// panel is opened anew.
struct Choice {
    PanelName panel;
    enum { HandedOver, Chosen } when;  ///< before the panel opens, or after
    // Called while the old panel still stands; the callback that it returns carries the noted
    // values and puts them back later.
    Callback<> (*note)();
};
const Choice kChoices[]{
    {PanelName::SkinMallPanel, Choice::HandedOver,
     [] {
         // The capture copies the static value at the time of noting, so a later change to
         // ShowSkinRole does not reach it.
         return Callback<>([form = SkinMailManager::ShowSkinRole] {
             SkinMailManager::ShowSkinRole = form;
             SkinMailManager::IsFromHeroShowPanel = true;
         });
     }},
    {PanelName::HomeSelected_Window, Choice::Chosen, [] { return FirstHero("HomeSelected_Window/Hero"); }},
    {PanelName::ZiRelEnterLevelPanel, Choice::Chosen, [] { return FirstHero("ZiRelEnterLevelPanel/Cell"); }},
    {PanelName::GetHeroFragment_Window, Choice::Chosen,
     [] { return FirstHero("GetHeroFragment_Window/HeroFragmet_"); }},
    {PanelName::BackpackPanel, Choice::Chosen,
     [] {
         return Callback<>([picked = BackpackManager::Instance()->picked] {
             BackpackManager::Instance()->picked = picked;
             BackpackManager::Instance()->Draw();
         });
     }},
    {PanelName::BlessPanel, Choice::Chosen,
     [] {
         // The list must hold at least one rune when this is noted, since front() of an empty list
         // is undefined.
         return Callback<>([picked = RuneDataManager::Instance()->RuneList.front()] {
             BlessPanelManager::Instance()->chooseRune(picked);
         });
     }},
    {PanelName::NormalFailPanel, Choice::Chosen,
     [] {  // its offer to revive ends after some seconds
         // The end is kept as a moment, not as a remainder, so that the time spent in between
         // still counts. With 8 seconds left at time 100 the end is 108, and a panel opened anew
         // at 103 is set to 5.
         const float end = NormalFailPanel::Instance()->CountDownValue + Time::Now();
         return Callback<>([end] { NormalFailPanel::Instance()->CountDownValue = end - Time::Now(); });
     }},
    {PanelName::VipPrivilegeShow_Window, Choice::Chosen, [] {
         // Steps back one page for each level gained since the noting: with 2 noted and 5 now, the
         // loop runs for 5, 4 and 3. With no gain it does nothing.
         return Callback<>([level = VipTowerSys::VipLevel()] {
             for (int page = VipTowerSys::VipLevel(); page > level; page--)
                 VipPrivilegeShow::Instance()->BtnOfToLast();
         });
     }}};

/// Opens the panel, about the same as now.
Callback<> OpeningOf(PanelName panel) {
    const Ref<Object> object = UIManagerBase::Instances->Find(panel);
    const Ref<PanelBase> shown = object ? object->Get<PanelBase>() : Ref<PanelBase>();
    // Asked now, while the panel still exists, for a callback that can open it after it was
    // hidden. When no panel was found the cast gives null, and the plain opening by name is used.
    if (auto* about = dynamic_cast<OpenedAbout*>(shown.Get())) return about->Again();
    return [panel] { UIManagerBase::Instances->OpenPanel(panel, true, true); };
}

/// Closes the panel, and opens it on the same page and with the same choice. What it draws by chance is the
/// same at each opening.
std::function<void()> WayBackTo(PanelName panel, const std::function<void()>& toPage) {
    // A panel without an entry in kChoices gets two empty callbacks. They are still called below,
    // so this relies on an empty Callback doing nothing.
    auto choice = std::ranges::find(kChoices, panel, &Choice::panel);
    const bool has = choice != std::end(kChoices);
    // These captures are evaluated when WayBackTo is called, not when its result runs; that is
    // what fixes the choice before the happening. toPage is copied too, so the result may outlive
    // the argument.
    return [=, open = OpeningOf(panel),
            before = has && choice->when == Choice::HandedOver ? choice->note() : Callback<>(),
            after = has && choice->when == Choice::Chosen ? choice->note() : Callback<>()] {
        UIManagerBase::Instances->HidePanel(panel);
        World::Frames(1);
        before();
        // Seeded as late as possible: random numbers drawn by the frame above or by before() can't
        // shift those that the opening draws.
        Random::Seed(7);
        open();
        toPage();
        // Comes last, since a choice can only be made among the cells of the page that toPage has
        // led to.
        after();
    };
}

/// As a mail hands it out.
void Arrives(std::initializer_list<int> items, int count, int quality = 1) {
    for (int item : items) UIGameManager::AddAllData(item, count, OUTPUTTYPE::Mail, quality, true);
}

/// The real clock goes on, and the game with it.
void PassHours(double hours) {
    World::PassRealTime(hours * 3600);
    World::Frames(330);  // a new day is noticed every five seconds
}

// Climbs the parents and compares addresses, so `top` counts as below itself. At the root the
// pointer becomes null, which gives false.
bool IsBelow(const Object& object, const Object& top) {
    const Object* at = &object;
    while (at && at != &top) at = at->Parent().Get();
    return at;
}

// The text by which two copies are compared, so whatever may differ between them by a single frame
// has to be blurred here.
std::string LookOf(const Graphic& graphic) {
    std::string look;
    // Only an ending is replaced: "12:34:56" becomes "12:34...", and "45s" or "3hour20min" becomes
    // "...".
    static const std::regex seconds(
        ":[0-9]{2}$|[0-9]+s$|[0-9]+hour[0-9]+min$");  // a copy may be a frame ahead
    // Line breaks become spaces because Table later splits the whole text at them.
    if (auto* label = dynamic_cast<const Label*>(&graphic))
        look = '"' + std::regex_replace(Replace(label->text, "\n", " "), seconds, "...") + '"';
    if (auto* image = dynamic_cast<const Image*>(&graphic)) {
        if (SpritePtr sprite = image->Shown()) look = sprite->name;
        // The filling is compared in fiftieths, so 0.5 reads "25/50" and a bar that has moved by a
        // hair mostly reads the same.
        if (image->kind == ImageKind::Filled) look += " " + NumberText(ToInt(image->fillAmount * 50)) + "/50";
    }
    return look + (graphic.effect.empty() ? "" : " " + graphic.effect);
}

using Differences = std::map<std::string, std::string>;

/// A line for each text and picture that is seen in the panel. Those of one path, as in a list, count from
/// the top: their order among the objects changes as a list is scrolled.
std::string Look(const Object& panel) {
    // The order of the fields is the order of sorting: the generated comparison goes by path, then
    // from top to bottom, from left to right, and last by look.
    struct Seen {
        std::string path;
        int fromTop, fromLeft;
        std::string look;
        auto operator<=>(const Seen&) const = default;
    };
    std::vector<Seen> seen;
    for (ScreenList::Item* item : ScreenList::Gather().items) {
        const Graphic& graphic = *item->graphic;
        // Anything less than a twentieth opaque counts as unseen, whether by its inherited fade or
        // by its own colour.
        if (item->fade < 0.05f || graphic.color.a < 0.05f || !IsBelow(*item->object, panel)) continue;
        if (item->object->Name() == "Caret") continue;  // it blinks
        if (auto* label = dynamic_cast<const Label*>(&graphic); label && label->text.empty()) continue;
        const Vec3 place = item->object->Position();
        // The height is negated so that higher objects sort first: 120 and 80 become -120 and -80.
        // Rounding keeps tiny shifts from changing the order.
        seen.push_back({ScreenDriver::PathOf(*item->object), -RoundToInt(place.y), RoundToInt(place.x),
                        LookOf(graphic)});
    }
    std::ranges::sort(seen);
    std::map<std::string, int> alike;
    std::string lines;
    // Two objects of the same path become "path#0" and "path#1", which keeps the keys of Table
    // unique.
    for (const Seen& one : seen)
        lines += one.path + "#" + NumberText(alike[one.path]++) + "\t" + one.look + "\n";
    return lines;
}

Differences Table(const std::string& lines) {
    Differences table;
    // The first tab parts path from look. Pieces without a tab, such as the empty one after the
    // last line break, are dropped.
    for (const std::string& line : Split(lines, '\n'))
        if (size_t tab = line.find('\t'); tab != line.npos) table[line.substr(0, tab)] = line.substr(tab + 1);
    return table;
}

/// What one copy of this process sees in the panel as it stands open, and another one that opens it anew at
/// the same moment does not, or sees otherwise: by the path of the object.
Differences Stale(PanelName panel, const std::function<void()>& openAnew) {
    constexpr double kUntilStill = 4;  // seconds
    Differences seen[2];
    // The panel left open comes first, so seen[0] holds it and seen[1] the one opened anew; the
    // names bound below depend on this.
    for (bool anew : {false, true}) {
        const std::string look = InACopy([&] {
            Random::Seed(7);
            LocalChatServer::Instance()->habits.chatters = false;
            World::Frames(1);
            // Taken before the opening, so that the time spent on it is part of the four seconds.
            // Both copies then look at about the same moment, and clocks and countdowns agree.
            const double end = Time::RealNow() + kUntilStill;
            if (anew) openAnew();
            while (Time::RealNow() < end) World::Frames(1);
            const Ref<Object> object = UIManagerBase::Instances->Find(panel);
            // A panel that has gone yields no lines, so each path seen in the other copy is then
            // reported against "nothing".
            return object && object->IsOn() ? Look(*object) : "";
        });
        // A copy that broke down has no table to compare. Its message is returned as the only
        // difference, under the name of the copy.
        if (look.starts_with("died")) return {{anew ? "opened anew" : "open", look}};
        seen[anew] = Table(look);
    }
    auto& [open, anew] = seen;
    // Adds the paths that only the new panel has, so that the one loop below finds differences in
    // both directions. Existing entries stay as they are.
    for (auto& [path, what] : anew) open.try_emplace(path, "nothing");
    Differences stale;
    for (auto& [path, what] : open)
        if (const std::string now = anew.contains(path) ? anew[path] : "nothing"; now != what)
            stale[path] = "shows " + what + ", opened anew " + now;
    return stale;
}

}  // namespace

namespace OpenPanels {

const std::vector<Happening> kHappenings{
    {"nothing", [] {}},
    {"midnight",
     [] { PassHours((TimeDataManager::NextMidnight() - TimeDataManager::NowTime()).TotalHours()); }},
    {"two hours aside",
     [] {
         // Time passes between the two reports, so the game meets the two hours as a pause and not
         // as play. Unlike PassHours, no frames are run here.
         World::ReportPause(true);
         World::PassRealTime(2 * 3600);
         World::ReportPause(false);
     }},
    {"a parcel",
     [] {
         Arrives({6001, 6017, 6501, 6505, 3001, 3009, 1004, 1007, 4001, 4010}, 1, 3);
         Arrives({1, 2, 4, 8, 11, 16, 18, 19, 20, 24, 28, 31, 60, 200, 2001, 2004, 2032}, 5000);
     }},
    {"new heroes and forms", [] { Arrives({5002, 5011, 5013, 5019, 5101, 5104, 5109}, 1); }},
    {"late orders",
     [] {
         for (int charge : {5, 10, 12, 15, 23, 32, 34, 36, 37, 38, 43})
             Deals::Deliver(Offers::OfCharge(charge));
     }},
    {"an empty purse",
     [] {
         // Adding the negative of what is owned brings each of these currencies to zero.
         for (AllItems money : {AllItems::Gold, AllItems::Diamond, AllItems::Plasma, AllItems::HonorCurrency})
             ItemsManager::AddItems(money, -ItemsManager::GetItems(money));
     }},
    {"a higher VIP level", [] {
         // Three levels up, but not past the top: from 4 it aims at 7. The payment is just what is
         // still lacking to the total of that level.
         const int next = std::min(VipTowerSys::VipLevel() + 3, VipTowerSys::MAX_VIP_LEVEL);
         VipTowerSys::OnPaySuccess(VipTowerSys::GetVipInfo(next).totalMoney - VipTowerSys::TotalPay());
     }}};

void SpendHalfTheDay() {
    // One moment serves both welfare records, so they can't fall on two sides of midnight.
    const auto now = ServerMoment::Now();
    for (int i = 0; i < 2; i++) WSweepManager::ReduceRemainNum();
    PVPDataManager::SaveChallengeNum(3);
    // Read before remainNum is set, so that reading can't overwrite the new value and SaveData
    // stores it.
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
    WelfareRecord::SetMonthSignData(1, now, ServerClock::Now().Month());
}

std::string Try(PanelName panel, const List<const Happening*>& happenings,
                const std::function<void()>& toPage) {
    const auto isShown = [panel] {
        const Ref<Object> object = UIManagerBase::Instances->Find(panel);
        return object && object->IsOn();
    };
    // HAPPENS=midnight runs that happening alone. A name that fits none runs nothing, and the
    // result is empty as if all were well.
    const char* only = std::getenv("HAPPENS");
    std::string findings;
    for (const Happening* happening : happenings)
        if (!only || std::string(happening->name) == only)
            findings += InACopy(
                [&] {
                    // Has to stand before the happening, which may change the very choice that is
                    // noted here.
                    const std::function<void()> openAnew = WayBackTo(panel, toPage);
                    // The first look also comes from an opening by this callback, so both sides
                    // compared later were opened in the same way.
                    openAnew();
                    World::Frames(60);
                    if (!isShown()) return std::string("it can't be opened anew\n");
                    happening->happen();
                    World::Frames(3);
                    std::string lines;
                    // A happening may close the panel; then there is nothing left to compare, and
                    // no finding is made.
                    if (!isShown()) return lines;
                    // Stale copies this copy, so both of its sides start from the same state just
                    // after the happening.
                    for (auto& [path, what] : Stale(panel, openAnew))
                        if (!MayDiffer(EnumText(panel) + " " + path))
                            lines +=
                                std::string("after ") + happening->name + ": " + path + " " + what + "\n";
                    return lines;
                },
                300);
    return findings;
}

}  // namespace OpenPanels
