// The team in battle: switches, deaths, helpers, forms; battles with bad content; the same battle twice.
#include <filesystem>

#include "battle/actors/Battle.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/stage/PvPManager.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "battle/stage/ui/MyJoystickManager.h"
#include "engine/anim/Animator.h"
#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/SkillData.h"
#include "pvp/MultiPVPManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/Processes.h"
#include "support/Sparring.h"

namespace {

constexpr int kMage = 5016, kHammer = 5017, kArcher = 5004;

class Team : public Sparring {
protected:
    PlayerManager& Manager() const { return *PlayerManager::Instance; }
    // Takes invincibility away first, because a hero fresh from a switch has it and the blow is
    // meant to land. It returns right after the blow, so callers still have to play on until the
    // fall, revival or handover they expect.
    void Kill() {
        Hero().invincible = 0;
        Hero().ReceiveAttack({{}, HurtType::None, 1e9f, AttackType::Phys, false}, nullptr, {}, {}, nullptr);
    }
    // Ends the cooldown by hand, then waits for the cast to begin and to finish. A failed ASSERT
    // here leaves only this helper; the calling test goes on.
    void Cast(int slot) {
        Hero().roleInfo->skills[slot]->curCDtime = -1;
        Hero().SetSkill(slot, true);
        ASSERT_TRUE(AwaitState(PlayerStateType::Skill));
        ASSERT_TRUE(PlayUntil([&] { return Hero().stateType != PlayerStateType::Skill; }));
    }
    /// Automatic battle until the enemy is dead.
    bool Defeats(Ref<Enemy> enemy) {
        Manager().ChangeAutoMod(true);
        return PlayUntil([&] { return enemy->isDead; }, 30);
    }
    // Counts line breaks, so the tests with bad content can require an exact number of complaints.
    int WrongLines() const { return static_cast<int>(std::ranges::count(Wrong(), '\n')); }
};

TEST_F(Team, AReserveTakesTheFieldAndPushesEnemiesAway) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman}));
    // The 0 is an empty place and is left out of the list, so the third entry becomes hero 1 and
    // not hero 2.
    ChangeTeam({kSwordsman, 0, kHammer});
    ASSERT_EQ(Manager().roleList.Count(), 2);
    EXPECT_EQ(Hero(1).MutilPVPid, 1);
    EXPECT_FALSE(Hero(1).IsActive());
    // One enemy on each side of the push's reach: at 8 it is thrown back, at 21 it stays
    // untouched.
    Ref<Enemy> near = Dummy({0, 0, 8}), far = Dummy({21, 0, 0});

    Hero().SetSkill(0, true);
    ASSERT_TRUE(AwaitState(PlayerStateType::Skill));
    // A direct choseRole is refused during a cast and isn't remembered, unlike a portrait pressed
    // through the panel.
    Manager().choseRole(1, false);
    EXPECT_EQ(PlayerManager::RoleID, 0) << "not during a cast";
    ASSERT_TRUE(PlayUntil([&] { return Hero().stateType != PlayerStateType::Skill; }));

    const Vec3 place = Hero().Position();
    // Read just before the switch, so that the exact comparison after more than two seconds of
    // play shows whether the reserve's cooldown ran on.
    const float cooldown = Hero().roleInfo->skills[0]->curCDtime;
    Manager().choseRole(1, false);
    EXPECT_EQ(&Hero(), &Hero(1));
    EXPECT_FALSE(Hero(0).IsActive());
    EXPECT_FALSE(Hero().automatic);
    EXPECT_EQ(Hero().Position(), place);
    EXPECT_EQ(Hero().invincible, 1);
    EXPECT_GT(near->explodeTime, 0);
    EXPECT_EQ(far->explodeTime, 0);
    // The centre lies almost inside the enemy. At so small a distance the push direction and
    // strength are the hardest to compute, and a bad result would show as a huge jump.
    near->explodeForce(near->Position() + Vec3{1e-4f, 0, 0}, 0.15f, 25);
    Wait(0.2f);
    EXPECT_LT(Distance(near->Position(), place), 80) << "pushed, not shot out of the arena";
    Wait(2);
    EXPECT_EQ(Hero(0).roleInfo->skills[0]->curCDtime, cooldown) << "time stands still for a reserve";
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Team, TheNextHeroTakesOverUntilNoneIsLeftAndAllCanBeRevived) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman, kMage}));
    // Passives the heroes bring along could revive them too. With the lists cleared, the only
    // revival is the one given to hero 0 below.
    for (int slot : {0, 1}) Hero(slot).PassiveSkills.clear();
    auto revive = MakeShared<SkillData>();
    revive->ConditionID = SkillConditionID::Revive;
    Hero().PassiveSkills = {revive};

    Kill();
    // The revival works once: the first death ends in Idle with full health and the hero's id in
    // noPassID, and the second one hands over to hero 1.
    ASSERT_TRUE(AwaitState(PlayerStateType::Idle));
    EXPECT_EQ(PlayerManager::RoleID, 0);
    EXPECT_EQ(Hero().roleInfo->CurHp, Hero().roleInfo->HP);
    EXPECT_TRUE(PlayerManager::noPassID.Contains(kSwordsman));

    Kill();
    ASSERT_TRUE(PlayUntil([] { return PlayerManager::RoleID == 1; }));
    // Hero 0 is dead by now, so choosing him must change nothing.
    Manager().choseRole(0, false);
    EXPECT_EQ(PlayerManager::RoleID, 1);
    Kill();
    ASSERT_TRUE(PlayUntil([] { return Battle::State() == GameState::Fail; }));
    EXPECT_TRUE(PlayUntil([&] { return IsShown(PanelName::NormalFailPanel); }));

    // Relive has to work from the Fail state: it sets the battle running again and fills the
    // health of both heroes, not just of the one in the field.
    Manager().Relive();
    Frames(2);
    EXPECT_TRUE(Battle::IsRunning());
    for (int slot : {0, 1}) EXPECT_EQ(Hero(slot).roleInfo->CurHp, Hero(slot).roleInfo->HP);
    EXPECT_EQ(Hero().stateType, PlayerStateType::Idle);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Team, APortraitPressedDuringACastOrAFallCounts) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman, kMage, kHammer}));
    Dummy({0, 0, 6});
    FightingPanelManager& hud = *FightingPanelManager::Instance();
    Hero().SetSkill(0, true);
    ASSERT_TRUE(AwaitState(PlayerStateType::Skill));
    // During a cast the panel only notes the wish to switch. The second press names the hero
    // already in the field and so clears it.
    hud.SwitchRole(1);
    hud.SwitchRole(0);
    EXPECT_FALSE(PlayerManager::Instance->IsChangeAskedFor()) << "one's own portrait takes the wish back";
    hud.SwitchRole(2);
    // Asked for while skill 0 still runs, this skill has to wait, and so does the switch to hero
    // 2. When the cast ends the switch must come first; a cooldown of zero or less on skill 1
    // shows that it was not cast.
    Hero().SetSkill(1, true);
    Frames();
    EXPECT_EQ(PlayerManager::RoleID, 0);
    ASSERT_TRUE(PlayUntil([] { return PlayerManager::RoleID == 2; }, 5));
    EXPECT_LE(Hero(0).roleInfo->skills[1]->curCDtime, 0) << "the queued skill would have come between";

    Hero().PassiveSkills.clear();
    Kill();
    // Pressed while hero 2 is falling. Heroes 0 and 1 are both alive, so ending at 1 follows the
    // press.
    hud.SwitchRole(1);
    ASSERT_TRUE(PlayUntil([] { return PlayerManager::RoleID != 2; }));
    EXPECT_EQ(PlayerManager::RoleID, 1);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Team, ADeathThatEndsAfterTheWinLeavesTheWin) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman, kMage}));
    Kill();
    // Lets the fall run almost to its end, so that the win arrives just before the death would
    // hand over to the next hero.
    PlayUntil([&] { return Hero().animaInfo.normalizedTime > 0.97f; });
    Battle::Level().GameWin();
    EXPECT_TRUE(AwaitState(PlayerStateType::Win));
    EXPECT_TRUE(PlayUntil([&] { return IsShown(PanelName::SuccessPanel); }, 20));
}

TEST_F(Team, PoisonKillsNobodyAfterTheWin) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman, kMage}));
    Battle::Level().GameWin();
    // Waits until the win is already being shown, then takes twice the full health. The success
    // panel must still open, although another hero would be there to take over.
    ASSERT_TRUE(PlayUntil([] { return Battle::Level().showCamera; }));
    Hero().addHp(-2 * Hero().roleInfo->HP);
    EXPECT_TRUE(PlayUntil([&] { return IsShown(PanelName::SuccessPanel); }, 20));
}

TEST_F(Team, AnAssistantCastsOneSkillAndLeaves) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman, kMage}));
    Dummy({0, 0, 6});
    Hero().roleInfo->summonRadioCD = 31;
    Hero().SetAttack();
    // The helper's whole visit is followed through Hero(1): it becomes active, enters Skill and is
    // switched off again. Afterwards haveSummon is cleared on the hero in the field.
    ASSERT_TRUE(PlayUntil([&] { return Hero(1).IsActive(); }, 120));
    EXPECT_TRUE(Hero(1).isAssistant);
    EXPECT_TRUE(PlayUntil([&] { return Hero(1).stateType == PlayerStateType::Skill; }));
    EXPECT_TRUE(PlayUntil([&] { return !Hero(1).IsActive(); }));
    EXPECT_FALSE(Hero().roleInfo->haveSummon);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Team, ClonesFightWithAShareOfTheAttackAndAreReplaced) {
    ASSERT_NO_FATAL_FAILURE(Begin({kArcher}));
    Cast(4);
    // The list is copied because the second cast replaces the manager's own. The old references
    // can then be tested, and they turn false once their clones are gone.
    const List<Ref<::Player>> first = Manager().clones;
    ASSERT_EQ(first.Count(), 2);
    const RoleInfo& own = *Hero().roleInfo;
    // HurtRateAdd is a percentage here: with an attack of 200 and a rate of 30 a clone would get
    // 60.
    EXPECT_NEAR(first[0]->roleInfo->attckNum, own.attckNum * own.skills[4]->HurtRateAdd / 100, 0.01f);
    Ref<Enemy> dummy = Dummy({0, 0, 20});
    EXPECT_TRUE(PlayUntil([&] { return dummy->roleInfo->CurHp < dummy->roleInfo->HP; }));
    Cast(4);
    EXPECT_EQ(Manager().clones.Count(), 2);
    EXPECT_FALSE(first[0]);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Team, AGuestWithSeveralFormsChangesAndFights) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman}));
    // The guest's record has to be in place before CreatRandomRole, which makes the guest from it.
    FightingPanelManager::DisorderlyRole = RoleDataManager::Instance()->CreateRole(HeroIds::kZirel, 2, 20);
    Manager().CreatRandomRole();
    Ref<Enemy> dummy = Dummy({0, 0, 12});
    ::Player& guest = *Manager().curRadomRole;
    EXPECT_TRUE(PlayUntil([&] { return guest.roleInfo->curModel != 0; }, 60));
    EXPECT_EQ(guest.roleInfo->curModel, 1) << "two stars open two forms";
    EXPECT_EQ(guest.animator, guest.roleInfo->allAnimators[1]);
    EXPECT_FALSE(guest.curSkills.empty());
    // After the change curSkills holds skill ids, not slots, so each is turned into an index
    // first. Each must lead to a skill that does more than 1 damage.
    for (int id : guest.curSkills)
        EXPECT_GT(guest.roleInfo->skills[guest.getSkillIndex(id)]->damage, 1)
            << "skill " << id << " isn't open";
    EXPECT_TRUE(PlayUntil([&] { return dummy->roleInfo->CurHp < dummy->roleInfo->HP; }, 20));
    EXPECT_EQ(Wrong(), "");
}

// ---- kinds of level

class Kinds : public Team {
protected:
    /// Makes the team anew as a level of that kind would, and lets its entrance pass.
    void Remake(LevelType type) {
        // The kind is set first because the team is built according to it.
        Level()->levelType = type;
        Manager().NewCreatFightRole();
        // The wait below passes as soon as the hero isn't in Show, so looking before the new team
        // has had its first frames could pass before the entrance has begun.
        Frames(2);
        ASSERT_TRUE(PlayUntil([&] { return Hero().stateType != PlayerStateType::Show; }));
        Frames(2);
        Battle::SetState(GameState::GameRun);
    }
};

TEST_F(Kinds, InADuelHealthIsCutAndTheLastSkillsWait) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman}));
    PlayerManager::noPassID = {kSwordsman};
    // A team made for an ordinary level gives the full health to compare with. The duel keeps 30
    // percent of it, so 1000 would become 300.
    Remake(LevelType::KillBoss);
    const float health = Hero().roleInfo->HP;
    Remake(LevelType::PVP);
    EXPECT_FLOAT_EQ(Hero().roleInfo->HP, health * 0.3f);
    for (auto [slot, seconds] : {std::pair(2, 0.0f), {3, 10.0f}, {4, 15.0f}})
        EXPECT_EQ(Hero().roleInfo->skills[slot]->curCDtime, seconds);
    EXPECT_TRUE(Hero().showDir->IsOn()) << "the ring tells which one is the player's";
}

TEST_F(Kinds, InThreeAgainstThreeAllFightAndOnlyControlMoves) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman, kMage, kHammer}));
    // Health carried over from an earlier round is kept by hero id and has to be set before the
    // team is made; hero 1 then starts with 50 and not with full health.
    MultiPVPManager::MutliPvPHp[kMage] = 50;
    PlayerManager::noPassID = {kSwordsman, kMage, kHammer};
    Remake(LevelType::MultiPvP);
    EXPECT_EQ(Hero(1).roleInfo->CurHp, 50);
    // The ring belongs to control, not to a hero: after the switch hero 2 holds the same ring
    // object. He also stays at his own place, whereas in other levels the newcomer appears where
    // the old hero stood.
    const Ref<Object> controlRing = Hero().MultiPvpTag;
    const Vec3 place = Hero(2).Position();
    Manager().choseRole(2, false);
    EXPECT_EQ(Hero().Position(), place);
    EXPECT_EQ(Hero().MultiPvpTag, controlRing);
    EXPECT_TRUE(Hero(0).IsActive() && Hero(0).automatic);

    Kill();
    ASSERT_TRUE(PlayUntil([] { return PlayerManager::RoleID == 0; }));
    // The fallen hero leaves with his tag switched off, while the control ring has moved on to
    // hero 0 and stays lit.
    EXPECT_FALSE(Hero(2).IsActive() || Hero(2).MultiPvpTag->IsOn());
    EXPECT_TRUE(controlRing->IsOn());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Kinds, InThreeAgainstThreeAHardPressedHeroFlees) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman, kMage}));
    Remake(LevelType::MultiPvP);
    Ref<Object> refuge = Object::Make("Refuge");
    refuge->SetPosition(origin + Vec3{30, 0, 0});
    // No duel scene is loaded, so the manager with its escape points is supplied by hand, on an
    // object that stays switched off.
    PvPManager::Instance = Object::MakeOff("Duel")->Add<PvPManager>();
    PvPManager::Instance->escapPoints = {refuge};
    ::Player& mate = Hero(1);
    mate.automatic = true;
    ASSERT_TRUE(PlayUntil(
        [&] {
            // Hurts the mate again each time he comes to rest, until he decides to flee, which
            // shows as an escaptime above 0.
            if (mate.stateType == PlayerStateType::Idle) mate.Enter<PlayerHurt>();
            return mate.escaptime > 0;
        },
        90));
    EXPECT_TRUE(PlayUntil([&] { return mate.stateType == PlayerStateType::Idle; }, 6));
    EXPECT_LT(Distance(mate.Position(), refuge->Position()), 11);
}

TEST_F(Kinds, ALaterSceneKeepsHealthAndForm) {
    ASSERT_NO_FATAL_FAILURE(Begin({HeroIds::kZirel, kMage}));
    // These values are what an earlier scene would leave: health in the roster, the form in
    // CurModels. They must be set before Remake. A health of 0 means the hero enters dead and
    // inactive, not that he starts afresh.
    RoleDataManager::Instance()->FindRoleInRolelist(HeroIds::kZirel)->CurrentHP = 77;
    RoleDataManager::Instance()->FindRoleInRolelist(kMage)->CurrentHP = 0;
    PlayerManager::willShow = false;
    PlayerManager::CurModels[HeroIds::kZirel] = 2;
    Remake(LevelType::KillBoss);
    EXPECT_EQ(Hero().roleInfo->CurHp, 77);
    EXPECT_EQ(Hero().animator, Hero().roleInfo->allAnimators[2]);
    EXPECT_EQ(Hero().curSkills.Count(), kSkillSlots);
    EXPECT_TRUE(Hero(1).isDead && !Hero(1).IsActive());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Kinds, InTheSkillShowNothingHurtsAndFormsChange) {
    ASSERT_NO_FATAL_FAILURE(Begin({HeroIds::kZirel}));
    Remake(LevelType::TestMod);
    Kill();
    EXPECT_FALSE(Hero().isDead);
    // In this kind of level the first skill is cast to change the form, and no buff may be left on
    // the hero afterwards.
    Cast(0);
    EXPECT_NE(Hero().roleInfo->curModel, 0);
    EXPECT_TRUE(Hero().buffLists.empty());
    EXPECT_EQ(Wrong(), "");
}

// ---- bad content gives one line, and the battle goes on

TEST_F(Team, AMissingAnimationStateEndsAllTheSame) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman}));
    // Copies of the first attack fill the list up to 12, so index 11 has valid attack data but no
    // animation state to go with it.
    RoleInfo& info = *Hero().roleInfo;
    while (info.attacks.Count() < 12) info.attacks.push_back(info.attacks[0]);
    Dummy({0, 0, 6});
    // Both rounds must end with CurAttack back at 0, yet only one line is expected in all: the
    // same missing state is reported once.
    for (int time = 0; time < 2; time++) {
        Hero().FindNearstEnemy(false);
        Hero().CurAttack = 11;
        Hero().Enter<PlayerNormalAttack>();
        EXPECT_TRUE(PlayUntil([&] { return Hero().CurAttack == 0; }, 2));
    }
    EXPECT_EQ(WrongLines(), 1) << Wrong();
}

TEST_F(Team, MissingEffectsBulletsBuffsAndTargetsStopNobody) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman}));
    Skill& skill = *Hero().roleInfo->skills[0];
    // No enemy has been placed yet, so the cast runs without a target although the skill moves and
    // is set not to need one.
    skill.NeedTarget = false;
    skill.canSkillMove = true;
    skill.curSeverlID = 2;
    skill.HurtEffect = "NoSuchEffect";
    skill.buffProperties = {987654, BuffReceiver::Self, 5, 100};
    skill.effectPoints.back().effectIns[0].effectName = "NoSuchEffect";
    skill.damagePoints.push_back(
        {.animaPoint = 0.7f, .isAncher = true, .bulletName = "NoSuchBullet", .firePoint = {Hero().head}});
    Cast(0);
    EXPECT_TRUE(Defeats(Foe(kGnasher, 1, {0, 0, 15})));
    // Complaints about the missing content are allowed here; only failures are ruled out.
    EXPECT_EQ(Log::Failures(), 0) << Wrong();
}

TEST_F(Team, AHeroWithoutATemplateOrARecordStaysOut) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman}));
    RoleDataManager& roster = *RoleDataManager::Instance();
    roster.FightRoleList = {roster.CreateRole(kSwordsman), roster.CreateRole(kMage),
                            roster.CreateRole(kHammer)};
    roster.FightRoleList[0]->RoleModel = "nobody";
    FightingPanelManager::Instance()->FightRole = roster.FightRoleList;
    Manager().NewCreatFightRole();
    // The record disappears after NewCreatFightRole has returned but before the next frames, so it
    // has to be checked again while the heroes are being brought in.
    roster.FightRoleList[1] = nullptr;
    Frames(2);
    ASSERT_TRUE(PlayUntil(Battle::IsRunning));
    // Hero 0 has no template and hero 1 no record, which leaves the third one to lead. Each of the
    // two costs one line in the log.
    EXPECT_EQ(PlayerManager::RoleID, 2);
    EXPECT_TRUE(Defeats(Foe(kGnasher, 1, {0, 0, 15})));
    Battle::Level().GameWin();
    EXPECT_TRUE(AwaitState(PlayerStateType::Win));
    EXPECT_EQ(WrongLines(), 2) << Wrong();
    EXPECT_EQ(Log::Failures(), 0);
}

// ---- any input, against bosses that stun, freeze and kill

class Mashing : public Team, public testing::WithParamInterface<int> {
protected:
    void PressAnything() {
        // The upper bound is exclusive, so of 12 equally likely values one each switches, sets
        // automatic play, moves or lets go of the stick, two attack and the remaining six cast a
        // skill. All choices come from Random, so the input follows the seed.
        switch (Random::Range(0, 12)) {
            case 0:
                // This may name the hero already in the field or a dead one; such a press must do
                // no harm.
                return Manager().choseRole(Random::Range(0, 3), false);
            case 1:
                return Manager().ChangeAutoMod(Random::Range(0, 3) == 0);
            case 2:
                return Hero().SetMove({Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f)});
            case 3:
                return MyJoystickManager::Instance->OnJoyStickEnd();
            case 4:
            case 5:
                return Hero().SetAttack();
            default:
                return Hero().SetSkill(Random::Range(0, kSkillSlots), true);
        }
    }
    bool IsInArena(const RoleBase& actor) const {
        constexpr float kRadius = 44;
        // Only the distance on the ground counts, with one unit of slack. An offset of 36 and 27
        // gives exactly 45 and is already outside, whatever the height.
        const Vec3 offset = actor.Position() - origin;
        return std::hypot(offset.x, offset.z) < kRadius + 1;
    }
    static int AnyHero() { return Random::RangeInclusive(5001, 5060); }
};

TEST_P(Mashing, LeavesNoHeroStuck) {
    constexpr float kLongestState = 12;  // seconds
    // Set before Begin, so that the set-up itself already follows the seed.
    seed = static_cast<uint64_t>(GetParam());
    // The remainder lies between 0 and 19, so the three ids fall into separate blocks of twenty
    // and can't repeat. For 14 it is 98 % 20 = 18, which gives 5019, 5039 and 5059.
    const int first = 5001 + 7 * GetParam() % 20;
    ASSERT_NO_FATAL_FAILURE(Begin({first, first + 20, first + 40}));
    Level()->EnemyAct = true;
    Level()->levelType = LevelType::JumpToScene;
    std::pair<const ::Player*, PlayerStateType> last;
    float since = 0;
    for (int frame = 0; frame < 60 * 120; frame++) {
        // A lost battle doesn't end the run: the fight panel is opened again and the team revived,
        // so the remaining frames are played too.
        if (Battle::State() == GameState::Fail) {
            UIManagerBase::Instances->OpenPanel(PanelName::FightPanel, true, true);
            Manager().Relive();
        }
        if (Level()->LevelEnemys.Count() < 3)
            Spawn(AnyHero(), origin + Vec3{Random::Range(-20.0f, 20.0f), 0, 15}, 25, 6);
        if (frame % 10 == 0 && Battle::IsRunning()) PressAnything();
        Frames();
        const ::Player& hero = Hero();
        // The time starts again when either the hero or his state changes. It is real time, so a
        // state that slows the game down can't hide behind its own slow motion.
        since = last == std::pair(&hero, hero.stateType) ? since + Time::RealDelta() : 0;
        last = {&hero, hero.stateType};
        // Idle and Attack may last as long as they like; the limit is for states that have to end
        // by themselves.
        const bool goesOn =
            hero.stateType == PlayerStateType::Idle || hero.stateType == PlayerStateType::Attack;
        ASSERT_TRUE(goesOn || since < kLongestState)
            << hero.Owner().Name() << " in " << EnumText(hero.stateType);
        ASSERT_TRUE(IsInArena(hero)) << hero.Owner().Name() << " in " << hero.animaInfo.name;
        for (const Ref<Enemy>& boss : Level()->LevelEnemys)
            ASSERT_TRUE(IsInArena(*boss))
                << "boss " << boss->Owner().Name() << " in " << boss->animaInfo.name;
        // A tenth of a second after coming to rest, whatever a skill did to the game speed or the
        // hero's layer must have been undone.
        if (hero.stateType == PlayerStateType::Idle && since > 0.1f) {
            ASSERT_EQ(Time::Scale(), 1);
            ASSERT_EQ(hero.Owner().Layer(), BattleLayer::Heroes);
        }
    }
    EXPECT_EQ(Wrong(), "");
}
INSTANTIATE_TEST_SUITE_P(Seeds, Mashing, testing::Values(0, 1, 2, 3, 10, 14));

// ---- the same seed gives the same battle

/// Run by the next test, in processes of its own: prints where everybody stands after a battle.
TEST_F(Team, DISABLED_PlayWithSeed) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman, kMage, kArcher}, 10));
    // Seeded after Begin, so random numbers drawn during the set-up have no influence on the
    // battle.
    Random::Seed(static_cast<uint64_t>(PartNumber("SEED")));
    Battle::Level().EnemyAct = true;
    List<Ref<RoleBase>> actors{&Hero(0), &Hero(1), &Hero(2)};
    // Twelve foes stand in a circle of radius 22, 30 degrees apart; the twelfth has turned the
    // full 360 and stands straight ahead.
    for (int id = 1; id <= 12; id++)
        actors.push_back(
            Foe(id, 40, Quat::AxisAngle({0, 1, 0}, 30 * static_cast<float>(id)) * Vec3{0, 0, 22}));
    Manager().ChangeAutoMod(true);
    Wait(25);
    // Actors that are gone by now are skipped. %a prints a float exactly, so even the smallest
    // difference between two runs shows in the text.
    for (const Ref<RoleBase>& actor : actors)
        if (actor)
            std::printf("result %a %a %a\n", actor->Position().x, actor->Position().z,
                        actor->roleInfo->CurHp);
}

std::string PlayWithSeed(int seed) {
    Process battle =
        StartPart("Team.DISABLED_PlayWithSeed", Files::DataFolder() + "/player", {{"SEED", seed}});
    // Wait comes first, so that the output read afterwards is that of a finished battle.
    EXPECT_EQ(battle.Wait(), 0) << battle.Out();
    // Whatever the battle saved is removed, so the next run starts from the same empty folder.
    std::filesystem::remove_all(Files::DataFolder() + "/player");
    std::string results;
    // Only the result lines are compared, since other output may differ between runs of the same
    // battle.
    for (const std::string& line : Split(battle.Out(), '\n'))
        if (line.starts_with("result")) results += line + "\n";
    return results;
}

TEST(Seed, TheSameOneGivesTheSameBattle) {
    const std::string first = PlayWithSeed(7);
    // Without this, two runs that printed nothing would count as equal.
    ASSERT_NE(first, "");
    EXPECT_EQ(PlayWithSeed(7), first);
    // A different seed must change the outcome; otherwise the equality above could hold without
    // the seed having any effect.
    EXPECT_NE(PlayWithSeed(8), first);
}

}  // namespace
