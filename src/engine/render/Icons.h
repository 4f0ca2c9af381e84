// Pictures out of icon fonts, sharp at any size. Works without a display.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/render/Fonts.h"

namespace engine {

/// "icon:NAME" or "icon:NAME#RRGGBB" (white without a colour); NAME is the one of the fonts' style sheets
/// ("ra-sword", "mdi-home"). Without its prefix ("sword") the role-playing icons are asked first. The same
/// name gives the same sprite. None when there is no such icon; the caller logs it.
SpritePtr IconSprite(std::string_view name);

/// The shape of that NAME; 0 when there is none.
GlyphId IconGlyph(std::string_view name);

/// The names of all icons that this machine has.
std::vector<std::string> IconNames();

}  // namespace engine
