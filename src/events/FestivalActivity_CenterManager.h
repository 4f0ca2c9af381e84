// The festival's own window.
#pragma once

class FestivalActivity_CenterManager {
public:
    /// Reads from the server's parameters when the festival begins and ends.
    static void GetActivityTime();
};
