"""The hometown's scene: where its buildings stand, the camera's points, the roads, and the country around.
The buildings themselves are in content/parts/hometown/buildings.xml."""
import math

from .common import attributes, chance, content_file

# In the order of their types: name, x, z, height, radius of the plot.
SITES = [("tower", 0, 22, 34, 16), ("furnace", -56, -22, 25, 16), ("cabin", 56, -22, 20, 16), ("airfield", 0, -46, 12, 18),
         ("harbour", -50, 52, 27, 17), ("starport", 50, 52, 32, 17)]
# What stands round a plot from a level on: the part, and its places in degrees to either side of the front.
# The last three come with the transformations.
ORNAMENTS = [(2, "flowers", (20, 43)), (4, "banner", (78, )), (7, "lantern", (32, )), (11, "wall", range(60, 180, 19)),
             (16, "turret", (54, 125)), (21, "beacon", (90, 160))]
SQUARE = (0, -10)
ISLETS = [(-148, 128, 0.7), (-96, 172, 0.6), (-24, 178, 0.42), (74, 176, 0.62), (142, 136, 0.5)]  # x, z, size
SHORE = (104, 108, 18)  # half the island's width and depth, and the z of its middle


def element(kind, **values):
    return "<%s %s/>" % (kind, attributes(values))


def vector(*numbers):
    return " ".join("%g" % round(n, 1) for n in numbers)


def eye(name, x, y, z, pitch, distance):
    """Looks at the point from the front."""
    angle = math.radians(pitch)
    return dict(name=name, at=vector(x, y + distance * math.sin(angle), z - distance * math.cos(angle)), turn=vector(pitch, 0, 0))


def close_up(name, x, z, height):
    """The building stands on the left, beside the panel's card."""
    distance = 84 + height
    return eye(name, x + 0.305 * distance, 0.3 * height, z, 19, distance)


def site(kind, name, x, z, radius):
    """A building that grows with its level."""
    wide, deep = (28, 17) if name == "airfield" else (radius + 1.5, radius + 1.5)
    lines = ['<object name="%s" at="%s">' % (name, vector(x, 0, z)),
             "  " + element("HomeGrowth", homeType=kind, body=name + "/Body", ornaments=name + "/Ornaments/*",
                            fromLevels=", ".join(str(level) for level, *_ in ORNAMENTS)),
             "  " + element("home-" + name, name="Body"), '  <object name="Ornaments">']
    for _, part, angles in ORNAMENTS:
        turns = [math.radians(side * angle) for angle in angles for side in (-1, 1)]
        lines.append('    <object on="false">%s</object>' % "".join(
            element("home-" + part, at=vector(wide * math.sin(a), 0, -deep * math.cos(a)),
                    turn=vector(0, -math.degrees(math.atan2(deep * math.sin(a), wide * math.cos(a))) * (part == "wall"), 0))
            for a in turns))
    return lines + ["  </object>", "</object>"]


def roads():
    for _, x, z, _, _ in SITES:
        start = (0, 22) if z > 30 else SQUARE
        dx, dz = x - start[0], z - start[1]
        yield element("shape", of="cube", color="home road", shadow=False, at=vector(start[0] + dx / 2, 0, start[1] + dz / 2),
                      turn=vector(0, math.degrees(math.atan2(dx, dz)), 0), scale=vector(6, 0.3, math.hypot(dx, dz)))
        for side in (-1, 1):
            aside = side * 4.5 / math.hypot(dx, dz)
            yield element("town-lamp", at=vector(start[0] + dx * 0.5 + dz * aside, 0, start[1] + dz * 0.5 - dx * aside))


def is_free(x, z):
    """Off the plots and the roads, and not in front of a building."""
    if any(math.hypot(x - sx, z - sz) < radius + 5 or (abs(x - sx) < radius and 0 < sz - z < radius + 16) for _, sx, sz, _, radius in SITES):
        return False
    if abs(x) < 34 and -60 < z < -30:
        return False
    for _, sx, sz, _, _ in SITES:
        ax, az = (0, 22) if sz > 30 else SQUARE
        if any(math.hypot(x - ax - (sx - ax) * t / 10, z - az - (sz - az) * t / 10) < 9 for t in range(11)):
            return False
    return True


def on_island(angle, share):
    return SHORE[0] * share * math.cos(angle), SHORE[2] + SHORE[1] * share * math.sin(angle)


def country(dice):
    def scatter(count, low, high):
        taken = []
        while len(taken) < count:
            x, z = on_island(dice.uniform(0, math.tau), dice.uniform(low, high))
            if is_free(x, z) and all(math.hypot(x - a, z - b) > 6 for a, b in taken):
                taken.append((x, z))
                yield dict(at=vector(x, 0, z), turn=vector(0, dice.randrange(360), 0))

    for place in [*scatter(64, 0.74, 0.93), *scatter(12, 0.2, 0.7)]:
        yield element(dice.choice(("town-tree", "town-pine")), scale=round(dice.uniform(1, 1.7), 1),
                      leaves=dice.choice(("#4C8A44", "#356B48", "#6C9440", "#3E7A42", "#C8843C")), **place)
    for place in scatter(44, 0.1, 0.85):
        yield element("town-bush", scale=round(dice.uniform(1, 1.7), 1), bloom=dice.choice(("#F2C94C", "#E8788A", "#F4F0E4")), **place)
    for i in range(56):
        x, z = on_island((i + dice.random()) * math.tau / 56, dice.uniform(0.99, 1.04))
        size = dice.uniform(8, 17)
        yield element("shape", of="rock", color=dice.choice(("#8A8494", "#77748A", "#9A9088")), at=vector(x, -3.5, z),
                      turn=vector(0, dice.randrange(360), 0), scale=vector(size, size * 0.7, size))
    for x, z, size in ISLETS:
        yield element("home-islet", at=vector(x, -5, z), turn=vector(0, dice.randrange(-50, 50), 0), scale=size)


def make():
    overview = eye("Overview", 0, 10, 2, 27, 208)
    groups = {
        "Points": [element("object", **point) for point in [overview, *(close_up(n, x, z, h) for n, x, z, h, _ in SITES)]],
        "Models": [line for i, (name, x, z, _, radius) in enumerate(SITES, 1) for line in site(i, name, x, z, radius)],
        "Triggers": [element("home-trigger", name=name, type=i, sign="Signs/" + name, at=vector(x, height / 2, z),
                             body=vector(1.6 * radius, height, 1.4 * radius), top=height / 2 + 1)
                     for i, (name, x, z, height, radius) in enumerate(SITES, 1)],
        "Roads": list(roads()), "Country": list(country(chance("hometown")))}
    lines = ['<object name="Hometown"><HomeDisplayManager mainCam="Eye" cameraPoints="Points/*" homeModels="Models/*" buildings="Triggers/*"/></object>',
             '<object %s><Camera isMain="true" fieldOfView="30.5" nearPlane="10" farPlane="900"/></object>' % attributes({**overview, "name": "Eye"}),
             element("home-island", at=vector(0, 0, SHORE[2]), width=2 * SHORE[0], depth=2 * SHORE[1]),
             element("home-square", at=vector(SQUARE[0], 0, SQUARE[1])),
             '<object name="Signs" size="1280 720"><Canvas order="-10" takesTouch="false"/>',
             *("  " + element("home-sign", name=name, over="Triggers/%s/Top" % name) for name, *_ in SITES), "</object>"]
    for name, members in groups.items():
        lines += ['<object name="%s">' % name, *("  " + member for member in members), "</object>"]
    content_file("scenes/jiayuan.xml", "\n".join(["<scene>", *("  " + line for line in lines), "</scene>"]))
