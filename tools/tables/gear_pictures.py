"""How gear looks: equipment is a bare glyph, and every other kind has a plate of its own behind one."""
from .pictures import INK, glyph, layer, mix, sprite, word


def plate(shape, colour, rim, **more):
    return layer(shape, inset=3, fill="#" + mix(colour, INK, 0.5), to="#" + mix(colour, INK, 0.85), line="#" + rim, width=5,
                 **more)


def on_plate(name, shape, sign, colour, corner="", rim=None):
    return sprite(name, plate(shape, colour, rim or colour), glyph("ra-" + sign, colour, 22), word(corner) if corner else "")


def card(name, sign, colour):
    return sprite(name, plate("box", colour, colour, radius=12),
                  layer("circle", inset="26 46 26 46", fill="#%s90" % colour, blur=22),
                  glyph("ra-" + sign, colour, "12 32 12 32"), size="120 160")
