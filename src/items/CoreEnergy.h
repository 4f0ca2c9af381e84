#pragma once

/// The hometown keeps it.
void AddCoreEnergy(int count);
