"""The player's levels and achievements."""
from .common import table

ACHIEVEMENT = """
MissionTag MissionType LevelID LevelType LevelPassedTimes EquipmentID EquipmentQuality EquipmentLevelUpTimes
EquipmentAmount RoleID RoleLevel RoleQuality RoleAmount RuneQuality RuneAmount PlayerLevel CardQuality CardAmount
DailyAmount AwardGold AwardDiamond AwardVigor AwardPlayerExp AwardItemID AwardItemNumber Teach""".split()


def achievements():
    rows = []

    def add(name, describe, tag, kind, reward=(4, 5), gold=1000, diamond=10, **values):
        row = dict(ID=len(rows) + 1, Name=name, Describe=describe, **{c: 0 for c in ACHIEVEMENT})
        row.update(MissionTag=tag, MissionType=kind, AwardGold=gold, AwardDiamond=diamond, AwardPlayerExp=20,
                   AwardItemID=reward[0], AwardItemNumber=reward[1], **values)
        rows.append(row)

    daily = [("Patrol", "Finish %d story stages", 1, 5), ("Tower Guard", "Finish %d tower fights", 2, 1),
             ("Warden", "Finish %d prison missions", 3, 1), ("Challenger", "Enter the arena %d times", 4, 3)]
    for name, words, kind, times in daily:
        add(name, words % times, 1, 6, LevelType=kind, LevelPassedTimes=times)
    add("Smith", "Strengthen equipment 3 times", 1, 6, LevelType=5, EquipmentLevelUpTimes=3)
    add("Full Day", "Reach 5 daily goals", 1, 7, reward=(22, 1), DailyAmount=5)
    for n, level in enumerate(range(5, 100, 5)):
        add("Rising Star %d" % (n + 1), "Reach player level %d" % level, 2, 5, reward=(22, 1 + n // 4),
            gold=500 * level, PlayerLevel=level)
    for quality in range(2, 7):
        for amount in (1, 3, 10):
            add("Collector of %d Stars x%d" % (quality, amount), "Own %d heroes of %d stars" % (amount, quality), 3, 2,
                reward=(200, quality * amount), RoleQuality=quality, RoleAmount=amount)
    for level in (10, 20, 30, 40, 50, 60, 70, 80):
        add("Veteran %d" % level, "Bring a hero to level %d" % level, 3, 2, reward=(5, level), RoleLevel=level,
            RoleAmount=1)
    for quality in range(2, 6):
        for amount in (1, 5, 15):
            add("Armoury %d-%d" % (quality, amount), "Own %d pieces of quality %d" % (amount, quality), 4, 1,
                reward=(18, 10 * quality), EquipmentQuality=quality, EquipmentAmount=amount)
            add("Runes %d-%d" % (quality, amount), "Own %d runes of quality %d" % (amount, quality), 4, 3,
                reward=(19, 5 * quality), RuneQuality=quality, RuneAmount=amount)
            add("Cards %d-%d" % (quality, amount), "Own %d cards of quality %d" % (amount, quality), 4, 4,
                reward=(4008, 1), CardQuality=quality, CardAmount=amount)
    for n in range(27):  # the chosen hero's journey
        if n % 3 == 0:
            add("Journey %d" % (n + 1), "Clear stage %d" % (n + 2), 5, 6, LevelID=n + 2, LevelType=1,
                LevelPassedTimes=1)
        elif n % 3 == 1:
            add("Journey %d" % (n + 1), "Bring your hero to level %d" % (3 + n), 5, 2, RoleID=-1, RoleLevel=3 + n,
                RoleAmount=1)
        else:
            add("Journey %d" % (n + 1), "Strengthen equipment %d times" % (1 + n // 5), 5, 1,
                EquipmentLevelUpTimes=1 + n // 5)
    table("Achievement", rows)


def make():
    table("UserLevelUp", [dict(level=n, levelExp=round(80 * n**1.7)) for n in range(1, 100)])
    achievements()
