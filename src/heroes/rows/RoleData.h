#pragma once

/// A hero by what it takes to make it again; see HeroData::Parse.
struct RoleData {
    int RoleID = 0;
    int Level = 1;
    int Quality = 1;
};
