// A button whose feature waits for the story wears a lock until then. It takes the press all the same, which
// says what opens it.
#pragma once
#include "shell/NewFunction.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Image;
}

class StageLock : public Drawn {
public:
    NewFunction feature{};
    Ref<Image> Face;
    Ref<Object> Lock;
    void Draw() override;
};
