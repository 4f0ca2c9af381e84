#include "chat/ChatManager.h"

void ChatManager::AddChat(Shared<ChatMsg>) { UNBUILT("ChatManager.AddChat"); }
void ChatManager::AddWorldChat(Shared<ChatMsg>, bool, bool) { UNBUILT("ChatManager.AddWorldChat"); }
void ChatManager::AddFamilyChat(Shared<ChatMsg>, bool, bool) { UNBUILT("ChatManager.AddFamilyChat"); }
