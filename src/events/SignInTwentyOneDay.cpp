/*
 * Answers false after handing the call's name to UNBUILT.
 */
#include "events/SignInTwentyOneDay.h"

bool SignInTwentyOneDay::CheakCanGetAward() {
    UNBUILT("SignInTwentyOneDay.CheakCanGetAward");
    return false;
}
