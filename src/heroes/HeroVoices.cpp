#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "shell/AudioManager.h"
#include "shell/base/MDebug.h"

void AudioManager::PlaySpeak(const std::string& audioName) {
    MDebug::LogError("音效", audioName);
    // The heroes' voices are many, so no scene lists them: each is read when it first speaks.
    auto voice = [this](const std::string& name) {
        ClipPtr listed = Clip(name, true);
        return listed ? listed : Assets::GetClip(name, true);
    };
    ClipPtr clip = voice(audioName);
    if (!clip && audioName.size() >= 4) {
        // Voices of heroes with skins go by the first skin's id.
        int id = 0;
        if (!ParseInt(std::string_view(audioName).substr(audioName.size() - 4), id)) return;
        Shared<HeroData> hero = RoleDataManager::Instance()->FindRole(id);
        if (!hero || hero->skins.empty()) return;
        clip = voice(audioName.substr(0, audioName.size() - 4) + std::to_string(hero->skins[0]));
    }
    if (!clip) return;
    SpeakPlayer->SetClip(clip);
    if (SoundControl) SpeakPlayer->Play();
}
