// Hands events to the listeners of their tag.
#pragma once
#include <mutex>

#include "sdk/log/LGameEvent.h"
#include "shell/base/Prelude.h"

/// A listener with an identity: the same one is kept once per tag and can be taken away again.
using OnEvent = Shared<Callback<void*, const LGameEvent&>>;

class LGameEventDispatcher {
public:
    /// While a dispatch runs, additions and removals wait for its end.
    static void addListener(const std::string& tag, OnEvent listener);
    static void removeListener(const std::string& tag, const OnEvent& listener);
    /// A listener that fails ends the dispatch; the failure reaches the caller.
    static void dispatcherEvent(void* sender, const LGameEvent* event);

private:
    using Pending = List<std::pair<std::string, OnEvent>>;
    static void Add(const std::string& tag, const OnEvent& listener);
    static void Remove(const std::string& tag, const OnEvent& listener);
    inline static std::map<std::string, List<OnEvent>> events;
    inline static Pending cacheadd, cacheRemove;
    inline static bool isDispatching = false;
    inline static std::recursive_mutex lockObj;
};
