"""How skins grow."""
from .common import table


def make():
    rows = []
    for rarity in range(1, 5):
        for level in range(1, 11):
            rows.append(
                dict(ID=len(rows) + 1, LV=level, Rarity=rarity, SkinDebris=2 * level + rarity, Material=18,
                     MaterialNum=3 * level, CoreRarity=19, CoreNum=max(0, level - 4) * rarity,
                     Gold=2000 * level * rarity, Value=40 * level * rarity))
    table("SkinLevel", rows)
