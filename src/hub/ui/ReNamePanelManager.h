// Lets the player choose a name. The first change is free.
#pragma once
#include "hub/Nickname.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class InputField;
}

class ReNamePanelManager : public BasePanel<ReNamePanelManager>, public Nickname {
public:
    Ref<InputField> input;
    Ref<Object> diamond, free;  ///< what it costs
    std::string Name;           ///< being submitted
    bool canNickName = true;    ///< none is on its way

    void BtnOfSure();
    bool JudgeName(const std::string& name);
    void callback(bool b, const std::string& s);

protected:
    void _OnEnable() override;
};
