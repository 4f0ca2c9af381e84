"""How skins grow."""
from .common import table

TOP_LEVEL = 25
ENERGY_CORE, SPARK_CRYSTAL = 18, 19


def level(rarity, number):
    """Rarity 0 is a hero's own form. Level 0 is where every form starts: it costs and gives nothing."""
    weight = max(1, rarity)
    return dict(LV=number, Rarity=rarity, SkinDebris=(number + 4) // 5 * (2 + weight) if rarity else 0,
                Material=ENERGY_CORE, MaterialNum=2 * number, CoreRarity=SPARK_CRYSTAL,
                CoreNum=max(0, number - 5) * weight // 2, Gold=1500 * number * weight,
                Value=number * (50 + 35 * rarity))


def make():
    rows = [level(rarity, number) for rarity in range(5) for number in range(TOP_LEVEL + 1)]
    table("SkinLevel", [dict(ID=i + 1, **row) for i, row in enumerate(rows)])
