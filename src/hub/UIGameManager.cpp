#include "hub/UIGameManager.h"

void UIGameManager::AddAllData(int, int, OUTPUTTYPE, int, bool) { UNBUILT("UIGameManager.AddAllData"); }
void UIGameManager::SetPlayData(int, bool) { UNBUILT("UIGameManager.SetPlayData"); }
void UIGameManager::OpenPopWindow(const std::string&, std::function<void()>, std::function<void()>) {
    UNBUILT("UIGameManager.OpenPopWindow");
}
