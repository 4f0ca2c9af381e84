// The stand-in store's orders that were paid but not yet told to the game. They stand in the preferences, so
// that an order and the goods that end it reach the disk in one write.
#pragma once
#include "shell/base/SingleMono.h"

class LocalOrders : public SingleMono<LocalOrders> {
public:
    /// It is on the disk when this returns.
    static void Open(const std::string& chargeId);
    /// Right after the answer that was sent with the same delay.
    static void CloseAfter(double seconds, const std::string& chargeId);
    /// At the start: what an earlier run has left.
    static void ReportOpen();

    void Close(std::string chargeId);
};
