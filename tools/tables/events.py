"""Epic missions, log-in gifts and offers."""
from .common import STARRED, table
from .player import GRADES
from .roster import HEROES, SKINS, skin_fragment


MISSION_COLUMNS = """Type ArerType Count EquipmentId EquipmentLv RoleId RoleStar RuneColor RuneCount CardStar CardCount
ZecterStar ZecterCount ItemId ItemCount""".split()
DIAMOND, GOLD, ENERGY_CORE, SPARK_CRYSTAL, SWEEP_TICKET, LIGHT_STONE, SHINING_STONE = 1, 2, 18, 19, 20, 22, 23
SMALL_CHIP, MIDDLE_CHIP, LARGE_CHIP, TOP_CHIP, SMALL_RESTORER, LARGE_RESTORER = 4, 5, 6, 7, 9, 10
SELECTOR, TIE_CORE, FRAGMENT, PLASMA, HESKER = 24, 28, 200, 2032, 5002
SCISSORS, GOLD_KEY, SOURCE_STONE, HOST_GEM = 31, 32, 60, 61
# Quorlen's levels (35 to 42) and stars (43 to 47) by mission. A star comes before the levels that it allows, and the
# developer's short cuts expect 2 stars and level 20 before mission 11, 3 and 40 before 21, 5 and 50 before 31.
GROWTH = {0: 35, 6: 36, 10: 43, 13: 37, 16: 44, 18: 38, 20: 39, 23: 45, 26: 40, 30: 46, 33: 41, 37: 47, 41: 42}
# Seven missions a chapter: its name, the mode to clear, and what that asks. Guard duty counts, whoever falls.
GUARD_DUTY = 2
CHAPTERS = [("Awakening", 1, "Win %d Prison missions."), ("Challenge", 4, "Win %d Qualifying duels."), ("Ascent", 3, "Win %d fights in the Spark Tower."),
            ("Vigil", GUARD_DUTY, "Go on guard duty %d times."), ("Fellowship", 5, "Win %d battles of the Glory War."), ("Abyss", 6, "Win %d fights of the Grimvor Challenge.")]


def chapter(n):
    """Description, progress label, goal and ordinary reward of each of its missions."""
    _, mode, plays = CHAPTERS[n]
    wins, cores, level, stars = 2 + n // 2, 20 * (n + 1), 5 * (n + 1), (3, 3, 4, 4, 5, 6)[n]
    grade, amount = 1 + (n + 1) // 2, 2 - n % 2
    return [
        (plays % wins, "Duties" if mode == GUARD_DUTY else "Wins", dict(Type=1, ArerType=mode, Count=wins), (DIAMOND, 50 * (n + 1))),
        ("Hand in %d energy cores." % cores, "Cores held", dict(Type=2, ItemId=ENERGY_CORE, ItemCount=cores), (PLASMA, 50 * (n + 1))),
        ("Upgrade a piece of equipment to +%d or beyond." % level, "Level", dict(Type=3, EquipmentLv=level), (GOLD, 20000 * (n + 1))),
        ("Raise Lumaron Hesker to %d stars." % stars, "Stars", dict(Type=4, RoleId=HESKER, RoleStar=stars), (FRAGMENT, 10 * (n + 1))),
        ("Find %d %s crystals." % (2 + n % 2, GRADES[2 + n // 2]), "Crystals", dict(Type=5, RuneColor=2 + n // 2, RuneCount=2 + n % 2), (LIGHT_STONE, n + 1)),
        ("Obtain %s." % ("a %s card", "2 %s cards")[amount - 1] % STARRED[grade], "Cards",
         dict(Type=6, CardStar=grade, CardCount=amount), (TIE_CORE, 5 * (n + 1))),
        ("Obtain a %s zecter." % STARRED[grade], "Zecters", dict(Type=7, ZecterStar=grade, ZecterCount=1), (SHINING_STONE, 1))]


def missions():
    rows = []
    for n, (name, _, _) in enumerate(CHAPTERS):
        for numeral, (task, label, goal, reward) in zip("I II III IV V VI VII".split(), chapter(n)):
            item, count = (GROWTH[len(rows)], 1) if len(rows) in GROWTH else reward
            rows.append(dict(ID=len(rows) + 1, Name="%s %s" % (name, numeral), TaskName=task, TaskInfo=label + " ", TaskReward="",
                             **dict(dict.fromkeys(MISSION_COLUMNS, 0), **goal), RewardItem=item, RewardItemCount=count))
    table("Quorlen", rows)


def login():
    """Each week pays more than the one before; its last day also brings diamonds."""
    week = [(GOLD, 5000), (SMALL_CHIP, 10), (ENERGY_CORE, 10), (SMALL_RESTORER, 1), (MIDDLE_CHIP, 5), (SWEEP_TICKET, 5)]
    tokens = {1: HOST_GEM, 2: SCISSORS, 3: SOURCE_STONE, 4: GOLD_KEY}  # by day of the week; else only diamonds buy them
    days = []
    for n, last in enumerate([(LIGHT_STONE, 2), (FRAGMENT, 20), (SHINING_STONE, 2)], 1):
        days += [[(item, count * n)] + ([(tokens[day], 1)] if day in tokens else []) for day, (item, count) in enumerate(week)]
        days.append([last, (DIAMOND, 50 * n)])
    table("Login", [dict(id=i + 1, GoodsId=[item for item, _ in goods], GoodsNum1=[count for _, count in goods])
                    for i, goods in enumerate(days)])


def lottery():
    """A pool for each tier, with the weight of each of its slots."""
    pools = [(100, [(GOLD, 8000), (SMALL_CHIP, 15), (MIDDLE_CHIP, 4), (ENERGY_CORE, 10), (SWEEP_TICKET, 8), (SMALL_RESTORER, 2)]),
             (60, [(GOLD, 25000), (LARGE_CHIP, 4), (SPARK_CRYSTAL, 10), (LARGE_RESTORER, 2), (PLASMA, 40)]),
             (25, [(DIAMOND, 100), (LIGHT_STONE, 1), (TIE_CORE, 5), (FRAGMENT, 5), (TOP_CHIP, 3)]),
             (8, [(DIAMOND, 500), (SHINING_STONE, 2), (SELECTOR, 10), (PLASMA, 500)])]
    table("LotteryBox", [dict(itemId=item, itemNum=count, itemProb=weight, itemQuality=tier)
                         for tier, (weight, prizes) in enumerate(pools, 1) for item, count in prizes], tag="Box")


def offers():
    table("MonthCard", [
        dict(ID=i + 1, ItemID=skin_fragment(s), Name="Skin Fragment:" + HEROES[SKINS[s] - 5001][0], Num=5 + i % 5,
             Type=1 + i % 3, Quality=1 + s % 4, HeroId=s) for i, s in enumerate(s for s in SKINS if s != 5132)])


def make():
    missions()
    login()
    lottery()
    offers()
