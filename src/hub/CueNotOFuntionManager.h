// Tells what a closed feature waits for.
#pragma once

class CueNotOFuntionManager {
public:
    inline static int ShowID = 0;  ///< which notice is shown
};
