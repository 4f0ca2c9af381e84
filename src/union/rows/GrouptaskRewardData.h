#pragma once

/// A reward for the day's contribution.
struct GrouptaskRewardData {
    int id = 0;
    int degree = 0;  ///< contribution needed
    int item = 0, number = 0;
};
