/*
 * Lists the fields of the two shop cells, one for a whole skin and one for fragments; the screens
 * holding them fill them in.
 */
#include "skins/ui/SkinItem.h"

#include "engine/ui/Controls.h"

FIELDS(SkinItem, Component) {
    FIELD(HeadImage);
    FIELD(Background);
    FIELD(Tag);
    FIELD(SelectBox);
    FIELD(SkinName);
    FIELD(BackIconName);
    FIELD(SkinPrice);
    FIELD(Daimond);
    FIELD(AllPurchased);
}

FIELDS(SkinDebrisItem, Component) {
    FIELD(HeadImage);
    FIELD(Background);
    FIELD(SkinDebrisName);
    FIELD(BackIconName);
    FIELD(SkinPrice);
    FIELD(Num);
    FIELD(Diamond);
    FIELD(AlreadyPurchase);
}
