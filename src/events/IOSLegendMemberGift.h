// Gift for members.
#pragma once

class IOSLegendMemberGift {
public:
    /// Daily reset: taken today.
    static void ClearData();
};
