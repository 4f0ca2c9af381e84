// The home screen. This class shows which buttons and dots there are, and brings up what comes by itself. All
// else has a class of its own on the same panel:
//
//     ui/town/TownWays       where the buttons lead
//     ui/town/TownBuildings  where the buildings lead
//     ui/town/TownCamera, SummonStage, TownProfile, TownBanners
//     TownOffers             what comes by itself, and when (rules)
//     TownLessons            which lesson is due
//     recharge/ui/FreeVideos, union/ui/WayToTheGuild
#pragma once
#include "hub/TownOffers.h"
#include "save/TutorialRecord.h"
#include "shell/ui/BasePanel.h"

class MainPanelManager : public BasePanel<MainPanelManager>, public TutorialRecord {
public:
    inline static bool IsExistence = false;  ///< the panel is shown
    inline static bool IsFromGetHeroPanel = false;
    /// The town is shown only on the way to another panel: its notices and offers wait for the next showing.
    inline static bool isPassedThrough = false;

    // ---- Set in the layout: buttons that aren't always there, dots and ribbons
    bool isTest = false;  ///< every feature is open
    Ref<Object> rankPanelButton, FestivalButton, androidOnly, androidOnly2, iosOnly, sign4399Button,
        signOppoButton;
    Ref<Object> membersGiftButton, activityIcon, tournament, firstChargeObject, dailyTaskButton,
        chargeRebates, BtnJoureny;
    Ref<Object> ShopHint, JourenyHint, AchHint, giftCenterDot, welfareCenterDot, dailyTaskRedDot;
    Ref<Object> teamPanelRedDot, backpackRedDot, festivalRedPoint, newSkinTip, memberDot, legendDot;

    void Draw() override;
    void SetRedPoint() override;
    PanelName CheckCondition(PanelName name) override;
    static bool CanShowTeamPanelDot();
    static bool CanShowWelfareCenterDot();
    static bool CanShowdailyTaskDot();

    // ---- What comes by itself
    /// A pop-up lies over the town.
    static bool HasPopUp();
    TownOffers offers;
    /// Opens the offer when it is due.
    void Bring(TownOffers::Turn turn);
    void ShowJourenyHint() { Bring(TownOffers::Journey); }
    void OpenFirstActivity() { Bring(TownOffers::FirstActivity); }

    // ---- For other panels
    void GotoPVP();
    void GotoPlot();
    void OpenHomeScene();
    void OpenAllTrigger(bool Open);  ///< a lesson begins or ends
    void CloseChatwindow();

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void OnFrame() override;
    void ShowChannelButtons();
    void ShowHints();
    void ShowOffers();

    double second = 0;  ///< left of the buy-one-get-one event
};
