// Pushes overlapping actors apart. Only the controlled hero and the enemies count, and only within one cell
// of a three-by-three grid around that hero.
#pragma once
#include "battle/skills/records/BoxArea.h"

class PhysicsCheck : public Component {
public:
    Array<BoxArea, 9> boxareas;  ///< 3 x row (along x) + column (along z)
    List<Ref<RoleBase>> roles;

private:
    void OnFrame() override;
};
