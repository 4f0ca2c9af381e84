"""How each hero and skin looks and in which style it fights: figures ("M" + model) and portraits."""
import collections
import functools
import math

from .bodies import BODIES, plain
from .common import content_file
from .markup import el, xyz
from .pieces import EMBLEMS, FACES, GEAR, HANGING, HATS, WEAPONS
from .roster import HERO_IDS, HEROES, LOOK_NAMES, SKINS, for_each_hero, model, skins_of

# The colour of a theme's effects, eyes and gems.
SHINE = {
    "light": "FFD040", "storm": "5AA0FF", "steel": "B4D2F5", "wind": "45E896", "flame": "FF6A24", "frost": "4ADCFA",
    "star": "F57CFF", "void": "A064FF", "earth": "F0A238"}
WEAPON_STYLES = {
    "sword": "sword", "halberd": "sword", "claws": "sword", "hammer": "hammer", "axe": "hammer", "club": "hammer",
    "bow": "bow", "gun": "gun", "staff": "mage", "sceptre": "priest"}
BUILDS = {"slim": 0.9, "fit": 1.05, "broad": 1.3, "huge": 1.6}

# In the order of the roster: weapon, build (how broad it counts), body, face, colours (main, second, skin, hair), gear.
_HEROES = for_each_hero([line.split() for line in """
sword   fit   champion human   D8402F F2C94C F2C9A4 6B3A1E helm crest cape beacon
staff   fit   dancer   human   2F5FC8 E8ECF5 F2C9A4 F5E27A swept band streamers
hammer  broad round    visor   66748C C8452F F2C9A4 5A3A28 comb shield
bow     slim  dancer   human   2F9160 E8D59A F0C49A D8933A hair cap quiver
gun     fit   plain    human   C8502A 3A3440 DDA678 E23C22 spiky scarf
sword   broad plain    human   F0ECE0 D9A520 EBBF98 E8E4DC hair beard crown cape ermine
sceptre slim  plain    human   5FB4DC F0F6FA F7DCC8 BFE8F8 long halo robe scrolls
sword   fit   noble    visor   2A56B8 E2443A F2C9A4 5A3A28 crest planet
staff   fit   plain    human   54409C F2C94C C98F66 D8DCE8 hair hat beard robe splinter
axe     broad round    human   962A24 F0A040 E0A880 C8481E helm bull beard buckler
staff   slim  floater  alien   452F80 B9A0F0 9C8AD0 2A2040 antennae bundle
claws   fit   round    bug     7C8898 D8583A C8604A 3A3040 eyestalks shell bigpincer
gun     fit   round    cyclops 8A2F22 F2B040 D9743C 3A2020 flame pack
halberd broad wraith   shade   302848 A82A48 3A3450 14121E hood brokenhalo reaper
sword   slim  dancer   alien   2F86B8 D8F4FF A8DDF0 E8F8FF crystals shards
staff   slim  dancer   human   D9482F FFD27A F5CDB0 FF8A2E long flame robe hoop
club    huge  hoofed   snout   7A6238 E8D8A8 6F9A4A 3A3020 spikes tail frill
staff   broad djinn    snout   2A3878 F2D24A 4A62B0 1C2448 horns bolts
claws   huge  beast    snout   3A2A58 D8403C 54427C 1C1428 horns portal tail studs
hammer  huge  giant    bug     6A4A28 D9A040 54402C 2A2018 stag wingcases
axe     huge  hoofed   snout   8A4A2A E8C88A 9A6440 3A2418 bull studs
claws   broad beast    snout   2F6A90 E8F0F4 6C9CB8 203040 dorsal
club    broad octopus  squid   3C2A68 58C8A8 9A62B8 201838 cape
axe     huge  beast    snout   9A2A1E F2B23C C8482C 301410 horns batwings tail
sword   fit   vessel   human   E8E4F5 B858D8 F5D2B8 A8E0FF spiky six
staff   huge  beast    snout   24483C A070E8 3C7A64 14241E horns fins hydra spikes tail
claws   slim  dancer   mask    38305C 9A3CB8 9C8AD0 14121E hood streamers letter
sceptre fit   plain    alien   2C4A86 F5D878 C4C8F0 1C2848 crown cape ruff
staff   slim  plain    alien   E4F2FA 3C8CD8 8CC8E8 FFFFFF long icecrown robe icefan
gun     slim  dancer   mask    582C70 E8B838 9C8AD0 24182E horns cape
hammer  huge  giant    skull   2C2838 8A4FE0 585068 14121E ram skulls
sceptre broad serpent  snout   1E7888 9CECDC 48B0B0 103840 fins crest
staff   broad beast    beak    C03820 FFC040 E8642C 501810 flame twin wings tail
club    huge  giant    stone   6C6458 D9A520 948A78 38322A crown peaks
sceptre slim  floater  alien   2878C0 8CF0E8 78CCE0 2858A8 long fins waves
halberd fit   monument visor   F2EEF8 E8B838 F2C9A4 FFFFFF highwings
sword   slim  dancer   alien   24448C F5DC48 8CA8E0 182448 cavalier scarf
axe     huge  bones    skull   4A4458 B8AE98 D8D0BC 201C28 bull
bow     fit   beast    beak    3C8858 F0E0A0 E8E4D4 284830 plume wings
sword   broad chimera  human   E4E8F2 48A8F0 F2C9A4 D8DCE8 spiky goggles tank
claws   huge  beast    snout   707C90 E8642C 98A4B8 282C38 helm horn chimneys tail steelarm
axe     huge  giant    skull   481C40 E8B838 584060 14121E crown bull cape
sceptre slim  dancer   human   58B888 F8F4E0 F0C8A8 F0E0A0 ponytail wings satchel
halberd broad plain    cyclops 586478 C8A040 8C9AA8 282C38 helm shield
staff   slim  plain    human   3868B0 C8F0FF 9A6848 E8F4FF ponytail comet robe
club    broad giant    stone   4C7838 A8C858 8A6A44 2C3818 antlers canopy
bow     slim  dancer   beak    283848 58C8A0 3C4860 182028 hood feathers
sceptre slim  plain    human   C860B8 FFF0C8 F7DCC8 8848C0 long turban robe orb
hammer  huge  giant    stone   48302C FF7830 585050 201818 flame volcano
claws   fit   plain    human   688858 D8D8C8 E8BC94 A8ACB4 spiky wolf
staff   fit   floater  shade   602888 F0A030 3A3450 14121E hood tome
sceptre slim  floater  bug     40244C E04868 584068 201428 horns spiderlegs
sword   broad bastion  visor   B8C0D0 3060C0 F2C9A4 5A3A28 greathelm door cape
gun     fit   beast    beak    384C98 F0D040 6880C8 202850 neckcrest boltwings
gun     slim  dancer   alien   483868 C868D8 C8B8E0 382858 ears batwings
bow     slim  dancer   human   8850C8 FFE080 D8A078 F8B0E8 ponytail band quiver heelwings
sceptre broad beast    snout   88B8D8 FFFFFF DCECF8 486888 antlers icewings tail
club    huge  giant    stone   785838 D890F0 A88860 382818 crystals geode
hammer  broad round    human   485468 C88838 E8B490 D8A040 hair beard anvil
sceptre slim  plain    human   F8F0DC F0A8B8 F5D0B0 F0C050 long wreath robe blossom
""".strip().split("\n")], "_HEROES of looks.py")

# What a skin's look changes: main and second colour, the hat, what the back gets if nothing is there, and the hair.
_SKIN_LOOKS = {
    "Festival": "E02848 FFD848 jester scarf -", "Night Watch": "1C2850 B8C8E8 watchcap cape -", "Snowfield": "F0F6FC 68B8E8 furhat scarf -",
    "Desert Sun": "E0B868 C85820 sundisc scarf -", "Deep Sea": "0F6878 68F0D0 coral fins -", "Old Hero": "787068 B07838 laurel cape D4D4CC",
    "Neon": "1C1C28 38F8B0 mohawk pack 38F8B0", "Royal": "6828A8 FFD040 diadem cape -", "Wanderer": "687040 C8A878 strawhat scarf -",
    "Clockwork": "A87030 584838 tophat cog -"}
_OWN_LOOKS = {
    5120: "20264C 68E0FF icecrown shards -",
    5132: "F8F4E4 FFC830 halo wings -", 5133: "301848 F868E0 crystals shards -", 5134: "78D0F0 FFFFFF crystals icewings FFFFFF",
    5135: "E8ECF8 3878F0 hood boltwings -", 5136: "B02830 F0C848 bull spikes 3A2020",
    5137: "186858 C8F8E0 fins waves 88F0C8", 5138: "F0E8D0 E8A820 halo highwings FFFFFF"}
# Forms with a body of their own: weapon, theme, body and look.
SHAPESHIFTER = 5025
_SHAPES = {
    5127: ("sceptre", "light", "floater", "F8ECC0 E8A020 halo six -"), 5128: ("hammer", "flame", "giant", "C83820 FFB848 horns six FF8A3C"),
    5129: ("bow", "wind", "dancer", "30A070 F0F8D8 cap six A8F0B0"), 5130: ("gun", "storm", "round", "2848A8 F8E048 goggles six F8E048"),
    5131: ("staff", "earth", "hoofed", "785028 F0C070 antlers six 8A5A34"),
    5136: ("sword", "storm", "hoofed", _OWN_LOOKS[5136]), 5137: ("sword", "storm", "serpent", _OWN_LOOKS[5137]),
    5138: ("sword", "storm", "djinn", _OWN_LOOKS[5138])}

Look = collections.namedtuple("Look", "weapon style theme build body face colours gear")
FORMS = [*HERO_IDS, *SKINS]


def _mixed(a, b, part):
    """The colour that has `part` of b in it."""
    return "".join("%02X" % round(int(a[i:i + 2], 16) * (1 - part) + int(b[i:i + 2], 16) * part) for i in (0, 2, 4))


def form_model(form):
    """Hero's column RoleModel."""
    return model(SKINS[form]) + "_%d" % form if form in SKINS else model(form)


def portrait(form):
    """Hero's column RoleIcon. The picture also goes by this name without its "_1"."""
    return "head_%s_1" % form_model(form)


@functools.cache
def look(form):
    hero = SKINS.get(form, form)
    weapon, build, body, face, main, second, skin, hair, *gear = _HEROES[hero - 5001]
    theme = HEROES[hero - 5001][4]
    if form != hero:
        change = _OWN_LOOKS.get(form, _SKIN_LOOKS[LOOK_NAMES[form % len(LOOK_NAMES)]])
        if form in _SHAPES:
            weapon, theme, body, change = _SHAPES[form]
        main, second, hat, worn, dyed = change.split()
        if dyed != "-":
            hair = dyed
        gear = [piece for piece in gear if piece not in HATS]
        if face == "human" and not {"hair", "spiky", "long", "ponytail", "swept"} & set(gear):
            gear.append("hair")
        if form in _OWN_LOOKS:
            gear = [piece for piece in gear if not _is_on_back(piece)]
        gear.append(hat)
        if not any(map(_is_on_back, gear)):
            gear.append(worn)
        if face != "human" or body in ("hoofed", "serpent"):
            skin = _mixed(skin, main, .6)
    colours = dict(main="#" + main, second="#" + second, skin="#" + skin, hair="#" + hair, dark="#" + _mixed(main, "2B2E3E", .72),
                   shine="unlit #" + SHINE[theme])
    return Look(weapon, WEAPON_STYLES[weapon], theme, build, body, face, colours, gear)


def _is_on_back(piece):
    return any(joint in ("Cape", "Scarf") or joint == "Body" and place[2] < -.2 for joint, _, _, place, *_ in _parts(GEAR.get(piece, "")))


# What covers the back, so that neither straps nor an emblem are seen there.
_COVERS = {"shell", "pack", "buckler", "wingcases", "anvil", "chimneys", "tome", "volcano", "tank", "dorsal", "blossom", "bundle", "feathers",
           "scrolls"}


def _back(own, deep):
    """The camera mostly shows backs: straps, and the theme's emblem, which a cape wears in their place."""
    if _COVERS & set(own.gear):
        return ""
    if "cape" in own.gear:
        return "Cape | cylinder | dark | 0 -.24 -.075 | .44 .05 .44 | 101 0 0\nCape | %s | shine | 0 -.24 -.105 | .3 .3 .04 | 11 0 0" % EMBLEMS[own.theme]
    if any(map(_is_on_back, own.gear)) or own.body in ("giant", "beast", "hoofed", "bones", "djinn", "round"):  # on the bare back
        return "Body | cylinder | second | %s | .36 .05 .36 | 86 0 0\nBody | %s | shine | %s | .24 .24 .05 | -4 0 0" % (
            xyz(0, .3, -deep - .02), EMBLEMS[own.theme], xyz(0, .3, -deep - .05))
    return "\n".join([
        "Body | roundbox 0.3 | dark | %s | .08 .6 .05 | -4 0 32" % xyz(0, .27, -deep), "Body | roundbox 0.3 | dark | %s | .08 .6 .05 | -4 0 -32" % xyz(0, .27, -deep),
        "Body | cylinder | second | %s | .3 .05 .3 | 86 0 0" % xyz(0, .3, -deep - .025),
        "Body | %s | shine | %s | .2 .2 .05 | -4 0 0" % (EMBLEMS[own.theme], xyz(0, .3, -deep - .055))])


# What these lines say of a right limb goes for the left one, too.
_LIMBS = ("Arm", "Fore", "Leg", "Shin")


def _parts(piece):
    """Of each line the joint, shape, colour, place, size, angles and whether it has a twin."""
    for line in filter(str.strip, piece.split("\n")):
        joint, shape, colour, at, size, turn, twin = ([part.strip() for part in line.split("|")] + ["0 0 0", ""])[:7]
        yield joint, shape, colour, [float(n) for n in at.split()], size, [float(n) for n in (turn or "0 0 0").split()], twin == "x2"


def _shapes(pieces, colours, behind=0):
    """The elements of the pieces' shapes, by joint. What is worn on the back goes `behind` further out."""
    joints = collections.defaultdict(list)
    for joint, shape, colour, (x, y, z), size, (pitch, yaw, roll), twin in _parts("\n".join(pieces)):
        if joint == "Body" and z < -.2:
            z -= behind
        places = [((x, y, z), (pitch, yaw, roll)), ((-x, y, z), (-pitch, 180 - yaw, roll) if twin or pitch or yaw or roll else (0, 0, 0))]
        names = [joint + "R", joint + "L"] if joint in _LIMBS else [joint] * (1 + twin)
        small = max(map(float, size.split())) < .25
        for name, (place, angles) in zip(names, places):
            joints[name].append(el("shape", of=shape, color=colours.get(colour, colour), at=xyz(*place), scale=size,
                                   turn=xyz(*angles) if any(angles) else None, shadow=False if small else None))
    return joints


def body(form):
    own = look(form)
    return BODIES[own.body] if own.body in BODIES else plain(BUILDS[own.build])


# Heroes who stand like nobody else.
_OWN_STANCES = {
    5002: "runner", 5004: "archer", 5005: "eager", 5006: "regal", 5012: "crab", 5020: "mountain", 5026: "hydra", 5027: "lurker", 5028: "mage",
    5031: "brute", 5033: "twin", 5034: "regal", 5037: "fencer", 5039: "beast", 5043: "courier", 5044: "sentry", 5046: "mountain", 5047: "archer",
    5050: "beast", 5056: "archer", 5058: "mountain"}


def stance(form):
    """The set of states that has the form's pose, steps and joy. The moves of its kit are added to it."""
    own = _OWN_STANCES.get(SKINS.get(form, form)) or body(form).stance or "robe" in look(form).gear and "mage"
    return "stances/" + own if own else "fighter"


# The joints of a head's faces, and how large they are while it is calm.
_MOODS = [("Face", None), ("FaceHurt", .001), ("FaceWin", .001)]
# Gear, too: several heads. How far each is to the side, how large, and its tilt.
_HEADS = {"twin": [(.27, 1, -9), (-.27, 1, 9)], "hydra": [(0, 1, 0), (.38, .66, -26), (-.38, .66, 26)]}


def figure(form):
    own, bones = look(form), body(form)
    lean, edge, weapon = WEAPONS[own.weapon]
    covered = own.face in ("visor", "mask", "shade")
    colours = own.colours | dict(
        sleeve=own.colours["main" if covered else "skin"], glove=own.colours["dark" if covered else "skin"],
        trousers=own.colours["main" if "robe" in own.gear else "dark"])  # a stride shows them through a robe
    behind = max(0, bones.back - .2)
    shapes = _shapes([bones.lines, _back(own, bones.back), FACES[own.face], weapon], colours)
    for name, worn in _shapes([GEAR[name] for name in own.gear if name not in _HEADS], colours, behind).items():
        shapes[name] += worn

    def joint(name, at, *below, **values):
        hanging = [joint(other, xyz(x, y, z - behind * (name == "Body")), el("Sway", tip=tip, pull=pull),
                         turn=xyz(-bones.lean, 0, 0) if bones.lean and other == "Hem" else None)
                   for other, (holder, (x, y, z), tip, pull) in HANGING.items() if holder == name and shapes[other]]
        if name == "Head" and shapes["Face"]:
            hanging += [joint(face, None, scale=scale) for face, scale in _MOODS]
        return el("object", *shapes[name], *hanging, *below, name=name, at=at, **values)

    # A stooping trunk carries arms and heads that stay upright, so that moves go where they should.
    def limbs(upper, lower, x, y, length, held="", upright=None):
        return [joint(upper + side, xyz(sign * x, y, 0), joint(lower + side, xyz(0, -length, 0), held * (side == "R")), turn=upright)
                for side, sign in (("L", -1), ("R", 1))]

    def head(number, aside, size, tilt):
        x, y, z = bones.neck
        values = dict(at=xyz(x + aside, y - abs(aside) * .2, z), scale=round(size * bones.head / bones.trunk, 3),
                      turn=xyz(-bones.lean, 0, tilt) if bones.lean or tilt else None)
        if number == 0:
            return joint("Head", values.pop("at"), el("object", name="head", at="0 .75 0", scale=round(1 / bones.head, 3)), **values)
        large = [shape for shape in shapes["Head"] if 'shadow="false"' not in shape]
        faces = [el("object", *shapes[face], name="%s%d" % (face, number + 1), scale=scale) for face, scale in _MOODS]
        return el("object", *large, *faces, name="Head%d" % (number + 1), **values)

    trail = el("blade-trail", name="Trail", c=SHINE[own.theme], length=edge * .7, at=xyz(0, edge * .3, 0)) if edge else ""
    upper, fore = bones.arm
    # Weapons hardly grow with their bearers: the moves' reach is the same.
    grip = joint("Grip", None, trail, turn=lean, scale=round(1.1 / bones.trunk, 3) if bones.trunk > 1.1 else None)
    heads = next((_HEADS[name] for name in own.gear if name in _HEADS), [(0, 1, 0)])
    trunk = joint("Body", "0 .06 0", *[head(i, *one) for i, one in enumerate(heads)],
                  *limbs("Arm", "Fore", *bones.shoulder, upper, joint("Weapon", xyz(0, -fore, .02), grip), xyz(-bones.lean, 0, 0) if bones.lean else None),
                  scale=round(bones.trunk / bones.legs, 3), turn=xyz(bones.lean, 0, 0) if bones.lean else None)
    skirt = [joint("Skirt", "0 .04 0", el("Skirt", knees=["ShinL", "ShinR"]))] if shapes["Skirt"] else []
    hips = joint("Hips", xyz(0, .74 + bones.hover, 0), trunk, *limbs("Leg", "Shin", bones.hip, -.04, .32), *skirt)
    # Steps and leaps are as long as the legs.
    sized = el("object", hips, name="Size", scale=bones.legs if bones.legs != 1 else None)
    return el("template", el("Animator", states=stance(form)), el("Figure"), sized, name="M" + form_model(form))


def _extent(piece):
    """How far a piece of the head reaches to the side, and above the neck."""
    sides, tops = [0], [0]
    for joint, shape, _, (x, y, _), size, (pitch, _, roll), _ in _parts(piece):
        wide, high, deep = map(float, size.split())
        if shape.startswith("torus"):
            high *= float(shape.split()[1])
        pitch, roll = math.radians(pitch), math.radians(roll)
        if joint in ("Head", "Plume"):
            sides.append(abs(x) + (abs(wide * math.cos(roll)) + abs(high * math.sin(roll))) / 2)
            half = (abs(high * math.cos(pitch) * math.cos(roll)) + abs(wide * math.sin(roll)) + abs(deep * math.sin(pitch))) / 2
            tops.append(y + half + (HANGING["Plume"][1][1] if joint == "Plume" else 0))
    return max(sides), max(tops)


def _frame(form):
    """What a portrait shows: the height and the depth of its middle, and its side. It goes from the chest to the tip of the hat."""
    bones = body(form)
    _, y, z = bones.neck
    lean = math.radians(bones.lean)
    neck = (.8 + bones.hover) * bones.legs + bones.trunk * (y * math.cos(lean) - z * math.sin(lean))
    aside, top = map(max, zip((.4, .72), *[_extent(GEAR[name]) for name in look(form).gear if name in GEAR]))
    aside, top = min(aside, .56), min(top, 1)  # the face matters more than the end of a horn
    low, high = neck + (.4 * (top - .72) - .2) * bones.head, neck + (top + .07) * bones.head
    return (low + high) / 2, bones.trunk * (y * math.sin(lean) + z * math.cos(lean)), max(high - low, (2 * aside + .04) * bones.head)


def _backdrop(form):
    """A hero stands before the theme's colour; a skin before the livelier of its own two, with some of the theme's."""
    own = look(form)
    if form not in SKINS or SKINS[form] == SHAPESHIFTER:
        return "#" + SHINE[own.theme]

    def channels(colour):
        return [int(colour[i:i + 2], 16) for i in (1, 3, 5)]

    lively = channels(max(own.colours["main"], own.colours["second"], key=lambda c: max(channels(c)) - min(channels(c))))
    lit = "".join("%02X" % round(c * max(1, 160 / max(lively))) for c in lively)  # a dark one is lit up
    return "#" + _mixed(lit, SHINE[own.theme], .35)


# Those who pose on the fusion screen without being heroes of the roster, and whose figure they borrow.
_GUESTS = {"ostrevan": 5048, "tamsel": 5056, "valtrix": 5054}


def make():
    names, pictures = [], []
    for form in FORMS:
        name = form_model(form)
        content_file("templates/heroes/figures/M%s.xml" % name, figure(form))
        names.append(el("names", template="M" + name, also=["D" + name, "Mk" + name, "MK" + name, "M%s_pose" % name]))
        middle, ahead, span = _frame(form)
        pictures.append(el("portrait", name=portrait(form)[:-2], of="M" + name, at=xyz(0, middle, ahead), span=span, back=_backdrop(form)))
        pictures.append(el("name", **{"of": portrait(form), "is": portrait(form)[:-2]}))
    names += [el("names", template="M" + form_model(form), also="M%s_pose" % guest) for guest, form in _GUESTS.items()]
    content_file("sets/heroes/figure-names.xml", el("templates", *names))
    content_file("sprites/heroes/portraits.xml", el("sprites", *pictures))
