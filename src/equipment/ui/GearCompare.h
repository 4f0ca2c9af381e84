#pragma once
#include "engine/ui/Label.h"
#include "shell/base/Prelude.h"

struct EquipmentData;
struct HeroData;

/// A piece beside another one for the same part of the body, line by line, and the hero's power with either.
/// Gains are green, losses red.
class GearCompare : public Component {
public:
    using Piece = Shared<EquipmentData>;
    List<Ref<Label>> Captions, Worn, Chosen;  ///< the two stats of the part, then the power
    Ref<Object> ChosenRow;

    /// `worn` none: the slot is empty. `chosen` none: what is worn is looked at.
    void Show(const Shared<HeroData>& hero, int slot, const Piece& worn, const Piece& chosen);
};
