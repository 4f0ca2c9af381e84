#pragma once
#include "shell/base/Prelude.h"

class Enemy;

/// Stands in the PVP scenes: makes the opponent's heroes and starts the fight.
class PvPManager : public Component {
public:
    inline static Ref<PvPManager> Instance;
    inline static Ref<Enemy> PvpRole;  ///< one against one: the opponent on the field

    int id = 0;                     ///< its slot
    List<Ref<Object>> points;       ///< where each slot starts
    List<Ref<Object>> escapPoints;  ///< three against three: where the hard-pressed run to
    List<Ref<Enemy>> roleList;      ///< the opponents, by slot
    bool isInit = false;

    /// Makes the three opponents.
    void Init();
    /// Reports the fight and counts it, as soon as it is decided: pvp/DuelResult.cpp.
    static void Book(bool won);

private:
    void OnCreated() override { Instance = this; }
    void OnFrame() override;
    bool AllStandReady() const;
    void BeginCountDown();
};
