/*
 * Fills in a token deal; `shortage` is kept as a bare pointer, so its text must outlive the deal.
 */
#include "items/Trade.h"

#include "shell/base/Say.h"

Deal Trade(const GoodsInfo& tokens, const GoodsInfo& good, const char* shortage, OUTPUTTYPE source) {
    Deal trade;
    trade.price = {tokens};
    trade.goods = {good};
    trade.source = source;
    trade.unpaid = [shortage] { Tell(shortage); };
    return trade;
}
