// The pop-ups of PVP that only tell.
#pragma once
#include "pvp/ui/PvpViews.h"
#include "shell/ui/BasePanel.h"

/// What a week in a grade pays, and who moves up or down.
class PVPRewardManager : public BasePanel<PVPRewardManager> {
public:
    List<Ref<Object>> BtnRankGrade;  ///< that of the chosen grade is hidden, and shows the lit tab below it
    List<Ref<Label>> RankReward;
    Ref<Label> rankRulerTip;

    void BtnOfSelectGrade(int id);

protected:
    void _OnEnable() override { BtnOfSelectGrade(0); }
};

/// The grades, as a picture.
class PVPRankStepTipsManager : public BasePanel<PVPRankStepTipsManager> {
public:
    List<Ref<Object>> steps;  ///< by grade
    void Draw() override;
};

/// A player of a list, with their team.
class RivalWindow : public PanelBase {
public:
    Ref<Image> HeadImage;
    Ref<Label> PlayerName;
    List<Ref<Image>> RoleHeadImage;
    List<Ref<Object>> RoleStar;
    List<Ref<Label>> level;
    RankInfo rankInfo;

protected:
    void ShowRival(const UserData& rival, PvpViews::Unknown unknownHero);
};

class PVPPlayerInfoManager : public BasePanel<PVPPlayerInfoManager, RivalWindow> {
public:
    inline static UserData gameData;
    /// Before the window opens.
    static void OnShow(const UserData& data) { gameData = data; }

protected:
    void _OnEnable() override;
};

class MultiPVPPlayerInfoManager : public BasePanel<MultiPVPPlayerInfoManager, RivalWindow> {
public:
    inline static UserData gamedata;  ///< set it before the window opens

protected:
    void _OnEnable() override;
};

/// A box of the hall of fame.
class FamousPlayerInfo : public Component {
public:
    Ref<Image> HeadImage, headBox, RankSign;
    Ref<Label> RankDescrib, Rank, Score, Name;
    Ref<Image> RoleImage1, RoleImage2, RoleImage3;
    Ref<Button> Btn;
    Ref<Label> vipLevel;
    Ref<Image> vipLineBG, RankBG;

    void Show(const UserData& entry);
};

/// The hall of fame: the ten best of 1v1.
class PVPFamousManager : public BasePanel<PVPFamousManager> {
public:
    Ref<Object> Cell, CellParent;
    List<Ref<FamousPlayerInfo>> FamousInfo;
    List<UserData> userInfo;  ///< by rank

    void RequestServerRankList();
    void DealServerRankList(const std::string& reply);
    void BtnOfFamousPlayerBox(int i);
    void AskService() override;

protected:
    void _Awake() override { InitFamousPlayerBox(PvpViews::kTopTen); }

private:
    void InitFamousPlayerBox(int num);
    void SetBoxInfo(Ref<Object> cell);
    void InitPlayerListInfo(List<UserData> list);
};
