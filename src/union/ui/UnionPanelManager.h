// UnionPanel: the hall of the player's guild, over the scene "Union".
#pragma once
#include "chat/EventInfo.h"
#include "union/UnionHall.h"
#include "union/ui/UnionViews.h"

class UnionPanelManager : public BasePanel<UnionPanelManager>, public UnionHall {
public:
    Ref<Label> PlayerNameTxt, PlayPrefixTxt, UnionNameTxt, Noticetxt;
    Ref<Image> icon;
    Ref<Object> applyChairmanGo, upgradeUnionLevelGo, unionManagerGo;
    Ref<Object> bulletinBorad, rightArrow, DescriptGo;
    bool isHideBulletinBorad = true;  ///< true while the board is open
    decltype(EventInfoJson::SysInfos) eventInfoList;
    List<UnionMemberInfo> MembersList;

    /// Asks anew for the guild and its members, if there is a hall.
    static void RefreshUnionUI();
    /// The chat window takes the left side's place.
    void ShowLeftUI();
    void HideLeftUI();

    void BtnOfShowDetailPlayerInfo() { ShowPanel(PanelName::UnionPersonalInfo_Window); }
    void BtnOfShowDetailUnionInfo() { ShowPanel(PanelName::GameUnionInfo_Window); }
    void BtnOfUpdateUnionLevel() { ShowPanel(PanelName::UpgradeUnion_Window); }
    void BtnOfApplyChairman() { ShowPanel(PanelName::ApplyChairman_Window); }
    void BtnOfUnionManger() { ShowPanel(PanelName::UnionManager_Window); }
    void BtnOfMemberList() { ShowPanel(PanelName::UnionMembersManager_Window); }
    void BtnOfDailyTask() { ShowPanel(PanelName::UnionDailyTaskManager_Window); }
    void BtnOfShopPurchase() { ShowPanel(PanelName::UnionShop_Window); }
    void BtnOfUnionRedPackets() { ShowPanel(PanelName::UnionRedPacket_Window); }
    /// The guild has neither activities nor buildings to raise; the layout shows no button for these two.
    void BtnOfUnionActivity() {}
    void BtnOfUnionConstruction() {}
    void BtnOfChat();
    void BtnOfEnterTerritory();
    void BtnOfGoBackMainPanel();
    void ShowBulletinBorad();

private:
    void _Awake() override;
    void _OnEnable() override;
    void AskService() override { RefreshUnionUI(); }
    void _OnDisable() override;
    void OnAppQuit() override { ReportExit(); }
    static void ReportExit();
    void ForgetGuild();
    void ShowUnionInfo(const std::string& txt);
    void GetMemberInfo(const std::string& txt);
    static void LeaveIfSentOut(const std::string& txt);
    void ShowOfficerButtons();
    void ShowUnionLevel();
    void GetUnionRedPacketReward();
    void GetSystemInfo(const std::string& txt);
    Newest guild_, members_;
    int shownGuild_ = 0;
    Shared<UnionMemberInfo> me_;
};
