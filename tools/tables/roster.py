"""Who the heroes and their skins are. Many modules read this; it writes nothing."""

# Base heroes 5001 and up: name, kind (Species: 1 Lumaron, 2 cosmic people, 3 monsters), way to fight (AttackType:
# 1 power, 2 agile, 3 energy), rarity 1..4, theme, glyph.
HEROES = [
    line.split("|") for line in """
Lumaron Pellan|1|1|1|light|player
Lumaron Hesker|1|3|1|storm|player-thunder-struck
Lumaron Tavrok|1|1|1|steel|knight-helmet
Lumaron Quillar|1|2|1|wind|archer
Lumaron Pherrow|1|2|2|flame|player-pyromaniac
Lumaron Isembar|1|1|4|light|player-king
Lumaron Mirabor|1|3|2|frost|frost-emblem
Lumaron Kestor|1|2|3|light|player-lift
Lumaron Astoven|1|3|3|star|sun-symbol
Lumaron Yorren|1|1|3|flame|fire-symbol
Alien Vorlune|2|3|2|void|alien-fire
Alien Sklor|2|2|2|steel|crab-claw
Alien Pyrrox|2|3|2|flame|burning-eye
Dark Umbrak|2|1|4|void|hood
Vitreon|2|2|2|frost|crystals
Emberlyn|2|3|2|flame|player-teleport
Tanklor|3|1|2|earth|dinosaur
Morgrath|3|3|4|storm|lightning-trio
Krellax|3|1|4|void|dragon
Castrel|3|1|2|earth|beetle
Taurgon|3|1|3|earth|taurus
Brask|3|2|2|frost|shark
Morvok|3|3|2|void|octopus
Drogath|3|1|2|flame|dragon-breath
Lumaron Zirel|1|2|4|star|sunbeams
Ouraxis|3|3|4|void|hydra
Sabreth|2|2|3|void|cloak-and-dagger
Halvero|2|3|3|star|crown
Nizel|2|3|4|frost|crystal-wand
Yuseth|2|2|3|void|arcane-mask
Noxas|3|1|3|void|monster-skull
Losefa|3|3|3|frost|sea-serpent
Emvalon|3|3|3|flame|two-dragons
King Rokdor|3|1|3|earth|mountains
Aquelisa|2|3|3|frost|splash
Quorlen|1|1|4|star|angel-wings
Quenmar|2|2|3|storm|lightning-sword
Skeleton Taurgon|3|1|3|void|desert-skull
Hoxa|3|2|3|wind|bird-claw
Dravik|2|1|4|storm|reactor
Armoured Krellax|3|1|4|steel|robot-arm
Noxas the King|3|1|4|void|horns
Ruvanna|1|3|2|wind|feathered-wing
Ossric|2|1|2|steel|halberd
Thalune|1|3|3|frost|ice-cube
Bramwyx|3|1|1|earth|sprout-emblem
Ceruvane|2|2|2|wind|raven
Ilvestra|1|3|2|star|crystal-ball
Gorrenth|3|1|2|flame|lava
Fennimar|1|2|1|wind|wolf-head
Zauberon|2|3|3|void|burning-book
Hexandra|2|3|2|void|spider-face
Palladorn|1|1|3|steel|heavy-shield
Skarrow|3|2|2|storm|wyvern
Umbrelle|2|2|1|void|batwings
Virelio|1|2|2|star|supersonic-arrow
Wendrake|3|3|3|frost|snowflake
Quarzon|3|1|2|earth|crystal-cluster
Jorvald|1|1|2|steel|large-hammer
Maelinde|1|3|4|light|flowers
""".strip().split("\n")]
HERO_IDS = range(5001, 5001 + len(HEROES))
# Skins from 5101 in order: the base hero and the look's name.
SKIN_LOOKS = {
    5120: "Arc", 5127: "Astremorn", 5128: "Cindrake", 5129: "Galewisp", 5130: "Voltrane", 5131: "Brontavel",
    5132: "Guard of Light", 5133: "True Form", 5134: "Crystal Throne", 5135: "Storm Rider", 5136: "First Fusion",
    5137: "Second Fusion", 5138: "Last Fusion"}
SKIN_OWNERS = ([
    5001, 5002, 5003, 5004, 5004, 5005, 5005, 5007, 5007, 5008, 5009, 5010, 5011, 5012, 5013, 5014, 5015, 5016, 5017,
    5018, 5019, 5020, 5021, 5022, 5023, 5024, 5025, 5025, 5025, 5025, 5025, 5008, 5028, 5029, 5037, 5040, 5040, 5040]
               + list(range(5041, 5061)) + [5006, 5026])
LOOK_NAMES = [
    "Festival", "Night Watch", "Snowfield", "Desert Sun", "Deep Sea", "Old Hero", "Neon", "Royal", "Wanderer",
    "Clockwork"]
UNIVERSAL = {5025: 2043, 5036: 2044, 5038: 2045, 5039: 2046, 5040: 2047, 5041: 2048, 5042: 2049}
FRAGMENTS = {
    5026: 2025, 5027: 2033, 5028: 2034, 5029: 2035, 5030: 2036, 5031: 2037, 5032: 2038, 5033: 2039, 5034: 2040,
    5035: 2041, 5037: 2042, **UNIVERSAL}
SKINS = {5101 + i: owner for i, owner in enumerate(SKIN_OWNERS)}


def for_each_hero(lines, where):
    """A list that has a line for each hero, in the order of HEROES."""
    if len(lines) != len(HEROES):
        raise ValueError("%s has %d lines for the %d heroes of roster.py" % (where, len(lines), len(HEROES)))
    return lines


def skin_rarity(skin):
    """From 2: what is sold for nothing less would cost as much as a legend."""
    return max(2, 1 + skin % 4)


def skins_of(hero):
    return [skin for skin, owner in SKINS.items() if owner == hero]


def skin_fragment(skin):
    """The skin shop's first legend offer is item 2106."""
    return {5132: 26, 5107: 2106}.get(skin, 2300 + skin - 5100)


def fragment(hero):
    if hero <= 5024:
        return hero - 3000
    if hero >= 5064:  # 2071 to 2073 are those of Dravik's forms
        return hero - 5064 + 2074
    return FRAGMENTS.get(hero, hero - 5043 + 2050)


def model(hero):
    """Model names are those that the story's speakers have."""
    special = {5025: "zirel1", 5038: "taurgon2", 5041: "krellax2", 5042: "noxas2", 5034: "rokdor"}
    return special.get(hero, HEROES[hero - 5001][0].split()[-1].lower())
