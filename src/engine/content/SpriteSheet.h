// Pictures drawn from a few lines of XML: rounded boxes, circles, stars, with gradients, lines and soft shadows.
// docs/panels.md lists the shapes.
#pragma once
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/content/Loader.h"

namespace engine {

std::vector<SpritePtr> DrawSpriteSheet(const std::string& file, std::vector<ContentError>& errors);

}  // namespace engine
