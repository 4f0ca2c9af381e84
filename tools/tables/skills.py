"""Skill and Buffer, and the columns of Hero that name skills, portraits and models."""
import functools

from . import gear
from .common import COLOURS, icon, table
from .roster import HEROES, SKINS, model

# What a theme's six skills and captain skill are called.
SKILL_WORDS = {
    "light": ("Dawn Strike", "Halo Burst", "Radiant Lance", "Sunwell", "Last Light", "Warm Glow", "Banner of Dawn"),
    "storm": ("Static Jab", "Thunder Arc", "Storm Cage", "Chain Bolt", "Skyfall", "Live Wire", "Rolling Thunder"),
    "steel": ("Iron Cut", "Shield Rush", "Anvil Drop", "Blade Wheel", "Bulwark", "Tempered", "Iron Discipline"),
    "wind": ("Gale Step", "Feather Darts", "Whirl Kick", "Tailwind", "Eye of the Storm", "Light Feet", "Fair Wind"),
    "flame": ("Ember Punch", "Fire Fan", "Magma Burst", "Cinder Rain", "Inferno", "Hot Blood", "Kindled Hearts"),
    "frost": ("Ice Needle", "Frost Wave", "Glacier Wall", "Cold Snap", "White Silence", "Thick Ice", "Clear Minds"),
    "star": ("Comet Kick", "Star Beam", "Orbit Break", "Nova Ring", "Constellation", "Stardust", "Guiding Star"),
    "void": ("Dark Claw", "Shadow Pull", "Null Sphere", "Night Feast", "Event Horizon", "Hunger", "Dread Presence"),
    "earth": ("Stone Fist", "Quake", "Boulder Toss", "Root Grip", "Landslide", "Thick Hide", "Firm Ground")}
SKILL_GLYPHS = ("sword", "blast", "laser-blast", "explosion", "burning-meteor", "muscle-up", "double-team")
ZECTER_SKILLS = range(178, 191)


class Skills:
    """Gives skill ids in the order of use; the zecters' skills have fixed ones."""
    def __init__(self):
        self.rows = {}
        self.next = 1

    def add(self, name, glyph, colour, describe, fixed=None, kind=1, **values):
        number = fixed
        if number is None:
            while self.next in ZECTER_SKILLS:
                self.next += 1
            number, self.next = self.next, self.next + 1
        row = dict(ID=number, Name=name, NamePic="", Describe=describe, Icon=icon(glyph, colour), SkillType=kind, CD=0,
                   TriggerRatio=100, HurtNum=0, HurtRate=0, HurtRateAdd=[0] * 6, CdRateAdd=[0] * 6, HurtHpRate=0,
                   SuckBlood=0, ConsumeHp=0, Crit=0, Clear=0, AddHp=0, ConditionID=0, ConditionArgu=0, ConditionAttri=0,
                   ConditionNum=0, MultiTrg=0, BuffID=0, BuffTarget=0, BuffRound=0, BuffRatio=0, PassiveAttri=0,
                   PassiveNum=0, PassiveType=0, AttackType=0, NeedIcon="0", MaxLevel=6)
        row.update(values)
        self.rows[number] = row
        return number


SKILLS = Skills()


def active(theme, slot, magic, boost=0):
    rate = (110, 150, 190, 230, 320)[slot] + boost
    cooldown = (6, 9, 12, 16, 25)[slot]
    buff = THEME_BUFFS[theme] if slot in (1, 3) else 0
    return SKILLS.add(SKILL_WORDS[theme][slot], SKILL_GLYPHS[slot], COLOURS[theme],
                      "Deals %d%% damage to enemies in reach." % rate, CD=cooldown, HurtNum=1 + slot % 3, HurtRate=rate,
                      HurtRateAdd=[40 * (slot + 1) * level for level in range(6)], CdRateAdd=[0, 0, 1, 1, 2,
                                                                                              2], AttackType=int(magic),
                      BuffID=buff, BuffTarget=4 if buff else 0, BuffRound=3 if buff else 0, BuffRatio=30 if buff else 0)


def passive(name, glyph, colour, stat, amount, buff=0, fixed=None, show=True):
    what = {1: "critical chance", 3: "attack", 4: "health", 6: "cool-down", 7: "dodge", 8: "damage taken"}[stat]
    sign = "-" if stat == 8 else "+"
    return SKILLS.add(name, glyph, colour, "%s %s%d%%." % (what.capitalize(), sign, amount), fixed=fixed, kind=6,
                      ConditionID=8 if buff else 0, BuffID=buff, BuffTarget=1 if buff else 0, BuffRound=1,
                      BuffRatio=100 if buff else 0, PassiveAttri=stat, PassiveNum=amount, PassiveType=1,
                      NeedIcon=icon(glyph, colour) if show else "0", HurtRateAdd=[0] * 6)


# Harmful buff of each theme's second and fourth skill, see buffs().
THEME_BUFFS = {
    "light": 3, "storm": 2, "steel": 1, "wind": 21, "flame": 22, "frost": 6, "star": 23, "void": 7, "earth": 1}


def zecter_skills():
    for i, number in enumerate(ZECTER_SKILLS):
        passive(("Overcharge", "Second Wind", "Sharp Mind", "Ghost Step", "Battle Trance")[i % 5]
                + " %s" % "I II III".split()[i // 5], "gear-heart", "F6B7FF", (3, 4, 6, 7, 1)[i % 5], 5 + 3 * (i // 5),
                fixed=number)


def hero_skills():
    """For each hero and skin: its six skills and its captain skill."""
    boxes = {}
    for hero in range(5001, 5061):
        _, _, way, rarity, theme, _ = HEROES[hero - 5001]
        colour = COLOURS[theme]
        box = [active(theme, slot, way == "3") for slot in range(5)]
        box.append(passive(SKILL_WORDS[theme][5], SKILL_GLYPHS[5], colour, (0, 4, 1, 3)[int(way)], 6 + 2 * int(rarity)))
        captain = SKILLS.add(SKILL_WORDS[theme][6], SKILL_GLYPHS[6], colour,
                             "The whole team gains %d%% attack." % (3 + int(rarity)), kind=3, BuffID=24, BuffTarget=2,
                             BuffRound=10, BuffRatio=100)
        boxes[hero] = (box, captain)
    for skin, owner in SKINS.items():
        _, _, way, _, theme, _ = HEROES[owner - 5001]
        box, captain = boxes[owner]
        # A skin has its own second and fifth skill.
        box = [active(theme, slot, way == "3", 30) if slot in (1, 4) else box[slot] for slot in range(5)] + [box[5]]
        boxes[skin] = (box, captain)
    return boxes


def enemy_skills():
    kinds = ((3, 20, "Rage"), (4, 25, "Hard Shell"), (7, 8, "Slippery"), (8, 10, "Stone Skin"))
    return [passive(name, "muscle-fat", "FF7A7A", stat, amount, show=False) for stat, amount, name in kinds]


def card_skills():
    return [
        passive(name + "'s Favour", "spades-card", "FFD75A", (3, 4, 1, 7, 8)[i % 5], 8 + i % 4)
        for i, name in enumerate(gear.CARD_NAMES)]


def filler_skills():
    """Skills for bosses and helpers, up to 700 in all."""
    words = [
        "Crush", "Roar", "Tail Sweep", "Dark Breath", "Charge", "Poison Spit", "Stone Rain", "Howl", "Grapple",
        "Last Stand"]
    themes = list(COLOURS)
    i = 0
    while len(SKILLS.rows) < 700:
        rate = 120 + 10 * (i % 20)
        SKILLS.add("%s %s" % (themes[i % 9].capitalize(), words[i % 10]), "monster-skull", COLOURS[themes[i % 9]],
                   "Deals %d%% damage." % rate, CD=8 + i % 10, HurtNum=1, HurtRate=rate,
                   HurtRateAdd=[30 * n for n in range(6)], CdRateAdd=[0, 0, 1, 1, 2, 2])
        i += 1


@functools.cache
def catalogue():
    """Makes all skills, once and always in this order, whoever asks first. Answers the ids that other tables name."""
    zecter_skills()
    ids = dict(heroes=hero_skills(), enemies=enemy_skills(), cards=card_skills())
    filler_skills()
    return ids


def enemy_passives():
    return catalogue()["enemies"]


def card_skill(index):
    return catalogue()["cards"][index]


def skill_columns(form):
    """Hero's columns that name skills, for a hero or a skin."""
    box, captain = catalogue()["heroes"][form]
    return dict(CaptainSkill=captain, Skill=box[:2], SkillBox=box, Passive=[0], AddSkill=[box[0], box[2], box[5]])


def portrait(form):
    """Hero's column RoleIcon."""
    hero = SKINS.get(form, form)
    _, _, _, _, theme, glyph = HEROES[hero - 5001]
    colour = COLOURS[theme]
    return icon(glyph, colour if form == hero else "%06X" % (int(colour, 16) ^ 0x202850)) + "_1"


def form_model(form):
    """Hero's column RoleModel."""
    return model(SKINS[form]) + "_%d" % form if form in SKINS else model(form)


def buffs():
    named = {
        1: ("Dizzy", "player-pain", dict(Status=1,
                                         isBad=1)), 2: ("Paralysed", "lightning-trio", dict(Status=2, isBad=1)),
        3: ("Silenced", "interdiction", dict(Status=3, isBad=1)), 6: ("Frozen", "ice-cube", dict(Status=6, isBad=1)),
        7: ("Afraid", "player-despair", dict(Status=7,
                                             isBad=1)), 8: ("Mirror", "mirror", dict(Status=8, TriggerRate=30)),
        13: ("Cleansed", "droplet-splash", dict(Status=13)), 14: ("Gambler", "dice-six", dict(Status=14, HurtRate=50)),
        15: ("Dispelled", "recycle", dict(Status=15)), 16: ("Time Stop", "stopwatch", dict(Status=16, isBad=1)),
        21: ("Slowed", "snail", dict(isBad=1, SpeedAdd=-30)), 22: ("Burning", "fire", dict(isBad=1, PerHurt=40)),
        23: ("Exposed", "cracked-shield", dict(isBad=1, ReduceHurtRate=-15)),
        24: ("Inspired", "horn-call", dict(HurtRate=15)), 25: ("Regenerating", "regeneration", dict(PerResumeHp=60)),
        26: ("Swift", "feather-wing", dict(SpeedAdd=25)), 100: ("Second Life", "ankh", dict(ReduceHurtRate=20))}
    kinds = [("Strength", "muscle-up", "HurtRate", 10), ("Iron Skin", "shield", "PhysicsDefenseAdd", 20),
             ("Spell Guard", "eye-shield", "MagicDefenseAdd", 20), ("Steady Hand", "on-target", "HitAdd", 6),
             ("Quick Step", "player-dodge", "DodgeAdd", 5), ("Keen Eye", "targeted", "CritRate", 5),
             ("Thirst", "bleeding-hearts", "SuckBlood", 3), ("Focus", "hourglass", "Cooldown", 5)]
    rows = []
    for number in range(1, 201):
        if number in named:
            name, glyph, values = named[number]
        else:
            name, glyph, column, amount = kinds[number % 8]
            step = 1 + number // 8 % 5
            name, values = "%s %s" % (name, "I II III IV V".split()[step - 1]), {column: amount * step}
        bad = values.get("isBad", 0)
        row = dict(ID=number, Name=name, Describe=name + ".", Icon=icon(glyph, "FF7A7A" if bad else "9CF08A"), Status=0,
                   Type=1, isBad=0, TriggerRate=0, AttackAdd=0, HurtRate=0, ReduceHurtRate=0, MagicDefenseAdd=0,
                   PhysicsDefenseAdd=0, Cooldown=0, SpeedAdd=0, HitAdd=0, DodgeAdd=0, CritRate=0, ConsumeHpRate=0,
                   PerHurt=0, PerResumeHp=0, isRemove=0, ImmuneRound=0, Invalidphysics=0, Invalidmagic=0, SuckBlood=0,
                   Influence=[1] * 21, BuffPoint=-1)
        row.update(values)
        rows.append(row)
    table(
        "Buffer", rows, short=True,
        keep="Status Type isBad TriggerRate AttackAdd HurtRate ReduceHurtRate SpeedAdd HitAdd "
        "DodgeAdd CritRate ConsumeHpRate PerHurt PerResumeHp isRemove ImmuneRound Invalidphysics Invalidmagic".split())


def make():
    catalogue()
    table(
        "Skill", [SKILLS.rows[k] for k in sorted(SKILLS.rows)], short=True,
        keep="""SkillType CD TriggerRatio HurtNum HurtRate HurtRateAdd HurtHpRate SuckBlood
        ConsumeHp Crit Clear AddHp ConditionID ConditionArgu ConditionAttri ConditionNum BuffID BuffTarget BuffRound BuffRatio PassiveAttri PassiveNum"""
        .split())
    buffs()
