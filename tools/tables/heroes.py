"""Hero, and how heroes grow: stars, levels, breakthroughs and ties."""
from . import skills
from .common import table
from .roster import HEROES, LOOK_NAMES, SKIN_LOOKS, SKINS, fragment, skin_fragment, skin_rarity, skins_of


def part(value, share):
    return round(value * share, 2)


def base_stats(hero):
    _, kind, way, rarity, _, _ = HEROES[hero - 5001]
    kind, way, rarity = int(kind), int(way), int(rarity)
    k = (1 + 0.08 * (rarity - 1)) * (1 + 0.01 * ((hero * 7) % 9 - 4))
    hp = round(k * (0, 620, 520, 480)[way], 1)
    attack = round(k * (0, 46, 52, 56)[way], 1)
    physics = round(k * (0, 26, 18, 14)[way], 1)
    magic = round(k * (0, 16, 18, 26)[way], 1)
    return dict(HP=hp, Attack=attack, PhysicsDefense=physics, MagicDefense=magic,
                AntiMd=2.0 * rarity if way == 3 else 0.0, AntiCri=3.0 * rarity, AntiIgoD=1.0 * rarity,
                AntiCriDmg=2.0 * rarity, HitRate=4.0 * rarity, AntiPd=2.0 * rarity if way == 1 else 0.0,
                Speed=(0.0, 5.0, 6.0, 5.5)[way], Dodge=(0.0, 4.0, 12.0, 6.0)[way], IgnoreDefense=2.0 * rarity,
                CritChance=(0.0, 8.0, 15.0, 10.0)[way], CritDamage=150.0 + 5 * rarity, AbnormalCondition=0.0,
                HPInc=part(hp, 0.11), AttackInc=part(attack, 0.1), PhysicsDefenseInc=part(physics, 0.08),
                MagicDefenseInc=part(magic, 0.08),
                HPWeighing=1.12, AttactWeighing=1.1, HPWeighingsuper=1.16, AttactWeighingsuper=1.14, ColdDown=0.0)


def hero_row(form):
    hero = SKINS.get(form, form)
    name, kind, way, rarity, theme, _ = HEROES[hero - 5001]
    own = form == hero
    look = name if own else SKIN_LOOKS.get(form, LOOK_NAMES[form % len(LOOK_NAMES)])
    fused = {5136: 2071, 5137: 2072, 5138: 2073}
    row = dict(RoleID=form, DebrisID=fused.get(form, fragment(hero)), skins=[hero] + skins_of(hero), RoleName=name,
               RoleIcon=skills.portrait(form), BackIcon=look, RoleModel=skills.form_model(form),
               Describe="%s fights with the power of %s." % (name, theme), Species=int(kind), AttackType=int(way),
               Rarity=int(rarity), SkinLevel=0 if own else 1, SkinRarity=0 if own else skin_rarity(form),
               SkinDebris=0 if own else skin_fragment(form), Level=1, Quality=1)
    row.update(base_stats(hero))
    if form in (5132, 5136, 5137, 5138):  # these forms fight with their own values
        for stat in ("HP", "Attack", "HPInc", "AttackInc"):
            row[stat] = round(row[stat] * 1.15, 2)
    row.update(Ability=0, **skills.skill_columns(form))
    return row


def growth():
    table("Star", [
        dict(Level=q, Sell=500 * q * q, Need=n, MaxLevel=m, Skill1=0, Skill2=0, Skill3=0, Skill4=0, Skill5=0, Skill6=0,
             AttackRatio=r, HPRatio=r, MDRatio=d, PDRatio=d)
        for q, n, m, r, d in [(1, 10, 20, 1.0, 1.0), (2, 20, 30, 1.15, 1.1), (
            3, 40, 40, 1.35, 1.25), (4, 80, 50, 1.6, 1.4), (5, 120, 60, 1.9, 1.6), (6, 180, 80, 2.3, 1.85)]])
    table("HeroLevelUp", [dict(level=n, Exp=round(60 * n**1.6)) for n in range(1, 81)])
    table("HeroBreak", [
        dict(ID=i + 1, Level=60 + i, NeedExp=1000 + 250 * i, Plasma=10 + 2 * i, Debris=5 + i, Coin=20000 + 3000 * i,
             AddExp=[100, 200, 400, 1000], Pro=[50, 30, 15, 5]) for i in range(20)])


def ties():
    table("TiesInfo", [
        dict(RoleID=h, TiesID=[5001 + (h - 5001 + d) % 60
                               for d in (1, 7, 19)], TiesName="Old Friends,Brothers in Arms,Shared Fate")
        for h in range(5001, 5061)])
    table("TiesCondition", [
        dict(ID=10 * (part - 1) + level + 1, Part=part, Condition=part + 1, Level=level, Price=10 * part * (level + 1),
             TiesStone=part * (level + 1)) for part in (1, 2, 3) for level in range(10)])
    table("TiesPlues", [
        dict(Id=part, Level=level, Plues1=level + part, Plues2=max(1, level // 2 + part - 1)) for part in (1, 2, 3)
        for level in range(1, 11)])


def make():
    table("Hero", [hero_row(form) for form in [*range(5001, 5061), *SKINS]])
    growth()
    ties()
