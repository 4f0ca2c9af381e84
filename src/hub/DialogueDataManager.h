// Finds the lines of the story's talks.
#pragma once
#include "shell/base/Prelude.h"

struct DialogueData;

class DialogueDataManager {
public:
    /// The lines of one talk of a chapter such as "1-3", in the table's order.
    static List<Shared<DialogueData>> getDialogueData(const std::string& str, int point);
    /// The same by the stage's id; none for an unknown stage.
    static List<Shared<DialogueData>> getDialogueData(int id, int point);
};
