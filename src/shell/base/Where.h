/*
 * Copies the entries that satisfy a predicate into a new list, keeping their order.
 */
#pragma once
#include <algorithm>

#include "shell/base/Prelude.h"

template <class T, class F>
List<T> Where(const List<T>& list, F wanted) {
    List<T> found;
    std::copy_if(list.begin(), list.end(), std::back_inserter(found), wanted);
    return found;
}
