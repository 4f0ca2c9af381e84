/*
 * Registers JoyStick as a SingleMono component and lists no fields.
 */
#include "battle/stage/JoyStick.h"

FIELDS(JoyStick, SingleMono<JoyStick>) {}

void JoyStick::OnPointerUp(const engine::Touch*) { UNBUILT("JoyStick.OnPointerUp"); }
