// Lets the player choose a name. The first change is free.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class InputField;
}

class ReNamePanelManager : public BasePanel<ReNamePanelManager> {
public:
    inline static const char* SAVE_CHANGE_NAME = "changNameNum";  ///< 0: the free change is left
    Ref<InputField> input;
    Ref<Object> diamond, free;  ///< what it costs
    std::string Name;           ///< being submitted
    bool canNickName = true;    ///< none is on its way

    void BtnOfSure();
    bool JudgeName(const std::string& name);
    void callback(bool b, const std::string& s);
    /// Takes what is not allowed out of the stored name.
    static void CheckName();
    /// The first run of characters that a name may not have; allowed are Chinese characters, letters, digits
    /// and ",".
    static std::string FirstIllegal(const std::string& name);

protected:
    void _OnEnable() override;

private:
    void KeepName();
    void TellOfName();
};
