"""The hometown: buildings, cores and flights."""
from .common import RARITY_COLOURS, icon, table
from .stages import CHAPTERS

BUILDINGS = ["Command Tower", "Spark Furnace", "Core Cabin", "East Airport", "West Airport", "North Airport"]


def make():
    def cost(level, building):
        grade = min(4, level // 7)
        return dict(ItemId=[101 + 12 * grade + building, 101 + 12 * grade + building + 5],
                    ItemNum=[2 + level, 1 + level // 2], PriceType=2, Price=2000 * level, Time=5 * level)

    levels, breaks, effects = [], [], []
    for b, name in enumerate(BUILDINGS, 1):
        for level in range(1, 31):
            levels.append(
                dict(Id=b, Level=level, TagLv=0 if b == 1 else level, BreakLv=(level - 1) // 10,
                     QuestLv=list(range(1,
                                        min(6, 1 + level // 5) + 1)), **cost(level, b)))
            num = {
                1: [100 + 20 * level, 2 + level // 5,
                    max(10, 60 - level), 5 + level,
                    1 + level // 10], 2: [max(10, 60 - level), 10 + 2 * level,
                                          round(0.05 + 0.005 * level, 3), 2.0],
                3: [1 + level // 5, round(0.01 * level, 2)]}.get(b, [
                    round(0.01 * level, 2), 1 + level // 5,
                    min(6, 1 + level // 6),
                    round(0.02 + 0.005 * level, 3), 1 + level // 10])
            effects.append(dict(Id=b, Level=level, Num=num))
        for change in range(4):
            breaks.append(
                dict(ID=b, ChangeLv=change, BName=("", "Improved ", "Advanced ", "Royal ")[change] + name,
                     BuildInfo="The %s of your town." % name.lower(), LvMax=(10, 15, 20, 30)[change], BreakMax=3,
                     VipLv=(0, 0, 2, 4)[change], ItemShow=[101 + b, 113 + b, 125 + b], **cost(10 * change + 5, b)))
    table("BuildLevel", levels)
    table("BuildBreak", breaks)
    table("BuildEffect", effects)
    table("BuildReward", [
        dict(Id=i, Blevel=level, ItemId=[2, 18, 19, 101 + level % 12, 200], Num=[
            500 * level, 2 + level // 3, 1 + level // 5, 2, 1], Prob=[40, 25, 20, 12, 3]) for i in (1, 2)
        for level in range(1, 31)])
    table("BuildCore", [
        dict(Id=i, PicName=icon("reactor", RARITY_COLOURS[i - 1]), Power=20 * i, Time=30 * i, ItemId=[18, 19, 2032, 28],
             ItemNum=[3 * i, 2 * i, 5 * i, i], Prob=[40, 30, 20, 10], Lv=5 * (i - 1)) for i in range(1, 7)])
    rows = []
    for port in (4, 5, 6):
        for level in range(1, 7):
            for quality in range(1, 7):
                rows.append(
                    dict(
                        Id=len(rows) + 1, BuildId=port,
                        QName="%s to %s" % (("Trip", "Search", "Trial", "Hunt", "Rescue", "Discovery")[quality - 1],
                                            CHAPTERS[level - 1]), Level=level, Quality=quality,
                        PicName=icon("jetpack", RARITY_COLOURS[quality - 1]),
                        QProb=(0.4, 0.25, 0.15, 0.1, 0.07, 0.03)[quality - 1], Qtime=20 * quality + 10 * level,
                        Constant=[2], ConstantNum=[500 * level * quality], ConstantProb=[100],
                        ItemId=[101 + 12 * min(4, level - 1) + port, 18,
                                84], ItemNum=[level + quality, 2 * quality,
                                              1], ItemProb=[50, 35, 15], RareId=[200, 23, 28], RareNum=[quality, 1, 2],
                        PareProb=[50, 20, 30], RewardPreview=[2, 18, 200], BigProb=round(0.02 * quality, 2)))
    table("BuildQuest", rows)
    table("Airport", [
        dict(ID=i + 1, Name="Flight to %s" % CHAPTERS[i % 6], Describe="Send heroes; the stronger, the better.",
             NeedLevel=5 + 5 * i, AwardExp=100 * (i + 1), Time=30 * (1 + i % 6), Common=30, Excellent=60, Perfect=90)
        for i in range(12)])
