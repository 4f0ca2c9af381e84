"""Where battles are fought: the look of each place and the plan of each scene. arenas.py builds the scenes.

Props are parts of content/parts/battle/scenery.xml, grounds are materials of content/materials.xml."""
import dataclasses

from .common import UNIT


@dataclasses.dataclass
class Place:
    scene: str  # the names of its scenes begin so
    ground: str  # materials "GROUND floor", "GROUND land", "GROUND patch" and, between areas, "GROUND road"
    sky: tuple  # above, at the horizon, ambient light
    sun: str
    rim: str  # colour of the band round an area, and of the seal on its floor: never red, which means a mark
    glow: str  # of doors and markings
    edge: str  # the prop that fences areas in
    tall: list  # props that stand where they hide nobody
    low: list  # props that may stand anywhere outside
    litter: list  # small things on the floor
    horizon: str
    stone: str  # colour of torches, of the boss's shrine, and of the stones on a road
    is_paved: bool = False  # its road is straight, and has no loose stones
    depth: float = 0.3  # how far the land lies below the floor; below 2, props stand on it without a base
    weather: str = ""  # attributes of a particle system over each area
    traps: tuple = ()  # of the areas of its longest scene, in turn


def rock(colour):
    return 'boulder color="#%s"' % colour


VALLEY = Place(
    "Valley", "valley", ("3F7FD6", "BFE0EE", "5F6F96"), "FFE6B8", "4C5040", "7FE8FF", 'edge-stone color="#7C8288"',
    ['pine color="#2C6244"', 'oak color="#3F7F3C"', 'oak color="#6B8F32"', 'pine color="#25553F"'],
    ['bush color="#3A7440"', rock("6F767E"), 'bush color="#557F36"', "stump", "toadstool"],
    ['tuft color="#5E8F3E"', 'flowers color="#F2E27A"', 'pebbles color="#8A8578"', 'flowers color="#E89AC0"'],
    'far-hill color="#3C6F55"', "868270", traps=("", "tree-monster", ""))
CANYON = Place(
    "Canyon", "canyon", ("C9734A", "F2C894", "686490"), "FFE4BC", "4E3C2C", "FFC65A", 'edge-stone color="#8F4A30"',
    ['mesa color="#A04E30" band="#C9834E"', "cactus", 'mesa color="#8A4029" band="#B56B40"'],
    [rock("8F4A30"), rock("A8643C"), "ribs", 'bush color="#77703A"'],
    ['pebbles color="#7A4630"', 'tuft color="#A8934E"', 'crack color="#583824"'], 'far-mesa color="#9A5238"', "967A5E",
    weather='color="#F0C89060" size="0.5" speed="6" rate="8"', traps=("trap-gear", "trap-gear", ""))
BAY = Place(
    "Bay", "bay", ("27488C", "A9CFE6", "56699E"), "FFF0DC", "C4D8E8", "8FFFE0", 'edge-shard color="#86C4E6"',
    ['iceberg', 'spire color="#74B8E6"', "snow-pine"], ["floe", "floe", 'crystals color="#8FD4F4" base="#C4D8E8"'],
    ['pebbles color="#B4CCE0"', 'shards color="#A8DCF6"', 'crack color="#A8D0EC"'], 'far-peak color="#9DBAD8"', "90AAC0", depth=1.2,
    weather='color="#FFFFFFD0" size="0.45" speed="4" rate="22"')
CITY = Place(
    "City", "city", ("2B3350", "C08A62", "5A6184"), "FFD2A0", "B8902E", "FFB040", "edge-barrier",
    ['tower-block color="#4A5468"', "chimney", 'tower-block color="#5E5250"', "street-lamp", 'tank color="#5F7478"'],
    ['container color="#8F4A38"', 'container color="#3A6280"', "barrels", "pipes"],
    ["vent", 'pebbles color="#3A3E48"'], 'far-tower color="#3C4258"', "6A707E", is_paved=True, traps=("trap-gun", "trap-gun", "trap-gear"))
PEAKS = Place(
    "Peaks", "peaks", ("232C5C", "8E9CCB", "5E6890"), "F4ECE8", "3A4060", "B8A0FF", 'edge-post color="#8C90A8" light="#B8A0FF"',
    ['crag color="#4A5072"', 'crag color="#3E4464"', 'stone-column color="#9A9EB6"'], ['cloud', 'cloud', 'drift-rock'],
    ['pebbles color="#464C68"', 'shards color="#A890F0"', 'tuft color="#4F7A78"'], 'far-peak color="#4A5280"', "70748A", is_paved=True, depth=16,
    weather='color="#C0D0FF90" size="0.5" speed="40" rate="30" form="Spark"', traps=("trap-dianci", "trap-dianci", ""))
GATE = Place(
    "Gate", "gate", ("170F26", "6E2C3A", "706494"), "FFD4BC", "1E1826", "FF5A8C", 'edge-shard color="#54406C"',
    ['obelisk light="#FF5A8C"', 'spire color="#33284A"', "dead-tree"], [rock("2A2234"), "brazier", "lava-pool", "lava-pool"],
    ["embers", 'pebbles color="#2A2432"'], 'far-peak color="#241A32" cap="#FF6A30"', "5A5068", is_paved=True,
    weather='color="#FF9040E0" size="0.4" speed="3" rate="14" material="fire"',
    traps=("trap-dianci", "tree-monster", "trap-gun"))
CHAPTERS = [VALLEY, CANYON, BAY, CITY, PEAKS, GATE]

TEMPLE = dataclasses.replace(
    VALLEY, ground="temple", stone="B8AE98", rim="8A7A58", glow="FFD35C", edge='edge-post color="#B8AE98" light="#FFD35C"',
    tall=['stone-column color="#C8BEA8"', 'pine color="#2C6244"', 'oak color="#B0683A"'], litter=['tuft color="#5E8F3E"'])
NIGHT_ROAD = dataclasses.replace(
    VALLEY, sky=("1B2450", "D8845A", "525C98"), sun="F0D0B0", low=VALLEY.low + ["brazier"],
    weather='color="#FFE890E0" size="0.35" speed="1" rate="6" material="spark"')
PRISON = dataclasses.replace(
    CITY, ground="prison", stone="566A74", sky=("10182A", "35505E", "56708A"), sun="CFE8FF", rim="2E6E70", glow="5AFFD0", edge="edge-bars",
    tall=["cage", 'obelisk light="#5AFFD0"', "cage"], low=["barrels", "pipes", 'container color="#3C4A54"'])
TOWER = dataclasses.replace(
    PEAKS, ground="tower", stone="C8BEA8", sky=("3A5FB8", "F4D8A8", "6C74A4"), sun="FFE8C0", rim="B8902E", glow="FFD35C", weather="",
    edge='edge-post color="#C8BEA8" light="#FFD35C"', tall=['spire color="#C89838"', 'stone-column color="#C8BEA8"', 'cloud'], litter=['shards color="#FFD870"'])
ABYSS = dataclasses.replace(
    GATE, ground="abyss", sky=("0A0A22", "2C2A6A", "5A56A0"), sun="D0C8FF", glow="6AD8FF", depth=16,
    tall=['obelisk light="#6AD8FF"', 'crag color="#262448"'], low=["drift-rock"], litter=['shards color="#6AB8F0"'],
    horizon='far-peak color="#1A1840" cap="#6AD8FF"', weather='color="#80C8FFC0" size="0.4" speed="2" rate="12" material="frost"')


@dataclasses.dataclass
class Scene:
    place: Place
    areas: list  # (radius, the heading in degrees on which it is reached from the one before)
    kind: str = "KillBoss"
    level: str = ""  # further attributes of its LevelManger
    inside: str = ""  # further elements: in the LevelManger
    extra: str = ""  # and in the middle of the last area
    has_boxes: bool = False
    has_traps: bool = False
    trap_damage: int = 0

    @property
    def boxes(self):
        return 2 * len(self.areas) if self.has_boxes else 0


def arena(place, radius=44, **rest):
    return Scene(place, [(radius, 0)], **rest)


SCENES = {}
for number, chapter in enumerate(CHAPTERS):
    side = 1 if number % 2 else -1
    SCENES[chapter.scene + "Trail"] = Scene(chapter, [(36, 0), (40, (25, 55, 0)[number % 3] * side)], has_boxes=True)
    SCENES[chapter.scene + "Depths"] = Scene(chapter, [(34, 0), (38, -70 * side), (40, 15 * side)], has_boxes=True,
                                             has_traps=True, trap_damage=UNIT * (15 + 25 * number))
    SCENES[chapter.scene + "Lair"] = arena(chapter, has_boxes=True)
GUARD_CHESTS = {4008: 50, 4005: 30, 4002: 15, 4001: 5}
SCENES.update(
    jiaoxue=Scene(NIGHT_ROAD, [(38, 0), (30, 20), (30, -25), (36, 0)], "Guide"),
    SkillShow=arena(TEMPLE, 38, kind="TestMod"),
    ProvingGround=arena(TEMPLE),
    PVP=arena(TEMPLE, 40, kind="PVP"),
    MultiPVP=arena(TOWER, 46, kind="MultiPvP"),
    Prison=Scene(PRISON, [(34, 0), (38, 0)], "KillAllEnemy"),
    SparkTower=arena(TOWER, 40),
    GuardPost=arena(NIGHT_ROAD, kind="LimitTime", level='limitTime="1200"', inside="".join(
        '<bossDrops id="%d" weight="%d"/>' % chest for chest in GUARD_CHESTS.items())),
    Abyss=arena(ABYSS, 46, level='isSpeciaBoss="true"', extra="<boss-summons/>"))
