// What a redeem code's reply says that it gave.
#pragma once
#include "shell/base/Prelude.h"

/// The two windows differ in a few words.
enum class RedeemWindow { Title, Store };

/// None when the reply is no list of rewards, each "kind_id_count".
std::optional<std::string> RedeemReport(const std::string& reply, RedeemWindow window);
