// The heroes and forms that are fused: Zirel's forms, and the heroes that capsules make.
#pragma once
#include "items/Deal.h"

namespace Fusions {

// ---- Zirel. His quality counts the forms that he has; fusion i makes form i + 1.
int OwnedForms();
/// They are made in their order.
Deal OfZirel(int fusion, const List<GoodsInfo>& price);

// ---- Capsules make a hero, or a form of Dravik, and then raise it star by star. `id` is either's.
bool IsDravik(int id);
/// One of Dravik's forms, not himself.
bool IsForm(int id);
bool IsOwned(int id);
int QualityOf(int id);
/// Two kinds of capsules. Step 0 is the fusion, others leave that quality.
List<GoodsInfo> PriceOfStep(int id, int step);
/// Of the next step. At the top there is nothing to pay, and nothing to buy.
List<GoodsInfo> PriceOfStep(int id);
Deal OfCapsules(int id);

}  // namespace Fusions
