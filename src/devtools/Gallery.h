#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

/// Shows every control of the theme, and the way to the arena. The first thing to open when you write a
/// panel:
/// ./play --panel Gallery. Its layout is content/devtools/panels/Gallery.xml.
class Gallery : public Component {
public:
    Ref<Label> Said;         ///< what happened last
    Ref<ProgressBar> Power;  ///< follows the slider
    Ref<Object> Window;      ///< a pop-up inside the panel
    List<Ref<Object>> Pages;

    void Say(std::string what);
    void SetPower(float share);
    void OpenPage(int page);
    void OpenWindow(bool open);
    void OpenArena();
};
