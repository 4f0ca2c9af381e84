// Before a 1v1: both teams face to face. Another opponent is drawn for gold.
#pragma once
#include "pvp/DuelResult.h"
#include "pvp/ui/PvpViews.h"
#include "shell/ui/BasePanel.h"

class PVPBuyChallengeNum;

/// One hero of a side.
class PVPFightPlayerClass : public Component {
public:
    Ref<Image> Tag;
    Ref<Label> RoleName, Level;
    Ref<Object> Star, ModelParent;

    /// Without a hero the slot is hidden.
    void Show(const Shared<HeroData>& hero, int level, int stars);
};

/// One side.
class PVPReadyFightClass : public Component {
public:
    Ref<Label> Name, Score;
    Ref<Image> headImage, headBox;
    Ref<Label> vipLevel, userLevel;
    List<Ref<PVPFightPlayerClass>> FightPlayer;

    void Show(const UserData& player);
};

class PVPReadyFightManager : public BasePanel<PVPReadyFightManager>, public DuelTerms {
public:
    inline static Rows<HeroData> PVPFightList;  ///< set by who opens the panel
    inline static int ChallengeNum = 0;

    Ref<PVPReadyFightClass> MyInfo, EnemyInfo;
    Ref<Label> WinScore, FailScore, GoldValue, RemainningChallengeNum;
    Ref<PVPBuyChallengeNum> buyChallengeWindow;
    List<UserData> userDataList;
    int NeedGold = 0;  ///< for the next draw
    std::string EnemyUID;
    int CurrentEnemyId = -1;  ///< the opponent's place in userDataList
    bool yetClick = false;    ///< the opponent's team was asked for

    void RequestSeverUserList();
    void DealServerUserList(const std::string& userListData);
    void BtnOfFindEnemy();
    void BtnOfFight();
    void DealServerUserData(const std::string& backStr);
    void AskService() override;
    void Draw() override;

protected:
    void _OnDisable() override { yetClick = false; }

private:
    void InitFindEnemy(const UserData& data);
    void SetEnemyInfo(const UserData& data);
    void InitMyInfo();
    void CalculateScore(int myScore, int rivalScore);
    void FailDownload();
    void AskForTeam();
    bool IsTeamShown() const;

    bool askedAgain_ = false;  ///< for that team
};
