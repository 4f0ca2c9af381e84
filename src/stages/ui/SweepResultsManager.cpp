#include "stages/ui/SweepResultsManager.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/ItemsManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/MapDataManager.h"
#include "stages/StageEntry.h"
#include "stages/ui/PrizeCells.h"
#include "stages/ui/WarningSweepmanager.h"

FIELDS(WarningSweepmanager, BasePanel<WarningSweepmanager>) {
    FIELD(sweepNumTxt);
    OPERATION(ClickOneSweep);
    OPERATION(ClickTenSweep);
    OPERATION(ClickClose);
}

FIELDS(SweepResultsManager, BasePanel<SweepResultsManager>) {
    FIELD(sweepNumTxt);
    FIELD(SweepChapterName);
    FIELD(SweepGetEXP);
    FIELD(SweepGetMoney);
    FIELD(SweepOneParents);
    FIELD(SweepTenPatents);
    FIELD(Prizes);
    FIELD(SweepTenParent);
    FIELD(LoadMask);
    FIELD(PersonExpSprite);
    FIELD(ShowItemParent);
    FIELD(SweepTenShowItemParent);
    FIELD(sweepOneButton);
    FIELD(sweepTenButton);
    FIELD(closeButton);
    OPERATION(ClickOneSweep);
    OPERATION(ClickTenSweep);
    OPERATION(ClickSweepTen);
    OPERATION(ClickClose);
}

namespace {

constexpr const char* kRepeat = "ClickSweepTen";
constexpr float kFirstRepeat = 0.5f, kRepeatEvery = 0.8f;  ///< seconds
/// The rows stand still until more than kRowsSeen are shown; then each new one is moved into sight.
constexpr int kRowsSeen = 3;
constexpr float kRowsTop = -390, kRowHeight = 110, kRowsBase = -570;
constexpr Vec3 kCloseAlone{0, -278, 0}, kCloseBesideOthers{-200, -278, 0};
constexpr int kGoldIcon = 1, kEmptyFrame = 3;  ///< of the hub's pictures

void HideGearHint() { TipsWindow::Instance()->OpenEquWindow(false, nullptr); }

}  // namespace

// ---- the question -----------------------------------------------------------------------------

void WarningSweepmanager::Draw() {
    sweepNumTxt->SetText(StageEntry::IsElite() ? "最多扫荡5次" : "Sweep 10 times most");
}

void WarningSweepmanager::Sweep(bool tenTimes) {
    if (StageEntry::RefuseSpentElite(mapData)) return;
    MDebug::Log(tenTimes ? "扫荡十次" : "扫荡一次");
    if (!StageEntry::PaySweep()) return;
    HidePanelSelf();
    PrizeCells::AfterSpinner([tenTimes] { SweepResultsManager::OpenFor(tenTimes); });
}

// ---- the results ------------------------------------------------------------------------------

void SweepResultsManager::Row::Clear() {
    names.clear();
    for (const PrizeUI& cell : cells) {
        cell.PrizeGo->SetOn(false);
        cell.PrizeGo->Get<Image>()->SetSprite(UIGameManager::Instance()->SpriteOfBackpackBox[kEmptyFrame]);
    }
}

void SweepResultsManager::Row::Add(SpritePtr icon, int count, const std::string& name) {
    if (!cells.HasIndex(names.Count())) return;
    PrizeCells::Show(cells[names.Count()], std::move(icon), count);
    names.push_back(name);
}

void SweepResultsManager::Row::Add(int itemId, int count) {
    if (!cells.HasIndex(names.Count())) return;
    PrizeCells::Show(cells[names.Count()], itemId, count);
    names.push_back(UIGameManager::GetItmeName(itemId));
}

void SweepResultsManager::OpenFor(bool tenTimes) {
    UIGameManager::IsSweep = true;
    IsClickTenSwwep = CanTenSweep = tenTimes;
    UIManagerBase::Instances->OpenPanel(PanelName::SweepResults_Window, true, true);
    if (tenTimes) Instance()->ClickTenSweep();
}

void SweepResultsManager::_Awake() {
    single_ = {ShowItemParent, PrizeCells::Below(*Prizes, Prizes->ChildCount()), {}};
    for (int i = 0; i < SweepTenParent->ChildCount(); i++) {
        Ref<Object> row = SweepTenParent->Child(i);
        SweepTenItemList.push_back(row);
        SweepTenUIListParent.push_back(
            {SweepTenShowItemParent, PrizeCells::Below(*row, row->ChildCount() - 1), {}});
    }
    SetPonintDownListener(single_);
    for (Row& row : SweepTenUIListParent) SetPonintDownListener(row);
}

void SweepResultsManager::SetPonintDownListener(Row& row) {
    for (int cell = 0; cell < row.cells.Count(); cell++)
        PrizeCells::OnHold(row.cells[cell], Weak(this, [this, &row, cell] { OnPointDown(row, cell); }),
                           Weak(this, [this] { OnPointUp(); }));
}

void SweepResultsManager::OnPointDown(const Row& row, int cell) {
    if (row.names.HasIndex(cell)) PrizeCells::ShowHint(row.hint, row.cells[cell].PrizeGo, row.names[cell]);
}

void SweepResultsManager::OnPointUp() {
    ShowItemParent->SetOn(false);
    SweepTenShowItemParent->SetOn(false);
}

void SweepResultsManager::_OnEnable() {
    ReSetTenSweepUI();
    LoadMask->SetOn(false);
    if (UIGameManager::IsSweep) ShowSweep();
}

void SweepResultsManager::_OnDisable() {
    CancelCall(kRepeat);
    UIGameManager::IsSweep = IsSweepIng = CanTenSweep = false;
    OnPointUp();
}

void SweepResultsManager::ReSetTenSweepUI() {
    SweepCount = paidRows_ = 0;
    for (const auto& row : SweepTenItemList) row->SetOn(false);
}

void SweepResultsManager::ShowSweep() {
    SweepTenPatents->SetOn(IsClickTenSwwep);
    SweepOneParents->SetOn(!IsClickTenSwwep);
    UpdateSweepResoult();
    SetData();
    StageEntry::CountSweep(*SweepMapData);
    sweepNumTxt->SetText(StageEntry::IsElite() ? "最多扫荡五次" : "Sweeping can't over ten times");
    HideSweepButton();
}

void SweepResultsManager::UpdateSweepResoult() {
    const MapData& stage = *SweepMapData;
    SweepChapterName->SetText("<color=grey>第" + Replace(stage.MapChapter, "-", "章-") + ":</color>" +
                              stage.MapName);
    if (IsClickTenSwwep) return FillNextRow();
    SweepGetEXP->SetText(std::to_string(stage.PlayerExp));
    SweepGetMoney->SetText(std::to_string(stage.Money));
    GrantDrops(single_);
    SweepOneParents->Find("Nothing")->SetOn(single_.names.empty());
}

void SweepResultsManager::FillNextRow() {
    MDebug::Log("扫荡十次当前次数(刷新UI)", SweepCount);
    if (StageEntry::IsElite() && StageEntry::WinsLeft(SweepMapData) <= 1) CancelCall(kRepeat);
    SweepTenItemList[SweepCount]->SetOn(true);
    Row& row = SweepTenUIListParent[SweepCount];
    GrantDrops(row);
    row.Add(PersonExpSprite, SweepMapData->PlayerExp, "personal experience");
    row.Add(UIGameManager::Instance()->ConsumablesIcon[kGoldIcon], SweepMapData->Money, "Coin");
    Vec3 place = SweepTenParent->LocalPosition();
    place.y = SweepCount < kRowsSeen ? kRowsTop : kRowsBase + kRowHeight * static_cast<float>(SweepCount);
    SweepTenParent->SetLocalPosition(place);
    SweepCount++;
}

void SweepResultsManager::GrantDrops(Row& row) {
    row.Clear();
    int CurUICount = 0;
    List<MapDropThings> NewDropList;
    bool IsGetNewEqu = false;
    // A sweep that is paid is granted even if the window was closed meanwhile.
    bool wasSweep = std::exchange(UIGameManager::IsSweep, true);
    UIGameManager::UpdateDropThing(row.cells, SweepMapData, CurUICount, NewDropList, false, IsGetNewEqu);
    UIGameManager::IsSweep = wasSweep;
    for (const MapDropThings& drop : NewDropList) row.Add(drop.ID, drop.Num);
    SetFragment(row);
}

void SweepResultsManager::SetFragment(Row& row) {
    int id = SweepMapData->DropDebrisID, count = MapDataManager::getDebrisNum(SweepMapData);
    const bool IsGetFragment = count >= 1 && StageEntry::WinsLeft(SweepMapData) >= 1;
    if (!IsGetFragment) return;
    MapDataManager::setDropTimes(SweepMapData, true, UIGameManager::tollgateMode);
    ItemsManager::AddItems(id, count, OUTPUTTYPE::副本, false);
    row.Add(id, count);
}

void SweepResultsManager::SetGoldData() {
    ItemsManager::AddItems(AllItems::Gold, SweepMapData->Money, OUTPUTTYPE::副本);
}

void SweepResultsManager::SetData() {
    SetGoldData();
    UIGameManager::SetPlayData(SweepMapData->PlayerExp, true);
}

void SweepResultsManager::HideSweepButton() {
    bool alone = std::exchange(isVideo, false);
    sweepOneButton->SetOn(!alone);
    sweepTenButton->SetOn(!alone);
    closeButton->SetLocalPosition(alone ? kCloseAlone : kCloseBesideOthers);
}

void SweepResultsManager::ClickOneSweep() {
    if (IsSweepIng || StageEntry::RefuseSpentElite(SweepMapData)) return;
    HideGearHint();
    if (!StageEntry::PaySweep()) return;
    HidePanelSelf();
    PrizeCells::AfterSpinner([] { OpenFor(false); });
}

void SweepResultsManager::ClickTenSweep() {
    bool firstIsShown = std::exchange(CanTenSweep, false);
    HideGearHint();
    if (IsSweepIng || StageEntry::RefuseSpentElite(SweepMapData)) return;
    MDebug::Log(firstIsShown ? "前一界面一键十级" : "当前界面一键十级");
    if (!firstIsShown) ReSetTenSweepUI();
    paidRows_ = SweepCount;
    CallLater(kRepeat, kFirstRepeat, kRepeatEvery);
    ShowRunning();
}

void SweepResultsManager::ClickSweepTen() {
    IsClickTenSwwep = true;
    bool paid = StageEntry::PaySweep();
    if (paid) {
        paidRows_++;
        PrizeCells::AfterSpinner(Weak(this, [this] {
            ShowSweep();
            ShowRunning();
        }));
    }
    if (!paid || paidRows_ >= SweepTenItemList.Count()) CancelCall(kRepeat);
    ShowRunning();
    MDebug::Log("是否正在扫荡", IsSweepIng);
}

void SweepResultsManager::ShowRunning() {
    IsSweepIng = HasCall(kRepeat) || paidRows_ > SweepCount;
    LoadMask->SetOn(IsSweepIng);
}

void SweepResultsManager::ClickClose() {
    HidePanelSelf();
    HideGearHint();
}
