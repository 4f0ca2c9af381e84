/*
 * Loads the payment table and answers lookups for charge points and offers. Initialize takes the
 * first configuration text it finds, parses it and fills three maps: charges by id, items by id,
 * and offers by their own id. The maps are replaced together and only after a successful read.
 * Lookups return none for an unknown id.
 */
#include "sdk/pay/LPaymentConfigManager.h"

#include "sdk/KXSDKManager.h"
#include "sdk/LChannelID.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/SDKConfigFile.h"

void LPaymentConfigManager::Initialize() {
    std::string channel = LChannelID::Current();
    LLog::d("Initialize 1");
    LLog::d("Initialize 2>" + channel);
    std::string symbol = KXSDKManager::GetChannelSymbol(LBaseData::gameChannel);
    // In this order: the channel's own, its adapter's, everybody's.
    std::string names[] = {std::string(CFG_NAME) + "-v" + Lower(channel),
                           std::string(CFG_NAME) + "-v" + symbol, CFG_NAME};
    std::string text;
    // The first text that is not empty ends the search. It is parsed only afterwards, so an
    // unreadable one does not lead on to the next name.
    for (int i = 0; i < 3 && text.empty(); i++) {
        LLog::d("Initialize " + std::to_string(3 + i) + ">" + names[i]);
        text = SDKConfigFile::Text(names[i]);
    }
    LLog::d("Initialize 6");
    LPayConfigs read;
    LLog::d("Initialize 7");
    // Parsing goes into a local value, so a failed read leaves the earlier tables untouched.
    if (!SDKConfigFile::ReadPayConfigs(text, read)) {
        Log::Error("no readable pay configuration");
        return;
    }
    LLog::d("Initialize 8");
    // The SDK may report its start more than once.
    charges.clear();
    configs.clear();
    _payItems.clear();
    LLog::d("Initialize 9>" + std::to_string(read.charges.size()));
    // Must precede the items: their Init looks up yuan prices through GetCharge and would find
    // none.
    for (auto& charge : read.charges) charges[charge->cId] = charge;
    LLog::d("Initialize 10>" + std::to_string(read.items.size()));
    for (auto& item : read.items) {
        configs[item->itemId] = item;
        item->Init();
        for (auto& offer : item->datas) {
            // Offers without a positive id can be reached only through their item.
            if (offer->id <= 0) continue;
            if (_payItems.count(offer->id)) LLog::w("计费价格信息ID有冲突：" + std::to_string(offer->id));
            // On a clash the later offer takes the id, while both stay in their items' lists.
            _payItems[offer->id] = offer;
        }
    }
}

Shared<LChargeItem> LPaymentConfigManager::GetCharge(int chargeId) {
    auto found = charges.find(chargeId);
    return found == charges.end() ? nullptr : found->second;
}

Shared<LPayConfigItem> LPaymentConfigManager::GetPayConfig(int itemId) {
    auto found = configs.find(itemId);
    return found == configs.end() ? nullptr : found->second;
}

Shared<LPayItem> LPaymentConfigManager::GetPayConfigItem(int itemId, int count, DealPayReason reason,
                                                         bool forceMath) {
    Shared<LPayConfigItem> config = GetPayConfig(itemId);
    if (!config) return nullptr;
    Shared<LPayItem> largest;
    for (auto& offer : config->datas) {
        if (offer->isBuy != static_cast<int>(reason)) continue;
        // The offers are sorted by count, so the first match is the smallest that suffices. With
        // 10, 50 and 100 on offer, a wish for 30 gives 50; forceMath accepts an equal count only.
        if (forceMath ? offer->count == count : offer->count >= count) return offer;
        // Ends as the biggest offer of this kind: a wish for 200 gives 100 for item 1 or 2, and
        // none for other items.
        largest = offer;
    }
    // Of diamonds and coins the player simply gets as many as there are on offer.
    return (itemId == 1 || itemId == 2) && !forceMath ? largest : nullptr;
}
