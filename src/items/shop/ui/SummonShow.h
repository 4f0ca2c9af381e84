// What a summon has brought, as a show before the window of received goods: the chest opens, light in the
// colour of the rarest good shines out of it, and each hero of the two highest grades comes alone. All of it
// is the player's already.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/PanelNeeds.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
class ParticleSystem;
class ProgressBar;
}  // namespace engine
struct HeroData;

inline const PanelName SummonShow_Window = NewPanel("SummonShow_Window");

struct Summoned {
    List<GoodsInfo> goods;
    std::string chest;  ///< its picture: "chest-galaxy"
};

class SummonShow : public BasePanel<SummonShow, About<Summoned>> {
public:
    /// Who comes alone: a hero, or one in a skin.
    struct Star {
        Shared<HeroData> hero;
        GoodsInfo fragments;  ///< all that the summon brought of it
        int rarity;           ///< as ItemGrid frames it, 1 to 6
    };
    /// The best last.
    static List<Star> StarsAmong(const List<GoodsInfo>& goods);
    /// For a Deal: how it shows what came out of that chest.
    static Callback<const List<GoodsInfo>&> Of(std::string chest);

    // ---- set in the layout
    Ref<Object> Chest, Box, Seam, Outburst, Arrival, Model, Goal;
    Ref<Image> Body;
    List<Ref<Image>> Lid;     ///< shut and open
    List<Ref<Image>> Lights;  ///< take the colour of what comes
    List<Ref<ParticleSystem>> Sparks;
    Ref<Label> Name, Grade, Count, Held;
    Ref<Image> GradePlate, Icon;
    Ref<ProgressBar> Bar;

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    Routine Play();
    Routine PlayAndClose();
    void ShineIn(int rarity);
    void Present(const Star& star);
    void ShowProgress(const HeroData& hero, bool isSkin);
};
