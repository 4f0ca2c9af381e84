"""The moves that heroes fight with. Each function makes one for a theme: its timelines, the objects that it needs in
its hero's template, and the values of its row in the Skill table.

Times are parts of the move's clip, which content/figures/fighter.xml defines. Lengths are units; a hero is 6 tall.
"{model}" stands for the name of the hero's template.
"""
from . import buffs
from .looks import SHINE
from .markup import el, xyz

# The Skill table's AttackType says what a skill's level adds to.
PHYSICAL, ENERGY, HEALING, FORM_SECONDS, CLONE_PERCENT, BUFF_SECONDS = range(6)
HURT_SKILL, BUFF_SKILL, PASSIVE_SKILL, CAPTAIN_SKILL = 1, 2, 5, 7
CONDITION_SKILL = 7  # the same number as the captain's: only for later steps of a chain, which no panel lists
SELF, OTHER_SIDE = 1, 4
SHOT_RANGE = 28
ALL_ROUND = 181  # a sweep hits what lies strictly within its angle
# The harmful buff of each theme, and its seconds.
AFFLICTIONS = {
    "light": (buffs.SILENCE, 4), "storm": (buffs.PARALYSIS, 2), "steel": (buffs.EXPOSED, 6), "wind": (buffs.SLOW, 4),
    "flame": (buffs.BURN, 4), "frost": (buffs.FREEZE, 2), "star": (buffs.WEAKENED, 5), "void": (buffs.FEAR, 2),
    "earth": (buffs.STUN, 2)}


class Move:
    def __init__(self, theme, clip, seconds, noun="", glyph="", text="", cd=0, rate=0, reach=0, angle=ALL_ROUND, start=0, **fields):
        """`rate` is the percent of attack that each hit deals, and stands for {rate} in `text`.
        `start` is the distance from the target at which the move begins; 0 for one that needs no target."""
        self.theme, self.clip, self.seconds = theme, clip, seconds
        self.noun, self.glyph, self.text, self.cd, self.rate, self.start = noun, glyph, text, cd, rate, start
        self.fields = dict(damageR=reach, damageAngle=angle, animaEnd=.92, stopXZmoveTime=.9, HurtEffect="Hit_" + theme) | fields
        self.row = {}       # columns that differ from a plain damage skill's
        self.points = []    # (timeline, time, element)
        self.objects = {}   # by name
        self.steps = []     # the further moves of a chain
        self.sweeps = False
        self.shoots = False
        self.strikes_by_object = False  # although the timeline has points of damage

    def _point(self, timeline, at, *children, **values):
        self.points.append((timeline, at, el(timeline, *children, animaPoint=at, **values)))
        return self

    def hit(self, *times, push=25, **values):
        self.sweeps = True
        for at in times:
            self._point("damagePoints", at, **dict(force=xyz(0, 0, push)) | values)
        return self

    def shoot(self, bullet, *times, fan=(0,), ahead=2.5, height=3):
        self.shoots = True
        muzzles = [self.anchor("Muzzle%+d_%g" % (angle, ahead), xyz(angle / 30, height, ahead), angle) for angle in fan]
        for at in times:
            self._point("rotationPoints", at - .06)
            self._point("damagePoints", at, isAncher=True, bulletName=self.themed(bullet), firePoint=muzzles, force="0 0 15")
        return self

    def effect(self, name, *times, pos="Feet", **values):
        for at in times:
            self._point("effectPoints", at, el("effectIns", effectName=self.themed(name), pos=pos, **values))
        return self

    def show(self, at, name, /, *children, seconds=0, controlled=False, **values):
        """Switches an object of the hero on. Nothing else switches it off: it ends itself, or after `seconds`.
        `controlled`: only for the hero whom the player controls."""
        name = "%s_%s" % (name, self.theme)
        self.objects[name] = el("object", *children, el("CastTimer", seconds=seconds) if seconds else "", name=name, on=False, **values)
        return self._point("effectPoints", at, **{"OnlyPlayer" if controlled else "effectShow": name})

    def anchor(self, name, at, turn=0):
        self.objects[name] = el("object", name=name, at=at, turn=turn or None)
        return name

    def ring(self, name, radius, places):
        return [self.anchor("%s%d" % (name, i), xyz(x * radius, 0, z * radius)) for i, (x, z) in enumerate(places)]

    def announced(self, at):
        """As a boss's it comes out of a red mark: he holds the clip at `at` until that is full, and it
        stays for as long as he strikes."""
        strikes = [when for timeline, when, _ in self.points if timeline == "damagePoints"]
        first, last = min(strikes), max(strikes)
        radius = self.fields["damageR"]
        name = "Danger%s%g" % (self.clip, radius)
        self.objects[name] = el("danger-zone", el("Announcement", seconds=MARK_SECONDS - (first - at) * self.seconds), name=name, on=False,
                                radius=radius, seconds=MARK_SECONDS + (last - first) * self.seconds, fill="SlowFill")
        return self._point("effectPoints", at, effectShow=name)

    def push(self, at, force):
        return self._point("moveMents", at, force=xyz(0, 0, force))

    def camera(self, at, kind, seconds=None, count=None, power=None):
        return self._point("cameraEffectPoints", at, effectType=kind, effectTime=seconds, sharkCount=count, effectPower=power)

    def shake(self, at, power=.6):
        return self.camera(at, "NormalShark", .22, 10, xyz(power / 2, power, 0))

    def inflict(self, chance=100, buff=None, seconds=0):
        """Shots always carry their buff, so only a sweep takes a chance."""
        buff, seconds = (buff, seconds) if buff else AFFLICTIONS[self.theme]
        self.row |= dict(BuffID=buff, BuffTarget=OTHER_SIDE, BuffRound=seconds, BuffRatio=chance)
        self.text += " %s %s for %d s." % ("Inflicts" if chance == 100 else "%d%% chance of" % chance, buffs.told(buff), seconds)
        return self

    def grant(self, buff, seconds):
        self.row |= dict(SkillType=BUFF_SKILL, AttackType=BUFF_SECONDS, BuffID=buff, BuffTarget=SELF, BuffRound=seconds, BuffRatio=100,
                         HurtRateAdd=[0, 1, 2, 3, 4, 5])
        self.text += " Grants %s for %d s, longer with each level." % (buffs.told(buff), seconds)
        return self

    def levels(self, kind, first, step):
        """`first` is what the skill has at level 1, and stands for {first} in the text."""
        self.text = self.text.replace("{first}", str(first))
        self.row |= dict(AttackType=kind, HurtRateAdd=[first + step * level for level in range(6)])
        return self

    def themed(self, name):
        return "%s_%s" % (name, self.theme)

    @property
    def c(self):
        return SHINE[self.theme]

    def timelines(self):
        return [element for _, _, element in sorted(self.points, key=lambda point: point[:2])]


# What a red mark announces comes after a second and a half: time to see it, to end a blow of one's own, and to leave.
MARK_SECONDS = 1.5
SHAKE = dict(duration=.15, sharkVec="0.2 0.4 0", sharkcout=6)
STEADFAST = dict(damagNohurt=True, isPhysicsMove=False)
UNTOUCHABLE = dict(notChangeState=True, damagNohurt=True, isPhysicsMove=False)


def _volume(size, at="0 3 0"):
    return el("Collider", isTrigger=True, size=size, center=at)


def _afterimages(move, at, seconds):
    return move.show(at, "Afterimages%d" % (seconds * 10), el("BladeControll", blade="^"), seconds=seconds)


# ---- Normal attacks: three steps for each style ----------------------------------------------------------------------
def combo(style, theme):
    if style in ("sword", "hammer"):
        slow, reach, angle = (1, 9, 70) if style == "sword" else (1.2, 10, 100)
        steps = [Move(theme, clip, seconds * slow, reach=reach, angle=angle, start=7, animaEnd=.82, stopXZmoveTime=.5)
                 for clip, seconds in (("Slash", .5), ("Backslash", .5), ("Chop", .7))]
        steps[0].push(.25, 22).hit(.44, push=14).effect("Slash", .38)
        steps[1].push(.25, 22).hit(.42, push=14).effect("Backslash", .36)
        steps[2].push(.2, 28).hit(.47, push=42).effect("Crack", .45, pos="Ahead").shake(.47, .35)
        return steps
    clip, bullet = dict(bow=("Draw", "Arrow"), gun=("Fire", "Shot"), mage=("Point", "Bolt"), priest=("Point", "Bolt"))[style]
    steps = [Move(theme, clip, .62, start=SHOT_RANGE - 2, animaEnd=.9, hurtType=hurt) for hurt in ("None", "None", "NormalHurt")]
    for step in steps:
        step.shoot(bullet, .45).effect("Flash", .44, pos="Hand")
    return steps


# ---- Sword -----------------------------------------------------------------------------------------------------------
def sweep(theme):
    return (Move(theme, "Spin", .8, "Sweep", "spinning-sword", "One full turn that deals {rate} to all enemies around.", 6, 200, 13, start=9)
            .hit(.48, push=40).announced(.28).effect("Spin", .36).shake(.48, .4))


def wave(theme):
    return (Move(theme, "Chop", .8, "Wave", "heat-haze", "Sends out a wave that cuts through all in its way for {rate}.", 9, 260, start=22)
            .shoot("Wave", .46).effect("Crack", .45, pos="Ahead").inflict())


def chain(theme):
    first = Move(theme, "Backslash", .55, "Dance", "dervish-swords",
                 "A cut for {rate}, a whirl that you steer, then a leap that may stun.", 10, 70, 11, 90, 9, canSkillMove=True, **STEADFAST)
    first.push(.2, 30).hit(.42, push=10).effect("Backslash", .36)
    second = Move(theme, "Whirl", 1, "Whirl", "fluffy-swirl", "A steered whirl: three hits of {rate}.", 10, 40, 13, start=9,
                  canSkillMove=True, skillMoveSpeed=20, **STEADFAST)
    second.hit(.3, .5, .7, push=6).effect("Spin", .22, .55, Isparent=True)
    last = Move(theme, "Leap", 1, "Leap", "hammer-drop", "A leap that lands for {rate}.", 10, 110, 14, start=9, **STEADFAST)
    last.hit(.57, push=50).effect("Nova", .55).shake(.57).inflict(30, buffs.STUN, 1)
    first.steps = [second, last]
    return first


def dash(theme):
    move = Move(theme, "Dash", .75, "Dash", "player-dodge", "Dashes through the enemy line and deals {rate} to all on the way.",
                11, 320, start=16, stopXZmoveTime=.68, **STEADFAST)
    move.push(.28, 115).show(.27, "Dash", _volume("9 7 8"), el("PlayerSkillTrgDamage", isShark=True, **SHAKE),
                             el("speed-lines", c=move.c), seconds=.36)
    return _afterimages(move, .3, .3).show(.33, "Blur", el("OpenBlur"), seconds=.22, controlled=True)


def flurry(theme):
    move = Move(theme, "Flurry", 1.5, "Flurry", "kitchen-knives", "Six cuts of {rate} strike enemies near you at random.", 15, 75, 22,
                start=14, **STEADFAST)
    return move.show(.05, "Flurry", el("RandomTargetSkill", prefab=move.themed("Cut"), damagePoint=[.18, .3, .42, .54, .66, .8], **SHAKE),
                     seconds=1.3).effect("Spin", .15)


def awaken(theme):
    move = Move(theme, "Roar", 1.1, "Awakening", "aura", "Takes a golden form for {first} s, longer with each level: %s." % buffs.BUFFS[buffs.AWAKENED][2],
                32, animaEnd=1.2, **UNTOUCHABLE)
    move.row = dict(SkillType=BUFF_SKILL, BuffID=buffs.AWAKENED, BuffTarget=SELF, BuffRatio=100)
    move.objects["Wings_" + theme] = el("light-wings", name="Wings_" + theme, c=move.c, on=False)
    move.show(.45, "Awaken", el("TransSkill"), el("SkillChangeSkimesh", disapears="Wings_" + theme))
    return move.levels(FORM_SECONDS, 10, 1).effect("Cast", .05).effect("Pillar", .42).camera(.4, "OpenUIeffectTianshi").shake(.46)


# ---- Hammer ----------------------------------------------------------------------------------------------------------
def slam(theme):
    return (Move(theme, "Chop", .75, "Slam", "hammer-drop", "Winds up and smashes the ground ahead for {rate}.", 6, 230, 15, 60, 10,
                 havaPre=True, damagNohurt=True).hit(.47, push=45).effect("Blast", .45, pos="Ahead").shake(.47))


def whirl(theme):
    return (Move(theme, "Whirl", 1.8, "Whirlwind", "axe-swing", "Whirls for five hits of {rate}; you can walk meanwhile.", 10, 62, 13,
                 start=10, canMove=True, moveStartAnimapoint=.15, moveEndAnimapoint=.85, damagNohurt=True)
            .hit(.22, .36, .5, .64, .8, push=8).announced(.1).effect("Spin", .18, .33, .48, .63, .76, Isparent=True))


def quake(theme):
    return (Move(theme, "Leap", 1.1, "Quake", "groundbreaker", "A stamp for {rate} that drags enemies in.", 10, 270, 14, start=10, **STEADFAST)
            .hit(.57, force="0 0 5", forceToPt=True, forcePtPower=40).announced(.18).effect("Nova", .55).shake(.57).inflict(60))


def roar(buff, seconds):
    def move(theme):
        return (Move(theme, "Roar", .9, "Roar", buffs.BUFFS[buff][1], "A mighty shout.", 18, **STEADFAST)
                .effect("Cast", .05).effect("Pillar", .42).grant(buff, seconds))
    return move


def battle_cry(theme):
    move = roar(buffs.BATTLE_CRY, 6)(theme)
    move.text = move.text.replace("A mighty shout.", "A shout that costs 8% of full health.")
    move.row |= dict(ConsumeHp=8)
    return move


def maelstrom(theme):
    move = Move(theme, "Float", 2, "Maelstrom", "magnet", "Drags the enemies around your target to you and hits them four times for {rate}.",
                16, 105, start=18, **STEADFAST)
    return move.show(.12, "Maelstrom", el("AdSorpSkill", addforceTime=.33, adsorpRadius=14, force=26, trail=move.themed("Drag"),
                                          hurtEffect=move.themed("Hit"), **SHAKE), el("vortex", c=move.c), seconds=1.55)


def finisher(theme):
    move = Move(theme, "Leap", 1.4, "Cataclysm", "explosion", "Leaps high and lands for {rate} on everything far around.", 26, 650, 22,
                start=14, **UNTOUCHABLE)
    move.hit(.58, push=70).announced(.18).effect("Cast", .05).effect("GreatNova", .56)
    move.camera(.08, "BlackSceen").camera(.12, "ViewChange", .4, 32).camera(.36, "TimeScaleSlow", .35).camera(.44, "TimeRest")
    move.camera(.47, "MotionBlurOpen").camera(.53, "CloseBlackSceen").camera(.56, "ViewChange", .25, 40).shake(.59, 1.4)
    return move.camera(.63, "MotionBlurClose")


def judgement(theme):
    move = Move(theme, "Float", 1.6, "Judgement", "lightning-sword", "Three bolts of {rate} strike all around your target.", 26, 230, 8,
                start=22, **UNTOUCHABLE)
    move.hit(.4, .56, .72, push=5, isLockTarget=True).effect("Cast", .05).effect("Strike", .37, .53, .69, IsLockTarget=True)
    return move.camera(.3, "OpenUIeffectEmo").shake(.4).shake(.56).shake(.72, 1.1)


# ---- Bow -------------------------------------------------------------------------------------------------------------
def split_arrow(theme):
    return (Move(theme, "Draw", .8, "Splinter", "arrow-cluster", "An arrow of {rate} that bursts into three of half its power.", 6, 160,
                 start=SHOT_RANGE).shoot("SplitArrow", .46).effect("Flash", .45, pos="Hand"))


def barbed_arrow(theme):
    return (Move(theme, "Draw", .9, "Barb", "barbed-arrow", "An arrow of {rate} that sticks and hurts four more times for a third of it.", 9,
                 150, start=SHOT_RANGE).shoot("BarbedArrow", .46).effect("Flash", .45, pos="Hand").inflict(buff=buffs.POISON, seconds=4))


def missiles(theme):
    return (Move(theme, "Cast", 1, "Seekers", "hydra-shot", "Three seekers of {rate} hunt from one enemy to the next.", 12, 70, 16,
                 start=SHOT_RANGE).shoot("Missile", .44, fan=(-40, 0, 40)).effect("Cast", .05))


def volley(theme):
    return (Move(theme, "Volley", 1.3, "Volley", "arrow-flights", "Three fans of five piercing arrows, {rate} each.", 15, 55, start=24,
                 damagNohurt=True).shoot("LongArrow", .28, .52, .76, fan=(-24, -12, 0, 12, 24)).effect("Flash", .27, .51, .75, pos="Hand"))


def doubles(theme):
    move = Move(theme, "Roar", 1, "Twins", "double-team",
                "Two doubles fight beside you for 12 s with {first}% of your attack, more with each level.", 30, **STEADFAST)
    points = move.ring("Twin", 6, ((-1, -.3), (1, -.3)))
    move.show(.45, "Twins", el("RoleClone", role="Double_{model}", CloneParent="^", point=points), seconds=.2)
    return move.levels(CLONE_PERCENT, 35, 6).effect("Cast", .05).effect("Pillar", .42)


# ---- Gun -------------------------------------------------------------------------------------------------------------
def shell(theme):
    return (Move(theme, "Fire", .8, "Shell", "cannon-shot", "A shell that hits for {rate} and bursts for as much again.", 6, 110,
                 start=SHOT_RANGE).shoot("Shell", .45).effect("Flash", .44, pos="Hand"))


def bomb(theme):
    return (Move(theme, "Throw", .8, "Bomb", "fire-bomb", "Bowls a bomb that hits for {rate} and blows up for as much again.", 9, 150, start=22)
            .shoot("Bomb", .46))


def barrage(theme):
    move = Move(theme, "Barrage", 1.7, "Barrage", "bullets", "Rapid fire down a lane: about seven hits of {rate} on all in it.", 12, 55,
                start=24, hurtType="OnlyEnemyHurt", **STEADFAST)
    burst = el("object", _volume("6 7 30", "0 3 16"), el("PlayerSkillTrgDamage"), el("autoDestroy", t=.08), el("tracer", c=move.c),
               name="Burst_" + theme, on=False)
    return move.show(.14, "Barrage", el("MachineGun", bulletPre="Burst_" + theme, ShootTime=.15, delay=.15), burst, seconds=1.25)


def sentries(theme):
    move = Move(theme, "Cast", .9, "Sentries", "doubled", "Two spirits stand by for 8 s and shoot for {first}% of your attack, more with each level.",
                18, 100, start=24)
    move.show(.44, "Sentries", el("DivideBodySkill", BodyClon=move.themed("Sentry"), point=move.ring("Sentry", 7, ((-1, .3), (1, .3)))))
    return move.levels(CLONE_PERCENT, 40, 6).effect("Cast", .05)


# ---- Mage ------------------------------------------------------------------------------------------------------------
def orb(theme):
    return (Move(theme, "Cast", .85, "Orb", "crystal-ball", "A great orb rolls through all in its way for {rate}.", 6, 200, start=SHOT_RANGE)
            .shoot("Orb", .44).effect("Cast", .05))


def mire(theme):
    move = Move(theme, "Pray", 1.2, "Field", "circle-of-circles",
                "A field under your target: three hits of {rate}, and for 5 s everybody in it moves at half speed.", 10, 90, 11, start=26)
    move.hit(.42, .6, .78, push=0, isLockTarget=True).effect("Field", .38, IsLockTarget=True)
    return move.show(.2, "Focus", el("AreaDamage", point="{model}/Feet", Framerate=.2), el("rune-circle", c=move.c, radius=4), seconds=.8)


def spire(theme):
    return (Move(theme, "Cast", .9, "Spire", "tesla", "Sets down a crystal that fires five fans of three bolts ahead, {rate} each.", 13, 60,
                 start=20).shoot("Spire", .44, ahead=4).effect("Cast", .05))


def singularity(theme):
    move = Move(theme, "Float", 1.8, "Vortex", "implosion", "Opens a vortex ahead that sucks enemies in. It crushes them three times for {rate}.", 16,
                140, start=22, **STEADFAST)
    move.strikes_by_object = True
    return move.shoot("Vortex", .2, ahead=16, height=0).effect("Cast", .05)


def meteors(theme):
    move = Move(theme, "Float", 2, "Tempest", "burning-meteor", "Eight bolts fall on the ground ahead, {rate} each.", 26, 190, start=20, **UNTOUCHABLE)
    spots = move.ring("Fall", 5, ((0, 2.4), (-1, 3.2), (1, 3.2), (0, 4), (0, 3.2), (0, 1.6)))
    move.show(.1, "Tempest", el("RandomTargetSkill", prefab=move.themed("Strike"), isRandoomPt=True, RandomRadius=8, randomPoints=spots,
                                damagePoint=[round(.25 + .08 * i, 2) for i in range(8)], **SHAKE), seconds=1.7)
    return move.effect("Cast", .05).camera(.2, "OpenUIeffectEmo")


# ---- Priest ----------------------------------------------------------------------------------------------------------
def leech(theme):
    move = Move(theme, "Cast", .85, "Siphon", "bleeding-hearts", "An orb of {rate} that heals you by 40% of its power.", 6, 190, start=SHOT_RANGE)
    move.row = dict(SuckBlood=40)
    return move.shoot("Orb", .44).effect("Cast", .05)


def purify(theme):
    return Move(theme, "Pray", .9, "Prayer", "droplet-splash", "A short prayer.", 14).effect("Pillar", .35).grant(buffs.CLEANSE, 4)


def hex_bolt(theme):
    return (Move(theme, "Point", .8, "Hex", "rune-stone", "Three bolts of {rate}.", 9, 110, start=SHOT_RANGE)
            .shoot("Bolt", .45, fan=(-7, 0, 7)).effect("Cast", .05).inflict(buff=buffs.DISPEL, seconds=1))


def _circle(move, area, at="0 0 0"):
    return move.show(.42, area, el("BuffCreate", effect=move.themed(area)), at=at).effect("Cast", .05)


def spring(theme):
    move = Move(theme, "Pray", 1, "Spring", "health", "A spring heals all friends in it by {first}% of your attack a second for 6 s, more with each level.", 18)
    return _circle(move, "Spring").levels(HEALING, 60, 12)


def scorch(theme):
    move = Move(theme, "Cast", 1, "Brand", "fire-ring", "A circle ahead sears enemies for {first}% of your attack a second for 6 s, more with each level.",
                16, start=18)
    return _circle(move, "Brand", "0 0 12").levels(ENERGY, 80, 15)


def sanctuary(theme):
    move = Move(theme, "Float", 1.4, "Sanctuary", "sun-symbol", "A burst of {rate} all around, and for 8 s a circle that grants %s."
                % buffs.told(buffs.BLESSED), 26, 380, 22, start=16, **UNTOUCHABLE)
    return _circle(move, "Sanctuary").hit(.47, push=50).announced(.2).effect("GreatNova", .45).camera(.3, "OpenUIeffectTianshi").shake(.47, 1)


def standstill(theme):
    return (Move(theme, "Float", 1.4, "Eternity", "stopwatch", "A burst of {rate} all around.", 26, 420, 22, start=16, **UNTOUCHABLE)
            .hit(.47, push=0).announced(.2).effect("Cast", .05).effect("GreatNova", .45).shake(.47, 1).inflict(buff=buffs.TIME_STOP, seconds=3))


# ---- Moves that single heroes have -----------------------------------------------------------------------------------
def charge(theme):
    move = Move(theme, "Flurry", 1.5, "Charge", "lightning-bolt", "Charges in a zigzag from enemy to enemy: three hits of {rate}.", 12, 130, 13,
                start=16, stopXZmoveTime=1, **STEADFAST)
    move.show(.02, "Charge", el("PellanChongjiSkill", Radius=24, force=90, eventPoint=[.1, .36, .62], stopPoint=[.19, .46, .72]),
              el("speed-lines", c=move.c), seconds=1.25)
    return _afterimages(move, .08, 1).hit(.2, .47, .73, push=12).effect("Spin", .17, .44, .7)


def dart(theme):
    return (Move(theme, "Throw", .7, "Dart", "boomerang", "A dart that leaps between enemies: up to five hits of {rate}.", 6, 170, 20, start=26)
            .shoot("Dart", .46))


def dart_wheel(theme):
    move = Move(theme, "Whirl", 1.8, "Blade Wheel", "circular-saw", "Two great darts circle you and cut for {rate} at each of about six passes.",
                24, 120, start=9, hurtType="OnlyEnemyHurt", **UNTOUCHABLE)
    blades = [el("object", _volume("4 7 13", "0 3 8"), el("KesTorDartWeapon", role="^", skill=4, **SHAKE),
                 el("great-dart", c=move.c, at="0 3 10", scale=2.4), turn=turn) for turn in (90, 270)]
    move.show(.12, "Wheel", el("Flare", spin=-800), *blades, seconds=1.35)
    return move.effect("Cast", .03).effect("Nova", .84).camera(.1, "OpenUIeffectTianshi")


def blink(theme):
    move = Move(theme, "Flurry", 1.3, "Ambush", "player-teleport", "Vanishes twice and strikes from behind for {rate} each time.", 9, 150, 12, 100,
                11, **STEADFAST)
    move.show(.02, "Blink", el("KrellaxRushAtkSkill", meshChange=[.12, .24, .52, .64], length=6), seconds=1.1)
    return move.hit(.32, .74, push=6).effect("Puff", .1, .5).effect("Slash", .27).effect("Backslash", .69)


def teleport(theme):
    move = Move(theme, "Flurry", 1.2, "Rift", "kaleidoscope", "Steps through the target and back, with a burst of {rate} on each side.", 12, 180,
                14, start=9, **STEADFAST)
    move.show(.02, "Rift", el("KrellaxTeleportSkill", meshChange=[.12, .24, .52, .64], animationStop=[.1]), seconds=1.2)
    return move.hit(.32, .74, push=4).effect("Puff", .1, .5).effect("Nova", .29, .71)


def rush(theme):
    move = Move(theme, "Roar", .5, "Rampage", "flaming-claw", "Three dashes through the target and a last blow, {rate} each.", 18, 130, start=12,
                **UNTOUCHABLE)

    def point(timeline, at, name):
        return el(timeline, el("effectIns", effect=move.themed(name), pos="{model}/Feet"), animaPoint=at)

    skill = el("KrellaxRushSkill", point("rushEffect", .05, "Puff"), point("endEffect", .55, "Nova"), Length=24, stopTostartLength=16,
               speed=.2, waittime=.1, damageR=14, lastAttackForce=60, trailPoint="{model}/Body", trailPrefab=move.themed("Streak"), **SHAKE)
    return move.show(.4, "Rush", _volume("7 7 7"), el("PlayerSkillTrgDamage"), skill)


def phantoms(theme):
    move = judgement(theme)
    move.noun, move.glyph, move.text = "Phantoms", "spawn-node", "Phantoms rise and call three bolts of {rate} down around your target."
    return move.show(.15, "Phantoms", el("DivideBodySkill", BodyClon=move.themed("Phantom"),
                                         point=move.ring("Phantom", 8, ((-1, .5), (1, .5), (0, -1)))))


def pounce(theme):
    move = Move(theme, "Leap", 1.2, "Pounce", "heavy-fall", "Leaps at the first enemy in reach and lands for {rate}.", 11, 340, 14, start=20,
                stopXZmoveTime=.56, **STEADFAST)
    move.show(.05, "Pounce", el("MVKRandomJumpSkill", getTargetAnimaTime=[.1], TargetRadius=34), seconds=.45)
    return move.push(.2, 80).hit(.58, push=40).effect("Nova", .56).shake(.58, .9)


def great_blade(theme):
    move = Move(theme, "Spin", 1, "Greatblade", "relic-blade", "A blade of light sweeps far around for {rate}.", 9, 300, 22, start=15, **STEADFAST)
    name = "Greatblade_" + theme
    move.objects[name] = el("object", el("DraVikWeapon", TimeLength=.5), el("Flare", spin=-760), el("light-blade", c=move.c), name=name, on=False)
    move.show(.2, "BladeKeeper", el("DravikweaponContrl", weapon=name), seconds=.1)
    return move._point("effectPoints", .23, effectShow=name).hit(.5, push=45).shake(.5)


def clone_ring(theme):
    move = Move(theme, "Leap", 1.2, "Legion", "all-for-one",
                "Four spirits appear in a ring and send waves inwards, stronger with each level; then you land for {rate}.", 15, 160, 14,
                start=8, **UNTOUCHABLE)
    move.show(.3, "Legion", el("DrvkCloneCreat", ClonePrefab=move.themed("Legionary"), disapear="Figure/Size", CloneCount=4,
                               Point=move.anchor("LegionRing", "0 0 17"), CreatRate=.15, actAnimatortime=.5, animShowtime=.42))
    return move.levels(CLONE_PERCENT, 40, 6).effect("Puff", .26).hit(.58, push=45).effect("Nova", .56).shake(.58)


def change_form(component, slot):
    """The hero's template gives the object "FormSwitch" its models."""
    def move(theme):
        made = Move(theme, "Roar", 1.1, "Shift", "moon-sun", "Changes into another form with a burst of {rate}.", 12 if slot == 0 else 22,
                    180 if slot == 0 else 420, 14, start=12, **UNTOUCHABLE)
        made.switch = (component, slot)
        return made._point("effectPoints", .3, effectShow="FormSwitch").effect("Pillar", .22).hit(.5, push=40).effect("Nova", .47).shake(.5)
    return move
