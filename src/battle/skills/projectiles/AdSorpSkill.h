#pragma once
#include "battle/skills/projectiles/ArcherBullet.h"

/// A vortex that drags the other side in and hurts it. It is armed like a bullet, or sits in its caster's
/// template.
class AdSorpSkill : public ArcherBullet {
public:
    TemplateRef trail;  ///< hung on whom it drags
    /// True: pulls towards itself. False: sits on its caster's target and pulls towards the caster.
    bool isThisOrRole = false;
    bool SorpNoDamage = false;
    List<float> damagePoint;  ///< normalised times of the caster's clip
    bool useDmpt = false;     ///< hurts at those times instead of after each phase of pulling
    float addforceTime = 0;   ///< seconds of a phase
    float adsorpRadius = 0;
    float force = 0;

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void SitOnTarget();
    List<Ref<RoleBase>> Caught() const;
    void Pull(RoleBase& foe);
    void HurtAll(bool withData);

    List<Ref<RoleBase>> dragged_;
    float temptime = 0;
    List<float> tempDamagept;
};
