// The home screen: every feature starts here, from a button or from a building of the town behind it.
#pragma once
#include "engine/content/Assets.h"
#include "save/TutorialRecord.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Camera;
class Image;
class Label;
}  // namespace engine
class TutorialSystem;

class MainPanelManager : public BasePanel<MainPanelManager>, public TutorialRecord {
public:
    static constexpr const char* FIRST_Search_UNION = "firsearchUnion";
    static constexpr const char* FIRST_ENTER_UNION = "firstenterunion";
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
    Ref<Object> teamPanelRedDot, backpackRedDot, festivalRedPoint, newSkinTip, newUnionTip;
    Ref<Object> ActivityScroll, pointZirel,
        pointInfinityChallenge;   ///< two banners that slide, and their page dots
    Ref<Label> cdText1, cdText2;  ///< waits for the next video of gold and of diamonds
    Ref<TutorialSystem> Teach22, Teach33_1, Teach34_1, SecondStarTeach, Teach25_2_1, teach_gonghui1,
        teach_gonghui2, teach_hangkong;
    List<Ref<Object>> TutorialUITrigger;  ///< on while a tutorial plays
    Ref<Object> TouchArea;                ///< where a finger reaches the town
    float POS_X = 0;                      ///< how far the camera pans to either side
    Vec3 CameraPos, CameraRot;
    float CameraSmall_Width = 0;  ///< as a part of the screen's width
    /// For the flight of a new feature's icon: the camera's place and angles, and where the icon lands.
    List<Vec3> FCPos, FCRot, DesPos;
    SpritePtr lightVariationName, callHeroName;

    // ---- Showing, and the ways to the features (MainPanelManager.cpp)
    void Draw() override;
    PanelName CheckCondition(PanelName name) override;
    void OpenAllTrigger(bool Open);
    void ToPlayTutorial(Ref<Object> teach);
    void Teach_gonghui1();
    void StartHomeTeach();
    void OpenHomeScene();
    void GotoPVP();
    void GotoPlot();
    /// The way back from here: to the title.
    void ThisReturn();

    void ClickChioceHeadImg();
    void BtnGoHeroMapPanel();
    void BtnGoShopPanel();
    void EnterPVPModle();
    void EnterPlotModle() {}
    void BtnOfShowDock() {}
    void ShowChatwindow();
    void CloseChatwindow();
    void BtnOfShowRankList();
    void BtnOfOpenUnionScene();
    void GetUnionIDInfo(const std::string& text);
    void BtnOfOpenSearchUnion();
    void BtnOfHomeEnter() { OpenHomeScene(); }
    void BtnOfShowActivity();
    void BtnOfOpenZiRelMain();
    void BtnOfOpenInfinityChallenge();
    void BtnOfDayWelfare();
    void BtnOfDayCharging();
    void BtnToChargingGift() { BtnOfDayCharging(); }
    void BtnOf136Charging();
    void BtnToChargingDouble();
    void BtnOfOpenGiftCenter();
    void BtnOfOpenWelfareCenter();
    void BtnOfOpenDailyTask();
    void BtnOfFirstCharge();
    void BtnOpenIsembarGift();
    void BtnToFestivalActivityCenter();
    void BtnOfToMembersGift();
    void BtnOfToIOSLengendGift();
    void BtnOfTo4399();
    void BtnOfToOppo();
    void BtnForJiangsheng(int mapID);
    // These act in developer mode only.
    void Test();
    void BtnAddExp();
    void BtnOfTestClearFiveStar();
    void EnterTutorial();
    void DeleteKey();

    // ---- Pop-ups, offers and red points (MainPanelOffers.cpp)
    /// Seconds until the next video of gold and of diamonds, and when the last one was watched.
    inline static float videoCD1 = -1, videoCD2 = -1;
    inline static std::optional<DateTime> videoDTime1, videoDTime2;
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
    static void SaveNewUnionTip();
    static void SaveNewSkinTip();
    /// `id` 1 is gold, any other diamonds. `num` is the wait in seconds; -1 works it out from the last watch.
    static void SetCd(int id, int num);
    void ShowCd1();
    void ShowCd2();
    void BtnOfFreeGold();
    void BtnOfFreeDiamond();

    // ---- The town (MainPanelTown.cpp)
    Ref<Object> Camera3D;               ///< of the hub scene that is loaded
    bool apperaLightVariation = false;  ///< a chest stands in a pillar of light on the summon stage
    void PlaceCamera(Vec3 position, Vec3 angles);
    void TouchDown(bool isDown);
    void TouchDrag();
    void SwapModel();
    void CameraEffect();
    void OnLightVariationAppear();
    void OnLightVariationDisappera();
    /// A copy of the icon `t` flies to the building of the feature; `id` is a NewFunction.
    void OpenNewFunction(int id, Ref<Object> t);
    void CloseEffect();

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    static constexpr int kGoldVideo = 1, kDiamondVideo = 2;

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
    void ShowActivityButton();
    void ShowActivityButton2();
    void ShowBannerDot(bool first);
    void OpenFromButton(PanelName name, bool openMask = true);
    bool CanEnterUnion();
    Routine OpenUnionScene();
    Routine OpenHome();

    void OfferMonthCard();
    void SetShowFreeCallHero();
    void WatchVideo(int id);

    void JudegeCamreaPos();
    void GetScene();
    void ShowTown();
    void HideTown();
    void CalculCameraSamllVB();
    void HideSmallCamera();
    Routine DoubleVision();
    void CloseFunctionName();
    void OpenFunctionName();
    void ClickModel();
    Ref<Object> BuildingUnderPointer() const;
    void EnterBuilding(const std::string& name);
    void StartSwappingModels();
    void LightVariation();
    static bool canShowLightVariation();

    bool IsMainPanel = false;  ///< the journey may still open by itself in this showing
    bool isSendData = true;    ///< the profile is saved before the first visit to the guild
    double second = 0;         ///< left of the buy-one-get-one event
    RoutineHandle homeCoroutline;

    Ref<Camera> CameraBig, CameraSmall;
    Ref<Object> CircleStage, ModelParent, callHeroEffect, callHeroNameObj, lightVariationEffect, freeCalHero;
    List<Ref<Object>> EffectClick, FunctionName, FunctionEffect;
    float TouchPositionX = 0;
    bool dragging = false;
    bool ValueChange = true;  ///< the small camera is hidden
    bool isClick = false;     ///< a finger is down on a building
    Ref<Object> hit1;         ///< that building
    Tween functionTweener;
};
