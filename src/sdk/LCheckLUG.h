// A lasting object of the SDK.
#pragma once
#include "shell/base/Prelude.h"

class LCheckLUG : public Component {
public:
    inline static Ref<LCheckLUG> instance;

private:
    void OnFirstFrame() override;
};
