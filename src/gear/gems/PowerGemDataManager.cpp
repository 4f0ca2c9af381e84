#include "gear/gems/PowerGemDataManager.h"

#include "data/DataManager.h"
#include "engine/storage/Preferences.h"
#include "gear/rows/PowerGemData.h"
#include "save/SaveDatas.h"

void PowerGemDataManager::Init() {
    if (Preferences::GetText("InitPowerGem", "true") == "true") {
        Preferences::SetText("InitPowerGem", "false");
        SaveDatas::Instance()->SaveSkinPowerGemList();
    } else {
        SkinPowerGemList = SaveDatas::Instance()->ReadSkinPowerGemList();
    }
}

PowerGemDataManager::Gem PowerGemDataManager::CreatePowerGem(int id) {
    auto gem = MakeShared<SkinPowerGemData>();
    if (auto row = DataManager::Instance()->PowGems.Get(id)) {
        gem->ID = row->ID;
        gem->Level = row->Level;
        gem->type = row->Type;
        gem->Rarity = row->Rarity;
    }
    return gem;
}
