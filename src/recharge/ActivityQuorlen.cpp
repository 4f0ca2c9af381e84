/*
 * Defines a single static entry point that takes a flag.
 */
#include "recharge/ActivityQuorlen.h"

void ActivityQuorlen::OnShow(bool) { UNBUILT("ActivityQuorlen.OnShow"); }
