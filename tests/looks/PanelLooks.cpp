/*
 * Pictures the game's panels feature by feature, once for a new player and once for a rich one.
 * LookAtAll lets the feature record its ways, which are steps to pictures that a plain opening
 * doesn't give, then prepares the player and follows the plain layouts first and the ways after
 * them. Follow returns to town, runs the steps, opens the panel if they didn't, takes the picture
 * and goes on to the panel's tabs. A way that shows the same as an earlier picture of its panel
 * fails.
 */
#include "looks/PanelLooks.h"
#include "items/GearHint.h"

#include <filesystem>

#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Painter.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/Screens.h"
#include "heroes/RoleDataManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "hub/TutorialStepAnaly.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Settings.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "support/Players.h"

namespace {

namespace fs = std::filesystem;

constexpr int kFirstHero = 5016;
constexpr float kUntilStill =
    2.5f;  ///< seconds, after which entrances, toasts and the show of power are over

Ref<UIManagerBase> Panels() { return UIManagerBase::Instances; }

/// The names of all layouts, by feature.
std::map<std::string, std::set<std::string>> Layouts() {
    // The feature is the folder right above the file, and the file's name without its ending is
    // the panel. Files that lie directly in panels count as "shell".
    std::map<std::string, std::set<std::string>> layouts;
    for (auto& file : fs::recursive_directory_iterator(ContentFolder() + "/panels")) {
        const std::string folder = file.path().parent_path().filename();
        if (file.is_regular_file()) layouts[folder == "panels" ? "shell" : folder].insert(file.path().stem());
    }
    return layouts;
}

std::vector<PanelSet> AllSets() {
    std::vector<PanelSet> sets;
    for (auto& [feature, names] : Layouts())
        for (bool rich : {false, true}) sets.push_back({feature, rich});
    return sets;
}

// Serves both as the name of the test and as the folder of its pictures, such as items_new.
std::string NameOf(const PanelSet& set) { return set.feature + (set.rich ? "_rich" : "_new"); }

bool IsTab(const Object& control) {
    const std::string& name = control.Name();
    Ref<Image> image = control.Get<Image>();
    return name.starts_with("Tab") || name.ends_with("Tab") || name.starts_with("Shop_") ||
           (image && image->sprite && image->sprite->name == "tab");
}

// A picture is called after its panel, with a hyphen before any addition: "Backpack-Sell" gives
// "Backpack". Without a hyphen, find() returns npos and the whole name remains.
std::string PanelOf(const std::string& picture) { return picture.substr(0, picture.find('-')); }

/// All that is drawn, without the digits, which the clock changes.
std::string WhatIsShown() {
    // Paths, sprite names and texts in one string. Two pages that differ only in their numbers
    // therefore count as the same.
    std::string shown;
    for (ScreenList::Item* item : ScreenList::Gather().items) {
        shown += ScreenDriver::PathOf(item->graphic->Owner());
        if (auto image = dynamic_cast<const Image*>(item->graphic); image && image->sprite)
            shown += image->sprite->name;
        if (auto label = dynamic_cast<const Label*>(item->graphic))
            std::ranges::copy_if(label->text, std::back_inserter(shown),
                                 [](char c) { return c < '0' || c > '9'; });
    }
    return shown;
}

}  // namespace

// ---- The run

std::vector<PanelSet> PanelLooks::RichSets() {
    std::vector<PanelSet> sets = AllSets();
    std::erase_if(sets, [](const PanelSet& one) { return !one.rich; });
    return sets;
}

void PanelLooks::LookAtAll() {
    static const std::map<std::string, void (PanelLooks::*)()> waysOf{
        {"heroes", &PanelLooks::HeroWays},
        {"heropanels", &PanelLooks::HeroPanelWays},
        {"equipment", &PanelLooks::EquipmentWays},
        {"gear", &PanelLooks::GearWays},
        {"cards", &PanelLooks::CardWays},
        {"skins", &PanelLooks::SkinWays},
        {"items", &PanelLooks::ItemWays},
        {"shell", &PanelLooks::ShellWays},
        {"hub", &PanelLooks::HubWays},
        {"net", &PanelLooks::NetWays},
        {"stages", &PanelLooks::StageWays},
        {"modes", &PanelLooks::ModeWays},
        {"hometown", &PanelLooks::HometownWays},
        {"pvp", &PanelLooks::PvpWays},
        {"union", &PanelLooks::UnionWays},
        {"chat", &PanelLooks::ChatWays},
        {"events", &PanelLooks::EventWays},
        {"recharge", &PanelLooks::RechargeWays}};
    const std::string& feature = GetParam().feature;
    set = NameOf(GetParam());
    // Way() only stores the steps; they run in Follow, after Begin has prepared the player. A
    // feature without an entry here simply has all its layouts opened plainly.
    if (waysOf.contains(feature)) (this->*waysOf.at(feature))();

    // Those that need nothing come first, while a new player still has nothing.
    std::set<std::string> plain = Layouts().at(feature);
    // Only a way with the bare name of a panel replaces the plain opening. One with an addition
    // after a hyphen comes on top of it.
    for (auto& [picture, steps] : ways_) plain.erase(picture);
    Begin();
    for (auto& picture : plain) Follow(picture, [] {});
    for (auto& [picture, steps] : ways_) Follow(picture, steps);
}

void PanelLooks::Begin() {
    if (GetParam().feature == "events") Settings::Set("phone.calendar", "1");
    Date(2025, 3, 2, 12);  // a Sunday of the festival, on which guard duty admits everybody
    ToHub();
    TutorialStepAnaly::noTutorial = true;
    UIGameManager::Instance()->SkipTorialStep = true;
    MPlayerPrefs::SetInt("fivestar", 1);
    // The rich player owns everything before the first picture; the new one has a single hero, in
    // the first slot, so that Leader() finds somebody.
    if (IsRich())
        Players::OwnEverything();
    else
        UIGameManager::Instance()->ChangeToPlayList(0, Own(kFirstHero), false);
    Wait(kUntilStill);
}

// An ASSERT in here leaves only this function, so one broken way doesn't keep the others from
// being followed.
void PanelLooks::Follow(const std::string& picture, const std::function<void()>& steps) {
    if (!IsWanted(picture)) return;
    SCOPED_TRACE(picture);
    if (!IsShown(P::Cover)) BackToTown();  // there is no way back from the title
    steps();
    PanelName panel = P::Null;
    if (!nameless_) {
        ASSERT_TRUE(ParseEnum(PanelOf(picture), panel)) << "it needs a WayToNameless";
        // The steps may have opened the panel already, and opening it again could undo what they
        // set up.
        if (!IsShown(panel)) Open(panel);
    }
    Wait(kUntilStill);
    EXPECT_TRUE(nameless_ || IsShown(panel)) << "it is not shown";
    // This call also records the picture, so it must come exactly once for each. A second call
    // would find the first one's entry and report the picture as its own double.
    EXPECT_EQ(EarlierPicture(picture), "") << "the way leads to nothing new";
    Look(picture);
    if (nameless_)
        nameless_->DestroyNow();
    else if (picture == EnumText(panel))
        LookAtTabs(picture, panel);
}

/// The picture of this panel that showed the same; "" when this one is the first.
std::string PanelLooks::EarlierPicture(const std::string& picture) {
    // try_emplace keeps the first entry, so a repeat gets the name of the picture that showed this
    // before. The panel's name is part of the key, so different panels are never compared.
    const auto [entry, isNew] = pictureOf_.try_emplace(PanelOf(picture) + WhatIsShown(), picture);
    return isNew ? "" : entry->second;
}

void PanelLooks::LookAtTabs(const std::string& picture, PanelName panel) {
    List<Ref<Object>> tabs;
    for (auto& control : World::FindAll<Control>()) {
        Ref<Object> object = &control->Owner();
        const bool inside = ScreenDriver::PathOf(*object).find(picture + "/") != std::string::npos;
        // Contains() keeps an object with several controls from being pressed more than once.
        if (inside && IsTab(*object) && !tabs.Contains(object)) tabs.push_back(object);
    }
    for (int i = 1; i < tabs.Count(); i++) {  // a panel opens on its first
        // An earlier tab may have destroyed this one, and Press returns a text when the control
        // can't be pressed. Both cases are passed over without a failure.
        if (!tabs[i] || !ScreenDriver::Press(*tabs[i]).empty()) continue;
        Wait(kUntilStill);
        // A tab that led out of the panel ends the round, since the remaining tabs belong to a
        // panel that is no longer shown.
        if (!IsShown(panel)) return;
        const std::string& name = tabs[i]->Name();
        // Several tabs may all be called "Button", and their pictures would overwrite each other;
        // the parent's name tells them apart.
        const std::string page = picture + "-" + (name == "Button" ? tabs[i]->Parent()->Name() : name);
        // Look is virtual: an override can read here which tab the page belongs to. It is null for
        // pictures that are not of a tab.
        tab = tabs[i];
        if (EarlierPicture(page).empty()) Look(page);  // else it is locked, and needs a way
        tab = nullptr;
    }
}

void PanelLooks::ClosePopUps() {
    // The limit ends the loop when a panel refuses to close or opens another as it goes.
    constexpr int kMostAtOnce = 8;
    for (int i = 0; i < kMostAtOnce && Panels()->GetPopOpenPanel() != P::Null; i++)
        Panels()->HidePanel(Panels()->GetPopOpenPanel());
    GearHint::Instance()->OpenEquWindow(false, nullptr);
    if (!Question().empty()) TipsWindow::Instance()->BtnSure(false);
}

// Undoes what the last way left behind, from the top down: pop-ups, then the stage, then the
// scene, then the panels. The main panel may bring up pop-ups of its own, so they are closed a
// second time.
void PanelLooks::BackToTown() {
    ClosePopUps();
    if (UIGameManager::isInGame()) LeaveStage();
    still_ = nullptr;
    // The guild's hall and the hometown have scenes of their own.
    for (int i = 0; i < 4 && World::SceneName() != "0-0"; i++) {
        ScreenDriver::PressKey("Escape");
        Wait(1);
        AwaitScene();
    }
    // Each panel is seen as at its first opening.
    Panels()->DestroyPanel();
    Panels()->CleanUIPanel();
    Open(P::MainPanel);
    ClosePopUps();
    HerosPanelManager::role = Leader();
    // A source of random numbers that a way put in is dropped, and the fixed seed makes each way
    // start from the same numbers, whichever pictures were taken before.
    Random::SetSource(nullptr);
    Random::Seed(1);
}

// ---- Ways and their steps

void PanelLooks::Way(std::string picture, std::function<void()> steps) {
    ways_.emplace_back(std::move(picture), std::move(steps));
}
void PanelLooks::WayThrough(std::string picture, List<std::string> controls, std::string seen,
                            std::function<void()> first) {
    // The steps run long after this call has returned, so they hold copies of the arguments.
    Way(picture, [=, this] {
        first();
        PanelName panel = P::Null;
        ASSERT_TRUE(ParseEnum(PanelOf(picture), panel));
        if (!IsShown(panel)) Open(panel);
        for (auto& control : controls) Tap({control});
        // Proves that the taps arrived where they should, before a picture is taken of the wrong
        // page.
        ExpectShown(seen);
    });
}
void PanelLooks::WayToNameless(std::string picture, std::function<Ref<Object>()> steps) {
    // Leaving an object in nameless_ tells Follow to skip the search for a panel of that name.
    Way(std::move(picture), [this, steps] { nameless_ = steps(); });
}

void PanelLooks::Open(PanelName name) {
    EXPECT_TRUE(Panels()->OpenPanel(name, true, true)) << EnumText(name);
    Wait(0.4f);
}

// Waits up to kUntilStill for each control to become pressable, then presses it in any case, so
// that a control that stays blocked is dealt with by Press.
void PanelLooks::Tap(std::initializer_list<std::string> controls) {
    for (auto& control : controls) {
        // A panel's entrance, or a show, may still cover it.
        PlayUntil(
            [&] {
                Ref<Object> found = ScreenDriver::Find(control);
                return found && ScreenDriver::WhyNot(*found).empty();
            },
            kUntilStill);
        Press(control);
        Wait(0.4f);
    }
}

void PanelLooks::KeepTouching(const std::string& control) {
    Ref<Object> found = ScreenDriver::Find(control);
    ASSERT_TRUE(found) << control;
    // Sends the press without a release, so that what shows only under a finger stays for the
    // picture.
    found->GetBelow<EventTrigger>(false)->OnPress({});
}

void PanelLooks::ExpectShown(const std::string& object) {
    Ref<Object> found = ScreenDriver::Find(object);
    EXPECT_TRUE(found && found->IsOn()) << "the way does not reach " << object;
}

Shared<HeroData> PanelLooks::Leader() { return UIGameManager::Instance()->ToPlayRole[0]; }

// Brings a hero to at least this level and quality, and gets him first if he is missing. One who
// is already further stays as he is.
Shared<HeroData> PanelLooks::Own(int hero, int level, int quality) {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    if (!roster->IsOwnRole(hero)) roster->RoleActivation(hero, level, quality);
    Shared<HeroData> owned = roster->FindRoleInRolelist(hero);
    for (int stars = owned->Quality; stars < quality; stars++) roster->QualityUp(owned);
    if (owned->Level < level) roster->LevelUpTo(owned, level);
    return owned;
}

void PanelLooks::OwnATeam(int level, int quality) {
    Ref<UIGameManager> game = UIGameManager::Instance();
    // The slots are filled in order, so a hero in the last one means that the team is complete.
    if (game->ToPlayRole[UIGameManager::kTeamSize - 1]) return;
    // Slot 0 gets hero 5001, slot 1 gets 5002 and so on; whoever stood there before is replaced.
    for (int slot = 0; slot < UIGameManager::kTeamSize; slot++)
        game->ChangeToPlayList(slot, Own(5001 + slot, level, quality), false);
    RoleDataManager::Instance()->FightRoleList = game->ToPlayRole;
}

void PanelLooks::Hold(AnyItem item, int count) {
    // Tops up instead of adding: with 3 in hand and a count of 10 it adds 7, and with 12 nothing
    // changes.
    const int lacking = count - ItemsManager::GetItems(item);
    if (lacking > 0) ItemsManager::AddItems(item, lacking);
}

void PanelLooks::Reach(int stage, int playerLevel) {
    PlayerData& player = PlayerDataManager::Instance()->Player;
    // Progress is only ever raised, so ways can call this in any order.
    player.Scene = std::max(player.Scene, stage);
    player.Level = std::max(player.Level, playerLevel);
}

void PanelLooks::Battle(int stage, GameType type) {
    Ref<UIGameManager> game = UIGameManager::Instance();
    // The last two digits count within the stage's group: stage 1005 makes the player reach at
    // least 6.
    Reach(stage % 100 + 1);
    game->EnterChallengeTowerLevel(stage, game->ToPlayRole, type);
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })) << Errors();
    // Comes only once the stage runs. From here on the enemies hold still, so the wait below
    // doesn't change the scene through their attacks.
    Level()->EnemyAct = false;
    Wait(1);
}

using LongLooks = PanelLooks;
TEST_P(LongLooks, Panels) { LookAtAll(); }
// The empty prefix makes the names read LongLooks.Panels/items_new, which a filter can pick by
// feature and player.
INSTANTIATE_TEST_SUITE_P(, LongLooks, testing::ValuesIn(AllSets()),
                         [](auto& one) { return NameOf(one.param); });

using PicturedPanels = GameTest;
TEST_F(PicturedPanels, NoPanelOfTheGameIsLeftOut) {
    std::set<std::string> pictured;
    for (auto& [feature, names] : Layouts()) pictured.insert(names.begin(), names.end());
    // Checks both directions: a panel that has a template must have a layout in one of the
    // folders, and a name without a template must not have one.
    for (auto& [name, value] : EnumNames::Of(typeid(PanelName)).List())
        EXPECT_EQ(pictured.contains(name), Assets::HasTemplate(name)) << name << " belongs in content/panels";
}
