// The six leaderboards, two under each of three banners.
#pragma once
#include "items/DailyCount.h"
#include "pvp/ui/PvpViews.h"
#include "sdk/SendRankInfo.h"
#include "shell/ui/BasePanel.h"

/// A row of a list. The own row and the showcase of the first place have only some of its parts.
class RankRoleInfo : public Component {
public:
    Ref<Label> rank;
    Ref<Image> rankTipImage;  ///< the medal behind the place
    Ref<Image> headImage, rankBg;
    Ref<Label> name, rankType, rankScore, vipLevel;
    Ref<Image> rankImage, MaxRoleImage;
    Ref<Label> MaxRoleLevel;
    Ref<Object> MaxRoleStar;

    void ShowPlayer(const PlayerData& player, int score, RANK_TYPE board);
    /// The grade on the board of 1v1; elsewhere what the score counts.
    void ShowKind(int grade, RANK_TYPE board);
    void ShowBestHero(const Role_Info* hero);
};

class RankPanelManager : public BasePanel<RankPanelManager> {
public:
    static constexpr int kBoards = 6;
    inline static const DailyKey SAVE_MOBAI_DATA{"mobai"};
    inline static Array<int, kBoards> mobaiNum{};  ///< today's worships

    List<Ref<Object>> bannerButtons, bannerMarks;
    List<Ref<Object>> pvpMarks, powerMarks, diamondMarks;  ///< of each banner's two lists
    Ref<Label> contentName;
    Ref<RankRoleInfo> myInfo, theFirst;
    Ref<Object> Cell, CellParent;
    List<Ref<RankRoleInfo>> rankInfoFifty;
    Ref<Object> mobaiMask, noneDataTip;

    int beSelectBanner = 0, beSelectChildBegin = 0;
    RANK_TYPE rankType = RANK_TYPE::pvp_1v1;
    Shared<ServerRankData> serverData;

    void BtnOfSelectBanner(int id);
    void BtnOfSlectRankType(int id);
    void DealServerData(const std::string& reply);
    void BtnWatchUserInfo(int a);
    /// Honours the first of the list, once a day, for gold.
    void BtnOfMOBAI();

    static void ReadData();
    static void SaveMobai(int index);
    void Draw() override;

protected:
    void _OnEnable() override { BtnOfSelectBanner(0); }

private:
    void UpdateUI();
    void ShowOwnRow();
    void ShowFirstPlace();
    bool CanWorship() const;

    Array<std::string, kBoards> rankServerJsonString;  ///< each list is fetched once
};

/// A player of a leaderboard.
class RankPlayerInfo : public BasePanel<RankPlayerInfo> {
public:
    inline static UserData playerData;
    inline static RANK_TYPE type = RANK_TYPE::pvp_1v1;

    Ref<Image> head, vipBoxImage, rankImage;
    Ref<Label> userName, totalNum, totalName, vipLevel, rankType;
    List<Ref<Image>> headImage;
    List<Ref<Label>> levelText;
    List<Ref<Object>> starManager;

    /// Before the window opens.
    static void OnShow(const UserData& player, RANK_TYPE board);

protected:
    void _OnEnable() override;
};
