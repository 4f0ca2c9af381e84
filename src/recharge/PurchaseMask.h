#pragma once

/// Over everything while the store works. Game time stands behind it.
void ShowPurchaseMask(bool show);
