// The way to raising gear, from any room. equipment/ui/EquipmentPanelManager.cpp carries it out.
#pragma once
#include "shell/base/Prelude.h"

struct HeroData;

/// The equipment's next opening begins on a piece that can be raised: one that `wanted` wears, else one of
/// another hero, else a spare one. Without any it shows `wanted`; none is the team's first hero.
void BeginWithGrowth(const Shared<HeroData>& wanted = {});
