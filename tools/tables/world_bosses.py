"""The scripts and the summons of the world bosses: "BossSetting/AI/<level>_ai" and "BossSetting/Level/<level>_levels".

A boss goes back to the arena's centre at full health and at two marks below. Each time it calls up more of its
summons. The templates are in content/sets/battle/summons.xml, the points and roads in the part boss-summons.
"""
from . import buffs, skills
from .common import UNIT, content_file
from .markup import el
from .moves import HEALING
from .roster import skins_of

FIRST_LEVEL = 1201
BOSSES = [5031, 5032, 5033, 5034, 5035, 5030, 5042]  # by weekday
CHANGES_MODEL = 5042
# Easy, hard, deadly: the boss's level, the damage of a summon's hit, the health of an offering.
GRADES = ((20, 60 * UNIT, 500 * UNIT), (48, 200 * UNIT, 1600 * UNIT), (78, 480 * UNIT, 3900 * UNIT))
RINGS, SPOKES, FIELD, RIM, CENTRE = range(5)  # SummonManager.AllPoints
SELF, OWN_SIDE, HEROES = 1, 2, 4
POOLED = ["SummonWarning", "Tornado", "Firewheel", "Cinder", "Meteor", "SummonBurst", "Maelstrom", "Sweeper", "Seeker", "SeekerBolt",
          "Offering", "Totem", "BossAura"]


def level(stage):
    """The level of the boss of a world boss stage. Its quality is 6, so that it has all its skills."""
    return GRADES[(stage - FIRST_LEVEL) // len(BOSSES)][0]


def _entry(prefab, every, count, points, power=1., road=None, warned=False, **values):
    """Answers what makes the entry for a grade and a role. `road`: speed and length, in roads."""
    def make(grade, free):
        _, damage, health = grade
        wave = el("waves", count=count, Point=points, ptType="Road" if road else "Point", Speed=road and road[0], Life=road and road[1])
        warning = dict(isHaveWarning=True, WnPrefab="SummonWarning", warinlife=1.2) if warned else {}
        return el("smTs", wave, prefab=prefab, IsFreedom=free, damage=round(damage * power), NonlivingHp=health if prefab == "Offering" else None,
                  delay=every, firstdel=3 if free else 1, isendless=True, **warning, **values)
    return make


TORNADOES = _entry("Tornado", 9, 3, SPOKES, road=(.22, 1))
FIREWHEELS = _entry("Firewheel", 14, 1, RINGS, .6, road=(.1, 1.2), AddBuff=buffs.BURN, BuffLife=3)
METEORS = _entry("Meteor", 5, 4, FIELD, 1.6, warned=True)
HAIL = _entry("Meteor", 6, 5, FIELD, warned=True, AddBuff=buffs.SLOW, BuffLife=3)
MAELSTROM = _entry("Maelstrom", 12, 1, FIELD, .5, warned=True, RoteSpeed=240)
SWEEPER = _entry("Sweeper", 18, 1, CENTRE, .6, warned=True, RoteSpeed=40)
SEEKERS = _entry("Seeker", 11, 2, RINGS, road=(.08, 1), AddBuff=buffs.WEAKENED, BuffLife=4)
OFFERINGS = _entry("Offering", 16, 2, RIM, AddBuff=buffs.FURY, BuffLife=30, BuffTarget=SELF)
TOTEMS = _entry("Totem", 15, 2, FIELD, AddBuff=buffs.INSPIRED, BuffLife=2, BuffTarget=OWN_SIDE)
# For each boss its three groups. The first of a group comes while that group is the newest; the others stay.
SUMMONS = {
    5031: ([METEORS], [SEEKERS, OFFERINGS], [MAELSTROM, METEORS]), 5032: ([TORNADOES], [MAELSTROM, TOTEMS], [SWEEPER, TORNADOES]),
    5033: ([FIREWHEELS], [METEORS, FIREWHEELS], [SWEEPER, METEORS]), 5034: ([METEORS], [TORNADOES, TOTEMS], [OFFERINGS, METEORS]),
    5035: ([HAIL], [MAELSTROM, SEEKERS], [TORNADOES, HAIL]), 5030: ([SEEKERS], [SWEEPER, OFFERINGS], [MAELSTROM, SEEKERS]),
    5042: ([METEORS], [FIREWHEELS, OFFERINGS], [SWEEPER, SEEKERS])}


def _heals(skill):
    row = skills.ROWS[skill]
    return row["AttackType"] == HEALING or row["SuckBlood"] or row["BuffID"] in (buffs.CLEANSE, buffs.REGENERATION, buffs.THIRST)


def _step(health, form, slots, wait, **values):
    box = skills.skill_columns(form)["SkillBox"]
    # Behind its defences a boss that heals would never fall.
    slots = [slot for slot in slots if not _heals(box[slot])] or [3]
    return el("Aidatas", argNum=health, skills=[box[slot] for slot in slots], skillcd=[wait + 2 * slot for slot in slots], **values)


def _script(boss):
    """The marks of health at which it stands at the centre, and its steps."""
    stands = dict(isReturnCenter=True, SlientTime=1)
    rages = dict(stands, BuffID=buffs.INSPIRED, BuffTarget=SELF, BuffLife=15)
    opening = _step(100, boss, (1, 0), 6, **stands)
    if boss != CHANGES_MODEL:
        return (100, 70, 40), [opening, _step(70, boss, (2, 1, 0), 6, **stands, BuffID=buffs.SLOW, BuffTarget=HEROES, BuffLife=4),
                               _step(40, boss, (4, 3, 2, 0), 5, **rages)]
    # The change takes all its buffs and skills; the next step brings those of the new model. That step keeps its distance:
    # a hit that reaches both would skip the change.
    other = skins_of(boss)[0]
    return (100, 50, 20), [opening, _step(50, boss, (0,), 6, isChangeModel=True, **stands), _step(38, other, (2, 1, 0), 6),
                           _step(20, other, (3, 2, 1, 0), 5, **rages)]


def make():
    for i, (grade, boss) in enumerate((grade, boss) for grade in GRADES for boss in BOSSES):
        stage = FIRST_LEVEL + i
        marks, steps = _script(boss)
        script = el("bossAI", el("AI", *steps, TrgType="HpTrg"), MapID=stage)
        content_file("templates/BossSetting/AI/%d_ai.xml" % stage, el("template", el("BossAISeriable", script), name="%d_ai" % stage))
        groups = [el("num", *[entry(grade, n > 0) for n, entry in enumerate(group)], num=mark) for mark, group in zip(marks, SUMMONS[boss])]
        summons = el("leveldata", el("summon", *groups, type=1), MapID=stage)
        content_file("templates/BossSetting/Level/%d_levels.xml" % stage, el("template", el("LevelSeriable", summons), name="%d_levels" % stage))
