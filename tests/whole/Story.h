// The scripted player on the story map.
#pragma once

namespace story {

constexpr int kStages = 54, kStagesPerChapter = 9;

/// From anywhere to the entry panel of a stage.
void OpenStage(int stage, bool elite = false);
/// Goes there, fights it and tells whether it was won.
bool PlayStage(int stage, bool elite = false);
/// Plays new stages until one is lost twice, the team having grown in between, or the energy is used up.
void PushOn();
/// In the evening, with what the day has brought: the stage that has held the team since yesterday.
void TryAgain();
/// Spends the energy that is left on stages that were won before.
void Replay();

}  // namespace story
