#include "hub/ui/PlayerHeadManager.h"

#include "engine/content/Assets.h"
#include "engine/ui/Controls.h"
#include "heroes/RoleDataManager.h"
#include "items/VipTowerSys.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"

FIELDS(PlayerHeadManager, BasePanel<PlayerHeadManager>) {
    FIELD(HeadItemParent);
    FIELD(HeadItem);
    FIELD(activityHead);
    OPERATION(BntChoice);
    OPERATION(BenCancel);
}

constexpr int kColumns = 4;
static std::string Plain(const std::string& entry) { return Replace(entry, "_1", ""); }

void PlayerHeadManager::_Awake() { AddCells(2 * kColumns); }

void PlayerHeadManager::AddCells(int count) {
    CreatBackpackCell(
        HeadItem, HeadItemParent, static_cast<int>(PlayerHeadUIList.size()), count, kColumns,
        [this](Ref<Object> cell) {
            PlayerHeadUIList.push_back(
                {cell, cell->Find("HighLightImg")->Get<Image>(), cell->Find("HeadIcon")->Get<Image>()});
            int index = static_cast<int>(PlayerHeadUIList.size()) - 1;
            cell->Get<Button>()->onClick.Add(this, [this, index] { ClickChoiceHead(index); });
        },
        "Head_");
}

void PlayerHeadManager::_OnEnable() {
    HeadItemParent->GetAbove<ScrollView>()->ScrollToTop();
    chosen_ = PlayerDataManager::Instance()->Player.icon;
}

void PlayerHeadManager::Draw() {
    headIconList = RoleDataManager::Instance()->getHeadIconList();
    for (size_t i = 0; i < activityHead.size(); i++)
        if (UIGameManager::HaveActivityHeadImage(static_cast<int>(i)))
            headIconList.push_back(activityHead[i]);
    int missing = static_cast<int>(headIconList.size()) - static_cast<int>(PlayerHeadUIList.size());
    if (missing > 0) AddCells(missing);
    CurHeadIconIndex = GetHeadIndex(chosen_);
    SpritePtr frame = UIGameManager::headBoxSprite(VipTowerSys::GetCurrentVipInfo().headBox);
    for (size_t i = 0; i < PlayerHeadUIList.size(); i++) {
        auto& cell = PlayerHeadUIList[i];
        bool used = i < headIconList.size();
        if (used) cell.PlayerHeadicon->SetSprite(UIGameManager::GetSprite(Plain(headIconList[i])));
        cell.PlayerHeadHighLight->SetSprite(frame);
        cell.PlayerHeadHighLight->Owner().SetOn(static_cast<int>(i) == CurHeadIconIndex);
        cell.PlayerHeadGo->SetOn(used);
    }
    Ref<Object> vacancies = HeadItemParent->Parent()->Find("Vacancies");
    vacancies->SetOn(static_cast<int>(headIconList.size()) < vacancies->ChildCount());
}

int PlayerHeadManager::GetHeadIndex(const std::string& roleIcon) const {
    // A new player's icon is a second name of a hero's picture.
    const SpritePtr picture = Assets::GetSprite(roleIcon, true);
    auto first = std::find_if(headIconList.begin(), headIconList.end(), [&](auto& entry) {
        return Plain(entry) == roleIcon || (picture && Assets::GetSprite(Plain(entry), true) == picture);
    });
    if (first == headIconList.end()) return -1;
    return static_cast<int>(headIconList.rend() -
                            std::find(headIconList.rbegin(), headIconList.rend(), *first)) -
           1;
}

void PlayerHeadManager::ClickChoiceHead(int headIndex) {
    chosen_ = Plain(headIconList[static_cast<size_t>(headIndex)]);
    Draw();
}

void PlayerHeadManager::BntChoice() {
    if (CurHeadIconIndex >= 0 && CurHeadIconIndex < static_cast<int>(headIconList.size())) {
        PlayerDataManager::Instance()->SaveHeadImage(
            Plain(headIconList[static_cast<size_t>(CurHeadIconIndex)]));
    }
    HidePanelSelf();
}
