"""Equipment and zecters."""
import functools

from .common import RARITY_COLOURS, any_colour, icon, table

EQUIPMENT_NAMES = """
Lumaron Lightsaber|Lumaron Ice Axe|Thunder Darts|Needle Sabre|Ancient Dragon Spear|Knight's Light Blade|
Galaxy Sword|Scarto Pincers|Anti-Metal Claw|Shockwave Cannon|Lightning Boomerang|Sword of Molune|Rainbow Edge|
Dark Trident|Dimension Claw|Tyrant's Long Blade|Hopran Charge Cannon|Lumaron Armour|Energy Plate|Sacred Light Plate|
Ancient Beast Armour|Dark Armour|Corona Mail|Spark Plate|Living Machine Armour|Body of Fear|-|Castrel's Shell|
Aegis Armour|Shining Crystal Armour|Evolved Skin|Dark Beast Shell|Cosmic Armour|Scorching Armour|Lumaron Bracelet|
Shield of Victory|Guardian Crystal|Phantom Barrier|Pyramid Ward|Fusion Bracelet|Lion's Eye Ring|
Instrument of All Things|Hyper-Time Body|Dark Spark|Staff of Mercune|Shield of Peloki|Storm Hammer|Dark Weave Ward|
Statue of Yaolo|Demon God's Crystal|Plasma Soul Core|Lumaron Cape|Moon-and-Star Cape|Rainbow Cape|Streaming Cape|
Ancient Dragon Wings|Zevi Cape|Cape of the Moon Goddess|Living Metal Shoulders|Wings of Rekenny|Zansen Cape|
Cosmic Phantom Cape|Heir's Cape|Cape of Burning Courage|Dark Energy Cape|Mutant Wings|Cape of Revenge|
Cape of the End""".replace(
    "\n", "").split("|")
STATS = ["HP", "Attack", "PhysicsDefense", "MagicDefense", "Dodge", "IgnoreDefense", "CritChance", "ColdDown"]


@functools.cache
def pieces():
    """The rows of Equipments."""
    rows = []
    glyphs = ["", "crossed-swords", "vest", "gem-pendant", "feather-wing"]
    mains = [[], ["Attack", "CritChance"], ["HP", "PhysicsDefense"], ["MagicDefense", "ColdDown"],
             ["Dodge", "IgnoreDefense"]]
    amounts = dict(HP=120, Attack=14, PhysicsDefense=8, MagicDefense=8, Dodge=2, IgnoreDefense=2, CritChance=2,
                   ColdDown=0.5)
    ends = {1: 17, 2: 34, 3: 51, 4: 68}
    part = 1
    for i, name in enumerate(EQUIPMENT_NAMES, 1):
        if i > ends[part]:
            part += 1
        if name == "-":
            continue
        first = ends.get(part - 1, 0) + 1
        quality = min(6, 2 + (i - first) * 5 // 17)
        row = dict(ID=6000 + i, Name=name, Icon=icon(glyphs[part], RARITY_COLOURS[quality - 1]), Describe=name + ".",
                   Part=part, Race=0, Price=200 * quality**2, Level=1, Quality=quality, Attribute1=0, Attribute2=0)
        for stat in STATS:
            row[stat] = round(amounts[stat] * (0.6 + 0.4 * quality), 1) if stat in mains[part] else 0.0
        for stat in STATS:
            row[stat + "Inc"] = round(row[stat] * 0.12, 2)
        row.update(UpId=[0], UpPrice=0, AttributeId=(part - 1) * 4 + min(4, quality - 1), AttributeValue=2 * quality)
        rows.append(row)
    for row in rows:
        if row["Quality"] == 5:
            row["UpId"] = [e["ID"] for e in rows if e["Quality"] == 6 and e["Part"] == row["Part"]]
            row["UpPrice"] = 200
    return rows


def equipment():
    table("Equipments", pieces(), tag="Equipment")
    # Rows 30 and up also serve pieces of quality 6, from their level 1.
    table("Strengthening", [
        dict(Strenglevel=n, GoldCount=300 * n + 20 * n * n, TotalDiamond=2 + n // 3, Material1=[
            1 + n // 4, n // 6, n // 10], Material2=[0], Prob=max(30, 100 - n)) for n in range(1, 131)])
    groups = [("攻击", 12), ("生命", 100), ("物防", 6), ("能防", 6), ("闪避", 2), ("暴击", 2), ("穿刺", 2), ("冷却", 1), ("抗物穿", 3),
              ("抗能穿", 3), ("抗暴", 3), ("命中", 3), ("抗穿刺", 2), ("抗暴伤", 2), ("暴击", 3), ("穿刺", 3), ("抗物穿", 4), ("抗能穿", 4),
              ("命中", 4), ("抗暴", 4), ("抗穿刺", 3), ("抗暴伤", 3), ("物防", 9), ("能防", 9)]
    table("EquipmentsReset", [
        dict(ID=i + 1, Attribute=groups[i // 4][0], Value=groups[i // 4][1] * (i % 4 + 1),
             Probability=(40, 30, 20, 10)[i % 4], Type=i // 4 % 4 + 1, Color=i % 4 + 1) for i in range(96)])


def zecters():
    names = [
        "Root of Ruin", "Molten Heart", "Future Bond", "Void Scale-Claw", "Ancient Monolith", "Factor of Rebirth",
        "Dimension Shard", "Breath of Light", "Quantum Core"]
    stats = [
        "Attack", "HP", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "IgnoreDefense", "ColdDown",
        "CritDamage"]
    glyphs = [
        "bomb-explosion", "heartburn", "chain", "bird-claw", "tombstone", "regeneration", "kaleidoscope", "sunbeams",
        "nuclear"]
    rows = []
    for i, name in enumerate(names):
        row = dict(ID=6501 + i, Name=name, Icon=icon(glyphs[i], any_colour(i)), Describe=name + ".", Quality=1,
                   Price=1000, Exp=200)
        for stat in ("HP", "Attack", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "CritDamage", "ColdDown",
                     "IgnoreDefense"):
            row[stat] = (4.0 if stat != "ColdDown" else 2.0) if stat == stats[i] else 0.0
        row["Increase"] = 2.0 if i != 7 else 1.0
        rows.append(row)
    table("Zecter", rows)
    captions = ["攻击加成", "生命加成", "物防加成", "能防加成", "闪避加成", "暴击加成", "穿刺加成", "冷却加成", "暴伤加成"]
    chances = [15, 30, 45, 60, 70, 80, 88, 93, 100]
    table("ZecterAttribute", [
        dict(ID=i + 1, Attribute=captions[i], Value=5.0 if i != 7 else 2.0, Probability=chances[i]) for i in range(9)]
          + [dict(ID=10, Attribute="变身技能", Value=178.0, Probability=0)])


def make():
    equipment()
    zecters()
