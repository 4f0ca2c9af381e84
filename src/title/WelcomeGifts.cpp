/*
 * Gives fixed sets of goods through Deals::Give.
 */
#include "title/WelcomeGifts.h"

#include "items/Deals.h"
#include "save/MPlayerPrefs.h"

void WelcomeGifts::GiveForGoingOnline() { Deals::Give({{AllItems::Gold, 100, 1}}, OUTPUTTYPE::NotSent); }

void WelcomeGifts::VIPVersionRewards() {
    constexpr const char* ISFIRSTCOMING = "isvipfirstcomein";
    if (MPlayerPrefs::HasKey(ISFIRSTCOMING)) return;
    // Marked before the goods are given, so that trouble while giving can't lead to a second gift.
    MPlayerPrefs::SetInt(ISFIRSTCOMING, 1);
    Deals::Give(
        {{AllItems::FiveStarDirectRise, 1, 1}, {AllItems::Diamond, 500, 1}, {AllItems::Plasma, 1000, 1}},
        OUTPUTTYPE::NotSent);
}
