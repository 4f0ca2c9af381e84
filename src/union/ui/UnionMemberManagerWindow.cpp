/*
 * Runs a window with tabs for members, applications and activity, each with its own list and load
 * time. Turning to a tab asks the service unless its list is recent; the reply is parsed, stored
 * and bound to rows. A press on a member's button goes through ActionsOn and a question to one of
 * the BtnOf methods, and a successful reply forces a reload. Two fields link these steps: myPost_,
 * set by each member load, decides which actions exist, and Uid, set by the press, names the
 * member they act on.
 */
#include "union/ui/UnionMemberManagerWindow.h"

#include "engine/ui/Layout.h"
#include "net/UnionManager.h"
#include "net/replies/ListReplies.h"
#include "save/MyGuild.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "union/ui/UnionPanelManager.h"
#include "union/ui/UnionRoleManager.h"

using namespace UnionViews;

FIELDS(UnionMemberManagerWindow, UnionWindow) {
    FIELD(memberParentNode);
    FIELD(unionMemberItem);
    FIELD(memberHeadings);
    FIELD(requestParentNode);
    FIELD(unionRequestInfoItem);
    FIELD(dynamicParentNode);
    FIELD(unionDynamicInfoItem);
    FIELD(memberInfoGo);
    FIELD(memberToggles);
    FIELD(BlackSP);
    FIELD(YellowSP);
    OPERATION(BtnOfIntroduce);
    OPERATION(BtnOfExitUnion);
}

namespace {

constexpr const char* kDone = "Successful operation!";

// Tells whether a list must be asked for again. One loaded 45 seconds ago is kept, one loaded 61
// seconds ago is due. The callers' times move on only after a successful reply, so a failed load
// is due again at the next turn.
bool IsDue(DateTime loaded, bool forced) {
    constexpr double kKeptSeconds = 60;
    if (forced) return true;
    const double since = (TimeDataManager::NowTime() - loaded).TotalSeconds();
    if (since >= 0 && since <= kKeptSeconds) return false;  // below 0 the clock was wrong then
    MDebug::Log("获取服务器数据");
    return true;
}

/// The player first, then by post.
void SortForDisplay(List<UnionMemberInfo>& members) {
    const std::string me = UnionHall::MyUid();
    // Pairs compare their first part first, and false sorts before true, so the player's own row
    // leads whatever its post. The others follow by rising post number, and the stable sort keeps
    // the reply's order within a post.
    auto order = [&](const UnionMemberInfo& member) { return std::pair(member.uid != me, member.post); };
    std::stable_sort(members.begin(), members.end(), [&](auto& a, auto& b) { return order(a) < order(b); });
    if (members.Count() > 1 && members.front().uid != me) MDebug::Log("未找到");
}

}  // namespace

// The widgets of a row, for each of the three lists.
struct UnionMemberItemInfo {
    Object& row;
    Ref<Image> BG = row.Get<Image>();
    // The widgets are found by the names of the row's children, so these strings must match the
    // layout.
    Ref<Label> name = LabelAt(row, "name"), post = LabelAt(row, "Post"), level = LabelAt(row, "LV");
    Ref<Label> totalpower = LabelAt(row, "power"), contribute = LabelAt(row, "contribution");
    Ref<Label> exittime = LabelAt(row, "exitTime");
    Ref<Object> btn1 = row.Find("Button1"), btn2 = row.Find("Button2");
};
struct UnionRequestItemInfo {
    Object& row;
    Ref<Label> name = LabelAt(row, "Name"), level = LabelAt(row, "Level"), power = LabelAt(row, "power");
    Ref<Object> approve = row.Find("Approve"), reject = row.Find("Reject");
};
struct UnionDynamicItemInfo {
    Object& row;
    Ref<Label> time = LabelAt(row, "time"), dynamicInfo = LabelAt(row, "Info");
};

void UnionMemberManagerWindow::_Awake() {
    WireTabs(memberToggles, this, [this](int tab) { ChangeToggle(tab); });
}

void UnionMemberManagerWindow::_OnEnable() {
    // Stores the current guild and compares it with the one shown before in a single step. After a
    // change the load times go back to 2001, which makes all three lists due, so the old guild's
    // rows are not taken for recent ones.
    if (std::exchange(shownGuild_, MyGuild::MyUnionID()) != MyGuild::MyUnionID())
        MemberListDateTime = ApplyListDateTime = DynamicInfoDateTime = DateTime(2001, 1, 1);
    memberToggles[Members]->SetOn(true);
    // Called directly as well, so that the right page shows even if the toggle was already on and
    // reports no change.
    ShowTab(memberToggles, memberInfoGo, Members);
}

void UnionMemberManagerWindow::AskService() {
    // Reloaded whichever tab is open, because myPost_ comes from this list. The other two are
    // asked for only while their page is on.
    RefreshMemberUI(true);
    if (memberInfoGo[Applications]->IsOn()) RefreshApplyInfoUI(true);
    if (memberInfoGo[Activity]->IsOn()) RefreshDynamicInfo(true);
}

// Wraps one of the reading methods as a reply callback tied to this window, since the reply comes
// later than the call.
Callback<const std::string&> UnionMemberManagerWindow::To(void (Window::*read)(const std::string&)) {
    return Weak(this, [this, read](const std::string& txt) { (this->*read)(txt); });
}

void UnionMemberManagerWindow::ChangeToggle(int a) {
    ShowTab(memberToggles, memberInfoGo, a);
    if (a == Members) RefreshMemberUI(false);
    if (a == Applications) RefreshApplyInfoUI(false);
    if (a == Activity) RefreshDynamicInfo(false);
}

// ---- Members

void UnionMemberManagerWindow::RefreshMemberUI(bool isFresh) {
    if (!IsDue(MemberListDateTime, isFresh)) return MDebug::Log("本地显示");
    UnionManager::GetUnionMembers(MyGuild::MyUnionID(), members_.Only(To(&Window::ShowMembers)));
}

void UnionMemberManagerWindow::ShowMembers(const std::string& txt) {
    const UnionMembersJson reply = UnionMembersJson::Parse(txt);
    if (reply.status != 1) return UIGameManager::CreatTips(reply.msg);
    // Stamped after the status check, so a failed reply leaves both the old list and its old time
    // in place.
    MemberListDateTime = TimeDataManager::NowTime().shown;
    unionMemberList = reply.members.value();
    SortForDisplay(unionMemberList);
    const auto me = UnionHall::FindUnionMemberByID(UnionHall::MyUid(), unionMemberList);
    // Has to be set before the headings and rows are laid out, since SpreadColumns and ActionsOn
    // read it. It is 0 when the player is not in the list.
    myPost_ = me ? me->post : 0;
    SpreadColumns(*memberHeadings);
    const auto unionMemberUIList =
        BindRows<UnionMemberItemInfo>(*memberParentNode, *unionMemberItem, unionMemberList.Count());
    for (int i = 0; i < unionMemberUIList.Count(); i++) ShowMember(unionMemberUIList[i], i);
}

/// Over the whole line, unless its end is needed for an officer's buttons.
void UnionMemberManagerWindow::SpreadColumns(Object& line) const {
    // The headings and every row go through this method, so that their columns stay in line. An
    // officer gets a gap of 2, which leaves room at the end; others get 60.
    constexpr float kNarrowGap = 2, kWideGap = 60;
    const bool isOfficer = myPost_ == UnionPost::President || myPost_ == UnionPost::VicePresident;
    line.Get<ListLayout>()->spacing = isOfficer ? kNarrowGap : kWideGap;
}

void UnionMemberManagerWindow::ShowMember(const UnionMemberItemInfo& item, int place) {
    const UnionMemberInfo& member = unionMemberList[place];
    // SortForDisplay puts the player at place 0; the comparison of ids covers a list that lacks
    // the player.
    const bool isMe = place == 0 && member.uid == UnionHall::MyUid();
    auto show = [&](Ref<Label> label, const std::string& text) {
        label->markup = isMe;
        // The player's own row is drawn with markup, so a "<" in the text is swapped for its
        // full-width form: "a<b" becomes "a＜b" and cannot start a tag. Other rows have markup off
        // and need no change.
        label->SetText(isMe ? "<color=#D5C724FF>" + Replace(text, "<", "＜") + "</color>" : text);
    };
    SpreadColumns(item.row);
    item.BG->sprite = isMe ? YellowSP : BlackSP;
    item.name->SetText(member.ShownName());
    show(item.post, UnionHall::getUnionPositionByID(member.post));
    // Each of the three badges is set on or off, so at most one shows and an ordinary member has
    // none.
    for (int post : {UnionPost::President, UnionPost::VicePresident, UnionPost::Elite})
        item.post->Owner().Find("Badge" + NumberText(post))->SetOn(member.post == post);
    show(item.level, UnionHall::TitleOf(member));
    // The service knows the player's power only from the last time that it was sent.
    show(item.totalpower, NumberText(isMe ? UIGameManager::Instance()->GetMaxTotalPower() : member.fighting));
    show(item.contribute, NumberText(member.contribution));
    show(item.exittime, UnionHall::GetOnLineStatus(member.enter_time, member.exit_time));

    const List<Action> actions = ActionsOn(member);
    // Button 1 takes the first action and button 2 the second. With a single action, such as a
    // vice president looking at an elite member, the second button is hidden.
    for (int number : {1, 2}) {
        Ref<Object> button = number == 1 ? item.btn1 : item.btn2;
        button->SetOn(number <= actions.Count());
        // Guards the index on the next line.
        if (number > actions.Count()) continue;
        LabelAt(*button, "Text")->SetText(actions[number - 1].caption);
        // The member is captured by value, because a reload may replace unionMemberList before the
        // button is pressed.
        OnPress(button, this, [this, member, number] { OnClickBtnOperate(member, number); });
    }
}

// Lists what the player may do to a member, in the order of the buttons. The result depends on
// both posts and is empty for the president's row, for a vice president looking at another, and
// for a player who is no officer.
List<UnionMemberManagerWindow::Action> UnionMemberManagerWindow::ActionsOn(
    const UnionMemberInfo& member) const {
    using namespace UnionPost;
    const Action dismiss{"Dismiss the vice president", "Are you sure to dismiss the president?",
                         &Window::BtnOfRecallVicePresident};
    const Action transfer{"Transfer president", "Are you sure to transfer the president?",
                          &Window::BtnOfTransferPresident};
    const Action appoint{"Appoint vice president", "Are you sure to appoint a vice president?",
                         &Window::BtnOfAppointmentMember};
    const Action kick{"Kick out the guild", "Are you sure to kick it out of the guild?",
                      &Window::BtnOfKickOutUnion};
    // Tested before the wider rule below, which a vice president would match too and so be offered
    // an appointment.
    if (myPost_ == President && member.post == VicePresident) return {dismiss, transfer};
    if (myPost_ == President && member.post != President) return {appoint, kick};
    if (myPost_ == VicePresident && (member.post == Elite || member.post == Ordinary)) return {kick};
    return {};
}

void UnionMemberManagerWindow::OnClickBtnOperate(const UnionMemberInfo& member, int button) {
    const List<Action> actions = ActionsOn(member);
    // The actions are worked out anew from the present myPost_, so a button drawn before the
    // player's post changed may no longer have one.
    if (!actions.HasIndex(button - 1) || UnionHall::getUnionPositionByID(member.post).empty()) return;
    // Stored before the question is asked, since the method that runs on consent takes its target
    // from here.
    Uid = member.uid;
    // Copied into the callback, because the list is gone by the time the player answers.
    const Action action = actions[button - 1];
    Confirm(action.question, Weak(this, [this, action] { (this->*action.run)(); }));
}

// Takes the lock for a change to a member. Testing and setting happen in one step, so a second
// press returns false and sends nothing until GetChangeInfo frees the lock.
bool UnionMemberManagerWindow::BeginAction(const char* name) {
    if (std::exchange(isClick, true)) return false;
    MDebug::Log(name);
    return true;
}

// The three changes of post share this request and differ in `type`, apart from the name that is
// logged.
void UnionMemberManagerWindow::ChangePost(const char* name, int type) {
    if (BeginAction(name))
        UnionManager::ChangeUnionPost(MyGuild::MyUnionID(), Uid, type, To(&Window::GetChangeInfo));
}

void UnionMemberManagerWindow::BtnOfRecallVicePresident() {
    ChangePost("罢免副会长", UnionManager::kDismiss);
}
void UnionMemberManagerWindow::BtnOfTransferPresident() { ChangePost("转让会长", UnionManager::kTransfer); }
void UnionMemberManagerWindow::BtnOfAppointmentMember() { ChangePost("任命副会长", UnionManager::kAppoint); }
void UnionMemberManagerWindow::BtnOfKickOutUnion() {
    if (BeginAction("踢出公会"))
        UnionManager::ExitUnionInfo(MyGuild::MyUnionID(), Uid, To(&Window::GetChangeInfo));
}

void UnionMemberManagerWindow::GetChangeInfo(const std::string& txt) {
    // Freed before the outcome is looked at, so that a refused change does not leave the buttons
    // dead.
    isClick = false;
    if (!TellOutcome(txt, kDone)) return;
    // Forced, because the list on show is often less than a minute old and would be kept.
    RefreshMemberUI(true);
    UnionPanelManager::RefreshUnionUI();  // the hall's buttons go by the player's post
}

// ---- Applications

void UnionMemberManagerWindow::RefreshApplyInfoUI(bool isFresh) {
    if (IsDue(ApplyListDateTime, isFresh))
        UnionManager::GetUnionApplyInfo(MyGuild::MyUnionID(),
                                        applicants_.Only(To(&Window::ShowApplications)));
}

void UnionMemberManagerWindow::ShowApplications(const std::string& txt) {
    const UnionApplyInfoList reply = UnionApplyInfoList::Parse(txt);
    if (reply.status != 1) return;  // this reply has no message to show
    ApplyListDateTime = TimeDataManager::NowTime().shown;
    unionApplyInfoList = reply.applyInfos.value();
    const auto unionRequestUIList =
        BindRows<UnionRequestItemInfo>(*requestParentNode, *unionRequestInfoItem, unionApplyInfoList.Count());
    for (int i = 0; i < unionRequestUIList.Count(); i++) {
        const ApplyInfo& applicant = unionApplyInfoList[i];
        const UnionRequestItemInfo& item = unionRequestUIList[i];
        item.name->SetText(applicant.name);
        item.level->SetText("LV" + NumberText(applicant.level));
        item.power->SetText(NumberText(applicant.fighting));
        // Both buttons hold their own copy of the applicant, so a later reload of the list does
        // not affect them.
        OnPress(item.approve, this, [this, applicant] { BtnOfApproveJoinUnion(applicant); });
        OnPress(item.reject, this, [this, applicant] { BtnOfRejectJoinUnion(applicant); });
    }
}

void UnionMemberManagerWindow::BtnOfApproveJoinUnion(const ApplyInfo& applicant) {
    // Approving and rejecting share this lock, so one applicant cannot get both answers at once.
    // It is apart from isClick, so a change to a member may be pending meanwhile.
    if (std::exchange(isAnotherClick, true)) return;
    UnionManager::AgreeUnionApply(MyGuild::MyUnionID(), applicant.uid, applicant.fighting,
                                  To(&Window::GetAgreeInfo));
}

void UnionMemberManagerWindow::BtnOfRejectJoinUnion(const ApplyInfo& applicant) {
    if (std::exchange(isAnotherClick, true)) return;
    MDebug::Log("uid:" + applicant.uid);
    UnionManager::RefuseUnionApply(MyGuild::MyUnionID(), applicant.uid, To(&Window::GetAgreeInfo));
}

void UnionMemberManagerWindow::GetAgreeInfo(const std::string& txt) {
    isAnotherClick = false;
    // A refused answer leaves the list as it is; a successful one reloads it despite the
    // one-minute rule.
    if (TellOutcome(txt, kDone)) RefreshApplyInfoUI(true);
}

// ---- Activity

void UnionMemberManagerWindow::RefreshDynamicInfo(bool isFresh) {
    if (IsDue(DynamicInfoDateTime, isFresh))
        UnionManager::GetDynamicInfo(MyGuild::MyUnionID(), events_.Only(To(&Window::ShowActivity)));
}

void UnionMemberManagerWindow::ShowActivity(const std::string& txt) {
    const UnionDynamicInfo reply = UnionDynamicInfo::Parse(txt);
    // Returns before the time is stamped, so the next turn to this tab asks again.
    if (reply.status != 1) return;
    DynamicInfoDateTime = TimeDataManager::NowTime().shown;
    unionDynamicInfoList = reply.applyInfos.value();
    const auto unionDynamicUIList = BindRows<UnionDynamicItemInfo>(*dynamicParentNode, *unionDynamicInfoItem,
                                                                   unionDynamicInfoList.Count());
    for (int i = 0; i < unionDynamicUIList.Count(); i++) {
        unionDynamicUIList[i].dynamicInfo->SetText(unionDynamicInfoList[i].msg);
        unionDynamicUIList[i].time->SetText(unionDynamicInfoList[i].time);
    }
}

// ---- Leaving

void UnionMemberManagerWindow::BtnOfExitUnion() {
    // The reply goes to a static method, so it takes effect even if this window has been closed by
    // then.
    Confirm("Can not rejoin the guild 24 hours after exiting the guild, is it confirmed to quit?",
            [] { UnionManager::ExitUnionInfo(MyGuild::MyUnionID(), UnionHall::MyUid(), GetExitUnionInfo); });
}

void UnionMemberManagerWindow::GetExitUnionInfo(const std::string& txt) {
    MDebug::Log(txt);
    const URLbackInfo reply = URLbackInfo::Parse(txt);
    if (reply.status != 1) {
        // A failed exit keeps the player in the guild, and a reply without a message shows no
        // empty tip.
        if (!reply.msg.empty()) UIGameManager::CreatTips(reply.msg);
        return;
    }
    // Clears the stored guild before the scene changes, so that what opens next no longer finds
    // the old one.
    MyGuild::Set(0);
    UIGameManager::CreatTips("exit success!");
    if (UnionRoleManager::Instance) OpenMainScene();  // unless the player has left the hall meanwhile
}
