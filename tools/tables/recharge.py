"""What is sold for money, VIP levels, and the places where an offer is made."""
from .common import attributes, content_file, table
from .pictures import layer, sheet, sprite

# Charge point, yuan, dollars, name, and the item ids with their count that it sells.
CHARGE_POINTS = [
    (1, 1, 0.99, "Daily pack: Scout", {90013: 1}), (2, 3, 1.49, "Daily pack: Fighter", {90014: 1}), (3, 6, 0.99, "96 diamonds", {1: 96}),
    (4, 6, 1.99, "Daily pack: Captain", {90015: 1}), (5, 6, 0.99, "Starter pack", {90009: 1, 90017: 1}),
    (6, 6, 1.99, "124800 gold", {2: 124800}), (7, 9, 2.99, "189000 gold", {2: 189000}),
    (8, 98, 14.99, "Guard team pack", {90008: 1}), (9, 25, 1.99, "416 diamonds", {1: 416}),
    (10, 30, 4.99, "Monthly diamond card", {90001: 1}), (11, 15, 3.99, "318000 gold", {2: 318000}),
    (12, 30, 4.99, "Growth pack", {90012: 1}), (13, 30, 7.99, "727600 gold", {2: 727600}),
    (14, 68, 4.99, "1200 diamonds", {1: 1200}), (15, 30, 4.99, "Monthly fragment card", {90002: 1}),
    (16, 30, 4.99, "2176 diamonds", {1: 2176}), (17, 40, 5.99, "1408 diamonds", {1: 1408}),
    (18, 50, 13.99, "1382400 gold", {2: 1382400}), (19, 60, 9.99, "4096 diamonds", {1: 4096}),
    (20, 72, 10.99, "2688 diamonds", {1: 2688}), (21, 88, 13.99, "3682 diamonds", {1: 3682}),
    (22, 98, 14.99, "SS Hero Economy Pack", {7004: 1}), (23, 128, 19.99, "Six-Star Hero Pack", {7003: 1}),
    (24, 148, 22.99, "6232 diamonds", {1: 6232}), (25, 168, 24.99, "12416 diamonds", {1: 12416}),
    (26, 258, 39.99, "18816 diamonds", {1: 18816}), (27, 288, 44.99, "20736 diamonds", {1: 20736}),
    (28, 198, 29.99, "SS Hero Luxury Pack", {7001: 1}), (29, 328, 49.99, "Morgrath Arc Pack", {7002: 1}),
    (30, 328, 47.99, "13440 diamonds", {1: 13440}), (31, 648, 99.99, "Large pack", {}),
    (32, 30, 4.99, "Five-star advance pack", {90018: 1}), (33, 68, 9.99, "Six-star advance pack", {90019: 1}),
    (34, 12, 1.99, "Quorlen’s box", {4015: 1}), (35, 12, 2.99, "Daily pack: Champion", {90033: 1}),
    (36, 30, 4.99, "Quorlen", {90034: 1}), (37, 30, 4.99, "Membership", {90037: 1}),
    (38, 30, 4.99, "Monthly skin card", {90038: 1}), (39, 68, 9.99, "Great beasts pack", {90006: 1}),
    (40, 68, 9.99, "Lumaron brothers pack", {90007: 1}), (41, 68, 9.99, "Isembar pack", {90016: 1}),
    (42, 6, 0.99, "Luck points", {90040: 1}), (43, 68, 9.99, "Legend membership", {90041: 1}),
    (44, 6, 0.99, "Up to ten levels", {90011: 1}), (101, 68, 9.99, "Small Top-Up Pack", {7010: 1})]
MONTH_CARDS = (10, 15, 38)
# Yuan, VIP level and goods. An order that comes late gets the same from the catalogue in DealFailedPay.cpp.
DAILY_PACKS = [(1, 0, {18: 40, 19: 40, 5: 40, 2: 40000}), (3, 1, {2032: 100, 200: 40, 6: 20, 2: 100000}),
               (6, 3, {2032: 1000, 24: 20, 8: 40}), (12, 3, {2032: 2500, 24: 60, 28: 60})]

# Whole dollars paid, for the levels from 1.
VIP_MONEY = [1, 6, 11, 25, 50, 100, 200, 350, 500, 800, 1200, 2000]
PRIVILEGES = {2: ("自动战斗", "Auto battle in every stage"), 3: ("扫荡", "Sweep stages with tickets")}
ZIREL = 5025


def dollars(item):
    return next(price for _, _, price, _, sold in CHARGE_POINTS if item in sold)


def pay_config():
    offers = {}
    for charge, _, _, _, sold in CHARGE_POINTS:
        for item, count in sold.items():
            offers.setdefault(item, []).append((count, charge))
    lines, number = ["<LPayConfigs>", "  <items>"], 0
    for item, rows in sorted(offers.items()):
        content = "|".join("1_%d_0_0__0_0_%d__%d" % (count, charge, number + i) for i, (count, charge) in enumerate(sorted(rows), 1))
        lines.append("    <LPayConfigItem><itemId>%d</itemId><content>%s</content></LPayConfigItem>" % (item, content))
        number += len(rows)
    lines += ["  </items>", "  <charges>"]
    for charge, yuan, _, name, _ in CHARGE_POINTS:
        lines.append("    <LChargeItem><cId>%d</cId><money>%d</money><desc>%s</desc><isGift>false</isGift><param></param>"
                     "<skipMonth>%s</skipMonth></LChargeItem>" % (charge, yuan, name, str(charge in MONTH_CARDS).lower()))
    return "\n".join(lines + ["  </charges>", "</LPayConfigs>"])


def store_prices():
    rows = ["        <GPPayItems %s/>" % attributes(dict(chargeId=charge, isMonthly=charge in MONTH_CARDS, displayName=name,
                                                         gpName="lumaron_%d" % charge, gpPrice=price))
            for charge, _, price, name, _ in CHARGE_POINTS]
    return "\n".join(["<parts>", "  <!-- The overseas store: prices in US dollars. -->", '  <part name="store-prices">', "    <object>",
                      "      <O3DPayConfig>", *rows, "      </O3DPayConfig>", "    </object>", "  </part>", "</parts>"])


def bonus(level):
    return dict(addEnergyCeiling=10 * level, expMulitple=1 + 0.1 * level, coinMulitple=1 + 0.1 * level, addEnergyTimes=1 + level,
                addPvpTimes=level, addCoinExchangeTimes=level, addSkinRefreshTimes=min(9, level), addTownTimes=min(2, level // 3),
                addBigboss=level // 4)


# A day, by VIP level.
UPLOADS = (1, 2, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5)
CHASE_ORDERS = (4, 4, 4, 5, 5, 5, 6, 6, 6, 8, 8, 10)


def promises(level):
    values = bonus(level)
    lines = [text for since, (_, text) in PRIVILEGES.items() if since <= level] + [
        text % values[column] for column, text in (
            ("addEnergyCeiling", "Energy limit +%d"), ("expMulitple", "Hero experience x%.1f"), ("coinMulitple", "Gold from stages x%.1f"),
            ("addEnergyTimes", "Energy restorers a day: %d"), ("addPvpTimes", "Arena challenges to buy a day: %d0"),  # ten at once
            ("addCoinExchangeTimes", "Gold exchanges a day: %d"), ("addSkinRefreshTimes", "Skin discount redraws a day: %d"),
            ("addTownTimes", "Spark Tower entries +%d"), ("addBigboss", "Guard duties +%d")) if values[column]] + [
        "Chase orders a day: %d" % CHASE_ORDERS[level - 1], "Gifts for time played x2", *["Sign-in rewards x2"] * (level > 1),
        "Cloud uploads a day: %d" % UPLOADS[level - 1], "Cloud downloads a month: +%d" % level]
    return lines if level else []


# Of a VIP level's pack: item, count a level, and what one costs in diamonds elsewhere in the game.
VIP_PACK = [(23, 1, 320), (200, 5, 400 / 30), (18, 10, 0.2)]
VIP_PACK_PRICE, VIP_PACK_WORTH = 150, int(sum(count * worth for _, count, worth in VIP_PACK))


def vip_row(level):
    new = [line for line in promises(level) if line not in promises(level - 1)]
    award = ["%d=1" % ZIREL] * (level == 1) + ["1=%d" % (50 * level), "2=%d" % (5000 * level)]
    worth = 55 * level + 500 * (level == 1)  # in diamonds: 1000 gold count as one, Zirel as 500
    return dict(vipId=level, totalMoney=VIP_MONEY[level - 1], vipName="VIP%d" % level, describNew="\\n".join(new),
                describOld="\\n".join(line for line in promises(level) if line not in new), awardValue=worth,
                freeAwardList=",".join(award), **bonus(level), addPrivilege=PRIVILEGES.get(level, ("", ))[0], headBox=level,
                giftValue=VIP_PACK_WORTH * level, giftPrice=VIP_PACK_PRICE * level,
                giftDiscount="%.1f" % (10 - 10 * VIP_PACK_PRICE / VIP_PACK_WORTH),
                vipGiftList=",".join("%d=%d" % (item, count * level) for item, count, _ in VIP_PACK))


def vip():
    top = len(VIP_MONEY)
    table("Vip", map(vip_row, range(1, top + 1)))
    table("VipInfo", [
        dict(ID=level, Now="VIP %d: gold and experience x%.1f" % (level, bonus(level)["coinMulitple"]),
             Next="At [VIP %d]: [x%.1f]" % (level + 1, bonus(level + 1)["coinMulitple"]) if level < top else "[The highest level]")
        for level in range(top + 1)])


def charging():
    """After some stages a pack may be offered. The numbers are those of the offers' panels."""
    pairs = ((180, 181), (182, 183), (185, 186))
    table("Charging", [
        dict(ID=i + 1, MapID=stage, Point=point, ChargingID=pairs[i % 3], Probability=[20, 10], Num=[2, 1])
        for i, (stage, point) in enumerate((stage, point) for stage in (12, 15, 18, 24, 30) for point in (1, 2))])


def gift_centre():
    table("GiftControl", [dict(GiftId=tab, OffOn=1) for tab in range(10, 17)])
    table("GiftVip", [dict(ID=i, Price=price, VipNeed=vip_need, Goods1=list(goods), Goods1num=list(goods.values()), Goods2=[22, 23],
                           Goods2Prob=[80, 20]) for i, (price, vip_need, goods) in enumerate(DAILY_PACKS, 1)])


def heaps(name, piece, sizes):
    """The packs of the recharge shop, from the largest heap to a single piece."""
    places = {1: [(48, 46)], 2: [(34, 54), (60, 40)], 3: [(48, 62), (29, 34), (67, 34)],
              4: [(48, 68), (26, 48), (70, 48), (48, 28)], 5: [(34, 64), (62, 64), (20, 32), (76, 32), (48, 32)],
              6: [(48, 76), (34, 52), (62, 52), (19, 24), (77, 24), (48, 24)]}
    for i, count in enumerate(sizes):
        half = 20 + max(0, 5 - count) * 3
        yield sprite("%s-%d" % (name, i), *(layer("picture", of=piece, inset="%d %d %d %d" % (x - half, y - half, 96 - x - half, 96 - y - half))
                                             for x, y in places[count]))


def make():
    content_file("sprites/recharge.xml", sheet([*heaps("diamonds", "diamond", range(6, 0, -1)),
                                                *heaps("coins", "gold", range(5, 0, -1))]))
    vip()
    charging()
    gift_centre()
    content_file("data/payConfig.xml", pay_config())
    content_file("parts/store-prices.xml", store_prices())
