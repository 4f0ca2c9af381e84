// The app's own window on the phone: some calls take it as an argument, and it answers questions about the
// package.
#pragma once

/// Its name, as an argument and as a class to open.
inline constexpr const char* kCurrentActivity = "CurrentActivity";
