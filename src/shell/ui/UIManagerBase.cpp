/*
 * Opens, hides and destroys panels by name. Full panels live under NormalRoot and replace one
 * another; windows live under PopUpRoot and stack over one shared mask. OpenPanel checks the
 * request, finds a template if no panel exists yet, hides the full panel in the way and leaves
 * copying, ordering and showing to Place. `Panel` holds the existing objects, panelResources the
 * templates, and closed_ the hidden names with the oldest first, from which CleanUIPanel picks
 * what to destroy.
 */
#include "shell/ui/UIManagerBase.h"

#include <list>

#include "engine/content/Assets.h"
#include "engine/platform/Program.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"
#include "shell/AudioManager.h"
#include "shell/LLogPage.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Bring.h"
#include "shell/base/Say.h"
#include "shell/ui/PanelBase.h"
#include "shell/ui/ResetPanelLayer.h"

FIELDS(UIManagerBase, Component) {}

using P = PanelName;

bool UIManagerBase::isEnumKey(const std::string& str) {
    for (auto& [name, value] : EnumNames::Of(typeid(PanelName)).List())
        if (name == str) return true;
    return false;
}
// The name's ending alone decides between window and full panel, and with it the parent, the mask,
// the layer and the music.
bool UIManagerBase::JudgeWindow(PanelName name) { return EnumText(name).ends_with(IsWindow); }

void UIManagerBase::OnCreated() {
    Instances = this;
    NormalParent = World::FindObject("NormalRoot");
    PopUpParent = World::FindObject("PopUpRoot");
    // Panels that already stand in the scene are registered, so that OpenPanel shows them without
    // reading a template.
    for (auto& parent : {NormalParent, PopUpParent})
        for (int i = 0; i < parent->ChildCount(); i++) {
            Ref<Object> child = parent->Child(i);
            PanelName name;
            if (isEnumKey(child->Name()) && ParseEnum(child->Name(), name)) Panel.emplace_back(name, child);
        }
}

Ref<Object> UIManagerBase::Find(PanelName name) const {
    for (auto& [known, object] : Panel)
        if (known == name) return object;
    return {};
}
Ref<Object> UIManagerBase::Mask() const { return PopUpParent->Find("mask"); }

// ---- Opening

/// These keep their numbers for the page log and for jumps that the server names, but have no screen.
static bool IsOnlyAName(PanelName name) {
    static const std::set<PanelName> names = {
        P::VIPPanel_Window,      P::NewOnLineAward_Window, P::InterceptWar_Window, P::InterceptGame_Window,
        P::ActivityShow_Window,  P::WMonthCard_Window,     P::DayWelfare_Window,   P::DayCharging_Window,
        P::SmallCharging_Window, P::ShoufaCenter_Window,   P::NewYearCenter_Window};
    return names.contains(name);
}

/// Most panels are seen once in a sitting. Templates of those that were needed again lately are kept.
static void KeepIfNeededAgain(PanelName name, Ref<Object> source) {
    constexpr size_t kRemembered = 12;
    static std::list<std::pair<PanelName, Ref<Object>>> lately;  // the last one first
    const bool again = std::erase_if(lately, [name](auto& entry) { return entry.first == name; });
    if (!again) source->Destroy();
    lately.emplace_front(name, source);
    if (lately.size() <= kRemembered) return;
    if (Ref<Object> old = lately.back().second) old->Destroy();
    lately.pop_back();
}

// A panel without a PanelBase counts as whole, since it has nothing to tell otherwise.
static bool IsWhole(const Ref<Object>& panel) {
    const Ref<PanelBase> made = panel ? panel->Get<PanelBase>() : Ref<PanelBase>();
    return !made || made->isWhole;
}

// Refused, unavailable and missing panels return before anything is hidden, so the screen stays as
// it was. Only the test for wholeness comes after the change.
bool UIManagerBase::OpenPanel(PanelName name, bool Open, bool openMask) {
    if (!CanOpenPanel(name)) {
        Refuse();
        return false;
    }
    if (IsOnlyAName(name)) {
        Tell("This page is not available.");
        return false;
    }
    Ref<Object> source;
    bool wasRead = false;
    if (!Find(name)) {
        Ref<Object>& known = panelResources[name];
        wasRead = !known;
        if (wasRead) known = Assets::WholeTemplate(EnumText(name));
        if (!known) {
            Miss(name);
            return false;
        }
        source = known;
    }
    if (Open) SendPageJumpManager::Instance()->SendPageJump(name);
    // The search skips the panel's own name, so opening a full panel that is already up does not
    // hide it first.
    if (!JudgeWindow(name))
        if (Ref<Object> shown = JudgeHaveNormalPanel(EnumText(name))) {
            PanelName other;
            if (ParseEnum(shown->Name(), other)) HidePanel(other);
        }
    Place(name, source, Open, openMask);
    // Must follow Place, which copies from `source`; this call may destroy it.
    if (wasRead) KeepIfNeededAgain(name, source);
    const bool mustBeWhole = JudgeWindow(name) || Program::IsUpdated();
    if (!Open || !mustBeWhole || IsWhole(Find(name))) return true;
    DestroyPanel(name);  // its buttons may do nothing
    Miss(name);
    return false;
}

void UIManagerBase::Place(PanelName name, Ref<Object> source, bool Open, bool openMask) {
    bool window = JudgeWindow(name);
    Ref<Object> panel = Find(name);
    if (!panel) {
        panel = source->Copy(window ? PopUpParent.Get() : NormalParent.Get());
        panel->SetName(EnumText(name));
        panel->GetOrAdd<ScreenBox>()->Stretch();
        panel->GetOrAdd<LLogPage>()->pageId = static_cast<int>(name);
        panel->SetLocalPosition({0, 0, 0});
        panel->SetLocalScale({1, 1, 1});
        // An entry may remain whose object is empty. It goes first, so that each name keeps one
        // entry and Find meets the new panel.
        std::erase_if(Panel, [&](auto& pair) { return pair.first == name; });
        Panel.emplace_back(name, panel);
    }
    if (window) {
        Ref<Object> mask = Mask();
        Ref<Canvas> order = mask->Get<Canvas>();
        Ref<ResetPanelLayer> layer = panel->GetOrAdd<ResetPanelLayer>();
        // From a mask order of 0 the first window gets 101 and the mask 100; the second gets 201
        // and the mask 200. The mask thus lies over the older window and just under the newest.
        layer->Layer = order->order + 101;
        // kPowerSign gets a layer but leaves the mask alone; HidePanel makes the same exception,
        // so the steps of 100 stay paired.
        if (name != kPowerSign) {
            order->order += 100;
            mask->SetOn(openMask);
            mask->BringOnTop();
        }
        // After the mask, so that the window is the last child: TopPopUp reads the stack from the
        // end.
        panel->BringOnTop();
        // On a panel that is still off this does nothing; SetOn below then applies the layer
        // through OnShown.
        layer->SetLayer();
    }
    panel->SetOn(Open);
    if (Open) PlayBGM(name);
}

// Goes straight to Place a frame later, without the checks of OpenPanel. GTF is the template and
// is needed when the panel does not exist yet.
Routine UIManagerBase::OpenPanelDelay(PanelName name, Ref<Object> GTF, bool Open, bool openMask) {
    co_await NextFrame();
    Place(name, GTF, Open, openMask);
}

bool Open(PanelName name) { return UIManagerBase::Instances->OpenPanel(name, true, true); }
bool Bring(PanelName name, bool openMask) {
    if (!UIManagerBase::Instances->OpenPanel(name, true, openMask)) return false;
    NoteUnasked(*UIManagerBase::Instances->Find(name));
    return true;
}

void Close(PanelName name) { UIManagerBase::Instances->HidePanel(name); }

void ClosePopUps() {
    UIManagerBase& panels = *UIManagerBase::Instances;
    // The bound holds against a pop-up that opens another as it hides.
    for (int left = panels.Panel.Count(); left >= 0 && panels.GetPopOpenPanel() != P::Null; left--)
        panels.HidePanel(panels.GetPopOpenPanel());
}

// ---- Hiding

void UIManagerBase::HidePanel(PanelName name) {
    Ref<Object> panel = Find(name);
    // A panel that is already off must not lower the mask a second time.
    if (!panel || !panel->IsOn()) return;
    panel->SetOn(false);
    // Taken out and added at the end, a name stands in the list once, at its latest hiding.
    closed_.remove(name);
    closed_.push_back(name);
    if (!JudgeWindow(name) || name == kPowerSign) return;
    Ref<Object> mask = Mask();
    Ref<Canvas> order = mask->Get<Canvas>();
    // Asked after the panel is off, so it finds the next window down. With two up, the mask falls
    // from 200 to 100, just under the remaining window's 101.
    Ref<Object> other = TopPopUp(false);
    if (!other) {
        mask->SetOn(false);
        order->order = 0;
        return;
    }
    mask->BringOnTop();
    order->order -= 100;
    other->BringOnTop();
}

// Walks the history from its newest entry past all windows; without a full panel in it the answer
// is MainPanel.
PanelName UIManagerBase::LastFullPanel() const {
    auto last = std::find_if_not(UIPanel.rbegin(), UIPanel.rend(), JudgeWindow);
    return last == UIPanel.rend() ? P::MainPanel : *last;
}

// A panel that proves not whole is destroyed after the previous full one was hidden; MainPanel
// then fills the screen.
void UIManagerBase::OpenOrMainPanel(PanelName name) {
    if (!OpenPanel(name, true, true)) OpenPanel(P::MainPanel, true, true);
}

// Drops the name from the lists only; the caller destroys the object.
void UIManagerBase::Forget(PanelName name) {
    std::erase_if(Panel, [&](auto& pair) { return pair.first == name; });
    closed_.remove(name);
    DeletePanel(name);
}

void UIManagerBase::DeletePanel(PanelName panelName) {
    auto at = std::find(UIPanel.begin(), UIPanel.end(), panelName);
    if (at != UIPanel.end()) UIPanel.erase(at);
}

void UIManagerBase::DestroyPanel(PanelName name) {
    Ref<Object> panel = Find(name);
    if (!panel) return;
    // Hidden first, so that the mask and its order are put right while the panel can still be
    // found. Forget comes last because hiding adds the name to closed_.
    HidePanel(name);
    panel->Destroy();
    Forget(name);
}

// These outlast both DestroyPanel() and CleanUIPanel; on a low device MainPanel does not.
static bool IsKept(PanelName name) {
    return name == P::Chat_Window || (name == P::MainPanel && !UIGameManager::Instance()->isLowDevice);
}

void UIManagerBase::DestroyPanel() {
    // Goes by index and asks the count anew, because a panel opened meanwhile is appended to
    // `Panel` and has to be hidden too.
    for (int i = 0; i < Panel.Count(); i++) HidePanel(Panel[i].first);  // one may open another as it hides
    // The loop walks `all` because Forget erases from `Panel`.
    auto all = Panel;
    for (auto& [name, panel] : all) {
        if (IsKept(name)) continue;
        if (panel) panel->DestroyNow();
        Forget(name);
    }
}

// ---- Questions

Ref<Object> UIManagerBase::TopPopUp(bool orPowerSign) const {
    for (int i = PopUpParent->ChildCount() - 1; i >= 0; i--) {
        Ref<Object> child = PopUpParent->Child(i);
        const bool counts = orPowerSign || child->Name() != EnumText(kPowerSign);
        if (child->IsOn() && child->Name().ends_with("Window") && counts) return child;
    }
    return {};
}

std::string UIManagerBase::JudgeHavePopUpWindow() {
    const Ref<Object> top = TopPopUp(true);
    return transName = top ? top->Name() : "";
}

Ref<Object> UIManagerBase::JudgeHaveNormalPanel(const std::string& name) const {
    for (int i = 0; i < NormalParent->ChildCount(); i++) {
        Ref<Object> child = NormalParent->Child(i);
        if (child->IsOn() && child->Name() != name) return child;
    }
    return {};
}

// Goes by the order of registration, not of drawing: with several windows up, the answer need not
// be the topmost.
static PanelName FirstShown(const UIManagerBase& manager, const Ref<Object>& parent, PanelName otherwise) {
    for (auto& [name, panel] : manager.Panel)
        if (panel && panel->IsOn() && panel->Parent() == parent) return name;
    return otherwise;
}
PanelName UIManagerBase::GetCurrentOpenPanel() const { return FirstShown(*this, NormalParent, P::MainPanel); }
PanelName UIManagerBase::GetPopOpenPanel() const { return FirstShown(*this, PopUpParent, P::Null); }
bool UIManagerBase::PanelOpen(PanelName) const { return GetPopOpenPanel() != P::Null; }

// ---- Around battles

void UIManagerBase::RecordUIPanel() {
    uiPanelCache_.clear();
    for (PanelName name : UIPanel)
        if (std::find(beDestroyPanel.begin(), beDestroyPanel.end(), name) == beDestroyPanel.end())
            uiPanelCache_.push_back(name);
}
void UIManagerBase::ResetUIPanel() { UIPanel = uiPanelCache_; }
void UIManagerBase::CleanUIPanel() {
    std::erase_if(UIPanel, [](PanelName name) { return name != P::MainPanel && name != P::Cover; });
    constexpr size_t kMost = 24, kKept = 8;
    // Nothing is destroyed up to 24 hidden names. At 25 the oldest 17 are taken out and 8 remain,
    // so the work comes in rare batches.
    if (closed_.size() <= kMost) return;
    while (closed_.size() > kKept) {
        const PanelName name = closed_.front();
        closed_.pop_front();
        const Ref<Object> panel = Find(name);
        // A shown or kept panel only loses its place in the list; its next hiding adds it again.
        if (!panel || panel->IsOn() || IsKept(name)) continue;
        panel->DestroyNow();
        Forget(name);
    }
    // After the panels are gone, so that what only they used can be unloaded.
    Assets::UnloadUnused();
}

// ---- Layers and music

int UIManagerBase::GetMaxLayer() const {
    int most = 0;
    for (auto& [name, panel] : Panel)
        if (panel && panel->IsOn())
            if (Ref<Canvas> canvas = panel->Get<Canvas>()) most = std::max(most, canvas->order);
    return most;
}
// For a window this lasts until its ResetPanelLayer writes its own Layer again, at the next
// showing.
void UIManagerBase::SetNewLayer(PanelName name, int CurrentPanelLayer) {
    if (Ref<Object> panel = Find(name)) panel->GetOrAdd<Canvas>()->order = CurrentPanelLayer;
}

void UIManagerBase::PlayBGM(PanelName panelName) {
    // A window leaves the music of the panel beneath it playing.
    if (JudgeWindow(panelName)) return;
    Ref<AudioManager> audio = AudioManager::Instance();
    switch (panelName) {
        case P::Cover:
            audio->PlayBGM(AudioName::TownOpening);
            break;
        // These panels start nothing, so whatever plays goes on. A full panel named in no case
        // gets the main music.
        case P::FightPanel:
        case P::SuccessPanel:
        case P::MonthCardDemoPanel:
        case P::NormalFailPanel:
        case P::HomeCameraNearPanel:
        case P::HomeBuildingPanel:
            break;
        case P::WPlasmaTowerPanel:
        case P::WChangePanel:
        case P::WPolicePanel:
        case P::WSetTeamPanel:
        case P::WPrisonPanel:
        case P::AirportPanel:
        case P::WPrisonReadyPanel:
        case P::WSweepPanel:
        case P::TollgatePanel:
        case P::WorldBossReadyPanel:
        case P::WorldSelectHeroPanel:
            audio->PlaySecondBGM(AudioName::PreparingMusic);
            break;
        case P::PVPMainPanel:
        case P::PVPReadyFightPanel:
        case P::PvpSelectPanel:
        case P::MultiPvp:
        case P::MultiPvpHeroPanel:
            audio->PlaySecondBGM(AudioName::PvpMusic);
            break;
        case P::ZiRelMainPanel:
        case P::ZiRelCompoundPanel:
        case P::ZiRelLevelSelect:
        case P::ZiRelEnterLevelPanel:
            audio->PlaySecondBGM(AudioName::ZirelMusic);
            break;
        case P::HomeDisplayPanel:
            audio->PlayBGM(AudioName::BagMusic);
            break;
        case P::DravikCallPanel:
        case P::DravikFusePanel:
        case P::DravikLegendFightPanel:
        case P::DravikReadyFightPanel:
        case P::DravikMainPanel:
            audio->PlayBGM(AudioName::DravikMusic);
            break;
        default:
            audio->PlayMainBGM();
    }
}
