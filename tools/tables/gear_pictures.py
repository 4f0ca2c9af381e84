"""How gear looks: equipment stands free, and every other kind has a plate of its own behind a glyph."""
from .pictures import INK, glyph, layer, mix, sprite, word


def worn(name, picture, colour):
    """A weapon, an armour, a charm or a cape. "vest+cog" has a sign on it."""
    thing, _, sign = picture.partition("+")
    edge, inset = dict(line="#" + INK, width=2.5), "28 26 28 30"
    layers = [glyph("ra-" + thing, colour)]
    if thing == "cape":
        layers = [layer("cape", inset="6 5 6 10", fill="#" + mix(colour, "FFFFFF", 0.4), to="#" + mix(colour, INK, 0.2), **edge),
                  layer("box", inset="25 74 25 7", radius=6, fill="#FFE585", to="#D89A30", **edge)]
    elif thing == "ring":
        layers = [layer("circle", inset="15 4 15 26", fill="#00000000", line="#" + line, width=width)
                  for line, width in ((INK, 15), (mix(colour, "FFFFFF", 0.2), 10))]
        layers.append(layer("circle", inset="24 44 24 4", fill="#" + mix(colour, INK, 0.5), **edge))
        inset = "31 51 31 11"
    if sign:
        layers.append(layer("glyph", of="ra-" + sign, inset=inset, fill="#FFFFFF", line="#" + INK, width=3))
    return sprite(name, *layers)


def plate(shape, colour, rim, **more):
    return layer(shape, inset=3, fill="#" + mix(colour, INK, 0.5), to="#" + mix(colour, INK, 0.85), line="#" + rim, width=5,
                 **more)


def on_plate(name, shape, sign, colour, corner="", rim=None):
    return sprite(name, plate(shape, colour, rim or colour), glyph("ra-" + sign, colour, 22), word(corner, low=True) if corner else "")


def card(name, sign, colour, backdrop):
    """A crest against a night sky of its colour. `backdrop`, a number, picks the shape behind it and places the stars."""
    light = "#" + mix(colour, "FFFFFF", 0.55)
    stars = [layer("diamond", inset="%d %d %d %d" % (x, y, 144 - x, 191 - y), fill=light + "C0")
             for x, y in ((14 + backdrop * 5 % 14, 172), (124 - backdrop * 7 % 16, 178), (12, 62 + backdrop * 3 % 14),
                          (132, 54 + backdrop * 11 % 22))]
    shape = ("circle", "hexagon", "diamond")[backdrop % 3]
    return sprite(name,
                  layer("box", radius=10, fill="#" + mix(colour, INK, 0.5), to="#" + mix(colour, INK, 0.94), line="#" + INK, width=2),
                  layer("circle", inset="32 74 32 40", fill="#%sB0" % colour, blur=24),
                  layer(shape, inset="9 51 9 17", fill="#%s50" % INK, line=light + "90", width=2),
                  layer("box", inset=6, radius=6, fill="#00000000", line=light + "50", width=1.2),
                  *stars, glyph("ra-" + sign, colour, "25 67 25 33", 3), size="150 200")
