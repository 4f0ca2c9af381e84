// Pays out one won battle of any kind, and keeps what it gave for the win panel to show.
// Its source: battle/stage/Settlement.cpp.
#pragma once
#include "save/base/PlayerData.h"
#include "shell/OUTPUTTYPE.h"
#include "stages/FROMTYPE.h"
#include "stages/rows/MapDropThings.h"

struct CardData;
struct HeroData;
struct MapData;
struct ModeRules;
struct ZectersData;

/// All that a win brings is granted and saved before anything opens: offers and the win panel only show.
class Settlement {
public:
    static constexpr const char* FristSuccess = "FS";  ///< with a stage's id: its first-clear prize was given

    /// A slot of the team.
    struct Fighter {
        Shared<HeroData>
            hero;  ///< who is shown and grows: the roster's own, or a lent one; none: an empty slot
        int level = 0, exp = 0;  ///< before the win
        bool isLent = false, isDead = false;
        bool Grows() const { return hero && !isLent; }
    };

    /// Settles the topmost BattleOrder, once: later calls answer the same.
    static Shared<Settlement> OfThisWin();
    /// Books its defeat, once, however often the team is revived and beaten again.
    static void BookDefeat();

    /// Rolls and grants what a story stage drops, with what was picked up, and counts it as played.
    static List<MapDropThings> GrantDrops(const Shared<MapData>& stage, bool& IsGetNewEqu);
    /// The story's drops again, and one fragment, for a video: once. Tells what it gave.
    List<MapDropThings> GrantAgain();
    /// Its goods are those of a story stage: drops, a first-clear prize, fragments up to a daily limit.
    bool IsPlot() const;
    bool IsStory() const { return kind == FROMTYPE::Story; }

    const FROMTYPE kind;
    const ModeRules& rules;
    const int stage;  ///< that was fought; the story has moved on
    const Shared<MapData> FightMapData;
    const PlayerData ShowPlayerUI;  ///< the player before
    List<Fighter> ShowUIRoleList;   ///< three slots
    int stars = 0;
    int gold = 0;             ///< the stage's with the VIP bonus, and the coins picked up
    int seconds = 0;          ///< that the battle took
    bool leadsToHub = false;  ///< it has opened a lesson there
    bool isDoubled = false;

    // ---- what was granted
    List<MapDropThings> NewDropList;  ///< the rows of goods, but for the tower
    bool IsGetNewEqu = false;         ///< among them is a piece that beats what the first hero wears
    int HeroFragmentCount = 0;
    bool IsNormalGetFragment = false;      ///< those fragments were within the day's limit
    Array<int, 2> FristSuccessItem{};      ///< the first-clear prize and its count; 0: none
    bool IsFirstDropRole = false;          ///< that prize is a hero's fragments
    Shared<HeroData> CallRole;             ///< whose fragments the win is about, or none
    Rows<CardData> ShowCardList;           ///< prison: one card to show for each row
    Rows<ZectersData> ZecterPriceList;     ///< tower: one for each bonus hero
    int AwardBox = 0, AwardHonorCoin = 0;  ///< tower

    // ---- for the rows of ModeRules
    void GrantPlot();
    /// Rolls the drops with the fragments among them, and grants them.
    void GrantMerged(OUTPUTTYPE source);
    static void GrantRows(const List<MapDropThings>& rows, OUTPUTTYPE source);

    /// For the topmost order. Nothing is granted yet.
    Settlement();

private:
    void Pay();
    int Gold() const;
    void JustAddExp() const;
    void CheckGetStar();
    void AdvanceStory() const;
    void OpenLessons();
    void SetFirstSuccessPrice();
    void SetHeroFragmet();
};
