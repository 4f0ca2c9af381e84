// A small value of any kind, as events, clip events and the phone hand them to named operations.
#pragma once
#include <string>
#include <variant>

#include "engine/core/Ref.h"

namespace engine {

class Object;
using Value = std::variant<std::monostate, bool, int, float, std::string, Ref<Object>>;

bool ValueToBool(const Value& v);
int ValueToInt(const Value& v);
float ValueToFloat(const Value& v);
std::string ValueToText(const Value& v);
Ref<Object> ValueToObject(const Value& v);

}  // namespace engine
