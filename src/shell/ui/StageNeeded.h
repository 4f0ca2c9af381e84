// Ends its label's text with the stage that opens a feature: "Win stage" becomes "Win stage 1-5".
#pragma once
#include "shell/NewFunction.h"
#include "shell/base/Prelude.h"

class StageNeeded : public Component {
public:
    NewFunction feature{};

private:
    void OnCreated() override;
};
