"""Items: currencies, materials, fragments."""
from . import enemies, stages
from .common import COLOURS, GRADES, RARITY_COLOURS, any_colour, icon, table
from .roster import HEROES, SKINS, fragment

# Id, kind, name, glyph, colour, stack, usable, price, effect, from and to quality.
ITEMS = [
    line.split("|") for line in """
1|0|Diamond|diamond|7FE0F2|999999|0|0|0|0|0
2|0|Gold|gold-bar|FFD75A|999999|0|0|0|0|0
3|0|Energy|lightning-bolt|9CF08A|999999|0|0|0|0|0
4|2|Junior Experience Chip|level-two|C3CEDC|999|0|50|100|0|0
5|2|Middle Experience Chip|level-two-advanced|9CF08A|999|0|200|500|0|0
6|2|Senior Experience Chip|level-three|7FB4FF|999|0|800|2000|0|0
7|2|Top Experience Chip|level-three-advanced|B58CFF|999|0|2500|8000|0|0
8|2|Ultimate Experience Chip|level-four-advanced|FFB04A|999|0|9000|30000|0|0
9|1|Small Energy Restorer|vial|9CF08A|99|1|500|20|0|0
10|1|Large Energy Restorer|potion|9CF08A|99|1|1500|60|0|0
11|4|Two-Star Advance Scroll|scroll-unfurled|C3CEDC|99|1|1000|0|1|2
12|4|Three-Star Advance Scroll|scroll-unfurled|9CF08A|99|1|2000|0|2|3
13|4|Four-Star Advance Scroll|scroll-unfurled|7FB4FF|99|1|4000|0|3|4
14|4|Five-Star Advance Scroll|scroll-unfurled|B58CFF|99|1|8000|0|4|5
15|4|Six-Star Advance Scroll|scroll-unfurled|FFB04A|99|1|16000|0|5|6
16|4|Five-Star Direct-Rise Scroll|burning-book|B58CFF|99|1|20000|0|0|5
17|4|Six-Star Direct-Rise Scroll|burning-book|FFB04A|99|1|40000|0|0|6
18|3|Energy Core|reactor|7FE0F2|9999|0|60|0|0|0
19|3|Spark Crystal|crystals|FFD75A|9999|0|120|0|0|0
20|3|Sweep Ticket|forward|9CF08A|999|0|100|0|0|0
21|0|Honour Coin|trophy|FFB04A|999999|0|0|0|0|0
22|3|Light Stone|sun|FFF0A0|999|0|300|0|0|0
23|3|Shining Light Stone|sun-symbol|FFB04A|999|0|3000|0|0|0
24|10|Hero Selector|player|F6B7FF|99|1|5000|0|0|0
26|3|Kestor Skin Fragment|jigsaw-piece|FFD75A|9999|0|100|0|0|0
27|3|Halvero Badge|crown|F6B7FF|9999|0|100|0|0|0
28|3|Tie Core|two-hearts|FF7A7A|9999|0|200|0|0|0
29|3|Christmas Stocking|footprint|FF7A7A|999|0|50|0|0|0
30|0|Player Experience|quill-ink|7FB4FF|999999|0|0|0|0|0
31|3|Small Scissors|crossed-swords|C3CEDC|999|0|50|0|0|0
32|3|Gold Key|key|FFD75A|999|0|200|0|0|0
33|3|Wishing Lucky Bag|ammo-bag|FF7A7A|999|0|200|0|0|0
34|3|Hammer|hammer|C3CEDC|999|0|50|0|0|0
48|3|Quenmar Badge|lightning-sword|8FB8FF|9999|0|100|0|0|0
49|3|Small Summer Key|key-basic|7FE0F2|999|0|50|0|0|0
57|4|Three-Star Direct-Rise Ticket|book|9CF08A|99|1|3000|0|2|3
58|4|Four-Star Direct-Rise Ticket|book|7FB4FF|99|1|6000|0|3|4
59|4|Five-Star Direct-Rise Ticket|book|B58CFF|99|1|12000|0|4|5
60|3|Light-and-Shadow Source Stone|moon-sun|F6B7FF|9999|0|300|0|0|0
61|3|Host Gem|gem|9CF08A|9999|0|300|0|0|0
87|3|Guild Coin|castle-emblem|FFB04A|999999|0|0|0|0|0
88|3|Luck Points|clover|9CF08A|999999|0|0|0|0|0
200|6|Universal Fragment|jigsaw-piece|FFB04A|9999|1|500|0|0|0
301|3|Equipment Pack|ammo-bag|C3CEDC|99|0|500|0|0|0
""".strip().split("\n")]
MATERIALS = [
    "Copper Wire", "Star Glass", "Heat Plate", "Silk Cable", "Deep Coral", "Moon Dust", "Signal Chip", "Old Gear",
    "Amber Drop", "Cloud Foam", "Ice Lens", "Black Pearl"]
MATERIAL_GLYPHS = [
    "gears", "crystals", "hot-surface", "chain", "trefoil-lily", "moon-sun", "wireless-signal", "cog", "droplet",
    "fizzing-flask", "mirror", "circle-of-circles"]
QUALITIES = ["", "rare", "excellent", "epic", "legendary"]


def make():
    rows = {}

    def add(number, kind, name, picture, describe, stack=9999, use=0, price=0, value=0, need=0, to=0, scenes=(0, ),
            quality=1):
        rows[number] = dict(ItemID=number, ItemType=kind, ItemName=name, ItemIcon=picture, Describe=describe,
                            CanBeUsed=use, PileAmount=stack, ForHero=0, NeedQuality=need, ToQuality=to, SellPrice=price,
                            Value=value, GiftID=0, SceneID=scenes, Quality=quality)

    for number, kind, name, glyph, colour, stack, use, price, value, need, to in ITEMS:
        add(int(number), int(kind), name, icon(glyph, colour), name + ".", int(stack), int(use), int(price), int(value),
            int(need), int(to), quality=1 + RARITY_COLOURS.index(colour) if colour in RARITY_COLOURS else 2)
    for i in range(10):  # capsules of the capsule heroes, then those that give experience
        add(62 + i, 11, "Capsule %s" % "ABCDEFGHIJ"[i], icon("pill", any_colour(i)), "Two kinds fuse into a hero.",
            price=100)
    for i in range(4):
        add(72 + i, 9, GRADES[i + 1] + " Growth Capsule", icon("pills", RARITY_COLOURS[i + 1]),
            "Experience for capsule heroes.", price=200 * (i + 1), value=500 * 4**i, quality=i + 2)
    for i in range(4):
        add(84 + i if i < 3 else 89, 15, ("15-Minute", "1-Hour", "3-Hour", "8-Hour")[i] + " Speed-Up",
            icon("hourglass", RARITY_COLOURS[i + 1]), "Shortens work in the hometown.", price=100 * (i + 1),
            value=(15, 60, 180, 480)[i])
    for i in range(60):  # building materials of the hometown
        add(101 + i, 3, "%s %s" % (GRADES[i // 12], MATERIALS[i % 12]),
            icon(MATERIAL_GLYPHS[i % 12], RARITY_COLOURS[i // 12]), "Building material.", price=20 * (i // 12 + 1)**2,
            quality=i // 12 + 1)
    for i in range(60):  # goods that only sell
        add(401 + i, 3, "%s Trophy of %s" % (GRADES[i % 5], enemies.ENEMIES[i % 20][0].split()[-1]),
            icon("monster-skull", RARITY_COLOURS[i % 5]), "Collectors pay well for it.", price=300 * (i % 5 + 1),
            quality=i % 5 + 1)
    for hero in range(5001, 5061):
        name, _, _, rarity, theme, glyph = HEROES[hero - 5001]
        found = [m["MapID"] for m in stages.maps() if m["DropDebrisID"] == fragment(hero)][:4] or [-2]
        add(fragment(hero), 5, "Hero Fragments:" + name, icon(glyph, COLOURS[theme]), "Collect them to call %s." % name,
            price=50, scenes=found, quality=int(rarity))
    for i, name in enumerate(("Re-Light", "Blast-Flame", "Gale", "Shock", "Dark-Shine", "Origin")):
        add(2026 + i, 3, name + " Fragment", icon("crystal-cluster", any_colour(i)), "Material of the form fusion.",
            price=100)
    add(2032, 3, "Plasma", icon("energise", "F6B7FF"), "Glows by itself. Needed for ties and breakthroughs.", price=50)
    for i in range(3):
        add(2071 + i, 5, "Fusion Fragment %d" % (i + 1), icon("triforce", "8FB8FF"), "Part of a fused form.",
            scenes=[-2])
    for skin, hero in SKINS.items():
        if skin == 5132:
            continue
        name, _, _, _, _, glyph = HEROES[hero - 5001]
        rarity = 1 + skin % 4
        add(2300 + skin - 5100, 3, "Skin Fragment:" + name, icon(glyph, RARITY_COLOURS[rarity]),
            "Part of a %s look." % QUALITIES[rarity], price=100, quality=rarity)
    # Tickets and event goods fill the rest.
    events = ["Spring", "Summer", "Autumn", "Winter", "Moon", "Star", "Harvest", "Dragon", "Lantern", "Snow"]
    things = [("Token", "clovers-card"), ("Lantern", "lantern-flame"), ("Letter", "quill-ink"), ("Ribbon", "flower"),
              ("Cake", "cheese"), ("Firework", "burst-blob"), ("Drum", "ringing-bell"), ("Mask", "bird-mask"),
              ("Shell", "spiral-shell"), ("Kite", "dragon-wing")]
    for i in range(90):
        thing, glyph = things[i % 10]
        add(510 + i, 3, "%s %s" % (events[i // 10], thing), icon(glyph, RARITY_COLOURS[i // 10 % 6]),
            "A good of the %s fair." % events[i // 10].lower(), price=10 + i)
    table("Items", [rows[k] for k in sorted(rows)], tag="Item")
