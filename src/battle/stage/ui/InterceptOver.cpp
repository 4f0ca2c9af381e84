/*
 * Shows the result of an intercept challenge and hands control back to its opener. OnShow stores
 * the numbers and the callback and switches the object on, OnShown then fills the labels and
 * grants the gold, and ShowAward closes the panel.
 */
#include "battle/stage/ui/InterceptOver.h"

#include "engine/ui/Label.h"
#include "items/Deals.h"
#include "shell/UIGameManager.h"

FIELDS(InterceptOver, Component) {
    FIELD(destroyStarsNumTxt);
    FIELD(baseCoinsAwardTxt);
    FIELD(challengeTimesAwardTxt);
    FIELD(remainTimesTxt);
    OPERATION(BtnGotAward);
    OPERATION(BtnPlayVideo);
}

// The fields are set before SetOn, for OnShown reads them when it fills the labels and grants the
// gold.
void InterceptOver::OnShow(int starsNum, int coinsNum, int challengeTimes, Callback<> onExit) {
    destroyStarsNum = starsNum;
    getCoinsNum = coinsNum;
    challengeTimesAward = challengeTimes;
    m_onExit = std::move(onExit);
    Owner().SetOn(true);
}

void InterceptOver::OnShown() {
    InitUI();
    AddAward();
}

void InterceptOver::InitUI() {
    std::string times = NumberText(challengeTimesAward);
    destroyStarsNumTxt->SetText(NumberText(destroyStarsNum));
    baseCoinsAwardTxt->SetText(NumberText(getCoinsNum));
    challengeTimesAwardTxt->SetText(times + "th challenge, coin reward*" + times);
    remainTimesTxt->SetText("Remaining times: " + NumberText(remainTimes));
}

void InterceptOver::AddAward() { Deals::Grant({{AllItems::Gold, getCoinsNum, 1}}, OUTPUTTYPE::NotSent); }

// AddAward has already granted the gold, so this passes the window an amount to show: with 250
// coins and a videoAward of 1 that is 250. The panel is switched off before m_onExit runs, so the
// callback finds it closed.
void InterceptOver::ShowAward(int videoAward) {
    UIGameManager::SetGetWindowUI(IdOf(AllItems::Gold), videoAward * getCoinsNum, 0);
    Owner().SetOn(false);
    m_onExit();
}
