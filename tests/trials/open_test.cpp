// A panel that is open while something happens must show the same as one that is opened afterwards.
//
// Each panel is opened in a copy of the process, and each happening takes place in a further one. Then one
// copy looks at the open panel, and another one closes and opens it before it looks, at the same moment. OPEN
// names a panel, to try that one alone.
#include <regex>

#include "engine/content/Assets.h"
#include "gear/runes/RuneDataManager.h"
#include "gear/runes/ui/BlessPanelManager.h"
#include "items/VipTowerSys.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "shell/ui/UIManagerBase.h"
#include "support/Copies.h"
#include "support/GameRun.h"
#include "support/OpenPanels.h"
#include "support/Players.h"
#include "trials/TrialRun.h"

namespace {

/// These may differ: what the expression finds in the panel's name and the path.
struct Exception {
    const char *where, *why;
};
const Exception kExceptions[]{
    {"/Caret#", "it blinks"},
    {"^(PVPFamous_Window|SearchGameUnionPanel|PVPMainPanel .*/Top10/|PVPReadyFight)",
     "the service is asked at each showing"},
    {"^Chat_Window", "people talk on"},
    {"^(MainPanel .*/Banners/|DravikCallPanel .*/cellParent)", "they turn"},
    {"^(SuccessPanel|NormalFailPanel)", "a show is running"},
    {"^FightPanel .*/SwapTip", "it goes after a while"},
    {"^RotaryLottery_Window", "its prizes are dealt at each showing"},
    {"^LightVariation_Window", "its prizes are drawn at each showing"},
    {"^CreateAnUnion_Window", "it proposes another emblem at each showing"}};

/// What an open panel keeps: it is noted before anything happens, and chosen again once the panel is opened
/// anew.
struct Choice {
    PanelName panel;
    Callback<> (*note)();
};
const Choice kChoices[]{
    {PanelName::BlessPanel,
     [] {
         const auto picked = RuneDataManager::Instance()->RuneList.front();
         return Callback<>([picked] { BlessPanelManager::Instance()->chooseRune(picked); });
     }},
    {PanelName::VipPrivilegeShow_Window, [] {
         const int level = VipTowerSys::VipLevel();
         return Callback<>([level] {
             for (int page = VipTowerSys::VipLevel(); page > level; page--)
                 VipPrivilegeShow::Instance()->BtnOfToLast();
         });
     }}};

Callback<> ChoiceIn(PanelName panel) {
    auto choice = std::ranges::find(kChoices, panel, &Choice::panel);
    return choice == std::end(kChoices) ? Callback<>() : choice->note();
}

bool MayDiffer(const std::string& where) {
    return std::ranges::any_of(kExceptions, [&](const Exception& exception) {
        return std::regex_search(where, std::regex(exception.where));
    });
}

class Open : public GameRun, public testing::WithParamInterface<int> {
protected:
    static constexpr int kShares = 4;

    /// Every `every`th pair of a panel and a happening.
    void Try(int every) {
        ToHub();
        Players::ComeHalfWay();
        OpenPanels::SpendHalfTheDay();
        Wait(2);
        ClearLog();
        int pair = 0, tried = 0;
        for (auto& [name, value] : EnumNames::Of(typeid(PanelName)).List()) {
            const char* wanted = std::getenv("OPEN");
            if (!Assets::HasTemplate(name) || value % kShares != GetParam() || (wanted && wanted != name))
                continue;
            List<const OpenPanels::Happening*> happenings;
            for (auto& happening : OpenPanels::kHappenings)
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
    std::string TryPanel(PanelName name, const List<const OpenPanels::Happening*>& happenings) {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        panels->OpenPanel(name, true, true);
        Wait(2);
        if (!IsShown(name) || !Errors().empty()) return "";  // it wants a choice that was made before
        const auto always = OpenPanels::Stale(name, [=] { OpenAnew(name); });
        std::string findings;
        for (auto* happening : happenings)
            findings += InACopy([&] { return TryHappening(name, *happening, always); }, 300);
        return findings;
    }

    static void OpenAnew(PanelName name) {
        UIManagerBase::Instances->HidePanel(name);
        World::Frames(1);
        UIManagerBase::Instances->OpenPanel(name, true, true);
    }

    std::string TryHappening(PanelName name, const OpenPanels::Happening& happening,
                             const std::map<std::string, std::string>& always) {
        const Callback<> chooseAgain = ChoiceIn(name);
        happening.happen();
        Frames(3);
        if (!IsShown(name)) return "";
        std::string findings;
        const auto openAnew = [&] {
            OpenAnew(name);
            chooseAgain();
        };
        for (auto& [path, what] : OpenPanels::Stale(name, openAnew))
            if (!always.contains(path) && !MayDiffer(EnumText(name) + " " + path))
                findings += std::string("after ") + happening.name + ": " + path + " " + what + "\n";
        return findings;
    }
};
class LongOpen : public Open {};

TEST_P(Open, PanelsFollowWhatHappens) { Try(12); }
TEST_P(LongOpen, PanelsFollowWhatHappens) { Try(1); }

INSTANTIATE_TEST_SUITE_P(, Open, testing::Values(0), ShareName);
INSTANTIATE_TEST_SUITE_P(, LongOpen, testing::Range(0, 4), ShareName);

}  // namespace
