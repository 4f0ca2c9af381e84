// The states of a hero. Each has one instance; a hero's progress in a state lives on the hero.
#pragma once
#include "battle/actors/Player.h"

/// The entrance. Its end hands the battle to the player.
class PlayerShow : public SharedState<PlayerShow, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;
};

/// Standing. Here automatic battle chooses where to go, and a win is staged.
class PlayerIdle : public SharedState<PlayerIdle, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;
};

/// All walking: by the stick, to a target or a point, in flight and in fear.
class PlayerRun : public SharedState<PlayerRun, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;
};

/// One step of the combo, `CurAttack`.
class PlayerNormalAttack : public SharedState<PlayerNormalAttack, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;
    void Exit(Player& hero) override;
};

/// One cast of the slot `CurSkill`.
class PlayerSkill : public SharedState<PlayerSkill, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;
};

class PlayerHurt : public SharedState<PlayerHurt, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;
};

/// Stunned or paralysed.
class PlayerDizzy : public SharedState<PlayerDizzy, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;
};

/// Frozen, or caught in stopped time.
class PlayerFrozen : public SharedState<PlayerFrozen, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;
};

/// After its clip: a revive, the next hero's turn, or defeat.
class PlayerDead : public SharedState<PlayerDead, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;
};

/// The win pose, then the result panel.
class PlayerWin : public SharedState<PlayerWin, Player> {
public:
    void Enter(Player& hero) override;
    void Execute(Player& hero) override;

private:
    bool isoP = false;  ///< the result panel has been opened
};
