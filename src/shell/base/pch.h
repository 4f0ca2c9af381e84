// Compiled once for all of the game's source files: the engine's core and the bases that seldom change.
#pragma once
#include "engine/core/pch.h"
#include "shell/base/Prelude.h"
