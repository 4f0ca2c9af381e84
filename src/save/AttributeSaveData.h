#pragma once

/// An attribute's id and value, as saves keep them.
struct AttributeSaveData {
    int ID = -1;
    float Value = 0;
};
