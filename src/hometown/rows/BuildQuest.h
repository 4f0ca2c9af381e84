/*
 * Holds the settings of one expedition task, with its length in minutes and its item ids, numbers
 * and chances in separate lists.
 */
#pragma once
#include <string>

#include "shell/base/Prelude.h"

/// An expedition task.
struct BuildQuest {
    int Id = 0;
    int BuildId = 0;  ///< airport 4..6
    std::string QName;
    int Level = 0, Quality = 0;
    std::string PicName;
    float QProb = 0;
    int Qtime = 0;  ///< minutes
    List<int> Constant, ConstantNum, ConstantProb, ItemId, ItemNum, ItemProb, RareId, RareNum, PareProb;
    List<int> RewardPreview;
    float BigProb = 0;
};
