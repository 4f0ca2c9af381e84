/*
 * Gathers fixed limits and key names as compile-time constants, which are used without an object
 * of the struct.
 */
#pragma once

struct BasicData {
    static constexpr int PackageCapacity = 600, RunePackageCapacity = 60, MaxScene = 99;
    /// Preference keys of old saves.
    static constexpr const char *PlayerLevle = "PlayerLevle", *PlayerExp = "PlayerExp",
                                *CurrentScene = "CurrentScene", *ELITE_SCENE = "m9u6092x2ot08c40fo0ovi768";
};
