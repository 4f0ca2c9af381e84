// Where the buttons of the town lead. One that just opens a panel is a line of kWays in the source file; the
// others are operations here. What a building opens stands in TownBuildings.cpp, and what waits for the story
// on any way in PanelGates.cpp.
#pragma once
#include "shell/ui/PanelBase.h"

class TownWays : public Component {
public:
    void EnterPVPModle();
    void OpneHerosHeroTourism();
    /// The hometown has a scene of its own. Other pages lead there, too, while the town is hidden.
    static void OpenHomeScene();
    void BtnOfHomeEnter() { OpenHomeScene(); }
    void BtnOfToOppo();
    void BtnForJiangsheng(int mapID);
    /// The way back from the town: to the title.
    void ThisReturn();
};
