"""The battle template of each hero and skin ("Roles/" + model), and the sets of states that their figures play."""
from . import kits, skills
from .common import content_file
from .looks import BUILDS, FORMS, SHINE, form_model, look, stance
from .markup import el
from .roster import SKINS, skins_of

FIGURE_SCALE = 2.8
SWITCH_RESUMES_AT = .34  # just after the point of the clip at which a hero changes its form
HIT_SOUNDS = {"visor": "guaiwu-jshugj", "stone": "guaiwu-jshugj", "shade": "guaiwu-qiu"}


def _states(kit, name, like):
    """Names the kit's clips as the battle plays them."""
    def state(called, move, **values):
        return el("state", name=called, like=move.clip, length=move.seconds, **values)

    states = [state("Attack%d" % i, move) for i, move in enumerate(kit.combo)]
    for slot, move in enumerate(kit.skills):
        chain = [move] + move.steps if move.steps else []
        states += [state("Step%d" % i, step) for i, step in enumerate(chain)]
        picks = dict(pick="CurSkillIndex", clips=" ".join("Step%d" % i for i in range(len(chain)))) if chain else {}
        states.append(state("Skill%d" % slot, move, **picks))
    return el("states", *states, name=name, like=like)


def _attack(tag, move, energy):
    return el(tag, *move.timelines(), attackRadius=move.start, NextAttackRate=100, attackType="Magic" if energy else None, **move.fields)


def _skill(tag, move, number, chain=()):
    several = dict(isSeveralID=True, skillIDs=chain, SeveralCDs=[3] * len(chain)) if chain else {}
    return el(tag, *move.timelines(), skillId=number, skillRate=60, skillRadius=move.start or 30, NeedTarget=bool(move.start),
              **several, **move.fields)


def _records(form):
    """The form's entries of RoleInfo's lists, by list."""
    kit, ids = kits.kit(form), skills.catalogue()["forms"][form]
    lists = dict(attacks=[], skills=[], SeveralSkill=[], transAttacks=[], transSkills=[])
    for tag in ("attacks", "transAttacks"):
        lists[tag] = [_attack(tag, move, kits.uses_energy(form)) for move in kit.combo]
    for move, number in zip(kit.skills, ids["box"]):
        chain = [number] + ids["steps"] if move.steps else ()
        for tag in ("skills", "transSkills"):
            lists[tag].append(_skill(tag, move, number, chain))
        lists["SeveralSkill"] += [_skill("SeveralSkill", step, n, chain) for step, n in zip([move] + move.steps, chain)]
    return lists


def _template(form, state_sets):
    hero = SKINS.get(form, form)
    own = look(form)
    switch = next((move.switch for move in kits.kit(form).skills if hasattr(move, "switch")), None)
    forms = [hero] + skins_of(hero) if switch else [form]
    all_moves = [step for f in forms for move in kits.kit(f).combo + kits.kit(f).skills for step in [move] + move.steps]
    objects = {name: text for move in all_moves for name, text in move.objects.items()}
    lists = ["attacks", "skills", "SeveralSkill"]
    if any(name.startswith("Awaken") for name in objects):
        lists += ["transAttacks", "transSkills"]
    records = [_records(f) for f in forms]
    names = ["Figure%d" % i if switch else "Figure" for i in range(len(forms))]
    figures = [el("copy", el("Animator", states=state_sets[f]), name=name, of="M" + form_model(f), scale=FIGURE_SCALE,
                  on=None if f == form else False) for name, f in zip(names, forms)]
    several = {}
    if switch:
        several = dict(haveSerialModel=True, ModelCount=len(forms), curModel=forms.index(form), allAnimators=names)
        objects["FormSwitch"] = el("object", el(switch[0], animator=names, animatortime=[SWITCH_RESUMES_AT] * len(forms),
                                                changeAnimaName="Skill%d" % switch[1]), name="FormSwitch", on=False)
    entrance = el("showEffects", el("effectIns", effect="Landing_" + own.theme, pos="Feet"), animaPoint=.22)
    stand = el("StandSkillEffects", el("effectIns", effectName="BossAura"))  # as a world boss
    info = el("RoleInfo", *[entry for tag in lists for r in records for entry in r[tag]], entrance, stand, RoleID=form,
              hitsound=HIT_SOUNDS.get(own.face, "guaiwu-ptgj"), **several)
    text = el("template", info, *figures, *objects.values(), name=form_model(form), use="battle-hero",
              girth=1 + .4 * BUILDS[own.build])
    return text.replace("{model}", form_model(form))


def make():
    sets, state_sets = {}, {}
    for form in FORMS:
        text = _states(kits.kit(form), "{name}", stance(form))
        style = look(form).style
        if text not in sets:
            sets[text] = "fighters/%s%d" % (style, 1 + sum(name.startswith("fighters/" + style) for name in sets.values()))
            content_file("figures/%s.xml" % sets[text], text.replace("{name}", sets[text]))
        state_sets[form] = sets[text]
    for form in FORMS:
        name, text = form_model(form), _template(form, state_sets)
        content_file("templates/Roles/%s.xml" % name, text)
        if "Double_" in text:
            aura = el("rune-circle", c=SHINE[look(form).theme], radius=3)
            content_file("templates/heroes/doubles/Double_%s.xml" % name,
                         el("template", el("autoDestroy", t=12), aura, name="Double_" + name, use="copy", of="Roles/" + name))
