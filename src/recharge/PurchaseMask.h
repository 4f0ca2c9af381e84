#pragma once

/// Over everything while the store works.
void ShowPurchaseMask(bool show);
