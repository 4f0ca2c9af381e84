// The hall's small panels, which only show.
#pragma once
#include "net/replies/UnionReplies.h"
#include "union/ui/UnionViews.h"

/// UnionPersonalInfo_Window: the player as a member.
class UnionPersonalInfoWindow : public BasePanel<UnionPersonalInfoWindow, UnionWindow> {
public:
    Ref<Label> Moneytxt, MonthyContributeTxt, totalContributionTxt, UnionPost, Leveltxt;
    inline static Shared<UnionInof> UnionInfos;
    inline static Shared<UnionMemberInfo> memberInfos;
    void Draw() override;
};

/// GameUnionInfo_Window
class GameUnionInfoWindow : public BasePanel<GameUnionInfoWindow, UnionWindow> {
public:
    Ref<Label> UnionNameTxt, UnionIdTxt, UnionLevelTxt, UnionNumTxt, UnionRoleNameTxt,
        UnionTotalContributionTxt, UnionMoneyTxt;
    Ref<Image> icon;
    inline static Shared<UnionInof> unionInfo;
    void Draw() override;
};

/// A help text.
class UnionIntroduction_Window : public BasePanel<UnionIntroduction_Window, UnionWindow> {
public:
    Ref<Label> Lines;
    inline static List<std::string> Introbution;

private:
    void _OnEnable() override;
};

/// Lies over the yard while the player walks in it.
class UnionChatPanel : public BasePanel<UnionChatPanel> {
public:
    void BtnOfChat();
};
