/*
 * Builds an index of charge points by id from the list set on the scene object and answers lookups
 * from it. The index is static, so GetPayItem needs no instance, but it finds nothing until
 * OnCreated has run.
 */
#include "sdk/pay/O3DPayConfig.h"

FIELDS(PayItem) {
    FIELD(chargeId);
    FIELD(isMonthly);
    FIELD(displayName);
    FIELD(gpName);
    FIELD(gpPrice);
    FIELD(miName);
    FIELD(miPrice);
    FIELD(iosName);
    FIELD(iosPrice);
}
FIELDS(O3DPayConfig) {
    FIELD(GPPayItems);
    FIELD(isMIPay);
}

void O3DPayConfig::OnCreated() {
    Owner().SetLasting();
    // An empty list leaves the shared index as an earlier object filled it.
    if (GPPayItems.empty()) return;
    payIndexMaps.clear();
    for (const PayItem& item : GPPayItems) {
        if (item.gpName.empty() && item.iosName.empty()) continue;
        // Stores a copy; with a repeated chargeId the last entry wins.
        payIndexMaps[item.chargeId] = MakeShared<PayItem>(item);
        Log::Info(std::to_string(item.chargeId) + " " + item.displayName + " " + NumberText(item.gpPrice));
    }
}

Shared<const PayItem> O3DPayConfig::GetPayItem(int chargeId) {
    auto found = payIndexMaps.find(chargeId);
    Shared<const PayItem> item = found == payIndexMaps.end() ? nullptr : found->second;
    Log::Info("GetPayItem:" + std::to_string(chargeId) + (item ? " " + item->displayName : ""));
    return item;
}

bool O3DPayConfig::IsMIPay() {
    Ref<O3DPayConfig> config = World::FindFirst<O3DPayConfig>();
    return config && config->isMIPay;
}
