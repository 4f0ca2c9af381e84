// Opening the rankings, until their rows stand.
#include "bench/Played.h"
#include "shell/ui/UIManagerBase.h"

namespace {

// Opens three ranking panels one after another and returns the slowest opening with its two
// frames, in sixtieths of a second of processor time.
struct Rankings : Played<GameRun> {
    double Measure() {
        ToHub();
        double slowest = 0;
        for (PanelName panel :
             {PanelName::RankManagerPanel_Window, PanelName::PVPMainPanel, PanelName::MultiPvp}) {
            slowest = std::max(slowest, 60 * ProcessorSeconds([&] {
                                            UIManagerBase::Instances->OpenPanel(panel, true, true);
                                            Frames(2);
                                        }));
            // The waiting window must be gone after the two frames, or the time would cover an
            // opening without its rows.
            EXPECT_FALSE(IsShown(PanelName::Waitting_Window));
            UIManagerBase::Instances->HidePanel(panel);
        }
        return slowest;
    }
};
const Compare opening("a full ranking, the slowest first opening", "one frame at 60 a second", AtMost(2),
                      Play<Rankings>);

}  // namespace
