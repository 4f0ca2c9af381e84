"""Made-up players for the developer tools. The rivals of the arena stand in content/phone/service.json."""
from .common import UNIT, table


def make():
    rows = []
    for i in range(60):
        team = [5001 + (i * 7 + k * 13) % 24 for k in range(3)]
        level, power = 5 + i * 55 // 59, 1500 + 900 * i
        values = dict(HP=UNIT * (600 + 160 * i), Attack=UNIT * (50 + 14 * i), PhysicsDefense=20 + 4 * i, MagicDefense=20 + 4 * i, Speed=5,
                      Dodge=6, IgnoreDefense=3, CritChance=10, CritDamage=150, AbnormalCondition=0, ColdDown=0)
        rows.append(
            dict(uid="virtual%02d" % (i + 1), PlayerLv=min(30, level), roleId=team, roleLv=[level] * 3,
                 roleStar=[min(6, 1 + i // 10)] * 3, score=20 * i, power=power, vip=i // 12,
                 **{k: [v] * 3 for k, v in values.items()}))
    table("VirtualData", rows)
