/*
 * Keeps the player's id in memory with a copy in Preferences, and picks the game's id by store.
 */
#include "net/SocialNet.h"

#include "engine/storage/Preferences.h"
#include "sdk/ui/GoogleSymble.h"

FIELDS(SocialNet) { OPERATION(allEntityLoaded); }

void SocialNet::OnFirstFrame() { Instance = this; }

int SocialNet::GameID() { return GoogleSymble::isGoogle() ? 100050 : 333; }

uint64_t SocialNet::UserID() {
    // 0 means not loaded yet, so a missing or unreadable record is looked up again at the next
    // call.
    if (userId == 0) {
        int64_t saved = 0;
        if (ParseInt64(Preferences::GetText("KxPlayerKey", "0"), saved))
            userId = static_cast<uint64_t>(saved);
    }
    return userId;
}

void SocialNet::SetUserID(uint64_t id) {
    if (id == userId) return;
    userId = id;
    Preferences::SetText("KxPlayerKey", std::to_string(id));
    Preferences::Flush();
}

void SocialNet::allEntityLoaded() { UNBUILT("SocialNet.allEntityLoaded"); }
