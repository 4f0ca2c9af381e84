/*
 * Runs the panel that leads into the two kinds of PVP, and the window that tells of the rewards of
 * 3v3. Enabling the selection panel makes at most one offer: first the free change of name and,
 * only if that is not made, perhaps the gift pack. The name offer leaves a mark in the
 * preferences, while the pack is counted in a daily counter behind two static methods. The buttons
 * then open 1v1, which the settlement may hold back, or 3v3.
 */
#include "pvp/ui/PvpSelectPanelManager.h"

#include "engine/storage/Preferences.h"
#include "hub/Nickname.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/MainPanelManager.h"
#include "items/DailyCount.h"
#include "items/VipTowerSys.h"
#include "items/shop/GiftBoxSales.h"
#include "pvp/ui/PvpViews.h"
#include "save/MPlayerPrefs.h"
#include "save/OpenFeatures.h"
#include "sdk/SendData.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Bring.h"
#include "shell/ui/CueNotOFuntionManager.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(PvpSelectPanelManager, BasePanel<PvpSelectPanelManager>) { OPERATION(BtnOfSeletPVP); }

void PvpSelectPanelManager::_OnEnable() {
    constexpr int kAlways = 100;
    if (!OfferName()) OfferGift();
    SendData::SendDatas(kAlways);
}

/// A new player is called by a number. Here others begin to read it, so the free change is offered, once.
bool PvpSelectPanelManager::OfferName() {
    // Only the presence of the key is tested, not its value. During the tutorial nothing is
    // stored, so the offer waits for a later visit.
    if (!Nickname::IsFree() || TutorialStepAnaly::TutorialPlaying || MPlayerPrefs::HasKey(kNameOffered))
        return false;
    MPlayerPrefs::SetInt(kNameOffered, 1);
    Bring(PanelName::ReName_Window);
    return true;
}

void PvpSelectPanelManager::OfferGift() {
    constexpr int kOffersADay = 2, kPercent = 30, kHighestVip = 2;
    // Rolls of 0 to 29 go on to the further checks; from 30 up the visit ends without an offer and
    // without being counted.
    if (GetOpenMorgrathGiftNum() >= kOffersADay || Random::Range(0, 100) >= kPercent) return;
    if (GiftBoxSales::isBuyMgtGift() || TutorialStepAnaly::TutorialPlaying) return;
    if (VipTowerSys::VipLevel() > kHighestVip || UIGameManager::IsiOS()) return;
    if (!UIGameManager::isSpecialChannel()) Bring(PanelName::MorgrathGift_Window, false);
    SaveOpenMorgrathGiftNum();
}

void PvpSelectPanelManager::BtnOfSeletPVP(int id) {
    // In the tutorial the settlement check is not even called, so its notice cannot get in the way
    // of the guided steps.
    if (id != 0)
        ShowPanel(PanelName::MultiPvp);
    else if (TutorialStepAnaly::TutorialPlaying || !PvpViews::RefuseDuringSettlement())
        ShowPanel(PanelName::PVPMainPanel);
}

DateTime PvpSelectPanelManager::SetTargetTime(const std::string& timeString) {
    TimeSpan time;
    ParseTimeSpan(timeString, time);
    // Date() drops the time of day, so "23:00:00" gives 23:00 of the current day even when that
    // hour has already passed.
    return TimeDataManager::NowTime().shown.Date() + time;
}

/// Of Morgrath's pack.
static DailyCount offersToday("5ds453ahdijaskdh", 0, DailyCount::Kept::OnTheDevice);

int PvpSelectPanelManager::GetOpenMorgrathGiftNum() { return offersToday; }
void PvpSelectPanelManager::SaveOpenMorgrathGiftNum() { offersToday += 1; }

FIELDS(HonourBattleWindow, BasePanel<HonourBattleWindow>) {
    FIELD(goodsTip);
    OPERATION(BtnOfOnPointerDown);
    OPERATION(BtnOfOnPointerUp);
    OPERATION(BtnOfNextPage);
    OPERATION(BtnOfToMultiPvp);
}

void HonourBattleWindow::BtnOfOnPointerDown(int id) {
    // Lights the tip of one item and darkens the rest. An id of -1 matches none, which is how
    // _OnEnable starts with every tip hidden.
    for (int i = 0; i < goodsTip.Count(); i++) goodsTip[i]->SetOn(i == id);
}

void HonourBattleWindow::BtnOfToMultiPvp() {
    Ref<MainPanelManager> hub = MainPanelManager::Instance();
    // The hub may be absent, hence the test before isTest is read. A hub in test mode opens 3v3
    // even while the function is still locked.
    if (IsOpen(NewFunction::PVP) || (hub && hub->isTest)) {
        HidePanelSelf();
        UIManagerBase::Instances->OpenPanel(PanelName::MultiPvp, true, true);
    } else {
        CueNotOFuntionManager::ShowID = CueNotOFuntionManager::Pvp;
        ShowPanel(PanelName::CueNotOpen_Window);
    }
}
