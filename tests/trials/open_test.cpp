// A panel that is open while something happens must show the same as one that is opened afterwards.
//
// Each panel is opened in a copy of the process, and each happening takes place in a further one. Then one
// copy looks at the open panel, and another one closes and opens it before it looks, at the same moment. OPEN
// names a panel, to try that one alone.
#include "engine/content/Assets.h"
#include "engine/core/Ceremony.h"
#include "shell/ui/UIManagerBase.h"
#include "support/Copies.h"
#include "support/GameRun.h"
#include "support/OpenPanels.h"
#include "support/Players.h"
#include "trials/TrialRun.h"

namespace {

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
        while (Ceremony::IsRunning() && Errors().empty()) Frames();
        if (!IsShown(name) || !Errors().empty()) return "";  // it wants a choice that was made before
        return OpenPanels::Try(name, happenings);
    }
};
class LongOpen : public Open {};

TEST_P(Open, PanelsFollowWhatHappens) { Try(12); }
TEST_P(LongOpen, PanelsFollowWhatHappens) { Try(1); }

INSTANTIATE_TEST_SUITE_P(, Open, testing::Values(0), ShareName);
INSTANTIATE_TEST_SUITE_P(, LongOpen, testing::Range(0, 4), ShareName);

}  // namespace
