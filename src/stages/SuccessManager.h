// Settles a won stage.
#pragma once

class SuccessManager {
public:
    inline static int levelType = 0;
};
