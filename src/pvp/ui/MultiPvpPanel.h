// The home of 3v3: the top ten, and the day's wins with their boxes or the weekend's.
#pragma once
#include "pvp/ui/PVPMainPanelManager.h"

class ItemGrid;

/// A row of the list.
class MultiPvPCell : public Component {
public:
    List<Ref<Object>> stars;  ///< a row of six for each hero
    List<Ref<Image>> roles;
    Ref<PVPPlayerInfo> Infos;
    Ref<Label> winCount, vipLevel;
    Ref<Image> BG, headBox;
    Ref<Object> FirstTag;
    Ref<Image> rankTag;

    void Show(const UserData& entry);
};

class MultiPvpPanel : public BasePanel<MultiPvpPanel, PvpHomePanel> {
public:
    static constexpr int kBoxes = 4;
    static constexpr const char* SAVE_GET_AWARD = "mgad";
    inline static MyInfo MyRankData;
    inline static Array<int, kBoxes> getInfo{};  ///< 1: that box was claimed today

    Ref<Object> Cell, CellParent;
    List<Ref<MultiPvPCell>> PlayerInfo;
    Ref<Label> TimeCountDown;
    Ref<Object> detailUI, awardUI, rongyaoAward;
    List<Ref<ItemGrid>> AwardCells;  ///< in awardUI: the goods of the boxes, box after box
    List<SpritePtr> winTag, rankTag;
    Ref<Image> rankSign;
    Ref<ProgressBar> MyWinSlider;
    List<Ref<Object>> failImage;
    Ref<Object> NormalUI, RongyaoUI;  ///< weekdays, weekend
    Ref<Label> weekWin, RankTitle;
    List<std::string> title;  ///< weekdays, weekend
    List<Ref<Image>> BoxImage;
    List<SpritePtr> BoxNormal, BoxHightlight, BoxOpened;

    /// 0 to 3: which sign so many wins earn.
    static int TierOf(int wins);

    void DealServerRankList(const std::string& reply);
    void DealServerUserData(const std::string& reply);
    void BtnReady();
    /// For developers: the selection without a new opponent.
    void BtnTsetReady() { ShowPanel(PanelName::MultiPvpHeroPanel); }
    void RankInfoBtn(int i);
    /// Claims the box when it is earned; else shows what the boxes hold.
    void GetBoxItem(int num);
    void ShowDetail() { detailUI->SetOn(true); }
    void CloseDetail() { detailUI->SetOn(false); }
    void ShowAward();
    void CloseAward() { awardUI->SetOn(false); }
    void ShowRongyaoAward() { rongyaoAward->SetOn(true); }
    void CloseRongyaoAward() { rongyaoAward->SetOn(false); }

    /// Daily reset.
    static void ClearData();
    static void ReadOldData();
    static void ReadGet();
    static void SaveGet(int index);
    void AskService() override;
    void Draw() override;

protected:
    void _Awake() override;
    void _OnDisable() override;

private:
    void OnFrame() override { UpdateTimeShow(); }
    void ShowRows(List<UserData> entries);
    void ShowBoxes();
    void CalculateTime();
    void UpdateTimeShow();

    float untilRefresh_ = 0;  ///< seconds
    int days_ = 0, hours_ = 0, minutes_ = 0;
};
