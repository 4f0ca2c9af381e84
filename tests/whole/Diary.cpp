#include "whole/Diary.h"

#include <fstream>

static std::string FileIn(const std::string& folder) { return folder + "/diary.txt"; }

Diary& Diary::Today() {
    static Diary today;
    return today;
}

Diary Diary::Read(const std::string& folder) {
    Diary diary;
    std::ifstream file(FileIn(folder));
    file >> diary.day >> diary.seed >> diary.pays >> diary.storyWonOn;
    std::string what;
    for (int times = 0; file >> times && std::getline(file >> std::ws, what);) diary.tally[what] = times;
    return diary;
}

void Diary::Write(const std::string& folder) const {
    std::ofstream file(FileIn(folder));
    file << day << ' ' << seed << ' ' << pays << ' ' << storyWonOn << '\n';
    for (auto& [what, times] : tally) file << times << ' ' << what << '\n';
}
