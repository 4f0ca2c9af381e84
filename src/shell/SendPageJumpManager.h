// Tells the maker's analytics how players move between screens and what they press.
// Its source: sdk/log/SendPageJumpManager.cpp.
#pragma once
#include "shell/base/PanelName.h"
#include "shell/base/SingleMono.h"

class SendPageJumpManager : public SingleMono<SendPageJumpManager> {
public:
    /// The normal panel that was shown last; every jump starts there.
    inline static PanelName fromPanelName = PanelName::Null;
    /// Names of panels as the analytics know them; others go by their own name.
    static std::string PageName(PanelName name);

    void SendPageJump(PanelName To);
    /// To a page that is no panel.
    void SendPageJump(const std::string& To);
    void SendButtonLog(const std::string& pageName, const std::string& buttonName);
};
