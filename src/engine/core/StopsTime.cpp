/*
 * Gives StopsTime an empty FIELDS body; held_ is not named in it.
 */
#include "engine/core/StopsTime.h"

#include "engine/core/Fields.h"

namespace engine {

FIELDS(StopsTime) {}

}  // namespace engine
