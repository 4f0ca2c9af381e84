"""How gear looks: equipment is a bare glyph, and every other kind has a plate of its own behind one."""

INK = "#141A33"


def shade(colour, share):
    """Darker below 1, paler above."""
    parts = [int(colour[i:i + 2], 16) for i in (0, 2, 4)]
    return "#" + "".join("%02X" % round(p * share if share <= 1 else p + (255 - p) * (share - 1)) for p in parts)


def _glyph(glyph, colour, inset):
    return '<glyph of="ra-%s" inset="%s" fill="%s" to="#%s" line="%s" width="2"/>' % (
        glyph, inset, shade(colour, 1.7), colour, INK)


def _sprite(name, *layers, size="96 96"):
    return '  <sprite name="%s" size="%s">%s</sprite>' % (name, size, "".join(layers))


def _corner(words):
    return ('<box inset="46 2 2 62" radius="12" fill="%s"/><text of="%s" inset="52 7 8 67" fill="#FFFFFF"/>' % (INK, words)
            if words else "")


def plain(name, glyph, colour, corner=""):
    return _sprite(name, _glyph(glyph, colour, 6), _corner(corner))


def on_plate(name, shape, glyph, colour, corner="", rim=None):
    plate = '<%s inset="3" fill="%s" to="%s" line="#%s" width="5"/>' % (
        shape, shade(colour, 0.5), shade(colour, 0.2), rim or colour)
    return _sprite(name, plate, _glyph(glyph, colour, 22), _corner(corner))


def card(name, glyph, colour):
    return _sprite(
        name, '<box inset="2" radius="12" fill="%s" to="%s" line="#%s" width="4"/>' % (
            shade(colour, 0.6), shade(colour, 0.18), colour),
        '<circle inset="26 46 26 46" fill="#%s90" blur="22"/>' % colour, _glyph(glyph, colour, "12 32 12 32"),
        size="120 160")


def sheet(sprites):
    return '<sprites scale="2">\n%s\n</sprites>' % "\n".join(sprites)
