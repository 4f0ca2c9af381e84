// A box or a bag that keys open. Its first opens have chances of their own.
#pragma once
#include "items/Deal.h"

struct PrizeTest {
    int PrizeID = 0, PrizeNum = 0;
    int PrizeRate = 0;  ///< a weight
};

class KeyBox {
public:
    static constexpr int kFirstOpens = 11;
    List<PrizeTest> prizes;
    List<PrizeTest> prizesTen;  ///< the weights of the first opens, in the order of `prizes`

protected:
    virtual int Key() const = 0;
    /// How many of the first opens are done.
    virtual int TenTimes() const = 0;
    virtual void SaveTenTimes(int times) = 0;

    /// Keys held.
    int cutNum() const;
    /// Each key draws a prize.
    Deal Opening(int openNum);

private:
    /// Adds a prize to the list.
    void GetLottery(List<GoodsInfo>& goodsInfos);
};
