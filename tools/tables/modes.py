"""Side modes: world bosses, chase orders, capsules."""
from . import heroes, stages
from .common import chance, content_file, table
from .pictures import INK, layer, sheet, sprite
from .roster import HEROES, model

# By weekday.
BOSS_TITLES = ["Hunger of the Abyss", "Mother of Storms", "The Walking Furnace", "Lord of the Deep Stone", "Queen of the Drowned",
               "The Whisper in the Dark", "Wearer of the Hollow Crown"]


def bosses():
    rows = []
    for slot in range(21):
        day, hard = slot % 7, slot // 7
        rows.append(
            dict(MapId=1201 + slot, RoleId=stages.BOSSES[day], Info="It comes once a week.", Drops=[1, 2032, 90 + day],
                 DropNum=[50 * (hard + 1), 20 * (hard + 1), 2 * (hard + 1)], Describe="Bring heroes of all kinds.",
                 Level=[1201 + day, 1208 + day, 1215 + day], Model=model(stages.BOSSES[day])))
    table("BossInfo", rows)


def boss_names():
    def words(name, text, size, top, bottom):
        return sprite(name, layer("text", of=text, bold="true", inset=4, fill=top, to=bottom, line="#" + INK, width=2.5), size=size)

    content_file("sprites/modes/boss-names.xml", sheet(
        [words("boss-name-%d" % day, HEROES[boss - 5001][0], "400 54", "#FFE585", "#FFA02E") for day, boss in enumerate(stages.BOSSES)] +
        [words("boss-title-%d" % day, title, "400 28", "#FFFFFF", "#C9D6F6") for day, title in enumerate(BOSS_TITLES)]))


# The chase orders' currency and stake. Lent heroes win most fights, so the risk lies in the lowest multiplier, and
# diamonds multiply less than gold does.
DIAMOND, GOLD = 1, 2
STAKES = [(GOLD, 3000), (GOLD, 8000), (DIAMOND, 30), (DIAMOND, 60), (DIAMOND, 100)]
MULTIPLIERS = {GOLD: [0.5, 1.5, 2.0, 3.0, 5.0, 8.0], DIAMOND: [0.5, 1.2, 1.5, 2.0, 3.0, 8.0]}
# For each pool, how often each multiplier comes in its run of 34 wins.
RUNS = [(10, 14, 7, 2, 1, 0), (8, 13, 8, 3, 1, 1), (6, 11, 9, 4, 3, 1)]


def run(pool):
    slots = [slot for slot, times in enumerate(RUNS[pool - 1], 1) for _ in range(times)]
    dice = chance(pool)
    while slots[0] == 1:  # nobody's first win is a loss
        dice.shuffle(slots)
    return slots


def side_modes():
    table("BattleTown", [
        dict(ID=i + 1, Type=currency, Price=stake, Rate=[1, 2, 3], Prob1=[1000.0, 3000.0, 6000.0],
             Prob2=[5000.0, 3500.0, 1500.0], FirstGift=[26, 5 * (i + 1)]) for i, (currency, stake) in enumerate(STAKES)])
    table("BattleTownConfig", [
        dict(ID=i + 1, Rate=MULTIPLIERS[currency], Debris=[0, 1, 2, 3, 4 + i, 6 + i], Gift=[0, 1, 0, 2, 3, 4 + i])
        for i, (currency, _) in enumerate(STAKES)])
    table("BattleTownRoll", [dict(ID=pool, Times=run(pool)) for pool in (1, 2, 3)])
    table("GiftBattle", [
        dict(GiftId=i + 1, Goods1=[2], Num1=[1000 * (i + 1)], Goods2=[4, 5, 6], Num2=[5, 3, 1], Prob2=[50, 35, 15],
             Goods3=[18, 19, 2032], Num3=[5, 3, 5], Prob3=[50, 30, 20]) for i in range(8)])
    rows = []
    for i, hero in enumerate((5006, 5008, 5009, 5010, 5014, 5018, 5019, 5021, 5026, 5028, 5029, 5031)):
        s = heroes.base_stats(hero)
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
        dict(ID=number, HeroID=hero, CapsuleId=[90 + i, 90 + (i + 3) % 10], Capsule1=[10, 5, 10, 20, 30, 50], Capsule2=[
            5, 3, 6, 12, 18, 30]) for i, (number, hero) in enumerate(heroes_)])


def make():
    bosses()
    boss_names()
    side_modes()
