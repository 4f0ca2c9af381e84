/*
 * Fills SceneInfoData, a table of enemy waves by map, scene and area, and keeps it on one lasting
 * component. Instance finds or makes that component, and its creation loads the table from rows.
 * LoadSceneInfo adds to the lists under a key, while LoadSceneBin replaces them from the text
 * form. ReadTxt is a separate reader for comma texts and leaves the shared table alone.
 */
#include "battle/stage/ConfigData.h"

#include <pugixml.hpp>

#include "battle/enemies/rows/EnemyData.h"
#include "data/DataManager.h"
#include "engine/content/Assets.h"
#include "heroes/rows/HeroData.h"
#include "shell/base/MyExtendScript.h"

Ref<ConfigData> ConfigData::Instance() {
    if (!_instance) _instance = World::FindFirst<ConfigData>();
    if (!_instance) _instance = Object::Make("ConfigData")->Add<ConfigData>();
    return _instance;
}

void ConfigData::OnCreated() {
    Log::Info("load data");
    Owner().SetLasting();
    LoadSceneInfo();
}

void ConfigData::LoadSceneInfo() {
    DataManager::FinishLoading();
    // The rows below hold only IDs; these tables and the hero table turn them into model names.
    const auto& enemies = DataManager::Instance()->Enemies;
    auto model = [&](int id, bool isBoss) {
        if (isBoss) {
            if (auto hero = DataManager::Roles.Get(id)) return hero->RoleModel;
        } else {
            if (auto enemy = DataManager::FindRow(enemies, &EnemyData::RoleID, id)) return enemy->RoleModel;
        }
        // An ID without a row stops the whole load, so no wave is stored without a model.
        throw std::runtime_error((isBoss ? "table sceneInfo: no hero " : "table sceneInfo: no enemy ") +
                                 std::to_string(id));
    };

    auto document = LoadDatas::ReadData("sceneInfo");
    for (pugi::xml_node row : document->document_element().children()) {
        if (row.type() != pugi::node_element) continue;
        auto text = [&](const char* column) { return std::string(row.attribute(column).value()); };
        auto number = [&](const char* column) {
            return MyExtendScript::AStringToInt(row.attribute(column).value());
        };
        auto& area = SceneInfoData[text("MapID") + ":" + text("Scene") + ":" + text("Area")];
        // Opens a new wave when the row's wave number is above the count so far. Rows with Waves
        // 1, 1, 2 give two waves, the first with two entries. A jump from 1 to 3 still adds only
        // one, so rows must come in wave order.
        if (area.Count() < number("Waves") || area.empty()) area.emplace_back();

        EnemyWave wave;
        // This column is flag and ID at once: 0 means an ordinary enemy from the Enemy column, 12
        // means the boss with ID 12.
        int boss = number("Boss");
        wave.isBoss = boss >= 1;
        wave.ID = wave.isBoss ? boss : number("Enemy");
        wave.enemy = model(wave.ID, wave.isBoss);
        wave.level = number("Level");
        wave.Slv = number("Quality");
        wave.PointName = number("PointName");
        wave.money = number("Money");
        wave.count = number("Count");
        wave.deley = static_cast<float>(number("Deley"));
        area.back().waves.push_back(std::move(wave));
    }
}

void ConfigData::LoadSceneBin() {
    for (const std::string& entry : Split(LoadDatas::ReadBinData("sceneInfo"), '|')) {
        if (entry.empty()) continue;
        List<std::string> parts = Split(entry, '?');
        // The form is "key?wave=wave": "1:2:1?A=B" stores two waves under "1:2:1".
        if (parts.size() < 2) throw FormatError("no area with its waves: \"" + entry + "\"");
        List<AllWaves> waves;
        for (const std::string& wave : Split(parts[1], '='))
            if (!wave.empty()) waves.push_back(AllWaves::Parse(wave));
        SceneInfoData[parts[0]] = std::move(waves);
    }
}

ConfigData::TextTable ConfigData::ReadTxt(const std::string& path) {
    auto text = Assets::GetText(path);
    if (!text) throw FormatError("no text " + path);
    TextTable table;
    List<std::string> names;
    for (std::string line : Split(*text, '\r')) {
        // Splitting at the carriage return leaves the line feed at the start of the next line.
        // Spaces go too, even those inside a cell.
        std::erase_if(line, [](char c) { return c == '\n' || c == ' '; });
        List<std::string> cells = Split(line, ',');
        if (names.empty()) {
            names = std::move(cells);
            continue;
        }
        Dictionary<std::string, std::string> row;
        // Column 0 is the row key and isn't stored as a cell: the header "id,hp" and the line
        // "7,50" give row "7" with hp "50".
        for (size_t i = 1; i < names.size(); i++)
            if (!row.Add(names[i], cells.at(i))) throw FormatError(path + ": two columns " + names[i]);
        if (!table.Add(cells[0], std::move(row))) throw FormatError(path + ": two rows " + cells[0]);
    }
    return table;
}
