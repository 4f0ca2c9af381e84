// Before a fight of the form fusion.
#pragma once

class ZiRelEnterLevelPanel {
public:
    /// The heroes that fought are used up for today.
    static void SaveCanntUseRoleId();
};
