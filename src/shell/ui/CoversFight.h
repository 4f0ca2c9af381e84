// On what may come up over a fight by itself, like a question: the fight's last blows do nothing there. Every
// panel has it without saying so.
#pragma once
#include "shell/base/Prelude.h"

class CoversFight : public Component {
public:
    /// Nothing is covered before the fight has begun.
    static void Note(Object& page);

private:
    void OnShown() override { Note(Owner()); }
};
