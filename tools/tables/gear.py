"""Runes, cards and power gems."""
from . import enemies, skills
from .common import RARITY_COLOURS, any_colour, icon, table

CARD_NAMES = [
    "Zoukin", "Renlosa", "Machine Taurgon", "Grace", "Crystadine", "Iseca", "Pyrrox", "King Rockhide", "King Leva",
    "Vorlune", "King Blackshell", "Chormon", "Wingdrake", "Karud", "Losefa", "Emvalon", "King Rokdor", "Noxas",
    "Aquelisa", "Yuseth"]


def runes():
    kinds = ["Strength", "Life", "Resistance", "Spell-Break", "Agility", "Critical", "Grievous", "Precision"]
    stats = ["Attack", "HP", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "CritDamage", "IgnoreDefense"]
    amount = [8, 60, 5, 5, 1.5, 1.5, 4, 1.5]
    tiers = ["Junior", "Middle", "Senior", "Top"]

    def rune(number, name, glyph, quality, stat=None, value=0.0):
        row = dict(ID=number, Name=name, Icon=icon(glyph, RARITY_COLOURS[quality - 1]), Describe=name + ".",
                   Quality=quality, Level=1, Price=100 * quality**2, Exp=50 * 3**(quality - 1))
        columns = [
            "HP", "Attack", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "CritDamage", "IgnoreDefense"]
        row.update({s: round(value, 2) if s == stat else 0.0 for s in columns})
        row.update({s + "Inc": round(value * 0.25, 3) if s == stat else 0.0 for s in columns})
        return row

    rows = [rune(1001 + i, n, "fizzing-flask", 1) for i, n in enumerate(("Cosmic Dust", "Light Shard", "Dark Grit"))]
    for k, kind in enumerate(kinds):
        for tier in range(4):
            rows.append(
                rune(1004 + 4 * k + tier, "%s Rune (%s)" % (kind, tiers[tier]), "rune-stone", tier + 2, stats[k],
                     amount[k] * (tier + 1)**1.4))
    table("Rune", rows)


def cards():
    order = [
        "Attack", "HP", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "IgnoreDefense", "ColdDown",
        "CritDamage", "AntiPd", "AntiMd", "AntiCri", "HitRate", "AntiIgoD", "AntiCriDmg"]
    columns = [
        "HP", "Attack", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "CritDamage", "ColdDown",
        "IgnoreDefense", "AntiPd", "AntiMd", "AntiCri", "HitRate", "AntiIgoD", "AntiCriDmg"]
    rows = []
    for i, name in enumerate(CARD_NAMES):
        pool = order[:9] if i < 14 else order
        has = {pool[i * 2 % len(pool)]: 4.0, pool[(i * 2 + 3) % len(pool)]: 3.0}
        rows.append(
            dict(id=3001 + i, name=name, icon=icon(enemies.ENEMIES[i][2], any_colour(i)), Skill=skills.card_skill(i),
                 **{c: has.get(c, 0.0) for c in columns}))
    table("Card", rows)
    captions = ["攻击", "生命", "物防", "能防", "闪避", "暴击", "穿刺", "冷却", "暴伤", "抗物穿", "抗能穿", "抗暴", "命中", "抗穿刺", "抗暴伤"]
    first = [15, 30, 45, 60, 70, 80, 88, 94, 100]
    second = [18, 36, 54, 72, 86, 100]
    table("CardAttribute", [
        dict(ID=i + 1, Attribute=captions[i], Value=1 if order[i] == "ColdDown" else 3, Probability=(first + second)[i],
             ValueMax=6.0 if order[i] != "ColdDown" else 2.0) for i in range(15)])


def power_gems():
    words = ["攻击力", "生命值", "闪避", "物理防御", "魔法防御", "暴击率", "暴击伤害"]
    table("PowerGemAttribute", [
        dict(ID=i + 1, Attribute=words[i % 7], ValueMin=round(0.5 * (i // 7 + 1), 1), ValueMax=round(
            1.5 * (i // 7 + 1), 1)) for i in range(28)])
    gems = ["Ruby", "Emerald", "Opal", "Topaz", "Sapphire", "Garnet", "Amethyst"]
    rows = []
    for level in range(1, 10):
        for rarity in range(1, 5):
            for k in range(5):
                number = 15001 + len(rows)
                above = [15001 + 20 * min(8, level) + 5 * r + k for r in range(4)]
                rows.append(
                    dict(ID=number, Level=level, Name="%s %d" % (gems[k], level),
                         NameIcon=icon("gem", ("FF7A7A", "9CF08A", "F6B7FF", "FFD75A", "7FB4FF")[k]), Type=k + 1,
                         Rarity=rarity, Attribute=7 * (rarity - 1) + k + 1,
                         AttributeProb=[round(0.8 * level, 1),
                                        round(1.2 * level + rarity, 1)], ComposeTarget=above if level < 9 else [number],
                         ComposeProb=[60, 25, 12, 3] if level < 9 else [100], AddId=list(range(1, 29)),
                         Price=100 * level * rarity))
    table("PowerGem", rows)


def make():
    runes()
    cards()
    power_gems()
