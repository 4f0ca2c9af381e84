"""What the monsters look like. A figure is some 2 units tall and looks along z; its joints have the names that the sets
of states in content/figures move. Seen from above, each has an outline of its own."""
from .markup import el, xyz

BONE, IVORY, COAL = "#E6DFC8", "#FFF6E0", "#26222C"


def shape(of, colour, at, size, turn=None):
    size = (size,) * 3 if isinstance(size, (int, float)) else size
    shines = colour.startswith(("glow", "unlit"))
    return el("shape", of=of, color=colour, at=xyz(*at), scale=xyz(*size), turn=turn and xyz(*turn), shadow=False if shines else None)


def pair(of, colour, at, size, turn=(0, 0, 0)):
    """On the right side as given, and mirrored on the left."""
    return "\n".join(shape(of, colour, (at[0] * side, at[1], at[2]), size, (turn[0], turn[1] * side, turn[2] * side)) for side in (1, -1))


def joint(name, at, *inside, **values):
    return el("object", *inside, name=name, at=xyz(*at), **values)


def limbs(name, at, make):
    """Both joints of a pair. `make` gets 1 for the right side and -1 for the left, and that side's letter."""
    return "\n".join(joint(name + letter, (at[0] * side, at[1], at[2]), *make(side, letter)) for side, letter in ((1, "R"), (-1, "L")))


def eyes(colour, at, size=.11):
    return pair("sphere", "unlit " + colour, at, (size, size * .8, size * .6))


def embers(colour, at, rate=10, size=.5):
    return joint("Embers", at, el("ParticleSystem", rate=rate, lifetime=.6, speed=3, spread=35, size=size, radius=.3, color=colour,
                                  endColor=colour + "00", material="glow #FFFFFF"))


def paws(height, x, front, back, width, colour, foot):
    def leg(side, letter):
        return [shape("taper 1.5", colour, (0, -height * .42, 0), (width, height * .9, width)),
                shape("roundbox 0.3", foot, (0, .07 - height, .05), (width * 1.3, .14, width * 1.8))]
    return limbs("Arm", (x, 0, front), leg) + "\n" + limbs("Leg", (x, 0, back), leg)


def insect_legs(height, x, front, back, width, colour):
    """Six splayed legs; the middle ones step with the hind ones."""
    def leg(side, z, sweep):
        return el("object", shape("capsule 4", colour, (side * height * .4, .04, 0), (width, height * .26, width), (0, 0, side * -75)),
                  shape("cone", colour, (side * height * .98, -height * .42, 0), (width * 1.3, height * 1.2, width * 1.3), (0, 0, side * -160)),
                  at=xyz(0, 0, z), turn=side * sweep)
    return (limbs("Arm", (x, 0, front), lambda side, _: [leg(side, 0, -30)]) + "\n" +
            limbs("Leg", (x, 0, back), lambda side, _: [leg(side, 0, 35), leg(side, (front - back) / 2, 0)]))


def biped(hips, legs, arms, body, head, hands=None):
    """legs: (x, width, colour, foot's colour); arms: (x, y, length, width, colour); head: its joint."""
    leg_x, leg_width, leg_colour, foot = legs
    arm_x, arm_y, length, arm_width, arm_colour = arms

    def leg(side, letter):
        return [shape("capsule 2", leg_colour, (0, -hips * .24, 0), (leg_width, hips * .3, leg_width)),
                joint("Shin" + letter, (0, -hips * .48, 0), shape("taper 0.8", foot, (0, -hips * .26, .03), (leg_width * 1.25, hips * .52, leg_width * 1.5)))]

    def arm(side, letter):
        return [shape("capsule 2", arm_colour, (0, -length / 2, 0), (arm_width, length * .6, arm_width)),
                joint("Fore" + letter, (0, -length, 0), shape("capsule 2", arm_colour, (0, -length * .42, 0), (arm_width, length * .55, arm_width)),
                      *hands(side, -length * .9))]
    return joint("Hips", (0, hips, 0), joint("Body", (0, .05, 0), *body, head, limbs("Arm", (arm_x, arm_y, 0), arm)),
                 limbs("Leg", (leg_x, 0, 0), leg))


def gnasher():
    hide, jaw = "#D9823B", "#8E4322"
    teeth = [pair("cone", IVORY, (x, .02, z), (.13, .26, .13)) for x, z in ((.1, .62), (.29, .52), (.4, .34))]
    return joint("Hips", (0, .42, 0), joint(
        "Body", (0, 0, 0), shape("sphere", hide, (0, .16, -.22), (.8, .7, .9)),
        *[shape("cone", jaw, (0, .58 - .1 * i, -.15 - .2 * i), (.12, .3, .24), (-30 - 15 * i, 0, 0)) for i in range(3)],
        joint("Head", (0, .1, .05), shape("hemisphere", jaw, (0, -.2, .28), (1, .34, .92), (180, 0, 0)), *teeth,
              shape("sphere", "#B01E3C", (0, .02, .24), (.8, .26, .74)), shape("hemisphere", hide, (0, .36, .2), (.96, .44, .86), (-22, 0, 0)),
              eyes("#FFF08A", (.2, .56, .38), .16))), paws(.42, .3, .1, -.42, .17, jaw, COAL))


def stinger():
    shell, dark = "#E8B83A", "#8A5420"
    arc = [shape("sphere", shell if i % 2 else dark, at, .3 - .02 * i) for i, at in enumerate(((0, .06, -.12), (0, .28, -.26), (0, .54, -.28), (0, .78, -.16), (0, .92, .04)))]
    return joint("Hips", (0, .4, 0), joint(
        "Body", (0, 0, 0), shape("sphere", shell, (0, .05, 0), (.66, .36, 1)), shape("torus 0.12", dark, (0, .05, -.1), (.68, .8, .4), (90, 0, 0)),
        joint("Head", (0, .04, .42), shape("sphere", dark, (0, 0, .06), (.42, .28, .34)), eyes("#FF4030", (.1, .1, .19)),
              pair("capsule 3", dark, (.32, 0, .14), (.11, .14, .11), (90, 45, 0)), pair("sphere", shell, (.5, .02, .36), (.3, .2, .36)),
              pair("cone", shell, (.56, .02, .64), (.13, .34, .13), (90, -12, 0)), pair("cone", dark, (.41, .02, .6), (.1, .24, .1), (90, 10, 0))),
        joint("Tail", (0, .05, -.42), *arc, shape("cone", "#7FE03A", (0, .9, .32), (.2, .42, .2), (105, 0, 0)))),
        insect_legs(.4, .24, .2, -.24, .07, dark))


def crawler():
    flesh, shell = "#C6D66A", "#8A5A38"
    return joint("Hips", (0, 0, 0), joint(
        "Body", (0, 0, 0), shape("capsule 3", flesh, (0, .14, -.05), (.56, .56, .3), (90, 0, 0)),
        shape("sphere", shell, (0, .7, -.24), (.72, 1, 1)), pair("torus 0.3", "#C9955A", (.28, .7, -.24), (.68, .6, .68), (0, 0, 90)),
        pair("sphere", shell, (.4, .7, -.24), .3), shape("rock", "#3F9A48", (0, 1.14, -.26), (.6, .26, .7)),
        shape("hemisphere", "#E8483C", (.1, 1.38, -.3), (.3, .16, .3)), shape("cylinder", IVORY, (.1, 1.26, -.3), (.08, .16, .08)),
        joint("Head", (0, .2, .5), shape("capsule 2", flesh, (0, .2, .06), (.42, .36, .42), (14, 0, 0)),
              pair("cylinder", flesh, (.16, .66, .16), (.07, .4, .07), (12, 0, -18)), pair("sphere", IVORY, (.23, .88, .21), .2),
              pair("sphere", COAL, (.23, .9, .29), .1))))


def imp():
    skin, dark = "#E8452E", "#6A1A22"
    head = joint("Head", (0, .5, .02), shape("sphere", skin, (0, .26, 0), (.66, .56, .58)), eyes("#FFE850", (.14, .3, .26), .15),
                 pair("cone", COAL, (.26, .66, 0), (.17, .48, .17), (0, 0, -22)), pair("cone", skin, (.44, .3, -.04), (.16, .34, .08), (0, 0, -75)))
    body = [shape("sphere", skin, (0, .24, 0), (.5, .58, .42)), shape("cone", dark, (0, .08, -.5), (.1, .76, .1), (-68, 0, 0)),
            shape("gem", "glow #FF9A30", (0, .26, -.9), .24), pair("prism -.5 0 .5 .5 .3 -.1 .4 -.5", dark, (.4, .46, -.24), (.6, .56, .04), (0, 25, 0))]
    return biped(.52, (.13, .15, dark, COAL), (.3, .42, .2, .12, skin), body, head,
                 lambda side, y: [shape("sphere", "unlit #FFB030", (0, y - .1, .05), .3), embers("#FF8A30", (0, y - .1, .05))] if side > 0 else [])


def drone():
    rust, steel = "#C0642C", "#D0DCE8"
    rotors = [part for z in (.5, -.5) for part in (pair("torus 0.14", steel, (.58, .16, z), (.66, .7, .66)), pair("disc", "glass #D8E8FF70", (.58, .17, z), .56))]
    return joint("Hips", (0, 1.3, 0), joint(
        "Body", (0, 0, 0), shape("roundbox 0.3", "#2F7480", (0, 0, 0), (.7, .44, .8)), shape("rock", rust, (.08, .16, -.08), (.5, .2, .56)), pair("cube", COAL, (0, .12, 0), (.1, .06, 1.1), (0, 49, 0)), *rotors,
        shape("cylinder", steel, (0, .42, -.2), (.04, .44, .04)), shape("sphere", "unlit #FF4030", (0, .66, -.2), .1),
        joint("Head", (0, 0, .36), shape("sphere", COAL, (0, .04, 0), .38), shape("sphere", "unlit #FF4030", (0, .07, .12), .22),
              shape("tube 0.2", steel, (0, -.26, .1), (.16, .56, .16), (90, 0, 0)))))


def blast_ring(radius):
    """Grows to the reach of the blast while the monster swells."""
    return joint("Blast", (0, .06, 0), shape("ring 0.05", "unlit #FF4A30", (0, 0, 0), radius * 2), shape("disc", "unlit #FF4A3040", (0, 0, 0), radius * 2), scale=.001)


def mite():
    ice, deep = "#9FE6FA", "#2F62B0"
    spikes = [shape("gem", ice, at, (.24, .8, .24), turn) for at, turn in (
        ((0, .52, -.05), (-8, 0, 0)), ((.3, .4, -.1), (-10, 0, -42)), ((-.3, .4, -.1), (-10, 0, 42)), ((0, .36, -.38), (-52, 0, 0)))]
    return joint("Hips", (0, .46, 0), joint(
        "Body", (0, 0, 0), shape("sphere", deep, (0, .08, 0), (.76, .62, .8)), *spikes,
        joint("Head", (0, .04, .36), shape("sphere", ice, (0, 0, .04), (.4, .32, .3)), eyes("#FF3A5A", (.1, .07, .17), .13),
              pair("cone", IVORY, (.1, -.1, .26), (.08, .22, .08), (110, -14, 0)))), insect_legs(.46, .26, .18, -.18, .06, deep))


def blob():
    tar = "#4A2F6E"
    bubbles = [shape("sphere", colour, at, size) for colour, at, size in (
        ("#6F48A0", (.4, .66, -.2), .4), ("#6F48A0", (-.46, .42, -.28), .34), ("unlit #FF9A30", (-.14, .98, -.12), .3),
        ("unlit #FF9A30", (.52, .3, .3), .18), (tar, (-.7, .08, .3), (.4, .2, .4)), (tar, (.66, .08, -.44), (.46, .22, .46)))]
    return joint("Hips", (0, 0, 0), joint(
        "Body", (0, 0, 0), shape("lathe 0 -.5 .5 -.5 .47 -.38 .38 -.1 .3 .25 .16 .46 0 .5", tar, (0, .5, 0), (1.5, 1, 1.5)), *bubbles,
        joint("Head", (0, .62, .42), eyes("#FFD040", (.17, .08, .02), .22), shape("sphere", COAL, (0, -.2, .12), (.46, .16, .16)))))


def mound(colour):
    return shape("torus 0.3", colour, (0, .05, 0), (1.1, .8, 1.1))


def eel():
    skin, fin = "#3F74E0", "#FFE24A"
    return mound("#6B5A48") + "\n" + joint("Hips", (0, 0, 0), joint(
        "Body", (0, 0, 0), shape("capsule 2.4", skin, (0, .4, -.08), (.46, .46, .46), (-14, 0, 0)), shape("torus 0.14", fin, (0, .5, -.1), (.52, .6, .52), (-14, 0, 0)),
        shape("cone", skin, (0, .26, -.74), (.24, .7, .24), (-24, 0, 0)), shape("gem", fin, (0, .66, -.92), (.08, .44, .3), (-24, 0, 0)),
        joint("Neck", (0, .82, -.18), shape("capsule 2.2", skin, (0, .32, .08), (.42, .42, .42), (16, 0, 0)),
              shape("prism -.5 -.5 .5 -.5 .1 -.1 .5 0 0 .2 .2 .5 -.5 .4", fin, (0, .36, -.3), (.5, .9, .04), (16, 90, 0)),
              joint("Head", (0, .7, .2), shape("sphere", skin, (0, .06, .18), (.52, .38, .8)), shape("sphere", "#CFE4FF", (0, -.1, .24), (.4, .18, .62), (12, 0, 0)),
                    eyes("#FFF8A0", (.18, .17, .36), .13), pair("gem", fin, (.38, .1, -.08), (.5, .06, .34), (0, 35, 15))))))


def lurker():
    skin, pink = "#1FA6A0", "#FF8FA8"

    def tentacle(side, _):
        return [shape("capsule 3", skin, (side * .2, .26, 0), (.24, .26, .24), (0, 0, side * -35)),
                shape("cone", pink, (side * .4, .84, .1), (.22, .7, .22), (18, 0, side * 6))]
    return mound("#7A705C") + "\n" + joint("Hips", (0, 0, 0), joint(
        "Body", (0, 0, 0), shape("taper 0.7", skin, (0, .3, 0), (.8, .6, .8)), limbs("Arm", (.5, 0, .2), tentacle),
        pair("cone", pink, (.55, .3, -.5), (.22, .9, .22), (-35, 0, -35)),
        joint("Neck", (0, .55, 0), joint(
            "Head", (0, .1, 0), shape("sphere", skin, (0, .3, -.06), (.96, .94, 1)), shape("sphere", IVORY, (0, .34, .34), (.48, .44, .3)),
            shape("sphere", "unlit #C01840", (0, .36, .46), (.14, .3, .12)), shape("star 6", pink, (0, .74, -.14), (.7, .7, .14), (80, 0, 0))))))


def runner():
    head = joint("Head", (0, .66, .1), shape("sphere", BONE, (0, .18, 0), (.42, .42, .46)), shape("cone", BONE, (0, .1, .42), (.22, .56, .2), (96, 0, 0)),
                 eyes("#C060FF", (.12, .24, .19), .14), shape("cone", "#7A3FC0", (0, .44, -.26), (.08, .6, .3), (-50, 0, 0)))
    body = [shape("cylinder", BONE, (0, .3, -.06), (.09, .7, .09)), shape("sphere", "unlit #A050F0", (0, .38, .02), .24),
            *[shape("torus 0.16", BONE, (0, .24 + .14 * i, 0), (.38 + .08 * i, .5, .34)) for i in range(3)], shape("roundbox 0.3", BONE, (0, 0, 0), (.36, .14, .22))]
    return biped(1, (.17, .15, BONE, "#7A3FC0"), (.38, .54, .3, .13, BONE), body, head,
                 lambda side, y: [shape("blade", "#B9A0E0", (0, y - .1, .3), (.26, .95, .1), (110, 0, 0))])


def turtle():
    skin, shell = "#6FB8A8", "#35508C"
    crystals = [shape("gem", "#A8ECFF", at, size, turn) for at, size, turn in (
        ((0, .72, -.05), (.4, .9, .4), (0, 20, 0)), ((.38, .52, .12), (.26, .6, .26), (14, 0, -32)), ((-.38, .52, .12), (.26, .6, .26), (14, 0, 32)),
        ((.2, .5, -.44), (.26, .56, .26), (-34, 0, -16)), ((-.24, .48, -.42), (.22, .5, .22), (-34, 0, 20)))]
    return joint("Hips", (0, .36, 0), joint(
        "Body", (0, 0, 0), shape("hemisphere", shell, (0, .28, 0), (1.36, .6, 1.5)), shape("torus 0.12", "#C9D8E8", (0, 0, 0), (1.5, 1.2, 1.64)), *crystals,
        joint("Head", (0, .06, .7), shape("capsule 1.5", skin, (0, .06, .2), (.38, .4, .34), (80, 0, 0)), eyes("#FFF08A", (.13, .18, .36))),
        joint("Tail", (0, 0, -.76), shape("cone", skin, (0, 0, -.16), (.18, .36, .18), (-90, 0, 0)))), paws(.36, .56, .44, -.44, .24, skin, shell))


def winged(hips, body, head, wing, tail):
    return joint("Hips", (0, hips, 0), joint("Body", (0, 0, 0), *body, joint("Head", (0, .34, .08), *head),
                                             limbs("Arm", (.2, .16, -.04), lambda side, _: wing(side)), joint("Tail", (0, -.26, -.08), *tail)))


def outline(points, side):
    return "prism " + " ".join("%g %g" % (x * side + 0, y) for x, y in points[::side])


def bat():
    fur, skin = "#5A3A94", "#C070D8"
    membrane = [(0, 0), (0, -.3), (.3, -.5), (.44, -.24), (.72, -.44), (.8, -.14), (1.05, -.1), (.55, .34)]
    return winged(1.4, [shape("sphere", fur, (0, 0, 0), (.5, .62, .5))],
                  [shape("sphere", fur, (0, .06, 0), (.5, .42, .44)), pair("cone", skin, (.18, .4, -.02), (.22, .46, .1), (0, 0, -18)),
                   eyes("#FFE060", (.11, .1, .2), .13), pair("cone", IVORY, (.07, -.12, .18), (.06, .16, .06), (180, 0, 0))],
                  lambda side: [shape(outline(membrane, side), skin, (0, 0, 0), (1.15, 1.15, .04), (-40, 0, 0))],
                  [pair("cone", COAL, (.1, -.12, 0), (.1, .26, .1), (190, 0, 0))])


def harpy():
    plume, tips = "#EEF4F8", "#3FB88A"

    def wing(side):
        return [shape("blade", tips if i % 2 else plume, (side * (.62 - .13 * i), 0, .1 - .17 * i), (.3, 1.3 - .16 * i, .05), (90, side * (84 + 19 * i), 0))
                for i in range(4)]
    return winged(1.5, [shape("lathe 0 -.5 .2 -.3 .5 .15 .36 .42 0 .5", plume, (0, 0, 0), (.52, .8, .5)), pair("cone", "#F0B030", (.12, -.52, .08), (.12, .4, .12), (165, 0, 0))],
                  [shape("sphere", plume, (0, .18, 0), .4), shape("cone", "#F0B030", (0, .14, .32), (.16, .34, .16), (100, 0, 0)), eyes("#E02838", (.12, .25, .15), .09),
                   shape("blade", tips, (0, .46, -.2), (.06, .6, .22), (-45, 0, 0))], wing,
                  [shape("blade", tips, (x, -.1, -.36), (.2, .8, .04), (-110, x * -160, 0)) for x in (-.14, 0, .14)])


def wisp():
    return joint("Hips", (0, 1.3, 0), joint(
        "Body", (0, 0, 0), shape("star 5", "#FF9CE8", (0, 0, -.04), (1.5, 1.5, .2), (-30, 0, 0)), shape("torus 0.05", "unlit #FFE890", (0, 0, 0), (1.5, 1, 1.5), (0, 0, 18)),
        joint("Head", (0, 0, 0), shape("sphere", "unlit #FFF2FC", (0, .02, .05), .6), pair("sphere", "#5A2A80", (.12, .12, .31), (.1, .17, .08))),
        joint("Tail", (0, -.1, -.2), shape("cone", "glow #C060FF", (0, -.1, -.5), (.5, 1.1, .5), (-100, 0, 0)), embers("#F6B7FF", (0, -.1, -.5)))))


def hound():
    rock, lava = "#4A3438", "unlit #FF8A2A"
    mane = [shape("cone", lava, (x, y, z), (.2, size, .2), (-42, 0, x * -120)) for x, y, z, size in (
        (0, .46, .26, .56), (.2, .36, .24, .44), (-.2, .36, .24, .44), (0, .36, -.02, .4), (0, .3, -.28, .3))]
    return joint("Hips", (0, .68, 0), joint(
        "Body", (0, 0, 0), shape("capsule 2.6", rock, (0, .02, -.06), (.4, .42, .42), (90, 0, 0)), shape("rock", "#8A3424", (0, .08, .28), (.62, .6, .56)), *mane,
        joint("Head", (0, .2, .52), shape("roundbox 0.35", rock, (0, .06, .12), (.38, .34, .4)), shape("taper 0.6", "#8A3424", (0, 0, .42), (.24, .36, .2), (90, 0, 0)),
              pair("cone", rock, (.13, .32, .02), (.14, .3, .1), (-14, 0, -10)), eyes("#FFE850", (.12, .15, .31), .09)),
        joint("Tail", (0, .1, -.56), shape("cone", lava, (0, .12, -.3), (.2, .7, .2), (-66, 0, 0)), embers("#FF8A30", (0, .2, -.5), 6))),
        paws(.68, .2, .32, -.4, .13, rock, lava))


def brute():
    hide, thorn = "#5E8A3A", "#E8D8A8"
    head = joint("Head", (0, .86, .3), shape("sphere", "#86B04E", (0, .12, 0), (.5, .44, .46)), eyes("#FF5030", (.11, .19, .2)),
                 pair("cone", IVORY, (.17, .1, .26), (.1, .34, .1), (20, 0, -16)))
    body = [shape("lathe 0 -.5 .3 -.5 .42 -.1 .5 .25 .34 .5 0 .5", hide, (0, .46, 0), (1.3, 1.05, 1)), shape("roundbox 0.4", "#5A3C28", (0, -.04, 0), (.84, .3, .66)),
            shape("cone", thorn, (0, 1.14, -.24), (.24, .7, .24), (-24, 0, 0)), pair("cone", thorn, (.34, .96, -.36), (.2, .6, .2), (-42, 0, -26)),
            pair("cone", thorn, (.76, 1.06, 0), (.22, .56, .22), (0, 0, -38)), pair("sphere", "#5A3C28", (.64, .8, 0), .52), shape("cone", thorn, (0, .6, -.62), (.2, .5, .2), (-80, 0, 0))]
    return biped(.75, (.27, .32, hide, "#5A3C28"), (.7, .72, .46, .3, hide), body, head,
                 lambda side, y: [shape("rock", "#5A3C28", (0, y - .08, 0), .54), shape("cone", thorn, (side * .32, y - .06, 0), (.16, .34, .16), (0, 0, side * -90))])


def golem():
    iron, rust = "#7E8A9A", "#B8622E"
    head = joint("Head", (0, 1.02, .16), shape("cylinder", iron, (0, .12, 0), (.46, .34, .46)), shape("cube", "unlit #60F0FF", (0, .15, .2), (.32, .08, .1)))
    body = [shape("roundbox 0.12", rust, (0, .56, 0), (1.2, .9, .84)), shape("cylinder", COAL, (0, .04, 0), (.6, .3, .5)),
            shape("cylinder", "unlit #FFB040", (0, .56, .42), (.36, .04, .36), (90, 0, 0)), shape("torus 0.2", iron, (0, .56, .43), (.5, .5, .5), (90, 0, 0)),
            shape("tube 0.2", COAL, (.32, 1.24, -.3), (.24, .8, .24)), shape("tube 0.2", COAL, (-.2, 1.1, -.32), (.2, .5, .2)),
            pair("star 8", iron, (.72, .84, 0), (.7, .7, .24), (0, 90, 0))]
    return biped(.75, (.32, .28, COAL, iron), (.82, .76, .46, .22, COAL), body, head,
                 lambda side, y: [shape("roundbox 0.1", iron, (0, y - .06, 0), (.6, .5, .86)) if side > 0 else shape("taper 1.4", rust, (0, y, 0), (.34, .44, .34))])


def acolyte():
    robe, trim = "#3C2A78", "#E8C050"

    def sleeve(side, letter):
        staff = [shape("cylinder", trim, (0, -.1, .1), (.06, 1.8, .06), (14, 0, 0)), shape("torus 0.14", trim, (0, .96, .37), (.5, .5, .5), (104, 0, 0)),
                 shape("sphere", "unlit #80FFA8", (0, .96, .37), .24)] if side > 0 else []
        return [shape("taper 0.5", robe, (0, -.24, 0), (.3, .56, .3)), joint("Fore" + letter, (0, -.36, 0), *staff)]
    return joint("Hips", (0, .9, 0), shape("taper 0.45", robe, (0, -.42, 0), (1, .92, .9)), shape("torus 0.06", trim, (0, -.84, 0), (1.04, 1, .94)), joint(
        "Body", (0, .05, 0), shape("taper 1.3", robe, (0, .22, 0), (.44, .56, .38)), shape("cone", "#8A58D8", (0, .56, 0), (1, .36, .7)), limbs("Arm", (.34, .44, 0), sleeve),
        joint("Head", (0, .6, 0), shape("sphere", "#8A58D8", (0, .22, 0), .54), shape("cone", "#8A58D8", (0, .6, -.16), (.44, .66, .44), (-24, 0, 0)),
              shape("sphere", COAL, (0, .2, .14), (.38, .38, .32)), eyes("#80FFA8", (.08, .23, .29), .09))))


def siegebeetle():
    shell, brass = "#34507A", "#E0B040"
    return joint("Hips", (0, .5, 0), joint(
        "Body", (0, 0, 0), shape("sphere", COAL, (0, 0, -.1), (1, .5, 1.4)), pair("sphere", shell, (.24, .2, -.24), (.76, .76, 1.36), (0, -5, 0)),
        shape("roundbox 0.4", brass, (0, .2, .36), (.94, .6, .4)), pair("cone", brass, (.36, .62, -.3), (.16, .3, .16), (0, 0, -20)),
        joint("Head", (0, .06, .56), shape("sphere", shell, (0, 0, .12), (.56, .44, .5)), eyes("#FF6030", (.22, .1, .28), .13),
              shape("taper 0.7", IVORY, (0, .12, .56), (.26, .6, .26), (68, 0, 0)), shape("cone", IVORY, (0, .52, .92), (.2, .76, .2), (22, 0, 0)),
              pair("cone", IVORY, (.16, .6, .98), (.1, .4, .1), (22, 0, -40)))), insect_legs(.5, .42, .34, -.46, .11, COAL))


def tree(bark="#8A5E3A", leaves="#58B048", light="#8ED05A", glow="#FFF070", rooted=False):
    crown = [shape("rock", colour, at, size) for colour, at, size in (
        (leaves, (0, .34, -.1), (1.1, .66, 1)), (light, (.4, .2, .04), .56), (light, (-.42, .24, -.14), .6), (light, (.04, .64, -.14), .54))]
    body = [shape("taper 0.8", bark, (0, .42, 0), (.66, 1, .6)), eyes(glow, (.13, .62, .26), .15), shape("sphere", COAL, (0, .32, .27), (.28, .18, .1))]
    if rooted:
        body += [shape("cone", bark, (x, -.2, z), (.3, .9, .3), (z * 190, 0, x * -190)) for x, z in ((.42, .2), (-.42, .2), (.26, -.4), (-.26, -.4))]
        body.append(shape("taper 0.75", bark, (0, -.2, 0), (.9, .4, .84)))
    figure = biped(.36, (.17, .2, bark, "#5A3C28"), (.36, .66, .44 if rooted else .3, .13, bark), body, joint("Head", (0, .94, 0), *crown),
                   lambda side, y: [shape("cone", bark, (side * x, y - .14, 0), (.09, .4, .09), (0, 0, 180 + side * x * 260)) for x in (-.08, .08)])
    return figure.replace('name="Leg', 'name="Root') if rooted else figure


def sapling():
    return tree()


def old_tree():
    return tree("#5A4232", "#7A3A58", "#A8506A", "#FF8030", rooted=True)


def ball(colour, spikes, radius):
    """What a monster curls up into for its charge."""
    rim = [el("object", shape("cone", spikes, (0, radius * 1.15, 0), (.3, .6, .3)), turn=xyz(60 * i, 0, 20 if i % 2 else -20)) for i in range(6)]
    return joint("Ball", (0, radius * 1.2, 0), shape("sphere", colour, (0, 0, 0), radius * 2), *rim)
