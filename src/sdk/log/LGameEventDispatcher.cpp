/*
 * Calls the listeners kept under an event's tag, in the order they were added. The recursive lock
 * makes other threads wait, yet lets a listener add, remove or dispatch on its own thread. Changes
 * asked for meanwhile wait in cacheadd and cacheRemove until the loop is over.
 */
#include "sdk/log/LGameEventDispatcher.h"

void LGameEventDispatcher::Add(const std::string& tag, const OnEvent& listener) {
    auto& list = events[tag];
    if (std::find(list.begin(), list.end(), listener) == list.end()) list.push_back(listener);
}

void LGameEventDispatcher::Remove(const std::string& tag, const OnEvent& listener) {
    auto found = events.find(tag);
    if (found == events.end()) return;
    auto& list = found->second;
    auto place = std::find(list.begin(), list.end(), listener);
    if (place != list.end()) list.erase(place);
}

void LGameEventDispatcher::addListener(const std::string& tag, OnEvent listener) {
    std::lock_guard lock(lockObj);
    if (isDispatching)
        cacheadd.emplace_back(tag, std::move(listener));
    else
        Add(tag, listener);
}

void LGameEventDispatcher::removeListener(const std::string& tag, const OnEvent& listener) {
    std::lock_guard lock(lockObj);
    if (isDispatching)
        cacheRemove.emplace_back(tag, listener);
    else
        Remove(tag, listener);
}

void LGameEventDispatcher::dispatcherEvent(void* sender, const LGameEvent* event) {
    std::lock_guard lock(lockObj);
    if (!event) return;
    isDispatching = true;
    // The event may be changed by a nested dispatch of the same record.
    const std::string tag = event->_TAG;
    if (auto found = events.find(tag); found != events.end()) {
        auto& list = found->second;
        size_t count = list.size();
        // A nested dispatch applies the waiting changes, so the list can shrink or grow here: the
        // second bound keeps the index valid, and count leaves out newcomers.
        for (size_t i = 0; i < count && i < list.size(); i++)
            if (OnEvent listener = list[i]; listener && *listener) (*listener)(sender, *event);
    }
    // Additions go first, so a listener added and then removed during the dispatch ends up absent.
    for (auto& [pendingTag, listener] : cacheadd) Add(pendingTag, listener);
    cacheadd.clear();
    for (auto& [pendingTag, listener] : cacheRemove) Remove(pendingTag, listener);
    cacheRemove.clear();
    isDispatching = false;
}
