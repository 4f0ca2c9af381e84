// How far the player is in each tutorial, stored as "FirstCG_2,teach22_1". Staged keys have a value; flags
// are only there or not.
#pragma once
#include "shell/base/Prelude.h"

class TutorialRecord {
public:
    /// 0 when it never began.
    static int GetTutorial(const std::string& key);
    static void SetTutorial(const std::string& key, int value);
    static bool IsCompleteTutorial(const std::string& key);
    static void ReadData();
    static void SaveData();
    static void ResetData();
    static void ReadTeachOldData();
};
