// One area of a battle scene: spawns its waves one after another.
#pragma once
#include "battle/stage/AllWaves.h"
#include "shell/base/Prelude.h"

class AreaManager : public Component {
public:
    // ---- set in the scene
    Ref<Object> trgBox;             ///< where heroes in auto battle walk to
    List<Ref<Object>> groundPoint;  ///< groups, whose children are the spawn points
    Ref<Object> AreaDoor;           ///< hidden when the area is done
    Ref<Object> TransDoor;          ///< shown then, where it leads to the stage's next scene

    // ---- state
    int area = 0;  ///< its number in the scene, from 1
    List<AllWaves> EnemyWaves;
    int maxEnemyCount = 0;  ///< alive at once
    bool isCreat = false;   ///< it runs
    int curwave = 0, curwaveindex = 0;

private:
    void OnCreated() override;
    void OnFrame() override;
    void getBirthPoint();
    void create();
    void SpawEnemy();
    void SpawnBoss(const EnemyWave& entry);
    void SpawnOrdinary(const EnemyWave& entry);

    Ref<Object> bossPoint;
    List<Ref<Object>> bossPointList;
    int gpindex = 0, bpindex = 0;  ///< points are used in turn
    int curCount = 0;              ///< spawned of the current entry
    float temptime = 0;            ///< seconds waited for it
    bool cancreat = false;         ///< the field was clear since the last wave
    float breath = 0;              ///< seconds since the last enemy lay still
};

/// A volume that starts the level's current area when a hero walks in.
class AreaTrg : public Component {
public:
    int area = 0;

private:
    void OnTriggerEnter(Collider& other) override;
};
