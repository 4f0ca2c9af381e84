// The models of a player with the game's own tables. A restart keeps what was saved and nothing else.
#pragma once
#include "data/DataManager.h"
#include "data/base/EncryptionTool.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "net/ui/PlayerLoad.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "support/Folders.h"
#include "support/GameTest.h"

class SaveTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Files::SetPackageFolder(BuildFolder() + "/package");
    }
    void Restart() {
        World::Clear();
        SaveDataManager::gameArchiveDic.clear();
        MPlayerPrefs::ResetData();
        PlayerLoad::isUserLoad = false;
    }
    /// Starts anew with a package in which these tables are damaged.
    void RestartWithout(std::initializer_list<std::string> tables) {
        Restart();
        std::string package = data + "/package";
        Files::MakeFolder(package);
        for (auto& file : Files::List(BuildFolder() + "/package"))
            Files::Copy(BuildFolder() + "/package/" + file, package + "/" + file);
        for (auto& table : tables) Files::Write(package + "/" + table + ".bin", "no table");
        Files::SetPackageFolder(package);
    }
    static std::string Stored(const std::string& key) { return Preferences::GetText(key, "nothing"); }
    static void Store(const std::string& key, const std::string& text) { Preferences::SetText(key, text); }
    /// As old versions did it.
    static void StoreOld(const std::string& key, const std::string& json) {
        Store(key, EncryptionTool::Encrypt(json));
    }
};
