/*
 * Hands out one shared LAllianceAndroid, built on the first call and seen by callers only as
 * LAllianceInf.
 */
#include "sdk/RUzavivurUZA.h"

#include "sdk/LAllianceAndroid.h"

LAllianceInf& RUzavivurUZA::Instance() {
    static LAllianceAndroid mAllianceAPI;
    return mAllianceAPI;
}
