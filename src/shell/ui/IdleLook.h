// A button with nothing to act on looks blocked, and still takes the press, which may say what is missing.
// Its child "Lock", if it has one, is seen meanwhile.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

class IdleLook : public Component {
public:
    /// For layouts: the button is idle while this label, which tells of what is chosen, is empty, 0 or
    /// hidden,
    Ref<Label> without;
    /// or while this note is seen, which says why there is nothing to do. With neither it always is.
    Ref<Object> during;

    static void Set(Ref<Object> button, bool idle);
    /// Golden, and pressed by Enter; or blue, where another button goes before it.
    static void Lead(Ref<Object> button, bool leads);
    /// The look of another kind of `button`: main, good or plain.
    static void SetKind(Ref<Object> button, const std::string& kind);

private:
    void OnLateFrame() override;
};
