// A question over the whole screen with two buttons, built without any template.
#pragma once
#include "shell/Prelude.h"

/// Fills `object`, which is below a canvas: a dim cover, the text and the buttons. Either button destroys the object,
/// then answers.
void BuildConfirmBox(Object& object, const std::string& text, const std::string& no, const std::string& yes,
                     std::function<void(bool)> answer);
