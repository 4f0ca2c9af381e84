#include "battle/skills/buffs/ui/BuffIconInit.h"

#include "battle/skills/Casters.h"
#include "engine/ui/Image.h"

FIELDS(BuffIconInit) { FIELD(Icon); }

// The template gives the size: icons are glyphs and emblems, which have no size of their own that would fit
// here.
void BuffIconInit::InitIcon(SpritePtr sprite) { Icon->sprite = std::move(sprite); }

// It is placed for the fighting view. In a close-up it would stand on a face.
void BuffIconInit::OnLateFrame() { Icon->Owner().Parent()->SetOn(Casters::BattleRuns()); }
