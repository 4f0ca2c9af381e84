// The power gems that sit in no skin.
#pragma once
#include "gear/rows/SkinPowerGemData.h"
#include "shell/base/SingleMono.h"

class PowerGemDataManager : public SingleMono<PowerGemDataManager> {
public:
    using Gem = Shared<SkinPowerGemData>;

    List<Gem> SkinPowerGemList;

    /// A new gem without attributes; all is 0 when the table lacks the id.
    Gem CreatePowerGem(int id);

private:
    void OnCreated() override;
};
