/*
 * Fills two panels about features of the hub: one announces a newly opened feature, the other
 * tells what a closed one still waits for. Both turn a feature into its position in a constexpr
 * array and use that as the index into the layout's lists, so array and lists must keep the same
 * order. ShowID has to be set, by About() or directly, before the second panel is enabled, because
 * its _OnEnable reads it.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "hub/ui/MainPanelManager.h"
#include "hub/ui/OpenNFuntionManager.h"
#include "hub/ui/town/TownBuildings.h"
#include "save/MPlayerPrefs.h"
#include "save/NewInTown.h"
#include "shell/base/Say.h"
#include "shell/ui/CueNotOFuntionManager.h"

FIELDS(OpenNFuntionManager, BasePanel<OpenNFuntionManager>) {
    FIELD(FuntionImage);
    FIELD(NameText);
    FIELD(TipText);
    FIELD(FuntionsSprite);
    FIELD(Names);
    FIELD(Tips);
}

FIELDS(CueNotOFuntionManager, BasePanel<CueNotOFuntionManager>) {
    FIELD(ModelSprite);
    FIELD(Conditions);
    FIELD(Tips);
    FIELD(ModelImage);
    FIELD(ConditionText);
    FIELD(TipText);
}

/// In the order of the panel's lists.
static constexpr Array kFunctions{NewFunction::Prison,     NewFunction::PVP,       NewFunction::TechBureau,
                                  NewFunction::SparkTower, NewFunction::GuardDuty, NewFunction::Airport,
                                  NewFunction::Guild};

bool OpenNFuntionManager::IsDue() { return NewInTown::Next().has_value(); }

void OpenNFuntionManager::ReadOldData() { MPlayerPrefs::GetInt("YetShow"); }

void OpenNFuntionManager::_OnEnable() {
    const auto next = NewInTown::Next();
    if (!next) return;
    function_ = *next;
    const int index = kFunctions.IndexOf(function_);
    FuntionImage->sprite = FuntionsSprite[index];
    NameText->SetText(Names[index]);
    TipText->SetText(Tips[index]);
    NewInTown::Announced(function_);
}

void OpenNFuntionManager::_OnDisable() {
    // Closing the notice hands its picture to the buildings, so the town must be on screen and the
    // world still running. function_ was kept from _OnEnable for this.
    if (MainPanelManager::IsExistence && !World::IsQuitting())
        MainPanelManager::Instance()->Owner().Get<TownBuildings>()->OpenNewFunction(
            static_cast<int>(function_), &FuntionImage->Owner());
}

/// In the order of Notice.
static constexpr Array kWaiting{NewFunction::SparkTower, NewFunction::Airport,    NewFunction::GuardDuty,
                                NewFunction::Prison,     NewFunction::TechBureau, NewFunction::PVP,
                                NewFunction::Guild};

PanelName CueNotOFuntionManager::About(NewFunction closed) {
    // Airport gives 1 here but 5 in kFunctions: the two panels' lists are ordered differently, so
    // the arrays can't be swapped.
    const int notice = kWaiting.IndexOf(closed);
    if (notice < 0) {
        Tell("Opens after stage " + StageOf(closed));
        return PanelName::Null;
    }
    ShowID = notice;
    return PanelName::CueNotOpen_Window;
}

void CueNotOFuntionManager::_OnEnable() {
    ModelImage->sprite = ModelSprite[ShowID];
    ConditionText->SetText(Conditions[ShowID] + " " + StageOf(kWaiting[ShowID]));
    TipText->SetText(Tips[ShowID]);
}
