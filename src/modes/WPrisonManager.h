// The space prison.
#pragma once

class WPrisonManager {
public:
    /// Today's mission is done.
    static void OnSuccess();
};
