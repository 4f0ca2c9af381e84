"""Guilds."""
from . import items
from .common import table

TITLES = [("Recruit", 0), ("Guard", 500), ("Captain", 1500), ("Champion", 4000), ("Legend", 10000)]
# The windows take their help from these places of GroupMsg.
HELP_FROM = 19
HELPS = [
    ["Daily tasks earn contribution, and contribution earns titles.",
     "The president appoints vice presidents. Both approve applicants, dismiss members and upgrade the guild.",
     "When the president has been away for 7 days, vice presidents and elite members may apply for the post.",
     "After leaving a guild, you must wait 24 hours to join another."],
    ["Four of the twelve goods change at midnight, and all limits start anew.",
     "Each guild gift that a member buys takes 5% off the goods for everybody, down to half their price.",
     "Visit the shop on a Monday to renew the limit of your gift."],
    ["A member who makes a purchase in the store sends the guild a red packet.",
     "Each member may grab one share of each packet, as long as there are any.",
     "A packet stays for 5 days, an empty one for a day. Don't forget to thank the sender!"],
    ["Each task that you claim brings the guild funds and contribution, which it needs to grow.",
     "Your contribution of the day fills the bar and opens its five rewards.",
     "Tasks and rewards start anew at midnight."]]
MESSAGES = ["{0} joined the guild", "{0} left the guild", "{0} donated", "{0} is now president",
            "{0} bought the guild's gift", "{0} gave a red packet"]
# Name, the purchases that send it, diamonds in a share, shares.
PACKETS = [("Small Packet", 1, 29, 5, 8), ("Large Packet", 30, 127, 15, 10), ("Golden Packet", 128, 99999, 40, 10)]
# The game knows a task by its place. Name, text, claims a day, diamonds, contribution, funds; a donation also costs
# its funds in gold.
TASKS = [("Roll Call", "Look in at the guild", 1, 0, 10, 200),
         ("On the Road", "Win or sweep 5 story stages", 1, 0, 20, 400),
         ("For Our Colours", "Fight 3 Arena duels (Qualifying)", 1, 0, 20, 400),
         ("Loyal Customer", "Buy anything in the guild shop", 1, 0, 20, 400),
         ("Gold Donation", "{times} times a day: {money} gold", 3, 0, 20, 2000),
         ("Diamond Donation", "{times} times a day: {diamonds} diamonds, {money} gold", 3, 20, 40, 1000)]
REWARDS = [(30, 18, 5), (70, 9, 1), (120, 87, 30), (180, 22, 2), (250, 23, 1)]  # contribution, item, count
GIFT, FIXED, DRAWN = 0, 1, 2
GIFT_PACK = 4031
# Item, count, diamonds; without diamonds it costs gold.
FIXED_GOODS = [(18, 5, 0), (19, 5, 0), (5, 3, 0), (20, 5, 30), (28, 3, 40), (6, 2, 40), (9, 1, 25), (22, 2, 30)]
DRAWN_GOODS = [(4, 10, 0), (200, 2, 90), (11, 1, 0), (12, 1, 60), (13, 1, 120), (101, 5, 0), (102, 5, 0), (103, 5, 0),
               (113, 5, 0), (114, 5, 0), (125, 3, 25), (126, 3, 25), (7, 1, 60), (10, 1, 60)]


def shop_rows():
    yield dict(type=GIFT, itemid=GIFT_PACK, number=1, limit=2, cost_type=1, cost=200)
    for kind, goods in ((FIXED, FIXED_GOODS), (DRAWN, DRAWN_GOODS)):
        for item, count, diamonds in goods:
            gold = 5 * count * max(60, items.rows()[item]["SellPrice"])  # no profit from selling it, at half price neither
            yield dict(type=kind, itemid=item, number=count, limit=3, cost_type=1 if diamonds else 0, cost=diamonds or gold)


def numbered(rows):
    return [dict(id=i, **row) for i, row in enumerate(rows, 1)]


def make():
    table("GroupPrefix", numbered(
        dict(contribution=points, prefix=title, level=level) for level, (title, points) in enumerate(TITLES, 1)))
    texts = [MESSAGES[i % len(MESSAGES)] for i in range(HELP_FROM)] + [";".join("• " + line for line in lines) for lines in HELPS]
    table("GroupMsg", numbered(dict(describe=text) for text in texts))
    table("GroupRedPacket", numbered(
        dict(chargemin=least, chargemax=most, name=name, diamond=share, number=shares)
        for name, least, most, share, shares in PACKETS))
    table("GroupTask", numbered(
        dict(task=i, name=name, describe=text.format(money=money, diamonds=diamonds, times=times), task_type=1, damage=0,
             pass_time=0, day_time=times, diamond=diamonds, gold=0, contribution=points, money=money)
        for i, (name, text, times, diamonds, points, money) in enumerate(TASKS, 1)))
    table("GrouptaskReward", numbered(dict(degree=points, item=item, number=count) for points, item, count in REWARDS))
    table("GroupShop", numbered(shop_rows()))
