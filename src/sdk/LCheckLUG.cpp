/*
 * Makes the component lasting on its first frame and publishes it as `instance`.
 */
#include "sdk/LCheckLUG.h"

FIELDS(LCheckLUG) {}

void LCheckLUG::OnFirstFrame() {
    Owner().SetLasting();
    instance = this;
}
