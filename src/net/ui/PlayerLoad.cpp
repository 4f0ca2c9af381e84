/*
 * Takes the player from the login to the next scene. A guest login that succeeds loads that scene
 * at once; an account login first asks for one base record. The reply leads to Fail, to copying
 * this device's records into the archive, or to fetching the whole archive. Both successful ways
 * meet in CloseWaitting, which has to run before LoadScene. The SDK and archive callbacks hold a
 * Ref and test it, because an answer may come after the component is gone.
 */
#include "net/ui/PlayerLoad.h"

#include "data/base/JsonValue.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Label.h"
#include "net/GetAllArchive.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/base/RoleSaveData.h"
#include "sdk/LTolvane.h"
#include "sdk/SDKAccount.h"
#include "shell/base/MDebug.h"

FIELDS(PlayerLoad, Component) {
    FIELD(loadButtonTxet);
    FIELD(waittingMask);
    FIELD(touristsTip);
    FIELD_OPTIONAL(UIObject);
    FIELD(jsonData);
    OPERATION(BtnOfLoad);
    OPERATION(BtnOfTourists);
    OPERATION(BtnOfSureTourists);
    OPERATION(BtnOfCancelTourists);
    OPERATION(CloseWaitting);
    OPERATION(Rgeme);
    OPERATION(Test);
}

// Serves both as the key that is asked for and as the field looked up under "data" in the reply.
static const std::string kBaseRecord = SaveKey::GetEnumIntValue(SAVE_KEY_ENUM::Basics);

void PlayerLoad::OnHidden() {
    async_.reset();
    CancelCall("CloseWaitting");
}

// ---- logging in -------------------------------------------------------------------------------

void PlayerLoad::BtnOfLoad() {
    if (Device::IsEditor()) return OnLoadSuccess(true);
    LTolvane::Instance()->doInit(false, [self = Ref<PlayerLoad>(this)](const SDKAccount* account) {
        if (self) self->DointCallBack(account);
    });
}
void PlayerLoad::DointCallBack(const SDKAccount* account) {
    if (account)
        OnLoadSuccess(true);
    else
        MDebug::Log("enter game fail");
}

void PlayerLoad::BtnOfTourists() { touristsTip->SetOn(true); }
void PlayerLoad::BtnOfCancelTourists() {
    touristsTip->SetOn(false);
    BtnOfLoad();
}
void PlayerLoad::BtnOfSureTourists() {
    waittingMask->SetOn(true);
    touristsTip->SetOn(false);
    LTolvane::Instance()->doInit(true, [self = Ref<PlayerLoad>(this)](const SDKAccount* account) {
        if (self) self->GuestDointCallBack(account);
    });
}
void PlayerLoad::GuestDointCallBack(const SDKAccount* account) {
    if (account)
        StartRoutine(LoadScene());
    else
        MDebug::Log("enter game fail");
}

// ---- the account's archive --------------------------------------------------------------------

void PlayerLoad::OnLoadSuccess(bool succeeded) {
    if (!succeeded) return;
    MDebug::Log("log success");
    waittingMask->SetOn(true);
    loadButtonTxet->SetText("login success");
    // A reference to SaveDataManager's own flag, so the saving code sees the change too. It is set
    // before the archive is here; Fail takes it back.
    isUserLoad = true;
    if (Device::IsEditor()) return TakeLocalRecords();
    GetAllArchive::DownLoadArchive(kBaseRecord, [self = Ref<PlayerLoad>(this)](const std::string& reply) {
        if (self) self->GotBaseRecord(reply);
    });
}

/// Every account with an archive has this record.
void PlayerLoad::GotBaseRecord(const std::string& reply) {
    JsonValue json = JsonValue::Parse(reply), data = json["data"];
    // A reply without a status passes as long as "data" is an object; one with a status must
    // satisfy ReplyIsOk as well.
    if (!data.IsObject() || (json.Has("status") && !ReplyIsOk(reply))) return Fail();
    if (data[kBaseRecord].Text().empty()) return TakeLocalRecords();
    Ref<PlayerLoad> self = this;
    GetAllArchive::DownLoadArchive(
        [self] {
            if (self) self->CloseWaitting();
        },
        [self] {
            if (self) self->Fail();
        });
}

/// The account has no archive yet: it starts from the progress on this device.
void PlayerLoad::TakeLocalRecords() {
    for (int key : GetAllArchive::Keys()) {
        std::string name = std::to_string(key), text = Preferences::GetText(name);
        // Keys without text on this device are skipped, so no empty record is stored for them.
        if (!text.empty()) SaveDataManager::SaveData(name, text);
    }
    // What counts is that this text isn't empty: GotBaseRecord then fetches the archive at the
    // next login instead of copying the device's records over it.
    SaveDataManager::SaveData(kBaseRecord, "存档上传");
    // The name must match the one in OnHidden, which calls off the delayed step when the scene is
    // left early.
    CallLater("CloseWaitting", 4);
}

void PlayerLoad::CloseWaitting() {
    SaveDataManager::SeparateMissionState();
    MPlayerPrefs::ResetData();  // they may still be those of the device
    StartRoutine(LoadScene());
}

void PlayerLoad::Fail() {
    Log::Warning("the account's archive could not be loaded");
    isUserLoad = false;
    MPlayerPrefs::ResetData();
    loadButtonTxet->SetText("login fail");
    waittingMask->SetOn(false);
}

Routine PlayerLoad::LoadScene() {
    // The local copy keeps the load alive during the wait: OnHidden empties async_, and the
    // condition below still reads through the pointer.
    auto load = async_ = World::LoadScene("SecondScene");
    co_await Until([&] { return load->done; });
    waittingMask->SetOn(false);
    Owner().SetOn(false);
}

void PlayerLoad::Rgeme() { LTolvane::Instance()->RestartGame(); }

// ---- for developers ---------------------------------------------------------------------------

static std::string SampleArchive() {
    JsonValue archive = JsonValue::Object();
    for (int id : {5004, 5006, 5008, 5010, 5012, 5014, 5016, 5018, 5020, 5022, 5024, 5026, 5028, 5030, 5032,
                   5036, 5040, 5041}) {
        RoleSaveData role;
        role.ID = role.useSkinId = id;
        role.Level = 10;
        role.Quality = 1;
        role.isOwn = true;
        role.Equipments.resize(4);
        role.Runes.resize(8);
        archive.Set(std::to_string(id), role.ToString());
    }
    return archive.ToString();
}

void PlayerLoad::Test() {
    for (auto& [key, value] : JsonValue::Parse(jsonData.empty() ? SampleArchive() : jsonData).Members()) {
        MDebug::Log(value.Text());
        // Goes straight into the device's preferences under the archive key, which is where
        // TakeLocalRecords looks.
        Preferences::SetText(key, value.Text());
    }
}
