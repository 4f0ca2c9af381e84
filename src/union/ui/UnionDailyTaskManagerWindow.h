// UnionDailyTaskManager_Window: the day's tasks, and who has contributed most.
#pragma once
#include "union/UnionTasks.h"
#include "union/ui/UnionViews.h"

struct UnionMemberInfo;

/// The row of one task.
class DailyTaskInfoItem : public Component {
public:
    Ref<Label> num, taskName, taskDescription, Money, Contribution;
    Ref<Object> DonateBtn, ReciveBtn, alreadReciveBtn;
    void Show(int task);
    /// Shows one of the three.
    void UpgradeButtonUI(int task);
};

/// One reward on the bar, in its three states.
class DailyTaskRewardItem : public Component {
public:
    Ref<Image> icon1, icon2, icon3;
    Ref<Label> num, degree;
    Ref<Object> Normal, Recived, Disbale;
    void Show(int reward);
    void RefreshProgressButton(int reward);
};

class UnionDailyTaskManagerWindow : public BasePanel<UnionDailyTaskManagerWindow, UnionWindow>,
                                    public UnionTasks {
public:
    List<Ref<DailyTaskInfoItem>> DailyTaskItem;
    List<Ref<DailyTaskRewardItem>> TaskRewardGo;
    List<Ref<Toggle>> memberToggles;
    List<Ref<Object>> memberInfoGo;
    Ref<Object> MemberContribuionItem, memberParentNode, itemTipParent;
    Ref<Label> CutDownTime, ContributeTxt;
    Ref<Image> progressImg;

    void ChangeToggle(int a);
    void AskService() override;
    void Draw() override;
    /// Leads to where the task is done, or pays the donation.
    void BtnOfDonate(int selectIndex);
    void BtnOfGetDailyReward(int id);
    void BtnOfGetProgressReward(int id);
    void BtnOfTips() { UnionViews::ShowHelp(UnionViews::Help::Tasks); }
    void OnPointDownItem(int itemPos);
    void OnPointDownItemTask(Ref<Object> go);
    void OnPointUpCloseItem() { itemTipParent->SetOn(false); }
    void OnClose() override;
    /// For developers.
    void ResetTime() { ClearData(); }
    static void GetUpgradeDateInfo(const std::string& txt);

private:
    void _Awake() override;
    void _OnEnable() override;
    void OnFrame() override;
    void Donate(int task);
    void ShowTip(Object& over, int item);
    void RefreshLeadBordUI();
    void GetMemberInfo(const std::string& txt);
    void UpdateMemberContributionUI(const List<UnionMemberInfo>& members);
};
