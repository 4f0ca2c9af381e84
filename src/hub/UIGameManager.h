// The game-wide service: grants rewards, enters and leaves battles, shows results.
#pragma once
#include "hub/GameType.h"
#include "hub/OUTPUTTYPE.h"
#include "shell/SingleMono.h"
#include "stages/TOLLGATE_MODE.h"

class UIGameManager : public SingleMono<UIGameManager> {
public:
    inline static int CurrentLevel = 0;
    inline static GameType gameType = GameType::Normal;
    inline static TOLLGATE_MODE tollgateMode = TOLLGATE_MODE::普通;
    inline static bool isInGame = false;

    /// The kind of reward follows from its id.
    void AddAllData(int ID, int Num, OUTPUTTYPE type, int Quality, bool checkEqu);
    void SetPlayData(int ExpData, bool send);
    void OpenPopWindow(const std::string& content, std::function<void()> Sure, std::function<void()> Cancel);
};
