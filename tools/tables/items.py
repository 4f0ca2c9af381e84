"""Items: currencies, props, materials and fragments, each with its picture. A picture is called like its item, since
the pop-up of a shortage names an item by its picture."""
import functools

from . import looks, roster, stages
from .common import COLOURS, GRADES, RARITY_COLOURS, STARRED, content_file, refuse_twins, table
from .pictures import INK, badge, emblem, layer, sheet, sprite
from .roster import HERO_IDS, HEROES, LOOK_NAMES, SKIN_LOOKS, SKINS, fragment, skin_fragment, skin_rarity

# Values of ItemType.
CURRENCY, RESTORER, CHIP, MATERIAL, SCROLL, FRAGMENT, UNIVERSAL, GROWTH, SELECTOR, CAPSULE, SPEED_UP = (
    0, 1, 2, 3, 4, 5, 6, 9, 10, 11, 15)
CAPSULES, GROWTH_CAPSULES = range(90, 100), range(72, 76)
# In SceneID.
MONTH_CARD, SPECIAL_WAY = -1, -2
NUMERALS = "I II III IV V VI".split()
NUMBERS = "One Two Three Four Five Six".split()

# Id, name, glyph, colour, quality, gold when sold, description.
MATERIALS = [line.split("|") for line in """
18|Energy Core|reactor|7FE0F2|2|60|Still humming. Smiths feed it to equipment to make it stronger, and skins grow on it too.
19|Spark Shard|crystals|FFD75A|3|120|Lightning that has set hard. Needed to upgrade equipment and skins at higher levels.
20|Sweep Ticket|mdi-ticket-confirmation|9CF08A|2|100|From VIP 3 on: the rewards of a stage that you have won with three stars, without a fight.
22|Light Stone|sapphire|BFF0FF|3|300|Pays for one Galaxy Summon in the shop.
23|Shining Light Stone|emerald|FFD75A|5|3000|Pays for one Super Summon in the shop, where the greatest heroes answer.
26|Kestor Skin Fragment|mdi-puzzle|FFD75A|4|100|Brought back from chase orders. 300 of them dress Kestor as the Guard of Light.
27|Halvero Badge|crown|F6B7FF|4|100|Proof that you passed Halvero's test. Trade it in while his event runs.
28|Tie Core|two-hearts|FF7A7A|4|200|Opens and deepens the ties between two heroes.
29|Wishing Coin|mdi-star-circle|FF9AC8|2|50|Each wish at the festival’s well brings one. Exchange it for gifts there.
31|Small Scissors|mdi-content-cut|C3CEDC|2|50|Cuts open one sealed bag at the festival.
32|Gold Key|key|FFD75A|4|200|Opens one festival box.
33|Wishing Lucky Bag|ra-ammo-bag|FF7A7A|3|200|Make a wish on it at the festival.
34|Hammer|ra-hammer|C3CEDC|2|50|Cracks one golden egg at the festival.
48|Quenmar Badge|lightning-sword|8FB8FF|4|100|Proof that you stood against Quenmar. Trade it in while his event runs.
49|Small Summer Key|key-basic|7FE0F2|2|50|Gives the summer wheel one turn.
60|Light-and-Shadow Source Stone|ra-moon-sun|F6B7FF|4|300|Pays for one summon of skin fragments in the skin shop.
61|Host Gem|gem-pendant|9CF08A|4|300|Something stirs inside. Pays for one summon of capsules.
87|Guild Coin|ra-castle-emblem|FFB04A|3|100|Your guild's thanks for the work that you did. A trader will pay for it.
88|Luck Points|clover|9CF08A|3|0|Gathered at the festival, and spent on lucky bags.
301|Equipment Pack|mdi-package-variant-closed|C3CEDC|2|500|Odds and ends from an armoury. A trader will pay for them.
2032|Plasma|energise|F6B7FF|4|50|Glows by itself. Needed for ties and breakthroughs, and for the best equipment.
""".strip().split("\n")]
BUILDING_MATERIALS = [line.split("|") for line in """
Copper Wire|mdi-ethernet-cable|Carries power through the town
Star Glass|ra-kaleidoscope|Makes windows that no meteor cracks
Heat Plate|hot-surface|Lines the walls of a furnace
Silk Cable|chain|Holds a tower steady in a storm
Deep Coral|trefoil-lily|Grows into foundations overnight
Moon Dust|mdi-weather-night|Makes mortar light as air
Signal Chip|wireless-signal|Guides ships to their runway
Old Gear|cog|Keeps cranes and gates turning
Amber Drop|droplet|Seals every leak
Cloud Foam|mdi-cloud|Softens a hard landing
Ice Lens|mdi-magnify|Lets a watchman see past the horizon
Black Pearl|circle-of-circles|Stores the heat of a core
""".strip().split("\n")]
FORM_FRAGMENTS = [("Re-Light", "sunbeams", "light"), ("Blast-Flame", "fire", "flame"), ("Gale", "feather-wing", "wind"),
                  ("Shock", "lightning-bolt", "storm"), ("Dark-Shine", "moon-sun", "void"), ("Origin", "triforce", "star")]
CAPSULE_KINDS = [("Bone", "desert-skull", "steel", "the bones of a monster"), ("Claw", "bird-claw", "wind", "the claws of a monster"),
                 ("Core", "reactor", "storm", "the core of a monster"), ("Armour", "heavy-shield", "earth", "the armour of a monster"),
                 ("Horn", "horns", "void", "the horns of a monster"), ("Dawn", "sun", "light", "the first light of a day"),
                 ("Ember", "small-fire", "flame", "an ember that never dies"), ("Frost", "snowflake", "frost", "a breath of winter"),
                 ("Comet", "burning-meteor", "star", "a splinter of a comet"), ("Tide", "droplet", "storm", "a wave of the deep sea")]


def item(number, kind, name, describe, picture, quality=1, price=0, use=0, value=0, need=0, to=0, scenes=(0, ), icon=None):
    """`picture` makes the sprite from its name."""
    icon = icon or name.replace("'s", "")
    return dict(ItemID=number, ItemType=kind, ItemName=name, ItemIcon=icon, Describe=describe, CanBeUsed=use,
                PileAmount=9999, ForHero=0, NeedQuality=need, ToQuality=to, SellPrice=price, Value=value, GiftID=0,
                SceneID=scenes, Quality=quality), picture and picture(icon)


def drawn(shape, colour, **more):
    return lambda name: emblem(name, shape, colour, **more)


def currencies():
    """Their pictures stand in content/sprites/goods.xml."""
    for number, name, icon, quality, describe in (
        (1, "Diamonds", "diamond", 4, "Buys nearly anything."), (2, "Gold", "gold", 3, "Pays for training and for equipment."),
        (21, "Honour Coins", "Honor Icon", 4, "Won in the Arena and in the Spark Tower, spent in the honour shop."),
        (3, "Energy", "Vigor", 2, "Each stage takes some; it comes back over time."),
        (30, "Player Experience", "playerExp", 3, "Raises your own level.")):
        yield item(number, CURRENCY, name, describe, None, quality, icon=icon)


def usable():
    for i, (grade, value, price) in enumerate((("Basic", 100, 50), ("Advanced", 250, 100), ("Superior", 600, 250),
                                               ("Top", 8000, 2500), ("Ultimate", 30000, 9000))):
        yield item(4 + i, CHIP, grade + " Experience Chip", "Gives a hero %d experience. Use it on the hero's page." % value,
                   drawn("mdi-memory", RARITY_COLOURS[i], text=NUMERALS[i]), i + 1, price, value=value)
    for number, size, shape, value in ((9, "Small", "vial", 20), (10, "Large", "round-bottom-flask", 60)):
        yield item(number, RESTORER, size + " Energy Restorer", "Restores %d energy, even beyond your limit." % value,
                   drawn(shape, "9CF08A", mark="mdi-flash", mark_colour="FFE585"), number - 7, 25 * value, 1, value)
    yield item(24, SELECTOR, "Hero Selector", "Turns into a fragment of a hero that you choose, even of a legend.",
               drawn("mdi-account-search", "F6B7FF", mark="mdi-puzzle"), 5, 1000, 1)
    yield item(200, UNIVERSAL, "Universal Fragment", "Turns into a fragment of a hero that you choose.",
               drawn("mdi-puzzle", "FFB04A", mark="mdi-autorenew"), 4, 500, 1)


def scrolls():
    """The confirmation leaves out the first ten characters of these descriptions."""
    for to in range(2, 7):
        yield item(9 + to, SCROLL, "%s-Star Advance Scroll" % NUMBERS[to - 1],
                   "Use once: A %s hero rises to %s stars, without fragments or gold." % (STARRED[to - 1], NUMBERS[to - 1].lower()),
                   drawn("scroll-unfurled", RARITY_COLOURS[to - 1], mark="mdi-star", mark_colour="FFE585", text=str(to)),
                   to, 250 * 2**to, 1, need=to - 1, to=to)
    for to in (5, 6):
        yield item(11 + to, SCROLL, "%s-Star Hero Scroll" % NUMBERS[to - 1],
                   "Use once: A hero with fewer stars rises straight to %s stars." % NUMBERS[to - 1].lower(),
                   drawn("burning-book", RARITY_COLOURS[to - 1], mark="mdi-chevron-double-up", mark_colour="FFE585", text=str(to)),
                   to, 20000 * (to - 4), 1, to=to)
    for to in (3, 4, 5):
        yield item(54 + to, MATERIAL, "%s-Star Skin Ticket" % NUMBERS[to - 1],
                   "Raises a skin straight to %d stars, in the window where skins are upgraded." % to,
                   drawn("mdi-ticket", RARITY_COLOURS[to - 1], mark="mdi-tshirt-crew", text=str(to)), to, 3000 * 2**(to - 3))


def materials():
    for number, name, shape, colour, quality, price, describe in MATERIALS:
        yield item(int(number), MATERIAL, name, describe, drawn(shape, colour), int(quality), int(price))
    for i, (name, shape, theme) in enumerate(FORM_FRAGMENTS):
        yield item(2026 + i, MATERIAL, name + " Fragment", "A shard of Zirel's %s form." % name,
                   drawn(shape, COLOURS[theme], mark="mdi-puzzle"), 4, 100)
    for grade, word in enumerate(GRADES):
        for i, (name, shape, use) in enumerate(BUILDING_MATERIALS):
            yield item(101 + 12 * grade + i, MATERIAL, "%s %s" % (word, name),
                       "%s. A building material of grade %d for your airport." % (use, grade + 1),
                       drawn(shape, RARITY_COLOURS[grade], text=NUMERALS[grade]), grade + 1, 20 * (grade + 1)**2)


def speed_ups():
    for first, what, task, mark in ((62, "Building", "building work", "ra-hammer"), (84, "Expedition", "an expedition", "mdi-airplane")):
        for i, (short, minutes) in enumerate((("15m", 15), ("1h", 60), ("3h", 180))):
            yield item(first + i, SPEED_UP, "%s Boost (%s)" % (what, short),
                       "Takes %s off %s at your airport." % ({15: "15 minutes", 60: "1 hour", 180: "3 hours"}[minutes], task),
                       drawn("hourglass", RARITY_COLOURS[i + 1], mark=mark, text=short.replace("15m", "¼h")),  # clear of the mark
                       i + 2, 100 * (i + 1), value=minutes)


def capsules():
    for number, (name, mark, theme, content) in zip(CAPSULES, CAPSULE_KINDS):
        yield item(number, CAPSULE, name + " Capsule", "Holds %s. Two kinds of capsules fuse into a hero." % content,
                   drawn("mdi-pill", COLOURS[theme], mark=mark), 4, 100)
    for i, number in enumerate(GROWTH_CAPSULES):
        value = 500 * 4**i
        yield item(number, GROWTH, GRADES[i + 1] + " Growth Capsule", "Gives a capsule hero %d experience." % value,
                   drawn("pills", RARITY_COLOURS[i + 1]), i + 2, 200 * (i + 1), value=value)


def quorlens_rewards():
    """They act at once, and never lie in the backpack."""
    for i, level in enumerate((10, 20, 30, 35, 40, 50, 55, 60)):
        yield item(35 + i, MATERIAL, "Quorlen's Level %d" % level, "Quorlen rises to level %d." % level,
                   drawn("angel-wings", COLOURS["star"], mark="mdi-arrow-up-bold", text=str(level)), 4)
    for i in range(5):
        yield item(43 + i, MATERIAL, "Quorlen's Star %d" % (i + 2), "Quorlen gains his next star.",
                   drawn("angel-wings", COLOURS["light"], mark="mdi-star", text=str(i + 2)), 5)


def portrait(form, colour, mark):
    return lambda name: sprite(
        name, layer("picture", of=looks.portrait(form), inset=1, radius=12, line="#" + INK, width=2.5), badge(mark, colour))


def places(number):
    """Where a fragment drops, as far as the fragment panel can lead there: it knows no elite stages, and no way leads to
    Halvero's Test."""
    return [row["MapID"] for row in stages.maps()
            if row["DropDebrisID"] == number and not 1000 < row["MapID"] < 1103 and row["MapID"] not in (0, 300)][:4]


def fragments():
    for hero in HERO_IDS:
        name, _, _, tier, theme, _ = HEROES[hero - 5001]
        found = [SPECIAL_WAY] if hero in roster.UNIVERSAL else places(fragment(hero)) or [MONTH_CARD]
        use = ("Collect enough to call %s, a hero of %s. Further ones add stars." % (name, {"star": "the stars", "storm": "the storm", "void": "the void"}.get(theme, theme))
               if hero not in roster.UNIVERSAL else "%s joins and gains stars in a special way." % name)
        yield item(fragment(hero), FRAGMENT, "Hero Fragments: " + name, use,
                   portrait(hero, COLOURS[theme], "mdi-puzzle"), int(tier) + 1, 50, scenes=found, icon=name + " Fragments")
    for i, skin in enumerate((5136, 5137, 5138)):
        yield item(2071 + i, FRAGMENT, SKIN_LOOKS[skin] + " Fragment", "Adds stars to Dravik's %s." % SKIN_LOOKS[skin].lower(),
                   portrait(skin, COLOURS["storm"], "mdi-pill"), 5, scenes=[SPECIAL_WAY])
    for skin, hero in SKINS.items():
        if skin == 5132:
            continue
        name, rarity = HEROES[hero - 5001][0], skin_rarity(skin)
        look = SKIN_LOOKS.get(skin, LOOK_NAMES[skin % len(LOOK_NAMES)])
        yield item(skin_fragment(skin), MATERIAL, "%s %s Fragment" % (look, name.split()[-1]),
                   "Upgrades this skin of %s." % name,
                   portrait(skin, RARITY_COLOURS[rarity], "mdi-tshirt-crew"), rarity, 100)


@functools.cache
def everything():
    makers = (currencies, usable, scrolls, materials, speed_ups, capsules, quorlens_rewards, fragments)
    return sorted((made for maker in makers for made in maker()), key=lambda made: made[0]["ItemID"])


def rows():
    """The rows of Items, by id."""
    return {row["ItemID"]: row for row, _ in everything()}


def make():
    refuse_twins("item ids", (row["ItemID"] for row, _ in everything()))
    refuse_twins("item pictures", (row["ItemIcon"] for row in rows().values()))
    table("Items", rows().values(), tag="Item")
    content_file("sprites/items.xml", sheet(picture for _, picture in everything() if picture))
