#pragma once
#include "shell/ui/BasePanel.h"

class WSweepManager : public BasePanel<WSweepManager> {
public:
    static constexpr int kStory = 1, kHalvero = 2, kSabreth = 3, kQuenmar = 4;
    static constexpr int SABRETH_LEVEL = 601;
    inline static bool isSabrethLevel = false;
    static void OnShow(int _tollType);
    static void ClearData();
    static void ReduceRemainNum();
};
