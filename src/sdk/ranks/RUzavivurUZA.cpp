/*
 * Creates the guild service on first use and hands out that same object afterwards.
 */
#include "sdk/ranks/RUzavivurUZA.h"

#include "sdk/ranks/LAllianceAndroid.h"

LAllianceInf& RUzavivurUZA::Instance() {
    static LAllianceAndroid mAllianceAPI;
    return mAllianceAPI;
}
