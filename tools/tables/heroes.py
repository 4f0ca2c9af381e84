"""Hero, and how heroes grow: stars, levels, breakthroughs and ties."""
from . import skills
from .common import UNIT, table
from .roster import (HERO_IDS, HEROES, LOOK_NAMES, SKIN_LOOKS, SKINS, for_each_hero, fragment, skin_fragment, skin_rarity,
                     skins_of)


def part(value, share):
    return round(value * share, 2)


STORIES = for_each_hero("""
A patrol officer who never learned to look away. His light burns brightest when someone stands behind him.
The fastest scout of the corps. Thunder arrives a moment after he has left.
A drill master in plated armour. He has outlasted every recruit who called him slow.
Raised on a world of endless gales, he reads the wind as others read a map.
Young, loud and hot-headed. He calls it a plan when he runs in first.
The king of the Lumaron. Whole fleets have turned round at the sight of his crest.
She keeps the frozen archives, and what she cannot reason with she puts on ice.
He gave up a crown to guard a single small planet, and has never said why.
A navigator who carries a splinter of a dying star in his chest.
He walked out of a burning city with forty children on his shield.
A smuggler from the dark between the stars, who knows every door that should not exist.
A mercenary with pincers of forged steel. He keeps a contract to the letter.
A warlord who lights his way with the ruins of the last place he visited.
Once a guardian of the light, he went to look at its shadow and did not come back.
Grown from living crystal. Each blow leaves a crack, and each crack a sharper edge.
A fire dancer from a wandering circus, gone before her sparks reach the ground.
A gentle giant that sleeps under hills. It takes being woken very personally.
The storm that ended an empire, and still remembers every name in it.
It hatched in the heart of a black hole and has been hungry ever since.
A beetle the size of a fortress, with about as much interest in stepping aside.
The horned king of the canyons. It settles every question with a run-up.
It hunts beneath the pack ice. The fin is the only warning.
Eight arms, one thought, and no wish to share the deep with anyone.
It nests in volcanoes and treats every visitor as kindling.
Six heroes lent him their strength. In battle he becomes each of them in turn.
Cut off one of its nightmares and two more take its place.
An assassin who sends a polite letter first. Nobody has ever moved house in time.
The exiled prince of a drowned constellation, gathering an army to take it back.
The winter queen. At her fifth star she takes her seat on the crystal throne.
Nobody has seen the face behind the mask, and Yuseth prefers to keep it so.
A beast of the abyss that wears the skulls of those who came to measure it.
The serpent of the polar sea. Sailors take its breath for the northern lights.
Two heads that agree on nothing, except that everything should burn.
A mountain that grew tired of being climbed.
She commands the tides of nine oceans, and the patience of none.
The first guardian, woken from legend. He grows only through deeds worthy of him.
A duellist who sheathes lightning. His fights are over before the flash fades.
Death only made the canyon king lighter on its hooves.
A sky hunter whose dive splits the clouds for miles.
A scientist who fuses captured monsters into new bodies for himself, each with a strength of its own.
The hungry one, rebuilt in steel by someone who should have known better.
The abyss crowned its worst, and it has not been challenged since.
A courier of the high winds, who heals the wounded she passes on her rounds.
The last sentry of a fallen gate. He has not been told to stand down.
She studies the silence of comets and can pass it on to a whole battlefield.
A walking thicket with a soft spot for birds and none for woodcutters.
A raven-cloaked spy, who sells secrets to both sides and fights for the poorer.
She has seen how every battle ends, and comes along for the parts that surprise her.
It bathes in lava and leaves footprints of glass.
Raised by sky wolves, he still fights best with a pack at his side.
He read the forbidden book to the end. Now it reads him.
She weaves the threads of fate, and is not above tying a few knots.
His shield is the door of the temple he swore never to leave unguarded.
A wyvern that rides the front of the storm and arrives with the first bolt.
A night flyer who steals lanterns, purses and now and then a victory.
He once outran his own arrow, and has been insufferable since.
Where it spreads its wings, summer is postponed.
A living geode: dull outside, dazzling within, and very hard all through.
The smith of the corps. He tests each hammer himself, on whatever is attacking.
Flowers open where she walks, even on the decks of warships.
""".strip().split("\n"), "STORIES of heroes.py")
FORM_DEBRIS = {5136: 2071, 5137: 2072, 5138: 2073}
OWN_STATS = (5132, 5136, 5137, 5138)
# Partners of ties are heroes whose fragments the story gives.
PARTNERS = [hero for hero in range(5001, 5025) if int(HEROES[hero - 5001][3]) < 4]
TIE_NAMES = (("Old Friends", "Childhood Oath", "A Life Owed", "Shared Rations", "Long Patrol"),
             ("Back to Back", "Shield Wall", "Brothers in Arms", "The Last Gate"),
             ("Worthy Rivals", "Shared Fate", "Twin Strike"))


def level_up_exp(level):
    """Experience for leaving a level. The first ten come with the first chapter; then the curve gets steeper."""
    return round(60 * level**1.6 * max(1, level / 10)**0.9)


# Who can lead the first team, in health and attack: all three are to win alike, and a staff or a club has a harder
# start than a sword.
LEADERS = {5015: (0.95, 0.94), 5016: (1.42, 1.23), 5017: (1.1, 1.08)}


def base_stats(hero):
    """A rating r counts as r / (r + 1000): 110 is a tenth. Critical hits are never rarer than 5 percent."""
    _, _, way, tier, _, _ = HEROES[hero - 5001]
    way, tier = int(way), int(tier)

    def by_way(power, agile, energy):
        return (power, agile, energy)[way - 1]

    k = (1 + 0.08 * (tier - 1)) * (1 + 0.01 * ((hero * 7) % 9 - 4))
    health, might = LEADERS.get(hero, (1, 1))
    hp = round(UNIT * k * health * by_way(620, 520, 480), 1)
    attack = round(UNIT * k * might * by_way(46, 52, 56), 1)
    physics = round(k * by_way(26, 18, 14), 1)
    magic = round(k * by_way(16, 18, 26), 1)
    return dict(HP=hp, Attack=attack, PhysicsDefense=physics, MagicDefense=magic,
                AntiMd=by_way(0, 0, 2) * tier, AntiCri=3 * tier, AntiIgoD=tier, AntiCriDmg=2 * tier, HitRate=4 * tier,
                AntiPd=by_way(2, 0, 0) * tier, Speed=by_way(5, 6, 5.5), Dodge=round(k * by_way(20, 50, 30)),
                IgnoreDefense=2 * tier, CritChance=round(k * by_way(70, 100, 85)), CritDamage=150 + 5 * tier,
                AbnormalCondition=0, HPInc=part(hp, 0.11), AttackInc=part(attack, 0.1),
                PhysicsDefenseInc=part(physics, 0.08), MagicDefenseInc=part(magic, 0.08),
                HPWeighing=1.12, AttactWeighing=1.1, HPWeighingsuper=1.16, AttactWeighingsuper=1.14, ColdDown=0)


def hero_row(form):
    """Rarity is a grade: 1 is the best, the roster's tier 4."""
    hero = SKINS.get(form, form)
    name, kind, way, tier, _, _ = HEROES[hero - 5001]
    own = form == hero
    look = name if own else SKIN_LOOKS.get(form, LOOK_NAMES[form % len(LOOK_NAMES)])
    row = dict(RoleID=form, DebrisID=FORM_DEBRIS.get(form, fragment(hero)), skins=[hero] + skins_of(hero), RoleName=name,
               RoleIcon=skills.portrait(form), BackIcon=look, RoleModel=skills.form_model(form),
               Describe=STORIES[hero - 5001], Species=int(kind), AttackType=int(way),
               Rarity=5 - int(tier), SkinLevel=0, SkinRarity=0 if own else skin_rarity(form),
               SkinDebris=0 if own else skin_fragment(form), Level=1, Quality=1)
    row.update(base_stats(hero))
    if form in OWN_STATS:
        for stat in ("HP", "Attack", "HPInc", "AttackInc"):
            row[stat] = round(row[stat] * 1.15, 2)
    row.update(Ability=0, **skills.skill_columns(form))
    return row


def growth():
    # Quality 6 ends at level 60, where breakthrough takes over. At 60 a hero can't advance, so the others end below.
    stars = [(10, 20, 1.0, 1.0), (20, 30, 1.15, 1.1), (40, 40, 1.35, 1.25), (80, 50, 1.6, 1.4), (120, 55, 1.9, 1.6),
             (180, 60, 2.3, 1.85)]
    table("Star", [
        dict(Level=quality, Sell=500 * quality**2, Need=need, MaxLevel=cap, Skill1=0, Skill2=0, Skill3=0, Skill4=0,
             Skill5=0, Skill6=0, AttackRatio=might, HPRatio=might, MDRatio=defence, PDRatio=defence)
        for quality, (need, cap, might, defence) in enumerate(stars, 1)])
    table("HeroLevelUp", [dict(level=level, Exp=level_up_exp(level)) for level in range(1, 81)])
    table("HeroBreak", [
        dict(ID=i + 1, Level=60 + i, NeedExp=400 + 50 * i, Plasma=10 + 2 * i, Debris=3 + i // 3, Coin=20000 + 3000 * i,
             AddExp=[100, 150, 200, 400, 1000], Pro=[60, 25, 10, 4, 1]) for i in range(20)])


def ties_row(hero):
    others = [partner for partner in PARTNERS if partner != hero]
    return dict(RoleID=hero, TiesID=[others[(hero + step) % len(others)] for step in (0, 7, 13)],
                TiesName=",".join(names[hero % len(names)] for names in TIE_NAMES))


def ties():
    table("TiesInfo", [ties_row(hero) for hero in HERO_IDS])
    table("TiesCondition", [
        dict(ID=10 * (part - 1) + level + 1, Part=part, Condition=part + 1, Level=level, Price=10 * part * (level + 1),
             TiesStone=part * (level + 1)) for part in (1, 2, 3) for level in range(10)])
    table("TiesPlues", [
        dict(Id=part, Level=level, Plues1=3 + 2 * level, Plues2=2 + level) for part in (1, 2, 3)
        for level in range(1, 11)])


def make():
    table("Hero", [hero_row(form) for form in [*HERO_IDS, *SKINS]])
    growth()
    ties()
