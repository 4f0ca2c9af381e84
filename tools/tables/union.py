"""Guilds."""
from . import items
from .common import table


def make():
    prefixes = ["Recruit", "Member", "Scout", "Fighter", "Guard", "Captain", "Knight", "Veteran", "Hero", "Legend"]
    table("GroupPrefix", [
        dict(contribution=0 if i == 0 else 200 * i * i, prefix=p, level=i + 1, id=i + 1) for i, p in enumerate(prefixes)
    ])
    messages = [
        "{0} joined the guild", "{0} left the guild", "{0} donated", "{0} is now president",
        "{0} bought the guild's gift", "{0} gave a red packet"]
    helps = [
        "Members with more contribution stand higher.;Titles follow contribution.",
        "Goods change every day.;The guild's gift changes every week.",
        "Each packet can be opened once.;Say thanks to the giver.",
        "Finish tasks for guild funds.;Claim rewards on the bar."]
    table("GroupMsg", [dict(id=i + 1, describe=messages[i % 6] if i < 19 else helps[i - 19]) for i in range(23)])
    table("GroupRedPacket", [
        dict(id=i + 1, chargemin=m, chargemax=n, name=name, diamond=d, number=10)
        for i, (m, n, name, d) in enumerate([(6, 29, "Small Packet", 30), (30, 127, "Large Packet",
                                                                           100), (128, 99999, "Golden Packet", 300)])])
    tasks = [("Visit", "Open the guild's hall", 1, 0, 5, 50), ("Stages", "Finish 5 story stages", 1, 0, 10, 100),
             ("Arena", "Enter the arena 3 times", 1, 0, 10, 100),
             ("Shopping", "Buy something in the guild shop", 1, 0, 10, 100),
             ("Gold Donation", "Give gold to the guild", 3, 0, 15, 5000),
             ("Diamond Donation", "Give diamonds to the guild", 5, 20, 30, 300)]
    table("GroupTask", [
        dict(id=i + 1, task=i + 1, name=n, describe=d, task_type=1, damage=0, pass_time=0, day_time=t, diamond=c,
             gold=0, contribution=p, money=m) for i, (n, d, t, c, p, m) in enumerate(tasks)])
    table("GrouptaskReward", [
        dict(id=i + 1, degree=(20, 50, 90, 140)[i], item=(18, 9, 22, 23)[i], number=(5, 1, 1, 1)[i]) for i in range(4)])
    rows = [
        dict(id=i + 1, type=0, itemid=4031 + i, number=1, limit=1, cost_type=1, cost=200 + 100 * i) for i in range(4)]
    for i, goods in enumerate((18, 19, 20, 28, 4, 5, 6, 9, 22, 200, 11, 12, 13, 101, 102, 103, 113, 114, 125, 126)):
        rows.append(
            dict(id=len(rows) + 1, type=1 if i < 4 else 2, itemid=goods, number=5, limit=3,
                 cost_type=1 if i % 3 == 0 else 0, cost=30 if i % 3 == 0 else max(2000, 10 * items.rows()[goods]["SellPrice"])))
    table("GroupShop", rows)
