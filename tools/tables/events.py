"""Epic missions, log-in gifts and offers."""
from .common import table
from .roster import HEROES, SKINS, skin_fragment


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


def login():
    table("Login", [
        dict(id=i + 1, GoodsId=[(2, 4, 18, 9, 5, 20, 22)[i % 7]] + ([1] if i % 7 == 6 else []), GoodsNum1=[
            (3000, 5, 10, 1, 3, 5, 1)[i % 7] * (1 + i // 7)] + ([50] if i % 7 == 6 else [])) for i in range(31)])


def offers():
    table("MonthCard", [
        dict(ID=i + 1, ItemID=skin_fragment(s), Name="Skin Fragment:" + HEROES[SKINS[s] - 5001][0], Num=5 + i % 5,
             Type=1 + i % 3, Quality=1 + s % 4, HeroId=s) for i, s in enumerate(s for s in SKINS if s != 5132)])
    table("LotteryBox", [
        dict(itemId=(4, 5, 6, 18, 19, 9, 20, 22, 2032, 28, 200, 23, 24, 17)[i % 14],
             itemNum=1 + (14 - i % 14) // 2 if i % 14 < 11 else 1, itemProb=round(
                 1 / (1 + i % 14 * 0.5), 3), itemQuality=1 + i // 14) for i in range(56)], tag="Box")


def make():
    missions()
    login()
    offers()
