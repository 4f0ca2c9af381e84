// The trial of open panels (tests/trials/open_test.cpp) for all that a player reaches by a choice: a hero's
// pages, tabs, windows about one thing. Each way is followed, then something happens in copies of the
// process. LOOK names a panel, as for the pictures.
#include "engine/ui/ScreenDriver.h"
#include "looks/PanelLooks.h"
#include "shell/UIGameManager.h"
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
        const std::string findings = InACopy([&] { return Try(panel); }, 600);
        if (!findings.empty()) ADD_FAILURE() << picture << "\n" << findings;
    }

private:
    std::string Try(PanelName panel) {
        OpenPanels::SpendHalfTheDay();
        Frames(3);
        List<const OpenPanels::Happening*> all;
        for (auto& happening : OpenPanels::kHappenings) all.push_back(&happening);
        return OpenPanels::Try(panel, all, [this] {
            if (!tab) return;
            Wait(1);
            ScreenDriver::Press(*tab);
        });
    }
};

TEST_P(LongOpenWays, FollowWhatHappens) { LookAtAll(); }
INSTANTIATE_TEST_SUITE_P(, LongOpenWays, testing::ValuesIn(PanelLooks::RichSets()),
                         [](auto& one) { return one.param.feature; });

}  // namespace
