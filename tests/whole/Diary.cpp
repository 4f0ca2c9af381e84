/*
 * Stores the diary as text: one line with the day's fields, then a line per tally entry, which
 * `Read` takes back in the order that `Write` uses.
 */
#include "whole/Diary.h"

#include <fstream>
#include <sstream>

static std::string FileIn(const std::string& folder) { return folder + "/diary.txt"; }

Diary& Diary::Today() {
    static Diary today;
    return today;
}

Diary Diary::Read(const std::string& folder) {
    Diary diary;
    std::ifstream file(FileIn(folder));
    std::string head, what;
    std::getline(file, head);
    // Without a file `head` is empty and the defaults stay, seed 1 included.
    std::istringstream(head) >> diary.day >> diary.seed >> diary.pays >> diary.storyWonOn >> diary.power;
    // The count comes first, so the name may contain spaces.
    for (int times = 0; file >> times && std::getline(file >> std::ws, what);) diary.tally[what] = times;
    return diary;
}

void Diary::Write(const std::string& folder) const {
    std::ofstream file(FileIn(folder));
    file << day << ' ' << seed << ' ' << pays << ' ' << storyWonOn << ' ' << power << '\n';
    for (auto& [what, times] : tally) file << times << ' ' << what << '\n';
}
