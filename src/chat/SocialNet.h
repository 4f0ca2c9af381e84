// Who the player is to the chat server.
#pragma once
#include "shell/base/Prelude.h"

class SocialNet : public Component {
public:
    inline static Ref<SocialNet> Instance;
    static int GameID();  ///< depends on the store the build is for
    /// Kept between runs.
    static uint64_t UserID();
    static void SetUserID(uint64_t id);
    inline static uint32_t cid = 0, eid = 0;  ///< from the last response's header

    void allEntityLoaded();

private:
    void OnFirstFrame() override;
    inline static uint64_t userId = 0;
};
