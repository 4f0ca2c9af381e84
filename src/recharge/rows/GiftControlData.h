#pragma once

/// Whether a tab of the gift centre is offered.
struct GiftControlData {
    int GiftId = 0, OffOn = 0;
};
