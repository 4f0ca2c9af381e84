"""The pieces that heroes' figures are put together from. A figure is 2.2 units tall and looks along z.

A piece is lines of "joint | shape | colour | place | size | angles | x2", where "x2" adds its mirror image.
Colours are the wearer's (main, second, dark, skin, hair, shine) or written out.
"""

# Joints that lag behind the one they hang on: that one, their place on it, the end that lags, how strongly they are
# pulled back. They are there when a piece is.
HANGING = {
    "Cape": ("Body", (0, .52, -.19), "0 -.5 -.1", 110), "Hem": ("Cape", (0, -.5, -.1), "0 -.45 -.08", 70),
    "Scarf": ("Body", (.1, .55, -.2), "0 -.5 -.3", 80), "Braid": ("Head", (0, .6, -.26), "0 -.5 -.2", 90),
    "Plume": ("Head", (0, .45, -.06), "0 .3 -.3", 160), "Tail": ("Hips", (0, 0, -.12), "0 -.3 -.9", 120),
    "Robe": ("Hips", (0, .04, 0), "0 -.5 -.05", 170), "Wisp": ("Robe", (0, -.46, -.02), "0 -.4 -.15", 60)}
# On every back: what the wearer's theme looks like.
EMBLEMS = {
    "light": "star 8", "storm": "prism -.05 .5 .4 .5 .1 .1 .42 .1 -.25 -.5 0 -.08 -.38 -.08", "steel": "prism -.42 .5 .42 .5 .42 0 0 -.5 -.42 0",
    "wind": "crescent", "flame": "prism -.25 -.5 .25 -.5 .45 -.1 .14 .5 0 .1 -.2 .3 -.45 -.1", "frost": "star 6", "star": "star 5", "void": "prism -.5 0 -.18 .32 .18 .32 .5 0 .18 -.32 -.18 -.32",
    "earth": "prism -.25 .45 .25 .45 .5 0 .25 -.45 -.25 -.45 -.5 0"}

# In joints of their own: the states of content/figures show one of them by its size.
_HUMAN_FACES = """
    Face | sphere | #FFFFFF | .112 .22 .197 | .15 .19 .07 | 0 24 0 | x2
    Face | sphere | #232838 | .106 .212 .226 | .1 .15 .04 | 0 20 0 | x2
    Face | sphere | unlit #FFFFFF | .083 .25 .245 | .034 .045 .02 | 0 16 0
    Face | sphere | unlit #FFFFFF | -.125 .25 .239 | .034 .045 .02 | 0 -24 0
    Face | cube | hair | .11 .335 .212 | .13 .03 .03 | 0 22 12 | x2
    Face | crescent | #8A3C34 | 0 .085 .208 | .045 .11 .03 | 0 0 -90
    FaceHurt | roundbox 0.3 | #232838 | .108 .25 .226 | .12 .03 .03 | 0 24 24 | x2
    FaceHurt | roundbox 0.3 | #232838 | .108 .2 .226 | .12 .03 .03 | 0 24 -24 | x2
    FaceHurt | cube | hair | .11 .32 .212 | .14 .035 .03 | 0 22 -16 | x2
    FaceHurt | sphere | #7A2C28 | 0 .08 .21 | .09 .08 .04
    FaceWin | crescent | #232838 | .108 .2 .226 | .07 .13 .03 | 0 24 90 | x2
    FaceWin | cube | hair | .11 .35 .205 | .13 .03 .03 | 0 22 12 | x2
    FaceWin | hemisphere | #7A2C28 | 0 .095 .205 | .15 .07 .05 | 180 0 0"""


def _lights(x, y, z, yaw, wide, hurt="shine"):
    """Of who has no human face: glowing eyes that squint when they are hurt, and smile after a win."""
    twin = " | x2" if x else ""
    bar = "FaceHurt | roundbox 0.3 | %s | %g %g %g | %g %g .03 | 0 %g %g" + twin
    return "\n" + "\n".join([
        bar % (hurt, x, y + .17 * wide, z, .9 * wide, .26 * wide, yaw, 24), bar % (hurt, x, y - .17 * wide, z, .9 * wide, .26 * wide, yaw, -24),
        "FaceWin | crescent | shine | %g %g %g | %g %g .04 | 0 %g 90" % (x, y - .14 * wide, z + .012, .8 * wide, 1.15 * wide, yaw) + twin])


_FIERCE_EYES = """
    Face | sphere | shine | .125 .31 .205 | .14 .08 .08 | 0 24 20 | x2
    Face | roundbox 0.3 | dark | .13 .365 .2 | .19 .05 .1 | 0 20 22 | x2
    FaceHurt | roundbox 0.3 | dark | .13 .385 .2 | .19 .05 .1 | 0 20 -14 | x2
    FaceWin | roundbox 0.3 | dark | .13 .405 .195 | .19 .05 .1 | 0 20 8 | x2""" + _lights(.125, .3, .235, 24, .15)

FACES = {
    "human": """
    Head | sphere | skin | 0 .24 0 | .5 .52 .48""" + _HUMAN_FACES,
    "visor": """
    Head | lathe 0 -.5 .36 -.48 .5 -.1 .48 .2 .3 .44 0 .5 | #D5DCE8 | 0 .26 0 | .54 .58 .54
    Head | roundbox 0.4 | dark | 0 .26 .16 | .43 .14 .25
    Face | sphere | shine | .1 .26 .275 | .13 .06 .04 | 0 10 8 | x2
    Head | cube | second | 0 .22 .265 | .05 .36 .06""" + _lights(.105, .26, .285, 10, .12, "unlit #FF5040"),
    "alien": """
    Head | lathe 0 -.5 .16 -.45 .4 -.08 .5 .2 .36 .43 0 .5 | skin | 0 .28 0 | .56 .64 .52
    Head | sphere | dark | .125 .27 .17 | .22 .14 .1 | 0 30 28 | x2
    Face | sphere | shine | .128 .27 .192 | .17 .095 .08 | 0 30 28 | x2""" + _lights(.13, .27, .225, 30, .14),
    "cyclops": """
    Head | sphere | skin | 0 .25 0 | .54 .54 .5
    Head | sphere | dark | 0 .27 .17 | .33 .29 .2
    Face | sphere | shine | 0 .27 .2 | .26 .22 .18
    Face | sphere | #20141C | 0 .27 .28 | .05 .16 .04""" + _lights(0, .27, .27, 0, .24),
    "mask": """
    Head | sphere | dark | 0 .24 0 | .5 .52 .48
    Head | gem | #F2EEE6 | 0 .2 .17 | .44 .48 .22
    Face | sphere | shine | .095 .27 .255 | .13 .055 .05 | 0 22 20 | x2
    Head | cube | main | .1 .18 .235 | .03 .11 .03 | 14 22 0 | x2""" + _lights(.1, .27, .265, 22, .13),
    "shade": """
    Head | sphere | #14121E | 0 .24 0 | .48 .5 .46
    Face | sphere | shine | .1 .24 .205 | .13 .07 .06 | 0 22 18 | x2""" + _lights(.1, .24, .225, 22, .14),
    "snout": """
    Head | roundbox 0.4 | skin | 0 .26 0 | .52 .46 .48
    Head | roundbox 0.3 | skin | 0 .19 .29 | .34 .17 .32
    Head | roundbox 0.3 | second | 0 .06 .24 | .3 .08 .32 | 10 0 0
    Head | cone | #FFFFFF | .12 .08 .39 | .06 .11 .06 | 180 0 0 | x2
    Head | sphere | dark | .07 .25 .43 | .05 .04 .05 | 0 0 0 | x2""" + _FIERCE_EYES,
    "beak": """
    Head | sphere | skin | 0 .26 0 | .52 .52 .5
    Head | cone | #F2B63C | 0 .17 .36 | .22 .36 .2 | 104 0 0""" + _FIERCE_EYES,
    "skull": """
    Head | sphere | #ECE6D4 | 0 .3 0 | .54 .46 .5
    Head | roundbox 0.25 | #ECE6D4 | 0 .09 .08 | .3 .2 .3
    Head | sphere | #1A1420 | .115 .27 .19 | .17 .18 .1 | 0 24 0 | x2
    Face | sphere | shine | .115 .27 .235 | .07 .08 .04 | 0 0 0 | x2
    Head | cube | #1A1420 | .045 .06 .228 | .02 .11 .02 | 0 0 0 | x2""" + _lights(.115, .27, .245, 20, .12),
    "bug": """
    Head | sphere | skin | 0 .24 0 | .54 .46 .5
    Head | sphere | dark | .16 .28 .145 | .19 .21 .19 | 0 0 0 | x2
    Face | sphere | shine | .16 .28 .15 | .2 .22 .2 | 0 0 0 | x2
    Head | crescent | second | .12 .04 .25 | .13 .24 .06 | -30 0 0 | x2""" + _lights(.165, .28, .25, 20, .15),
    "squid": """
    Head | sphere | skin | 0 .36 -.04 | .58 .68 .58
    Head | cone | skin | .06 .0 .22 | .12 .38 .12 | 160 0 -4 | x2
    Head | cone | skin | .18 .02 .15 | .12 .34 .12 | 165 0 -18 | x2""" + _FIERCE_EYES,
    "stone": """
    Head | rock | skin | 0 .25 -.02 | .62 .58 .52
    Head | roundbox 0.2 | dark | 0 .07 .14 | .4 .16 .28""" + _FIERCE_EYES,
}

_HAIR = "Head | hemisphere | hair | 0 .39 -.055 | .56 .32 .56 | -24 0 0\nHead | sphere | hair | 0 .27 -.07 | .53 .46 .45\n"
GEAR = {
    "hair": _HAIR + "Head | cone | hair | .07 .44 .2 | .2 .22 .12 | 140 0 -30",
    "spiky": _HAIR + """
    Head | cone | hair | 0 .62 0 | .2 .34 .22 | -10 0 0
    Head | cone | hair | .17 .56 -.02 | .18 .32 .2 | -14 0 -38 | x2
    Head | cone | hair | .24 .4 -.12 | .16 .28 .18 | -30 0 -72 | x2""",
    "long": _HAIR + """
    Head | sphere | hair | 0 .14 -.15 | .6 .7 .34
    Head | capsule 2 | hair | .24 .16 .05 | .11 .22 .14 | 0 0 4 | x2""",
    "ponytail": _HAIR + "Braid | lathe 0 -.5 .5 .2 .3 .45 0 .5 | hair | 0 -.22 -.12 | .26 .66 .26 | 22 0 0\n" +
                "Braid | torus 0.3 | second | 0 -.02 -.03 | .2 .3 .2 | 22 0 0",
    "beard": "Head | cone | hair | 0 -.03 .17 | .36 .36 .22 | 170 0 0",
    "band": "Head | torus 0.12 | second | 0 .39 0 | .56 .6 .55 | -8 0 0\nHead | gem | shine | 0 .43 .27 | .1 .13 .06",
    "helm": """
    Head | sphere | #D5DCE8 | 0 .27 -.075 | .535 .46 .45
    Head | hemisphere | #D5DCE8 | 0 .49 -.02 | .58 .28 .58 | -10 0 0
    Head | torus 0.12 | second | 0 .38 0 | .6 .5 .6 | -10 0 0
    Head | roundbox 0.3 | #D5DCE8 | .25 .22 0 | .07 .3 .3 | 0 0 0 | x2""",
    "plume": "Plume | crescent | main | 0 .17 0 | .34 .62 .1 | 0 90 90",
    "crest": "Head | prism -.58 -.5 .5 -.5 .8 .5 -.13 .2 | second | 0 .62 -.02 | .5 .42 .07 | 0 90 0",
    "fins": "Head | prism 0 -.4 1 -.1 .7 .15 1 .7 0 .3 | second | .22 .3 -.04 | .27 .34 .04 | 0 24 0 | x2",
    "crown": """
    Head | tube 0.1 | brass | 0 .53 0 | .42 .12 .42
    Head | cone | brass | 0 .68 .17 | .12 .24 .08
    Head | cone | brass | .18 .65 .02 | .1 .2 .1 | 0 0 -12 | x2
    Head | gem | shine | 0 .54 .215 | .09 .11 .05""",
    "halo": "Head | torus 0.08 | shine | 0 .72 -.04 | .52 .52 .52 | -18 0 0",
    "hood": """
    Head | sphere | main | 0 .28 -.09 | .64 .68 .56
    Head | torus 0.16 | main | 0 .25 .12 | .6 .7 .66 | 96 0 0
    Head | cone | main | 0 .58 -.2 | .3 .36 .3 | -44 0 0""",
    "hat": """
    Head | cone | main | 0 .47 0 | .92 .12 .92 | -12 0 0
    Head | cone | main | 0 .72 -.07 | .46 .54 .46 | -16 0 0
    Head | torus 0.14 | second | 0 .52 -.01 | .46 .5 .46 | -12 0 0""",
    "bull": """
    Head | taper 0.7 | #EFE4C8 | .33 .42 0 | .15 .26 .15 | 0 0 -76 | x2
    Head | cone | #EFE4C8 | .47 .57 0 | .12 .3 .12 | 0 0 -12 | x2""",
    "ram": "Head | torus 0.3 | #D9C49A | .29 .36 -.03 | .34 .4 .34 | 0 -30 80 | x2",
    "horns": "Head | cone | second | .19 .62 -.08 | .14 .48 .14 | -22 0 -20 | x2",
    "horn": "Head | cone | second | 0 .6 .14 | .17 .5 .17 | 20 0 0",
    "antlers": """
    Head | cone | #A87C4E | .24 .66 0 | .08 .5 .08 | 0 0 -30 | x2
    Head | cone | #A87C4E | .17 .7 0 | .06 .26 .06 | 0 0 14 | x2
    Head | sphere | shine | .37 .86 0 | .14 .1 .1 | 0 0 0 | x2""",
    "antennae": """
    Head | cylinder | dark | .17 .62 .03 | .035 .34 .035 | 8 0 -22 | x2
    Head | sphere | shine | .24 .79 .05 | .11 .11 .11 | 0 0 0 | x2""",
    "ears": "Head | cone | hair | .19 .58 -.03 | .2 .32 .1 | 0 0 -18 | x2",
    "crystals": """
    Head | blade | shine | 0 .66 0 | .18 .44 .18
    Head | blade | second | .17 .57 -.02 | .14 .34 .14 | 0 0 -30 | x2""",
    "flame": """
    Head | lathe 0 -.5 .5 -.25 .3 .15 0 .5 | shine | 0 .66 -.04 | .36 .52 .36 | -12 0 0
    Head | lathe 0 -.5 .5 -.25 .3 .15 0 .5 | unlit #FFD866 | .16 .55 .02 | .2 .34 .2 | 0 0 -24 | x2""",
    "wreath": """
    Head | torus 0.14 | #5FAF5A | 0 .44 0 | .58 .6 .58 | -12 0 0
    Head | star 6 | #FF9CC4 | .2 .48 .2 | .2 .2 .05 | -14 36 0 | x2""",
    # on the back
    "cape": """
    Cape | prism -.38 .5 .38 .5 .5 -.5 -.5 -.5 | second | 0 -.25 -.05 | .8 .56 .05 | 11 0 0
    Cape | roundbox 0.4 | dark | 0 0 .01 | .62 .1 .12
    Hem | prism -.42 .5 .42 .5 .5 -.5 .25 -.38 0 -.5 -.25 -.38 -.5 -.5 | second | 0 -.22 -.04 | .94 .54 .05 | 11 0 0
    Hem | prism -.5 .5 .5 .5 .52 -.5 .26 .1 0 -.5 -.26 .1 -.52 -.5 | dark | 0 -.4 -.08 | .94 .12 .06 | 11 0 0""",
    "scarf": """
    Body | torus 0.3 | second | 0 .55 0 | .46 .46 .42
    Scarf | prism -.5 .5 .5 .5 .5 -.5 0 -.35 -.5 -.5 | second | 0 -.25 -.16 | .2 .62 .04 | 32 0 10""",
    "wings": "Body | prism 0 0 .4 .55 1 .8 .9 .35 .72 .3 .74 0 .52 .02 .48 -.3 .28 -.18 .16 -.42 | #F4F2EC"
             " | .1 .36 -.24 | .95 .9 .05 | 0 24 0 | x2",
    "batwings": "Body | prism 0 0 .45 .62 1 .42 .8 .1 .82 -.25 .52 -.08 .42 -.42 .2 -.16 | second"
                " | .1 .36 -.24 | .95 .9 .04 | 0 24 0 | x2",
    "shards": """
    Body | blade | shine | .42 .66 -.3 | .16 .8 .08 | 0 0 -38 | x2
    Body | blade | second | .5 .3 -.3 | .13 .62 .07 | 0 0 -84 | x2""",
    "ring": "Body | torus 0.07 | shine | 0 .66 -.34 | 1.14 1 1.14 | 90 0 0",
    "cog": "Body | star 10 | brass | 0 .5 -.32 | 1.15 1.15 .08",
    "tail": "Tail | cone | skin | 0 -.16 -.44 | .3 1 .3 | -108 0 0",
    "spikes": """
    Body | cone | second | 0 .5 -.34 | .16 .4 .24 | -56 0 0
    Body | cone | second | 0 .22 -.34 | .14 .34 .22 | -80 0 0""",
    "shell": "Body | hemisphere | second | 0 .26 -.34 | .86 .36 .9 | -90 0 0",
    "pack": """
    Body | capsule 2 | #8D97A8 | .17 .4 -.3 | .22 .34 .22 | 0 0 0 | x2
    Body | cone | shine | .17 -.04 -.3 | .15 .24 .15 | 180 0 0 | x2""",
    "quiver": """
    Body | cylinder | #7A5638 | -.06 .34 -.27 | .17 .62 .17 | 0 0 24
    Body | cone | shine | -.23 .72 -.27 | .2 .22 .2 | 180 0 -24""",
    # elsewhere
    "robe": "Skirt | taper 0.64 | main | 0 -.31 0 | .84 .62 .72\nSkirt | torus 0.07 | second | 0 -.61 0 | .86 .8 .74",
    "shield": """
    ForeL | gem | second | -.12 -.14 .02 | .56 .7 .12 | 0 90 0
    ForeL | sphere | shine | -.17 -.1 .02 | .1 .18 .18""",
    "door": """
    ForeL | roundbox 0.12 | second | -.21 -.12 -.1 | .1 .74 1
    ForeL | roundbox 0.12 | main | -.24 -.12 -.1 | .1 .24 .84
    ForeL | sphere | shine | -.28 -.12 -.1 | .1 .18 .18""",
    "pincer": """
    ForeL | sphere | steel | 0 -.3 0 | .3 .3 .3
    ForeL | crescent | steel | 0 -.56 .1 | .3 .56 .13 | 0 -90 -8
    ForeL | crescent | steel | 0 -.54 -.1 | .3 .5 .13 | 0 90 -8""",
    "book": """
    ForeL | roundbox 0.1 | second | 0 -.42 .14 | .5 .07 .4 | 70 0 0
    ForeL | roundbox 0.2 | #F4ECD8 | .11 -.44 .17 | .2 .07 .34 | 70 0 8
    ForeL | roundbox 0.2 | #F4ECD8 | -.11 -.44 .17 | .2 .07 .34 | 70 0 -8""",
    "spiderlegs": """
    Body | capsule 5 | dark | .3 .5 -.24 | .06 .1 .06 | 0 0 -52 | x2
    Body | cone | dark | .68 .4 -.24 | .08 .66 .08 | 0 0 -154 | x2
    Body | capsule 5 | dark | .3 .24 -.24 | .06 .1 .06 | 0 0 -74 | x2
    Body | cone | dark | .68 .06 -.24 | .08 .6 .08 | 0 0 -160 | x2""",
    "splinter": "Body | star 4 | shine | 0 .3 .2 | .34 .46 .08",
    "studs": "ArmR | cone | #EFE4C8 | .12 .18 0 | .14 .3 .14 | 0 0 -32\nArmL | cone | #EFE4C8 | -.12 .18 0 | .14 .3 .14 | 0 0 32",
    # what only one wears
    "beacon": """
    Body | cylinder | dark | -.5 .8 -.32 | .07 1.5 .07 | -4 0 12
    Body | cylinder | dark | -.78 1.5 -.36 | .06 .36 .06 | 0 0 78
    Body | cone | dark | -.92 1.34 -.36 | .4 .2 .4
    Body | cylinder | shine | -.92 1.12 -.36 | .27 .28 .27
    Body | cylinder | dark | -.92 .96 -.36 | .36 .06 .36""",
    "planet": """
    Body | sphere | #3F8FD0 | -.82 .84 -.06 | .4 .4 .4
    Body | sphere | #6FBF6A | -.86 .88 -.09 | .36 .26 .38 | 0 0 24
    Body | torus 0.1 | shine | -.82 .84 -.06 | .7 .4 .7 | 14 0 18""",
    "six": """
    Body | torus 0.05 | second | 0 .5 -.4 | 1.3 1 1.3 | 90 0 0
    Body | gem | unlit #FFD040 | 0 1.15 -.4 | .2 .28 .14
    Body | gem | unlit #45E896 | .56 .82 -.4 | .2 .28 .14
    Body | gem | unlit #FF6A24 | -.56 .82 -.4 | .2 .28 .14
    Body | gem | unlit #5AA0FF | .56 .18 -.4 | .2 .28 .14
    Body | gem | unlit #F0A238 | -.56 .18 -.4 | .2 .28 .14
    Body | gem | shine | 0 -.15 -.4 | .2 .28 .14""",
    "highwings": """
    Body | prism 0 -.3 .3 .1 .42 .62 .72 1.2 .8 .7 .7 .62 .74 .3 .58 .28 .58 -.06 .4 -.02 .32 -.36 | #F4F2EC | .08 .36 -.26 | 1.1 1.1 .05 | 0 20 0 | x2
    Body | prism 0 -.3 .2 0 .3 .4 .5 .8 .54 .2 .4 -.1 .3 -.3 | second | .1 .34 -.3 | 1 1 .05 | 0 20 0 | x2""",
    "goggles": """
    Head | torus 0.14 | dark | 0 .37 0 | .56 .6 .54 | -14 0 0
    Head | cylinder | brass | .11 .43 .22 | .18 .08 .18 | 76 14 0 | x2
    Head | cylinder | shine | .11 .435 .25 | .13 .06 .13 | 76 14 0 | x2""",
    "tank": """
    Body | capsule 3 | shine | .02 .42 -.34 | .34 .26 .34 | 0 0 -14
    Body | cylinder | dark | .13 .84 -.34 | .4 .1 .4 | 0 0 -14
    Body | cylinder | dark | -.08 .02 -.34 | .4 .1 .4 | 0 0 -14
    Body | crescent | dark | -.24 .74 -.3 | .3 .6 .07 | 0 0 60""",
    "brokenhalo": """
    Head | crescent | shine | 0 .56 -.24 | .4 1.04 .05 | 0 0 116
    Head | blade | shine | .56 .66 -.24 | .07 .2 .05 | 0 0 -30""",
    "reaper": "Grip | prism 0 .12 .4 .3 .8 .12 1.05 -.3 .76 -.06 .4 .02 0 -.12 | steel | 0 1.16 .02 | .9 .8 .05 | 0 -90 0",
    "comb": """
    Head | prism -0.5 -0.5 -0.43 -0.3 -0.45 -0.07 -0.34 0.05 -0.31 0.28 -0.19 0.29 -0.11 0.47 0 0.38 0.11 0.47 0.19 0.29 0.31 0.28 0.34 0.05 0.45 -0.07 0.43 -0.3 0.5 -0.5 | second | 0 .6 -.03 | .96 .56 .12
    Head | torus 0.12 | dark | 0 .36 -.03 | .6 .7 .62 | 90 0 0""",
    "cap": """
    Head | hemisphere | main | 0 .43 -.03 | .62 .4 .6 | -10 0 0
    Head | cone | main | 0 .43 .12 | .6 .07 .7 | -6 0 0
    Plume | prism -.5 -.5 -.2 .3 .5 .5 .3 0 -.1 -.4 | second | .26 .28 -.12 | .36 .66 .04 | -20 20 -4""",
    "swept": _HAIR + """
    Head | cone | hair | 0 .56 -.14 | .26 .56 .24 | -52 0 0
    Head | cone | hair | .17 .5 -.2 | .22 .6 .2 | -62 0 -22 | x2
    Head | cone | hair | .2 .3 -.26 | .2 .5 .18 | -84 0 -30 | x2""",
    "streamers": """
    Body | torus 0.3 | second | 0 .55 0 | .44 .46 .4
    Scarf | prism -.5 .5 .5 .5 .5 -.5 0 -.35 -.5 -.5 | second | -.1 -.3 -.3 | .22 1.1 .04 | 44 0 -34
    Scarf | prism -.5 .5 .5 .5 .5 -.5 0 -.35 -.5 -.5 | main | -.34 -.2 -.3 | .2 1 .04 | 50 0 -58""",
    "ermine": "Body | torus 0.4 | #F4F2EC | 0 .47 -.03 | .82 .6 .62 | 8 0 0",
    "buckler": """
    Body | cylinder | second | 0 .3 -.34 | 1 .08 1 | 90 0 0
    Body | torus 0.1 | dark | 0 .3 -.35 | 1.08 .9 1.08 | 90 0 0
    Body | prism -.25 -.5 .25 -.5 .45 -.1 .14 .5 0 .1 -.2 .3 -.45 -.1 | shine | 0 .3 -.4 | .5 .56 .06""",
    "anvil": """
    Body | prism -.5 .5 .32 .5 .32 .22 .1 .1 .1 -.2 .28 -.5 -.28 -.5 -.1 -.2 -.1 .1 -.24 .2 | #8D97A8 | 0 .62 -.44 | 1.8 .74 .36
    Body | roundbox 0.2 | dark | 0 .2 -.36 | .56 .14 .24""",
    "hoop": """
    Grip | torus 0.1 | second | 0 1.14 0 | .72 .8 .72 | 90 0 0
    Grip | cone | shine | 0 1.62 0 | .16 .36 .1
    Grip | cone | shine | .36 1.4 0 | .14 .34 .1 | 0 0 -50 | x2""",
    "frill": """
    Head | prism -.5 -.2 -.42 .22 -.26 .18 -.18 .44 0 .32 .18 .44 .26 .18 .42 .22 .5 -.2 .3 -.5 -.3 -.5 | second | 0 .42 -.17 | 1.16 .96 .07 | -14 0 0
    Head | cone | #EFE4C8 | .16 .54 .14 | .12 .42 .12 | 34 0 -10 | x2
    Head | cone | #EFE4C8 | 0 .34 .42 | .1 .2 .1 | 30 0 0""",
    "bolts": """
    Body | prism -.05 .5 .4 .5 .1 .1 .42 .1 -.25 -.5 0 -.08 -.38 -.08 | shine | .56 .72 -.36 | .62 1 .06 | 0 16 -16 | x2
    Body | prism -.05 .5 .4 .5 .1 .1 .42 .1 -.25 -.5 0 -.08 -.38 -.08 | second | .66 .2 -.38 | .46 .8 .06 | 0 16 -60 | x2""",
    "portal": """
    Body | tube 0.09 | second | 0 .54 -.56 | 1.74 .07 1.74 | 90 0 0
    Body | crescent | shine | .24 .54 -.56 | .46 1.2 .05
    Body | crescent | shine | -.24 .54 -.56 | .46 1.2 .05 | 0 0 180""",
    "stag": """
    Head | taper 0.7 | dark | 0 .56 .19 | .17 .44 .17 | 24 0 0
    Head | cone | dark | .12 .85 .28 | .13 .36 .13 | 22 0 -40 | x2
    Head | cone | dark | 0 .58 .34 | .09 .2 .09 | 84 0 0
    Head | crescent | dark | 0 .0 .34 | .24 .36 .12 | 0 90 30""",
    "wingcases": """
    Body | hemisphere | second | .26 .3 -.36 | .66 .34 1.2 | -90 0 -22 | x2
    Body | prism 0 0 .6 .3 1 -.2 .7 -.8 .2 -.6 | #E8D8A0 | .1 .2 -.3 | .78 .8 .03 | 0 14 0 | x2""",
    "dorsal": """
    Body | prism -.5 -.5 -.1 .5 .12 .46 .06 0 .3 -.5 | second | 0 .5 -.5 | 1 1 .1 | 0 90 18
    Tail | cone | skin | 0 -.08 -.34 | .28 .8 .28 | -100 0 0
    Tail | prism 0 0 .5 .5 .2 0 .36 -.5 0 -.16 -.36 -.5 -.2 0 -.5 .5 | skin | 0 -.16 -.74 | .7 .76 .08 | -24 90 0""",
    "ruff": """
    Body | prism -.18 -.5 -.5 .3 -.34 .26 -.26 .5 -.12 .2 0 0 .12 .2 .26 .5 .34 .26 .5 .3 .18 -.5 | second | 0 .84 -.3 | 1.8 1.2 .05 | -14 0 0
    Body | star 5 | shine | .66 1.2 -.4 | .18 .18 .06 | 0 0 0 | x2""",
    "icecrown": """
    Head | tube 0.1 | second | 0 .5 0 | .5 .12 .5
    Head | blade | shine | 0 .78 .14 | .12 .6 .08
    Head | blade | #E8F8FF | .16 .72 .08 | .11 .5 .08 | 0 0 -12 | x2
    Head | blade | #E8F8FF | .25 .62 -.08 | .1 .4 .08 | 0 0 -30 | x2""",
    "icefan": """
    Body | blade | second | .26 .74 -.3 | .2 1.1 .06 | 0 0 -22 | x2
    Body | blade | shine | .5 .56 -.32 | .17 1 .05 | 0 0 -48 | x2
    Body | blade | second | .6 .3 -.34 | .15 .84 .05 | 0 0 -76 | x2""",
    "skulls": """
    Arm | sphere | #ECE6D4 | .1 .16 .02 | .4 .36 .42
    Arm | sphere | #1A1420 | .08 .15 .19 | .1 .11 .1
    Arm | sphere | #1A1420 | .2 .15 .17 | .1 .11 .1""",
    "peaks": """
    Body | pyramid | skin | .4 .74 -.21 | .6 .9 .6 | 0 20 -10 | x2
    Body | pyramid | #F4F6FA | .44 1.02 -.2 | .26 .38 .26 | 0 20 -10 | x2""",
    "waves": """
    Body | crescent | second | .66 .5 -.3 | .56 1.2 .1 | 0 0 -14 | x2
    Body | crescent | shine | .5 .26 -.34 | .4 .9 .08 | 0 0 -30 | x2""",
    "cavalier": """
    Head | cylinder | main | 0 .47 0 | 1 .06 .92 | -8 0 -10
    Head | cylinder | main | 0 .6 -.03 | .5 .28 .5 | -8 0 -6
    Head | torus 0.12 | second | 0 .52 -.01 | .52 .5 .52 | -8 0 -8
    Plume | prism -.5 -.5 -.3 .2 .1 .5 .5 .3 .2 .1 -.1 -.3 | second | .36 .26 -.2 | .8 .7 .05 | -20 20 0""",
    "chimneys": """
    Body | taper 1.3 | #8D97A8 | .2 .78 -.36 | .2 .9 .2 | -12 0 -10 | x2
    Body | sphere | shine | .28 1.22 -.45 | .22 .14 .22 | 0 0 0 | x2
    Body | roundbox 0.2 | #8D97A8 | 0 .36 -.34 | .56 .4 .26""",
    "steelarm": """
    ForeL | roundbox 0.2 | steel | 0 -.14 0 | .42 .42 .42
    ForeL | prism -.5 .5 .5 .5 .44 -.5 .22 .1 0 -.5 -.22 .1 -.44 -.5 | second | 0 -.46 .03 | .4 .4 .12 | 0 90 0""",
    "satchel": """
    Body | roundbox 0.25 | #8A5A34 | .34 -.06 -.1 | .2 .3 .4 | 0 0 10
    Body | torus 0.06 | #8A5A34 | .08 .24 0 | .66 .9 .5 | 0 0 -50""",
    "comet": """
    Body | sphere | shine | -.72 1.2 -.36 | .4 .4 .4
    Body | cone | shine | -.56 .6 -.4 | .36 1.2 .14 | 180 0 14
    Body | cone | second | -.6 .74 -.42 | .54 1 .06 | 180 0 14""",
    "canopy": """
    Head | rock | #4E8A3C | 0 .66 -.1 | .8 .46 .74
    Head | rock | #6FAE4A | .3 .52 -.1 | .5 .4 .5 | 0 0 0 | x2
    Head | sphere | shine | .1 .92 0 | .12 .12 .12""",
    "feathers": """
    Body | prism 0 .5 .3 .46 .5 .1 .46 -.24 .4 -.16 .36 -.5 .28 -.34 .2 -.66 .12 -.42 .04 -.74 0 -.5 | dark | 0 .1 -.28 | 1.5 1.1 .05 | 0 10 0 | x2
    Body | torus 0.4 | second | 0 .52 -.02 | .56 .5 .46 | 8 0 0""",
    "turban": """
    Head | torus 0.3 | main | 0 .42 -.01 | .66 .6 .64 | -12 0 0
    Head | crescent | second | 0 .76 -.02 | .42 .8 .09 | 0 0 90
    Head | gem | shine | 0 .72 .06 | .13 .2 .08
    Head | prism -.3 .5 .3 .5 .5 -.5 0 -.4 -.5 -.5 | main | 0 .04 -.38 | .76 .96 .05 | 12 0 0""",
    "orb": """
    Body | sphere | shine | -.72 .5 .22 | .46 .46 .46
    Body | tube 0.14 | brass | -.72 .27 .22 | .3 .08 .3
    Body | crescent | #FFFFFF | -.72 .52 .4 | .1 .26 .05""",
    "volcano": """
    Body | taper 0.4 | skin | 0 .5 -.4 | .96 .7 .64 | -14 0 0
    Body | sphere | shine | 0 .84 -.48 | .38 .16 .3 | -14 0 0
    Body | cone | shine | .12 .6 -.64 | .14 .5 .1 | 160 0 10""",
    "wolf": """
    Head | sphere | #8C97A6 | 0 .34 -.12 | .62 .56 .52
    Head | roundbox 0.35 | #8C97A6 | 0 .55 .12 | .34 .2 .4 | 12 0 0
    Head | cone | #8C97A6 | .2 .68 -.08 | .2 .34 .12 | 0 0 -16 | x2
    Head | sphere | #232838 | 0 .55 .32 | .09 .07 .07
    Tail | lathe 0 -.5 .3 -.3 .5 .1 .3 .4 0 .5 | #8C97A6 | 0 -.1 -.36 | .34 .9 .34 | -112 0 0""",
    "tome": """
    Body | roundbox 0.08 | main | .44 .42 -.42 | .92 1.24 .08 | 0 22 0 | x2
    Body | roundbox 0.08 | #F4ECD8 | .43 .42 -.36 | .8 1.08 .1 | 0 22 0 | x2
    Body | cylinder | second | 0 .42 -.3 | .14 1.26 .14""",
    "greathelm": """
    Head | cylinder | #D5DCE8 | 0 .48 0 | .57 .28 .56
    Head | tube 0.08 | second | 0 .61 0 | .6 .08 .59
    Head | prism -.12 .5 .12 .5 .12 .16 .5 .16 .5 -.1 .12 -.1 .12 -.5 -.12 -.5 -.12 -.1 -.5 -.1 -.5 .16 -.12 .16 | second | 0 .44 .28 | .24 .32 .05""",
    "boltwings": "Body | prism 0 0 .2 .5 .5 .42 .5 .8 .8 .74 .84 1.2 1.05 .7 .86 .5 .84 .2 .62 .16 .6 -.1 .36 -.1 .3 -.36 .12 -.2"
                 " | second | .1 .34 -.24 | .92 .86 .04 | 0 30 0 | x2",
    "neckcrest": """
    Head | prism -.5 0 -.3 .5 -.1 .16 .06 .5 .2 .1 .4 .3 .5 -.2 .3 -.5 | second | 0 .42 -.34 | .8 .62 .07 | 0 90 0
    Tail | cone | skin | 0 -.14 -.54 | .22 1.2 .22 | -104 0 0
    Tail | prism -.5 -.3 0 .5 .5 -.3 0 -.1 | second | 0 -.28 -1.12 | .4 .4 .05 | -100 0 0""",
    "icewings": """
    Body | blade | #F4FAFF | .46 1 -.3 | .3 1.3 .05 | 0 20 -26 | x2
    Body | blade | second | .64 .72 -.32 | .27 1.2 .05 | 0 20 -54 | x2
    Body | blade | #F4FAFF | .62 .36 -.34 | .22 .96 .05 | 0 20 -82 | x2""",
    "geode": """
    Arm | blade | shine | .1 .34 0 | .26 .7 .26 | 0 0 -20
    Arm | blade | second | .3 .2 0 | .2 .5 .2 | 0 0 -62""",
    "heelwings": """
    Shin | prism 0 0 .2 .5 .5 .62 .42 .3 .5 .1 .3 .06 .3 -.2 .1 -.2 | #F4F2EC | .05 -.22 -.1 | .56 .54 .04 | 0 40 0""",
    "blossom": """
    Body | prism 0 0.5 0.09 0.45 0.11 0.28 0.26 0.38 0.35 0.35 0.38 0.26 0.28 0.11 0.45 0.09 0.5 0 0.45 -0.09 0.28 -0.11 0.38 -0.26 0.35 -0.35 0.26 -0.38 0.11 -0.28 0.09 -0.45 0 -0.5 -0.09 -0.45 -0.11 -0.28 -0.26 -0.38 -0.35 -0.35 -0.38 -0.26 -0.28 -0.11 -0.45 -0.09 -0.5 -0 -0.45 0.09 -0.28 0.11 -0.38 0.26 -0.35 0.35 -0.26 0.38 -0.11 0.28 -0.09 0.45 | second | 0 .7 -.42 | 1.9 1.9 .05
    Body | star 8 | #FFFFFF | 0 .7 -.45 | 1.1 1.1 .05 | 0 0 22
    Body | sphere | shine | 0 .7 -.46 | .4 .4 .14""",
    "scrolls": """
    Body | cylinder | #F4ECD8 | .42 .74 -.34 | .2 1.1 .2 | 0 0 -28 | x2
    Body | torus 0.3 | second | .42 .74 -.34 | .26 .4 .26 | 0 0 -28 | x2
    Body | roundbox 0.2 | #7A5638 | 0 .14 -.3 | .44 .5 .24""",
    "bundle": """
    Body | sphere | #8A6A48 | .04 .6 -.56 | 1.16 1.1 .8
    Body | torus 0.07 | #E0C080 | .04 .6 -.56 | 1.2 .9 .84 | 0 0 24
    Body | roundbox 0.2 | second | -.5 1 -.56 | .34 .34 .34 | 20 30 24""",
    "letter": """
    ForeL | roundbox 0.08 | #F4ECD8 | 0 -.42 .08 | .03 .26 .36 | 40 0 0
    ForeL | sphere | #D03A3A | -.02 -.42 .08 | .03 .09 .09""",
    "bigpincer": """
    ForeL | sphere | steel | 0 -.3 0 | .36 .36 .36
    ForeL | crescent | main | 0 -.78 .2 | .5 1 .22 | 0 -90 -6
    ForeL | crescent | main | 0 -.72 -.16 | .42 .8 .2 | 0 90 -8""",
    "eyestalks": """
    Head | cylinder | skin | .14 .6 .06 | .07 .3 .07 | 0 0 -14 | x2
    Head | sphere | shine | .19 .78 .06 | .19 .19 .19 | 0 0 0 | x2""",
    # the hats of skins' looks
    "jester": """
    Head | hemisphere | main | 0 .47 -.07 | .58 .36 .56 | -26 0 0
    Head | cone | main | -.31 .62 -.02 | .34 .62 .3 | 0 0 66
    Head | cone | second | .31 .62 -.02 | .34 .62 .3 | 0 0 -66
    Head | sphere | second | -.58 .73 -.02 | .16 .16 .16
    Head | sphere | main | .58 .73 -.02 | .16 .16 .16""",
    "watchcap": """
    Head | cylinder | main | 0 .55 -.02 | .7 .18 .68 | -10 0 0
    Head | cylinder | dark | 0 .45 .2 | .5 .04 .36 | 12 0 0
    Head | crescent | #FFE08A | -.02 .57 .34 | .13 .22 .04 | -10 0 20""",
    "furhat": """
    Head | torus 0.5 | #F6F8FC | 0 .46 0 | .7 .62 .68 | -8 0 0
    Head | hemisphere | second | 0 .54 -.02 | .52 .36 .5 | -8 0 0
    Head | sphere | #F6F8FC | 0 .78 -.05 | .24 .24 .24""",
    "sundisc": """
    Head | star 12 | #FFC23A | 0 .42 -.27 | 1.2 1.2 .05
    Head | torus 0.4 | #F4ECD8 | 0 .47 0 | .62 .6 .6 | -10 0 8
    Head | sphere | second | 0 .56 -.05 | .48 .32 .46
    Head | gem | shine | 0 .5 .29 | .1 .14 .06""",
    "coral": """
    Head | cone | #FF6F7F | .2 .7 0 | .12 .56 .12 | 0 0 -20 | x2
    Head | cone | #FF6F7F | .34 .6 -.02 | .1 .38 .1 | 0 0 -62 | x2
    Head | torus 0.16 | #F4F2EC | 0 .44 0 | .6 .6 .58 | -10 0 0""",
    "laurel": """
    Head | torus 0.14 | #C89A30 | 0 .42 0 | .6 .6 .58 | -12 0 0
    Head | star 14 | #F0CC50 | 0 .46 -.01 | .78 .74 .07 | 76 0 0""",
    "mohawk": """
    Head | crescent | unlit #FF48C8 | 0 .62 -.1 | .5 .8 .15 | 0 90 90
    Head | crescent | unlit #FFC0F0 | 0 .59 -.1 | .3 .7 .18 | 0 90 90
    Head | torus 0.16 | unlit #38F8B0 | 0 .4 0 | .57 .6 .55 | -10 0 0""",
    "diadem": """
    Head | sphere | main | 0 .6 -.02 | .52 .38 .52
    Head | tube 0.1 | brass | 0 .5 0 | .58 .16 .58
    Head | star 4 | brass | 0 .86 0 | .2 .26 .07
    Head | cone | brass | .2 .65 .16 | .14 .24 .09 | 0 0 -6 | x2""",
    "strawhat": """
    Head | cone | #DDBB74 | 0 .62 0 | .94 .42 .94 | -8 0 0
    Head | torus 0.14 | second | 0 .64 -.01 | .46 .4 .46 | -8 0 0""",
    "tophat": """
    Head | cylinder | main | 0 .69 -.04 | .5 .42 .5 | -8 0 6
    Head | cylinder | main | 0 .48 0 | .82 .06 .8 | -8 0 6
    Head | torus 0.14 | second | 0 .54 -.01 | .52 .5 .52 | -8 0 6
    Head | star 9 | brass | .12 .64 .24 | .3 .3 .06 | -8 20 0""",
}

# What a skin's hat takes the place of. Horns and hair grow on.
HATS = {"helm", "comb", "crest", "crown", "icecrown", "hat", "cap", "cavalier", "turban", "hood", "band", "halo", "brokenhalo", "wreath", "greathelm",
        "goggles", "wolf", "plume"}

# In the weapon hand, along y: how it is held (it leans ahead, and a staff away from the hat beside it), where its edge
# ends (0: it leaves no trail).
WEAPONS = {
    "sword": ("78 0 0", 1.25, """
    Grip | blade | steel | 0 .68 0 | .07 1.15 .2
    Grip | blade | shine | 0 .6 0 | .085 .9 .06
    Grip | roundbox 0.3 | second | 0 .1 0 | .11 .08 .38
    Grip | cylinder | dark | 0 -.04 0 | .07 .26 .07"""),
    "halberd": ("70 0 0", 1.5, """
    Grip | cylinder | dark | 0 .35 0 | .06 1.7 .06
    Grip | blade | steel | 0 1.36 0 | .05 .5 .15
    Grip | crescent | shine | 0 1 .16 | .3 .5 .05 | 0 -90 0"""),
    "claws": ("120 0 0", .75, """
    Grip | blade | shine | 0 .38 0 | .05 .7 .1
    Grip | blade | steel | .09 .33 0 | .05 .6 .1 | 0 0 -10 | x2"""),
    "hammer": ("78 0 0", 1.2, """
    Grip | cylinder | dark | 0 .35 0 | .09 1.3 .09
    Grip | roundbox 0.18 | steel | 0 1 0 | .4 .4 .72
    Grip | cube | shine | 0 1 0 | .42 .42 .14"""),
    "axe": ("78 0 0", 1.25, """
    Grip | cylinder | dark | 0 .4 0 | .09 1.4 .09
    Grip | prism 0 -.16 1 -.5 1.15 0 1 .5 0 .16 | steel | 0 .88 0 | .42 .7 .07 | 0 -90 0
    Grip | prism 0 -.16 1 -.5 1.15 0 1 .5 0 .16 | steel | 0 .88 0 | .3 .5 .07 | 0 90 0
    Grip | gem | shine | 0 .88 0 | .18 .22 .18"""),
    "club": ("78 0 0", 1.25, """
    Grip | taper 1.6 | #7A5638 | 0 .3 0 | .1 1 .1
    Grip | rock | second | 0 .98 0 | .56 .66 .56
    Grip | blade | shine | 0 1 0 | .14 .95 .14 | 90 0 0"""),
    "bow": ("45 0 0", 0, """
    Grip | crescent | second | 0 0 -.06 | .34 1.35 .07 | 0 -90 0
    Grip | cylinder | shine | 0 0 -.22 | .025 1.3 .025"""),
    "gun": ("45 0 0", 0, """
    Grip | roundbox 0.25 | #566074 | 0 .1 .2 | .17 .22 .62
    Grip | tube 0.2 | second | 0 .11 .6 | .17 .3 .17 | 90 0 0
    Grip | capsule 2 | shine | 0 .22 .18 | .1 .17 .1 | 90 0 0"""),
    "staff": ("60 0 -12", 0, """
    Grip | cylinder | #7A5638 | 0 .12 0 | .06 1.6 .06
    Grip | crescent | second | 0 .98 0 | .24 .38 .07 | 0 0 -90
    Grip | gem | shine | 0 1.14 0 | .22 .34 .22"""),
    "sceptre": ("60 0 -12", 0, """
    Grip | cylinder | brass | 0 .14 0 | .055 1.4 .055
    Grip | torus 0.12 | brass | 0 1.02 0 | .42 .42 .42 | 90 0 0
    Grip | sphere | shine | 0 1.02 0 | .2 .2 .2"""),
}
