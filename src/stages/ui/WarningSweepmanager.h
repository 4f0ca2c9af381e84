// Asks whether a stage is swept once or ten times, and pays for the first sweep.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}
struct MapData;

class WarningSweepmanager : public BasePanel<WarningSweepmanager> {
public:
    inline static Shared<MapData> mapData;
    /// Before the window is opened.
    static void OnShow(Shared<MapData> _mapData) { mapData = std::move(_mapData); }

    Ref<Label> sweepNumTxt;

    void ClickOneSweep() { Sweep(false); }
    void ClickTenSweep() { Sweep(true); }
    void ClickClose() { HidePanelSelf(); }
    void Draw() override;

private:
    void Sweep(bool tenTimes);
};
