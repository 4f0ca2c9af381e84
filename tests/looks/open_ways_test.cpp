// The trial of open panels (tests/trials/open_test.cpp) for all that a player reaches by a choice: a hero's
// pages, tabs, windows about one thing. Each way is followed, then something happens in copies of the
// process.
//
// What differs also when nothing has happened is left out: it is drawn by chance, or was handed over for one
// showing. LOOK names a panel, as for the pictures.
#include "engine/ui/ScreenDriver.h"
#include "looks/PanelLooks.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/Copies.h"
#include "support/OpenPanels.h"

namespace {

class LongOpenWays : public PanelLooks {
protected:
    void TearDown() override { BattleTest::TearDown(); }

    void Look(const std::string& picture) override {
        PanelName panel = P::Null;
        const bool isFurtherState = picture.find('-') != picture.npos && !tab;  // opening doesn't lead there
        if (!ParseEnum(picture.substr(0, picture.find('-')), panel) || isFurtherState ||
            UIGameManager::isInGame())
            return;
        // These keep what was chosen; the other trial chooses it again.
        if (panel == P::VipPrivilegeShow_Window || panel == P::BlessPanel) return;
        const std::string findings = InACopy([&] { return Try(panel); }, 600);
        if (!findings.empty()) ADD_FAILURE() << picture << "\n" << findings;
    }

private:
    void OpenAnew(PanelName panel) {
        UIManagerBase::Instances->HidePanel(panel);
        Frames();
        UIManagerBase::Instances->OpenPanel(panel, true, true);
        Wait(1);
        if (tab) ScreenDriver::Press(*tab);
    }

    std::string Try(PanelName panel) {
        OpenPanels::SpendHalfTheDay();
        Frames(3);
        const auto openAnew = [=, this] { OpenAnew(panel); };
        const auto always = OpenPanels::Stale(panel, openAnew);
        std::string findings;
        for (auto& happening : OpenPanels::kHappenings)
            findings += InACopy(
                [&] {
                    happening.happen();
                    Frames(3);
                    std::string stale;
                    if (IsShown(panel))
                        for (auto& [path, what] : OpenPanels::Stale(panel, openAnew))
                            if (!always.contains(path))
                                stale +=
                                    std::string("after ") + happening.name + ": " + path + " " + what + "\n";
                    return stale;
                },
                300);
        return findings;
    }
};

TEST_P(LongOpenWays, FollowWhatHappens) { LookAtAll(); }
INSTANTIATE_TEST_SUITE_P(, LongOpenWays, testing::ValuesIn(PanelLooks::RichSets()),
                         [](auto& one) { return one.param.feature; });

}  // namespace
