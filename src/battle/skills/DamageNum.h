#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

/// A floating number or tag over an actor's head. It follows the head while the battle runs; how it rises,
/// fades and ends is its template's affair.
class DamageNum : public Component {
public:
    Ref<Object> headtarget;
    Ref<Label> NumText;  ///< none on tags
    Vec3 sceenPoint;     ///< the head in pixels; z is its distance
    Vec3 UIpoint;        ///< the same in the space of the screens
    float lift = 0;      ///< how far above that it begins
    std::string name;    ///< its template

    void Init(Ref<Object> target, int num);
    /// One that has just come up for an equal hit takes this one in. `name`: the number's template.
    bool TakesIn(const std::string& name, int num);

private:
    void OnFrame() override;

    float since_ = 0;  ///< game time
    int each_ = 0, sum_ = 0;
};

/// Pops its object up, lets it rise and fades it out. It drifts to where the fewest others are.
class FloatUp : public Component {
public:
    float seconds = 0.8f;
    float rise = 64;  ///< units of the screen
    /// What heroes take goes to the left (-1), what they deal to the right (1), so that a hero's numbers and
    /// those of the foe before him never lie on each other.
    int side = 0;

    void PopAgain() { popAge_ = 0; }

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void Place();
    float Lowered() const;
    // In units, from the screen's lower left corner.
    Vec2 Head() const;
    Vec2 End() const;
    Vec2 FreestDrift() const;

    static constexpr float kUnitsHigh = 720, kUsualWidth = 78;
    inline static List<Ref<FloatUp>> floating_;  ///< those that have their drift
    float age_ = 0, popAge_ = 0;
    Vec2 size_{kUsualWidth, 34};  ///< that it takes
    Vec2 drift_;                  ///< how far aside it ends, and how high it begins
};
