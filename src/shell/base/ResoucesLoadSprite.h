// Icons by path, out of the game's one cache of sprites.
#pragma once
#include "engine/content/Assets.h"
#include "shell/base/Prelude.h"

class ResoucesLoadSprite {
public:
    /// A missing one gives the placeholder.
    SpritePtr operator[](const std::string& key) const;
};
