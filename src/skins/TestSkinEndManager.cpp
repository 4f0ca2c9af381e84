/*
 * The one entry point passes its name to UNBUILT and uses neither argument.
 */
#include "skins/TestSkinEndManager.h"

void TestSkinEndManager::OnShow(Shared<HeroData> role, Callback<> onClose) {
    UNBUILT("TestSkinEndManager.OnShow");
}
