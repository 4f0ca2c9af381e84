// What every header of the game starts from.
#pragma once
#include "engine/core/Engine.h"

using namespace engine;

/// Records in order: the rows of a table, or what a player owns of one kind.
template <class T>
using Rows = List<Shared<T>>;
