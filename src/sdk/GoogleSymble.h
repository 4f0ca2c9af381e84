// Whether this is the overseas store's build, and a debug build. Set on the object of the scene.
#pragma once
#include "shell/base/Prelude.h"

class GoogleSymble : public Component {
public:
    bool configIsGoogle = false, configIsDebug = false;
    // False until the scene's object was created.
    static bool isGoogle() { return _isGoogle; }
    static bool isDebug() { return _isDebug; }

private:
    void OnCreated() override;
    inline static bool _isGoogle = false, _isDebug = false;
};
