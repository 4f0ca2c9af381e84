"""The bodies of heroes' figures. All have the same joints, so that every move, weapon and piece fits every body; what
differs is how long and thick they are, and what they carry.

A body's lines are written like the pieces of pieces.py. Besides the wearer's colours they know "sleeve", "glove" and
"trousers".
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
}
