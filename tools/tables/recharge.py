"""VIP levels and the places where an offer is made."""
from .common import table


def vip():
    money = [6, 30, 68, 128, 328, 648, 1000, 2000, 3500, 5000, 8000, 12000]
    privileges = {1: "", 3: ""}
    rows = []
    for i in range(12):
        n = i + 1
        rows.append(
            dict(vipId=n, totalMoney=money[i], vipName="至尊%d" % n,
                 describNew="Energy limit +%d\\nHero experience x%.1f" % (10 * n, 1 + 0.1 * n),
                 describOld="All privileges of the levels below", awardValue=100 * n * n,
                 freeAwardList="1=%d,2=%d" % (50 * n, 5000 * n), addEnergyCeiling=10 * n, expMulitple=1 + 0.1 * n,
                 coinMulitple=1 + 0.1 * n, addEnergyTimes=1 + n, addPvpTimes=n, addCoinExchangeTimes=n,
                 addSkinRefreshTimes=min(9, n), addPrivilege=privileges.get(n, ""), headBox=n, giftValue=300 * n * n,
                 giftPrice=90 * n * n, giftDiscount="30%", vipGiftList="23=%d,200=%d,18=%d" % (n, 5 * n, 10 * n),
                 addTownTimes=n // 3, addBigboss=n // 4))
    table("Vip", rows)
    table("VipInfo", [
        dict(ID=i, Now="Coins x%.1f" % (1 + 0.1 * i), Next="Next level: [coins x%.1f]" % (1.1 + 0.1 * i))
        for i in range(13)])


def charging():
    table("Charging", [
        dict(ID=i + 1, MapID=m, Point=p, ChargingID=[190, 191], Probability=[20, 10], Num=[2, 1])
        for i, (m, p) in enumerate((m, p) for m in (4, 6, 8, 12, 18) for p in (1, 2))])


def make():
    vip()
    charging()
