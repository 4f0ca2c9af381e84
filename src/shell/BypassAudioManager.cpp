/*
 * Registers short sound files with the phone's low-latency player and passes play, pause, stop and
 * resume on to it. Creating the manager opens the player and registers every name in `sounds`. The
 * numbers that come back stay in `soundToid`, where BypassAudioSource::Play finds them by name.
 * Clips loaded through LoadClip or LoadClipByIOS go into a separate map, `soundtoids`, and
 * PlaySound does not use them.
 */
#include "shell/BypassAudioManager.h"

#include "engine/audio/Audio.h"
#include "engine/platform/Bridge.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "shell/base/MDebug.h"

FIELDS(BypassAudioManager, Component) { FIELD(sounds); }
FIELDS(BypassAudioSource, Component) {
    FIELD(m_audioFile);
    FIELD(m_volume);
    FIELD(m_rate);
}

void BypassAudioManager::OnCreated() {
    Instance = this;
    if (!Device::IsPhone()) return;
    audioBypassInstance_ = Bridge::Open("AudioBypass");
    if (audioBypassInstance_) InitSoundToids(0, -1);
}

void BypassAudioManager::InitSoundToids(int start, int end) {
    MDebug::Log("初始化音效读取");
    if (!Device::IsPhone() || !audioBypassInstance_) return;
    int count = static_cast<int>(sounds.size());
    // The range is cut to the list: with ten sounds, (4, 20) registers 4 to 9 and (0, -1) all ten.
    for (int i = std::max(0, start); i < (end == -1 ? count : std::min(end, count)); i++) {
        const std::string& name = sounds[static_cast<size_t>(i)];
        // A name keeps its first number, even a failed one, when it is listed twice or the range
        // is run again.
        if (soundToid.count(name)) continue;
        int id = RegisterSoundFile(name + ".mp3");
        // One more try after a failure; whatever it answers is kept.
        if (id < 1) id = RegisterSoundFile(name + ".mp3");
        soundToid.emplace(name, id);
    }
}

// Calls to the opened player go through here, so a missing player and a PhoneError both reach the
// caller as -1 instead of an exception.
static int Ask(const std::shared_ptr<PhoneClass>& player, const char* operation,
               const PhoneArguments& arguments) {
    try {
        return player ? PhoneInt(player->Call(operation, arguments)) : -1;
    } catch (const PhoneError& e) {
        Log::Warning(std::string("low-latency player: ") + e.what());
        return -1;
    }
}

int BypassAudioManager::RegisterSoundFile(const std::string& soundFile) {
    return Ask(audioBypassInstance_, "RegisterSoundFile", {soundFile});
}
int BypassAudioManager::PlaySound(int soundId, float left, float right, int priority, int loop, float rate) {
    return Ask(audioBypassInstance_, "PlaySound", {soundId, left, right, priority, loop, rate});
}
void BypassAudioManager::Pause(int soundId) { Ask(audioBypassInstance_, "PauseSound", {soundId}); }
void BypassAudioManager::Stop(int soundId) { Ask(audioBypassInstance_, "StopSound", {soundId}); }
void BypassAudioManager::Resume(int soundId) { Ask(audioBypassInstance_, "ResumeSound", {soundId}); }

void BypassAudioManager::LoadClip(const std::string& fileName) { StartRoutine(LoadClipRoutine(fileName)); }
// The name is taken by value because the routine goes on after LoadClip has returned, when the
// caller's string may be gone.
Routine BypassAudioManager::LoadClipRoutine(std::string fileName) {
    const std::string file = Audio::SoundFile(fileName);
    auto request = WebRequest::Get("file://" + file);
    co_await Until([&] { return request->IsDone(); });
    // The request only shows whether the file can be read; the clip itself is loaded from the
    // path.
    if (request->Error().empty())
        soundtoids[fileName] = Audio::Load(file);
    else
        Log::Warning("there is no sound \"" + fileName + "\"");
}
void BypassAudioManager::LoadClipByIOS() {
    soundtoids.clear();
    // The key is the clip's own name, not the path asked for here.
    for (const char* name : {"music/guaiwu-ptgj", "music/guaiwu-jshugj", "music/guaiwu-qiu"})
        if (ClipPtr clip = Assets::GetClip(name)) soundtoids[clip->name] = clip;
}

int BypassAudioSource::Play() {
    // The limited rate is written back to the field: 3 becomes 2 and stays 2.
    m_rate = Clamp(m_rate, 0.5f, 2.0f);
    Ref<BypassAudioManager> manager = BypassAudioManager::Instance;
    auto found = manager->soundToid.find(m_audioFile);
    // An unregistered name gives 0, while a missing player gives -1.
    if (found == manager->soundToid.end()) {
        Log::Error(m_audioFile);
        return 0;
    }
    return manager->PlaySound(found->second, m_volume, m_volume, 1, 0, m_rate);
}
