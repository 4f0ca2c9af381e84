// The power gems that sit in no skin.
#pragma once
#include "gear/SkinPowerGemData.h"
#include "shell/SingleMono.h"

class PowerGemDataManager : public SingleMono<PowerGemDataManager> {
public:
    using Gem = std::shared_ptr<SkinPowerGemData>;

    std::vector<Gem> SkinPowerGemList;

    /// A new gem without attributes; all is 0 when the table lacks the id.
    Gem CreatePowerGem(int id);

private:
    void OnCreated() override;
};
