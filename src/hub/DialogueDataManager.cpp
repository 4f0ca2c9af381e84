/*
 * Collects the lines of a talk by walking the whole dialogue table for a chapter and a point; a
 * stage's id is first turned into its chapter.
 */
#include "hub/DialogueDataManager.h"

#include "data/DataManager.h"
#include "hub/rows/DialogueData.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

List<Shared<DialogueData>> DialogueDataManager::getDialogueData(const std::string& str, int point) {
    List<Shared<DialogueData>> lines;
    // Both must match exactly; when nothing does, the list is empty.
    for (auto& [id, line] : DataManager::Instance()->Dialogues)
        if (line->MapChapter == str && line->Point == point) lines.push_back(line);
    return lines;
}

List<Shared<DialogueData>> DialogueDataManager::getDialogueData(int id, int point) {
    Shared<MapData> stage = MapDataManager::Instance()->getMapData(id);
    return stage ? getDialogueData(stage->MapChapter, point) : List<Shared<DialogueData>>();
}
