// A rune's cell on the bless panel, in the bag or as a hero's hole; the part `rune-cell` carries it.
#pragma once
#include "engine/ui/Controls.h"
#include "shell/base/Prelude.h"

struct RunesData;

class RuneInfo : public Component {
public:
    Ref<Image> Icon;
    Ref<Label> Level;
    Ref<Image> IconBg;     ///< the frame of its quality
    Ref<Image> thisImage;  ///< the cell's own frame, lit while it is chosen
    Ref<Object> Lock;      ///< in the bag: the rune is locked; on a hole: it is not open yet
    Ref<Button> button;
    Ref<Object> Remind;  ///< only on a hole: it is open and empty
    Ref<Object> Arrows;  ///< only on a hole: the chosen rune may go here

    /// None: empty.
    void Show(const Shared<RunesData>& rune, bool chosen);
    void ShowHole(const Shared<RunesData>& rune, bool chosen, bool open);
};
