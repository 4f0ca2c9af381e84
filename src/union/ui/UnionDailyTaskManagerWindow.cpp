/*
 * Fills and runs a window with a task page and a ranking of the guild's members by contribution.
 * Task and reward numbers are zero-based indices that serve alike for the widget lists, the data
 * tables and the state queries taken from UnionTasks. Draw and the Show methods of the row classes
 * copy table rows and current states into widgets, while the button handlers donate, claim or lead
 * to another screen. The ranking comes from the service: the reply is parsed, sorted and bound to
 * rows.
 */
#include "union/ui/UnionDailyTaskManagerWindow.h"

#include "data/DataManager.h"
#include "hub/ui/MainPanelManager.h"
#include "items/Deals.h"
#include "items/EnumOfItems.h"
#include "net/UnionManager.h"
#include "net/replies/ListReplies.h"
#include "save/MyGuild.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "union/rows/GroupTaskData.h"
#include "union/rows/GrouptaskRewardData.h"
#include "union/ui/UnionPanelManager.h"

using namespace UnionViews;

FIELDS(DailyTaskInfoItem, Component) {
    FIELD(num);
    FIELD(taskName);
    FIELD(taskDescription);
    FIELD(Money);
    FIELD(Contribution);
    FIELD(DonateBtn);
    FIELD(ReciveBtn);
    FIELD(alreadReciveBtn);
}
FIELDS(DailyTaskRewardItem, Component) {
    FIELD(icon1);
    FIELD(icon2);
    FIELD(icon3);
    FIELD(num);
    FIELD(degree);
    FIELD(Normal);
    FIELD(Recived);
    FIELD(Disbale);
}
FIELDS(UnionDailyTaskManagerWindow, UnionWindow) {
    FIELD(DailyTaskItem);
    FIELD(TaskRewardGo);
    FIELD(memberToggles);
    FIELD(memberInfoGo);
    FIELD(MemberContribuionItem);
    FIELD(memberParentNode);
    FIELD(itemTipParent);
    FIELD(CutDownTime);
    FIELD(ContributeTxt);
    FIELD(progressImg);
    OPERATION(BtnOfDonate);
    OPERATION(BtnOfGetDailyReward);
    OPERATION(BtnOfGetProgressReward);
    OPERATION(BtnOfTips);
    OPERATION(OnPointDownItem);
    OPERATION(OnPointDownItemTask);
    OPERATION(OnPointUpCloseItem);
}

namespace {

// An index into both memberToggles and memberInfoGo. ChangeToggle takes a tab with another index
// for the ranking.
constexpr int kTaskPage = 0;

const GroupTaskData& TaskRow(int task) { return *DataManager::Instance()->GroupTask[task]; }
const GrouptaskRewardData& RewardRow(int reward) { return *DataManager::Instance()->GroupTaskReward[reward]; }

// Setting all three on each call also clears the former state: Claimable gives off, on, off.
void ShowState(UnionTasks::State state, Ref<Object> open, Ref<Object> claimable, Ref<Object> claimed) {
    open->SetOn(state == UnionTasks::State::Open);
    claimable->SetOn(state == UnionTasks::State::Claimable);
    claimed->SetOn(state == UnionTasks::State::Claimed);
}

// Tells the player itself when there is no connection, so a caller just returns on false.
bool HasNetwork() {
    if (!LTolvane::IsOnline()) UIGameManager::CreatTips("No internet connection!");
    return LTolvane::IsOnline();
}

/// The widgets of a row of the ranking.
struct MemberContributionInfo {
    // Has to be declared first: the label initialisers below read it, and members are initialised
    // in the order of their declaration.
    Object& row;
    Ref<Label> id = LabelAt(row, "id"), name = LabelAt(row, "name"),
               contribution = LabelAt(row, "contribution");
};

}  // namespace

void DailyTaskInfoItem::Show(int task) {
    const GroupTaskData& row = TaskRow(task);
    // Tasks count from 0 in the table but from 1 on the screen, so task 0 reads "1".
    num->SetText(NumberText(task + 1));
    taskName->SetText(row.name);
    taskDescription->SetText(row.describe);
    Money->SetText(NumberText(row.money));
    Contribution->SetText(NumberText(row.contribution));
    UpgradeButtonUI(task);
}

// Open shows DonateBtn, Claimable shows ReciveBtn and Claimed shows alreadReciveBtn.
void DailyTaskInfoItem::UpgradeButtonUI(int task) {
    ShowState(UnionTasks::StateOfTask(task), DonateBtn, ReciveBtn, alreadReciveBtn);
}

void DailyTaskRewardItem::Show(int reward) {
    const GrouptaskRewardData& row = RewardRow(reward);
    icon1->sprite = icon2->sprite = icon3->sprite = UIGameManager::GetSprite(row.item, false);
    num->SetText(NumberText(row.number));
    degree->SetText(NumberText(row.degree));
    RefreshProgressButton(reward);
}

// By position in the call, Normal stands for Open, Recived for Claimable and Disbale for Claimed.
void DailyTaskRewardItem::RefreshProgressButton(int reward) {
    ShowState(UnionTasks::StateOfReward(reward), Normal, Recived, Disbale);
}

void UnionDailyTaskManagerWindow::_Awake() {
    WireTabs(memberToggles, this, [this](int tab) { ChangeToggle(tab); });
    ShowTab(memberToggles, memberInfoGo, kTaskPage);
    // Each handler captures its own trigger, because OnPointDownItemTask tells money from
    // contribution by the pressed object's name.
    for (auto& task : DailyTaskItem)
        for (auto& hold : task->Owner().GetAllBelow<EventTrigger>(true))
            hold->onPress.Add(this, [this, hold](const Touch&) { OnPointDownItemTask(&hold->Owner()); });
}

void UnionDailyTaskManagerWindow::_OnEnable() {
    // Goes back to the task page at each opening, whichever tab was left on.
    memberToggles[kTaskPage]->SetOn(true);
    // A tip still held when the window was hidden would otherwise be there again.
    OnPointUpCloseItem();
}

void UnionDailyTaskManagerWindow::OnFrame() {
    // Worked out anew from the end of the day rather than counted down, so skipped frames add no
    // error.
    CutDownTime->SetText(TimeUntil(TimeDataManager::TodayEndTime()));
}

void UnionDailyTaskManagerWindow::OnClose() {
    UnionPanelManager::RefreshUnionUI();
    HidePanelSelf();
}

void UnionDailyTaskManagerWindow::ChangeToggle(int a) {
    ShowTab(memberToggles, memberInfoGo, a);
    // Each turn to the ranking sends a new request; no earlier reply is reused.
    if (a != kTaskPage) RefreshLeadBordUI();
}

void UnionDailyTaskManagerWindow::AskService() {
    // The ranking is reloaded only while the task page is hidden; when that page is on, no request
    // is needed here.
    if (!memberInfoGo[kTaskPage]->IsOn()) RefreshLeadBordUI();
}

// ---- Tasks

void UnionDailyTaskManagerWindow::Draw() {
    // Stays ahead of the reads below, so that whatever it changes is already in the numbers and
    // states drawn.
    NoteProgress();  // being here is a task of its own
    // The last reward's degree counts as a full bar, so the table must not be empty and its
    // highest degree must come last.
    const int full = DataManager::Instance()->GroupTaskReward.back()->degree;
    ContributeTxt->SetText(NumberText(ContributionToday()));
    // The casts keep the fraction that a whole-number division would drop: 25 of 100 fills 0.25 of
    // the bar.
    progressImg->fillAmount = static_cast<float>(ContributionToday()) / static_cast<float>(full);
    // Both loops run over the widgets, so each table needs at least as many rows as the window has
    // items.
    for (int i = 0; i < TaskRewardGo.Count(); i++) TaskRewardGo[i]->Show(i);
    for (int i = 0; i < DailyTaskItem.Count(); i++) DailyTaskItem[i]->Show(i);
}

// The index is the task's number, which is why it can be handed on to Donate. An index without a
// case does nothing.
void UnionDailyTaskManagerWindow::BtnOfDonate(int selectIndex) {
    if (!HasNetwork()) return;
    switch (selectIndex) {
        case Stages:
            OpenMainScene([] { MainPanelManager::Instance()->GotoPlot(); });
            break;
        case Arena:
            OpenMainScene([] { MainPanelManager::Instance()->GotoPVP(); });
            break;
        case Shopping:
            HidePanelSelf();
            ShowPanel(PanelName::UnionShop_Window);
            break;
        case GoldDonation:
        case DiamondDonation:
            Donate(selectIndex);
            break;
    }
}

void UnionDailyTaskManagerWindow::Donate(int task) {
    // The state is read again at the press, so a task that is already claimable or claimed is not
    // paid for twice.
    if (StateOfTask(task) != State::Open) return;
    Deals::Buy(Donation(task), [] { UIGameManager::CreatTips("Donate success!"); });
}

void UnionDailyTaskManagerWindow::BtnOfGetDailyReward(int id) {
    if (!HasNetwork()) return;
    // The two lists run in parallel: money belongs to GuildFunds and contribution to
    // GuildContribution. Nothing is announced when the claim is refused.
    if (ClaimTask(id))
        UIGameManager::SetGetWindowUI(List<AllItems>{AllItems::GuildFunds, AllItems::GuildContribution},
                                      {TaskRow(id).money, TaskRow(id).contribution}, {});
}

void UnionDailyTaskManagerWindow::BtnOfGetProgressReward(int id) {
    if (ClaimReward(id)) UIGameManager::SetGetWindowUI(RewardRow(id).item, RewardRow(id).number, 1);
}

void UnionDailyTaskManagerWindow::GetUpgradeDateInfo(const std::string& txt) {
    const URLbackInfo reply = URLbackInfo::Parse(txt);
    if (reply.status != 1) UIGameManager::CreatTips(reply.msg);
}

/// The tip stays a child of the window, so that no later row is drawn over it.
void UnionDailyTaskManagerWindow::ShowTip(Object& over, int item) {
    itemTipParent->SetOn(true);
    // The point lies 70 units up the pressed object's own y axis. It is converted to world space
    // because the tip has a different parent.
    itemTipParent->SetPosition(over.WorldPoint({0, 70, 0}));
    // Relies on the label being the first child of the tip.
    itemTipParent->Child(0)->Get<Label>()->SetText(EnumOfItems::GetItemsType(item, ItemType::Name));
}

void UnionDailyTaskManagerWindow::OnPointDownItem(int itemPos) {
    // Normal is switched off once the reward is claimable, so its parent serves as the anchor.
    ShowTip(*TaskRewardGo[itemPos]->Normal->Parent(), RewardRow(itemPos).item);
}

void UnionDailyTaskManagerWindow::OnPointDownItemTask(Ref<Object> go) {
    // Any name other than exactly "Zijin" counts as contribution, so renaming that object in the
    // layout changes the tip.
    ShowTip(*go, IdOf(go->Name() == "Zijin" ? AllItems::GuildFunds : AllItems::GuildContribution));
}

// ---- The ranking

void UnionDailyTaskManagerWindow::RefreshLeadBordUI() {
    UnionManager::GetUnionMembers(MyGuild::MyUnionID(),
                                  Weak(this, [this](const std::string& txt) { GetMemberInfo(txt); }));
}

void UnionDailyTaskManagerWindow::GetMemberInfo(const std::string& txt) {
    const UnionMembersJson reply = UnionMembersJson::Parse(txt);
    // A failed reply leaves the former ranking in place without a message.
    if (reply.status != 1) return;
    List<UnionMemberInfo> members = reply.members.value();
    // Members with equal contributions keep the order of the reply: 5, 9, 5 becomes 9, then the
    // first 5, then the second.
    std::stable_sort(members.begin(), members.end(),
                     [](auto& a, auto& b) { return a.contribution > b.contribution; });
    UpdateMemberContributionUI(members);
}

void UnionDailyTaskManagerWindow::UpdateMemberContributionUI(const List<UnionMemberInfo>& members) {
    const auto memberContributionList =
        BindRows<MemberContributionInfo>(*memberParentNode, *MemberContribuionItem, members.Count());
    for (int i = 0; i < members.Count(); i++) {
        const MemberContributionInfo& item = memberContributionList[i];
        // The rank is the place in the list, so two members with 50 each still get different
        // numbers.
        item.id->SetText(NumberText(i + 1));
        item.name->SetText(members[i].ShownName());
        item.contribution->SetText(NumberText(members[i].contribution));
    }
}
