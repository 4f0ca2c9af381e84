/*
 * Saves the game's state at the first try of each battle and rebuilds that battle's order later.
 * `Keep` copies the data folder into one named by `IdOf`, then adds the diary and battle.txt.
 * `Read` takes the fields of battle.txt in the order in which `Keep` writes them, so the two must
 * change together.
 */
#include "whole/FirstTries.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "data/DataManager.h"
#include "devtools/AutoPlayer.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "modes/ChaseOrders.h"
#include "modes/rows/BattleHero.h"
#include "shell/GameManager.h"
#include "shell/GameType.h"
#include "shell/TOLLGATE_MODE.h"
#include "stages/FROMTYPE.h"
#include "stages/MapDataManager.h"
#include "whole/Diary.h"
#include "whole/Story.h"

static std::string FileIn(const std::string& folder) { return folder + "/battle.txt"; }

/// Against other players' teams nothing is to be tuned.
static bool IsGauged(GameType type) {
    using enum GameType;
    return type != Tutorial && type != SkillShow && type != PVP && type != MultiPvp;
}

int first_tries::IdOf(const BattleOrder& battle) {
    // Elite battles share stage numbers with the normal ones, so the offset keeps their folders
    // apart. Past `kStages` the number stands alone.
    const bool elite = battle.mode == TOLLGATE_MODE::Elite && battle.stage <= story::kStages;
    return battle.stage + MapDataManager::kEliteOffset * elite;
}

void first_tries::Keep() {
    // Read once per process; without the variable nothing is kept.
    static const char* kept = std::getenv("PLAY_TRIES");
    const BattleOrder& battle = BattleOrder::Top;
    if (!kept || !PlayerManager::curPlayer || AutoPlayer::IsLoading() || !IsGauged(battle.type)) return;
    const GameState state = GameManager::Instance->gamestate;
    if (state != GameState::GameRun && state != GameState::Pause) return;
    const std::string folder = std::string(kept) + "/" + NumberText(IdOf(battle));
    // An existing folder means that this battle was tried before, and the first state must not be
    // overwritten.
    if (std::filesystem::exists(folder)) return;

    // Pending preferences must be on disk before the folder is copied.
    Preferences::Flush();
    std::filesystem::create_directories(folder);
    std::filesystem::copy(Files::DataFolder(), folder, std::filesystem::copy_options::recursive);
    // Comes after the copy, so that today's state replaces any older diary copied along.
    Diary::Today().Write(folder);
    std::ofstream file(FileIn(folder));
    file << battle.stage << ' ' << static_cast<int>(battle.type) << ' ' << static_cast<int>(battle.mode)
         << ' ' << static_cast<int>(battle.kind) << '\n';
    for (int slot = 0; slot < battle.fighters.Count(); slot++) {
        const Shared<HeroData>& hero = battle.fighters[slot];
        if (hero)
            file << hero->RoleID << ' ' << hero->Level << ' ' << hero->Quality << ' '
                 << (battle.OwnOf(slot) != nullptr) << '\n';
    }
}

/// Such a hero belongs to nobody's roster, and each mode gives it stats of its own.
static Shared<HeroData> LentFor(FROMTYPE kind, int id, int stars, int level) {
    // An id without a row here falls through to an ordinary hero.
    if (kind == FROMTYPE::ChaseOrder)
        for (auto& row : DataManager::Instance()->battleHeroInfo())
            if (row->RoleID == id) return ChaseOrders::LendHero(*row);
    return RoleDataManager::Instance()->CreateRole(id, stars, level);
}

BattleOrder first_tries::Read(const std::string& folder) {
    std::ifstream file(FileIn(folder));
    BattleOrder battle;
    int type = 0, mode = 0, kind = 0;
    file >> battle.stage >> type >> mode >> kind;
    battle.type = static_cast<GameType>(type);
    battle.mode = static_cast<TOLLGATE_MODE>(mode);
    battle.kind = static_cast<FROMTYPE>(kind);
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    bool own = false;
    // Own heroes come from the roster in memory, so the kept save has to be loaded before this.
    // The others are made anew from the stored level and stars.
    for (int slot = 0, id = 0, level = 0, stars = 0; file >> id >> level >> stars >> own; slot++)
        battle.fighters[slot] = own ? roster->FindRoleInRolelist(id) : LentFor(battle.kind, id, stars, level);
    return battle;
}
