#pragma once
#include <string>

/// A daily guild task.
struct GroupTaskData {
    int id = 0, task = 0;
    std::string name, describe;
    int task_type = 0, damage = 0, pass_time = 0;
    int day_time = 0;  ///< claims a day
    int diamond = 0, gold = 0, contribution = 0, money = 0;
};
