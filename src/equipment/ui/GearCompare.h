#pragma once
#include "engine/ui/Label.h"
#include "shell/base/Prelude.h"

struct EquipmentData;
struct HeroData;

/// What a hero wears on a part of the body beside the piece that is looked at, line by line, and the power
/// with either. Gains are green, losses red.
class GearCompare : public Component {
public:
    using Piece = Shared<EquipmentData>;
    List<Ref<Label>> Captions, Worn, Chosen;  ///< the two stats of the part, then the power
    Ref<Object> ChosenRow;

    /// `chosen` none: what is worn is looked at.
    void Show(const Shared<HeroData>& hero, int slot, const Piece& chosen);
};
