#!/usr/bin/env python3
"""Writes the game's tables, content/tables/*.xml, from the names and formulas below.

Run it without arguments after a change here; the build packs what it wrote. A table may also be edited by hand: then
take its function out of here.
"""
import math
import os

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "content", "tables")
ESCAPES = {"&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;"}


def text(value):
    if isinstance(value, bool):
        return "true" if value else "false"
    if isinstance(value, float):
        return "%.7g" % value
    if isinstance(value, (list, tuple)):
        return ",".join(text(v) for v in value)
    return "".join(ESCAPES.get(c, c) for c in str(value))


def table(name, rows, tag=None, keep=(), short=False):
    """One row a line. Columns that are empty or 0 are left out unless they are in `keep` (or all are kept)."""
    tag = tag or name
    with open(os.path.join(OUT, name + ".xml"), "w", encoding="utf-8", newline="\n") as out:
        out.write("<Rows>\n")
        for row in rows:
            columns = ((k, v) for k, v in row.items() if not short or v not in (0, "", None) or k in keep)
            out.write("<%s %s/>\n" % (tag, " ".join('%s="%s"' % (k, text(v)) for k, v in columns)))
        out.write("</Rows>\n")


# ---- Heroes ---------------------------------------------------------------------------------------------------------
# Base heroes 5001 and up: name, kind (Species: 1 Lumaron, 2 cosmic people, 3 monsters), way to fight (AttackType:
# 1 power, 2 agile, 3 energy), rarity 1..4, theme, glyph.
HEROES = [
    line.split("|") for line in """
Lumaron Pellan|1|1|1|light|player
Lumaron Hesker|1|3|1|storm|player-thunder-struck
Lumaron Tavrok|1|1|1|steel|knight-helmet
Lumaron Quillar|1|2|1|wind|archer
Lumaron Pherrow|1|2|2|flame|player-pyromaniac
Lumaron Isembar|1|1|4|light|player-king
Lumaron Mirabor|1|3|2|frost|frost-emblem
Lumaron Kestor|1|2|3|light|player-lift
Lumaron Astoven|1|3|3|star|sun-symbol
Lumaron Yorren|1|1|3|flame|fire-symbol
Alien Vorlune|2|3|2|void|alien-fire
Alien Sklor|2|2|2|steel|crab-claw
Alien Pyrrox|2|3|2|flame|burning-eye
Dark Umbrak|2|1|4|void|hood
Vitreon|2|2|2|frost|crystals
Emberlyn|2|3|2|flame|player-teleport
Tanklor|3|1|2|earth|dinosaur
Morgrath|3|3|4|storm|lightning-trio
Krellax|3|1|4|void|dragon
Castrel|3|1|2|earth|beetle
Taurgon|3|1|3|earth|taurus
Brask|3|2|2|frost|shark
Morvok|3|3|2|void|octopus
Drogath|3|1|2|flame|dragon-breath
Lumaron Zirel|1|2|4|star|sunbeams
Ouraxis|3|3|4|void|hydra
Sabreth|2|2|3|void|cloak-and-dagger
Halvero|2|3|3|star|crown
Nizel|2|3|4|frost|crystal-wand
Yuseth|2|2|3|void|arcane-mask
Noxas|3|1|3|void|monster-skull
Losefa|3|3|3|frost|sea-serpent
Emvalon|3|3|3|flame|two-dragons
King Rokdor|3|1|3|earth|mountains
Aquelisa|2|3|3|frost|splash
Quorlen|1|1|4|star|angel-wings
Quenmar|2|2|3|storm|lightning-sword
Skeleton Taurgon|3|1|3|void|desert-skull
Hoxa|3|2|3|wind|bird-claw
Dravik|2|1|4|storm|reactor
Armoured Krellax|3|1|4|steel|robot-arm
Noxas the King|3|1|4|void|horns
Ruvanna|1|3|2|wind|feathered-wing
Ossric|2|1|2|steel|halberd
Thalune|1|3|3|frost|ice-cube
Bramwyx|3|1|1|earth|sprout-emblem
Ceruvane|2|2|2|wind|raven
Ilvestra|1|3|2|star|crystal-ball
Gorrenth|3|1|2|flame|lava
Fennimar|1|2|1|wind|wolf-head
Zauberon|2|3|3|void|burning-book
Hexandra|2|3|2|void|spider-face
Palladorn|1|1|3|steel|heavy-shield
Skarrow|3|2|2|storm|wyvern
Umbrelle|2|2|1|void|batwings
Virelio|1|2|2|star|supersonic-arrow
Wendrake|3|3|3|frost|snowflake
Quarzon|3|1|2|earth|crystal-cluster
Jorvald|1|1|2|steel|large-hammer
Maelinde|1|3|4|light|flowers
""".strip().split("\n")]
COLOURS = {
    "light": "FFD75A", "storm": "8FB8FF", "steel": "C3CEDC", "wind": "8FE3B0", "flame": "FF8A4A", "frost": "7FE0F2",
    "star": "F6B7FF", "void": "B58CFF", "earth": "D9A566"}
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
# Skins from 5101 in order: the base hero and the look's name.
SKIN_LOOKS = {
    5132: "Guard of Light", 5133: "True Form", 5134: "Crystal Throne", 5135: "Storm Rider", 5136: "First Fusion",
    5137: "Second Fusion", 5138: "Last Fusion"}
SKIN_OWNERS = ([
    5001, 5002, 5003, 5004, 5004, 5005, 5005, 5007, 5007, 5008, 5009, 5010, 5011, 5012, 5013, 5014, 5015, 5016, 5017,
    5018, 5019, 5020, 5021, 5022, 5023, 5024, 5025, 5025, 5025, 5025, 5025, 5008, 5028, 5029, 5037, 5040, 5040, 5040]
               + list(range(5041, 5061)) + [5006, 5026])
LOOK_NAMES = [
    "Festival", "Night Watch", "Snowfield", "Desert Sun", "Deep Sea", "Old Hero", "Neon", "Royal", "Wanderer",
    "Clockwork"]
UNIVERSAL = {5025: 2043, 5036: 2044, 5038: 2045, 5039: 2046, 5040: 2047, 5041: 2048, 5042: 2049}
FRAGMENTS = {
    5026: 2025, 5027: 2033, 5028: 2034, 5029: 2035, 5030: 2036, 5031: 2037, 5032: 2038, 5033: 2039, 5034: 2040,
    5035: 2041, 5037: 2042, **UNIVERSAL}
SKINS = {5101 + i: owner for i, owner in enumerate(SKIN_OWNERS)}
ZECTER_SKILLS = range(178, 191)
QUALITIES = ["", "rare", "excellent", "epic", "legendary"]


def fragment(hero):
    if hero <= 5024:
        return hero - 3000
    return FRAGMENTS.get(hero, hero - 5043 + 2050)


def model(hero):
    """Model names are those that the story's speakers have."""
    special = {5025: "zirel1", 5038: "taurgon2", 5041: "krellax2", 5042: "noxas2", 5034: "rokdor"}
    return special.get(hero, HEROES[hero - 5001][0].split()[-1].lower())


def any_colour(number):
    return list(COLOURS.values())[number % len(COLOURS)]


def icon(glyph, colour="FFFFFF"):
    return "icon:ra-%s#%s" % (glyph, colour)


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


def part(value, share):
    return round(value * share, 2)


def base_stats(hero):
    _, kind, way, rarity, _, _ = HEROES[hero - 5001]
    kind, way, rarity = int(kind), int(way), int(rarity)
    k = (1 + 0.08 * (rarity - 1)) * (1 + 0.01 * ((hero * 7) % 9 - 4))
    hp = round(k * (0, 620, 520, 480)[way], 1)
    attack = round(k * (0, 46, 52, 56)[way], 1)
    physics = round(k * (0, 26, 18, 14)[way], 1)
    magic = round(k * (0, 16, 18, 26)[way], 1)
    return dict(HP=hp, Attack=attack, PhysicsDefense=physics, MagicDefense=magic,
                AntiMd=2.0 * rarity if way == 3 else 0.0, AntiCri=3.0 * rarity, AntiIgoD=1.0 * rarity,
                AntiCriDmg=2.0 * rarity, HitRate=4.0 * rarity, AntiPd=2.0 * rarity if way == 1 else 0.0,
                Speed=(0.0, 5.0, 6.0, 5.5)[way], Dodge=(0.0, 4.0, 12.0, 6.0)[way], IgnoreDefense=2.0 * rarity,
                CritChance=(0.0, 8.0, 15.0, 10.0)[way], CritDamage=150.0 + 5 * rarity, AbnormalCondition=0.0,
                HPInc=part(hp,
                           0.11), AttackInc=part(attack,
                                                 0.1), PhysicsDefenseInc=part(physics,
                                                                              0.08), MagicDefenseInc=part(magic, 0.08),
                HPWeighing=1.12, AttactWeighing=1.1, HPWeighingsuper=1.16, AttactWeighingsuper=1.14, ColdDown=0.0)


def heroes():
    order = {h: [s for s, owner in SKINS.items() if owner == h] for h in range(5001, 5061)}
    rows, boxes = [], {}
    for hero in range(5001, 5061):
        name, kind, way, rarity, theme, glyph = HEROES[hero - 5001]
        colour = COLOURS[theme]
        box = [active(theme, slot, way == "3") for slot in range(5)]
        box.append(passive(SKILL_WORDS[theme][5], SKILL_GLYPHS[5], colour, (0, 4, 1, 3)[int(way)], 6 + 2 * int(rarity)))
        captain = SKILLS.add(SKILL_WORDS[theme][6], SKILL_GLYPHS[6], colour,
                             "The whole team gains %d%% attack." % (3 + int(rarity)), kind=3, BuffID=24, BuffTarget=2,
                             BuffRound=10, BuffRatio=100)
        boxes[hero] = (box, captain)
        rows.append(hero_row(hero, hero, name, name, order[hero], box, captain, glyph, colour, 0))
    for skin, owner in SKINS.items():
        name, _, way, rarity, theme, glyph = HEROES[owner - 5001]
        colour = COLOURS[theme]
        box, captain = boxes[owner]
        # A skin has its own second and fifth skill.
        box = [active(theme, slot, way == "3", 30) if slot in (1, 4) else box[slot] for slot in range(5)] + [box[5]]
        look = SKIN_LOOKS.get(skin, LOOK_NAMES[skin % len(LOOK_NAMES)])
        rows.append(hero_row(skin, owner, name, look, order[owner], box, captain, glyph, colour, 1 + skin % 4))
    table("Hero", rows)


def hero_row(form, hero, name, look, skins, box, captain, glyph, colour, skin_rarity):
    _, kind, way, rarity, theme, _ = HEROES[hero - 5001]
    shade = colour if form == hero else "%06X" % (int(colour, 16) ^ 0x202850)
    fused = {5136: 2071, 5137: 2072, 5138: 2073}
    row = dict(RoleID=form, DebrisID=fused.get(form, fragment(hero)), skins=[hero] + skins, RoleName=name,
               RoleIcon=icon(glyph, shade) + "_1", BackIcon=look,
               RoleModel=model(hero) + ("" if form == hero else "_" + str(form)),
               Describe="%s fights with the power of %s." % (name, theme), Species=int(kind), AttackType=int(way),
               Rarity=int(rarity), SkinLevel=0 if form == hero else 1, SkinRarity=skin_rarity,
               SkinDebris=0 if form == hero else 26 if form == 5132 else 2300 + form - 5100, Level=1, Quality=1)
    row.update(base_stats(hero))
    if form in (5132, 5136, 5137, 5138):  # these forms fight with their own values
        for stat in ("HP", "Attack", "HPInc", "AttackInc"):
            row[stat] = round(row[stat] * 1.15, 2)
    row.update(Ability=0, CaptainSkill=captain, Skill=box[:2], SkillBox=box, Passive=[0],
               AddSkill=[box[0], box[2], box[5]])
    return row


def growth():
    table("Star", [
        dict(Level=q, Sell=500 * q * q, Need=n, MaxLevel=m, Skill1=0, Skill2=0, Skill3=0, Skill4=0, Skill5=0, Skill6=0,
             AttackRatio=r, HPRatio=r, MDRatio=d, PDRatio=d)
        for q, n, m, r, d in [(1, 10, 20, 1.0, 1.0), (2, 20, 30, 1.15, 1.1), (
            3, 40, 40, 1.35, 1.25), (4, 80, 50, 1.6, 1.4), (5, 120, 60, 1.9, 1.6), (6, 180, 80, 2.3, 1.85)]])
    table("HeroLevelUp", [dict(level=n, Exp=round(60 * n**1.6)) for n in range(1, 81)])
    table("UserLevelUp", [dict(level=n, levelExp=round(80 * n**1.7)) for n in range(1, 100)])
    table("HeroBreak", [
        dict(ID=i + 1, Level=60 + i, NeedExp=1000 + 250 * i, Plasma=10 + 2 * i, Debris=5 + i, Coin=20000 + 3000 * i,
             AddExp=[100, 200, 400, 1000], Pro=[50, 30, 15, 5]) for i in range(20)])
    rows = []
    for rarity in range(1, 5):
        for level in range(1, 11):
            rows.append(
                dict(ID=len(rows) + 1, LV=level, Rarity=rarity, SkinDebris=2 * level + rarity, Material=18,
                     MaterialNum=3 * level, CoreRarity=19, CoreNum=max(0, level - 4) * rarity,
                     Gold=2000 * level * rarity, Value=40 * level * rarity))
    table("SkinLevel", rows)


def ties():
    table("TiesInfo", [
        dict(RoleID=h, TiesID=[5001 + (h - 5001 + d) % 60
                               for d in (1, 7, 19)], TiesName="Old Friends,Brothers in Arms,Shared Fate")
        for h in range(5001, 5061)])
    table("TiesCondition", [
        dict(ID=10 * (part - 1) + level + 1, Part=part, Condition=part + 1, Level=level, Price=10 * part * (level + 1),
             TiesStone=part * (level + 1)) for part in (1, 2, 3) for level in range(10)])
    table("TiesPlues", [
        dict(Id=part, Level=level, Plues1=level + part, Plues2=max(1, level // 2 + part - 1)) for part in (1, 2, 3)
        for level in range(1, 11)])


# ---- Enemies and stages ---------------------------------------------------------------------------------------------
ENEMIES = [
    line.split("|") for line in """
Cave Gnasher|gnasher|maggot|earth|1
Sand Stinger|stinger|insect-jaws|earth|2
Moss Crawler|crawler|snail|wind|1
Ember Imp|imp|small-fire|flame|3
Rust Drone|drone|gears|steel|2
Frost Mite|mite|snowflake|frost|3
Spark Eel|eel|snake|storm|2
Bone Runner|runner|broken-bone|void|2
Tar Blob|blob|gloop|void|1
Crystal Turtle|turtle|diamond|frost|1
Night Bat|bat|batwings|void|2
Thorn Brute|brute|spikeball|earth|1
Scrap Golem|golem|robot-arm|steel|1
Comet Wisp|wisp|droplets|star|3
Lava Hound|hound|fox|flame|2
Reef Lurker|lurker|tentacle|frost|3
Cloud Harpy|harpy|seagull|wind|2
Void Acolyte|acolyte|hood|void|3
Siege Beetle|siegebeetle|beetle|steel|1
Old Tree|tree|dead-tree|earth|1
""".strip().split("\n")]
TIERS = ("", "Fierce ", "Elder ")
CHAPTERS = ["Green Valley", "Red Canyon", "Frozen Bay", "Iron City", "Storm Peaks", "Dark Gate"]
PLACES = [
    "Landing Site", "Broken Bridge", "Quiet Grove", "Watchtower", "Old Mine", "Crossroads", "Hidden Path", "Last Camp",
    "Lair"]
# Battle scenes: one a chapter, one for bosses of other modes. Each has two areas.
SCENES = ["Scene01", "Scene02", "Scene03", "Scene04", "Scene05", "Scene06"]
ARENA = "Scene07"
PROPS = [4, 5, 6, 7, 9, 11, 12, 18, 19, 20, 22]


def enemies():
    for stat, amount, name in ((3, 20, "Rage"), (4, 25, "Hard Shell"), (7, 8, "Slippery"), (8, 10, "Stone Skin")):
        enemy_passives.append(passive(name, "muscle-fat", "FF7A7A", stat, amount, show=False))
    rows = []
    for tier in range(3):
        for i, (name, key, glyph, theme, way) in enumerate(ENEMIES):
            k = (1.0, 1.5, 2.2)[tier] * (1 + 0.03 * (i % 7))
            rows.append(
                dict(RoleID=20 * tier + i + 1, RoleName=TIERS[tier] + name, RoleIcon=icon(glyph, COLOURS[theme]),
                     RoleModel=key, AttackType=int(way), Level=1, Quality=tier + 1, HP=round(260 * k, 1),
                     Attack=round(20 * k, 1), PhysicsDefense=round(9 * k, 1), MagicDefense=round(9 * k, 1), Dodge=3.0,
                     CritChance=5.0, HPInc=round(34 * k, 1), AttackInc=round(2.4 * k,
                                                                             2), PhysicsDefenseInc=round(0.9 * k, 2),
                     MagicDefenseInc=round(0.9 * k, 2), Skill=enemy_passives[i % 4] if tier == 2 else 0))
    table("Enemy", rows)


enemy_passives = []
MAPS, WAVES = [], []


def stage(number, name, level, scenes, bosses, drops, quality=1, hero=0, chapter="", gold=None, first=(0, 0), wins=5,
          weak=1, money=0, intruders=()):
    """A stage with its waves: two areas in each scene; in the last area the bosses come with the second wave."""
    gold = 60 + 22 * level if gold is None else gold
    row = dict(MapID=number, MapName=name, MapChapter=chapter, MapLevel=str(level),
               MapDescribe="Recommended level %d." % level, EnemyIcon=text(bosses), BossID=bosses,
               DropThingsID=[d[0] for d in drops], DropThingsProbability=[d[1] for d in drops
                                                                          ], DropDebrisID=fragment(hero) if hero else 0,
               DropDebrisProbability=120 if hero else 0, CardQuality=quality, ZecterQuality=quality,
               PlayerExp=10 + 2 * level, RoleExp=30 + 12 * level, Money=gold, power=120 * level + level * level,
               CurrentDropTimes=0, MaxDropTimes=wins, Firstdrop=first[0], DropNum=first[1])
    row.update({"Scene%d" % (i + 1): scenes[i] if i < len(scenes) else "" for i in range(5)})
    row.update(HeroId=intruders or [5001], HeroProbability=[1] * max(1, len(intruders)))
    MAPS.append(row)
    tier = 0 if level < 20 else 20 if level < 45 else 40
    for s, scene in enumerate(scenes):
        for area in (1, 2):
            for wave in (1, 2):
                last = s == len(scenes) - 1 and area == 2 and wave == 2
                common = dict(MapID=number, Scene=scene, Area=area, Waves=wave, Boss=0)
                for group in (0, 1):
                    kind = tier + (number * 3 + s * 5 + area * 2 + wave + group * 7) % 20 + 1
                    WAVES.append(
                        dict(common, Enemy=kind, Level=level, Quality=quality, PointName=group, Money=5 + level,
                             Count=max(1, (2 + wave + level // 30) // (2 if last else 1) - weak), Deley=group))
                if last:
                    for boss in bosses:
                        WAVES.append(
                            dict(common, Boss=boss, Enemy=0, Level=level + 1, Quality=quality, PointName=0,
                                 Money=money or 50 + 10 * level, Count=1, Deley=1))


def stages():
    for elite in (0, 1):
        for number in range(1, 55):
            chapter, place = (number - 1) // 9, (number - 1) % 9
            level = number + (0 if not elite else 8 + number // 6)
            hero = 5001 + (number * 5 - 5) % 24
            boss = hero if place in (2, 5, 8) or elite else 5011 + number % 14
            scenes = [SCENES[chapter]] + ([SCENES[(chapter + 1) % 6]] if place == 8 else [])
            quality = min(6, 1 + chapter // (1 if elite else 2))
            drops = [(PROPS[(number + i) % len(PROPS)], 60 - 15 * i) for i in range(3)]
            drops.append((6001 + (number * 5) % 26, 12 + 6 * elite))
            drops.append((3001 + number % 14, 8 + 4 * elite))
            first = (fragment(hero), 10) if number in (1, 4) or place == 8 else (1, 20 + number)
            stage(1000 * elite + number, PLACES[place], level, scenes, [boss], drops, quality, hero,
                  "%d-%d" % (chapter + 1, place + 1), first=first, wins=3 if elite else 5, weak=1 - elite,
                  intruders=[5001 + (number + i * 11) % 24 for i in range(3)])
    prizes = [(3001, 100), (3005, 100), (3009, 100), (18, 150)]
    for i in range(40):  # prison
        level = (20, 30, 40, 50)[i % 4] if i else 20
        stage(101 + i, "Cell %d" % (i + 1), level, [SCENES[i % 6]], [5011 + i % 14],
              [(3001 + (i + k * 5) % 20, 100) for k in range(3)] + [(18, 120)], min(5, 1 + i // 10))
    for i in range(9):  # plasma spark tower
        stage(200 + i,
              "Tower of %s" % ("Ash", "Tide", "Stone", "Gale", "Thorns", "Glass", "Iron", "Night", "Sparks")[i],
              15 + 8 * i, [ARENA], [(5017, 5018, 5019, 5021, 5023, 5024, 5026, 5031, 5042)[i]], [(6501 + i, 30),
                                                                                                 (2032, 300)],
              min(5, 2 + i // 2), gold=3000 + 1200 * i)
    stage(300, "First Steps", 1, ["jiaoxue"], [5013], [(2, 100)])
    stage(400, "Guard Duty", 30, [ARENA], [5020], [(2, 100), (9, 80), (19, 150)], 3, gold=8000)
    for i in range(10):  # trials of the form fusion
        stage(500 + i, "Trial %d" % (i + 1), 20 + 6 * i, [ARENA], [5014 + i], [(2026 + i % 6, 300), (2032, 200)],
              min(5, 2 + i // 3))
    stage(601, "The Blade in the Dark", 40, [ARENA], [5027], [(2033, 200), (19, 200)], 4, 5027)
    for i in range(5):  # chase orders
        stage(801 + i, "Pursuit %d" % (i + 1), 20 + 10 * i, [ARENA], [5028 + i], [(26, 100)], min(5, 2 + i))
    for i in range(3):  # heroes of events
        stage(1100 + i, "Halvero's Test", 20 + 20 * i, [ARENA], [(5028, 5133, 5133)[i]], [(27, 200 + 100 * i)],
              2 * (i + 1), 5028)
    for i in range(3):
        stage(1103 + i, "Quenmar's Test", 20 + 20 * i, [ARENA], [(5037, 5135, 5135)[i]], [(48, 200 + 100 * i)],
              2 * (i + 1), 5037)
    for slot in range(21):  # world bosses: 1201..1207 by weekday, then the harder versions
        day = slot % 7
        stage(1201 + slot, ("Easy", "Hard", "Deadly")[slot // 7] + " " + HEROES[BOSSES[day] - 5001][0],
              30 + 20 * (slot // 7), [ARENA], [BOSSES[day]], [(2032, 400), (19, 200), (62 + day, 100)], 3 + slot // 7)
    for i in range(5):  # stories of the capsule heroes
        stage(1301 + i, "Capsule Story %d" % (i + 1), 25 + 10 * i, [ARENA], [5038 + i], [(62 + i, 200), (67 + i, 100)],
              min(5, 2 + i))
    table(
        "Map", MAPS, short=True, keep=("DropDebrisID", "DropDebrisProbability", "CardQuality", "ZecterQuality",
                                       "PlayerExp", "RoleExp", "Money", "power"))
    table("sceneInfo", WAVES, tag="Wave")
    table("SceneBox", [
        dict(ID=i + 1, MapID=m["MapID"], Scene=m["Scene1"], Money=20, BoxID=box, Items=PROPS[(i + box) % 11],
             Droprate=20 + 5 * box) for i, (m, box) in enumerate((m, b) for m in MAPS if m["MapID"] < 55
                                                                 for b in (1, 2, 3))], tag="Box")


BOSSES = [5031, 5032, 5033, 5034, 5035, 5030, 5042]


def bosses():
    rows = []
    for slot in range(21):
        day, hard = slot % 7, slot // 7
        rows.append(
            dict(MapId=1201 + slot, RoleId=BOSSES[day], Info="It comes once a week.", Drops=[1, 2032, 62 + day],
                 DropNum=[50 * (hard + 1), 20 * (hard + 1), 2 * (hard + 1)], Describe="Bring heroes of all kinds.",
                 Level=[1201 + day, 1208 + day, 1215 + day], Model=model(BOSSES[day])))
    table("BossInfo", rows)


# ---- Buffs ----------------------------------------------------------------------------------------------------------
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


# ---- Items and shops ------------------------------------------------------------------------------------------------
# Id, kind, name, glyph, colour, stack, usable, price, effect, from and to quality.
ITEMS = [
    line.split("|") for line in """
1|0|Diamond|diamond|7FE0F2|999999|0|0|0|0|0
2|0|Gold|gold-bar|FFD75A|999999|0|0|0|0|0
3|0|Energy|lightning-bolt|9CF08A|999999|0|0|0|0|0
4|2|Junior Experience Chip|level-two|C3CEDC|999|0|50|100|0|0
5|2|Middle Experience Chip|level-two-advanced|9CF08A|999|0|200|500|0|0
6|2|Senior Experience Chip|level-three|7FB4FF|999|0|800|2000|0|0
7|2|Top Experience Chip|level-three-advanced|B58CFF|999|0|2500|8000|0|0
8|2|Ultimate Experience Chip|level-four-advanced|FFB04A|999|0|9000|30000|0|0
9|1|Small Energy Restorer|vial|9CF08A|99|1|500|20|0|0
10|1|Large Energy Restorer|potion|9CF08A|99|1|1500|60|0|0
11|4|Two-Star Advance Scroll|scroll-unfurled|C3CEDC|99|1|1000|0|1|2
12|4|Three-Star Advance Scroll|scroll-unfurled|9CF08A|99|1|2000|0|2|3
13|4|Four-Star Advance Scroll|scroll-unfurled|7FB4FF|99|1|4000|0|3|4
14|4|Five-Star Advance Scroll|scroll-unfurled|B58CFF|99|1|8000|0|4|5
15|4|Six-Star Advance Scroll|scroll-unfurled|FFB04A|99|1|16000|0|5|6
16|4|Five-Star Direct-Rise Scroll|burning-book|B58CFF|99|1|20000|0|0|5
17|4|Six-Star Direct-Rise Scroll|burning-book|FFB04A|99|1|40000|0|0|6
18|3|Energy Core|reactor|7FE0F2|9999|0|60|0|0|0
19|3|Spark Crystal|crystals|FFD75A|9999|0|120|0|0|0
20|3|Sweep Ticket|forward|9CF08A|999|0|100|0|0|0
21|0|Honour Coin|trophy|FFB04A|999999|0|0|0|0|0
22|3|Light Stone|sun|FFF0A0|999|0|300|0|0|0
23|3|Shining Light Stone|sun-symbol|FFB04A|999|0|3000|0|0|0
24|10|Hero Selector|player|F6B7FF|99|1|5000|0|0|0
26|3|Kestor Skin Fragment|jigsaw-piece|FFD75A|9999|0|100|0|0|0
27|3|Halvero Badge|crown|F6B7FF|9999|0|100|0|0|0
28|3|Tie Core|two-hearts|FF7A7A|9999|0|200|0|0|0
29|3|Christmas Stocking|footprint|FF7A7A|999|0|50|0|0|0
30|0|Player Experience|quill-ink|7FB4FF|999999|0|0|0|0|0
31|3|Small Scissors|crossed-swords|C3CEDC|999|0|50|0|0|0
32|3|Gold Key|key|FFD75A|999|0|200|0|0|0
33|3|Wishing Lucky Bag|ammo-bag|FF7A7A|999|0|200|0|0|0
34|3|Hammer|hammer|C3CEDC|999|0|50|0|0|0
48|3|Quenmar Badge|lightning-sword|8FB8FF|9999|0|100|0|0|0
49|3|Small Summer Key|key-basic|7FE0F2|999|0|50|0|0|0
57|4|Three-Star Direct-Rise Ticket|book|9CF08A|99|1|3000|0|2|3
58|4|Four-Star Direct-Rise Ticket|book|7FB4FF|99|1|6000|0|3|4
59|4|Five-Star Direct-Rise Ticket|book|B58CFF|99|1|12000|0|4|5
60|3|Light-and-Shadow Source Stone|moon-sun|F6B7FF|9999|0|300|0|0|0
61|3|Host Gem|gem|9CF08A|9999|0|300|0|0|0
87|3|Guild Coin|castle-emblem|FFB04A|999999|0|0|0|0|0
88|3|Luck Points|clover|9CF08A|999999|0|0|0|0|0
200|6|Universal Fragment|jigsaw-piece|FFB04A|9999|1|500|0|0|0
301|3|Equipment Pack|ammo-bag|C3CEDC|99|0|500|0|0|0
""".strip().split("\n")]
MATERIALS = [
    "Copper Wire", "Star Glass", "Heat Plate", "Silk Cable", "Deep Coral", "Moon Dust", "Signal Chip", "Old Gear",
    "Amber Drop", "Cloud Foam", "Ice Lens", "Black Pearl"]
GRADES = ["Plain", "Good", "Fine", "Rare", "Royal"]
MATERIAL_GLYPHS = [
    "gears", "crystals", "hot-surface", "chain", "trefoil-lily", "moon-sun", "wireless-signal", "cog", "droplet",
    "fizzing-flask", "mirror", "circle-of-circles"]
RARITY_COLOURS = ["C3CEDC", "9CF08A", "7FB4FF", "B58CFF", "FFB04A", "FF7A7A"]


def items():
    rows = {}

    def add(number, kind, name, picture, describe, stack=9999, use=0, price=0, value=0, need=0, to=0, scenes=(0, ),
            quality=1):
        rows[number] = dict(ItemID=number, ItemType=kind, ItemName=name, ItemIcon=picture, Describe=describe,
                            CanBeUsed=use, PileAmount=stack, ForHero=0, NeedQuality=need, ToQuality=to, SellPrice=price,
                            Value=value, GiftID=0, SceneID=scenes, Quality=quality)

    for number, kind, name, glyph, colour, stack, use, price, value, need, to in ITEMS:
        add(int(number), int(kind), name, icon(glyph, colour), name + ".", int(stack), int(use), int(price), int(value),
            int(need), int(to), quality=1 + RARITY_COLOURS.index(colour) if colour in RARITY_COLOURS else 2)
    for i in range(10):  # capsules of the capsule heroes, then those that give experience
        add(62 + i, 11, "Capsule %s" % "ABCDEFGHIJ"[i], icon("pill", any_colour(i)), "Two kinds fuse into a hero.",
            price=100)
    for i in range(4):
        add(72 + i, 9, GRADES[i + 1] + " Growth Capsule", icon("pills", RARITY_COLOURS[i + 1]),
            "Experience for capsule heroes.", price=200 * (i + 1), value=500 * 4**i, quality=i + 2)
    for i in range(4):
        add(84 + i if i < 3 else 89, 15, ("15-Minute", "1-Hour", "3-Hour", "8-Hour")[i] + " Speed-Up",
            icon("hourglass", RARITY_COLOURS[i + 1]), "Shortens work in the hometown.", price=100 * (i + 1),
            value=(15, 60, 180, 480)[i])
    for i in range(60):  # building materials of the hometown
        add(101 + i, 3, "%s %s" % (GRADES[i // 12], MATERIALS[i % 12]),
            icon(MATERIAL_GLYPHS[i % 12], RARITY_COLOURS[i // 12]), "Building material.", price=20 * (i // 12 + 1)**2,
            quality=i // 12 + 1)
    for i in range(60):  # goods that only sell
        add(401 + i, 3, "%s Trophy of %s" % (GRADES[i % 5], ENEMIES[i % 20][0].split()[-1]),
            icon("monster-skull", RARITY_COLOURS[i % 5]), "Collectors pay well for it.", price=300 * (i % 5 + 1),
            quality=i % 5 + 1)
    for hero in range(5001, 5061):
        name, _, _, rarity, theme, glyph = HEROES[hero - 5001]
        found = [m["MapID"] for m in MAPS if m["DropDebrisID"] == fragment(hero)][:4] or [-2]
        add(fragment(hero), 5, "Hero Fragments:" + name, icon(glyph, COLOURS[theme]), "Collect them to call %s." % name,
            price=50, scenes=found, quality=int(rarity))
    for i, name in enumerate(("Re-Light", "Blast-Flame", "Gale", "Shock", "Dark-Shine", "Origin")):
        add(2026 + i, 3, name + " Fragment", icon("crystal-cluster", any_colour(i)), "Material of the form fusion.",
            price=100)
    add(2032, 3, "Plasma", icon("energise", "F6B7FF"), "Glows by itself. Needed for ties and breakthroughs.", price=50)
    for i in range(3):
        add(2071 + i, 5, "Fusion Fragment %d" % (i + 1), icon("triforce", "8FB8FF"), "Part of a fused form.",
            scenes=[-2])
    for skin, hero in SKINS.items():
        if skin == 5132:
            continue
        name, _, _, _, _, glyph = HEROES[hero - 5001]
        rarity = 1 + skin % 4
        add(2300 + skin - 5100, 3, "Skin Fragment:" + name, icon(glyph, RARITY_COLOURS[rarity]),
            "Part of a %s look." % QUALITIES[rarity], price=100, quality=rarity)
    # Tickets and event goods fill the rest.
    events = ["Spring", "Summer", "Autumn", "Winter", "Moon", "Star", "Harvest", "Dragon", "Lantern", "Snow"]
    things = [("Token", "clovers-card"), ("Lantern", "lantern-flame"), ("Letter", "quill-ink"), ("Ribbon", "flower"),
              ("Cake", "cheese"), ("Firework", "burst-blob"), ("Drum", "ringing-bell"), ("Mask", "bird-mask"),
              ("Shell", "spiral-shell"), ("Kite", "dragon-wing")]
    for i in range(90):
        thing, glyph = things[i % 10]
        add(510 + i, 3, "%s %s" % (events[i // 10], thing), icon(glyph, RARITY_COLOURS[i // 10 % 6]),
            "A good of the %s fair." % events[i // 10].lower(), price=10 + i)
    table("Items", [rows[k] for k in sorted(rows)], tag="Item")


def gifts():
    rows = []

    def pack(number, tag, name, glyph, colour, one, two=((), 0, ()), three=((), 0, ()), chance=(), jinpo=0):
        row = dict(ID=number, Icon=icon(glyph, colour), Name=name, Describe=name + ".", Type=1, Tag=tag)
        for i, (ids, count, levels) in enumerate((one, two, three), 1):
            row["GoodID_%d" % i], row["GoodNum_%d" % i], row["GoodLv_%d" % i] = list(ids), count, list(levels)
            if i == 1:
                row["GoodChance"] = list(chance)
        row["Jinpo"] = jinpo
        rows.append({k: v for k, v in row.items() if v != []})

    runes = [list(range(1004 + q, 1036, 4)) for q in range(4)]
    weapons = [[e["ID"] for e in EQUIPMENT if e["Quality"] == q] for q in range(7)]
    zecters = list(range(6501, 6510))
    pack(4001, 5, "Rune Pack", "rune-stone", "9CF08A", (runes[0] + runes[1], 3, [1]), (runes[2], 1, [1]))
    for i in range(3):
        pack(4002 + i, 2, "Equipment Pack %d" % (i + 1), "vest", RARITY_COLOURS[i + 1], (weapons[i + 2], 2, [1]),
             (weapons[i + 3], 1, [1]))
        pack(4005 + i, 3, "Zecter Pack %d" % (i + 1), "gear-heart", RARITY_COLOURS[i + 1], (zecters, 1, [i + 1]),
             (zecters[:5], 1, [i + 2]))
        pack(4008 + i, 4, "Card Pack %d" % (i + 1), "spades-card", RARITY_COLOURS[i + 1],
             (range(3001, 3015), 2, [i + 1]), (range(3015, 3021), 1, [i + 2]))
    rows.sort(key=lambda r: r["ID"])
    common = [h for h in range(5001, 5043) if HEROES[h - 5001][3] in "12"]
    great = [h for h in range(5001, 5036) if HEROES[h - 5001][3] in "34"]
    pack(4011, 1, "Hero Pack", "player", "7FB4FF", (common, 1, [2, 3]), chance=[80, 20])
    pack(4012, 1, "Galaxy Call", "player", "B58CFF", ([fragment(h) for h in common], 1, [5]),
         ([fragment(h) for h in great], 1, [5]), (great, 0, [1]), [90])
    pack(4013, 1, "Ten Galaxy Calls", "double-team", "B58CFF", ([fragment(h) for h in common], 9, [5]), (great, 1, [1]),
         (great, 0, [1]), [90])
    pack(4014, 1, "Super Galaxy Call", "player-king", "FFB04A", (common, 1, [3]), (great, 1, [3]), (great, 0, [3]),
         [70])
    pack(4015, 6, "Quorlen's Box", "angel-wings", "FFB04A", ([4, 5, 6, 18, 19], 1, [10, 5, 2, 10, 5]),
         ([23, 24, 200], 1, [1, 1, 5]), jinpo=30)
    fragments = [[2300 + s - 5100 for s in SKINS if 1 + s % 4 == r and s != 5132] for r in range(5)]
    pack(4016, 7, "Skin Call", "mirror", "F6B7FF", (fragments[1] + fragments[2], 1, [2]),
         (fragments[3] + fragments[4], 1, [2]), (fragments[4], 0, [1]), [85])
    pack(4017, 7, "Ten Skin Calls", "mirror", "FFB04A", (fragments[1] + fragments[2], 9, [2]),
         (fragments[3] + fragments[4], 1, [2]), (fragments[4], 0, [1]), [85])
    pack(4018, 8, "Capsule Call", "pill", "8FB8FF", (range(72, 76), 1, [1]), (range(62, 72), 1, [1]), chance=[70])
    pack(4019, 7, "Ten Capsule Calls", "pills", "8FB8FF", (range(72, 76), 8, [1]), (range(62, 72), 2, [1]),
         (range(62, 72), 0, [1]))
    pack(4020, 7, "Dravik's Box", "reactor", "8FB8FF", (range(62, 72), 2, [1]), (range(72, 76), 2, [2]),
         ([2032], 1, [20]))
    for i in range(10):
        pack(4021 + i, 7, "%s Lucky Bag" % GRADES[i % 5], "ammo-bag", RARITY_COLOURS[i % 5 + 1],
             ([4, 5, 9, 18], 1, [3]), ([6, 10, 19, 22], 1, [2]), ([23], 0, [1]), [60])
    for i in range(30):
        pack(4031 + i, 7, "Guild Chest %d" % (i + 1), "castle-flag", RARITY_COLOURS[i % 6], ([18, 19, 20], 2, [5 + i]),
             ([4, 5, 6], 2, [2 + i // 5]), ([2032], 1, [5 + i]))
    table("Gift", rows, tag="GiftBag")
    names = [
        "SS Hero Luxury Pack", "Morgrath Arc Pack", "Six-Star Direct-Rise Pack", "SS Hero Economy Pack",
        "Orange Equipment Pack", "Orange Zecter Pack", "Orange Card Pack", "Ultimate Experience Pack",
        "Universal Fragment Value Pack"]
    goods = [([5006, 17], [1, 1]), ([2018, 19], [60, 20]), ([17], [1]), ([5009, 16], [1, 1]), ([4004], [3]),
             ([4007], [3]), ([4010], [3]), ([8], [10]), ([200], [50])]
    table("Box", [
        dict(ID=7001 + i, Name=names[i], Info="Worth more than it costs.", CostType=100 if i < 4 else 1, Price=float(
            (30, 18, 12, 18, 600, 600, 600, 500, 400)[i]), BuyNum=1, Good=goods[i][0], GoodNum=goods[i][1])
        for i in range(9)])


def shops():
    rows = []

    def sell(shop, order, goods, num, price, currency=1, total=-1, daily=-1, odds=100):
        rows.append(
            dict(ID=len(rows) + 1, GiftID=0, GoodsID=goods, ShopID=shop, Num=num, Order=order, PriceType=currency,
                 Price=price, BuyMax=total, BuyMaxDaily=daily, AppearOdds=odds, CoolingTime=""))

    for order in range(1, 13):
        for i in range(4 if order <= 4 else 1):
            goods = (PROPS + [6, 23, 200, 4002, 4005, 4008, 4001])[(order * 4 + i) % 18]
            sell(1, order, goods, 1 if goods > 4000 else 5, 30 + 15 * order + 10 * i, 1 + order % 2, daily=5,
                 odds=25 if order <= 4 else 100)
    for i in range(9):
        sell(2, i + 1, 7001 + i, 1, 0, total=-1 if i > 3 else 1, daily=1)
    for i, goods in enumerate((22, 23, 200, 18, 19, 4, 5, 6, 7, 12, 13, 14, 2006, 2009, 2010, 2014)):
        sell(3, i + 1, goods, 10 if goods < 8 else 1, 20 * (i + 1), 3)
    for i, skin in enumerate(s for s in SKINS if s not in (5132, 5133, 5134, 5135, 5136, 5137, 5138)):
        sell(4, i + 1, skin, 1, 300 + 200 * (1 + skin % 4))
    for i, skin in enumerate(s for s in SKINS if s != 5132):
        legend = 1 + skin % 4 == 4
        sell(5, -1 if legend else i + 1, 2300 + skin - 5100, 1 + i % 3, 20 * (1 + skin % 4), daily=3,
             odds=10 if legend else 100)
    table("Shop", rows)


# ---- Equipment and gear ---------------------------------------------------------------------------------------------
EQUIPMENT_NAMES = """
Lumaron Lightsaber|Lumaron Ice Axe|Thunder Darts|Needle Sabre|Ancient Dragon Spear|Knight's Light Blade|
Galaxy Sword|Scarto Pincers|Anti-Metal Claw|Shockwave Cannon|Lightning Boomerang|Sword of Molune|Rainbow Edge|
Dark Trident|Dimension Claw|Tyrant's Long Blade|Hopran Charge Cannon|Lumaron Armour|Energy Plate|Sacred Light Plate|
Ancient Beast Armour|Dark Armour|Corona Mail|Spark Plate|Living Machine Armour|Body of Fear|-|Castrel's Shell|
Aegis Armour|Shining Crystal Armour|Evolved Skin|Dark Beast Shell|Cosmic Armour|Scorching Armour|Lumaron Bracelet|
Shield of Victory|Guardian Crystal|Phantom Barrier|Pyramid Ward|Fusion Bracelet|Lion's Eye Ring|
Instrument of All Things|Hyper-Time Body|Dark Spark|Staff of Mercune|Shield of Peloki|Storm Hammer|Dark Weave Ward|
Statue of Yaolo|Demon God's Crystal|Plasma Soul Core|Lumaron Cape|Moon-and-Star Cape|Rainbow Cape|Streaming Cape|
Ancient Dragon Wings|Zevi Cape|Cape of the Moon Goddess|Living Metal Shoulders|Wings of Rekenny|Zansen Cape|
Cosmic Phantom Cape|Heir's Cape|Cape of Burning Courage|Dark Energy Cape|Mutant Wings|Cape of Revenge|
Cape of the End""".replace(
    "\n", "").split("|")
STATS = ["HP", "Attack", "PhysicsDefense", "MagicDefense", "Dodge", "IgnoreDefense", "CritChance", "ColdDown"]
EQUIPMENT = []


def equipment():
    glyphs = ["", "crossed-swords", "vest", "gem-pendant", "feather-wing"]
    mains = [[], ["Attack", "CritChance"], ["HP", "PhysicsDefense"], ["MagicDefense", "ColdDown"],
             ["Dodge", "IgnoreDefense"]]
    amounts = dict(HP=120, Attack=14, PhysicsDefense=8, MagicDefense=8, Dodge=2, IgnoreDefense=2, CritChance=2,
                   ColdDown=0.5)
    ends = {1: 17, 2: 34, 3: 51, 4: 68}
    part = 1
    for i, name in enumerate(EQUIPMENT_NAMES, 1):
        if i > ends[part]:
            part += 1
        if name == "-":
            continue
        first = ends.get(part - 1, 0) + 1
        quality = min(6, 2 + (i - first) * 5 // 17)
        row = dict(ID=6000 + i, Name=name, Icon=icon(glyphs[part], RARITY_COLOURS[quality - 1]), Describe=name + ".",
                   Part=part, Race=0, Price=200 * quality**2, Level=1, Quality=quality, Attribute1=0, Attribute2=0)
        for stat in STATS:
            row[stat] = round(amounts[stat] * (0.6 + 0.4 * quality), 1) if stat in mains[part] else 0.0
        for stat in STATS:
            row[stat + "Inc"] = round(row[stat] * 0.12, 2)
        row.update(UpId=[0], UpPrice=0, AttributeId=(part - 1) * 4 + min(4, quality - 1), AttributeValue=2 * quality)
        EQUIPMENT.append(row)
    for row in EQUIPMENT:
        if row["Quality"] == 5:
            row["UpId"] = [e["ID"] for e in EQUIPMENT if e["Quality"] == 6 and e["Part"] == row["Part"]]
            row["UpPrice"] = 200
    table("Equipments", EQUIPMENT, tag="Equipment")
    # Rows 30 and up also serve pieces of quality 6, from their level 1.
    table("Strengthening", [
        dict(Strenglevel=n, GoldCount=300 * n + 20 * n * n, TotalDiamond=2 + n // 3, Material1=[
            1 + n // 4, n // 6, n // 10], Material2=[0], Prob=max(30, 100 - n)) for n in range(1, 131)])
    groups = [("攻击", 12), ("生命", 100), ("物防", 6), ("能防", 6), ("闪避", 2), ("暴击", 2), ("穿刺", 2), ("冷却", 1), ("抗物穿", 3),
              ("抗能穿", 3), ("抗暴", 3), ("命中", 3), ("抗穿刺", 2), ("抗暴伤", 2), ("暴击", 3), ("穿刺", 3), ("抗物穿", 4), ("抗能穿", 4),
              ("命中", 4), ("抗暴", 4), ("抗穿刺", 3), ("抗暴伤", 3), ("物防", 9), ("能防", 9)]
    table("EquipmentsReset", [
        dict(ID=i + 1, Attribute=groups[i // 4][0], Value=groups[i // 4][1] * (i % 4 + 1),
             Probability=(40, 30, 20, 10)[i % 4], Type=i // 4 % 4 + 1, Color=i % 4 + 1) for i in range(96)])


def zecters():
    names = [
        "Root of Ruin", "Molten Heart", "Future Bond", "Void Scale-Claw", "Ancient Monolith", "Factor of Rebirth",
        "Dimension Shard", "Breath of Light", "Quantum Core"]
    stats = [
        "Attack", "HP", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "IgnoreDefense", "ColdDown",
        "CritDamage"]
    glyphs = [
        "bomb-explosion", "heartburn", "chain", "bird-claw", "tombstone", "regeneration", "kaleidoscope", "sunbeams",
        "nuclear"]
    rows = []
    for i, name in enumerate(names):
        row = dict(ID=6501 + i, Name=name, Icon=icon(glyphs[i], any_colour(i)), Describe=name + ".", Quality=1,
                   Price=1000, Exp=200)
        for stat in ("HP", "Attack", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "CritDamage", "ColdDown",
                     "IgnoreDefense"):
            row[stat] = (4.0 if stat != "ColdDown" else 2.0) if stat == stats[i] else 0.0
        row["Increase"] = 2.0 if i != 7 else 1.0
        rows.append(row)
    table("Zecter", rows)
    captions = ["攻击加成", "生命加成", "物防加成", "能防加成", "闪避加成", "暴击加成", "穿刺加成", "冷却加成", "暴伤加成"]
    chances = [15, 30, 45, 60, 70, 80, 88, 93, 100]
    table("ZecterAttribute", [
        dict(ID=i + 1, Attribute=captions[i], Value=5.0 if i != 7 else 2.0, Probability=chances[i]) for i in range(9)]
          + [dict(ID=10, Attribute="变身技能", Value=178.0, Probability=0)])
    for i, number in enumerate(ZECTER_SKILLS):
        passive(("Overcharge", "Second Wind", "Sharp Mind", "Ghost Step", "Battle Trance")[i % 5]
                + " %s" % "I II III".split()[i // 5], "gear-heart", "F6B7FF", (3, 4, 6, 7, 1)[i % 5], 5 + 3 * (i // 5),
                fixed=number)


def gear():
    kinds = ["Strength", "Life", "Resistance", "Spell-Break", "Agility", "Critical", "Grievous", "Precision"]
    stats = ["Attack", "HP", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "CritDamage", "IgnoreDefense"]
    amount = [8, 60, 5, 5, 1.5, 1.5, 4, 1.5]
    tiers = ["Junior", "Middle", "Senior", "Top"]

    def rune(number, name, glyph, quality, stat=None, value=0.0):
        row = dict(ID=number, Name=name, Icon=icon(glyph, RARITY_COLOURS[quality - 1]), Describe=name + ".",
                   Quality=quality, Level=1, Price=100 * quality**2, Exp=50 * 3**(quality - 1))
        columns = [
            "HP", "Attack", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "CritDamage", "IgnoreDefense"]
        row.update({s: round(value, 2) if s == stat else 0.0 for s in columns})
        row.update({s + "Inc": round(value * 0.25, 3) if s == stat else 0.0 for s in columns})
        return row

    rows = [rune(1001 + i, n, "fizzing-flask", 1) for i, n in enumerate(("Cosmic Dust", "Light Shard", "Dark Grit"))]
    for k, kind in enumerate(kinds):
        for tier in range(4):
            rows.append(
                rune(1004 + 4 * k + tier, "%s Rune (%s)" % (kind, tiers[tier]), "rune-stone", tier + 2, stats[k],
                     amount[k] * (tier + 1)**1.4))
    table("Rune", rows)

    order = [
        "Attack", "HP", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "IgnoreDefense", "ColdDown",
        "CritDamage", "AntiPd", "AntiMd", "AntiCri", "HitRate", "AntiIgoD", "AntiCriDmg"]
    columns = [
        "HP", "Attack", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "CritDamage", "ColdDown",
        "IgnoreDefense", "AntiPd", "AntiMd", "AntiCri", "HitRate", "AntiIgoD", "AntiCriDmg"]
    names = [
        "Zoukin", "Renlosa", "Machine Taurgon", "Grace", "Crystadine", "Iseca", "Pyrrox", "King Rockhide", "King Leva",
        "Vorlune", "King Blackshell", "Chormon", "Wingdrake", "Karud", "Losefa", "Emvalon", "King Rokdor", "Noxas",
        "Aquelisa", "Yuseth"]
    rows = []
    for i, name in enumerate(names):
        pool = order[:9] if i < 14 else order
        has = {pool[i * 2 % len(pool)]: 4.0, pool[(i * 2 + 3) % len(pool)]: 3.0}
        skill = passive(name + "'s Favour", "spades-card", "FFD75A", (3, 4, 1, 7, 8)[i % 5], 8 + i % 4)
        rows.append(
            dict(id=3001 + i, name=name, icon=icon(ENEMIES[i][2], any_colour(i)), Skill=skill,
                 **{c: has.get(c, 0.0) for c in columns}))
    table("Card", rows)
    captions = ["攻击", "生命", "物防", "能防", "闪避", "暴击", "穿刺", "冷却", "暴伤", "抗物穿", "抗能穿", "抗暴", "命中", "抗穿刺", "抗暴伤"]
    first = [15, 30, 45, 60, 70, 80, 88, 94, 100]
    second = [18, 36, 54, 72, 86, 100]
    table("CardAttribute", [
        dict(ID=i + 1, Attribute=captions[i], Value=1 if order[i] == "ColdDown" else 3, Probability=(first + second)[i],
             ValueMax=6.0 if order[i] != "ColdDown" else 2.0) for i in range(15)])

    words = ["攻击力", "生命值", "闪避", "物理防御", "魔法防御", "暴击率", "暴击伤害"]
    table("PowerGemAttribute", [
        dict(ID=i + 1, Attribute=words[i % 7], ValueMin=round(0.5 * (i // 7 + 1), 1), ValueMax=round(
            1.5 * (i // 7 + 1), 1)) for i in range(28)])
    gems = ["Ruby", "Emerald", "Opal", "Topaz", "Sapphire", "Garnet", "Amethyst"]
    rows = []
    for level in range(1, 10):
        for rarity in range(1, 5):
            for k in range(5):
                number = 15001 + len(rows)
                above = [15001 + 20 * min(8, level) + 5 * r + k for r in range(4)]
                rows.append(
                    dict(ID=number, Level=level, Name="%s %d" % (gems[k], level),
                         NameIcon=icon("gem", ("FF7A7A", "9CF08A", "F6B7FF", "FFD75A", "7FB4FF")[k]), Type=k + 1,
                         Rarity=rarity, Attribute=7 * (rarity - 1) + k + 1,
                         AttributeProb=[round(0.8 * level, 1),
                                        round(1.2 * level + rarity, 1)], ComposeTarget=above if level < 9 else [number],
                         ComposeProb=[60, 25, 12, 3] if level < 9 else [100], AddId=list(range(1, 29)),
                         Price=100 * level * rarity))
    table("PowerGem", rows)


# ---- Missions, VIP, guild, hometown ---------------------------------------------------------------------------------
ACHIEVEMENT = """
MissionTag MissionType LevelID LevelType LevelPassedTimes EquipmentID EquipmentQuality EquipmentLevelUpTimes
EquipmentAmount RoleID RoleLevel RoleQuality RoleAmount RuneQuality RuneAmount PlayerLevel CardQuality CardAmount
DailyAmount AwardGold AwardDiamond AwardVigor AwardPlayerExp AwardItemID AwardItemNumber Teach""".split()


def achievements():
    rows = []

    def add(name, describe, tag, kind, reward=(4, 5), gold=1000, diamond=10, **values):
        row = dict(ID=len(rows) + 1, Name=name, Describe=describe, **{c: 0 for c in ACHIEVEMENT})
        row.update(MissionTag=tag, MissionType=kind, AwardGold=gold, AwardDiamond=diamond, AwardPlayerExp=20,
                   AwardItemID=reward[0], AwardItemNumber=reward[1], **values)
        rows.append(row)

    daily = [("Patrol", "Finish %d story stages", 1, 5), ("Tower Guard", "Finish %d tower fights", 2, 1),
             ("Warden", "Finish %d prison missions", 3, 1), ("Challenger", "Enter the arena %d times", 4, 3)]
    for name, words, kind, times in daily:
        add(name, words % times, 1, 6, LevelType=kind, LevelPassedTimes=times)
    add("Smith", "Strengthen equipment 3 times", 1, 6, LevelType=5, EquipmentLevelUpTimes=3)
    add("Full Day", "Reach 5 daily goals", 1, 7, reward=(22, 1), DailyAmount=5)
    for n, level in enumerate(range(5, 100, 5)):
        add("Rising Star %d" % (n + 1), "Reach player level %d" % level, 2, 5, reward=(22, 1 + n // 4),
            gold=500 * level, PlayerLevel=level)
    for quality in range(2, 7):
        for amount in (1, 3, 10):
            add("Collector of %d Stars x%d" % (quality, amount), "Own %d heroes of %d stars" % (amount, quality), 3, 2,
                reward=(200, quality * amount), RoleQuality=quality, RoleAmount=amount)
    for level in (10, 20, 30, 40, 50, 60, 70, 80):
        add("Veteran %d" % level, "Bring a hero to level %d" % level, 3, 2, reward=(5, level), RoleLevel=level,
            RoleAmount=1)
    for quality in range(2, 6):
        for amount in (1, 5, 15):
            add("Armoury %d-%d" % (quality, amount), "Own %d pieces of quality %d" % (amount, quality), 4, 1,
                reward=(18, 10 * quality), EquipmentQuality=quality, EquipmentAmount=amount)
            add("Runes %d-%d" % (quality, amount), "Own %d runes of quality %d" % (amount, quality), 4, 3,
                reward=(19, 5 * quality), RuneQuality=quality, RuneAmount=amount)
            add("Cards %d-%d" % (quality, amount), "Own %d cards of quality %d" % (amount, quality), 4, 4,
                reward=(4008, 1), CardQuality=quality, CardAmount=amount)
    for n in range(27):  # the chosen hero's journey
        if n % 3 == 0:
            add("Journey %d" % (n + 1), "Clear stage %d" % (n + 2), 5, 6, LevelID=n + 2, LevelType=1,
                LevelPassedTimes=1)
        elif n % 3 == 1:
            add("Journey %d" % (n + 1), "Bring your hero to level %d" % (3 + n), 5, 2, RoleID=-1, RoleLevel=3 + n,
                RoleAmount=1)
        else:
            add("Journey %d" % (n + 1), "Strengthen equipment %d times" % (1 + n // 5), 5, 1,
                EquipmentLevelUpTimes=1 + n // 5)
    table("Achievement", rows)


def missions():
    columns = "Type ArerType Count EquipmentId EquipmentLv RoleId RoleStar RuneColor RuneCount CardStar CardCount ZecterStar ZecterCount ItemId ItemCount".split(
    )
    kinds = [("Win the %s", dict(Type=1), "Wins"), ("Hand in energy cores", dict(Type=2, ItemId=18), "Handed in"),
             ("Strengthen a piece of equipment", dict(Type=3), "Level"),
             ("Raise a hero's stars", dict(Type=4, RoleId=5001), "Stars"),
             ("Collect runes", dict(Type=5, RuneColor=2), "Runes"), ("Collect cards", dict(Type=6,
                                                                                           CardStar=1), "Cards"),
             ("Collect zecters", dict(Type=7, ZecterStar=1), "Zecters")]
    modes = ["prison", "guard mission", "spark tower", "arena", "team arena", "world boss"]
    amounts = {
        1: "Count", 2: "ItemCount", 3: "EquipmentLv", 4: "RoleStar", 5: "RuneCount", 6: "CardCount", 7: "ZecterCount"}
    rows = []
    for i in range(42):
        name, values, label = kinds[i % 7]
        row = dict(ID=i + 1, Name="Epic %d" % (i + 1), TaskName=name % modes[i // 7] if "%" in name else name,
                   TaskInfo=label + " {0}", TaskReward="", **{c: 0 for c in columns})
        row.update(values)
        if row["Type"] == 1:
            row["ArerType"] = i // 7 + 1
        row[amounts[row["Type"]]] = (min(6, 1 + i // 7) if row["Type"] == 4 else
                                     (1 + i // 7) * (20 if row["Type"] == 2 else 5 if row["Type"] == 3 else 1))
        row.update(RewardItem=2044 if i % 7 == 6 else 2032, RewardItemCount=10 + i)
        rows.append(row)
    table("Quorlen", rows)


def vip():
    money = [6, 30, 68, 128, 328, 648, 1000, 2000, 3500, 5000, 8000, 12000]
    privileges = {1: "", 3: ""}
    rows = []
    for i in range(12):
        n = i + 1
        rows.append(
            dict(vipId=n, totalMoney=money[i], vipName="至尊%d" % n,
                 describNew="Energy limit +%d\\nHero experience x%.1f" % (10 * n, 1 + 0.1 * n),
                 describOld="All privileges of the levels below", awardValue=100 * n * n,
                 freeAwardList="1=%d,2=%d" % (50 * n, 5000 * n), addEnergyCeiling=10 * n, expMulitple=1 + 0.1 * n,
                 coinMulitple=1 + 0.1 * n, addEnergyTimes=1 + n, addPvpTimes=n, addCoinExchangeTimes=n,
                 addSkinRefreshTimes=min(9, n), addPrivilege=privileges.get(n, ""), headBox=n, giftValue=300 * n * n,
                 giftPrice=90 * n * n, giftDiscount="30%", vipGiftList="23=%d,200=%d,18=%d" % (n, 5 * n, 10 * n),
                 addTownTimes=n // 3, addBigboss=n // 4))
    table("Vip", rows)
    table("VipInfo", [
        dict(ID=i, Now="Coins x%.1f" % (1 + 0.1 * i), Next="Next level: [coins x%.1f]" % (1.1 + 0.1 * i))
        for i in range(13)])
    table("Login", [
        dict(id=i + 1, GoodsId=[(2, 4, 18, 9, 5, 20, 22)[i % 7]] + ([1] if i % 7 == 6 else []), GoodsNum1=[
            (3000, 5, 10, 1, 3, 5, 1)[i % 7] * (1 + i // 7)] + ([50] if i % 7 == 6 else [])) for i in range(31)])


def guild():
    prefixes = ["Recruit", "Member", "Scout", "Fighter", "Guard", "Captain", "Knight", "Veteran", "Hero", "Legend"]
    table("GroupPrefix", [
        dict(contribution=0 if i == 0 else 200 * i * i, prefix=p, level=i + 1, id=i + 1) for i, p in enumerate(prefixes)
    ])
    messages = [
        "{0} joined the guild", "{0} left the guild", "{0} donated", "{0} is now president",
        "{0} bought the guild's gift", "{0} gave a red packet"]
    helps = [
        "Members with more contribution stand higher.;Titles follow contribution.",
        "Goods change every day.;The guild's gift changes every week.",
        "Each packet can be opened once.;Say thanks to the giver.",
        "Finish tasks for guild funds.;Claim rewards on the bar."]
    table("GroupMsg", [dict(id=i + 1, describe=messages[i % 6] if i < 19 else helps[i - 19]) for i in range(23)])
    table("GroupRedPacket", [
        dict(id=i + 1, chargemin=m, chargemax=n, name=name, diamond=d, number=10)
        for i, (m, n, name, d) in enumerate([(6, 29, "Small Packet", 30), (30, 127, "Large Packet",
                                                                           100), (128, 99999, "Golden Packet", 300)])])
    tasks = [("Visit", "Open the guild's hall", 1, 0, 5, 50), ("Stages", "Finish 5 story stages", 1, 0, 10, 100),
             ("Arena", "Enter the arena 3 times", 1, 0, 10, 100),
             ("Shopping", "Buy something in the guild shop", 1, 0, 10, 100),
             ("Gold Donation", "Give gold to the guild", 3, 0, 15, 5000),
             ("Diamond Donation", "Give diamonds to the guild", 5, 20, 30, 300)]
    table("GroupTask", [
        dict(id=i + 1, task=i + 1, name=n, describe=d, task_type=1, damage=0, pass_time=0, day_time=t, diamond=c,
             gold=0, contribution=p, money=m) for i, (n, d, t, c, p, m) in enumerate(tasks)])
    table("GrouptaskReward", [
        dict(id=i + 1, degree=(20, 50, 90, 140)[i], item=(18, 9, 22, 23)[i], number=(5, 1, 1, 1)[i]) for i in range(4)])
    rows = [
        dict(id=i + 1, type=0, itemid=4031 + i, number=1, limit=1, cost_type=1, cost=200 + 100 * i) for i in range(4)]
    for i, goods in enumerate((18, 19, 20, 28, 4, 5, 6, 9, 22, 200, 11, 12, 13, 101, 102, 103, 113, 114, 125, 126)):
        rows.append(
            dict(id=len(rows) + 1, type=1 if i < 4 else 2, itemid=goods, number=5, limit=3,
                 cost_type=1 if i % 3 == 0 else 0, cost=30 if i % 3 == 0 else 2000))
    table("GroupShop", rows)


BUILDINGS = ["Command Tower", "Spark Furnace", "Core Cabin", "East Airport", "West Airport", "North Airport"]


def hometown():
    def cost(level, building):
        grade = min(4, level // 7)
        return dict(ItemId=[101 + 12 * grade + building, 101 + 12 * grade + building + 5],
                    ItemNum=[2 + level, 1 + level // 2], PriceType=2, Price=2000 * level, Time=5 * level)

    levels, breaks, effects = [], [], []
    for b, name in enumerate(BUILDINGS, 1):
        for level in range(1, 31):
            levels.append(
                dict(Id=b, Level=level, TagLv=0 if b == 1 else level, BreakLv=(level - 1) // 10,
                     QuestLv=list(range(1,
                                        min(6, 1 + level // 5) + 1)), **cost(level, b)))
            num = {
                1: [100 + 20 * level, 2 + level // 5,
                    max(10, 60 - level), 5 + level,
                    1 + level // 10], 2: [max(10, 60 - level), 10 + 2 * level,
                                          round(0.05 + 0.005 * level, 3), 2.0],
                3: [1 + level // 5, round(0.01 * level, 2)]}.get(b, [
                    round(0.01 * level, 2), 1 + level // 5,
                    min(6, 1 + level // 6),
                    round(0.02 + 0.005 * level, 3), 1 + level // 10])
            effects.append(dict(Id=b, Level=level, Num=num))
        for change in range(4):
            breaks.append(
                dict(ID=b, ChangeLv=change, BName=("", "Improved ", "Advanced ", "Royal ")[change] + name,
                     BuildInfo="The %s of your town." % name.lower(), LvMax=(10, 15, 20, 30)[change], BreakMax=3,
                     VipLv=(0, 0, 2, 4)[change], ItemShow=[101 + b, 113 + b, 125 + b], **cost(10 * change + 5, b)))
    table("BuildLevel", levels)
    table("BuildBreak", breaks)
    table("BuildEffect", effects)
    table("BuildReward", [
        dict(Id=i, Blevel=level, ItemId=[2, 18, 19, 101 + level % 12, 200], Num=[
            500 * level, 2 + level // 3, 1 + level // 5, 2, 1], Prob=[40, 25, 20, 12, 3]) for i in (1, 2)
        for level in range(1, 31)])
    table("BuildCore", [
        dict(Id=i, PicName=icon("reactor", RARITY_COLOURS[i - 1]), Power=20 * i, Time=30 * i, ItemId=[18, 19, 2032, 28],
             ItemNum=[3 * i, 2 * i, 5 * i, i], Prob=[40, 30, 20, 10], Lv=5 * (i - 1)) for i in range(1, 7)])
    rows = []
    for port in (4, 5, 6):
        for level in range(1, 7):
            for quality in range(1, 7):
                rows.append(
                    dict(
                        Id=len(rows) + 1, BuildId=port,
                        QName="%s to %s" % (("Trip", "Search", "Trial", "Hunt", "Rescue", "Discovery")[quality - 1],
                                            CHAPTERS[level - 1]), Level=level, Quality=quality,
                        PicName=icon("jetpack", RARITY_COLOURS[quality - 1]),
                        QProb=(0.4, 0.25, 0.15, 0.1, 0.07, 0.03)[quality - 1], Qtime=20 * quality + 10 * level,
                        Constant=[2], ConstantNum=[500 * level * quality], ConstantProb=[100],
                        ItemId=[101 + 12 * min(4, level - 1) + port, 18,
                                84], ItemNum=[level + quality, 2 * quality,
                                              1], ItemProb=[50, 35, 15], RareId=[200, 23, 28], RareNum=[quality, 1, 2],
                        PareProb=[50, 20, 30], RewardPreview=[2, 18, 200], BigProb=round(0.02 * quality, 2)))
    table("BuildQuest", rows)
    table("Airport", [
        dict(ID=i + 1, Name="Flight to %s" % CHAPTERS[i % 6], Describe="Send heroes; the stronger, the better.",
             NeedLevel=5 + 5 * i, AwardExp=100 * (i + 1), Time=30 * (1 + i % 6), Common=30, Excellent=60, Perfect=90)
        for i in range(12)])


# ---- Side modes and offers ------------------------------------------------------------------------------------------
def side_modes():
    table("BattleTown", [
        dict(ID=i + 1, Type=1 if i > 1 else 2, Price=(3000, 8000, 30, 60, 100)[i], Rate=[1, 2, 3], Prob1=[
            10.0, 30.0, 60.0], Prob2=[50.0, 35.0, 15.0], FirstGift=[26, 5 * (i + 1)]) for i in range(5)])
    table("BattleTownConfig", [
        dict(ID=i + 1, Rate=[1.0, 1.5, 2.0, 3.0, 5.0, 8.0], Debris=[0, 0, 1, 2, 3 + i, 5 + i], Gift=[
            0, 1, 0, 2, 3, 4 + i]) for i in range(5)])
    table("BattleTownRoll", [
        dict(ID=pool, Times=[1 + (step * pool + step // 3) % (3 + pool) for step in range(34)]) for pool in (1, 2, 3)])
    table("GiftBattle", [
        dict(GiftId=i + 1, Goods1=[2], Num1=[1000 * (i + 1)], Goods2=[4, 5, 6], Num2=[5, 3, 1], Prob2=[50, 35, 15],
             Goods3=[18, 19, 2032], Num3=[5, 3, 5], Prob3=[50, 30, 20]) for i in range(8)])
    rows = []
    for i, hero in enumerate((5006, 5008, 5009, 5010, 5014, 5018, 5019, 5021, 5026, 5028, 5029, 5031)):
        s = base_stats(hero)
        rows.append(
            dict(ID=i + 1, RoleName=HEROES[hero - 5001][0], RoleID=hero, Level=40, Quality=5,
                 Attack=round(s["Attack"] * 12, 1), HP=round(s["HP"] * 14,
                                                             1), MagicDefense=round(s["MagicDefense"] * 8, 1),
                 PhysicsDefense=round(s["PhysicsDefense"] * 8, 1), Dodge=10.0, CritChance=20, CritDamage=180,
                 ColdDown=10, IgnoreDefense=10, AntiPd=5, AntiMd=5, AntiCrit=10, HitRate=15, AntiIgoD=5, AntiCriDmg=10))
    table("BattleHero", rows)
    heroes_ = [(2045, 5038), (2046, 5039), (2047, 5040), (2048, 5041), (2049, 5042), (2071, 5136), (2072, 5137),
               (2073, 5138)]
    table("Capsule", [
        dict(ID=number, HeroID=hero, CapsuleId=[62 + i, 62 + (i + 3) % 10], Capsule1=[10, 5, 10, 20, 30, 50], Capsule2=[
            5, 3, 6, 12, 18, 30]) for i, (number, hero) in enumerate(heroes_)])
    rows = []
    for i in range(60):
        team = [5001 + (i * 7 + k * 13) % 24 for k in range(3)]
        level, power = 5 + i, 1500 + 900 * i
        values = dict(HP=600 + 160 * i, Attack=50 + 14 * i, PhysicsDefense=20 + 4 * i, MagicDefense=20 + 4 * i, Speed=5,
                      Dodge=6, IgnoreDefense=3, CritChance=10, CritDamage=150, AbnormalCondition=0, ColdDown=0)
        rows.append(
            dict(uid="virtual%02d" % (i + 1), PlayerLv=level, roleId=team, roleLv=[level] * 3,
                 roleStar=[min(6, 1 + i // 10)] * 3, score=1000 + 20 * i, power=power, vip=i // 12,
                 **{k: [v] * 3 for k, v in values.items()}))
    table("VirtualData", rows)


def offers():
    table("MonthCard", [
        dict(ID=i + 1, ItemID=2300 + s - 5100, Name="Skin Fragment:" + HEROES[SKINS[s] - 5001][0], Num=5 + i % 5,
             Type=1 + i % 3, Quality=1 + s % 4, HeroId=s) for i, s in enumerate(s for s in SKINS if s != 5132)])
    table("Charging", [
        dict(ID=i + 1, MapID=m, Point=p, ChargingID=[190, 191], Probability=[20, 10], Num=[2, 1])
        for i, (m, p) in enumerate((m, p) for m in (4, 6, 8, 12, 18) for p in (1, 2))])
    table("GiftVip", [
        dict(ID=i + 1, Price=(1, 3, 6, 12)[i], VipNeed=(0, 1, 3, 3)[i], Goods1=[1, 18, 9], Goods1num=[
            60 * (i + 1), 10 * (i + 1), i + 1], Goods2=[22, 23], Goods2Prob=[80, 20]) for i in range(4)])
    table("GiftControl", [dict(GiftId=i, OffOn=1) for i in range(10, 17)])
    table("LotteryBox", [
        dict(itemId=(4, 5, 6, 18, 19, 9, 20, 22, 2032, 28, 200, 23, 24, 17)[i % 14],
             itemNum=1 + (14 - i % 14) // 2 if i % 14 < 11 else 1, itemProb=round(
                 1 / (1 + i % 14 * 0.5), 3), itemQuality=1 + i // 14) for i in range(56)], tag="Box")


def dialogues():
    lines = [("kestor", "We have landed. Keep your eyes open."), ("sklor", "This valley is ours, Lumaron!"),
             ("pellan", "Then we must ask you to move."), ("pyrrox", "Burn, little lights!"),
             ("astoven", "Stay together and nobody falls."), ("umbrak", "You came far. You will go no further."),
             ("isembar", "Darkness is only a place without us."), ("tanklor", "Rrrraaah!"),
             ("emberlyn", "Wait. Something is wrong here."), ("morgrath", "My storm remembers your names."),
             ("vitreon", "I fight for nobody. Today I fight with you."), ("zirel1", "The gate is open. Hurry!")]
    rows = []
    for stage_ in range(1, 55):
        chapter = "%d-%d" % ((stage_ - 1) // 9 + 1, (stage_ - 1) % 9 + 1)
        if (stage_ - 1) % 9 not in (0, 4, 8):
            continue
        for point in (1, 2):
            for i in range(2):
                who, line = lines[(stage_ + point * 3 + i) % 12]
                rows.append(
                    dict(ID=len(rows) + 1, MapChapter=chapter, Icon="无", Describe=line, Point=point, Position=1 + i,
                         Model=who))
    table("Dialogue", rows)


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
    table(
        "Skill", [SKILLS.rows[k] for k in sorted(SKILLS.rows)], short=True,
        keep="""SkillType CD TriggerRatio HurtNum HurtRate HurtRateAdd HurtHpRate SuckBlood
        ConsumeHp Crit Clear AddHp ConditionID ConditionArgu ConditionAttri ConditionNum BuffID BuffTarget BuffRound BuffRatio PassiveAttri PassiveNum"""
        .split())


def main():
    os.makedirs(OUT, exist_ok=True)
    for make in (zecters, heroes, growth, ties, enemies, stages, bosses, buffs, items, equipment, gifts, shops, gear,
                 achievements, missions, vip, guild, hometown, side_modes, offers, dialogues, filler_skills):
        make()


main()
