// How a hero is drawn into a slot, a cell or a dragged card, whatever their owner calls the widgets.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shell/base/Prelude.h"

struct HeroData;

/// It does without any widget but the icon.
struct HeroFace {
    Ref<Image> icon{}, race{}, attackType{};
    Ref<Label> level{};
    Ref<Object> stars{};  ///< their parent

    /// None hides the widgets.
    void Show(const Shared<HeroData>& hero) const;
};
