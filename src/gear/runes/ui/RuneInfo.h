// The parts of a rune's cell, in the bag or as a hero's hole.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Button;
class Image;
class Label;
class Toggle;
}  // namespace engine

class RuneInfo : public Component {
public:
    Ref<Image> Icon;
    Ref<Label> Level;
    Ref<Image> IconBg;     ///< the frame of its quality
    Ref<Image> thisImage;  ///< the cell's own frame, lit while it is chosen
    Ref<Object> Lock;
    Ref<Toggle> toggle;  ///< only in the bag
    Ref<Button> button;  ///< only on a hole
    Ref<Object> Remind;  ///< only on a hole: it is open and empty
    Ref<Object> Arrows;  ///< only on a hole: the chosen rune may go here
};
