"""Equipment and zecters."""
import functools

from .common import COLOURS, UNIT, content_file, table
from .gear_pictures import on_plate, worn
from .pictures import sheet

# For each body part 17 pieces, from the plainest to the best: name, picture, theme, description. A picture is a glyph;
# "vest+cog", "cape+fire" and "ring+lion" are an armour, a cape and a ring with a sign on them.
PIECES = [line.split("|") for line in """
Lumaron Cadet Blade|sword|frost|The blade that every cadet of the guard is handed on the first day.
Lumaron Ice Axe|axe|frost|Its edge stays cold however hot the fight becomes.
Thunder Darts|shuriken|storm|They crackle in the hand and come back with the echo.
Needle Sabre|plain-dagger|steel|Thin enough to find the gap in any shell.
Ancient Dragon Spear|barbed-arrow|earth|Tipped with the tooth of a beast that is older than the hills.
Knight’s Bright Blade|broadsword|light|The more foes stand before it, the more it glows.
Galaxy Sword|relic-blade|star|Forged from the dust between two stars.
Scarto Pincers|crab-claw|flame|What they have caught, they keep.
Steelrender Claw|flaming-claw|steel|Opens armour like a tin.
Shockwave Cannon|cannon-shot|storm|The noise alone has ended sieges.
Lightning Boomerang|boomerang|light|Strikes on the way out, and again on the way home.
Sword of Molune|croc-sword|wind|A queen’s blade, toothed like the crocodiles of her river.
Rainbow Edge|spinning-sword|star|Seven colours, seven cuts.
Dark Trident|flaming-trident|void|Raised from a sea on which no sun has shone.
Rift Claw|bird-claw|void|Reaches through the gap between two moments.
Tyrant’s Long Blade|lightning-sword|flame|Whole worlds have knelt at the sight of it.
Hopran Cannon|laser-blast|light|One shot holds the light of a long summer day.
Lumaron Armour|vest|steel|Plain, light and mended many times.
Energy Plate|vest+lightning-bolt|storm|A thin field of force hums over the steel.
Hallowed Plate|vest+sunbeams|light|Blessed at dawn on the steps of the tower.
Ancient Beast Armour|vest+pawprint|earth|The hide has outlasted its owner by a thousand years.
Dark Armour|vest+moon-sun|void|It drinks the light, and most blows with it.
Corona Mail|vest+sun|flame|Every ring was tempered in the rim of a sun.
Spark Plate|vest+focused-lightning|light|Throws sparks at whoever strikes it.
Living Armour|vest+cog|steel|It braces itself before the blow lands.
Dread Plate|vest+monster-skull|void|Few dare to swing at it in earnest.
Bastion Plate|vest+castle-emblem|frost|A city wall, cut down to size.
Castrel’s Shell|beetle|earth|Shed by the great beetle, and still without a scratch.
Aegis Armour|vest+eyeball|light|Its eye sees every blow coming.
Crystal Armour|vest+crystals|frost|Grown in a cave over a hundred winters.
Ever-Changing Hide|vest+nodular|wind|No weapon wounds it twice in the same way.
Dark Beast Shell|spiral-shell|void|Torn from a thing that lives beyond the Dark Gate.
Cosmic Armour|vest+kaleidoscope|star|Stars drift slowly under its surface.
Scorching Armour|vest+fire|flame|Blades melt a hand’s breadth away from it.
Lumaron Bracelet|ring+shield|steel|The sign of the guard, worn on the left wrist.
Shield of Victory|round-shield|light|A small charm that has never been on the losing side.
Guardian Crystal|emerald|wind|Grows warm when danger is near.
Phantom Barrier|barrier|storm|A wall that is there only when it is needed.
Pyramid Ward|pyramids|earth|Its point finds the weak spot of any guard.
Fusion Bracelet|ring+cycle|star|Two bands that wear as one.
Lion’s Eye Ring|ring+lion|light|Lends its wearer the patience of a hunter.
Curious Clockwork|clockwork|steel|Nobody has found the end of its uses.
Hourglass of Haste|hourglass|frost|The sand in it runs a little faster than the world.
Dark Spark|small-fire|void|A flame that gives cold and shadow.
Staff of Mercune|crystal-wand|storm|It hurries the hand and the thought behind it.
Shield of Peloki|zebra-shield|earth|Carved by an island people who feared nothing.
Storm Hammer|large-hammer|storm|Small enough for a belt, loud enough for a mountain.
Nightmare Web|spider-face|void|Spun in one night from the nightmares of a city.
Statue of Yaolo|ankh|wind|The little god smiles when its bearer strikes true.
Demon God’s Crystal|crystal-cluster|flame|Something inside it is always awake.
Soul Core|implosion|frost|A splinter of the spark that lights the tower.
Lumaron Cape|cape|steel|Keeps off the rain, and the odd stray bolt.
Moon-and-Star Cape|cape+moon-sun|storm|At night its wearer is hard to tell from the sky.
Rainbow Cape|cape+sunbeams|star|Dazzles whoever tries to take aim.
Windswept Cape|cape+fluffy-swirl|frost|Always blows in a wind of its own.
Ancient Dragon Wings|dragon-wing|earth|They no longer fly, but they remember how to swerve.
Zevi Cape|cape+feather-wing|wind|Sewn from the feathers of the swiftest bird of the peaks.
Cape of the Moon Goddess|cape+fairy|frost|Spells slide off it like moonlight off water.
Living Steel Arm|robot-arm|steel|It pulls its wearer aside without being asked.
Wings of Rekenny|feathered-wing|light|A gift from the keeper of the high nests.
Zansen Cape|cape+raven|storm|Its hem scatters into birds when it is struck.
Phantom Cape|cape+aura|star|Its wearer always stands a step from where they seem to.
Heir’s Cape|cape+queen-crown|light|Handed down through forty guardians.
Cape of Burning Courage|cape+fire|flame|It burns for as long as its wearer will not yield.
Dark Energy Cape|cape+energise|void|Woven from the very force that it turns away.
Unruly Wings|dragonfly|wind|Four wings, and each has a mind of its own.
Cape of Revenge|cape+batwings|flame|It forgets no blow that was ever aimed at it.
Cape of the Last Day|cape+angel-wings|void|Made for the last guardian who will stand.
""".strip().split("\n")]
PER_PART = 17
STATS = ["HP", "Attack", "PhysicsDefense", "MagicDefense", "Dodge", "IgnoreDefense", "CritChance", "ColdDown"]
# By body part: its two stats at quality 1 and level 1. Ratings count as X / (X + 1000), 30 ColdDown are 1 percent.
PART_STATS = {1: dict(Attack=14 * UNIT, CritChance=14), 2: dict(HP=140 * UNIT, PhysicsDefense=8),
              3: dict(IgnoreDefense=12, ColdDown=30), 4: dict(MagicDefense=8, Dodge=9)}
# Extra attributes, four ids each, in the order that the game fixes: caption, least value, body part.
EXTRAS = [
    ("Attack", 8 * UNIT, 1), ("HP", 90 * UNIT, 2), ("Physical defence", 5, 2), ("Spirit defence", 5, 2), ("Dodge", 6, 4),
    ("Critical", 8, 1), ("Pierce", 8, 1), ("Haste", 15, 3), ("Armour break", 4, 1), ("Ward break", 4, 1),
    ("Critical guard", 8, 2), ("Accuracy", 8, 1), ("Pierce guard", 8, 2), ("Toughness", 3, 2), ("Critical", 8, 3),
    ("Pierce", 8, 3), ("Armour break", 4, 3), ("Ward break", 4, 3), ("Accuracy", 8, 3), ("Critical guard", 8, 4),
    ("Pierce guard", 8, 4), ("Toughness", 3, 4), ("Physical defence", 5, 4), ("Spirit defence", 5, 4)]
# What a hero's page doesn't show is explained where it comes from, by body part.
EXPLAINED = {3: " Pierce gets past defences, haste shortens cool-downs."}
BREAK_PLASMA = 200
TOP_LEVEL = 30
# Quality 6 reads its prices from this many rows further down.
TOP_QUALITY_ROWS = 29

# Percent that each star after the first adds, beside a gain of the first stat; the third adds a skill.
EXTRA_SHARE, TOP_STARS = 5.0, 5
# In the order of the attribute table: name, glyph, theme, stat, caption, what it raises in a player's words.
ZECTERS = [
    ("Root of Ruin", "bomb-explosion", "flame", "Attack", "攻击加成", "attack"),
    ("Molten Heart", "gear-heart", "flame", "HP", "生命加成", "health"),
    ("Future Bond", "chain", "steel", "PhysicsDefense", "物防加成", "physical defence"),
    ("Void Scale-Claw", "spiked-tentacle", "void", "MagicDefense", "能防加成", "spirit defence"),
    ("Ancient Monolith", "tombstone", "earth", "Dodge", "闪避加成", "dodge"),
    ("Factor of Rebirth", "regeneration", "wind", "CritChance", "暴击加成", "critical chance"),
    ("Dimension Shard", "kaleidoscope", "star", "IgnoreDefense", "穿刺加成", "pierce"),
    ("Breath of Light", "sunbeams", "light", "ColdDown", "冷却加成", "haste"),
    ("Quantum Core", "radioactive", "frost", "CritDamage", "暴伤加成", "critical damage")]


@functools.cache
def extras():
    """The rows of EquipmentsReset."""
    return [dict(ID=4 * group + colour, Attribute=caption, Value=value * colour,
                 Probability=(40, 30, 20, 10)[colour - 1], Type=part, Color=colour)
            for group, (caption, value, part) in enumerate(EXTRAS) for colour in range(1, 5)]


def piece(index):
    name, _, _, describe = PIECES[index]
    part, place = index // PER_PART + 1, index % PER_PART
    describe += EXPLAINED.get(part, "")
    quality = place // 3 + 1
    row = dict(ID=6001 + index, Name=name, Icon="equipment-%d" % (6001 + index), Describe=describe, Part=part, Race=0,
               Price=200 * quality**2, Level=1, Quality=quality, Attribute1=0, Attribute2=0)
    row.update(dict.fromkeys(STATS, 0.0))
    # The pieces of one quality lean to one of their two stats, or to neither.
    for (stat, amount), lean in zip(PART_STATS[part].items(), (1, -1)):
        row[stat] = float(round(amount * (0.6 + 0.4 * quality) * (1 + 0.1 * lean * (0, 1, -1)[place % 3])))
    row.update({stat + "Inc": round(row[stat] * 0.12, 2) for stat in STATS})
    row.update(UpId=[0], UpPrice=0, AttributeId=0, AttributeValue=0)
    if quality == 6:
        extra = [e for e in extras() if e["Type"] == part and e["Color"] == 4][place % 3]
        row.update(AttributeId=extra["ID"], AttributeValue=extra["Value"])
    return row


@functools.cache
def pieces():
    """The rows of Equipments."""
    rows = [piece(index) for index in range(len(PIECES))]
    for row in rows:
        if row["Quality"] == 5:
            row["UpId"] = [e["ID"] for e in rows if e["Quality"] == 6 and e["Part"] == row["Part"]]
            row["UpPrice"] = BREAK_PLASMA
    return rows


def level_price(row):
    """The first levels take gold alone, so that a new player can try it; quality 6 takes plasma as well."""
    top = row > TOP_QUALITY_ROWS
    materials = [row // 4, max(0, row - 8) // 6, (row - TOP_QUALITY_ROWS + 2) // 3 if top else 0]
    return dict(Strenglevel=row, GoldCount=100 * row + 20 * row * row, TotalDiamond=4 + row + 2 * sum(materials),
                Material1=materials, Material2=[0], Prob=min(100, max(45, 105 - row)))


def zecters():
    rows = []
    for i, (name, _, _, stat, _, raises) in enumerate(ZECTERS):
        row = dict(ID=6501 + i, Name=name, Icon="zecter-%d" % (6501 + i), Quality=1, Price=1000, Exp=200,
                   Describe="Raises its wearer’s %s. From three stars on it also lends a skill." % raises)
        row.update({other[3]: 4.0 if other[3] == stat else 0.0 for other in ZECTERS}, Increase=2.0)
        rows.append(row)
    table("Zecter", rows)
    # The backpack counts a share of 1 percent as 200.
    shares = sorted({share for row in rows for share in [EXTRA_SHARE] + [
        row[zecter[3]] + row["Increase"] * step for zecter in ZECTERS for step in range(TOP_STARS) if row[zecter[3]]]})
    content_file("texts/english/zecters.txt", "\n".join("zecter|%d\n  +%d%%" % (200 * share, share) for share in shares))
    chances = [15, 30, 45, 60, 70, 80, 88, 93, 100]
    table("ZecterAttribute", [
        dict(ID=i + 1, Attribute=zecter[4], Value=EXTRA_SHARE, Probability=chances[i]) for i, zecter in enumerate(ZECTERS)]
          + [dict(ID=10, Attribute="Zecter skill", Value=178.0, Probability=0)])


def make():
    table("Equipments", pieces(), tag="Equipment")
    table("EquipmentsReset", extras())
    table("Strengthening", [level_price(row) for row in range(1, TOP_QUALITY_ROWS + TOP_LEVEL + 11)])
    zecters()
    content_file("sprites/equipment/pieces.xml", sheet(
        [worn(row["Icon"], picture, COLOURS[theme]) for row, (_, picture, theme, _) in zip(pieces(), PIECES)]
        + [on_plate("zecter-%d" % (6501 + i), "circle", zecter[1], COLOURS[zecter[2]])
           for i, zecter in enumerate(ZECTERS)]))
