#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

/// One cell of a row of rewards.
struct PrizeUI {
    Ref<Object> PrizeGo;
    Ref<Image> PrizeIcom;
    Ref<Label> PrizeCount;

    /// Takes the image of the cell's first child and the text of its second; what is missing stays as it was.
    void SetData(Ref<Object> cell);
    void SetData() { SetData(PrizeGo); }
};
