// What panels share: grids of cells, drop rows, and the pop-ups that any of them may open.
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenBox.h"
#include "equipment/EquipmentDataManager.h"
#include "events/AchievementDataManager.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/ZectersData.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/AchievementManager.h"
#include "hub/ui/DialogueSystem.h"
#include "hub/ui/OpenNFuntionManager.h"
#include "items/GoodsInfo.h"
#include "items/VipTowerSys.h"
#include "items/shop/ui/AllChectManager.h"
#include "items/ui/GetGoodsWindowManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Bring.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/PrizeUI.h"
#include "stages/Settlement.h"
#include "stages/StageDrops.h"
#include "stages/rows/MapData.h"
#include "stages/rows/MapDropThings.h"

// ---- Cells

void UIGameManager::CreatBackpackCell(Ref<Object> Cell, Ref<Object> ParentNode, int Begin, int Num,
                                      int RowNum, const CreatBackpackCellSuccessEvent& events,
                                      const std::string& CellName) {
    PanelBase::CreatBackpackCell(Cell, ParentNode, Begin, Num, RowNum, events, CellName);
    Ref<GridLayout> grid = ParentNode->Get<GridLayout>();
    // RowNum is how many cells stand side by side, so it gives the columns. Rows are rounded up:
    // 10 children at RowNum 4 give 13 / 4, that is 3 rows. The children are counted after the
    // cells are made, and all of them count, not just Num.
    auto columns = static_cast<float>(RowNum);
    auto rows = static_cast<float>(Divide(ParentNode->ChildCount() + RowNum - 1, RowNum));
    float margins = grid->padding.x + grid->padding.z;
    ParentNode->Get<ScreenBox>()->SetSize(
        {margins + columns * grid->cellSize.x + (columns - 1) * grid->spacing.x, rows * grid->cellSize.y});
}

void UIGameManager::SetCardQuailty(Ref<Image> cardQuity, int cardStart) {
    static constexpr Array kFrames{"cardBg", "lv", "lan", "zi", "cheng", "hong", "ur"};
    // Anything outside 0 to 6 leaves the old frame in place. 0 is looked up in CardIcon and the
    // others in CardQualityIcon, so 4 gives the "cheng" sprite of the latter.
    if (!kFrames.HasIndex(cardStart)) return;
    cardQuity->sprite =
        cardStart == 0 ? CardIcon[kFrames[0]] : Instance()->CardQualityIcon[kFrames[cardStart]];
}

void UIGameManager::SetZecNameColor(Shared<ZectersData> zec, Ref<Label> zecName) {
    constexpr Color kBlue{0.35f, 0.66f, 1, 1};  // as in markup: pure blue can't be read on the panels
    const Array colors{Color::Green, kBlue, Color{180 / 255.f, 0, 1, 1}, Color{1, 165 / 255.f, 0, 1},
                       Color::Red};
    zecName->SetText(zec->Name);
    // Quality counts from 1: 1 is green and 5 is red. For any other value the label keeps the
    // colour it had, which matters when a label is used again.
    if (colors.HasIndex(zec->Quality - 1)) zecName->color = colors[zec->Quality - 1];
}

// Each star is written, yellow or not, so a row can be used again. With 5 images and yellowStar 3
// the first three get StarIcon[0] and the last two StarIcon[1].
void UIGameManager::ShowPrisonStar(const List<Ref<Object>>& yellowStarUI, int yellowStar) {
    for (int i = 0; i < yellowStarUI.Count(); i++)
        yellowStarUI[i]->Get<Image>()->sprite = Instance()->StarIcon[i < yellowStar ? 0 : 1];
}

// ---- Drop rows

namespace {

constexpr int kEmptyFrame = 3;

/// None for anything but equipment.
SpritePtr QualityFrameOf(int id) {
    // The range is checked before the table is asked. Quality is then an index into
    // SpriteOfQuality as it stands.
    auto piece =
        StageDrops::kEquipment.Has(id) ? EquipmentDataManager::Instance()->getEquipmentData(id) : nullptr;
    return piece ? UIGameManager::Instance()->SpriteOfQuality[piece->Quality] : nullptr;
}

// On the fail panel the frame is a child called Image, elsewhere it is on PrizeGo itself.
Ref<Image> FrameOf(const PrizeUI& cell, bool onFailPanel) {
    return (onFailPanel ? cell.PrizeGo->Find("Image") : cell.PrizeGo)->Get<Image>();
}

// ReSetDropListUI switches the icon's object off, so a new sprite alone wouldn't be seen.
void ShowIcon(const PrizeUI& cell, int id) {
    cell.PrizeIcom->Owner().SetOn(true);
    cell.PrizeIcom->sprite = UIGameManager::GetSprite(id, false);
}

}  // namespace

// Works in two ways. With IsJustAddData the list comes from Settlement::GrantDrops and no cell is
// touched. Without it the map's DropThingsID are shown, and DataCount and IsGetNewEqu stay as the
// caller set them.
void UIGameManager::UpdateDropThing(const List<PrizeUI>& PirzeUIList, Shared<MapData> Map, int& DataCount,
                                    List<MapDropThings>& NewDropList, bool IsJustAddData, bool& IsGetNewEqu) {
    NewDropList.clear();
    if (IsJustAddData) {
        MDebug::Log("在添加数据或非成功界面时重新赋值");
        NewDropList = Settlement::GrantDrops(Map, IsGetNewEqu);
        DataCount = NewDropList.Count();
        return MDebug::Log("大大大大大---------", DataCount);
    }
    MDebug::Log("no sweep");
    // Cells may still show the drops of another map. The reset also puts back the plain frame,
    // which an id that isn't equipment then keeps.
    ReSetDropListUI(IsFailPanel(), PirzeUIList);
    for (int id : Map->DropThingsID) {
        // NewDropList has one entry for each id so far, so its length is the index of the next
        // cell. With 6 ids and 4 cells, 4 are drawn and all 6 are listed.
        if (PirzeUIList.HasIndex(NewDropList.Count())) {
            const PrizeUI& cell = PirzeUIList[NewDropList.Count()];
            ShowIcon(cell, id);
            if (SpritePtr frame = QualityFrameOf(id)) FrameOf(cell, IsFailPanel())->sprite = frame;
        }
        NewDropList.push_back({id, 1, 1, ThingType::Item});
    }
}

void UIGameManager::ReSetDropListUI(bool onFailPanel, const List<PrizeUI>& PirzeUIList) {
    for (auto& cell : PirzeUIList) {
        cell.PrizeIcom->Owner().SetOn(false);
        if (onFailPanel) cell.PrizeCount->Owner().SetOn(false);
        FrameOf(cell, onFailPanel)->sprite = Instance()->SpriteOfBackpackBox[kEmptyFrame];
    }
}

// ---- Received goods

template <class Id>
static List<GoodsInfo> GoodsOf(const List<Id>& ids, const List<int>& counts, const List<int>& qualities) {
    // The lists run side by side: counts must reach as far as ids, and so must qualities unless it
    // is empty, which means 0 for each of them.
    List<GoodsInfo> goods;
    for (int i = 0; i < ids.Count(); i++)
        goods.emplace_back(ids[i], counts[i], qualities.empty() ? 0 : qualities[i]);
    return goods;
}

// The overloads below end here, after packing their arguments into GoodsInfo.
void UIGameManager::SetGetWindowUI(const List<GoodsInfo>& goodsInfo, Callback<> onClose) {
    GetGoodsWindowManager::OnShow(goodsInfo, std::move(onClose));
}
void UIGameManager::SetGetWindowUI(const List<int>& Items, const List<int>& Num, const List<int>& Quality,
                                   Callback<> onClose) {
    SetGetWindowUI(GoodsOf(Items, Num, Quality), std::move(onClose));
}
void UIGameManager::SetGetWindowUI(const List<AllItems>& Items, const List<int>& Num,
                                   const List<int>& Quality, Callback<> onClose) {
    SetGetWindowUI(GoodsOf(Items, Num, Quality), std::move(onClose));
}
void UIGameManager::SetGetWindowUI(int ItemsId, int Num, int Quality, Callback<> onClose) {
    SetGetWindowUI(List<GoodsInfo>{GoodsInfo(ItemsId, Num, Quality)}, std::move(onClose));
}

// ---- Pop-ups

void UIGameManager::CreatTips(const std::string& Tips) { TipsWindow::Instance()->CreatTips(Tips); }

void UIGameManager::OpenPopWindow(const std::string& content, Callback<> Sure, Callback<> Cancel) {
    TipsWindow::Instance()->CreatPopWindow(content, std::move(Sure), std::move(Cancel), false);
}

void UIGameManager::OpenAchievementWindow(const std::string& content, int missionTag) {
    // Tags count from 1 and ButtonID from 0, so tag 3 sets 2.
    AchievementManager::ButtonID = missionTag - 1;
    TipsWindow::Instance()->CreatAchievementWindow(content, [](bool show) {
        AchievementManager::IsFromAchievent = true;
        AchievementDataManager::Instance()->setShowComplete();
        // setShowComplete has run by now whatever the answer; only true goes on to the panel.
        if (!show) return;
        ClosePopUps();
        Open(PanelName::AchievementPanel);
    });
}

bool UIGameManager::OpenGiftPanel(PanelName panel) {
    // A gift window for a level already reached isn't opened: at vip 2 VipTwo_Window is refused
    // and VipThree_Window still opens. The result tells the caller whether a window was opened.
    int vip = VipTowerSys::VipLevel();
    if (panel == PanelName::Null || (panel == PanelName::VipThree_Window && vip > 2) ||
        (panel == PanelName::VipTwo_Window && vip > 1))
        return false;
    Open(panel);
    return true;
}

bool UIGameManager::IsFreeBuy() { return AllChectManager::CanShowRedpoint(); }

void UIGameManager::OpenFinalMask(bool Open) { Instance()->FinalMask->SetOn(Open); }

// Panels call these two as they are hidden, also at the program's end.
void UIGameManager::SetReturnButton(bool value) {
    // The button may be gone before the panel that calls this, and then there is nothing to
    // switch.
    if (Ref<Object> button = Instance()->ReturnButton) button->SetOn(value);
}
void UIGameManager::ShowConsumeAndSetting(bool on) {
    if (Ref<Object> bar = Instance()->ConsumeAndSetting) bar->SetOn(on);
}

void UIGameManager::ToPlayTutorial(int id) { TutorialStepAnaly::BeginTutorial(Instance()->Teach[id]); }

void UIGameManager::JudgeOpenNFuntion() {
    // IsDue is asked last, and only while the main panel is there and switched on.
    Ref<Object> main = Instance()->Canvas0->Find("MainPanel");
    if (main && main->IsOn() && OpenNFuntionManager::IsDue()) Bring(PanelName::OpenNewFunctions_Window);
}

void UIGameManager::PlayDialougue(int Before, Callback<> DiaOver, int stage) {
    const Ref<Object> source = Assets::WholeTemplate("DialogueSystem");
    if (!source) return DiaOver();  // what follows doesn't wait for a page that is missing or damaged
    Ref<Object> player = source->Copy(Instance()->dialogueParent.Get());
    player->SetOn(true);
    // A negative stage stands for CurrentLevel. The callback holds its own copies of player and
    // DiaOver, since the dialogue goes on after this method has returned.
    player->Get<DialogueSystem>()->BeginDialogue(stage < 0 ? CurrentLevel : stage, Before, [player, DiaOver] {
        player->Destroy();
        DiaOver();
    });
}

void UIGameManager::CheckAchievement() {
    if (!TutorialStepAnaly::TutorialPlaying) AchievementManager::CheckAchievement();
}
