// Pictures drawn from a few lines of XML: rounded boxes, circles, stars, with gradients, lines and soft
// shadows. docs/panels.md lists the shapes.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/content/Loader.h"

namespace engine {

/// What a file describes, by name. Each sprite is drawn when it is asked for.
std::map<std::string, std::function<SpritePtr()>, std::less<>> ReadSpriteSheet(
    const std::string& file, std::vector<ContentError>& errors);

}  // namespace engine
