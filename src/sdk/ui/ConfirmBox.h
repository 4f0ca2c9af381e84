// A question over the whole screen with two buttons.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

class ConfirmBox : public Component {
public:
    Ref<Label> Text;
    Ref<Object> Yes, No;

    /// `canvas` carries it. Without a text for `no` there is only one way out. The box goes before `answer`
    /// runs.
    static Ref<ConfirmBox> Show(Object& canvas, const std::string& text, const std::string& no,
                                const std::string& yes, Callback<bool> answer);
    /// A lasting canvas over everything else.
    static Ref<Object> MakeTopScreen(const std::string& name);
    void BtnOfYes() { Close(true); }
    void BtnOfNo() { Close(false); }

private:
    void Close(bool yes);
    Callback<bool> answer_;
};
