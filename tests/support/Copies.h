// Work in a copy of this process: it starts from the very state that this one is in, and leaves no trace in
// it.
#pragma once
#include <functional>
#include <string>

/// What `work` answers; "died: ..." when the copy ends otherwise or needs more than `seconds`. A copy can
/// make further ones. It writes no preferences.
std::string InACopy(const std::function<std::string()>& work, int seconds = 60);
