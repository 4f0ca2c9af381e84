/*
 * Holds three ids, each 0 until it is set.
 */
#pragma once

struct GamingRoleInfo {
    int roleId = 0;
    int petId = 0;
    int riderId = 0;
};
