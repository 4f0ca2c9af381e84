"""Composes pictures of goods from glyphs, badges and words. It writes nothing itself:

    content_file("sprites/NAME.xml", sheet([emblem("Light Stone", "sun", "FFF0A0"), ...]))
"""
from .common import attributes

INK = "10162E"


def mix(colour, other, share):
    return "".join("%02X" % round(int(colour[i:i + 2], 16) * (1 - share) + int(other[i:i + 2], 16) * share) for i in (0, 2, 4))


def layer(kind, **values):
    return "<%s %s/>" % (kind, attributes(values))


def glyph(name, colour, inset=7, width=2.5):
    """Lit from above, with a dark line around it."""
    return layer("glyph", of=name, inset=inset, fill="#" + mix(colour, "FFFFFF", 0.5), to="#" + mix(colour, INK, 0.08),
                 line="#" + INK, width=width)


def badge(name, colour="FFFFFF"):
    """A small glyph on a disc in the upper right corner."""
    return layer("circle", inset="62 62 0 0", fill="#" + INK, line="#" + colour, width=2) + layer(
        "glyph", of=name, inset="68 68 6 6", fill="#" + colour)


def word(text, colour="FFFFFF", low=False):
    """A few letters in the upper left corner, clear of a cell's count; or in the lower one, clear of its level."""
    inset = ("2 3 %d 69" if low else "2 69 %d 3") % max(20, 94 - 19 * len(text))
    return layer("text", of=text, inset=inset, fill="#" + colour, line="#" + INK, width=3.5)


def sprite(name, *layers, size="96 96"):
    return "  <sprite %s>%s</sprite>" % (attributes(dict(name=name, size=size)), "".join(layers))


def emblem(name, shape, colour, mark=None, mark_colour="FFFFFF", text=None):
    """The usual picture: a glyph, perhaps with a badge and a word."""
    return sprite(name, glyph(shape, colour), badge(mark, mark_colour) if mark else "", word(text) if text else "")


def sheet(sprites):
    return "\n".join(["<sprites>", *sprites, "</sprites>"])
