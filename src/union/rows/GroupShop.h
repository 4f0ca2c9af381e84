#pragma once

/// A good of the guild shop; also its saved state.
struct GroupShop {
    int id = 0;
    int type = 0;  ///< 0 the guild's gift, 1 fixed, 2 may be drawn for the day
    int itemid = 0, number = 0, limit = 0;
    int cost_type = 0;  ///< 1 diamonds, anything else gold
    int cost = 0;
};
