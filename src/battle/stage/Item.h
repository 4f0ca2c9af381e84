// A pickup: thrown up, it bounces, waits, and flies to the hero who comes near.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Mover;
}

enum class DropItemType { Adhp = 0, Coin = 1, Box = 2 };

class Item : public Component {
public:
    DropItemType type = DropItemType::Coin;
    int dropid = 0;           ///< the item in a Box
    float Gravity = 180;      ///< units a second squared
    float dumpY = 0.5f;       ///< part of the falling speed that a bounce keeps
    float dumZ = 12;          ///< forward braking, units a second squared
    float absorbRadius = 20;  ///< from this distance on it flies to the hero
    float speed = 60;         ///< of that flight

    /// The battle is won: what is near the hero counts at once, though it is still on its way.
    static void CreditInReach();

private:
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;
    void FallDown();
    void SpeedMove();
    void Credit();

    Ref<Mover> control;
    float curSpeedY = 0, curSpeedZ = 0;
    bool isOnGround = false, falldown = false, abSorb = false;
    bool isOver = false;  ///< it counts no more
};
