/*
 * Keeps the open purchases in one preference string, which Begin extends, End shortens and About
 * searches, each reading it afresh.
 */
#include "recharge/OpenOrders.h"

#include "save/MPlayerPrefs.h"

namespace {

constexpr const char* kOpenOrders = "openOrders";  // "44_5004|44_5001"

List<std::string> Read() {
    const std::string text = MPlayerPrefs::GetString(kOpenOrders);
    return text.empty() ? List<std::string>() : List<std::string>(Split(text, '|'));
}

std::string Entry(int chargeId, int about) { return NumberText(chargeId) + "_" + NumberText(about); }

}  // namespace

void OpenOrders::Begin(int chargeId, int about) {
    // Zero stands for a purchase without a subject, so there is nothing to remember.
    if (about == 0) return;
    List<std::string> orders = Read();
    orders.push_back(Entry(chargeId, about));
    MPlayerPrefs::SetString(kOpenOrders, Join(orders, "|"));
}

void OpenOrders::End(int chargeId, int about) {
    if (about == 0) return;
    List<std::string> orders = Read();
    orders.Remove(Entry(chargeId, about));
    if (orders.empty())
        MPlayerPrefs::DeleteKey(kOpenOrders);
    else
        MPlayerPrefs::SetString(kOpenOrders, Join(orders, "|"));
}

List<int> OpenOrders::About(int chargeId) {
    // The underscore belongs to the prefix: without it, charge point 4 would also match "44_5004".
    const std::string point = NumberText(chargeId) + "_";
    // Filled from the front, so "44_5004|44_5001" gives 5001, then 5004 for charge point 44.
    List<int> open;
    for (const std::string& order : Read())
        if (int about = 0; order.starts_with(point) && ParseInt(order.substr(point.size()), about))
            open.insert(open.begin(), about);
    return open;
}
