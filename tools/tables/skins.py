"""How skins grow, and the pictures of their panels."""
from .common import content_file, table
from .pictures import INK, glyph, layer, mix, sheet, sprite

TOP_LEVEL = 25
ENERGY_CORE, SPARK_CRYSTAL = 18, 19


def level(rarity, number):
    """Rarity 0 is a hero's own form. Level 0 is where every form starts: it costs and gives nothing."""
    weight = max(1, rarity)
    return dict(LV=number, Rarity=rarity, SkinDebris=(number + 4) // 5 * (2 + weight) if rarity else 0,
                Material=ENERGY_CORE, MaterialNum=2 * number, CoreRarity=SPARK_CRYSTAL,
                CoreNum=max(0, number - 5) * weight // 2, Gold=1500 * number * weight,
                Value=number * (50 + 35 * rarity))


# By rarity: the name of its tag, its word, its colour, and its bonus in percent (as SkinDataManager has it).
RARITIES = {1: ("RareTag", "Good", "3FA066", 0), 2: ("ExcellenceTag", "Rare", "3F7FD8", 8),
            3: ("EpicTag", "Epic", "8A55D8", 10), 4: ("LegendTag", "Legendary", "E08A2C", 12)}


def text(words, inset, colour="FFFFFF"):
    return layer("text", of=words, inset=inset, fill="#" + colour, bold=True)


def rarity_pictures():
    for rarity, (tag, word, colour, bonus) in RARITIES.items():
        light, dark = "#" + mix(colour, "FFFFFF", 0.5), "#" + mix(colour, INK, 0.65)
        yield sprite(tag, layer("box", inset=1, radius=12, fill="#" + colour, line=light, width=1.5), text(word, "12 6 12 6" if set("gpy") & set(word) else "12 7 12 8"), size="96 26")
        yield '  <sprite name="skin-cell-%d" size="64 64" border="18">%s</sprite>' % (
            rarity, layer("box", inset=1, radius=14, fill="#" + mix(colour, INK, 0.3), to=dark, line="#" + colour, width=2))
        if bonus:
            yield sprite("skin-bonus-%d" % rarity, layer("box", inset=1, radius=17, fill=dark, line="#" + colour, width=2),
                         text("Health, attack, defence +%d%%" % bonus, "16 8 16 8"), size="330 36")


def price_pictures():
    for price in (500, 750, 1000):
        for ending, colour in (("", "FFD35C"), ("-short", "FF5959")):
            yield sprite("skin-price-%d%s" % (price, ending), layer("picture", of="diamond", inset="50 8 186 8"), text(price, "124 18 40 18", colour), size="300 80")
            yield sprite("skin-price-%d-half%s" % (price, ending), layer("picture", of="diamond", inset="8 8 228 8"), text(price // 2, "78 18 110 18", colour),
                         text(price, "206 28 14 28", "B4C3EA"), layer("box", inset="204 38 12 38", fill="#FF7B6B"), size="300 80")


def other_pictures():
    for fifths in range(1, 6):
        yield sprite("star-%d-fifths" % fifths, layer("picture", of="star-off"),
                     layer("picture", of="star", cut="0 0 %g 0" % (1 - fifths / 5)), size="42 42")
    for name, shape, inset, colour in (("triangle", "up", "0 14 0 0", "FF7A7A"), ("square", "box", 10, "9CF08A"), ("diamond", "diamond", 2, "7FB4FF")):
        yield sprite("socket-" + name, layer(shape, inset=inset, radius=6, fill="#" + INK, to="#" + mix(colour, INK, 0.8), line="#" + colour, width=3))
    seal = layer("glyph", of="mdi-hexagon", inset=8, fill="#FF7B6B", to="#B02A44", line="#FFD35C", width=5)
    yield sprite("skin-seal", seal, size="200 200")
    yield sprite("skin-discount", seal, glyph("mdi-percent", "FFE9A8", 64), size="200 200")


def make():
    content_file("sprites/skins.xml", sheet([*rarity_pictures(), *price_pictures(), *other_pictures()]))
    rows = [level(rarity, number) for rarity in range(5) for number in range(TOP_LEVEL + 1)]
    table("SkinLevel", [dict(ID=i + 1, **row) for i, row in enumerate(rows)])
