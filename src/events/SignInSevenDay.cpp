/*
 * Answers false after handing the call's name to UNBUILT.
 */
#include "events/SignInSevenDay.h"

bool SignInSevenDay::CheckCanGetAward() {
    UNBUILT("SignInSevenDay.CheckCanGetAward");
    return false;
}
