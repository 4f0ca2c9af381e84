"""Runes, cards and power gems."""
from . import skills
from .common import COLOURS, RARITY_COLOURS, UNIT, content_file, table
from .gear_pictures import card, on_plate
from .pictures import sheet

# Kind, stat, value of the junior rune, glyph, theme, what it raises in a player's words.
RUNES = [
    ("Strength", "Attack", 8 * UNIT, "muscle-up", "flame", "attack"), ("Life", "HP", 70 * UNIT, "hearts", "wind", "health"),
    ("Resistance", "PhysicsDefense", 5, "shield", "earth", "physical defence"),
    ("Warding", "MagicDefense", 5, "bolt-shield", "void", "spirit defence"),
    ("Agility", "Dodge", 5, "player-dodge", "frost", "dodge"),
    ("Critical", "CritChance", 6, "focused-lightning", "light", "critical chance"),
    ("Grievous", "CritDamage", 2, "broken-skull", "star", "critical damage"),
    ("Precision", "IgnoreDefense", 6, "on-target", "storm", "pierce")]
RUNE_TIERS = [("Basic", "I"), ("Advanced", "II"), ("Superior", "III"), ("Top", "IV")]
FODDER = [("Cosmic Dust", "burst-blob", "What is left when a crystal crumbles. Only good for selling."),
          ("Light Shard", "crystals", "Pretty, but too small to hold any power. Only good for selling."),
          ("Dark Grit", "cubes", "The sediment of a spent crystal. Only good for selling.")]

CARDS = [
    ("Zoukin", "horns", "earth"), ("Renlosa", "dervish-swords", "steel"), ("Machine Taurgon", "taurus", "steel"),
    ("Grace", "fairy", "light"), ("Crystadine", "crystal-cluster", "frost"), ("Iseca", "venomous-snake", "wind"),
    ("Pyrrox", "burning-eye", "flame"), ("King Rockhide", "dinosaur", "earth"), ("King Leva", "shark", "storm"),
    ("Vorlune", "alien-fire", "void"), ("King Blackshell", "beetle", "void"), ("Chormon", "insect-jaws", "wind"),
    ("Wingdrake", "wyvern", "storm"), ("Karud", "wolf-head", "star"), ("Losefa", "sea-serpent", "frost"),
    ("Emvalon", "two-dragons", "flame"), ("King Rokdor", "mountains", "earth"), ("Noxas", "monster-skull", "void"),
    ("Aquelisa", "ocean-emblem", "storm"), ("Yuseth", "arcane-mask", "star")]
CARD_NAMES = [name for name, _, _ in CARDS]
# In the order that the game fixes: stat, caption, the draw's threshold. Cards up to 3014 draw from the first nine.
CARD_STATS = [
    ("Attack", "Attack", 15), ("HP", "Health", 30), ("PhysicsDefense", "Physical defence", 45),
    ("MagicDefense", "Spirit defence", 60), ("Dodge", "Dodge", 70), ("CritChance", "Critical", 80),
    ("IgnoreDefense", "Pierce", 88), ("ColdDown", "Haste", 94), ("CritDamage", "Critical damage", 100),
    ("AntiPd", "Armour break", 18), ("AntiMd", "Ward break", 36), ("AntiCri", "Critical guard", 54),
    ("HitRate", "Accuracy", 72), ("AntiIgoD", "Pierce guard", 86), ("AntiCriDmg", "Toughness", 100)]
FIRST_KIND_CARDS, FIRST_KIND_STATS = 14, 9

GEM_STATS = ["攻击力", "生命值", "闪避", "物理防御", "魔法防御", "暴击率", "暴击伤害"]
# A skin's slots take gems whose main attribute is one of the first three: name, glyph, colour.
GEMS = [("Ruby", "gem", "FF7A7A"), ("Emerald", "emerald", "9CF08A"), ("Sapphire", "sapphire", "7FB4FF")]
GEM_LEVELS, GEM_RARITIES = 9, 4
# By the rarity of the three that are fused: the chances of each rarity one level higher.
FUSION_CHANCES = {1: [70, 25, 5], 2: [78, 20, 2], 3: [88, 12], 4: [100]}


def rune(number, name, describe, quality, stat=None, value=0.0):
    row = dict(ID=number, Name=name, Icon="rune-%d" % number, Describe=describe, Quality=quality, Level=1,
               Price=20 * quality**2, Exp=100 * 3**(quality - 1))
    row.update({kind[1]: float(round(value)) if kind[1] == stat else 0.0 for kind in RUNES})
    row.update({kind[1] + "Inc": round(value * 0.25, 2) if kind[1] == stat else 0.0 for kind in RUNES})
    return row


def runes():
    rows, pictures = [], []
    for name, glyph, describe in FODDER:
        rows.append(rune(1001 + len(rows), name, describe, 1))
        pictures.append(on_plate(rows[-1]["Icon"], "hexagon", glyph, RARITY_COLOURS[0]))
    for kind, stat, value, glyph, theme, raises in RUNES:
        for tier, (word, numeral) in enumerate(RUNE_TIERS):
            rows.append(rune(1001 + len(rows), "%s %s Crystal" % (word, kind),
                             "Set into a hero, it raises their %s." % raises, tier + 2, stat, value * (tier + 1)**1.4))
            pictures.append(on_plate(rows[-1]["Icon"], "hexagon", glyph, COLOURS[theme], numeral))
    table("Rune", rows)
    return pictures


def cards():
    """A rolled attribute starts below what a remould gives (1.75 to 2.5), and a break-through can reach the same top."""
    stats = [stat for stat, _, _ in CARD_STATS]
    rows = []
    for i, name in enumerate(CARD_NAMES):
        first = stats[i % FIRST_KIND_STATS if i < FIRST_KIND_CARDS else i - FIRST_KIND_CARDS + FIRST_KIND_STATS]
        second = stats[(i + 1 + i // FIRST_KIND_STATS) % FIRST_KIND_STATS if i < FIRST_KIND_CARDS else i % 2]
        rows.append(dict(id=3001 + i, name=name, icon="card-%d" % (3001 + i), Skill=skills.card_skill(i),
                         **{stat: {first: 3.0, second: 2.0}.get(stat, 0.0) for stat in stats}))
    table("Card", rows)
    table("CardAttribute", [dict(ID=i + 1, Attribute=caption, Value=1.5, Probability=threshold, ValueMax=2.5)
                            for i, (_, caption, threshold) in enumerate(CARD_STATS)])
    return [card(row["icon"], glyph, COLOURS[theme], row["id"]) for row, (_, glyph, theme) in zip(rows, CARDS)]


def gem_id(level, rarity, kind):
    return 15001 + ((level - 1) * GEM_RARITIES + rarity - 1) * len(GEMS) + kind


def power_gems():
    attributes = range(1, 4 * len(GEM_STATS) + 1)
    table("PowerGemAttribute", [
        dict(ID=n, Attribute=GEM_STATS[(n - 1) % 7], ValueMin=0.2 * ((n + 6) // 7), ValueMax=0.6 * ((n + 6) // 7))
        for n in attributes])
    rows, pictures = [], []
    for level in range(1, GEM_LEVELS + 1):
        for rarity in range(1, GEM_RARITIES + 1):
            for kind, (name, glyph, colour) in enumerate(GEMS):
                number = gem_id(level, rarity, kind)
                rows.append(dict(
                    ID=number, Level=level, Name=name, NameIcon="gem-%d" % number, Type=kind + 1, Rarity=rarity,
                    Attribute=kind + 1, AttributeProb=[round(0.8 * level, 1), round(1.2 * level + 0.5 * rarity, 1)],
                    ComposeTarget=[gem_id(min(GEM_LEVELS, level + 1), rarity + up, kind)
                                   for up in range(len(FUSION_CHANCES[rarity]))],
                    ComposeProb=FUSION_CHANCES[rarity], AddId=list(attributes[:len(GEM_STATS)]),
                    Price=100 * level * rarity))
                pictures.append(on_plate(rows[-1]["NameIcon"], "diamond", glyph, colour, str(level),
                                         RARITY_COLOURS[(0, 2, 3, 4)[rarity - 1]]))
    table("PowerGem", rows)
    return pictures


def make():
    content_file("sprites/gear/pieces.xml", sheet(runes() + cards() + power_gems()))
