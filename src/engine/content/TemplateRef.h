// A field that names another template:  HurtEffect="Spark". The content check finds names that lead nowhere.
#pragma once
#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Object.h"

namespace engine {

/// The template is read when it is first asked for, so templates may name each other and themselves.
struct TemplateRef {
    std::string name;  ///< empty: none

    TemplateRef() = default;
    TemplateRef(std::string text) : name(std::move(text)) {}
    TemplateRef(const char* text) : name(text) {}
    explicit operator bool() const { return !name.empty(); }
    bool operator==(const TemplateRef&) const = default;

    /// The stored template; none without a name, and none with one log line when nothing is called so.
    Ref<Object> Get() const;
    /// A copy at that place, still off. None as for Get.
    Ref<Object> MakeOff(Vec3 position = {}, Quat rotation = {}) const;
    /// The same, switched on.
    Ref<Object> Make(Vec3 position = {}, Quat rotation = {}) const;
};

template <>
const Kind& KindOf<TemplateRef>();

}  // namespace engine
