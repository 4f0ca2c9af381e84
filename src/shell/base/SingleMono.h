// Managers that exist once and are reached from anywhere:  class AudioManager : public
// SingleMono<AudioManager>
#pragma once
#include <typeinfo>

#include "shell/base/Prelude.h"

/// The class's plain name with its namespace.
std::string TypeText(const std::type_info& type);

/// A scene's own manager is found and used while that scene lives; without one a lasting object is made.
/// Instance() never answers none.
template <class T>
class SingleMono : public Component {
public:
    static Ref<T> Instance() {
        if (!instance_) instance_ = World::FindFirst<T>();
        if (!instance_) {
            Ref<Object> object = Object::Make("Object");
            instance_ = object->Add<T>();
            object->SetName("(singleton) " + TypeText(typeid(T)));
            object->SetLasting();
        }
        return instance_;
    }

private:
    inline static Ref<T> instance_;
};

namespace KXComm {
template <class T>
using OrvelSingleton = SingleMono<T>;
}
