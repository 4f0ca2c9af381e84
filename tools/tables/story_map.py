"""The story map's six islands with their roads, the places of the stages on them, and the camera's moves."""
import collections
import math

from .common import chance, content_file
from .markup import el, xyz

# The nine stages, in units of the screen from the chapter's middle. The map shows either the first five or the last four.
GATES = [(-340, 350), (-50, 300), (250, 350), (390, 120), (60, 70), (-330, -55), (-220, -310), (90, -210), (360, -410)]
PAD_BELOW_CELL = 30
UNITS_PER_METRE = 10
PITCH = 50  # of the camera, as in the part story-islands
APART = 220  # metres from one island to the next
HALF_WIDTH, HALF_DEPTH = 54, 70

Island = collections.namedtuple("Island", "ground patch cliff shore road pool lair tall low")
ISLANDS = [
    Island("#5F9A48", "#6FAA50", "#8A6A48", "#E2CE96", "#D8BE84", "#3F9AD0", 'map-keep stone="#C9C0AC" roof="#B5503C"',
           ['map-tree leaves="#3F8040"', 'map-tree leaves="#79A83C"', 'map-pine leaves="#2E6A46"', "map-tree", "map-house"],
           ["map-flowers", 'map-flowers bloom="#F48FB0"', 'map-rock color="#9A9C98"']),
    Island("#C0703E", "#CE8248", "#8A4028", "#E6B880", "#F0D29A", "#3FA8B0", 'map-keep stone="#A85838" roof="#5A3020"',
           ["map-mesa", 'map-mesa color="#B85C34"', "map-cactus", "map-cactus"],
           ['map-rock color="#94482C"', 'map-flowers bloom="#F2D060" leaves="#8A8A3C"']),
    Island("#C4D8EA", "#DCEAF4", "#6A94BC", "#A8D4EC", "#7EA0C4", "#4FB4E8", 'map-keep stone="#9CCCEC" roof="#3F6AB0"',
           ['map-pine leaves="#2C6A68" tip="#FFFFFF"', 'map-pine leaves="#3C7C84" tip="#FFFFFF"', "map-crystal"],
           ['map-rock color="#F4F8FC"', 'map-rock color="#8CB0D0"']),
    Island("#5C6676", "#687282", "#3C424E", "#8C94A0", "#C8B070", "#48C8B0", 'map-keep stone="#8894A4" roof="#E08A30"',
           ["map-block", 'map-block wall="#9A7A62"', 'map-block wall="#6C86A8"', "map-chimney"],
           ["map-crate", 'map-crate color="#4A86B0"', 'map-flowers bloom="#9CF08A"']),
    Island("#56708A", "#62809A", "#38445E", "#8C9CB8", "#C4C8D8", "#7C9CF0", 'map-keep stone="#7C84B0" roof="#FFD35C"',
           ["map-peak", 'map-peak color="#6A6C98"', 'map-pine leaves="#24485A"', 'map-crystal color="#FFE070"'],
           ['map-rock color="#8890AC"', 'map-flowers bloom="#C0A0FF" leaves="#3C6068"']),
    Island("#3E3050", "#4A3860", "#241A32", "#6A4460", "#9A7C98", "lava", 'map-keep stone="#4A3C60" roof="#FF4A7C"',
           ['map-peak color="#2E2440" cap="lava"', "map-dead-tree", 'map-crystal color="#FF5A8C"', "map-dead-tree"],
           ['map-rock color="#2A2234"', 'map-flowers bloom="glow #FF7040" leaves="#2A2234"'])]


def on_ground(x, y):
    """What lies under a point of the screen."""
    return x / UNITS_PER_METRE, y / UNITS_PER_METRE / math.sin(math.radians(PITCH))


def road(stops, step=2.2):
    """Points along a smooth line through the stops."""
    ends = [stops[0], *stops, stops[-1]]
    for a, b, c, d in zip(ends, ends[1:], ends[2:], ends[3:]):
        count = round(math.dist(b, c) / step)
        for i in range(count):
            t = i / count
            yield tuple(0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t**2 + (3 * q - p - 3 * r + s) * t**3)
                        for p, q, r, s in zip(a, b, c, d))


def disc(colour, x, top, z, width, depth=None, height=0.2, shadow=False):
    return el("shape", of="cylinder", color=colour, at=xyz(x, top - height / 2, z), scale=xyz(width, height, depth or width),
              shadow=shadow)


def land(island, draw):
    """A slab with round capes along its edge: grass above cliffs above a beach in the surf."""
    capes = [(0, 0, 2 * HALF_WIDTH - 4, 2 * HALF_DEPTH - 4)]
    for i in range(22):
        turn = 2 * math.pi * i / 22
        size = draw.uniform(26, 36)
        reach = [math.copysign(abs(f(turn))**0.55, f(turn)) for f in (math.cos, math.sin)]
        capes.append((reach[0] * (HALF_WIDTH - size / 2), reach[1] * (HALF_DEPTH + 2 - size / 2), size, size))
    for x, z, width, depth in capes:
        yield disc("#8CD0EC", x, -4.8, z, width + 13, depth + 13)
        yield disc(island.shore, x, -4.2, z, width + 7, depth + 7, 1)
        yield disc(island.cliff, x, -0.6, z, width - 0.6, depth - 0.6, 4, True)
        yield disc(island.ground, x, 0, z, width, depth, 0.8)


def prop(text, x, z, size, turn):
    return '<%s at="%s" scale="%.2f" turn="0 %d 0"/>' % (text, xyz(round(x, 1), 0, round(z, 1)), size, turn)


def build(number, island):
    draw = chance(9100 + number)
    pads = [on_ground(x, y - PAD_BELOW_CELL) for x, y in GATES]
    way = list(road(pads))
    lair = (pads[-1][0] + 6, pads[-1][1] + 17)
    pool = (-8 + draw.uniform(-3, 3), 24) if number % 2 else (4, -52)
    # Middle and radius of what is taken. A cell covers the ground before and behind its pad.
    taken = [(p, 3.5) for p in way] + [((x, z + 2), 12) for x, z in pads] + [(lair, 9), (pool, 10)]

    def spots(count, room):
        for _ in range(count * 30):
            x, z = draw.uniform(-1, 1), draw.uniform(-1, 1)
            spot = (x * (HALF_WIDTH - 5), z * (HALF_DEPTH - 4))
            if count and abs(x)**3.4 + abs(z)**3.4 < 1 and all(math.dist(spot, p) > r + room for p, r in taken):
                taken.append((spot, room))
                count -= 1
                yield spot

    parts = list(land(island, draw))
    parts += [disc(island.patch, draw.uniform(-36, 36), 0.05, draw.uniform(-54, 54), draw.uniform(10, 22), draw.uniform(8, 16))
              for _ in range(16)]
    for dx, dz, size in ((0, 0, 13), (5, 2, 9), (-5, -1, 8)):
        parts += [disc(island.shore, pool[0] + dx, 0.1, pool[1] + dz, size + 2.4),
                  disc(island.pool, pool[0] + dx, 0.2, pool[1] + dz, size)]
    parts += [disc(island.road, x, 0.3, z, 4.6) for x, z in way]
    parts += [el("map-pad", at=xyz(x, 0, z), stone=island.road, rim=island.cliff) for x, z in pads]
    parts.append(prop(island.lair, *lair, 1, 20))
    parts += [prop(draw.choice(island.tall), *spot, draw.uniform(0.8, 1.25), draw.randrange(360)) for spot in spots(64, 2.3)]
    parts += [prop(draw.choice(island.low), *spot, draw.uniform(0.7, 1.3), draw.randrange(360)) for spot in spots(40, 1)]
    return el("template", *parts, name="MapIsland%d" % (number + 1), at=xyz(APART * number, 0, 0))


def camera():
    """For each chapter: 1 its entrance, 2 a stage is chosen, 3 on to the chapter before, 4 back from a stage."""
    states = [el("state", name="Idle", length=1, loop=True, blend=0)]
    for number in range(len(ISLANDS)):
        for shot, goal, zooms in ((1, number, (1, 1)), (2, number, (1, 0.94)), (3, max(0, number - 1), (1, 1)),
                                  (4, number, (0.94, 1))):
            poses = [el("pose", at=at, **{"Dolly.move": xyz(APART * goal, 0, 0), "Lens.size": xyz(zoom, zoom, zoom)})
                     for at, zoom in zip((0, 0.5), zooms)]
            states.append(el("state", *poses, name="C%d-%d" % (number + 1, shot), length=0.5, blend=0.5 if shot % 2 else 0))
    return el("states", *states, name="map-camera")


def make():
    for number, island in enumerate(ISLANDS):
        content_file("templates/stages/MapIsland%d.xml" % (number + 1), build(number, island))
    content_file("figures/map-camera.xml", camera())
    content_file("parts/stages/gate-places.xml",
                 el("parts", el("values", **{"gate%d" % (i + 1): xyz(*place) for i, place in enumerate(GATES)})))
