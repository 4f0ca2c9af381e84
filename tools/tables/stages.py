"""Stages with their waves and chests."""
import functools

from .common import table, text
from .roster import HEROES, fragment

CHAPTERS = ["Green Valley", "Red Canyon", "Frozen Bay", "Iron City", "Storm Peaks", "Dark Gate"]
PLACES = [
    "Landing Site", "Broken Bridge", "Quiet Grove", "Watchtower", "Old Mine", "Crossroads", "Hidden Path", "Last Camp",
    "Lair"]
# Battle scenes: one a chapter, one for bosses of other modes. Each has two areas.
SCENES = ["Scene01", "Scene02", "Scene03", "Scene04", "Scene05", "Scene06"]
ARENA = "Scene07"
PROPS = [4, 5, 6, 7, 9, 11, 12, 18, 19, 20, 22]
# World bosses by weekday.
BOSSES = [5031, 5032, 5033, 5034, 5035, 5030, 5042]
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


@functools.cache
def maps():
    """The rows of Map; made once, whoever asks first."""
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
    return MAPS


def make():
    table(
        "Map", maps(), short=True, keep=("DropDebrisID", "DropDebrisProbability", "CardQuality", "ZecterQuality",
                                       "PlayerExp", "RoleExp", "Money", "power"))
    table("sceneInfo", WAVES, tag="Wave")
    table("SceneBox", [
        dict(ID=i + 1, MapID=m["MapID"], Scene=m["Scene1"], Money=20, BoxID=box, Items=PROPS[(i + box) % 11],
             Droprate=20 + 5 * box) for i, (m, box) in enumerate((m, b) for m in MAPS if m["MapID"] < 55
                                                                 for b in (1, 2, 3))], tag="Box")
