#pragma once

/// One was not opened yet, or holds goods that were not claimed. The chat's service keeps them.
bool DoMailsWait();
