/*
 * Turns moves between panels and button presses into page log entries and hands them to the log
 * sender of LTolvane. Both kinds end in Send, which tells them apart by a flag. Jumps start from
 * `fromPanelName`, which is only read here: it must still hold the old panel when a jump is
 * reported, and be moved on afterwards by whoever shows the panels. Panels are translated through
 * `panelDic` on the way.
 */
#include "shell/SendPageJumpManager.h"

#include "sdk/LTolvane.h"
#include "shell/MDebug.h"

FIELDS(SendPageJumpManager, Component) {}

using P = PanelName;
// These texts are what the log receives, so changing one changes the name under which the panel is
// reported from then on. Keep one entry for each panel, as the map holds a single text for a key.
// The map is filled while the program starts, so the set-up of a global variable in another source
// file must not rely on it.
static const std::map<PanelName, const char*> panelDic = {
    {P::Null, "空"}, {P::Cover, "封面"}, {P::MainPanel, "主界面"}, {P::BackpackPanel, "背包"},
    {P::HerosPanel, "英雄信息"}, {P::TeamPanel, "队伍配置"}, {P::EquipmentPanel, "装备信息"},
    {P::SpecialEquipmentPanel, "变身器"}, {P::CallHero_Window, "英雄召唤"}, {P::HerosDebris_Window, "英雄碎片"},
    {P::ScienceTechnologyPanel, "宇宙科技局"}, {P::ReplaceCard_Window, "替换卡牌"},
    {P::MakeSureLevelUp_Window, "确定升级卡牌"}, {P::LevelUpResult_Window, "卡牌升级结果"},
    {P::CardSell_Window, "卡牌出售"}, {P::CardLevelUpPanel, "卡牌升级"}, {P::CardInfoPanel_Window, "卡牌信息"},
    {P::CardEffect_Window, "卡牌效果"}, {P::FightPanel, "战斗界面"}, {P::WPlasmaTowerPanel, "火花塔"},
    {P::WChangePanel, "火花塔准备界面"}, {P::WPolicePanel, "zevi队"}, {P::WSetTeamPanel, "设置zevi队队伍"},
    {P::WPrisonPanel, "宇宙监狱"}, {P::AirportPanel, "卢玛航空港"}, {P::WPrisonReadyPanel, "宇宙监狱准备界面"},
    {P::WShopPanel, "商城"}, {P::MackSureBuyGod_Window, "确定购买界面"}, {P::WSweepPanel, "战斗准备界面"},
    {P::SuccessPanel, "胜利界面"}, {P::AirportMissionComplete_Window, "航空港结算"},
    {P::LevelUpSkill_Window, "技能升级"}, {P::AchievementPanel, "成就"},
    {P::ChoiceleveLUpChip_Window, "使用经验升级芯片"}, {P::UseAdvanced_Window, "选择角色进阶卷界面"},
    {P::MakeSureUseAdvanced_Window, "确定使用进阶卷界面"}, {P::PlayerHeadPanel_Window, "选择玩家头像界面"},
    {P::WarningSweep_Window, "确定扫荡提示界面"}, {P::SweepResults_Window, "扫荡结果界面"},
    {P::UseEnergyPower_Window, "体力恢复剂使用界面"}, {P::WChargingPanel, "点劵购买界面"},
    {P::SkinShopPanel, "皮肤商城界面"}, {P::GetHeroFragment_Window, "月卡碎片领取界面"},
    {P::MakeSureGetFragment_Window, "确定领取月卡碎片界面"}, {P::PoliceSuccessPanel, "警备队成功界面"},
    {P::MonthCardDemoPanel, "月卡英雄试用提示界面"}, {P::HerosAdvance_Window, "英雄进阶"},
    {P::HerosJourneyPanel, "英雄之旅(选择英雄前)"}, {P::HerosJourney_Window, "英雄之旅(选择英雄后)"},
    {P::HerosMapPanel, "英雄图鉴"}, {P::SkinMallPanel, "皮肤"}, {P::UniversalDebris_Window, "万能碎片"},
    {P::GetHero, "获得英雄"}, {P::CompleteAdvance, "完成进阶"}, {P::BlessPanel, "祝福"},
    {P::Setting_Window, "设置界面"}, {P::HeroShowPanel, "英雄信息界面"}, {P::NormalFailPanel, "失败界面"},
    {P::PVPMainPanel, "PVP主界面"}, {P::PVPPlayerInfo_Window, "PVP用户信息"},
    {P::PVPRankTips_Window, "PVP段位说明"}, {P::PVPFamous_Window, "PVP名人堂"},
    {P::PVPReward_Window, "PVP奖励说明"}, {P::PVPReadyFightPanel, "PVP战斗准备界面"}, {P::PVPEndPanel, "PVP结算"},
    {P::Waitting_Window, "等待界面"}, {P::ReceiveReward_Window, "获得物品界面"},
    {P::VIPPanel_Window, "VIP购买界面(所有)"}, {P::OpenNewFunctions_Window, "打开新功能界面"},
    {P::CueNotOpen_Window, "解锁新功能提示界面"}, {P::TollgatePanel, "关卡选择界面"}, {P::ReName_Window, "玩家命名界面"},
    {P::SelectDefaultRole, "面板三废选择界面"}, {P::SelectModel_Window, "操作模式选择界面"},
    {P::NewOnLineAward_Window, "在线领奖界面"}, {P::SignInAward_Window, "签到界面"},
    {P::RotaryLottery_Window, "超能奖励"}, {P::InterceptWar_Window, "拦截大作战"},
    {P::InterceptGame_Window, "拦截大作战游戏界面"}, {P::LightVariation_Window, "光柱变异"},
    {P::VipPrivilegeShow_Window, "vip特权展示"}, {P::ChargePanel_Window, "充值界面"},
    {P::MailShow_Window, "邮件界面"}, {P::ActivityZirel_Window, "获取兹芮"},
    {P::ActivityChargeRebate_Window, "充值返利"}, {P::ActivityHonourBattle_Window, "荣耀之战"},
    {P::ActivityShow_Window, "推拉活动界面"}, {P::PvpSelectPanel, "选择pvp界面"}, {P::ZiRelMainPanel, "兹芮活动主界面"},
    {P::ZiRelCompoundPanel, "兹芮合成"}, {P::ZiRelLevelSelect, "兹芮副本选择"},
    {P::ZiRelEnterLevelPanel, "兹芮副本准备"}, {P::NoZirel_Window, "兹芮活动弹窗(单独)"},
    {P::BlessUpgradePanel, "远源晶升级"}, {P::MultiPvp, "多人pvp主界面"}, {P::MultiPvpHeroPanel, "多人pvp角色选择"},
    {P::BigMonsterGift_Window, "大怪兽礼包界面"}, {P::LumaronBrotherGift_Window, "卢玛兄弟礼包界面"},
    {P::FirstChargeGift_Window, "首冲界面"}, {P::KestorsTeamGift_Window, "凯斯托小队礼包界面"},
    {P::WMonthCard_Window, "月卡界面"}, {P::VipTwo_Window, "vip2"}, {P::VipThree_Window, "vip3"},
    {P::SixtyYuanGift_Window, "成长礼包"}, {P::AdsMain_Window, "开场视频推送界面"},
    {P::AdsUseChip_Window, "经验获取视频推送界面"}, {P::AdsEgySup_Window, "紧急支援视频推送界面"},
    {P::AdsEnergy_Window, "体力不足视频推送界面"}, {P::AdsRelive_Window, "死亡视频复活推送界面"},
    {P::AdsSkin_Window, "皮肤试玩广告推送界面"}, {P::MultiPVPPlayerInfo_Window, "3v3角色信息界面"},
    {P::Preview_Window, "银河召唤物品预览"}, {P::NoEnoughStone_Window, "光之石不足"},
    {P::BuyLigthStone_Window, "光之石购买"}, {P::HeroBreakPanel, "角色突破"},
    {P::EquipmentBreak_Window, "装备突破"}, {P::EquipmentRemould_Window, "装备属性变更"},
    {P::ImprovePower_Window, "战力提升"}, {P::SwapDebris_Window, "角色碎片兑换"},
    {P::EquipUpgradeResult_Window, "装备升级结果界面"}, {P::ZirelGift_Window, "兹芮礼包界面"},
    {P::MorgrathGift_Window, "莫葛拉礼包"}, {P::DayWelfare_Window, "每日福利"}, {P::DayCharging_Window, "每日充值"},
    {P::SmallCharging_Window, "136礼包"}, {P::DailyActivity_Window, "每日活动"},
    {P::MonthCardGift_Window, "月卡弹窗"}, {P::DailyTask_Window, "日常任务"}, {P::IsembarGift_Window, "伊森巴礼包"},
    {P::YorrenGift_Window, "约仁礼包"}, {P::GiftCenter_Window, "礼包中心"}, {P::WelfareCenter_Window, "福利中心"},
    {P::VIP2Tip_Window, "vip双倍提示"}, {P::InfinityChallenge_Window, "无限挑战弹窗"},
    {P::UniverseChaseOrdersPanel, "无限挑战"}, {P::UniverseChaseOrdersHeroPanel, "追击令英雄选择"},
    {P::HalveroLevelChoosePanel, "海尔沃卢玛隆副本"}, {P::RankManagerPanel_Window, "排行榜"},
    {P::RankPlayerInfo_Window, "排行弹窗"}, {P::TiesUpgrade_Window, "羁绊弹窗"}, {P::CardListPanel, "卡牌列表"},
    {P::RateShow_Window, "概率公示窗口"}, {P::Sign4399_Window, "4399Cdkey"}, {P::CardBreak_Window, "卡牌突破"},
    {P::CardBreakOverPanel_Window, "卡牌突破成功"}, {P::CardRemould_Window, "卡片属性变更"},
    {P::WorldBossReadyPanel, "世界boss准备"}, {P::BossSelectPanel, "boss关卡选择界面"},
    {P::WorldSelectHeroPanel, "世界boss角色选择界面"}, {P::WorldBossChallenge_Window, "世界boss宣传界面"},
    {P::FestivalCenter_Window, "节日活动界面"}, {P::QuorlenMissionSelect, "史诗任务选择"},
    {P::QuorlenMainPanel, "柯伦界面"}, {P::MembersGift_Window, "会员礼包"}};

// A listed panel gives its text, so BackpackPanel becomes "背包". One that is not listed falls back
// to its enum text, so a new panel can be reported before anyone adds it to the table.
std::string SendPageJumpManager::PageName(PanelName name) {
    auto found = panelDic.find(name);
    return found == panelDic.end() ? EnumText(name) : found->second;
}

// `isPage` is true for a jump between pages and false for a button, where `to` carries the
// button's name. Without an LTolvane instance the entry is dropped silently, so callers need not
// check for one.
static void Send(bool isPage, const std::string& from, const std::string& to) {
    if (Ref<LTolvane> sdk = LTolvane::Instance()) sdk->logSender.SendPageLog(isPage, from, to, "Mark");
}

void SendPageJumpManager::SendPageJump(PanelName To) {
    // Showing the same panel again is no move. This is also why `fromPanelName` may only change
    // after the report: set earlier, it would equal the target and the jump would be lost.
    if (To == fromPanelName) return;
    // The target goes to the debug log before sending, so it is noted there even when no LTolvane
    // instance takes the entry.
    MDebug::LogError(To);
    Send(true, PageName(fromPanelName), PageName(To));
}
void SendPageJumpManager::SendPageJump(const std::string& To) {
    // The comparison uses the panel's enum text, not its text in `panelDic`. A caller that wants a
    // stay on the same panel recognised has to pass the enum text.
    if (To == EnumText(fromPanelName)) return;
    MDebug::LogError(To);
    // Only the start is translated. The target goes out exactly as given, even if it happens to be
    // the name of a listed panel, so the caller decides how the page is called in the log.
    Send(true, PageName(fromPanelName), To);
}
// Nothing is filtered here: two presses of one button make two entries. The page comes from the
// caller and not from `fromPanelName`, so a button in a window can be reported under that window's
// name.
void SendPageJumpManager::SendButtonLog(const std::string& pageName, const std::string& buttonName) {
    Send(false, pageName, buttonName);
}
