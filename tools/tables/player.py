"""The player's levels, achievements and the hero's journey."""
from .common import STARRED, table

TOP_LEVEL = 30
COLUMNS = """
MissionTag MissionType LevelID LevelType LevelPassedTimes EquipmentID EquipmentQuality EquipmentLevelUpTimes
EquipmentAmount RoleID RoleLevel RoleQuality RoleAmount RuneQuality RuneAmount PlayerLevel CardQuality CardAmount
DailyAmount AwardGold AwardDiamond AwardVigor AwardPlayerExp AwardItemID AwardItemNumber Teach""".split()
# Values of MissionTag, MissionType and LevelType.
DAILY, GROWTH, HEROES, GEAR, JOURNEY = range(1, 6)
EQUIPMENT, ROLE, RUNE, CARD, PLAYER, LEVEL, DAILY_COUNT, LESSON = range(1, 9)
STORY, TOWER, PRISON, ARENA, SMITHING, GUARD = range(1, 7)
# The game ends the journey with this row.
LAST_STEP = 125
HESKER = 5002  # every player summons him
SMALL_CHIP, MIDDLE_CHIP, LARGE_CHIP, ENERGY_CORE, SPARK_CRYSTAL = 4, 5, 6, 18, 19
SUMMON_STONE, SUPER_STONE, TIES_CORE, PLASMA = 22, 23, 28, 2032
FRAGMENTS = 200  # universal ones; on the journey those of its hero
RUNE_PACK, EQUIPMENT_PACK, GOOD_EQUIPMENT_PACK, ZECTER_PACK, CARD_PACK = 4001, 4002, 4003, 4005, 4008
GRADES = {2: "good (green)", 3: "rare (blue)", 4: "epic (purple)", 5: "legendary (orange)"}
NUMERALS = "I II III IV V VI VII VIII IX X XI XII XIII XIV XV".split()


def level_up_exp(level):
    """Experience for the step from this level. The first six come with the first chapter; then the curve gets steeper."""
    return 10 * round((4 + 2.5 * level**1.5) * max(1, level / 6)**0.8)


# A row has one main reward: the screens show the first only, and the journey gives no other.
def gold(amount):
    return dict(AwardGold=amount)


def diamonds(amount):
    return dict(AwardDiamond=amount)


def energy(amount):
    return dict(AwardVigor=amount)


def item(number, amount=1):
    return dict(AwardItemID=number, AwardItemNumber=amount)


def row(name, describe, tag, kind, reward, **goal):
    return dict(dict.fromkeys(COLUMNS, 0), Name=name, Describe=describe, MissionTag=tag, MissionType=kind, **reward, **goal)


def counted(amount, one, many):
    return one if amount == 1 else many % amount


def daily():
    plays = [("Patrol", "Win or sweep 5 story stages today.", STORY, 5, energy(20)),
             ("Tower Watch", "Win a fight in the Spark Tower today.", TOWER, 1, item(SPARK_CRYSTAL, 3)),
             ("Warden", "Win a Prison mission today.", PRISON, 1, item(ENERGY_CORE, 5)),
             ("Challenger", "Fight 3 Qualifying duels in the Arena today.", ARENA, 3, diamonds(20))]
    rows = [row(name, words, DAILY, LEVEL, reward, LevelType=mode, LevelPassedTimes=times)
            for name, words, mode, times, reward in plays]
    rows += [
        row("Smith", "Upgrade equipment 3 times today.", DAILY, LEVEL, gold(3000), LevelType=SMITHING,
            EquipmentLevelUpTimes=3),
        row("Good Start", "Reach 2 of today’s goals.", DAILY, DAILY_COUNT, item(MIDDLE_CHIP, 2), DailyAmount=2),
        row("Full Day", "Reach 5 of today’s goals.", DAILY, DAILY_COUNT, item(SUMMON_STONE), DailyAmount=5)]
    return [dict(goal, AwardPlayerExp=30) for goal in rows]


def growth():
    levels = (3, 5, 7, 10, 12, 15, 18, 20, 22, 25, 28, TOP_LEVEL)
    rows = [row("Rising Star " + NUMERALS[n], "Reach player level %d." % level, GROWTH, PLAYER, diamonds(10 * level),
                PlayerLevel=level) for n, level in enumerate(levels)]
    return rows + [
        row("Master Smith " + NUMERALS[n], "Upgrade equipment %d times." % times, GROWTH, EQUIPMENT,
            item(ENERGY_CORE, 10 + times // 5), EquipmentLevelUpTimes=times, AwardPlayerExp=40)
        for n, times in enumerate((10, 30, 60, 120, 250, 500))]


def heroes():
    rows = [row("%s Company %s" % (STARRED[stars].title(), NUMERALS[n]),
                counted(amount, "Have a %s hero." % STARRED[stars], "Have %%d %s heroes." % STARRED[stars]), HEROES, ROLE,
                item((FRAGMENTS, TIES_CORE, SUPER_STONE, SUPER_STONE)[n], (5 * stars, 2 * stars, 1, 2)[n]),
                RoleQuality=stars, RoleAmount=amount, AwardPlayerExp=20 * stars)
            for stars in range(2, 7) for n, amount in enumerate((1, 3, 6, 10))]
    # Without a hero named, the game would ask for as many heroes as the level says.
    return rows + [
        row("Veterans " + NUMERALS[n], "Bring Lumaron Hesker to level %d." % level, HEROES, ROLE,
            item(LARGE_CHIP, level // 2), RoleID=HESKER, RoleLevel=level, RoleAmount=1, AwardPlayerExp=5 * level)
        for n, level in enumerate((10, 20, 40))]


def gear():
    rows = []
    for quality, grade in GRADES.items():
        article = "an" if grade.startswith("e") else "a"
        for n, amount in enumerate((1, 5, 15)):
            rank, worth = NUMERALS[3 * (quality - 2) + n], quality * (n + 1)
            rows += [
                row("Armoury " + rank, counted(amount, "Obtain %s %s piece of equipment." % (article, grade),
                                               "Obtain %%d %s pieces of equipment." % grade), GEAR, EQUIPMENT,
                    item(SPARK_CRYSTAL, 2 * worth), EquipmentQuality=quality, EquipmentAmount=amount),
                row("Crystal Finder " + rank, counted(amount, "Find %s %s crystal." % (article, grade),
                                               "Find %%d %s crystals." % grade), GEAR, RUNE,
                    gold(2000 * worth), RuneQuality=quality, RuneAmount=amount),
                row("Card Collector " + rank, counted(amount, "Obtain a %s card." % STARRED[quality],
                                                      "Obtain %%d %s cards." % STARRED[quality]), GEAR, CARD,
                    diamonds(10 * worth), CardQuality=quality, CardAmount=amount)]
    return [dict(goal, AwardPlayerExp=30) for goal in rows]


def step(name, describe, kind, reward, **goal):
    return row(name, describe, JOURNEY, kind, reward, **goal)


def stage(name, number, reward):
    return step(name, "Win stage %d-%d, even if you have won it before." % ((number - 1) // 9 + 1, (number - 1) % 9 + 1), LEVEL, reward, LevelType=STORY,
                LevelID=number, LevelPassedTimes=1)


def hero_level(name, level, reward):
    return step(name, "Bring your journey’s hero to level %d." % level, ROLE, reward, RoleID=-1, RoleLevel=level)


def hero_stars(name, stars, reward):
    return step(name, "Advance your journey’s hero to %d stars." % stars, ROLE, reward, RoleID=-1, RoleQuality=stars)


def smith(name, times, reward):
    return step(name, counted(times, "Upgrade a piece of equipment.", "Upgrade equipment %d times."), EQUIPMENT,
                reward, EquipmentLevelUpTimes=times)


def bless(name, times, reward):
    return step(name, "Explore for crystals %d times." % times, RUNE, reward, RuneQuality=-1, RuneAmount=times)


def play(name, describe, mode, times, reward, teach=0):
    return step(name, describe, LEVEL, reward, LevelType=mode, LevelPassedTimes=times, Teach=teach)


def lesson(name, describe, teach, reward):
    """`teach` is one more than the number of the tutorial that the step plays."""
    return step(name, describe, LESSON, reward, Teach=teach)


def journey():
    return [
        lesson("Setting Out", "Just set out, and your first reward is ready at once.", 1, item(SMALL_CHIP, 5)),
        lesson("A Little Stronger", "Learn how experience chips raise a hero.", 2, gold(3000)),
        stage("Among Mossy Stones", 2, item(EQUIPMENT_PACK)),
        lesson("What the Bag Holds", "Learn what your bag is for.", 4, diamonds(30)),
        lesson("Dressed for Battle", "Learn how a hero puts on equipment.", 3, item(ENERGY_CORE, 5)),
        stage("The Raiders’ Camp", 3, item(MIDDLE_CHIP, 3)),
        hero_level("Finding Your Feet", 5, item(FRAGMENTS, 10)),
        smith("The First Spark", 1, gold(5000)),
        stage("The Old Orchard", 5, item(SUMMON_STONE)),
        lesson("A Call to the Stars", "Learn how heroes are summoned.", 6, item(FRAGMENTS, 10)),
        hero_level("No Longer a Recruit", 8, gold(20000)),
        hero_stars("A Second Star", 2, diamonds(60)),
        bless("Crystal Light", 3, item(RUNE_PACK)),
        stage("The Valley Is Free", 9, item(GOOD_EQUIPMENT_PACK)),
        play("Behind Bars", "Take on a Prison mission.", PRISON, 1, item(CARD_PACK), teach=7),
        lesson("The Bureau", "Learn what cards do for your heroes.", 8, item(CARD_PACK)),
        hero_level("Seasoned", 12, energy(40)),
        smith("Hammer and Anvil", 5, item(ENERGY_CORE, 15)),
        play("Into the Arena", "Fight a Qualifying duel in the Arena.", ARENA, 1, diamonds(60), teach=9),
        stage("Into Ember Gulch", 12, item(FRAGMENTS, 20)),
        hero_level("Trusted", 16, item(LARGE_CHIP, 3)),
        stage("Down the Mine", 14, gold(30000)),
        play("The Spark Tower", "Fight in the Spark Tower.", TOWER, 1, item(ZECTER_PACK), teach=10),
        bless("A Handful of Light", 8, item(FRAGMENTS, 20)),
        hero_stars("A Third Star", 3, diamonds(100)),
        stage("The Canyon Is Free", 18, item(SUPER_STONE)),
        play("On Guard", "Go on guard duty once.", GUARD, 1, item(SPARK_CRYSTAL, 10), teach=11),
        hero_level("Well Known", 22, item(CARD_PACK)),
        step("A Better Hand", "Raise a card by one star.", CARD, gold(40000), CardQuality=-1, CardAmount=1),
        smith("Fine Work", 12, item(TIES_CORE, 5)),
        stage("The Frozen Airship", 23, energy(60)),
        play("Regular Visitor", "Take on 3 Prison missions.", PRISON, 3, item(FRAGMENTS, 40)),
        stage("The Bay Is Free", 27, item(LARGE_CHIP, 8)),
        hero_level("Famous", 30, item(FRAGMENTS, 40)),
        hero_stars("A Fourth Star", 4, diamonds(150)),
        play("Crowd’s Favourite", "Fight 5 Qualifying duels in the Arena.", ARENA, 5, item(PLASMA, 30)),
        stage("The City Is Free", 36, item(SUPER_STONE, 2)),
        hero_level("A Living Legend", 40, gold(100000)),
        stage("The Peaks Are Free", 45, item(FRAGMENTS, 80)),
        hero_level("Guardian of the Light", 50, item(SUPER_STONE, 3)),
        stage("Journey’s End", 54, diamonds(600))]


def make():
    table("UserLevelUp", [dict(level=n, levelExp=level_up_exp(n)) for n in range(1, TOP_LEVEL + 1)])
    rows = daily() + growth() + heroes() + gear() + journey()
    assert len(rows) == LAST_STEP
    table("Achievement", [dict(ID=i + 1, **values) for i, values in enumerate(rows)])
