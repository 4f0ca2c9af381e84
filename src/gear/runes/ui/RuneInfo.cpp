#include "gear/runes/ui/RuneInfo.h"

#include "engine/ui/Controls.h"

FIELDS(RuneInfo, Component) {
    FIELD(Icon);
    FIELD(Level);
    FIELD(IconBg);
    FIELD(thisImage);
    FIELD(Lock);
    FIELD_OPTIONAL(toggle);
    FIELD_OPTIONAL(button);
    FIELD_OPTIONAL(Remind);
    FIELD_OPTIONAL(Arrows);
}
