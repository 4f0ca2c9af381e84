/*
 * Counts a number up from an old value to a new one, shows the gain and then folds the window
 * away. OnShow compares powers and leaves the opening to its caller, while ShowRise stores a rise
 * and opens the window itself. On opening, ShowPower picks the two ends of the count, OnFrame runs
 * it, and AddPowerTxtAnima ends with hiding the panel. The values to show wait in static fields,
 * so one of the two calls has to come before the opening.
 */
#include "heroes/ui/ImprovePowerManager.h"

#include "engine/core/Ceremony.h"
#include "engine/storage/Preferences.h"
#include "heroes/rows/HeroData.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(ImprovePowerManager, BasePanel<ImprovePowerManager>) {
    FIELD(title);
    FIELD(riseName);
    FIELD(titleSprite);
    FIELD(TotalPower);
    FIELD(addPower);
    FIELD(effect_Open);
    FIELD(effect_Close);
    FIELD(mainInfo);
    OPERATION(OvrrideReturn);
}

bool ImprovePowerManager::OnShow(Shared<HeroData> _role) {
    role = _role;
    // Read before CalculateTotalPower stores the new total; the other way round the two would be
    // equal and no rise would be found. ShowPower later starts its count from this value.
    lastTotalPower = Preferences::GetInt(SAVE_LAST_TOTAL_POWER, 0);
    intoBattle = !role || UIGameManager::Instance()->ToPlayRole.Contains(role);
    if (intoBattle) return lastTotalPower < CalculateTotalPower();
    lastPower = role->lastPower();
    return lastPower < role->CurrentPower();
}

int ImprovePowerManager::CalculateTotalPower() {
    int total = UIGameManager::Instance()->GetTotalPower();
    Preferences::SetInt(SAVE_LAST_TOTAL_POWER, total);
    return total;
}

void ImprovePowerManager::ShowRise(std::string name, int before, int now) {
    if (before >= now) return;
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // A window still open from an earlier rise is closed first, so that opening it enables it
    // again and the new rise is picked up.
    panels->HidePanel(PanelName::ImprovePower_Window);
    rise_ = {std::move(name), before, now};
    panels->OpenPanel(PanelName::ImprovePower_Window, true, false);
}

void ImprovePowerManager::_OnEnable() {
    effect_Open->SetOn(true);
    effect_Close->SetOn(false);
    Ceremony::Begin(Owner(), Ceremony::LetsPressesPass);
    // Undoes what the last closing animation left: the folded window, and the gain moved up and
    // faded.
    mainInfo->SetLocalScale({1, 1, 1});
    Object& gain = addPower->Owner();
    gain.SetOn(false);
    gain.SetLocalPosition({gain.LocalPosition().x, 0, 0});
    addPower->SetAlpha(1);
    ShowPower();
}

void ImprovePowerManager::_OnDisable() {
    Tween::KillAll(&addPower->Owner());
    Tween::KillAll(mainInfo.Get());
}

void ImprovePowerManager::ShowPower() {
    // Taking the rise empties the store, so that a later opening for power does not show it again.
    const std::optional<Rise> rise = std::exchange(rise_, {});
    title->Owner().SetOn(!rise);
    riseName->SetText(rise ? rise->name : "");
    if (rise) {
        beginPower = rise->before;
        endPower = rise->now;
    } else {
        title->sprite = titleSprite[intoBattle ? 0 : 1];
        title->SetNativeSize();
        beginPower = intoBattle ? lastTotalPower : lastPower;
        endPower = intoBattle ? CalculateTotalPower() : role->CurrentPower();
    }
    deltaPower = endPower - beginPower;
    canShowPower = true;
}

void ImprovePowerManager::OnFrame() {
    constexpr int kFrames = 20;
    if (!canShowPower) return;
    TotalPower->text = std::to_string(std::min(beginPower, endPower));
    if (beginPower < endPower) {
        // A twentieth of the rise per frame, but at least 1, since a rise below 20 would divide to
        // 0 and never end. From 100 to 145 the step is 2 and the count ends at 146, which the min
        // above shows as 145.
        beginPower += std::max(1, deltaPower / kFrames);
        return;
    }
    canShowPower = false;
    addPower->text = "+" + std::to_string(deltaPower);
    addPower->Owner().SetOn(true);
    AddPowerTxtAnima();
}

// The gain moves up for 1 second and fades from 0.3 to 1.0, so both end together. Then the window
// folds in 0.25 seconds, and the closing effect gets 0.2 seconds before the panel hides.
void ImprovePowerManager::AddPowerTxtAnima() {
    Ref<Object> gain = &addPower->Owner();
    auto close = [this] {
        effect_Close->SetOn(true);
        DelayAction(0.2f, Weak(this, [this] { HidePanelSelf(); }));
    };
    auto fold = [this, gain, close] {
        gain->SetOn(false);
        Tween::Scale(mainInfo, {1, 0.1f, 1}, 0.25f).OnDone(Weak(this, close));
    };
    Tween::MoveLocalY(gain, 100, 1);
    Tween::Number(gain.Get(), 1, 0.2f, 0.7f, [text = addPower](float alpha) { text->SetAlpha(alpha); })
        .SetDelay(0.3f)
        .OnDone(Weak(this, fold));
}

// The window closes by its own animation, so a return press is just logged.
void ImprovePowerManager::OvrrideReturn() { MDebug::Log("no return"); }
