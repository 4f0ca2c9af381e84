/*
 * Keeps a queue of won stages still to be announced, as one named text. Note appends a stage, Next
 * looks at the first without taking it out, and Announced removes it and remembers it as the last
 * one shown.
 */
#include "save/NewInTown.h"

#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"

static constexpr const char *kLastShown = "YetShow", *kWaiting = "newInTown";
static constexpr Array kAnnounced{NewFunction::Prison,     NewFunction::TechBureau, NewFunction::PVP,
                                  NewFunction::SparkTower, NewFunction::GuardDuty,  NewFunction::Airport,
                                  NewFunction::Guild};

/// By their stages: "7_9".
static List<std::string> Waiting() {
    List<std::string> stages = Split(MPlayerPrefs::GetString(kWaiting), '_');
    // An empty piece in front would keep Next from reading the first waiting stage.
    stages.Remove("");
    return stages;
}

void NewInTown::Note(int stage) {
    List<std::string> stages = Waiting();
    // A NewFunction's value is the number of the stage that opens it. A stage already waiting is
    // not added twice.
    if (!kAnnounced.Contains(static_cast<NewFunction>(stage)) || stages.Contains(NumberText(stage))) return;
    stages.push_back(NumberText(stage));
    MPlayerPrefs::SetString(kWaiting, Join(stages, "_"));
}

/// Games from before the list may still lack the notice of their last win.
std::optional<NewFunction> NewInTown::Next() {
    int stage = 0;
    if (const List<std::string> waiting = Waiting(); !waiting.empty() && ParseInt(waiting[0], stage))
        return static_cast<NewFunction>(stage);
    // With Scene at 8 the last win is stage 7, offered unless it was the last one shown.
    stage = PlayerDataManager::Instance()->Player.Scene - 1;
    const auto last = static_cast<NewFunction>(stage);
    return kAnnounced.Contains(last) && MPlayerPrefs::GetInt(kLastShown) != stage ? std::optional(last)
                                                                                  : std::nullopt;
}

void NewInTown::Announced(NewFunction function) {
    const int stage = static_cast<int>(function);
    List<std::string> waiting = Waiting();
    if (waiting.Remove(NumberText(stage))) MPlayerPrefs::SetString(kWaiting, Join(waiting, "_"));
    // Keeps the fallback in Next from offering this stage again.
    MPlayerPrefs::SetInt(kLastShown, stage);
}
