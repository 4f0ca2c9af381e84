"""The places behind the screens, one for each family: the part "screen" takes their names."""
from .common import attributes, content_file


def _layer(kind, inset, **values):
    return "    <%s %s/>" % (kind, attributes(dict(inset=" ".join("%g" % round(side, 1) for side in inset), **values)))


def _pillars(count, colour, width=26):
    """With their capitals, over the picture's whole width of 320."""
    for i in range(count):
        left = (i + .5) * 320 / count - width / 2
        yield _layer("box", (left, 34, 320 - width - left, 0), fill="#" + colour + "38", to="#" + colour + "60")
        yield _layer("box", (left - 5, 30, 315 - width - left, 140), radius=2, fill="#" + colour + "38")


def _clouds(lefts, colour, top, width=150):
    for i, left in enumerate(lefts):
        yield _layer("up", (left, -10, 320 - width - left, top + i % 3 * 14), radius=4, fill="#" + colour)


def _stars(count):
    for i in range(count):
        x, y, size = i * 137.5 % 320, i * 61.8 % 128, .6 + i * 7 % 5 * .22
        yield _layer("star" if i % 9 == 0 else "circle", (x, 180 - y - size, 320 - x - size, y), fill="#FFFFFF%02X" % (70 + i * 53 % 140))


def _place(name, high, low, floor, light, at, *layers):
    """`light`: the colour of a soft light with its insets `at`."""
    return "\n".join([
        '  <sprite name="backdrop-%s" size="320 180">' % name, _layer("box", [-8] * 4, fill="#" + high, to="#" + low), *layers,
        _layer("circle", (-110, -80, -110, 96), fill="#" + floor + "70", fade=True), _layer("circle", at, fill="#" + light, fade=True), "  </sprite>"])


def make():
    content_file("sprites/backdrops.xml", "\n".join([
        "<sprites>",
        _place("hall", "54408E", "1C1638", "7A5CC0", "FFC98070", (-30, 40, 130, -60), *_pillars(4, "7A63C0")),
        _place("arena", "7A3454", "241028", "C06048", "FF9A6068", (60, 60, 60, -80), *_pillars(7, "C05868", 16)),
        _place("sky", "2F78B4", "173058", "2E7A5C", "FFE9A840", (170, 60, -60, -70), *_clouds((-35, 55, 185), "5FA0D038", 60),
               *_clouds((-80, 20, 115, 245), "2C5E9470", 104)),
        _place("market", "8A5636", "2E1A30", "D08A40", "FFD07078", (40, 70, 40, -70), *_pillars(5, "D09048", 12)),
        _place("deep", "23655E", "0E1F2C", "3FA090", "8CFFD858", (150, 40, -40, -60), *_pillars(9, "4FC0A8", 7)),
        _place("night", "2C2462", "070A1C", "3A3F9A", "6A5AD040", (-60, 20, -60, -60), *_stars(60)), "</sprites>"]))
