// A hero is in the middle of a move when two troubles befall it. A while later it must be as it was before,
// and its next cast must bring what the first one brought.
//
// Each form meets a quarter of all pairs of troubles, now in this move and now in that. MEETS_FORM=5019 plays
// one form.
#include "battle/actors/Battle.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/states/PlayerStates.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffArea.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/skills/objects/BodyClone.h"
#include "battle/skills/objects/SmallSkills.h"
#include "battle/skills/projectiles/ArcherBullet.h"
#include "battle/stage/ui/MyJoystickManager.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Walker.h"
#include "engine/render/Renderers.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "support/Sparring.h"
#include "trials/Troubles.h"

namespace {

/// Rapid fire goes on in its own beat.
constexpr float kAShotMoreOrLess = 0.25f;
// The skills have the indices 0 to kSkillSlots - 1 and the combo the one after them, so that one
// number names every move.
constexpr int kCombo = kSkillSlots, kMoves = kSkillSlots + 1;

/// What can be told of a hero, by name.
using Sheet = std::map<std::string, float>;

// The moves are pointers and the number is a pointer to a member, so one loop serves attacks and
// skills alike.
float Sum(const auto& moves, auto number) {
    float sum = 0;
    for (const auto& move : moves) sum += static_cast<float>((*move).*number);
    return sum;
}

/// Whatever else has happened meanwhile, chance decides alike: nobody dodges, and no hit is critical.
struct SameDraws : RandomSource {
    int64_t Whole(int64_t, int64_t high) override { return high; }
    float Unit() override { return 0.5f; }
};

// Compares a hero with itself. Meet records how a form looks and what each move brings; PlayOne
// then disturbs a move and holds the hero against these records. Meet must come before PlayOne, as
// the moment of a trouble is reckoned from the length that Meet has measured.
class MeetsBase : public Sparring {
protected:
    void Begin() {
        Sparring::Begin({5015});
        Random::SetSource(std::make_shared<SameDraws>());
    }
    static List<int> Forms() {
        List<int> forms;
        for (int id = HeroIds::kFirstHero; id <= HeroIds::kLastSkin; id++)
            if (RoleDataManager::Instance()->FindRoleNotClone(id)) forms.push_back(id);
        return forms;
    }

    /// Every `every`th of the pairs that the form meets.
    void Play(int form, int every = 1) {
        // This comes first, since PlayOne needs the looks and lengths of this very form.
        Meet(form);
        const int troubles = Troubles().Count();
        // Counting from the form's id shifts which quarter it meets, so four ids in a row cover
        // all pairs. Form 5019 skips its first pair, as 5019 % 4 is 3, and meets the second with
        // 5020 / 4 = 1255, which modulo kMoves is the move. `met` rises only for pairs of the
        // quarter, so `every` = 8 plays the 1st, 9th and 17th of those.
        int pair = form, met = 0;
        for (int first = 0; first < troubles; first++)
            for (int second = first; second < troubles; second++, pair++)
                if (pair % 4 == 0 && met++ % every == 0)
                    PlayOne(form, pair / 4 % kMoves, Troubles()[first], Troubles()[second]);
    }

    // Runs on over all forms, so the moment of the trouble keeps changing from one case to the
    // next.
    int cases = 0;

    /// A new hero of that form. It shows what it is and brings when nothing befalls it.
    void Meet(int form) {
        ChangeTeam({form});
        // They draw by chance, and some grow with each hit taken.
        Hero().PassiveSkills.clear();
        Hero().BuffClear();
        // LineUp puts them back on these same places before each cast; both must agree.
        dummies_ = {Dummy({0, 0, 8}), Dummy({3, 0, 14})};
        for (const Ref<Enemy>& dummy : dummies_) dummy->roleInfo->neverHurt = true;
        // The records are keyed by model and move, not by form, so those of the last hero have to
        // go.
        looks_.clear();
        brings_.clear();
        // The undisturbed cast goes first: it sets the record and the length of the move. The held
        // one is compared with that record, and its cut-in comes after a third of that length.
        for (int move = 0; move < kMoves; move++)
            for (bool held : {false, true}) {
                if (held && move == kCombo) continue;  // a cut-in ends it
                EXPECT_EQ(Cast(move, held), "") << form << ", skill " << move << " through a cut-in";
                ASSERT_TRUE(Rest()) << form << ", move " << move;
            }
        // The first look at a model is only recorded, so there is no answer to heed here.
        Compare(looks_, Model(), Look());
    }

    void PlayOne(int form, int move, const Trouble& one, const Trouble& other) {
        constexpr float kApart = 0.25f, kLasts = 1;
        // One to four fifths of the move, in turn: for a move of 2 s that is 0.4, 0.8, 1.2 and 1.6
        // s, never its very beginning or end.
        const float moment = lasts_[move] * static_cast<float>(1 + cases++ % 4) / 5;
        LineUp();
        Start(move);
        Wait(moment);
        // Each trouble lasts one second and they overlap: the first goes from 0 to 1 s, the second
        // from 0.25 to 1.25 s. Thus the first ends while the second still holds, which is where a
        // value put back in the wrong order would show.
        one.begin(Hero());
        Wait(kApart);
        other.begin(Hero());
        Wait(kLasts - kApart);
        // Some troubles have nothing to end.
        if (one.end) one.end();
        Wait(kApart);
        if (other.end) other.end();
        Frames();  // a fight goes on in the frame after its last window

        std::string wrong = Rest() ? Compare(looks_, Model(), Look())
                                   : "it finds no rest in state " + EnumText(Hero().stateType);
        // The cast is only tried by a hero that looks right; otherwise its difference would merely
        // follow from the first one.
        if (wrong.empty()) {
            wrong = Cast(move);
            Rest();
        }
        // Logged errors count as well, and the log is emptied so that the next case isn't blamed
        // for them.
        wrong += Wrong();
        ClearLog();
        if (wrong.empty()) return;
        ADD_FAILURE() << form << (move == kCombo ? ", the combo" : ", skill " + std::to_string(move))
                      << ", after " << moment << " s " << one.name << " and " << other.name << ": " << wrong;
        // A hero that failed may stay damaged, so the next case gets a new one with new records.
        Meet(form);
    }

private:
    /// Everybody back in place, whole and ready.
    void LineUp() {
        ::Player& hero = Hero();
        hero.Owner().SetPosition(origin);
        hero.FaceAlong({0, 0, 1});
        hero.roleInfo->CurHp = hero.roleInfo->HP;
        hero.roleInfo->summonRadioCD = 0;  // no assistant comes
        for (int i = 0; i < dummies_.Count(); i++) {
            dummies_[i]->BuffClear();
            dummies_[i]->Owner().SetPosition(
                origin + Vec3{static_cast<float>(i) * 3, 0, 8 + static_cast<float>(i) * 6});
            // Cast takes the damage as HP less CurHp, so each cast has to begin with whole
            // dummies.
            dummies_[i]->roleInfo->CurHp = dummies_[i]->roleInfo->HP;
        }
        for (const Shared<Skill>& skill : hero.roleInfo->skills) skill->curCDtime = -1;
        hero.buffRecords.clear();
        Frames();
    }

    void Start(int move) {
        constexpr float kPauseBeforeACombo = 0.5f;
        if (move == kCombo) {
            Wait(kPauseBeforeACombo);
            Hero().SetAttack();
        } else {
            Hero().SetSkill(move, true);
        }
        // The two kinds of move are told by the state they lead to. A move that doesn't begin is
        // reported, but the case goes on.
        const PlayerStateType state = move == kCombo ? PlayerStateType::Attack : PlayerStateType::Skill;
        EXPECT_TRUE(AwaitState(state, 3)) << Hero().roleInfo->RoleID << " doesn't begin move " << move;
    }

    /// Answers how what the move brings differs from what it has brought first.
    std::string Cast(int move, bool throughACutIn = false) {
        constexpr float kSomeSteps = 2, kCutIn = 3;
        LineUp();
        // Read before the move, which may itself change the model; the result belongs to the form
        // that began it.
        const int model = Model();
        Start(move);
        const float begun = Time::Now();
        if (throughACutIn) {
            Wait(lasts_[move] / 3);
            Battle::SetState(GameState::Pause);
            Wait(kCutIn);
            Battle::SetState(GameState::GameRun);
        }
        // The combo goes on by itself, so it gets a fixed time. A skill is over when the hero
        // leaves its state.
        if (move == kCombo)
            Wait(kSomeSteps);
        else
            PlayUntil([&] { return Hero().stateType != PlayerStateType::Skill; }, 10);
        // A pause would lengthen the measure, so only undisturbed casts set it, those at the end
        // of PlayOne included.
        if (!throughACutIn) lasts_[move] = Time::Now() - begun;
        // Buffs and golden form are read before RunOut, which waits until they are gone. The
        // damage is read after it, as shots still under way may hit.
        const int buffs = Hero().buffLists.Count();
        const bool golden = Hero().roleInfo->isTrans;
        Hero().Enter<PlayerIdle>();  // or it would go on with its combo
        RunOut();
        float lost = 0;
        for (const Ref<Enemy>& dummy : dummies_) lost += dummy->roleInfo->HP - dummy->roleInfo->CurHp;
        // As a move is below kMoves, no two pairs of model and move share a key. With the
        // tolerance of a quarter, damage of 1000 may become 750 to 1250, while 2 buffs turning
        // into 3 are told.
        return Compare(brings_, model * kMoves + move,
                       {{"damage", lost}, {"buffs", buffs}, {"golden form", golden}}, kAShotMoreOrLess);
    }

    /// A hero goes on attacking after a move; the stick, pushed and let go, stops it.
    bool StandStill() {
        // The stick is pushed again each time until the hero runs, since a state may refuse to be
        // left at once.
        const auto obeys = [this] {
            Hero().SetMove({0, -1});
            return Hero().stateType == PlayerStateType::Run;
        };
        if (Hero().stateType != PlayerStateType::Idle && !PlayUntil(obeys, 10)) return false;
        MyJoystickManager::Instance->OnJoyStickEnd();
        return AwaitState(PlayerStateType::Idle);
    }

    /// Waits for the end of all effects. False when one lasts.
    bool RunOut() {
        constexpr float kLongestEffect = 25;
        return PlayUntil(
            [this] {
                // All of this must hold in the same moment. Buffs marked `nodead` are let be, or
                // the wait would never end for a hero that keeps one.
                return Hero().isGround && !Hero().roleInfo->isTrans && CameraManager::getInstance()->Lookat &&
                       std::ranges::all_of(Hero().buffLists, [](auto& buff) { return buff->nodead; }) &&
                       std::ranges::none_of(Hero().roleInfo->skills,
                                            [](auto& skill) { return IsStepOpen(*skill); }) &&
                       std::ranges::none_of(PlayerManager::Instance->clones,
                                            [](auto& clone) { return clone && clone->IsActive(); }) &&
                       !World::FindFirst<ArcherBullet>() && !World::FindFirst<BodyClone>() &&
                       !World::FindFirst<SlowArea>() && !World::FindFirst<BuffArea>() &&
                       !World::FindFirst<CastTimer>();
            },
            kLongestEffect);
    }
    // Standing still first stops new attacks, so that the effects can run out; the second time
    // makes sure that the hero is idle when Look is taken.
    bool Rest() { return StandStill() && RunOut() && StandStill(); }

    Sheet Look() {
        const ::Player& hero = Hero();
        const RoleInfo& info = *hero.roleInfo;
        // Counts the parts that show the material they started with, so a tint or frost that stays
        // lowers the number.
        int own = 0;
        for (int i = 0; i < hero.ski.Count(); i++) own += hero.ski[i]->ShownMaterial() == hero.skimat[i];
        const Ref<CameraManager> camera = CameraManager::getInstance();
        Vec3 ground;
        // Flags become 0 or 1 and related values are summed: the name tells in which group
        // something has changed. The height is rounded, so 0.3 above the ground counts as 0.
        Sheet sheet{{"attack", info.attckNum},
                    {"defences", info.invalidPhysics + info.invalidMagic},
                    {"percents", info.CritRate + info.BloodSuck + info.Puncture + info.HitRatio +
                                     info.MissRadio + info.ReduceDmage},
                    {"ratings", info.AntiPd + info.AntiMd + info.Miss + info.HitRate + info.CritChance +
                                    info.AntiCri + info.AntiCriDmg + info.AntiIgoD +
                                    static_cast<float>(info.DebuffAdd)},
                    {"damage of the combo", Sum(info.attacks, &Attack::damage)},
                    {"damage of the skills", Sum(info.SkillsAndSteps(), &Skill::damage)},
                    {"cool-downs", Sum(info.SkillsAndSteps(), &Skill::reduceCD)},
                    {"pace", hero.Pace()},
                    {"speed of its clip", hero.animator->Speed()},
                    {"untouchable", hero.nochangeState || hero.damagNohurt},
                    {"held", !hero.isFsmAct || hero.closeForce || hero.NoBuffState || !hero.PhysicsMov},
                    {"statuses", hero.silenttime + hero.fearstime + hero.IsFrozen() + hero.IsStunned()},
                    {"layer", hero.Owner().Layer()},
                    {"parts in their own look", own},
                    {"height", std::round(hero.Position().y - hero.navY)},
                    {"on the ground", WalkMap::NearestPoint(hero.Position(), 2, ground)},
                    {"time", Time::Scale()},
                    {"camera", camera->useLookat}};
        AddParts(sheet, hero.Owner());
        return sheet;
    }
    static void AddParts(Sheet& sheet, const Object& object) {
        // Goes down only through children that are on. Whatever has "(Clone)" in its name is left
        // out with all below it; equal names are counted together.
        for (int i = 0; i < object.ChildCount(); i++)
            if (const Object& child = *object.Child(i);
                child.IsOn() && child.Name().find("(Clone)") == std::string::npos) {
                sheet["shown " + child.Name()]++;
                AddParts(sheet, child);
            }
    }

    /// Some heroes change their form in battle. What is seen for the first time is known from then on.
    static int Model() { return PlayerManager::curPlayer->roleInfo->curModel; }
    static std::string Compare(std::map<int, Sheet>& known, int key, const Sheet& now,
                               float tolerance = 0.002f) {
        // `emplace` leaves a known sheet as it is. For a new key `before` is `now` itself, and the
        // answer is "".
        const Sheet& before = known.emplace(key, now).first->second;
        // A name that a sheet lacks counts as 0, so a part no longer shown reads 1 -> 0, and one
        // newly shown 0 -> 1.
        const auto in = [](const Sheet& sheet, const std::string& name) {
            const auto found = sheet.find(name);
            return found == sheet.end() ? 0 : found->second;
        };
        std::set<std::string> names;
        for (const Sheet* sheet : {&before, &now})
            for (const auto& [name, value] : *sheet) names.insert(name);
        // The tolerance is relative above 1 and absolute below: with 0.002, 200 may be off by 0.4,
        // and 0 by 0.002.
        std::string text;
        for (const std::string& name : names)
            if (const float was = in(before, name), is = in(now, name);
                std::abs(is - was) > tolerance * std::max(1.0f, std::abs(was)))
                text += name + " " + NumberText(was) + " -> " + NumberText(is) + "; ";
        return text;
    }

    List<Ref<Enemy>> dummies_;
    std::map<int, Sheet> looks_, brings_;
    // Seconds that each move takes undisturbed, by index of the move.
    Array<float, kMoves> lasts_{};
};

class Meets : public MeetsBase {};
class LongMeets : public MeetsBase, public testing::WithParamInterface<int> {};

// The forms are dealt out by id % kShares, so the shares can run side by side.
constexpr int kShares = 8;

TEST_F(Meets, AHeroIsItselfAgainAfterTwoTroublesInAMove) {
    Begin();
    // Every eighth pair of the form's quarter, about one in 32 of all pairs.
    for (int form : {5001, 5019, 5040}) Play(form, 8);
}

/// What once stayed for good: frozen heroes, skills that hurt nobody any more, speeds, looks.
TEST_F(Meets, OldTroublesAreOver) {
    constexpr struct {
        int form, move;
        const char *one, *other;
    } kCases[] = {{5019, 3, "Time Stop", "Time Stop"},   {5019, 3, "Fear", "Fear"},
                  {5019, 2, "Freeze", "a cut-in"},       {5001, 4, "a cut-in", "a flinch"},
                  {5001, 0, "a slow field", "Swift"},    {5001, 1, "Freeze", "a flinch"},
                  {5116, 1, "Rage", "Weakness"},         {5116, 1, "Weakness", "Fury, three times"},
                  {5005, 3, "a cut-in", "the settings"}, {5002, 2, "a throw", "the settings"}};
    Begin();
    int form = 0;
    for (const auto& c : kCases) {
        // Cases of one form stand together, so a new hero is met only where the form changes: five
        // times for these ten cases. The 0 before the first case is no form's id.
        if (std::exchange(form, c.form) != c.form) Meet(c.form);
        // The names must be spelt as in Troubles(), since what is found is used at once.
        PlayOne(c.form, c.move, *std::ranges::find(Troubles(), c.one, &Trouble::name),
                *std::ranges::find(Troubles(), c.other, &Trouble::name));
    }
}

TEST_P(LongMeets, AHeroIsItselfAgainAfterTwoTroublesInAMove) {
    Begin();
    const char* only = std::getenv("MEETS_FORM");
    // Form 5019 falls to share 3, as 5019 % 8 is 3. With MEETS_FORM the share plays no part:
    // whichever is run plays that form.
    for (int form : Forms())
        if (only ? form == std::atoi(only) : form % kShares == GetParam()) Play(form);
    std::printf("%d moves in trouble\n", cases);
}
// Range leaves out its end, so the parameters are 0 to 7, just the remainders that can occur.
INSTANTIATE_TEST_SUITE_P(, LongMeets, testing::Range(0, kShares));

}  // namespace
