#include "hub/ui/LoadingManager.h"

#include "battle/actors/PlayerManager.h"
#include "battle/stage/ResourcePool.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Presses.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/ui/DialogueSystem.h"
#include "shell/AudioManager.h"
#include "shell/BattleOrder.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(LoadingManager, Component) {
    FIELD(BG);
    FIELD(SliderImage);
}
FIELDS(EnterLoadingManager, Component) {
    FIELD(SliderImage);
    FIELD(progress);
}
FIELDS(ExitLoadingManager, Component) {
    FIELD(SliderImage);
    FIELD(LoadProgress);
}

// ---- The panel

void LoadingManager::OnShow(Callback<> action) {
    if (auto enter = Owner().Get<EnterLoadingManager>()) enter->SetEnabled(false);
    if (auto exit = Owner().Get<ExitLoadingManager>()) exit->SetEnabled(false);
    onEnableAction = std::move(action);
    SliderImage->SetValue(0);
    Shared<HeroData> hero = RoleDataManager::Instance()->FindRoleInRolelist(5008);
    random = Random::RangeInclusive(hero && hero->isOwn ? 1 : 0, 3);
    BG->texture = Assets::GetTexture("LoadingBG" + std::to_string(random));
}

void LoadingManager::OnShown() {
    AudioManager::Instance()->StopBGM();
    UIGameManager::ClearSpriteDic();
    TipsWindow::Instance()->BtnASure(false);  // what a notice leads to can't be reached from a battle
    if (const Ref<DialogueSystem> talk = DialogueSystem::Instance()) talk->Owner().Destroy();
    StartRoutine(Act());
}

Routine LoadingManager::Act() {
    co_await RealSeconds(0.1f);  // a battle may be left while its time stands still
    if (auto action = std::exchange(onEnableAction, nullptr)) action();
}

void LoadingManager::OnHidden() {
    BG->texture = nullptr;
    SliderImage->SetValue(0);
}

// ---- Into a battle

void EnterLoadingManager::OnShown() {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    UIGameManager::ShowConsumeAndSetting(false);
    if (recordPanel) panels->RecordUIPanel();
    panels->DestroyPanel();
    UIGameManager::Instance()->ClearPrePanel();
    StartRoutine(Enter());
}

Routine EnterLoadingManager::Enter() {
    co_await NextFrame();
    Assets::UnloadUnused();
    MDebug::LogError("GCComplete");
    co_await Seconds(0.1f);
    ResourcePool::Instance()->init();
    const RoutineHandle team = ResourcePool::Instance()->RoleInit();
    UIManagerBase::Instances->OpenPanel(PanelName::FightPanel, false, true);
    co_await Ended(team);  // the enemies go on loading behind the arena
    async_ = World::LoadScene(SceneName);
}

void EnterLoadingManager::OnFrame() {
    if (!async_) return;
    if (!async_->done) return SliderImage->SetValue(async_->progress / 3);
    SliderImage->SetValue(SliderImage->Value() + progress);
    if (SliderImage->Value() < 1) return;
    GameManager::Instance->isLoading = false;
    Owner().SetOn(false);
}

void EnterLoadingManager::OnHidden() {
    if (!async_) return;  // switched off by the panel's preparation, not by the end of the way
    async_.reset();
    PlayerManager::ClearData();
    Ref<AudioManager> audio = AudioManager::Instance();
    auto fight = [&](int track) {
        UIManagerBase::Instances->OpenPanel(PanelName::FightPanel, true, true);
        auto number = static_cast<size_t>(track);
        if (number < audio->Sounds.size() && audio->Sounds[number])
            audio->PlayBGM(audio->Sounds[number]->name);
    };
    switch (UIGameManager::gameType) {
        case GameType::UI:
            audio->PlayMainBGM();
            break;
        case GameType::Other:
            break;
        case GameType::Tutorial:
        case GameType::SkillShow:
            fight(0);
            break;
        default:
            fight(Random::RangeInclusive(0, 5));
    }
    SetEnabled(false);
}

// ---- Back to the hub

void ExitLoadingManager::OnShown() {
    AudioManager::Instance()->StopBGM();
    SceneName = "0-0";
    if (UIGameManager::isInGame()) ResourcePool::Instance()->restPool();
    StartRoutine(Exit());
}

Routine ExitLoadingManager::Exit() {
    co_await RealSeconds(0.1f);  // the windows that hold the battle's time go with its panels
    Ref<UIGameManager> hub = UIGameManager::Instance();
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    hub->ClearPrePanel();
    hub->LoadPrePanel();
    auto load = async_ = World::LoadScene(SceneName);
    co_await Until([&] { return load->done; });
    ResourcePool::Instance()->HideAll();  // the battle has run on behind this screen
    panels->DestroyPanel();
    panels->ResetUIPanel();
    co_await NextFrame();  // the memory of what was destroyed goes with the frame
    Assets::UnloadUnused();
    BattleOrder::TakeOff();  // the battle's panels are gone now
    GameManager::Instance->isLoading = false;
    Owner().SetOn(false);
    UIGameManager::ShowConsumeAndSetting(true);
    PanelName target = ToMainPanel ? PanelName::MainPanel : JumpPanelName;
    panels->OpenOrMainPanel(target == PanelName::Null ? panels->LastFullPanel() : target);
    NoteUnasked(*panels->Find(panels->GetCurrentOpenPanel()));  // or the next fight begins for who taps on
    if (sth) Guard("after leaving a battle", sth);
    hub->JudgeOpenNFuntion();
}

void ExitLoadingManager::OnFrame() {
    if (!async_) return;
    SliderImage->SetValue(async_->progress + 0.05f);
    progress = std::min(100, ToInt(async_->progress * 100) + 5);
    LoadProgress->SetText(std::to_string(progress) + "%");
}

void ExitLoadingManager::OnHidden() {
    if (!async_) return;
    async_.reset();
    LoadProgress->SetText("");  // the way into the next battle shows no number
    AudioManager::Instance()->PlayMainBGM();
    SetEnabled(false);
}
