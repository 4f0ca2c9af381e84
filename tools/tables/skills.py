"""The Skill table, and the columns of Hero that name skills. What the skills are is in moves.py and kits.py.

Ids: a form's own skills are its id times 10 plus 0-4 (slots), 5 (passive), 6 (captain), 7-8 (later steps of a chain);
178-190 belong to zecters, 191 to the rivals of three against three, and all others are numbered from 1.
"""
import functools

from . import buffs, gear, kits, moves
from .common import COLOURS, UNIT, icon, refuse_twins, table
from .looks import FORMS, form_model, look, portrait  # noqa: F401 (the Hero table asks here)
from .roster import HEROES, SKINS

# The first word of a theme's skills.
WORDS = {
    "light": ("Dawn", "Radiant", "Halo", "Sun", "Golden"), "storm": ("Thunder", "Storm", "Static", "Sky", "Volt"),
    "steel": ("Iron", "Steel", "Anvil", "Silver", "Tempered"), "wind": ("Gale", "Feather", "Zephyr", "Cloud", "Swift"),
    "flame": ("Ember", "Magma", "Cinder", "Blazing", "Fire"), "frost": ("Frost", "Glacier", "Rime", "Ice", "Winter"),
    "star": ("Comet", "Star", "Astral", "Nova", "Moon"), "void": ("Shadow", "Night", "Void", "Dread", "Dusk"),
    "earth": ("Stone", "Granite", "Root", "Amber", "Mountain")}
ZECTER_SKILLS = range(178, 191)
RIVAL_SKILL = 191
PASSIVE_SLOT, CAPTAIN_SLOT, FIRST_STEP = 5, 6, 7
CRITICAL, ATTACK, HEALTH, COOL_DOWN, DODGE = 1, 3, 4, 6, 7  # PassiveAttri
STAT_TEXTS = {CRITICAL: "Critical chance +%d%%", ATTACK: "Attack +%d%%", HEALTH: "Health +%d%%",
              COOL_DOWN: "Cool-downs -%d%%", DODGE: "Dodge +%d%%"}
# Flat damage that the six levels add to each hit, as parts of the skill's rate, in units of attack.
LEVEL_DAMAGE = (.05, .2, .5, 1, 1.7, 2.6)
ROWS = {}


def _row(name, glyph, colour, describe, **values):
    return dict(ID=0, Name=name, Describe=describe, Icon=icon(glyph, colour), SkillType=moves.HURT_SKILL, CD=0, TriggerRatio=100,
                HurtNum=0, HurtRate=0, HurtRateAdd=[0] * 6, CdRateAdd=[0] * 6, HurtHpRate=0, SuckBlood=0, ConsumeHp=0, Crit=0,
                Clear=0, AddHp=0, ConditionID=0, ConditionArgu=0, ConditionAttri=0, ConditionNum=0, BuffID=0, BuffTarget=0,
                BuffRound=0, BuffRatio=0, PassiveAttri=0, PassiveNum=0, AttackType=0, NeedIcon="0", MaxLevel=6) | values


def _add(row, number=None):
    number = number or next(n for n in range(1, ZECTER_SKILLS[0]) if n not in ROWS)
    ROWS[number] = row | dict(ID=number)
    return number


def _add_for(form, slot, row):
    """A skin shares its hero's row where the two don't differ."""
    shared = SKINS.get(form, form) * 10 + slot
    return shared if ROWS.get(shared) == row | dict(ID=shared) else _add(row, form * 10 + slot)


def _lasting(buff):
    return dict(ConditionID=8, BuffID=buff, BuffTarget=moves.SELF, BuffRound=1, BuffRatio=100)


def passive(name, glyph, colour, stat, amount, buff=0, fixed=None, show=True):
    """A passive skill that raises a value for the whole battle. Answers its id."""
    text = STAT_TEXTS[stat] % amount + (". Always has %s." % buffs.told(buff) if buff else "")
    lasting = _lasting(buff) if buff else {}
    return _add(_row(name, glyph, colour, text, SkillType=moves.PASSIVE_SKILL, PassiveAttri=stat, PassiveNum=amount, PassiveType=1,
                     NeedIcon=icon(glyph, colour) if show else "0", **lasting), fixed)


def _name(form, slot, noun):
    hero = SKINS.get(form, form)
    words = WORDS[look(form).theme]
    return "%s %s" % (words[(hero + slot + (form != hero and slot in kits.SKIN_SLOTS)) % len(words)], noun)


def _active(form, slot, move):
    # What an object of the hero strikes takes physical damage, whoever he is.
    energy = kits.uses_energy(form) and any(timeline == "damagePoints" for timeline, _, _ in move.points) and not move.strikes_by_object
    text = move.text.replace("{rate}", "%d%% %s damage" % (move.rate, "spirit" if energy else "physical"))
    hits = sum(timeline == "damagePoints" for timeline, _, _ in move.points)
    values = dict(CD=move.cd, HurtNum=hits, HurtRate=move.rate, AttackType=int(energy),
                  HurtRateAdd=[round(UNIT * move.rate * part) for part in LEVEL_DAMAGE],
                  CdRateAdd=[round(move.cd * part) for part in (0, 0, .08, .14, .2, .26)])
    return _row(_name(form, slot, move.noun), move.glyph, COLOURS[move.theme], text, **values | move.row)


def _own_passive(form, made):
    colour = COLOURS[look(form).theme]
    return _row(_name(form, PASSIVE_SLOT, made.noun), made.glyph, colour, made.text, SkillType=moves.PASSIVE_SKILL, PassiveType=1,
                NeedIcon=icon(made.glyph, colour), **made.row)


def _captain(form):
    """It stands in the hero's column Passive too, and so is at work from the first battle on."""
    _, _, way, rarity, theme, _ = HEROES[SKINS.get(form, form) - 5001]
    stat, noun = {"1": (CRITICAL, "Banner"), "2": (DODGE, "Lead"), "3": (COOL_DOWN, "Counsel")}[way]
    amount = 2 + 2 * int(rarity)
    # The sign of a revival that is still to come: the battle gives this buff no more once it is spent.
    sign = _lasting(buffs.SECOND_LIFE) if kits.kit(form).passive is kits.REVIVAL else {}
    return _row(_name(SKINS.get(form, form), CAPTAIN_SLOT, noun), "castle-flag", COLOURS[theme],
                STAT_TEXTS[stat] % amount + " for this hero at all times.", SkillType=moves.CAPTAIN_SKILL, PassiveAttri=stat,
                PassiveNum=amount, PassiveType=1, **sign)


def _form_skills(form):
    kit = kits.kit(form)
    # They share a colour and stand side by side in a battle, where a chain's button shows the step that comes next.
    refuse_twins("Pictures of the skills of %d" % form, [move.glyph for skill in kit.skills for move in (skill, *skill.steps)])
    box = [_add_for(form, slot, _active(form, slot, move)) for slot, move in enumerate(kit.skills)]
    steps = [_add_for(form, FIRST_STEP + i, _active(form, 1, step))
             for move in kit.skills for i, step in enumerate(move.steps)]
    box.append(_add_for(form, PASSIVE_SLOT, _own_passive(form, kit.passive)))
    return dict(box=box, steps=steps, captain=_add_for(form, CAPTAIN_SLOT, _captain(form)))


def _lent_skills():
    """What a helper lends to a team against a world boss, by its way to fight and in three strengths."""
    kinds = {"1": ("Shield-Bearer", "heavy-shield", HEALTH), "2": ("Spotter", "targeted", CRITICAL), "3": ("War Chant", "horn-call", ATTACK)}
    return {way: [passive("%s %s" % (name, "I" * tier), glyph, "FFD75A", stat, 4 * tier) for tier in (1, 2, 3)]
            for way, (name, glyph, stat) in kinds.items()}


@functools.cache
def catalogue():
    """Makes all skills, once and always in this order, whoever asks first. Answers the ids that other tables name."""
    zecters = (("Overcharge", ATTACK), ("Second Wind", HEALTH), ("Sharp Mind", COOL_DOWN), ("Ghost Step", DODGE), ("Battle Trance", CRITICAL))
    for i, number in enumerate(ZECTER_SKILLS):
        name, stat = zecters[i % 5]
        passive("%s %s" % (name, "I" * (1 + i // 5)), "gear-heart", "F6B7FF", stat, 5 + 3 * (i // 5), fixed=number)
    # With the numbers that EnemySetUp.cpp gives them, too: six heroes who cast all they have at once would end each
    # other within seconds.
    passive("Glory", "laurel-crown", "FFD75A", HEALTH, 400, fixed=RIVAL_SKILL)
    enemies = (("Ferocity", CRITICAL, 20, 0), ("Hard Shell", HEALTH, 25, 0), ("Slippery", DODGE, 8, 0), ("Old Grudge", HEALTH, 10, buffs.PATIENCE))
    return dict(
        enemies=[passive(name, "muscle-fat", "FF7A7A", stat, amount, buff, show=False) for name, stat, amount, buff in enemies],
        lent=_lent_skills(),
        cards=[passive(name + "'s Favour", "spades-card", "FFD75A", (ATTACK, HEALTH, CRITICAL, DODGE, COOL_DOWN)[i % 5], 8 + i % 4)
               for i, name in enumerate(gear.CARD_NAMES)],
        forms={form: _form_skills(form) for form in FORMS})


def enemy_passives():
    return catalogue()["enemies"]


def card_skill(index):
    return catalogue()["cards"][index]


def skill_columns(form):
    """Hero's columns that name skills, for a hero or a skin."""
    own = catalogue()["forms"][form]
    way = HEROES[SKINS.get(form, form) - 5001][2]
    return dict(CaptainSkill=own["captain"], Skill=own["box"][:2], SkillBox=own["box"], Passive=[own["captain"]],
                AddSkill=catalogue()["lent"][way])


def make():
    catalogue()
    table("Skill", [ROWS[number] for number in sorted(ROWS)])
