/*
 * Keeps the player's chat id in memory and in the preferences, and asks the server for the
 * player's information when a socket is bound.
 */
#include "chat/SocialNet.h"

#include "chat/NetworkManager.h"
#include "chat/protocol/Requests.h"
#include "engine/storage/Preferences.h"
#include "sdk/GoogleSymble.h"

FIELDS(SocialNet) { OPERATION(allEntityLoaded); }

void SocialNet::OnFirstFrame() { Instance = this; }

int SocialNet::GameID() { return GoogleSymble::isGoogle() ? 100050 : 333; }

uint64_t SocialNet::UserID() {
    // 0 means not read yet, so while no id is stored each call looks again.
    if (userId == 0) ParseUInt64(Preferences::GetText("KxPlayerKey", "0"), userId);
    return userId;
}

void SocialNet::SetUserID(uint64_t id) {
    // Spares the write and the flush when nothing changes.
    if (id == userId) return;
    userId = id;
    Preferences::SetText("KxPlayerKey", std::to_string(id));
    Preferences::Flush();
}

void SocialNet::allEntityLoaded() {
    if (NetworkManager::Connector && NetworkManager::Connector->Socket())
        KXGame::GvRequest::Send(KXGame::NetProtocols::C_UI_LOAD_PLAYER_INFORMATION, "whibssswww",
                                {std::string()});
}
