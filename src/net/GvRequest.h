// Requests to the game server.
#pragma once
#include "shell/base/Prelude.h"

class GvRequest {
public:
    static void Send(uint32_t moduleMsgId);
};
