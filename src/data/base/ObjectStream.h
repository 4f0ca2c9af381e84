// The published object stream format (MS-NRBF), as far as the game needs it: one text.
#pragma once
#include <string>
#include <string_view>

/// A part of `bytes`. Throws std::runtime_error when they hold anything but one text.
std::string_view ReadTextStream(std::string_view bytes);
std::string WriteTextStream(std::string_view text);
