// What every header of the game starts from.
#pragma once
#include "engine/core/Engine.h"

using namespace engine;
