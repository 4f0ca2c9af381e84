#include "hometown/ui/AirportMissionComplete.h"

#include "heroes/RoleDataManager.h"
#include "items/ItemDataManager.h"
#include "shell/UIGameManager.h"

FIELDS(AirportComleteHeroItem, Component) {
    FIELD(heroIcon);
    FIELD(levelText);
    FIELD(expText);
    FIELD(expBar);
}
FIELDS(AirportMissionComplete, BasePanel<AirportMissionComplete>) {
    FIELD(resultSprites);
    FIELD(resultImage);
    FIELD(debrisIcons);
    FIELD(debrisEffects);
    FIELD(heroItems);
}

namespace {

constexpr float kFillSeconds = 0.2f, kRefillSeconds = 0.5f, kRevealSeconds = 0.5f;

float ExpShare(const Shared<HeroData>& hero) {
    if (hero->Level >= hero->MaxLevel()) return 1;
    return static_cast<float>(hero->RoleExp) /
           static_cast<float>(RoleDataManager::Instance()->getRoleLevelUpExp(hero));
}

Tween Fill(Ref<ProgressBar> bar, float from, float to, float seconds) {
    return Tween::Number(bar.Get(), from, to, seconds, [bar](float value) { bar->SetValue(value); });
}

}  // namespace

void AirportMissionComplete::OnShow(Shared<AirportData> _airportData,
                                    const AirportMissionData& _missionData) {
    airportData = _airportData;
    missionData = _missionData;
}

void AirportMissionComplete::_OnEnable() {
    InitData();
    AddDebris();
    SetBaseUI();
    if (completeState != COMPLETE_STATE_ENUM::Failed) AddHeroExp();
    missionData = {};  // a further showing settles nothing
    DelayAction(kRevealSeconds, Weak(this, [this] { SetDebrisShow(); }));
}

void AirportMissionComplete::_OnDisable() {
    for (auto& row : heroItems) Tween::KillAll(row->expBar.Get());
}

void AirportMissionComplete::InitData() {
    int luckyNum = Random::Range(0, 100), successNum = Random::Range(0, 100);
    heroDataList.clear();
    for (int id : missionData.heroID)
        if (auto hero = id == 0 ? nullptr : RoleDataManager::Instance()->FindRoleInRolelist(id))
            heroDataList.push_back(hero);
    CalculateStateAndDebris(luckyNum, successNum);
}

void AirportMissionComplete::CalculateStateAndDebris(int luckyNum, int successNum) {
    using enum COMPLETE_STATE_ENUM;
    if (successNum >= missionData.prob)
        completeState = Failed;
    else if (luckyNum < airportData->Common)
        completeState = Plain;
    else
        completeState = luckyNum < airportData->Excellent ? Good : Perfect;
    debrisData.clear();
    while (debrisData.Count() < static_cast<int>(completeState))
        debrisData.push_back(ItemDataManager::Instance()->RandomCreateDebrise());
}

void AirportMissionComplete::AddDebris() {
    for (auto& fragment : debrisData)
        UIGameManager::AddAllData(fragment->ItemID, 1, OUTPUTTYPE::Airport, 1, true);
}

void AirportMissionComplete::SetBaseUI() {
    for (int i = 0; i < heroItems.Count(); i++) {
        AirportComleteHeroItem& row = *heroItems[i];
        row.Owner().SetOn(i < heroDataList.Count());
        if (i >= heroDataList.Count()) continue;
        const Shared<HeroData>& hero = heroDataList[i];
        row.heroIcon->sprite = UIGameManager::GetSprite(hero->RoleIcon);
        row.levelText->SetText("Level:" + NumberText(hero->Level));
        row.expText->SetText(NumberText(ToInt(ExpShare(hero) * 100)) + "%");
        row.expBar->SetValue(ExpShare(hero));
    }
    for (auto& icon : debrisIcons) icon->Owner().SetOn(false);
    for (auto& effect : debrisEffects) effect->SetOn(false);
    resultImage->sprite = resultSprites[static_cast<int>(completeState)];
}

void AirportMissionComplete::AddHeroExp() {
    for (int i = 0; i < heroDataList.Count(); i++) {
        Shared<HeroData> hero = heroDataList[i];
        int level = hero->Level;
        RoleDataManager::Instance()->AddExp(hero, airportData->AwardExp, true);
        RoleDataManager::Instance()->LevelUp(hero, true);
        Ref<ProgressBar> bar = heroItems[i]->expBar;
        float end = ExpShare(hero);
        if (hero->Level > level && hero->Level < hero->MaxLevel())
            Fill(bar, bar->Value(), 1, kFillSeconds).OnDone([bar, end] {
                Fill(bar, 0, end, kRefillSeconds);
            });
        else
            Fill(bar, bar->Value(), end, kFillSeconds);
    }
}

void AirportMissionComplete::SetDebrisShow() {
    for (int i = 0; i < debrisData.Count(); i++) {
        debrisIcons[i]->sprite = UIGameManager::GetSprite(debrisData[i]->ItemIcon);
        debrisIcons[i]->Owner().SetOn(true);
        debrisEffects[i]->SetOn(true);
    }
}
