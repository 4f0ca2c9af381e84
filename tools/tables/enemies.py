"""The monsters."""
from . import skills
from .common import COLOURS, icon, table

ENEMIES = [
    line.split("|") for line in """
Cave Gnasher|gnasher|maggot|earth|1
Sand Stinger|stinger|insect-jaws|earth|2
Moss Crawler|crawler|snail|wind|1
Ember Imp|imp|small-fire|flame|3
Rust Drone|drone|gears|steel|2
Frost Mite|mite|snowflake|frost|3
Spark Eel|eel|snake|storm|2
Bone Runner|runner|broken-bone|void|2
Tar Blob|blob|gloop|void|1
Crystal Turtle|turtle|diamond|frost|1
Night Bat|bat|batwings|void|2
Thorn Brute|brute|spikeball|earth|1
Scrap Golem|golem|robot-arm|steel|1
Comet Wisp|wisp|droplets|star|3
Lava Hound|hound|fox|flame|2
Reef Lurker|lurker|tentacle|frost|3
Cloud Harpy|harpy|seagull|wind|2
Void Acolyte|acolyte|hood|void|3
Siege Beetle|siegebeetle|beetle|steel|1
Old Tree|tree|dead-tree|earth|1
""".strip().split("\n")]
TIERS = ("", "Fierce ", "Elder ")


def make():
    enemy_passives = skills.enemy_passives()
    rows = []
    for tier in range(3):
        for i, (name, key, glyph, theme, way) in enumerate(ENEMIES):
            k = (1.0, 1.5, 2.2)[tier] * (1 + 0.03 * (i % 7))
            rows.append(
                dict(RoleID=20 * tier + i + 1, RoleName=TIERS[tier] + name, RoleIcon=icon(glyph, COLOURS[theme]),
                     RoleModel=key, AttackType=int(way), Level=1, Quality=tier + 1, HP=round(260 * k, 1),
                     Attack=round(20 * k, 1), PhysicsDefense=round(9 * k, 1), MagicDefense=round(9 * k, 1), Dodge=3.0,
                     CritChance=5.0, HPInc=round(34 * k, 1), AttackInc=round(2.4 * k,
                                                                             2), PhysicsDefenseInc=round(0.9 * k, 2),
                     MagicDefenseInc=round(0.9 * k, 2), Skill=enemy_passives[i % 4] if tier == 2 else 0))
    table("Enemy", rows)
