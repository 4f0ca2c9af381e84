// Where every model keeps its progress: text values under short keys, here, in the archive and in the upload.
#pragma once
#include "save/base/SaveKey.h"
#include "shell/base/Prelude.h"

class SaveDataManager {
public:
    /// The last value written or downloaded for each key in this run.
    inline static std::map<std::string, std::string> gameArchiveDic;
    /// An account login has succeeded in this run: records are read from its archive alone.
    inline static bool isUserLoad = false;
    inline static bool returnUpdate = false;  ///< an archive is being downloaded

    static void SaveData(const std::string& key, const std::string& value);
    /// The same; kept for models that send later.
    static void SaveDataInCache(const std::string& key, const std::string& value) { SaveData(key, value); }
    /// From the preferences; after an account login from the archive alone.
    static std::string GetGameArchiveDic(const std::string& key, const std::string& otherwise = "");
    static void SetGameArchiveDic(const std::string& key, const std::string& value) {
        gameArchiveDic[key] = value;
    }
    /// Whether GetGameArchiveDic has a value for the key, be it an empty one.
    static bool HasGameArchiveKey(const std::string& key);
    /// Gives the airport's missions a key of their own, once: they and the world boss used to write over each
    /// other.
    static void SeparateMissionState();

    // ---- Values of older versions
    static bool HasKey(const std::string& name);
    /// Takes numbers, flags and texts as they are; lists and records from their enciphered JSON. A value that
    /// can't be read counts as absent and stays where it is: ask `damaged` before deleting its key.
    template <class T>
    static T ReadData(const std::string& name, const T& defaluts = T{}, bool* damaged = nullptr) {
        T value = defaluts;
        bool well = !HasKey(name) || ReadOld(name, KindOf<T>(), &value);
        if (damaged) *damaged = !well;
        return well ? value : defaluts;
    }
    /// A whole number, moved to the SDK's store on the way.
    static int ReadLocal(const std::string& name);
    static void DeleteKey(const std::string& name);

private:
    static bool ReadOld(const std::string& name, const Kind& kind, void* to);
};
