// The whole game, from its first scene on, as a player sees it. The phone's stand-in is behind it.
#pragma once
#include "local/LocalPhone.h"
#include "shell/base/PanelName.h"
#include "support/GameTest.h"

class GameRun : public GameTest {
protected:
    void SetUp() override;
    void TearDown() override;

    /// Nothing has run yet: how far the player came. 0: new, 1: the first hero is to be chosen, 2: plays on,
    /// with the tutorials and the first offer behind them.
    void Player(int firstCG);
    /// Until the start button can be pressed.
    void ToTitle();
    /// A known player, in the hub with the main panel.
    void ToHub();
    /// A battle of a plain kind, entered from the panel that is shown.
    void ToBattle();
    /// Until the loading panel is gone.
    void AwaitScene();

    bool IsShown(PanelName name) const;
    /// The toast or question that is on the screen; "" when there is none.
    std::string Toast() const;
    std::string Question() const;
    /// What the text at a path reads.
    std::string TextAt(const std::string& path) const;
    int Calls(const std::string& operation) const;
    /// What went wrong, line by line. The maker's SDK tells of its own start at the level of errors.
    std::string Wrong() const;

    /// Video offers, the month card and skin trials come up by themselves; else each day's are spent.
    bool offers = false;
    static void SpendOffers();

    std::shared_ptr<LocalPhone> local;
    std::vector<std::string> asked;  ///< by the phone; it takes every question for a yes
};
