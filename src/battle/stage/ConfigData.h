// The enemy waves of all battle areas.
#pragma once
#include "battle/stage/AllWaves.h"
#include "shell/base/Prelude.h"

class ConfigData : public Component {
public:
    static constexpr const char* SceneInfo = "ConfigData/sceneInfo";
    static constexpr const char* LevelInfoDataPath = "ConfigData/levelInfo";

    /// The scenes' own one, or a new lasting one. It reads its table when it is created.
    static Ref<ConfigData> Instance();

    /// Waves in their order by "stage:scene:area", the area counted from 1.
    Dictionary<std::string, List<AllWaves>> SceneInfoData;

    /// Appends to what is there.
    void loadConfigData() { LoadSceneInfo(); }
    void LoadSceneInfo();
    /// Reads the same table in its text form instead.
    void LoadSceneBin();
    /// A text with a header line, cells separated by commas: row key -> column -> cell.
    using TextTable = Dictionary<std::string, Dictionary<std::string, std::string>>;
    static TextTable ReadTxt(const std::string& path);

private:
    void OnCreated() override;
    inline static Ref<ConfigData> _instance;
};
