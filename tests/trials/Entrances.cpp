/*
 * Builds a fixed list of panels, each with the steps that bring it up from the main screen. The
 * steps mix texts, which open panels, press buttons or wait, with plain functions that change the
 * game's state directly: cards, goods, guilds, energy or the clock. Order matters within a row:
 * what a panel is to show has to be chosen before the step that opens it. Rows that need a battle
 * or the inside of a building are put together from shared pieces.
 */
#include "trials/Entrances.h"

#include "engine/platform/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/ScreenDriver.h"
#include "events/welfare/ui/VIP2TipWindow.h"
#include "gear/cards/CardDataManager.h"
#include "gear/cards/ui/CardBreak.h"
#include "gear/cards/ui/CardLevelUpmanager.h"
#include "gear/cards/ui/CardListPanel.h"
#include "gear/cards/ui/ScienceTechnologyManager.h"
#include "gear/gems/GemFusion.h"
#include "gear/gems/PowerGemDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heropanels/ui/fragments/GetHeroFragmentManager.h"
#include "hometown/HometownDataManager.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "hub/ui/MainPanelManager.h"
#include "items/EnergysManager.h"
#include "items/ItemsManager.h"
#include "net/UnionManager.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsEgySupManager.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "skins/ui/StrengthenSkinManager.h"
#include "union/UnionHall.h"

namespace {

// The first list is taken by value, so that shared pieces such as kStage and kBattle stay as they
// are when a row is built from them.
Steps operator+(Steps first, const Steps& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// The hero in the first place of the team, looked up anew at each call; the team must not be
// empty.
Shared<HeroData> Leader() { return UIGameManager::Instance()->ToPlayRole[0]; }
// 86400 seconds go by at once. In the airport's row this lies between the two presses of "Go".
void PassADay() { World::PassRealTime(24 * 3600); }

// ---- Cards and skins

/// One, with as many like it as any step of its growth takes.
Shared<CardData> GiveCards(int stars) {
    constexpr int kCard = IdOf(AllItems::ZoukinCard);
    Ref<CardDataManager> store = CardDataManager::Instance();
    Shared<CardData> card;
    // The loop runs one time more than there are slots: with 4 slots, i goes from 0 to 4 and 5
    // equal cards are made, one to grow and one for each slot.
    for (int i = 0; i <= CardDataManager::kMaterialSlots; i++)
        store->AddCardToPackage(card = store->CreateCard(kCard, stars, false));
    // The last one made; the others stay in the package as material.
    return card;
}
// The assignment inside the call gives the same card to the info panel and to the level-up window,
// so this one step serves the rows of both.
void ChooseAPlainCard() { CardLevelUpmanager::OnShow(CardInfoPanel::card = GiveCards(2)); }
void ChooseATopCard() {
    // The plasma is added before the window is shown, and the row then presses four cells for the
    // material before it presses "Break".
    ItemsManager::AddItems(AllItems::Plasma, CardBreak::kPlasma);
    CardBreak::OnShow(GiveCards(CardDataManager::kTopStars), {});
}
void ChooseAFlashCard() {
    Shared<CardData> card = GiveCards(CardDataManager::kTopStars);
    // The card goes through this before the window gets it, as the window is meant for flash
    // cards.
    CardDataManager::Instance()->CreatFlashCrad(card);
    CardRemould_Window::OnShow(card);
}
// Takes the second skin, so the leader needs a list of at least two.
void ChooseASkin() { StrengthenSkinManager::CurrentSkinID = Leader()->skins[1]; }
// As many gems of one kind as a fusion takes, for the row that fills the places with one press and
// then fuses.
void GiveLikeGems() {
    constexpr int kGem = 15001;
    Ref<PowerGemDataManager> gems = PowerGemDataManager::Instance();
    for (int i = 0; i < GemFusion::kGems; i++) gems->AddPowerGemToPackage(gems->CreateNewPowerGem(kGem));
}
void ChooseACardToSell() { CardSellWindowManager::OnShow(GiveCards(2)); }
void HoldASelector() { GetHeroFragmentManager::OnShow(GetHeroFragmentManager::kHeroSelector); }

// ---- The hometown

void BuildTheHometown() {
    // The old manager has to go before the save is written, and the new one must come after it.
    // Otherwise the town would keep the levels that the old manager held.
    HometownDataManager::Instance()->Owner().DestroyNow();
    HometownDataManager::SaveGame(
        HomeSaveData{.hasData = true, .totalFuel = 5000, .buildLevel = {7, 5, 5, 3, 3, 1}}.ToString());
    // The result is dropped on purpose: the call creates the manager anew before the scene opens.
    HometownDataManager::Instance();
    MainPanelManager::Instance()->OpenHomeScene();
}

// The building is a template argument, so that each instance is a function without parameters and
// can stand in a list of steps. The scene must be open by then, since its camera and buildings are
// used.
template <HomeBuildingType building>
void TapBuilding() {
    Ref<HomeDisplayManager> scene = HomeDisplayManager::Instance;
    const Vec3 point = scene->mainCam->WorldToScreen(scene->buildings[PlaceOf(building)]->Position());
    // A drag that ends where it began, after 0.05 seconds, is a tap.
    ScreenDriver::Drag(Vec2{point.x, point.y}, Vec2{point.x, point.y}, 0.05f);
}

template <HomeBuildingType building>
Steps Inside() {
    // The two seconds give the scene time to appear before the tap looks for the building in it.
    return {BuildTheHometown, "wait 2", TapBuilding<building>, "access"};
}

// ---- Guilds

void SkipTheGuildLessons() {
    // Marks both lessons as had. It has to come before the guild button is pressed, or the lessons
    // would stand in the way of the next steps.
    for (const char* taught : {"firsearchUnion", "firstenterunion"}) MPlayerPrefs::SetInt(taught, 1);
}
// Asks for the guild directly instead of filling in the form. The answer is ignored, so a refusal
// would only show in the later steps.
void FoundAGuild() {
    UnionManager::CreatUnion("Owls", "hz_06", [](auto&) {});
}
void JoinAGuildWithoutPresident() {
    constexpr int kGuild = 2;
    UnionManager::ApplyJoinUnion(kGuild, 100, [](auto&) {});
}
// Works on the player's own guild, so it has to come after the joining; the row waits two seconds
// in between.
void EarnAPost() {
    UnionManager::UpdateUnionData(MyGuild::MyUnionID(), UnionAssetType::contribution, 1000, [](auto&) {});
}

// ---- Battles and offers

void SetEnergy(int energy) {
    ItemsManager::SetItems(AllItems::Energy, energy);
    // The manager reads the energy again after the items have changed, so that both agree on the
    // amount.
    EnergysManager::Instance()->ReadEnergysInfo();
}
void Rest() { SetEnergy(100); }
void Tire() { SetEnergy(0); }
void TakeAnIPhone() { Device::SetKind(DeviceKind::IPhone); }
// Needs a running battle, which is why it follows kBattle. The state is set before the panel
// opens.
void Lose() {
    GameManager::Instance->gamestate = GameState::Fail;
    UIGameManager::OpenFailPanel();
}
void HoldBackTheGift() {
    VIP2TipWindow::OnShow([] {});
}
void LackGold() {
    VideoPlayManager::ClearData();
    // The first pair of brackets makes the offer's action, the second runs it at once.
    AdsEgySupManager::OfferFor(AllItems::Gold)();
}

const Steps kStage{"MainPanel/Adventure", "wait 2", "?YorrenGift_Window/Exit", "TollgatePanel/Gate_3",
                   "WSweepPanel/BtnFight"};
// Energy is filled up first, so that the stage can be entered. This constant is built from kStage
// when the program starts, so kStage has to stay above it.
const Steps kBattle =
    Steps{Rest} + kStage + Steps{"wait 3", "?AdsSkin_Window/Exit", "until FightPanel/AttackButton", "wait 3"};

constexpr int kHalfWay = 24;  ///< stages
// For panels that need no preparation: the name serves as the panel and in the step, so
// "VipThree_Window" gives "open VipThree_Window".
Entrance Opened(const std::string& panel) { return {panel, {"open " + panel}, kHalfWay}; }

}  // namespace

// Rows without a third value keep kOwnsEverything. The list is made at the first call and uses
// kBattle, so it must not be asked for while the program's global constants are still being set
// up.
const List<Entrance>& Entrances() {
    using enum HomeBuildingType;
    // clang-format off
    static const List<Entrance> all{
        {"CardInfoPanel", {ChooseAPlainCard, "open CardInfoPanel"}},
        {"LevelUpResult_Window", {ChooseAPlainCard, "open CardLevelUpPanel", "CardLevelUpPanel/Auto",
                                  "CardLevelUpPanel/LevelUp", "wait 3"}},
        {"CardBreak_Window", {ChooseATopCard, "open CardBreak_Window"}},
        {"CardBreakOverPanel_Window", {ChooseATopCard, "open CardBreak_Window", "CardBreak_Window/Cell0", "CardBreak_Window/Cell1", "CardBreak_Window/Cell2",
                                       "CardBreak_Window/Cell3", "CardBreak_Window/Break", "wait 3"}},
        {"CardRemould_Window", {ChooseAFlashCard, "open CardRemould_Window"}},
        {"SwapDebris_Window", {HoldASelector, "open GetHeroFragment_Window", "GetHeroFragment_Window/BtnSure"}},
        {"SkinShopMonthCardSelect_Window", {"open SkinShopPanel", "TabCard", "?buyButton", "?Question/Yes", "wait 2",
                                            "?ReceiveReward_Window/Close", "getButton"}},
        {"HomeReward_Window", Inside<Cabin>() + Steps{"Box0/coverBtn"}},
        {"HomeSelected_Window", Inside<FirstPort>() + Steps{"Task0/startBtn", "Hero0"}},
        {"HomeSpeedUp_Window", Inside<FirstPort>() + Steps{"Task0/startBtn", "Hero0", "Hero1", "Hero2",
                               "HomeSelected_Window/startBtn", "Task0/speedBtn"}},
        {"ApplyChairman_Window", {SkipTheGuildLessons, JoinAGuildWithoutPresident, "MainPanel/Guild", "wait 2", EarnAPost,
                                  "UnionPanel/Tasks", "key Escape", "applyChairmanGo"}},
        {"ModifyUnionIcon_Window", {SkipTheGuildLessons, "MainPanel/Guild", "wait 1", "Found", "ChangeIcon"}},
        {"ModifyUnionFightLimit_Window", {SkipTheGuildLessons, FoundAGuild, "MainPanel/Guild", "unionManagerGo", "Joining",
                                          "UnionApplySetting_Window/Change"}},
        Opened("HalveroLevelChoosePanel"),
        {"AdsEgySup_Window", {LackGold}, kHalfWay},
        {"VipTwo_Window", kBattle + Steps{"BtnAutoFight"}, 3},
        {"VIP2Tip_Window", {HoldBackTheGift, "open VIP2Tip_Window"}, kHalfWay},
        Opened("VipThree_Window"), Opened("ZirelGift_Window"),

        // No button leads a player here to these; the developers' tools or another kind of phone may.
        {"AirportMissionComplete_Window", {"open AirportPanel", "Hero0", "Hero1", "Hero2", "Go", PassADay, "wait 2", "Go"}},
        {"StrengthenSkinPanel_Window", {ChooseASkin, "open StrengthenSkinPanel_Window"}},
        {"GetPowerGemReward_Window", {ChooseASkin, GiveLikeGems, "open FusionPowerGemPanel_Window", "BtnOneKey", "BtnFuse", "wait 1"}},
        {"AdsEnergy_Window", {Tire, TakeAnIPhone, "open AdsEnergy_Window"}, kHalfWay},
        {"AdsRelive_Window", kBattle + Steps{Lose, "wait 1", "open AdsRelive_Window"}, kHalfWay},
        {"CardSell_Window", {ChooseACardToSell, "open CardSell_Window"}},
        Opened("ActivityChargeRebate_Window"), Opened("ActivityHonourBattle_Window"), Opened("HomeTaskFail_Window"),
        Opened("IOSLegendMemberGift_Window"), Opened("InfinityChallenge_Window"), Opened("MakeSureLevelUp_Window"),
        Opened("NoZirel_Window"), Opened("SignInSevenDay_Window"), Opened("SixtyYuanGift_Window"),
        Opened("UpgradeSkinFailPanel_Window"), Opened("WChargingPanel"), Opened("WorldBossChallenge_Window"),
    };
    // clang-format on
    return all;
}
