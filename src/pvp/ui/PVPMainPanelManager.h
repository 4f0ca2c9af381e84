// The home of 1v1: the top ten, the player's grade, last week's award.
#pragma once
#include "pvp/ui/PvpViews.h"
#include "shell/ui/BasePanel.h"

class PVPBuyChallengeNum;

/// The ways that the homes of 1v1 and 3v3 both offer.
class PvpHomePanel : public PanelBase {
public:
    void BtnFamous();
    void BtnStepWiseInfo() { ShowPanel(PanelName::PVPRankTips_Window); }
    void BtnDetails() { ShowPanel(PanelName::PVPReward_Window); }
    void BtnHonorMall();

protected:
    /// Tells why, and then goes one panel back.
    static void Leave(const std::string& why);
};

class PVPMainPanelManager : public BasePanel<PVPMainPanelManager, PvpHomePanel> {
public:
    // Of the last reply that was shown.
    inline static List<UserData> rankList;
    inline static int totalCount = 0;
    inline static MyInfo myInfo;

    Ref<Object> CellOfPVPRankInfo, CellParent;
    Ref<Label> TimeCountDown, RemainningChallgeNum;
    RankInfo MyCurrRankInfo;
    Ref<PVPBuyChallengeNum> buyChallengeWindow;
    Ref<Image> rankBG;
    List<SpritePtr> rankBGSprite;  ///< by grade
    Ref<Object> lastAward, notJoinTip;
    Ref<Label> lastTypeText, lastRankText, lastScoreText, diamondNumText;
    List<Ref<PVPPlayerInfo>> PlayerInfo;
    int ChallengeNum = 0;

    void RequestServerRankList();
    void DealServerRankList(const std::string& reply);
    /// -1 leaves a flag alone. The waiting window shows while the first is off, and closes when both are on.
    void CtrlWattingWindow(int first, int second, Callback<> OnClose = {});
    void RankInfoBtn(int i);
    void ADDChanllageNum(int num);
    void BtnToRuler() { BtnDetails(); }
    void BtnReady();
    void AskService() override;
    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override;

private:
    void OnFrame() override { UpdateTimeShow(); }
    void InitRankInfo(int count);
    void SetInfo(Ref<Object> cell);
    void InitPlayerListInfo();
    void InitMyRankInfo();
    void SetLastRankInfo();
    void CalculateTime();
    void UpdateTimeShow();

    float timeCountDown = 0;  ///< seconds until the minute changes
    int day = 0, hour = 0, min = 0;
    bool ctrl1 = false, ctrl2 = false;
    bool askedAgain_ = false;
};
