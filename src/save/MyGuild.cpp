/*
 * Keeps the guild's id and name in the device preferences, where a negative id reads as 0.
 */
#include "save/MyGuild.h"

#include "engine/storage/Preferences.h"

constexpr const char *UNIONID = "unionID", *UNIONNAME = "unionname";

int MyGuild::MyUnionID() { return std::max(0, Preferences::GetInt(UNIONID)); }
std::string MyGuild::Name() { return Preferences::GetText(UNIONNAME); }

void MyGuild::Set(int id) {
    // The old id is compared before it is overwritten. For a new guild, SetName has to follow Set.
    if (id != MyUnionID()) Preferences::Delete(UNIONNAME);
    Preferences::SetInt(UNIONID, id);
}
void MyGuild::SetName(const std::string& name) { Preferences::SetText(UNIONNAME, name); }
