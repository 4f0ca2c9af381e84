"""The effects, projectiles and spirits of each theme: the parts of content/parts/battle/ in the theme's colour."""
from . import buffs
from .common import content_file
from .looks import SHINE
from .markup import el

# A template is called NAME_theme. Each takes its part's parameters c (colour) and theme.
KINDS = {
    "Hit": "hit-spark", "Slash": "slash-arc", "Backslash": "backslash-arc", "Spin": "spin-arc", "Crack": "ground-crack",
    "Flash": "muzzle-flash", "Cast": "cast-circle", "Pillar": "light-pillar", "Nova": "nova", "GreatNova": "great-nova",
    "Blast": "blast", "BombBlast": "bomb-blast", "Strike": "sky-strike", "Cut": "cross-cut", "Puff": "puff", "Drag": "drag-trail",
    "Landing": "landing", "Streak": "streak", "Field": "slow-field", "Spring": "healing-circle", "Brand": "searing-circle",
    "Sanctuary": "blessing-circle", "Bolt": "bolt", "Arrow": "arrow", "LongArrow": "long-arrow", "SplitArrow": "split-arrow",
    "BarbedArrow": "barbed-arrow", "Barb": "barb", "Shot": "shot", "Shell": "shell", "Bomb": "bomb", "Missile": "missile",
    "Orb": "orb", "Wave": "cutting-wave", "Spire": "spire", "Vortex": "vortex-shot", "Dart": "dart", "Sentry": "sentry",
    "Phantom": "phantom", "Legionary": "legionary"}
# Those of content/sets/battle/ that come from the pool.
SHARED = ["yellowHitNum", "whiteHitNum", "redHitNum", "Addhp", "reduceHp", "Miss", "Dodged", "mianyi", "BD_BaoJi", "BianShen", "Yan"]


def pooled():
    """The names that the pool's list needs for these templates."""
    of_buffs = sorted({"Buff" + shown[0] for _, _, _, shown, _ in buffs.BUFFS.values() if shown})
    return SHARED + of_buffs + ["%s_%s" % (kind, theme) for theme in SHINE for kind in KINDS]


def make():
    content_file("sets/battle/themed-effects.xml", el("templates", *[
        el("template", name="%s_%s" % (kind, theme), use="fx-" + part, c=colour, theme=theme)
        for theme, colour in SHINE.items() for kind, part in KINDS.items()]))
