// Pays out one won stage of any kind, and keeps what it gave for the win panel to show.
#pragma once
#include "save/base/PlayerData.h"
#include "shell/OUTPUTTYPE.h"
#include "stages/FROMTYPE.h"
#include "stages/rows/MapDropThings.h"

struct CardData;
struct HeroData;
struct MapData;
struct ZectersData;

/// Used once, in this order: Begin, CheckGetStar, Finish. Each grant is saved by its own model at once.
class Settlement {
public:
    static constexpr const char* FristSuccess = "FS";  ///< with a stage's id: its first-clear prize was given

    /// A slot of the team as it went into the battle.
    struct Fighter {
        Shared<HeroData> hero;  ///< none: an empty slot
        int level = 0, exp = 0;
        bool isDead = false;
    };

    /// For the stage in play. Nothing is granted yet.
    explicit Settlement(FROMTYPE kind);

    /// The mode's own bookkeeping, experience and the tutorial's marks.
    void Begin();
    /// Three, less one for each fallen hero. The stage keeps its best.
    int CheckGetStar();
    /// Opens the next stage, grants gold and goods, and reports the battle.
    void Finish();
    /// The story's drops again, and one fragment, for a video. Tells what it gave.
    List<MapDropThings> GrantAgain() const;

    OUTPUTTYPE GetOutputType() const;
    /// The stage's gold with the VIP bonus, and the coins picked up.
    int Gold() const;
    /// Its goods are those of a story stage: drops, a first-clear prize, fragments up to a daily limit.
    bool IsPlot() const;

    const FROMTYPE kind;
    const Shared<MapData> FightMapData;
    const PlayerData ShowPlayerUI;  ///< the player before
    List<Fighter> ShowUIRoleList;   ///< three slots

    // ---- what was granted
    // The rows of goods of a story stage, the prison, the two hero lines and the world boss.
    List<MapDropThings> NewDropList, CardDropList, ZirelLevelDropList, GrimvorLevelDropList;
    bool IsGetNewEqu = false;  ///< among them is a piece that beats what the first hero wears
    int HeroFragmentCount = 0;
    bool IsNormalGetFragment = false;      ///< those fragments were within the day's limit
    Array<int, 2> FristSuccessItem{};      ///< the first-clear prize and its count; 0: none
    bool IsFirstDropRole = false;          ///< that prize is a hero's fragments
    Shared<HeroData> CallRole;             ///< whose fragments the win is about, or none
    Rows<CardData> ShowCardList;           ///< prison: one card to show for each row
    Rows<ZectersData> ZecterPriceList;     ///< tower: one for each bonus hero
    int AwardBox = 0, AwardHonorCoin = 0;  ///< tower

private:
    void SaveOriginalData();
    void RecordEpicMission() const;
    void RunModeHooks() const;
    void JustAddExp() const;
    void AddPriceData();
    void SetPlayerGold() const;
    void GrantPlot();
    void SetFirstSuccessPrice();
    void SetHeroFragmet();
    void GrantPrison();
    void GrantTower();
    List<MapDropThings> RollDropsWithFragments() const;
};
