/*
 * Closing the chat window from the main panel sends C_EXIT_SERVER.
 */
#include "chat/protocol/Requests.h"
#include "hub/ui/MainPanelManager.h"

void MainPanelManager::CloseChatwindow() { KXGame::GvRequest::Send(KXGame::NetProtocols::C_EXIT_SERVER); }
