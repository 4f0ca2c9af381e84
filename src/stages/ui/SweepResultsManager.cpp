/*
 * Runs sweeps of a stage one at a time and lays what they gave into cells, either as a single
 * result or as a run that fills row after row. A sweep goes through StageEntry::Sweep first; once
 * the spinner is gone its gain reaches OpenFor, or ShowSweep while a run is going. A run is a
 * repeating call: ClickTenSweep starts it and ClickSweepTen is its step. paidRows_ counts the
 * sweeps that went through and SweepCount the rows filled; the run is over when the call is gone
 * and the two have met.
 */
#include "stages/ui/SweepResultsManager.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/GearHint.h"
#include "shell/UIGameManager.h"
#include "shell/base/Bring.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/rows/MapData.h"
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

// The name by which the repeating call is started, looked up and cancelled; it has to match the
// operation ClickSweepTen registered above.
constexpr const char* kRepeat = "ClickSweepTen";
constexpr float kFirstRepeat = 0.5f, kRepeatEvery = 0.8f;  ///< seconds
/// The rows stand still until more than kRowsSeen are shown; then each new one is moved into sight.
constexpr int kRowsSeen = 3;
constexpr float kRowsTop = -390, kRowHeight = 110, kRowsBase = -570;
constexpr Vec3 kCloseAlone{0, -278, 0}, kCloseBesideOthers{-200, -278, 0};
constexpr int kGoldIcon = 1, kEmptyFrame = 3;  ///< of the hub's pictures

void HideGearHint() { GearHint::Instance()->OpenEquWindow(false, nullptr); }

}  // namespace

// ---- the question -----------------------------------------------------------------------------

void WarningSweepmanager::Draw() {
    sweepNumTxt->SetText(StageEntry::IsElite() ? "最多扫荡5次" : "Sweep 10 times most");
}

// One sweep is made here whatever tenTimes says; OpenFor starts the rest. Without a gain the
// question stays open.
void WarningSweepmanager::Sweep(bool tenTimes) {
    if (StageEntry::RefuseSpentElite(mapData)) return;
    MDebug::Log(tenTimes ? "扫荡十次" : "扫荡一次");
    auto gain = StageEntry::Sweep(mapData);
    if (!gain) return;
    HidePanelSelf();
    PrizeCells::AfterSpinner([tenTimes, gain] { SweepResultsManager::OpenFor(*gain, tenTimes); });
}

// ---- the results ------------------------------------------------------------------------------

void SweepResultsManager::Row::Clear() {
    names.clear();
    for (const PrizeUI& cell : cells) {
        cell.PrizeGo->SetOn(false);
        cell.PrizeGo->Get<Image>()->SetSprite(UIGameManager::Instance()->SpriteOfBackpackBox[kEmptyFrame]);
    }
}

void SweepResultsManager::Row::Show(const List<MapDropThings>& goods) {
    Clear();
    for (const MapDropThings& drop : goods) Add(drop.ID, drop.Num);
}

// names.Count() is both the number of filled cells and the index of the next free one: after three
// goods the fourth goes into cells[3]. What finds no cell is left out together with its name, so
// names[i] keeps belonging to cells[i].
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

void SweepResultsManager::OpenFor(const StageEntry::SweepGain& gain, bool tenTimes) {
    IsClickTenSwwep = tenTimes;
    // If the first sweep was the last one possible, the rows' layout opens with that row alone and
    // no run starts.
    CanTenSweep = tenTimes && !gain.isLast;
    Bring(PanelName::SweepResults_Window);  // whoever shortened the spinner hasn't pressed "Sweep once" again
    Instance()->ShowSweep(gain);
    if (CanTenSweep) Instance()->ClickTenSweep();
}

void SweepResultsManager::_Awake() {
    single_ = {ShowItemParent, PrizeCells::Below(*Prizes, Prizes->ChildCount()), {}};
    for (int i = 0; i < SweepTenParent->ChildCount(); i++) {
        Ref<Object> row = SweepTenParent->Child(i);
        SweepTenItemList.push_back(row);
        SweepTenUIListParent.push_back(
            {SweepTenShowItemParent, PrizeCells::Below(*row, row->ChildCount() - 1), {}});
    }
    // The listeners keep a reference to their Row, so they are attached after the last push_back;
    // a list that grew later could move its elements and leave those references dangling.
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
}

void SweepResultsManager::_OnDisable() {
    // With the window gone, no further step of the run sweeps the stage. The flags are static and
    // outlast the closing, so a run cut short would otherwise still bar ClickOneSweep and
    // ClickTenSweep.
    CancelCall(kRepeat);
    IsSweepIng = CanTenSweep = false;
    OnPointUp();
}

void SweepResultsManager::ReSetTenSweepUI() {
    SweepCount = paidRows_ = 0;
    for (const auto& row : SweepTenItemList) row->SetOn(false);
}

void SweepResultsManager::ShowSweep(const StageEntry::SweepGain& gain) {
    SweepTenPatents->SetOn(IsClickTenSwwep);
    SweepOneParents->SetOn(!IsClickTenSwwep);
    UpdateSweepResoult(gain);
    if (gain.IsGetNewEqu) GearHint::Instance()->OpenEquWindow(true, nullptr);
    sweepNumTxt->SetText(StageEntry::IsElite() ? "最多扫荡五次" : "Sweeping can't over ten times");
    HideSweepButton();
}

void SweepResultsManager::UpdateSweepResoult(const StageEntry::SweepGain& gain) {
    const MapData& stage = *SweepMapData;
    SweepChapterName->SetText("<color=grey>第" + Replace(stage.MapChapter, "-", "章-") + ":</color>" +
                              stage.MapName);
    if (IsClickTenSwwep) return FillNextRow(gain);
    SweepGetEXP->SetText(std::to_string(stage.PlayerExp));
    SweepGetMoney->SetText(std::to_string(stage.Money));
    single_.Show(gain.goods);
    SweepOneParents->Find("Nothing")->SetOn(single_.names.empty());
}

void SweepResultsManager::FillNextRow(const StageEntry::SweepGain& gain) {
    MDebug::Log("扫荡十次当前次数(刷新UI)", SweepCount);
    SweepTenItemList[SweepCount]->SetOn(true);
    Row& row = SweepTenUIListParent[SweepCount];
    row.Show(gain.goods);
    row.Add(PersonExpSprite, SweepMapData->PlayerExp, "personal experience");
    row.Add(UIGameManager::Instance()->ConsumablesIcon[kGoldIcon], SweepMapData->Money, "Coin");
    Vec3 place = SweepTenParent->LocalPosition();
    // SweepCount is still the index of the new row here. Rows 0 to 2 leave the list at -390; row 3
    // puts it at -570 + 3 * 110 = -240, and row 9 at 420.
    place.y = SweepCount < kRowsSeen ? kRowsTop : kRowsBase + kRowHeight * static_cast<float>(SweepCount);
    SweepTenParent->SetLocalPosition(place);
    SweepCount++;
}

void SweepResultsManager::HideSweepButton() {
    bool alone = std::exchange(isVideo, false);
    sweepOneButton->SetOn(!alone);
    sweepTenButton->SetOn(!alone);
    sweepNumTxt->Owner().SetOn(!alone);
    closeButton->SetLocalPosition(alone ? kCloseAlone : kCloseBesideOthers);
}

void SweepResultsManager::ClickOneSweep() {
    if (IsSweepIng || StageEntry::RefuseSpentElite(SweepMapData)) return;
    HideGearHint();
    auto gain = StageEntry::Sweep(SweepMapData);
    if (!gain) return;
    HidePanelSelf();
    PrizeCells::AfterSpinner([gain] { OpenFor(*gain, false); });
}

void SweepResultsManager::ClickTenSweep() {
    // True when OpenFor has just filled the first row; a later press of the button starts with no
    // rows. Given ten rows, the first case begins with paidRows_ at 1 and makes up to nine more
    // sweeps, the second begins at 0 and makes up to ten.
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
    auto gain = StageEntry::Sweep(SweepMapData);
    if (gain) {
        paidRows_++;
        PrizeCells::AfterSpinner(Weak(this, [this, gain] {
            if (!Owner().IsOn()) return;  // it is granted all the same
            ShowSweep(*gain);
            ShowRunning();
        }));
    }
    // The limit is held against paid rows, since those shown may lag behind, and a further sweep
    // would be paid with no row to show it.
    if (!gain || gain->isLast || paidRows_ >= SweepTenItemList.Count()) CancelCall(kRepeat);
    ShowRunning();
    MDebug::Log("是否正在扫荡", IsSweepIng);
}

void SweepResultsManager::ShowRunning() {
    // After the last step the call is gone but its row may still wait for the spinner; the second
    // test keeps the mask on meanwhile, for instance with 10 paid and 9 shown.
    IsSweepIng = HasCall(kRepeat) || paidRows_ > SweepCount;
    LoadMask->SetOn(IsSweepIng);
}

void SweepResultsManager::ClickClose() {
    HidePanelSelf();
    HideGearHint();
}
