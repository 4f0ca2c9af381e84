"""The hometown: buildings, core boxes, expeditions and dispatch missions, with their pictures.

Each building grows on two materials of its own, and yields them itself in the grade that its next step takes."""
from .common import RARITY_COLOURS, content_file, table
from .pictures import INK, glyph, layer, mix, sheet, sprite

TOWER, FURNACE, CABIN, PORTS = 1, 2, 3, (4, 5, 6)
# Name, the tower level that opens it, its materials (places in items.BUILDING_MATERIALS), description.
BUILDINGS = {
    1: ("Command Tower", 1, (0, 3), "The heart of your base. It gathers charge and supplies, and each new level opens more ground."),
    2: ("Spark Furnace", 3, (2, 8), "Burns the tower's charge down to diamonds. With luck a job yields twice as many."),
    3: ("Core Cabin", 5, (11, 4), "Fills core boxes with the tower's charge. They hold what smiths and heroes need."),
    4: ("Meadow Airfield", 2, (7, 6), "Light planes take your heroes on expeditions. They bring back gold and experience chips."),
    5: ("Airship Harbour", 4, (9, 5), "Airships carry your heroes to far markets. They bring back cores and crystals."),
    6: ("Star Port", 7, (1, 10), "Rockets lift your heroes beyond the sky. They bring back plasma and tie cores.")}
STAGES = [("", 10, 0), ("Improved ", 15, 0), ("Advanced ", 20, 2), ("Royal ", 30, 4)]  # prefix, highest level, VIP level
LEVELS = range(1, 31)
GOLD, DIAMOND, ENERGY_CORE, CRYSTAL, SHINING_STONE, TIE_CORE, UNIVERSAL, PLASMA = 2, 1, 18, 19, 23, 28, 200, 2032
BUILDING_SPEED_UPS, FLIGHT_SPEED_UPS = (62, 63, 64), (84, 85, 86)
CARGO = {4: (5, 6), 5: (ENERGY_CORE, CRYSTAL), 6: (PLASMA, TIE_CORE)}

TIERS = [15, 25, 35, 45, 55, 65]  # the hero level that an expedition asks for
PLACES = ["the Valley", "the Canyon", "the Bay", "Iron City", "the Peaks", "the Dark Gate"]
LANDS = ["5C9A52", "C0783C", "2F8FB8", "7A6CB0", "7FA8C8", "4A3CA0"]
ERRANDS = [("Mail to", 1), ("Patrol over", 1), ("Supplies for", 1), ("Scouting in", 2), ("Escort to", 2), ("Trial in", 3),
           ("Hunt in", 4), ("Rescue in", 5), ("Secret of", 6)]
# The badge's sprite, its word, the chance of being offered.
QUALITIES = [("日常", "Daily", 0.8), ("冒险", "Adventure", 0.7), ("试炼", "Trial", 0.6), ("精英", "Elite", 0.5),
             ("挑战", "Challenge", 0.4), ("罕见", "Rare", 0.25)]
MISSIONS = [("Lost Herd", "Find the herd that the raiders scattered"), ("Dry Wells", "Bring water to the miners"),
            ("Dark Lighthouse", "Light the lamp for the ships"), ("Silent Bells", "Learn who has stopped the bells"),
            ("Snowed In", "Dig a caravan out of the pass"), ("Strange Signal", "Trace a nameless call"),
            ("Thorn Wall", "Cut the road free"), ("Sand Thieves", "Win back a stolen cargo"),
            ("Sunken Vault", "Dive for the harbour's treasure"), ("Night Watch", "Hold the walls until dawn"),
            ("Storm Nest", "Drive the harpies off"), ("Last Beacon", "Keep the way between the stars open")]


def at_place(words, place):
    """A gate is no land to be in."""
    return ("%s %s" % (words, place)).replace(" in the Dark Gate", " at the Dark Gate")


def grade(level):
    """Of the materials for the step to this level."""
    return min(4, max(0, level - 2) // 6)


def materials(building, of_grade):
    return [101 + 12 * of_grade + kind for kind in BUILDINGS[building][2]]


def cost(building, level, times=1):
    return dict(ItemId=materials(building, grade(level)), ItemNum=[times * (1 + level), times * (1 + level // 2)],
                PriceType=GOLD, Price=2000 * level * times, Time=5 * level * times)


def pool(entries, columns):
    """Entries are (item, count, weight)."""
    return dict(zip(columns, map(list, zip(*entries))))


def tiers(level):
    """Each entry is one round of draws for the day's list."""
    return ([TIERS[0]] * 2 + TIERS[:1 + level // 5])[-3:]


def rare_chance(quality):
    return round(0.04 * quality, 2)


def effect(building, level):
    if building == TOWER:
        return [100 + 20 * level, 8 * (100 + 20 * level), 61 - level]
    if building == FURNACE:
        return [182 - 2 * level, 10 + 2 * level, round(0.04 + 0.01 * level, 2), 2]
    if building == CABIN:
        return [min(6, 1 + level // 5), round(0.01 * level, 2)]
    best = min(6, 2 + level // 6)
    return [round(0.01 * level, 2), tiers(level)[-1], best, rare_chance(best), 1 + (level + 7) // 10]


def showcase(building, level):
    more = {TOWER: [GOLD, BUILDING_SPEED_UPS[0]], FURNACE: [DIAMOND, UNIVERSAL], CABIN: [ENERGY_CORE, CRYSTAL, PLASMA]}
    return (more.get(building) or [GOLD, *CARGO[building]]) + materials(building, grade(level))


def buildings():
    table("BuildLevel", [
        dict(Id=b, Level=level, TagLv=BUILDINGS[b][1], BreakLv=sum(level > top for _, top, _ in STAGES),
             QuestLv=tiers(level), **cost(b, level)) for b in BUILDINGS for level in LEVELS])
    table("BuildEffect", [dict(Id=b, Level=level, Num=effect(b, level)) for b in BUILDINGS for level in LEVELS])
    firsts = [1] + [top + 1 for _, top, _ in STAGES]
    table("BuildBreak", [
        dict(ID=b, ChangeLv=stage, BName=prefix + name, BuildInfo=about, LvMax=top, BreakMax=len(STAGES) - 1, VipLv=vip,
             ItemShow=showcase(b, firsts[stage]), **cost(b, firsts[stage], 2))
        for b, (name, _, _, about) in BUILDINGS.items() for stage, (prefix, top, vip) in enumerate(STAGES)])


def rewards():
    def entries(building, level):
        count, next_grade = 3 + level // 3, grade(level + 1)
        found = list(zip(materials(building, next_grade), (count, count), (36, 24)))
        found += zip(BUILDING_SPEED_UPS, (1, 1, 1), (10, 4, 1))
        if building == FURNACE:
            return found + [(CRYSTAL, 1 + level // 5, 20), (UNIVERSAL, 1, 5)]
        others = [item for b in BUILDINGS if b != TOWER and BUILDINGS[b][1] <= level for item in materials(b, next_grade)]
        return found + [(GOLD, 1000 * level, 15)] + [(item, count, 2) for item in others]

    table("BuildReward", [dict(Id=b, Blevel=level, **pool(entries(b, level), ("ItemId", "Num", "Prob")))
                          for b in (TOWER, FURNACE) for level in LEVELS])
    table("BuildCore", [
        dict(Id=i, PicName="core-box-%d" % i, Power=60 * i, Time=30 * i, Lv=max(1, 5 * (i - 1)), **pool(
            [*zip(materials(CABIN, min(4, i - 1)), (1 + i, 1 + i), (24, 16)), (ENERGY_CORE, 2 * i, 25), (CRYSTAL, i, 18),
             (PLASMA, 3 * i, 12), (TIE_CORE, (i + 1) // 2, 5)], ("ItemId", "ItemNum", "Prob"))) for i in range(1, 7)])


def expeditions():
    rows = []
    for port in PORTS:
        for tier, level in enumerate(TIERS):
            for errand, quality in ERRANDS:
                own, (usual, better) = materials(port, min(4, tier)), CARGO[port]
                shown = [own[0], own[1], usual, better, UNIVERSAL, UNIVERSAL][quality - 1]
                rows.append(dict(
                    Id=len(rows) + 1, BuildId=port, QName=at_place(errand, PLACES[tier]), Level=level, Quality=quality,
                    PicName="home-land-%d" % tier, QProb=QUALITIES[quality - 1][2], Qtime=30 * quality + 15 * tier,
                    **pool([(item, 2 + tier + quality, weight) for item, weight in zip(own, (60, 40))],
                           ("Constant", "ConstantNum", "ConstantProb")),
                    **pool([(GOLD, 800 * (tier + 1) * quality, 40), (usual, tier + quality, 30), (better, (1 + quality) // 2, 12),
                            *zip(FLIGHT_SPEED_UPS, (1, 1, 1), (12, 4, 2))], ("ItemId", "ItemNum", "ItemProb")),
                    **pool([(UNIVERSAL, quality, 60), (DIAMOND, 10 * quality, 30), (SHINING_STONE, 1, 10)],
                           ("RareId", "RareNum", "PareProb")),
                    RewardPreview=list(dict.fromkeys([shown, *own, GOLD, usual, better, UNIVERSAL])), BigProb=rare_chance(quality)))
    table("BuildQuest", rows)
    table("Airport", [
        dict(ID=i + 1, Name=name, Describe=at_place(goal + " in", PLACES[i % 6]) + ".", NeedLevel=10 + 5 * i, AwardExp=600 * (i + 1),
             Time=30 * (1 + i % 6), Common=60, Excellent=90, Perfect=100) for i, (name, goal) in enumerate(MISSIONS)])


def plate(name, word, colour, width, height):
    margin = "%d %d %d %d" % ((height // 2, height // 4) * 2)
    return sprite(name, layer("box", inset=1, radius=height // 2 - 2, fill="#" + mix(colour, INK, 0.35), to="#" + mix(colour, INK, 0.7),
                              line="#" + colour, width=2),
                  layer("text", of=word, bold=True, inset=margin, fill="#FFFFFF"), size="%d %d" % (width, height))


def sliced(name, border, *layers):
    return '  <sprite name="%s" size="64 64" border="%s">%s</sprite>' % (name, border, "".join(layers))


def box(inset, radius, fill, to="", **line):
    return layer("box", inset=inset, radius=radius, fill="#" + fill, **({"to": "#" + to} if to else {}), **line)


def tank():
    """What lies behind the energy, the energy itself, and the glass before it between its caps."""
    size = "170 244"
    rim = dict(line="#" + INK, width=2.5)
    yield sprite("home-tank", box("12 14 12 14", 20, "0A1430", "163450", line="#3E7C9C", width=3), size=size)
    yield sprite("home-tank-fuel", box(0, 12, "7CF8E0", "128C80"),
                 *(layer("circle", inset="%d %d %d %d" % (x, y, 140 - x - d, 190 - y - d), fill="#E8FFFA70")
                   for x, y, d in ((22, 24, 12), (92, 46, 9), (54, 82, 15), (112, 104, 11), (30, 128, 8), (76, 150, 12))), size="140 190")
    yield sprite("home-tank-glass", *(box("112 %d 20 %d" % (y, 241 - y), 1, "FFFFFF70") for y in range(54, 200, 29)),
                 box("28 38 124 38", 9, "FFFFFF80"), box("52 38 112 38", 3, "FFFFFF40"),
                 *(box(inset, 11, "C8D8EC", "5A7094", **rim) for inset in ("2 2 2 214", "2 214 2 2")), size=size)


def crate():
    """For goods that are still to come."""
    return sprite("home-crate", box(9, 7, "8A5A34", "5A3820", line="#" + INK, width=3),
                  *(box("22 %d 22 %d" % (y, 93 - y), 1, "2E1A10") for y in (37, 56)),
                  *(box(inset, 4, "B07A48", "7A4E2C", line="#2E1A10", width=1.5)
                    for inset in ("11 11 72 11", "72 11 11 11", "11 72 11 11", "11 11 11 72")))


def pictures():
    yield from tank()
    yield crate()
    for (name, word, _), colour in zip(QUALITIES, RARITY_COLOURS):
        yield plate(name, word, colour, 112, 30)
    for i, (word, colour) in enumerate((("Failed", "8890A8"), ("Cleared", "7BE07F"), ("Excellent", "6CC3FF"), ("Perfect", "FFD35C"))):
        yield plate("mission-grade-%d" % i, word, colour, 320, 72)
    for i, colour in enumerate(LANDS):
        ground = dict(fill="#" + mix(colour, INK, 0.3), to="#" + mix(colour, INK, 0.7), line="#" + mix(colour, "FFFFFF", 0.15), width=2)
        yield sliced("home-land-%d" % i, 20, layer("box", inset=1, radius=14, **ground))
    for i, colour in enumerate(RARITY_COLOURS, 1):
        yield sprite("core-box-%d" % i,
                     layer("box", inset="8 8 8 22", radius=10, fill="#" + mix(colour, INK, 0.35), to="#" + mix(colour, INK, 0.65), line="#" + INK, width=3),
                     layer("box", inset="3 64 3 10", radius=8, fill="#" + mix(colour, "FFFFFF", 0.4), to="#" + colour, line="#" + INK, width=3),
                     glyph("ra-reactor", colour, "27 15 27 39"))
    yield sliced(
        "home-button-off", "24 26 24 24",
        layer("box", inset="2 1 2 4", radius=17, fill="#2A2E40"),
        layer("box", inset="2 7 2 2", radius=17, fill="#666B80", to="#505468", line="#7C829C", width=2))
    yield sprite("home-fuel", glyph("ra-battery-75", "5CF0D8"))


def make():
    buildings()
    rewards()
    expeditions()
    content_file("sprites/hometown.xml", sheet(pictures()))
