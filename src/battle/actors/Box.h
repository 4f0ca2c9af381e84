// A box in a stage. It counts hits, whatever their damage, and drops coins, a health cup or an item.
#pragma once
#include "battle/actors/RoleBase.h"

class Box : public RoleBase {
public:
    Ref<Animator> anima;
    int cout = 2;                      ///< hits until it breaks
    List<Ref<Renderer>> mesh;          ///< what flashes; left empty, its whole figure
    std::shared_ptr<Material> normal;  ///< worn after a flash; none: each shape's own
    int boxId = 0;                     ///< in the scene-box table; below 1: no row
    int dropId = 0;                    ///< above 0 an item, below 0 a health cup, 0 coins
    int radio = 0;                     ///< chance of the item in percent
    TemplateRef effect;                ///< the item's pick-up
    Ref<Object> gloweffect;
    std::string deadEffect = "Yan";
    Ref<Object> efectPoint;

    using RoleBase::ReceiveAttack;
    void ReceiveAttack(float damage);
    Routine hitflash();

private:
    void OnFirstFrame() override;
    void Break();
    void Drop();
};
