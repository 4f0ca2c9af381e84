/*
 * Looks a stored name up in Assets at each use and copies the template found there. It also tells
 * the field system how to read and write such a reference as its bare name.
 */
#include "engine/content/TemplateRef.h"

#include "engine/content/Assets.h"

namespace engine {

Ref<Object> TemplateRef::Get() const { return name.empty() ? nullptr : Assets::Template(name); }

Ref<Object> TemplateRef::MakeOff(Vec3 position, Quat rotation) const {
    Ref<Object> source = Get();
    if (!source) return nullptr;
    Ref<Object> copy = source->Copy();
    // Switched off before it is moved, so that Make switches it on only once it stands in its
    // place.
    copy->SetOn(false);
    copy->SetPosition(position);
    copy->SetRotation(rotation);
    return copy;
}

Ref<Object> TemplateRef::Make(Vec3 position, Quat rotation) const {
    Ref<Object> copy = MakeOff(position, rotation);
    if (copy) copy->SetOn(true);
    return copy;
}

template <>
const Kind& KindOf<TemplateRef>() {
    static const Kind kind = [] {
        Kind k;
        k.shape = Shape::Asset;
        k.size = sizeof(TemplateRef);
        k.copy = &kinds::CopyPlain<TemplateRef>;
        // Refuses an unknown name only during the content check. At other times the name is stored
        // as it is, and Get() looks it up later.
        k.read = [](void* to, std::string_view name) {
            // Outside of the check, the named one may stand in a set that is still to be read.
            if (!name.empty() && Assets::IsChecking() && !Assets::HasTemplate(name)) return false;
            static_cast<TemplateRef*>(to)->name = name;
            return true;
        };
        k.write = [](const void* from, std::string& to) {
            to += static_cast<const TemplateRef*>(from)->name;
        };
        return k;
    }();
    return kind;
}

}  // namespace engine
