/*
 * Ties the named members of an actor's data to their lists and turns an object into the kind of
 * actor that its role type asks for. Init settles the behaviour component, tag and layer, so the
 * role type has to be right before it runs. RefreshDamage carries the attack value into the move
 * records once that value has changed. The lists hold shared records, so a damage written through
 * one list shows in every other list that holds the same record.
 */
#include "battle/actors/RoleInfo.h"

#include "battle/actors/Player.h"
#include "battle/enemies/Enemy.h"
#include "engine/anim/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderers.h"

ENUM(EnumRoleType, Enemy, Player, Boss, Box, TreeMonster, Nonliving);

FIELDS(AiData) {
    FIELD(argNum);
    FIELD(skills);
    FIELD(skillcd);
    FIELD(isReturnCenter);
    FIELD(isChangeModel);
    FIELD(SlientTime);
    FIELD(BuffID);
    FIELD(BuffTarget);
    FIELD(BuffLife);
    FIELD(isEnd);
}
FIELDS(RotationPoint) { FIELD(animaPoint); }
FIELDS(Dead) { FIELD(deadEffect); }
FIELDS(HideBodySki) {}

FIELDS(RoleInfo) {
    FIELD(roleType);
    FIELD(RoleID);
    FIELD(level);
    FIELD(Slv);
    FIELD(money);
    FIELD(isClone);
    FIELD(canNotbeAttacked);
    FIELD(neverHurt);
    FIELD(isactive);
    FIELD(haveSerialModel);
    FIELD(ModelCount);
    FIELD(curModel);
    FIELD_OPTIONAL(allAnimators);
    FIELD(isTrans);
    FIELD(Transtime);
    FIELD(attacks);
    FIELD(Zirelattcks);
    FIELD(transAttacks);
    FIELD(skills);
    FIELD(SeveralSkill);
    FIELD(Zirelskills);
    FIELD(transSkills);
    FIELD(QteSkill);
    FIELD(showEffects);
    FIELD(StandSkillEffects);
    FIELD(dead);
    FIELD(haveSummon);
    FIELD(summonRadio);
    FIELD(summonRadioCD);
    FIELD(HP);
    FIELD(CurHp);
    FIELD(hpbase);
    FIELD(attckNum);
    FIELD(originalAtk);
    FIELD(invalidPhysics);
    FIELD(invalidMagic);
    FIELD(ColdDown);
    FIELD(DebuffAdd);
    FIELD(suckBlood);
    FIELD(CritRate);
    FIELD(CritDamage);
    FIELD(CritReduce);
    FIELD(BloodSuck);
    FIELD(Puncture);
    FIELD(HitRatio);
    FIELD(MissRadio);
    FIELD(ReduceDmage);
    FIELD(HpRecover);
    FIELD(AntiPd);
    FIELD(AntiMd);
    FIELD(Miss);
    FIELD(HitRate);
    FIELD(CritChance);
    FIELD(AntiCri);
    FIELD(selfCritDamge);
    FIELD(AntiCriDmg);
    FIELD(IgnoreDefense);
    FIELD(AntiIgoD);
    FIELD(isInvalidphysics);
    FIELD(isInvalidmagic);
    FIELD(mvoeSpeed);
    FIELD(angentSpeed);
    FIELD(runSpeed);
    FIELD(walkSpeed);
    FIELD(drag);
    FIELD(attackCD);
    FIELD(runRadius);
    FIELD(walkRadius);
    FIELD(stopRadius);
    FIELD(viewRadius);
    FIELD(ispatrol);
    FIELD(patroltime);
    FIELD(patrolCd);
    FIELD_OPTIONAL(patrolEffect);
    FIELD(willDeadBoom);
    FIELD(boomRadius);
    FIELD(damageBase);
    FIELD(bodyCenter);
    FIELD_OPTIONAL(shadow);
    FIELD_OPTIONAL(buffPoints);
    FIELD(effect);
    FIELD(coinPrefab);
    FIELD(hitsound);
    FIELD(flashMaterial);
    FIELD(iceMaterial);
    FIELD(glodMaterial);
    FIELD(timeMaterial);
    FIELD(bloodPrefab);
    FIELD(DamageNum);
    FIELD(CritHitNum);
    FIELD(AddHpnum);
    FIELD(ReduceHpNum);
    FIELD(MissPrefab);
    FIELD(MianyiPrefab);
}

// Copies the list but not the records, so a caller that writes through the result changes the
// actor's own skills. With slots A, B and steps B, C it gives A, B, C: the slots keep their places
// and new steps follow.
List<Shared<Skill>> RoleInfo::SkillsAndSteps() const {
    List<Shared<Skill>> all = skills;
    for (const Shared<Skill>& step : SeveralSkill)
        if (!all.Contains(step)) all.push_back(step);
    return all;
}

// Damage is assigned, not added, so a second run with the same attack value leaves the combo
// attacks as they were. Zirelattcks and Zirelskills are not walked: a form's records outside the
// current slots keep their old damage until they are in the slots and this runs again.
void RoleInfo::RefreshDamage() {
    // An attack value of 250 gives each attack in both combos a damage of 250. The entries are
    // used without a null test, so the lists must not hold empty ones.
    for (const auto* combo : {&attacks, &transAttacks})
        for (const Shared<Attack>& attack : *combo) attack->damage = attckNum;
    // A skill's damage comes from its own DamageAt, not straight from the attack value.
    for (const Shared<Skill>& skill : SkillsAndSteps()) skill->damage = skill->DamageAt(attckNum);
}

// Boxes, tree monsters and nonliving things match neither branch and keep their components, tag
// and layer. In the last step a renderer whose object also has a collider keeps its layer, because
// moving it would change what that collider meets.
void RoleInfo::Init() {
    Object& actor = Owner();
    if (roleType == EnumRoleType::Enemy || roleType == EnumRoleType::Boss) {
        // The opposite behaviour goes first, so one template can serve either side and the object
        // does not end up with both.
        if (Ref<Player> hero = actor.Get<Player>()) hero->Remove();
        actor.SetTag(BattleTag::Enemy);
        actor.SetLayer(BattleLayer::Enemies);
        actor.GetOrAdd<Enemy>()->InitData();
    } else if (IsHero()) {
        if (Ref<Enemy> enemy = actor.Get<Enemy>()) enemy->Remove();
        actor.SetTag(BattleTag::Player);
        actor.SetLayer(BattleLayer::Heroes);
        actor.GetOrAdd<Player>()->roleInfo = this;
    }
    // Heroes and bosses share their figures; a boss's camera tells them apart by layer.
    if (IsHero() || roleType == EnumRoleType::Boss)
        for (Ref<Renderer> shape : actor.GetAllBelow<Renderer>(true))
            if (!shape->Owner().Get<Collider>()) shape->Owner().SetLayer(actor.Layer());
}
