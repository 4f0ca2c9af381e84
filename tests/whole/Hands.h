// All that the scripted player can do to the game: what a finger can. It may look at anything.
//
//     Press("MainPanel/Shop");
//     Await(PanelName::WShopPanel);
//     if (Tap("WShopPanel/BtnFree")) Played("free summon");
//     ToTown();
//
// A control is named as ScreenDriver names it: by a path of names, or by the text on it.
#pragma once
#include <stdexcept>

#include "shell/base/PanelName.h"
#include "shell/base/Prelude.h"

class CellGrid;

namespace hands {

/// The game did not let the player go on. It fails the test and ends the errand; the day goes on.
struct Stuck : std::runtime_error {
    using runtime_error::runtime_error;
};

// ---- looking

bool Sees(const std::string& control);
bool CanPress(const std::string& control);
bool Shown(PanelName panel);
/// The topmost pop-up's name; "" when there is none.
std::string PopUp();
/// The question with the buttons "confirm" and "cancel" is up.
bool Asked();
/// The next story stage to win; 55 when the last one is won.
int Progress(bool elite = false);

// ---- waiting

void Rest(float seconds);
/// False when it takes longer. Meanwhile only the news of an achievement is put away.
bool WaitFor(const std::function<bool()>& done, float seconds = 10);
/// Stuck when it takes longer.
void Await(const std::string& what, const std::function<bool()>& done, float seconds = 20);
/// Until it is shown with no loading screen over it.
void Await(PanelName panel);

// ---- pressing

/// Presses it if a finger can now, scrolling to it if need be.
bool Tap(const std::string& control);
bool Tap(Object& control);
/// Waits for it, and gets past whatever covers it for long. Stuck when it never comes.
void Press(const std::string& control);
void Press(Object& control);
/// Scrolls to an entry of a long grid and presses it.
void PressCell(CellGrid& grid, int place);
/// For what is no control, like a building.
void TapAt(Vec2 pixel);
/// The phone's back key.
void Back();

/// Follows tutorials, reads talks, declines questions and closes pop-ups, until a moment passes without any.
void Dismiss();
/// Presses it if a finger can, and clears away all that comes up over the window or panel that it lies in.
/// True when goods were shown.
bool Claim(const std::string& control);
/// Closes the window of received goods, if one comes.
void TakeGoods();
/// Presses a price in money, and says yes to the store's question.
void Buy(const std::string& control);
/// From anywhere outside of a running battle to the main panel, with nothing over it.
void ToTown();
/// By way of the town: presses a button of the main panel and waits for what it opens.
void Open(const std::string& button, PanelName panel);
/// Turns the town to a building and taps it: Prison, Tech, Arena, Tower, Guard, Airport.
void EnterBuilding(const std::string& building);

/// After the press that starts a battle of any kind: fights it, on auto battle where that is open, takes no
/// revival, and leaves the result's panel for wherever that leads. True when it was won.
bool Fight();
/// Presses the button and fights, unless the game refuses. The tally gets "`what` won", "lost" or "refused".
bool FightFor(const std::string& what, const std::string& button);

// ---- the tally, which is kept from day to day

void Played(const std::string& what, int times = 1);
/// The same for a deed whose fruit is a figure that has changed `by` so much. Stuck unless that is above 0.
void Gained(const std::string& what, int64_t by);
int TimesPlayed(const std::string& what);
int TimesToday(const std::string& what);
/// From 1.
int Day();
/// This is the run that may spend money.
bool Pays();
/// A line for whoever tunes the tables; it is printed when PLAY_TELL is set.
void Tell(const std::string& line);

}  // namespace hands
