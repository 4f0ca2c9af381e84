// What three against three keeps from battle to battle. A period is one weekday, or a whole weekend.
#pragma once
#include "battle/actors/player/HealthLeft.h"
#include "net/replies/ListReplies.h"

class MultiPVPManager : public Component, public HealthLeft {
public:
    static constexpr int kLeastLevel = 40;  ///< of a hero who may take part
    static constexpr int kUses = 5;         ///< battles of one hero in a period
    static constexpr const char *SAVE_ROLE_HP = "mrhp", *SAVE_ROLE_COUNT = "mrct",
                                *SAVE_PLAY_ROLE_LIST = "mpp", *SAVE_ROLE_RELIVE = "mprl", *SAVE_DAY = "mpday";

    inline static Ref<MultiPVPManager> Instance;
    inline static Dictionary<int, int> MutliPvPCout;  ///< battles that a hero has left, in the same way
    inline static std::string now, record;            ///< the dates that the last day check compared

    List<UserData> Ranklist = List<UserData>(10);
    std::string EnemyName, EnemyHead;
    int EnemyVip = 0;

    /// The day check: reads both maps anew, and empties them when a new period has begun.
    void ClearData();

    static bool IsSpent(int hero);
    /// 0..1, of the hero's record in the roster.
    static float HealthShare(int hero);
    static float UsesShare(int hero);
    /// Counts one battle; the caller saves.
    static void CountUse(int hero);

    static Dictionary<int, int> GetRoleHP();
    static void SaveRoleHP();
    static Dictionary<int, int> GetRoleCount();
    static void SaveRoleCount();
    /// The saved team: base ids, -1 for an empty slot. Empty when none was saved.
    static List<int> GetPlayRoleList();
    static void SavePlayRoleList(const List<int>& ids);
    static int GetRoleRelive();
    static void SaveRoleRelive(int value);

private:
    void OnCreated() override { Instance = this; }
};
