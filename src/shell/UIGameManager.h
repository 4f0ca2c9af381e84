// The game-wide service: grants rewards, enters and leaves battles, keeps the fight team, finds icons and
// models. What needs nothing of the scene object is static, so both UIGameManager::F() and Instance()->F()
// reach it. Its sources: hub/UIGameManager*.cpp, hub/ui/UIGameManager*.cpp.
#pragma once
#include "engine/content/Assets.h"
#include "shell/GameType.h"
#include "shell/OUTPUTTYPE.h"
#include "shell/TOLLGATE_MODE.h"
#include "shell/base/PanelName.h"
#include "shell/base/ResoucesLoadSprite.h"
#include "shell/base/SingleMono.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
class TutorialSystem;
enum class AllItems;
struct BattleOrder;
struct CardData;
struct EquipmentData;
struct GiftData;
struct GoodsInfo;
struct HeroData;
struct ItemData;
struct MapData;
struct MapDropThings;
struct PrizeUI;
struct RunesData;
struct SkillData;
struct ZectersData;

/// What a caller wants done once the hub is back.
using DoSthExitComplete = Callback<>;

class UIGameManager : public SingleMono<UIGameManager> {
public:
    static constexpr int kTeamSize = 3;
    static constexpr int kSkillShowStage = 0, kTutorialStage = 300;

    // ---- Set in the scene: switches
    bool isVIPVersion = false;
    int gameVersion = 1;      ///< goes out with cloud saves and PVP snapshots
    bool TestButtons = true;  ///< the scene's wish for AllowTestButton
    bool OpenBuy =
        true;  ///< off: the buy buttons of the resource bar give goods for nothing, in developer mode
    bool IsInfinite = false;  ///< every day counts as a Sunday for the guard missions
    bool SkipTorialStep = false;
    bool SupportLargePay = true;
    bool AllowLog = true, AllowLogWarning = true, AllowLogError = true;
    List<int> DemoRoleID;      ///< the team of a new player; a negative id is an empty slot
    List<int> CanUseHeroList;  ///< the heroes that the team panel's developer tool gives

    // ---- Set in the scene: objects
    Ref<Object> UIScene;            ///< the root of all screens
    Ref<Object> Canvas0, Canvas1;   ///< the roots of the full panels and of the pop-ups
    Ref<Object> UICamera;           ///< a full-screen layer below the panels, for floating numbers and bars
    Ref<Object> ConsumeAndSetting;  ///< the resource bar
    Ref<Object> ReturnButton;
    Ref<Object> FinalMask;          ///< takes all touches while it is on
    Ref<Object> LoadingPanel;       ///< carries LoadingManager and the two loaders
    Ref<Object> SceneLoadingPanel;  ///< carries SceneLoadingManager
    Ref<Object> SweepLoad;          ///< a cover with a spinner and a DoSth, for short waits
    Ref<Object> MoveEnergy;         ///< the energy sign that flies from the resource bar; it carries a DoSth
    Ref<Object> SDK;                ///< the maker's SDK where there is no phone
    Ref<Object> TutorialParent, dialogueParent;
    List<Ref<TutorialSystem>> Teach;

    // ---- Set in the scene: pictures and words
    List<SpritePtr> Tags;                ///< by a hero's AttackType, 1 to 3
    List<SpritePtr> Races;               ///< by Species, 1 to 3
    List<SpritePtr> SpriteOfAttackType;  ///< by a skill's AttackType: physical, energy
    List<SpritePtr> SpriteOfQuality;     ///< frames by quality, 0 to 6
    List<SpritePtr>
        SpriteOfBackpackBox;  ///< cell frames: 0 normal, 1 chosen, 2 locked, 3 empty, 4 in use, 5 marked
    List<SpritePtr> ConsumablesIcon;  ///< 0 diamonds, 1 gold, 2 honour, 3 energy, 4 player experience
    List<SpritePtr>& _ConsumablesIcon = ConsumablesIcon;
    List<SpritePtr> StarIcon;                            ///< lit, unlit
    List<SpritePtr> _CardQualityIcon;                    ///< card frames of the qualities 1 to 6
    Dictionary<std::string, SpritePtr> CardQualityIcon;  ///< the same by name
    Color GreyMaterial{0.35f, 0.35f, 0.4f, 1};  ///< the tint of a picture whose thing is not reached yet
    List<std::string> RankDescrib;              ///< the five PVP grades
    List<std::string> RaceName{"", "Lumaron", "Alien", "Monster"};
    /// Two for each body part.
    List<std::string> EquipPartAttribute{"ATK", "Crit", "HP", "PD", "TrueDamage", "CD", "ED", "Dodge"};

    // ---- Fixed lists. Heroes stand in them with their base id.
    static const List<int>
        RoleDebrisOfQuality;  ///< the fragments that a hero who is owned already turns into
    static const List<int> CANNT_USE_DEBRIS_ROLE, cannotUseUniversalDebris, canntUseZhiShengQuan, canntSwap;
    static const List<int> canntUseMonthCardAndHeroSelect, CannotGetExp;
    static const List<int> CANNT_CREAT_DEBRIS;  ///< fragment ids
    static const List<int> notSellSkin, specialSkin, noSkinBouns;
    static const List<std::string> attributeColor;

    // ---- What the game is doing. The first five belong to the topmost BattleOrder.
    static int& CurrentLevel;            ///< the stage in play
    static const int& saveCurrentLevel;  ///< in a battle: the stage that the map stands on; else -1
    static GameType& gameType;
    static TOLLGATE_MODE& tollgateMode;
    static bool& isTry;                          ///< a lent hero fights in the team's place
    static bool isInGame();                      ///< a battle is entered and not left yet
    static bool showSkinDiscount();              ///< a skin was tried: its offer follows the next win
    inline static bool CanClick = true;          ///< false while the team panel's list slides
    inline static bool AllowTestButton = false;  ///< developer mode
    /// What is shown: a win or a sweep; the win panel; the defeat panel.
    static bool IsSweep(), IsSuccessPanel(), IsFailPanel();
    bool isLowDevice = false;
    bool isCanReturn = true;  ///< the back key works

    // ---- Start-up, the back key, the title (UIGameManager.cpp)
    static bool IsAndroid();
    static bool IsiOS();
    static bool IsEditor();
    /// A carrier's channel: it gets no offers and no adverts.
    static bool isSpecialChannel();
    static void ChangeGameQuality();
    void Return();
    /// Without `action` the title panel opens at the end.
    Routine ToCover(Callback<> action);
    void SetCover_MainMask(bool active);
    void LoadPrePanel();
    void ClearPrePanel();
    /// Opens the web activity whose rule holds for the page, once a run.
    static void IsOpenActivityWindow(int pageId);
    static void GetAvtivityData();

    // ---- Battles (UIGameManagerScenes.cpp)
    /// With the stage, mode and team that the story stands on. The tutorial has a stage and a way back of its
    /// own.
    static BattleOrder NewBattle(GameType type = GameType::Normal);
    /// The way into every battle. `scene` empty: the first one of the order's stage.
    void Enter(BattleOrder battle, const std::string& scene = "", bool recordPanel = true);
    /// A strong hero takes the team's place in the battle that runs.
    static void LendHero(Shared<HeroData> hero);
    /// The first fighter goes on in this form; what it earns is its own hero's.
    static void LendSkin(Shared<HeroData> dressed);
    /// `LevelName` none: the scene of the battle before.
    void EnterLevel(const std::optional<std::string>& LevelName, GameType type, bool recordPanel);
    /// With the roster's records of these heroes; none keeps the fight list.
    void EnterSpecialLevel(int Level, const std::optional<List<Shared<HeroData>>>& roleList, GameType type);
    /// With the given records themselves.
    void EnterChallengeTowerLevel(int Level, const std::optional<List<Shared<HeroData>>>& roleList,
                                  GameType type);
    void EnterSkillShow(Shared<HeroData> role, PanelName pn);
    /// `JumpToPanel` Null: the last recorded panel.
    void ExitLevel(bool ToMianPanel, DoSthExitComplete sth, PanelName JumpToPanel);
    void EnterSceondScene(const std::string& LevelName);
    /// Saves all that the end of the battle brings and costs, once, as soon as it is decided.
    static void BookResult(bool won);
    /// Both go by the static gameType, not by their argument. What isn't booked yet they book first.
    static void OpenSuccessPanel(GameType type = GameType::Normal);
    static void OpenFailPanel(GameType type = GameType::Normal);
    static bool IsMonthCardDemo();
    static void ShowAdsSkinPanel();
    /// `coins` -1: those picked up in the battle.
    static void SendDeathLog(bool Pass, int coins);
    static List<Shared<SkillData>> GetWorldBossHelpSkill();

    // ---- Rewards (UIGameManagerRewards.cpp)
    /// The kind of reward follows from its id. For a hero `Num` is the level.
    static void AddAllData(int ID, int Num, OUTPUTTYPE type, int Quality, bool checkEqu);
    /// Grants the records and tells what to show. Without `OtherNum` each counts 1; an owned hero becomes
    /// fragments. T is HeroData, ItemData, EquipmentData, ZectersData, CardData, RunesData or GiftData.
    template <class T>
    static List<GoodsInfo> GetGoodsInfoList(const List<Shared<T>>& Other, const List<int>& OtherNum = {});
    static void CheckEqu(Shared<EquipmentData> newEqu, bool IsGetNewEqu);
    /// Player experience, with the levels that it brings.
    static void SetPlayData(int ExpData, bool send);
    static void SaveActivityHeadImage(int index);
    static bool HaveActivityHeadImage(int index);
    static void ReadOldData();
    /// Rolled drops and pickups in one list: those in both first, then the other pickups, then the other
    /// drops.
    static List<MapDropThings> AddCheckpointItme(const List<MapDropThings>& SurfaceDropList,
                                                 const List<GoodsInfo>& GameDropList);
    static List<MapDropThings> TransformGoosInfoToMapDrop(const List<GoodsInfo>& GameDropList);

    // ---- The fight team (UIGameManagerTeam.cpp)
    /// Three slots with the roster's own records; an empty slot is none.
    List<Shared<HeroData>> ToPlayRole = List<Shared<HeroData>>(kTeamSize);
    List<int> ToPlayRoleID{-1, -1, -1};
    List<Shared<HeroData>> MulToPlayRole;           ///< the 3v3 team
    inline static std::map<int, int> lastPowerDic;  ///< combat power as last shown, by base hero
    List<Shared<HeroData>> ReadToPlayList();
    void ChangeToPlayList(int pos, Shared<HeroData> role, bool showPower);
    static void SaveToPlayList(const List<int>& playList);
    /// `role` none: the rise of the whole team.
    static void ShowPower(Shared<HeroData> role);
    int GetTotalPower() const;
    int GetMaxTotalPower() const { return GetTotalPower(); }
    template <class L>
    static bool IsListEmpty(const L& list) {
        return std::none_of(list.begin(), list.end(), [](auto& entry) { return static_cast<bool>(entry); });
    }
    template <class L>
    static bool IsListFull(const L& list) {
        return std::all_of(list.begin(), list.end(), [](auto& entry) { return static_cast<bool>(entry); });
    }

    // ---- Icons, models and skins (UIGameManagerArt.cpp)
    inline static std::map<std::string, SpritePtr> spriteDic;
    inline static const ResoucesLoadSprite RoleIcon, EquipmentsIcon, BlessIcon, ZecterIcon, CardIcon,
        ItemIcon;
    static void ClearSpriteDic() { spriteDic.clear(); }
    /// None, with a log line, for a name without a picture.
    static SpritePtr GetSprite(const std::string& key);
    /// The icon of an item id; `remove` cuts its path before the last '_'.
    static SpritePtr GetSprite(int ID, bool remove);
    static std::string GetItemsIcon(int itemId);
    static std::string GetItemsIcon(AllItems item) { return GetItemsIcon(static_cast<int>(item)); }
    static std::string GetItmeName(int itemId);
    static SpritePtr RankLineBg(int intKey);
    static SpritePtr headBoxSprite(int intKey);
    static SpritePtr MultiRankSign(int intKey);
    static SpritePtr RankSign(int intKey);
    static SpritePtr RankBox(int intKey);
    /// Templates, none when there is no such model: "M" + name for panels, "MK" + name, "D" + name for talks,
    /// and "M" + name + "_pose".
    static Ref<Object> GetRoleModel(const std::string& ModelName);
    static Ref<Object> GetMKRoleModel(const std::string& ModelName);
    static Ref<Object> GetDRoleModel(const std::string& ModelName);
    static Ref<Object> GetSRoleModel(const std::string& ModelName);
    static Ref<Object> GetCardEffect(const std::string& cardIcon);
    static void SetCardEffect(Ref<Object> parent, const std::string& cardIcon);
    /// In diamonds; -1 when it is not for sale.
    static int GetSkinMoney(Shared<HeroData> Skin);
    static bool IsSpecialSkin(int skinId);
    static bool IsHaveSkinBouns(int roleId);
    /// The hero's own id first; empty without a hero.
    static List<int> GetRoleSkinList(Shared<HeroData> role);
    static List<int> GetRoleSkinList(int roleId);
    static int FindSkinPos(Shared<HeroData> role, int curRoleSkinID);
    static List<int> GetSkinDiffentSkill(const List<int>& roleSkillBox, const List<int>& skinSkillBox);
    /// "SS" to "M"; "" for a rarity without a letter.
    static std::string GetRoleQuality(int Rarity);
    static std::string ShowSkillType(int skillType);

    // ---- Cells and pop-ups (ui/UIGameManagerScreens.cpp)
    using CreatBackpackCellSuccessEvent = Callback<Ref<Object>>;
    /// Adds `Num` cells after the `Begin` that are there, rounded up to whole rows of `RowNum`, and sizes the
    /// grid.
    static void CreatBackpackCell(Ref<Object> Cell, Ref<Object> ParentNode, int Begin, int Num, int RowNum,
                                  const CreatBackpackCellSuccessEvent& events, const std::string& CellName);
    static void SetCardQuailty(Ref<Image> cardQuity, int cardStart);
    static void SetZecNameColor(Shared<ZectersData> zec, Ref<Label> zecName);
    static void ShowPrisonStar(const List<Ref<Object>>& yellowStarUI, int yellowStar);
    /// `IsJustAddData`: rolls what the stage drops, grants it together with what was picked up, and counts
    /// the stage as played. Otherwise it shows in the cells what the stage may drop.
    static void UpdateDropThing(const List<PrizeUI>& PirzeUIList, Shared<MapData> Map, int& DataCount,
                                List<MapDropThings>& NewDropList, bool IsJustAddData, bool& IsGetNewEqu);
    static void ReSetDropListUI(bool IsFailPanel, const List<PrizeUI>& PirzeUIList);
    /// The window of received goods. It only shows; nothing is granted. Without qualities each has 0.
    static void SetGetWindowUI(const List<GoodsInfo>& goodsInfo, Callback<> onClose = {});
    static void SetGetWindowUI(const List<int>& Items, const List<int>& Num, const List<int>& Quality,
                               Callback<> onClose = {});
    static void SetGetWindowUI(const List<AllItems>& Items, const List<int>& Num, const List<int>& Quality,
                               Callback<> onClose = {});
    static void SetGetWindowUI(int ItemsId, int Num, int Quality, Callback<> onClose = {});
    static void CreatTips(const std::string& Tips);
    static void OpenPopWindow(const std::string& content, Callback<> Sure, Callback<> Cancel);
    static void OpenAchievementWindow(const std::string& content, int missionTag);
    /// False when the offer is not for this player.
    static bool OpenGiftPanel(PanelName panel);
    /// A summon is free now.
    static bool IsFreeBuy();
    static void OpenFinalMask(bool Open);
    static void SetReturnButton(bool value);
    static void ShowConsumeAndSetting(bool on);
    static void ToPlayTutorial(int id);
    static void JudgeOpenNFuntion();
    /// The talk of the current stage, or of `stage`: `Before` 0 is the one before it, 1 the one after it.
    static void PlayDialougue(int Before, Callback<> DiaOver, int stage = -1);
    static void CheckAchievement();

private:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;
    void OnFrame() override;
    void OnAppPaused(bool paused) override;
    void GotPackageList();
    void ReturnInBattle();
    void StartLoadingPanel(Callback<> action);
    void LoadBattle(const std::optional<std::string>& scene, bool recordPanel);
    static void ChangeFighters();
};
