// Every hero and skin with its real template: the combo and each skill, twice.
#include "battle/actors/Battle.h"
#include "battle/actors/PlayerManager.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/camera/CameraManager.h"
#include "engine/anim/Animator.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "support/Sparring.h"

namespace {

constexpr int kShares = 6;  ///< the forms are dealt out among this many tests

// The parameter is a remainder: each test of the suite plays the forms whose id leaves it when
// divided by kShares. Forms picks them, and Play takes them one by one through LineUp, the combo
// and the skills.
class EveryHero : public Sparring, public testing::WithParamInterface<int> {
protected:
    // The two targets of the current form. Play replaces them for each form, LineUp heals them and
    // Lost adds up their wounds.
    List<Ref<Enemy>> dummies;

    // With parameter 2, for instance, id 20 belongs here because 20 = 3 * 6 + 2, and 21 goes to
    // the next share. Ids without a row in the table are passed over.
    List<int> Forms() const {
        List<int> forms;
        for (int id = HeroIds::kFirstHero; id <= HeroIds::kLastSkin; id++)
            if (id % kShares == GetParam() && RoleDataManager::Instance()->FindRoleNotClone(id))
                forms.push_back(id);
        return forms;
    }

    // The damage since the last LineUp, because that sets everybody back to full health.
    float Lost() const {
        float sum = 0;
        for (const Ref<Enemy>& dummy : dummies) sum += dummy->roleInfo->HP - dummy->roleInfo->CurHp;
        return sum;
    }

    /// Everybody back in place, whole and ready.
    void LineUp() {
        ::Player& hero = Hero();
        hero.Owner().SetPosition(origin);
        hero.FaceAlong({0, 0, 1});
        hero.roleInfo->CurHp = hero.roleInfo->HP;
        for (int i = 0; i < dummies.Count(); i++) {
            dummies[i]->BuffClear();
            // The first stands 8 ahead, the second 3 to the side and 14 ahead, the same places
            // where Play made them.
            dummies[i]->Owner().SetPosition(
                origin + Vec3{static_cast<float>(i) * 3, 0, 8 + static_cast<float>(i) * 6});
            dummies[i]->roleInfo->CurHp = dummies[i]->roleInfo->HP;
        }
        // Below zero means ready, so the second round need not wait for the cool-downs of the
        // first.
        for (const Shared<Skill>& skill : hero.roleInfo->skills) skill->curCDtime = -1;
        Frames();
    }

    /// A hero goes on attacking after a move; the stick, pushed and let go, stops it.
    void StandStill() {
        // The stick is pushed again at each check, since a step or cast still under way may not
        // give in to the first push.
        ASSERT_TRUE(PlayUntil([&] {
            Hero().SetMove({0, -1});
            return Hero().stateType == PlayerStateType::Run;
        })) << "stuck in "
            << EnumText(Hero().stateType);
        Hero().willmove = Hero().isRun = false;
        ASSERT_TRUE(AwaitState(PlayerStateType::Idle));
    }

    void PlayCombo() {
        SCOPED_TRACE("the combo");
        LineUp();
        // The attack button is deaf for half a second after an attack was broken off, and the
        // press below has to count.
        Wait(0.6f);
        Hero().SetAttack();
        // Steps count from 0, so a combo of four ends with 3. One press is enough to get there.
        const int last = Hero().roleInfo->attacks.Count() - 1;
        EXPECT_TRUE(PlayUntil(
            [&] { return Hero().stateType == PlayerStateType::Attack && Hero().CurAttack == last; }));
        StandStill();
        EXPECT_GT(Lost(), 0);
    }

    void PlaySkill(int slot) {
        LineUp();
        ::Player& hero = Hero();
        // A copy, since the cast may change the slot, and the checks below need its values from
        // before.
        const Skill before = *hero.roleInfo->skills[slot];
        const int id = before.isSeveralID ? before.skillIDs[0] : before.skillId;
        const Shared<SkillData> row = SkillDataManager::Instance()->GetSkillBaseInfo(id);
        ASSERT_TRUE(row) << "no row for skill " << id;
        SCOPED_TRACE("skill " + std::to_string(slot) + ", " + row->Name);
        EXPECT_GT(before.skillCD, 0) << "the slot has none of the table's numbers";

        hero.SetSkill(id, false);
        ASSERT_TRUE(AwaitState(PlayerStateType::Skill, 3)) << "not cast";
        if (before.skillType == SkillType::BuffSkill) {
            // A short buff may have run out by now, and then its cool-down still proves that it
            // was given.
            EXPECT_TRUE(hero.IsHaveBuff(row->BuffID) || hero.BuffIsInCD(row->BuffID));
        }
        EXPECT_TRUE(PlayUntil([&] { return hero.stateType != PlayerStateType::Skill; }, 8))
            << "the cast does not end";
        StandStill();
        // Rows without damage are left out. For the others the wait goes on after the cast, as a
        // projectile may still be flying.
        if (row->HurtRate > 0) {
            EXPECT_TRUE(PlayUntil([&] { return Lost() > 0; }, 3)) << "no damage";
        }
        // Whatever the cast slowed or locked must be given back, or the hero would carry it into
        // the next skill.
        EXPECT_EQ(Time::Scale(), 1);
        EXPECT_TRUE(hero.isFsmAct);
        EXPECT_FALSE(hero.nochangeState || hero.closeForce || hero.NoBuffState);
    }

    /// The paths of all objects below the hero that are on.
    std::set<std::string> Shown() const {
        std::set<std::string> paths;
        // A lambda can't name itself, so it is handed to itself as the first argument.
        auto visit = [&](auto&& self, const Object& object, const std::string& path) -> void {
            paths.insert(path);
            // A child that is off, or has (Clone) in its name, is left out together with all below
            // it.
            for (int i = 0; i < object.ChildCount(); i++)
                if (const Object& child = *object.Child(i);
                    child.IsOn() && child.Name().find("(Clone)") == std::string::npos)
                    self(self, child, path + "/" + child.Name());
        };
        visit(visit, Hero().Owner(), "");
        return paths;
    }

    void Play(int form) {
        SCOPED_TRACE("form " + std::to_string(form));
        ChangeTeam({form});
        ASSERT_TRUE(Hero().IsSetUp()) << Wrong();
        dummies = {Dummy({0, 0, 8}), Dummy({3, 0, 14})};
        const RoleInfo& info = *Hero().roleInfo;
        EXPECT_EQ(Hero().curSkills.Count(), kSkillSlots);
        EXPECT_NE(Hero().head, &Hero().Owner());
        EXPECT_NE(info.bodyCenter, &Hero().Owner());
        EXPECT_FALSE(Hero().ski.empty());
        // Model and visible objects are noted before the first blow and compared after the last.
        const int model = info.curModel;
        const std::set<std::string> shown = Shown();

        // The second round finds what the first one failed to clean up.
        for (int round = 0; round < 2; round++) {
            PlayCombo();
            for (int slot = 0; slot < kSkillSlots; slot++) PlaySkill(slot);
            // A changed hero gets time to turn back before the next round. Whether he did is
            // checked after the last one.
            PlayUntil([&] { return !info.isTrans; }, 20);
        }
        Wait(8);
        EXPECT_FALSE(info.isTrans);
        EXPECT_EQ(Hero().Owner().Layer(), BattleLayer::Heroes);
        EXPECT_NEAR(Hero().Position().y, Hero().navY, 1);
        // Another model has other objects, so the two sets can only be compared when it is the
        // same one.
        if (info.curModel == model) {
            EXPECT_EQ(Shown(), shown);
        }
        EXPECT_EQ(Wrong(), "");
        // The log is emptied so that the next form does not answer for messages of this one.
        ClearLog();
    }
};

TEST_P(EveryHero, PlaysItsComboAndAllItsSkillsTwice) {
    ASSERT_NO_FATAL_FAILURE(Begin({kSwordsman}));
    // Without this a table that failed to load would give an empty loop and a test that passes.
    EXPECT_GE(Forms().Count(), 15);
    for (int form : Forms()) Play(form);
}
// The end of the range is left out, so the parameters are 0 to 5, which are all the remainders
// there are.
INSTANTIATE_TEST_SUITE_P(Share, EveryHero, testing::Range(0, kShares));

}  // namespace
