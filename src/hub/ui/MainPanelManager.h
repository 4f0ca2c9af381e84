// The home screen: every feature starts here, from a button or from a building of the town behind it.
#pragma once
#include "engine/content/Assets.h"
#include "save/TutorialRecord.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
class TutorialSystem;

class MainPanelManager : public BasePanel<MainPanelManager>, public TutorialRecord {
public:
    static constexpr const char* Five_Star_Str = "fivestar";

    inline static bool IsExistence = false;  ///< the panel is shown
    inline static bool IsFromGetHeroPanel = false;
    inline static bool yetOpenActivity = false;  ///< this run's first offer was decided
    /// The town is shown only on the way to another panel: its notices and offers wait for the next showing.
    inline static bool isPassedThrough = false;

    // ---- Set in the layout
    bool isTest = false;  ///< every feature is open
    Ref<Image> HeadImage, headBoxBG, EXP;
    Ref<Label> Name, Level, vipLevel;
    Ref<Object> rankPanelButton, FestivalButton, androidOnly, androidOnly2, iosOnly, sign4399Button,
        signOppoButton;
    Ref<Object> membersGiftButton, activityIcon, tournament, firstChargeObject, dailyTaskButton,
        chargeRebates;
    Ref<Object> BtnJoureny;
    Ref<Object> ShopHint, JourenyHint, AchHint, vipRedPoint, giftCenterDot, welfareCenterDot, dailyTaskRedDot;
    Ref<Object> teamPanelRedDot, backpackRedDot, festivalRedPoint, newSkinTip;
    Ref<TutorialSystem> Teach22, Teach33_1, Teach34_1, SecondStarTeach, Teach25_2_1, teach_hangkong;
    List<Ref<Object>> TutorialUITrigger;  ///< on while a tutorial plays

    // ---- Showing, and the ways to the features (MainPanelManager.cpp)
    void Draw() override;
    PanelName CheckCondition(PanelName name) override;
    void OpenAllTrigger(bool Open);
    void ToPlayTutorial(Ref<Object> teach);
    void StartHomeTeach();
    void OpenHomeScene();
    void GotoPVP();
    void GotoPlot();
    void CloseChatwindow();

    // ---- Pop-ups, offers and red points (MainPanelOffers.cpp)
    void SetRedPoint() override;
    static bool CanShowTeamPanelDot();
    static bool CanShowWelfareCenterDot();
    static bool CanShowdailyTaskDot();
    /// Once a showing, a journey whose step is done opens by itself.
    void ShowJourenyHint();
    void OpneHerosHeroTourism();
    static bool CanOpenFiveStar();
    void OpenFiveStar();
    int ShowCount = 0;  ///< how often this panel has offered the daily video
    bool OpenMianAds();
    void OpenFirstActivity();
    void AutoPopUpDaySign();
    static void SaveNewSkinTip();

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    static int Progress();
    static bool HasPopUp();
    static bool OwnsHero(int id);

    void OnFrame() override;
    void ShowChannelButtons();
    void ShowProfile();
    void ShowHints();
    void ShowOffers();
    void PlayDueTutorial();
    Routine TeachWhenAlone();
    void SetHeadImageButton();
    void OfferMonthCard();

    bool IsMainPanel = false;  ///< the journey may still open by itself in this showing
    double second = 0;         ///< left of the buy-one-get-one event
};
