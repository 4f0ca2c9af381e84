// The controller of a battle scene: its areas, who lives in it, and when it is won or lost.
#pragma once
#include "battle/stage/rows/LevelType.h"
#include "shell/base/Prelude.h"

namespace engine {
class Animator;
}
class AreaManager;
class Box;
class Enemy;
class Nonliving;
struct LevelBossAI;

struct BossDrop {
    int id = 0;  ///< item
    int weight = 0;
};

class LevelManger : public Component {
public:
    inline static Ref<LevelManger> Instance;

    // ---- set in the scene
    LevelType levelType =
        LevelType::KillAllEnemy;  ///< becomes JumpToScene where the stage has a further scene
    float limitTime = 0;          ///< seconds, in a LimitTime level
    List<Ref<AreaManager>> areas;
    List<BossDrop> bossDrops;
    Ref<Object> bossCamera, winCamera;  ///< each with an animator below it
    Ref<Object> SceneCenter;
    Ref<Object> RoleFront, RoleLeft, RoleRight;  ///< where the heroes stand after a win
    bool isSpeciaBoss = false;                   ///< the boss follows the steps of `BossAI`

    // ---- state
    // Actors add and remove themselves. Walk a copy wherever a step can kill.
    List<Ref<Enemy>> LevelEnemys;
    List<Ref<Nonliving>> Nonlivings;
    List<Ref<Box>> boxs;
    int curAreaIndex = 0;
    Ref<AreaManager> curArea;
    bool CtEnd = false;      ///< the last area has finished
    float endtime = 0;       ///< seconds since then without an enemy on the field
    float templimit = 0;     ///< seconds left
    bool EnemyAct = true;    ///< enemies may act
    int bossCout = 0;        ///< bosses that have begun their show
    List<int> fallenBosses;  ///< whom the team has felled
    Ref<Enemy> curboss;      ///< the one whose intro plays
    Shared<LevelBossAI> BossAI;
    Ref<Animator> cameraAnima;  ///< of the win camera; the win pose fills it in
    std::string jumpScene;      ///< the stage's next scene
    bool isOpen = false;        ///< the success panel was opened
    bool showCamera = false;    ///< the win pose may start

    void AddEnemyInList(Ref<Enemy> enemy);
    void RemoveEnemy(Ref<Enemy> enemy);
    /// The running area has spent its last wave.
    void NextArea();
    /// Saves what is won, and begins the pose. Does nothing once the level is won, lost or being left.
    void GameWin();
    /// An item of `bossDrops` by weight; -1 without any.
    int getLevelDrop() const;
    bool IsPvp() const { return levelType == LevelType::PVP || levelType == LevelType::MultiPvP; }

private:
    void OnCreated() override;
    void OnFrame() override;
    void LoadBossAI();
    void FindNextScene();
    void WatchEndOfAreas();
    void WatchBossIntro();
    void CloseBossIntro();
    void LoseByTime();
    bool IsCleared() const;
    Routine winTimeScle();
};
