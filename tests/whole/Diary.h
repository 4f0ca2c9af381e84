// What the scripted player remembers from day to day. It lies in the data folder, beside the game's own
// files.
#pragma once
#include <map>
#include <string>

#include "shell/base/Prelude.h"

struct Diary {
    /// That of the day being played.
    static Diary& Today();
    /// An empty one when the folder has none.
    static Diary Read(const std::string& folder);
    void Write(const std::string& folder) const;

    /// When that day's play begins. Each seed starts on another day of the week.
    DateTime Evening() const { return DateTime(2024, 5, 4 + 2 * seed, 18).AddDays(day - 1); }
    int Count(const std::string& what) const { return tally.contains(what) ? tally.at(what) : 0; }

    int day = 0;  ///< the last one that was begun
    int seed = 1;
    bool pays = false;
    int storyWonOn = 0;  ///< the day; 0: not yet
    int power = 0;       ///< the team's, when the game was closed
    std::map<std::string, int> tally;
};
