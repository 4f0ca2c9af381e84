// The game-wide service: grants rewards, enters and leaves battles, shows results, finds icons.
#pragma once
#include "engine/content/Assets.h"
#include "hub/GameType.h"
#include "hub/OUTPUTTYPE.h"
#include "shell/base/PanelName.h"
#include "shell/base/SingleMono.h"
#include "stages/rows/TOLLGATE_MODE.h"

struct GoodsInfo;
struct HeroData;

/// What a caller wants done once the hub is back.
using DoSthExitComplete = Callback<>;

class UIGameManager : public SingleMono<UIGameManager> {
public:
    // ---- set in the scene
    bool isVIPVersion = false;
    bool TestButtons = false;       ///< the scene's wish for AllowTestButton
    Ref<Object> ConsumeAndSetting;  ///< the resource bar
    Ref<Object> LoadingPanel;       ///< carries LoadingManager and the two loaders
    Ref<Object> SceneLoadingPanel;  ///< carries SceneLoadingManager
    Ref<Object> SDK;                ///< the maker's SDK; the clock switches it on where there is no phone
    List<SpritePtr> SpriteOfQuality;
    bool AllowLog = true, AllowLogWarning = true, AllowLogError = true;  ///< switches of MDebug

    // ---- state
    inline static int CurrentLevel = 0;       ///< stage being played
    inline static int saveCurrentLevel = -1;  ///< parked while the tutorial plays its own stage
    inline static GameType gameType = GameType::Normal;
    inline static TOLLGATE_MODE tollgateMode = TOLLGATE_MODE::普通;
    inline static bool isInGame = false;  ///< a battle scene is loaded
    inline static bool isTry = false;     ///< a trial with a borrowed hero: nothing is saved
    inline static bool AllowTestButton = false;
    inline static bool IsSweep = false, IsSuccessPanel = false, IsFailPanel = false;
    bool isLowDevice = false;
    bool isCanReturn = true;  ///< the back key works
    List<int> ToPlayRoleID{-1, -1, -1};
    List<Shared<HeroData>> ToPlayRole;
    inline static std::map<std::string, SpritePtr> spriteDic;
    inline static std::map<int, int> lastPowerDic;  ///< combat power as last shown, by base hero

    // ---- scenes
    static void ChangeGameQuality();
    /// `SceneName` none: the battle scene before. Parks the stage of a tutorial.
    void EnterLevel(const std::optional<std::string>& SceneName, GameType type, bool recordPanel);
    void ExitLevel(bool ToMianPanel, DoSthExitComplete sth, PanelName JumpToPanel);
    void EnterSceondScene(const std::string& scene);
    void SetCover_MainMask(bool active);
    Routine ToCover(Callback<> action);
    void LoadPrePanel();
    void ClearPrePanel();
    static void ClearSpriteDic() { spriteDic.clear(); }
    void JudgeOpenNFuntion();
    static void ShowConsumeAndSetting(bool on);
    bool OpenGiftPanel(PanelName panel);
    static bool IsEditor();

    /// The back key.
    void Return();

    // ---- icons
    /// None, with a log line, for a name without a picture.
    static SpritePtr GetSprite(const std::string& key);
    static SpritePtr headBoxSprite(int intKey);
    static bool HaveActivityHeadImage(int index);

    // ---- rewards
    /// The kind of reward follows from its id.
    void AddAllData(int ID, int Num, OUTPUTTYPE type, int Quality, bool checkEqu);
    void SetPlayData(int ExpData, bool send);
    void SetGetWindowUI(const List<GoodsInfo>& goods, Callback<> onClose = {});
    int GetTotalPower();
    void OpenPopWindow(const std::string& content, Callback<> Sure, Callback<> Cancel);

private:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;
    void OnFrame() override;
    void OnAppPaused(bool paused) override;
    void GotPackageList();
    void StartLoadingPanel(Callback<> action);
};
