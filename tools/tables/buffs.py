"""The Buffer table, and the ids by which skills name its rows."""
import re

from .common import icon, table

FEET, BODY, HEAD = range(3)  # an actor's buffPoints
STUN, PARALYSIS, SILENCE, FREEZE, FEAR, MIRROR = 1, 2, 3, 6, 7, 8
CLEANSE, GAMBLE, DISPEL, TIME_STOP = 13, 14, 15, 16
SLOW, BURN, EXPOSED, INSPIRED, REGENERATION, SWIFT, POISON, WEAKENED, IRON_SKIN, RAGE = range(21, 31)
STONE_FORM, SPELL_WARD, BLEEDING, FURY, GUARD, AWAKENED, BLESSED, PATIENCE, LAST_STAND, THIRST = range(31, 41)
KEEN_EYE, BLUR, PIERCING, CURSED, FOCUS, SCARS, STEADY, MARKED, SPARK = range(41, 50)
COLOSSUS, CHAMPION = 50, 51  # no buffs: what EnemySetUp.cpp adds to the numbers of bosses
BATTLE_CRY = 52  # not 174: the battle keeps that one from growing with its skill's level
SECOND_LIFE, ARENA = 100, 170
FRESH_STARTS = (114, 125, 142, 161)  # the battle clears cool-downs for exactly these ids

# Name, glyph, what it does, effect with its place, columns.
BUFFS = {
    STUN: ("Stun", "player-pain", "can't move or act", ("Stars", HEAD), dict(Status=1, isBad=1, CD=2)),
    PARALYSIS: ("Paralysis", "lightning-trio", "can't move or act", ("Sparks", BODY), dict(Status=2, isBad=1, CD=2)),
    SILENCE: ("Silence", "interdiction", "can't use skills", ("Seal", HEAD), dict(Status=3, isBad=1)),
    FREEZE: ("Freeze", "ice-cube", "frozen solid", ("Ice", FEET), dict(Status=6, isBad=1, CD=2)),
    FEAR: ("Fear", "player-despair", "runs about in panic", ("Gloom", HEAD), dict(Status=7, isBad=1, CD=3)),
    MIRROR: ("Mirror", "mirror", "attackers take double the damage they deal", ("Mirror", BODY), dict(Status=8, TriggerRate=100)),
    CLEANSE: ("Purity", "droplet-splash", "ends harmful effects and heals 70% of attack a second", ("Mend", FEET),
              dict(Status=13, PerResumeHp=70)),
    GAMBLE: ("Lucky Streak", "dice-six", "each hit deals up to 80% more", ("Power", FEET), dict(Status=14, HurtRate=80)),
    DISPEL: ("Dispel", "recycle", "loses all other effects", ("Seal", HEAD), dict(Status=15)),
    TIME_STOP: ("Time Stop", "stopwatch", "stands still in time", ("Seal", HEAD), dict(Status=16, isBad=1, CD=3)),
    SLOW: ("Slow", "snail", "speed -40%", ("Gloom", FEET), dict(isBad=1, SpeedAdd=-40)),
    BURN: ("Burn", "fire", "loses 40% of the attacker's attack each second", ("Flames", BODY), dict(isBad=1, PerHurt=40)),
    EXPOSED: ("Broken Armour", "cracked-shield", "both defences fall by 80", ("Gloom", HEAD),
              dict(isBad=1, PhysicsDefenseAdd=-80, MagicDefenseAdd=-80)),
    INSPIRED: ("Inspiration", "horn-call", "attack +20%", ("Power", FEET), dict(HurtRate=20)),
    REGENERATION: ("Regeneration", "regeneration", "heals 50% of attack a second", ("Mend", FEET), dict(PerResumeHp=50)),
    SWIFT: ("Swiftness", "feather-wing", "speed +30%", ("Breeze", FEET), dict(SpeedAdd=30)),
    POISON: ("Poison", "poison-cloud", "loses 25% of the attacker's attack each second", ("Venom", BODY), dict(isBad=1, PerHurt=25)),
    WEAKENED: ("Weakness", "broken-bone", "attack -25%", ("Gloom", HEAD), dict(isBad=1, HurtRate=-25)),
    IRON_SKIN: ("Iron Skin", "heavy-shield", "both defences +200", ("Shield", BODY),
                dict(PhysicsDefenseAdd=200, MagicDefenseAdd=200)),
    RAGE: ("Rage", "muscle-up", "attack +40%", ("Power", FEET), dict(HurtRate=40)),
    STONE_FORM: ("Stone Form", "guarded-tower", "immune to physical damage", ("Shield", BODY), dict(Invalidphysics=1)),
    SPELL_WARD: ("Spell Ward", "eye-shield", "immune to spirit damage", ("Mirror", BODY), dict(Invalidmagic=1)),
    BLEEDING: ("Bleeding", "dripping-blade", "loses 20% of the attacker's attack each second", ("Blood", BODY),
               dict(isBad=1, PerHurt=20, IsSuperpose=1)),
    FURY: ("Fury", "flaming-claw", "attack +5% a stack", ("Power", FEET), dict(HurtRate=5)),
    GUARD: ("Guard", "round-shield", "both defences +50 a stack", ("Shield", BODY), dict(PhysicsDefenseAdd=50, MagicDefenseAdd=50)),
    AWAKENED: ("Awakening", "aura", "attack +50%, speed +20%", ("Power", FEET), dict(HurtRate=50, SpeedAdd=20)),
    BLESSED: ("Blessing", "sunbeams", "attack +35%, critical chance +20%", None, dict(HurtRate=35, CritRate=20)),
    PATIENCE: ("Patience", "hourglass", "attack grows by up to 25% over 30 s", None, dict(HurtRate=25, TimeInf=1, MaxTime=30)),
    LAST_STAND: ("Last Stand", "bleeding-hearts", "both defences +300, heals 80% of attack a second", ("Shield", BODY),
                 dict(PhysicsDefenseAdd=300, MagicDefenseAdd=300, PerResumeHp=80)),
    THIRST: ("Thirst", "heart-bottle", "heals by 25% of the damage dealt", ("Blood", BODY), dict(SuckBlood=25)),
    KEEN_EYE: ("Keen Eye", "targeted", "critical chance +6% a stack", None, dict(CritRate=6, Critup=10)),
    BLUR: ("Blur", "player-dodge", "dodge +5% a stack", ("Breeze", FEET), dict(DodgeAdd=5, Dodgeup=10)),
    PIERCING: ("Piercing", "spear-head", "ignores 25% of defence and 60 points more", ("Power", FEET),
               dict(IgnoreDefense=25, AntiPd=60, AntiMd=60)),
    CURSED: ("Curse", "death-skull", "burns, poison and bleeding hurt 60% more", ("Gloom", HEAD), dict(isBad=1, DebuffAdd=60)),
    FOCUS: ("Focus", "overmind", "cool-downs -25%", ("Breeze", FEET), dict(Cooldown=25)),
    SCARS: ("Scars", "crossed-bones", "attack grows with the damage taken, by up to 40%", None, dict(HurtRate=40)),
    STEADY: ("Steadiness", "anchor", "resists critical hits and pierced armour", ("Shield", BODY),
             dict(AntiCri=200, AntiCriD=600, AntiIgoD=200, PhysicsDefenseAdd=80, MagicDefenseAdd=80)),
    MARKED: ("True Aim", "on-target", "hardly ever misses, critical chance +25%", None, dict(HitRate=300, CritRate=25)),
    SPARK: ("Momentum", "energise", "attack +160 a stack", None, dict(AttackAdd=160)),
    COLOSSUS: ("Colossus", "guarded-tower", "both defences +800, attack -75%", None,
               dict(PhysicsDefenseAdd=800, MagicDefenseAdd=800, HurtRate=-75)),
    CHAMPION: ("Champion", "crown", "both defences +400, attack -83%", None,
               dict(PhysicsDefenseAdd=400, MagicDefenseAdd=400, HurtRate=-83)),
    SECOND_LIFE: ("Second Life", "ankh", "rises once more after falling", None, {}),
    114: ("Fresh Start", "cycle", "the first four skills are ready again", ("Breeze", FEET), {}),
    125: ("Second Wind", "cycle", "the first four skills are ready again, speed +20%", ("Breeze", FEET), dict(SpeedAdd=20)),
    142: ("Overdrive", "cycle", "the first four skills are ready again, attack +30%", ("Power", FEET), dict(HurtRate=30)),
    161: ("Clear Mind", "cycle", "the first four skills are ready again, heals 40% of attack a second", ("Mend", FEET),
          dict(PerResumeHp=40)),
    ARENA: ("Arena Rules", "arena", "everybody fights with 30% of their health", None, dict(Type=3)),
    BATTLE_CRY: ("Battle Cry", "wolf-howl", "attack +60%", ("Power", FEET), dict(HurtRate=60)),
}


def told(buff):
    """A buff as a skill's description names it."""
    return "%s (%s)" % (BUFFS[buff][0], BUFFS[buff][2])


def make():
    rows = []
    for number, (name, glyph, does, shown, values) in sorted(BUFFS.items()):
        said = {int(said) for said in re.findall(r"\d+", does)}
        if not said <= {abs(value) for value in values.values()} and number != ARENA:
            raise ValueError("%s says \"%s\", and its columns don't" % (name, does))
        effect, point = shown or ("", -1)
        row = dict(ID=number, Name=name, Describe=does[0].upper() + does[1:] + ".",
                   Icon=icon(glyph, "FF7A7A" if values.get("isBad") else "9CF08A"), Status=0, Type=1, isBad=0, TriggerRate=0,
                   AttackAdd=0, HurtRate=0, ReduceHurtRate=0, SpeedAdd=0, HitAdd=0, DodgeAdd=0, CritRate=0, ConsumeHpRate=0,
                   PerHurt=0, PerResumeHp=0, isRemove=0, ImmuneRound=0, Invalidphysics=0, Invalidmagic=0, Influence=[1] * 21,
                   BuffPoint=point, BuffEffectName=effect and "Buff" + effect)
        rows.append(row | values)
    table("Buffer", rows)
