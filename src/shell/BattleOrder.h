// What is fought, by whom and for what. The story's order is always there: the stage that the map stands on,
// and the team that goes next. Entering a battle lays another one on top, and leaving takes it off, so that
// nothing is put back by hand. These names mean the topmost order: `CurrentLevel`, `gameType`, `tollgateMode`
// and `isTry` of UIGameManager, RoleDataManager::FightRoleList, SuccessManager::levelType, and
// `DisorderlyRole` and `IsNormalModel` of FightingPanelManager.
#pragma once
#include "shell/GameType.h"
#include "shell/TOLLGATE_MODE.h"
#include "shell/base/KeptMoment.h"
#include "shell/base/PanelName.h"
#include "shell/base/Prelude.h"

class Settlement;
enum class FROMTYPE;
struct HeroData;

struct BattleOrder {
    static constexpr int kTeamSize = 3, kNoStage = -1;

    int stage = 0;
    GameType type = GameType::Normal;
    TOLLGATE_MODE mode = TOLLGATE_MODE::Normal;
    FROMTYPE kind{};  ///< how its end is booked and paid: a row of ModeRules

    /// One for each slot; an empty slot is none. In a battle they are copies: what happens to them reaches
    /// neither the roster nor the save. The story's are the roster's own.
    Rows<HeroData> fighters = Rows<HeroData>(kTeamSize);
    /// Beside each fighter of a battle the roster's hero that it fights for; none for a lent one.
    Rows<HeroData> own;
    Shared<HeroData> guest;   ///< joins in by chance
    bool isTry = false;       ///< a lent hero fights in the team's place
    bool offersSkin = false;  ///< a story stage, entered from its entry panel: until the HUD has asked

    /// What the end of the battle costs, won or lost. Energy and attempts that open a battle are paid before
    /// it.
    struct Price {
        int item = 0, count = 0;
    } price;
    PanelName wayBack = PanelName::Null;  ///< opens when the battle is left; Null: the panel that led here

    float beginning = 0;        ///< real seconds since the program's start
    double fightingSince = 0;   ///< by the clock that stands while a talk or a window waits
    ServerMoment day;           ///< on which it was entered; none before the server's date is known
    Shared<Settlement> won;     ///< what the win has paid
    int markedBlows = 0;        ///< out of red marks, that have struck the team
    bool isBooked = false;      ///< its defeat, or the end of a guard duty or a duel
    int storyStage = kNoStage;  ///< in a battle: the stage that the map stands on

    static BattleOrder Top;
    /// Also while a battle lies on top of it.
    static BattleOrder& Story();
    /// Until the battle is left and its panels are gone.
    static bool IsInBattle();
    /// A battle that midnight has passed over takes nothing from the new day: its attempt was yesterday's.
    static bool IsOfToday();
    /// In place of the battle that is fought, if there is one.
    static void Lay(BattleOrder battle);
    static void TakeOff();

    /// The hero that the fighter of a slot fights for; none for a lent one and for an empty slot.
    Shared<HeroData> OwnOf(int slot) const { return own.HasIndex(slot) ? own[slot] : nullptr; }
};
