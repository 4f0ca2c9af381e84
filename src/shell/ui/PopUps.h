#pragma once

namespace PopUps {

/// For a full panel that they would cover.
void CloseAll();

}  // namespace PopUps
