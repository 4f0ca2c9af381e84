"""The monsters: the Enemy table, and for each its template "Enemy_" + key. Their looks are in monster_figures.py, their
clips in content/figures/monsters, their effects and bullets in content/parts/battle/monsters.xml."""
from . import monster_figures as figures
from . import skills, world_bosses
from .common import UNIT, content_file, table
from .markup import el, xyz
from .moves import MARK_SECONDS
from .world_bosses import level as world_boss_level  # noqa: F401 (the waves ask here)

# A plain monster of level 1 falls to four blows of a hero of level 1, and needs some forty to fell one.
HEALTH, ATTACK, DEFENCE = 180 * UNIT, 10 * UNIT, 9
GROWTH = .12  # of health and attack, for each level
TIERS = (("", 1), ("Fierce ", 1.4), ("Elder ", 2))
# The wind-up runs slowly, so that a player sees it coming; the blow and the recovery at full speed.
WIND_UP = "0 0.4, 0.27 0.4, 0.3 1, 1 1"
SLAM_WIND_UP, CHARGE_WIND_UP = "0 0.73, 0.6 0.73, 0.63 1, 1 1", "0 0.55, 0.36 0.55, 0.38 1, 1 1"


def _shown(at, *objects):
    return el("effectPoints", animaPoint=at, effectShow=objects)


def _spawned(at, name, place="Feet"):
    return el("effectPoints", el("effectIns", effectName=name, pos=place), animaPoint=at)


def blow(reach, at=.48, lunge=0, push=14, then=0, hurt="OnlyEnemyHurt"):
    """A step of the combo that strikes what stands in front. `then`: percent chance of the next step."""
    return el("attacks", lunge and el("moveMents", animaPoint=at - .14, force=xyz(0, 0, lunge)),
              el("damagePoints", animaPoint=at, force=xyz(0, 0, push)), _shown(at - .06, "Swipe"), attackRadius=reach, damageR=reach + 1.5,
              damageAngle=65, animaEnd=.98, stopXZmoveTime=at + .1, AnimationSpeedCure=WIND_UP, NextAttackRate=then, hurtType=hurt,
              HurtEffect="MonsterHit")


def _shots(bullet, times, muzzles):
    return [el("damagePoints", animaPoint=at, isAncher=True, bulletName=bullet, firePoint=muzzles) for at in times]


def shot(bullet, reach=26, energy=False):
    return el("attacks", el("rotationPoints", animaPoint=.3), *_shots(bullet, [.5], ["Muzzle"]), attackRadius=reach, animaEnd=.98,
              AnimationSpeedCure=WIND_UP, attackType="Magic" if energy else None, hurtType="OnlyEnemyHurt", HurtEffect="MonsterHit")


def _skill(*timelines, rate, reach, wait, number=1, **values):
    """`rate`: percent of the attack that each hit deals; `wait`: its cool-down, a quarter of which runs before the first cast."""
    values = dict(skillId=number, skillRate=100, skillRadius=reach, skillCD=wait, curCDtime=wait / 4, HurtRate=rate, animaEnd=.98,
                  stopXZmoveTime=.9, HurtEffect="MonsterHit") | values
    return el("skills", *timelines, **values)


def volley(bullet, times, muzzles, energy=False):
    return _skill(el("rotationPoints", animaPoint=.3), *_shots(bullet, times, muzzles), rate=70, reach=28, wait=9,
                  attackType="Magic" if energy else None, hurtType="OnlyEnemyHurt")


def pounce():
    return _skill(el("moveMents", animaPoint=.4, force="0 34 62"), el("damagePoints", animaPoint=.72, force="0 0 30"), _shown(.66, "Swipe"),
                  rate=150, reach=18, wait=8, damageR=8, damageAngle=80, stopXZmoveTime=.72)


def slam(radius, energy=False, **values):
    """Marks the ground around it, then strikes all of it."""
    return _skill(el("damagePoints", animaPoint=.62, force="0 0 45"), _shown(0, "Danger"), _spawned(.6, "MonsterQuake"), rate=170, reach=radius - 3,
                  wait=7, damageR=radius, damageAngle=181, damagNohurt=True, marked=True, AnimationSpeedCure=SLAM_WIND_UP,
                  attackType="Magic" if energy else None, **values)


def charge():
    hits = [el("damagePoints", animaPoint=at, force="0 0 40") for at in (.45, .54, .63, .72)]
    return _skill(*hits, _shown(0, "Lane"), _shown(.38, "Charge"), rate=70, reach=28, wait=8, damageR=4.5, damageAngle=90, damagNohurt=True,
                  marked=True, AnimationSpeedCure=CHARGE_WIND_UP)


def blessing(number, creator):
    # The area heals by HurtRateAdd percent of the attack, each second.
    return _skill(_shown(.5, creator), rate=0, reach=34, wait=12, number=number, HurtRateAdd=90)


FAN = ["Muzzle", "MuzzleLeft", "MuzzleRight"]


class Monster:
    def __init__(self, name, key, glyph, colour, states, scale, top, *moves, health=1, attack=1, speed=15, girth=1.6, rest=2, blast=0,
                 ball=None, **info):
        """`top`: the figure's height before `scale`; `rest`: seconds between its attacks; `info`: further values of RoleInfo."""
        self.name, self.key, self.glyph, self.colour, self.states, self.scale, self.top = name, key, glyph, colour, states, scale, top
        self.moves, self.health, self.attack, self.speed, self.girth, self.rest = moves, health, attack, speed, girth, rest
        self.blast, self.ball, self.info = blast, ball, info
        self.template = "Enemy_" + key

    def uses(self, text):
        return any(text in move for move in self.moves)

    @property
    def marks(self):
        """Red on the ground announces its strongest blow, or its last."""
        return self.blast > 0 or self.uses('marked="true"')


BURROWS = dict(ispatrol=True, patroltime=2.5, patrolCd=1, patrolEffect="Furrow")
MONSTERS = [
    Monster("Cave Gnasher", "gnasher", "maggot", "#D9823B", "beast", 3.2, 1.4, blow(6, lunge=24)),
    Monster("Sand Stinger", "stinger", "insect-jaws", "#E8B83A", "stinger", 3.2, 1.6, shot("MonsterSting"), health=.8, speed=13, rest=2.8),
    Monster("Moss Crawler", "crawler", "snail", "#9CC850", "ooze", 3, 1.6, blow(6), health=1.3, attack=1.1, speed=9),
    Monster("Ember Imp", "imp", "small-fire", "#FF6A30", "imp", 2.7, 2, shot("MonsterFire", 24, True), volley("MonsterFire", [.5], FAN, True),
            health=.75, girth=1.2, rest=2.8),
    Monster("Rust Drone", "drone", "gears", "#C0642C", "glider", 2.8, 2.1, shot("MonsterSlug", 28), volley("MonsterSlug", [.45, .6, .75], ["Muzzle"]),
            health=.85, attack=.9, rest=2.6),
    Monster("Frost Mite", "mite", "snowflake", "#9FE6FA", "mite", 2.5, 1.5, blow(5, lunge=24), health=.5, attack=.7, speed=21, girth=1.2, blast=9),
    Monster("Spark Eel", "eel", "snake", "#5F94FF", "serpent", 3.2, 2, blow(8), slam(10, True), **BURROWS),
    Monster("Bone Runner", "runner", "broken-bone", "#E6DFC8", "runner", 2.7, 2.3, blow(7, .45, then=70), blow(7, .45), charge(), health=.9, attack=.85,
            speed=20, girth=1.3, ball=(figures.BONE, "#7A3FC0", .5)),
    Monster("Tar Blob", "blob", "gloop", "#8A58C8", "bursting-ooze", 3.2, 1.3, blow(6), health=1.2, speed=10, girth=2, blast=11),
    Monster("Crystal Turtle", "turtle", "diamond", "#A8ECFF", "turtle", 3.6, 1.7, blow(7), slam(12, True), health=2, speed=8, girth=2.5, rest=2.6,
            neverHurt=True),
    Monster("Night Bat", "bat", "batwings", "#C070D8", "glider", 2.5, 2.3, blow(6, .52, lunge=30), health=.6, attack=.8, speed=22, girth=1.2, rest=1.7),
    Monster("Thorn Brute", "brute", "spikeball", "#6EA044", "brute", 3.2, 2.4, blow(8, .45, push=30, hurt="NormalHurt"), charge(), health=1.8, attack=1.3,
            speed=12, girth=2.3, rest=2.6, ball=("#5E8A3A", "#E8D8A8", .75)),
    Monster("Scrap Golem", "golem", "robot-arm", "#B8622E", "golem", 3.4, 2.5, blow(9, .45, push=36, hurt="NormalHurt"), slam(13), health=2.4, attack=1.4,
            speed=9, girth=2.5, rest=3, neverHurt=True),
    Monster("Comet Wisp", "wisp", "droplets", "#FF9CE8", "glider", 2.6, 2.1, shot("MonsterComet", 28, True), health=.65, attack=1.2, speed=17, girth=1.3,
            rest=3),
    Monster("Lava Hound", "hound", "fox", "#FF8A2A", "hound", 3.2, 1.6, blow(7, lunge=28, then=50), blow(7), pounce(), attack=.9, speed=21),
    Monster("Reef Lurker", "lurker", "tentacle", "#1FC6C0", "serpent", 3.3, 1.7, blow(8), slam(11, True), health=1.4, speed=11, girth=2.1, **BURROWS),
    Monster("Cloud Harpy", "harpy", "seagull", "#BFF0DC", "glider", 2.9, 2.5, shot("MonsterQuill", 24), volley("MonsterQuill", [.45, .7], FAN), health=.9,
            speed=19, rest=2.6),
    Monster("Void Acolyte", "acolyte", "hood", "#8A58D8", "acolyte", 2.7, 2.5, shot("MonsterCurse", 26, True), blessing(1, "Mend"), blessing(2, "Incite"),
            health=1.1, attack=.9, speed=12, girth=1.3, rest=3),
    Monster("Siege Beetle", "siegebeetle", "beetle", "#E0B040", "beetle", 3.9, 1.6, blow(9, push=34, hurt="NormalHurt"), charge(), health=2.2, attack=1.3,
            speed=11, girth=2.7, rest=2.8),
    Monster("Thorn Sapling", "sapling", "dead-tree", "#58B048", "sapling", 2.5, 2.4, blow(6, .45, then=40), blow(6, .45), health=.9, attack=.8, speed=13,
            girth=1.2)]
# Name, key and glyph, for the tables that are named after monsters.
ENEMIES = [(m.name, m.key, m.glyph) for m in MONSTERS]
TROOPS = ("gnasher sapling brute stinger crawler", "bat drone runner eel blob golem", "mite wisp bat lurker turtle",
          "imp hound blob stinger siegebeetle", "harpy wisp drone eel acolyte brute", "runner hound imp acolyte lurker siegebeetle golem")
BULLETS = ["MonsterSting", "MonsterFire", "MonsterSlug", "MonsterComet", "MonsterQuill", "MonsterCurse"]


def troop(chapter):
    """The ids of the plain monsters that live in a chapter (1-6), light ones first."""
    keys = [m.key for m in MONSTERS]
    return [keys.index(key) + 1 for key in TROOPS[chapter - 1].split()]


def marks(monster):
    return MONSTERS[monster - 1].marks


def stronger(monster, tier):
    """The id of a plain monster's fierce (1) or elder (2) kin."""
    return monster + tier * len(MONSTERS)


def pooled():
    """The names that the pool's list needs for these templates."""
    return ([m.template for m in MONSTERS] + ["Remains_" + m.key for m in MONSTERS] + BULLETS + world_bosses.POOLED +
            ["MonsterHit", "MonsterQuake", "MonsterArrival", "MonsterMend", "MonsterIncite", "EnemyBoold", "BossBoold", "bufficon"])


def _field(move, name):
    return float(move.split(' %s="' % name)[1].split('"')[0])


def _template(m):
    reach = _field(m.moves[0], "attackRadius")
    height = m.top * m.scale
    inside, beside = [getattr(figures, m.key)()], []
    if m.blast:
        inside.append(figures.blast_ring(m.blast / m.scale))
    if m.uses('"Swipe"'):
        beside.append(el("monster-swipe", name="Swipe", reach=reach))
    if m.uses("Muzzle"):
        beside += [el("object", name=name, at=xyz(0, 3, 2), turn=turn) for name, turn in zip(FAN, (0, -20, 20)) if m.uses(name)]
    if m.uses('"Danger"'):
        beside.append(el("danger-zone", name="Danger", on=False, radius=_field(m.moves[-1], "damageR"), seconds=MARK_SECONDS, fill="SlowFill"))
    if m.uses('"Charge"'):
        beside.append(el("danger-lane", name="Lane"))
        inside.append(el("monster-charge", m.ball and figures.ball(*m.ball), name="Charge", hides="Hips" if m.ball else "head"))
    if m.info.get("ispatrol"):
        beside.append(el("monster-furrow", name="Furrow"))
    beside += [el("object", el("BuffCreate", effect="Monster" + name), name=name, on=False) for name in ("Mend", "Incite") if m.uses('"%s"' % name)]

    blast = dict(willDeadBoom=True, boomRadius=m.blast, damageBase=220) if m.blast else {}
    info = el("RoleInfo", *m.moves, el("showEffects", el("effectIns", effect="MonsterArrival", pos="Feet"), animaPoint=0),
              el("dead", deadEffect="Remains_" + m.key), roleType="Enemy", attackCD=m.rest, walkSpeed=m.speed, runSpeed=m.speed, stopRadius=reach - 2,
              walkRadius=reach + 6, runRadius=reach + 16, viewRadius=70, drag=160, bodyCenter="Centre", shadow="Shadow",
              buffPoints=["Feet", "Centre", "head"], hitsound="guaiwu-jshugj" if m.info.get("neverHurt") else "guaiwu-ptgj", **blast, **m.info)
    figure = el("object", el("Animator", states="monsters/" + m.states), el("Figure"), el("object", name="head", at=xyz(0, m.top, 0)), *inside, name="Figure", scale=m.scale)
    return el("template", info, el("Mover", radius=m.girth, height=max(5, 2 * m.girth + .2)), el("Walker", speed=m.speed, radius=m.girth, acceleration=120, enabled=False),
              el("Obstacle", radius=m.girth, height=5), figure, el("object", el("BlobShadow", radius=m.girth * 1.3), name="Shadow"), el("object", name="Feet"),
              el("object", name="Centre", at=xyz(0, min(3.5, height * .55), 0)), *beside, name=m.template, layer=9, tag="Enemy")


def _tumbling(m):
    """The body that flies up as its monster is gone; nothing is left of one that blew itself up."""
    return "" if m.blast else el("object", el("Animator", states="monsters/gone", start="Gone"), el("Figure"), getattr(figures, m.key)(), name="Figure",
                                 scale=m.scale)


def _row(number, m, tier):
    prefix, strength = TIERS[tier]
    health, attack = HEALTH * m.health * strength, ATTACK * m.attack * strength
    defence = DEFENCE * strength * (3 if m.info.get("neverHurt") else 1)
    way = 3 if m.uses("Magic") else 2 if m.speed >= 17 or m.uses("Muzzle") else 1
    return dict(RoleID=len(MONSTERS) * tier + number, RoleName=prefix + m.name, RoleIcon="icon:ra-" + m.glyph + m.colour, RoleModel=m.template,
                AttackType=way, Level=1, Quality=tier + 1, HP=round(health), Attack=round(attack, 1), PhysicsDefense=round(defence, 1),
                MagicDefense=round(defence, 1), Dodge=60 if m.states == "glider" else 0, CritChance=20 + 30 * tier, HPInc=round(health * GROWTH, 1),
                AttackInc=round(attack * GROWTH, 2), PhysicsDefenseInc=round(defence / 10, 2), MagicDefenseInc=round(defence / 10, 2),
                Skill=skills.enemy_passives()[number % 4] if tier == 2 else 0)


def make():
    table("Enemy", [_row(i + 1, m, tier) for tier in range(len(TIERS)) for i, m in enumerate(MONSTERS)])
    for m in MONSTERS:
        content_file("templates/Enemy/%s.xml" % m.template, _template(m))
    content_file("sets/battle/monster-remains.xml", el("templates", *[
        el("template", _tumbling(m), name="Remains_" + m.key, use="monster-blast" if m.blast else "monster-remains", c=m.colour, radius=m.blast or m.girth)
        for m in MONSTERS]))
    content_file("parts/battle/old-tree.xml", el("parts", el("part", el("object", el("Animator", states="monsters/tree"), el("Figure"), el(
        "object", name="head", at="0 2.4 0"), figures.old_tree(), scale=5.5), name="old-tree-figure")))
