// All that lies in a player's folder and in the cloud beside it, record by record:
//
//     "26", "imei"             a key of the preferences
//     "30/curr"                a named value in its table
//     "file device.txt"        a file; "file cloud/archive" lies in the cloud
//     "service/mailbox"        a member of the stand-in's file phone/state.json
#pragma once
#include <map>

#include "shell/base/Prelude.h"

using Texts = std::map<std::string, std::string>;

namespace SavedRecords {

/// But for what only repeats other records: the preferences' files, their sums, and the service's archive,
/// to which each run sends the game's records anew.
Texts In(const std::string& folder);

/// What can be damaged: keys, whole tables, single named values, "each value of 30", and files.
List<std::string> Targets(const std::string& folder);
bool Covers(const std::string& target, const std::string& record);

using Damage = std::string (*)(const std::string&);
/// A key is damaged in the file and in its copy, whose sums are taken off: the game's own readers are to meet
/// it. Returns the damaged text.
std::string Spoil(const std::string& folder, const std::string& target, Damage damage);

}  // namespace SavedRecords
