// Short forms for what the item panels do with their controls all the time.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shell/base/Prelude.h"

namespace Widgets {

inline void SetText(Ref<Object> parent, std::string_view path, std::string text) {
    parent->Find(path)->Get<Label>()->SetText(std::move(text));
}

/// Fills the control and shows it; an image without a picture is hidden.
inline void Show(Ref<Label> label, std::string text) {
    label->SetText(std::move(text));
    label->Owner().SetOn(true);
}
inline void Show(Ref<Image> image, SpritePtr sprite) {
    image->sprite = std::move(sprite);
    image->Owner().SetOn(image->sprite != nullptr);
}

}  // namespace Widgets
