#include "local/LocalOrders.h"

#include "data/base/JsonValue.h"
#include "engine/platform/Bridge.h"
#include "engine/storage/Preferences.h"
#include "local/LocalBooks.h"

FIELDS(LocalOrders, Component) { OPERATION(Close); }

static constexpr const char* kOrdersKey = "phone.openOrders";

static List<std::string> Orders() {
    const std::string text = Preferences::GetText(kOrdersKey);
    return text.empty() ? List<std::string>() : List<std::string>(Split(text, ','));
}

void LocalOrders::Open(const std::string& chargeId) {
    List<std::string> orders = Orders();
    orders.push_back(chargeId);
    Preferences::SetText(kOrdersKey, Join(orders, ","));
    LocalBooks::Settle();  // the payment, in the same step
    Preferences::Flush();
}

void LocalOrders::CloseAfter(double seconds, const std::string& chargeId) {
    Bridge::SendLater(seconds, Instance()->Owner().Name(), "Close", chargeId);
}

void LocalOrders::Close(std::string chargeId) {
    List<std::string> orders = Orders();
    orders.Remove(chargeId);
    Preferences::SetText(kOrdersKey, Join(orders, ","));
}

void LocalOrders::ReportOpen() {
    const List<std::string> orders = Orders();
    if (orders.empty()) return;
    JsonValue report = JsonValue::Object();
    for (auto& chargeId : orders) report.Set(chargeId, report[chargeId].Int() + 1);
    Bridge::SendLater(0, "DealFailedPay", "MissionOrders", report.ToString());
    for (auto& chargeId : orders) CloseAfter(0, chargeId);
}
