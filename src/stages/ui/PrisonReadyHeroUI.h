#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
struct HeroData;

/// One slot of a team that is about to fight; the part `ready-hero` carries it.
class PrisonReadyHeroUI : public Component {
public:
    Ref<Object> PRHeroGo;  ///< its name ends in "_" and the slot's number from 1
    Ref<Image> PRHeroIcon;
    Ref<Image> PRHeroNature;  ///< the attack type
    Ref<Image> PRHeroRace;
    Ref<Object> PRHeroStars;  ///< their parent
    Ref<Object> ArrowImg;     ///< a dragged hero may be dropped here
    Ref<Label> HeroLevel;

    /// None leaves it empty.
    void Show(const Shared<HeroData>& hero);
};
