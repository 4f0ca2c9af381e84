/*
 * Keeps the names of the panels and makes numbers for those that are declared in headers of their
 * own. NewPanel hashes a name into a number, compares it with what the registry of PanelName
 * already holds, and enters it when it is new. The registry is shared by all calls, so a clash
 * shows up whichever of the two names comes first.
 */
#include "shell/base/PanelName.h"

#include <cstdio>
#include <cstdlib>

#include "engine/core/Fields.h"
#include "shell/base/NewPanel.h"

// The older names. A panel made by NewPanel needs no entry here, because the call itself adds its
// name to the registry.
ENUM(PanelName, Null, Cover, MainPanel, BackpackPanel, HerosPanel, TeamPanel, EquipmentPanel,
     SpecialEquipmentPanel, CallHero_Window, HerosDebris_Window, ScienceTechnologyPanel, ReplaceCard_Window,
     MakeSureLevelUp_Window, LevelUpResult_Window, CardSell_Window, CardLevelUpPanel, CardInfoPanel,
     CardEffect_Window, FightPanel, WPlasmaTowerPanel, WChangePanel, WPolicePanel, WSetTeamPanel,
     WPrisonPanel, AirportPanel, WPrisonReadyPanel, WShopPanel, MackSureBuyGod_Window, WSweepPanel,
     SuccessPanel, AirportMissionComplete_Window, LevelUpSkill_Window, AchievementPanel,
     ChoiceleveLUpChip_Window, UseAdvanced_Window, MakeSureUseAdvanced_Window, PlayerHeadPanel_Window,
     WarningSweep_Window, SweepResults_Window, UseEnergyPower_Window, WChargingPanel, SkinShopPanel,
     GetHeroFragment_Window, MakeSureGetFragment_Window, PoliceSuccessPanel, MonthCardDemoPanel,
     HerosAdvance_Window, HerosJourneyPanel, HerosJourney_Window, HerosMapPanel, SkinMallPanel,
     UniversalDebris_Window, GetHero, CompleteAdvance, BlessPanel, Setting_Window, HeroShowPanel,
     NormalFailPanel, PVPMainPanel, PVPPlayerInfo_Window, PVPRankTips_Window, PVPFamous_Window,
     PVPReward_Window, PVPReadyFightPanel, PVPEndPanel, Waitting_Window, ReceiveReward_Window,
     VIPPanel_Window, OpenNewFunctions_Window, CueNotOpen_Window, TollgatePanel, ReName_Window,
     SelectDefaultRole, SelectModel_Window, NewOnLineAward_Window, SignInSevenDay_Window,
     RotaryLottery_Window, InterceptWar_Window, InterceptGame_Window, LightVariation_Window,
     VipPrivilegeShow_Window, ChargePanel_Window, MailShow_Window, ActivityZirel_Window,
     ActivityChargeRebate_Window, ActivityHonourBattle_Window, ActivityShow_Window, PvpSelectPanel,
     ZiRelMainPanel, ZiRelCompoundPanel, ZiRelLevelSelect, ZiRelEnterLevelPanel, NoZirel_Window,
     BlessUpgradePanel, HomeDisplayPanel, HomeCameraNearPanel, HomeBuildingPanel, HomeAdvance_Window,
     HomeSelected_Window, HomeSpeedUp_Window, HomeTaskFail_Window, HomeReward_Window, MultiPvp,
     MultiPvpHeroPanel, BigMonsterGift_Window, LumaronBrotherGift_Window, FirstChargeGift_Window,
     KestorsTeamGift_Window, WMonthCard_Window, VipTwo_Window, VipThree_Window, SixtyYuanGift_Window,
     AdsMain_Window, AdsUseChip_Window, AdsEgySup_Window, AdsEnergy_Window, AdsRelive_Window, AdsSkin_Window,
     MultiPVPPlayerInfo_Window, Preview_Window, NoEnoughStone_Window, BuyLigthStone_Window, HeroBreakPanel,
     EquipmentBreak_Window, EquipmentRemould_Window, ImprovePower_Window, SwapDebris_Window,
     SignInAward_Window, EquipUpgradeResult_Window, ZirelGift_Window, MorgrathGift_Window, DayWelfare_Window,
     DayCharging_Window, SmallCharging_Window, DailyActivity_Window, MonthCardGift_Window, IsembarGift_Window,
     GiftCenter_Window, WelfareCenter_Window, DailyTask_Window, YorrenGift_Window, VIP2Tip_Window,
     MakeSureBuyHorner_Window, InfinityChallenge_Window, UniverseChaseOrdersPanel,
     UniverseChaseOrdersHeroPanel, HalveroLevelChoosePanel, RankManagerPanel_Window, RankPlayerInfo_Window,
     TiesUpgrade_Window, CardListPanel, CardInfoPanel_Window, ShoufaCenter_Window, NewYearCenter_Window,
     FuDaiPreview_Window, BuyXiaoJianDao_Window, NoEnoughXJD_Window, TestSkinEnd_Window, RateShow_Window,
     Sign4399_Window, CardBreak_Window, CardBreakOverPanel_Window, CardRemould_Window, WorldBossReadyPanel,
     BossSelectPanel, WorldSelectHeroPanel, WorldBossChallenge_Window, FestivalCenter_Window,
     GameArchive_Window, QuorlenMissionSelect, QuorlenMainPanel, BackpackSelectSell_Window,
     QuenmarLevelChoosePanel, ActivityQuorlen_Window, MembersGift_Window, UpgradeSkinPanel_Window,
     UpgradeSkinFailPanel_Window, ParticularUpgradeSkin_Window, StrengthenSkinPanel_Window,
     FusionPowerGemPanel_Window, GetPowerGemReward_Window, DravikCallPanel, PurchaseConfirm_Window,
     DravikFusePanel, DravikLegendFightPanel, DravikReadyFightPanel, DravikMainPanel, DravikCapsuleMapPanel,
     SkinShopMonthCardSelect_Window, CapsuleLevel_Window, ActivityDravik_Window, UnionPanel,
     SearchGameUnionPanel, UnionPersonalInfo_Window, GameUnionInfo_Window, UpgradeUnion_Window,
     ApplyChairman_Window, CreateUnion_Window, UnionManager_Window, UnionLevelManager_Window,
     ModifyUnionLevel_Window, UnionApplySetting_Window, ModifyUnionFightLimit_Window,
     ModifyUnionNotice_Window, UnionMembersManager_Window, UnionDailyTaskManager_Window, ChatInfo_Window,
     UnionShop_Window, UnionRedPacket_Window, Chat_Window, GrabRedEnvelopes_Window, UnionIntroduction_Window,
     ModifyUnionIcon_Window, UnionChatPanel, IOSLegendMemberGift_Window, FiveStar_Window);

// `name` must be a null-terminated text, as the loop reads up to the zero byte. The same name
// gives the same number in every run, whatever the order of the calls, so nothing has to be
// counted or stored. Renaming a panel therefore changes its number, and whatever has kept the old
// number no longer matches.
PanelName NewPanel(const char* name) {
    // The results run from 1000000 to 1000999999. That fits a signed 32-bit integer, and the sum
    // in `number` can't overflow the unsigned type it is computed in.
    constexpr uint32_t kFirst = 1000000, kRange = 1000000000;
    uint32_t hash = 2166136261;  // FNV-1a: the same on every machine
    // The exclusive or comes before the multiplication, and the product wraps at 32 bits, which is
    // well defined for unsigned numbers. Without the cast, a byte above 127 would be extended with
    // its sign where char is signed, and the same name would get different numbers on different
    // platforms.
    for (const char* c = name; *c; c++) hash = (hash ^ static_cast<unsigned char>(*c)) * 16777619;
    // For the name "a" the hash is 3826002220; the remainder 826002220 plus 1000000 gives
    // 827002220. Two names clash not only when their hashes are equal but also when these differ
    // by a multiple of kRange: 5 and 1000000005 both lead to 1000005.
    const int64_t number = kFirst + hash % kRange;
    engine::EnumNames& names = engine::EnumNames::Of(typeid(PanelName));
    // A number that is taken is an error only under a different name. The same name again passes
    // both checks and gets the same value back.
    if (names.Has(number) && names.Text(number) != name) {
        std::fprintf(stderr, "the panels %s and %s need other names\n", name, names.Text(number).c_str());
        std::abort();
    }
    if (!names.Has(number)) names.Add(name, number);  // each source file that includes the header comes here
    return static_cast<PanelName>(number);
}
