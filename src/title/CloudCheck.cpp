#include "title/CloudCheck.h"

#include "data/base/JsonValue.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "sdk/LTolvane.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

namespace {

constexpr int kAnyArchive = 0, kTakenArchive = 2;  // what the service is asked for

/// The reply holds the key to the account's archive, so only its outline is logged.
JsonValue Read(const std::string& reply) {
    const JsonValue json = JsonValue::Parse(reply);
    MDebug::LogError("archive status " + json["status"].Text() + ", " + NumberText(ssize(reply)) +
                     " characters");
    return json;
}

/// Notes the code in the list of those that this device has acted on; false when it stands there already.
bool Note(const std::string& code) {
    const std::string archive = LTolvane::Instance()->getGameArchivePath();
    if (archive.empty()) return false;
    const std::string folder = archive.substr(0, archive.rfind('/')), file = folder + "/BeUsedCode.txt";
    Files::MakeFolder(folder);
    std::string text;
    Files::Read(file, text);
    List<std::string> used =
        text.empty() ? List<std::string>() : List<std::string>(Split(Replace(text, "\n", ","), ','));
    if (used.Contains(code)) return false;
    used.push_back(code);
    Files::Write(file, Join(used, ","));
    return true;
}

}  // namespace

bool CloudCheck::IsOpen() { return LBaseData::GetServerParamI("openArchive", 0) == 1; }

bool CloudCheck::HasAsked() { return MPlayerPrefs::HasKey(SAVE_YET_CHECK_ARCHIVE); }

void CloudCheck::LookForArchive(Callback<bool> answered) {
    if (!IsOpen() || HasAsked()) return answered(false);
    LTolvane::Instance()->getArchiveStatus(kAnyArchive, [answered](const std::string& reply) {
        answered(!reply.empty() && Read(reply)["status"].Text() == "1");
    });
    MPlayerPrefs::SetString(SAVE_YET_CHECK_ARCHIVE, "yet", true);
}

void CloudCheck::CheckArchiveUseByOther() {
    if (VipTowerSys::VipLevel() > 0) LTolvane::Instance()->getArchiveStatus(kTakenArchive, &CAYBOCallback);
}

void CloudCheck::CAYBOCallback(const std::string& reply) {
    if (reply.empty()) return;
    const JsonValue json = Read(reply);
    // The code is noted first, and nothing is saved after the wipe: models in memory would write their old
    // state back.
    if (json["status"].Text() != "1" || !json["data"].IsObject() || !Note(json["data"]["code"].Text()))
        return;
    Preferences::DeleteAll();
    Preferences::Flush();
    Preferences::Freeze();
    MDebug::LogError("清除本机存档!");
    auto restart = [] { LTolvane::Instance()->RestartGame(); };
    Inform(
        "Your archive has been downloaded on a new phone and the native archive will be cleared! Click the "
        "confirmation or cancel button to restart the game!",
        restart);
}
