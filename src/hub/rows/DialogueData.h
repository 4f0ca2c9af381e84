#pragma once
#include <string>

/// One line of a talk before or after a stage.
struct DialogueData {
    int ID = 0;
    std::string MapChapter;
    std::string Icon;  ///< animation of the speaker, "无" for none
    std::string Describe;
    int Point = 0;
    int Position = 0;   ///< 1 left, 2 right
    std::string Model;  ///< "null" for none
};
