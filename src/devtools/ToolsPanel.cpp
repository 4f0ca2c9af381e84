/*
 * Carries out what the buttons of the developers' panel ask for: opening panels, changing the
 * player's saved state and offers, and starting tools. Ordinary panels go through OpenPanel, which
 * destroys this panel and then hands the name to Show. Previews and tools are copies of templates
 * made by Start, which keeps them by name in the map `running`, so that a second request finds the
 * first copy. Handlers that close the panel go on running after that, and so work with parameters,
 * locals and statics alone.
 */
#include "devtools/ToolsPanel.h"

#include "battle/stage/ui/InterceptOver.h"
#include "chat/ui/NewChatDialog.h"
#include "chat/ui/WChatPanel.h"
#include "devtools/Overlays.h"
#include "devtools/sheets/Sheets.h"
#include "devtools/web/PVPVirtualDataSend.h"
#include "engine/platform/Bridge.h"
#include "gear/cards/CardDataManager.h"
#include "gear/cards/ui/CardListPanel.h"
#include "gear/cards/ui/ScienceTechnologyManager.h"
#include "hub/TownOffers.h"
#include "items/VipTowerSys.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/ui/GoodsPacks.h"
#include "recharge/ui/MembersGift.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/ui/StrengthenSkinManager.h"
#include "title/ui/CoverManager.h"
#include "union/ui/WayToTheGuild.h"

FIELDS(TestButton, Component) {}
FIELDS(ToolsOpener, Component) { OPERATION(OpenTools); }
FIELDS(Preview, Component) { OPERATION(ClosePreview); }
// OpenTab is not listed: it is reached through the three handlers that fix its centre.
FIELDS(ToolsPanel, Component) {
    OPERATION(Close);
    OPERATION(OpenPanel);
    OPERATION(OpenGiftTab);
    OPERATION(OpenFestivalTab);
    OPERATION(OpenWelfareTab);
    OPERATION(OpenTechBureau);
    OPERATION(OpenCardSale);
    OPERATION(OpenSkinStrengthening);
    OPERATION(OpenGemFusion);
    OPERATION(OpenPreview);
    OPERATION(OpenInterceptResult);
    OPERATION(OpenMessageBar);
    OPERATION(Test);
    OPERATION(EnterTutorial);
    OPERATION(BtnAddExp);
    OPERATION(BtnOfTestClearFiveStar);
    OPERATION(DeleteKey);
    OPERATION(SendLateOrder);
    OPERATION(LowerVip);
    OPERATION(ResetMonthCards);
    OPERATION(GiveGrowthPack);
    OPERATION(GiveDailyBox);
    OPERATION(ForgetLegendMembership);
    OPERATION(Switch);
    OPERATION(WriteDebugLine);
    OPERATION(SendRankEntries);
    OPERATION(GenerateConstants);
}

// By template name. Entries are not erased when a copy is destroyed, so Start and Switch rely on
// such a Ref testing false.
static std::map<std::string, Ref<Object>> running;

/// The template's one lasting copy.
static Ref<Object> Start(const std::string& name) {
    // A reference into the map, so the assignment below also records the copy. An unknown name
    // first gets an empty entry here.
    Ref<Object>& copy = running[name];
    if (copy) return copy;
    copy = Assets::Template(name)->Copy();
    copy->SetName(name);
    copy->SetLasting();
    copy->SetOn(true);
    return copy;
}

// JudgeWindow decides the way: on a yes the panel opens here at once, otherwise its name is passed
// on to Offers::LeaveFor.
static void Show(PanelName panel) {
    if (UIManagerBase::JudgeWindow(panel))
        UIManagerBase::Instances->OpenPanel(panel, true, true);
    else
        Offers::LeaveFor(panel);
}

void TestButton::OnShown() { Owner().SetOn(UIGameManager::AllowTestButton); }

void ToolsOpener::OpenTools() {
    // Tests the mode itself, whether or not the button was hidden. Pressing again while the panel
    // is there gives the same copy, not a second one.
    if (UIGameManager::AllowTestButton) Start("Tools");
}

// ---- Panels

void ToolsPanel::OpenPanel(std::string name) {
    PanelName panel;
    // Parsed before Close, so a wrong name throws while the panel is still there.
    if (!ParseEnum(name, panel)) throw std::runtime_error("\"" + name + "\" is no name of a panel");
    Close();
    Show(panel);
}

void ToolsPanel::OpenTab(PanelName centre, int tab) {
    OpenPanel(EnumText(centre));
    // Looked up after opening, since Show may have gone another way. Without a window the tab is
    // simply not chosen.
    if (Ref<Object> window = UIManagerBase::Instances->Find(centre))
        window->Get<PanelBase>()->Run("BtnOfSelectGift", tab);
}

void ToolsPanel::OpenTechBureau() {
    Close();
    ScienceTechnologyManager::Open();
}

void ToolsPanel::OpenCardSale() {
    const Rows<CardData>& cards = CardDataManager::Instance()->CardList;
    // Returns before OpenPanel, so the tools stay open under the tip.
    if (cards.empty()) return UIGameManager::CreatTips("There is no card to sell.");
    CardSellWindowManager::OnShow(cards.front());
    OpenPanel("CardSell_Window");
}

void ToolsPanel::OpenSkinStrengthening() {
    // Set before the window opens, so that the choice is already there when it shows.
    StrengthenSkinManager::CurrentSkinID = IdOf(AllItems::PellanSkin);
    OpenPanel("StrengthenSkinPanel_Window");
}

/// It closes onto the skin's gems, so it is entered from there.
void ToolsPanel::OpenGemFusion() {
    // This has to come first: the next call is made on the instance of the strengthening panel's
    // manager.
    OpenSkinStrengthening();
    StrengthenSkinManager::Instance()->OnClickFusionPowerGem();
}

void ToolsPanel::OpenPreview(std::string name) {
    Close();
    // Goes by the template's name, past Show and the panel manager.
    Start(name);
}

void ToolsPanel::OpenInterceptResult() {
    constexpr int kStars = 3, kGold = 100, kChallenges = 1;
    Close();
    Ref<Object> preview = Start("Preview_InterceptOver");
    // The callback holds its own Ref to the copy, because it runs after this function has
    // returned. Destroying the copy lets the next call start a fresh one.
    preview->GetBelow<InterceptOver>(true)->OnShow(kStars, kGold, kChallenges,
                                                   [preview] { preview->Destroy(); });
}

void ToolsPanel::OpenMessageBar() {
    // The chat window opens first, because the message bar is then given the chat panel's
    // instance.
    OpenPanel("Chat_Window");
    Start("Preview_WorldMsgUI")->Get<WorldMsgUI>()->chatPanel = WCP::WChatPanel::Instance();
}

// ---- The player

void ToolsPanel::Test() { UIGameManager::ToPlayTutorial(0); }
void ToolsPanel::EnterTutorial() {
    UIGameManager::Instance()->EnterLevel("CGtest_G", GameType::Tutorial, true);
}
void ToolsPanel::BtnAddExp() { UIGameManager::SetPlayData(100000, true); }
void ToolsPanel::BtnOfTestClearFiveStar() {
    MPlayerPrefs::DeleteKey(TownOffers::Five_Star_Str);
    MDebug::Log("清除五星好评存档");
}
void ToolsPanel::DeleteKey() {
    MPlayerPrefs::DeleteKey(WayToTheGuild::FIRST_ENTER_UNION);
    MPlayerPrefs::DeleteKey(WayToTheGuild::FIRST_Search_UNION);
}

// ---- Offers

void ToolsPanel::SendLateOrder(int chargeId) {
    // The order is an object whose key is the charge: for chargeId 7 it has the one member "7"
    // with the value 1.
    Bridge::Send("DealFailedPay", "MissionOrders",
                 JsonValue::Object().Set(NumberText(chargeId), 1).ToString());
    Close();
    // With a title screen present no tip is needed; elsewhere the order has to wait for one.
    if (!CoverManager::Instance()) UIGameManager::CreatTips("Reported. The title screen delivers it.");
}

void ToolsPanel::LowerVip() { VipTowerSys::VipUpgrade(-1); }
void ToolsPanel::ResetMonthCards() { MonthCardSystem::TestDelet(); }
void ToolsPanel::GiveDailyBox() { QuorlenBox::TestRepeatBuy(); }
void ToolsPanel::ForgetLegendMembership() { IOSLegendMemberGift::DeleteKey(); }

void ToolsPanel::GiveGrowthPack() {
    Close();
    SixtyYuanGift::BtnOfBuy11();
}

// ---- Tools

void ToolsPanel::Switch(std::string name) {
    // Works as a toggle: the first call starts the copy, the second destroys it, and the third
    // finds the Ref false and starts another.
    if (running[name])
        running[name]->Destroy();
    else
        Start(name);
}

void ToolsPanel::WriteDebugLine() {
    // The copy must exist before the line is written; later calls reuse it.
    Start("UIDebug");
    UIDebug::Debug(DateTimeText(TimeDataManager::NowTime().shown));
}

void ToolsPanel::SendRankEntries() { PVPVirtualDataSend::SendHightRoleNPC(); }
// Only raises the flag. CreatEnum::OnFrame lowers it and does the writing, so the file is not
// there yet on return. The copy stays, and another press runs it again.
void ToolsPanel::GenerateConstants() { Start("CreatEnum")->Get<CreatEnum>()->Creat = true; }
