// Players who have come some way. Call these at the title or in town: all is granted by the game's own rules
// and saved. The main panel shows it from its next showing on.
#pragma once

namespace Players {

/// Eight heroes, some gear, a little of every good. After 24 stages all of the town's buildings are open.
void ComeHalfWay(int stagesWon = 24);
/// The story is won and all is open: every hero and skin, gear of every kind, plenty of every good, VIP 10.
/// The team is at its best; the other heroes stand at all steps of their growth. In no guild yet.
void OwnEverything();

}  // namespace Players
