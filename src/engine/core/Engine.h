// The core in one include, for game headers: objects, components, fields, events, time, text and the log.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "engine/core/Ref.h"
#include "engine/core/Strings.h"
#include "engine/core/Time.h"
#include "engine/core/Tween.h"
#include "engine/core/World.h"
