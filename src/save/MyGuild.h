// The guild that the player is in. The guild service knows; this is its last answer, which stays on the
// device.
#pragma once
#include <string>

class MyGuild {
public:
    static int MyUnionID();  ///< 0: none
    static std::string Name();
    /// 0 when the player has left. The name belongs to the guild that it was set for.
    static void Set(int id);
    static void SetName(const std::string& name);
};
