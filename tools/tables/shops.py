"""Gift packs, boxes and what the shops sell."""
from . import equipment, stages
from .common import GRADES, RARITY_COLOURS, icon, table
from .roster import HEROES, SKINS, fragment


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
    weapons = [[e["ID"] for e in equipment.pieces() if e["Quality"] == q] for q in range(7)]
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
            goods = (stages.PROPS + [6, 23, 200, 4002, 4005, 4008, 4001])[(order * 4 + i) % 18]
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


def make():
    gifts()
    shops()
