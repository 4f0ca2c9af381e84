/*
 * Drives the panel of the guild hall and passes the loaded guild and the player's own member
 * record to smaller windows. RefreshUnionUI sends one request for the guild and one for its
 * members. Their replies may come in either order, so ShowUnionInfo and GetMemberInfo both write
 * the player's title once the member record is there. When the hall opens for a different guild,
 * ForgetGuild first drops what was loaded. A repeating call fetches the system events while the
 * panel is enabled.
 */
#include "union/ui/UnionPanelManager.h"

#include "chat/ui/WChatPanel.h"
#include "net/UnionManager.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "union/Founding.h"
#include "union/ui/UnionInfoWindows.h"
#include "union/ui/UnionRoleManager.h"
#include "union/ui/UnionSettingWindows.h"

FIELDS(UnionPanelManager, PanelBase) {
    FIELD(PlayerNameTxt);
    FIELD(PlayPrefixTxt);
    FIELD(UnionNameTxt);
    FIELD(Noticetxt);
    FIELD(icon);
    FIELD(applyChairmanGo);
    FIELD(upgradeUnionLevelGo);
    FIELD(unionManagerGo);
    FIELD(bulletinBorad);
    FIELD(rightArrow);
    FIELD(DescriptGo);
    OPERATION(BtnOfShowDetailPlayerInfo);
    OPERATION(BtnOfShowDetailUnionInfo);
    OPERATION(BtnOfUpdateUnionLevel);
    OPERATION(BtnOfApplyChairman);
    OPERATION(BtnOfUnionManger);
    OPERATION(BtnOfMemberList);
    OPERATION(BtnOfDailyTask);
    OPERATION(BtnOfShopPurchase);
    OPERATION(BtnOfUnionRedPackets);
    OPERATION(BtnOfUnionActivity);
    OPERATION(BtnOfUnionConstruction);
    OPERATION(BtnOfChat);
    OPERATION(BtnOfEnterTerritory);
    OPERATION(BtnOfGoBackMainPanel);
    OPERATION(ShowBulletinBorad);
}

namespace {

// The key under which the repeating call is started and cancelled, so both places must use it.
constexpr const char* kPoll = "GetUnionRedPacketReward";
// The first poll comes one second after opening, the later ones every 180 seconds, or three
// minutes.
constexpr float kFirstPollSeconds = 1, kPollSeconds = 180;

// The four windows share one object rather than holding copies. A null pointer clears them all.
void HandOver(const Shared<UnionInof>& guild) {
    UnionPersonalInfoWindow::UnionInfos = UpgradeUnionWindow::unionInfos = GameUnionInfoWindow::unionInfo =
        UnionApplySettingWindow::unioninfo = guild;
}
void HandOver(const Shared<UnionMemberInfo>& me) {
    UnionPersonalInfoWindow::memberInfos = UnionLevelManagerWindow::memberInfos = me;
}

}  // namespace

// Brings back the left side that BtnOfChat hides before it opens the chat.
void UnionPanelManager::_Awake() { WCP::WChatPanel::Closed.Add(this, &UnionPanelManager::ShowLeftUI); }

void UnionPanelManager::_OnEnable() {
    const int id = MyGuild::MyUnionID();
    // Opening the hall again for the same guild keeps the loaded data on show until new replies
    // arrive.
    if (std::exchange(shownGuild_, id) != id) ForgetGuild();
    ShowLeftUI();
    UIGameManager::Instance()->SetCover_MainMask(false);
    UnionManager::EnterUnion(id, [](const std::string& txt) { MDebug::Log(txt); });
    CallLater(kPoll, kFirstPollSeconds, kPollSeconds, [this] { GetUnionRedPacketReward(); });
}

// Ends the polling while the panel is hidden; _OnEnable starts it again.
void UnionPanelManager::_OnDisable() { CancelCall(kPoll); }

void UnionPanelManager::ForgetGuild() {
    MembersList.clear();
    HandOver(me_ = nullptr);
    // The type is spelled out because a bare nullptr would fit both overloads of HandOver.
    HandOver(Shared<UnionInof>());
    for (auto& label : {PlayPrefixTxt, UnionNameTxt, Noticetxt}) label->SetText("");
    // Comes after the clearing above: with no record and no members, the three officer buttons go
    // off.
    ShowOfficerButtons();
}

void UnionPanelManager::RefreshUnionUI() {
    if (!Self) return;
    auto toHall = [](void (UnionPanelManager::*read)(const std::string&)) {
        // Remembers the guild that was asked about. If the player moves from guild 7 to guild 9
        // before the reply comes, it is dropped, as it is when the hall has gone.
        return [read, asked = MyGuild::MyUnionID()](const std::string& txt) {
            if (Self && asked == MyGuild::MyUnionID()) (*Self.*read)(txt);
        };
    };
    UnionManager::GetUnionInfo(UnionManager::GET_UNION_ID, NumberText(MyGuild::MyUnionID()),
                               Self->guild_.Only(toHall(&UnionPanelManager::ShowUnionInfo)));
    UnionManager::GetUnionMembers(MyGuild::MyUnionID(),
                                  Self->members_.Only(toHall(&UnionPanelManager::GetMemberInfo)));
}

void UnionPanelManager::ShowUnionInfo(const std::string& txt) {
    const UnionJsonSingle reply = UnionJsonSingle::Parse(txt);
    if (reply.status != 1) return UIGameManager::CreatTips(reply.msg);
    const UnionInof& guild = *reply.info;
    Founding::PayIfOwed(guild);
    PlayerNameTxt->SetText(PlayerDataManager::Instance()->Player.PlayerName);
    MyGuild::SetName(guild.name);
    UnionNameTxt->SetText(guild.name);
    Noticetxt->SetText(guild.notice);
    UnionViews::ShowEmblem(icon, guild.icon);
    HandOver(reply.info);
    PrefixList = guild.Levelprefix;
    // The members' reply may not be here yet; in that case ShowUnionLevel writes the title later.
    if (me_) PlayPrefixTxt->SetText(TitleOf(*me_));
}

void UnionPanelManager::GetMemberInfo(const std::string& txt) {
    MDebug::Log("-------------" + txt);
    const UnionMembersJson reply = UnionMembersJson::Parse(txt);
    // A failure may mean that the player is no longer a member, so the service is asked which
    // guild is theirs now.
    if (reply.status != 1) return UnionManager::GetUnionID(&LeaveIfSentOut);
    MembersList = reply.members.value();
    // Null when the player is not in the list; the officer buttons then go by an ordinary member's
    // post.
    HandOver(me_ = FindUnionMemberByID(MyUid(), MembersList));
    ShowOfficerButtons();
    if (me_) ShowUnionLevel();
}

void UnionPanelManager::LeaveIfSentOut(const std::string& txt) {
    const UnionIDinfo reply = UnionIDinfo::Parse(txt);
    // The same id means that the members' request failed for another reason, and the player stays.
    if (reply.status != 1 || reply.id == MyGuild::MyUnionID()) return;
    MyGuild::Set(reply.id);
    UIGameManager::CreatTips("You are no longer a member of this guild!");
    if (UnionRoleManager::Instance) UnionViews::OpenMainScene();
}

// Needs me_ to be set, which GetMemberInfo checks before the call.
void UnionPanelManager::ShowUnionLevel() {
    MDebug::Log("level:" + NumberText(GetMyLevelByContribution(me_->contribution)) + "PrefixListCount" +
                NumberText(PrefixList.Count()));
    PlayPrefixTxt->SetText(TitleOf(*me_));
}

void UnionPanelManager::ShowOfficerButtons() {
    using namespace UnionPost;
    const int post = me_ ? me_->post : Ordinary;
    upgradeUnionLevelGo->SetOn(post == President || post == VicePresident);
    unionManagerGo->SetOn(post == President || post == VicePresident);
    const List<UnionMemberInfo> presidents = FindUnionMemberByPos(President, MembersList);
    // Offered to a vice president or an elite member when isChairmLeftSevenDays holds for the
    // first president found. The test for an empty list must come before front().
    applyChairmanGo->SetOn((post == VicePresident || post == Elite) && !presidents.empty() &&
                           isChairmLeftSevenDays(presidents.front()));
}

void UnionPanelManager::GetUnionRedPacketReward() {
    MDebug::Log("MyUnionID:" + NumberText(MyGuild::MyUnionID()));
    UnionManager::GetSystemInfo(MyGuild::MyUnionID(),
                                Weak(this, [this](const std::string& txt) { GetSystemInfo(txt); }));
}

void UnionPanelManager::GetSystemInfo(const std::string& txt) {
    MDebug::Log(txt);
    const EventInfoJson reply = EventInfoJson::Parse(txt);
    // After a failed poll the former events stay.
    if (reply.status == 1) eventInfoList = reply.SysInfos;
}

void UnionPanelManager::ShowLeftUI() {
    DescriptGo->SetOn(true);
    // Despite the flag's name, true shows the board and false shows the arrow in its place.
    bulletinBorad->SetOn(isHideBulletinBorad);
    rightArrow->SetOn(!isHideBulletinBorad);
}

void UnionPanelManager::HideLeftUI() {
    for (auto& part : {DescriptGo, bulletinBorad, rightArrow}) part->SetOn(false);
}

void UnionPanelManager::ShowBulletinBorad() {
    isHideBulletinBorad = !isHideBulletinBorad;
    ShowLeftUI();
}

void UnionPanelManager::BtnOfChat() {
    // Checked before the left side is hidden, because without a chat window to close nothing here
    // would bring it back.
    if (!LTolvane::IsOnline()) return UIGameManager::CreatTips("There is currently no internet connection!");
    HideLeftUI();
    WCP::WChatPanel::StartWithGuild();
    ShowPanel(PanelName::Chat_Window);
}

void UnionPanelManager::BtnOfEnterTerritory() {
    if (UnionRoleManager::Instance) UnionRoleManager::Instance->CreatUnionMembers();
    ShowPanel(PanelName::UnionChatPanel);
}

// Reports leaving the hall, not the guild: the stored guild is untouched and the reply is just
// logged.
void UnionPanelManager::ReportExit() {
    UnionManager::ExitUnion(MyGuild::MyUnionID(),
                            [](const std::string& txt) { MDebug::Log("GetExitInfo:" + txt); });
}

void UnionPanelManager::BtnOfGoBackMainPanel() {
    ReportExit();
    UnionViews::OpenMainScene();
}
