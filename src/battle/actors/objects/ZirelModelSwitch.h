#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Animator;
}
class RoleBase;

/// Below an actor with several models. Each time it is shown it changes the actor into another of the forms
/// that its stars have opened, and hides itself again.
class ZirelModelSwitch : public Component {
public:
    List<Ref<Animator>> animator;  ///< by form
    List<float> animatortime;      ///< by form: the normalised time from which the change plays in it
    Ref<RoleBase> Zirel;
    std::string changeAnimaName = "Skill0";

    virtual int getRandom();

protected:
    /// Any of the first `count` forms that is not shown; 0 when there is none.
    int DrawHidden(int count) const;

private:
    void OnShown() override;
};

/// The same among all of the actor's models.
class NormalSwitch : public ZirelModelSwitch {
public:
    int getRandom() override { return DrawHidden(animator.Count()); }
};
