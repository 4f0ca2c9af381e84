/*
 * Shows a hint about a new piece of equipment and takes the player to the equipment panel. The
 * hint can open at once through OpenEquWindow, or be put off by WaitForTown until OnFrame finds
 * the town quiet. waits_ marks a hint still to be shown, isInTown_ one that is open there, and
 * quiet_ measures how long nothing has disturbed the town. BtnClick ends either state and picks
 * the way out by where the player is.
 */
#include "items/GearHint.h"

#include "engine/ui/Image.h"
#include "engine/ui/Presses.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "heroes/rows/EquipmentData.h"
#include "items/EnumOfItems.h"
#include "items/ui/GetGoodsWindowManager.h"
#include "recharge/VideoRewards.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/ui/SweepResultsManager.h"

FIELDS(GearHint, SingleMono<GearHint>) {
    FIELD(equipIcon);
    FIELD(EquWindow);
    OPERATION(BtnClick);
}

void GearHint::OpenEquWindow(bool IsOpen, Shared<EquipmentData> NewEqu) {
    EquWindow->SetOn(IsOpen);
    if (!IsOpen || !NewEqu) return;
    NoteUnasked(*EquWindow);
    newEqu = NewEqu;
    auto& frames = UIGameManager::Instance()->SpriteOfQuality;
    auto quality = static_cast<size_t>(std::max(0, NewEqu->Quality));
    // A negative quality counts as 0, and one beyond the list leaves the frame as it was.
    if (quality < frames.size()) EquWindow->Find("EquQualityIcon")->Get<Image>()->sprite = frames[quality];
    equipIcon->sprite = UIGameManager::GetSprite(EnumOfItems::GetItemsType(NewEqu->ID, ItemType::Icon));
}

// ---- A hint that waits for the town

static bool IsTownQuiet() {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    if (!panels || UIGameManager::isInGame() || TutorialState::TutorialPlaying || TipsWindow::isHaveWindow ||
        UIGameManager::Instance()->LoadingPanel->IsOn())
        return false;
    Ref<Object> town = panels->Find(PanelName::MainPanel);
    return town && town->IsOn() && panels->JudgeHavePopUpWindow().empty();
}

// newEqu is left alone, because OnFrame needs it when the town is quiet.
void GearHint::WaitForTown() {
    EquWindow->SetOn(false);
    waits_ = true;
    isInTown_ = false;
}

void GearHint::OnFrame() {
    constexpr float kQuietSeconds = 1, kSeenSeconds = 5;
    if (!waits_ && !isInTown_) return;
    if (!IsTownQuiet()) {
        if (std::exchange(isInTown_, false)) {
            EquWindow->SetOn(false);
            // The hint waits again if the quiet was broken too early. Broken at 3 seconds it
            // returns later; at 6 it counts as seen. The time includes the second before it
            // opened, and must be read before the reset below.
            waits_ = quiet_ < kSeenSeconds;
        }
        quiet_ = 0;
        return;
    }
    quiet_ += Time::RealDelta();
    if (!waits_ || quiet_ < kQuietSeconds) return;
    waits_ = false;
    Ref<EquipmentDataManager> store = EquipmentDataManager::Instance();
    // The piece may have left the store during the wait, so it is looked up again.
    if (newEqu && store->EquipmentList.Contains(newEqu)) store->CheckNewEqu(newEqu, isInTown_);
}

void GearHint::OnHidden() {
    if (equipIcon) equipIcon->sprite = nullptr;
}

static void OpenEquipment() { Open(PanelName::EquipmentPanel); }

void GearHint::BtnClick(bool IsSure) {
    waits_ = isInTown_ = false;
    auto& team = UIGameManager::Instance()->ToPlayRole;
    EquipmentPanelManager::role = team.empty() ? nullptr : team[0];
    // Part counts from 1 and the box from 0: part 1 selects box 0. This is set on a refusal too,
    // unlike firstChoice.
    if (newEqu) EquipmentPanelManager::SelectedInEquipBox = newEqu->Part - 1;
    if (!IsSure) return EquWindow->SetOn(false);
    EquipmentPanelManager::firstChoice = newEqu;
    if (UIGameManager::isInGame()) {
        MDebug::Log("成功界面跳转");
        EquWindow->SetOn(false);
        // The equipment panel opens from the exit's callback, not beside it, so leaving the level
        // comes first.
        UIGameManager::Instance()->ExitLevel(
            false,
            [] {
                // A video promised for a revival is owed first.
                RevivalOnCredit::PlayOwedVideo([] { MDebug::Log("视频观看成功"); });
                OpenEquipment();
            },
            PanelName::Null);
        return;
    }
    if (!UIGameManager::IsSweep()) {
        MDebug::Log("商城界面跳转");
        EquWindow->SetOn(false);
        if (auto goods = GetGoodsWindowManager::Instance()) goods->HidePanelSelf();
        return OpenEquipment();
    }
    MDebug::Log("扫荡界面", SweepResultsManager::IsSweepIng);
    // During a running sweep the press leads nowhere yet, and the hint stays open to be pressed
    // again.
    if (SweepResultsManager::IsSweepIng) return;
    MDebug::Log("扫荡界面跳转");
    EquWindow->SetOn(false);
    if (auto sweep = SweepResultsManager::Instance()) sweep->HidePanelSelf();
    OpenEquipment();
}
