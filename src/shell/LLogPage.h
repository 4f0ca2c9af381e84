// Reports its page to the page tracker while it is shown. Its source: sdk/log/LLogPage.cpp.
#pragma once
#include "shell/base/Prelude.h"

class LLogPage : public Component {
public:
    int pageId = 0;
    std::string CN_Name;

private:
    void OnShown() override;
    void OnHidden() override;
};
