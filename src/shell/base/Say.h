// How rules speak to the player without knowing a screen. The shell's screens carry it out: TipsWindow the
// first two, UIManagerBase the third.
#pragma once
#include "shell/base/PanelName.h"
#include "shell/base/Prelude.h"

/// A short message that goes by itself.
void Tell(const std::string& text);

/// A button, and what it does besides closing the question.
struct Answer {
    std::string text;
    Callback<> then = {};
};
/// A message that stays until the player has read it; it has one button.
void Inform(const std::string& text, Callback<> read = {});
/// One question at a time: a second one takes the place of the first.
void Ask(const std::string& question, Answer yes = {"confirm"}, Answer no = {"cancel"});
/// Says what is short, and only shows where more of it is: no button leads, and no key takes the way.
/// `more` is what the button names: "vip", "pack" for one that is bought at once, or "more" for all the ways
/// (items/Shortage.h).
void OfferWay(const std::string& shortage, const std::string& more, Callback<> go, Callback<> stay = {});

/// Over what is shown, dimmed. False when the panel may not open now.
bool Open(PanelName name);
void Close(PanelName name);
/// As from the town: the story's progress may refuse, or send the player elsewhere.
void OpenFromTown(PanelName name);
/// For a full panel that they would cover.
void ClosePopUps();
