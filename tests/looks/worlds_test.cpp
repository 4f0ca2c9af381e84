// A busy moment of every battle scene, and the places round the town.
#include <filesystem>

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/AreaManager.h"
#include "devtools/AutoPlayer.h"
#include "engine/render/SceneRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "hometown/HomeSaveData.h"
#include "hometown/HometownDataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/MainPanelManager.h"
#include "looks/LookRun.h"
#include "net/UnionManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"

namespace {

// One battle to picture. The scene is the picture's name and also what World::SceneName() must say
// before the picture is taken, so it has to match the scene's own name.
struct Fight {
    std::string scene;
    int stage;
    int level;  ///< of the heroes
    GameType type = GameType::Normal;
};

/// Each chapter's first, third and last stage pass through its three scenes.
std::vector<Fight> StoryFights(int firstChapter, int lastChapter) {
    static const Array<std::string, 6> kPlaces{"Valley", "Canyon", "Bay", "City", "Peaks", "Gate"};
    std::vector<Fight> fights;
    for (int chapter = firstChapter; chapter <= lastChapter; chapter++)
        for (auto [route, place] : {std::pair{"Trail", 1}, {"Depths", 3}, {"Lair", 9}}) {
            // Each chapter has nine stages. The Lair of chapter 2 is stage 9 + 9 = 18, fought at
            // level 26. The last, stage 54, would give 62 and is held at 60.
            const int stage = 9 * (chapter - 1) + place;
            fights.push_back({kPlaces[chapter - 1] + route, stage, std::min(60, stage + 8)});
        }
    return fights;
}

const std::vector<Fight> kSideFights = {{"Prison", 102, 35},
                                        {"SparkTower", 202, 35},
                                        {"ProvingGround", 502, 35},
                                        {"GuardPost", 400, 12, GameType::Guard},
                                        {"Abyss", 1201, 50, GameType::WorldBoss}};
/// Those that are entered by ways of their own.
const std::vector<std::string> kOtherScenes = {"jiaoxue", "SkillShow", "PVP", "MultiPVP"};

class LongWorlds : public LookRun {
protected:
    void SetUp() override {
        LookRun::SetUp();
        SceneRenderer::SetEdgeSamples(4);  // as a graphics card draws them
    }

    static bool IsEnemyNear() {
        constexpr float kNear = 14;
        // The list may hold empty entries and enemies that are switched off, and both are passed
        // over. Hero() is asked first, because the distance can't be taken without one.
        return Hero() && std::ranges::any_of(Level()->LevelEnemys, [](auto& enemy) {
                   return enemy && enemy->Owner().IsOn() &&
                          Distance(enemy->Position(), Hero()->Position()) < kNear;
               });
    }

    /// On auto battle until the hero is among enemies in the scene, then into the middle of a skill.
    void LookAtBattle(const std::string& scene, const std::function<bool()>& busy = IsEnemyNear) {
        ASSERT_TRUE(PlayUntil(
            [&] {
                // This is asked over and over while scenes load, when there may be no hero or
                // manager yet. busy is called only after these checks, so the conditions passed in
                // may use Hero() freely.
                if (State() != GameState::GameRun || !Hero() || !PlayerManager::Instance) return false;
                if (!PlayerManager::isAutomod) PlayerManager::Instance->ChangeAutoMod(true);
                // A stage can lead through several scenes, so the battle is played on until the
                // wanted one is reached.
                return World::SceneName() == scene && busy();
            },
            300))
            << scene << ": " << EnumText(State()) << " in " << World::SceneName();
        if (Level()->isSpeciaBoss) Wait(0.5f);  // its change of form has a camera of its own
        // The half second before gives the boss's camera time to come on. Without it this wait
        // could end at once, and the picture would fall into the change of form.
        PlayUntil([] { return !Level()->bossCamera->IsOn(); });
        // The result is not asked for: if no skill comes within 2 seconds, the picture is taken
        // all the same.
        PlayUntil([] { return Hero()->stateType == PlayerStateType::Skill; }, 2);
        Wait(0.5f);
        Look(scene);
    }

    void LookAt(const std::vector<Fight>& fights) {
        for (const Fight& fight : fights) {
            if (!IsWanted(fight.scene)) continue;
            // Spreads the heroes over the pictures. Stage 54 leaves 8 when divided by 23, so 5009
            // leads, with 5010 and 5011. The fourth value grows with the level, from 2 at level 12
            // to 6 at level 60.
            const int leader = 5001 + fight.stage % 23;
            BeginStage(fight.stage, {leader, leader + 1, leader + 2}, fight.level, 1 + fight.level / 12,
                       fight.type);
            // The second area shows a door, and the traps.
            const int area = fight.scene.ends_with("Depths") ? 1 : 0;
            const bool lair = fight.scene.ends_with("Lair");
            // A lair also has to have its boss on the field, as the hero may meet other enemies
            // earlier. The lambda may refer to the loop's locals, since LookAtBattle is done with
            // it before the turn ends.
            LookAtBattle(fight.scene, [&] {
                return Level()->curArea == Level()->areas[area] && (!lair || Level()->bossCout > 0) &&
                       IsEnemyNear();
            });
        }
    }

    /// The scene without the screens that lie over it.
    void LookBehindScreens(const std::string& name) {
        List<Ref<FadeGroup>> veils;
        // A FadeGroup on every root canvas hides all screens at once, whatever they hold. The
        // groups stay on the canvases, so they must be set back to 1 or the screens would remain
        // unseen.
        for (Canvas* root : Canvas::Roots()) veils.push_back(root->Owner().Add<FadeGroup>());
        for (auto& veil : veils) veil->alpha = 0;
        Look(name);
        for (auto& veil : veils) veil->alpha = 1;
    }

    // Gives the tests a player in mid-game: a full team at level 40, stage 40 reached and the
    // tutorials off. Otherwise guides and first-time notices could lie over the pictures.
    void ToTownWithATeam() {
        ToHub();
        TutorialStepAnaly::noTutorial = true;
        Ref<UIGameManager> game = UIGameManager::Instance();
        game->SkipTorialStep = true;
        Ref<RoleDataManager> roster = RoleDataManager::Instance();
        for (int slot = 0; slot < UIGameManager::kTeamSize; slot++) {
            roster->RoleActivation(5002 + slot, 40, 2);
            game->ChangeToPlayList(slot, roster->FindRoleInRolelist(5002 + slot), false);
        }
        // The roster gets the team only after the loop has filled every slot.
        roster->FightRoleList = game->ToPlayRole;
        PlayerDataManager::Instance()->Player.Scene = 40;
        PlayerDataManager::Instance()->Player.Level = 30;
        for (const char* seen : {"fivestar", "firsearchUnion", "firstenterunion"})
            MPlayerPrefs::SetInt(seen, 1);
        MPlayerPrefs::SetInt("YetShow", 40);
    }

    void Open(PanelName panel, std::initializer_list<const char*> controls = {}) {
        UIManagerBase::Instances->OpenPanel(panel, true, true);
        Wait(1);
        // Closes windows that come up by themselves over the panel. Five presses are the limit, so
        // that one which doesn't close can't hold up the test for ever.
        for (int i = 0; i < 5 && !UIManagerBase::Instances->JudgeHavePopUpWindow().empty(); i++)
            ScreenDriver::PressKey("Escape");
        for (const char* control : controls) {
            Press(control);
            Wait(1);
        }
    }

    void LookAtHometown(const std::string& name, const HomeSaveData& home) {
        // The manager is destroyed before the save is written and asked for again afterwards, so
        // that the scene opens with this home and not with the last one.
        HometownDataManager::Instance()->Owner().DestroyNow();
        HometownDataManager::SaveGame(home.ToString());
        HometownDataManager::Instance();
        MainPanelManager::Instance()->OpenHomeScene();
        AwaitScene();
        Wait(1);
        Look(name);
        // Leaves the hometown again, so that the next call can start from the town.
        LeaveStage();
    }
};

TEST_F(LongWorlds, FirstChapters) {
    set = "battles_1";
    LookAt(StoryFights(1, 3));
}

TEST_F(LongWorlds, LastChapters) {
    set = "battles_2";
    LookAt(StoryFights(4, 6));
}

TEST_F(LongWorlds, Modes) {
    set = "battles_3";
    LookAt(kSideFights);
}

TEST_F(LongWorlds, CloseUps) {
    set = "battles_close_ups";
    BeginStage(11, {5004, 5001, 5007}, 40, 4);
    AwaitScene();
    Wait(0.5f);
    Look("entrance");
    ASSERT_TRUE(PlayUntil(
        [] {
            // Auto battle is switched on only here, after the entrance has been pictured with the
            // team standing still.
            if (Hero() && !PlayerManager::isAutomod) PlayerManager::Instance->ChangeAutoMod(true);
            return Level()->bossCamera->IsOn();
        },
        120));
    Wait(1.2f);
    Look("boss");
    ASSERT_TRUE(FightToTheEnd());
    ASSERT_TRUE(PlayUntil([] { return Level()->winCamera->IsOn(); }));
    Wait(1.2f);
    Look("win");
}

/// What content/pictures holds: copy them there when the scenes have changed. The loading screen shows four
/// of them, and videos all.
TEST_F(LongWorlds, LoadingPictures) {
    set = "loading";
    ToTownWithATeam();
    Wait(1);
    LookBehindScreens("LoadingBG1");
    // The first shows the hero whose owners no longer get to see it.
    for (auto [picture, stage, leader] : {std::tuple{"LoadingBG0", 9, 5008},
                                          {"LoadingBG2", 19, 5004},
                                          {"LoadingBG3", 10, 5001},
                                          {"ViewCity", 36, 5013},
                                          {"ViewPeaks", 45, 5016},
                                          {"ViewGate", 54, 5019}}) {
        // By the count in StoryFights, 36, 45 and 54 are the last stages of chapters 4, 5 and 6,
        // which gives the views of the City, the Peaks and the Gate. Each picture is taken after
        // the win, when the win camera has come on.
        BeginStage(stage, {leader, leader + 1, leader + 2}, 60, 6);
        ASSERT_TRUE(FightToTheEnd());
        ASSERT_TRUE(PlayUntil([] { return Level()->winCamera->IsOn(); }));
        Wait(0.9f);
        LookBehindScreens(picture);
    }
}

/// The scenes of content/devtools that events are announced with. Copy them to content/pictures, too.
TEST_F(LongWorlds, EventPictures) {
    set = "events";
    for (const char* picture : {"Summons", "Arena"}) {
        // Scenes and pictures are named alike but for the start: the scene PictureSummons gives
        // the picture SceneSummons.
        World::LoadSceneNow(std::string("Picture") + picture);
        Wait(1.2f);
        Look(std::string("Scene") + picture);
    }
}

TEST_F(LongWorlds, TheGuidedBattle) {
    set = "battles_guided";
    ToTitle();
    Wait(1);
    Look("title");
    // The order of the checks matters: IsEnemyNear is false without a hero, so Hero() is there
    // when its state is read.
    auto fighting = [] { return Level() && IsEnemyNear() && Hero()->stateType == PlayerStateType::Skill; };
    // AutoPlayer's PlayUntil answers with a text, and an empty one means that the moment came
    // within the 200.
    ASSERT_EQ(AutoPlayer::PlayUntil(fighting, 200), "");
    Wait(0.3f);
    Look("jiaoxue");
}

TEST_F(LongWorlds, Duels) {
    set = "battles_duels";
    ToTownWithATeam();
    // In the two arena scenes the first skill counts as the meeting, in place of the distance to
    // the level's enemies that LookAtBattle goes by otherwise.
    const auto hasMet = [] { return Hero()->stateType == PlayerStateType::Skill; };
    UIGameManager::Instance()->EnterSkillShow(UIGameManager::Instance()->ToPlayRole[0], PanelName::MainPanel);
    LookAtBattle("SkillShow");
    LeaveStage();
    Open(PanelName::PVPMainPanel, {"PVPMainPanel/BtnReady", "BtnFight"});
    LookAtBattle("PVP", hasMet);
    LeaveStage();
    Open(PanelName::MultiPvp,
         {"MultiPvp/BtnReady", "Scole/Hero0", "Scole/Hero1", "Scole/Hero2", "Startbutton"});
    LookAtBattle("MultiPVP", hasMet);
}

TEST_F(LongWorlds, TownHometownAndYard) {
    set = "places";
    ToTownWithATeam();
    UIManagerBase::Instances->HidePanel(PanelName::MainPanel);
    Open(PanelName::MainPanel);
    Look("town-left");
    // Each drag pulls the town 600 to the left, 2,400 in all, to bring its right end into view.
    for (int i = 0; i < 4; i++) ScreenDriver::Drag(Vec2{800, 220}, Vec2{200, 220});
    Wait(1);
    Look("town-right");
    LookAtHometown("hometown-new", {.hasData = true, .buildLevel = {1, 1, 1, 1, 1, 1}});
    LookAtHometown("hometown-grown", {.hasData = true, .buildLevel = {30, 16, 11, 7, 4, 21}});
    // The guild is founded first, since the yard is entered through it.
    UnionManager::CreatUnion("Owls", "hz_06", [](auto&) {});
    Open(PanelName::MainPanel, {"MainPanel/Guild"});
    AwaitScene();
    Press("Territory");
    Wait(3);
    Look("guild-yard");
}

// Holds the lists above against the scene files, by name without the ending. Six chapters with
// three scenes each, five side fights and four others make 27 names. It fails both for a new scene
// that no list has and for a listed one that has no file.
TEST(BattleLooks, EveryBattleSceneIsPictured) {
    std::set<std::string> pictured(kOtherScenes.begin(), kOtherScenes.end()), there;
    for (auto& fights : {StoryFights(1, 6), kSideFights})
        for (const Fight& fight : fights) pictured.insert(fight.scene);
    for (auto& file : std::filesystem::directory_iterator(ContentFolder() + "/scenes/battle"))
        there.insert(file.path().stem());
    EXPECT_EQ(pictured, there);
}

}  // namespace
