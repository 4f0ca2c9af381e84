// Opening the gift centre.
#include "bench/Played.h"
#include "shell/ui/UIManagerBase.h"

namespace {

// Times the gift centre's opening and the next frame once, since a second try would no longer be a
// first opening; 0.02 seconds give 1.2 frames.
struct GiftCentre : Played<GameRun> {
    double Measure() {
        ToHub();
        return 60 * ProcessorSeconds([&] {
                   EXPECT_TRUE(UIManagerBase::Instances->OpenPanel(PanelName::GiftCenter_Window, true, true));
                   Frames();
               });
    }
};
const Compare opening("the gift centre's first opening", "one frame at 60 a second", AtMost(2),
                      Play<GiftCentre>);

}  // namespace
