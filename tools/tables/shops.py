"""Gift packs, summon chests, boxes, what the shops sell, and the window that tells the chances of all these."""
import collections
import functools

from . import equipment, items, recharge
from .common import GRADES, RARITY_COLOURS, attributes, content_file, table
from .pictures import INK, badge, glyph, layer, mix, sheet, sprite, word
from .roster import HERO_IDS, HEROES, SKINS, fragment, skin_fragment, skin_rarity

# Values of Tag: what a pack opens into. Rows that are only drawn from have none.
DRAWN_ONLY, EQUIPMENT, ZECTERS, CARDS, RUNES, DAILY_BOX, GOODS, CAPSULE = 0, 2, 3, 4, 5, 6, 7, 8
DIAMONDS, GOLD, HONOUR, MONEY = 1, 2, 3, 100
QUALITIES = ["", "common", "good", "rare", "epic", "legendary", "mythic"]
GRADE_OF_TIER = {1: "B", 2: "A", 3: "S", 4: "SS"}
# These heroes come by ways of their own: VIP, the month card, the epic missions, capsules.
NOT_SUMMONED = (5025, 5026, 5036, 5038, 5039, 5040, 5041, 5042)
SKINS_NOT_SOLD = range(5127, 5139)

Group = collections.namedtuple("Group", "ids draws levels", defaults=((), 0, ()))
Pack = collections.namedtuple("Pack", "number tag name describe picture groups chance plasma", defaults=((), 0))


def tier(hero):
    return int(HEROES[hero - 5001][3])


def summoned(*tiers):
    return [hero for hero in HERO_IDS if tier(hero) in tiers and hero not in NOT_SUMMONED]


def present(colour):
    def piece(inset, radius, light, dark):
        return layer("box", inset=inset, radius=radius, fill="#" + light, to="#" + dark, line="#" + INK, width=2.5)

    paper, ribbon = (mix(colour, "FFFFFF", 0.25), mix(colour, INK, 0.3)), ("FFF3C4", "F5B83A")
    return "".join([piece("22 62 46 10", 11, *ribbon), piece("46 62 22 10", 11, *ribbon), piece("14 8 14 42", 6, *paper),
                    piece("8 48 8 27", 6, *paper), piece("39 8 39 24", 3, *ribbon)])


def box(colour, mark, text=None, shape=None):
    """The layers of a pack's picture: a present unless it has a shape of its own."""
    return [glyph(shape, colour) if shape else present(colour), badge(mark), word(text) if text else ""]


def gear_packs():
    runes = [list(range(1004 + q, 1036, 4)) for q in range(3)]
    yield Pack(4001, RUNES, "Crystal Pack", "A superior crystal for certain, and three lesser ones or dust.", box("9CF08A", "rune-stone"),
               [Group([1001, 1002, 1003] + runes[0] + runes[1], 3, [1]), Group(runes[2], 1, [1])])
    pieces = [[row["ID"] for row in equipment.pieces() if row["Quality"] == q] for q in range(7)]
    for i, numeral in enumerate(items.NUMERALS[:3]):
        colour = RARITY_COLOURS[i + 2]
        yield Pack(4002 + i, EQUIPMENT, "Equipment Pack " + numeral,
                   "Two %s pieces of equipment and one %s piece." % (QUALITIES[i + 2], QUALITIES[i + 3]),
                   box(colour, "crossed-swords", numeral), [Group(pieces[i + 2], 2, [1]), Group(pieces[i + 3], 1, [1])])
        yield Pack(4005 + i, ZECTERS, "Zecter Pack " + numeral, "A %d-star and a %d-star zecter, relics that strengthen a hero." % (i + 1, i + 2),
                   box(colour, "gear-heart", numeral), [Group(range(6501, 6510), 1, [i + 1]), Group(range(6501, 6510), 1, [i + 2])])
        yield Pack(4008 + i, CARDS, "Card Pack " + numeral, "Two %d-star cards and one %d-star card." % (i + 1, i + 2),
                   box(colour, "spades-card", numeral), [Group(range(3001, 3015), 2, [i + 1]), Group(range(3001, 3021), 1, [i + 2])])


# First gift id, name, fragments a draw, tiers of the two groups, highest roll (of 0 to 100) for the first group, and
# how many of ten draws come from the second.
CHESTS = [(4011, "Galaxy Summon", 5, (1, 2), (3, ), 89, 1), (4013, "Super Summon", 10, (2, 3), (4, ), 79, 2)]


def chests():
    """The third group is never drawn: it is the preview."""
    for number, name, count, usual, rare, roll, sure in CHESTS:
        first, second = ([fragment(hero) for hero in sorted(summoned(*tiers), key=tier, reverse=True)] for tiers in (usual, rare))
        for ten, draws in ((0, (1, 1)), (1, (10 - sure, sure))):
            yield Pack(number + ten, DRAWN_ONLY, name + " x10" * ten, "Fragments of heroes, %d at a time." % count,
                       box(RARITY_COLOURS[rare[0]], "mdi-puzzle", "10" * ten, "mdi-package-variant"),
                       [Group(first, draws[0], [count]), Group(second, draws[1], [count]), Group(second + first, 0, [count])], [roll])


def other_packs():
    yield Pack(4015, DAILY_BOX, "Quorlen's Box", "Opens once a day for 100 days: 30 plasma and a surprise.", box("FFB04A", "angel-wings"),
               [Group([4, 5, 6, 18, 19], 1, [10, 5, 2, 10, 5]), Group([23, 24, 200], 1, [1, 1, 5])], plasma=30)
    pieces = [[skin_fragment(skin) for skin in SKINS if skin_rarity(skin) == r and skin != 5132] for r in range(5)]
    for ten in (0, 1):
        yield Pack(4016 + ten, DRAWN_ONLY, "Skin Summon" + " x10" * ten, "Fragments of skins, ten at a time.",
                   box("F6B7FF", "mdi-tshirt-crew", "10" * ten, "mdi-package-variant"),
                   [Group(pieces[2], 1 + 7 * ten, [10]), Group(pieces[3] + pieces[4], 1 + ten, [10]), Group(pieces[4], 0, [1])], [85])
    growth, capsules = items.GROWTH_CAPSULES, items.CAPSULES
    yield Pack(4018, CAPSULE, "Capsule Summon", "One capsule, for growth or for fusion.", box("8FB8FF", "mdi-pill"),
               [Group(growth, 1, [1]), Group(capsules, 1, [1])], [70])
    yield Pack(4019, GOODS, "Capsule Summon x10", "Seven growth capsules and three for fusion.", box("8FB8FF", "mdi-pill", "10"),
               [Group(growth, 7, [1]), Group(capsules, 3, [1]), Group(capsules, 0, [1])])
    yield Pack(4020, GOODS, "Dravik's Box", "Capsules of both kinds, packed in plasma.", box("8FB8FF", "reactor"),
               [Group(capsules, 2, [1]), Group(growth, 2, [2]), Group([2032], 1, [20])])
    # The festival's bags: the one for 3 luck points, the first one for 10, and each later one.
    for number, name, grade, usual, rare, count, roll in (
        (4023, "Lucky Bag", 1, [4, 5, 18, 20], [6, 19], 5, 75), (4024, "First Special Lucky Bag", 4, [24], [8], 10, 70),
        (4025, "Special Lucky Bag", 3, [7, 28, 200], [8, 24], 6, 80)):
        yield Pack(number, DRAWN_ONLY, name, "Festive goods, %d of a kind." % count,
                   box(RARITY_COLOURS[grade], "clover", str(number - 4020), "ra-ammo-bag"),
                   [Group(usual, 1, [count]), Group(rare, 1, [count]), Group(rare, 0, [count])], [roll])
    for i in (0, 1, 5, 6, 7, 8, 9):
        grade = i % 5
        yield Pack(4021 + i, GOODS, "%s Lucky Bag" % GRADES[grade], "Festive supplies: %d of one kind and %d of another." % (3 + 3 * grade, 1 + grade),
                   box(RARITY_COLOURS[grade + 1], "clover", str(i + 1), "ra-ammo-bag"),
                   [Group([4, 5, 9, 18], 1, [3 + 3 * grade]), Group([6, 10, 19, 22], 1, [1 + grade]), Group([23], 0, [1])], [60])
    for i in range(30):
        yield Pack(4031 + i, GOODS, "Guild Chest %d" % (i + 1), "Your guild's gift: materials, chips and %d plasma." % (300 + 10 * i),
                   box(RARITY_COLOURS[i // 5], "ra-castle-emblem", str(i + 1), "mdi-package-variant"),
                   [Group([19, 18, 20], 2, [20 + i]), Group([6, 5, 4], 2, [5 + i // 5]), Group([2032], 1, [300 + 10 * i])])


@functools.cache
def packs():
    return sorted([*gear_packs(), *chests(), *other_packs()])


def gift_row(pack):
    row = dict(ID=pack.number, Icon="pack-%d" % pack.number, Name=pack.name, Describe=pack.describe, Type=1, Tag=pack.tag)
    for i, group in enumerate((pack.groups + [Group()])[:3], 1):
        row.update({"GoodID_%d" % i: list(group.ids), "GoodNum_%d" % i: group.draws, "GoodLv_%d" % i: list(group.levels)})
    row.update(GoodChance=list(pack.chance), Jinpo=pack.plasma)
    return {column: value for column, value in row.items() if value != []}


# Name, description, diamonds (none: sold for money, once), goods. Heroes come as fragments: these are never lost on
# a player who owns the hero.
BOXES = [
    ("SS Hero Luxury Pack", "Isembar at four stars, another at six.", None, {2006: 150, 17: 1, 8: 20}),
    ("Morgrath Arc Pack", "Fragments for a five-star Morgrath.", None, {2018: 300, 5120: 1, 8: 500, 2032: 20000}),
    ("Six-Star Hero Pack", "One hero rises straight to six stars.", None, {17: 1, 2: 500000}),
    ("SS Hero Economy Pack", "Umbrak at three stars, another at five.", None, {2014: 80, 16: 1}),
    ("Legendary Equipment Pack", "Each pack holds a legendary piece.", 600, {4004: 2}),
    ("Four-Star Zecter Pack", "Four-star relics for your heroes.", 600, {4007: 2}),
    ("Four-Star Card Pack", "Each pack holds a four-star card.", 600, {4010: 2}),
    ("Ultimate Experience Pack", "Levels now, and sweeps for later.", 500, {8: 10, 20: 30}),
    ("Universal Fragment Pack", "Fragments of the hero you choose.", 400, {200: 30}),
    ("Small Top-Up Pack", "A little of everything.", None, {1: 600, 22: 5, 7: 5})]


def box_row(number, name, info, diamonds, goods):
    return dict(ID=number, Name=name, Info=info, CostType=DIAMONDS if diamonds else MONEY,
                Price=float(diamonds or recharge.dollars(number)), BuyNum=1, Good=list(goods), GoodNum=list(goods.values()))


# The six slots of the limited goods: goods, count, currency, price, daily limit, odds. The first four are drawn each
# day. Purchases are counted by goods id, so no goods stand in two slots; packs are always paid in diamonds.
LIMITED = [
    [(4, 10, GOLD, 1500, 5, 25), (5, 10, GOLD, 6000, 5, 30), (6, 5, GOLD, 12000, 3, 25), (7, 2, DIAMONDS, 40, 3, 20)],
    [(18, 20, GOLD, 4000, 5, 25), (19, 10, GOLD, 4000, 5, 25), (28, 5, DIAMONDS, 60, 3, 25), (2032, 30, DIAMONDS, 60, 3, 25)],
    [(11, 1, DIAMONDS, 120, 1, 20), (12, 1, DIAMONDS, 260, 1, 18), (13, 1, DIAMONDS, 560, 1, 14), (14, 1, DIAMONDS, 1100, 1, 12),
     (15, 1, DIAMONDS, 2200, 1, 10), (57, 1, DIAMONDS, 400, 1, 10), (58, 1, DIAMONDS, 900, 1, 8), (59, 1, DIAMONDS, 1800, 1, 8)],
    [(4001, 1, DIAMONDS, 100, 3, 25), (4002, 1, DIAMONDS, 80, 3, 15), (4003, 1, DIAMONDS, 180, 2, 15),
     (4005, 1, DIAMONDS, 80, 3, 10), (4006, 1, DIAMONDS, 180, 2, 10), (4008, 1, DIAMONDS, 80, 3, 15), (4009, 1, DIAMONDS, 180, 2, 10)],
    [(10, 1, DIAMONDS, 50, 5, 100)],
    [(20, 10, DIAMONDS, 30, 10, 100)]]
# Goods, count, honour coins. Six slots are shown.
HONOUR_MALL = [(200, 1, 40), (24, 1, 120), (28, 1, 30), (23, 1, 600), (2009, 5, 300), (2019, 5, 500)]
SKIN_PRICES = {2: 500, 3: 750, 4: 1000}  # by rarity, as on a hero's panel


def offers():
    def offer(shop, order, goods, num, currency, price, daily=-1, odds=100, total=-1):
        return dict(GiftID=0, GoodsID=goods, ShopID=shop, Num=num, Order=order, PriceType=currency, Price=price,
                    BuyMax=total, BuyMaxDaily=daily, AppearOdds=odds, CoolingTime="")

    for order, slot in enumerate(LIMITED, 1):
        yield from (offer(1, order, *row) for row in slot)
    for i, (_, _, diamonds, _) in enumerate(BOXES):
        yield offer(2, i + 1, 7001 + i, 1, DIAMONDS, 0, daily=1, total=-1 if diamonds else 1)
    for order, (goods, count, price) in enumerate(HONOUR_MALL, 1):
        yield offer(3, order, goods, count, HONOUR, price)
    for order, skin in enumerate((s for s in SKINS if s not in SKINS_NOT_SOLD and skin_rarity(s) in SKIN_PRICES), 1):
        yield offer(4, order, skin, 1, DIAMONDS, SKIN_PRICES[skin_rarity(skin)])
    for i, skin in enumerate(s for s in SKINS if s != 5132):
        legend = skin_rarity(skin) == 4
        count = 30 if legend else 5
        yield offer(5, -1 if legend else i + 1, skin_fragment(skin), count, DIAMONDS, 10 * skin_rarity(skin) * count,
                    1 if legend else 3, 10 if legend else 100)


# ---- The chances, worked out from the groups above
def percent(share):
    return "%.1f%%" % (100 * share)


def chest_page(_, name, count, usual, rare, roll, sure):
    lines = []
    for tiers, once, of_ten in ((rare, (100 - roll) / 101, sure / 10), (usual, (roll + 1) / 101, 1 - sure / 10)):
        for one in sorted(tiers, reverse=True):
            share = len(summoned(one)) / len(summoned(*tiers))
            lines.append(("Hero of grade %s" % GRADE_OF_TIER[one], "%s (ten at once: %s)" % (percent(once * share), percent(of_ten * share))))
    return name, lines, "Each summon gives %d fragments of one hero. Of ten summons at once, exactly %d %s of grade %s." % (
        count, sure, "is" if sure == 1 else "are", GRADE_OF_TIER[rare[0]])


def gear_page(tag, title, grade):
    lines = [("%s: %s ×%d" % (pack.name, grade(group), group.draws), "100%") for pack in packs() if pack.tag == tag for group in pack.groups]
    return title, lines, "Within a grade, all kinds are equally likely."


def rune_page():
    mixed = next(pack for pack in packs() if pack.tag == RUNES).groups[0]
    kinds = collections.Counter("Dust, to be sold" if rune < 1004 else ("Basic crystal", "Advanced crystal")[(rune - 1004) % 4] for rune in mixed.ids)
    lines = [(kind, percent(count / len(mixed.ids))) for kind, count in kinds.items()]
    return "Crystal Pack", lines, "These hold for each of the first three. The fourth is always a superior crystal."


def daily_page():
    pack = next(pack for pack in packs() if pack.tag == DAILY_BOX)
    lines = [("%s x%d" % (items.rows()[goods]["ItemName"], count), percent(share / len(group.ids)))
             for group, share in zip(pack.groups, (90 / 101, 11 / 101)) for goods, count in zip(group.ids, group.levels)]
    return pack.name, lines, "One of these each day, and always %d plasma." % pack.plasma


def chances():
    """Pages 0 and 1 are the chests; from 2 on a page's number is the packs' tag."""
    quality = {row["ID"]: row["Quality"] for row in equipment.pieces()}
    pages = [chest_page(*chest) for chest in CHESTS] + [
        gear_page(EQUIPMENT, "Equipment packs", lambda group: QUALITIES[quality[group.ids[0]]]),
        gear_page(ZECTERS, "Zecter packs", lambda group: "%d-star" % group.levels[0]),
        gear_page(CARDS, "Card packs", lambda group: "%d-star" % group.levels[0]), rune_page(), daily_page()]
    lines = ['<panel name="RateShow_Window" use="window" title="Chances" width="700" height="560">',
             '  <RateShowWindow Rates="Pages/*"/>', '  <box name="Pages" anchor="stretch">']
    for number, (title, rows, note) in enumerate(pages):
        height = min(84, 340 // len(rows) - 6)
        lines.append("    <chances %s>" % attributes(dict(name="Page%d" % number, title=title, note=note, on=False)))
        lines += ["      <attribute-row %s/>" % attributes(dict(name="Row%d" % i, text=what, value=odds, size="620 %d" % height))
                  for i, (what, odds) in enumerate(rows)]
        lines.append("    </chances>")
    return "\n".join(lines + ["  </box>", "</panel>"]).replace("'", "’")


def make():
    table("Gift", map(gift_row, packs()), tag="GiftBag")
    content_file("sprites/packs.xml", sheet(sprite("pack-%d" % pack.number, *pack.picture) for pack in packs()))
    table("Box", [box_row(7001 + i, *row) for i, row in enumerate(BOXES)])
    table("Shop", [dict(ID=i + 1, **row) for i, row in enumerate(offers())])
    content_file("panels/items/RateShow_Window.xml", chances())
