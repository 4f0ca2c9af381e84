/*
 * Takes the program from the loading screen into the next scene. OnShown zeroes the display and
 * starts Load, which finishes the data tables and then puts the scene load into async_. Until that
 * is set OnFrame does nothing; afterwards it shows the progress frame by frame. Failed tables or a
 * failed scene set the static flag and quit.
 */
#include "title/ui/StartLoading.h"

#include "data/DataManager.h"
#include "engine/platform/Device.h"
#include "engine/ui/Controls.h"
#include "save/SaveDataManager.h"
#include "sdk/log/LLog.h"
#include "shell/BypassAudioManager.h"

FIELDS(StartLoading, Component) {
    FIELD(SceneName);
    FIELD(SliderImage);
    FIELD(LoadProgress);
    FIELD_OPTIONAL(SDKObject);
}

void StartLoading::Show(float progress) {
    SliderImage->SetValue(progress);
    LoadProgress->SetText(std::to_string(ToInt(progress * 100)) + "%");
}

void StartLoading::OnShown() {
    LLog::SetPrintLogTypes(PrintLogLevel::NONE);
    Show(0);
    SaveDataManager::SeparateMissionState();  // a downloaded save comes by here too: it takes a restart
    StartRoutine(Load());
}

Routine StartLoading::Load() {
    co_await Seconds(0.5f);
    // At most one second is spent waiting here; FinishLoading then deals with whatever is left.
    if (!DataManager::Instance()->LoadOver) co_await Seconds(0.5f);
    DataManager::FinishLoading();       // frames may be slow
    failed = DataManager::HasFailed();  // without a table goods would be sold and not kept
    if (failed) co_return World::Quit();
    // The local copy keeps the load alive for the wait below even if OnHidden resets async_.
    auto load = async_ = World::LoadScene(SceneName);
    co_await Until([&] { return load->done; });
    failed = load->failed;
    if (failed) World::Quit();
    Owner().SetOn(false);
}

void StartLoading::OnFrame() {
    if (!async_) return;
    // IsOnSelf makes this happen once, on the first frame at or past 10%, even if progress jumps
    // from 0.05 to 0.3.
    if (SDKObject && !SDKObject->IsOnSelf() && async_->progress >= 0.1f && Device::IsMobile()) {
        Log::WriteQuietly(LogLevel::Warning, "StartLoading Init SDK");
        SDKObject->SetOn(true);
        if (BypassAudioManager::Instance) BypassAudioManager::Instance->InitSoundToids(0, 3);
    }
    Show(async_->progress);
}
