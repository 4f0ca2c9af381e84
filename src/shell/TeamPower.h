// The power of the team, as the player knows it. Its source: hub/ui/UIGameManagerTeam.cpp.
#pragma once

namespace TeamPower {

/// The player sees today's power on the screen: the next sign of more power counts from here.
void Note();
/// The lists of power show today's: the team's, and its strongest hero's. Nothing for an empty team.
void Send();

}  // namespace TeamPower
