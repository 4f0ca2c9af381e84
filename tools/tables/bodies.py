"""The bodies of heroes' figures. All have the same joints, so that every move, weapon and piece fits every body; what
differs is how long and thick they are, and what they carry.

A body's lines are written like the pieces of pieces.py. Besides the wearer's colours they know "sleeve", "glove" and
"trousers". What hangs down to the feet belongs to the joint Skirt, which is shortened for who kneels.
"""
import collections

from .markup import xyz

# legs, trunk, head: how large they are; the plain body's are 1, 1 and 1.52. The rest is measured in the trunk's units.
# neck: where the head sits. lean: degrees by which the trunk stoops. shoulder: its x and y. arm: the lengths of its two
# halves. back: how deep the trunk is there. hip: half of the distance between the legs. hover: how high it floats.
# stance: its set of states in content/figures/stances.
Body = collections.namedtuple("Body", "stance legs trunk head neck lean shoulder arm back hip lines hover", defaults=[0])


def plain(bulk):
    """The only one that comes in four widths."""
    limb = 0.55 + 0.45 * bulk
    return Body("", 1, 1, 1.52, (0, .51, .01), 0, (.06 + .28 * bulk, .44), (.28, .27), .175 * limb, .05 + .11 * bulk, """
    Hips | roundbox 0.3 | trousers | 0 0 0 | {hips}
    Body | lathe 0 -.5 .33 -.5 .38 -.2 .5 .3 .4 .5 0 .5 | main | 0 .25 0 | {chest}
    Body | torus 0.16 | second | 0 .02 0 | {belt}
    Body | prism -.5 .5 0 .25 .5 .5 .3 -.1 0 -.5 -.3 -.1 | second | 0 .33 {front} | {collar} | 6 0 0
    Body | gem | shine | 0 .32 {gem} | .11 .13 .06
    Arm | sphere | second | 0 .01 0 | {shoulder}
    Arm | capsule 2 | main | 0 -.15 0 | {upper}
    Fore | capsule 2 | sleeve | 0 -.12 0 | {fore}
    Fore | taper 1.25 | second | 0 -.17 0 | {cuff}
    Fore | sphere | glove | 0 -.28 .01 | {hand}
    Leg | capsule 2 | trousers | 0 -.15 0 | {thigh}
    Shin | taper 1.25 | main | 0 -.13 0 | {boot}
    Shin | roundbox 0.4 | second | 0 -.29 .05 | {foot}""".format(
        hips=xyz(.42 * limb, .24, .33 * limb), chest=xyz(.58 * bulk, .56, .38 * limb), belt=xyz(.45 * bulk, .5, .34 * limb),
        front="%g" % (.165 * limb), collar=xyz(.36 * bulk, .3, .06), gem="%g" % (.165 * limb + .03),
        shoulder=xyz(.28 * limb, .24 * limb, .29 * limb), upper=xyz(.16 * limb, .17, .16 * limb), fore=xyz(.16 * limb, .15, .16 * limb),
        cuff=xyz(.17 * limb, .13, .17 * limb), hand=xyz(.22 * limb, .23 * limb, .23 * limb), thigh=xyz(.25 * limb, .19, .25 * limb),
        boot=xyz(.25 * limb, .27, .25 * limb), foot=xyz(.27 * limb, .17, .4)))


def _robed(stance, lines, hover=0):
    """Without feet, in wide sleeves."""
    return Body(stance, 1, .98, 1.42, (0, .52, .01), 0, (.3, .44), (.28, .27), .15, .1, """
    Body | lathe 0 -.5 .36 -.5 .34 -.2 .5 .28 .4 .46 0 .5 | main | 0 .25 0 | .5 .58 .36
    Body | prism -.5 .5 0 .25 .5 .5 .2 -.5 -.2 -.5 | second | 0 .27 .155 | .34 .48 .05 | 4 0 0
    Body | gem | shine | 0 .36 .18 | .11 .15 .06
    Arm | sphere | second | 0 .01 0 | .25 .2 .26
    Arm | capsule 2 | main | 0 -.15 0 | .16 .17 .16
    Fore | taper 0.4 | main | 0 -.12 0 | .34 .34 .36
    Fore | torus 0.16 | second | 0 -.28 0 | .36 .4 .38
    Fore | sphere | glove | 0 -.3 .01 | .18 .2 .19""" + lines, hover)


def _prowling(lines):
    return Body("beast", 1.1, 1.26, 1.4, (0, .49, .1), 30, (.35, .4), (.3, .28), .2, .17, """
    Hips | sphere | skin | 0 .02 -.03 | .5 .36 .5
    Body | lathe 0 -.5 .34 -.45 .42 -.15 .5 .2 .36 .45 0 .5 | skin | 0 .25 -.01 | .66 .66 .5
    Body | lathe 0 -.5 .4 -.34 .5 .1 .3 .44 0 .5 | second | 0 .24 .07 | .46 .6 .42
    Body | torus 0.24 | main | 0 .44 .01 | .62 .5 .5 | 8 0 0
    Body | gem | shine | 0 .38 .27 | .12 .14 .07
    Arm | sphere | main | .02 .02 0 | .3 .26 .32
    Arm | capsule 2 | skin | 0 -.15 0 | .17 .17 .18
    Fore | taper 0.8 | skin | 0 -.12 0 | .21 .28 .21
    Leg | sphere | skin | .03 -.14 .05 | .3 .46 .4 | -22 0 0
    Shin | capsule 2 | skin | 0 -.05 0 | .16 .16 .17 | 50 0 0
    Shin | taper 1.3 | main | 0 -.21 -.05 | .14 .28 .15 | -36 0 0""" + lines)


BODIES = {
    # Shoulders like rocks, a small head between them, fists that hang to the knees.
    "giant": Body("giant", .94, 1.32, 1.14, (0, .5, .15), 8, (.47, .47), (.33, .33), .26, .2, """
    Hips | roundbox 0.35 | dark | 0 -.03 0 | .56 .24 .44
    Body | lathe 0 -.5 .3 -.5 .37 -.2 .5 .2 .42 .42 0 .5 | main | 0 .28 0 | .86 .68 .58
    Body | roundbox 0.35 | second | 0 .33 .2 | .5 .32 .2 | -10 0 0
    Body | torus 0.16 | dark | 0 0 0 | .66 .6 .46
    Body | gem | shine | 0 .33 .31 | .13 .16 .07
    Arm | rock | second | .03 .04 0 | .42 .36 .44
    Arm | capsule 2 | skin | .02 -.17 0 | .22 .2 .22
    Fore | taper 0.66 | skin | 0 -.14 0 | .31 .34 .31
    Fore | torus 0.3 | second | 0 -.22 0 | .31 .4 .31
    Fore | roundbox 0.35 | glove | 0 -.36 .02 | .27 .22 .28
    Leg | capsule 2 | dark | 0 -.13 0 | .31 .2 .31
    Shin | taper 0.75 | main | 0 -.15 0 | .39 .32 .39
    Shin | roundbox 0.35 | second | 0 -.3 .06 | .37 .17 .46"""),
    # Long legs, a narrow waist, on tiptoe.
    "dancer": Body("dancer", 1.27, .98, 1.26, (0, .53, 0), 0, (.25, .45), (.3, .28), .13, .09, """
    Hips | sphere | trousers | 0 0 0 | .31 .24 .25
    Body | lathe 0 -.5 .34 -.5 .26 -.22 .5 .24 .42 .42 0 .5 | main | 0 .24 0 | .44 .6 .32
    Body | torus 0.2 | second | 0 .02 0 | .3 .4 .26
    Body | prism -.5 .5 0 .3 .5 .5 .12 -.2 0 -.5 -.12 -.2 | second | 0 .33 .135 | .36 .36 .05 | 6 0 0
    Body | gem | shine | 0 .37 .16 | .08 .11 .05
    Arm | sphere | second | 0 .01 0 | .2 .19 .21
    Arm | capsule 3 | main | 0 -.15 0 | .115 .11 .115
    Fore | taper 1.5 | sleeve | 0 -.12 0 | .1 .26 .1
    Fore | sphere | glove | 0 -.28 .01 | .16 .18 .17
    Leg | taper 1.5 | trousers | 0 -.14 0 | .13 .36 .14
    Shin | taper 1.7 | main | 0 -.14 0 | .11 .34 .12
    Shin | taper 0.5 | second | 0 -.325 .07 | .13 .28 .1 | 78 0 0"""),
    # Bent legs and a stooping back, on claws or on hooves.
    "beast": _prowling("""
    Fore | roundbox 0.4 | skin | 0 -.27 .01 | .2 .17 .22
    Fore | prism -.5 .5 .5 .5 .44 -.5 .22 .1 0 -.5 -.22 .1 -.44 -.5 | #EFE4C8 | -.01 -.39 .03 | .2 .15 .05 | 0 90 0
    Shin | prism -.5 -.5 .5 -.5 .62 .2 .36 .5 .2 .16 0 .5 -.2 .16 -.36 .5 -.62 .2 | dark | 0 -.33 .09 | .26 .36 .11 | 90 0 0"""),
    "hoofed": _prowling("""
    Fore | roundbox 0.4 | skin | 0 -.28 .01 | .24 .22 .26
    Shin | taper 0.66 | dark | 0 -.3 .03 | .27 .17 .32"""),
    # Hovers in a robe that ends in a wisp.
    "floater": _robed("floater", """
    Robe | lathe 0 -.5 .26 -.5 .36 -.26 .45 0 .5 .2 .47 .34 .36 .46 0 .5 | main | 0 -.22 0 | .7 .66 .58
    Robe | torus 0.16 | second | 0 .08 0 | .48 .5 .38
    Wisp | lathe 0 -.5 .1 -.4 .26 -.14 .42 .2 .5 .5 0 .5 | dark | 0 -.13 -.05 | .38 .6 .33 | 14 0 0
    Wisp | torus 0.07 | shine | 0 -.1 -.03 | .62 .5 .58 | 6 0 -8""", .14),
    # The same on six tentacles that step like legs, or on its own coils.
    "octopus": _robed("octopus", """
    Hips | lathe 0 -.5 .5 -.5 .42 0 .3 .5 0 .5 | main | 0 -.03 0 | .66 .34 .6
    Leg | capsule 2 | skin | .04 -.2 .09 | .17 .2 .17 | -40 26 0
    Leg | capsule 2 | skin | .1 -.2 0 | .17 .2 .17 | -40 90 0
    Leg | capsule 2 | skin | .04 -.2 -.09 | .17 .2 .17 | -40 154 0
    Shin | crescent | skin | .18 -.19 .36 | .36 .52 .14 | 0 -64 -90
    Shin | crescent | skin | .4 -.19 0 | .36 .52 .14 | 0 0 -90
    Shin | crescent | skin | .18 -.19 -.36 | .36 .52 .14 | 0 64 -90"""),
    "serpent": _robed("serpent", """
    Hips | lathe 0 -.5 .5 -.5 .4 -.16 .35 .16 .34 .4 .2 .5 0 .5 | skin | 0 -.14 .01 | .52 .62 .46 | 4 0 0
    Hips | torus 0.42 | skin | 0 -.55 -.06 | 1.06 .9 1 | 0 0 4
    Hips | torus 0.42 | second | .03 -.36 -.02 | .76 .8 .74 | 0 0 -7
    Tail | cone | skin | 0 -.44 -.44 | .26 .8 .26 | -96 0 0"""),
    # A barrel on short legs.
    "round": Body("round", .74, 1.02, 1.5, (0, .5, .02), 0, (.4, .4), (.25, .24), .31, .19, """
    Hips | sphere | trousers | 0 .06 0 | .74 .4 .68
    Body | lathe 0 -.5 .36 -.44 .5 -.08 .46 .22 .3 .46 0 .5 | main | 0 .2 0 | .86 .72 .76
    Body | torus 0.14 | dark | 0 .1 0 | .86 .7 .77
    Body | roundbox 0.3 | second | 0 .1 .38 | .26 .2 .08
    Body | gem | shine | 0 .1 .42 | .12 .13 .05
    Arm | sphere | second | 0 .01 0 | .34 .28 .34
    Arm | capsule 2 | main | 0 -.13 0 | .2 .16 .2
    Fore | taper 0.8 | sleeve | 0 -.1 0 | .24 .22 .24
    Fore | sphere | glove | 0 -.25 .01 | .27 .27 .28
    Leg | capsule 2 | trousers | 0 -.14 0 | .32 .2 .32
    Shin | taper 0.9 | main | 0 -.12 0 | .37 .28 .37
    Shin | roundbox 0.4 | second | 0 -.28 .07 | .4 .2 .54"""),
    # A broad chest on long legs: shoulders like wings, gauntlets, high boots.
    "champion": Body("champion", 1.12, 1.06, 1.34, (0, .51, .01), 0, (.4, .45), (.29, .27), .19, .13, """
    Hips | roundbox 0.3 | trousers | 0 0 0 | .42 .24 .33
    Body | lathe 0 -.5 .26 -.5 .3 -.2 .5 .26 .4 .47 0 .5 | main | 0 .25 0 | .74 .6 .42
    Body | torus 0.18 | second | 0 .03 0 | .42 .5 .34
    Body | prism -.5 .5 0 .25 .5 .5 .3 -.1 0 -.5 -.3 -.1 | second | 0 .34 .19 | .46 .32 .06 | 8 0 0
    Body | gem | shine | 0 .33 .22 | .12 .14 .06
    Arm | hemisphere | second | .05 .01 0 | .4 .24 .38 | 0 0 -16
    Arm | capsule 2 | main | 0 -.15 0 | .17 .17 .17
    Fore | taper 0.6 | second | 0 -.13 0 | .27 .28 .27 | 180 0 0
    Fore | sphere | glove | 0 -.29 .01 | .23 .23 .24
    Leg | taper 1.4 | trousers | 0 -.15 0 | .19 .36 .2
    Shin | taper 1.5 | main | 0 -.13 0 | .2 .32 .21
    Shin | roundbox 0.4 | second | 0 -.29 .05 | .25 .17 .4"""),
    # A wall in plates, with a collar up to the eyes.
    "bastion": Body("bastion", .98, 1.18, 1.16, (0, .48, .03), 0, (.44, .44), (.28, .27), .25, .16, """
    Hips | taper 0.7 | second | 0 -.1 0 | .8 .34 .62
    Body | roundbox 0.3 | main | 0 .24 0 | .76 .6 .5
    Body | tube 0.14 | second | 0 .54 .01 | .62 .22 .56 | -6 0 0
    Body | roundbox 0.3 | dark | 0 .02 0 | .7 .12 .52
    Body | gem | shine | 0 .28 .27 | .15 .2 .07
    Arm | roundbox 0.35 | second | .04 .06 0 | .38 .24 .44 | 0 0 -12
    Arm | capsule 2 | main | 0 -.15 0 | .2 .17 .2
    Fore | taper 0.8 | second | 0 -.14 0 | .27 .3 .27 | 180 0 0
    Fore | sphere | glove | 0 -.29 .01 | .24 .24 .25
    Leg | capsule 2 | trousers | 0 -.15 0 | .28 .19 .28
    Shin | taper 0.9 | main | 0 -.14 0 | .3 .3 .31
    Shin | roundbox 0.35 | second | 0 -.29 .05 | .32 .17 .44"""),
    # A prince in a coat with tails and a stiff collar; one shoulder is enough for armour.
    "noble": Body("noble", 1.22, 1, 1.28, (0, .53, .01), 0, (.3, .46), (.3, .28), .15, .1, """
    Hips | taper 0.56 | main | 0 -.1 -.02 | .56 .44 .48
    Skirt | prism -.4 .5 .4 .5 .5 -.5 .1 -.36 0 0 -.1 -.36 -.5 -.5 | main | 0 -.42 -.23 | .62 .58 .05 | 14 0 0
    Body | lathe 0 -.5 .32 -.5 .28 -.22 .5 .26 .4 .46 0 .5 | main | 0 .25 0 | .52 .6 .36
    Body | tube 0.12 | second | 0 .55 -.02 | .42 .2 .4 | -10 0 0
    Body | roundbox 0.3 | second | 0 .22 .14 | .13 .5 .07
    Body | gem | shine | 0 .4 .18 | .1 .13 .05
    ArmL | hemisphere | second | -.07 0 0 | .46 .3 .44 | 0 0 20
    ArmR | sphere | main | 0 .01 0 | .2 .2 .21
    Arm | capsule 3 | main | 0 -.15 0 | .13 .11 .13
    Fore | taper 0.6 | second | 0 -.16 0 | .2 .2 .2 | 180 0 0
    Fore | sphere | glove | 0 -.29 .01 | .17 .19 .18
    Leg | taper 1.4 | trousers | 0 -.15 0 | .15 .36 .16
    Shin | taper 1.5 | dark | 0 -.13 0 | .15 .33 .16
    Shin | roundbox 0.4 | dark | 0 -.3 .05 | .17 .13 .36"""),
    # What is left of a guardian: rags, and arms that have grown too long.
    "wraith": Body("wraith", 1, 1.2, 1.12, (0, .5, .14), 22, (.3, .42), (.36, .34), .18, .1, """
    Robe | lathe 0 -.5 .3 -.5 .34 -.2 .4 .2 .5 .5 0 .5 | main | 0 -.16 -.02 | .56 .62 .5
    Robe | prism -.5 .5 .5 .5 .56 -.2 .34 .04 .2 -.5 .04 0 -.16 -.42 -.3 .02 -.5 -.3 | main | 0 -.38 .16 | .62 .6 .05 | -10 0 0
    Robe | prism -.5 .5 .5 .5 .6 -.36 .36 .0 .16 -.5 0 -.08 -.22 -.5 -.36 0 -.56 -.2 | main | 0 -.4 -.2 | .74 .74 .05 | 18 0 0
    Wisp | cone | dark | 0 -.1 0 | .3 .5 .26 | 180 0 0
    Body | lathe 0 -.5 .26 -.5 .34 -.2 .5 .26 .4 .46 0 .5 | main | 0 .25 0 | .58 .62 .38
    Body | torus 0.2 | second | 0 .48 .03 | .58 .5 .46 | 12 0 0
    Body | gem | shine | 0 .34 .19 | .1 .15 .05
    Arm | cone | second | .06 .08 0 | .26 .4 .28 | 0 0 -34
    Arm | capsule 4 | dark | 0 -.18 0 | .11 .1 .11
    Fore | taper 0.3 | main | 0 -.16 0 | .3 .36 .3
    Fore | sphere | glove | 0 -.35 .01 | .15 .2 .16""", .12),
    # Light as what he was lent, and never quite on the ground.
    "vessel": Body("vessel", 1.14, 1, 1.34, (0, .52, .01), 0, (.31, .45), (.29, .27), .15, .1, """
    Hips | roundbox 0.3 | trousers | 0 0 0 | .34 .24 .28
    Skirt | prism -.4 .5 .4 .5 .5 -.5 0 -.1 -.5 -.5 | second | 0 -.36 -.17 | .5 .62 .05 | 16 0 0
    Body | lathe 0 -.5 .32 -.5 .28 -.22 .5 .24 .42 .44 0 .5 | main | 0 .24 0 | .54 .6 .35
    Body | torus 0.2 | second | 0 .02 0 | .35 .4 .29
    Body | star 6 | shine | 0 .32 .165 | .26 .26 .06 | 8 0 0
    Arm | sphere | second | .02 .02 0 | .26 .2 .27
    Arm | capsule 2 | main | 0 -.15 0 | .14 .17 .14
    Fore | taper 1.25 | second | 0 -.16 0 | .15 .2 .15
    Fore | sphere | glove | 0 -.28 .01 | .19 .2 .2
    Leg | taper 1.4 | trousers | 0 -.15 0 | .17 .36 .18
    Shin | taper 1.5 | main | 0 -.13 0 | .17 .32 .18
    Shin | roundbox 0.4 | second | 0 -.29 .05 | .2 .15 .36""", .06),
    # Taller than the living, like his own monument.
    "monument": Body("monument", 1.26, 1.14, 1.12, (0, .53, .02), 0, (.37, .46), (.29, .28), .19, .12, """
    Hips | taper 0.66 | second | 0 -.06 0 | .5 .26 .4
    Skirt | prism -.36 .5 .36 .5 .5 -.5 0 -.4 -.5 -.5 | main | 0 -.4 .15 | .34 .62 .05 | -5 0 0
    Skirt | prism -.36 .5 .36 .5 .5 -.5 0 -.4 -.5 -.5 | main | 0 -.4 -.17 | .5 .62 .05 | 7 0 0
    Body | lathe 0 -.5 .28 -.5 .32 -.2 .5 .26 .4 .47 0 .5 | main | 0 .25 0 | .68 .6 .42
    Body | torus 0.18 | second | 0 .03 0 | .44 .5 .36
    Body | prism -.5 .5 0 .3 .5 .5 .2 -.2 0 -.5 -.2 -.2 | second | 0 .32 .19 | .46 .44 .06 | 8 0 0
    Body | gem | shine | 0 .36 .22 | .12 .16 .06
    Arm | hemisphere | second | .03 .02 0 | .34 .3 .36 | 0 0 -10
    Arm | capsule 2 | main | 0 -.15 0 | .16 .17 .16
    Fore | taper 1.2 | second | 0 -.14 0 | .19 .26 .19
    Fore | sphere | glove | 0 -.29 .01 | .2 .21 .21
    Leg | taper 1.3 | trousers | 0 -.15 0 | .18 .36 .19
    Shin | taper 1.4 | second | 0 -.13 0 | .19 .32 .2
    Shin | roundbox 0.35 | second | 0 -.29 .05 | .22 .15 .38"""),
    # His own right arm, and one that he has taken from somebody much larger.
    "chimera": Body("chimera", 1.04, 1.06, 1.36, (0, .5, .06), 10, (.36, .44), (.3, .28), .2, .12, """
    Hips | taper 0.6 | main | 0 -.12 0 | .62 .46 .54
    Body | lathe 0 -.5 .34 -.5 .36 -.2 .5 .26 .4 .46 0 .5 | main | 0 .25 0 | .6 .6 .42
    Body | roundbox 0.3 | dark | 0 .2 .17 | .17 .52 .08 | -4 0 0
    Body | gem | shine | 0 .36 .22 | .12 .15 .06
    ArmR | sphere | main | 0 .01 0 | .24 .22 .25
    ArmR | capsule 2 | main | 0 -.15 0 | .15 .17 .15
    ForeR | taper 0.7 | second | 0 -.16 0 | .2 .22 .2 | 180 0 0
    ForeR | sphere | glove | 0 -.28 .01 | .2 .21 .21
    ArmL | rock | #6A9A4A | -.12 .08 0 | .62 .56 .58
    ArmL | capsule 2 | #6A9A4A | -.08 -.16 0 | .28 .2 .28
    ForeL | taper 0.56 | #6A9A4A | -.06 -.18 0 | .46 .46 .46
    ForeL | prism -.5 .5 .5 .5 .44 -.5 .22 .1 0 -.5 -.22 .1 -.44 -.5 | #EFE4C8 | -.06 -.5 .03 | .4 .3 .09 | 0 90 0
    ForeL | torus 0.2 | shine | -.03 0 0 | .34 .4 .34
    Leg | capsule 2 | trousers | 0 -.15 0 | .21 .19 .21
    Shin | taper 1.2 | dark | 0 -.13 0 | .22 .3 .22
    Shin | roundbox 0.4 | dark | 0 -.29 .05 | .25 .16 .4"""),
    # The upper half of a giant; the lower one is the storm.
    "djinn": Body("floater", 1, 1.3, 1.2, (0, .5, .1), 6, (.44, .46), (.33, .32), .24, .16, """
    Robe | lathe 0 -.5 .1 -.46 .2 -.2 .34 .1 .5 .42 .4 .5 0 .5 | dark | 0 -.42 0 | .84 1.1 .78
    Robe | torus 0.2 | main | 0 -.08 .02 | .94 .6 .88 | 4 0 8
    Robe | torus 0.2 | second | .03 -.4 0 | .76 .6 .7 | -6 0 -10
    Wisp | torus 0.24 | shine | -.01 -.22 .02 | .5 .5 .48 | 4 0 12
    Body | lathe 0 -.5 .3 -.5 .36 -.2 .5 .22 .42 .44 0 .5 | skin | 0 .27 0 | .8 .66 .52
    Body | prism -.5 .5 .5 .5 .3 0 0 -.5 -.3 0 | second | 0 .3 .22 | .5 .42 .1 | -8 0 0
    Body | gem | shine | 0 .36 .29 | .12 .16 .06
    Arm | sphere | main | .02 .03 0 | .36 .32 .38
    Arm | capsule 2 | skin | 0 -.17 0 | .21 .2 .21
    Fore | taper 0.7 | second | 0 -.14 0 | .28 .32 .28 | 180 0 0
    Fore | roundbox 0.35 | skin | 0 -.34 .02 | .23 .21 .25""", .3),
    # All ribs.
    "bones": Body("beast", 1.1, 1.2, 1.4, (0, .49, .1), 26, (.35, .4), (.3, .28), .18, .17, """
    Hips | torus 0.4 | skin | 0 0 -.03 | .44 .5 .34
    Body | capsule 4 | skin | 0 .24 -.1 | .11 .12 .11
    Body | torus 0.12 | skin | 0 .42 .02 | .62 .7 .46 | 12 0 0
    Body | torus 0.12 | skin | 0 .28 .01 | .54 .7 .42 | 12 0 0
    Body | torus 0.12 | skin | 0 .15 0 | .42 .7 .34 | 12 0 0
    Body | gem | shine | 0 .3 .03 | .2 .26 .2
    Arm | sphere | skin | 0 .02 0 | .25 .23 .26
    Arm | capsule 4 | skin | 0 -.15 0 | .09 .09 .1
    Fore | capsule 4 | skin | 0 -.12 0 | .08 .08 .09
    Fore | roundbox 0.4 | skin | 0 -.28 .01 | .2 .22 .22
    Leg | capsule 4 | skin | .01 -.15 .04 | .11 .1 .11 | -20 0 0
    Shin | capsule 4 | skin | 0 -.07 0 | .09 .07 .1 | 46 0 0
    Shin | taper 1.3 | skin | 0 -.21 -.05 | .09 .28 .1 | -36 0 0
    Shin | taper 0.66 | dark | 0 -.3 .03 | .25 .17 .3"""),
}
