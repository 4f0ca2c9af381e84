#include "title/WelcomeGifts.h"

#include "items/GoodsInfo.h"
#include "save/MPlayerPrefs.h"
#include "shell/UIGameManager.h"

static void Give(const List<GoodsInfo>& goods) {
    for (const GoodsInfo& good : goods)
        UIGameManager::AddAllData(good.Id(), good.Num, OUTPUTTYPE::NotSent, 1, true);
    UIGameManager::SetGetWindowUI(goods);
}

void WelcomeGifts::GiveForGoingOnline() { Give({{AllItems::Gold, 100, 1}}); }

void WelcomeGifts::VIPVersionRewards() {
    constexpr const char* ISFIRSTCOMING = "isvipfirstcomein";
    if (MPlayerPrefs::HasKey(ISFIRSTCOMING)) return;
    MPlayerPrefs::SetInt(ISFIRSTCOMING, 1);
    Give({{AllItems::FiveStarDirectRise, 1, 1}, {AllItems::Diamond, 500, 1}, {AllItems::Plasma, 1000, 1}});
}
