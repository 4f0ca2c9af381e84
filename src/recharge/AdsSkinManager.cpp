/*
 * Defines a static reset and a static yes-or-no query.
 */
#include "recharge/AdsSkinManager.h"

#include "engine/core/Log.h"

void AdsSkinManager::ClearData() { UNBUILT("AdsSkinManager.ClearData"); }
bool AdsSkinManager::HaveReaminNum() {
    UNBUILT("AdsSkinManager.HaveReaminNum");
    return false;
}
