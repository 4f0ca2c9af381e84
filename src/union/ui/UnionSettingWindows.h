// What officers may change. The service checks their rights and the costs.
#pragma once
#include "net/replies/UnionReplies.h"
#include "union/ui/UnionViews.h"

/// UnionManager_Window: the menu.
class UnionManagerWindow : public BasePanel<UnionManagerWindow, UnionWindow> {
public:
    void BtnOfMemberManager() { ShowPanel(PanelName::UnionMembersManager_Window); }
    void BtnOfLevelManger() { ShowPanel(PanelName::UnionLevelManager_Window); }
    void BtnOfRequestSetting() { ShowPanel(PanelName::UnionApplySetting_Window); }
    void BtnOfModifyNotice() { ShowPanel(PanelName::ModifyUnionNotice_Window); }
};

/// UnionApplySetting_Window: who may join. A changed check box is sent when it closes.
class UnionApplySettingWindow : public BasePanel<UnionApplySettingWindow, UnionWindow> {
public:
    Ref<Toggle> AutomaticApproval;
    Ref<Label> CurrentFightPowerTxt;
    // Read when the window is enabled, so it has to be set before that.
    inline static Shared<UnionInof> unioninfo;

    void RefreshUI();
    void BtnOfModifySetting() { ShowPanel(PanelName::ModifyUnionFightLimit_Window); }
    // Also called by ModifyUnionFightLimitWindow once a new limit is accepted, not just by this
    // window's own button.
    void OnClose() override;

private:
    void _OnEnable() override { RefreshUI(); }
    void ModifyAutomaticApproval();
    // 0 lets players in without approval, 1 asks for it. Holds the value last loaded or sent,
    // against which the check box is compared.
    int NeedApproveTag = 0;
};

/// ModifyUnionFightLimit_Window
class ModifyUnionFightLimitWindow : public BasePanel<ModifyUnionFightLimitWindow, UnionWindow> {
public:
    Ref<InputField> NewFightPowerTxt;
    void BtnOfModifyFightPower();
};

/// ModifyUnionNotice_Window
class ModifyUnionNoticeWindow : public BasePanel<ModifyUnionNoticeWindow, UnionWindow> {
public:
    Ref<InputField> NoticeTxt;
    void BtnOfConfirm();

private:
    // A draft that was never confirmed doesn't come back at the next opening.
    void _OnEnable() override { NoticeTxt->SetText(""); }
};

/// UnionLevelManager_Window: the members' titles.
class UnionLevelManagerWindow : public BasePanel<UnionLevelManagerWindow, UnionWindow> {
public:
    // Parallel lists, row 0 for level 1; Draw counts by the names, so there must be at least as
    // many descriptions.
    List<Ref<Label>> unionLevelName, unionLevelDescription;
    inline static Shared<UnionMemberInfo> memberInfos;

    void Draw() override;
    void BtnOfModifyPrefix(int i);
};

/// ModifyUnionLevel_Window: renames one title. The new name shows at once, whatever the service says.
class ModifyUnionLevelWindow : public BasePanel<ModifyUnionLevelWindow, UnionWindow> {
public:
    Ref<InputField> NewLevelName;
    // Row of the title to rename, from 0; UnionLevelManagerWindow sets it before opening this
    // window.
    inline static int SelectedID = 0;

    void BtnOfModifyLevelName();
    void RefreshUI();

private:
    void _OnEnable() override;
    void _OnDisable() override { NewLevelName->SetText(""); }
    // A copy of UnionHall::PrefixList taken on opening; the rename edits it and then puts it back
    // as a whole.
    List<std::string> localPrefixList;
};

/// UpgradeUnion_Window
class UpgradeUnionWindow : public BasePanel<UpgradeUnionWindow, UnionWindow> {
public:
    Ref<Label> consumContributionTxt, consumMoneyTxt, totalContributionTxt, totalMoneyTxt;
    Ref<Label> levelTxt;
    Ref<Image> icon;
    Ref<Object> Upgrade;
    // While null, Draw leaves the widgets alone and BtnOfConfirmUpgrade sends nothing.
    inline static Shared<UnionInof> unionInfos;

    void BtnOfConfirmUpgrade();
    void Draw() override;
};
