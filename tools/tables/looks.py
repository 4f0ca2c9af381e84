"""How each hero and skin looks and in which style it fights: figures ("M" + model) and portraits."""
import collections
import functools

from .common import content_file
from .markup import el, xyz
from .pieces import EMBLEMS, FACES, GEAR, HANGING, WEAPONS
from .roster import HERO_IDS, HEROES, LOOK_NAMES, SKINS, for_each_hero, model, skins_of

# The colour of a theme's effects, eyes and gems.
SHINE = {
    "light": "FFD040", "storm": "5AA0FF", "steel": "B4D2F5", "wind": "45E896", "flame": "FF6A24", "frost": "4ADCFA",
    "star": "F57CFF", "void": "A064FF", "earth": "F0A238"}
WEAPON_STYLES = {
    "sword": "sword", "halberd": "sword", "claws": "sword", "hammer": "hammer", "axe": "hammer", "club": "hammer",
    "bow": "bow", "gun": "gun", "staff": "mage", "sceptre": "priest"}
BUILDS = {"slim": 0.9, "fit": 1.05, "broad": 1.3, "huge": 1.6}

# In the order of the roster: weapon, build, face, colours (main, second, skin, hair), gear.
_HEROES = for_each_hero([line.split() for line in """
sword   fit   human   D8402F F2C94C F2C9A4 6B3A1E helm crest cape
staff   fit   human   2F5FC8 E8ECF5 F2C9A4 F5E27A spiky band scarf
hammer  broad visor   66748C C8452F F2C9A4 5A3A28 plume shield
bow     slim  human   2F9160 E8D59A F0C49A D8933A hair band quiver
gun     fit   human   C8502A 3A3440 DDA678 E23C22 spiky scarf
sword   broad human   F0ECE0 D9A520 EBBF98 E8E4DC hair beard crown cape
sceptre slim  human   5FB4DC F0F6FA F7DCC8 BFE8F8 long halo robe
sword   fit   visor   2A56B8 E2443A F2C9A4 5A3A28 crest fins
staff   fit   human   54409C F2C94C C98F66 2A2440 hair hat robe
axe     broad human   962A24 F0A040 E0A880 C8481E helm bull beard
staff   slim  alien   452F80 B9A0F0 9C8AD0 2A2040 antennae robe
claws   fit   bug     7C8898 D8583A C8604A 3A3040 fins shell
gun     fit   cyclops 8A2F22 F2B040 D9743C 3A2020 flame pack
halberd broad shade   302848 A82A48 3A3450 14121E hood cape studs
sword   slim  alien   2F86B8 D8F4FF A8DDF0 E8F8FF crystals shards
staff   slim  human   D9482F FFD27A F5CDB0 FF8A2E long flame robe
club    huge  snout   7A6238 E8D8A8 6F9A4A 3A3020 spikes tail horn
staff   broad snout   2A3878 F2D24A 4A62B0 1C2448 horns batwings tail
claws   huge  snout   3A2A58 D8403C 54427C 1C1428 horns spikes tail studs
hammer  huge  bug     6A4A28 D9A040 54402C 2A2018 horn shell
axe     huge  snout   8A4A2A E8C88A 9A6440 3A2418 bull studs
claws   broad snout   2F6A90 E8F0F4 6C9CB8 203040 crest tail
club    broad squid   3C2A68 58C8A8 9A62B8 201838 cape
axe     huge  snout   9A2A1E F2B23C C8482C 301410 horns batwings tail
sword   fit   human   E8E4F5 B858D8 F5D2B8 A8E0FF spiky fins ring
staff   huge  snout   24483C A070E8 3C7A64 14241E horns fins spikes tail
claws   slim  mask    38305C 9A3CB8 9C8AD0 14121E hood scarf
sceptre fit   alien   A83C98 F5D878 E8C0E0 402848 crown cape robe
staff   slim  alien   E4F2FA 3C8CD8 8CC8E8 FFFFFF long crown robe
gun     slim  mask    582C70 E8B838 9C8AD0 24182E horns cape
hammer  huge  skull   2C2838 8A4FE0 585068 14121E ram studs
sceptre broad snout   1E7888 9CECDC 48B0B0 103840 fins crest tail
staff   broad beak    C03820 FFC040 E8642C 501810 flame wings tail
club    huge  stone   6C6458 D9A520 948A78 38322A crown spikes
sceptre slim  alien   2878C0 8CF0E8 78CCE0 2858A8 long fins robe
halberd fit   visor   F2EEF8 E8B838 F2C9A4 FFFFFF halo wings
sword   slim  alien   24448C F5DC48 8CA8E0 182448 crest scarf
axe     huge  skull   4A4458 B8AE98 D8D0BC 201C28 bull spikes
bow     fit   beak    3C8858 F0E0A0 E8E4D4 284830 plume wings
sword   broad visor   283050 48A8F0 F2C9A4 14121E horns pack
claws   huge  snout   707C90 E8642C 98A4B8 282C38 helm horn pack tail
axe     huge  skull   481C40 E8B838 584060 14121E crown bull cape
sceptre slim  human   58B888 F8F4E0 F0C8A8 F0E0A0 ponytail wings robe
halberd broad cyclops 586478 C8A040 8C9AA8 282C38 helm shield
staff   slim  human   3868B0 C8F0FF 9A6848 E8F4FF ponytail crystals robe
club    broad stone   4C7838 A8C858 8A6A44 2C3818 antlers
bow     slim  beak    283848 58C8A0 3C4860 182028 hood quiver
sceptre slim  human   C860B8 FFF0C8 F7DCC8 8848C0 long hat robe
hammer  huge  stone   48302C FF7830 585050 201818 flame studs
claws   fit   human   688858 D8D8C8 E8BC94 A8ACB4 spiky ears scarf
staff   fit   shade   602888 F0A030 3A3450 14121E hat cape robe
sceptre slim  bug     40244C E04868 584068 201428 horns shards robe
sword   broad visor   B8C0D0 3060C0 F2C9A4 5A3A28 fins shield cape
gun     fit   beak    384C98 F0D040 6880C8 202850 horns batwings tail
gun     slim  alien   483868 C868D8 C8B8E0 382858 ears batwings
bow     slim  human   8850C8 FFE080 D8A078 F8B0E8 ponytail band quiver
sceptre broad snout   88B8D8 FFFFFF DCECF8 486888 antlers shards tail
club    huge  stone   785838 D890F0 A88860 382818 crystals shards
hammer  broad human   485468 C88838 E8B490 D8A040 helm beard
sceptre slim  human   F8F0DC F0A8B8 F5D0B0 F0C050 long wreath wings robe
""".strip().split("\n")], "_HEROES of looks.py")

# What a skin's look changes: main and second colour, more gear.
_SKIN_LOOKS = {
    "Festival": "E02848 FFD848 scarf", "Night Watch": "1C2850 B8C8E8 cape", "Snowfield": "F0F6FC 68B8E8 scarf",
    "Desert Sun": "E0B868 C85820 ring", "Deep Sea": "0F6878 68F0D0 fins", "Old Hero": "787068 B07838 cape",
    "Neon": "1C1C28 38F8B0 pack", "Royal": "6828A8 FFD040 cape", "Wanderer": "687040 C8A878 scarf",
    "Clockwork": "A87030 584838 cog"}
_OWN_LOOKS = {
    5120: "20264C 68E0FF shards",
    5132: "F8F4E4 FFC830 wings halo", 5133: "301848 F868E0 shards", 5134: "78D0F0 FFFFFF shards ring",
    5135: "E8ECF8 3878F0 wings", 5136: "B02830 F0C848 ring", 5137: "186858 C8F8E0 shards studs",
    5138: "F0E8D0 E8A820 wings halo studs"}
# The hero who has a form for each style: the weapon, theme and look of each of its skins.
SHAPESHIFTER = 5025
_SHAPES = [
    ("sceptre", "light", "F8ECC0 E8A020 halo robe"), ("hammer", "flame", "C83820 FFB848 horns studs"),
    ("bow", "wind", "30A070 F0F8D8 wings"), ("gun", "storm", "2848A8 F8E048 pack"),
    ("staff", "earth", "785028 F0C070 antlers robe")]

Look = collections.namedtuple("Look", "weapon style theme build face colours gear")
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
    weapon, build, face, main, second, skin, hair, *gear = _HEROES[hero - 5001]
    theme = HEROES[hero - 5001][4]
    if form != hero:
        change = _OWN_LOOKS.get(form, _SKIN_LOOKS[LOOK_NAMES[form % len(LOOK_NAMES)]])
        if hero == SHAPESHIFTER:
            weapon, theme, change = _SHAPES[skins_of(hero).index(form)]
        main, second, *more = change.split()
        gear = gear + [piece for piece in more if piece not in gear]
    colours = dict(main="#" + main, second="#" + second, skin="#" + skin, hair="#" + hair, dark="#" + _mixed(main, "2B2E3E", .72),
                   shine="unlit #" + SHINE[theme])
    return Look(weapon, WEAPON_STYLES[weapon], theme, build, face, colours, gear)


def _body(bulk, bare_arms, trousers):
    """Trunk and limbs, as a piece."""
    limb = 0.55 + 0.45 * bulk
    lines = [
        "Hips | roundbox 0.3 | %s | 0 0 0 | %s" % (trousers, xyz(.42 * limb, .24, .33 * limb)),
        "Body | lathe 0 -.5 .33 -.5 .38 -.2 .5 .3 .4 .5 0 .5 | main | 0 .25 0 | %s" % xyz(.58 * bulk, .56, .38 * limb),
        "Body | torus 0.16 | second | 0 .02 0 | %s" % xyz(.45 * bulk, .5, .34 * limb),
        "Body | prism -.5 .5 0 .25 .5 .5 .3 -.1 0 -.5 -.3 -.1 | second | %s | %s | 6 0 0"
        % (xyz(0, .33, .165 * limb), xyz(.36 * bulk, .3, .06)),
        "Body | gem | shine | %s | .11 .13 .06" % xyz(0, .32, .165 * limb + .03)]
    for side in "LR":
        lines += [
            "Arm%s | sphere | second | 0 .01 0 | %s" % (side, xyz(.28 * limb, .24 * limb, .29 * limb)),
            "Arm%s | capsule 2 | main | 0 -.15 0 | %s" % (side, xyz(.16 * limb, .17, .16 * limb)),
            "Fore%s | capsule 2 | %s | 0 -.12 0 | %s" % (side, bare_arms, xyz(.16 * limb, .15, .16 * limb)),
            "Fore%s | taper 1.25 | second | 0 -.17 0 | %s" % (side, xyz(.17 * limb, .13, .17 * limb)),
            "Fore%s | sphere | %s | 0 -.28 .01 | %s" % (side, "skin" if bare_arms == "skin" else "dark", xyz(.22 * limb, .23 * limb, .23 * limb)),
            "Leg%s | capsule 2 | %s | 0 -.15 0 | %s" % (side, trousers, xyz(.25 * limb, .19, .25 * limb)),
            "Shin%s | taper 1.25 | main | 0 -.13 0 | %s" % (side, xyz(.25 * limb, .27, .25 * limb)),
            "Shin%s | roundbox 0.4 | second | 0 -.29 .05 | %s" % (side, xyz(.27 * limb, .17, .4))]
    return "\n".join(lines)


_TALL = {"hat", "halo", "antennae", "flame", "horns", "horn", "plume", "crest", "crystals", "bull"}
# What covers the back, so that neither straps nor an emblem are seen there.
_COVERS = {"shell", "pack"}


def _back(own, limb):
    """The camera mostly shows backs: straps, and the theme's emblem, which a cape wears in their place."""
    if _COVERS & set(own.gear):
        return ""
    if "cape" in own.gear:
        return "Cape | cylinder | dark | 0 -.24 -.075 | .44 .05 .44 | 101 0 0\nCape | %s | shine | 0 -.24 -.105 | .3 .3 .04 | 11 0 0" % EMBLEMS[own.theme]
    deep = -.175 * limb
    return "\n".join([
        "Body | roundbox 0.3 | dark | %s | .08 .6 .05 | -4 0 32" % xyz(0, .27, deep), "Body | roundbox 0.3 | dark | %s | .08 .6 .05 | -4 0 -32" % xyz(0, .27, deep),
        "Body | cylinder | second | %s | .3 .05 .3 | 86 0 0" % xyz(0, .3, deep - .025),
        "Body | %s | shine | %s | .2 .2 .05 | -4 0 0" % (EMBLEMS[own.theme], xyz(0, .3, deep - .055))])


def _shapes(pieces, colours):
    """The elements of the pieces' shapes, by joint."""
    joints = collections.defaultdict(list)
    for line in "\n".join(pieces).split("\n"):
        if not line.strip():
            continue
        joint, shape, colour, at, size, turn, twin = ([part.strip() for part in line.split("|")] + ["0 0 0", ""])[:7]
        (x, y, z), (pitch, yaw, roll) = map(float, at.split()), map(float, turn.split() or [0, 0, 0])
        places = [((x, y, z), (pitch, yaw, roll))] + [((-x, y, z), (-pitch, 180 - yaw, roll))] * (twin == "x2")
        for place, angles in places:
            small = max(map(float, size.split())) < .25
            joints[joint].append(el("shape", of=shape, color=colours.get(colour, colour), at=xyz(*place), scale=size,
                                    turn=xyz(*angles) if any(angles) else None, shadow=False if small else None))
    return joints


def figure(form):
    own = look(form)
    bulk = BUILDS[own.build]
    lean, edge, weapon = WEAPONS[own.weapon]
    arms = "main" if own.face in ("visor", "mask", "shade") else "skin"
    trousers = "main" if "robe" in own.gear else "dark"  # a stride shows them through a robe
    shapes = _shapes([_body(bulk, arms, trousers), _back(own, .55 + .45 * bulk), FACES[own.face], weapon] + [GEAR[name] for name in own.gear], own.colours)

    def joint(name, at, *below, **values):
        hanging = [joint(other, place, el("Sway", tip=tip, pull=pull))
                   for other, (holder, place, tip, pull) in HANGING.items() if holder == name and shapes[other]]
        if name == "Head" and shapes["Face"]:
            hanging += [joint("Face", None), joint("FaceHurt", None, scale=.001), joint("FaceWin", None, scale=.001)]
        return el("object", *shapes[name], *hanging, *below, name=name, at=at, **values)

    def limbs(upper, lower, x, y, length, held=""):
        return [joint(upper + side, xyz(sign * x, y, 0), joint(lower + side, xyz(0, -length, 0), held * (side == "R")))
                for side, sign in (("L", -1), ("R", 1))]

    trail = el("blade-trail", name="Trail", c=SHINE[own.theme], length=edge * .7, at=xyz(0, edge * .3, 0)) if edge else ""
    hand = joint("Weapon", "0 -.27 .02", joint("Grip", None, trail, turn=xyz(lean, 0, 0)))
    body = joint("Body", "0 .06 0", joint("Head", "0 .51 .01", scale=1.52),
                 *limbs("Arm", "Fore", .06 + .28 * bulk, .44, .28, hand))
    skirt = [joint("Skirt", "0 .04 0", el("Skirt", knees=["ShinL", "ShinR"]))] if shapes["Skirt"] else []
    return el("template", el("Animator", states="fighter"), el("Figure"), el("object", name="head", at="0 2.45 0"),
              joint("Hips", "0 .74 0", body, *limbs("Leg", "Shin", .05 + .11 * bulk, -.04, .32), *skirt), name="M" + form_model(form))


def _backdrop(form):
    """A hero stands before the theme's colour; a skin, whose head is the same, before the livelier of its own two."""
    own = look(form)
    if form not in SKINS or SKINS[form] == SHAPESHIFTER:
        return "#" + SHINE[own.theme]

    def channels(colour):
        return [int(colour[i:i + 2], 16) for i in (1, 3, 5)]

    lively = channels(max(own.colours["main"], own.colours["second"], key=lambda c: max(channels(c)) - min(channels(c))))
    return "#" + "".join("%02X" % round(c * max(1, 160 / max(lively))) for c in lively)  # a dark one is lit up


# Those who pose on the fusion screen without being heroes of the roster, and whose figure they borrow.
_GUESTS = {"ostrevan": 5048, "tamsel": 5056, "valtrix": 5054}


def make():
    names, pictures = [], []
    for form in FORMS:
        name = form_model(form)
        content_file("templates/heroes/figures/M%s.xml" % name, figure(form))
        names.append(el("names", template="M" + name, also=["D" + name, "Mk" + name, "MK" + name, "M%s_pose" % name]))
        gear = set(look(form).gear)
        # What is tall would reach the picture's edge.
        middle, span = (1.92, 1.85) if "antlers" in gear else (1.83, 1.65) if _TALL & gear else (1.74, 1.45)
        pictures.append(el("portrait", name=portrait(form)[:-2], of="M" + name, at=xyz(0, middle, 0), span=span, back=_backdrop(form)))
        pictures.append(el("name", **{"of": portrait(form), "is": portrait(form)[:-2]}))
    names += [el("names", template="M" + form_model(form), also="M%s_pose" % guest) for guest, form in _GUESTS.items()]
    content_file("sets/heroes/figure-names.xml", el("templates", *names))
    content_file("sprites/heroes/portraits.xml", el("sprites", *pictures))
