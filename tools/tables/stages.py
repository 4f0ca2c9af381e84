"""Stages: their rows, the waves in each area of their scenes, and what their boxes hold."""
import functools

from . import enemies, equipment, heroes, player, world_bosses
from .common import chance, refuse_twins, table, text
from .places import CHAPTERS, SCENES
from .roster import HEROES, fragment

ELITE, STORY_STAGES, FIRST_CHAPTER = 1000, 54, 9
DIAMOND, PLASMA, TIE_CORE = 1, 2032, 28
CHIPS = [4, 5, 5, 6, 6, 6, 7]  # hero experience, by chapter; elite stages give the next one
CHIP_COPIES = {4: 150, 5: 300, 6: 500, 7: 150}  # expected, in hundredths
SUPPLIES = [18, 19, 22, 20, 9]
SCROLLS = [11, 12, 13, 14, 15, 15]  # rare in the elite stages of each chapter
TICKETS = {27: 57, 36: 58, 54: 59}  # for the first elite win
RUNES = [1001, 1002, 1003]
CAPSULES = range(90, 100)
TOWER_PACKS = [4005, 4006, 4007]
HEALTH_CUP = -1
# Vitreon, Emberlyn and Tanklor: one of them leads the player's team from the start.
TRAVELLERS = (5015, 5016, 5017)
WORLD_BOSS_PLASMA = [60, 200, 500]  # by rank; a flash card takes 10000
# World bosses by weekday.
BOSSES = world_bosses.BOSSES
# Raiders who say nothing in the story: it meets the others at large, or on the player’s side.
INMATES = (5011, 5019, 5020, 5021, 5022, 5023, 5024)
# Who are nobody's boss: the prison and first elite wins give their fragments.
WANDERERS = range(5043, 5061)

# By chapter: each stage's name and boss.
STORY = [[(name, int(boss)) for name, boss in (stage.rsplit(" ", 1) for stage in chapter.split(", "))] for chapter in (
    "Town Road 5002, Mossy Stones 5020, Raiders’ Camp 5012, Shadow Glade 5002, Old Orchard 5001, Whisper Wood 5011, "
    "Hunters’ Trail 5004, Tinder Grove 5024, The High Pass 5021",
    "Wagon Tracks 5012, Stampede Run 5017, Ember Gulch 5016, Sawmill Gorge 5015, Splinter Mine 5020, Bone Flats 5024, "
    "Sunset Mesa 5010, Dry Riverbed 5005, The Furnace 5013",
    "Thin Ice 5022, Mirror Shore 5007, Crystal Grotto 5015, Black Water 5023, Frozen Airship 5004, Shark’s Tooth 5022, "
    "Polar Lights 5009, Drifting Floes 5011, The Glacier Throne 5012",
    "City Gate 5003, Scrap Yard 5020, Gun Alley 5001, Smelting Hall 5013, Trembling Square 5019, Chimney Row 5005, "
    "Crane Docks 5017, Gear Works 5021, The Dynamo 5018",
    "Goat Path 5002, Cloud Bridge 5008, Thunder Ledge 5010, Broken Shrine 5016, Echo Ridge 5011, Star Terrace 5009, "
    "Hail Field 5015, Eye of the Storm 5023, The Summit 5019",
    "Ash Plain 5024, Silent Stair 5007, Hall of Shadows 5006, Lava Moat 5013, Dimming Court 5021, Last Vigil 5008, "
    "Chained Storm 5018, Dragon’s Watch 5019, Umbrak’s Throne 5014")]
# What each stage's boss is doing there.
DEEDS = [chapter.strip().split("\n") for chapter in """
turns back everyone who leaves the town
has dug a nest under the old stones
counts the loot of a week of raids
has stayed behind, and brings the thunder along
hacks at the last trees that still bear fruit
lures travellers off the path with borrowed voices
lies in wait with an arrow on the string
wants this wood for its next bed of embers
holds the only way out of the valley

guards the wagons that fled the valley
drives the herds straight at you
dances, and the whole gulch catches fire
has barred the gorge with fallen timber
gnaws at the props that hold up the mine
adds to the bones every day
watches the whole canyon from the top
fires on anyone who digs for water
stokes the fire that arms the raiders

circles under the ice, waiting for a crack
steps out of your own reflection
grows a new blade from every crystal
reaches up from where the bay never freezes
picks off all who come near the wreck
has a score to settle, and home waters to do it in
pulls the lights down from the sky
hops from floe to floe and sinks each one behind
has taken a crown of ice and means to keep it

has shut the gate and stands before it
is building a new shell out of scrap
leads the patrol through the narrowest street
melts the city’s bells into cannon
shakes the houses with every step
takes aim from behind the smoke
throws whole crates at anyone on the quay
turns the great wheel that drives the machines
drinks the power of the whole city

calls down lightning on the narrow path
lets nobody cross above the clouds
strikes the ledge in time with the thunder
has lit a wild fire on the old altar
speaks from every side at once
is putting out the stars, one by one
sharpens the hail as it falls
keeps the storm turning from its quiet middle
stands between you and the Dark Gate

sleeps lightly under the warm ash
waits on the last step without a sound
holds court among the lost guardians
keeps the moat boiling
has sworn that no light shall pass
keeps one last watch, on the wrong side
has broken loose from all but one chain
guards the door of the throne room
waits for you with all the light that he has stolen
""".split("\n\n")]
# The level of each stage's foes, which no screen shows. Some bosses are far harder than others, and two at once are,
# so these go up and down. What they ask of a team rises in waves: a chapter begins below the end of the one before, and
# from the third on its last stages are for another day (docs/playthrough.md).
FOE_LEVELS = [
    [1, 2, 3, 4, 5, 8, 7, 11, 8],
    [17, 11, 16, 24, 19, 28, 20, 26, 21],
    [18, 36, 30, 41, 38, 56, 50, 50, 41],
    [54, 68, 46, 67, 44, 65, 57, 58, 56],
    [75, 71, 54, 68, 58, 72, 62, 59, 51],
    [82, 87, 59, 128, 86, 120, 87, 84, 72]]
# The same for the elite road, which opens with the fifth chapter, for heroes of level 30.
ELITE_LEVELS = [
    [62, 55, 57, 66, 73, 69, 72, 74, 59],
    [77, 66, 68, 94, 83, 98, 86, 78, 71],
    [85, 71, 82, 81, 83, 94, 84, 89, 67],
    [98, 92, 84, 100, 73, 106, 64, 103, 75],
    [94, 71, 86, 76, 85, 69, 110, 107, 74],
    [94, 105, 95, 114, 92, 110, 99, 76, 73]]
# The level of a mode's foes, by rank. Its page shows the level of the heroes for whom the rank is meant: with the stars
# and the gear of their time they win most times, and now and then not. Here, too, some bosses need a lower level than
# others to be harder. The lowest prisoners are for the day on which the prison opens; towers are also climbed by those
# who don't lead; a chase is fought by a lent hero, who never grows.
PRISON_FOES = [10, 100, 230]  # for 20, 40 and 60
TOWER_FOES = [19, 36, 49, 80, 105, 134, 150, 195, 145]  # for 15 and 8 more each
CHASE_FOES = [62, 62, 58, 44, 49]  # for 20 and 10 more each
CAPSULE_FOES = [38, 93, 115, 141, 115]  # for 25 and 10 more each
if [len(chapter) for chapter in STORY + FOE_LEVELS + ELITE_LEVELS] != [9] * 18:
    raise ValueError("STORY, FOE_LEVELS and ELITE_LEVELS must have six chapters of nine stages: see docs/adding-a-stage.md")
# Who stands beside the boss at the end of each chapter: on elite always, else from the third on.
SECONDS = [5020, 5024, 5022, 5013, 5021, 5019]
# Which of its chapter's scenes each stage is fought in.
ROUTES = [["Trail"], ["Trail"], ["Depths"], ["Trail"], ["Depths"], ["Trail"], ["Depths"], ["Depths"], ["Trail", "Lair"]]
CAPSULE_STORIES = [
    ("Bones in the Sand", "A capsule lay buried with an old warrior. Now he has risen to get it back."),
    ("The Stolen Nest", "Hoxa took a capsule for an egg, and guards it with beak and claw."),
    ("Dravik Awakes", "The capsules answer to one voice. Prove that you may hear it too."),
    ("A Coat of Iron", "Krellax has built two capsules into his armour. Crack it open."),
    ("The Last King", "Noxas has swallowed the last capsule, and calls himself king.")]

# What a blow that red on the ground announces takes of a hero's full health, in percent: by the stage's level, for nine
# levels each, as the story's chapters have them. The fifth chapter's foes have low levels and heavy marks.
MARKED_BLOWS = [9, 20, 25, 25, 30, 25]

MAPS, WAVES, BOXES = [], [], []


def hero_exp(level):
    """In the first chapter a win brings a level. After it a day's wins bring some, and fewer as the days go by."""
    return round(1.3 * heroes.level_up_exp(min(level, FIRST_CHAPTER))) + 35 * max(0, level - FIRST_CHAPTER)


def player_exp(level):
    return round(0.55 * player.level_up_exp(1 + min(level, FIRST_CHAPTER) // 2)) + 2 * max(0, level - FIRST_CHAPTER)


def story_boss(number):
    return STORY[(number - 1) // 9][(number - 1) % 9][1]


def hero_name(form):
    return HEROES[form - 5001][0]


def add_waves(number, scene, area, waves, level, quality, first=1, bounty=None):
    """A wave is a list of (id, count); ids from 5001 are bosses, who carry `bounty` or gold by their level."""
    for wave, entries in enumerate(waves, first):
        for order, (who, count) in enumerate(entries):
            boss = who > 5000
            WAVES.append(dict(
                MapID=number, Scene=scene, Area=area, Waves=wave, Boss=who if boss else 0, Enemy=0 if boss else who,
                Level=level,
                Quality=quality, PointName=order % 2, Money=(bounty or 300 + 30 * level) if boss else 0, Count=count,
                Deley=0 if boss or order == 0 else 1))


def troop_wave(dice, troop, size, elite=0):
    """Many of a kind that marks no ground ahead, a few that do on the flanks: fierce ones in an elite stage."""
    light = dice.choice([kind for kind in troop if not enemies.marks(kind)])
    flanks = size // 2
    return [(light, size - flanks), (enemies.stronger(dice.choice(marking(troop) or [kind for kind in troop if kind != light]), elite), flanks)]


def marking(troop):
    return [kind for kind in troop if enemies.marks(kind)]


def populate(row, scenes, troop, level, quality, size, elite=0):
    """Two waves in each area. In the very last one the bosses are the second, with an escort from stage level 5 on:
    elders in an elite stage."""
    dice = chance(row["MapID"])
    for scene in scenes:
        for area in range(1, len(SCENES[scene].areas) + 1):
            waves = [troop_wave(dice, troop, size, elite), troop_wave(dice, troop, size + 1, elite)]
            if scene == scenes[-1] and area == len(SCENES[scene].areas):
                waves[1] = [(boss, 1) for boss in row["BossID"]] + ([(enemies.stronger(dice.choice(marking(troop) or troop[:1]), 2 * elite), 2)] if level >= 5 else [])
            add_waves(row["MapID"], scene, area, waves, level, quality)


def stage(number, chapter, name, describe, level, scenes, bosses, drops=(), quality=1, debris=(0, 0), gold=None,
          first=(0, 0), guests=()):
    """Adds and answers a row of Map. Drops and debris are (item, expected copies in hundredths)."""
    row = dict(
        MapID=number, MapName=name, MapChapter=chapter, MapLevel=str(level), MapDescribe=describe, EnemyIcon=text(bosses),
        BossID=bosses, DropThingsID=[item for item, _ in drops], DropThingsProbability=[code for _, code in drops],
        DropDebrisID=debris[0], DropDebrisProbability=debris[1], CardQuality=quality, ZecterQuality=quality,
        PlayerExp=player_exp(level), RoleExp=hero_exp(level),
        Money=300 + 90 * level if gold is None else gold, power=120 * level + level * level, MaxDropTimes=5,
        MarkedBlow=MARKED_BLOWS[min((level - 1) // 9, len(MARKED_BLOWS) - 1)],
        Firstdrop=first[0], DropNum=first[1], HeroId=list(guests), HeroProbability=[5] * len(guests))
    row.update({"Scene%d" % (i + 1): scenes[i] if i < len(scenes) else "0" for i in range(5)})
    MAPS.append(row)
    return row


def side_stage(number, chapter, name, describe, level, scene, bosses, strength, foe_level=None, **rest):
    """A stage outside of the story, with troops that fit its level, or `foe_level`."""
    row = stage(number, chapter, name, describe, level, [scene], bosses, **rest)
    level = foe_level or level
    populate(row, [scene], enemies.troop(min(6, 1 + level // 10)), level, strength, 5)


def gear_drop(number, quality):
    """The body parts take turns, so that any four stages in a row dress a hero."""
    pieces = [row for row in equipment.pieces() if row["Part"] == 1 + (number - 1) % 4]
    nearest = min(abs(row["Quality"] - quality) for row in pieces)
    fitting = [row["ID"] for row in pieces if abs(row["Quality"] - quality) == nearest]
    return fitting[number // 4 % len(fitting)]


def first_prize(number, elite):
    boss, ends_chapter = story_boss(number), number % 9 == 0
    if not elite:
        # The tutorial summons Hesker after the first stage, and advances him after the fourth.
        # Whoever leads the team from the start gets near a second star on the first day.
        heroes = {1: 10, 4: 20, 11: 15, 12: 15, 13: 15}
        return (fragment(boss), heroes.get(number, 10)) if number in heroes or ends_chapter else (DIAMOND, 20 + number)
    if number in TICKETS:
        return TICKETS[number], 1
    if number % 3 == 1:
        return fragment(WANDERERS[number // 3]), 10
    return (RUNES[number // 3 % 3], 1) if number % 3 == 2 else (DIAMOND, 50 + number)


def story_stage(number, elite):
    chapter, place = divmod(number - 1, 9)
    name, boss = STORY[chapter][place]
    level = 36 + 2 * number // 3 if elite else number
    scenes = [CHAPTERS[chapter].scene + route for route in ROUTES[place]]
    bosses = [boss] + ([SECONDS[chapter]] if place == 8 and (elite or chapter >= 2) else [])
    drops = [(CHIPS[chapter + elite], CHIP_COPIES[CHIPS[chapter + elite]]), (SUPPLIES[number % len(SUPPLIES)], 60),
             (gear_drop(number, min(5, 1 + (number + 6) // 12 + elite)), 100 if level <= 3 else 25 + 10 * elite)]
    if elite:
        drops += [(TIE_CORE, 100 + 20 * chapter), (SCROLLS[chapter], 2)]
    foe = "%s"
    if HEROES[boss - 5001][1] == "1" or boss in TRAVELLERS:
        foe = "%s, under a spell," if number == 1 else "A shadow of %s"
    foe %= hero_name(boss)
    row = stage(
        ELITE * elite + number, "%d-%d" % (chapter + 1, place + 1), name,
        "%s %s.%s" % (foe, DEEDS[chapter][place], " The best raiders stand guard." if elite else ""), level, scenes,
        bosses, drops, gold=1000 + 150 * level, debris=(fragment(boss), 200 if elite else 120), first=first_prize(number, elite),
        guests=[hero for hero in (5001 + (number + 7 * i) % 10 for i in range(3)) if number > 9 and hero not in bosses])
    # New kinds join one by one through the first chapter.
    troop = enemies.troop(chapter + 1)[:None if elite or chapter else 2 + place // 2]
    foe_level = (ELITE_LEVELS if elite else FOE_LEVELS)[chapter][place]
    populate(row, scenes, troop, foe_level, min(6, 1 + chapter // 2 + elite), min(7, 3 + (number + 6) // 12 + elite), elite)
    if not elite:
        add_boxes(number, scenes, chapter)


def add_boxes(number, scenes, chapter):
    """Elite stages have the boxes of their normal twin. Every second box holds a cup that heals, the others what the
    stage drops anyway: its entry window names nothing else."""
    for scene in scenes:
        for box in range(1, SCENES[scene].boxes + 1):
            item = HEALTH_CUP if box % 2 == 0 else (CHIPS[chapter], SUPPLIES[number % len(SUPPLIES)])[box % 4 == 3]
            BOXES.append(dict(ID=len(BOXES) + 1, MapID=number, Scene=scene, Money=6, BoxID=box, Items=item,
                              Droprate=100 if item == HEALTH_CUP else 35))


def tutorial():
    light, other = enemies.troop(1)[:2]
    stage(0, "0-0", "Skill Show", "Try every skill of a hero.", 1, ["SkillShow"], [], gold=0)
    stage(300, "0-1", "First Steps", "Hold the road to town.", 1, ["jiaoxue"], [5013], gold=0)
    # The lent hero is at its peak: these levels let each lesson take a few blows.
    for area, wave in enumerate(([(light, 3)], [(light, 4), (other, 2)], [(other, 3), (light, 3)]), 1):
        add_waves(300, "jiaoxue", area, [wave], 45, 1)
    add_waves(300, "jiaoxue", 4, [[(5013, 1)]], 60, 5)
    add_waves(0, "SkillShow", 1, [[(light, 3), (other, 2)]] * 30, 45, 1)


def challenges():
    # A poster's level is its rank: 20, 40 or 60. The prison opens for heroes of level 7, so half of the cells have
    # the lowest.
    for i in range(40):
        rank, boss = (0, 1, 2, 0)[i % 4], INMATES[i % len(INMATES)]
        side_stage(101 + i, "P-%d" % (i + 1), "Cell %d" % (i + 1), "%s has broken out and set the others free." %
                   hero_name(boss), 20 * (rank + 1), "Prison", [boss], rank + 1, foe_level=PRISON_FOES[rank],
                   drops=[(3001 + (i + 5 * k) % 20, 100) for k in range(3)],
                   debris=(fragment(WANDERERS[i % len(WANDERERS)]), 100 + 50 * rank))
    towers = zip(("Ash", "Tide", "Stone", "Gale", "Thorns", "Glass", "Iron", "Night", "Sparks"),
                 (5017, 5018, 5019, 5021, 5023, 5024, 5026, 5031, 5042))
    for i, (name, boss) in enumerate(towers):
        side_stage(200 + i, "T-%d" % (i + 1), "Tower of " + name, "%s keeps the top of this tower." % hero_name(boss),
                   15 + 8 * i, "SparkTower", [boss], 1 + i // 2, foe_level=TOWER_FOES[i],
                   drops=[(TOWER_PACKS[i // 3], 100)], gold=3000 + 1200 * i)
    for i in range(5):
        side_stage(801 + i, "C-%d" % (i + 1), "Chase Order %d" % (i + 1), "%s is wanted. Bring the chase to an end." %
                   hero_name(5028 + i), 20 + 10 * i, "ProvingGround", [5028 + i], 1 + i,
                   foe_level=CHASE_FOES[i], drops=[(26, 100)])

    # Only bosses pay on guard duty: each brings gold and a chest. The heroes get no rest, so the fifth chief is
    # below the stage that opens the post. A defeat keeps what was gathered: the last two are there to grow into.
    raiders = [5020, 5012, 5024, 5021, 5019, 5022, 5013]
    levels = [6, 8, 10, 12, 14, 36, 64]
    stage(400, "G-1", "Guard Duty", "Seven chiefs storm the post, each stronger than the last.", 20, ["GuardPost"], raiders)
    dice = chance(400)
    for i, boss in enumerate(raiders):
        waves = [troop_wave(dice, enemies.troop(1 + i // 2), 5), [(boss, 1)]]
        add_waves(400, "GuardPost", 1, waves, levels[i], 1 + i // 4 + i // 6, first=1 + 2 * i, bounty=900 + 300 * i)

    for slot in range(21):
        rank, day = divmod(slot, 7)
        level, boss = enemies.world_boss_level(1201 + slot), BOSSES[day]
        stage(1201 + slot, "W-%d" % (slot + 1), "%s %s" % (("Simple", "Normal", "Hard")[rank], hero_name(boss)),
              "It rises from the abyss once a week.", level, ["Abyss"], [boss],
              [(PLASMA, 100 * WORLD_BOSS_PLASMA[rank]), (19, 200), (CAPSULES[day], 100)])
        add_waves(1201 + slot, "Abyss", 1, [[(boss, 1)]], enemies.world_boss_level(1201 + slot), 6)


def hero_lines():
    # Zirel is offered after stage 4: the first trial is for heroes of that time.
    for i, plasma in enumerate((20, 100, 300, 600, 1000)):
        side_stage(500 + i, "Z-%d" % (i + 1), "Trial %d" % (i + 1), "Win plasma for the fusion of Zirel’s forms.",
                   5 + 15 * i, "ProvingGround", [5014 + i], 1 + i, drops=[(PLASMA, 100 * plasma), (RUNES[i % 3], 30)])
    side_stage(601, "S-1", "The Blade in the Dark", "Sabreth joins only those who have beaten her.", 40,
               "ProvingGround", [5027], 4, drops=[(19, 200), (22, 100)], debris=(fragment(5027), 300))
    for first, hero, skin, badge in ((1100, 5028, 5133, 27), (1103, 5037, 5135, 48)):
        for i in range(3):
            name = hero_name(hero)
            side_stage(first + i, "%s-%d" % (name[0], i + 1), name + "’s Test", "Win badges in a duel with %s." % name,
                       20 + 20 * i, "ProvingGround", [skin if i else hero], 2 * (i + 1), drops=[(badge, 200 + 100 * i)],
                       debris=(fragment(hero), 120))
    for i, (name, story) in enumerate(CAPSULE_STORIES):
        side_stage(1301 + i, "D-%d" % (i + 1), name, story, 25 + 10 * i, "ProvingGround", [5038 + i], 2 + i,
                   foe_level=CAPSULE_FOES[i], drops=[(CAPSULES[i], 200), (CAPSULES[5 + i], 100)])


@functools.cache
def maps():
    """The rows of Map; made once, whoever asks first."""
    for elite in (0, 1):
        for number in range(1, STORY_STAGES + 1):
            story_stage(number, elite)
    tutorial()
    challenges()
    hero_lines()
    refuse_twins("stage ids", (row["MapID"] for row in MAPS))
    return MAPS


def make():
    table("Map", maps(), short=True, keep=("MapID", "DropDebrisID", "DropDebrisProbability", "PlayerExp", "RoleExp", "Money"))
    table("sceneInfo", WAVES, tag="Wave")
    table("SceneBox", BOXES, tag="Box")
