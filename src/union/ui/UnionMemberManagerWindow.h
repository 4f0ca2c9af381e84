// UnionMembersManager_Window: the members, those who want to join, and what has happened.
#pragma once
#include "net/replies/UnionReplies.h"
#include "union/ui/UnionViews.h"

struct UnionMemberItemInfo;

class UnionMemberManagerWindow : public BasePanel<UnionMemberManagerWindow, UnionWindow> {
public:
    enum Tab { Members, Applications, Activity };

    Ref<Object> memberParentNode, unionMemberItem, memberHeadings;
    Ref<Object> requestParentNode, unionRequestInfoItem;
    Ref<Object> dynamicParentNode, unionDynamicInfoItem;
    List<Ref<Object>> memberInfoGo;
    List<Ref<Toggle>> memberToggles;
    SpritePtr BlackSP, YellowSP;            ///< the rows of others, and the player's own
    List<UnionMemberInfo> unionMemberList;  ///< as shown
    List<ApplyInfo> unionApplyInfoList;
    List<Dynamicmsg> unionDynamicInfoList;

    void ChangeToggle(int a);
    /// Unless `isFresh`, a tab is asked for once a minute at most.
    void RefreshMemberUI(bool isFresh);
    void RefreshApplyInfoUI(bool isFresh);
    void RefreshDynamicInfo(bool isFresh);

    /// `button` is 1 or 2.
    void OnClickBtnOperate(const UnionMemberInfo& member, int button);
    // These four act on the member whose button was pressed last.
    void BtnOfRecallVicePresident();
    void BtnOfTransferPresident();
    void BtnOfAppointmentMember();
    void BtnOfKickOutUnion();
    void BtnOfApproveJoinUnion(const ApplyInfo& applicant);
    void BtnOfRejectJoinUnion(const ApplyInfo& applicant);
    void BtnOfIntroduce() { UnionViews::ShowHelp(UnionViews::Help::Members); }
    void BtnOfExitUnion();
    void AskService() override;

private:
    using Window = UnionMemberManagerWindow;
    struct Action {
        const char *caption, *question;
        void (Window::*run)();
    };
    void _Awake() override;
    void _OnEnable() override;
    Callback<const std::string&> To(void (Window::*read)(const std::string&));
    List<Action> ActionsOn(const UnionMemberInfo& member) const;
    bool BeginAction(const char* name);
    void ChangePost(const char* name, int type);

    void ShowMembers(const std::string& txt);
    void ShowMember(const UnionMemberItemInfo& item, int place);
    void SpreadColumns(Object& line) const;
    void ShowApplications(const std::string& txt);
    void ShowActivity(const std::string& txt);
    void GetChangeInfo(const std::string& txt);
    void GetAgreeInfo(const std::string& txt);
    static void GetExitUnionInfo(const std::string& txt);

    Newest members_, applicants_, events_;
    DateTime MemberListDateTime, ApplyListDateTime, DynamicInfoDateTime;  ///< of the last load
    int shownGuild_ = 0, myPost_ = 0;
    bool isClick = false, isAnotherClick = false;  ///< a reply about a member, or an applicant, is awaited
    std::string Uid;
};
