/*
 * Shows the current applicant for the presidency with a countdown, and lets the player apply
 * instead. AskForApplicant fetches the applicant, GetApplyPreInfo fills the labels and sets
 * endTime and isCutDown, and OnFrame redraws the countdown from these two. A successful
 * application goes back to AskForApplicant, so what is shown comes from the service.
 */
#include "union/ui/ApplyChairmanWindow.h"

#include "net/UnionManager.h"
#include "net/replies/ListReplies.h"
#include "save/MyGuild.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"
#include "union/UnionHall.h"

FIELDS(ApplyChairmanWindow, UnionWindow) {
    FIELD(NameTxt);
    FIELD(ContributionTxt);
    FIELD(CutDownTxt);
    FIELD(Nobody);
    FIELD(Apply);
    OPERATION(BtnOfApplyChirman);
}

// Puts back the look without an applicant. GetApplyPreInfo returns early on any status but 1 and
// then relies on this look.
void ApplyChairmanWindow::_OnEnable() {
    for (auto& label : {NameTxt, ContributionTxt, CutDownTxt}) label->SetText("");
    Nobody->SetOn(true);
    IdleLook::Set(Apply, false);
    isCutDown = false;
}

void ApplyChairmanWindow::OnFrame() {
    if (isCutDown) CutDownTxt->SetText(UnionViews::TimeUntil(endTime));
}

void ApplyChairmanWindow::AskForApplicant() {
    UnionManager::GetApplyPerInfo(
        MyGuild::MyUnionID(),
        applicant_.Only(Weak(this, [this](const std::string& txt) { GetApplyPreInfo(txt); })));
}

void ApplyChairmanWindow::GetApplyPreInfo(const std::string& txt) {
    constexpr double kWaitingDays = 2;
    const UnionerApply reply = UnionerApply::Parse(txt);
    if (reply.status != 1) return;
    Nobody->SetOn(false);
    // The button looks idle only when the applicant is the player; anybody else may still outbid
    // them.
    IdleLook::Set(Apply, reply.uid == UnionHall::MyUid());
    NameTxt->SetText(reply.name.empty() ? reply.uid : reply.name);
    ContributionTxt->SetText(NumberText(reply.contribution));
    DateTime startTime;
    const bool hasTime = ParseDateTime(reply.time, startTime);
    // An application of Monday 10:00 ends on Wednesday 10:00. Without a readable time this value
    // means nothing, and isCutDown stays false so that OnFrame doesn't use it.
    endTime = startTime.AddDays(kWaitingDays);
    isCutDown = hasTime && TimeDataManager::NowTime() < endTime;
    if (!isCutDown) CutDownTxt->SetText(hasTime ? "48:00:00" : "");
}

void ApplyChairmanWindow::BtnOfApplyChirman() {
    UnionViews::Confirm(
        "The application for becoming a president needs to be higher than the current applicant's "
        "contribution value. Do you confirm that the application becomes the new president?",
        Weak(this, [this] { ApplyUnionPost(); }));
}

void ApplyChairmanWindow::ApplyUnionPost() {
    UnionManager::ApplyUnionPost(MyGuild::MyUnionID(),
                                 Weak(this, [this](const std::string& txt) { GetApplyInfo(txt); }));
}

void ApplyChairmanWindow::GetApplyInfo(const std::string& txt) {
    MDebug::Log(txt);
    const URLbackInfo reply = URLbackInfo::Parse(txt);
    if (reply.status == 1)
        AskForApplicant();
    else
        UIGameManager::CreatTips(reply.msg);
}
