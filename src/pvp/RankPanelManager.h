// Rank lists.
#pragma once

class RankPanelManager {
public:
    /// Daily reset: worship of today.
    static void ClearData();
};
