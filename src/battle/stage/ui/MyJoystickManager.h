// Sends the stick, the attack button and the skill buttons to the hero in control.
#pragma once
#include "battle/stage/ui/JoyStick.h"

namespace engine {
class Label;
}
struct HeroData;

class MyJoystickManager : public Component {
public:
    inline static Ref<MyJoystickManager> Instance;
    inline static Shared<HeroData> role;  ///< whose skills the buttons cast
    inline static float donwTime = 0;     ///< when attack was last pressed

    Ref<JoyStick> joystick, joystickTutorial;
    bool isTest = false;  ///< a skill button sends its slot in place of a skill
    Ref<Label> enemyActText;
    Ref<Object> attackButton;  ///< hiding it ends the attacks, as its release would

    void OnJoyStickBegin(Vec2) {}
    void OnJoyStickMove(Vec2 axis);
    void OnJoyStickEnd();
    /// Attacks at once, and again and again until AttackUp.
    void AttackDown();
    void AttackUp();
    void SetAttack();
    void SetSkill(int slot);
    void ControEnemyAct();

private:
    void OnCreated() override;
    void OnHidden() override;
};
