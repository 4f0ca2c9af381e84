// Small components for effect templates. Each works on its own object and what is below it.
#pragma once
#include "engine/content/TemplateRef.h"
#include "shell/base/Prelude.h"

namespace engine {
class Animator;
class LineRenderer;
class ParticleSystem;
class Renderer;
}  // namespace engine

// ---- Particles

/// Its particles go on in slow motion and in a pause.
class ParticleIgnoreTimeScale : public Component {
    void OnCreated() override;
};

/// Takes one of two placements, by whether the controlled hero faces away from the viewer.
class ParticleMirror : public Component {
public:
    Vec3 origanlPt, origanlAngle, leftPt, leftAngle;

private:
    void OnShown() override;
};

/// Mirrors its object likewise, and tells its material the place and the scale for each camera.
class ParticleScaling : public Component {
    void OnCreated() override;
    void OnShown() override;
};

/// Notes how its particles start, so that a tool can scale them. The last one to begin counts.
class ParticleSize : public Component {
public:
    /// Always from the noted values.
    static void ScaleParticleSystem(float scale);

private:
    struct Start {
        Ref<ParticleSystem> system;
        float OldStartSize, OldStartSpeed, OldStartRotation, OldgravityModifier;
    };
    inline static List<Start> particles;
    void OnFirstFrame() override;
};

/// Lifts its particles over other see-through things.
class ResetParticleRenderSort : public Component {
    void OnCreated() override;
};

class ParticleDelay : public Component {
public:
    float m_delayTime = 0, m_preDelay = -1;

private:
    void OnFirstFrame() override { m_preDelay = m_delayTime; }
};

class ParticleLayer : public Component {};

// ---- Materials

/// Scrolls its texture.
class ChangeMaterialOffest : public Component {
public:
    float x = 0, y = 0;  ///< texture widths a second
    Vec2 V2;

private:
    void OnFrame() override;
};

class ChangeSortingOrder : public Component {
public:
    int WantLayer = 0;

private:
    void OnCreated() override;
};

/// Plays its texture as a sheet of pictures, from the upper left, at each showing.
class weaponanima : public Component {
public:
    float t = 0;       ///< seconds for each picture
    int x = 1, y = 1;  ///< columns and rows
    float delay = 0;

private:
    void OnShown() override { StartRoutine(Play()); }
    Routine Play();
};

/// A tether from its object to the controlled hero.
class Line : public Component {
public:
    float distance = 1;  ///< length of one repeat of the texture

private:
    void OnFrame() override;
};

// ---- Flat figures

/// Starts its figure's first state a while after each showing.
class SpineAnimationControll : public Component {
public:
    Ref<Animator> animaion;
    bool isLoop = false;
    float delayTime = 0;
    float speed = 1;
    void Play();

private:
    void OnShown() override { CallLater("Play", delayTime); }
    void OnFrame() override;
    int playedAt_ = -1;  ///< frame
};

/// Puts a copy of each template under its point, one a frame.
class SpineCreat : public Component {
public:
    List<TemplateRef> prefabs;
    List<Ref<Object>> points;

private:
    void OnFirstFrame() override { StartRoutine(Create()); }
    Routine Create();
};

// ---- Objects

/// Hides its object and all below it for a while, at its first showing only.
class Delay : public Component {
public:
    float delayTime = 1;
    void DelayFunc();

private:
    void OnFirstFrame() override;
};

/// Its object exists only above the lowest quality.
class DestroyEffect : public Component {
    void OnShown() override;
};

/// Turns about the vertical, 100 degrees a second.
class Rotate : public Component {
public:
    Vec3 angle;

private:
    void OnFirstFrame() override { angle = Owner().Rotation().Angles(); }
    void OnFrame() override;
};

/// Turns about its own upward axis, one degree a frame.
class Rotation : public Component {
    void OnFrame() override;
};

/// Has the height of `root` while that is above `rootY`, and else `myY`.
class CorrectPos : public Component {
public:
    Ref<Object> root;
    float rootY = 0, myY = 0;

private:
    void OnFrame() override;
};

/// Shows the first child of whatever has this tag, for as long as that is inside its trigger.
class CheckCollider : public Component {
public:
    std::string Tag;

private:
    void OnTriggerEnter(Collider& other) override { Mark(other, true); }
    void OnTriggerLeave(Collider& other) override { Mark(other, false); }
    void Mark(Collider& other, bool inside) const;
};
