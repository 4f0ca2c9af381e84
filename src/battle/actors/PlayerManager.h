// The team in battle: makes the heroes, knows which one the player controls, switches and revives them.
#pragma once
#include "shell/base/Prelude.h"

class Player;

class PlayerManager : public Component {
public:
    inline static Ref<PlayerManager> Instance;
    inline static Ref<Player> curPlayer;  ///< the hero that the player controls
    inline static int RoleID = 0;         ///< its index in roleList

    inline static bool isClickMove = false;  ///< moved by taps instead of the stick
    inline static bool isAutomod = false;
    inline static bool isTry = false;    ///< the team was made anew for a trial hero
    inline static bool willShow = true;  ///< heroes play their entrance; not in the later scenes of a stage
    inline static bool willChoseRole = false;
    inline static int curModel = 0;
    inline static int coins = 0;  ///< picked up in this battle
    inline static List<int> dropitems;
    inline static List<int> noPassID;              ///< heroes whose revive passive is spent in this stage
    inline static Dictionary<int, int> CurModels;  ///< hero id to its form, from scene to scene of a stage

    List<Ref<Object>> playerBitthPoint;  ///< one for each slot of the team
    Ref<Object> RandomPt;                ///< where the random hero comes in
    bool IsTest = false;                 ///< the team is the one hero `roleName`, and there is no HUD
    std::string roleName;

    List<Ref<Player>> roleList;
    Ref<Player> curRadomRole;
    List<Ref<Player>> clones;
    int bossmoney = 0;  ///< gold of the bosses killed in the guard mode
    bool isInit = false;
    List<std::string> roles;  ///< the team's templates
    List<int> roleId;         ///< and its hero ids

    /// Forgets what a battle left behind.
    static void ClearData();

    void getRoles();
    void InstatiateRole(const List<std::string>& roles);
    /// Other fighters than came take over.
    void NewCreatFightRole();
    /// Control goes to roleList[i]. `isdead`: asked for by the death of the hero in control.
    void choseRole(int i, bool isdead);
    /// The player wants roleList[i]: as soon as the hero in control has ended his cast, or has fallen. Who is
    /// in control already stays.
    void AskFor(int i);
    bool IsChangeAskedFor() const { return askedFor_ >= 0; }
    /// Who takes over from one who has fallen: whom the player wants, else the first; -1 when none is left.
    int Successor() const;
    void summonAssistant(int i);
    void RandomRoleEnter(bool showUI);
    void CreatRandomRole();
    void Relive();
    void ChangeAutoMod(bool automatic);
    /// The hero in control could not be set up: the next one takes over, and without one the battle is lost.
    void ReplaceWithdrawn();
    /// No hero is left.
    static void Lose();
    /// Height of the arena's ground.
    float GroundHeight() const;

private:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnHidden() override;
    void SwitchAmongFighters(int i);
    void SwitchWithReserve(int i);
    void ChangeAsAskedFor();

    int askedFor_ = -1;  ///< in roleList
};
