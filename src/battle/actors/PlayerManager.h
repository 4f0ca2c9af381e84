// The team in battle.
#pragma once

class PlayerManager {
public:
    inline static int RoleID = 0;            ///< which hero of the team is played
    inline static bool isClickMove = false;  ///< moved by taps instead of the joystick
    /// Forgets what a battle left behind.
    static void ClearData();
};
