#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Animator;
class Label;
class Walker;
}  // namespace engine

/// The gallery's small arena: figures walk around what stands in their way, and a thrown ball breaks a crate
/// open. The scene is content/devtools/scenes/Arena.xml.
class Arena : public Component {
public:
    Ref<Label> Said;
    Ref<Object> Hand;  ///< where the ball starts
    Ref<Animator> Thrower;
    Ref<Object> Ball;  ///< switched off; each throw copies it
    Ref<Object> Crate;

    void Throw();
    void Back();  ///< to the gallery
    static void Open();

private:
    Routine ThrowNow();
    void OnFirstFrame() override;
};

/// Goes from place to place, and strikes now and then.
class ArenaWalker : public Component {
public:
    Ref<Animator> Figure;
    std::string Strike = "Attack0";
    float Range = 8;  ///< how far from the middle it goes

private:
    Routine Live();
    void OnShown() override;
};

/// Opens when something flies into it, and stands whole again after a while.
class ArenaCrate : public Component {
public:
    Ref<Animator> Figure;
    Ref<Object> Sparks;

private:
    void OnTriggerEnter(Collider& other) override;
    Routine Break();
    bool broken_ = false;
};
