#pragma once
#include "engine/content/TemplateRef.h"
#include "shell/base/Prelude.h"

class RoleBase;
class RoleInfo;

/// A skill object. Each time it is shown it makes clones that fight for its actor, in place of its last ones.
class RoleClone : public Component {
public:
    TemplateRef role;           ///< the clones' template
    Ref<RoleInfo> CloneParent;  ///< left out: the actor above it
    List<Ref<Object>> point;    ///< one clone at each
    Ref<RoleBase> parent;
    float damagebase = 0;  ///< the clones' share of its attack, fixed at the first cast
    List<Ref<Object>> cloners;

private:
    void OnShown() override;
    void MakeClone(const Object& place);
};
