#pragma once
#include <map>

namespace KXComm {

/// A plain object, made on first use, that lives as long as the program.
template <class T>
class Singleton {
public:
    static T* Instance() {
        static T instance;
        return &instance;
    }
};

/// Two levels of keys. Reading by an absent outer key makes an empty inner dictionary.
template <class T1, class T2, class T3>
class MultiKeyDictionary : public std::map<T1, std::map<T2, T3>> {
public:
    bool ContainsKey(const T1& key1, const T2& key2) const {
        auto inner = this->find(key1);
        return inner != this->end() && inner->second.count(key2) != 0;
    }
};

}  // namespace KXComm
