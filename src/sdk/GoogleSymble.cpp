/*
 * Copies the object's settings into statics, for callers that do not have the object.
 */
#include "sdk/GoogleSymble.h"

FIELDS(GoogleSymble) {
    FIELD(configIsGoogle);
    FIELD(configIsDebug);
}

void GoogleSymble::OnCreated() {
    _isGoogle = configIsGoogle;
    _isDebug = configIsDebug;
}
