"""The battle scenes, built from the plans of places.py: round areas, joined by passages with a door in each.

A point is a complex number: x is its real part, z its imaginary one. The camera looks along z from above."""
import cmath
import dataclasses
import math

from .common import chance, content_file
from .places import SCENES

PASSAGE_LENGTH, PASSAGE_WIDTH = 16, 20
WALL_PIECE, WALL_DEPTH, FENCE_STEP = 14, 6, 4.6
PATH_STEP = 4.6
ROAD_WIDTH = 9
TORCH_STEP = 34  # along the fence
SHRINE_REACH = 20
TALLEST = 28  # a tall prop hides this much ground behind it
SCENERY_REACH = 44  # from an area's edge


@dataclasses.dataclass
class Area:
    middle: complex
    radius: float
    ahead: complex  # the direction in which the heroes come in

    def spot(self, right, ahead):
        """In shares of the radius, as those who come in see it."""
        return self.middle + self.ahead * complex(ahead, -right) * self.radius


def heading(degrees):
    return cmath.rect(1, math.radians(90 - degrees))


def at(point, height=0):
    return 'at="%g %g %g"' % (round(point.real, 1) + 0, height, round(point.imag, 1) + 0)


def facing(direction):
    return 'turn="%d"' % round(90 - math.degrees(cmath.phase(direction)))


def group(name, lines, more=""):
    inner = [row for line in lines for row in line.split("\n")]
    return "\n".join([('<object name="%s" %s' % (name, more)).strip() + ">"] + ["  " + row for row in inner] + ["</object>"])


def marker(name, point, direction=1j):
    return '<object name="%s" %s %s/>' % (name, at(point), facing(direction))


class Plan:
    def __init__(self, name, scene):
        self.scene, self.place, self.dice = scene, scene.place, chance(name)
        self.rule_dice = chance(name + " rules")  # a change of looks moves no box or trap
        self.areas = []
        for radius, degrees in scene.areas:
            way = heading(degrees)
            before = self.areas[-1] if self.areas else None
            middle = before.middle + way * (before.radius + PASSAGE_LENGTH + radius) if before else 0j
            self.areas.append(Area(middle, radius, way))
        self.passages = list(zip(self.areas, self.areas[1:]))
        self.middle = sum(area.middle for area in self.areas) / len(self.areas)
        self.shrine = self.areas[-1].middle + 1j * (self.areas[-1].radius + 8)
        self.reach = max(abs(area.middle - self.middle) + area.radius for area in self.areas)

    @staticmethod
    def door(before, after):
        return before.middle + after.ahead * (before.radius + PASSAGE_LENGTH / 2)

    def outside(self, point):
        """How far a point lies from where the heroes can walk."""
        return min([abs(point - area.middle) - area.radius for area in self.areas] +
                   [abs(point - self.door(*passage)) - PASSAGE_WIDTH * 0.65 for passage in self.passages])

    def outline(self, step):
        """The edge of the walkable ground as straight pieces (from, to) of about that length, with the ground to their left."""
        def rim(area, angle):
            return area.middle + cmath.rect(area.radius, angle)

        def gap(area):
            return math.asin(PASSAGE_WIDTH / 2 / area.radius)

        lines = []
        for i, area in enumerate(self.areas):
            exits = [cmath.phase(self.areas[k].middle - area.middle) for k in (i - 1, i + 1) if 0 <= k < len(self.areas)]
            arcs = [(a + gap(area), (b - a - 2 * gap(area)) % math.tau) for a, b in zip(exits, exits[::-1])]
            for start, sweep in arcs or [(0, math.tau)]:
                count = math.ceil(sweep * area.radius / step)
                lines.append([rim(area, start + sweep * k / count) for k in range(count + 1)])
        for pair in self.passages:
            for a, b in (pair, pair[::-1]):
                start = rim(a, cmath.phase(b.middle - a.middle) - gap(a))
                end = rim(b, cmath.phase(a.middle - b.middle) + gap(b))
                count = math.ceil(abs(end - start) / step)
                lines.append([start + (end - start) * k / count for k in range(count + 1)])
        return [piece for line in lines for piece in zip(line, line[1:])]

    def prop(self, element, point, height=0, least=0.8, most=1.25, direction=None):
        turn = facing(direction or heading(self.dice.randrange(360)))
        return '<%s %s %s scale="%.2f"/>' % (element, at(point, height), turn, self.dice.uniform(least, most))

    def within(self, area, least, most):
        """Any point between two distances from an area's middle."""
        return area.middle + heading(self.dice.uniform(0, 360)) * math.sqrt(self.dice.uniform(least**2, most**2))

    # ---- what is seen

    def air(self):
        top, horizon, ambient = self.place.sky
        return group("Air", [
            '<Surroundings skyTop="#%s" skyBottom="#%s" ambient="#%s" fog="#%s" fogStart="100" fogEnd="420"/>' %
            (top, horizon, ambient, horizon),
            '<object name="Sun" turn="42 -62 0"><Light color="#%s" strength="1.35" shadowReach="130"/></object>' % self.place.sun])

    def ground(self):
        place, side = self.place, 2 * self.reach + 8
        lines = ['<object name="Solid" %s><Collider size="%d 2 %d"/></object>' % (at(self.middle, -1), side, side),
                 '<shape of="plane" color="%s land" shadow="false" %s scale="900 1 900"/>' % (place.ground, at(self.middle, -place.depth))]
        for area in self.areas:
            lines.append('<arena-floor %s scale="%d 1 %d" ground="%s" rim="#%s" depth="%g"/>' %
                         (at(area.middle), area.radius, area.radius, place.ground, place.rim, place.depth + 1))
            lines += ['<arena-patch color="%s patch" %s %s scale="%.1f 1 %.1f"/>' % (
                place.ground, at(self.within(area, 14, area.radius - 8)), facing(heading(self.dice.randrange(180))),
                self.dice.uniform(3, 8), self.dice.uniform(2.5, 5)) for _ in range(8)]
            lines += [self.prop(self.dice.choice(place.litter), self.within(area, 12, area.radius - 2)) for _ in range(20)]
            if place.weather:
                lines.append('<arena-weather %s><ParticleSystem %s/></arena-weather>' % (at(area.middle, 18), place.weather))
        lines.append('<arena-seal %s color="#%s" glow="#%s"/>' % (at(self.areas[-1].middle), place.rim, place.glow))
        lines += ['<arena-passage %s %s ground="%s" depth="%g"/>' % (
            at(self.door(a, b)), facing(b.ahead), place.ground, place.depth + 1) for a, b in self.passages]
        return group("Ground", lines + self.road(), 'layer="12"')

    def stretches(self):
        """The road: from where the heroes come in to the middle of each area, and up to the boss's seal."""
        if not self.passages:
            return []
        stops = [self.areas[0].spot(0, -0.9)] + [area.middle for area in self.areas]
        stops[-1] -= 15 * self.areas[-1].ahead
        return list(zip(stops, stops[1:]))

    def path(self):
        for start, end in self.stretches():
            steps = round(abs(end - start) / PATH_STEP)
            yield from (start + (end - start) * step / steps for step in range(steps))

    def road(self):
        place, lines = self.place, []
        if place.is_paved:
            for start, end in self.stretches():
                lines.append('<flat of="plane" color="%s road" %s %s scale="%d 1 %.1f"/>' % (
                    place.ground, at((start + end) / 2, -0.04), facing(end - start), ROAD_WIDTH, abs(end - start)))
                lines.append('<flat color="%s road" %s scale="%d 1 %d"/>' % (place.ground, at(start, -0.04), ROAD_WIDTH, ROAD_WIDTH))
            return lines
        for point in self.path():
            lines.append(self.prop('arena-patch color="%s road" height="0"' % place.ground,
                                   point + heading(self.dice.uniform(0, 360)), -0.04, 3.8, 5))
            if self.dice.random() < 0.5:
                lines.append(self.prop('path-stone color="#%s"' % place.stone, point + 2 * heading(self.dice.uniform(0, 360)), 0, 0.5, 1.1))
        return lines

    def edge(self):
        lines = []
        for start, end in self.outline(WALL_PIECE):
            along = (end - start) / abs(end - start)
            lines.append('<arena-wall %s %s measures="%d 60 %.1f"/>' % (
                at((start + end) / 2 - 1j * along * WALL_DEPTH / 2), facing(along), WALL_DEPTH, abs(end - start) + 1))
        for start, end in self.outline(FENCE_STEP):
            along = (end - start) / abs(end - start)
            lines.append(self.prop(self.place.edge, (start + end) / 2 - 1.2j * along, 0, 0.9, 1.15, along))
        colours = self.place.stone, self.place.glow
        for start, end in self.outline(TORCH_STEP):
            point = min((area.middle + (start + end - 2 * area.middle) * (area.radius + 3) / abs(start + end - 2 * area.middle)
                         for area in self.areas), key=lambda spot: abs(spot - (start + end) / 2))
            if abs(end - start) > TORCH_STEP * 0.6 and self.outside(point) > 2.5 and abs(point - self.shrine) > SHRINE_REACH:
                lines.append('<arena-torch color="#%s" glow="#%s" %s/>' % (*colours, at(point)))
        lines.append('<arena-shrine stone="#%s" glow="#%s" color="#%s" %s/>' % (*colours, self.place.rim, at(self.shrine)))
        return group("Edge", lines, 'layer="11"')

    def scenery(self):
        place, taken, lines = self.place, [], []
        for area in self.areas:
            for _ in range(130):
                point = self.within(area, area.radius + 6, area.radius + SCENERY_REACH)
                if self.outside(point) < 6 or abs(point - self.shrine - 3j) < SHRINE_REACH or any(abs(point - other) < 10.5 for other in taken):
                    continue
                taken.append(point)
                hides = any(self.outside(point + 1j * behind) < 4 for behind in range(0, TALLEST, 4))
                tall = not hides and self.outside(point) > 8 and self.dice.random() < 0.7
                sunk = 0 if place.depth < 2 else self.dice.uniform(3, 9)
                lines.append(self.prop(self.dice.choice(place.tall if tall else place.low), point,
                                       -round(sunk or place.depth, 1)))
        lines += [self.prop(place.horizon, self.middle + heading(degrees + self.dice.uniform(-6, 6)) *
                            (self.reach + self.dice.uniform(120, 170)), -place.depth, 0.7, 1.4) for degrees in range(0, 360, 20)]
        return group("Scenery", lines, 'layer="11"')

    # ---- what the battle needs

    def level(self):
        scene, last = self.scene, self.areas[-1]
        names = ", ".join("Area%d" % (i + 1) for i in range(len(self.areas)))
        lines = ['<LevelManger levelType="%s" areas="%s" bossCamera="BossCamera" winCamera="WinCamera" %s>%s</LevelManger>' %
                 (scene.kind, names, scene.level, scene.inside),
                 marker("SceneCenter", last.middle), marker("RoleFront", last.middle, -1j),
                 marker("RoleLeft", last.middle + 7 + 4j, -1j), marker("RoleRight", last.middle - 7 + 4j, -1j),
                 '<boss-camera name="BossCamera"/>', '<win-camera name="WinCamera"/>']
        if scene.extra:
            lines.append('<object name="Summons" %s>%s</object>' % (at(last.middle), scene.extra))
        lines += [self.area(i) for i in range(len(self.areas))]
        start = self.areas[0].spot(0, -0.72 if scene.kind == "Guide" else -0.4)
        births = [marker("PlayerBirth (%d)" % i, start + offset) for i, offset in enumerate((0, -7 - 4j, 7 - 4j, 12 + 2j))]
        lines.append(group("Heroes", ['<PlayerManager playerBitthPoint="PlayerBirth (0), PlayerBirth (1), PlayerBirth (2)"/>',
                                      "<PhysicsCheck/>"] + births))
        lines.append("<camera-rig %s/>" % at(start))
        if scene.kind in ("PVP", "MultiPvP"):
            lines.append(self.opponents())
        if scene.kind == "Guide":
            points = [self.areas[0].spot(0.4, -0.4), self.areas[0].spot(-0.1, 0.02), self.areas[1].spot(0, -0.2),
                      self.areas[3].spot(0, 0.15)]
            lines.append(group("Guide", ['<GuideManager guidePoints="Guide/*"/>'] + ["<guide-point %s/>" % at(p) for p in points]))
        return group("Level", lines + self.boxes() + self.traps())

    def opponents(self):
        area = self.areas[0]
        starts = [marker("Start", area.middle + offset, -1j) for offset in (3j, -8 + 6j, 8 + 6j)]
        refuges = [marker("Refuge", area.middle + 0.6 * area.radius * heading(degrees)) for degrees in range(0, 360, 60)]
        return group("Opponents", ['<PvPManager points="Starts/*" escapPoints="Refuges/*"/>',
                                   group("Starts", starts), group("Refuges", refuges)])

    def area(self, index):
        area, last = self.areas[index], index == len(self.areas) - 1
        name = "Area%d" % (index + 1)
        front = [(0, 0.36), (-0.26, 0.33), (0.26, 0.33), (-0.14, 0.54), (0.14, 0.54)]
        flanks = [(-0.7, 0.25), (0.7, 0.25), (-0.5, 0.45), (0.5, 0.45)]
        bosses = [area.middle + offset for offset in (22j, 14 + 19j)]
        door = 'TransDoor="%s/Exit"' if last else 'AreaDoor="%s/Door/Closed"'
        lines = [
            '<AreaManager trgBox="{0}/Middle" groundPoint="{0}/Front, {0}/Flanks" {1}/>'.format(name, door % name),
            marker("Middle", area.middle),
            group("Front", ["<object %s/>" % at(area.spot(*spot)) for spot in front]),
            group("Flanks", ["<object %s/>" % at(area.spot(*spot)) for spot in flanks])]
        if index and self.scene.kind != "Guide":  # the guide starts its areas itself
            lines.append('<area-entrance %s %s/>' % (at(area.spot(0, -1)), facing(area.ahead)))
        if last:
            lines.append(group("bossPoint", [marker("Point", point, -1j) for point in bosses]))
            lines.append('<scene-door name="Exit" %s glow="#%s"/>' % (at(area.middle + 0.72j * area.radius), self.place.glow))
        else:
            after = self.areas[index + 1]
            lines.append('<area-door name="Door" %s %s color="#%s" glow="#%s"/>' %
                         (at(self.door(area, after)), facing(after.ahead), self.place.rim, self.place.glow))
        return group(name, lines)

    def boxes(self):
        spots = [area.spot(side * self.rule_dice.uniform(0.55, 0.7), self.rule_dice.uniform(-0.45, -0.2))
                 for area in self.areas for side in (-1, 1)]
        return ['<stage-box id="%d" %s %s/>' % (i + 1, at(spot), facing(heading(self.rule_dice.randrange(150, 210))))
                for i, spot in enumerate(spots[:self.scene.boxes])]

    def traps(self):
        """They stand beside the path, not on it."""
        def place(area, side):
            spots = [area.spot(side * 0.45, ahead) for ahead in (0.05, 0.5, -0.1, 0.3)]
            return max(spots, key=lambda spot: min([12] + [abs(spot - stone) for stone in stones]))

        stones = list(self.path())
        return ['<%s damage="%d" %s turn="180"/>' % (trap, self.scene.trap_damage, at(place(area, side)))
                for area, trap in zip(self.areas, self.place.traps if self.scene.has_traps else ()) if trap
                for side in ((-1, 1) if trap == "trap-gear" else (self.rule_dice.choice((-1, 1)), ))]


def make():
    for name, scene in SCENES.items():
        plan = Plan(name, scene)
        parts = [plan.air(), plan.ground(), plan.edge(), plan.scenery(), plan.level()]
        content_file("scenes/battle/%s.xml" % name, "<scene>\n%s\n</scene>" % "\n".join(parts))
