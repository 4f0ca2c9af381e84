"""Which hero fights with which moves, and the twists and passive skills that are dealt out among them."""
import collections
import functools

from . import buffs, moves as m
from .looks import SHAPESHIFTER, look
from .roster import HEROES, SKINS

_ROARS = [m.roar(buffs.RAGE, 7), m.roar(buffs.IRON_SKIN, 7), m.roar(buffs.MIRROR, 3), m.roar(buffs.GAMBLE, 7), m.battle_cry,
          m.roar(buffs.STONE_FORM, 3), m.roar(buffs.THIRST, 7), m.roar(buffs.SPELL_WARD, 5), m.roar(buffs.PIERCING, 8),
          m.roar(buffs.FOCUS, 10)]
# For each style the moves of the five slots. Heroes take a slot's moves in turn; a skin has the next one in slots 1 and 4.
STYLES = {
    "sword": [[m.sweep], [m.wave, m.chain], [m.dash], [m.flurry], [m.awaken, m.judgement, m.finisher]],
    "hammer": [[m.slam], [m.whirl, m.quake], _ROARS, [m.maelstrom], [m.finisher, m.judgement]],
    "bow": [[m.split_arrow], [m.barbed_arrow, m.bomb], [m.missiles], [m.volley], [m.doubles, m.meteors]],
    "gun": [[m.shell], [m.bomb, m.hex_bolt], [m.barrage], [m.sentries], [m.awaken, m.meteors]],
    "mage": [[m.orb], [m.mire, m.hex_bolt], [m.spire, m.missiles], [m.singularity], [m.meteors, m.standstill]],
    "priest": [[m.leech], [m.purify, m.mire], [m.spring], [m.scorch], [m.sanctuary, m.standstill]]}
SKIN_SLOTS = (1, 4)
SKIN_BONUS = 1.15
_KRELLAX = {1: m.blink, 2: m.teleport, 3: m.rush, 4: m.phantoms}
OWN_MOVES = {
    5001: {2: m.charge}, 5008: {0: m.dart, 4: m.dart_wheel}, 5019: _KRELLAX, 5041: _KRELLAX, 5023: {2: m.pounce},
    5040: {1: m.great_blade, 2: m.clone_ring}, SHAPESHIFTER: {0: m.change_form("ZirelModelSwitch", 0)},
    5029: {4: m.change_form("NormalSwitch", 4)}, 5042: {4: m.change_form("NormalSwitch", 4)}}


# ---- Twists: conditions on the first sweeping moves of a hero --------------------------------------------------------
def _twist(move, text, **columns):
    move.text += " " + text
    move.row |= columns


def _build_fury(move):
    _twist(move, "Adds a stack of %s, up to 5." % buffs.told(buffs.FURY), ConditionID=16, ConditionNum=5, BuffID=buffs.FURY,
           BuffTarget=m.SELF, BuffRound=15, BuffRatio=100)


def _afflicts(theme, chance):
    buff, seconds = m.AFFLICTIONS[theme]
    return dict(BuffID=buff, BuffTarget=m.OTHER_SIDE, BuffRound=seconds, BuffRatio=chance), "%s for %d s" % (buffs.told(buff), seconds)


def _twists(theme):
    """Whether it lives on Fury, its text and its columns."""
    columns, affliction = _afflicts(theme, 100)
    return [
        (False, "Deals 60% more to enemies under a harmful effect.", dict(ConditionID=9, ConditionNum=60)),
        (True, "Deals 10% more for each stack of Fury.", dict(ConditionID=20, ConditionNum=buffs.FURY)),
        (False, "Inflicts %s if all enemies it hits are at half health or less." % affliction, dict(columns, ConditionID=3, ConditionArgu=50)),
        (True, "Spends all Fury for 25% more damage a stack.", dict(ConditionID=28, ConditionArgu=25, ConditionNum=buffs.FURY)),
        (False, "Inflicts %s for 4 s." % buffs.told(buffs.BLEEDING),
         dict(ConditionID=22, ConditionNum=3, BuffID=buffs.BLEEDING, BuffTarget=m.OTHER_SIDE, BuffRound=4, BuffRatio=100)),
        (True, "While you have Fury it inflicts %s." % affliction, dict(columns, ConditionID=6, ConditionNum=buffs.FURY)),
        (True, "Turns Fury into %s for 10 s." % buffs.told(buffs.GUARD), dict(ConditionID=29, ConditionNum=buffs.FURY, BuffID=buffs.GUARD, BuffRound=10))]


def _add_twist(kit, turn):
    free = [move for move in kit if move.sweeps and not move.row and not move.steps]
    fury, text, columns = _twists(kit[0].theme)[turn % 7]
    if fury and len(free) > 1:
        _build_fury(free[0])
        _twist(free[1], text, **columns)
    elif free and not fury:
        _twist(free[0], text, **columns)
    for move in kit:
        if move.steps:
            condition, when = ((2, "you are hurt"), (4, "you have less health than your target"))[turn // 2 % 2]
            _twist(move.steps[-1], "It always stuns when %s." % when, SkillType=m.CONDITION_SKILL, ConditionID=condition,
                   ConditionArgu=1, ConditionAttri=7, ConditionNum=70)


# ---- Passive skills --------------------------------------------------------------------------------------------------
Passive = collections.namedtuple("Passive", "noun glyph text row")


def _passive(noun, glyph, when, condition, buff, seconds, chance=100, target=m.SELF, **columns):
    verb = "inflict" if target == m.OTHER_SIDE else "gain"
    text = "%s: %s %s%s." % (when, verb if chance == 100 else "%d%% chance to %s" % (chance, verb), buffs.told(buff),
                            " for %d s" % seconds if seconds else "")
    return Passive(noun, glyph, text, dict(ConditionID=condition, BuffID=buff, BuffRound=seconds or 1, BuffRatio=chance,
                                           BuffTarget=target, **columns))


REVIVAL = Passive("Rebirth", "ankh", "Rises once in a battle with full health after falling.", dict(ConditionID=13))
FURIOUS = Passive("Temper", "flaming-claw", "A critical hit adds a stack to your Fury.",
                  dict(ConditionID=17, ConditionNum=buffs.FURY, BuffRatio=100))


def passives(theme, turn):
    affliction, seconds = m.AFFLICTIONS[theme]
    return [
        _passive("Resolve", "heart-tower", "Once, below 35% health", 2, buffs.LAST_STAND, 6, ConditionNum=35, MultiTrg=1),
        _passive("Hunger", "bone-bite", "Hitting an enemy below 40% health", 3, buffs.RAGE, 4, 50, ConditionNum=40),
        _passive("Hide", "bolt-shield", "When hit", 7, buffs.IRON_SKIN, 4, 20),
        _passive("Patience", "hourglass", "From the start of a battle", 8, buffs.PATIENCE, 0),
        _passive("Malice", "death-skull", "Hitting an enemy under a harmful effect", 9, buffs.CURSED, 5, 50, m.OTHER_SIDE),
        _passive("Edge", "dripping-sword", "On a critical hit", 10, buffs.BURN, 4, 100, m.OTHER_SIDE),
        _passive("Step", "shoe-prints", "After a dodge", 11, buffs.SWIFT, 5),
        _passive("Touch", "hand-emblem", "On each hit", 12, affliction, seconds, 12, m.OTHER_SIDE),
        REVIVAL,
        _passive("Scars", "crossed-bones", "For each tenth of your health lost", 14, buffs.SCARS, 0, ConditionNum=10),
        FURIOUS,
        _passive("Veil", "hood", "After a dodge, up to 4 stacks", 19, buffs.BLUR, 10, ConditionNum=4),
        _passive("Purity", "droplets", "When a harmful effect strikes you", 21, buffs.CLEANSE, 2, 50),
        _passive("Fang", "tooth", "On a critical hit, up to 3 stacks", 22, buffs.POISON, 5, 100, m.OTHER_SIDE, ConditionNum=3),
        _passive("Rhythm", "energise", "On each hit, up to 5 stacks", 23, buffs.SPARK, 5, 50, ConditionNum=5),
        _passive("Poise", "anchor", "When hit critically", 24, buffs.STEADY, 8),
        _passive("Aim", "on-target", "When your attack is dodged", 25, buffs.MARKED, 6),
        _passive("Bulwark", "round-shield", "When hit, up to 4 stacks", 26, buffs.GUARD, 6, 40, ConditionNum=4),
        _passive("Echo", "cycle", "On using a skill", 27, buffs.FRESH_STARTS[turn % 4], 3, 12),
        _passive("Insight", "targeted", "On using a skill, up to 4 stacks", 30, buffs.KEEN_EYE, 12, ConditionNum=4)]


def _turn(hero):
    """How many heroes before this one fight in its style."""
    return sum(look(other).style == look(hero).style for other in range(5001, hero))


Kit = collections.namedtuple("Kit", "combo skills passive")


@functools.cache
def kit(form):
    hero = SKINS.get(form, form)
    own, turn = look(form), _turn(hero)
    skills = []
    for slot, choices in enumerate(STYLES[own.style]):
        changed = form != hero and slot in SKIN_SLOTS
        make = OWN_MOVES.get(hero, {}).get(slot, choices[(turn + changed) % len(choices)])
        # A transformed hero has one timeline for each slot: none for a chain's steps, none for other forms.
        if make is m.awaken and (hero == SHAPESHIFTER or any(move.steps for move in skills)):
            make = m.judgement
        move = make(own.theme)
        if changed:
            move.rate = round(move.rate * SKIN_BONUS)
        skills.append(move)
    round_, place = divmod(hero - 5001, 20)
    dealt = passives(own.theme, round_ + 3 * (form != hero))
    passive = dealt[(place + 7 * round_) % len(dealt)]
    if passive is FURIOUS:
        _build_fury(skills[0])
    if own.style in ("sword", "hammer"):
        _add_twist(skills, turn)
    return Kit(m.combo(own.style, own.theme), skills, passive)


def uses_energy(form):
    return HEROES[SKINS.get(form, form) - 5001][2] == "3" or look(form).style in ("mage", "priest")
