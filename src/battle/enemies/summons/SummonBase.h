#pragma once
#include "shell/base/Prelude.h"

class Nonliving;

/// What a special boss's level has summoned. Its numbers come from the entry that released it.
class SummonBase : public Component {
public:
    float damage = 0;
    int BuffID = 0;            ///< below 1: none
    float Bufflife = 0;        ///< seconds
    float BuffTarget = 0;      ///< a BuffReceiver, as the boss sees it
    float RoteSpeed = 0;       ///< degrees a second
    bool isNonliving = false;  ///< heroes can destroy it
    float NonlivingHp = 0;
    Ref<Nonliving> nonliving;

    void Init(float _damage, float rt, int _BuffID, float _bufflife, float target, float hp);
};
