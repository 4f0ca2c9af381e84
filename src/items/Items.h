// The items that code names. Currencies are kept by ItemsManager itself.
#pragma once

enum class Items { Diamond = 1, Gold = 2, Energy = 3, HonorCurrency = 21 };
