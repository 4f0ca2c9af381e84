// Small pictures of figures, drawn by the processor: they need no camera and no display.
#pragma once
#include <string>

#include "engine/content/Assets.h"

namespace engine {

/// In a sprites file:  <portrait name="head_ada" of="TEMPLATE" at="0 1.8 0" span="1.3" back="#5AA0FF"/>
/// "head_ada-alone" is the same without its backdrop, for outlines.
struct Portrait {
    std::string of;  ///< a template that looks along z; what is below its object "Weapon" is left out
    Vec3 at;         ///< the point of the template in the picture's middle
    float span = 1;  ///< units from one edge of the picture to the other
    Color back;      ///< the backdrop is a dark shade of it; with an alpha of 0 there is none

    /// Its template is read, and the picture drawn, when a screen first shows it, and anew for each size.
    SpritePtr MakeSprite(const std::string& name) const;
};

}  // namespace engine
